/*
 * Runs imports of dispatch fields against a crew at work, with its store and saved report, and
 * checks what reaches the chart. Most cases import fields, let the crew edit through store
 * actions, import again, and compare what the second import wrote, took back or left alone. That
 * outcome depends on whether both imports carry the same cadRecordId, and on what the crew has
 * corrected in between. The last cases put the request for records through a connected fake server
 * and follow its reply, or its cancellation, into the store's state.
 */
import {expect, test, vi} from 'vitest';
import {crewAtWork} from '../../test/crew';
import {connect, held, refusal, until} from '../../test/server';
import {traumaScoreFor} from '../assessment/initial/traumaScore';
import {patientDemographics} from '../patient/patientDemographics';
import {patientInformation} from '../patient/patientInformation';
import type {CadField} from '../platform/api';
import {ServiceDatabase} from '../platform/database';
import {apiErrorHandler} from '../platform/failures';
import {batch} from '../platform/slice';
import {configurations} from '../reference/configurations';
import {options} from '../reference/options';
import {withPatient} from '../report/engine/patient';
import {stepsOf, valueAt} from '../report/engine/places';
import {cadImport, fetchRecords, importCadData, offeredFields, offersAllUnits} from './cadImport';
import {disposition} from './disposition';
import {pickupAddress} from './pickupAddress';
import {tripInformation} from './tripInformation';
import {isCallNamed, withCadData} from './withCadData';

/**
 * Both flags start as true and the label repeats the id. A case that needs an unticked or locked
 * field spreads the result and overrides the flag. A null appStateLocation gives a field that has
 * no place in the chart.
 */
const field = (id: string, appStateLocation: string | null, value: unknown): CadField => ({
  id,
  appStateLocation,
  value,
  displayLabel: id,
  performImport: true,
  isAllowedToToggleImport: true,
});
const option = {id: 7, name: 'Chest Pain'};
const TRIP = 'patient.tripInformation';
const PATIENT = 'patient.patientDemographics';
const years = {id: 'y', name: 'Years'};
const yes = {id: 570, name: 'Yes'};
const no = {id: 500, name: 'No'};

/**
 * Sets up one crew for a case and adds two helpers to it: bring imports the given fields as one
 * import, and at reads a dotted path of the report. The settings have to be in the store before
 * the first bring, because some results depend on them, such as seconds in times or details of a
 * disposition.
 */
async function crewImporting(settings: object = {}) {
  const crew = await crewAtWork();
  const {app, put, state, report} = crew;
  // The settings are spread last, so they win over the crew's configuration while its other
  // entries stay.
  put(configurations.do.SET_SERVICE_CONFIG({...state().configurations.serviceConfig, ...settings}));
  // Fetches the report anew at each call, so a value read after a bring or a put is the current
  // one and not a copy from before.
  const at = async (path: string) => valueAt(await report(), stepsOf(path));
  // Resolves to true when the import went through and to false when it could not be saved; the
  // report is then unchanged.
  const bring = (...fields: CadField[]) => importCadData(app, fields);
  return {...crew, at, bring};
}

// The last column is what the place holds once the import is taken back. It depends on the kind of
// value: an empty text, null for an option or a record, an empty list for a list.
test.each([
  ['a text', 'patient.pickupAddress.address', '12 Example Street', ''],
  ['an option', `${TRIP}.patientCategory`, option, null],
  ['a list', 'disposition.hospitalCapability', [option], []],
  ['a record', 'patient.pickupAddress.city', {name: 'Holland', nemsisCode: ''}, null],
  ['a call time', 'times.enRouteTime', '08:04:20', ''],
  ['a value within a record', 'disposition.destination.name', 'Demo General', ''],
  ['a value that no section knows', 'cadRecordId', '90001', ''],
  ['a value in a record that the report lacks', 'billing.cmsInformation.code', 'A1', ''],
])('%s is imported, shown and taken back by the next import', async (_, path, value, empty) => {
  const {state, at, bring} = await crewImporting();
  expect(await bring(field('ANY', path, value))).toBe(true);
  expect(await at(path)).toEqual(value);
  // The report in the state has to show the same value as the one that at reads, or the page and
  // the chart would differ.
  expect(valueAt(state().home.pcr, stepsOf(path))).toEqual(value);
  // This import brings another place and not the former one, so the former value has to go
  // although nothing overwrites it.
  await bring(field('OTHER', 'patient.pickupAddress.aptSuiteRoom', '4'));
  expect([await at(path), await at('patient.pickupAddress.aptSuiteRoom')]).toEqual([empty, '4']);
  // The list holds the fields of the latest import alone. A later import goes by it to know what
  // to take back, so fields must not pile up in it.
  expect(await at('cadImport.importedCadData')).toMatchObject([{id: 'OTHER'}]);
});

