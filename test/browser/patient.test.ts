/*
 * Covers the patient's part of a chart: search and replacement, validation errors that lead to
 * their entries, dispatch imports, medications, allergies and the airway. The helpers change the
 * service's configuration documents before the crew reaches the charts, and walk the common path
 * through the search. The tests then act on the page and compare both what is shown and what the
 * device has stored. Faults set on the service make single calls hang or be refused, and are
 * cleared once they have served.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {rule} from '../rules';
import {DEVICES, picture, type Size, see, sizes, test, type Visit} from './browser';
import {onDevice} from './storedCharts';
import {openSection, pickAt, press, scroll, toCharts, unfold} from './typing';

const toPatient = async (page: Page) => {
  await press(page, 'Create Chart');
  await page.getByText('Patient Information').tap();
};
/** Sets what the service has configured. */
function configure({service}: Visit, settings: object) {
  // A missing document ends the test with a plain message instead of an error further down.
  const document = service.clientData.find(({id}) => id === 'config-services') ?? expect.fail('no settings');
  const [row] = JSON.parse(document.docData).entity;
  // The document holds JSON as text, so it is parsed, changed and written back whole. The given
  // settings win over those of the same name.
  document.docData = JSON.stringify({entity: [{...row, ...settings}]});
}
/** Adds a rule of the service about a field; the script's `report` is the stored chart. */
function addRule({service}: Visit, setter: string, page: string, script: string, triggerOnStateChangeFlag = false) {
  const document = service.clientData.find(({id}) => id === 'validation_application') ?? expect.fail('no rules');
  const dataPoints = [{dataModelPath: '', label: setter, parentLabel: 'Patient', navRoute: `/tabs/${page}`, reduxAction: setter}];
  const {rules} = JSON.parse(document.docData);
  // The script is the body of a function of the report that gives a list of errors, where an empty
  // list means no fault.
  const added = rule(setter, `return report => ${script}`, {dataPoints, triggerOnStateChangeFlag});
  document.docData = JSON.stringify({rules: [...rules, added]});
}
const RETRIEVE = '/api/PatientSearch/retrieve';
/** Looks for the patient whom the service knows by this number, and brings the record into the chart. */
async function choosePatient(page: Page, size: Size) {
  // The search has a button of another name on a phone, while the steps after it are the same.
  await page.getByTestId(size === 'phone' ? 'PatientSearchButton' : 'PatientSearch').tap();
  await page.getByTestId('FirstName').fill('sample');
  await page.getByTestId('LastName').fill('twodemo');
  await page.getByTestId('Search').tap();
  await picture(page, `patient-search-${size}`);
  await page.getByTestId('70002').tap();
}
/**
 * Polls for up to ten seconds, as values arrive in the form after a call to the service.
 */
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
    // What came with the record is locked in the form.
    expect(await page.getByTestId('Race').isDisabled()).toBe(true);

    await page.getByTestId('LastName').fill('Threedemo');
    // Moving on to another field ends the edit, and that brings the question.
    await page.getByTestId('FirstName').tap();
    await see(page.getByText('Edit or Replace Patient'));
    await picture(page, `patient-rename-${size}`);
    await press(page, 'Cancel');
    // Cancel has to put the old name back, so the next attempt starts from the same state.
    await hasValue(page, 'LastName', 'Twodemo');
    await page.getByTestId('LastName').fill('Threedemo');
    await page.getByTestId('FirstName').tap();
    await press(page, 'Update Patient');
    await hasValue(page, 'LastName', 'Threedemo');
    // A phone that came with the record stays as it is, but can go.
    expect(await page.getByTestId('PhoneNumber0').isDisabled()).toBe(true);
    expect(await page.getByTestId('delete').count()).toBe(0);
    // The stored chart has the new name and still the insurer from the record.
    expect(await onDevice(page)).toMatch(/Threedemo.*Sample Mutual/);

    // Somebody else's licence takes this patient's place nowhere.
    await page.getByTestId('Attach').tap();
    // Waits for the page to be drawn first, or the count of zero that follows would prove nothing.
    await see(page.getByRole('button', {name: 'Camera'}));
    expect(await page.getByText("Scan Driver's License").count()).toBe(0);
    await page.goBack();

    await page.getByTestId('ReplacePatientButton').tap();
    await press(page, 'Yes');
    if (size === 'phone') await page.getByTestId('PatientDemographics').tap();
    await hasValue(page, 'LastName', '');
    // Names old and new, the patient's number, medical data and a phone number must all be gone
    // from the device, not just from the form.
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
    // Checked after the search button is shown, so the entry is absent and not merely late.
    expect(await entry.count()).toBe(0);

    // Refused, the crew is where it was; while the server is silent, the rest of the chart is open.
    service.faults.set(RETRIEVE, 'refuse');
    await choosePatient(page, size);
    await see(page.getByText('The service refuses this call.'));
    await see(page.getByTestId('Search'));
    await page.getByRole('button', {name: 'Close', exact: true}).tap();
    // Now the search itself is silent, and the menu and the details have to open all the same.
    service.faults.set('/api/PatientSearch/search', 'hang');
    await page.getByTestId('Search').tap();
    await press(page, 'Menu');
    await press(page, 'PCR Details');
    await page.keyboard.press('Escape');
    await page.getByRole('button', {name: 'Back', exact: true}).last().tap();
    service.faults.clear();
    // The third case: the search answers again, but the chosen record does not come.
    service.faults.set(RETRIEVE, 'hang');
    await page.getByTestId('Search').tap();
    await page.getByTestId('70002').tap();
    await see(page.getByTestId('Loader'));
    await page.getByTestId('Times').tap();
    // Times can be documented and the chart closed while the record is still awaited.
    await press(page, 'On Scene: add current time');
    await page.getByTestId('Chart').tap();
    await press(page, 'Close');
    service.faults.clear();

    await press(page, 'Create Chart');
    // Without a network nobody can be looked for, so a new patient is offered. The other entries
    // stay hidden until a name is given.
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

