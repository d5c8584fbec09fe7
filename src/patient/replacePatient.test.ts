/*
 * Tests how one patient takes the place of another in a chart, either with a record from the
 * server or as a new patient begun from the search, and what stays of the one before. Most tests
 * start with crewAtWork, enter something, choose or begin a patient, answer the question if one is
 * asked, and wait for loaded. Then they compare the state on the screen with the stored report,
 * since both have to change together. The last tests look at what counts as data worth a question
 * and at the search itself.
 */
import {afterEach, expect, test, vi} from 'vitest';
import {charting, SERVICE, saved, stored} from '../../test/crew';
import {type Answer, connect, disconnect, held, ONE, refusal, until} from '../../test/server';
import {narrative} from '../assessment/narrative';
import type {PatientRecord} from '../platform/api';
import {ServiceDatabase} from '../platform/database';
import {formatFullDate} from '../platform/dateTime';
import {type PcrDocument, PcrStore} from '../platform/pcrStore';
import {configurations} from '../reference/configurations';
import {options} from '../reference/options';
import {closeChart, createChart, openChart} from '../report/engine/pcrDocument';
import {stepsOf, valueAt} from '../report/engine/places';
import {chooseValue, customFormSignature, saveCustomSignature} from '../signing/customSignatures';
import {saveSignature, selectSigner, signatures} from '../signing/signatures';
import type {State} from '../state';
import {billingSections} from './billing';
import {insuranceInformation} from './billing/insuranceInformation';
import {pcsInformation} from './billing/pcsInformation';
import {relationshipsAndGuarantors} from './billing/relationshipsAndGuarantors';
import {isKnown} from './demographicsFields';
import {employer} from './employer';
import {patientAllergies} from './patientAllergies';
import {patientDemographics} from './patientDemographics';
import {patientImmunizations} from './patientImmunizations';
import {patientInformation} from './patientInformation';
import {patientMedicalHistory} from './patientMedicalHistory';
import {patientMedications} from './patientMedications';
import {patientSearch} from './patientSearch';
import {hasExistingPatientData} from './replacePatient';
import {choosePatient, startNewPatient} from './searchPatients';

const SEARCH = '/api/PatientSearch/search';
const RETRIEVE = '/api/PatientSearch/retrieve';
const lbs = {id: 1, name: 'lbs'};
const years = {id: 'y', name: 'Years'};
const incomplete = {id: -2, name: 'Incomplete'};
const influenza = {id: 3, name: 'Influenza'};
const policy = insuranceInformation.initial.insuranceInformationData;
const policies = [{...policy, key: '3', companyCoded: {id: 4, name: 'Sample Mutual'}}];

/**
 * Some items need care: the last name comes twice, and the later one counts; the age of 39 gives
 * way to the 40 that follows from the date of birth; patient.ofAnother has no section here but is
 * stored; gender has no value and stays as it was initially. The date of birth is the first of
 * January, so the age is the same on any day of the year. Other tests read it as record[3], so its
 * position matters.
 */
const record: PatientRecord['patientData'] = [
  {appStateLocation: 'patient.patientDemographics.firstName', value: 'Sample'},
  {appStateLocation: 'patient.patientDemographics.lastName', value: 'Older'},
  {appStateLocation: 'patient.patientDemographics.lastName', value: 'Twodemo'},
  {appStateLocation: 'patient.patientDemographics.dOB', value: formatFullDate(new Date(new Date().getFullYear() - 40, 0, 1))},
  {appStateLocation: 'patient.patientDemographics.age', value: '39'},
  {appStateLocation: 'patient.patientDemographics.immunizationStatus', value: incomplete},
  {appStateLocation: 'patient.patientDemographics.immunizationIncompleteReason', value: 'Second dose missed'},
  {appStateLocation: 'patient.patientImmunizations.immunizations', value: [{key: '1', immunizationType: influenza, year: null}]},
  {appStateLocation: 'patient.ofAnother.key', value: 7},
  {appStateLocation: 'billing.insuranceInformation.insuranceInformationList', value: policies},
  {appStateLocation: 'patient.patientDemographics.gender'},
];
/**
 * Makes an answer that brings the given items. The service's own id of the patient travels beside
 * them and is expected as servicePtID in the demographics.
 */
