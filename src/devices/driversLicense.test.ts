/*
 * Checks the licence parser by itself, then the import down to the stored chart. The parser cases
 * compare plain strings. The import cases put a licence into a crew's store, import it and read
 * the patient back from the chart. The service is built once for all of them, while each call of
 * scanning starts its own crew.
 */
import {beforeAll, expect, test, vi} from 'vitest';
import {crewAtWork, storedPatient} from '../../test/crew';
import {demo, serviceWith} from '../../test/service';
import {patientDemographics} from '../patient/patientDemographics';
import {ServiceDatabase} from '../platform/database';
import {times} from '../report/times';
import {dlScanner, importDriversLicenseInfo, showLicense} from './driversLicense';
import {type LicenseKey, parseDriverLicense, sampleLicense} from './licenseText';

/**
 * Ends without a line break, so the first element follows directly, as in DLDAQ1.
 */
const HEADER = '@\n\u001e\rANSI 636045090002DL00410288ZW03290015DL';
/**
 * Keeps only the content of each element, so that the cases can be written as codes with their
 * values.
 */
const read = (...lines: string[]) => {
  const info = parseDriverLicense(HEADER + lines.join('\n'));
  return Object.fromEntries(Object.entries(info).map(([key, {content}]) => [key, content]));
};

// The New York rows differ by DAJNY alone: there JO,MARIE is split into DAC and DAD, and a height
// of 510 is 5 feet 10, so 5 * 12 + 10 = 70. Without it 510 stays as it is and DCT is dropped, as
// is the unknown XYZ.
test.each<[string, string[], object]>([
  ['an ordinary licence', ['DAQWDL 482', 'DCSWHITCOMBE ', 'DBC2', 'XYZ1'], {DAQ: 'WDL 482', DCS: 'WHITCOMBE', DBC: 'Female'}],
  ['one whose number comes later', ['DCAD', 'DCSLEE', 'DAQ77'], {DCA: 'D', DCS: 'LEE', DAQ: '77'}],
  ['the end of a section', ['DAQ1', 'DDK1\rZMZMA01'], {DAQ: '1', DDK: '1'}],
  ['New York', ['DAQ1', 'DCTJO,MARIE', 'DAU510', 'DAJNY'], {DAQ: '1', DAD: 'MARIE', DAC: 'JO', DAU: '70', DAJ: 'NY'}],
  ['New York, with one name', ['DAQ1', 'DCTJO', 'DAU070 IN', 'DAJNY\r'], {DAQ: '1', DAC: 'JO', DAU: '070 IN', DAJ: 'NY'}],
  ['New York, with a height that is no such number', ['DAQ1', 'DAU5-10', 'DAJNY'], {DAQ: '1', DAU: '5-10', DAJ: 'NY'}],
  ['the same elsewhere', ['DAQ1', 'DCTJO,MARIE', 'DAU510'], {DAQ: '1', DAU: '510'}],
])('%s is read', (_, lines, elements) => expect(read(...lines)).toEqual(elements));

test('a code that is no licence has no elements', () => {
  expect(parseDriverLicense('WIFI:S:Depot;T:WPA;P:secret;;')).toEqual({});
  expect(parseDriverLicense('M1WHITCOMBE/ELEANOR\nFlight 482\nSeat 12')).toEqual({});
});

let service: Awaited<ReturnType<typeof serviceWith>>;
beforeAll(async () => {
  service = await serviceWith(demo);
});
/**
 * The patient has three values beforehand, one for each fate: the first name is overwritten or
 * emptied, the county is emptied, and the social security number stays unless the licence brings
 * one.
 */
async function scanning(info = sampleLicense()) {
  const crew = await crewAtWork(service);
  crew.put(patientDemographics.do.SET_FIRST_NAME('Jo'));
  crew.put(patientDemographics.do.SET_SSN('123-45-6789'));
  crew.put(patientDemographics.do.SET_COUNTY({id: 1, name: 'Kent'}));
  showLicense(crew.app, info);
  const bring = async (...keys: LicenseKey[]) => {
    // Without keys the choice stays as showLicense made it, with every element chosen.
    if (keys.length) crew.put(dlScanner.do.SET_DRIVERS_LICENSE_KEYS(keys));
    const isStored = await importDriversLicenseInfo(crew.app);
    return {isStored, stored: (await storedPatient(crew.pcrId)).patientDemographics};
  };
  return {...crew, bring};
}

