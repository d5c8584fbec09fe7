/*
 * Runs the choosing, moving and clearing of body findings against an app state from `charting`,
 * and compares what the survey then holds. A test first calls `examining`, which fills the option
 * lists, then `look` to select places and `press` to toggle an option there. `press` works on the
 * values that are shown at that moment, so the last `look` decides which locations change. `found`
 * turns the stored values into sorted text, so that a whole survey can be compared at once.
 */
import {expect, test} from 'vitest';
import {charting, saved, stored} from '../../test/crew';
import {toggleOption} from '../controls/choices/segments';
import {options} from '../reference/options';
import {withoutGroup} from './assessmentSummary';
import {
  type BodySelectionMode,
  bodyAssessment,
  EXAMS,
  type ExamKey,
  groupAt,
  BODY_SELECTION_MODES as modes,
  shownLocations,
} from './bodyAssessment';
import {type AdditionalAssessment, bodySurvey, chosenFindings, offeredFindings, tapped, withoutFinding} from './bodySurvey';
import {asDefaultExamValues} from './defaultFindings';
import {clearExam, examOf, openLocation, shownComment} from './exams';
import {type ExamValue, shownValues, valuesOf} from './findings';

/**
 * The ids agree with `PRESENT` and `NOT_PRESENT`, which decide whether a value is stored in
 * `examValues` or `examValuesPNNVs`.
 */
const SEGMENTS = [
  {id: 1, name: 'Present', type: 'multi'},
  {id: 2, name: 'Not Present', type: 'multi'},
] as const;
/**
 * What `look` selects: without a mode it takes body parts, and without parts it selects none, as
 * for the skin and the conditions.
 */
interface Place {
  readonly exam: ExamKey;
  readonly mode?: BodySelectionMode;
  readonly parts?: readonly number[];
}
/** Ids as a service has them: those of options are unique, those of exams mean the same finding in several places. */
const at = (locationId: number, ...names: string[]) =>
  names.map((name, n) => ({id: locationId * 100 + n, name, locationId, examId: 97 + n}));

/** A crew with the findings of some places to choose from, in an assessment of its own. */
async function examining() {
  const app = await charting();
  const {dispatch: put, getState: state} = app;
  const set = options.do;
  // 62 and 61 share Pain and Burn under different ids (6200 and 6101 for Pain), and only 61 has
  // Swelling. So options of several parts can be matched by name alone.
  put(
    set.SET_BODY_SURVEY_BODY_PARTS_OPTIONS([...at(62, 'Pain', 'Burn'), ...at(61, 'Swelling', 'Pain', 'Burn'), ...at(4, 'Normal', 'Pain')]),
  );
  put(set.SET_BODY_SURVEY_SKIN_OPTIONS([{id: 101, name: 'Normal', locationId: 1, examId: 1}]));
  // The order matters: Confused is the fifth name, so its exam id is 97 + 4 = 101, which is also
  // the id of the skin's Normal. Another order would lose that clash.
  put(set.SET_BODY_SURVEY_MENTAL_OPTIONS(at(12, 'Normal', 'Agitated', 'Stupor', 'Combative', 'Confused')));
  put(set.SET_BODY_SURVEY_NEURO_OPTIONS(at(13, 'Normal', 'Aphasia')));
  // Kept beside the state because `shownValues` falls back on it when the selected parts differ.
  let chosen: readonly ExamValue[] = [];
  const look = ({exam, mode = modes.parts, parts = []}: Place) => {
    const selected = parts.map(id => ({id, name: `Place ${id}`}));
    put(bodyAssessment.do.SET_SELECTED_EXAM(exam));
    put(bodyAssessment.do.BODY_SELECTION_MODE(mode));
    put(bodySurvey.do.CHANGE_BODY_SURVEY({__selectedBodyParts: selected, __examinationInProgress: false, __documentFindings: true}));
    // A new selection starts with nothing chosen; otherwise choices from the previous parts would
    // show up at these.
    chosen = [];
  };
  const offered = () =>
    offeredFindings(
      state(),
      state().bodySurvey.__selectedBodyParts.map(({id}) => id),
    );
  const shown = () => shownValues(state().bodySurvey, shownLocations(state()), offered(), chosen);
  const press = (segment: 0 | 1, name: string) => {
    const values = shown();
    const option = offered().find(option => option.name === name);
    if (!option) throw new Error(`${name} is not offered`);
    // An option marked in the other segment has to be taken back there before it is pressed here,
    // so a press never stands for two steps.
    expect(values.filter(({id, segmentId}) => id === option.id && segmentId !== SEGMENTS[segment].id)).toEqual([]);
    chosen = toggleOption(values, SEGMENTS[segment], option) as readonly ExamValue[];
    put(chosenFindings(state(), chosen, option));
  };
  return {...app, put, state, look, press, offered, shown: () => shown().map(({name, segmentId}) => `${segmentId} ${name}`)};
}
const parts = (...parts: number[]): Place => ({exam: EXAMS.BODY_SURVEY, parts});
const skin: Place = {exam: EXAMS.BODY_SURVEY, mode: modes.skin};
/**
 * A line reads like `62 Burn absent 8801005` or `4 Pain present`. Sorting makes the order of
 * storing irrelevant.
 */