const known =
  (patientData = record): Answer =>
  () => ({status: 200, data: {patientData, servicePtid: 'D-4402'}});

/**
 * Starts a chart with a connected test server. Answers and settings that are passed in come after
 * the defaults and override them. The settings and options must be there before createChart,
 * because a new chart is shown by them: with FORCE_PT_SEARCH 1 it begins on the search.
 */
async function crewAtWork(answers: Record<string, Answer> = {}, settings: Partial<State['configurations']['serviceConfig']> = {}) {
  const calls = connect(ONE, {[RETRIEVE]: known(), ...answers});
  const {dispatch: put, getState: state} = await charting();
  const app = {put, state};
  const {serviceConfig} = state().configurations;
  put(configurations.do.SET_SERVICE_CONFIG({...serviceConfig, DEFAULT_WEIGHT_MEASUREMENT: 'lbs', ...settings} as never));
  put(options.do.SET_WEIGHT_OPTIONS([{id: 2, name: 'kg'}, lbs]));
  put(options.do.SET_AGE_OPTIONS([years]));
  createChart(app);
  await saved();
  // Remembered here, so report goes on reading this chart even after a test has opened another
  // one.
  const {pcrId} = state().home;
  const report = async () => {
    // Waits for the saving first; otherwise the store might still hold the chart as it was before
    // the last action.
    await saved();
    return (await stored(pcrId)) as PcrDocument & {readonly patient: Record<string, object>};
  };
  /** Presses a button of the question on the screen. */
  const answer = (text: string) => {
    const button = state().alert.buttons.find(button => button.text === text);
    // Fails with the message that is shown, which tells whether another question came or none at
    // all.
    if (!button) throw new Error(`no ${text} in "${state().alert.message}"`);
    button.handler?.();
  };
  // Has a meaning only after a patient was chosen or begun, since that is what raises
  // isPatientDataLoading.
  const loaded = () => until(state, ({patientSearch}) => !patientSearch.isPatientDataLoading);
  return {app, put, state, calls, pcrId, report, answer, loaded};
}
/** What is known of a patient, in each section and on each way that it can be entered. */
function describeSomebody(put: (action: {type: string}) => void) {
  // These texts don't occur in the record, so one pattern over the whole stored report can find
  // whatever is left of this patient.
  put(patientDemographics.do.SET_FIRST_NAME('Eleanor'));
  put(patientDemographics.do.SET_PHYSICIAN_LASTNAME('Abernathy'));
  put(employer.setters.primaryBusiness('Bakery' as never));
  put(patientAllergies.do.SAVE_ALLERGIES([{id: 1, name: 'Latex'}]));
  put(patientMedicalHistory.do.SET_SELECTED_MEDICAL_HISTORY([{id: 0, name: 'Gout'}]));
  put(patientMedications.do.SET_LAST_ORAL_INTAKE('01/01/2027 08:00'));
  // The record brings the same status, so only the date "then" can show whether this entry is
  // gone.
  put(patientImmunizations.do.SET_PATIENT_IMMUNIZATIONS_STATUS(incomplete, {immunizationStatusDate: 'then'}));
  put(insuranceInformation.do.SET_INSURANCE_INFORMATION_LIST([{...policy, key: '1', insuranceCarrier: 'Blue Summit'}]));
  put(relationshipsAndGuarantors.do.SET_FIRST_NAME('Harold'));
  put(pcsInformation.do.SET_LASTNAME('Okonkwo'));
}
afterEach(disconnect);

