/*
 * Builds, once at load, a lookup from a setter's action type to what service rules need to know of
 * its field: its path in the report, its path in the state, its labels and the page to open.
 * Groups supply the common part of the paths and the setters' names, and the rest is derived by
 * turning a name into camel case. Where the derived path or label is wrong, `places` and `labels`
 * override it. The groups of the entry kinds come from the same list that the date and time checks
 * use, so both name the same setters.
 */
import {callTimes} from '../reference/callTimes';
import {ENTRY_KINDS, type EntryKind} from '../reference/entryKinds';
import type {DataPoint} from './rules';

/** What a service rule knows of a field, and where the state holds it. */
interface FieldRegistryEntry extends DataPoint {
  /**
   * Dotted, like the path in the report, but often different from it: the time of a cardiac entry
   * is `cardiac.time` here and `patient.cardiacStateList.time` in the report.
   */
  readonly stateModelPath: string;
}

/**
 * The fields of a section: where they lie in the report and in the state, and the section of their setters with the setters' names.
 * After a colon stands a field that isn't its setter's name in camel case.
 */
type Group = readonly [navRoute: string, parentLabel: string, report: string, state: string, setters: string];

/**
 * Makes a group from an entry kind. What `inRules` gives goes first; without it the page is the
 * kind's route, the place its list, and the heading the second item of its chooser or else its
 * type. The state path is built on `slice` but the setters on `prefix`, which may differ. DATE and
 * TIME are added for each kind, so they don't belong in `fields`. Where `fields` is empty the
 * string ends in a blank, which is trimmed when the groups are read.
 */
const ofKind = ({type, slice, prefix = slice, list, route, chooser, fields = '', inRules}: EntryKind): Group => [
  inRules?.page ?? route,
  inRules?.label ?? chooser?.[1] ?? type,
  `patient.${inRules?.place ?? list}`,
  slice,
  `${prefix} DATE TIME ${fields}`,
];
const DEMOGRAPHICS = '/tabs/patientDemographics';
/**
 * Several groups open this page; their parent labels, such as Cardio and Neuro, tell them apart.
 */
const ASSESSMENT = '/tabs/initialAssessment';
const BODY = '/tabs/bodyAssessment';
/**
 * Setters that the pickup and the destination have in common. It is inserted between other names,
 * so it must not begin or end with a blank. LOCATION of the destination still gets a report path
 * of its own from `places`.
 */
const ADDRESS = 'LOCATION ADDRESS APT_SUITE_ROOM MILE_POST_MAJOR_ROADWAY CROSS_STREET_DIRECTIONS CITY ZIP CENSUS_TRACT';
/**
 * One word used as route, as section of the setters and within both paths: AGE lies at
 * `billing.relationshipsAndGuarantors.relationshipsAndGuarantorsList.age` in the report. Changing
 * it changes them all at once.
 */
const GUARANTORS = 'relationshipsAndGuarantors';

