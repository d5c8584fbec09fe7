import {rules} from './fieldrules/rules';
import {alert, apiErrorHandler, pcr} from './platform/failures';
import {cookie, demo, scrollToTop} from './platform/shell';
import {reducerOf, type StateOf} from './platform/slice';
import {login, services, user} from './platform/user';
import {addMedicationAdministered} from './procedures/addMedicationAdministered';
import {airway} from './procedures/airway';
import {cardiac} from './procedures/cardiac';
import {childbirthOB} from './procedures/childbirthOB';
import {defaults} from './procedures/defaults';
import {drain} from './procedures/drain';
import {extrication} from './procedures/extrication';
import {hospitalNotify} from './procedures/hospitalNotify';
import {imagingUltrasound} from './procedures/imagingUltrasound';
import {immobilization} from './procedures/immobilization';
import {initiateIv} from './procedures/initiateIv';
import {intubation} from './procedures/intubation';
import {labs} from './procedures/labs';
import {medicalConsult} from './procedures/medicalConsult';
import {operations} from './procedures/operations';
import {pnMedication} from './procedures/pnMedication';
import {pnProcedure} from './procedures/pnProcedure';
import {procedure} from './procedures/procedureOptions';
import {cardiacArrest} from './procedures/quickActions/cardiacArrest';
import {quickActions} from './procedures/quickActions/quickActions';
import {rescue} from './procedures/rescue';
import {titrate} from './procedures/titrate';
import {ventilator} from './procedures/ventilator';
import {woundCare} from './procedures/woundCare';
import {configurations} from './reference/configurations';
import {clientData, globalData} from './reference/importState';
import {options} from './reference/options';
import {comments} from './report/comments';
import {crew} from './report/crew';
import {home} from './report/home';
import {timeline} from './report/timeline';
import {sectionSlices} from './reportSections';
import {submitChart} from './signing/submitChart';

/** The application's whole state: one row a section. */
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
  procedure,
  defaults,
  cardiac,
  intubation,
  airway,
  childbirthOB,
  initiateIv,
  immobilization,
  medicalConsult,
  extrication,
  imagingUltrasound,
  operations,
  rescue,
  hospitalNotify,
  ventilator,
  woundCare,
  drain,
  titrate,
  labs,
  addMedicationAdministered,
  patientVitals_pertNegMeds: pnMedication,
  pnProcedure,
  quickActions,
  cardiacArrest,
  submitChart,
  __comments: comments,
  ...sectionSlices,
};

export type State = StateOf<typeof slices>;
export const rootReducer = reducerOf(slices, import.meta.env.DEV);
