/*
 * Takes one call through the whole application, from the dispatch record to the upload, and
 * compares what the service received with `dispatchReport`. The steps build on each other: the
 * unit decides which records are offered, the import fills the trip and the address, and later
 * sections add to the same chart. On the way the Share page is asked several times what is still
 * missing, which shows that each step has counted. A value typed here must agree with the expected
 * report in the other file.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {picture, see, sizes, test} from './browser';
import {dispatchReport} from './dispatchReport';
import {pick, press, shows, toCharts, type} from './typing';

/**
 * Goes by way of the chart's overview, so it works from whichever section is open as long as the
 * Chart tab is in reach.
 */
const open = async (page: Page, section: string) => {
  await page.getByTestId('Chart').tap();
  await page.getByTestId(section).tap();
};
/** Ticks some rows of a list. */
async function choose(page: Page, field: string, ...options: string[]) {
  await page.getByTestId(field).tap();
  for (const option of options) await page.getByRole('dialog').getByText(option, {exact: true}).tap();
  await page.getByTestId('MultiSelectSave').tap();
  // Until the dialog is gone it could take the next tap.
  await page.getByRole('dialog').waitFor({state: 'detached'});
}

// The fixture's `open` is renamed, as `open` here is the helper for sections. The four minutes
// cover the whole way at one size.
test.for(sizes)('a call is documented from its dispatch record to the server on a %s', {timeout: 240_000}, async (size, {open: visit}) => {
  const {page, service} = await visit(size);
  await toCharts(page);
  await press(page, 'Create Chart');
  // Without a unit there is nothing to match records with, so the import must refuse first.
  await page.getByTestId('CadImport').tap();
  await see(page.getByText('unit does not exist'));
  await page.getByTestId('Close').tap();
  await page.getByTestId('TripInformation').tap();
  await pick(page, 'Unit', 'Medic 11');
  await page.getByTestId('Share').tap();
  await see(page.getByText('Dispatch ID is required'));
  await see(page.getByText('Pickup address is required'));

  await open(page, 'CadImport');
  await see(page.getByTestId('CadRecord_90001'));
  // With the unit Medic 11 one record is offered; the second shows up when the filter is off.
  expect(await page.getByTestId(/^CadRecord/).count()).toBe(1);
  await page.getByTestId('DisableUnitFiltering').tap();
  await see(page.getByTestId('CadRecord_90002'));
  await picture(page, `cad-${size}`);
  await page.getByTestId('CadRecord_90002').tap();
  await page.getByTestId('MultiSelectSave').tap();
  await see(page.getByText('Successfully imported CAD data'));
  // The chart has the unit of the wrong record now.
  await page.getByTestId('CadImport').tap();
  await page.getByTestId('DisableUnitFiltering').tap();
  await page.getByTestId('CadRecord_90001').tap();
  await page.getByRole('checkbox', {name: 'EMD Card'}).tap();
  await picture(page, `cad-fields-${size}`);
  await page.getByTestId('MultiSelectSave').tap();
  await see(page.getByText('will overwrite the previously imported CAD data'));
  await press(page, 'Ok');
  await see(page.getByText('Successfully imported CAD data'));

  await page.getByText('Timeline').tap();
  await see(page.getByText('En Route'));
  await see(page.getByText('08:04'));
  await page.getByTestId('Times').tap();
  await press(page, 'At Patient: add current time');
  await page.getByTestId('Share').tap();
  await see(page.getByText('Destination is required'));
  // `count` doesn't wait. The missing destination is seen first, so the messages are drawn by the
  // time these two are found absent.
  expect(await page.getByText(/(Dispatch ID|Pickup address) is required/).count()).toBe(0);
  await page.getByRole('link', {name: 'Hospital Name'}).tap();
  await pick(page, 'Hospital Name', 'Demo General Hospital');
  await picture(page, `destination-${size}`);

  await open(page, 'PickupAddress');
  expect(await page.getByTestId('Address').inputValue()).toBe('12 Example Street');
  expect(await page.getByTestId('GoogleMap').getAttribute('href')).toMatch(
    /destination=12%20Example%20Street%2CGrand%20Rapids%2CMichigan%2049503$/,
  );
  await press(page, 'Clear ZIP');
  await type(page, 'ZIP', '49423');
  // The city follows from the ZIP a little later, hence the poll.
  await expect.poll(() => page.getByTestId('City').inputValue()).toBe('Holland');
  await picture(page, `pickup-${size}`);

  await open(page, 'TripInformation');
  expect(await page.getByTestId('DispatchId').isDisabled()).toBe(true);
  await type(page, 'At Ref', '100');
  await type(page, 'At Rec', '112.5');
  // 112.5 - 100 = 12.5, shown with two decimals.
  await shows(page, 'Loaded', '12.50');
  await picture(page, `trip-${size}`);

  await open(page, 'SceneDescription');
  await page.getByTestId('SceneDescription').fill('Second floor, no lift');
  await type(page, 'Total Patients at Scene', '2');
  await choose(page, 'PrOtherAgencies', 'Fire');
  // The blank at the end is deliberate: the report expects 'F-12' without it.
  await page.getByTestId('Firenum').fill('F-12 ');
  await picture(page, `scene-${size}`);
  await open(page, 'FactorsAffectingCare');
  await press(page, 'Set All Factors To None');
  await picture(page, `factors-${size}`);
  await open(page, 'Exposure');
  await page.getByRole('button', {name: 'Demoson, Alex'}).tap();
  await choose(page, 'ExposureEquipment', 'Gloves');
  await picture(page, `exposure-${size}`);
  await press(page, 'Back');
  await page.getByTestId('Narrative').tap();
  await page.getByLabel('Treatment assessment').fill('Taken to the hospital without complaints');
  await press(page, 'Back');

  await press(page, 'Close');
  await page.locator('button.report').tap();
  await page.getByTestId('Exposure').tap();
  await see(page.getByTestId('1001-Demoson, Alex').getByLabel('Complete'));
  await page.getByTestId('Share').tap();
  await press(page, 'Upload Chart');
  await see(page.getByText('This chart has been successfully uploaded.'));
  // Without an upload `pcr` would be undefined and the next line would throw, so the test can't
  // pass unsent.
  const pcr = service.uploads[0]?.pcr as {patient: object};
  // Fields of the patient are lifted to the top level, where `dispatchReport` has them beside the
  // others; for equal names the patient's win.
  const sent = {...pcr, ...pcr.patient};
  // Only the keys named in `dispatchReport` are picked out, so other parts of the upload may
  // change without failing this test.
  expect(Object.fromEntries(Object.keys(dispatchReport).map(key => [key, sent[key as keyof typeof sent]]))).toEqual(dispatchReport);
});
