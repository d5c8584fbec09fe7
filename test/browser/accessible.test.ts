import {expect} from 'vitest';
import {pages} from '../../src/pages';
import {AppRoutes} from '../../src/platform/routes';
import {checkAccessible} from './accessible';
import {see, sizes, test} from './browser';
import {gallery} from './gallery';
import {press, toCharts} from './typing';

const isOfReport = ({path}: {readonly path: string}) => path.startsWith('/tabs/');

test.for(sizes)('everybody can use every page on a %s', {timeout: 300_000}, async (size, {open}) => {
  const {page} = await open(size);
  await see(page.getByLabel('Username'));
  await checkAccessible(page);
  await toCharts(page);
  await press(page, 'Create Chart');
  await see(page.getByText('Timeline'));
  for (const {path} of [...pages.filter(isOfReport), ...pages.filter(row => !isOfReport(row))]) {
    await page.evaluate(to => history.pushState(null, '', to), path);
    await see(page.locator('main, iframe, nav').first());
    await page.getByTestId('Spinner').first().waitFor({state: 'detached'});
    await checkAccessible(page);
    // Its window names it; the splash shows nothing but the application's name.
    expect.soft(await page.title(), path).toMatch(path === AppRoutes.SPLASH_ROUTE ? /^Morvix Vyn$/ : /– Morvix Vyn$/);
  }
});

test.for(sizes)('everybody can use every control on a %s, open or not', {timeout: 180_000}, async (size, {open}) => {
  const {page} = await open(size, '/test/gallery/typed.html', await gallery());
  const popup = page.getByRole('dialog');
  const checkOpen = async () => {
    await see(popup);
    await checkAccessible(page);
    await page.keyboard.press('Escape');
    await popup.waitFor({state: 'detached'});
  };
  await see(page.getByTestId('diastolic'));
  await checkAccessible(page);
  // The day of the field: its calendar marks it twice.
  await page.clock.setFixedTime(new Date(2026, 5, 14));
  for (const field of ['diastolic', 'intake']) {
    await page.getByTestId(field).tap();
    await checkOpen();
  }
  await page.goto('/test/gallery/controls.html');
  await see(page.getByTestId('Role'));
  await checkAccessible(page);
  for (const field of ['Role', 'Roles']) {
    await page.getByTestId(field).tap();
    await checkOpen();
  }
  await press(page, 'Lookup');
  await see(page.getByText('Diagnosis 1 of'));
  await checkAccessible(page);
});
