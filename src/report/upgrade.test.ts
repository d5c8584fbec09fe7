/*
 * Upgrades small reports to 11.0 and compares the result with the whole report expected. The table
 * covers versions that move up or stay and the fields that each rule rearranges; a separate test
 * covers a version that can't be read.
 */
import {expect, test, vi} from 'vitest';
import {diagnosis} from '../assessment/diagnosis';
import {upgradePcrVersion} from './upgrade';

const city = {name: 'Alder', nemsisCode: '123'};

// The row of this same version has a destination without a city, which the city rule would fill if
// it ran. In the last row a text becomes the name beside an empty code, a null or missing city
// gets the empty code alone, and a record is kept.
test.each<[what: string, before: object, after: object]>([
  ['a report without a version', {}, {version: '11.0'}],
  ['one of 10.12', {version: '10.12'}, {version: '11.0'}],
  ['one of this version, untouched', {version: '11.0', disposition: {destination: {}}}, {version: '11.0', disposition: {destination: {}}}],
  ['one of a later version', {version: '11.5'}, {version: '11.5'}],
  ['one of a later major version', {version: '12.0'}, {version: '12.0'}],
  [
    'the acuity of the situation',
    {situation: {complaint: 'Pain', initialPatientAcuity: {id: 1}}},
    {version: '11.0', situation: {complaint: 'Pain'}, diagnosis: {...diagnosis.initial, initialPatientAcuity: {id: 1}}},
  ],
  [
    'an acuity beside a diagnosis',
    {situation: {initialPatientAcuity: {id: 1}}, diagnosis: {symptoms: []}},
    {version: '11.0', situation: {initialPatientAcuity: {id: 1}}, diagnosis: {symptoms: []}},
  ],
  [
    'the only phone number and e-mail address',
    {
      patient: {
        patientDemographics: {city, number: '1', phoneType: 1, phoneDetail: 1, email: 'a', emailType: 1, emailDetail: 1, phoneDetails: []},
      },
    },
    {version: '11.0', patient: {patientDemographics: {city, phoneDetails: []}}},
  ],
  [
    'cities as text, missing, and as a record',
    {patient: {patientDemographics: {city: 'Alder', employer: {}}, pickupAddress: {city: null}}, disposition: {destination: {city}}},
    {
      version: '11.0',
      patient: {
        patientDemographics: {city: {name: 'Alder', nemsisCode: ''}, employer: {city: {nemsisCode: ''}}},
        pickupAddress: {city: {nemsisCode: ''}},
      },
      disposition: {destination: {city}},
    },
  ],
])('%s', (_, before, after) => {
  expect(upgradePcrVersion(before, '11.0')).toEqual(after);
});

// The acuity would move to a diagnosis if the rules ran, so finding it in the situation shows that
// the upgrade stopped before them.
test('a version that nobody can read stays', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(upgradePcrVersion({version: 'abc', situation: {initialPatientAcuity: 1}}, '11.0')).toEqual({
    version: 'abc',
    situation: {initialPatientAcuity: 1},
  });
  // The raw string keeps the backslashes just as the pattern prints them.
  expect(log).toHaveBeenCalledWith(String.raw`Version 'abc' does not match pattern of /^\d{1,2}\.\d{1,1}/`);
  log.mockRestore();
});
