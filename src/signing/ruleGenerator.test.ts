/*
 * Runs the generated rule scripts over one faulty report and compares their findings with what the
 * field checks say of the same values. Both must give the same messages, so that a field and its
 * rule cannot drift apart.
 */
import {expect, test} from 'vitest';
import {signedIn} from '../../test/crew';
import {messageOf} from '../fieldrules/fieldChecks';
import {loadRuleScripts} from '../fieldrules/ruleScripts';
import {formatFullDate} from '../platform/dateTime';
import {configurations} from '../reference/configurations';
import {generateRules} from './ruleGenerator';

/**
 * Mixes faulty values with ones that must pass unnoticed: the empty lastName is skipped, and
 * "High" as glucose is not a number, so no bound applies. Age is a number and weight a text, since
 * bounds are compared after conversion.
 */
const report = {
  pcrId: '1',
  createdBy: '1001',
  createDateTime: '',
  patient: {
    patientDemographics: {
      firstName: 'Zoë',
      lastName: '',
      age: 201,
      weight: '0',
      dOB: '01/01/3000',
      phoneDetails: [
        {key: '7', number: '253-555-0164'},
        {key: '8', number: '153-555-0164'},
      ],
      emailDetails: [{key: '9', address: 'nobody'}],
    },
    patientVitals: [
      {key: '1', heartRate: '501', spo2: '101', time: '14:05', date: '02/30/26'},
      {key: '2', heartRate: '72', glucose: 'High', time: '25:00', respirationRate: '-1'},
    ],
    // One of the sections with several entries that some reports hold as a record.
    patientImmunizations: {immunizations: {immunizationsIncompleteReason: 'x'.repeat(300)}},
  },
};

test('the generated rules find what the checks of the fields find', async () => {
  const run = await loadRuleScripts();
  const {dispatch, getState} = signedIn();
  const rules = generateRules();
  // Reads the state anew on each call, so the same rules can be run again after a setting has
  // changed.
  const faults = () => run(rules, report, getState()).map(({id, cardinalityKey, errorMessage}) => [id, cardinalityKey, errorMessage]);
  const faulty = [
    ['patientDemographics/SET_FIRST_NAME', '', 'Must be alphanumeric with max length of 50', 'Zoë'],
    [
      'patientDemographics/SET_DOB',
      '',
      `Must be in the format: MM/DD/YYYY and not greater than ${formatFullDate(new Date())}`,
      '01/01/3000',
    ],
    ['patientDemographics/SET_AGE', '', 'Must be <= 200', 201],
    ['patientDemographics/SET_WEIGHT', '', 'Must be >= 0.1', '0'],
    ['options/SET_PHONE', '8', 'Must be in the format: NNN-NNN-NNNN', '153-555-0164'],
    ['options/SET_EMAIL', '9', 'Must be in the format: name@example.com', 'nobody'],
    ['vitals/SET_DATE', '1', 'Must be in the format: MM/DD/YY and between 01/01/1950 and 01/01/2050', '02/30/26'],
    ['vitals/SET_TIME', '2', 'Must be in the format: HH:MM and between 00:00 and 23:59', '25:00'],
    ['vitals/SET_HEART_RATE', '1', 'Must be <= 500', '501'],
    ['vitals/SET_SPO2', '1', 'Must be <= 100', '101'],
  ] as const;
  // Compares the whole list, so an extra finding fails the test as much as a missing one, and the
  // order counts.
  expect(faults()).toEqual(faulty.map(([setter, key, message]) => [setter, key, message]));
  expect(faulty.map(([setter, , , value]) => messageOf(setter, value, false))).toEqual(faulty.map(([, , message]) => message));
  // With seconds switched on, "14:05" of the first entry, valid until now, becomes a fault beside
  // "25:00". The rules are not generated again, as their script looks up the setting when it runs.
  dispatch(configurations.do.SET_SERVICE_CONFIG({DISPLAY_SECONDS: 1}));
  const seconds = 'Must be in the format: HH:MM:SS and between 00:00:00 and 23:59:59';
  expect(faults().filter(([id]) => id === 'vitals/SET_TIME')).toEqual(['1', '2'].map(key => ['vitals/SET_TIME', key, seconds]));
  expect(rules[0]).toMatchObject({priority: 1, sourceType: 'xsd', dataPoints: [{navRoute: '/tabs/patientDemographics'}]});
});
