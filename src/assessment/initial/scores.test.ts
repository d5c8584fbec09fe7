/*
 * Checks the arithmetic of the Glasgow, pediatric, revised trauma and stroke scores, and what
 * becomes of a Glasgow score when a part or the total is marked as not done. The functions are
 * called directly on small literal states, without a store; only the stroke questions come from
 * the demo tables.
 */
import {expect, test} from 'vitest';
import {demo} from '../../../test/service';
import type {Options, PicklistOption} from '../../reference/picklistOption';
import {type Glasgow, glasgowTotal, glassgowCommaScore, partSwitched, shownTotal, totalSwitched, withReason} from './glassgowCommaScore';
import {pediatricTotal, pediatricTraumaScore} from './pediatricTraumaScore';
import {revisedScore} from './revisedTraumaScore';
import {answered, questionsOf, strokeTotal} from './strokeScore';

/**
 * Null stands for nothing chosen, which differs from an option whose id is 0.
 */
const scored = (id: number | null): PicklistOption | null => (id === null ? null : {id, name: ''});
const none = glassgowCommaScore.initial;
const glasgow = (eye: number | null, verbal: number | null, motor: number | null): Glasgow => ({
  ...none,
  gcsEye1: scored(eye),
  gcsVerbal1: scored(verbal),
  gcsMotor1: scored(motor),
});

// A missing response or one of 0 leaves no total: 4, 0 and 6 make null, not 10.
test.each([
  [4, 5, 6, 15],
  [1, 1, 1, 3],
  [4, 5, null, null],
  [4, 0, 6, null],
])('Glasgow responses %s, %s and %s make %s', (eye, verbal, motor, total) => {
  expect(glasgowTotal(glasgow(eye, verbal, motor))).toBe(total);
});

/**
 * `unable` shares its name, though not its id, with the one reason in TOTAL; `refused` has no
 * counterpart there. The rows below depend on that difference.
 */
const refused = {id: 8801019, name: 'Refused'};
const unable = {id: 8801023, name: 'Unable to Complete'};
const full = {...glasgow(4, 5, 6), gcs1: 15};
const TOTAL: Options = [{id: 1, name: 'Unable to Complete', element: 'eVitals.23'}];
const [forTotal] = TOTAL;
/**
 * A part marked as not done with no reason yet: its response and the total are gone, the other two
 * responses remain.
 */
const eyeOff = {...full, _isGcsEye2Enabled: true, gcsEye1: null, gcs1: null};
const totalOff = {...full, _isGcs2Enabled: true, gcs1: null};
// A row has its name, the resulting score, the fields expected in it and the total shown. That is
// the number if there is one, 'N/A' if there is neither a number nor a reason, and null once a
// part or the total has a reason.
test.each<[string, Glasgow, Partial<Glasgow>, number | string | null]>([
  ['the total is not done', totalSwitched(full), {_isGcs2Enabled: true, gcs1: null, gcsEye1: full.gcsEye1}, 'N/A'],
  ['that is taken back', totalSwitched(totalOff), {_isGcs2Enabled: false, gcs1: 15}, 15],
  ['the eye is not done', partSwitched(full, 'Eye'), {_isGcsEye2Enabled: true, gcsEye1: null, gcs1: null, _isGcs2Enabled: false}, 'N/A'],
  [
    'a reason for the eye explains the total',
    withReason(eyeOff, 'Eye', unable, TOTAL),
    {gcsEye2: unable, gcs2: forTotal, _isGcs2Enabled: true},
    null,
  ],
  [
    'also while the total is marked without a reason',
    withReason({...eyeOff, _isGcs2Enabled: true}, 'Eye', unable, TOTAL),
    {gcsEye2: unable, gcs2: forTotal, _isGcs2Enabled: true},
    null,
  ],
  [
    'a reason that the total has not marks it without one',
    withReason(eyeOff, 'Eye', refused, TOTAL),
    {gcsEye2: refused, gcs2: null, _isGcs2Enabled: true},
    null,
  ],
  [
    'and a second such reason takes the mark back',
    withReason({...eyeOff, _isGcs2Enabled: true, gcsEye2: refused}, 'Verbal', refused, TOTAL),
    {gcsVerbal2: refused, gcs2: null, _isGcs2Enabled: false},
    null,
  ],
  [
    'the total keeps a reason that it has',
    withReason({...eyeOff, _isGcs2Enabled: true, gcs2: refused}, 'Eye', unable, TOTAL),
    {gcsEye2: unable, gcs2: refused, _isGcs2Enabled: true},
    null,
  ],
  [
    'the eye is done after all: a total without a reason loses its mark',
    partSwitched({...eyeOff, gcsEye2: refused, _isGcs2Enabled: true}, 'Eye'),
    {_isGcsEye2Enabled: false, gcsEye2: null, _isGcs2Enabled: false},
    'N/A',
  ],
  ['nobody marks the total by a slip at the eye', partSwitched(eyeOff, 'Eye'), {_isGcsEye2Enabled: false, _isGcs2Enabled: false}, 'N/A'],
  [
    'the reason that the total had of the eye goes with it',
    partSwitched({...eyeOff, gcsEye2: unable, _isGcs2Enabled: true, gcs2: forTotal ?? null}, 'Eye'),
    {gcsEye2: null, gcs2: null, _isGcs2Enabled: false},
    'N/A',
  ],
  [
    'but stays while another part is not done',
    partSwitched({...eyeOff, gcsEye2: unable, _isGcsVerbal2Enabled: true, _isGcs2Enabled: true, gcs2: forTotal ?? null}, 'Eye'),
    {gcsEye2: null, gcs2: forTotal, _isGcs2Enabled: true},
    null,
  ],
])('Glasgow: %s', (_, score, expected, shown) => {
  // Only the fields named in the row are compared; others may differ unnoticed.
  expect(score).toMatchObject(expected);
  expect(shownTotal(score)).toBe(shown);
});

