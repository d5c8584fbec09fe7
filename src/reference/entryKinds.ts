import type {PicklistOption} from './picklistOption';

export type TimelineItemType = 'Vitals' | 'Procedures' | 'Medications' | 'Times' | 'Assessments' | 'ECG';

/** What every entry in the report's lists has. */
export interface Entry {
  readonly key: string;
  readonly date: string;
  readonly time: string;
  readonly pta: boolean;
  readonly comments?: string;
  readonly assessedBy: PicklistOption | null;
  readonly isEkgImport: number | null;
}

/**
 * One kind of documented entry: its page, its timeline item, the checks of its date and time and what service rules know of it follow
 * from here. Its names differ from place to place, and stored reports, rules and peers know each of them.
 */
export interface EntryKind {
  /** Stored as the entry's `type`; the code table and the usual answers of the service name it so. */
  readonly type: string;
  /** The name under which vitals link to it, where that is another. */
  readonly link?: string;
  readonly slice: string;
  /** The prefix of its setters, where that isn't the slice's key. */
  readonly prefix?: string;
  /** The list of `patient` that holds its entries. */
  readonly list: string;
  readonly route: string;
  /** Its place and name among the actions that can be added to the timeline. */
  readonly chooser?: readonly [id: number, name: string];
  /** Title of its timeline item, and the action that a tap on it dispatches: a name of its own, which nothing else declares. */
  readonly event: string;
  readonly opener: string;
  readonly itemType?: TimelineItemType;
  /** The setters of the checked fields beside date and time, a field of another name after a colon. */
  readonly fields?: string;
  /** Where service rules call the section, its page or its place in the report otherwise. */
  readonly inRules?: {readonly label?: string; readonly page?: string; readonly place?: string};
}

