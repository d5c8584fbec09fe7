/**
 * Builds the report that the server should receive for the documented call. Small helpers fill in
 * the many untouched fields, constants hold the sections, and `roadReport` joins them with the
 * values that differ from run to run. Arrays are compared by position, so the timeline must stay
 * in its order from 14:05 to 14:21. `at` reads its time in the local zone, month 5 being June:
 * four hours behind UTC, 14:05 becomes 2026-06-14T18:05:00.000Z. The test process and the browser
 * must therefore share a time zone.
 */
const at = (hours: number, minutes: number) => new Date(2026, 5, 14, hours, minutes).toISOString();
/**
 * Untouched fields that are stored as null: `nothing('city', 'state')` gives `{city: null, state:
 * null}`. `toEqual` forgives a missing field where undefined is expected, but not where null is,
 * so a name listed here must be present in the report.
 */
const nothing = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, null]));
/**
 * Untouched text, stored as '' and not as null; the comparison tells the two apart, so a field has
 * to be listed with the right helper. Where a name is given again after the spread, the later
 * value wins.
 */
const blank = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, '']));
/**
 * Untouched lists. Each field gets an array of its own, so no two of them share one.
 */
const empty = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, []]));

/**
 * A timeline item for a point in time of the call. `point` is the upper-case form used in the key:
 * 'ON_SCENE' gives 'times/ADD_ON_SCENE_CURRENT_DATETIME'. `labelHeader` and `date` must name the
 * same moment, the first as local clock time and the second as an ISO string from `at`; the day in
 * `subHeader` is fixed to the one that `at` uses.
 */
const callTimeItem = (point: string, event: string, labelHeader: string, date: string) => ({
  key: `times/ADD_${point}_CURRENT_DATETIME`,
  itemType: 'Times',
  event,
  labelHeader,
  subHeader: '06/14/26',
  date,
  grid: true,
  rowActionType: 'timeline/SET_TIMES_ITEM',
  defaultHref: '/tabs/times',
});
/**
 * One reading of the vitals item. A reading that was not taken keeps its column with the value '',
 * as RR and SpO2 do below, so columns are not dropped from the list.
 */
const column = (key: string, value: string) => ({key, value, columnSize: '1'});

/** The points of a call in their stored form; those that the crew gave have this date. */
const POINTS = [
  ...['onset', 'received', 'dispatchNotified', 'standby', 'dispatched', 'acknowledged', 'enRoute', 'staging', 'onScene', 'atPatient'],
  ...['transferCareEMS', 'leaveReferring', 'arriveReceiving', 'transferCareDestination', 'available', 'callCompleted', 'inQuarters'],
  ...['cancelled', 'firstResponder'],
];
/**
 * Makes three fields of each point. With `dispatched: '14:05:00'` it gives `dispatchedFlag: true`,
 * `dispatchedTime: '14:05:00'` and `dispatchedDate: '06/14/26'`; `onset`, which is not given, gets
 * true, '' and ''. The flag does not depend on a time being given: it is false for `standby`
 * alone. A misspelt name in `given` is passed over in silence, since the walk goes over `POINTS`.
 */
const callTimes = (given: Readonly<Record<string, string>>) =>
  Object.fromEntries(
    POINTS.flatMap(point => [
      [`${point}Flag`, point !== 'standby'],
      [`${point}Time`, given[point] ?? ''],
      [`${point}Date`, given[point] ? '06/14/26' : ''],
    ]),
  );

/**
 * The four codes inside `disposition` come back as the ids of the objects after it:
 * `nemsis3_unit_dispo` 4227001 is `unitDisposition.id`, and likewise 4228001 for the evaluation,
 * 4229001 for the crew and 4230001 for the transport. Another disposition means changing both
 * places. The release reason is null within `disposition` but an empty list as
 * `refusalReleaseReason`. `dispatchID` repeats the `dispatchId` at the top of the report, with a
 * different spelling of the name.
 */
