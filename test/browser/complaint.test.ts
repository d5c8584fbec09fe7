/*
 * Fills in one stored chart by touch, uploads it and compares what the service received with
 * `complaintReport`. The chart begins with the fields of `begun`, so that the steps here only add
 * the accident itself. On the way, several saves are provoked into a refusal and then put right.
 * The chart is closed and opened again before the upload, so what is sent has also been through
 * the store. The order matters: later steps name fields by the values that earlier ones have
 * chosen.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {see, sizes, test} from './browser';
import {complaintReport} from './complaintReport';
import {storeCharts} from './storedCharts';
import {pick, press, shows, toCharts, type} from './typing';

/** What the service asks for before an upload, but for the narrative. */
const begun = {
  version: '11.0',
  times: {onSceneDate: '06/14/26', onSceneTime: '14:12:00', atPatientDate: '06/14/26', atPatientTime: '14:15:00'},
  patient: {
    tripInformation: {dispatchID: '26-1187'},
    patientDemographics: {firstName: 'Jo', lastName: 'Whitcombe', age: '34', ageUnit: {id: 'y', name: 'Years'}},
    pickupAddress: {address: '1187 Alder Creek Road'},
  },
  disposition: {destination: {txToCode: {id: 1, name: 'Demo General Hospital'}}},
};
/**
 * The same tap opens and closes a card, so the calls below come in pairs around most cards.
 * `first` takes the card's own heading where buttons inside it match the name as well.
 */
const unfold = (page: Page, name: string) => page.locator('.accordion').getByRole('button', {name}).first().tap();
/**
 * Options are toggled: naming one that is already chosen takes it away. The wait for the dialog to
 * go keeps the next tap from landing on a list that is still closing.
 */
async function pickSeveral(page: Page, field: string, ...options: string[]) {
  await press(page, field);
  const list = page.getByRole('dialog');
  for (const option of options) await list.getByText(option, {exact: true}).tap();
  await list.getByRole('button', {name: 'Save'}).tap();
  await list.waitFor({state: 'detached'});
}
const section = (page: Page, name: string) => page.locator('.chart-menu').getByTestId(name).tap();