// biome-ignore format: a line a group
const groups: readonly Group[] = [
  [DEMOGRAPHICS, 'Patient Demographics', 'patient.patientDemographics', 'patientDemographics', 'patientDemographics FIRST_NAME MIDDLE_INITIAL LAST_NAME DOB AGE SSN WEIGHT HEIGHT DRIVERS_LICENSE_NUMBER ADDRESS_1 ADDRESS_2 ZIP_CODE CITY PATIENT_ID PATIENT_RUN_ID:patientRunID PHYSICIAN_FIRSTNAME PHYSICIAN_MIDDLENAME PHYSICIAN_LASTNAME'],
  [DEMOGRAPHICS, 'Patient Demographics', 'patient.patientDemographics', 'patientDemographics', 'options PHONE EMAIL'],
  ...ENTRY_KINDS.map(ofKind),
  ['/tabs/pickupAddress', 'Pickup', 'patient.pickupAddress', 'pickupAddress', `pickupAddress ${ADDRESS} REFERRING_MD:referringMD REFERRING_MD_OTHER REFERRING_RN:referringRN REFERRING_USNG:referringUSNG RFT:RFT`],
  ['/tabs/times', 'Times', 'times', 'times', `times ${callTimes.map(({type, stem}) => `${type}_DATE:${stem}Date ${type}_TIME:${stem}Time`).join(' ')}`],
  ['/tabs/destinationAddress', 'Destination', 'disposition.destination', 'disposition.destination', `destinationAddress ${ADDRESS} RECEIVING_RN RECEIVING_MD RECEIVING_USNG COMMENT`],
  [`/tabs/${GUARANTORS}`, 'Relationships and Guarantors', `billing.${GUARANTORS}.${GUARANTORS}List`, `${GUARANTORS}.${GUARANTORS}Data`, `${GUARANTORS} FIRST_NAME MIDDLE_INITIAL LAST_NAME DOB AGE SSN DRIVERS_LICENSE`],
  ['/tabs/pcsInformation', 'PCS Information', 'billing.pcsInformation', 'pcsInformation', 'pcsInformation LASTNAME:lastName FIRSTNAME:firstName MILESTOHOSP:milesToHosp PCSSIGNEDTIME:pcsSignedTime PCSSIGNEDDATE:pcsSignedDate'],
  ['/tabs/tripInformation', 'Trip Information', 'patient.tripInformation', 'tripInformation', 'tripInformation DISPATCH_ID:dispatchID DISPATCH_LOCATION'],
  ['/signatures', 'Signatures', 'signatures', 'signatures', 'signatures SECTION_TWO_REASON_INCAPABLE_OF_SIGNING SECTION_THREE_REASON_INCAPABLE_OF_SIGNING'],
  ['/tabs/sceneDescription', 'Scene Description', 'sceneDescription', 'sceneDescription', 'sceneDescription SCENE_DESCRIPTION NUM_PTS_SCENE LAWNUM FIRENUM BELONGINGS STRETCHER_PURPOSE_DESCR'],
  [ASSESSMENT, 'Cardio', 'prPm', 'cardio.prPm', 'cardio CVTEMP PMMODE:pmMode MA RATE'],
  [ASSESSMENT, 'Neuro', 'prNabc', 'motorSensoryAssessment', 'motorSensoryAssessment MOTORCOMMENTS:motorComments HEADSENSORY:headSensory'],
  [ASSESSMENT, 'Neuro', 'prNabc', 'pupils', 'pupils HEADREACTIVE:headReactive'],
  [ASSESSMENT, 'Initial Assessment Airway', 'prNabc', 'initialAssessmentAirway.prNabc', 'airway TUBE_SIZE:airEttSize DEPTH:airEttLips'],
  [ASSESSMENT, 'Neuro', 'prAssess', 'wasPatientImmobilized', 'wasPatientImmobilized COLLAR:immCollar CID:immCid LBB:immLbb KED:immKed MAST:immMast'],
  [ASSESSMENT, 'Respiratory', 'prNabc', 'respiratory', 'Respiratory O2:cvO2'],
  [DEMOGRAPHICS, 'Employer', 'patient.patientDemographics.employer', 'employer', 'employer PRIMARY_BUSINESS ADDRESS1 ADDRESS2 ZIPCODE:zipCode CITY PHONENUMBER:phoneNumber'],
  ['/tabs/patientImmunizations', 'Immunizations', '', '', 'patientImmunizations PATIENT_IMMUNIZATIONS_INCOMPLETE_REASON'],
  [BODY, 'Drains and Tubes', 'additionalAssessment.drainsAndTubes', 'drainsAndTubes', 'drainsAndTubes NG_TUBE OG_TUBE CHEST_TUBE_L CHEST_TUBE_R FOLEY PEG_TUBE VENTRICULOSTOMY COMMENTS_OTHER'],
  [BODY, 'Obstetrics', 'additionalAssessment.obstetrics', 'obstetrics', 'obstetrics GRAVIDA PARA DILATION PRESENTING_PART COMMENTS'],
  ['/tabs/ccHpi', 'Diagnosis', 'diagnosis', 'diagnosis', 'diagnosis WORKING_DIAGNOSIS'],
  ['/tabs/authorizationInformation', 'Authorization Information', 'billing.authorizationInformation', 'authorizationInformation', 'authorizationInformation TRANSPORTAUTHORIZATIONCODE:transportAuthorizationCode JUSTIFICATIONFORTRANSFER:justificationForTransfer'],
  ['/tabs/patientNarrative', 'Narrative', 'patient.narrative', 'narrative', 'narrative NARRATIVE_TEXT'],
  ['/tabs/patientMedications', 'Patient Medications', 'patient.patientMedications.patientMedicationsList', 'patientMedications.patientMedicationsList', 'patientMedications NAME DOSE'],
  ['/tabs/insuranceInformation', 'Insurance Information', 'billing.insuranceInformation.insuranceInformationList', 'insuranceInformation.insuranceInformationData', 'insuranceInformation INSURANCE_CARRIER GROUP_NAME GROUP_NUMBER POLICY'],
  ['/signatures', 'Custom Signatures', 'prFormsSignature', 'customFormSignature.customSignatureClientData.prFormsSignatureObj', 'customSignatures CUSTOM_SIGNATURE_SIGNATORY_NAME:signatoryName CUSTOM_SIGNATURE_SIGNING_REASON:signingReason CUSTOM_SIGNATURE_SIGNATORY_RELATION:signatoryRelation CUSTOM_SIGNATURE_SIGNATORY_PHONE:signatoryPhone'],
];

