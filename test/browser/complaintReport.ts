/*
 * Holds both sides of one accident: the steps that type it into an open chart, and the report that
 * must come of them. `tellAccident` goes through complaints, impressions and narrative, then
 * follows the list of missing entries to the cause of the arrest. `complaintReport` takes its
 * coded values from the service's own `demo` tables by id, so they follow those tables. A change
 * to a step therefore needs the matching change in the report, and the other way round.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {demo} from '../service';
import {see} from './browser';
import {openSection, pick, press, type, unfold} from './typing';

/**
 * Used for typing and for the expected report, so the two can't drift apart. The line break in it
 * has to survive the way to the server.
 */
const NARRATIVE = 'Freed from the car by the fire brigade.\nNeck held still all the time.';

/** Tells an accident: complaints, cardiac arrest, vehicles, impressions, narrative. */
export async function tellAccident(page: Page) {
  // Needs a chart that is open at its menu of sections. The texts and choices from here on
  // reappear in `complaintReport`.
  await openSection(page, 'CCHPI');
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
  // Of these three only Nausea is expected in `otherComplaints`: Cold is deleted below, and the
  // empty one must be dropped. Its `key` is made by the app, so the report asks for no more than a
  // string there.
  for (const complaint of ['Cold', 'Nausea', '']) {
    await add.tap();
    await page.getByRole('textbox', {name: 'Other Complaint'}).last().fill(complaint);
  }
  await press(page, 'Delete Other Complaint 1');
  await see(page.getByRole('heading', {name: 'Other Complaint 2'}));
  await unfold(page, 'History of Present Illness');
  await page.getByTestId('HPI').fill('Hit a tree');
  await pick(page, 'Drugs and Alcohol None Reported', 'Alcohol Suspected');
  // Several options given to `pick` end up as a list: `drugalcIndicators` expects two rows, where
  // the single choice above gives `drugalc` one row without a list.
  await pick(page, 'Drugs and Alcohol Indicators', 'Drug Paraphernalia at Scene', 'Patient Admits to Alcohol Use');

  await unfold(page, 'Cardiac Arrest');
  await pick(page, 'Arrest Present during THIS call', 'Yes, After Any EMS Arrival (includes Transport EMS & Medical First Responders)');
  // The unknown time is expected as `unkCpr: 1` with `dtCpr: null`. The times that aren't touched
  // stay at 0 with an empty text, so null and empty are not the same here.
  await page.locator('.pair', {hasText: 'CPR Started'}).getByRole('switch', {name: 'Unknown'}).tap();
  await see(page.locator('.pair', {hasText: 'CPR Started'}).locator('button:disabled'));
  await unfold(page, 'Cardiac Arrest');
  await unfold(page, 'Injury Details');
  // Numbers are sent as they were typed: the report has the text '6.5', not a number, and likewise
  // '45' for the duration and '1' for the vehicles.
  await type(page, 'Fall Height (Ft)', '6.5');
  await pick(page, 'Mechanism', 'Blunt');
  await unfold(page, 'Injury Details');

  await unfold(page, 'Motor Vehicle Incident');
  const vehicles = page.getByTestId('MotorVehicleIncident');
  const save = vehicles.getByRole('button', {name: 'Save'});
  // Chosen together to provoke the second refusal below. The first Save doesn't get that far, as
  // the number of vehicles is still missing.
  await pick(page, 'Airbag Deployed', 'No Airbag Present', 'Airbag Deployed Front');
  await save.tap();
  await see(page.getByText('# of Vehicles Involved required. Must be numeric. Use 0 for none.'));
  await press(page, 'Ok');
  await type(page, '# of Vehicles Involved', '1');
  await save.tap();
  await see(page.getByText('Airbag can either be up to 3 of the deployed options OR one of the others.'));
  await press(page, 'Ok');
  // The name of the field carries its present choice. Picking No Airbag Present again takes it
  // away, so that `airbagDeployed` is expected with a single row.
  await pick(page, 'Airbag Deployed No Airbag Present, Airbag Deployed Front', 'No Airbag Present');
  // Saves the section as a whole, not the vehicles alone, as the message that follows tells.
  await page.getByTestId('Save').tap();
  await see(page.getByText('CC / HPI is saved'));

  await press(page, 'Impression & Diagnosis');
  await page.getByTestId('diagnosis').tap();
  // Leaves the impressions without a primary item, to see Save refuse. Chest injury then fills the
  // gap.
  await press(page, 'Remove Multiple injuries');
  await press(page, 'Save');
  await see(page.getByText('You did not select a primary item'));
  await press(page, 'Ok');
  await page.getByTestId('Searchbar').fill('chest inj');
  await press(page, 'Chest injury');
  await press(page, 'Save');
  await page.getByTestId('Symptoms').tap();
  // Cough is ticked after this, so it is recorded as not present: `symptoms` stays empty and
  // `symptomsPNNVs` gets the row, with a `segmentId` of -1.
  await press(page, 'Not Present');
  await page.getByRole('checkbox', {name: 'Cough', exact: true}).tap();
  await press(page, 'Back');
  await page.getByLabel('Working Diagnosis').fill('Broken ribs');
  await press(page, 'Back');

  await openSection(page, 'Narrative');
  const text = page.getByLabel('Treatment assessment and COC details');
  await press(page, 'Cannot Complete');
  await page.getByRole('dialog').getByText('Not Recorded').tap();
  await see(page.getByTestId('Narrative-pnnv'));
  // Takes back the reason chosen above, so `narrativeTextPNNV` is expected as null beside the
  // text.
  await press(page, 'Clear Treatment assessment and COC details');
  await text.fill(NARRATIVE);
  // The same choice as before, but now there is a text to lose, so the app has to ask first.
  // Cancel must keep the text, or `narrativeText` would not match.
  await press(page, 'Cannot Complete');
  await page.getByRole('dialog').getByText('Not Recorded').tap();
  await see(page.getByText('This will erase the text that is written there'));
  await page.getByRole('alertdialog').getByRole('button', {name: 'Cancel'}).tap();
  // Who came by the keyboard goes on from there.
  await see(page.locator('button:focus', {hasText: 'Cannot Complete'}));

  await page.getByTestId('Share').tap();
  await page.getByRole('link', {name: 'Cardiac Etiology'}).tap();
  // Seen before the choice and gone after it, which shows that the list of missing entries follows
  // the chart without being opened anew.
  const missing = page.getByText('Enter the presumed cause').first();
  await see(missing);
  await pick(page, 'Cardiac Etiology', 'Cardiac (Presumed)');
  await missing.waitFor({state: 'detached'});
}

