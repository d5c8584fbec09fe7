import {deviceLayout} from '../platform/deviceLayout';
import {TabRoutes} from '../platform/routes';
import type {App} from '../platform/store';
import type {State} from '../state';
import {patientInformation} from './patientInformation';

type Go = (route: string) => void;

/** Opens a part of the patient information: beside its menu on tablets, on phones as a page of its own. */
export function openPanel({put}: App, go: Go, panel: string, route: string) {
  if (!deviceLayout().isTablet) return go(route);
  put(patientInformation.do.SET_SELECTED_OPTION(panel));
  if (location.pathname !== TabRoutes.PATIENT_INFO_ROUTE) go(TabRoutes.PATIENT_INFO_ROUTE);
}
/** Back from a list to the panel that it was opened from. */
export const closeList = (app: App, go: Go, panel: string) => (deviceLayout().isTablet ? openPanel(app, go, panel, '') : history.back());

/** Another patient is coming into the chart: what is typed about the present one would be lost. */
export const isPatientComing = ({patientSearch}: State) => patientSearch.isPatientDataLoading;
/** Where the crew goes in place of a page about the patient while the service wants the patient looked for. */
export const searchFirst = (state: State) => {
  if (!state.patientInformation.hidePatientAndBilling || isPatientComing(state)) return undefined;
  return deviceLayout().isTablet ? TabRoutes.PATIENT_INFO_ROUTE : TabRoutes.PATIENT_SEARCH;
};
