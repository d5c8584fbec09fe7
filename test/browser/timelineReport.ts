/*
 * Holds both sides of one comparison: `treat` enters a call time, vitals and procedures through
 * the page, and the objects below it spell out what the server must then receive. A value changed
 * in one half has to be changed in the other. The expected objects are built from small helpers
 * and from rows of the demo tables, and meet in `times` and `treatedReport`. Of the five known
 * call times `treat` types only At Patient; the other four have to come into the chart another
 * way.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {demo} from '../service';
import {picture, type Size, see} from './browser';
import {openSection, pick, press, shows, TODAY, type} from './typing';

/**
 * Null, an empty text and an empty list are different values to a comparison, hence three helpers:
 * `nothing('spo2')` gives {spo2: null}, `blank('pain')` gives {pain: ''}.
 */
const nothing = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, null]));
const blank = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, '']));
const empty = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, []]));

/** Documents when the crew came, what it measured and what it gave. */
export async function treat(page: Page, size: Size) {
  // Types time before date, both in digits alone, which is why TODAY loses its slashes. It works
  // on the form that is open, as the fields are named by their label.
  const at = async (field: string, time: string) => {
    await type(page, `${field} time`, time);
    await type(page, `${field} date`, TODAY.replaceAll('/', ''));
  };
  await page.getByTestId('Times').tap();
  await at('At Patient', '0815');

  await openSection(page, 'Timeline');
  await page.getByTestId('AddVitals').tap();
  await at('Assessment', '0821');
  await type(page, 'Systolic BP', '120');
  await type(page, 'Diastolic BP', '80');
  await type(page, 'Heart Rate', '72');
  await page.getByTestId('Save').tap();

  await page.getByTestId('AddAction').tap();
  await page.getByText('Cardiac', {exact: true}).tap();
  await pick(page, 'Performed By', 'Demoson, Alex');
  await pick(page, 'Action 12-Lead EKG', 'Defibrillation');
  // Earlier than On Scene at 08:11:40, so `pta` is true for this entry, while the vitals of 08:21
  // and the medications of 08:24 have false.
  await at('Date & Time', '0810');
  await page.getByLabel('Comments').fill('Shock advised');
  await page.getByTestId('Save').tap();

  await page.getByTestId('AddAction').tap();
  await page.getByText('Medications', {exact: true}).tap();
  await press(page, 'Add Medication');
  await press(page, 'Lookup');
  await page.getByTestId('SearchBar').fill('aspir');
  await page.getByText('Aspirin', {exact: true}).tap();
  // Nobody typed these: choosing Aspirin fills in 324 mg, and the expected `aspirin` relies on it.
  await shows(page, 'Dose', '324');
  await shows(page, 'Dose Unit', 'mg');
  await press(page, 'Add Medication');
  await press(page, 'Lookup');
  await page.getByText('Adenosine', {exact: true}).tap();
  // Two medications are in the form now; the last switch belongs to Adenosine, the one added last.
  await page.getByRole('switch', {name: 'Wasted'}).last().tap();
  await page.getByLabel('Witness 1').fill('K. Stone');
  await picture(page, `medication-${size}`);
  // Saved without date and time on purpose: the form must refuse, and keep what was entered for
  // the second Save.
  await page.getByTestId('Save').tap();
  await see(page.getByText('Date / Time is required'));
  await press(page, 'Ok');
  await at('Date & Time', '0824');
  await page.getByTestId('Save').tap();
  await see(page.getByText('Aspirin By , 324 mg, Via Oral, Adenosine'));
  await see(page.getByText('Wasted: Adenosine'));
  await picture(page, `timeline-${size}`);
}

const key = expect.stringMatching(/^\d{8}$/);
/**
 * `mapVital` isn't typed but follows from the two pressures: (120 + 2 × 80) / 3 = 93.3, held as
 * the text 93. The fields under `nothing`, `blank` and `empty` are those `treat` leaves alone.
 */