test('a record comes into the chart whole, after a question, and nothing of the patient before stays', async () => {
  const {app, put, state, report, answer, loaded} = await crewAtWork();
  describeSomebody(put);
  put(patientDemographics.do.SET_PATIENT_RUN_ID('R1'));
  const show = vi.fn();
  choosePatient(app, 70002, show);
  answer('No');
  // After No the pages aren't shown and nothing is being loaded.
  expect([show.mock.calls.length, state().patientSearch.isPatientDataLoading]).toEqual([0, false]);
  // The question is still in the state after the No, so its other button can be pressed now.
  answer('Yes');
  expect([show.mock.calls.length, state().patientSearch.isPatientDataLoading]).toEqual([1, true]);
  await loaded();
  const {ptid, patient, billing} = await report();
  expect(ptid).toBe('70002');
  // The initial state of the billing sections by their keys. Compared with toEqual, a leftover in
  // any of them fails the test, not just one in the insurance.
  const initial = Object.fromEntries(Object.entries(billingSections).map(([key, {slice}]) => [key, slice.initial]));
  expect(billing).toEqual({
    ...initial,
    insuranceInformation: {...insuranceInformation.initial, insuranceInformationList: policies},
  });
  expect(patient.ofAnother).toEqual({key: 7});
  // Compared whole, so that a field which was neither imported nor set back is noticed. The weight
  // unit is the service's default again.
  expect(patient.patientDemographics).toEqual({
    ...patientDemographics.initial,
    firstName: 'Sample',
    lastName: 'Twodemo',
    servicePtID: 'D-4402',
    dOB: record[3]?.value,
    age: '40',
    ageUnit: years,
    weightUnits: lbs,
    immunizationStatus: incomplete,
    immunizationIncompleteReason: 'Second dose missed',
  });
  expect(patient.patientAllergies).toEqual(patientAllergies.initial);
  expect(patient.patientInformation).toMatchObject({searchImport: true, newPatient: false});
  // The record names the status and the reason among the demographics, yet the immunizations must
  // carry them as well. It brings no date, so the one of the patient before becomes null.
  const immunized = {immunizationStatus: incomplete, immunizationIncompleteReason: 'Second dose missed', immunizationStatusDate: null};
  expect(patient.patientImmunizations).toMatchObject({...immunized, immunizations: [{immunizationType: influenza}]});
  // The screen has to follow the store. The payer options come from the imported policies: key "3"
  // with the company Sample Mutual becomes the option with the id "3" and that name.
  expect(state()).toMatchObject({
    patientDemographics: {firstName: 'Sample', physicianData: {physicianLastName: ''}},
    employer: employer.initial,
    patientAllergies: {allergies: []},
    patientMedications: {lastOralIntake: ''},
    patientImmunizations: immunized,
    patientInformation: {searchImport: true},
    patientSearch: patientSearch.initial,
    relationshipsAndGuarantors: {relationshipsAndGuarantorsData: {firstName: ''}},
    options: {paymentInformationOptions: {priorAuthorizationPayerOptions: [{id: '3', name: 'Sample Mutual'}]}},
  });
  expect(JSON.stringify(await report())).not.toMatch(/Eleanor|Abernathy|Bakery|Latex|Gout|08:00|"then"|R1|Summit|Harold|Okonkwo/);
});

test('immunizations come with a patient into a chart that had none, and stay', async () => {
  const {app, put, state, report, loaded} = await crewAtWork();
  // Nobody was entered before, so no question comes and none is answered.
  choosePatient(app, 70002, () => {});
  await loaded();
  const known = {immunizations: [{immunizationType: influenza}]};
  expect(state().patientImmunizations).toMatchObject(known);
  // Changing the status stores the section once more, and the imported rows must still be part of
  // it.
  put(patientImmunizations.do.SET_PATIENT_IMMUNIZATIONS_STATUS(null, {immunizationStatusDate: null}));
  expect((await report()).patient.patientImmunizations).toMatchObject(known);
});

test('what the server knows of a patient stays; what it lacks the crew finds out, and corrects also later', async () => {
  const signed = {id: 2, name: 'Signed order'};
  const dnr = {appStateLocation: 'patient.patientDemographics.dnr', value: [signed]};
  const {app, put, state, report, loaded} = await crewAtWork({[RETRIEVE]: known([...record, dnr])});
  choosePatient(app, 70002, vi.fn());
  await loaded();
  // The record says nothing of the race, so this is a finding of the crew.
  put(patientDemographics.do.SET_RACE([{id: 1, name: 'Asian'}]));
  const chart = await report();
  // After closing and opening, only what was stored can tell whose finding it was.
  closeChart(app);
  openChart(app, chart);
  await saved();
  // The race has a value by now and may still be corrected, while the dnr came from the server and
  // counts as known.
  expect([isKnown('race')(null, state()), isKnown('dnr')(null, state())]).toEqual([false, true]);
});

