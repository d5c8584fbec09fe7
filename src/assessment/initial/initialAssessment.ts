import {batch, slice} from '../../platform/slice';
import {type App, watcher} from '../../platform/store';
import {home, openReportId} from '../../report/engine/home';
import {entrySection} from '../../report/engine/section';
import {storedReport} from '../../report/engine/storedReport';
import {chartDefaultsWatcher} from './chartDefaults';
import {initialAssessmentAirway} from './initialAssessmentAirway';
import {pediatricTraumaScore} from './pediatricTraumaScore';
import {revisedTraumaScore} from './revisedTraumaScore';
import {traumaScoreFor} from './traumaScore';

export const NEURO = 'InitialAssessment/NEURO';
/** Which of its sections is shown. */
export const initialAssessment = slice('InitialAssessment', {selectedOption: NEURO});
const AIRWAY = 'InitialAssessment/AIRWAY';
/** It is shown as patent from the start: who agrees changes nothing there. */
const airwayShown = watcher({
  name: 'saveAirwayShown',
  on: [initialAssessment.do.SET_SELECTED_OPTION],
  lock: true,
  run: ({at, state, put}) => {
    const report = storedReport(state());
    if (at.initialAssessment.selectedOption !== AIRWAY || report?.pcrId !== openReportId(at)) return;
    // A chart that was closed before its normal findings came would count as begun, and never get them.
    const isBegun = report.prNabc || !state().configurations.datapointsConfig.DP_SHOWDEFAULTS;
    if (isBegun) put(initialAssessmentAirway.do.SAVE_INITIAL_ASSESSMENT_AIRWAY());
  },
});
export const initialAssessmentSection = entrySection(initialAssessment)({watchers: [chartDefaultsWatcher, airwayShown]});

const OPTIONS: Readonly<Record<string, string>> = {
  airway: AIRWAY,
  Respiratory: 'InitialAssessment/RESPIRATORY',
  cardio: 'InitialAssessment/CARDIO',
  pulses: 'InitialAssessment/CARDIO',
};
/** The section in which the field of a setter is found. */
export const optionOf = (setter: string): string => OPTIONS[setter.split('/')[0] ?? ''] ?? NEURO;

/** Asks for the normal findings of a report that has none, and empties the score that the patient is no longer given. */
export function enterInitialAssessment({state, put}: App) {
  const score = traumaScoreFor(state());
  put(
    batch([
      ...(state().home.pcr?.prNabc ? [] : [home.do.SET_PR_NABC_DEFAULTS()]),
      ...(score === 'pediatric' ? [] : [pediatricTraumaScore.do.RESET_PTS_DATA()]),
      ...(score === 'revised' ? [] : [revisedTraumaScore.do.RESET_RTS_DATA()]),
    ]),
  );
}
