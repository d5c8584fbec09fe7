import {rules} from './fieldrules/rules';
import {alert, apiErrorHandler} from './platform/failures';
import {cookie, demo, scrollToTop} from './platform/frameState';
import {pcr} from './platform/pcr';
import {reducerOf, type StateOf} from './platform/slice';
import {login, services, user} from './platform/user';
import {configurations} from './reference/configurations';
import {clientData, globalData} from './reference/importState';
import {options} from './reference/options';
import {crew} from './report/crew';
import {home} from './report/engine/home';
import {timeline} from './report/engine/timeline';
import {sectionSlices} from './reportSections';

/** The application's whole state: what belongs to no report, and the sections. */
const slices = {
  user,
  demo,
  home,
  login,
  alert,
  pcr,
  cookie,
  crew,
  scrollToTop,
  services,
  options,
  configurations,
  apiErrorHandler,
  clientData,
  rules,
  globalData,
  timeline,
  ...sectionSlices,
};

/** An interface, so that an error names the property and not every slice. */
export interface State extends StateOf<typeof slices> {}
export const rootReducer = reducerOf(slices, import.meta.env.DEV);