// In the last case the other items of the record are fine, but one place that leads into a single
// value is enough to refuse all of it.
test.each<[string, Answer]>([
  ['refuses', () => refusal(400, 'No.')],
  ['sends no record', () => ({status: 200})],
  ['names a place that can’t be', known([...record, {appStateLocation: 'patient.patientDemographics.dlState.id', value: 1}])],
])('a server that %s changes nothing, and the crew is told', async (_, answer) => {
  const {app, put, state, report, loaded} = await crewAtWork({[RETRIEVE]: answer}, {FORCE_PT_SEARCH: 1});
  const [before, shown] = [await report(), state()];
  put(patientSearch.do.SET_LAST_NAME('Two'));
  choosePatient(app, 70002, () => {});
  await loaded();
  expect(await report()).toEqual(before);
  const {apiErrorHandler, patientInformation, patientDemographics, patientSearch: search} = state();
  // The service forces a search, so the chart began there. An import that failed must not lift
  // this, which is why patientInformation is compared besides the demographics.
  expect({patientInformation, patientDemographics}).toEqual({
    patientInformation: shown.patientInformation,
    patientDemographics: shown.patientDemographics,
  });
  // Either an alert or a toast will do. The typed name stays, so the crew can try again without
  // entering it anew.
  expect([apiErrorHandler.showAlert || apiErrorHandler.showToast, search.lastName]).toEqual([true, 'Two']);
});

test('of a record comes what the chart can hold, and each of its rows is changed alone', async () => {
  const lists = {
    'patient.patientDemographics': ['phoneDetails', 'emailDetails', 'physicianDataList'],
    'patient.patientMedications': ['patientMedicationsList'],
    'patient.patientImmunizations': ['immunizations'],
    'billing.insuranceInformation': ['insuranceInformationList'],
    'billing.relationshipsAndGuarantors': ['relationshipsAndGuarantorsList'],
  };
  // One row serves all the lists: the number fits the phones, the name the medications and the
  // type the immunizations.
  const row = {number: '616-555-0100', name: {id: 1, name: 'Metformin'}, immunizationType: influenza};
  // Two rows share the key 7, one has no key, and the last two aren't rows at all.
  const rows = [{...row, key: '7'}, {...row, key: '7'}, row, 'Metformin', null];
  const items = Object.entries(lists).flatMap(([place, names]) =>
    names.map(name => ({appStateLocation: `${place}.${name}`, value: rows as unknown})),
  );
  // The items after the lists don't fit the chart: a text where a list belongs, objects where
  // texts belong, a field the demographics don't have, whole sections, the whole patient and the
  // version. They are passed over one by one, and the rows are still imported.
  const {app, put, state, report, loaded} = await crewAtWork({
    [RETRIEVE]: known([
      ...items,
      {appStateLocation: 'patient.patientDemographics.race', value: 'White'},
      {appStateLocation: 'patient.patientDemographics.gender', value: {id: 2, name: {en: 'Female'}}},
      {appStateLocation: 'patient.patientDemographics.firstName', value: {first: 'Sample'}},
      {appStateLocation: 'patient.patientDemographics.employer', value: 'Bakery'},
      {appStateLocation: 'patient.patientAllergies', value: {allergies: 'Latex', isLoading: false}},
      {appStateLocation: 'patient.patientMedicalHistory', value: 'Gout'},
      {appStateLocation: 'patient', value: {patientDemographics: {lastName: 'Twodemo'}}},
      {appStateLocation: 'version', value: '0'},
    ]),
  });
  put(narrative.do.SET_NARRATIVE_TEXT('Sat up'));
  // Read before the import, because the record tries to set the version to "0".
  const {version} = await report();
  choosePatient(app, 70002, () => {});
  await loaded();
  const imported = await report();
  // The narrative isn't replaced with the patient, so its text must survive.
  expect(imported).toMatchObject({
    version,
    patient: {
      patientDemographics: {firstName: '', lastName: '', race: [], gender: null},
      patientMedicalHistory: patientMedicalHistory.initial,
      narrative: {narrativeText: 'Sat up'},
    },
  });
  expect(state().patientAllergies).toEqual(patientAllergies.initial);
  expect(imported.patient.patientDemographics).not.toHaveProperty('employer');
  for (const {appStateLocation} of items) {
    const keys = (valueAt(imported, stepsOf(appStateLocation)) as readonly {readonly key: string}[]).map(({key}) => key);
    // Of the five rows three are left. The first keeps its 7, the second gets a fresh key because
    // 7 is taken, the third because it had none; the text and the null are dropped.
    expect(keys, appStateLocation).toEqual(['7', expect.stringMatching(/^\d{8}$/), expect.stringMatching(/^\d{8}$/)]);
  }

  // The second phone had the same key as the first in the record. Had it kept that key, changing
  // one number could change both.
  const [, second] = state().patientDemographics.phoneDetails;
  put(options.do.SET_PHONE({number: '616-555-0199', phoneDetail: second ?? expect.fail()}));
  const {phoneDetails} = (await report()).patient.patientDemographics as State['patientDemographics'];
  // The three numbers were equal, so the one that differs now shows that the middle row alone was
  // changed.
  expect(phoneDetails.map(({number}) => number)).toEqual(['616-555-0100', '616-555-0199', '616-555-0100']);
});

