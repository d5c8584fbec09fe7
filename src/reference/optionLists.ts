/*
 * Describes, as data, where the lists behind the pickers come from and which action carries them
 * into the state. `optionLists` and `sectionLists` map a group and a list to a row: a document, a
 * loader, an action name and a shape. A shape takes the raw rows of its document, may read a
 * second document, and returns the list in the form that the state holds. `listActions` turns such
 * a table round into one entry an action, joins the lists that share it, and throws when two
 * loaders claim the same action.
 */
import {currentYear} from '../platform/dateTime';
import {moveItemToEnd, sortByName} from '../platform/lists';
import {recordsOf} from '../platform/records';
import {BODY_PARTS, examNameAt} from './examLocations';
import type {Options, PicklistOption} from './picklistOption';
import {customForms, withSections} from './signatureForms';

/** The answers of a stroke scale to one of its questions. */
export interface StrokeQuestionGroup {
  readonly question: string;
  /**
   * Whole score rows in document order, not just id and name, so `scaleId` and `oracleName` can
   * still be read from them.
   */
  readonly options: Options;
}
/** A question of the scale that the initial assessment is scored by. */
export interface CustomStrokeScaleQuestion {
  readonly question: string;
  readonly quesId: string;
  readonly answerOptions: Options;
}
/**
 * `byLabCategory` casts the rows of the labs document to this without a check at run time, so code
 * that reads the optional fields has to allow for their absence.
 */
export interface LabsMetadataItem extends PicklistOption {
  /** Names the lab's field in stored entries. */
  readonly columnName?: string;
  /**
   * After `byLabCategory` this is plain text with a caret for superscripts, or undefined where the
   * document had null or nothing.
   */
  readonly defaultUnits?: string | null;
  readonly category?: string;
}
export interface LabsCategory {
  readonly category: string;
  /**
   * Keeps the order of the document within the category. These are the copies with rewritten
   * units, not the document's own rows.
   */
  readonly labsMetadata: readonly LabsMetadataItem[];
}
/** The counties of one state; `state` is its id as text. */
export interface StateCounties {
  readonly state: string;
  readonly counties: Options;
}
/** Makes the list of the document's rows; `read` gives those of another document. Nothing leaves the list as it is. */
type Shape = (rows: Options, read: (document: string) => Options) => readonly object[] | undefined;

/**
 * Where a list comes from: the reference document (of several the first that has rows), the loader that a failure names,
 * the action that carries the list when that isn't SET_<LIST>, and its shape.
 * Without a document a worker fills the list: a text names the action, which may also carry the rows of a list that has one.
 */
type ListRow = string | readonly [] | readonly [document: string, loader: string, action?: string, shape?: Shape];

/**
 * Ignores the document and numbers the given names from 0, so fixed('mm', 'cm', 'fr') gives mm the
 * id 0, cm 1 and fr 2. The position is the id: in `rtsRespRateOptions` '> 29' has 3 and '10-29'
 * has 4, and sorting the arguments by size would swap the two. A new name belongs at the end, or
 * the ids of those after it shift.
 */
const fixed =
  (...names: string[]): Shape =>
  () =>
    names.map((name, id) => ({id, name}));
/** This year first. */
export const years = (): Options =>
  Array.from({length: currentYear() - 1899}, (_, n) => currentYear() - n).map(id => ({id, name: String(id)}));
/**
 * Builds a shape that hands the rows and the id to `moveItemToEnd`. The id belongs to one
 * document: 110 goes with the dispatch factors, 365 with the turnaround factors and 20 with
 * `factorsOptions`, so the number has to be checked when such a shape is used for another row of
 * the table.
 */
const last =
  (id: number): Shape =>
  rows =>
    moveItemToEnd(rows, id);
/**
 * Appends one row to a copy of the document's rows, so it is there even when the document gave
 * none. Nothing checks whether the id is taken: 20 for the response, scene and transport factors,
 * and 6 with the name 'Other Provider' for who immobilized the patient, have to be free in their
 * documents. `prDispoInstructionsOptions` passes null, so code that looks up its 'Other' by id
 * must allow for null.
 */
const andOther =
  (id: number | null, name = 'Other'): Shape =>
  rows => [...rows, {id, name}];
/**
 * Puts a row with id 0 ahead of the relationships, so that none can be chosen as an answer of its
 * own. An empty document still yields this one row. The id is falsy: test for null, not for truth,
 * to tell 'None' from no answer.
 */
const noneFirst: Shape = rows => [{id: 0, name: 'None'}, ...rows];
/**
 * `toReversed` returns a new array, where `reverse` would turn the rows round in place and change
 * them for whoever else holds that array. Nothing is sorted: the ventilator actions come out in
 * the opposite order of their document.
 */
const reversed: Shape = rows => rows.toReversed();
/** Reports hold the actions of these procedures as texts without blanks and slashes. */
const textIds: Shape = rows =>
  rows.map(row => ({...row, id: (row.id ?? null) === null ? undefined : String(row.id).replaceAll(' - ', '-').replaceAll('/', '_')}));
/**
 * Puts the care level before the name, so that sorting by name also groups the condition codes by
 * level: 'Fall' with level 'BLS' becomes 'BLS - Fall', and a code without a level keeps its bare
 * name. Just `id` and `name` survive, so another field of the document would have to be added
 * here. No rows give undefined, which leaves the list untouched, where an empty array would
 * replace it.
 */
const withCareLevel: Shape = rows =>
  rows.length ? sortByName(rows.map(({id, name, careLevel}) => ({id, name: careLevel ? `${careLevel} - ${name}` : name}))) : undefined;
/**
 * Leaves out the row with id 0, which `allMonitors` puts first; both work on the same document.
 * The comparison is strict, so a row whose id is the text '0' would stay.
 */
const ownMonitors: Shape = rows => sortByName(rows).filter(({id}) => id !== 0);
/**
 * Ids 3, 0 and 1 named C, X and A come out as 0, 1, 3: the row with id 0 leads whatever its name,
 * and the rest follow sorted by name. Without such a row the list is the same as that of
 * `ownMonitors`.
 */
const allMonitors: Shape = rows => [...rows.filter(({id}) => id === 0), ...sortByName(rows).filter(({id}) => id !== 0)];
/**
 * Flags the scales that have score rows by setting `dataAttribute1`, which replaces whatever the
 * document had in that field. When `read` gives no score rows, the scales are all flagged false
 * and the list is still returned, sorted by name.
 */
const markScored: Shape = (scales, read) => {
  const scored = new Set(read('tb_stroke_scale_score').map(({scaleId}) => scaleId));
  // The test for a truthy id is there for scales without one: score rows without a `scaleId` put
  // undefined in the set, and it would otherwise match. With scores for 9 and 18, a scale with id
  // 9 gets true and one with id 4 false. Membership compares types too, so the text '9' isn't the
  // number 9.
  return sortByName(scales.map(scale => ({...scale, dataAttribute1: Boolean(scale.id) && scored.has(scale.id)})));
};
/** A question's answers are chosen by their score, so it stands before the name. */
const questionsOf =
  (scaleId: number): Shape =>
  rows => {
    // Collects the distinct questions of the wanted scale. A set keeps the order of insertion, so
    // they stand in the order in which the document first names them. Rows without an `oracleName`
    // are passed over, since they have no question to stand under; the cast is needed because the
    // filter doesn't narrow the type of that field.
    const questions = new Set(rows.filter(row => row.scaleId === scaleId && row.oracleName).map(row => row.oracleName as string));
    // Returns a copy, because `strokeScaleScoreOptions` takes the rows of the same document
    // without a shape, and a prefix written in place could show up there or be added twice. Id 2
    // named 'Partial' reads '2:Partial'; `id` stays beside it, so the score needn't be parsed out
    // of the text.
    const answer = (row: PicklistOption) => ({...row, name: `${row.id}:${row.name}`});
    // A scale without rows gives an empty array and not undefined, so the action carries an empty
    // list instead of leaving the former one in place.
    return [...questions].map(
      (question): StrokeQuestionGroup => ({question, options: rows.filter(row => row.oracleName === question).map(answer)}),
    );
  };