// The dispatch system sends an id and a name, while the chart's own options carry more, such as
// show_rts or a position. The import has to swap in the listed option, or whatever depends on
// those extras would not follow.
test('of what the dispatch system only names, the chart knows as much as of what the crew chooses', async () => {
  const {put, state, at, bring} = await crewImporting();
  const fall = {id: 10, name: 'Fall', show_rts: 1};
  const advanced = {id: 2, name: 'ALS', isAls: 1};
  const hospital = {id: 5, name: 'Demo General', matchlat: 42.9701, matchlon: -85.6672};
  const vehicle = {id: 301, name: 'MI-1'};
  put(disposition.do.SET_TYPE({id: 2, name: 'Hospital'}));
  put(options.do.SET_PATIENT_CATEGORY_OPTIONS([option, fall]));
  put(options.do.SET_STAFFING_LEVEL_OPTIONS([advanced]));
  put(options.do.SET_DESTINATION_HOSPITAL_OPTIONS([hospital]));
  put(options.do.SET_EMS_VEHICLE_OPTIONS([vehicle]));
  await bring(
    field('MEDICAL_CATEGORY', `${TRIP}.patientCategory`, {id: '10', name: 'FALL', show_rts: null}),
    field('LEVEL', `${TRIP}.staffingLevel`, {id: 2, name: 'ALS'}),
    field('UNIT', `${TRIP}.unit`, {id: 301, name: 'Medic 11'}),
    field('REC', 'disposition.destination.txToCode', {id: 5, name: 'Demo General'}),
  );
  // The category arrives as id '10', named FALL, with show_rts null, and ends as the listed option
  // with id 10 and show_rts 1, from which the revised trauma score follows. The unit differs: it
  // keeps the dispatched name Medic 11 and takes the listed vehicle into stateIds. The hospital's
  // numeric position is stored as text.
  expect(await at(TRIP)).toMatchObject({patientCategory: fall, staffingLevel: advanced, unit: {name: 'Medic 11', stateIds: [vehicle]}});
  expect(traumaScoreFor(state())).toBe('revised');
  expect(await at('disposition.destination')).toMatchObject({txToCode: hospital, gpsn: '42.9701', gpse: '-85.6672'});
  const home = {id: 5, name: 'Demo Meadows'};
  // Shares id 5 with the listed hospital but has another name, so it must stay as it was sent.
  // Matching by id alone would turn it into Demo General.
  await bring(field('REC', 'disposition.destination.txToCode', home));
  expect([await at('disposition.destination.txToCode'), await at(`${TRIP}.patientCategory`)]).toEqual([home, null]);
});

test('a patient whom the crew has begun to enter is replaced only when it says so', async () => {
  const {put, state, bring} = await crewImporting();
  const record = [
    {...field('PT_FNAME', `${PATIENT}.firstName`, 'Jane'), isAllowedToToggleImport: false},
    field('PT_DOB', `${PATIENT}.dOB`, '03/14/1958'),
    field('REF_ADDR', 'patient.pickupAddress.address', '12 Example Street'),
  ];
  // Reads the default ticks anew from the current state, since they change with what the crew has
  // entered.
  const boxes = () => offeredFields({cadData: record}, state()).map(({performImport}) => performImport);
  // Units without a weight don't count as a patient begun, so the boxes stay ticked.
  put(patientDemographics.do.SET_WEIGHT_UNITS({id: 'k', name: 'kg'}));
  expect(boxes()).toEqual([true, true, true]);
  await bring(...record);
  // The values on the chart now come from the import itself. They must not count as the crew's
  // entries, or importing a record would untick it for the next time.
  expect(boxes()).toEqual([true, true, true]);
  put(patientDemographics.do.SET_WEIGHT('8'));
  // A weight of 8 is the crew's own entry, so both patient fields lose their tick. The pickup
  // address says nothing about who the patient is and keeps its own.
  expect(boxes()).toEqual([false, false, true]);
  // Else a service that always imports the name would keep the crew from it.
  expect(offeredFields({cadData: record}, state())[0]).toMatchObject({isAllowedToToggleImport: true});
  // Clearing the weight takes away the first reason, so that the changed name, Janet in place of
  // the imported Jane, has to be reason enough by itself.
  put(patientDemographics.do.SET_WEIGHT(null));
  put(patientDemographics.do.SET_FIRST_NAME('Janet'));
  expect(boxes()).toEqual([false, false, true]);
  // The cast is needed because an element read by index may be undefined to the compiler. The
  // import leaves the name out, and Janet stays although Jane came from the import before.
  await bring(record[2] as CadField);
  expect(state().patientDemographics).toMatchObject({firstName: 'Janet'});
});

test('readings of the odometer lead to the same miles, imported or typed', async () => {
  const {put, at, bring} = await crewImporting({FORCE_MILEAGE_TENTHS: 1});
  put(tripInformation.do.SET_VEHICLE_MILEAGE_LPM(2));
  const [start, ref, rec, end] = [
    field('START', `${TRIP}.vehicleMileageStart`, 90),
    field('REF', `${TRIP}.vehicleMileageRef`, 100),
    field('REC', `${TRIP}.vehicleMileageRec`, '112.5'),
    field('END', `${TRIP}.vehicleMileageEnd`, '130'),
  ];
  // Both distances are derived: loaded is rec minus ref, total is end minus start.
  const miles = async () => [await at(`${TRIP}.vehicleMileageLoaded`), await at(`${TRIP}.vehicleMileageTotal`)];
  await bring(start, ref, rec, end);
  // Loaded is 112.5 - 100 = 12.50 and total is 130 - 90 = 40.00. The readings come as numbers and
  // as texts and count alike; the reading itself is kept with one decimal, as 100.0.
  expect([await at(`${TRIP}.vehicleMileageRef`), ...(await miles())]).toEqual(['100.0', '12.50', '40.00']);
  // Without ref and rec the loaded miles have to go, while the total needs start and end alone and
  // stays at 40.00.
  await bring(start, end);
  expect([await at(`${TRIP}.vehicleMileageRef`), ...(await miles())]).toEqual(['', '', '40.00']);
});

// With seconds on, a time without them gets ':00' and one that has them is unchanged. With seconds
// off the text stays as sent, and the number 804 becomes the text '804' without a colon.
test.each([
  [1, '08:04', '08:04:00'],
  [1, '08:04:20', '08:04:20'],
  [0, '08:04', '08:04'],
  [0, 804, '804'],
])('with seconds %i a time of "%s" arrives as "%s"', async (seconds, sent, kept) => {
  const {at, bring} = await crewImporting({DISPLAY_SECONDS: seconds});
  await bring(field('DT_ENROUTE_TIME', 'times.enRouteTime', sent));
  expect(await at('times.enRouteTime')).toBe(kept);
});

