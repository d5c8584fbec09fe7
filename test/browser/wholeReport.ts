/*
 * Puts together the one object expected of a fully documented call: fixed header values first,
 * then the expected parts of the report. Most parts are spread at the top level, while billing,
 * the examination and the patient get keys of their own. Where two spreads share a key the later
 * one wins, so their order matters.
 */
import {expect} from 'vitest';
import {assessedReport} from './assessedReport';
import {type Billing, billingReport} from './billingReport';
import {complaintReport} from './complaintReport';
import {dispatchReport, importedReport} from './dispatchReport';
import {examinedReport} from './examinedReport';
import {patientReport} from './patientReport';
import {signedReport} from './signedReport';
import {times, treatedReport} from './timelineReport';

/** What is drawn anew for each report. */
interface Drawn {
  readonly pcrId: string;
  readonly createDateTime: string;
  readonly billing: Billing;
}
/**
 * Accepts any text of this shape, such as 06/14/2026 13:20, because only the format can be
 * foretold, not the minute. It replaces assessDt in the first body survey, the one survey that is
 * expected.
 */
const assessDt = expect.stringMatching(/^\d\d\/\d\d\/\d{4} \d\d:\d\d$/);
/**
 * The report carries narrative under patient, so it is taken out here; left in told, the spread
 * would also put it at the top level. The next line does the same for tripInformation and
 * pickupAddress.
 */
const {narrative, ...told} = complaintReport;
const {tripInformation, pickupAddress, ...dispatched} = dispatchReport;
/** What the server must receive of a call that is documented whole. */
export const wholeReport = ({pcrId, createDateTime, billing}: Drawn) => ({
  pcrId,
  createDateTime,
  version: '11.0',
  serviceId: '17',
  createdBy: '1001',
  prid: '500001',
  status: 'Incomplete',
  callNature: '',
  date: '',
  patientName: '',
  pickupLocation: '',
  run: '',
  time: '',
  unit: 'Medic 11',
  crew: [
    {
      crewId: 1,
      user: {id: 1001, name: 'Demoson, Alex'},
      roles: [],
      licensures: [
        {certType: 'State License', crewLevel: 'Paramedic', stateId: 'DEMO-MI-3100'},
        {state: 'National Registry', stateId: 'DEMO-NR-7700', stateType: 'Paramedic'},
      ],
    },
  ],
  times,
  ...importedReport,
  ...dispatched,
  ...told,
  ...assessedReport,
  additionalAssessment: {...examinedReport, bodySurveys: [{...examinedReport.bodySurveys[0], assessDt}]},
  ...signedReport,
  billing: billingReport(billing),
  patient: {tripInformation, pickupAddress, narrative, ...patientReport, ...treatedReport},
  rules: {errors: [], xsdErrors: [], generateRulesFlag: false, groupedXsdErrors: {}, dispatchedActions: [], isLoading: false},
});