// 2 - 1 + 1 makes 2 with three parts open. A single 0 is a total of 0; only a card with nothing
// chosen has none.
test.each([
  [[2, -1, 1, null, null, null], 2],
  [[0, null, null, null, null, null], 0],
  [[null, null, null, null, null, null], null],
] as const)('pediatric points %j make %s', ([size, air, bp, cns, skel, wound], total) => {
  const parts = {ptsSize: scored(size), ptsAir: scored(air), ptsBp: scored(bp), ptsCns: scored(cns), ptsSkel: scored(skel)};
  expect(pediatricTotal({...pediatricTraumaScore.initial, ...parts, ptsWound: scored(wound)})).toBe(total);
});

// A Glasgow total of 15 reaches all four limits and gets code 4: 3.7472 + 2.9304 + 1.1632 is
// 7.8408, rounded to 7.841, and the plain sum is 4 + 4 + 4. A total of 3 reaches none and gets
// code 0, so its score is 0, while a missing total gives null.
test.each([
  [15, 4, 4, 7.841, 12],
  [10, 3, 2, 5.59, 8],
  [14, 4, 3, 7.55, 11],
  [3, 0, 0, 0, 0],
  [4, 0, 0, 0.937, 1],
  [null, 4, 4, null, null],
])('Glasgow %s with codes %s and %s is %s weighted, %s summed', (total, bp, resp, weighted, summed) => {
  // The cast makes a tuple, which TypeScript needs to spread it into two fixed parameters, and
  // rules out null, as each row has both codes.
  const codes = [scored(bp), scored(resp)] as [PicklistOption, PicklistOption];
  expect(revisedScore(total, ...codes, true)).toBe(weighted);
  expect(revisedScore(total, ...codes, false)).toBe(summed);
});

test('a stroke scale asks its questions in the order of its table and adds up one answer to each', () => {
  const questions = questionsOf(demo.tb_stroke_scale_score as Options, 1);
  expect(questions.map(({quesId}) => quesId)).toEqual(['facial_droop', 'arm_drift', 'speech']);
  const [droop, drift] = questions;
  expect(droop?.answerOptions).toMatchObject([{name: 'Normal', question: 'Facial Droop'}, {name: 'Abnormal'}]);
  // Only the first answer of a question carries the question's text.
  expect(droop?.answerOptions[1]).not.toHaveProperty('question');
  const abnormal = droop?.answerOptions[1] as PicklistOption;
  const first = answered([], 'facial_droop', abnormal);
  const both = answered(first, 'arm_drift', drift?.answerOptions[1] as PicklistOption);
  expect(strokeTotal(both)).toBe(2);
  // An answer without fieldNumeric counts as 0; it doesn't turn the sum into NaN.
  expect(strokeTotal([...both, {id: 9, name: 'Untestable, without points'}])).toBe(2);
  // The new answer to the first question takes the old one's place at the front instead of going
  // to the end.
  expect(answered(both, 'facial_droop', droop?.answerOptions[0] as PicklistOption)).toMatchObject([
    {name: 'Normal', quesId: 'facial_droop'},
    {quesId: 'arm_drift'},
  ]);
  // Clearing the droop leaves the one point of the drift. `both` still has its two abnormal
  // answers here, since answered returns a new list.
  expect(strokeTotal(answered(both, 'facial_droop', null))).toBe(1);
});