export const tripInformation = {
  ...nothing('base', 'unitEquipment', 'shift', 'registrationTailNumber', 'dispatchPriority', 'emdPerformed', 'patientCategory'),
  ...nothing('dispatchedAs', 'ambulanceTransportCode', 'vehicleGrid'),
  dispatchID: '26-0418',
  ...blank('emd', 'dispatchLocation', 'vehicleGPSN', 'vehicleGPSE', 'vehicleUSNG', 'vehicleMileageStart'),
  ...blank('vehicleMileageRef', 'vehicleMileageEnd', 'vehicleMileageRec', 'vehicleMileageLoaded', 'vehicleMileageTotal'),
  unit: {id: 301, name: 'Medic 11', stateIds: [{id: 301, name: 'DEMO-0311'}]},
  __unitOption: {id: 301, name: 'Medic 11'},
  staffingLevel: {id: 2, name: 'ALS - Paramedic / EMT', isAls: 1, isBls: 0},
  typeofService: {id: 1, name: '911 Response (Scene)', nemsisCode: '2205001'},
  scheduled: {id: 1, name: 'Unscheduled'},
  disposition: {
    id: 1,
    name: 'Patient Treated, Transported by this EMS Unit',
    nemsisCode: '4212033',
    nemsis3_unit_dispo: 4227001,
    nemsis3_pt_eval: 4228001,
    nemsis3_crew_dispo: 4229001,
    nemsis3_transport_dispo: 4230001,
    nemsis3_release_reason: null,
    dispinstructOn: 0,
  },
  unitDisposition: {id: 4227001, name: 'Patient Contact Made', nemsisCode: '4227001'},
  patientEvaluation: {id: 4228001, name: 'Patient Evaluated and Care Provided', nemsisCode: '4228001'},
  crewDisposition: {id: 4229001, name: 'Initiated and Continued Primary Care', nemsisCode: '4229001'},
  transportDisposition: {id: 4230001, name: 'Transport by This EMS Unit (This Crew Only)', nemsisCode: '4230001'},
  refusalReleaseReason: [],
  massCasualty: {id: 2, name: 'No', nemsisCode: '9923001'},
  lpm_lpm: 2,
  lpm_odom: 2,
};

/**
 * The street is the one line of the address that is filled in. The type has the id 0, so a check
 * for truth on the id would take this choice for none. `otherType` stays null even though the type
 * is 'Other'.
 */
export const pickupAddress = {
  typeValue: {id: 0, name: 'Other'},
  ...empty('typeOptions', 'modeDescriptors'),
  ...nothing('otherType', 'county', 'responseMode', 'city', 'state', 'country', 'hospitalUnit', 'sceneGrid'),
  ...blank('location', 'mCD', 'referringMD', 'referringMdOther', 'referringRN', 'referringUSNG', 'referringGPSN', 'referringGPSE', 'RFT'),
  address: '12 Alder Street',
  ...blank('aptSuiteRoom', 'milePostMajorRoadway', 'crossStreetDirections', 'zip', 'censusTract'),
};

/**
 * `gpsn` and `gpse` repeat `matchlat` and `matchlon` of the chosen hospital, as text, so another
 * hospital changes both pairs. The hospital itself is held in `txToCode`; the name and address
 * fields beside it stay empty. `destination.type` is the same number as `typeValue.id`.
 */
export const disposition = {
  typeValue: {id: 2, name: 'Hospital'},
  hospitalInPatientDestination: {id: 1, name: 'Emergency Department'},
  transportModeFromScene: null,
  ...empty('hospitalCapability', 'addlTransportModeDescriptors', 'reasonForChoosingDestination'),
  ...blank('receivingNurse', 'receivingMdText', 'comment'),
  destination: {
    type: 2,
    txToCode: {id: 1, name: 'Demo General Hospital', matchlat: '42.9701', matchlon: '-85.6672'},
    gpsn: '42.9701',
    gpse: '-85.6672',
    usng: '16TFN08685835',
    ...nothing('city', 'state', 'county', 'country', 'grid'),
    ...blank('name', 'address', 'aptSuiteRoom', 'milePostMajorRoadway', 'crossStreetDirections', 'zip', 'censusTract'),
  },
};

/**
 * The patient before anything is entered. `roadReport` spreads this first and then sets the first
 * name, last name and age, so the empty values here give way to 'Jo', 'Whitcombe' and '34'. The
 * physician's first, last and middle names occur twice, inside `physicianData` and beside it, and
 * the comparison needs both. The units have a value even while weight and height are null.
 */
const patientDemographics = {
  ...blank('servicePtID', 'patientRunID', 'firstName', 'middleInitial', 'lastName', 'driversLicense', 'address1', 'address2', 'zipCode'),
  ...nothing('triageColor', 'suffix', 'dOB', 'age', 'ageUnit', 'sSN', 'weight', 'height', 'gender', 'bloodType', 'dlState', 'city'),
  ...nothing('state', 'county', 'country', 'physicianType'),
  weightUnits: {id: 'l', name: 'lbs'},
  heightUnits: {id: 'in', name: 'in'},
  ...empty('race', 'phoneDetails', 'emailDetails', 'dnr', 'physicianDataList', 'barriersToCare'),
  physicianData: {
    ...blank('key', 'physicianFirstName', 'physicianLastName', 'physicianMiddleName'),
    ...nothing('physicianOtherName', 'physicianType'),
  },
  ...blank('physicianFirstName', 'physicianLastName', 'physicianMiddleName'),
};

/**
 * State of the patient pages that is sent along with the data, so the comparison covers it too: a
 * flag left on when the chart is uploaded makes the test fail.
 */
