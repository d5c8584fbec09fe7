import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {picture, type Size, see, sizes, test} from './browser';
import {pick, press, toCharts, type} from './typing';

const open = async (page: Page, section: string) => {
  await page.getByTestId('Chart').tap();
  await page.getByTestId(section).tap();
};
const pictures = async (page: Page, name: string, size: Size) => {
  await picture(page, `${name}-${size}`);
  await page.emulateMedia({colorScheme: 'dark'});
  await picture(page, `${name}-${size}-dark`);
  await page.emulateMedia({colorScheme: 'light'});
};

test.for(sizes)(
  'a call is documented from its dispatch record to the hospital on a %s',
  {timeout: 240_000},
  async (size, {open: visit}) => {
    const {page} = await visit(size);
    await toCharts(page);
    await press(page, 'Create Chart');
    await pictures(page, 'hub', size);
    await page.getByTestId('CadImport').tap();
    await see(page.getByTestId('SubmitChartFailure'));
    await pictures(page, 'cad-no-unit', size);
    await page.getByTestId('Close').tap();
    await page.getByTestId('TripInformation').tap();
    await pick(page, 'Unit', 'Medic 11');
    await pictures(page, 'trip', size);
    await open(page, 'CadImport');
    await see(page.getByTestId('CadRecord_90001'));
    await pictures(page, 'cad', size);
    await page.getByTestId('DisableUnitFiltering').tap();
    await see(page.getByTestId('CadRecord_90002'));
    await pictures(page, 'cad-all', size);
    await page.getByTestId('CadRecord_90001').tap();
    await see(page.getByTestId('CadModal'));
    await pictures(page, 'cad-fields', size);
    await page.getByRole('checkbox', {name: 'EMD Card'}).tap();
    await page.getByTestId('MultiSelectSave').tap();
    await see(page.getByText('Successfully imported CAD data'));
    await pictures(page, 'cad-done', size);
    await page.getByTestId('TripInformation').tap();
    await pictures(page, 'trip-imported', size);
    await type(page, 'At Ref', '100');
    await type(page, 'At Rec', '112.5');
    await page.getByTestId('Disposition').first().getByRole('button').first().tap();
    await pictures(page, 'trip-mileage', size);
    await open(page, 'PickupAddress');
    await pictures(page, 'pickup', size);
    await open(page, 'DestinationAddress');
    await pick(page, 'Hospital Name', 'Demo General Hospital');
    await pictures(page, 'destination', size);
    await open(page, 'SceneDescription');
    await pictures(page, 'scene', size);
    await open(page, 'FactorsAffectingCare');
    await press(page, 'Set All Factors To None');
    await pictures(page, 'factors', size);
    await open(page, 'Exposure');
    await page.getByRole('button', {name: 'Demoson, Alex'}).tap();
    await pictures(page, 'exposure', size);
    expect(1).toBe(1);
  },
);