/** Fields that lie elsewhere than their section: in the report, and in the state where that differs too. */
const places: Readonly<Record<string, readonly [report: string, state?: string]>> = {
  'patientImmunizations/SET_PATIENT_IMMUNIZATIONS_INCOMPLETE_REASON': [
    'patient.patientImmunizations.immunizations.immunizationsIncompleteReason',
    'patientImmunizations.immunizationsIncompleteReason',
  ],
  'drainsAndTubes/SET_COMMENTS_OTHER': ['additionalAssessment.drainsAndTubes.comments', 'drainsAndTubes.comments'],
  'addMedicationAdministered/SET_COMMENTS': ['patient.medicationAdministeredStateList.comments'],
  'addMedicationAdministered/SET_DATE': ['patient.medicationAdministeredStateList.date'],
  'addMedicationAdministered/SET_TIME': ['patient.medicationAdministeredStateList.time'],
  'destinationAddress/SET_LOCATION': ['disposition.destination.name'],
  'destinationAddress/SET_RECEIVING_RN': ['disposition.receivingNurse'],
  'destinationAddress/SET_RECEIVING_MD': ['disposition.receivingMdText'],
  'destinationAddress/SET_RECEIVING_USNG': ['disposition.destination.usng'],
  'destinationAddress/SET_COMMENT': ['disposition.comment'],
  'intubation/SET_DECISION_TO_MANAGE_DATE': ['patient.intubationStateList.decisiontoManageDate'],
  'intubation/SET_DECISION_TO_MANAGE_TIME': ['patient.intubationStateList.decisiontoManageTime'],
  'employer/SET_PHONENUMBER': ['patient.patientDemographics.employer.phoneNumber', 'employer.phonenumber'],
  'patientDemographics/SET_DOB': ['patient.patientDemographics.dOB'],
  'patientDemographics/SET_SSN': ['patient.patientDemographics.sSN'],
  'patientDemographics/SET_DRIVERS_LICENSE_NUMBER': ['patient.patientDemographics.driversLicense'],
  'patientDemographics/SET_PATIENT_ID': ['patient.patientDemographics.servicePtID', 'patientDemographics.servicePtID'],
  'options/SET_PHONE': ['patient.patientDemographics.phoneDetails.number', 'patientDemographics.phoneDetails.number'],
  'options/SET_EMAIL': ['patient.patientDemographics.emailDetails.address', 'patientDemographics.emailDetails.address'],
  ...Object.fromEntries(
    ['First', 'Middle', 'Last'].map(part => [
      `patientDemographics/SET_PHYSICIAN_${part.toUpperCase()}NAME`,
      [
        `patient.patientDemographics.physicianDataList.physician${part}Name`,
        `patientDemographics.physicianData.physician${part}Name`,
      ] as const,
    ]),
  ),
  'patientMedications/SET_NAME': [
    'patient.patientMedications.patientMedicationsList.name.name',
    'patientMedications.patientMedicationsList.name.name',
  ],
  'pnMedication/SET_MEDDOSE': ['patient.patientVitals_pertNegMeds.pertNegMeds.medDose'],
  'cardio/SET_CVTEMP': ['prNabc.cvTemp', 'initialAssessmentCardio.prNabc.cvTemp'],
};