test('a record that comes after another chart was chosen goes nowhere, even if the first one is open again', async () => {
  const {answer, release} = held(known());
  const {app, state, pcrId, report} = await crewAtWork({[RETRIEVE]: answer});
  choosePatient(app, 70002, () => {});
  // Another chart is begun while the answer is held back, so the record no longer has a place to
  // go.
  createChart(app);
  await saved();
  closeChart(app);
  await saved();
  // The first chart is on the screen again with the same pcrId as when the record was asked for.
  // Comparing ids would therefore not reveal that the answer comes too late.
  openChart(app, {pcrId} as PcrDocument);
  await saved();
  // A patient who is begun now makes the pages wait, too.
  startNewPatient(app, () => {});
  release();
  await saved();
  await until(state, ({patientSearch}) => !patientSearch.isPatientDataLoading);
  // The last name Twodemo would show that the late record was taken after all; instead the patient
  // who was begun is there.
  expect((await report()).patient).toMatchObject({patientDemographics: {lastName: ''}, patientInformation: {newPatient: true}});
});

test('a chart goes on being saved while the server is silent', async () => {
  const {answer, release} = held(known());
  const {app, put, report, loaded} = await crewAtWork({[RETRIEVE]: answer});
  choosePatient(app, 70002, () => {});
  // Entered while the request is open, and read back from the store before the answer is let go.
  put(patientAllergies.do.SAVE_ALLERGIES([{id: 1, name: 'Latex'}]));
  expect((await report()).patient.patientAllergies).toMatchObject({allergies: [{name: 'Latex'}]});
  release();
  await loaded();
});

test('a device that can’t store the record tells so and keeps the patient, also with the next save', async () => {
  const {app, put, state, report, answer, loaded} = await crewAtWork();
  describeSomebody(put);
  // Waits until the patient is stored, so that it is the import which fails below and not this
  // saving.
  await report();
  // Replaced on the prototype, so it fails for whichever database object the app uses.
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  choosePatient(app, 70002, () => {});
  answer('Yes');
  await loaded();
  full.mockRestore();
  expect([state().alert.message, state().patientInformation.searchImport]).toEqual([expect.stringMatching(/stays as it was/), false]);
  // Saving works again by now. A record left waiting after the failure would reach the store with
  // this change; instead Eleanor is still there with the new last name.
  put(patientDemographics.do.SET_LAST_NAME('Whitcombe'));
  expect((await report()).patient).toMatchObject({patientDemographics: {firstName: 'Eleanor', lastName: 'Whitcombe'}});
});

