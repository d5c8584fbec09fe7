import {entrySection} from '../report/engine/section';
import {loadSubmitChart, submitChart, submitChartWatchers} from './submitChart';

/** The sections of this folder, each under the key of its slice in the state. */
export const signingSections = {
  submitChart: entrySection(submitChart)({reset: submitChart.do.RESET_STATE, load: loadSubmitChart, watchers: submitChartWatchers}),
};