/** What rules call a field, where that isn't the words of its name. Its page shows the label of its row. */
const labels: Readonly<Record<string, string>> = {
  ngTube: 'NG Tube',
  ogTube: 'OG Tube',
  pegTube: 'PEG Tube',
  commentsOther: 'Comments',
  medDose: 'Dose',
  receivingRn: 'Receiving RN',
  receivingMd: 'Receiving MD',
  receivingUsng: 'Receiving USNG',
  referringMD: 'Requester',
  referringMdOther: 'Referring MD',
  zip: 'ZIP',
  zipCode: 'ZIP',
  aptSuiteRoom: 'Apt./Suite/Room',
  milePostMajorRoadway: 'Mile Post/Major Roadway',
  crossStreetDirections: 'Cross Street/Directions',
  address1: 'Address 1',
  address2: 'Address 2',
  dob: 'DOB',
  ssn: 'SSN',
  patientId: 'Patient ID',
  driversLicenseNumber: 'Drivers License #',
  phone: 'Phone Number',
  email: 'Email Address',
  physicianFirstname: 'Physician First Name',
  physicianMiddlename: 'Physician Middle Name',
  physicianLastname: 'Physician Last Name',
  milesToHosp: 'Miles To Hosp.',
  pcsSignedTime: 'PCS Signed Time',
  pcsSignedDate: 'PCS Signed Date',
  spo2: 'SpO2',
  spCO: 'SpCO',
  spMet: 'SpMet',
  etCO2: 'EtCO2',
  mapVital: 'MAP',
  fiO2: 'FiO2',
  pEEP: 'PEEP',
  iNO: 'iNO',
  eTCuffPressureMeasurement: 'ET Cuff Pressure Measurement',
  contractionsFreq: 'Contractions Frequency',
  contractionsDur: 'Contractions Duration',
  decisionToManageDate: 'Decision to Manage Date',
  decisionToManageTime: 'Decision to Manage Time',
  transferCareEMSTime: 'Transfer Care - EMS',
  transferCareEMSDate: 'Transfer Care - EMS Date',
  numPtsScene: 'Total Patients at Scene',
  lawnum: 'Law Enforcement#',
  firenum: 'Fire Incident#',
  stretcherPurposeDescr: 'Stretcher Purpose',
  belongings: 'Patient belongings',
  narrativeText: 'Treatment assessment and COC details',
  patientImmunizationsIncompleteReason: 'Incomplete Reason',
  sectionTwoReasonIncapableOfSigning: 'Section II Reason Incapable of Signing',
  sectionThreeReasonIncapableOfSigning: 'Section III Reason Incapable of Signing',
  cvtemp: 'CV Temp',
  pmMode: 'Pacemaker Mode',
  headSensory: 'Sensory Comments',
  headReactive: 'Pupils Comments',
  immCollar: 'Collar',
  immCid: 'CID',
  immLbb: 'LBB',
  immKed: 'KED',
  immMast: 'Mast',
  airEttSize: 'Tube Size',
  airEttLips: 'Depth',
  cvO2: 'O2',
};

/**
 * APT_SUITE_ROOM becomes `aptSuiteRoom`, and ADDRESS_1 becomes `address1`, as a digit has no
 * capital. Capitals can't survive: PATIENT_RUN_ID would give `patientRunId`, so its group spells
 * out `patientRunID` after a colon.
 */
const camel = (name: string) => name.toLowerCase().replace(/_(.)/g, (_, letter: string) => letter.toUpperCase());
/**
 * Puts a blank where a small letter or a digit meets a capital: `patientRunID` becomes 'Patient
 * Run ID'. A run of capitals stays together, and nothing parts a letter from a digit after it, so
 * `address1` would read 'Address1' without its entry in `labels`.
 */
const words = (field: string) => field.charAt(0).toUpperCase() + field.slice(1).replace(/([a-z\d])([A-Z])/g, '$1 $2');

/**
 * Keyed by the full type, so groups may share a section and still put its fields in different
 * places, as the airway's tube size shows. If two groups name the same setter, the later one
 * replaces the whole entry.
 */
const bySetter: ReadonlyMap<string, FieldRegistryEntry> = new Map(
  groups.flatMap(([navRoute, parentLabel, report, state, setters]) => {
    // Without the trim, a kind that has no further fields would leave an empty name at the end and
    // register a field under `section/SET_`.
    const [section, ...named] = setters.trim().split(' ');
    return named.map(setter => {
      // The second default reads the first result, so the order matters. MA gives the field `ma`,
      // while PMMODE:pmMode keeps the spelling after the colon.
      const [name = '', field = camel(name)] = setter.split(':');
      // Built from the setter's name, never from the field after the colon, so that it equals the
      // key in the table of checks.
      const reduxAction = `${section}/SET_${name}`;
      // Only the paths go down to the name; `field` stays 'city', so the label is still 'City'.
      const inner = field === 'city' ? 'city.name' : field;
      // An override is a complete path: neither the group's base nor `city.name` is added to it.
      // With a report path alone the state path is still derived, so the destination's LOCATION
      // lies at `disposition.destination.name` in the report and
      // `disposition.destination.location` in the state. The immunizations group has empty bases
      // and depends on both overrides; derived paths would start with a dot.
      const [dataModelPath = `${report}.${inner}`, stateModelPath = `${state}.${inner}`] = places[reduxAction] ?? [];
      // Labels go by field, not by setter, so the same field name reads the same in every group. A
      // new spelling after a colon therefore needs its key in `labels` changed too.
      return [reduxAction, {dataModelPath, stateModelPath, reduxAction, label: labels[field] ?? words(field), parentLabel, navRoute}];
    });
  }),
);
/**
 * Follows the order of the groups, with each setter once.
 */
export const registeredSetters: readonly string[] = [...bySetter.keys()];
/** The field that a setter sets, by the setter's type. */
export const registeredField = (setter: string): FieldRegistryEntry | undefined => bySetter.get(setter);