/** Units come with their superscripts as HTML. */
const byLabCategory: Shape = rows => {
  // Turns superscript tags into a caret, so that ten with a superscript 3 reads '10^3'. The
  // pattern is global, so several in one unit are rewritten; it wants at least one character and
  // no other tag between the opening and the closing one, and text that doesn't fit stays as it
  // is. Null units come out as undefined through the optional call.
  const labs = (rows as readonly LabsMetadataItem[]).map(lab => ({
    ...lab,
    defaultUnits: lab.defaultUnits?.replace(/<sup>([^<]+)<\/sup>/g, '^$1'),
  }));
  // Headings in the order in which the labs first name them. 'Page 8' is dropped here, and its
  // labs with it, since the next step gathers labs just for the headings that remain.
  const categories = [...new Set(labs.map(({category}) => category ?? ''))].filter(category => category !== 'Page 8');
  // Replaces a missing category by the empty text just as the headings were collected; if the two
  // differed, labs without a category would get a heading but no entries. The categories Blood,
  // Page 8, none and Blood give two groups: Blood with two labs and the empty heading with one.
  return categories.map((category): LabsCategory => ({category, labsMetadata: labs.filter(lab => (lab.category ?? '') === category)}));
};

/** These are documented as operations, where the crew finds them all on one page. */
const OPERATIONS_PAGES = [
  'Baby Pod',
  'Environmental Controls',
  'Hearing Precautions',
  'Joint Commission Time Out',
  'Patient Loaded - Cold',
  'Patient Loaded - Hot',
  'Patient Personal Protective Equipment',
  'PediMate',
  'Pediatric Safety Restraint Device',
  'Pediatric Stretcher/Chair',
  'Safety Brief',
  'Safety Restraints',
  'Seizure Precautions',
  'Stretcher/Chair - Moving To',
];
/**
 * Filters by the exact name, case and blanks included: 'Safety Brief' goes, 'Safety brief' would
 * stay, and so would a page renamed in the reference document until the list above is changed too.
 * A row without a name is kept, for the empty text that replaces it isn't among the pages.
 */
const withoutOperations: Shape = rows => sortByName(rows.filter(({name}) => !OPERATIONS_PAGES.includes(name ?? '')));

/** A procedure that may not have been done, with the reasons that NEMSIS knows for it. */
export interface PnProcedureOption {
  /**
   * Converted from the id in the document, where it may be a text: '12' becomes 12.
   */
  readonly id: number;
  readonly name: string | null;
  /**
   * The reasons aren't filtered by procedure: all procedures hold the same array, so it must not
   * be changed in place.
   */
  readonly options: Options;
}
export interface PnProcedureOptionCategory {
  readonly category: string;
  /**
   * Holds at least one procedure, because a heading comes into being with its first one.
   */
  readonly categoryOptions: readonly PnProcedureOption[];
}
/** By category in the order in which these are first met. Without reasons nothing could be chosen. */
const withReasons: Shape = (rows, read): readonly PnProcedureOptionCategory[] | undefined => {
  // The reasons stand in a document of their own and are attached whole to the procedures. The
  // list thus depends on two documents and has to be made again when the reasons arrive after the
  // procedures.
  const options = read('tb_nemsis3_negatives_proc-reasons');
  // A Map gives its headings back in the order of insertion, and setting a known heading again
  // keeps its place. A plain object would move headings that look like whole numbers to the front.
  const procedures = new Map<string, PnProcedureOption[]>();
  // The categories Airway, Critical Care, none and Airway end as two headings: Airway with two
  // procedures and Miscellaneous with one.
  for (const {id, name, category} of rows) {
    // Null and a missing category share one heading; an empty text isn't caught by `??` and would
    // make a blank heading of its own.
    const heading = String(category ?? 'Miscellaneous');
    // Procedures of 'Critical Care' are left out altogether. For the others the array of the
    // heading is replaced by a longer copy, which starts from an empty one at the first procedure.
    if (heading !== 'Critical Care') procedures.set(heading, [...(procedures.get(heading) ?? []), {id: Number(id), name, options}]);
  }
  // The check is on the reasons, not on the procedures: reasons without procedures give an empty
  // list, while procedures without reasons give undefined, and the list then stays what it was.
  return options.length ? [...procedures].map(([category, categoryOptions]) => ({category, categoryOptions})) : undefined;
};

/**
 * Four lists draw on this document: all signers, and those of sections one, two and three. They
 * name the same loader but different actions, as two loaders under one action make `listActions`
 * throw.
 */
const SIGNERS = 'tb_prform_standard_sigtype';
/**
 * Gives the signers of one section. The rows have to go through `withSections` first, for the
 * filter reads the `section` found on its results. The comparison is strict, so the section has to
 * be a number on both sides. Signers of a section other than 1, 2 and 3 would appear just in
 * `signatureTypeOptions`, which isn't filtered.
 */
const signersOf =
  (number: number): Shape =>
  rows =>
    withSections(rows).filter(({section}) => section === number);
/** The findings that the body survey offers for one location. */
export interface ExamValues {
  /**
   * Decides the group through `examNameAt`: 6 is 'Heart', 10 is 'General Extremities', and a
   * number without an entry there, such as 7, falls to 'Body Parts'. 'Mental' and 'Neuro' have
   * entries too, but their lists come from documents of their own.
   */
  readonly locationId: number;
  /**
   * Goes through `recordsOf` before use. The shape then copies the findings of the matching
   * locations into one flat list and adds `__examName` to them; the location id isn't added, so
   * the group can be told from a finding but not the place.
   */
  readonly options: Options;
}
/** The findings of one group of exams; each says which one it is. */
const examOptionsOfType =
  (examName: string): Shape =>
  rows =>
    (rows as readonly unknown[] as readonly ExamValues[])
      .filter(({locationId}) => examNameAt(locationId) === examName)
      .flatMap(({options}) => recordsOf(options).map(option => ({...option, __examName: examName})));
/**
 * The first two elements of the four rows that split one document by exam group: body parts,
 * general extremities, skin and heart. `as const` keeps it a pair; the spread of an ordinary array
 * of texts would no longer fit the `ListRow` tuple. Action and shape follow after the spread, in
 * that order, because `listActions` reads a row by position.
 */
const EXAM_VALUES = ['tb_get_exam_values', 'setSelectedExamOptions'] as const;

