/*
 * Runs the assessments of a chart through begin, copy, leave, delete and reopen, and compares what
 * the state shows with what is stored. Each test gets its own crew from assessing, whose helpers
 * put the actions and read the results. Saves run behind the actions, so awaiting surveys or held
 * both reads the record and lets pending work finish. Where a test leaves that wait out, the
 * crossing of two changes is what it checks.
 */
import {expect, test} from 'vitest';
import {charting, SERVICE, saved, stored} from '../../test/crew';
import {rules} from '../fieldrules/rules';
import {patientDemographics} from '../patient/patientDemographics';
import {type PcrDocument, PcrStore} from '../platform/pcrStore';
import {comments} from '../report/comments';
import {closeChart, openChart} from '../report/engine/pcrDocument';
import {additionalAssessments, beginAssessment} from './additionalAssessments';
import {EXAMS} from './bodyAssessment';
import {type AdditionalAssessment, bodySurvey, leftPage, saved as savedWith} from './bodySurvey';
import {burns, clearedBurns, TBSA} from './burns';
import {clearExam, type Exam, examOf, offeredExams} from './exams';
import {obstetrics} from './obstetrics';

/**
 * Equal locations give equal findings, so tests can compare whole objects: 62 gives the id 6200.
 */
const bruise = (locationId: number) =>
  ({id: locationId * 100, name: 'Contusion', locationId, segmentId: 1, __locationName: 'Neck'}) as const;
/** A crew that begins, fills and leaves assessments, and what is stored of them. */
async function assessing() {
  const app = await charting();
  const {dispatch: put, getState: state, pcrId} = app;
  // Waits for pending saves first. The record has no list once the last assessment is deleted,
  // which reads as an empty one here.
  const surveys = async () => {
    await saved();
    const {bodySurveys = []} = ((await stored(pcrId))?.additionalAssessment ?? {}) as {bodySurveys?: readonly AdditionalAssessment[]};
    return bodySurveys;
  };
  return {
    put,
    state,
    pcrId,
    surveys,
    begin: (copied?: number) => beginAssessment({put, state}, copied),
    find: (locationId: number) => put(savedWith({examValues: [...state().bodySurvey.examValues, bruise(locationId)]})),
    /** Number and findings of each. */
    held: async () => (await surveys()).map(({seq, examValues}) => [seq, ...examValues.map(({locationId}) => locationId)]),
    // The first wait lets the save that closing may cause reach the store before the chart is read
    // from it again.
    reopen: async () => {
      closeChart({put, state});
      await saved();
      openChart({put, state}, {pcrId} as PcrDocument);
      await saved();
    },
    /** As an earlier version may have left it. */
    rewrite: (change: (surveys: readonly AdditionalAssessment[]) => readonly AdditionalAssessment[]) =>
      new PcrStore(SERVICE).changePCR(pcrId, report => {
        const record = report.additionalAssessment as {bodySurveys: readonly AdditionalAssessment[]};
        return {...report, additionalAssessment: {...record, bodySurveys: change(record.bodySurveys)}};
      }),
  };
}

test('assessments are numbered on from the last one; a copy holds all that its model held', async () => {
  const {begin, find, held, put, state} = await assessing();
  await begin();
  find(4);
  await begin();
  find(62);
  await begin(1);
  expect(state().bodySurvey).toMatchObject({seq: 3, examValues: [bruise(4)]});
  find(61);
  expect(await held()).toEqual([
    [1, 4],
    [2, 62],
    [3, 4, 61],
  ]);
  put(additionalAssessments.do.DELETE_ASSESSMENT(2));
  await begin();
  // The new number is one more than that of the last assessment left, 3 + 1, so the gap at 2
  // stays. The final 4 is that number, without findings, and not the location 4.
  expect(await held()).toEqual([[1, 4], [3, 4, 61], [4]]);
});