test('a new patient is merged with what is known, or takes its place; empty fields of the search erase nothing', async () => {
  const {app, put, state, report, answer, loaded} = await crewAtWork({}, {FORCE_PT_SEARCH: 1});
  expect(state().patientInformation).toMatchObject({hidePatientAndBilling: true, selectedOption: 'PatientInformation/PatientSearch'});
  describeSomebody(put);
  put(patientDemographics.do.SET_PATIENT_RUN_ID('R1'));
  const begin = async (lastName: string, choice: string) => {
    // The first name is empty and the date is null: these are the fields that must not erase what
    // the chart knows.
    put(patientSearch.do.SET_SEARCH_STATE({firstName: '', lastName, dOB: null}));
    startNewPatient(app, () => {});
    answer(choice);
    await loaded();
    return (await report()).patient;
  };
  // The blank after "Mary Ann" is trimmed and the name takes the place of the old one, while
  // Eleanor and the allergy stay. The run id R1 is emptied even though the patient is merged.
  expect(await begin('Mary Ann ', 'Merge')).toMatchObject({
    patientDemographics: {firstName: 'Eleanor', lastName: 'Mary Ann', patientRunID: ''},
    patientAllergies: {allergies: [{name: 'Latex'}]},
    patientInformation: {newPatient: true, hidePatientAndBilling: false, selectedOption: 'PatientInformation/PatientDemographics'},
  });
  // Here just the name from the search and the default weight unit differ from the initial
  // demographics.
  expect(await begin('Rivera', 'Replace')).toMatchObject({
    patientDemographics: {...patientDemographics.initial, lastName: 'Rivera', weightUnits: lbs},
    patientAllergies: {allergies: []},
  });
  // Sent directly, the action replaces the patient without a question and without a name, and the
  // chart belongs to no ptid.
  put(patientInformation.do.REPLACE_PATIENT());
  await loaded();
  expect(await report()).toMatchObject({ptid: null, patient: {patientDemographics: {lastName: ''}}});
});

type Crew = Awaited<ReturnType<typeof crewAtWork>>;
/** The patient, for whom a witness signs, and the crew. */
function sign({app, put}: Crew) {
  // Each of the four drawings has its own letters, so a test can see in the stored text whose
  // signature is left. The signer and the section are chosen before the drawing is saved.
  for (const [id, signatureType, drawing] of [
    [1, 'Patient', 'AAAA'],
    [3, 'Ambulance', 'BBBB'],
  ] as const) {
    selectSigner(app, {id, name: signatureType, section: 1, signatureType});
    put(signatures.do.SET_SIGNATURE_SECTION({id: 1, name: 'Section 1'}));
    put(signatures.do.SAVE_TEMP_SIGNATURE(`data:image/png;base64,${drawing}`));
    saveSignature(app);
  }
  // Two signatures on the same custom form, which are kept apart from the standard ones: the
  // witness signs for the patient, the other is the crew's own.
  for (const [id, name, drawing] of [
    [3, 'Witness', 'CCCC'],
    [4, 'Crew Member', 'DDDD'],
  ] as const) {
    chooseValue(app, {id, name, parentID: 2, parentName: 'Controlled Substance Waste', textInfoRequired: 0});
    put(customFormSignature.do.SAVE_TEMP_SIGNATURE(`data:image/png;base64,${drawing}`));
    saveCustomSignature(app);
  }
}

test('who takes the place of another has signed nothing; what the crew has signed stays', async () => {
  const crew = await crewAtWork();
  const {app, put, state, report, loaded} = crew;
  // The terms carry the patient's name, so they have to go together with the signature.
  put(signatures.do.SET_UPDATED_TERMS('I, Eleanor, agree'));
  sign(crew);
  const signed = await report();
  expect(Object.keys(signed._attachments as object)).toHaveLength(2);
  // Other versions may have stored the pictures alone.
  await new PcrStore(SERVICE).changePCR(signed.pcrId, report => {
    // Without these two fields the stored signatures no longer hold the patient's picture, but
    // _attachments still does, and it must be removed from there.
    const {attachments: _, patientSignature: __, ...others} = report.signatures as State['signatures'];
    return {...report, signatures: others};
  });
  // Closed and opened again, so that the app works with the chart as it was just changed in the
  // store.
  closeChart(app);
  await saved();
  openChart(app, signed);
  await saved();
  put(patientInformation.do.REPLACE_PATIENT());
  await loaded();
  const left = await report();
  expect(JSON.stringify(left)).not.toMatch(/Eleanor|AAAA|CCCC/);
  // Lists are compared with their length, so one chip, one custom form and one custom signature
  // are all that may be left, those of the crew.
  expect(left).toMatchObject({
    signatures: {ambulanceCrewSignature: 'data:image/png;base64,BBBB', chips: [{option: {id: 3}}]},
    _attachments: {StandardSignatures_Section1_Ambulance: {data: 'BBBB'}},
    prFormsCustom: [{formId: 2, seq: 1}],
    prFormsSignature: [{signature: 'DDDD'}],
  });
  expect(state().signatures).toMatchObject({patientSignature: null, attachments: [{key: 'StandardSignatures_Section1_Ambulance'}]});
  expect(state().customFormSignature.prFormsSignature).toHaveLength(1);
});