const tab = (page: string) => `/tabs/${page}`;
export const ENTRY_KINDS = [
  {
    type: 'Vitals',
    slice: 'vitals',
    list: 'patientVitals',
    route: tab('vitals'),
    event: 'Vitals',
    opener: 'SET_VITAL_ITEM',
    itemType: 'Vitals',
    fields:
      'HEART_RATE SPCO:spCO MAP_VITAL RESPIRATION_RATE SPO2 SPMET:spMet ETCO2:etCO2 GLUCOSE SYSTOLIC_BLOOD_PRESSURE:systolicBP DIASTOLIC_BLOOD_PRESSURE:diastolicBP COMMENTS',
  },
  {
    type: 'Medication',
    slice: 'addMedicationAdministered',
    list: 'medicationAdministeredStateList',
    route: tab('medicationsAdministered'),
    chooser: [1, 'Medications'],
    event: 'Medication Administered',
    opener: 'SET_ADD_MEDICATION_ADMINISTERED_ITEM',
    itemType: 'Medications',
    fields: 'DOSE RATE CONCENTRATION LOT_NUMBER COMMENTS',
    inRules: {label: 'Add Medication Administered', place: 'medicationAdministeredStateList.addMedicationAdministeredData'},
  },
  {
    type: 'Cardiac',
    slice: 'cardiac',
    list: 'cardiacStateList',
    route: tab('cardiacProcedure'),
    chooser: [2, 'Cardiac'],
    event: 'Cardiac',
    opener: 'SET_CARDIAC_PROCEDURE_ITEM',
    fields: 'HEART_RATE JOULES',
  },
  {
    type: 'Intubation',
    slice: 'intubation',
    list: 'intubationStateList',
    route: tab('intubationProcedure'),
    chooser: [3, 'Intubation'],
    event: 'Intubation',
    opener: 'SET_INTUBATION_PROCEDURE_ITEM',
    fields: 'DECISION_TO_MANAGE_DATE DECISION_TO_MANAGE_TIME ABANDONED_DATE ABANDONED_TIME',
    inRules: {page: '/tabs/intubation'},
  },
  {
    type: 'Airway',
    slice: 'airway',
    list: 'airwayStateList',
    route: tab('airwayProcedure'),
    chooser: [4, 'Airway'],
    event: 'Airway',
    opener: 'SET_AIRWAY_PROCEDURE_ITEM',
    fields: 'FLOW FIO2:fiO2 HUMIDITY AIR_TEMPERATURE PRESSURE INSPIRATORY_PRESSURE EXPIRATORY_PRESSURE',
  },
  {
    type: 'Childbirth',
    slice: 'childbirthOB',
    list: 'childbirthOBStateList',
    route: tab('childbirthOBProcedure'),
    chooser: [5, 'Childbirth / OB'],
    event: 'Childbirth / OB',
    opener: 'SET_CHILDBIRTHOB_PROCEDURE_ITEM',
    fields: 'FETAL_HR:fetalHR CONTRACTIONS_FREQ CONTRACTIONS_DUR SIZE',
  },
  {
    type: 'Initiate IV',
    slice: 'initiateIv',
    list: 'initiateIvStateList',
    route: tab('initiateIVProcedure'),
    chooser: [6, 'Initiate IV'],
    event: 'Initiate IV',
    opener: 'SET_INITIATE_IV_PROCEDURE_ITEM',
  },
  {
    type: 'Immobilization',
    slice: 'immobilization',
    list: 'immobilizationStateList',
    route: tab('immobilizationProcedure'),
    chooser: [7, 'Immobilization'],
    event: 'Immobilization',
    opener: 'SET_IMMOBILIZATION_PROCEDURE_ITEM',
  },
  {
    type: 'Medical Consult',
    slice: 'medicalConsult',
    list: 'medicalConsultStateList',
    route: tab('medicalConsultProcedure'),
    chooser: [8, 'Medical Consult'],
    event: 'Medical Consult',
    opener: 'SET_MEDICAL_CONSULT_PROCEDURE_ITEM',
    fields: 'PHYSICIAN OTHER_PHYSICIAN METHOD',
  },
  {
    type: 'Extrication',
    slice: 'extrication',
    list: 'extricationStateList',
    route: tab('extricationProcedure'),
    chooser: [9, 'Extrication'],
    event: 'Extrication',
    opener: 'SET_EXTRICATION_PROCEDURE_ITEM',
  },
  {
    type: 'Rescue',
    slice: 'rescue',
    list: 'rescueStateList',
    route: tab('rescueProcedure'),
    chooser: [10, 'Rescue'],
    event: 'Rescue',
    opener: 'SET_RESCUE_PROCEDURE_ITEM',
  },
  {
    type: 'Ventilator',
    slice: 'ventilator',
    list: 'ventilatorStateList',
    route: tab('ventilatorProcedure'),
    chooser: [11, 'Ventilator'],
    event: 'Ventilator',
    opener: 'SET_VENTILATOR_PROCEDURE_ITEM',
    fields:
      'MODE BREATH_TYPE TIDAL_VOLUME PEEP:pEEP FIO2:fiO2 AIR_TEMPERATURE PRESSURE_SUPPORT FLOW_RATE SENSITIVITY MEAN_AIRWAY_PRESSURE HERTZ INO:iNO PEAK_INSP_PRESSURE PLATEAU_PRESSURE AUTO_PEEP:autoPEEP MINUTE_VENT EXHALED_TIDAL_VOLUME ET_CUFF_PRESSURE_MEASUREMENT:eTCuffPressureMeasurement',
  },
  {
    type: 'Hosp. Notify',
    slice: 'hospitalNotify',
    list: 'hospitalNotifyStateList',
    route: tab('hospitalNotifyProcedure'),
    chooser: [12, 'Hospital Notify'],
    event: 'Hospital Notify',
    opener: 'SET_HOSPITAL_NOTIFY_PROCEDURE_ITEM',
    fields: 'METHOD',
    inRules: {place: 'hospitalNotify'},
  },
  {
    type: 'Wound Care',
    slice: 'woundCare',
    list: 'woundCareStateList',
    route: tab('woundCareProcedure'),
    chooser: [13, 'Wound Care'],
    event: 'Wound Care',
    opener: 'SET_WOUND_CARE_PROCEDURE_ITEM',
    fields: 'ACTIONS SITE SIZE',
  },
  {
    type: 'Imaging/Ultrasound',
    slice: 'imagingUltrasound',
    list: 'imagingUltrasoundStateList',
    route: tab('imagingUltrasoundProcedure'),
    chooser: [14, 'Imaging / Ultrasound'],
    event: 'Imaging/Ultrasound',
    opener: 'SET_IMAGING_ULTRASOUND_ITEM',
  },
  {
    type: 'Drain',
    slice: 'drain',
    list: 'drainStateList',
    route: tab('drainProcedure'),
    chooser: [15, 'Drain'],
    event: 'Drain',
    opener: 'SET_DRAIN_PROCEDURE_ITEM',
  },
  {
    type: 'Titrate',
    slice: 'titrate',
    list: 'titrateStateList',
    route: tab('TITRATE_PROCEDURE'),
    chooser: [16, 'Titrate'],
    event: 'Titrate',
    opener: 'SET_TITRATE_PROCEDURE_ITEM',
    fields: 'COMMENTS',
    inRules: {page: '/tabs/titrate'},
  },
  {
    type: 'Operations',
    slice: 'operations',
    list: 'operationsStateList',
    route: tab('operationsProcedure'),
    chooser: [17, 'Operations'],
    event: 'Operations',
    opener: 'SET_OPERATIONS_PROCEDURE_ITEM',
  },
  {
    type: 'Labs',
    slice: 'labs',
    list: 'labsStateList',
    route: tab('labsProcedure'),
    chooser: [18, 'Labs'],
    event: 'Labs',
    opener: 'SET_LABS_PROCEDURE_ITEM',
  },
  {
    type: 'PnProcedure',
    link: 'Pert Neg Proc',
    slice: 'pnProcedure',
    list: 'patientVitals_pertNegProcs',
    route: tab('pertinentNegativeProcedure'),
    chooser: [19, 'Pertinent Negative Procedure'],
    event: 'Pertinent Negative Procedure',
    opener: 'SET_PN_PROCEDURE_ITEM',
  },
  {
    type: 'PnMedication',
    link: 'Pert Neg Med',
    slice: 'patientVitals_pertNegMeds',
    prefix: 'pnMedication',
    list: 'patientVitals_pertNegMeds',
    route: tab('pnMedicationProcedure'),
    chooser: [20, 'Pertinent Negative Medication'],
    event: 'PN Medication',
    opener: 'SET_PN_MEDICATION_ITEM',
    fields: 'MEDDOSE:medDose',
    inRules: {label: 'PN Medication'},
  },
] as const satisfies readonly EntryKind[];

export type EntryType = (typeof ENTRY_KINDS)[number]['type'];
const find = (fits: (kind: EntryKind) => boolean): EntryKind | undefined => ENTRY_KINDS.find(fits);

export const kindOf = (type: EntryType): EntryKind => find(kind => kind.type === type) as EntryKind;
/** The kind that a timeline item stands for; call times and notes stand for none. */
export const kindOfItem = (rowActionType: string) => find(({opener}) => rowActionType === `timeline/${opener}`);
/** The kind that a vitals row is linked to by its `vsAction`. */
export const linkedKind = (vsAction: string | null | undefined) =>
  find(kind => vsAction === (kind.link ?? kind.type) && kind.type !== 'Vitals');