test('the list shows each assessment as it was left, also one that was changed while it was being deleted', async () => {
  const {begin, find, surveys, put, state} = await assessing();
  const listed = () => state().additionalAssessments.bodySurveys;
  await begin();
  find(62);
  await surveys();
  // Usual findings take the place of what was found; the page is left before they are stored.
  put(bodySurvey.do.CHANGE_BODY_SURVEY({examValues: [bruise(61)], __setDefaults: true}));
  put(leftPage());
  // Looked at before any save is awaited: the list has to be right at once, since an assessment
  // can be opened from it again.
  expect(listed()).toMatchObject([{seq: 1, examValues: [bruise(61)]}]);
  expect(await surveys()).toEqual(listed());
  // Once more, after something was looked for that isn't there.
  put(savedWith({examValuesPNNVs: [{...bruise(4), segmentId: 2}]}));
  put(leftPage());
  expect(await surveys()).toMatchObject([{examValuesPNNVs: [{locationId: 4}]}]);
  put(bodySurvey.do.CHANGE_BODY_SURVEY({examValues: [bruise(61)], examValuesPNNVs: [], __setDefaults: true}));
  put(leftPage());
  expect(await surveys()).toMatchObject([{examValues: [bruise(61)], examValuesPNNVs: []}]);

  await begin();
  find(4);
  await surveys();
  put(additionalAssessments.do.DELETE_ASSESSMENT(2));
  // Not awaited after the deletion, so the two cross. The save carries the whole assessment, and
  // withSurvey sorts it back in by number: 1 is left, then 1 and 2 again, with both findings.
  find(68);
  expect(await surveys()).toMatchObject([{seq: 1}, {seq: 2, examValues: [bruise(4), bruise(68)]}]);
  expect(listed()).toEqual(await surveys());

  // The crew has opened another one by the time.
  await begin();
  put(additionalAssessments.do.DELETE_ASSESSMENT(2));
  // Assessment 1 is at hand while 2 goes. It is still in the shorter list, so takeOver keeps the
  // crew's own copy with the new finding, instead of showing the last one, 3.
  put(bodySurvey.do.SET_BODY_SURVEY(listed()[0] as AdditionalAssessment));
  find(36);
  expect(await surveys()).toMatchObject([{seq: 1, examValues: [bruise(61), bruise(36)]}, {seq: 3}]);
  expect(listed()).toEqual(await surveys());
  expect(state().bodySurvey).toEqual(listed()[0]);
});

test('an assessment with nothing in it goes when it is left, and what comes next is stored under its number', async () => {
  const {begin, find, held, put, state, reopen} = await assessing();
  await begin();
  find(4);
  await begin();
  // Usual findings that nobody confirmed.
  put(bodySurvey.do.CHANGE_BODY_SURVEY({examValues: [bruise(61)], __setDefaults: true}));
  put(leftPage());
  // Whether an assessment is empty is judged by its stored copy, which never got the usual
  // findings. Assessment 2 is dropped, and the next number is again 1 + 1.
  expect(await held()).toEqual([[1, 4]]);
  expect(state().additionalAssessments.bodySurveys).toHaveLength(1);
  expect(state().bodySurvey).toMatchObject({seq: 2, examValues: []});
  // The way back leads to its page once more.
  find(62);
  put(leftPage());
  const filled = [
    [1, 4],
    [2, 62],
  ];
  expect(await held()).toEqual(filled);
  await begin();
  // The chart is closed before the page is left.
  await reopen();
  expect(await held()).toEqual(filled);
  // This time the stored copy holds a finding, 62, so closing the chart writes the usual findings
  // in its place instead of removing the assessment.
  put(bodySurvey.do.CHANGE_BODY_SURVEY({examValues: [bruise(61)], __setDefaults: true}));
  await reopen();
  expect(await held()).toEqual([
    [1, 4],
    [2, 61],
  ]);
});

// Each row documents one thing in an otherwise empty assessment, which must then survive both
// closing the chart and leaving the page.
test.each([
  [
    'findings whose flag was never stored',
    async ({rewrite, find}: Awaited<ReturnType<typeof assessing>>) => {
      find(4);
      await saved();
      // Without the flag, only the stored findings can show that the assessment is filled.
      await rewrite(surveys => surveys.map(survey => ({...survey, __bod: false})));
    },
  ],
  [
    'a pregnancy',
    async ({put}: Awaited<ReturnType<typeof assessing>>) => {
      put(obstetrics.do.SET_GRAVIDA('2'));
      put(obstetrics.do.SAVE_OBSTETRICS());
    },
  ],
  [
    'what is known of burns',
    async ({put}: Awaited<ReturnType<typeof assessing>>) => {
      put(burns.do.SET_CO_LEVEL('12'));
      put(burns.do.SAVE_BURNS());
    },
  ],
  [
    'the comments page, which is open',
    async ({put}: Awaited<ReturnType<typeof assessing>>) => {
      put(comments.do.SET_COMMENT_PAGE_TITLE('Body Parts Comments'));
    },
  ],
])('%s keeps an assessment that is left', async (_, document) => {
  const crew = await assessing();
  await crew.begin();
  await document(crew);
  await crew.reopen();
  // The title of the comments page is read from the state, not from the report, so it is set again
  // after reopening. The row is found by the start of its label, which must stay in step.
  if (_.startsWith('the comments')) await document(crew);
  crew.put(leftPage());
  expect(await crew.surveys()).toHaveLength(1);
  await crew.reopen();
  expect(crew.state().additionalAssessments.bodySurveys).toHaveLength(1);
});

