/*
 * Checks how `text` picks a wording: from the active language, and from English where that one has
 * a gap. The last test looks through the source files instead and finds texts in `en` that no code
 * names.
 */
import {readdirSync, readFileSync} from 'node:fs';
import {afterEach, expect, test} from 'vitest';
import {en} from './en';
import {setLanguage, text} from './text';

// The language is set for the module as a whole, so without this `gb` would still be active in the
// tests that follow.
afterEach(() => setLanguage('en'));

test('a text that the active language lacks is shown in English', () => {
  setLanguage('gb');
  expect(text('common.buttons.Save')).not.toBe('Save');
  // `gb` has the group `common.buttons` but no `Cancel` in it: the gap is filled for the single
  // text, not for whole groups.
  expect(text('common.buttons.Cancel')).toBe('Cancel');
  // `gb` has its `loginButtonText` directly under `login`, without the `loginForm` between. The
  // full path decides, so this counts as missing.
  expect(text('login.loginForm.loginButtonText')).toBe('LOGIN');
});

test('a device set to British English gets English', () => {
  // The tag of a real locale must not lead to `gb`, whose letters have no meaning for a reader.
  setLanguage('en-GB');
  expect(text('common.buttons.Save')).toBe('Save');
});

test('each text is shown somewhere', () => {
  // Test files are left out, since a text named only there is shown to nobody. The path is
  // relative, so the tests have to be run from the folder that holds `src`.
  const files = readdirSync('src', {recursive: true, encoding: 'utf8'}).filter(file => /\.tsx?$/.test(file) && !file.includes('.test.'));
  const sources = files.map(file => readFileSync(`src/${file}`, 'utf8')).join('\n');
  /** By its whole key, or by that of a group whose last part is put in. */
  const isNamed = (key: string) => [`'${key}'`, `\`${key}.\${`].some(name => sources.includes(name));
  // Walks down the nested texts and returns the full keys of those that aren't named.
  const unnamed = (texts: object, group = ''): readonly string[] =>
    Object.entries(texts).flatMap(([name, inner]) => {
      // `group` is empty at the top and ends with a dot below it, so the keys grow from `common`
      // to `common.buttons` to `common.buttons.Save`.
      const key = `${group}${name}`;
      // A named group covers whatever is in it: where the code names `home.deletePCR`, its header
      // and message need no mention of their own. Names at the top don't count, because a plain
      // word such as `vitals` stands in quotes for other reasons and would cover its whole
      // feature.
      if (group && isNamed(key)) return [];
      return typeof inner === 'string' ? [key] : unnamed(inner, `${key}.`);
    });
  // A failure lists the keys that can be removed or still have to be put to use.
  expect(unnamed(en)).toEqual([]);
});