test('the times of an import stand on the timeline; the next import takes them away', async () => {
  const {state, bring} = await crewImporting();
  const items = () => state().timeline.items.map(({event, labelHeader}) => [event, labelHeader]);
  // Date and time arrive as two fields but make one item, labelled with the time.
  await bring(field('DT_ENROUTE_DATE', 'times.enRouteDate', '11/02/26'), field('DT_ENROUTE_TIME', 'times.enRouteTime', '08:04:20'));
  expect(items()).toEqual([[expect.stringMatching(/en ?route/i), '08:04:20']]);
  // The field has no place and writes nothing, yet this still counts as the next import, so the
  // former times leave the timeline too.
  await bring(field('ANY', null, 1));
  expect(items()).toEqual([]);
});

test('what cannot be written is left out, the rest arrives', async () => {
  const {report, bring} = await crewImporting();
  // Mixes fields that can't be written with ones that can: a date that is none, a step into a
  // list, a step into a text, a key that leads to the prototype, the report's own id. One misfit
  // must not stop the others.
  await bring(
    field('PT_DOB', 'patient.patientDemographics.dOB', 'unknown'),
    field('LIST', 'patient.patientVitals.heartRate', 80),
    field('TEXT', 'callNature.code', 80),
    field('KEY', '__proto__.polluted', 80),
    field('REPORT', 'pcrId', '80'),
    field('LONG', 'patient.pickupAddress.city.name', 'Holland'),
    field('PT_AGE', 'patient.patientDemographics.age', 72),
  );
  const imported = await report();
  expect(imported?.patient).not.toHaveProperty('patientVitals');
  // The city stays null, as its name alone makes no city, yet LONG is listed among the imported
  // fields. The age arrives as the number 72 and is kept as text, on the chart and in the list.
  expect(imported).toMatchObject({
    callNature: '',
    patient: {patientDemographics: {dOB: null, age: '72'}, pickupAddress: {city: null}},
    cadImport: {importedCadData: [{id: 'LONG'}, {id: 'PT_AGE', value: '72'}]},
  });
});

// Here the path exists but the value has the wrong shape for it. Writing it would replace a text,
// an option or a whole branch of the report with something that its readers can't handle.
test.each([
  ['a record for the pickup address', 'patient.pickupAddress.address', {street: 'Example Street'}],
  ['a record for the dispatch date', 'times.dispatchedDate', {day: 2}],
  ['a record for the name of an option', `${TRIP}.patientCategory`, {id: 7, name: {en: 'Chest Pain'}}],
  ['a record for an age', `${PATIENT}.age`, {years: 72}],
  ['a text for a list', 'disposition.hospitalCapability', 'Stroke'],
  ['a value for the patient as a whole', 'patient', {firstName: 'Jon'}],
  ['a value for a whole address', 'patient.pickupAddress', {address: '12 Example Street'}],
  ['a list for all vitals', 'patient.patientVitals', [{key: '2'}]],
  ['a value for the version', 'version', '1.0'],
])('%s changes nothing in the chart, and the rest arrives', async (_, path, value) => {
  const {put, report, rewrite, bring} = await crewImporting();
  put(pickupAddress.do.SET_ADDRESS('14 Example Street'));
  // Gives the report one set of vitals, so that a list written over them would be noticed.
  await rewrite(report => withPatient(report, {patientVitals: [{key: '1', heartRate: '80'} as never]}));
  const fitting = field('ID', 'cadRecordId', '90001');
  // Importing the fitting field beforehand puts it into the report that is compared. The second
  // import repeats it beside the odd one, so any difference can come from the odd field alone.
  await bring(fitting);
  const before = await report();
  await bring(field(path.endsWith('age') ? 'PT_AGE' : 'ODD', path, value), fitting);
  // Makes sure there was something to lose, as two empty reports would be equal too. The
  // comparison after it covers the list of imported fields as well, so the odd field must not
  // appear there either.
  expect(before).toMatchObject({cadRecordId: '90001', patient: {patientVitals: [{heartRate: '80'}]}});
  expect(await report()).toEqual(before);
});

test('what the dispatch system leaves open stays open, and the age follows from the date of birth', async () => {
  const {put, at, bring} = await crewImporting();
  put(options.do.SET_AGE_OPTIONS([{id: 'y', name: 'Years'}]));
  const patient = 'patient.patientDemographics';
  // An open age comes along with a date of birth, here in ISO form. The null must not win over the
  // age that follows from the date.
  await bring(field('ID', 'dispatchId', null), field('PT_DOB', `${patient}.dOB`, '1958-03-14'), field('PT_AGE', `${patient}.age`, null));
  // The id stands in two places of the report, and null becomes an empty text in both.
  expect([await at('dispatchId'), await at(`${TRIP}.dispatchID`)]).toEqual(['', '']);
  // The age depends on the day the test runs, hence a pattern of digits and no fixed number.
  expect(await at(patient)).toMatchObject({age: expect.stringMatching(/^\d+$/), ageUnit: {id: 'y'}});
});

// The chart starts with 3 months. An imported 8 that kept the old unit would make a child of eight
// years a baby of 8 months, so the unit is null unless the import or the date of birth tells it.
// Someone born on 1 January eight years ago is 8 on whatever day the test runs.
test.each([
  ['alone', [], null],
  ['with its unit', [field('UNIT', `${PATIENT}.ageUnit`, years)], years],
  ['that the date of birth tells too', [field('PT_DOB', `${PATIENT}.dOB`, `01/01/${new Date().getFullYear() - 8}`)], years],
])('an imported age %s never takes the unit of the age before', async (_, others, unit) => {
  const {put, at, bring} = await crewImporting();
  put(options.do.SET_AGE_OPTIONS([years]));
  put(patientDemographics.do.SET_AGE('3'));
  put(patientDemographics.do.SET_AGE_UNIT({id: 'm', name: 'Months'}));
  await bring(field('PT_AGE', `${PATIENT}.age`, 8), ...others);
  expect(await at(PATIENT)).toMatchObject({age: '8', ageUnit: unit});
});