test('an assessment in which burns were documented outlives them', async () => {
  const {begin, surveys, put} = await assessing();
  await begin();
  put(burns.do.SET_CO_LEVEL('12'));
  put(burns.do.SAVE_BURNS());
  put(leftPage());
  // The mark that saving the burns set has to be stored before they are cleared. The watcher only
  // ever sets it to true, so it remains when no burns are left.
  await surveys();
  for (const action of clearedBurns(TBSA)) put(action);
  put(leftPage());
  expect(await surveys()).toMatchObject([{seq: 1, __bod: true}]);
});

test('a page that is opened by a link or by the way back shows the last assessment, and leaving it changes nothing', async () => {
  const {begin, find, surveys, put, state, reopen} = await assessing();
  await begin();
  find(4);
  await begin();
  find(62);
  put(leftPage());
  await reopen();
  const before = await surveys();
  expect(state().bodySurvey).toMatchObject({seq: 2, examValues: [bruise(62)]});
  // These two fields are not among those that leaving compares, so the report is handed back
  // untouched.
  put(bodySurvey.do.CHANGE_BODY_SURVEY({__selectedBodyPart: null, __selectedBodyParts: []}));
  put(leftPage());
  expect(await surveys()).toEqual(before);

  put(additionalAssessments.do.DELETE_ASSESSMENT(2));
  expect(await surveys()).toEqual([before[0]]);
  // With 2 gone, the last one left is at hand.
  expect(state().bodySurvey).toMatchObject({seq: 1, examValues: [bruise(4)]});
  put(leftPage());
  expect(await surveys()).toEqual([before[0]]);
});

test('with the last assessment go burns, drains and pregnancy, and what rules said of them', async () => {
  const {begin, find, surveys, put, state, pcrId} = await assessing();
  await begin();
  find(4);
  put(obstetrics.do.SET_GRAVIDA('2'));
  put(obstetrics.do.SAVE_OBSTETRICS());
  put(burns.do.SET_CO_LEVEL('12'));
  put(burns.do.SAVE_BURNS());
  await surveys();
  // The test tells errors apart by id alone; the other fields only complete the type.
  const error = (id: string) => ({
    id,
    name: id,
    priority: 1,
    description: '',
    errorMessage: '',
    dataPoints: [],
    errorType: '',
    cardinalityKey: '',
    reduxStateOnlyFlag: false,
  });
  put(rules.do.SET_XSD_ERRORS([error('obstetrics/SET_GRAVIDA'), error('vitals/SET_SPO2')]));
  put(additionalAssessments.do.DELETE_ASSESSMENT(1));
  await surveys();
  // The whole record is emptied, not just its list, so the shared exams cannot come back when the
  // chart is loaded.
  expect((await stored(pcrId))?.additionalAssessment).toEqual({});
  expect(state().burns).toEqual(burns.initial);
  expect(state().obstetrics).toEqual(obstetrics.initial);
  // Errors are cleared only after the deletion has succeeded and no assessment is left; the one
  // about vitals has to stay.
  expect(state().rules.xsdErrors.map(({id}) => id)).toEqual(['vitals/SET_SPO2']);
  expect(state().bodySurvey).toMatchObject({seq: 1, examValues: []});
});

test('an exam that is no longer meant for the patient is offered until nothing is documented by it', async () => {
  const {put, state} = await assessing();
  const offers = () => offeredExams(state()).some(({key}) => key === EXAMS.OBSTETRICS);
  expect(offers()).toBe(true);
  // Set but not saved: a value in the state is enough to keep the exam on offer after the gender
  // changes.
  put(obstetrics.do.SET_GRAVIDA('2'));
  put(patientDemographics.do.SET_GENDER({id: 1, name: 'Male'}));
  expect(offers()).toBe(true);
  clearExam({put, state}, examOf(EXAMS.OBSTETRICS) as Exam);
  expect(offers()).toBe(false);
});
