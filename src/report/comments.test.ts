/*
 * Follows a comment from the shared comments page into the vitals section and the stored report,
 * then checks that a new chart cuts that link. A table of texts covers the length and alphabet
 * rules at their limits.
 */
import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import {messageOf} from '../fieldrules/fieldChecks';
import {checkedText, chooseComment, comments, writeComment} from './comments';
import {createChart} from './engine/pcrDocument';
import {vitals} from './vitals';

test('a comment goes to its field and into the report with every key, and never into the next chart', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const app = {put: dispatch, state: getState};
  const types = {onChangeAction: [vitals.do.SET_COMMENTS.type, 'comments'], saveAction: [vitals.do.VITALS_ACTION_SAVE.type]};
  // A length of 0 is falsy, so the limit already in the state, 500, stays.
  chooseComment(app, {...types, commentText: 'Pale', commentMaxLength: 0, hideComments: true});
  expect(getState().__comments).toMatchObject({commentText: 'Pale', commentMaxLength: 500, hideComments: true});
  writeComment(app, 'Pale, c');
  writeComment(app, 'Pale, cold');
  expect(getState().vitals.comments).toBe('Pale, cold');
  expect(getState().__comments).toMatchObject({commentText: 'Pale, cold', hideComments: false});
  await saved();
  expect((await storedPatient(pcrId)).patientVitals).toMatchObject([{comments: 'Pale, cold'}]);

  createChart(app);
  await saved();
  expect(getState().__comments).toEqual(comments.initial);
  // The reset emptied onChangeAction, so writeComment returns before it dispatches anything.
  writeComment(app, 'Pale, cold, wet');
  expect(getState().vitals.comments).toBe('');
});

const LETTERS = 'Must be alphanumeric with max length of 250';
// The lengths sit on the limit: 10 letters, a line break and 239 more make 250 and pass, while 240
// more make 251 and fail.
test.each([
  ['two lines', 'Drained 200 ml\nClear', undefined],
  ['as long as it may be', `First line\n${'x'.repeat(239)}`, undefined],
  ['a letter outside its alphabet', 'Zoë', LETTERS],
  ['too long, as an import may be', `First line\n${'x'.repeat(240)}`, LETTERS],
])('a comment of %s', (_, commentText, message) => {
  expect(messageOf('drainsAndTubes/SET_COMMENTS_OTHER', checkedText({commentText, commentMaxLength: 250}), false)).toBe(message);
});
