import {withoutErrorsMatching} from '../fieldrules/ruleErrors';
import {rules} from '../fieldrules/rules';
import type {PcrDocument} from '../platform/pcrStore';
import {isSame} from '../platform/records';
import {type Action, batch, slice} from '../platform/slice';
import {type App, type Job, watcher} from '../platform/store';
import {home} from '../report/engine/home';
import {changeFromOutside} from '../report/engine/outside';
import {saving} from '../report/engine/saves';
import {entrySection, type Section} from '../report/engine/section';
import type {State} from '../state';
import {type AdditionalAssessment, bodySurvey, bodySurveyWatchers, emptySurvey, leftPage} from './bodySurvey';
import {type Burns, burns, holdsBurns} from './burns';
import {type DrainsAndTubes, drainsAndTubes, holdsDrains} from './drainsAndTubes';
import {holdsFindings} from './findings';
import {holdsObstetrics, type Obstetrics, obstetrics} from './obstetrics';

type Surveys = readonly AdditionalAssessment[];

/** The numbered assessments of the report. */
export const additionalAssessments = slice(
  'AdditionalAssessments',
  {
    seq: 0,
    /** The one opened last. */
    selectedAssessment: emptySurvey(0),
    bodySurveys: [] as Surveys,
    deleteAssessment: null as number | null,
    assessmentSummaryDate: '',
    updatedFindings: null,
  },
  e => ({
    SET_ASSESSMENTS_SEQUENCE: e.set('seq'),
    SET_BODY_SURVEY_ASSESSMENT_LIST: e.set('bodySurveys'),
    SET_ASSESSMENT_SUMMARY_UPDATED_FINDING: e.set('updatedFindings'),
    DELETE_ASSESSMENT: e.set('deleteAssessment'),
    REST_ASSESSMENTS: e.reset(),
  }),
);
const listed = additionalAssessments.do.SET_BODY_SURVEY_ASSESSMENT_LIST;

/** The record of the report that holds the assessments and the exams that they share. */
interface Stored {
  readonly bodySurveys?: Surveys;
  readonly burns?: Burns;
  readonly drainsAndTubes?: DrainsAndTubes;
  readonly obstetrics?: Obstetrics;
}
const storedIn = (report: Partial<PcrDocument>): Stored => report.additionalAssessment ?? {};
const surveysOf = (report: Partial<PcrDocument>): Surveys => storedIn(report).bodySurveys ?? [];
const withSurveys = (report: PcrDocument, bodySurveys: Surveys): PcrDocument => ({
  ...report,
  additionalAssessment: {...storedIn(report), bodySurveys},
});
const nextNumber = (surveys: Surveys) => (surveys.at(-1)?.seq ?? 0) + 1;

function withSurvey(report: PcrDocument, survey: AdditionalAssessment): PcrDocument {
  const surveys = surveysOf(report);
  const others = surveys.filter(({seq}) => seq !== survey.seq);
  const stored = surveys.find(({seq}) => seq === survey.seq);
  // One that was changed while it was being deleted comes back to its place: the last one tells the next number.
  return withSurveys(
    report,
    [...others, {...stored, ...survey}].toSorted((a, b) => a.seq - b.seq),
  );
}
/** With the last assessment goes all that they share. */
function withoutSurvey(report: PcrDocument, gone: number | null): PcrDocument {
  const surveys = surveysOf(report);
  const left = surveys.filter(({seq}) => seq !== gone);
  if (left.length === surveys.length) return report;
  return left.length ? withSurveys(report, left) : {...report, additionalAssessment: {}};
}

/** The last assessment is the one at hand, or `mine`; where there is none, an empty one with the next number, which its first change stores. */
function shown(report: Partial<PcrDocument>, mine?: AdditionalAssessment): readonly Action[] {
  // Older reports lack some of the fields.
  const surveys = surveysOf(report).map(survey => (survey.seq === mine?.seq ? mine : {...emptySurvey(survey.seq), ...survey}));
  const last = surveys.at(-1) ?? emptySurvey(1);
  return [bodySurvey.do.SET_BODY_SURVEY(mine ?? last), listed(surveys), additionalAssessments.do.SET_ASSESSMENTS_SEQUENCE(last.seq)];
}

const holdsReportWide = (stored: Stored) =>
  (stored.burns !== undefined && holdsBurns({...burns.initial, ...stored.burns})) ||
  (stored.drainsAndTubes !== undefined && holdsDrains({...drainsAndTubes.initial, ...stored.drainsAndTubes})) ||
  (stored.obstetrics !== undefined && holdsObstetrics({...obstetrics.initial, ...stored.obstetrics}));
