/*
 * Holds the crew's findings and outcome fields in one slice and describes how pages show and
 * change them. Each entry of findingLists reads its values out of the slice, offers groups to sort
 * them into, and turns the sorted values back into actions; a value carries its group as
 * segmentId, which lacksPrimary also goes by. outcomeGroup lays out the remaining fields with the
 * conditions under which they show. usualFindings only proposes actions, so nothing changes until
 * its caller dispatches them.
 */
import type {Segment as Group, SegmentValue} from '../controls/choices/segments';
import {group, rowsOf} from '../controls/rows/formField';
import {TabRoutes} from '../platform/routes';
import {type Action, slice} from '../platform/slice';
import {noOption, noOptions, type Options, type PicklistOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';
import type {State} from '../state';
import {askedIf} from './asked';

/**
 * Gives the empty lists an element type; a bare [] in the initial state would leave the slice
 * without one.
 */
const none: readonly SegmentValue[] = [];

/** How much a finding counts among those of its list. */
export const Segment = {PRIMARY: 1, SECONDARY: 2, OTHER: 99, NOT_PRESENT: -1} as const;

/** What the crew thinks that the patient has. */
export const diagnosis = slice(
  'diagnosis',
  {
    initialPatientAcuity: noOption,
    organSystems: none,
    symptoms: none,
    symptomsPNNVs: none,
    impressions: none,
    anatomicLocation: noOptions,
    workingDiagnosis: '',
    finalPatientAcuity: noOption,
    conditionAtDestination: noOption,
  },
  e => ({
    SET_ORGAN_SYSTEM: e.set('organSystems'),
    SET_DIAGNOSIS_STATE: e.replace('diagnosis'),
    RESET_DIAGNOSIS: e.reset(),
  }),
);

/**
 * Filling replaces the whole slice, so nothing from an earlier record lingers beside the new one.
 */
export const diagnosisSection = section(diagnosis)({
  name: 'saveDiagnosis',
  place: 'diagnosis',
  reset: diagnosis.do.RESET_DIAGNOSIS,
  fill: diagnosis.do.SET_DIAGNOSIS_STATE,
});

/**
 * Derived from the initial state, so a field added there reaches FindingList and the show
 * conditions without a second declaration.
 */
type Diagnosis = typeof diagnosis.initial;
type Values = readonly SegmentValue[];
/** What can be found, sorted on a page of its own. */
export interface FindingList {
  readonly title: string;
  readonly route: string;
  readonly options: (state: State) => Options;
  readonly isAsked: (state: State) => boolean;
  /**
   * The tuple type demands at least one group. In the lists below the primary group comes first.
   */
  readonly groups: readonly [ToldGroup, ...ToldGroup[]];
  readonly values: (diagnosis: Diagnosis) => Values;
  /**
   * Returns several actions because one page may feed more than one field, as the symptoms do.
   * They belong together: dispatching only some of them loses findings or leaves them doubled.
   */
  readonly set: (values: Values) => readonly Action[];
  /** Of its row, and of the button that saves. */
  readonly testIds: {readonly row: string; readonly save: string};
}
/** A group with what belongs to it. */
interface ToldGroup extends Group {
  readonly about: string;
}
/**
 * SET_SYMPTOMS, SET_SYMPTOMS_PNNVS and SET_IMPRESSIONS are not written out in the slice; it
 * derives them from the names of the fields, so renaming a field renames its setter.
 * SET_ORGAN_SYSTEM is written out, in the singular.
 */
const {SET_ORGAN_SYSTEM, SET_SYMPTOMS, SET_SYMPTOMS_PNNVS, SET_IMPRESSIONS} = diagnosis.do;
const primary = (about: string): ToldGroup => ({id: Segment.PRIMARY, name: 'Primary', type: 'single', color: '#7145a9', about});
const other = (about: string): ToldGroup => ({id: Segment.OTHER, name: 'Other', type: 'multi', color: '#599199', about});
const rose = '#99595e';
/**
 * Whatever is not marked -1 counts as present, so a segment added later is present by default.
 */
const isPresent = ({segmentId}: SegmentValue) => segmentId !== Segment.NOT_PRESENT;

export const findingLists: readonly FindingList[] = [
  {
    title: 'System',
    route: TabRoutes.SYSTEM,
    options: ({options}) => options.diagnosisOptions.systemOptions,
    isAsked: ({configurations}) => Boolean(configurations.datapointsConfig.DP_SYSTEM),
    groups: [
      primary('The primary organ system of the patient injured or medically affected.'),
      other('Other organ systems present in the patient or observed by EMS personnel.'),
    ],
    values: ({organSystems}) => organSystems,
    set: systems => [SET_ORGAN_SYSTEM(systems)],
    testIds: {row: 'System', save: 'Save'},
  },
  {
    title: 'Symptoms ',
    route: TabRoutes.SYMPTOMS,
    options: ({options}) => options.diagnosisOptions.symptomsOptions,
    isAsked: ({configurations}) => Boolean(configurations.datapointsConfig.DP_SYMPTOMS),
    groups: [
      {...primary('The primary sign and symptom present in the patient or observed by EMS personnel.'), className: 'present'},
      {...other('Other symptoms identified by the patient or observed by EMS personnel.'), className: 'present'},
      {id: Segment.NOT_PRESENT, name: 'Not Present', type: 'multi', color: rose, className: 'absent', about: 'Symptom Not Present.'},
    ],
    // Present and absent symptoms live in two fields but are sorted on one page, so they are
    // joined here and parted again in set.
    values: ({symptoms, symptomsPNNVs}) => [...symptoms, ...symptomsPNNVs],
    // Both fields are written each time, even with an empty half. With segments 1, 99 and -1 the
    // first two values go to symptoms and the last to symptomsPNNVs; a symptom that moves to Not
    // Present thereby leaves its old field.
    set: symptoms => [SET_SYMPTOMS(symptoms.filter(isPresent)), SET_SYMPTOMS_PNNVS(symptoms.filter(value => !isPresent(value)))],
    testIds: {row: 'Symptoms', save: 'MultiSelectSave'},
  },
  {
    title: 'Impression',
    route: TabRoutes.IMPRESSION,
    options: ({options}) => options.diagnosisOptions.impressionsOptions,
    isAsked: ({configurations}) => Boolean(configurations.datapointsConfig.DP_IMPRESSION),
    groups: [
      primary(
        "The EMS personnel's impression of the patient's primary problem or most significant condition which led to the management given to the patient (treatments, medications, or procedures).",
      ),
      {
        id: Segment.SECONDARY,
        name: 'Secondary',
        type: 'single',
        color: rose,
        about:
          "The EMS personnel's impression of the patient's secondary problem or most significant condition which led to the management given to the patient (treatments, medications, or procedures).",
      },
      other(
        "The EMS personnel's impression of the patient's other problems which led to the management given to the patient (treatments, medications, or procedures).",
      ),
    ],
    values: ({impressions}) => impressions,
    set: impressions => [SET_IMPRESSIONS(impressions)],
    testIds: {row: 'diagnosis', save: 'MultiSelectSave'},
  },
];
/** Whatever is present, one of it comes first. */
export const lacksPrimary = (values: Values) => {
  // Absent findings are dropped first: Other with Not Present leaves one present value and no
  // primary, so true, while Not Present alone leaves nothing, so false. A secondary finding does
  // not stand in for a primary one.
  const present = values.filter(isPresent);
  return present.length > 0 && !present.some(({segmentId}) => segmentId === Segment.PRIMARY);
};

export const diagnosisForm = {initial: diagnosis.initial, record: ({diagnosis}: State) => diagnosis};
const {single, multi, text} = rowsOf(diagnosis);
/**
 * Looks the list up when the row asks for it and not when this module loads, so the row follows
 * the options in the state.
 */
const listed = (list: keyof State['options']['diagnosisOptions']) => ({options: ({options}: State) => options.diagnosisOptions[list]});
/** The service asks for the condition at the destination (0), the final acuity (1), or both (2). */
const outcome = (field: 'finalPatientAcuity' | 'conditionAtDestination', setting: 0 | 1) => ({
  ...listed(`${field}Options`),
  show: (diagnosis: Diagnosis, {configurations: {serviceConfig}}: State) => {
    // A value in either field opens the pair even where the service does not ask, so that what is
    // already told stays in sight.
    const isAsked = serviceConfig.PR_PT_CONDITION === 1 || diagnosis.finalPatientAcuity || diagnosis.conditionAtDestination;
    // Once the pair is open, a field shows if it is filled or if the setting names it. With
    // setting 1 and only an acuity told, the acuity shows, but the condition doesn't, as [0, 2]
    // lacks 1. A missing setting counts as 0, and Number also accepts the setting as text.
    return Boolean(isAsked && (diagnosis[field] || [setting, 2].includes(Number(serviceConfig.DEST_CONDITION_OR_FINAL_ACUITY ?? 0))));
  },
});
/**
 * Stands outside outcomeGroup for use elsewhere, and takes its choices from ccHpiOptions, not from
 * diagnosisOptions like the other rows.
 */
export const acuityField = single('initialPatientAcuity', 'Initial Patient Acuity', {
  wide: 'wide',
  options: ({options}) => options.ccHpiOptions.initialPatientAcuityOptions,
});
/**
 * The anatomic location needs both the data point and a patient category with show_analoc; while
 * no category is chosen, the condition is false. The two outcome rows pass the numbers 1 and 0, by
 * which the service's setting selects them.
 */
export const outcomeGroup = group({
  form: diagnosisForm,
  rows: [
    multi('anatomicLocation', 'Anatomic Location', {
      wide: 'wide',
      ...listed('anatomicLocationOptions'),
      ...askedIf(
        ({configurations, tripInformation}) =>
          Boolean(configurations.datapointsConfig.DP_ANALOC && tripInformation.patientCategory?.show_analoc),
        'anatomicLocation',
      ),
    }),
    text('workingDiagnosis', 'Working Diagnosis', {
      phi: true,
      wide: 'wide',
      ...askedIf(({configurations}) => Boolean(configurations.datapointsConfig.DP_WORKING_DIAGNOSIS), 'workingDiagnosis'),
    }),
    single('finalPatientAcuity', 'Final Patient Acuity', outcome('finalPatientAcuity', 1)),
    single('conditionAtDestination', 'Condition At Destination', outcome('conditionAtDestination', 0)),
  ],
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
        // A blank place is skipped before the lookup, since Number('') is 0 and could match a row
        // with that id. For impressions, '12,,7' makes 12 primary, passes over the blank, and
        // gives 7 the segment Other because place 2 lies beyond the segments. An unknown id
        // likewise yields nothing.
        const row = id.trim() && list.find(row => row.id === Number(id));
        return row ? [{...row, segmentId: segments[place] ?? OTHER}] : [];
      });
  // Each list is judged for itself: impressions already entered stay untouched while empty organ
  // systems are still filled, and the other way round.
  const systems = known.organSystems.length ? [] : found(organSystemIds, systemOptions, [PRIMARY]);
  const impressions = known.impressions.length ? [] : found(impressionIds, impressionsOptions, [PRIMARY, SECONDARY]);
  return [
    ...(systems.length ? [diagnosis.do.SET_ORGAN_SYSTEM(systems)] : []),
    ...(impressions.length ? [diagnosis.do.SET_IMPRESSIONS(impressions)] : []),
  ];
}