test('what the crew has corrected since the last import stays with the next, unless that brings it', async () => {
  const {put, at, bring} = await crewImporting();
  const address = 'patient.pickupAddress';
  await bring(
    field('REF_ADDR', `${address}.address`, '12 Example Street'),
    field('REF_ZIP', `${address}.zip`, 49423),
    field('REF_CITY', `${address}.city`, {name: 'Holland', nemsisCode: ''}),
    field('PT_FNAME', `${PATIENT}.firstName`, 'Jon'),
    field('PT_AGE', `${PATIENT}.age`, 72),
  );
  put(pickupAddress.do.SET_ADDRESS('14 Example Street'));
  // The crew's city differs from the imported one by its code alone. That doesn't count as a
  // correction, so the city goes with the next import, as the untouched ZIP code does.
  put(pickupAddress.do.SET_CITY({name: 'Holland', nemsisCode: '626004'}));
  put(patientDemographics.do.SET_FIRST_NAME('John'));
  put(patientDemographics.do.SET_DOB('03/14/1958'));
  // No cadRecordId is involved, so this isn't the same record imported again. Bringing a first
  // name here replaces even the corrected one.
  await bring(field('PT_FNAME', `${PATIENT}.firstName`, 'Jack'));
  expect(await at(address)).toMatchObject({address: '14 Example Street', zip: '', city: null});
  // The imported 72 is no longer brought, but the crew's date of birth stays and still gives an
  // age, so the field isn't left empty.
  expect(await at(PATIENT)).toMatchObject({firstName: 'Jack', dOB: '03/14/1958', age: expect.stringMatching(/^\d+$/)});
});

test('who imports a record again, for its new times, keeps what was corrected, cleared and added', async () => {
  const {put, at, bring} = await crewImporting({PR_DISP_FIELDS: 1});
  put(options.do.SET_EMD_PERFORMED_OPTIONS([yes, no]));
  const record = [
    field('ID', 'cadRecordId', '90001'),
    field('REF_ADDR', 'patient.pickupAddress.address', '12 Example Street'),
    field('PT_FNAME', `${PATIENT}.firstName`, 'Jon'),
    field('PT_LNAME', `${PATIENT}.lastName`, 'Caller'),
    field('PT_MIDDLE', `${PATIENT}.middleInitial`, null),
    field('PT_AGE', `${PATIENT}.age`, 8),
    field('EMD_CODE', `${TRIP}.emd`, '10-D-1'),
  ];
  await bring(...record);
  put(pickupAddress.do.SET_ADDRESS('14 Example Street'));
  put(patientDemographics.do.SET_FIRST_NAME('John'));
  // Clearing counts as a correction too: an empty name has to survive the same record, which still
  // says Caller.
  put(patientDemographics.do.SET_LAST_NAME(''));
  put(patientDemographics.do.SET_MIDDLE_INITIAL('K'));
  put(patientDemographics.do.SET_AGE_UNIT(years));
  // This action sets emdPerformed, not the code in emd. The code comes with the record again, and
  // must not turn the crew's No back into the Yes that follows from a code.
  put(tripInformation.do.SET_EMD(no));
  // The same cadRecordId marks this as the same record, so a value the crew has changed stays,
  // while the one new field, the time on scene, is written.
  await bring(...record, field('DT_ONSCENE_TIME', 'times.onSceneTime', '08:11:40'));
  expect(await at('times.onSceneTime')).toBe('08:11:40');
  expect(await at('patient.pickupAddress.address')).toBe('14 Example Street');
  expect(await at(PATIENT)).toMatchObject({firstName: 'John', lastName: '', middleInitial: 'K', age: '8', ageUnit: years});
  expect(await at(TRIP)).toMatchObject({emd: '10-D-1', emdPerformed: no});
  // Another call is another patient's, whatever they share.
  await bring(field('ID', 'cadRecordId', '90002'), field('PT_LNAME', `${PATIENT}.lastName`, 'Caller'));
  // With another cadRecordId the brought last name is written over the cleared one. John stays as
  // the crew's own word, while the uncorrected age goes and takes along the unit the crew gave it.
  expect(await at(PATIENT)).toMatchObject({firstName: 'John', lastName: 'Caller', age: null, ageUnit: null});
});

test('what the crew itself ticks of a record that it imports again takes the place of its correction', async () => {
  const {put, at, bring} = await crewImporting();
  const record = [
    field('ID', 'cadRecordId', '90001'),
    field('PT_FNAME', `${PATIENT}.firstName`, 'Jon'),
    field('REF_ADDR', 'patient.pickupAddress.address', '12 Example Street'),
  ];
  await bring(...record);
  put(patientDemographics.do.SET_FIRST_NAME('John'));
  put(pickupAddress.do.SET_ADDRESS('14 Example Street'));
  // The flag is the tick as it was offered. A field that is imported although its flag is false
  // was ticked by the crew, so Jon replaces John; the address was ticked by default, so its
  // correction stays.
  await bring(...record.map(each => ({...each, performImport: each.id !== 'PT_FNAME'})));
  expect(await at(`${PATIENT}.firstName`)).toBe('Jon');
  expect(await at('patient.pickupAddress.address')).toBe('14 Example Street');
  // The list keeps the name with performImport true again, as the crew's choice was to import it.
  expect(await at('cadImport.importedCadData')).toMatchObject(record);
});

test('a record brings its patient again after a replaced one, but no name that the crew has erased', async () => {
  const {put, at, bring} = await crewImporting();
  const record = [field('ID', 'cadRecordId', '90001'), field('PT_FNAME', `${PATIENT}.firstName`, 'Jon')];
  await bring(...record);
  put(patientDemographics.do.SET_FIRST_NAME(''));
  await bring(...record);
  expect(await at(`${PATIENT}.firstName`)).toBe('');
  // Replacing the patient ends what was known of the former one. The erased name before this was a
  // correction; the empty name after it is not, so the same record may fill it.
  put(patientInformation.do.REPLACE_PATIENT());
  await bring(...record);
  expect(await at(`${PATIENT}.firstName`)).toBe('Jon');
});

