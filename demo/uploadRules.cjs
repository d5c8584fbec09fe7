/**
 * What the demo service wants of a report before its upload. The application runs each rule as a script of its own, so a check
 * uses only what it is given and the tools; a tool may use those above it. Node itself loads this file: a build would change
 * the text of the functions.
 *
 * @typedef {{number: (value: unknown) => number, state: any, entries: any}} Given What the application offers; `entries`: those of the rule's kind.
 * @typedef {{errorMessage: string, cardinalityKey?: string, dataPointCardinalityKey?: string}} Fault With the keys of its entry and of its row.
 * @typedef {{dataModelPath: string, label: string, parentLabel: string, navRoute: string, reduxAction: string}} DataPoint
 * @typedef {{
 *   id?: string, name: string, description: string, priority: number, errorType: 'Required' | 'Error' | 'Warning', dataPoints: DataPoint[],
 *   triggerOnStateChangeFlag?: true, hideOnUploadPageFlag?: true, check: (report: any, given: Given) => Fault[],
 *   kinds?: 'every' | import('../src/reference/entryKinds').EntryType[],
 * }} UploadRule `id`: the setter of its first field, when absent. `kinds`: it stands for a rule about each of these kinds of entries.
 */

/** @param {any} list @returns {any[]} */
function rows(list) {
  // An absent list counts as one without entries, so a rule finds nothing there instead of
  // throwing.
  return Array.isArray(list) ? list : [];
}
/** @param {unknown} value */
function isBlank(value) {
  // Null, undefined and mere spaces are blank. A 0 is a value: a heart rate of 0 is checked and a
  // gravida of 0 is accepted.
  return String(value ?? '').trim() === '';
}
/** Nothing where a time is typed by half. @param {unknown} time */
function wholeTime(time) {
  // 08:31 and 08:31:12 pass; 8:31, 08:3 and 24:00 count as no time.
  return /^([01]\d|2[0-3]):[0-5]\d(:[0-5]\d)?$/.test(String(time ?? '')) ? String(time) : '';
}
/** Nothing where a date is typed by half. @param {unknown} date */
function wholeDate(date) {
  // Takes two or four digits for the year: 11/02/26 and 11/02/2026 pass, 1/2/26 and 11/02/202
  // don't.
  return /^\d\d\/\d\d\/(\d\d)?\d\d$/.test(String(date ?? '')) ? String(date) : '';
}
/** No number where date or time is missing. @param {unknown} date @param {unknown} time */
function moment(date, time) {
  const [month, day, year] = wholeDate(date).split('/');
  const [hours, minutes, seconds = 0] = wholeTime(time).split(':');
  // A missing part is undefined and makes the result NaN, for which every comparison is false, so
  // the rules about order stay silent about incomplete times. The year is cut to two digits first,
  // so 26 and 2026 are the same. UTC keeps a change to summer time from shifting the order.
  return Date.UTC(2000 + (Number(year) % 100), Number(month) - 1, Number(day), Number(hours), Number(minutes), Number(seconds));
}
/** @param {any} report @param {string} point of the call */
function callTime({times}, point) {
  // The name of a point leads to two fields: 'onScene' reads onSceneDate and onSceneTime.
  return moment(times?.[`${point}Date`], times?.[`${point}Time`]);
}
/** One of the values, unless the call was cancelled. @param {any} report @param {string} what @param {unknown[]} values */
function needs({times}, what, ...values) {
  return isBlank(times?.cancelledTime) && values.every(isBlank) ? [{errorMessage: `${what} is required`}] : [];
}
/** @param {any} report @param {string} what @param {unknown[]} values */
function needsAfterTransport({patient}, what, ...values) {
  // One filled value is enough. Unlike needs, this looks at the disposition and not at a cancelled
  // time.
  const isMissing = patient?.tripInformation?.disposition?.id === 1 && values.every(isBlank);
  return isMissing ? [{errorMessage: `${what} is required when the patient was transported`}] : [];
}
/** @param {any} report @param {Given['number']} number @param {string} what @param {string} field of the vitals @param {number} most */
function inRange({patient}, number, what, field, most) {
  return rows(patient?.patientVitals)
    .filter(row => !isBlank(row[field]) && !(number(row[field]) >= 0 && number(row[field]) <= most))
    .map(({key}) => ({errorMessage: `${what} must be between 0 and ${most}`, cardinalityKey: key}));
}
/** @param {any} report @param {string} errorMessage @param {string} first @param {string} second */
function inOrder(report, errorMessage, first, second) {
  // The second time has to be at or after the first. Equal times pass, and so does a pair in which
  // one is incomplete, because NaN is never smaller.
  return callTime(report, second) < callTime(report, first) ? [{errorMessage}] : [];
}
/** What was done before the arrival may have neither date nor time. @param {any} entries @param {string} what @param {(entry: any) => string} read */
function needsMoment(entries, what, read) {
  return rows(entries)
    .filter(entry => !read(entry) && !(entry.pta && isBlank(entry.date) && isBlank(entry.time)))
    .map(({key}) => ({errorMessage: `${what} is required`, cardinalityKey: key}));
}
/**
 * The order counts: the scripts are put together from the end of this list, so a tool has to stand
 * after those it calls. One that isn't listed here never reaches a script, and a check that calls
 * it fails there.
 */
