import {showsAdvanced} from '../dispatch/staffing';
import {withoutErrorsMatching} from '../fieldrules/ruleErrors';
import {noteSetters, rules} from '../fieldrules/rules';
import {answers, showAlert} from '../platform/failures';
import {TabRoutes} from '../platform/routes';
import {type Action, batch} from '../platform/slice';
import type {App} from '../platform/store';
import type {Comments} from '../report/comments';
import {alertText, text} from '../resources/text';
import type {State} from '../state';
import {additionalAssessments} from './additionalAssessments';
import {BODY_SELECTION_MODES, bodyAssessment, EXAMS, type ExamKey, groupAt, shownGroup, shownLocations} from './bodyAssessment';
import {CHEST_LUNG_MODES, POSTERIOR_CHEST, regionOf} from './bodyDiagrams';
import {bodySurvey, clearedLocations} from './bodySurvey';
import {changedMethod, clearedBurns, holdsBurns, RULE_OF_NINES, TBSA} from './burns';
import {drainsAndTubes, holdsDrains} from './drainsAndTubes';
import {documentedLocations, type ExamLocation, haveSameComments} from './findings';
import {holdsObstetrics, isRefused, obstetrics} from './obstetrics';

/** What stands beside the exam where there is room. */
type Beside = 'findings' | 'comments' | 'burnTotals' | 'burnInformation';

/** Where an exam's comment is written: by the setter's type and field, and perhaps the save that follows. */
interface CommentRow {
  readonly title: string;
  readonly length: number;
  readonly text: (state: State) => string;
  readonly change: readonly [type: string, field: string];
  readonly save: readonly [] | readonly [type: string];
  readonly isLocked?: (state: State) => boolean;
}
/** One kind of exam, as the list of exams, the summary, the exam's own page and what stands beside it know it. */
export interface Exam {
  readonly key: ExamKey;
  readonly name: string;
  readonly isOffered?: (state: State) => boolean;
  readonly holdsData: (state: State) => boolean;
  readonly beside: Beside;
  readonly clear: (state: State) => readonly Action[];
  /** Documented once for the report, not for each assessment. */
  readonly isReportWide?: true;
  /** The method of burns that it stands for. */
  readonly method?: typeof RULE_OF_NINES | typeof TBSA;
  readonly comment?: CommentRow;
  /** The setters of its fields: what rules say of them must not outlast them. */
  readonly setters?: readonly string[];
}

/** The places of an assessment where something is documented by an exam. */
const placesOf =
  (key: ExamKey) =>
  ({bodySurvey: survey}: State) =>
    documentedLocations(survey).filter(({id}) => groupAt(id).exam === key);
export const bodyLocations = placesOf(EXAMS.BODY_SURVEY);

const findingsBy = (key: ExamKey, name: string, beside: Beside): Exam => ({
  key,
  name,
  beside,
  holdsData: state => placesOf(key)(state).length > 0,
  clear: state => [clearedLocations(state.bodySurvey, placesOf(key)(state))],
});
const typesOf = (setters: Readonly<Record<string, {readonly type: string}>>) => Object.values(setters).map(({type}) => type);
const burnsBy = (key: ExamKey, name: string, method: typeof RULE_OF_NINES | typeof TBSA, beside: Beside): Exam => ({
  key,
  name,
  method,
  beside,
  isReportWide: true,
  holdsData: ({burns}) => burns.isTBSA === method && holdsBurns(burns),
  // All exams are cleared together, too: the method in use stays.
  clear: ({burns}) => (burns.isTBSA === method ? clearedBurns(method) : []),
});
export const exams: readonly Exam[] = [
  findingsBy(EXAMS.BODY_SURVEY, 'Body Survey', 'findings'),
  burnsBy(EXAMS.BURNS_RULE_OF_NINES, 'Burns - ‘Rule of Nines’', RULE_OF_NINES, 'burnTotals'),
  burnsBy(EXAMS.BURNS_TBSA, 'Burns - ‘TBSA’', TBSA, 'burnInformation'),
  findingsBy(EXAMS.NEURO_CONDITIONS, 'Neuro Conditions', 'comments'),
  findingsBy(EXAMS.MENTAL_CONDITIONS, 'Mental Conditions', 'comments'),
  findingsBy(EXAMS.CARDIO_CONDITIONS, 'Cardio Conditions', 'comments'),
  {
    key: EXAMS.DRAINS_TUBES,
    name: 'Drains / Tubes',
    beside: 'comments',
    isReportWide: true,
    isOffered: showsAdvanced,
    holdsData: ({drainsAndTubes}) => holdsDrains(drainsAndTubes),
    clear: () => [drainsAndTubes.do.RESET_DRAINS_AND_TUBES()],
    setters: typesOf(drainsAndTubes.setters),
    comment: {
      title: 'Drains and Tubes Comments',
      length: 250,
      text: ({drainsAndTubes}) => drainsAndTubes.comments,
      change: [drainsAndTubes.do.SET_COMMENTS_OTHER.type, 'comments'],
      save: [],
    },
  },
  {
    key: EXAMS.OBSTETRICS,
    name: 'Obstetrics',
    beside: 'comments',
    isReportWide: true,
    isOffered: ({patientDemographics}) => patientDemographics.gender?.name !== 'Male',
    holdsData: ({obstetrics}) => holdsObstetrics(obstetrics),
    clear: () => [obstetrics.do.RESET_OBSTETRICS(), obstetrics.do.SAVE_OBSTETRICS()],
    setters: typesOf(obstetrics.setters),
    comment: {
      title: 'Obstetrics Comments',
      length: 4000,
      text: ({obstetrics}) => obstetrics.comments,
      change: [obstetrics.do.SET_COMMENTS.type, 'comments'],
      save: [obstetrics.do.SAVE_OBSTETRICS.type],
      isLocked: ({obstetrics}) => isRefused(obstetrics),
    },
  },
];