/** The lists that pickers offer, by the section that they serve, as the state holds them. */
export const optionLists = {
  intubationOptions: {
    assessedByOptions: [],
    methodOptions: ['tb_prprocedure_action', 'setMethodOptions', 'SET_METHOD_OPTIONS', textIds],
    securedViaOptions: ['tb_prtube_secured_via', 'setSecuredViaOptions'],
    verifiedByOptions: ['tb_nemsis3_airway_personnel', 'setVerifiedByOptions'],
    mallampatiOptions: ['tb_prmallampati', 'setMallampatiOptions'],
    cuffFillOptions: ['tb_prcuff_fill', 'setCuffFillOptions'],
    sellickManeuverOptions: ['tb_sellick-maneuver-custom', 'setSellickManeuverOptions'],
    laryngoscopeBladeOptions: ['tb_prlaryngoscope_blade', 'setLaryngoscopeBladeOptions'],
    indicationsOptions: ['tb_nemsis3_airway_indicator', 'setIndicationsOptions'],
    airwayComplicationsOptions: ['tb_nemsis3_airway_comp', 'setAirwayComplicationsOptions'],
    procedureComplicationsOptions: [],
    responseOptions: [],
    authorizationOptions: ['tb_prprocedure_auth', 'getAuthorizationOptions'],
    distanceUnitOptions: ['tb_intubation_dist_secured', 'setDistanceUnitOptions'],
    verificationViaOptions: ['tb_pret_verify_v3', 'setVerificationViaOptions', 'SET_VERIFICATION_VIA_OPTIONS', sortByName],
    rSIProtocolOptions: ['tb_rsiprotocol-custom', 'setRSIProtocolOptions', 'SET_RSI_PROTOCOL_OPTIONS'],
    laryngoscopicGradeOptions: ['tb_prlaryngoscope_grade', 'setLaryngoscopicGradeOptions'],
    styletUsedOptions: ['tb_prstylet_used', 'setStyletUsedOptions'],
  },
  patientMedicalHistoryOptions: {
    medicalHistoryOptions: ['medical_history_basic_button_wall', 'setMedicalHistoryOptions', 'SET_PATIENT_MEDICAL_HISTORY'],
    medicalHistoryOptionsFullList: ['medical_history_basic_full_list', 'setMedicalFullHistoryOptions', 'SET_FULL_PATIENT_MEDICAL_HISTORY'],
    chunkedPatientMedicalHistoryOptions: 'SET_CHUNKED_PATIENT_MEDICAL_HISTORY',
    transformedChunkedPatientMedicalHistoryOptions: 'SET_TRANSFORMED_CHUNKED_PATIENT_MEDICAL_HISTORY',
    selectedMedicalHistoryOptions: [],
    medicalHistoryIcdNemsisBasicOptions: [
      'medical_history_icd_nemsis_basic_button_wall',
      'setMedicalHistoryIcdNemsisBasicOptions',
      'SET_PATIENT_MEDICAL_HISTORY_ICD_NEMSIS_BASIC',
    ],
    medicalHistoryIcdNemsisBasicOptionsFullList: [
      'medical_history_icd_nemsis_basic_full_list',
      'setMedicalHistoryFullIcdNemsisBasicOptions',
      'SET_FULL_PATIENT_MEDICAL_HISTORY_ICD_NEMSIS_BASIC',
    ],
    obtainedFromOptions: ['tb_pmhx_from', 'setObtainedFromOptions'],
    emergencyInfoFormOptions: ['tb_emergency-info-custom', 'setEmergencyInfoFormOptions'],
  },
  patientMedicationsOptions: {
    doseUnitsOptions: 'SET_DOSE_UNIT_OPTIONS',
    routeOptions: ['tb_nhtsa_medroute', 'getRoute'],
    frequencyOptions: ['tb_nemsis3_med_frequency', 'getFrequencyOptions'],
    medicationsOptions: ['tb_pl_meds', 'getPatientMedicationsOptions', 'SET_MEDICATIONS_OPTIONS', sortByName],
    medicationsCommonOptions: ['tb_medication-common-custom', 'setMedicationsCommon', 'SET_COMMON_MEDICATIONS_OPTIONS'],
  },
  cardiacOptions: {
    actionOptions: ['cardiacaction_tb_prprocedure_action', 'setActionOptions', 'SET_ACTION_OPTIONS', textIds],
    leadChangeOptions: ['tb_nhtsa_ecglead', 'setLeadChangeOptions'],
    defibTypeOptions: ['tb_cardiac_defib_type', 'setDefibTypeOptions'],
    typeOptions: ['tb_cardiac_phase_type', 'setTypeOptions'],
    pacingModeOptions: ['tb_cardiac_pace_mode', 'setPacingModeOptions'],
    compressionRateOptions: ['tb_cardiac_mechcpr_rate', 'setCompressionRateOptions'],
    locationOptions: ['tb_cardiac_defib_pad_loc', 'setLocationOptions'],
    mechanicalCprTypeOptions: ['tb_prmechanical_cpr', 'setMechanicalCprTypeOptions', 'SET_MECHANICAL_CPR_TYPE'],
  },
  imagingUltrasoundOptions: {
    typeOptions: ['v_primageultratype', 'setImageUltrasoundTypeOptions', 'SET_IMAGING_ULTRASOUND_TYPE_OPTIONS'],
    imagingUltrasoundLocationOptions: ['v_primageultraloc', 'setImageUltrasoundLocationOptions'],
    findingsOptions: ['v_primageultrafind', 'setImageUltrasoundFindingsOptions', 'SET_IMAGING_ULTRASOUND_FINDINGS_OPTIONS'],
  },
  vitalOptions: {
    bloodPressureMethodOptions: ['tb_nhtsa_bpmethod', 'getBpMethods'],
    heartRateMethodOptions: ['tb_nemsis3_hrmethod', 'getHrMethods', 'SET_HEART_RATE_METHODS_OPTIONS'],
    ecgTypeOptions: ['tb_nemsis3_ecgtype', 'getEcgTypeOptions'],
    ecgTypeMethodOptions: ['tb_nemsis3_ecgmethod', 'getEcgTypeMethodOptions'],
    regularityOptions: ['tb_nhtsa_pulserhy', 'getRegularityOptions'],
    rhythmOptions: ['tb_prrhythm', 'getRhythmOptions'],
    temperatureMethodOptions: ['tb_temp_method', 'getTempMethod', 'SET_TEMPERATURE_METHOD_OPTIONS', sortByName],
    etco2TypeOptions: ['tb_etco2_type', 'getEtco2'],
    assessedByOptions: 'SET_VITALS_ASSESSED_BY_OPTIONS',
    neuroLocOptions: ['tb_prneuro_loc', 'getNeuroLoc', 'SET_NEUROLOC_OPTIONS'],
    strokeScaleOptions: ['tb_stroke_scale', 'getStrokeScaleAndScore', 'SET_STROKE_SCALE_OPTIONS', markScored],
    strokeScaleScoreOptions: ['tb_stroke_scale_score', 'getStrokeScaleAndScore'],
    respirationRateEffortOptions: ['tb_nhtsa_respeffort', 'getRespirationRateEffort'],
    painScaleOptions: ['tb_painscale', 'getPainScale'],
    eyeOpeningResponseOptions: ['tb_prgcs_adult_v2-eye', 'getEyeOpeningResponseOptions'],
    verbalResponseOptions: ['tb_prgcs_adult_v2-verbal', 'getVerbalResponseOptions'],
    motorResponseOptions: ['tb_prgcs_adult_v2-motor', 'getMotorResponseOptions'],
    protocolOptions: ['v_protocol_method', 'getProtocolOptions'],
    raceStrokeScaleQuestionAnswers: [
      'tb_stroke_scale_score',
      'getStrokeScaleAndScore',
      'SET_RACE_STROKE_SCALE_QUESTION_ANSWERS',
      questionsOf(18),
    ],
    nihPositiveStrokeScaleQuestionAnswers: [
      'tb_stroke_scale_score',
      'getStrokeScaleAndScore',
      'SET_NIH_POSITIVE_STROKE_SCALE_QUESTION_ANSWERS',
      questionsOf(9),
    ],
  },
  addMedicationAdministeredOptions: {
    doseUnitOptions: ['tb_nhtsa_doseunit', 'getDoseUnits'],
    rateUnitOptions: ['tb_meds_rateunit', 'getRateUnitOptions'],
    routeOptions: ['tb_meds_routes', 'getRoute', 'SET_MEDICATION_ADMINISTERED_ROUTE_OPTIONS'],
    responseOptions: ['tb_nhtsa_responseto', 'getResponseOptions', 'SET_RESPONSE_VALUE_OPTIONS'],
    performedByOptions: [],
    medicationsOptions: ['tb_procedures_meds_data', 'getMedicationsOptions', 'SET_MEDICATION_OPTIONS', sortByName],
    authorizationOptions: [],
    complicationsOptions: ['tb_nhtsa_complications-medications', 'getComplicationsOptions'],
  },
  patientAllergiesOptions: {
    patientAllergies: ['tb_pl_allergies', 'getPatientAllergiesOptions', 'SET_PATIENT_ALLERGIES_OPTIONS', sortByName],
    chunkedPatientAllergyOptions: 'SET_CHUNK_PATIENT_ALLERGY_OPTIONS',
    transformedChunkedPatientAllergyOptions: 'SET_TRANSFORMED_CHUNK_PATIENT_ALLERGY_OPTIONS',
    medicationsAllergiesOptions: 'SET_MEDICATIONS_ALLERGIES',
    foodEnvironmentalAllergiesOptions: 'SET_FOOD_ENVIRONMENTAL_ALLERGIES',
  },
  patientDemographicsOptions: {
    emailTypeOptions: ['tb_email_type', 'getEmailTypeOptions'],
    phoneTypeOptions: ['tb_phone_types', 'getPhoneTypeOptions'],
    ageUnitOptions: ['tb_demographics-patientageunit-custom', 'getAgeOptions', 'SET_AGE_OPTIONS'],
    suffixOptions: ['tb_util_generation', 'getSuffixOptions'],
    triageColorOptions: ['tb_prtriage', 'getTriageColorOptions'],
    weightUnitOptions: ['tb_demographics-patientweightunit-custom', 'getWeightOptions', 'SET_WEIGHT_OPTIONS'],
    heightUnitOptions: ['tb_demographics-patientheightunit-custom', 'getHeightOptions', 'SET_HEIGHT_OPTIONS'],
    genderOptions: ['tb_util_gender', 'getGenderOptions'],
    raceOptions: ['tb_prrace', 'getRaceOptions'],
    bloodTypeOptions: ['tb_bloodtype', 'getBloodTypeOptions'],
    dLStateOptions: ['tb_state', 'getDLStateOptions', 'SET_DL_STATE_OPTIONS'],
    stateOptions: ['tb_state', 'getStateOptions'],
    countryOptions: ['tb_country', 'getCountryOptions'],
    dnrOptions: ['v_prdnr', 'getPatientDnrOptions'],
    physicianTypeOptions: ['tb_physician_type', 'setPhysicianTypeOption'],
    barriersToCareOptions: ['tb_prcommbar', 'getBarriersToCareOptions'],
  },
  addressOptions: {countyOptions: ['tb_county', 'getCountyOptions']},
  employerOptions: {
    industryOptions: ['tb_nhtsa_industry', 'getIndustryOptions'],
    occupationOptions: ['tb_nhtsa_occupation', 'getOccupationOptions'],
  },
  tripInformationOptions: {
    baseOptions: ['bases', 'setBaseOptions'],
    unitOptions: ['units', 'setUnitOptions'],
    staffingLevelOptions: ['tb_unit_staffing', 'setStaffingLevelOptions'],
    shiftOptions: ['tb_prshift', 'setShiftOptions'],
    registrationTailOptions: ['tb_unit_tail', 'setRegistrationTailOptions'],
    dispatchPriorityOptions: ['tb_prresponse_codes', 'setDispatchPriorityOptions'],
    emdPerformedOptions: ['tb_nhtsa_emd', 'setEmdPerformedOptions'],
    typeofServiceOptions: ['tb_prih', 'setTypeOfServiceOptions', 'SET_TYPE_OF_SERVICE_OPTIONS'],
    scheduledOptions: ['tb_prsched', 'setScheduledOptions'],
    patientCategoryOptions: ['tb_prcategory-category', 'setPatientCategoryOptions'],
    dispatchedAsOptions: ['tb_prcategory-dispatch', 'setDispatchedAsOptions'],
    dispositionOptions: ['tb_proutcome', 'setDispositionOptions'],
    unitDispositionOptions: ['tb_nemsis3_unit_disposition', 'setDispositionOptions'],
    patientEvaluationOptions: ['tb_nemsis3_patient_evaluation', 'setDispositionOptions'],
    crewDispositionOptions: ['tb_nemsis3_crew_disposition', 'setDispositionOptions'],
    transportDispositionOptions: ['tb_nemsis3_transport_disposition', 'setDispositionOptions'],
    refusalReleaseReasonOptions: ['tb_nemsis3_release_reason', 'setDispositionOptions'],
    ambulanceTransportCodeOptions: ['tb_nemsis3_ambtrans_code', 'setAmbulanceTransportCodeOptions'],
    massCasualtyOptions: ['tb_nhtsa_masscas', 'setMassCasualtyOptions'],
    vehicleGridOptions: ['tb_zones', 'setVehicleGridOptions'],
    emsVehicleOptions: ['tb_ems_vehicle_call_unit_custom', 'setEmsVehicleOptions'],
  },
  pickupAddressOptions: {
    locationTypeOptions: ['tb_prref_type', 'getLocationTypeOptions'],
    otherTypeOptions: ['tb_prref_common-service tb_prref_common-default', 'setOtherTypeOptions'],
    responseModeOptions: ['tb_prmodes_merged', 'setResponseModeOptions'],
    stateOptions: [],
    countryOptions: [],
    hospitalUnitOptions: ['tb_hosp_unit', 'setHospitalUnitOptions'],
    hospitalNameOptions: ['tb_prhospitals', 'setHospitalNameOptions'],
    emsNameOptions: ['tb_prhems', 'setEMSNameOptions'],
    sceneGridOptions: ['tb_zones', 'setSceneGridOptions'],
    modeDescriptorsOptions: ['tb_nemsis3_responsemode_descr', 'setModeDescriptorsOptions'],
  },
  destinationAddressOptions: {
    modeDescriptorsOptions: [
      'tb_nemsis3_transportmode_descr',
      'setDestinationModeDescriptorsOptions',
      'SET_DESTINATION_MODE_DESCRIPTORS_OPTIONS',
    ],
    destinationBasisOptions: ['tb_prdestbasis', 'setDestinationBasisOptions'],
    capabilities: ['tb_nemsis3_hosp_designate', 'setCapabilitiesOptions', 'SET_CAPABILITIES_OPTIONS'],
    hospitalOptions: ['tb_prhospitals_destinationaddress', 'setDestinationHospitalOptions', 'SET_DESTINATION_HOSPITAL_OPTIONS'],
    emsOptions: ['tb_prhems_destinationaddress', 'setDestinationEMSOptions', 'SET_DESTINATION_EMS_OPTIONS'],
  },
  airwayOptions: {
    actionOptions: ['airwayaction_tb_prprocedure_action', 'setAirwayActionOptions', 'SET_AIRWAY_ACTION_OPTIONS'],
    viaOptions: ['tb_pro2_delivery', 'setAirwayViaOptions', 'SET_AIRWAY_VIA_OPTIONS'],
    verificationMethodOptions: ['tb_pret_verify_v3', 'setAirwayVerificationMethodOptions', 'SET_AIRWAY_VERIFICATION_METHOD_OPTIONS'],
    airwayComplicationsOptions: ['tb_nemsis3_airway_comp', 'setAirwayCompOptions', 'SET_AIRWAY_COMP_OPTIONS'],
    airTemperatureUnitOptions: ['tb_airway-temp-custom', 'setAirwayTemperatureUnitOptions', 'SET_AIRWAY_TEMPERTURE_UNIT_OPTIONS'],
  },
  childbirthOBOptions: {
    actionOptions: ['childbirth_tb_prprocedure_action', 'setChildbirthOBActionOptions', 'SET_CHILDBIRTHOB_ACTION_OPTIONS'],
    variabilityOptions: ['tb_fetal_variability', 'setVariabilityOptions'],
    accelerationsOptions: ['tb_fetal_acceleration', 'setAccelerationsOptions'],
    decelerationOptions: ['tb_fetal_deceleration', 'setDecelerationOptions'],
    ucStrengthOptions: ['tb_fetal_ucstrength', 'setUcStrengthOptions'],
    dtrOptions: ['tb_fetal_dtr', 'setDtrOptions'],
  },
  initiateIvOptions: {
    siteOptions: ['tb_priv_site', 'setIvSiteOptions', 'SET_IV_SITE_OPTIONS'],
    typeOptions: ['iv_tb_prprocedure_action', 'setIvTypeOptions', 'SET_IV_TYPE_OPTIONS'],
  },
  immobilizationOptions: {
    siteOptions: ['tb_immob_site', 'setImmobilizationSiteOptions', 'SET_IMMOBILIZATION_SITE_OPTIONS'],
    assessmentOptions: ['tb_immob_assessment', 'setImmobilizationAssessmentOptions', 'SET_IMMOBILIZATION_ASSESSMENT_OPTIONS'],
    devicesUsedOptions: ['immob_tb_prprocedure_action', 'setImmobilizationDevicesUsedOptions', 'SET_IMMOBILIZATION_DEVICES_USED_OPTIONS'],
    optionOptions: ['tb_immob_option', 'setImmobilizationOptionOptions', 'SET_IMMOBILIZATION_OPTION_OPTIONS'],
  },
  medicalConsultOptions: {
    physicianOptions: ['v_command_mds', 'setPhysicianOptions'],
    methodOptions: ['tb_medconsult', 'setMedicalConsultMethodOptions', 'SET_MEDICAL_CONSULT_METHOD_OPTIONS'],
  },
  operationsOptions: {
    weightUnitOptions: 'SET_WEIGHT_OPTIONS',
    jointCommissionTimeOutOptions: ['tb_jc_timeout', 'setJointCommissionTimeOutOptions', 'SET_JOINT_COMMISSION_TIMEOUT_OPTIONS'],
  },
  rescueOptions: {
    typesOptions: ['tb_rescue_types', 'setRescueTypesOptions', 'SET_RESCUE_TYPES_OPTIONS'],
    hydraulicsOptions: ['tb_rescue_hydraulics', 'setHydraulicsOptions'],
    toolsOptions: ['tb_rescue_tools', 'setToolsOptions'],
    rehabOptions: ['tb_rescue_rehabs', 'setRehabOptions'],
    activationsOptions: ['tb_rescue_activations', 'setActivationsOptions'],
  },
  hospitalNotifyOptions: {
    methodOptions: ['tb_hosp_method', 'setHospitalNotifyMethodOptions', 'SET_HOSPITAL_NOTIFY_METHOD_OPTIONS'],
    alertOptions: ['tb_hosp_alert', 'setHospitalNotifyAlertOptions', 'SET_HOSPITAL_NOTIFY_ALERT_OPTIONS'],
    potentialRegistryOptions: ['tb_nhtsa_regcand', 'setPotentialRegistryOptions'],
  },
  woundCareOptions: {
    actionsOptions: ['woundcare_tb_prprocedure_action', 'setWoundCareActionsOptions', 'SET_WOUND_CARE_ACTIONS_OPTIONS'],
    siteOptions: ['tb_prbody_site', 'setWoundCareSiteOptions', 'SET_WOUND_CARE_SITE_OPTIONS'],
  },
  ventilatorOptions: {
    modeOptions: ['tb_prvent_mode', 'setModeOptions'],
    breathTypeOptions: ['tb_prvent_breath_type', 'setBreathTypeOptions'],
    actionOptions: ['tb_prvent_actions_options_custom', 'setVentilatorActionsOptions', 'SET_VENTILATOR_ACTIONS_OPTIONS', reversed],
    airTemperatureUnitOptions: ['tb_airway-temp-custom', 'setVentilatorTemperatureUnitOptions', 'SET_VENTILATOR_TEMPERTURE_UNIT_OPTIONS'],
  },
  signatureOptions: {
    sectionOptions: ['tb_sections-options-custom', 'setSectionsOptions'],
    signatureTypeOptions: [SIGNERS, 'getSignatures', 'SET_SIGNATURE_TYPE_OPTIONS', withSections],
    sectionOneSignatureTypes: [SIGNERS, 'getSignatures', 'SET_SECTION_ONE_TYPES', signersOf(1)],
    sectionTwoSignatureTypes: [SIGNERS, 'getSignatures', 'SET_SECTION_TWO_TYPES', signersOf(2)],
    sectionThreeSignatureTypes: [SIGNERS, 'getSignatures', 'SET_SECTION_THREE_TYPES', signersOf(3)],
    selectedCrewMembers: [],
    signatureSecTwoPatientUnableToSignOptions: ['tb_standardsignature-reasonforpatientunabletosign-custom', 'getSignatures'],
    customSignatureOptions: ['tb_prforms_custom', 'getCustomSignatureOptions'],
    customSignatureTypeOptions: ['tb_signature_types', 'getCustomSignatureTypesOptions'],
    customSignatureTranformedOptions: [
      'tb_prforms_custom',
      'setCustomSignatureTransformedOptions',
      'SET_CUSTOM_SIGNATURE_TRANSFORMED_OPTIONS',
      (rows, read) => customForms(rows, read('tb_signature_types')),
    ],
  },
  configurationOptions: {
    serviceModules: ['servicemodules', 'getServiceModules'],
    timeZoneOptions: ['tb_timezones', 'setTimeZoneOptions'],
  },
  ccHpiOptions: {
    patientActivityOptions: ['tb_nemsis3_pt_activity', 'getPatientActivityOptions'],
    reasonForEncounterOptions: ['tb_prinj_encounter_reason', 'getReasonForEncounterOptions'],
    initialPatientAcuityOptions: ['tb_nemsis3_init_pt_acuity', 'getInitialPatientAcuityOptions'],
    drugsAndAlcoholOptions: ['tb_prinj_factors', 'getDrugsAndAlcoholOptions'],
    drugsAndAlcoholIndicatorsOptions: ['tb_nhtsa_druguse', 'getDrugsAndAlcoholIndicatorsOptions'],
    arrestPresentOptions: ['tb_nemsis3_cardiac_arrest', 'getArrestPresentOptions', 'SET_ARREST_PRESENT'],
    whoWitnessedOptions: ['tb_nemsis3_who_witnessed', 'getWhoWitnessedOptions', 'SET_WHO_WITNESSED'],
    etiologyOptions: ['tb_nhtsa_etiology', 'getEtiologyOptions', 'SET_ETIOLOGY'],
    therapeuticHypothermiaOptions: ['tb_util_yesno', 'getTherapeuticHypothermiaOptions', 'SET_THERAPEUTIC_HYPOTHERMIA'],
    initialRhythmOptions: ['tb_nhtsa_firstrhy', 'getInitialRhythmOptions', 'SET_INITIAL_RHYTHM'],
    cprPriorEmsArrivalOptions: ['tb_util_yesno_nemsis3', 'getCprPriorEmsArrivalOptions', 'SET_CPR_PRIOR_EMS_ARRIVAL'],
    firstCprOptions: ['tb_prcpr_by', 'getFirstCprOptions', 'SET_FIRST_CPR'],
    cprByOptions: ['tb_nemsis3_cpr_by', 'getCprByOptions', 'SET_CPR_BY'],
    cprTypeOptions: ['tb_nemsis3_cprtype', 'getCprTypeOptions', 'SET_CPR_TYPE'],
    resuscitationOptions: ['tb_nhtsa_resuscitation', 'getResuscitationOptions', 'SET_RESUSCITATION'],
    aedUseOptions: ['tb_nemsis3_aeduse', 'getAedUseOptions', 'SET_AED_USE'],
    firstAedByOptions: ['tb_nemsis3_firstaed', 'getFirstAedByOptions', 'SET_FIRST_AED_BY'],
    aedByOptions: ['tb_nemsis3_aeduse_who', 'getAedByOptions', 'SET_AED_BY'],
    defibTypeOptions: ['tb_cardiac_defib_type_custom', 'getDefibTypeOptions', 'SET_DEFIB_TYPE'],
    defibByOptions: ['tb_prca_defibby', 'getDefibByOptions', 'SET_DEFIB_BY'],
    discReasonOptions: ['tb_nhtsa_discreason', 'getDiscReasonOptions', 'SET_DISC_REASON'],
    returnCirculationOptions: ['tb_nemsis3_cardiac_retcirc', 'getReturnCirculationOptions', 'SET_RETURN_CIRCULATION'],
    destRhythmOptions: ['tb_nhtsa_cardrhy', 'getDestRhythmOptions', 'SET_DEST_RHYTHM'],
    arrestResultOptions: ['tb_nemsis3_cardiac_end_event', 'getArrestResultOptions', 'SET_ARREST_RESULT'],
    intentionalOptions: ['tb_prinj_intent', 'getInjuryDetailsOptions', 'SET_INTENTIONAL_OPTIONs'],
    traumatriagecriteriahighriskOptions: [
      'tb_nemsis3_traumacriteria',
      'getInjuryDetailsOptions',
      'SET_TRAUMA_TRIAGE_CRITERIA_HIGH_RISK_OPTIONS',
    ],
    traumaTriagecriteriamoderateriskOptions: [
      'v_prmvi_impact',
      'getInjuryDetailsOptions',
      'SET_TRAUMA_TRIAGE_CRITERIA_MODERATE_RISK_OPTIONS',
    ],
    injurycauseOptions: ['v_nemsis3_injury_cause', 'getInjuryDetailsOptions', 'SET_INJURY_CAUSE_OPTIONS'],
    mechanismOptions: ['v_prinj_mech', 'getInjuryDetailsOptions'],
    safetyEquipmentOptions: ['v_prmvi_safety', 'getInjuryDetailsOptions'],
    fallsurfaceOptions: ['tb_prinj_surface', 'getInjuryDetailsOptions', 'SET_FALL_SURFACE_OPTIONS'],
    landedonOptions: ['tb_prinj_bodyloc', 'getInjuryDetailsOptions', 'SET_LANDED_ON_OPTIONS'],
    workrelatedOptions: ['tb_nhtsa_workrel', 'getInjuryDetailsOptions', 'SET_WORK_RELATED_OPTIONS'],
    airbagDeployedOptions: ['tb_prmvi_airbag', 'setAirbagDeployedOptions'],
    vehicleImpactSiteOptions: ['tb_vehicle-impact-site-custom', 'setVehicleImpactSiteOptions', 'SET_VEHICLE_IMPAT_SITE_OPTIONS'],
    locationOfPatientInVehicleOptions: ['tb_nemsis3_pt_loc_in_vehicle', 'setLocationOfPatientInVehicleOptions'],
    extricationRequiredOptions: ['tb_extrication-required-custom', 'setExtricationRequiredOptions'],
    ccDurationUnitsOptions: ['tb_nhtsa_ccdurunits', 'getDurationUnitsOptions'],
    scDurationUnitsOptions: ['tb_nhtsa_secdurunits', 'getDurationUnitsOptions'],
    ocDurationUnitsOptions: ['tb_nemsis3_complaint_dur_unit', 'getDurationUnitsOptions'],
    alsAssessmentOptions: ['tb_prals_assessment', 'getAlsAssessmentOptions'],
  },
  insuranceInformationOptions: {
    priorityOptions: ['tb_bill_payor_priority', 'setPriorityOptions'],
    insuredOptions: [],
  },
  relationshipsAndGuarantorsOptions: {
    relationshipOptions: ['tb_pt_relatives', 'setRelationshipOptions', 'SET_RELATIONSHIP_OPTIONS', noneFirst],
    suffixOptions: [],
    ageUnits: ['tb_relationshipsandguarantors-patientageunit-custom', 'getGuarantorsAgeOptions', 'SET_GUARANTORS_AGE_OPTIONS'],
    driversLicenseStateOptions: 'SET_DL_STATE_OPTIONS',
  },
  pcsInformationOption: {
    consentFormSignedOptions: ['tb_util_yesnona', 'getConsentFormSignedOptions'],
    medicalNecessitySignedOptions: ['tb_util_yesnona', 'setMedicalNecessitySignedOption'],
    pcsReasonOptions: ['tb_nemsis3_pcs_reason', 'setPcsReasonOptions'],
    pcsProviderTypeOptions: ['tb_pcs_provider_type', 'setPcsProviderTypeOptions'],
  },
  authorizationInformationOptions: {
    interfacilityTransferOptions: ['tb_nemsis3_reason_ift', 'getInterfacilityTransferOptions'],
  },
  cmsInformationOptions: {
    filteredCmsConditionCodeOptions: 'SET_FILTER_CMS_CONDITION_CODE_OPTIONS',
    cmsConditionCodeOptions: ['tb_nhtsa_conditioncodes', 'setCmsConditionCodeOptions', 'SET_CMS_CONDITION_CODE_OPTIONS', withCareLevel],
    conditionCodeModifierOptions: ['tb_nhtsa_condition_modifier', 'setConditionCodeModifierOptions'],
    cmsTransportReasonOptions: ['tb_nemsis3_ambtrans_reason', 'setCmsTransportReasonOptions'],
    ambulanceConditionIndicatorOptions: ['tb_nemsis3_amb_condition_ind', 'setAmbulanceConditionIndicatorOptions'],
  },
  paymentInformationOptions: {
    primaryMethodOfPaymentOptions: ['tb_nhtsa_billtypes', 'setPrimaryPaymentMethodOptions', 'SET_PRIMARY_PAYMENT_METHOD_OPTIONS'],
    x12PayerTypeOptions: ['tb_nemsis3_payment_payer_type', 'setX12PayerTypeOptions'],
    priorAuthorizationPayerOptions: [],
  },
  cameraAttachmentsOptions: {
    categoryOptions: ['tb_prblob_cat', 'setCameraAttachmentsCategoryOptions', 'SET_CAMERA_ATTACHMENTS_CATEGORY_OPTIONS'],
  },
  factorsAffectingCareOptions: {
    dispatchFactorsOptions: ['tb_nhtsa_dispdelay', 'getDispatchFactorsOptions', 'SET_DISPATCH_FACTORS_OPTIONS', last(110)],
    responseFactorsOptions: ['tb_prcare_factors_response', 'getResponseFactorsOptions', 'SET_RESPONSE_FACTORS_OPTIONS', andOther(20)],
    sceneFactorsOptions: ['tb_prcare_factors_scene', 'getSceneFactorsOptions', 'SET_SCENE_FACTORS_OPTIONS', andOther(20)],
    transportFactorsOptions: ['tb_prcare_factors_transport', 'getTransportFactorsOptions', 'SET_TRANSPORT_FACTORS_OPTIONS', andOther(20)],
    turnAroundFactorsOptions: ['tb_nhtsa_tadelay', 'getTurnAroundFactorsOptions', 'SET_TURN_AROUND_FACTORS_OPTIONS', last(365)],
    factorsOptions: ['tb_prcare_factors', 'getFactorsOptions', 'SET_FACTORS_OPTIONS', last(20)],
  },
  sceneDescriptionOptions: {
    firstOnSceneOptions: ['tb_util_yesno_nemsis3', 'getFirstOnSceneOptions'],
    levelCarePerProtocolOptions: ['tb_nemsis3_level_of_care_per_protocol', 'getLevelCarePerProtocolOptions'],
    prOtherAgenciesOptions: ['tb_nhtsa_othersvc', 'getPrOtherAgenciesOptions'],
    prDisasterOptions: ['tb_nhtsa_disaster', 'getPrDisasterOptions'],
    prPtMovedViaOptions: ['tb_nhtsa_movedvia', 'getPrPtMovedViaOptions'],
    prPtPositionOptions: ['tb_nhtsa_ptposition', 'getPrPtPositionOptions'],
    prPtMovedFromOptions: ['tb_nhtsa_movedfrom', 'getPrPtMovedFromOptions'],
    prTransportAssessOptions: ['tb_nemsis3_transport_assess', 'getPrTransportAssessOptions'],
    prDispoInstructionsOptions: [
      'tb_nemsis3_dispinstruct',
      'getPrDispoInstructionsOptions',
      'SET_PR_DISPO_INSTRUCTIONS_OPTIONS',
      andOther(null),
    ],
  },
  assessmentAirwayOptions: {
    airStatusOptions: ['tb_prairway_status', 'setAirwayStatusOptions'],
    airTypeOptions: ['tb_prairway_secured', 'setAirwayTypeOptions'],
    airByOptions: ['tb_nhtsa_aidby', 'setAirwayByOptions'],
    airOutcomeOptions: ['tb_nhtsa_aidoutcome', 'setAirwayOutcomeOptions'],
    prAirwayVerificationAssessOptions: [
      'tb_pret_verify_v3',
      'setAirwayVerificationAssessOptions',
      'SET_AIRWAY_VERIFICATION_ASSESS_OPTIONS',
    ],
    prAirwayAssessOptions: ['tb_prairway_assess', 'setAirwayAssessOptions', 'SET_AIRWAY_ASSESS_OPTIONS'],
    airBroselowOptions: ['tb_prbroselow', 'setAirwayBroselowOptions', 'SET_AIRWAY_BROSELOW_OPTIONS'],
    airEttSizeUnitOptions: ['', 'setAirwayEttSizeUnitOptions', 'SET_AIR_ETT_SIZE_UNIT_OPTIONS', fixed('mm', 'cm', 'fr')],
  },
  respiratoryOptions: {
    breathSoundLeftOptions: ['tb_prbreath_sounds', 'getBreathSoundLeftOptions'],
    breathSoundRightOptions: ['tb_prbreath_sounds', 'getBreathSoundRightOptions'],
    respEffortOptions: ['tb_prresp_effort', 'getRespEffortOptions'],
    respViaOptions: ['tb_pro2_delivery', 'getRespViaOptions'],
    respPerformByOptions: ['tb_nhtsa_aidby', 'getRespPerformByOptions'],
    respOutcomeOptions: ['tb_nhtsa_aidoutcome', 'getRespOutcomeOptions'],
    respExamOptions: ['tb_prresp_assess', 'getRespExamOptions'],
  },
  neuroOptions: {
    motorOptions: ['tb_prneuro_motor', 'getMotorOptions', 'SET_MOTOROPTIONS'],
    sensoryOptions: ['tb_prneuro_sensory', 'getSensoryOptions', 'SET_SENSORYOPTIONS'],
    pupilsSizeOptions: ['tb_prpupil_size', 'getPupilsSizeOptions', 'SET_PUPILSSIZEOPTIONS'],
    pupilsReactOptions: ['tb_prpupil_rx', 'getPupilsReactOptions', 'SET_PUPILSREACTOPTIONS'],
    headConciousnessOptions: ['tb_prneuro_loc', 'getHeadConciousnessOptions', 'SET_HEADCONCIOUSNESSOPTIONS'],
    thromScreenOptions: ['tb_nhtsa_thromscreen', 'getThromScreenOptions', 'SET_THROMSCREENOPTIONS'],
    strokeScaleNeuroOptions: ['tb_stroke_scale', 'getStrokeScaleNeuroOptions', 'SET_STROKESCALENEUROOPTIONS'],
    headLossConsOptions: ['', 'getHeadLossConsOptions', 'SET_HEADLOSSCONSOPTIONS', fixed('No', 'Yes', 'Unk')],
    strokeCvaSymptomsResolvedOptions: [
      'tb_nemsis3_stroke_cva_symptoms',
      'getStrokeCvaSymptomsResolvedOptions',
      'SET_STROKECVASYMPTOMSRESOLVEDOPTIONS',
    ],
    strokeScaleScoreOptions: ['tb_stroke_scale_score', 'setNeuroStrokeScoreScaleOptions', 'SET_NEURO_STROKE_SCALE_SCORE_OPTIONS'],
    customStrokeScaleScoreOptions: 'SET_NEURO_CUSTOM_STROKE_SCALE_SCORE_OPTIONS',
  },
  ptsOptions: {
    ptsSizeOptions: ['tb_prpts_size', 'getPtsSizeOptions'],
    ptsAirwayOptions: ['tb_prpts_air', 'getPtsAirwayOptions', 'SET_PTS_AIR_OPTIONS'],
    ptsBpOptions: ['tb_prpts_bp', 'getPtsBpOptions'],
    ptsCnsOptions: ['tb_prpts_cns', 'getPtsCnsOptions'],
    ptsSkelOptions: ['tb_prpts_skel', 'getPtsSkelOptions'],
    ptsWoundOptions: ['tb_prpts_wound', 'getPtsWoundOptions'],
  },
  rtsOptions: {
    rtsSysBpOptions: ['', 'getRtsSysBpOptions', 'SET_RTS_SYS_BP_OPTIONS', fixed('0', '1-49', '50-75', '76-89', '> 89')],
    rtsRespRateOptions: ['', 'getRtsRespRateOptions', 'SET_RTS_RESP_RATE_OPTIONS', fixed('0', '1-5', '6-9', '> 29', '10-29')],
  },
  wasPatientImmobilizedOptions: {
    wasPatientImmobilizedPerformedByOptions: [
      'tb_nhtsa_aidby',
      'getWasPatientImmPerformedBy',
      'SET_PATIENT_WAS_IMMOBILIZED_PERFORMED_BY',
      andOther(6, 'Other Provider'),
    ],
    wasPatientImmobilizedOutcomeOptions: ['tb_nhtsa_aidoutcome', 'getWasPatientImmOutcome', 'SET_PATIENT_WAS_IMMOBILIZED_OUTCOME'],
  },
  gcsOptions: {
    gcsQualifierOptions: ['tb_nhtsa_gcsqual', 'getGCSQualifierOptions', 'SET_GCS_QUALIFIER'],
    gcsEyeNegativeOptions: ['tb_nemsis3_negatives-gcs-eye', 'getGCSEyeNegativeOptions', 'SET_GCS_EYE_NEGATIVE'],
    gcsEyeResponseOptions: ['tb_prgcs_adult_v2-eye', 'getGCSEyeOpeningResponseOptions', 'SET_GCS_EYE_RESPONSE'],
    gcsVerbalNegativeOptions: ['tb_nemsis3_negatives-gcs-verbal', 'getGCSVerbalNegativeOptions', 'SET_GCS_VERBAL_NEGATIVE'],
    gcsVerbalResponseOptions: ['tb_prgcs_adult_v2-verbal', 'getGCSVerbalResponseOptions', 'SET_GCS_VERBAL_RESPONSE'],
    gcsMotorNegativeOptions: ['tb_nemsis3_negatives-gcs-motor', 'getGCSMotorNegativeOptions', 'SET_GCS_MOTOR_NEGATIVE'],
    gcsMotorResponseOptions: ['tb_prgcs_adult_v2-motor', 'getGCSMotorResponseOptions', 'SET_GCS_MOTOR_RESPONSE'],
    gcsTotalNegativeOptions: ['tb_nemsis3_negatives-gcs-total', 'getGCSTotalNegativeOptions', 'SET_GCS_TOTAL_NEGATIVE'],
  },
  cardioOptions: {
    pulsesOptions: ['tb_prcv_pulses', 'getPulsesOptions'],
    prCvAssessOptions: ['tb_prcv_assess', 'getCardioAessessOptions'],
    cvTempMethodOptions: ['tb_temp_method', 'getCardioTempMethodOptions'],
    cvJvdOptions: ['tb_prcv_jvd', 'getCardioJvdOptions'],
    cvCapRefillOptions: ['tb_prcv_caprefill', 'getCardioCapRefillOptions'],
    cvEdemaOptions: ['tb_prcv_edema', 'getCardioEdemaOptions'],
    cvArtOptions: ['tb_prart_line', 'getCardioArtOptions'],
    cvSwanOptions: ['tb_prswan_line', 'getCardioSwanOptions'],
    pmTypeOptions: ['tb_prcv_pacemaker', 'getCardioPacemakerTypeOptions'],
  },
  drainOptions: {
    actionOptions: ['drainaction_tb_prprocedure_action', 'setDrainActionsOptions', 'SET_DRAIN_ACTION_OPTIONS'],
    procedureOptions: ['tb_drain_chest_action', 'setDrainProcedureOptions', 'SET_DRAIN_PROCEDURE_OPTIONS'],
    chestSuctionOptions: ['tb_prchest_tube_suction', 'setDrainChestSuctionOptions', 'SET_DRAIN_CHEST_SUCTION_OPTIONS'],
    csfColorOptions: ['tb_prtube_csfcolor', 'setDrainCsfColorOptions', 'SET_DRAIN_CSF_COLOR_OPTIONS'],
    drainSuctionOptions: ['tb_prng_suction', 'setDrainSuctionOptions', 'SET_DRAIN_DRAIN_SUCTION_OPTIONS'],
    foleyColorOptions: ['tb_prfoley_color', 'setDrainFoleyColorOptions', 'SET_DRAIN_FOLEY_COLOR_OPTIONS'],
    sideOptions: ['tb_util_side', 'setDrainSideOptions', 'SET_DRAIN_SIDE_OPTIONS'],
    sizeUnitOptions: ['tb_needle_size_unit', 'setDrainSizeUnitOptions', 'SET_DRAIN_SIZE_UNIT_OPTIONS'],
    ileostomyColostomyOptions: ['tb_present-custom', 'setIleostomyColostomyOptions'],
  },
  titrateOptions: {
    medicationOptions: 'SET_MEDICATION_OPTIONS',
    rateOptions: 'SET_DOSE_UNIT_OPTIONS',
    routeOptions: 'SET_MEDICATION_ADMINISTERED_ROUTE_OPTIONS',
  },
  labsOptions: {
    labsConfigOptions: ['tb_labs', 'setLabsConfig', 'SET_LABS_CONFIG_OPTIONS', byLabCategory],
    abgAccessOptions: ['tb_labs_abg_access', 'getAbgAccessOptions'],
  },
  pnProcedureOptions: {
    pertinentNegativeProcedureOptions: [
      'tb_nemsis3_procedures',
      'setPertinentNegativeProcedureOptions',
      'SET_PN_PROCEDURE_OPTIONS',
      withReasons,
    ],
  },
  pnMedicationOptions: {
    routeOptions: [],
    doseUnitOptions: 'SET_RATE_UNIT_OPTIONS',
    valueOptions: ['tb_nemsis3_negatives_med-reasons', 'setPnMedicationValueOptions', 'SET_PN_MEDICATION_VALUE_OPTIONS'],
    medicationOptions: ['tb_procedures_meds_data', 'setPnMedicationMedicationOptions', 'SET_PN_MEDICATION_MEDICATION_OPTIONS'],
  },
  exposureOptions: {
    exposureEquipmentOptions: ['tb_nhtsa_equipment', 'setExposureEquipmentOptions'],
    exposureTypeOptions: ['tb_nhtsa_fluidexp', 'setExposureTypeOptions'],
    exposedToOptions: ['tb_prexposure_to', 'setExposedToOptions'],
    exposureCrewOptions: ['tb_exposure_crew', 'setExposureCrewOptions', 'SET_EXPOSURE_CREW'],
    suspectedExposureOptions: ['tb_suspected_exposure', 'setSuspectedExposureOptions', 'SET_SUSPECTED_EXPOSURE'],
  },
  immunizationOptions: {
    immunizationStatusOptions: ['tb_immune_status', 'getImmunizationStatusOptions'],
    immunizationTypeOptions: ['tb_nhtsa_immune', 'getImmunizationTypeOptions'],
    immunizationYearOptions: ['', 'setYearOptions', 'SET_IMMUNIZATION_YEAR_OPTIONS', years],
  },
  diagnosisOptions: {
    systemOptions: ['v_prinj_system', 'getDiagnosisOptions'],
    symptomsOptions: ['v_prinj_symptom', 'getDiagnosisOptions'],
    impressionsOptions: ['v_primpression', 'getDiagnosisOptions'],
    anatomicLocationOptions: ['tb_prinj_location', 'getDiagnosisOptions'],
    finalPatientAcuityOptions: ['tb_nemsis3_final_acuity', 'getDiagnosisOptions'],
    conditionAtDestinationOptions: ['tb_nhtsa_ptcondition', 'getDiagnosisOptions', 'SET_CONDITION_AT_DEST_OPTIONS'],
  },
  obstetricsOptions: {
    isPatientPregnantOptions: ['tb_pregnant', 'getIsPatientPregnantOptions'],
    gestationAgeWeeksOptions: [],
    gestationAgeDaysOptions: [],
    bloodyShowOptions: ['tb_bloody-show-custom', 'getBloodyShowOptions'],
    effacementOptions: [],
    prenatalCareOptions: ['tb_prenatal_care', 'getPrenatalCareOptions'],
    membranesOptions: ['tb_neo_membranes', 'getMembranesOptions', 'SET_MEMBRANES_AMNIOTIC_FLUID_OPTIONS'],
    maternalMedicationsAdministeredOptions: ['tb_neo_tocolytics', 'getMaternalMedicationsAdministeredOptions'],
  },
  burnOptions: {
    burnTypeOptions: ['tb_burn-type-custom', 'getBurnTypeOptions'],
  },
  bodySurveyOptions: {
    examValueOptions: ['tb_get_exam_values', 'setBodySurveyExamOptions', 'SET_BODY_SURVEY_EXAM_OPTIONS'],
    selectedExamOptions: 'SET_BODY_SURVEY_SELECTED_EXAM_OPTIONS',
    bodyPartsOptions: [...EXAM_VALUES, 'SET_BODY_SURVEY_BODY_PARTS_OPTIONS', examOptionsOfType(BODY_PARTS)],
    generalExtremitiesOptions: [...EXAM_VALUES, 'SET_BODY_SURVEY_GENERAL_EXTREMITIES_OPTIONS', examOptionsOfType('General Extremities')],
    skinOptions: [...EXAM_VALUES, 'SET_BODY_SURVEY_SKIN_OPTIONS', examOptionsOfType('External/Skin')],
    mentalExamOptions: ['tb_v_prmental_assess_p3', 'setBodySurveyMentalExamOptions', 'SET_BODY_SURVEY_MENTAL_OPTIONS'],
    neuroExamOptions: ['tb_v_prneuro_assess_p3', 'setBodySurveyNeuroExamOptions', 'SET_BODY_SURVEY_NEURO_OPTIONS'],
    cardiacExamOptions: [...EXAM_VALUES, 'SET_BODY_SURVEY_CARDIAC_OPTIONS', examOptionsOfType('Heart')],
    assessmentDefaultOptions: ['tb_pr_defaults_exam', 'setBodySurveyDefaultOptions'],
  },
} as const satisfies Record<string, Record<string, ListRow>>;