test.for(sizes)(
  'an accident is told on a %s: complaints, cardiac arrest, vehicles, impressions, narrative',
  {timeout: 120_000},
  async (size, {open}) => {
    const {page, service} = await open(size);
    await toCharts(page);
    await storeCharts(page, [begun]);
    await press(page, 'Create Chart');
    await press(page, 'Close');
    await page.getByText('Jo Whitcombe').tap();
    await section(page, 'TripInformation');
    await pick(page, 'Patient Category', 'Motor Vehicle Incident');
    await press(page, 'Back');

    await section(page, 'CCHPI');
    await unfold(page, 'Chief Complaint');
    await page.getByTestId('ChiefComplaint').fill('Pain in the chest and the neck');
    await type(page, 'Duration', '45');
    await pick(page, 'Duration Unit', 'Minutes');
    await unfold(page, 'Chief Complaint');
    await unfold(page, 'Secondary Complaint');
    await page.getByTestId('SecondaryComplaint').fill('Dizzy');
    await unfold(page, 'Secondary Complaint');
    await unfold(page, 'Other Complaint');
    const add = page.getByRole('button', {name: 'Add Other Complaint'});
    // `last` is the box just added. The empty third one is there on purpose: the expected report
    // holds no entry for it.
    for (const complaint of ['Cold', 'Nausea', '']) {
      await add.tap();
      await page.getByRole('textbox', {name: 'Other Complaint'}).last().fill(complaint);
    }
    // With Cold gone the others move up: Nausea becomes number 1 and the empty complaint number 2.
    await press(page, 'Delete Other Complaint 1');
    await see(page.getByRole('heading', {name: 'Other Complaint 2'}));
    await unfold(page, 'History of Present Illness');
    await page.getByTestId('HPI').fill('Hit a tree');
    await pickSeveral(page, 'Drugs and Alcohol Indicators', 'Drug Paraphernalia at Scene', 'Patient Admits to Alcohol Use');

    await unfold(page, 'Cardiac Arrest');
    await pick(page, 'Arrest Present during THIS call', 'Yes, After Any EMS Arrival (includes Transport EMS & Medical First Responders)');
    // Marking the time as unknown must lock the button beside it in the same pair, which the next
    // line waits for.
    await page.locator('.pair', {hasText: 'CPR Started'}).getByRole('switch', {name: 'Unknown'}).tap();
    await see(page.locator('.pair', {hasText: 'CPR Started'}).locator('button:disabled'));
    await unfold(page, 'Cardiac Arrest');
    await unfold(page, 'Injury Details');
    await type(page, 'Fall Height (Ft)', '6.5');
    await pickSeveral(page, 'Mechanism', 'Blunt');
    await unfold(page, 'Injury Details');

    await unfold(page, 'Motor Vehicle Incident');
    const vehicles = page.getByTestId('MotorVehicleIncident');
    const save = vehicles.getByRole('button', {name: 'Save'});
    // These two contradict each other, but the list takes them. The contradiction is only told on
    // Save, and only once the number of vehicles is there, hence two refusals in a row.
    await pickSeveral(page, 'Airbag Deployed', 'No Airbag Present', 'Airbag Deployed Front');
    await save.tap();
    await see(page.getByText('# of Vehicles Involved required. Must be numeric. Use 0 for none.'));
    await press(page, 'Ok');
    await type(page, '# of Vehicles Involved', '1');
    await save.tap();
    await see(page.getByText('Airbag can either be up to 3 of the deployed options OR one of the others.'));
    await press(page, 'Ok');
    // The field's name now includes what is chosen. Tapping No Airbag Present once more removes
    // it, which leaves Airbag Deployed Front, as is seen after the chart is opened again.
    await pickSeveral(page, 'Airbag Deployed No Airbag Present, Airbag Deployed Front', 'No Airbag Present');
    await save.tap();
    await see(page.getByText('Motor vehicle incident is saved'));

    await press(page, 'Impression & Diagnosis');
    await page.getByTestId('diagnosis').tap();
    // This impression is on the page before the test has picked any. Without it no primary item is
    // left, and Save must refuse until Chest injury is chosen.
    await press(page, 'Remove Multiple injuries');
    await press(page, 'Save');
    await see(page.getByText('You did not select a primary item'));
    await press(page, 'Ok');
    await page.getByTestId('Searchbar').fill('chest inj');
    await press(page, 'Chest injury');
    await press(page, 'Save');
    await page.getByTestId('Symptoms').tap();
    // Switches what a tick means: Cough is thereby recorded as absent, and expected under
    // `symptomsPNNVs`, not under `symptoms`.
    await press(page, 'Not Present');
    await page.getByRole('checkbox', {name: 'Cough', exact: true}).tap();
    await press(page, 'Back');
    await page.getByLabel('Working Diagnosis').fill('Broken ribs');
    await press(page, 'Back');

    await section(page, 'Narrative');
    const text = page.getByLabel('Treatment assessment and COC details');
    await press(page, 'Cannot Complete');
    await page.getByRole('dialog').getByText('Not Recorded').tap();
    await see(page.getByTestId('Narrative-pnnv'));
    await press(page, 'Clear Treatment assessment and COC details');
    await text.fill('Freed from the car.\nNeck held still.');
    await press(page, 'Back');
    await press(page, 'Close');

    await page.getByText('Jo Whitcombe').tap();
    await section(page, 'CCHPI');
    await press(page, 'Impression & Diagnosis');
    await see(page.getByTestId('diagnosis').getByLabel('Complete'));
    await press(page, 'Complaint & History');
    await unfold(page, 'Motor Vehicle Incident');
    await shows(page, 'Airbag Deployed', 'Airbag Deployed Front');
    await press(page, 'Impression & Diagnosis');
    await page.getByTestId('Share').tap();
    await page.getByRole('link', {name: 'Cardiac Etiology'}).tap();
    // The message is held as a locator, so the same one is seen first and then awaited to
    // disappear once the cause is chosen.
    const missing = page.getByText('Enter the presumed cause').first();
    await see(missing);
    await pick(page, 'Cardiac Etiology', 'Cardiac (Presumed)');
    await missing.waitFor({state: 'detached'});
    await page.getByTestId('Share').tap();
    await press(page, 'Upload Chart');
    await see(page.getByText('This chart has been successfully uploaded.'));
    // Without an upload this falls back to an empty record, so the comparison below fails with a
    // readable difference and not with a TypeError.
    const {patient, ...pcr} = (service.uploads[0]?.pcr ?? {}) as Record<string, Record<string, unknown>>;
    // Takes just the keys that `complaintReport` has, from the top of the record or else from
    // `patient`. Fields such as `times`, which aren't among them, don't count.
    const told = Object.fromEntries(Object.keys(complaintReport).map(key => [key, pcr[key] ?? patient?.[key]]));
    expect(told).toEqual(complaintReport);
  },
);
