import {currentFullDateTime} from '../platform/dateTime';
import {type Action, batch, slice} from '../platform/slice';
import {watcher} from '../platform/store';
import {text} from '../resources/text';
import type {State} from '../state';
import {BODY_SELECTION_MODES, bodyAssessment, examGroups, shownGroup, shownLocations} from './bodyAssessment';
import type {BodyPartRecord, ChestLungMode} from './bodyDiagrams';
import {
  type AssessmentFinding,
  type Documented,
  type ExamLocation,
  type ExamOption,
  type ExamValue,
  editedValues,
  groupExamOptionsByName,
  holdsFindings,
  isSameExam,
  NOT_PRESENT,
  PRESENT,
  sharedExamOptions,
  valuesOf,
  withComment,
  withExamValues,
  withoutExamValues,
  withoutLocations,
} from './findings';

/** A part of the body that is being examined. */
interface SelectedBodyPart extends BodyPartRecord {
  /** Something was entered for it since it was chosen: the next tap begins with other parts. */
  readonly isExamined?: boolean;
}
/** One numbered assessment, as the report holds it: with the fields that its pages work with. */
export interface AdditionalAssessment extends Documented {
  readonly seq: number;
  /** "MM/DD/YYYY HH:MM" */
  readonly assessDt: string;
  /** What was chosen last, by segment. */
  readonly __examValues: readonly ExamValue[];
  readonly __examValuesPNNVs: readonly ExamValue[];
  readonly __deleteExam: ExamOption | null;
  /** The region that is enlarged. */
  readonly __zoomedBodyPart: BodyPartRecord | null;
  /** The part tapped last. */
  readonly __selectedBodyPart: BodyPartRecord | null;
  readonly __selectedBodyParts: readonly SelectedBodyPart[];
  readonly __comments: string;
  /** On phones the findings stand in the body's place. */
  readonly __documentFindings: boolean;
  readonly __deleteBodyLocationFinding: ExamLocation | readonly ExamLocation[] | null;
  /** The side of the chest that is enlarged; the front when absent. */
  readonly __chestLungMode?: ChestLungMode;
  readonly __deleteSummaryExams: readonly ExamValue[];
  readonly __deleteSummaryFindings: readonly (AssessmentFinding | null)[];
  readonly __sequenceOperationType: string;
  /** Findings were changed since the parts were chosen. */
  readonly __examinationInProgress: boolean;
  readonly __enabledZoom: boolean;
  /** The service's usual findings were put in. */
  readonly __setDefaults: boolean;
  /** The offer to enlarge the region that was tapped is open. */
  readonly __setZoomVisible: boolean;
  /** Something was documented: the assessment stays when its page is left. */
  readonly __bod: boolean;
}

/** A new assessment: nothing is found yet. */
export const emptySurvey = (seq: number): AdditionalAssessment => ({
  seq,
  assessDt: currentFullDateTime(),
  examValues: [],
  examValuesPNNVs: [],
  findings: [],
  __examValues: [],
  __examValuesPNNVs: [],
  __deleteExam: null,
  __zoomedBodyPart: null,
  __selectedBodyPart: null,
  __selectedBodyParts: [],
  __comments: '',
  __documentFindings: false,
  __deleteBodyLocationFinding: null,
  __deleteSummaryExams: [],
  __deleteSummaryFindings: [],
  __sequenceOperationType: '',
  __examinationInProgress: false,
  __enabledZoom: false,
  __setDefaults: false,
  __setZoomVisible: false,
  __bod: false,
});
const FRONT: ChestLungMode = {id: 1, name: 'Front'};