test('what is not taken again of the same record stays, and goes with another one', async () => {
  const {at, bring} = await crewImporting();
  const [id, name, street] = [
    field('ID', 'cadRecordId', '90001'),
    field('PT_FNAME', `${PATIENT}.firstName`, 'Jon'),
    field('REF_ADDR', 'patient.pickupAddress.address', '12 Example Street'),
  ];
  await bring(id, name, street);
  // Same record, name not taken: leaving a field out is no reason to remove what the record
  // brought before.
  await bring(id, street);
  expect(await at(`${PATIENT}.firstName`)).toBe('Jon');
  // Now the id differs, so the name of the former call goes, and the street stays because this
  // record brings it itself.
  await bring({...id, value: '90002'}, street);
  expect([await at(`${PATIENT}.firstName`), await at('patient.pickupAddress.address')]).toEqual(['', '12 Example Street']);
});

const general = {id: 1, name: 'Demo General Hospital', matchlat: '42.9701', matchlon: '-85.6672'};
// Position and grid reference follow from the hospital. The steps change the hospital each time,
// and all three values have to change with it.
test('an imported hospital lies where it is, not where the former one was', async () => {
  const {put, at, bring} = await crewImporting();
  const place = 'disposition.destination';
  const position = async () => [await at(`${place}.gpsn`), await at(`${place}.gpse`), await at(`${place}.usng`)];
  put(disposition.do.SET_TYPE({id: 2, name: 'Hospital'}));
  put(disposition.do.SET_OTHER_TYPE(general));
  await bring(field('ID', 'cadRecordId', '1'));
  expect(await position()).toEqual(['42.9701', '-85.6672', '16TFN08685835']);
  // A hospital without a position has to empty all three. Else the clinic would lie where Demo
  // General does.
  await bring(field('REC', `${place}.txToCode`, {id: 2, name: 'Clinic without a position'}));
  expect(await position()).toEqual(['', '', '']);
  await bring(field('REC', `${place}.txToCode`, general));
  expect(await position()).toEqual(['42.9701', '-85.6672', '16TFN08685835']);
  // The hospital came with the import before and isn't brought by this record, so it goes together
  // with its position.
  await bring(field('ID', 'cadRecordId', '2'));
  expect([await at(`${place}.txToCode`), ...(await position())]).toEqual([null, '', '', '']);
});

test.each([
  ['D-1', true],
  [null, false],
])('with a dispatch id of %s the dispatch system has named the call: %s', async (id, isGiven) => {
  const {state, bring} = await crewImporting();
  expect(isCallNamed(state().home.pcr)).toBe(false);
  // The address arrives in both cases, so the id alone decides: a filled report without a dispatch
  // id is not a named call.
  await bring(field('DISPATCH_RECORD_ID', 'dispatchId', id), field('REF_ADDR', 'patient.pickupAddress.address', '12 Example Street'));
  expect(isCallNamed(state().home.pcr)).toBe(isGiven);
});

// The chart holds 45 months, typed by the crew. The imported date of birth replaces number and
// unit together, as 45 years or 8 months would both be wrong.
test.each([
  ['typed', null, '45'],
  ['of another date of birth', '03/14/1981', '45'],
])('an age %s follows the imported date of birth', async (_, dOB, age) => {
  const {put, at, bring} = await crewImporting();
  put(options.do.SET_AGE_OPTIONS([years]));
  put(patientDemographics.do.SET_DOB(dOB));
  put(patientDemographics.do.SET_AGE(age));
  put(patientDemographics.do.SET_AGE_UNIT({id: 'm', name: 'Months'}));
  await bring(field('PT_DOB', `${PATIENT}.dOB`, `01/01/${new Date().getFullYear() - 8}`));
  expect(await at(PATIENT)).toMatchObject({age: '8', ageUnit: years});
});

const holland = {name: 'Holland', nemsisCode: ''};
const michigan = {id: 'MI', name: 'Michigan'};
const ottawa = {id: 26139, name: 'Ottawa', state: 'MI'};
// The parts of an address belong together. A new ZIP code or street without a city empties city,
// state and county, and a new state empties the city and county. The same city and state under ZIP
// code 49424 keep the county, and the same ZIP code 49423 with another street keeps all three.
test.each([
  ['its ZIP code alone', {zip: '43215'}, {zip: '43215', city: null, state: null, county: null}],
  ['its street alone', {address: '1 High Street'}, {zip: '', city: null, state: null, county: null}],
  ['its state', {zip: '43215', state: {id: 'OH', name: 'Ohio'}}, {city: null, state: {id: 'OH'}, county: null}],
  ['another ZIP code of the same city', {zip: '49424', city: holland, state: michigan}, {county: ottawa}],
  ['a neighbour', {zip: '49423', address: '14 Example Street'}, {zip: '49423', city: holland, state: michigan, county: ottawa}],
])('no address is half the former one: the next import brings %s', async (_, brought, left) => {
  const {put, at, bring} = await crewImporting();
  const address = 'patient.pickupAddress';
  // The import brings the ZIP code alone. City, state and county are then put as a look-up would,
  // so they hang on the import without being listed in it.
  await bring(field('REF_ZIP', `${address}.zip`, '49423'));
  // As the ZIP code tells.
  put(pickupAddress.do.SET_CITY(holland));
  put(pickupAddress.do.SET_STATE(michigan));
  put(pickupAddress.do.SET_COUNTY(ottawa));
  // Typed by the crew and brought by no row, so it has to remain in each of them.
  put(pickupAddress.do.SET_APT_SUITE_ROOM('4'));
  await bring(...Object.entries(brought).map(([part, value]) => field(part, `${address}.${part}`, value)));
  // What is left is spread after what was brought, so where both name a part the later value is
  // the expected one.
  expect(await at(address)).toMatchObject({...brought, ...left, aptSuiteRoom: '4'});
});

