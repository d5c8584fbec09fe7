/*
 * Keeps the narrative part of the state, declares it as a report section and describes its form.
 * The form reads the same slice that the section fills and resets. Choosing a reason in place of
 * the text dispatches two setters, the reason first and then an empty text.
 */
import type {PnnvValue} from '../controls/choices/pnnv';
import {group, rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOptions} from '../reference/picklistOption';
import {section} from '../report/engine/section';
import type {State} from '../state';

/** The crew's free text, or why there is none; and what led to the patient's illness, which is written beside the complaints. */
export const narrative = slice('narrative', {narrativeText: '', narrativeTextPNNV: null as PnnvValue | null, hpi: ''}, e => ({
  SAVE_NARRATIVE: e.event(),
  SET_NARRATIVE_STATE: e.merge('narrative'),
  RESET_STATE: e.reset(),
}));

/**
 * Taking the merge and the reset out leaves SAVE_NARRATIVE and the field setters in `saved`.
 * Filling or resetting the section is therefore not listed under `savedBy`, while an action added
 * to the slice later joins that list by itself.
 */
const {SET_NARRATIVE_STATE, RESET_STATE, ...saved} = narrative.do;
export const narrativeSection = section(narrative)({
  name: 'setNarrativeText',
  place: 'patient.narrative',
  reset: RESET_STATE,
  fill: SET_NARRATIVE_STATE,
  savedBy: Object.values(saved),
  fromCreation: true,
});

const {area} = rowsOf(narrative);
const narrativeForm = {initial: narrative.initial, record: ({narrative}: State) => narrative};
export const narrativeGroups = [
  group({
    form: narrativeForm,
    grid: 'paper',
    rows: [
      area('narrativeText', 'Treatment assessment and COC details', {
        testId: 'Narrative',
        phi: true,
        lines: 8,
        length: 10_000,
        header: 'Narrative - Reason not done',
        pnnv: {
          field: 'narrativeTextPNNV',
          // A list that isn't in the state gives `noOptions`.
          options: ({options}) => options.allPNNVOptions['eNarrative.01'] ?? noOptions,
          // The rules look at the text again.
          change: reason => [saved.SET_NARRATIVE_TEXT_PNNV(reason), saved.SET_NARRATIVE_TEXT('')],
        },
      }),
    ],
  }),
];