test('a licence fills in the patient, in the chart and on its page', async () => {
  // After midnight: the patient was a year younger on the day of the call.
  vi.useFakeTimers({now: new Date(2026, 2, 14), toFake: ['Date']});
  const {bring, put, state} = await scanning();
  // Born on 03/14/1954, the patient turns 72 on 03/14/26, the day of the faked clock. Counted on
  // this date the age must be 71.
  put(times.do.LOAD_TIMES({atPatientDate: '03/13/26'}));
  const {isStored, stored} = await bring();
  const patient = {
    firstName: 'ELEANOR',
    middleInitial: 'M',
    lastName: 'WHITCOMBE',
    driversLicense: 'WDL48213907',
    sSN: '123-45-6789',
    address1: '48 JUNIPER HOLLOW ROAD APT 3 B',
    city: {name: 'PORT ALDER', nemsisCode: ''},
    zipCode: '98402',
    county: null,
    state: {name: 'Washington'},
    dlState: {name: 'Washington'},
    country: {id: '1'},
    gender: {id: 'F'},
    dOB: '03/14/1954',
    age: '71',
    ageUnit: {id: 'y'},
    height: '064',
    heightUnits: {id: 'in'},
    weight: '142',
    weightUnits: {id: 'l'},
  };
  expect(isStored).toBe(true);
  // The stored chart and the state in memory are compared separately, since the import has to
  // reach both.
  expect(stored).toMatchObject(patient);
  expect(state().patientDemographics).toMatchObject(patient);
  vi.useRealTimers();
});

// The Canadian date begins with 19, which can't be a month, so it is read year first. February 30
// gives neither a date nor an age, yet the last name beside it is still taken.
test.each<[string, string[], object]>([
  [
    'a Canadian licence',
    ['DBB19540314', 'DCGCAN', 'DAU163 cm'],
    {dOB: '03/14/1954', country: {id: '2'}, height: '163', heightUnits: {id: 'cm'}},
  ],
  ['a birth date that is none', ['DBB02301954', 'DCSLEE'], {dOB: null, age: null, ageUnit: null, lastName: 'LEE'}],
  ['another gender, no middle name', ['DBC9', 'DADNONE'], {gender: {id: 'U'}, middleInitial: ''}],
  ['a social security number', ['DCSLEE', 'DBK987654321'], {sSN: '987654321'}],
  ['no weight: the usual unit stays', ['DCSLEE', 'DAW'], {weight: null, weightUnits: {id: 'l'}, heightUnits: {id: 'in'}}],
])('%s', async (_, lines, patient) => {
  const {bring} = await scanning(parseDriverLicense(`${HEADER}DAQ1\n${lines.join('\n')}`));
  // No case brings a DAC element, so the name Jo must be gone in each of them.
  expect((await bring()).stored).toMatchObject({firstName: '', ...patient});
});

test('with every listed element off nothing changes', async () => {
  const {bring} = await scanning();
  // Neither key counts as a toggle key, so the import must return before it empties anything.
  // Calling bring without keys would not test this, as it leaves all of them chosen.
  expect((await bring('DBA', 'DCF')).stored).toMatchObject({firstName: 'Jo', county: {name: 'Kent'}});
});

test('a licence that the device refuses is withdrawn, and can be saved again', async () => {
  const {bring, report, state} = await scanning();
  await report();
  // Every write to the database fails from here until mockRestore.
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('full'));
  expect(await bring()).toMatchObject({isStored: false, stored: {firstName: 'Jo'}});
  expect(state().patientDemographics.firstName).toBe('Jo');
  full.mockRestore();
  // Nothing is scanned again: the licence and its chosen keys are still in the store after the
  // failure.
  expect(await bring()).toMatchObject({isStored: true, stored: {firstName: 'ELEANOR'}});
});
