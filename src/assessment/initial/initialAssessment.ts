import {batch, slice} from '../../platform/slice';
import type {App} from '../../platform/store';
import {home} from '../../report/engine/home';
import {entrySection} from '../../report/engine/section';
import {chartDefaultsWatcher, isBegun} from './chartDefaults';
import {pediatricTraumaScore} from './pediatricTraumaScore';
import {revisedTraumaScore} from './revisedTraumaScore';
import {traumaScoreFor} from './traumaScore';

export const NEURO = 'InitialAssessment/NEURO';
/** Which of its sections is shown. */
export const initialAssessment = slice('InitialAssessment', {selectedOption: NEURO});
export const initialAssessmentSection = entrySection(initialAssessment)({watchers: [chartDefaultsWatcher]});

const OPTIONS: Readonly<Record<string, string>> = {
  airway: 'InitialAssessment/AIRWAY',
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
      ...(isBegun(state().home.pcr) ? [] : [home.do.SET_PR_NABC_DEFAULTS()]),
      ...(score === 'pediatric' ? [] : [pediatricTraumaScore.do.RESET_PTS_DATA()]),
      ...(score === 'revised' ? [] : [revisedTraumaScore.do.RESET_RTS_DATA()]),
    ]),
  );
}