const patientInformation = {
  selectedOption: 'PatientInformation/PatientDemographics',
  ...{hidePatientAndBilling: false, searchImport: false, newPatient: false, noPatient: false, __enablePageScroll: false},
};

/**
 * Holds more than the test types. The `mapVital` of 93 agrees with the mean pressure of 120 over
 * 80: (120 + 2 × 80) / 3 = 93.3, without its fraction. `temperatureType` and `glucoseLevel` have
 * values although temperature and glucose are null, and the three response scores are 0 while the
 * responses themselves are null. The key is missing here because it differs from run to run;
 * `roadReport` adds it.
 */
const vitals = {
  pta: false,
  date: '06/14/26',
  time: '14:21:00',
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
  type: 'Cardiac',
  date: '06/14/26',
  time: '14:10:00',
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
 * What cannot be known before the run. The test reads these values out of the received report and
 * hands them back.
 */
interface Drawn {
  /**
   * Expected at the top of the report, as it was received.
   */
  readonly pcrId: string;
  /**
   * Compared with itself, so any creation time passes; the times that the crew gave are the ones
   * checked against fixed values.
   */
  readonly createDateTime: string;
  /** The keys of the two entries. */
  readonly vitalsKey: string;
  /**
   * Expected in two places, on the entry in `cardiacStateList` and on its timeline item, so the
   * comparison fails if the item points to some other entry. `vitalsKey` ties the vitals together
   * in the same way.
   */
  readonly cardiacKey: string;
}
/** What the server must receive of the call that the test documents; `drawn` differs from run to run. */
export const roadReport = ({pcrId, createDateTime, vitalsKey, cardiacKey}: Drawn) => ({
  ...blank('callNature', 'date', 'patientName', 'pickupLocation', 'run', 'time'),
  dispatchId: '26-0418',
  pcrId,
  createDateTime,
  status: 'Incomplete',
  version: '11.0',
  serviceId: '17',
  createdBy: '1001',
  unit: 'Medic 11',
  prid: '500001',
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
  times: callTimes({dispatched: '14:05:00', onScene: '14:12:00', atPatient: '14:15:00'}),
  situation: {
    segment: 'CCH',
    possibleInjury: {id: 1, name: 'Medical'},
    ...blank('complaint', 'ccDuration', 'secondaryComplaint', 'scDuration', 'alsAssessmentRationale'),
    ...nothing('ccDurationUnit', 'scDurationUnit', 'alsAssessment'),
    ...empty('patientActivity', 'otherComplaints'),
  },
  history: {drugalc: {id: 1, name: 'None Reported'}, drugalcIndicators: []},
  disposition,
  patient: {
    narrative: {narrativeText: 'Taken to the hospital without complaints', narrativeTextPNNV: null, hpi: ''},
    pickupAddress,
    patientDemographics: {...patientDemographics, firstName: 'Jo', lastName: 'Whitcombe', age: '34'},
    patientInformation,
    tripInformation,
    patientVitals: [{key: vitalsKey, ...vitals}],
    cardiacStateList: [{key: cardiacKey, ...cardiac}],
    timelineItems: [
      callTimeItem('DISPATCHED', 'Dispatched', '14:05:00', at(14, 5)),
      {
        key: cardiacKey,
        itemType: 'Procedures',
        event: 'Cardiac',
        labelHeader: '14:10:00',
        subHeader: '06/14/26',
        date: at(14, 10),
        labelHeaderFlag: 'PTA',
        grid: true,
        rowActionType: 'timeline/SET_CARDIAC_PROCEDURE_ITEM',
        defaultHref: '/tabs/cardiacProcedure',
        eventSubHeader: [
          'By Demoson, Alex, Action: Defibrillation, Joules: 200, ',
          'Defib Type: Manual, ',
          'Type: Biphasic, ',
          '',
          'Success: Yes, Comments: Shock advised.',
        ].join('\n      '),
      },
      callTimeItem('ON_SCENE', 'On Scene', '14:12:00', at(14, 12)),
      callTimeItem('AT_PATIENT', 'At Patient', '14:15:00', at(14, 15)),
      {
        key: vitalsKey,
        itemType: 'Vitals',
        event: 'Vitals',
        labelHeader: '14:21:00',
        subHeader: '06/14/26',
        date: at(14, 21),
        labelHeaderFlag: '',
        grid: true,
        rowActionType: 'timeline/SET_VITAL_ITEM',
        defaultHref: '/tabs/vitals',
        paragraph: '',
        keyValues: [
          column('HR', '72'),
          column('BP', '120/80'),
          column('RR', ''),
          column('SpO2', ''),
          {...column('Temp', ''), hideOnMobile: 'true'},
        ],
        isEkgImport: null,
      },
    ],
  },
});
