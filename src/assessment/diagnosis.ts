import {type Action, slice} from '../platform/slice';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';
import type {State} from '../state';

const option = null as PicklistOption | null;
const none: Options = [];

/** How much a finding counts among those of its list. */
export const Segment = {PRIMARY: 1, SECONDARY: 2, OTHER: 99, NOT_PRESENT: -1} as const;

/** What the crew thinks that the patient has. The entries of the lists carry their `segmentId`. */
export const diagnosis = slice(
  'diagnosis',
  {
    initialPatientAcuity: option,
    organSystems: none,
    symptoms: none,
    symptomsPNNVs: none,
    impressions: none,
    anatomicLocation: none,
    workingDiagnosis: '',
    finalPatientAcuity: option,
    conditionAtDestination: option,
  },
  e => ({
    SET_ORGAN_SYSTEM: e.set('organSystems'),
    SET_DIAGNOSIS_STATE: e.replace('diagnosis'),
    RESET_DIAGNOSIS: e.reset(),
  }),
);

export const diagnosisSection = section(diagnosis)({
  name: 'saveDiagnosis',
  place: 'diagnosis',
  reset: diagnosis.do.RESET_DIAGNOSIS,
  fill: diagnosis.do.SET_DIAGNOSIS_STATE,
});

/** The findings that usually go with a patient category, for lists in which nothing stands yet. */
export function usualFindings({diagnosis: known, options}: State, {organSystemIds, impressionIds}: PicklistOption): readonly Action[] {
  const {systemOptions, impressionsOptions} = options.diagnosisOptions;
  const {PRIMARY, SECONDARY, OTHER} = Segment;
  /** An id that the service doesn't know still takes its place: what follows it never moves up. */
  const found = (ids: unknown, list: Options, segments: readonly number[]) =>
    String(ids ?? '')
      .split(',')
      .flatMap((id, place) => {
        const row = id.trim() && list.find(row => row.id === Number(id));
        return row ? [{...row, segmentId: segments[place] ?? OTHER}] : [];
      });
  const systems = known.organSystems.length ? [] : found(organSystemIds, systemOptions, [PRIMARY]);
  const impressions = known.impressions.length ? [] : found(impressionIds, impressionsOptions, [PRIMARY, SECONDARY]);
  return [
    ...(systems.length ? [diagnosis.do.SET_ORGAN_SYSTEM(systems)] : []),
    ...(impressions.length ? [diagnosis.do.SET_IMPRESSIONS(impressions)] : []),
  ];
}