// The record is that of Sample Twodemo. Capitals, a blank at the end or a missing first name don't
// make another person, nor does "Samuel" with the same date of birth. Eleanor Twodemo shares the
// last name alone, so the signature isn't theirs.
test.each([
  ['the same name, typed in capitals', {firstName: 'SAMPLE', lastName: 'Twodemo '}, true],
  ['a part of the name', {lastName: 'Twodemo'}, true],
  ['nothing', {}, true],
  ['another spelling and the same date of birth', {firstName: 'Samuel', dOB: record[3]?.value as string}, true],
  ['the name of a relative', {firstName: 'Eleanor', lastName: 'Twodemo'}, false],
])('who has signed is looked up, and %s had been entered: is the signature still theirs?', async (_, entered, isTheirs) => {
  const crew = await crewAtWork();
  const {app, put, state, report, loaded} = crew;
  put(patientDemographics.do.SET_PATIENT_DEMOGRAPHICS({...patientDemographics.initial, ...entered}));
  // With a weight there is something to lose even where no name was entered, so the question that
  // is answered below does come.
  put(patientDemographics.do.SET_WEIGHT('70'));
  sign(crew);
  await report();
  choosePatient(app, 70002, () => {});
  crew.answer('Yes');
  await loaded();
  expect(state().patientDemographics.firstName).toBe('Sample');
  // The question itself warns of the deletion, and it must not do so when the signatures stay.
  expect(state().alert.message.includes('signatures are deleted')).toBe(!isTheirs);
  const pictures = JSON.stringify(await report()).match(/AAAA|BBBB|CCCC|DDDD/g);
  // A drawing may be stored in several places, so repeated finds are dropped, and sorting makes
  // their order irrelevant. The crew's BBBB and DDDD are left in either case.
  expect([...new Set(pictures)].sort()).toEqual(isTheirs ? ['AAAA', 'BBBB', 'CCCC', 'DDDD'] : ['BBBB', 'DDDD']);
});

test('a patient who takes the place of another is named by what was searched for or typed, not by what the search was filled with', async () => {
  const nobodyFound: Answer = () => ({status: 200, data: {searchResults: [], totalAvailableResults: 0, totalSearchResults: 0}});
  const {app, put, state, answer, loaded} = await crewAtWork({[SEARCH]: nobodyFound});
  const born = formatFullDate(new Date(new Date().getFullYear() - 40, 0, 1));
  // Enters Eleanor Whitcombe in the chart, fills the search from it, sends what is typed and
  // begins a new patient in her place. Returned is what the demographics then say of who it is.
  const begin = async (typed: readonly {readonly type: string}[]) => {
    put(patientDemographics.do.SET_FIRST_NAME('Eleanor'));
    put(patientDemographics.do.SET_LAST_NAME('Whitcombe'));
    put(patientDemographics.do.SET_DOB(born));
    put(patientSearch.do.GET_PATIENT_SEARCH_DATA());
    for (const action of typed) put(action);
    startNewPatient(app, () => {});
    answer('Replace');
    await loaded();
    const {firstName, lastName, dOB, age, ageUnit} = state().patientDemographics;
    return {firstName, lastName, dOB, age, ageUnit};
  };
  const {firstName, lastName, dOB, age, ageUnit} = patientDemographics.initial;
  const nobody = {firstName, lastName, dOB, age, ageUnit};
  // Nothing was typed or searched for, so the search holds just the old patient's data, and none
  // of it may pass to the new one.
  expect(await begin([])).toEqual(nobody);
  // One typed name makes the other name count, too: Harold becomes Harold Whitcombe. The date of
  // birth was merely filled in and is left out.
  expect(await begin([patientSearch.do.SET_FIRST_NAME('Harold')])).toEqual({...nobody, firstName: 'Harold', lastName: 'Whitcombe'});
  const young = formatFullDate(new Date(new Date().getFullYear() - 7, 0, 1));
  // A typed date of birth is taken with the first name that stood beside it, and the age is worked
  // out anew: seven years.
  expect(await begin([patientSearch.do.SET_DOB(young)])).toMatchObject({firstName: 'Eleanor', dOB: young, age: '7', ageUnit: years});
  const searched = {firstName: 'Eleanor', lastName: 'Whitcombe', dOB: born, age: '40'};
  // After a search was run, everything it looked for describes the new patient, even if nothing
  // was typed.
  expect(await begin([patientSearch.do.GET_PATIENT_SEARCH_RESULTS()])).toMatchObject(searched);
});

