import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {type Billing, billingReport, describeBilling} from './billingReport';
import {picture, type Size, see, sizes, test, type Visit} from './browser';
import {patientReport} from './patientReport';
import {fillRequired, pick, press, toCharts, type} from './typing';

/** Opens an entry of the patient information: beside the menu on tablets, on phones its page. */
async function open(page: Page, size: Size, entry: string) {
  if (size === 'phone') await page.getByTestId('Chart').tap();
  if (size === 'phone') await page.getByText('Patient Information').tap();
  await page.getByTestId(entry).tap();
}
const toPatient = async (page: Page) => {
  await press(page, 'Create Chart');
  await page.getByText('Patient Information').tap();
};
async function choose(page: Page, testId: string, option: string, nth = 0) {
  await page.getByTestId(testId).nth(nth).tap();
  await page.getByRole('dialog').getByText(option, {exact: true}).tap();
  await page.getByRole('dialog').waitFor({state: 'detached'});
}
/** Sets what the service has configured. */
function configure({service}: Visit, settings: object) {
  const document = service.clientData.find(({id}) => id === 'config-services') ?? expect.fail('no settings');
  const [row] = JSON.parse(document.docData).entity;
  document.docData = JSON.stringify({entity: [{...row, ...settings}]});
}
interface Sent {
  readonly patient: Record<string, object>;
  readonly billing: Billing;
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

test.for(sizes)(
  'a patient is described, there in the morning and sent as entered, on a %s',
  {timeout: 180_000},
  async (size, {open: visit}) => {
    const {page, service} = await visit(size);
    await toCharts(page);
    await press(page, 'Create Chart');
    await fillRequired(page);

    await page.getByText('Patient Information').tap();
    await page.getByTestId('PatientDemographics').tap();
    await page.getByTestId('FirstName').fill('Mary Ann');
    await page.getByTestId('LastName').fill('Whitcombe');
    await type(page, 'DOB', '03141954');
    await choose(page, 'Gender', 'Female');
    await page.getByTestId('AddDNR').tap();
    await page.getByText('Living Will').tap();
    await page.getByTestId('Back').last().tap();
    await see(page.getByTestId('Chip2'));

    await page.getByRole('button', {name: 'Immunizations'}).tap();
    await choose(page, 'ImmunizationStatus', 'Incomplete');
    await page.getByTestId('IncompleteReason').fill('Second dose missed');
    await page.getByRole('button', {name: 'Physicians'}).tap();
    await page.getByTestId('PhysicianLastName').fill('Abernathy');
    await page.getByTestId('Physicians').getByRole('button', {name: 'Save'}).tap();

    await page.getByTestId('Address1').fill('48 Juniper Hollow Road');
    await type(page, 'ZIP', '49503');
    await see(page.getByTestId('State').getByText('Michigan'));
    await choose(page, 'County', 'Kent');
    for (const [n, number, kind] of [
      [0, '6165550111', 'Home'],
      [1, '6165550122', 'Mobile'],
    ] as const) {
      await page.getByTestId('AddPhone').tap();
      await page.getByTestId(`PhoneNumber${n}`).tap();
      await page.keyboard.type(number);
      await page.keyboard.press('Enter');
      await choose(page, 'PhoneType', kind, n);
    }
    await page.getByTestId('AddPhone').tap();

    await open(page, size, 'PatientAllergies');
    await press(page, 'Latex');
    await press(page, 'Find More');
    await page.getByTestId('Searchbar').fill('sunscreen, zinc');
    await page.getByRole('button', {name: 'Manually add as new allergy'}).tap();
    await page.getByTestId('FoodSegment').tap();
    await page.getByTestId('CustomInputCancelAdd').tap();
    await see(page.getByTestId('Chip_sunscreen, zinc'));

    await open(page, size, 'PatientMedicalHistory');
    await page.getByTestId('More').tap();
    await page.getByTestId('Searchbar').fill('Broken heart');
    await page.getByRole('button', {name: 'Manually add as new history'}).tap();
    await page.getByTestId('CustomInputCancelAdd').tap();
    await page.getByTestId('Searchbar').fill('asthma');
    await page.getByRole('checkbox').first().tap();
    await page.getByTestId('Back').last().tap();
    await pick(page, 'Emergency Info. Form', 'Yes');

    await open(page, size, 'PatientMedications');
    await page.getByTestId('AddMedication').tap();
    await page.getByTestId('Lookup').tap();
    await page.getByTestId('SearchBar').fill('metop');
    await page.getByText('Metoprolol', {exact: true}).first().tap();
    await type(page, 'Dose', '50');
    await choose(page, 'DoseUnits', 'mg');
    await page.getByTestId('AddMedication').tap();

    await describeBilling(page, size);
    await page.getByTestId('Times').tap();
    for (const point of ['On Scene', 'At Patient']) await press(page, `${point}: add current time`);
    await page.getByTestId('Chart').tap();
    await press(page, 'Close');
    await page.getByText('Mary Ann Whitcombe').tap();
    await page.getByText('Patient Information').tap();
    await page.getByTestId('PatientDemographics').tap();
    await see(page.getByTestId('Chip2'));
    expect(await page.getByTestId(/^PhoneNumber/).allInnerTexts()).toEqual([
      expect.stringContaining('616-555-0111'),
      expect.stringContaining('616-555-0122'),
    ]);
    await open(page, size, 'PatientMedications');
    expect(await page.getByTestId('Name').evaluateAll(fields => fields.map(field => (field as HTMLInputElement).value))).toEqual([
      'Metoprolol',
    ]);

    await page.getByTestId('Share').tap();
    await press(page, 'Upload Chart');
    await see(page.getByText('This chart has been successfully uploaded.'));
    const {patient, billing} = (service.uploads[0] ?? expect.fail('nothing sent')).pcr as unknown as Sent;
    const {patientMedications, ...sections} = patientReport;
    expect(Object.fromEntries(Object.keys(sections).map(section => [section, patient[section]]))).toEqual(sections);
    expect(patient.patientMedications).toMatchObject(patientMedications);
    expect(billing).toEqual(billingReport(billing));
  },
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