const tools = [rows, isBlank, wholeTime, wholeDate, moment, callTime, needs, needsAfterTransport, inRange, inOrder, needsMoment];

/** The fields of a page, as rules name them. @param {string} parentLabel @param {string} navRoute */
const page =
  (parentLabel, navRoute) =>
  /** @param {string} label @param {string} dataModelPath @param {string} reduxAction */
  (label, dataModelPath, reduxAction) => ({dataModelPath, label, parentLabel, navRoute, reduxAction});
/**
 * Each of these helpers holds the heading and the route of a page; a rule adds the label of a
 * field, its path in the report and the action that sets it.
 */
const demographics = page('Patient Demographics', '/tabs/patientDemographics');
const trip = page('Trip Information', '/tabs/tripInformation');
const pickup = page('Pickup', '/tabs/pickupAddress');
const times = page('Times', '/tabs/times');
const destination = page('Destination', '/tabs/destinationAddress');
const narrative = page('Narrative', '/tabs/patientNarrative');
const vitals = page('Vitals', '/tabs/vitals');
const cardiac = page('Cardiac', '/tabs/cardiacProcedure');
const medication = page('Add Medication Administered', '/tabs/medicationsAdministered');
const scene = page('Scene Description', '/tabs/sceneDescription');
const intubated = page('Initial Assessment Airway', '/tabs/initialAssessment');
const arrest = page('Cardiac Arrest', '/tabs/ccHpi');
const signatures = page('Signatures', '/signatures');
/**
 * Sections may share a route and differ in their heading alone, as here with signatures, and below
 * with obstetrics and drains.
 */
const customSignatures = page('Custom Signatures', '/signatures');
const obstetrics = page('Obstetrics', '/tabs/bodyAssessment');
const drains = page('Drains and Tubes', '/tabs/bodyAssessment');
/**
 * Several rules share these points. A rule without an id is named after its first point, so the
 * rules about order bring ids of their own: 'On scene before en route' would otherwise be named
 * like 'On scene time is required'.
 */
const onScene = times('On Scene Time', 'times.onSceneTime', 'times/SET_ON_SCENE_TIME');
const atPatient = times('At Patient Time', 'times.atPatientTime', 'times/SET_AT_PATIENT_TIME');
const enRoute = times('En Route Time', 'times.enRouteTime', 'times/SET_EN_ROUTE_TIME');
const dispatched = times('Dispatched Time', 'times.dispatchedTime', 'times/SET_DISPATCHED_TIME');
const arriveReceiving = times('Arrive Receiving Time', 'times.arriveReceivingTime', 'times/SET_ARRIVE_RECEIVING_TIME');
const leaveReferring = times('Leave Referring Time', 'times.leaveReferringTime', 'times/SET_LEAVE_REFERRING_TIME');

/** Of an entry, on the page of its kind. */
const ofEntry = page('', '');
/**
 * Not complete by itself: ofKinds in service.ts copies it for each kind and adds the heading,
 * route, list and action prefix.
 */
const entryTime = ofEntry('Time', 'time', 'SET_TIME');
const entryDate = ofEntry('Date', 'date', 'SET_DATE');

/**
 * The const type keeps 'Required' a literal; as a plain string it wouldn't fit errorType after the
 * spread.
 */
const required = /** @type {const} */ ({priority: 0, errorType: 'Required'});
const wrong = /** @type {const} */ ({priority: 2, errorType: 'Error'});

