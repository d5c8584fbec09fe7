/*
 * Puts the actions that enter an item named Mistake into the store, then those that take it back,
 * and searches the report's JSON for the name after each round. The first search must find it:
 * without that, a name that never got in would pass the second one too.
 */
import {expect, test} from 'vitest';
import {crewAtWork} from '../../test/crew';
import type {Action} from '../platform/slice';
import type {State} from '../state';
import {allergyChoice} from './patientAllergies';
import {patientImmunizations} from './patientImmunizations';
import {patientMedications} from './patientMedications';

const mistake = {id: 7, name: 'Mistake'};
const {ADD_MEDICATION, SET_NAME, DELETE_MEDICATION, SAVE_PATIENT_MEDICATIONS} = patientMedications.do;
/**
 * Taken from the state at each press, since the row exists only once an earlier press has added
 * it.
 */
const medicationOf = ({patientMedications}: State) => patientMedications.patientMedicationsList[0] as never;
const {SET_IMMUNIZATION, 'patientImmunization/REMOVE_PATIENT_IMMUNIZATION': REMOVE_IMMUNIZATION} = patientImmunizations.do;
const keyOf = ({patientImmunizations}: State) => patientImmunizations.immunizations[0]?.key ?? '';

/** Each line is one press, by what the screen shows then. */
type Presses = readonly ((state: State) => readonly Action[])[];
test.each<[string, Presses, Presses]>([
  ['an allergy', [state => allergyChoice.toggle(mistake, state)], [state => allergyChoice.remove(mistake, state)]],
  [
    'a medication',
    [() => [ADD_MEDICATION()], state => [SET_NAME({name: mistake, patientMedication: medicationOf(state)}), SAVE_PATIENT_MEDICATIONS()]],
    [state => [DELETE_MEDICATION({patientMedication: medicationOf(state)}), SAVE_PATIENT_MEDICATIONS()]],
  ],
  [
    'an immunization',
    [state => [SET_IMMUNIZATION({immunizationType: mistake, key: keyOf(state)})]],
    [state => [REMOVE_IMMUNIZATION({key: keyOf(state)})]],
  ],
])('%s that was taken back is nowhere in the report', async (_, enter, takeBack) => {
  const {put, state, report} = await crewAtWork();
  const press = async (presses: Presses) => {
    // The state is read once for each press, not for each action: SET_NAME needs the row that
    // ADD_MEDICATION made the press before, so the two can't share a press.
    for (const actions of presses) for (const action of actions(state())) put(action);
    return JSON.stringify(await report());
  };
  expect(await press(enter)).toContain(mistake.name);
  expect(await press(takeBack)).not.toContain(mistake.name);
});
