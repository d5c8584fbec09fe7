import {type Alert, showAlert} from '../platform/failures';
import {isSame} from '../platform/records';
import {type Action, slice} from '../platform/slice';
import type {App} from '../platform/store';
import {noOption, noOptions} from '../reference/picklistOption';
import {openReportId} from '../report/engine/home';
import {section} from '../report/engine/section';
import {storedReport} from '../report/engine/storedReport';
import {alertText, text} from '../resources/text';
import type {State} from '../state';

const noIncident = {
  numberOfVehiclesInvolved: '',
  airbagDeployed: noOptions,
  vehicleImpactSite: noOption,
  locationOfPatientInVehicle: noOption,
  extricationRequired: noOption,
};
type Incident = typeof noIncident;
const incidentOf = ({saved: _, ...incident}: Incident & {readonly saved: unknown}): Incident => incident;

/** The accident and the patient's place in it. */
export const motorVehicleIncident = slice(
  'motorVehicleIncident',
  {
    ...noIncident,
    /** As the last Save or Clear left it: maybe still on its way into the report. */
    saved: null as Incident | null,
  },
  e => ({
    SAVE_MOTOR_VEHICLE_INCIDENT: e.event(),
    CLEAR_MOTOR_VEHICLE_INCIDENT: e.reset(),
    SET_MOTOR_VEHICLE_INCIDENT: e.merge('motorVehicleIncidentData', {saved: null}),
    RESET_MOTOR_VEHICLE_INCIDENT: e.reset(),
  }),
);
const {SAVE_MOTOR_VEHICLE_INCIDENT, CLEAR_MOTOR_VEHICLE_INCIDENT, SET_MOTOR_VEHICLE_INCIDENT, RESET_MOTOR_VEHICLE_INCIDENT, SET_SAVED} =
  motorVehicleIncident.do;

const isEmpty = (incident: Incident) => Object.values(incident).every(value => !value || (Array.isArray(value) && !value.length));

/** Only a press of Save stores it: what was typed without that is gone when the report is closed. */
export const motorVehicleIncidentSection = section(motorVehicleIncident)({
  name: 'saveMotorVehicleIncident',
  place: 'ccHpiMotorVehicleIncident',
  elsewhere: {saved: null},
  reset: RESET_MOTOR_VEHICLE_INCIDENT,
  fill: SET_MOTOR_VEHICLE_INCIDENT,
  savedBy: [SAVE_MOTOR_VEHICLE_INCIDENT, CLEAR_MOTOR_VEHICLE_INCIDENT],
  isEmpty: incident => isEmpty(incidentOf(incident)),
});

const DEPLOYED = [2225, 2230, 2235];
const NOT_DEPLOYED = [2215, 2220, -25, -5, -10];
/** Why an incident can't be stored. */
export function refusedBecause({numberOfVehiclesInvolved, airbagDeployed}: Incident): string | undefined {
  if (!numberOfVehiclesInvolved) return text('ccHpi.numberOfVehiclesInvolvedValidationMsg');
  const includesAny = (ids: readonly number[]) => airbagDeployed.some(({id}) => ids.includes(Number(id)));
  return includesAny(DEPLOYED) && includesAny(NOT_DEPLOYED) ? text('ccHpi.airbagDeployedValidationMsg') : undefined;
}

/** The incident as the report holds it. */
function stored(state: State): Incident {
  const [fill] = motorVehicleIncidentSection.load(storedReport(state) ?? {}, state);
  const {motorVehicleIncidentData} = (fill ?? {}) as Partial<ReturnType<typeof SET_MOTOR_VEHICLE_INCIDENT>>;
  return incidentOf({...motorVehicleIncident.initial, ...motorVehicleIncidentData});
}
function settle({put, state}: App, action: Action) {
  put(action);
  put(SET_SAVED(incidentOf(state().motorVehicleIncident)));
}
function hasUnsavedIncident(state: State): boolean {
  const {saved} = state.motorVehicleIncident;
  const incident = incidentOf(state.motorVehicleIncident);
  return openReportId(state) !== '' && !isSame(incident, saved) && !isSame(incident, stored(state));
}

export const clearIncident = (app: App) => settle(app, CLEAR_MOTOR_VEHICLE_INCIDENT());
/** Stores the incident, or tells why that can't be. */
export function saveIncident(app: App): boolean {
  const message = refusedBecause(app.state().motorVehicleIncident);
  if (message) app.put(showAlert({message}));
  else settle(app, SAVE_MOTOR_VEHICLE_INCIDENT());
  return !message;
}
/** The same for who saves the whole page: there may be none, or one that was emptied field by field. */
export function saveUnsavedIncident(app: App): boolean {
  if (!hasUnsavedIncident(app.state())) return true;
  if (!isEmpty(incidentOf(app.state().motorVehicleIncident))) return saveIncident(app);
  clearIncident(app);
  return true;
}
/** What is asked before it is left unsaved. */
export function incidentQuestion(app: App, leave: () => void): Alert | undefined {
  if (!hasUnsavedIncident(app.state())) return undefined;
  const discard = () => {
    app.put(SET_MOTOR_VEHICLE_INCIDENT(stored(app.state())));
    leave();
  };
  const save = () => {
    if (saveUnsavedIncident(app)) leave();
  };
  return {
    ...alertText('ccHpi.incidentNotSaved'),
    buttons: [
      {text: text('common.buttons.Cancel')},
      {text: 'Discard', handler: discard},
      {text: text('common.buttons.Save'), handler: save},
    ],
  };
}