const vitals = {
  key,
  pta: false,
  date: TODAY,
  time: '08:21:00',
  systolicBP: '120',
  diastolicBP: '80',
  mapVital: '93',
  heartRate: '72',
  temperatureType: 'F',
  glucoseLevel: 'Low',
  ...nothing('assessedBy', 'bloodPressureMethod', 'heartRateMethod', 'spo2', 'respirationRate', 'respirationRateEffort', 'regularity'),
  ...nothing('ecgType', 'temperature', 'temperatureMethod', 'spCO', 'spMet', 'rts', 'etCO2', 'etCO2Type', 'glucose'),
  ...nothing('levelOfConsciousness', 'strokeScale', 'strokeScaleScoreTotal', 'eyeOpeningResponse', 'verbalResponse', 'motorResponse'),
  ...nothing('protocol', 'totalGCSScore', 'clientEventId', 'vsAction', 'isEkgImport'),
  ...blank('comments', 'pain'),
  ...empty('rhythm', 'ecgTypeMethod'),
  eyeOpeningResponseScore: 0,
  verbalResponseScore: 0,
  motorResponseScore: 0,
  nihPositiveStrokeScaleScoreMap: {},
  raceStrokeScaleScoreMap: {},
  roomAir: false,
  strokeScoreFlag: false,
  showRepeatVitals: true,
  reRunValidations: false,
  showDateTimeToast: false,
  showPTAToast: false,
  __isPainRangeActivated: false,
};

/** Given before the arrival on scene. */
const cardiac = {
  key,
  type: 'Cardiac',
  date: TODAY,
  time: '08:10:00',
  pta: true,
  assessedBy: {id: 1001, name: 'Demoson, Alex'},
  action: {id: 'Defibrillation', name: 'Defibrillation'},
  joules: '200',
  defibType: {id: 1, name: 'Manual'},
  waveformType: {id: 1, name: 'Biphasic'},
  nemsisCode: '426220008',
  comments: 'Shock advised',
  attempts: '1',
  successfulAttempt: true,
  addToTimeline: true,
  updateInputRows: false,
  ...nothing('rolePerforming', 'response', 'authorization', 'isEkgImport', 'cardiacDefaults', 'pacingMode'),
  ...nothing('compressionRate', 'location', 'mechanicalCprType'),
  ...blank('saveResponse', 'mA', 'heartRate'),
  ...empty('procedureComplications', 'leadChange'),
  joulesHiddenFlag: true,
  leadChangeHiddenFlag: true,
  defibTypeHiddenFlag: true,
  typeHiddenFlag: true,
  mAHiddenFlag: true,
  heartRateHiddenFlag: true,
  pacingModeHiddenFlag: true,
  compressionRateHiddenFlag: true,
  locationHiddenFlag: true,
  mechanicalCprTypeHiddenFlag: true,
};

/**
 * Gives undefined if the table or the id isn't in the demo data, so an id used below must stay in
 * its table.
 */
const row = (document: string, id: number) => demo[document]?.find(row => (row as {id: number}).id === id);
const given = {
  key,
  ...nothing('rate', 'rateUnit', 'frequency', 'concentration', 'response'),
  complications: [],
  wasted: false,
  ...blank('lotNumber', 'witness1', 'witness2'),
};
const milligrams = row('tb_nhtsa_doseunit', 1);
const aspirin = {
  ...given,
  medication: row('tb_procedures_meds_data', 102),
  dose: '324',
  doseUnit: milligrams,
  route: row('tb_meds_routes', 18),
};
/**
 * The same medicine in two states: here without dose, unit and route, as `currentMedication` keeps
 * it, and below with 6 mg, a route, the witness and the wasted mark, as it stands in the list.
 */
const adenosine = {...given, medication: row('tb_procedures_meds_data', 117), ...nothing('dose', 'doseUnit', 'route')};
const wasted = {...adenosine, dose: '6', doseUnit: milligrams, route: row('tb_meds_routes', 12), wasted: true, witness1: 'K. Stone'};
/** Beside its rows an entry holds what was set last. */
const medications = {
  ...wasted,
  date: TODAY,
  time: '08:24:00',
  pta: false,
  dateTime: '',
  comments: '',
  ...nothing('assessedBy', 'rolePerforming', 'authorization', 'isEkgImport', 'medicationDefaults'),
  addMedicationAdministeredData: [aspirin, wasted],
  medicationAdministered: wasted,
  currentMedication: adenosine,
  areMedicationsOptionsLoading: false,
  addToTimeline: true,
  type: 'Wasted Medication',
};