// The crew has corrected ZIP code and city. Taking the ZIP code back from the record must bring
// its city too, even where the city isn't among the imported fields, or 49503 would stand beside
// Holland.
test.each([
  ['ticked again, with its city offered', '49503', false, true],
  ['ticked alone', '49503', false, false],
  ['that the dispatch system has changed', '49504', true, true],
])('a ZIP code %s takes no city of a corrected one', async (_, value, performImport, isOffered) => {
  const {put, at, bring} = await crewImporting();
  const address = 'patient.pickupAddress';
  const zip = field('REF_ZIP', `${address}.zip`, '49503');
  const city = field('REF_CITY', `${address}.city`, {name: 'Grand Rapids', nemsisCode: ''});
  const id = field('ID', 'cadRecordId', '90001');
  await bring(id, zip, city);
  put(pickupAddress.do.SET_ZIP('49423'));
  put(pickupAddress.do.SET_CITY(holland));
  // The flag is false in the first two rows, which says that the crew ticked the ZIP code itself.
  // In the third the code is a new one and ticked by default.
  await bring(id, {...zip, value, performImport}, ...(isOffered ? [city] : []));
  expect(await at(address)).toMatchObject({zip: value, city: city.value});
});

// The unit of the shift is remembered apart from the one on the trip, so a record that brings none
// falls back to Medic 11 and not to an empty unit.
test("a record without a unit leaves the unit of the shift in place of the last record's", async () => {
  const {put, at, bring} = await crewImporting();
  put(tripInformation.do.SET_UNIT_OPTION({id: 11, name: 'Medic 11'}));
  await bring(field('UNIT', `${TRIP}.unit`, {id: 21, name: 'Ambulance 21'}));
  expect(await at(`${TRIP}.unit`)).toMatchObject({id: 21});
  await bring(field('ID', 'cadRecordId', '90002'));
  expect(await at(`${TRIP}.unit`)).toEqual({id: 11, name: 'Medic 11', stateIds: []});
});

test('a patient who was looked up since the last import stays with the next', async () => {
  const {put, at, bring} = await crewImporting();
  await bring(field('PT_LNAME', `${PATIENT}.lastName`, 'Caller'), field('PT_DOB', `${PATIENT}.dOB`, '03/14/1958'));
  // Marks the patient as looked up. From then on the values of the last import belong to that
  // patient: the date of birth stays although the crew never changed it and the next import
  // doesn't bring it.
  put(patientInformation.do.SET_SEARCH_IMPORT(true));
  put(patientDemographics.do.SET_LAST_NAME('Found'));
  await bring(field('ID', 'dispatchId', 'D-2'));
  expect(await at(PATIENT)).toMatchObject({lastName: 'Found', dOB: '03/14/1958', age: expect.stringMatching(/^\d+$/)});
});

// Calls withCadData directly with a report whose list names a place that can't be written. Taking
// that field back must neither throw nor touch the vitals, and the new dispatch id has to arrive.
test('a field of an earlier import that has no place any more holds up no other', async () => {
  const {state, report} = await crewImporting();
  const earlier = {importedCadData: [field('LIST', 'patient.patientVitals.length', 80)]};
  const before = {...(await report()), patient: {patientVitals: []}, cadImport: earlier} as never;
  expect(withCadData(before, [field('ID', 'dispatchId', 'D-2')], state())).toMatchObject({
    dispatchId: 'D-2',
    patient: {patientVitals: []},
    cadImport: {importedCadData: [{id: 'ID'}]},
  });
});

const contact = {id: 1, name: 'Patient Contact Made'};
test('what followed from an import goes with it, but for what the crew has chosen since', async () => {
  const {put, state, at, bring} = await crewImporting({PR_DISP_FIELDS: 1, PR_NEMSIS35_DISPOSITION: 1});
  // The numbers point to the ids of the detail options: 1 to the unit disposition Patient Contact
  // Made, 5 to Transport by This Unit. With the setting on, the import of the disposition fills in
  // both.
  const treated = {id: 3, name: 'Treated', nemsis3_unit_dispo: 1, nemsis3_transport_dispo: 5};
  const [byUnit, byOther] = [
    {id: 5, name: 'Transport by This Unit'},
    {id: 6, name: 'Transport by Another Unit'},
  ];
  put(options.do.SET_DISPOSITION_OPTIONS([treated]));
  put(options.do.SET_UNIT_DISPOSITION_OPTIONS([contact]));
  put(options.do.SET_TRANSPORT_DISPOSITION_OPTIONS([byUnit, byOther]));
  put(options.do.SET_EMD_PERFORMED_OPTIONS([yes, no]));
  put(options.do.SET_AGE_OPTIONS([years]));
  const record = [
    field('EMD_CODE', `${TRIP}.emd`, '10-D-1'),
    field('OUTCOME', `${TRIP}.disposition`, treated),
    field('PT_DOB', `${PATIENT}.dOB`, '1958-03-14'),
    field('GPS_N', 'disposition.destination.gpsn', '42.9701'),
    field('GPS_E', 'disposition.destination.gpse', '-85.6672'),
  ];
  const other = field('ID', 'dispatchId', 'D-2');
  await bring(...record);
  expect(state()).toMatchObject({
    tripInformation: {emdPerformed: yes, unitDisposition: contact, transportDisposition: byUnit},
    patientDemographics: {dOB: '03/14/1958', ageUnit: years},
    disposition: {destination: {usng: '16TFN08685835'}},
  });
  await bring(other);
  // None of these but emd and disposition was in the record. The others were derived from those
  // two and have to go with them, as do the age from the date of birth and the grid reference from
  // the position.
  const nothing = {emd: '', emdPerformed: null, disposition: null, unitDisposition: null, transportDisposition: null};
  expect(await at(TRIP)).toMatchObject({dispatchID: 'D-2', ...nothing});
  expect(await at('disposition.destination')).toMatchObject({gpsn: '', usng: ''});
  expect(await at(PATIENT)).toMatchObject({dOB: null, age: null, ageUnit: null});
  await bring(...record);
  put(tripInformation.do.SET_EMD(no));
  put(tripInformation.do.SET_TRANSPORT_DISPOSITION(byOther));
  await bring(other);
  // Both choices made after the import stay, though what they belonged to is gone. The unit
  // disposition, which the crew left alone, goes as before.
  expect(await at(TRIP)).toMatchObject({...nothing, emdPerformed: no, transportDisposition: byOther});
});

