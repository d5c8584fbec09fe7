/*
 * Draws the label to static markup and compares the text, once for the mark on personal data and
 * once for the heading's level.
 */
import {createElement} from 'react';
import {renderToStaticMarkup} from 'react-dom/server';
import {afterEach, expect, test} from 'vitest';
import {PhiLabel} from './PhiLabel';

const drawn = (props: {readonly size?: number; readonly phi?: boolean}) =>
  renderToStaticMarkup(createElement(PhiLabel, {label: 'Ann', ...props}));
afterEach(() => localStorage.removeItem('vynShowWhatIsPHI'));

test('only what is personal is kept from remote logging, and outlined on devices that ask for it', () => {
  expect(drawn({phi: true})).toBe('<div data-private=""><span>Ann</span></div>');
  // The flag is read at each drawing, so it works without loading the module again.
  localStorage.setItem('vynShowWhatIsPHI', '1');
  expect(drawn({phi: true})).toBe('<div data-private="outlined"><span>Ann</span></div>');
  expect(drawn({phi: false})).toBe('<div><span>Ann</span></div>');
  // Only '1' counts; 'true' outlines nothing.
  localStorage.setItem('vynShowWhatIsPHI', 'true');
  expect(drawn({phi: true})).toBe('<div data-private=""><span>Ann</span></div>');
});

test('a size is the level of the heading', () => {
  expect(drawn({size: 2})).toContain('<h2>Ann</h2>');
  // Levels outside 1 to 6 fall back to 4.
  expect(drawn({size: 9})).toContain('<h4>Ann</h4>');
});
