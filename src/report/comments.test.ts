import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import {chooseComment, comments, writeComment} from './comments';
import {createChart} from './engine/pcrDocument';
import {vitals} from './vitals';

test('a comment goes to its field and into the report with every key, and never into the next chart', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const app = {put: dispatch, state: getState};
  const types = {onChangeAction: [vitals.do.SET_COMMENTS.type, 'comments'], saveAction: [vitals.do.VITALS_ACTION_SAVE.type]};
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
  writeComment(app, 'Pale, cold, wet');
  expect(getState().vitals.comments).toBe('');
});
