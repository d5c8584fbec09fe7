import {expect, test} from 'vitest';
import {messageOf} from '../fieldrules/fieldChecks';
import {checkedText} from './comments';

const LETTERS = 'Must be alphanumeric with max length of 250';
test.each([
  ['two lines', 'Drained 200 ml\nClear', undefined],
  ['as long as it may be', `First line\n${'x'.repeat(239)}`, undefined],
  ['a letter outside its alphabet', 'Zoë', LETTERS],
  ['too long, as an import may be', `First line\n${'x'.repeat(240)}`, LETTERS],
])('a comment of %s', (_, commentText, message) => {
  expect(messageOf('drainsAndTubes/SET_COMMENTS_OTHER', checkedText({commentText, commentMaxLength: 250}), false)).toBe(message);
});