/** Lists that stand in the slice of their section. */
export const sectionLists = {
  crew: {
    baseOptions: ['bases', 'setBaseOptions'],
    shiftOptions: ['tb_prshift', 'setShiftOptions'],
    staffingLevelOptions: ['tb_unit_staffing', 'setStaffingLevelOptions'],
    roleOptions: ['tb_nhtsa_crewrole', 'setRoleOptions'],
    vehicleOptions: ['units', 'setVehicleOptions'],
    unitEquipmentOptions: ['tb_unit_capability', 'setUnitEquipmentOptions'],
    primaryMonitorOptions: ['tb_service_monitors', 'setEkgMonitorOptions', 'SET_PRIMARY_MONITOR_OPTIONS', ownMonitors],
  },
  ekgImport: {
    monitorOptions: ['tb_service_monitors', 'setEkgMonitorOptions', 'SET_MONITOR_OPTIONS', allMonitors],
    fromTimeOptions: ['daxoran_datefilter-custom', 'setEkgFilterFromTimeOptions'],
  },
  procedure: {
    authorizationOptions: ['tb_prprocedure_auth', 'getAuthorizationOptions'],
    complicationsOptions: ['tb_nhtsa_complications-procedures', 'getComplicationsOptions', 'SET_COMPLICATIONS_OPTIONS', sortByName],
    nemsisCodeOptions: ['tb_nemsis3_snomed', 'getNemsisCodeOptions', 'SET_NEMSIS_CODE_OPTIONS', sortByName],
    responseOptions: ['tb_nhtsa_responseto', 'getResponseOptions'],
    rolePerformingOptions: ['tb_nemsis3_performed_by', 'getRolePerformingOptions', 'SET_ROLE_PERFORMING_OPTIONS', sortByName],
  },
  quickActions: {
    quickActions: ['tb_mdc_quick', 'getQuickActions', 'SET_QUICK_ACTIONS', withoutOperations],
    quickActionButtons: ['tb_mdc_quick_buttons', 'getQuickActionButtons'],
  },
  defaults: {defaults: ['cmdfac_prprocedure_defaults', 'setProcedureDefaults', 'SET_PROCEDURE_DEFAULTS']},
} as const satisfies Record<string, Record<string, ListRow>>;