/** The assessment that is being looked at or edited. */
export const bodySurvey = slice('bodySurvey', {...emptySurvey(0), __chestLungMode: FRONT} as AdditionalAssessment, e => ({
  SET_ASSESSMENT_SEQ: e.set('seq'),
  SETDATE_TIME: e.set('assessDt'),
  SET_EXAM_VALUE: e.set('examValues'),
  SET_EXAM_PNNV_VALUE: e.set('examValuesPNNVs'),
  SET_FINDINGS_VALUE: e.set('findings'),
  UPDATE_EXAM_VALUE: e.set('__examValues'),
  UPDATE_EXAM_PNNV_VALUE: e.set('__examValuesPNNVs'),
  DELETE_BODY_SURVEY_EXAM: e.set('__deleteExam'),
  SET_ZOOMED_BODY_PART: e.set('__zoomedBodyPart'),
  SET_SELECTED_BODY_PART: e.set('__selectedBodyPart'),
  SET_SELECTED_BODY_PARTS: e.set('__selectedBodyParts'),
  SET_COMMENTS: e.set('__comments'),
  SET_DOCUMENT_FINDING: e.set('__documentFindings'),
  DELETE_BODY_LOCATION_FINDING: e.set('__deleteBodyLocationFinding'),
  SET_CHEST_LUNG_MODE: e.set('__chestLungMode'),
  DELETE_SUMMARY_DATA: e.fields('__deleteSummaryExams', '__deleteSummaryFindings'),
  'BodyAssessment/SET_SEQUENCE': e.set('__sequenceOperationType'),
  'BodyAssessment/SET_EXAMINATION_IN_PROGRESS': e.set('__examinationInProgress'),
  SET_ENABLE_ZOOM: e.set('__enabledZoom'),
  SET_DEFAULTS: e.set('__setDefaults'),
  SET_ZOOM_VISIBLE: e.set('__setZoomVisible'),
  SET_BOD_VALUE: e.set('__bod'),
  /** Several fields at once. */
  CHANGE_BODY_SURVEY: e.merge('bodySurvey'),
  SET_BODY_SURVEY: e.replace('bodySurvey'),
  // Else the flag would reach the report one save late, and an application that ended before it would lose the assessment.
  SAVE_BODY_SURVEY_ASSESSMENT: e.run(survey => (holdsFindings(survey) ? {...survey, __bod: true} : survey)),
  /** The page of the assessment was left. */
  SET_BOD: e.event(),
  RESET_BODY_SURVEY_VALUES: e.run(({seq, __bod}) => ({...emptySurvey(seq), __bod})),
  RESET_BODY_SURVEY_STATE: e.reset(() => ({assessDt: currentFullDateTime()})),
}));

const {CHANGE_BODY_SURVEY: change, SAVE_BODY_SURVEY_ASSESSMENT: save} = bodySurvey.do;
const tell = bodyAssessment.do.SET_TOAST_MESSAGE;
type Change = Partial<AdditionalAssessment>;
/** What changes the findings, in one step with their save. */
export const saved = (fields: Change): Action => batch([change(fields), save()]);

const examined = ({__selectedBodyParts: parts}: AdditionalAssessment) => parts.map(part => ({...part, isExamined: true}));
const holdsAnyOf = (documented: Documented, parts: readonly ExamLocation[]) =>
  [...valuesOf(documented), ...documented.findings].some(({locationId}) => parts.some(({id}) => id === locationId));

/** A tap chooses a part or leaves it out; what was examined before goes. A region that can be enlarged offers that instead. */
export function tapped({bodySurvey: survey}: State, part: BodyPartRecord): Action {
  if (part.isDisabled) return batch([]);
  const {__selectedBodyPart: last, __selectedBodyParts: parts} = survey;
  const begin = {__examinationInProgress: false, __selectedBodyPart: part};
  if (part.hasZoom)
    return last?.id === part.id
      ? change({__selectedBodyPart: null, __setZoomVisible: false})
      : change({...begin, __selectedBodyParts: [], __setZoomVisible: true});
  const open = parts.filter(({isExamined}) => !isExamined);
  const others = open.filter(({id}) => id !== part.id);
  const isAdded = others.length === open.length;
  return batch([
    change({...begin, __selectedBodyParts: isAdded ? [...others, part] : others, __setZoomVisible: false}),
    tell(`${part.name} ${text(`additionalAssessments.notifications.${isAdded ? 'bodyPartAdded' : 'bodyPartRemoved'}`)}`),
  ]);
}