const noContact = {id: 2, name: 'No Patient Contact'};
const released = {id: 4, name: 'Released'};
// The record tells a disposition and its details. Told details stay where nothing follows from the
// disposition: the setting is off, or id 8 is in no list. With the setting on, Treated leads to
// Patient Contact Made, which wins over the told one, while the reason for release stays in each
// row.
test.each([
  ['whose service asks for no details', 0, {id: 3, name: 'Treated'}, noContact],
  ['that is in no list', 1, {id: 8, name: 'Unknown'}, noContact],
  ['from which one of them follows', 1, {id: 3, name: 'Treated'}, contact],
])('details of a disposition that the dispatch system tells stay with one %s', async (_, setting, outcome, unitDisposition) => {
  const {put, at, bring} = await crewImporting({PR_NEMSIS35_DISPOSITION: setting});
  put(options.do.SET_DISPOSITION_OPTIONS([{id: 3, name: 'Treated', nemsis3_unit_dispo: 1}]));
  put(options.do.SET_UNIT_DISPOSITION_OPTIONS([contact, noContact]));
  await bring(
    field('OUTCOME', `${TRIP}.disposition`, outcome),
    field('UNIT_DISPO', `${TRIP}.unitDisposition`, noContact),
    field('REASON', `${TRIP}.refusalReleaseReason`, [released]),
  );
  expect(await at(TRIP)).toMatchObject({disposition: outcome, unitDisposition, refusalReleaseReason: [released]});
});

test('no field undoes a correction in the place of another one', async () => {
  const {put, at, bring} = await crewImporting({PR_NEMSIS35_DISPOSITION: 1});
  const treated = {id: 3, name: 'Treated', nemsis3_unit_dispo: 1};
  put(options.do.SET_DISPOSITION_OPTIONS([treated]));
  put(options.do.SET_UNIT_DISPOSITION_OPTIONS([contact]));
  const record = [
    field('ID', 'cadRecordId', '90001'),
    field('OUTCOME', `${TRIP}.disposition`, treated),
    field('UNIT_DISPO', `${TRIP}.unitDisposition`, noContact),
    field('REF_ADDR', 'patient.pickupAddress.address', '12 Example Street'),
  ];
  await bring(...record);
  // Another disposition than the record's, so the details that the record tells no longer fit it.
  put(tripInformation.do.SET_DISPOSITION(released));
  put(pickupAddress.do.SET_ADDRESS('14 Example Street'));
  await bring(...record);
  // Neither the unit disposition that the record tells nor the one that follows from Treated may
  // return beside the crew's own disposition. The field of its own would otherwise slip past the
  // correction.
  expect(await at(TRIP)).toMatchObject({disposition: released, unitDisposition: null});
  expect(await at('patient.pickupAddress.address')).toBe('14 Example Street');
});

test('what the crew types during an import is kept; an import that fails leaves the chart as it was, for good', async () => {
  const {put, at, bring} = await crewImporting();
  // Not awaited yet: the location is put while the import is still running, and the import must
  // not write an older copy of the report over it.
  const done = bring(field('REF_ADDR', 'patient.pickupAddress.address', '12 Example Street'));
  put(disposition.do.SET_LOCATION('Demo General'));
  await done;
  // Lets the database refuse the write, as it does when storage is full. The import has to report
  // false and not throw.
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  expect(await bring(field('REF_ZIP', 'patient.pickupAddress.zip', '49423'))).toBe(false);
  full.mockRestore();
  // A change after the failure causes another save. If the failed import were still held
  // somewhere, its ZIP code would reach the report now.
  put(pickupAddress.do.SET_APT_SUITE_ROOM('4'));
  expect(await at('patient.pickupAddress')).toMatchObject({address: '12 Example Street', zip: '', aptSuiteRoom: '4'});
  expect(await at('disposition.destination.name')).toBe('Demo General');
});

const NO_UNIT =
  'An error occurred during CAD Import. Cause: unit does not exist. If disable unit filtering is configured for your service, switch the toggle on to search all units.';
const records = [{cadData: [field('ID', 'cadRecordId', '1')]}];
/**
 * A successful reply. The first argument is the server's word on whether this user may see the
 * records of all units.
 */
const fetched = (userCanDisableUnitFilter: boolean, cadRecords: object[] = records) => ({
  status: 200,
  data: {userCanDisableUnitFilter, cadRecords},
});
// The last column is the expected message, and undefined means success. An empty list counts as a
// failure with a message of its own, and so does a reply with status 200 that holds a message and
// no data.
test.each([
  ['no unit', undefined, false, fetched(false), NO_UNIT],
  ['records', 301, false, fetched(false), undefined],
  ['records of all units', undefined, true, fetched(true), undefined],
  [
    'all units, without the privilege',
    301,
    true,
    fetched(false),
    "You don't have the required role or privilege to disable unit filtering.",
  ],
  ['nothing', 301, false, fetched(false, []), 'There are currently no CAD records available.'],
  ['nothing but a message', 301, false, {...refusal(200, 'The dispatch system is closed.'), data: null}, 'The dispatch system is closed.'],
  ['a refusal', 301, false, refusal(400, 'No such service.'), 'No such service.'],
])('asking for dispatch records with %s', async (_, unit, isUnfiltered, reply, message) => {
  const calls = connect([], {'/api/Cad/retrieve': () => reply});
  const {put, state} = await crewImporting();
  if (unit) put(tripInformation.do.SET_UNIT({id: unit, name: 'Medic 11'}));
  put(cadImport.do.SET_DISABLE_UNIT_FILTERING_FLAG(isUnfiltered));
  put(cadImport.do.GET_CAD_RECORDS());
  await until(state, ({cadImport}) => !cadImport.isLoading);
  expect(state().cadImport).toMatchObject({failure: message !== undefined, responseMessage: message});
  expect(state().options.cadImportOptions.data).toEqual(message ? [] : records);
  // With the filter off the request has no filters key at all; otherwise it names unit 301.
  const asked = {serviceId: 17, userId: 1001, ...(isUnfiltered ? {} : {filters: [{name: 'UnitId', value: 301}]})};
  // Without a unit nothing is sent: the message comes from the app itself, so the server must have
  // seen no call.
  expect(calls.map(({body}) => JSON.parse(body).body)).toEqual(message === NO_UNIT ? [] : [asked]);
});