/** An action that carries a list, and the lists that it fills. */
export interface ListAction {
  /**
   * Unique within one result, as it is the key of the map in `listActions`. It is either spelt out
   * in the row or derived from the name of the list.
   */
  readonly name: string;
  /** The name that the list travels under. */
  readonly field: string;
  /**
   * Pairs in table order. SET_STATE_OPTIONS has two: the state lists of the demographics and of
   * the pickup address, the second of which joins by an empty row.
   */
  readonly fills: readonly (readonly [group: string, list: string])[];
  /**
   * Missing for an action that a worker fills, so test for it before reading. `document` can name
   * several documents, parted by a blank, as for `otherTypeOptions`; `shape` is undefined where
   * the row stops before its fourth element.
   */
  readonly loader?: {readonly name: string; readonly document: string; readonly shape?: Shape};
}

/** The table turned round: one entry an action. */
export function listActions(table: Readonly<Record<string, Readonly<Record<string, ListRow>>>>): readonly ListAction[] {
  // Keyed by action, so that lists sharing one are brought together whichever row comes first.
  // Turn round one table at a time: `intubationOptions` and the `procedure` section both have a
  // loader under SET_AUTHORIZATION_OPTIONS, and a merged table would run into the error below.
  const actions = new Map<string, ListAction>();
  // Walks the table in the order in which it is written. That order decides the sequence of the
  // result and of `fills`, and which list lends its name as `field` to an action without a loader.
  for (const [group, lists] of Object.entries(table))
    for (const [list, row] of Object.entries(lists)) {
      // Brings the forms of a row to one. A text such as 'SET_WEIGHT_OPTIONS' becomes an action
      // without loader or shape. An empty row leaves the action open as well, so its name is
      // derived below; that is how the empty `countryOptions` of the pickup address comes to share
      // the action of the demographics' list. A text must be told apart first, as destructuring it
      // would take it to pieces by character.
      const [document = '', loader, action, shape] = typeof row === 'string' ? ['', undefined, row] : row;
      // Puts an underscore before each capital, then raises the whole to upper case:
      // `painScaleOptions` gives SET_PAIN_SCALE_OPTIONS. Neighbouring capitals are split too:
      // `dLStateOptions` would give SET_D_L_STATE_OPTIONS, so its row spells out
      // SET_DL_STATE_OPTIONS. Digits get no underscore: `x12PayerTypeOptions` gives
      // SET_X12_PAYER_TYPE_OPTIONS. Renaming a list whose row names no action therefore renames
      // its action.
      const name = action ?? `SET_${list.replace(/[A-Z]/g, '_$&').toUpperCase()}`;
      const known = actions.get(name);
      // A new array with this list at its end; the earlier entry isn't changed but replaced below.
      // `as const` makes the element a pair instead of an array of texts.
      const fills = [...(known?.fills ?? []), [group, list] as const];
      // Without this check the later loader would replace the earlier one, and both lists would be
      // filled with the rows of the later document. `modeDescriptorsOptions` shows the way round:
      // the pickup list takes the derived name, while the destination list spells out
      // SET_DESTINATION_MODE_DESCRIPTORS_OPTIONS. Rows without a loader may share an action
      // freely.
      if (loader && known?.loader)
        throw new Error(`${group}.${list} and ${known.fills.join()} both come by ${name}: name another action as the row's third element`);
      // The row with the loader decides `field`, even when it comes later. SET_DOSE_UNIT_OPTIONS
      // is first met as a text under `doseUnitsOptions`; the row `doseUnitOptions` then brings the
      // loader and its own name as `field`, and `rateOptions` of the titration joins last, which
      // makes one entry with three lists in `fills`. In the other branch a known entry keeps its
      // field and loader and just gains the list.
      if (loader) actions.set(name, {name, field: list, fills, loader: {name: loader, document, shape}});
      else actions.set(name, {...(known ?? {name, field: list}), fills});
    }
  // In the order in which the actions were first met, since setting a key again doesn't move it in
  // a Map.
  return [...actions.values()];
}
