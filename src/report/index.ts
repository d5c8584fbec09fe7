import {comments} from './comments';
import {entrySection} from './engine/section';
import {timesSection} from './times';
import {vitalsSection} from './vitals';

/** The sections of this folder, each under the key of its slice in the state. */
export const chartSections = {
  times: timesSection,
  vitals: vitalsSection,
  // What the page of comments was left with belongs to the last patient.
  __comments: entrySection(comments)({reset: comments.do.RESET_COMMENTS_STATE}),
};