export const examOf = (key: ExamKey | '') => exams.find(exam => exam.key === key);
/** The exam whose field an action sets, by the action's type. */
export const examOfSetter = (type: string) => exams.find(({setters}) => setters?.includes(type));

/** What is documented can be seen and cleared, also when patient or staffing have changed since and nobody would enter it now. */
export const offeredExams = (state: State): readonly Exam[] =>
  exams.filter(({isOffered, holdsData}) => (isOffered?.(state) ?? true) || holdsData(state));

/** How much the summary has to show: each place with findings, and each exam of the whole report. */
export const summaryCount = (state: State): number =>
  documentedLocations(state.bodySurvey).length + exams.filter(({isReportWide, holdsData}) => isReportWide && holdsData(state)).length;

/** Asks before something is lost. The list of exams closes first: nobody could hear a question over it. */
export const ask = ({put}: App, header: string, message: string, handler: () => void) =>
  put(
    batch([
      bodyAssessment.do.SET_SHOW_EXAM_MODAL(false),
      showAlert({
        header,
        message,
        buttons: answers(handler),
      }),
    ]),
  );

export function askToDeleteAssessment(app: App, seq: number, deleted?: () => void) {
  const {header, message} = alertText('additionalAssessments.deleteAssessment');
  ask(app, header, `${message} Assessment ${seq}?`, () => {
    app.put(additionalAssessments.do.DELETE_ASSESSMENT(seq));
    deleted?.();
  });
}

/** Goes on with an exam. Burns by the other method would lose those that are documented, so the crew is asked first. */
export function chooseExam(app: App, {key, name, method}: Pick<Exam, 'key' | 'name' | 'method'>, chosen?: () => void) {
  const {put, state} = app;
  const choose = (...before: readonly Action[]) => {
    const {SET_SELECTED_EXAM, SET_SHOW_EXAM_MODAL} = bodyAssessment.do;
    put(batch([...before, SET_SELECTED_EXAM(key), SET_SHOW_EXAM_MODAL(false)]));
    chosen?.();
  };
  put(bodySurvey.do['BodyAssessment/SET_EXAMINATION_IN_PROGRESS'](false));
  if (method === undefined || method === state().burns.isTBSA) choose();
  else ask(app, name, text('burns.deleteBurns.message'), () => choose(...changedMethod(method)));
}

/** Shows a place of the body with its findings, enlarged where it belongs to a region. */
export function openLocation(app: App, location: Required<ExamLocation>) {
  const region = regionOf(location.id);
  const isBehind = POSTERIOR_CHEST.includes(location.id);
  const {mode = BODY_SELECTION_MODES.parts, location: own} = groupAt(location.id);
  app.put(
    batch([
      bodySurvey.do.CHANGE_BODY_SURVEY({
        ...(region && {__zoomedBodyPart: region, __chestLungMode: CHEST_LUNG_MODES[isBehind ? 1 : 0]}),
        __enabledZoom: region !== undefined,
        __documentFindings: false,
        // The skin and the extremities are no parts that others could be examined with.
        __selectedBodyPart: null,
        __selectedBodyParts: own ? [] : [location],
      }),
      // The skin is named as its findings are.
      bodyAssessment.do.BODY_SELECTION_MODE({...mode, name: own?.name ?? mode.name}),
    ]),
  );
  chooseExam(app, {key: EXAMS.BODY_SURVEY, name: ''});
}

/** Empties an exam. What rules say of its fields is found anew. */
export function clearExam({put, state}: App, {clear, setters = [], comment}: Exam) {
  const [commentSetter] = comment?.change ?? [];
  if (commentSetter) put(rules.do.SET_XSD_ERRORS(withoutErrorsMatching(state().rules.xsdErrors, [commentSetter])));
  noteSetters(state, put, setters);
  put(batch(clear(state())));
}

interface ShownComment extends Comments {
  readonly onChangeAction: readonly [type: string, field: string];
  readonly disabled: boolean;
}
export const FINDINGS_LENGTH = 4000;
const FINDINGS_CHANGE = [bodySurvey.do.SET_COMMENTS.type, '__comments'] as const;
const NO_SAVE = [] as const;
/** The comment that belongs to what is shown, as the comments page takes it; none for burns. */
export function shownComment(state: State): ShownComment | undefined {
  const previousPagePath = TabRoutes.BODY_ASSESSMENT;
  const group = shownGroup(state);
  if (group) {
    const {findings} = state.bodySurvey;
    const locations = shownLocations(state);
    const finding = findings.find(({locationId}) => locations.some(({id}) => id === locationId));
    return {
      commentPageTitle: group.commentTitle,
      commentText: finding?.comments ?? '',
      commentMaxLength: FINDINGS_LENGTH,
      previousPagePath,
      onChangeAction: FINDINGS_CHANGE,
      saveAction: NO_SAVE,
      disabled: false,
      // Several parts with comments of their own: none stands for all.
      hideComments: !group.location && locations.length > 1 && !haveSameComments(locations, findings),
    };
  }
  const comment = examOf(state.bodyAssessment.selectedExam)?.comment;
  return (
    comment && {
      commentPageTitle: comment.title,
      commentText: comment.text(state),
      commentMaxLength: comment.length,
      previousPagePath,
      onChangeAction: comment.change,
      saveAction: comment.save,
      disabled: comment.isLocked?.(state) ?? false,
      hideComments: false,
    }
  );
}
