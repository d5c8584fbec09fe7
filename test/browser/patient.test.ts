import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {picture, type Size, see, sizes, test, type Visit} from './browser';
import {press, toCharts} from './typing';

const toPatient = async (page: Page) => {
  await press(page, 'Create Chart');
  await page.getByText('Patient Information').tap();
};
/** Sets what the service has configured. */
function configure({service}: Visit, settings: object) {
  const document = service.clientData.find(({id}) => id === 'config-services') ?? expect.fail('no settings');
  const [row] = JSON.parse(document.docData).entity;
  document.docData = JSON.stringify({entity: [{...row, ...settings}]});
}
/** The report on the device, as text. */
const onDevice = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<string>(done => {
        const opening = indexedDB.open('nelv_vyn_17');
        opening.onsuccess = () => {
          const reading = opening.result.transaction('pcrDocs').objectStore('pcrDocs').getAll();
          reading.onsuccess = () => done(reading.result.map(({data}) => data).join());
        };
      }),
  );

const RETRIEVE = '/api/PatientSearch/retrieve';
/** Looks for the patient whom the service knows by this number, and brings the record into the chart. */
async function choosePatient(page: Page, size: Size) {
  await page.getByTestId(size === 'phone' ? 'PatientSearchButton' : 'PatientSearch').tap();
  await page.getByTestId('FirstName').fill('sample');
  await page.getByTestId('LastName').fill('twodemo');
  await page.getByTestId('Search').tap();
  await picture(page, `patient-search-${size}`);
  await page.getByTestId('70002').tap();
}
const hasValue = (page: Page, field: string, value: string) =>
  expect.poll(() => page.getByTestId(field).inputValue(), {timeout: 10_000}).toBe(value);

test.for(sizes)(
  'a known patient is found, renamed after a question and replaced without a trace, on a %s',
  {timeout: 120_000},
  async (size, {open: visit}) => {
    const {page} = await visit(size);
    await toCharts(page);
    await toPatient(page);
    await choosePatient(page, size);
    await hasValue(page, 'LastName', 'Twodemo');
    await picture(page, `patient-imported-${size}`);
    expect(await page.getByTestId('Race').isDisabled()).toBe(true);

    await page.getByTestId('LastName').fill('Threedemo');
    await page.getByTestId('FirstName').tap();
    await see(page.getByText('Edit or Replace Patient'));
    await picture(page, `patient-rename-${size}`);
    await press(page, 'Cancel');
    await hasValue(page, 'LastName', 'Twodemo');
    await page.getByTestId('LastName').fill('Threedemo');
    await page.getByTestId('FirstName').tap();
    await press(page, 'Update Patient');
    await hasValue(page, 'LastName', 'Threedemo');
    // A phone that came with the record stays as it is, but can go.
    expect(await page.getByTestId('PhoneNumber0').isDisabled()).toBe(true);
    expect(await page.getByTestId('delete').count()).toBe(0);
    expect(await onDevice(page)).toMatch(/Threedemo.*Sample Mutual/);

    await page.getByTestId('ReplacePatientButton').tap();
    await press(page, 'Yes');
    if (size === 'phone') await page.getByTestId('PatientDemographics').tap();
    await hasValue(page, 'LastName', '');
    expect(await onDevice(page)).not.toMatch(/Threedemo|Twodemo|Sample|70002|Sulfa|Metformin|Second dose|616-555/);
  },
);

test.for(sizes)(
  'a service that wants the patient looked for first offers nothing else, on a %s',
  {timeout: 120_000},
  async (size, {open: visit}) => {
    const opened = await visit(size);
    const {page, service} = opened;
    configure(opened, {FORCE_PT_SEARCH: 1});
    await toCharts(page);
    await toPatient(page);
    const entry = page.getByTestId('PatientAllergies');
    await see(page.getByTestId(size === 'phone' ? 'PatientSearchButton' : 'PatientSearch'));
    await picture(page, `patient-forced-${size}`);
    expect(await entry.count()).toBe(0);

    // Refused, the crew is where it was; while the server is silent, the rest of the chart is open.
    service.faults.set(RETRIEVE, 'refuse');
    await choosePatient(page, size);
    await see(page.getByText('The service refuses this call.'));
    await see(page.getByTestId('Search'));
    await page.getByRole('button', {name: 'Close', exact: true}).tap();
    service.faults.set(RETRIEVE, 'hang');
    await page.getByTestId('Search').tap();
    await page.getByTestId('70002').tap();
    await see(page.getByTestId('Loader'));
    await page.getByTestId('Times').tap();
    await press(page, 'On Scene: add current time');
    await page.getByTestId('Chart').tap();
    await press(page, 'Close');
    service.faults.clear();

    await press(page, 'Create Chart');
    await page.context().setOffline(true);
    await page.getByText('Patient Information').tap();
    expect(await entry.count()).toBe(0);
    await see(page.getByTestId('NewPatient'));
    await picture(page, `patient-offline-${size}`);
    await page.getByTestId('NewPatient').tap();
    await page.getByTestId('FirstName').fill('Jo');
    if (size === 'phone') await page.getByTestId('Back').tap();
    await see(entry);
    await page.context().setOffline(false);
  },
);
