import {afterEach, expect, test} from 'vitest';
import {setLanguage, text} from './text';

afterEach(() => setLanguage('en'));

test('a text that the active language lacks is shown in English', () => {
  setLanguage('gb');
  expect(text('common.buttons.Save')).not.toBe('Save');
  expect(text('common.buttons.Cancel')).toBe('Cancel');
  expect(text('login.loginForm.loginButtonText')).toBe('LOGIN');
});

test('a device set to British English gets English', () => {
  setLanguage('en-GB');
  expect(text('common.buttons.Save')).toBe('Save');
});