const found = (survey: AdditionalAssessment) =>
  valuesOf(survey)
    .map(({locationId, name, segmentId, pn}) => `${locationId} ${name} ${segmentId === 1 ? 'present' : 'absent'}${pn ? ` ${pn}` : ''}`)
    .toSorted();

/**
 * Each row ends with the ids of the locations where its finding has to appear.
 */
const KINDS = [
  ['of a body part', parts(4), 'Pain', [4]],
  ['of two parts', parts(62, 61), 'Burn', [62, 61]],
  ['of the skin', skin, 'Normal', [1]],
  ['of the nervous system', {exam: EXAMS.NEURO_CONDITIONS}, 'Normal', [13]],
  ['of the mind, which the service usually makes', {exam: EXAMS.MENTAL_CONDITIONS}, 'Normal', [12]],
] as const;
test.each(KINDS)('a finding %s is moved, taken back and cleared without the others', async (_, place, name, locations) => {
  const {put, state, pcrId, look, press} = await examining();
  // Normal of location 12 is put in as a default value, so the loop below leaves out the fifth
  // kind: pressing it would take the finding back.
  put(bodySurvey.do.SET_EXAM_VALUE(asDefaultExamValues(at(12, 'Normal'))));
  for (const [, place, name] of KINDS.slice(0, 4)) {
    look(place);
    press(0, name);
  }
  // Its exam has the same id as an option of the skin.
  look({exam: EXAMS.MENTAL_CONDITIONS});
  press(0, 'Confused');
  const before = state().bodySurvey;
  const all = found(before);
  // Pain at 4, Burn at 62 and 61, Normal at 1, 13 and 12, and Confused at 12 make seven.
  expect(all).toHaveLength(7);
  // The space after the id keeps `1 Normal` from matching `12 Normal` or `13 Normal`.
  const isOwn = (text: string) => locations.some(id => text.startsWith(`${id} ${name} `));
  const others = all.filter(text => !isOwn(text));

  look(place);
  // The finding is already present, so this second press takes it back at all its locations.
  press(0, name);
  expect(found(state().bodySurvey)).toEqual(others);
  press(1, name);
  expect(found(state().bodySurvey)).toEqual([...others, ...locations.map(id => `${id} ${name} absent 8801005`)].toSorted());
  // Saving has to finish before the stored report is read.
  await saved();
  const report = await stored(pcrId);
  expect(report?.additionalAssessment).toMatchObject({bodySurveys: [{examValues: state().bodySurvey.examValues, __bod: true}]});

  const [location] = locations;
  put(bodySurvey.do.SET_BODY_SURVEY(before));
  const value = valuesOf(before).find(value => value.locationId === location && value.name === name);
  // Only the first location loses the finding: for Burn at 62 and 61, the one at 61 must remain.
  // If no value were found, the expectation below would fail, since `all` contains it.
  if (value) put(withoutFinding(before, value));
  expect(found(state().bodySurvey)).toEqual(all.filter(text => !text.startsWith(`${location} ${name} `)));

  const group = groupAt(location);
  // `parseInt` stops at the first space and so reads the location's id from the start of the text.
  const withoutIts = all.filter(text => groupAt(Number.parseInt(text, 10)).name !== group.name);
  put(bodySurvey.do.SET_BODY_SURVEY(before));
  put(withoutGroup(before, group));
  expect(found(state().bodySurvey)).toEqual(withoutIts);

  put(bodySurvey.do.SET_BODY_SURVEY(before));
  const exam = examOf(group.exam);
  if (exam) clearExam({put, state}, exam);
  const isOfExam = (text: string) => groupAt(Number.parseInt(text, 10)).exam === group.exam;
  expect(found(state().bodySurvey)).toEqual(all.filter(text => !isOfExam(text)));
});

