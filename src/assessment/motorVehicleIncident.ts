import {slice} from '../platform/slice';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';
import {text} from '../resources/text';

const option = null as PicklistOption | null;

/** The accident and the patient's place in it. */
export const motorVehicleIncident = slice(
  'motorVehicleIncident',
  {
    numberOfVehiclesInvolved: '',
    airbagDeployed: [] as Options,
    vehicleImpactSite: option,
    locationOfPatientInVehicle: option,
    extricationRequired: option,
  },
  e => ({
    SAVE_MOTOR_VEHICLE_INCIDENT: e.event(),
    CLEAR_MOTOR_VEHICLE_INCIDENT: e.reset(),
    SET_MOTOR_VEHICLE_INCIDENT: e.replace('motorVehicleIncidentData'),
    RESET_MOTOR_VEHICLE_INCIDENT: e.reset(),
  }),
);
const {SAVE_MOTOR_VEHICLE_INCIDENT, CLEAR_MOTOR_VEHICLE_INCIDENT, SET_MOTOR_VEHICLE_INCIDENT, RESET_MOTOR_VEHICLE_INCIDENT} =
  motorVehicleIncident.do;

type Incident = typeof motorVehicleIncident.initial;
/** Only its own button stores it: what was typed without that is gone when the report is closed. */
export const motorVehicleIncidentSection = section(motorVehicleIncident)({
  name: 'saveMotorVehicleIncident',
  place: 'ccHpiMotorVehicleIncident',
  reset: RESET_MOTOR_VEHICLE_INCIDENT,
  fill: SET_MOTOR_VEHICLE_INCIDENT,
  savedBy: [SAVE_MOTOR_VEHICLE_INCIDENT, CLEAR_MOTOR_VEHICLE_INCIDENT],
  isEmpty: incident => Object.values(incident).every(value => !value || (Array.isArray(value) && !value.length)),
});

const DEPLOYED = [2225, 2230, 2235];
const NOT_DEPLOYED = [2215, 2220, -25, -5, -10];
/** Why an incident can't be stored. */
export function refusedBecause({numberOfVehiclesInvolved, airbagDeployed}: Incident): string | undefined {
  if (!numberOfVehiclesInvolved) return text('ccHpi.numberOfVehiclesInvolvedValidationMsg');
  const includesAny = (ids: readonly number[]) => airbagDeployed.some(({id}) => ids.includes(Number(id)));
  return includesAny(DEPLOYED) && includesAny(NOT_DEPLOYED) ? text('ccHpi.airbagDeployedValidationMsg') : undefined;
}
