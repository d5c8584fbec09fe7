/*
 * Runs one sample rule through both ways into the rule code. The first test hands rules straight
 * to `readyRules` and looks at the order that comes back. The second stores the rule in a document
 * through `ClientDataService`, fills two vitals, dispatches `DO_RUN_RULES` and reads the outcome
 * from `rules.xsdErrors`.
 */
import {expect, test, vi} from 'vitest';
import {charting, SERVICE, saved, signedIn} from '../../test/crew';
import {ClientDataService} from '../reference/clientDataService';
import {vitals} from '../report/vitals';
import {rules} from './rules';
import {readyRules, type ServiceRule} from './serviceRules';

/**
 * Judged well when the two numbers add up to more than 0, so "0" and "0" bring the message. The
 * script is a nameless function: it parses only because `readyRules` puts it behind `return`. The
 * quotes in the message show that it survives being written into the generated script.
 */
const NO_CONTACT: ServiceRule = {
  id: 'no contact',
  name: '',
  description: '',
  active: true,
  namespaces: ['vitals'],
  setActions: ['vitals/SET_HEART_RATE', 'vitals/SET_SPO2'],
  displayAction: 'vitals/SET_SPO2',
  errorMessage: 'Both "0"',
  script:
    'function (RulesUtils) { return state => RulesUtils.number(state.vitals.heartRate) + RulesUtils.number(state.vitals.spo2) > 0; };',
};

const ids = (found: readonly {readonly id: string}[]) => found.map(({id}) => id);

test('the smaller priority goes first, one of 0 or none last', () => {
  // With no setters to wait for, `every` holds on the empty list, so these rules are ready
  // whatever the state has in it.
  const ranked = [2, undefined, 1, 0].map(priority => ({...NO_CONTACT, setActions: [], id: String(priority), priority}));
  // Dropped by the first filter, before any field is looked at.
  const idle = [
    {...NO_CONTACT, active: false},
    {...NO_CONTACT, script: undefined},
  ];
  expect(ids(readyRules([...ranked, ...idle], signedIn().getState()))).toEqual(['1', '2', 'undefined', '0']);
});

test('a rule speaks under its field once all that it reads is filled and valid', async () => {
  const {dispatch, getState} = await charting();
  const document = {id: 'rules', createDateTime: '', contentType: 'DATA', contentDataType: 'JSON', entity: [NO_CONTACT]};
  await new ClientDataService(SERVICE).createOrUpdateDocument(document);
  const says = async (heartRate: string, spo2: string, section = '') => {
    dispatch(vitals.do.SET_HEART_RATE(heartRate));
    dispatch(vitals.do.SET_SPO2(spo2));
    // Taken after the setters and before the run. The wait compares identity, so a new empty list
    // ends it too; the second argument only puts the exception into the failure message.
    const before = getState().rules.xsdErrors;
    dispatch(rules.do.DO_RUN_RULES({section}));
    await vi.waitFor(() => expect(getState().rules.xsdErrors, getState().pcr.exception ?? '').not.toBe(before), 3000);
    await saved();
    return getState().rules.xsdErrors.map(({errorMessage, dataPoints}) => [errorMessage, dataPoints[0]?.reduxAction]);
  };
  const message = [['Both "0"', 'vitals/SET_SPO2']];
  expect(await says('0', '0')).toEqual(message);
  // An empty field isn't filled, so the rule isn't run at all, though the other field alone would
  // add up to 0.
  expect(await says('0', '')).toEqual([]);
  expect(await says('0', '0', 'vitals')).toEqual(message);
  // The rule names only `vitals`, so a run for `times` leaves it out with the same values that
  // failed above.
  expect(await says('0', '0', 'times')).toEqual([]);
  // 72 + 0 is more than 0: the rule runs and finds nothing wrong.
  expect(await says('72', '0')).toEqual([]);
  expect(await says('501', '0')).toEqual([]);
});