/** What changes without a save: usual findings, the mark that exams of the whole report leave, and what the page closes when it is left. */
const UNSAVED = [
  '__bod',
  'examValues',
  'examValuesPNNVs',
  '__enabledZoom',
  '__setDefaults',
  '__setZoomVisible',
  '__examinationInProgress',
  '__documentFindings',
] as const;
/** The report once the page of an assessment is left: who only looked leaves it as it is. */
function withLeftSurvey(report: PcrDocument, {bodySurvey: survey, __comments}: State): PcrDocument {
  const stored = surveysOf(report).find(({seq}) => seq === survey.seq);
  // The page may hold usual findings that nobody has confirmed.
  const isFilled = stored && (stored.__bod || holdsFindings({...emptySurvey(0), ...stored}));
  if (!isFilled && !holdsReportWide(storedIn(report)) && !__comments.commentPageTitle) return withoutSurvey(report, survey.seq);
  const before = {...emptySurvey(survey.seq), ...stored};
  return stored && UNSAVED.every(field => isSame(survey[field], before[field])) ? report : withSurvey(report, survey);
}
/** Its page may have been left, or it was being deleted meanwhile: the list knows whether it is still there. */
function tellKept(written: PcrDocument, {at, state, put}: Job) {
  const {seq} = at.bodySurvey;
  const stored = surveysOf(written).find(survey => survey.seq === seq);
  const {bodySurveys} = state().additionalAssessments;
  if (stored) {
    if (!bodySurveys.some(survey => survey.seq === seq)) put(listed([...bodySurveys, stored]));
    return;
  }
  const number = nextNumber(surveysOf(written));
  // Something may have been entered since.
  const isLeft = state().bodySurvey === at.bodySurvey;
  put(
    batch([
      listed(bodySurveys.filter(survey => survey.seq !== seq)),
      additionalAssessments.do.SET_ASSESSMENTS_SEQUENCE(number),
      ...(isLeft ? [bodySurvey.do.SET_BODY_SURVEY(emptySurvey(number))] : []),
    ]),
  );
}

export const bodySurveySection: Section<AdditionalAssessment, typeof bodySurvey.do> = {
  ...entrySection(bodySurvey)({
    reset: bodySurvey.do.RESET_BODY_SURVEY_STATE,
    watchers: [
      ...bodySurveyWatchers,
      saving({
        name: 'saveBodySurvey',
        on: [bodySurvey.do.SAVE_BODY_SURVEY_ASSESSMENT],
        entry: at => String(at.bodySurvey.seq),
        write: (report, at) => withSurvey(report, at.bodySurvey),
        after: tellKept,
      }),
      saving({
        name: 'setBOD',
        on: [bodySurvey.do.SET_BOD],
        entry: at => String(at.bodySurvey.seq),
        write: withLeftSurvey,
        after: tellKept,
      }),
      // When a chart is closed from the page of an assessment, it is no longer open once that page is left.
      watcher({
        name: 'finishBodySurvey',
        on: [home.do.FINISH_ENTRIES],
        run: ({state, put}) => {
          const {bodySurvey: survey, additionalAssessments} = state();
          const isOpen = !survey.__bod || survey.__setDefaults;
          if (isOpen && additionalAssessments.bodySurveys.some(({seq}) => seq === survey.seq)) put(leftPage());
        },
      }),
      // An assessment that is opened again before its save has had its turn must not be an old one.
      watcher({
        name: 'listBodySurvey',
        on: [bodySurvey.do.SAVE_BODY_SURVEY_ASSESSMENT, bodySurvey.do.SET_BOD],
        run: ({action, state, put}) => {
          const {bodySurvey: survey, additionalAssessments} = state();
          const {bodySurveys} = additionalAssessments;
          const place = bodySurveys.findIndex(({seq}) => seq === survey.seq);
          if (place >= 0) put(listed(bodySurveys.with(place, survey)));
          else if (action.type === bodySurvey.do.SAVE_BODY_SURVEY_ASSESSMENT.type) put(listed([...bodySurveys, survey]));
        },
      }),
      watcher({
        name: 'setBodValue',
        on: [burns.do.SAVE_BURNS, obstetrics.do.SAVE_OBSTETRICS, ...Object.values(drainsAndTubes.setters)],
        run: ({state, put}) => {
          if (!state().bodySurvey.__bod && holdsReportWide(state())) put(bodySurvey.do.SET_BOD_VALUE(true));
        },
      }),
    ],
  }),
  load: report => shown(report),
  takeOver: ({before, written}, {bodySurvey: mine}) => {
    const surveys = surveysOf(written);
    if (isSame(surveysOf(before), surveys)) return undefined;
    // One that was begun is opened. While another is being deleted, the crew goes on with its own, which may not be stored yet.
    const goesOn = surveys.length < surveysOf(before).length && surveys.some(({seq}) => seq === mine.seq);
    return {fill: batch(shown(written, goesOn ? mine : undefined), true), setters: []};
  },
};

export const additionalAssessmentsSection = entrySection(additionalAssessments)({
  reset: additionalAssessments.do.REST_ASSESSMENTS,
  watchers: [
    watcher({
      name: 'deleteAssessment',
      on: [additionalAssessments.do.DELETE_ASSESSMENT],
      run: async ({action, state, put}) => {
        const isDone = await changeFromOutside({state, put}, 'deleteAssessment', report => withoutSurvey(report, action.deleteAssessment));
        if (!isDone || state().additionalAssessments.bodySurveys.length) return;
        put(rules.do.SET_XSD_ERRORS(withoutErrorsMatching(state().rules.xsdErrors, ['obstetrics', 'drainsAndTubes'])));
      },
    }),
  ],
});

/** Adds an assessment, empty or with all that another one holds. True when it is stored and at hand. */
export function beginAssessment(app: App, copied?: number): Promise<boolean> {
  const empty = {...emptySurvey(0), __sequenceOperationType: 'BodyAssessment/OPERATION_TYPE_INCREMENT'};
  return changeFromOutside(app, 'beginAssessment', report => {
    const surveys = surveysOf(report);
    const model = surveys.find(({seq}) => seq === copied);
    const begun = model ? {...model, __documentFindings: false, __enabledZoom: false} : empty;
    return withSurveys(report, [...surveys, {...begun, seq: nextNumber(surveys)}]);
  });
}