const EXTREMITIES = examGroups.flatMap(({mode, location}) => (mode === BODY_SELECTION_MODES.extremities && location) || []);
/** Some services don't examine the extremities as a whole; what was found there can still be seen. */
export const showsExtremities = ({configurations, bodySurvey: survey}: State): boolean =>
  Boolean(configurations.datapointsConfig.DP_GENERAL_EXTREMITIES) || holdsAnyOf(survey, EXTREMITIES);

/** The findings to choose from for the locations that are examined. */
export function offeredFindings(state: Pick<State, 'bodyAssessment' | 'options'>, locationIds: readonly unknown[]): readonly ExamOption[] {
  const group = shownGroup(state);
  if (!group) return [];
  const options = state.options.bodySurveyOptions[group.options] as readonly ExamOption[];
  return group.location ? groupExamOptionsByName(options) : sharedExamOptions(options, new Set(locationIds));
}

/** What the crew chose for the shown locations; `cause` came, changed its segment or went. */
export function chosenFindings(state: State, chosen: readonly ExamValue[], cause: ExamOption): Action {
  const {bodySurvey: survey} = state;
  const segment = chosen.find(({id}) => id === cause.id)?.segmentId;
  const edited = editedValues(chosen, shownLocations(state));
  const findings = segment === undefined ? withoutExamValues(survey, [cause]) : withExamValues(survey, edited);
  const working: Change =
    segment === undefined
      ? {__deleteExam: cause}
      : {
          __examValues: edited.filter(({segmentId}) => segmentId === PRESENT),
          __examValuesPNNVs: edited.filter(({segmentId}) => segmentId === NOT_PRESENT),
        };
  const parts = examined(survey);
  // A part is done with once nothing is left of its findings, unless they stand in the body's place.
  const isDone = !survey.__documentFindings && !holdsAnyOf({...survey, ...findings}, parts);
  const overwritten =
    segment === undefined ? [] : survey[segment === PRESENT ? 'examValuesPNNVs' : 'examValues'].filter(value => isSameExam(value, cause));
  const places = overwritten.map(({__locationName}) => __locationName).join(', ');
  const overwrites = text(`additionalAssessments.notifications.clearExaminationFor${segment === PRESENT ? 'Absent' : 'Present'}Value`);
  return batch([
    saved({...findings, ...working, __selectedBodyParts: isDone ? [] : parts, __examinationInProgress: true}),
    ...(places ? [tell(`${overwrites} ${cause.name} in ${places}`)] : []),
  ]);
}
/** Takes one finding away. */
export const withoutFinding = (survey: AdditionalAssessment, value: ExamValue): Action =>
  saved({...withoutExamValues(survey, [value]), __deleteExam: value});

/** Takes away all that is documented at one location, or at several. */
export const clearedLocations = (survey: AdditionalAssessment, locations: ExamLocation | readonly ExamLocation[]): Action =>
  saved({
    ...withoutLocations(survey, [locations].flat() as readonly ExamLocation[]),
    __deleteBodyLocationFinding: locations,
    __examValues: [],
    __examValuesPNNVs: [],
    __selectedBodyPart: null,
    __selectedBodyParts: [],
    __documentFindings: false,
  });

/** The page forgets what was open on it; the assessment stays, or goes when nothing was documented. */
export const leftPage = (): Action =>
  batch([
    change({__enabledZoom: false, __setDefaults: false, __setZoomVisible: false, __examinationInProgress: false}),
    tell(''),
    bodySurvey.do.SET_BOD(),
  ]);

export const bodySurveyWatchers = [
  // The comments page knows this setter by its name alone.
  watcher({
    name: 'setFindingsComments',
    on: [bodySurvey.do.SET_COMMENTS],
    run: ({state, put}) => {
      const {bodySurvey: survey} = state();
      const locations = shownLocations(state());
      if (!locations.length) return;
      put(saved({findings: withComment(survey.findings, locations, survey.__comments), __selectedBodyParts: examined(survey)}));
    },
  }),
];
