import {expect, test} from 'vitest';
import {registeredField} from './fieldRegistry';

test('a field is found by its setter', () => {
  expect(registeredField('cardiac/SET_TIME')).toEqual({
    dataModelPath: 'patient.cardiacStateList.time',
    stateModelPath: 'cardiac.time',
    reduxAction: 'cardiac/SET_TIME',
    label: 'Time',
    parentLabel: 'Cardiac',
    navRoute: '/tabs/cardiacProcedure',
  });
  expect(registeredField('airway/SET_TUBE_SIZE')).toMatchObject({dataModelPath: 'prNabc.airEttSize', label: 'Tube Size'});
  expect(registeredField('pickupAddress/SET_CITY')?.dataModelPath).toBe('patient.pickupAddress.city.name');
  expect(registeredField('vitals/SET_PTA')).toBeUndefined();
});
