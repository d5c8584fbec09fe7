import {AppRoutes} from '../platform/routes';
import type {App} from '../platform/store';
import type {State} from '../state';
import type {Question} from './ask';
import {dropPhoto} from './cameraAttachments';
import {dropCustomSignature, hasUnsavedCustomSignature} from './customSignatures';
import {dropSignature, hasUnsavedStandardSignature} from './signatures';

/** Work that only its own Save stores. */
export interface Work {
  /** Where it is done, and the pages that belong there. */
  readonly pages: readonly [string, ...string[]];
  readonly question: Question;
  readonly isUnsaved: (state: State) => boolean;
  readonly drop: (app: App) => void;
}
export const signature: Work = {
  pages: [AppRoutes.SIGNATURE_ROUTE, AppRoutes.TERMS_CONDITIONS_TAB],
  question: 'changeSectionWarning',
  isUnsaved: ({signatures, customFormSignature}) =>
    hasUnsavedStandardSignature(signatures) || hasUnsavedCustomSignature(customFormSignature.customSignatureClientData),
  drop: app => {
    const {signatureType} = app.state().customFormSignature.customSignatureClientData;
    if (signatureType === 'standardSignature') dropSignature(app);
    else dropCustomSignature(app);
  },
};
export const photo: Work = {
  pages: [AppRoutes.CAMERA_ATTACHMENTS_ROUTE],
  question: 'unsavedPhoto',
  isUnsaved: state => state.cameraAttachments.image !== null,
  drop: dropPhoto,
};