test('an error leads to the entry that it is about, and rules that check at once speak in each form', async ({open: visit}) => {
  const opened = await visit('phone');
  const {page} = opened;
  const PHYSICIAN = 'patientDemographics/SET_PHYSICIAN_LASTNAME';
  const RELATIVE = 'relationshipsAndGuarantors/SET_LAST_NAME';
  const REASON = 'patientImmunization/SET_PATIENT_IMMUNIZATIONS_INCOMPLETE_REASON';
  // A piece of script as text, put into the rules below. The key in its result tells which row of
  // a list the error is about.
  const fault = `({key}) => ({cardinalityKey: key, errorMessage: 'Odd'})`;
  const physicians = 'report.patient.patientDemographics.physicianDataList';
  const relatives = 'report.billing.relationshipsAndGuarantors.relationshipsAndGuarantorsList';
  // Matches one of the two physicians added later, so the link has to find the right row and not
  // just the first.
  addRule(opened, PHYSICIAN, 'patientDemographics', `${physicians}.filter(row => row.physicianLastName === 'Núñez').map(${fault})`);
  addRule(opened, RELATIVE, 'relationshipsAndGuarantors', `${relatives}.map(${fault})`);
  // The error lasts as long as the status is set and names no row, so its link leads to a field.
  addRule(opened, REASON, 'patientImmunizations', `report.patient.patientImmunizations.immunizationStatus ? [{errorMessage: 'Why?'}] : []`);
  for (const [setter, field] of [
    ['patientSearch/SET_FIRST_NAME', 'patientSearch.firstName'],
    ['relationshipsAndGuarantors/SET_FIRST_NAME', 'relationshipsAndGuarantors.relationshipsAndGuarantorsData.firstName'],
    ['insuranceInformation/SET_POLICY', 'insuranceInformation.insuranceInformationData.policy'],
  ] as const)
    addRule(opened, setter, 'chart', `store.getState().${field} === 'x' ? [{errorMessage: 'No such one'}] : []`, true);
  // The error's link bears the setter's name, which is how the test finds it.
  const follow = async (setter: string) => {
    await page.getByTestId('Share').tap();
    await page.getByRole('link', {name: setter, exact: true}).tap();
  };
  // A locator is looked up anew at each use, so this one follows the focus from entry to entry.
  const focus = page.locator(':focus');

  await toCharts(page);
  await toPatient(page);
  await page.getByTestId('PatientSearchButton').tap();
  await page.getByTestId('FirstName').fill('x');
  // The rule speaks while the name is being typed, before any search or save.
  await see(page.getByText('No such one'));
  await page.getByTestId('Back').tap();
  await choosePatient(page, 'phone');
  await hasValue(page, 'LastName', 'Twodemo');
  await unfold(page, 'Physicians');
  for (const name of ['Abernathy', 'Núñez']) {
    await page.getByTestId('PhysicianLastName').fill(name);
    await page.getByTestId('Physicians').getByRole('button', {name: 'Save'}).tap();
  }
  await unfold(page, 'Immunizations');
  await pickAt(page, 'ImmunizationStatus', 'Incomplete');

  await follow(REASON);
  await expect.poll(() => focus.getAttribute('data-testid')).toBe('IncompleteReason');
  await follow(PHYSICIAN);
  await expect.poll(() => focus.getAttribute('aria-label')).toBe('Remove Núñez');
  await picture(page, 'faulty-physician-phone');
  // The focus stands on the button that removes the faulty row, so a tap there takes the error
  // away with its cause.
  await focus.tap();
  await page.getByText('Odd').waitFor({state: 'detached'});
  // Who came with the patient's record can't go otherwise.
  await follow(RELATIVE);
  await expect.poll(() => focus.getAttribute('aria-label')).toBe('Remove Example Twodemo');
  await focus.tap();
  await page.getByText('Odd').waitFor({state: 'detached'});
  await page.getByTestId('FirstName').fill('x');
  await see(page.getByText('No such one'));
  await page.getByTestId('LastName').fill('Okonkwo');
  // On a small phone its Save stands a screen below the names.
  await page.setViewportSize({width: 375, height: 560});
  await page.getByRole('main').getByRole('button', {name: 'Save'}).tap();
  // Asks what lies at the middle of the button. Being in the document is not enough, since it
  // could be scrolled away or covered.
  const isInSight = (button: Element) => {
    const {x, y, width, height} = button.getBoundingClientRect();
    return button.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  // After saving, the new row has to come into view by itself, as the test does not scroll.
  await expect.poll(() => page.getByRole('button', {name: 'Remove x Okonkwo'}).evaluate(isInSight)).toBe(true);
  // Back to the usual size, so that the billing steps do not depend on the small screen.
  await page.setViewportSize(DEVICES.phone.viewport);

  await openSection(page, 'Billing');
  await page.getByTestId('InsuranceInformation').tap();
  await page.getByTestId('InsuranceCarrier').fill('Harbor Mutual');
  await page.getByTestId('Policy').fill('x');
  await see(page.getByText('No such one'));
  await page.getByRole('main').getByRole('button', {name: 'Save'}).tap();
  await hasValue(page, 'Policy', 'x');
});

test('nobody has to wait for a silent dispatch system', async ({open}) => {
  const {page, service} = await open('phone');
  await toCharts(page);
  await press(page, 'Create Chart');
  // Set before the import is opened, so the call for the records finds it.
  service.faults.set('/api/Cad/retrieve', 'hang');
  await openSection(page, 'CadImport');
  await page.getByTestId('DisableUnitFiltering').tap();
  await see(page.getByTestId('Loader'));
  // The loader is still turning when Close is pressed, and the chart has to be back at once.
  await press(page, 'Close');
  await see(page.getByTestId('CadImport'));
});

test('the records of all units are gone when the crew comes back to those of its own', async ({open}) => {
  const {page} = await open('tablet');
  await toCharts(page);
  await press(page, 'Create Chart');
  await openSection(page, 'CadImport');
  await page.getByTestId('DisableUnitFiltering').tap();
  // These records are seen first, so their absence at the end shows that they were removed.
  await see(page.getByTestId('CadRecord_90002'));
  await press(page, 'Close');
  await see(page.getByTestId('CadImport'));
  await page.goBack();
  // This shift has no unit.
  await see(page.getByTestId('SubmitChartFailure'));
  expect(await page.getByTestId(/^CadRecord/).count()).toBe(0);
});

test('a corrected name stays when its dispatch record is imported again, until the crew ticks it', async ({open}) => {
  const {page} = await open('phone');
  await toCharts(page);
  await press(page, 'Create Chart');
  // Imports the same record each time. The fields named are ticked for replacement, and with none
  // named the crew's own values are kept.
  const bring = async (...ticked: readonly string[]) => {
    await openSection(page, 'CadImport');
    await page.getByTestId('DisableUnitFiltering').tap();
    await page.getByTestId('CadRecord_90001').tap();
    for (const field of ticked) await page.getByRole('checkbox', {name: field}).tap();
    await page.getByTestId('MultiSelectSave').tap();
  };
  // Reads the name from the form after the import has reported success, so an old value is not
  // taken for the result.
  const isNamed = async (name: string) => {
    await page.getByText('Successfully imported CAD data').waitFor();
    await page.getByText('Patient Information').tap();
    await page.getByTestId('PatientDemographics').tap();
    await hasValue(page, 'FirstName', name);
  };
  await bring();
  await isNamed('PATIENT');
  await page.getByTestId('FirstName').fill('Patience');
  await bring();
  // The later imports meet a chart that already has data and ask first. The first one did not.
  await press(page, 'Ok');
  await isNamed('Patience');
  // Ticked, the field takes the record's value again, and Patience becomes PATIENT.
  await bring('Patient First Name');
  await press(page, 'Ok');
  await isNamed('PATIENT');
});

test("a finger scrolls the list of a patient's medications beside the menu, too", async ({open}) => {
  const {page} = await open('tablet');
  await toCharts(page);
  await toPatient(page);
  for (const control of ['PatientMedications', 'AddMedication', 'Lookup']) await page.getByTestId(control).tap();
  const first = page.getByText('Lisinopril', {exact: true}).first();
  await see(first);
  // Drags upward from a point beside the menu, so the gesture starts on the list itself.
  await scroll(page, {x: 800, y: 700}, -400);
  // A negative position means that the first entry has left the screen at the top.
  await expect.poll(async () => (await first.boundingBox())?.y).toBeLessThan(0);
});

test('a finger that bounces loses no allergy, and one that is typed is called added once it is stored', async ({open: visit}) => {
  const {page, errors} = await visit('phone');
  await toCharts(page);
  await toPatient(page);
  await page.getByTestId('PatientAllergies').tap();
  // The second click of each pair must not undo the first. Latex and Tape are added and Latex is
  // removed, which leaves Tape alone.
  for (const name of ['Latex', 'Tape', 'Remove Latex']) await page.getByRole('button', {name, exact: true}).dblclick();
  expect(await page.locator('.chip').allInnerTexts()).toEqual(['Tape']);
  await press(page, 'Find More');
  const add = async (allergy: string) => {
    await page.getByTestId('Searchbar').fill(allergy);
    await page.getByRole('button', {name: 'Manually add as new allergy'}).tap();
    await page.getByTestId('CustomInputCancelAdd').tap();
  };
  await add('chalk dust');
  await see(page.getByText('Allergy successfully added'));
  expect(await onDevice(page)).toContain('chalk dust');
  // The first notice has to be gone, or the check after the failed attempt would find it.
  await page.getByText('Allergy successfully added').waitFor({state: 'detached'});

  await page.evaluate(() => {
    // From here on each write to the database fails as it would with a full disk, while reading
    // still works.
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('', 'QuotaExceededError');
    };
  });
  await add('poppy straw');
  await see(page.getByText('The last changes could not be stored on this device', {exact: true}));
  // Success may not be claimed for an allergy that was not stored.
  expect(await page.getByText('Allergy successfully added').count()).toBe(0);
  errors.splice(0);
});

test('the airway that is shown as patent is documented once somebody has looked at it', async ({open}) => {
  const {page} = await open('phone');
  await toCharts(page);
  await press(page, 'Create Chart');
  await openSection(page, 'InitialAssessment');
  // Waits until the assessment has been stored. Without this the next check could pass just
  // because nothing was written yet.
  await expect.poll(() => onDevice(page)).toContain('headConciousness');
  // The airway's usual answer is shown but not yet part of the chart, since nobody has confirmed
  // it.
  expect(await onDevice(page)).not.toContain('Patent');
  await page.getByTestId('Airway').tap();
  // Opening the entry is enough to store the answer; nothing is chosen or saved by hand.
  await expect.poll(() => onDevice(page)).toContain('"airStatus":{"id":1,"name":"Patent"');
});