test('parts that differ show what was chosen since they are examined; a finding that only one of them had is overwritten', async () => {
  const {state, look, press, offered, shown} = await examining();
  look(parts(62));
  press(0, 'Pain');
  look(parts(62, 61));
  expect(offered().map(({name}) => name)).toEqual(['Pain', 'Burn']);
  // 62 has Pain and 61 has nothing, so the parts differ, and nothing was chosen since they were
  // selected.
  expect(shown()).toEqual([]);
  press(1, 'Burn');
  expect(shown()).toEqual(['2 Burn']);
  press(1, 'Pain');
  // Only 62 had Pain as present, so only its name is in the message.
  expect(state().bodyAssessment.toastMessage).toBe('This will overwrite the present value of Pain in Place 62');
  expect(found(state().bodySurvey)).toEqual([
    '61 Burn absent 8801005',
    '61 Pain absent 8801005',
    '62 Burn absent 8801005',
    '62 Pain absent 8801005',
  ]);
  // Now they agree: whichever was chosen first, the options count as taken.
  look(parts(61, 62));
  expect(shown()).toEqual(['2 Burn', '2 Pain']);
  press(1, 'Pain');
  expect(found(state().bodySurvey)).toEqual(['61 Burn absent 8801005', '62 Burn absent 8801005']);
});

test('a comment on several parts stands at each of them; while theirs differ, none is shown', async () => {
  const {put, state, look} = await examining();
  const comment = (comments: string, ...ids: number[]) => {
    look(parts(...ids));
    put(bodySurvey.do.SET_COMMENTS(comments));
    return state().bodySurvey.findings.map(({locationId, __locationName, comments}) => [locationId, __locationName, comments]);
  };
  const hides = (...ids: number[]) => {
    look(parts(...ids));
    return shownComment(state())?.hideComments;
  };
  comment('Stiff', 4);
  comment('Swollen', 62);
  // 61 has no comment yet, which counts as a difference just as another text does.
  expect(hides(62, 61)).toBe(true);
  expect(hides(62, 4)).toBe(true);
  const neck = [4, 'Place 4', 'Stiff'];
  // Existing comments keep their position, so 62 is changed in place and 61 is added at the end.
  expect(comment('Painful', 62, 61)).toEqual([neck, [62, 'Place 62', 'Painful'], [61, 'Place 61', 'Painful']]);
  expect(hides(62, 61)).toBe(false);
  expect(comment('', 61, 62)).toEqual([neck]);
});

test('a look at the skin leaves nothing that the next part of the body is examined with', async () => {
  const {put, state} = await examining();
  openLocation({put, state}, {id: 1, name: 'External/Skin'});
  expect(shownLocations(state())).toEqual([{id: 1, name: 'External/Skin'}]);
  put(bodyAssessment.do.BODY_SELECTION_MODE(modes.parts));
  put(tapped(state(), {id: 62, name: 'Right Knee'}));
  put(bodySurvey.do.SET_COMMENTS('Swollen'));
  // The comment must not reach location 1, which was open before the knee was tapped.
  expect(state().bodySurvey.findings).toEqual([{locationId: 62, __locationName: 'Right Knee', comments: 'Swollen'}]);
});