// The last column lists the filter value of each call made. An empty list means that no call was
// made, for want of a unit, and a list holding undefined means one call without a filter. There
// the offer is pointless, as the records of all units are already shown.
test.each([
  ['who has none', 1, undefined, false, true, []],
  ['who may look further', 1, 301, true, true, [301]],
  ['who may not', 1, 301, false, false, [301]],
  ["whose service doesn't filter", 0, 301, true, false, [undefined]],
  ['whose service says nothing of a filter', undefined, 301, true, false, [undefined]],
])('the records of all units are offered to a unit %s', async (_, filter, unit, mayLookFurther, isOffered, asked) => {
  const calls = connect([], {'/api/Cad/retrieve': () => fetched(mayLookFurther)});
  const {put, state} = await crewImporting();
  put(configurations.do.SET_CAD_IMPORT_CONFIG(filter === undefined ? {} : {filter_unit: filter}));
  if (unit) put(tripInformation.do.SET_UNIT({id: unit, name: 'Medic 11'}));
  // Gives back actions instead of dispatching them, so they are put together as one batch.
  put(batch(fetchRecords(state())));
  await until(state, ({cadImport}) => !cadImport.isLoading);
  expect(calls.map(({body}) => JSON.parse(body).body.filters?.[0].value)).toEqual(asked);
  expect(offersAllUnits(state())).toBe(isOffered);
});

test('who has to sign in again reads so on the page, and is not signed out by opening it', async () => {
  const message = 'Invalid Authentication token: You must log back in.';
  connect([], {'/api/Cad/retrieve': () => ({...refusal(401, message, 'Alert'), callback: 'handleBadJwt'})});
  const {put, state} = await crewImporting();
  // Clears what the crew's start may have left there, so that a raised alert could only come from
  // this request.
  put(apiErrorHandler.do.RESET_API_ERROR_HANDLER());
  put(cadImport.do.SET_DISABLE_UNIT_FILTERING_FLAG(true));
  put(cadImport.do.GET_CAD_RECORDS());
  await until(state, ({cadImport}) => cadImport.failure);
  // The message appears on the page itself, and the reply's callback for a bad token must not lead
  // to the alert that signs the crew out.
  expect([state().cadImport.responseMessage, state().apiErrorHandler.showAlert]).toEqual([message, false]);
});

// A null row and a row without fields are dropped whole. Within the third row null and a field
// with nothing but an id are dropped, and the one complete field is kept.
test('odd rows of a reply are left out', async () => {
  connect([], {
    '/api/Cad/retrieve': () => fetched(true, [null, {cadData: null}, {cadData: [null, {id: 7}, field('ID', 'cadRecordId', '1')]}] as never),
  });
  const {put, state} = await crewImporting();
  put(cadImport.do.SET_DISABLE_UNIT_FILTERING_FLAG(true));
  put(cadImport.do.GET_CAD_RECORDS());
  await until(state, ({cadImport}) => cadImport.success);
  expect(state().options.cadImportOptions.data).toEqual(records);
});

test('only the newest request is answered, and none once the page is left', async () => {
  // Holds back the reply to the first request until release, so that the older answer comes after
  // the newer one. It has an empty record, which would show if it were taken.
  const first = held(() => fetched(true, [{cadData: []}]));
  const answers = [first.answer, () => fetched(true)];
  connect([], {'/api/Cad/retrieve': (payload, headers) => answers.shift()?.(payload, headers)});
  const {put, state} = await crewImporting();
  put(cadImport.do.SET_DISABLE_UNIT_FILTERING_FLAG(true));
  put(cadImport.do.GET_CAD_RECORDS());
  put(cadImport.do.GET_CAD_RECORDS());
  await until(state, ({cadImport}) => cadImport.success);
  first.release();
  // A late answer that is ignored leaves nothing to wait for, so a short pause gives it time to do
  // harm before the check.
  await new Promise(done => setTimeout(done, 30));
  expect(state().options.cadImportOptions.data).toEqual(records);
});

test('who asks anew, or leaves the page, ends a silent call: it would keep its connection from an upload', async () => {
  const {put} = await crewImporting();
  // A call that never settles stands for a silent line; nothing but its abort signal can end it.
  const call = vi.fn<typeof fetch>(() => new Promise(() => {}));
  vi.stubGlobal('fetch', call);
  put(cadImport.do.SET_DISABLE_UNIT_FILTERING_FLAG(true));
  put(cadImport.do.GET_CAD_RECORDS());
  put(cadImport.do.GET_CAD_RECORDS());
  // Reads the signals at the moment of asking, so the same function shows the state before and
  // after leaving the page.
  const areEnded = () => call.mock.calls.map(([, options]) => options?.signal?.aborted);
  // The second request has ended the first and is itself still open. Leaving the page by
  // RESET_STATE then ends that one too.
  expect(areEnded()).toEqual([true, false]);
  put(cadImport.do.RESET_STATE());
  expect(areEnded()).toEqual([true, true]);
});