/** A row as the service delivers it. */
const row = (document: string, id: number) => demo[document]?.find(row => (row as {id: number}).id === id);
/**
 * Adds `segmentId` to a copy, so the shared table row stays as it is; a `segmentId` already in the
 * row would be replaced. An id that isn't in the table gives an object with `segmentId` alone,
 * which then fails the comparison.
 */
const found = (document: string, id: number, segmentId: number) => ({...row(document, id), segmentId});

/** What the server must receive of it. */
export const complaintReport = {
  situation: {
    segment: 'CCH',
    complaint: 'Pain in the chest and the neck',
    ccDuration: '45',
    ccDurationUnit: row('tb_nhtsa_ccdurunits', 2),
    secondaryComplaint: 'Dizzy',
    scDuration: '',
    scDurationUnit: null,
    otherComplaints: [{key: expect.any(String), otherComplaint: 'Nausea', ocDuration: '', ocDurationUnit: null}],
    patientActivity: [],
    possibleInjury: {id: 1, name: 'Medical'},
    alsAssessmentRationale: '',
    alsAssessment: null,
  },
  history: {drugalc: row('tb_prinj_factors', 2), drugalcIndicators: [row('tb_nhtsa_druguse', 3), row('tb_nhtsa_druguse', 4)]},
  narrative: {narrativeText: NARRATIVE, narrativeTextPNNV: null, hpi: 'Hit a tree'},
  ccHpiCardiacArrest: {
    __openAccordion: true,
    etiology: row('tb_nhtsa_etiology', 1),
    dtCpr: null,
    unkCpr: 1,
    dtWitnessed: '',
    unkWitnessed: 0,
    dtDefib: '',
    unkDefib: 0,
    dtAls: '',
    unkAls: 0,
    dtDisc: '',
    unkDisc: 0,
    dtCirculation: '',
    unkCirculation: 0,
    dtVent: '',
    unkVent: 0,
    arrestPresent: row('tb_nemsis3_cardiac_arrest', 3),
    therapeuticHypothermia: null,
    initialRhythm: null,
    cprPriorEmsArrival: null,
    firstCpr: null,
    aedUse: null,
    firstAedBy: null,
    defibType: null,
    defibBy: null,
    discReason: null,
    arrestResult: null,
    whoWitnessed: [],
    cprBy: [],
    cprType: [],
    resuscitation: [],
    aedBy: [],
    returnCirculation: [],
    destRhythm: [],
  },
  ccHpiInjuryDetails: {
    intentional: null,
    traumatriagecriteriahighrisk: [],
    traumaTriagecriteriamoderaterisk: [],
    injurycause: [],
    mechanism: [row('v_prinj_mech', 1)],
    safetyEquipment: [],
    fallHeight: '6.5',
    fallsurface: null,
    landedon: null,
    workrelated: null,
  },
  ccHpiMotorVehicleIncident: {
    numberOfVehiclesInvolved: '1',
    airbagDeployed: [row('tb_prmvi_airbag', 2225)],
    vehicleImpactSite: null,
    locationOfPatientInVehicle: null,
    extricationRequired: null,
  },
  diagnosis: {
    organSystems: [found('v_prinj_system', 8, 1), found('v_prinj_system', 3, 99)],
    impressions: [found('v_primpression', 135, 2), found('v_primpression', 142, 99), found('v_primpression', 137, 1)],
    symptoms: [],
    symptomsPNNVs: [found('v_prinj_symptom', 5, -1)],
    workingDiagnosis: 'Broken ribs',
    anatomicLocation: [],
    initialPatientAcuity: null,
    finalPatientAcuity: null,
    conditionAtDestination: null,
  },
};
