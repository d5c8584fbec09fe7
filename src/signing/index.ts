import {entrySection} from '../report/engine/section';
import {cameraAttachmentsSection} from './cameraAttachments';
import {customSignaturesSection} from './customSignatures';
import {signaturesSection} from './signatures';
import {loadSubmitChart, submitChart, submitChartWatchers} from './submitChart';

/** The sections of this folder, each under the key of its slice in the state. */
export const signingSections = {
  signatures: signaturesSection,
  customFormSignature: customSignaturesSection,
  cameraAttachments: cameraAttachmentsSection,
  submitChart: entrySection(submitChart)({reset: submitChart.do.RESET_STATE, load: loadSubmitChart, watchers: submitChartWatchers}),
};
