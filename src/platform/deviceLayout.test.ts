/*
 * Checks `deviceLayout` against a table of windows and screens, most rows lying on or just beyond
 * a limit. Each row replaces the globals that the function reads, then compares the fields it
 * names.
 */
import {expect, test, vi} from 'vitest';
import {deviceLayout} from './deviceLayout';

test.each([
  // window, screen
  [[480, 900], [480, 900, 'portrait-primary'], {orientation: 'portrait', isMobile: true, isTablet: false}],
  [[481, 900], [767, 900, 'portrait-primary'], {isMobile: false, isTablet: false}],
  [[1024, 480], [768, 480, 'landscape-primary'], {orientation: 'landscape', isMobile: true, isTablet: true, isTabletInLandscape: false}],
  [[1024, 481], [1160, 800, 'landscape-secondary'], {isMobile: false, isTabletInLandscape: false}],
  [[1161, 800], [1161, 800, 'landscape-primary'], {isTabletInLandscape: true}],
  [[1161, 1400], [1161, 1400, 'portrait-primary'], {isTablet: true, isTabletInLandscape: false}],
  [[1200, 800], [1200, 800, undefined], {orientation: 'landscape', isTabletInLandscape: true}],
  // A browser window on a desktop, and a phone whose keyboard is open
  [[390, 844], [1920, 1080, 'landscape-primary'], {orientation: 'portrait', isMobile: true, isTablet: false}],
  [[900, 800], [1920, 1080, 'landscape-primary'], {orientation: 'landscape', isTablet: true, isTabletInLandscape: false}],
  [[390, 350], [390, 844, 'portrait-primary'], {orientation: 'portrait', isMobile: true}],
] as const)('a window of %j on a screen of %j', ([innerWidth, innerHeight], [width, height, type], layout) => {
  vi.stubGlobal('innerWidth', innerWidth);
  vi.stubGlobal('innerHeight', innerHeight);
  // Without a type `orientation` is undefined, as in browsers that lack it, and `deviceLayout`
  // falls back to `matchMedia`.
  vi.stubGlobal('screen', {width, height, orientation: type && {type}});
  // Answers by the screen, not the window: 1200 by 800 gives landscape.
  vi.stubGlobal('matchMedia', () => ({matches: width > height}));
  // Fields that a row leaves out aren't compared.
  expect(deviceLayout()).toMatchObject(layout);
});
