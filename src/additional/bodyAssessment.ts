import {slice} from '../platform/slice';
import {BODY_PARTS, LOCATION_EXAM_NAMES} from '../reference/examLocations';
import {entrySection} from '../report/engine/section';
import type {State} from '../state';
import type {ExamLocation} from './findings';

/** Names each exam in the state. */
export const EXAMS = {
  BODY_SURVEY: 'BodyAssessment/BODY_SURVEY',
  BURNS_RULE_OF_NINES: 'BodyAssessment/BURNS_RULE_OF_NINES',
  BURNS_TBSA: 'BodyAssessment/BURNS_TBSA',
  NEURO_CONDITIONS: 'BodyAssessment/NEURO_CONDITIONS',
  MENTAL_CONDITIONS: 'BodyAssessment/MENTAL_CONDITIONS',
  CARDIO_CONDITIONS: 'BodyAssessment/CARDIO_CONDITIONS',
  DRAINS_TUBES: 'BodyAssessment/DRAINS_TUBES',
  OBSTETRICS: 'BodyAssessment/OBSTETRICS',
} as const;
export type ExamKey = (typeof EXAMS)[keyof typeof EXAMS];

/** What the body survey examines: parts of the drawn body, the skin, or the extremities as a whole. */
export interface BodySelectionMode {
  readonly id: number;
  readonly name: string;
  readonly hide?: boolean;
}
export const BODY_SELECTION_MODES = {
  parts: {id: 1, name: 'Body parts'},
  skin: {id: 2, name: 'External / Skin'},
  extremities: {id: 3, name: 'General Extremities'},
} as const;

/** What the pages of an assessment show. */
export const bodyAssessment = slice(
  'BodyAssessment',
  {
    selectedExam: '' as ExamKey | '',
    /** The list of exams is open, on phones. */
    showExamModal: false,
    bodySelectionMode: BODY_SELECTION_MODES.parts as BodySelectionMode,
    toastMessage: '',
  },
  e => ({
    // News of the exam before must not hide the name of this one.
    SET_SELECTED_EXAM: e.set('selectedExam', {toastMessage: ''}),
    BODY_SELECTION_MODE: e.set('bodySelectionMode', {toastMessage: ''}),
    RESET_BODY_ASSESSMENT_STATE: e.reset(),
  }),
);
export const bodyAssessmentSection = entrySection(bodyAssessment)({reset: bodyAssessment.do.RESET_BODY_ASSESSMENT_STATE});

type ExamOptions =
  'bodyPartsOptions' | 'generalExtremitiesOptions' | 'skinOptions' | 'neuroExamOptions' | 'mentalExamOptions' | 'cardiacExamOptions';
/** Findings that belong together, as the summary lists them, with the exam that documents them. */
export interface ExamGroup {
  readonly name: string;
  readonly exam: ExamKey;
  /** Of the body survey. */
  readonly mode?: BodySelectionMode;
  /** Absent for the parts of the body: each is a location. */
  readonly location?: Required<ExamLocation>;
  readonly options: ExamOptions;
  readonly commentTitle: string;
}
const at = (id: number) => {
  const name = LOCATION_EXAM_NAMES[id] ?? '';
  return {name, location: {id, name}};
};
const {parts, skin, extremities} = BODY_SELECTION_MODES;
const PARTS: ExamGroup = {
  name: BODY_PARTS,
  exam: EXAMS.BODY_SURVEY,
  mode: parts,
  options: 'bodyPartsOptions',
  commentTitle: 'Body Parts Comments',
};
export const examGroups: readonly [parts: ExamGroup, ...others: ExamGroup[]] = [
  PARTS,
  {
    ...at(10),
    exam: EXAMS.BODY_SURVEY,
    mode: extremities,
    options: 'generalExtremitiesOptions',
    commentTitle: 'General Extremities Comments',
  },
  {...at(1), exam: EXAMS.BODY_SURVEY, mode: skin, options: 'skinOptions', commentTitle: 'External/Skin Comments'},
  {...at(13), exam: EXAMS.NEURO_CONDITIONS, options: 'neuroExamOptions', commentTitle: 'Neuro Conditions Comments'},
  {...at(12), exam: EXAMS.MENTAL_CONDITIONS, options: 'mentalExamOptions', commentTitle: 'Mental Conditions Comments'},
  {...at(6), exam: EXAMS.CARDIO_CONDITIONS, options: 'cardiacExamOptions', commentTitle: 'Cardio Conditions Comments'},
];
export const groupAt = (locationId: number): ExamGroup => examGroups.find(({location}) => location?.id === locationId) ?? PARTS;

/** The group that is being documented; none for the exams of the whole report. */
export const shownGroup = ({bodyAssessment: {selectedExam, bodySelectionMode}}: Pick<State, 'bodyAssessment'>): ExamGroup | undefined =>
  examGroups.find(({exam, mode}) => exam === selectedExam && (!mode || mode.id === bodySelectionMode.id));
const nowhere: readonly ExamLocation[] = [];
/** The locations that are being examined. */
export const shownLocations = (state: State): readonly ExamLocation[] => {
  const group = shownGroup(state);
  if (!group) return nowhere;
  return group.location ? [group.location] : state.bodySurvey.__selectedBodyParts;
};