/** The points of a call in their stored form; those that are known are of today. */
const POINTS = [
  ...['onset', 'received', 'dispatchNotified', 'standby', 'dispatched', 'acknowledged', 'enRoute', 'staging', 'onScene', 'atPatient'],
  ...['transferCareEMS', 'leaveReferring', 'arriveReceiving', 'transferCareDestination', 'available', 'callCompleted', 'inQuarters'],
  ...['cancelled', 'firstResponder'],
];
/**
 * Each point becomes three fields: onScene with 08:11:40 gives `onSceneFlag` true, `onSceneTime`
 * 08:11:40 and `onSceneDate` TODAY, while one without a time gets two empty texts. The flag is
 * true for all but standby, known or not. A name in `given` that isn't in POINTS is dropped
 * without a word.
 */
const callTimes = (given: Readonly<Record<string, string>>) =>
  Object.fromEntries(
    POINTS.flatMap(point => [
      [`${point}Flag`, point !== 'standby'],
      [`${point}Time`, given[point] ?? ''],
      [`${point}Date`, given[point] ? TODAY : ''],
    ]),
  );

/**
 * The date is read as local time and written in UTC, so the expected text depends on the time zone
 * of the test process.
 */
const item = (time: string, event: string, itemType: string, opens: string, defaultHref: string) => ({
  key,
  itemType,
  event,
  labelHeader: time,
  subHeader: TODAY,
  date: new Date(`${TODAY} ${time}`).toISOString(),
  grid: true,
  rowActionType: `timeline/SET_${opens}_ITEM`,
  defaultHref,
});
/**
 * The spread comes first, so this `key` replaces the eight digits: Received has
 * times/ADD_RECEIVED_CURRENT_DATETIME.
 */
const callTime = (time: string, event: string, point: string) => ({
  ...item(time, event, 'Times', 'TIMES', '/tabs/times'),
  key: `times/ADD_${point}_CURRENT_DATETIME`,
});
const column = (key: string, value: string) => ({key, value, columnSize: '1'});
/**
 * Sorted by time, not by the order of entry: the vitals were typed before the defibrillation of
 * 08:10 and stand three places after it. The line breaks and spaces that join its text belong to
 * the expected value.
 */
const timelineItems = [
  callTime('08:02:10', 'Received', 'RECEIVED'),
  callTime('08:03:05', 'Dispatched', 'DISPATCHED'),
  callTime('08:04:20', 'En Route', 'EN_ROUTE'),
  {
    ...item('08:10:00', 'Cardiac', 'Procedures', 'CARDIAC_PROCEDURE', '/tabs/cardiacProcedure'),
    labelHeaderFlag: 'PTA',
    eventSubHeader: [
      'By Demoson, Alex, Action: Defibrillation, Joules: 200, ',
      'Defib Type: Manual, ',
      'Type: Biphasic, ',
      '',
      'Success: Yes, Comments: Shock advised.',
    ].join('\n      '),
  },
  callTime('08:11:40', 'On Scene', 'ON_SCENE'),
  callTime('08:15:00', 'At Patient', 'AT_PATIENT'),
  {
    ...item('08:21:00', 'Vitals', 'Vitals', 'VITAL', '/tabs/vitals'),
    labelHeaderFlag: '',
    paragraph: '',
    isEkgImport: null,
    keyValues: [
      column('HR', '72'),
      column('BP', '120/80'),
      column('RR', ''),
      column('SpO2', ''),
      {...column('Temp', ''), hideOnMobile: 'true'},
    ],
  },
  {
    ...item('08:24:00', 'Medication Administered', 'Medications', 'ADD_MEDICATION_ADMINISTERED', '/tabs/medicationsAdministered'),
    labelHeaderFlag: '',
    eventSubHeader: 'Aspirin By , 324 mg, Via Oral, Adenosine By , 6 mg, Via Intravenous (IV), Comments: ',
  },
];

/** What the server must receive of it. */
export const times = callTimes({
  received: '08:02:10',
  dispatched: '08:03:05',
  enRoute: '08:04:20',
  onScene: '08:11:40',
  atPatient: '08:15:00',
});
export const treatedReport = {
  patientVitals: [vitals],
  cardiacStateList: [cardiac],
  medicationAdministeredStateList: [medications],
  timelineItems,
};
