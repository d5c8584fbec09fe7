/*
 * Checks that nameMedication drops the dose of an entry only if it held another medication of the
 * service's list, and that the stored report has the lookup closed.
 */
import {expect, test} from 'vitest';
import {crewAtWork} from '../../test/crew';
import {batch} from '../platform/slice';
import {nameMedication, patientMedications} from './patientMedications';

const apixaban = {id: 2017, name: 'Apixaban'};
// Apixaban has the id 2017. The id 0 of a typed name counts as no medication and 2017 is the same
// one, so the dose 5 stays; 2003 differs, so it becomes null.
test.each([
  ['a typed name', {id: 0, name: 'apix'}, '5'],
  ['the same one', {...apixaban}, '5'],
  ['another one', {id: 2003, name: 'Metformin'}, null],
])('a home medication is looked up in place of %s, whose dose was entered', async (_, name, dose) => {
  const {put, state, report} = await crewAtWork();
  const {ADD_MEDICATION, SET_NAME, SET_DOSE, SHOW_SINGLE_SELECT_LOOKUP} = patientMedications.do;
  put(ADD_MEDICATION());
  const entry = () => state().patientMedications.patientMedicationsList[0] ?? expect.fail('no entry');
  put(SET_NAME({name, patientMedication: entry()}));
  put(SET_DOSE({dose: '5', patientMedication: entry()}));
  put(SHOW_SINGLE_SELECT_LOOKUP(true));
  put(batch(nameMedication(apixaban, entry())));
  const patientMedicationsList = [{name: apixaban, dose}];
  expect((await report())?.patient).toMatchObject({patientMedications: {patientMedicationsList, showSingleSelectLookup: false}});
});
