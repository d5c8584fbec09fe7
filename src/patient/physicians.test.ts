/*
 * Takes physicians through adding, clearing and removing in a running chart, with one application
 * rule that counts the list. Between the steps it waits for the rule's errors, which shows that
 * the rule is run again on the list as each step left it. At the end the stored report is
 * compared, too.
 */
import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import {rule} from '../../test/rules';
import {until} from '../../test/server';
import {rules} from '../fieldrules/rules';
import {indexRulesByAction} from '../reference/optionLoaders';
import {options} from '../reference/options';
import {addEntry, clearEntry, isBlank, removeEntry} from './adding';
import {patientDemographics} from './patientDemographics';
import {physicians} from './physicians';

test('what is entered joins the list or is cleared, and rules see the list as it is then', async () => {
  const {dispatch: put, getState: state, pcrId} = await charting();
  const app = {put, state};
  const {SET_PHYSICIAN_LASTNAME, SET_PHYSICIAN_FIRSTNAME} = patientDemographics.do;
  // Gives one error from the second physician on: none for Abernathy alone, one when Okonkwo has
  // joined.
  const script = 'return data => data.patient.patientDemographics.physicianDataList.length > 1 ? [{errorMessage: "Only one"}] : []';
  const applicationRules = [rule(`demo_${SET_PHYSICIAN_LASTNAME.type}`, script, {}, SET_PHYSICIAN_LASTNAME.type)];
  put(options.do.SET_APPLICATION_RULES({applicationRules}));
  put(options.do.SET_INDEXED_APPLICATION_RULES({indexedApplicationRules: indexRulesByAction(applicationRules)}));
  const add = (lastName: string) => {
    put(SET_PHYSICIAN_LASTNAME(lastName));
    addEntry(app, physicians);
  };
  const names = () => physicians.list(state()).map(physicians.nameOf);
  const errors = (count: number) => until(state, ({rules}) => rules.xsdErrors.length === count);

  add('Abernathy');
  add('Okonkwo');
  await errors(1);
  put(SET_PHYSICIAN_FIRSTNAME('Terry'));
  expect(isBlank(physicians, state())).toBe(false);
  clearEntry(app, physicians);
  // Clearing takes the errors away at once, though two physicians are still listed. The rule then
  // runs again, and its error is awaited below.
  expect([names(), isBlank(physicians, state()), state().rules.xsdErrors]).toEqual([['Abernathy', 'Okonkwo'], true, []]);
  await errors(1);
  const [first] = physicians.list(state());
  if (first) removeEntry(app, physicians, first);
  await saved();
  // The blank entry has an empty key, a listed one has a key of eight digits.
  expect((await storedPatient(pcrId)).patientDemographics).toMatchObject({
    physicianData: {key: '', physicianLastName: ''},
    physicianDataList: [{key: expect.stringMatching(/^\d{8}$/), physicianLastName: 'Okonkwo'}],
  });
  await errors(0);
  put(rules.do.RESET_RULES_STATE());
});