test.each([
  ['a name', patientDemographics.do.SET_FIRST_NAME('Eleanor')],
  ['an employer', employer.setters.primaryBusiness('Bakery' as never)],
  ['a physician half entered', patientDemographics.do.SET_PHYSICIAN_FIRSTNAME('R')],
  ['that there is no history', patientMedicalHistory.do.SET_NO_KNOWN_HISTORY(true)],
  ['a coded condition', patientMedicalHistory.do.SET_SELECTED_MEDICAL_HISTORY_ICD_NEMSIS_BASIC([{id: 1, name: 'Gout'}])],
  ['a policy half entered', insuranceInformation.do.SET_GROUP_NAME('Retirees')],
  ['the last oral intake', patientMedications.do.SET_LAST_ORAL_INTAKE('01/01/2027 08:00')],
])('%s would be lost with the patient', async (_, action) => {
  const {put, state} = await crewAtWork();
  // These four actions touch the sections without telling anything of a patient: a unit without a
  // weight, removals from empty lists and a medication that is still blank. They must not lead to
  // a question.
  put(patientDemographics.do.SET_WEIGHT_UNITS({id: 2, name: 'kg'}));
  put(patientAllergies.do.DELETE_ALLERGY({id: 1, name: 'Latex'}));
  put(patientMedications.do.ADD_MEDICATION());
  put(insuranceInformation.do.REMOVE_INSURANCE_INFORMATION('1'));
  expect(hasExistingPatientData(state())).toBe(false);
  put(action);
  expect(hasExistingPatientData(state())).toBe(true);
});

test('only the newest search is answered, with who belongs to another service', async () => {
  const found = (name: string, serviceId: unknown) => ({
    status: 200,
    data: {searchResults: [{ptid: 1, name, serviceId}], totalAvailableResults: 1, totalSearchResults: 1},
  });
  // Held back, so that the answer to the first search can arrive after that to the second.
  const first = held(() => found('First', 17));
  let answer: Answer = first.answer;
  // The variable is read at each call, which lets the test change the answer between two searches.
  const {put, state, calls} = await crewAtWork({[SEARCH]: (...call) => answer(...call)});
  put(patientSearch.do.SET_LAST_NAME(' Two '));
  put(patientSearch.do.GET_PATIENT_SEARCH_RESULTS());
  answer = () => found('Second', '18');
  put(patientSearch.do.GET_PATIENT_SEARCH_RESULTS());
  const ended = () => until(state, ({patientSearch}) => !patientSearch.areResultsLoading);
  await ended();
  // The older answer comes last, and the results must still be those of the second search.
  first.release();
  await saved();
  expect(state().patientSearch).toMatchObject({searchResults: [{name: 'Second'}], showSharedServiceSearchResultsMessage: true});
  // Finds the first search that was sent. If there was none, the empty body makes the next line
  // fail.
  const {body} = calls.find(({path}) => path === SEARCH) ?? {body: '{}'};
  // The blanks around "Two" are gone, and criteria that are empty are sent as empty texts, not
  // left out.
  expect(JSON.parse(body).body.filters).toEqual([
    {id: 'lastName', value: 'Two'},
    {id: 'firstName', value: ''},
    {id: 'ssn', value: ''},
    {id: 'dob', value: ''},
  ]);
  answer = () => refusal(500, 'No.');
  put(patientSearch.do.GET_PATIENT_SEARCH_RESULTS());
  await ended();
  // A refused search leaves null, which differs from an empty list of results, and takes back the
  // message about the other service.
  expect(state().patientSearch).toMatchObject({searchResults: null, showSharedServiceSearchResultsMessage: false});
});
