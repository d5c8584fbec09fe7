/*
 * Checks what the registry derives for a handful of setters, then holds it against the table of
 * checks, so that a field can't gain a check while service rules don't know it, unless it is
 * listed here as an exception.
 */
import {expect, test} from 'vitest';
import {checkedSetters} from './fieldChecks';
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
  // The field name after the colon decides both the path and the label, not the setter's
  // TUBE_SIZE.
  expect(registeredField('airway/SET_TUBE_SIZE')).toMatchObject({dataModelPath: 'prNabc.airEttSize', label: 'Tube Size'});
  // A city is kept as an object, so its path ends one step deeper.
  expect(registeredField('pickupAddress/SET_CITY')?.dataModelPath).toBe('patient.pickupAddress.city.name');
  expect(registeredField('sceneDescription/SET_BELONGINGS')?.label).toBe('Patient belongings');
  expect(registeredField('vitals/SET_PTA')).toBeUndefined();
});

/** They belong to no report, or no service has a rule about them. */
const UNNAMED = [
  'patientSearch DOB SSN',
  'nelvSupportTicket PHONE_NUMBER EMAIL_ADDRESS',
  'patientDemographics COUNTY',
  'pickupAddress COUNTY',
  'destinationAddress COUNTY',
  'patientImmunization PATIENT_IMMUNIZATIONS_INCOMPLETE_REASON',
  'patientImmunizations OTHERNAME UPTODATE',
  'tripInformation BASE UNIT STAFFING_LEVEL SHIFT REGISTRATION_TAIL_NUMBER DISPATCH_PRIORITY TYPE_OF_SERVICE SCHEDULED VEHICLE_GRID',
  'tripInformation PATIENT_CATEGORY DISPATCHED_AS DISPOSITION AMBULANCE_TRANSPORT_CODE MASS_CASUALTY',
  'Respiratory RFIO2 FIO2AirTemp FIO2Humidity',
  'addMedicationAdministered MEDICATION',
  ...['airway', 'cardiac', 'imagingUltrasound', 'initiateIv', 'intubation'].map(section => `${section} COMMENTS`),
  'hospitalNotify ALERT_TYPE POTENTIAL_REGISTRY',
  'operations FIRST_NAME LAST_NAME',
  'rescue TYPES HYDRAULICS TOOLS REHAB ACTIVATIONS SIZE',
].flatMap(row => {
  // Same notation as the table of checks: the section first, then its setters, with single spaces.
  const [section, ...setters] = row.split(' ');
  return setters.map(setter => `${section}/SET_${setter}`);
});
test('service rules know every checked field: one that is missing has a check, but neither a row in the registry nor a place in `fields` of its kind', () => {
  // Comparing with an empty list makes a failure print the setters that are missing.
  expect(checkedSetters.filter(setter => !registeredField(setter) && !UNNAMED.includes(setter))).toEqual([]);
});