/** @type {UploadRule[]} */
const rules = [
  {
    name: 'First name is required',
    description: 'A report of a patient needs: first name.',
    ...required,
    dataPoints: [demographics('First Name', 'patient.patientDemographics.firstName', 'patientDemographics/SET_FIRST_NAME')],
    // Where the patient or the section is absent the value is undefined and so blank: the field is
    // reported and the check doesn't throw.
    check: report => needs(report, 'First name', report.patient?.patientDemographics?.firstName),
  },
  {
    name: 'Last name is required',
    description: 'A report of a patient needs: last name.',
    ...required,
    dataPoints: [demographics('Last Name', 'patient.patientDemographics.lastName', 'patientDemographics/SET_LAST_NAME')],
    check: report => needs(report, 'Last name', report.patient?.patientDemographics?.lastName),
  },
  {
    id: 'demo_patientDemographics/DOB_OR_AGE',
    name: 'Date of birth or age is required',
    description: 'The date of birth or, when unknown, an age is documented.',
    ...required,
    dataPoints: [
      demographics('DOB', 'patient.patientDemographics.dOB', 'patientDemographics/SET_DOB'),
      demographics('Age', 'patient.patientDemographics.age', 'patientDemographics/SET_AGE'),
    ],
    // Either value will do: no date of birth but an age of 54 gives no fault. When both are blank
    // there is one fault, which names both fields.
    check: report =>
      needs(report, 'Date of birth or age', report.patient?.patientDemographics?.dOB, report.patient?.patientDemographics?.age),
  },
  {
    name: 'Dispatch ID is required',
    description: 'Every call has the id that dispatch gave it.',
    ...required,
    dataPoints: [trip('Dispatch ID', 'patient.tripInformation.dispatchID', 'tripInformation/SET_DISPATCH_ID')],
    check: report => {
      // The id may stand in the trip or at the top of the report. As this doesn't go through
      // needs, a cancelled call has to have it too.
      const ids = [report.patient?.tripInformation?.dispatchID, report.dispatchId];
      return ids.every(isBlank) ? [{errorMessage: 'Dispatch ID is required'}] : [];
    },
  },
  {
    name: 'Pickup address is required',
    description: 'A report of a patient needs: pickup address.',
    ...required,
    dataPoints: [
      pickup('Address', 'patient.pickupAddress.address', 'pickupAddress/SET_ADDRESS'),
      pickup('Other Type', 'patient.pickupAddress.otherType', 'pickupAddress/SET_OTHER_TYPE'),
    ],
    // The name of another type of place will do where no address is given.
    check: report =>
      needs(report, 'Pickup address', report.patient?.pickupAddress?.address, report.patient?.pickupAddress?.otherType?.name),
  },
  {
    name: 'On scene time is required',
    description: 'A report of a patient needs: on scene time.',
    ...required,
    dataPoints: [onScene],
    // Only a whole time counts, so 08:3 is reported as missing.
    check: report => needs(report, 'On scene time', wholeTime(report.times?.onSceneTime)),
  },
  {
    name: 'At patient time is required',
    description: 'A patient was transported by this unit, so the time at the patient is known.',
    ...required,
    dataPoints: [atPatient],
    // Asked only when the disposition says transported; without transport a blank time here is
    // fine.
    check: report => needsAfterTransport(report, 'At patient time', wholeTime(report.times?.atPatientTime)),
  },
  {
    name: 'Destination is required',
    description: 'A transported patient has a destination.',
    ...required,
    dataPoints: [
      destination('Location', 'disposition.destination.name', 'destinationAddress/SET_LOCATION'),
      destination('Hospital Name', 'disposition.destination.txToCode', 'destinationAddress/SET_OTHER_TYPE'),
    ],
    // Passes on the patient alone, all that the tool reads. The name of the destination or of its
    // txToCode is enough.
    check: ({patient, disposition}) =>
      needsAfterTransport({patient}, 'Destination', disposition?.destination?.name, disposition?.destination?.txToCode?.name),
  },
  {
    name: 'Narrative is required',
    description: 'A report of a patient needs: narrative.',
    ...required,
    dataPoints: [narrative('Treatment assessment and COC details', 'patient.narrative.narrativeText', 'narrative/SET_NARRATIVE_TEXT')],
    // A value in narrativeTextPNNV satisfies the rule without any text.
    check: report => needs(report, 'Narrative', report.patient?.narrative?.narrativeText, report.patient?.narrative?.narrativeTextPNNV),
  },
  {
    name: 'Heart rate out of range',
    description: 'Heart rate lies between 0 and 300 per minute.',
    ...wrong,
    dataPoints: [vitals('Heart Rate', 'patient.patientVitals.heartRate', 'vitals/SET_HEART_RATE')],
    // Both limits belong to the range: 0 and 300 pass, 301 is a fault. Two bad rows give two
    // faults, each with its own key.
    check: (report, {number}) => inRange(report, number, 'Heart rate', 'heartRate', 300),
  },
  {
    name: 'SpO2 out of range',
    description: 'SpO2 lies between 0 and 100 percent.',
    ...wrong,
    dataPoints: [vitals('SpO2', 'patient.patientVitals.spo2', 'vitals/SET_SPO2')],
    // The limit is written out in the description as well and has to change in both places.
    check: (report, {number}) => inRange(report, number, 'SpO2', 'spo2', 100),
  },
  {
    name: 'Respiration rate out of range',
    description: 'Respiration rate lies between 0 and 100 per minute.',
    ...wrong,
    dataPoints: [vitals('Respiration Rate', 'patient.patientVitals.respirationRate', 'vitals/SET_RESPIRATION_RATE')],
    check: (report, {number}) => inRange(report, number, 'Respiration rate', 'respirationRate', 100),
  },
  {
    name: 'EtCO2 out of range',
    description: 'EtCO2 lies between 0 and 150 mmHg.',
    ...wrong,
    dataPoints: [vitals('EtCO2', 'patient.patientVitals.etCO2', 'vitals/SET_ETCO2')],
    check: (report, {number}) => inRange(report, number, 'EtCO2', 'etCO2', 150),
  },
  {
    id: 'demo_vitals/BLOOD_PRESSURE_ORDER',
    name: 'Diastolic above systolic',
    description: 'The diastolic pressure is lower than the systolic one.',
    priority: 1,
    errorType: 'Warning',
    dataPoints: [
      vitals('Diastolic BP', 'patient.patientVitals.diastolicBP', 'vitals/SET_DIASTOLIC_BLOOD_PRESSURE'),
      vitals('Systolic BP', 'patient.patientVitals.systolicBP', 'vitals/SET_SYSTOLIC_BLOOD_PRESSURE'),
    ],
    check: ({patient}, {number}) =>
      rows(patient?.patientVitals)
        .filter(({systolicBP, diastolicBP}) => !isBlank(systolicBP) && !isBlank(diastolicBP) && number(diastolicBP) >= number(systolicBP))
        .map(({key}) => ({errorMessage: 'Diastolic must be lower than systolic', cardinalityKey: key})),
  },
  {
    name: 'Weight is implausible',
    description: 'A weight above 1000 lbs or 450 kg is most likely a typing error.',
    priority: 3,
    errorType: 'Warning',
    dataPoints: [demographics('Weight', 'patient.patientDemographics.weight', 'patientDemographics/SET_WEIGHT')],
    check: ({patient}, {number}) => {
      const {weight, weightUnits} = patient?.patientDemographics ?? {};
      // The unit chooses the limit: 500 is too much with the unit 'k' but passes otherwise, as
      // pounds are taken when no unit is given. A blank weight counts as 0 and gives no warning.
      return number(weight || 0) > (weightUnits?.id === 'k' ? 450 : 1000) ? [{errorMessage: 'Please check the weight'}] : [];
    },
  },
  {
    id: 'demo_times/EN_ROUTE_ORDER',
    name: 'En route before dispatched',
    description: 'The call times are in order.',
    ...wrong,
    dataPoints: [enRoute, dispatched],
    // The arguments go in the order of the call, though dataPoints names the later time first.
    // Dates count too: dispatched at 23:58 on 11/01 and en route at 00:02 on 11/02 is in order.
    check: report => inOrder(report, 'En route time must not be before dispatched time', 'dispatched', 'enRoute'),
  },
  {
    id: 'demo_times/ON_SCENE_ORDER',
    name: 'On scene before en route',
    description: 'The call times are in order.',
    ...wrong,
    dataPoints: [onScene, enRoute],
    // Each of these rules compares one pair only. When the en route time is missing, the on scene
    // time isn't held against the dispatched one.
    check: report => inOrder(report, 'On scene time must not be before en route time', 'enRoute', 'onScene'),
  },
  {
    id: 'demo_times/AT_PATIENT_ORDER',
    name: 'At patient before on scene',
    description: 'The call times are in order.',
    ...wrong,
    dataPoints: [atPatient, onScene],
    check: report => inOrder(report, 'At patient time must not be before on scene time', 'onScene', 'atPatient'),
  },
  {
    id: 'demo_times/ARRIVE_RECEIVING_ORDER',
    name: 'Arrive receiving before leave referring',
    description: 'The call times are in order.',
    ...wrong,
    dataPoints: [arriveReceiving, leaveReferring],
    // This pair stands apart from the chain above: no rule compares leave referring with the time
    // at the patient.
    check: report => inOrder(report, 'Arrive receiving time must not be before leave referring time', 'leaveReferring', 'arriveReceiving'),
  },
  {
    id: 'WITHOUT_TIME',
    kinds: 'every',
    name: 'Entry without time',
    description: 'What was documented has its time.',
    ...wrong,
    dataPoints: [entryTime],
    // `entries` are those of a single kind, as this rule is copied for each of them. An entry with
    // neither time nor date gives a fault here and another in the next rule.
    check: (_, {entries}) => needsMoment(entries, 'Time', ({time}) => wholeTime(time)),
  },
  {
    id: 'WITHOUT_DATE',
    kinds: 'every',
    name: 'Entry without date',
    description: 'What was documented has its date.',
    ...wrong,
    dataPoints: [entryDate],
    // A date typed by half counts as missing, as the time does above.
    check: (_, {entries}) => needsMoment(entries, 'Date', ({date}) => wholeDate(date)),
  },
  {
    id: 'BEFORE_ARRIVAL',
    kinds: ['Cardiac', 'Airway', 'Initiate IV', 'Medication'],
    name: 'Entry before the unit arrived',
    description: 'What this crew has done lies after its arrival on scene, unless it is marked as prior to arrival.',
    ...wrong,
    dataPoints: [entryTime, entryDate, onScene],
    check: (report, {entries}) =>
      rows(entries)
        .filter(({pta, date, time}) => !pta && moment(date, time) < callTime(report, 'onScene'))
        .map(({key}) => ({errorMessage: 'This is before the on scene time; mark it as PTA or correct the time', cardinalityKey: key})),
  },
  {
    name: 'Dose is missing',
    description: 'Each medication given has a dose; oxygen and fluids are documented with a rate.',
    priority: 1,
    errorType: 'Error',
    dataPoints: [
      medication(
        'Dose',
        'patient.medicationAdministeredStateList.addMedicationAdministeredData.dose',
        'addMedicationAdministered/SET_DOSE',
      ),
      medication(
        'Rate',
        'patient.medicationAdministeredStateList.addMedicationAdministeredData.rate',
        'addMedicationAdministered/SET_RATE',
      ),
    ],
    check: ({patient}) =>
      rows(patient?.medicationAdministeredStateList).flatMap(entry =>
        rows(entry.addMedicationAdministeredData)
          .filter(({medication, wasted, dose, rate}) => medication && !wasted && isBlank(dose) && isBlank(rate))
          .map(({key, medication}) => ({
            errorMessage: `Dose or rate is required for ${medication.name}`,
            cardinalityKey: entry.key,
            dataPointCardinalityKey: key,
          })),
      ),
  },
  {
    name: 'Energy is missing',
    description: 'A defibrillation or cardioversion has an energy setting of at most 360 joules.',
    priority: 1,
    errorType: 'Error',
    dataPoints: [cardiac('Joules', 'patient.cardiacStateList.joules', 'cardiac/SET_JOULES')],
    check: ({patient}, {number}) =>
      rows(patient?.cardiacStateList)
        .filter(({action, joules}) => /^(Defibrillation|Cardioversion)$/.test(action?.name) && (isBlank(joules) || number(joules) > 360))
        .map(({key}) => ({errorMessage: 'Enter an energy setting of at most 360 joules', cardinalityKey: key})),
  },
  {
    name: 'Mass casualty with one patient',
    description: 'A mass casualty incident has more than one patient.',
    priority: 3,
    errorType: 'Warning',
    hideOnUploadPageFlag: true,
    dataPoints: [scene('Total Patients at Scene', 'sceneDescription.numPtsScene', 'sceneDescription/SET_NUM_PTS_SCENE')],
    check: ({patient, sceneDescription}, {number}) => {
      const count = sceneDescription?.numPtsScene;
      // A count that isn't filled in gives no warning; 0 and 1 do, 2 doesn't. Both the mass
      // casualty mark and the count are needed before anything is said.
      const isAlone = patient?.tripInformation?.massCasualty?.id === 1 && !isBlank(count) && number(count) < 2;
      return isAlone ? [{errorMessage: 'A mass casualty incident has more than one patient'}] : [];
    },
  },
  {
    name: 'Tube size is missing',
    description: 'The airway of an intubated patient has the size of the tube.',
    priority: 1,
    errorType: 'Error',
    dataPoints: [intubated('Tube Size', 'prNabc.airEttSize', 'airway/SET_TUBE_SIZE')],
    check: ({prNabc}) =>
      [2, 21].includes(prNabc?.airStatus?.id) && isBlank(prNabc.airEttSize) ? [{errorMessage: 'Enter the size of the tube'}] : [],
  },
  {
    name: 'Cause of the cardiac arrest is missing',
    description: 'Whose heart stood still during the call has a presumed cause for it.',
    priority: 1,
    errorType: 'Error',
    dataPoints: [
      arrest('Cardiac Etiology', 'ccHpiCardiacArrest.etiology', 'ccHpi/SET_ETIOLOGY'),
      arrest('Arrest Present during THIS call', 'ccHpiCardiacArrest.arrestPresent', 'ccHpi/SET_ARREST_PRESENT'),
    ],
    // Inside the check `arrest` is the section of the report and hides the page helper of that
    // name. As in the rule above, the test of the id keeps a missing section from being read.
    check: ({ccHpiCardiacArrest: arrest}) =>
      [2, 3].includes(arrest?.arrestPresent?.id) && !arrest.etiology ? [{errorMessage: 'Enter the presumed cause'}] : [],
  },
  {
    name: "Reason for a representative's signature is missing",
    description: "Who signs for the patient says why the patient can't.",
    ...wrong,
    dataPoints: [
      signatures(
        'Section II Reason Incapable of Signing',
        'signatures.sectionTwoReasonIncapableOfSigning',
        'signatures/SET_SECTION_TWO_REASON_INCAPABLE_OF_SIGNING',
      ),
    ],
    check: ({signatures}) =>
      signatures?.representativeSignature && !signatures.sectionTwoReasonIncapableOfSigning
        ? [{errorMessage: "A representative signs only with the reason why the patient can't"}]
        : [],
  },
  {
    id: 'demo_state_customSignatures/SET_CUSTOM_SIGNATURE_SIGNING_REASON',
    name: 'Reason for signing is missing',
    description: 'Some forms demand a reason for signing.',
    ...wrong,
    triggerOnStateChangeFlag: true,
    dataPoints: [
      customSignatures('Signing Reason', 'prFormsSignature.signingReason', 'customSignatures/SET_CUSTOM_SIGNATURE_SIGNING_REASON'),
    ],
    check: (_, {state}) => {
      // Looks at the state of the store and not at the report, unlike the other checks. The path
      // to the signature has to exist in the state, or this throws.
      const {__textInfoRequired, signingReason, formId, signatureId} =
        state.customFormSignature.customSignatureClientData.prFormsSignatureObj;
      if (__textInfoRequired !== 1 || signingReason) return [];
      // Form and signature ids are joined without a separator to name the signature in question; a
      // change of this form has to match the key that the page uses.
      return [{errorMessage: 'This form demands a reason for signing', dataPointCardinalityKey: `${formId}${signatureId}`}];
    },
  },
  {
    name: 'Gravida missing',
    description: 'A pregnant patient needs Gravida.',
    ...wrong,
    dataPoints: [obstetrics('Gravida', 'additionalAssessment.obstetrics.gravida', 'obstetrics/SET_GRAVIDA')],
    check: ({additionalAssessment}) => {
      const {isPatientPregnant, gravida} = additionalAssessment?.obstetrics ?? {};
      // Any answer that begins with 'Yes' counts as pregnant. Without an answer the chain ends in
      // undefined and nothing is reported; a gravida of 0 is filled in and passes.
      const isMissing = isPatientPregnant?.name.startsWith('Yes') && isBlank(gravida);
      return isMissing ? [{errorMessage: 'Gravida is required for a pregnant patient'}] : [];
    },
  },
  {
    name: 'Foley size missing',
    description: 'The color of a Foley needs its size.',
    ...wrong,
    dataPoints: [drains('Foley', 'additionalAssessment.drainsAndTubes.foley', 'drainsAndTubes/SET_FOLEY')],
    check: ({additionalAssessment}) => {
      const {foleyColor, foley} = additionalAssessment?.drainsAndTubes ?? {};
      // The color shows that there is a Foley, so it alone triggers the rule; with neither color
      // nor size nothing is asked.
      return foleyColor && isBlank(foley) ? [{errorMessage: 'The size of the Foley is required'}] : [];
    },
  },
];

// Both lists are read by readRules in service.ts, which takes the functions as text. Constants of
// this file, such as page helpers, serve to build the rules and don't exist where a check runs.
module.exports = {tools, rules};
