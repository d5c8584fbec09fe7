/*
 * Keeps the lab results of one sample and builds their inputs from the categories that the service
 * configures. Each result is a text field named after its lab, in the same flat state as the
 * common fields. `valuesOf` separates the two, and both the timeline text and `hasValues` rely on
 * it.
 */
import type {Form, FormField} from '../controls/rows/formField';
import {randomKey} from '../platform/randomKey';
import {type Creator, slice} from '../platform/slice';
import type {LabsCategory, LabsMetadataItem} from '../reference/optionLists';
import {noOption, type PicklistOption} from '../reference/picklistOption';
import {commonFields, describing, optionsOf, procedure} from './procedure';

/** Stored entries name these even when they are empty; a service may add others. */
const LABS = `ACTC ACTK ALB ALCOHOL_BLOOD ALCOHOL_BREATH ALP ALT AMYLASE ANION_GAP APAP APHI AST BANDS BASOPHILS BE BILI BNP BUN CA CL COHB
CO2 CPK CPK_MB CR CRP CTNT DDIMER EGFR EOSINOPHILS ERYTHROCYTE_MORPHOLOGY ERYTHROCYTE_SEDIMENT_RATE GGT GLU HCG_SERUM HCG_URINE HCO3 HCT HGB
HS_CRP HS_CTNT HSTROPONIN HS_TROPONIN_UNIT ICA INR K LACTATE_ARTERIAL LACTATE_VENOUS LDH LEU LIPASE LYMPHOCYTES MCH MCHC MCV MESA MG MONOCYTES
MYOGLOBIN NA NEUTROPHILS NH3 NH4 NO3 OTHER OSMOLALITY PCO2 PHB PHT PH_ABG PH_VENOUS PLTS PO2 PO4 PRO PT PTH PH PTT RBC RDW
RETICULOCYTE_COUNT SAT SG SVO2 TBILI TCO2 TROPONIN WBC_DIFF WBC`.split(/\s/);
/**
 * Typed as a plain object, so the lab names are absent from `Labs`; this is why `labFields` has to
 * cast its field names.
 */
const noValues: object = Object.fromEntries(LABS.map(lab => [lab, '']));

const initial = {
  ...commonFields('Labs', 'addToTimeline', 'updateInputRows', 'nemsisCode'),
  ABG_ACCESS: noOption,
  ...noValues,
};
type Labs = typeof initial;
interface LabValue {
  readonly labName: string;
  readonly value: string | PicklistOption | null;
}

/**
 * `SET_LAB_VALUE` writes to whatever field `labName` gives, so labs beyond the fixed list are kept
 * as well. A reset draws a new random key, which sets the next entry apart from the last.
 */
export const labs = slice('labs', initial, e => ({
  SET_DATE_TIME: e.fields('time', 'date'),
  SET_LAB_VALUE: e.run<LabValue>((state, {labName, value}) => ({...state, [labName]: value})),
  SET_STATE: e.merge('labsState'),
  RESET_STATE: e.reset(() => ({key: String(randomKey())})),
  SAVE_LABS: e.event(),
}));

const NO_VALUES = ['key', 'date', 'time', 'comments', 'type'];
/**
 * Only text that is not empty counts, so '0' is a value, while '' and chosen options such as the
 * access or the assessor are not. Fields come in the order of the state: BE precedes PH_ABG even
 * if it was typed later.
 */
const valuesOf = (entry: object) =>
  Object.entries(entry).filter(([field, value]) => value && typeof value === 'string' && !NO_VALUES.includes(field));

export const labsProcedure = procedure(labs)({
  type: 'Labs',
  hide: ['attempts', 'successfulAttempt'],
  // The picked action has no field of its own here, so nothing is filled in.
  prefill: () => [],
  describe: entry => {
    const values = valuesOf(entry).map(([field, value]) => `${field}:${value}`);
    return `By ${describing.name(entry.assessedBy)}, Lab values: ${values.join(',')}, Comments: ${entry.comments}.`;
  },
});

export const labsForm: Form<Labs> = labsProcedure.form;
const BLOOD_GASES = 'Blood Gases';
const HEADINGS: Readonly<Record<string, string>> = {
  'Metabolic Panel': 'Metabolic',
  'Complete Blood Count': 'CBC',
  [BLOOD_GASES]: 'Blood Gasses',
  'Coagulation Panel': 'Coagulation',
};
/**
 * A category without a shorter heading is shown under its own name.
 */
export const headingOf = (category: string) => HEADINGS[category] ?? category;

/**
 * Makes the state's field name from the configured column, so 'wbc ' becomes 'WBC'. A missing
 * column gives '', which `labFields` filters out.
 */
const fieldOf = ({columnName}: LabsMetadataItem) => (columnName ?? '').trim().toUpperCase();
/** All values are set by one action; each has its own line for messages. */
const setterOf = (labName: string): Creator<[value: never]> =>
  Object.assign((value: LabValue['value']) => labs.do.SET_LAB_VALUE({labName, value}), {type: `${labs.do.SET_LAB_VALUE.type}/${labName}`});

/**
 * Not part of the configured labs: `labFields` appends it to the blood gases alone.
 */
const access: FormField<Labs> = {
  control: 'single',
  field: 'ABG_ACCESS',
  set: setterOf('ABG_ACCESS'),
  label: 'Access',
  testId: 'ABG_ACCES',
  options: optionsOf('labsOptions')('abgAccessOptions'),
};
/** The inputs of one category, as the service lists them. */
export const labFields = ({category, labsMetadata}: LabsCategory): readonly FormField<Labs>[] => [
  ...labsMetadata.filter(fieldOf).map(
    (lab): FormField<Labs> => ({
      control: 'number',
      field: fieldOf(lab) as keyof Labs,
      set: setterOf(fieldOf(lab)),
      label: lab.defaultUnits && !lab.defaultUnits.includes(';') ? `${lab.name} (${lab.defaultUnits})` : String(lab.name),
      testId: lab.columnName,
      id: lab.columnName,
      keys: '.-',
    }),
  ),
  ...(category === BLOOD_GASES ? [access] : []),
];
/**
 * Tells whether at least one lab of the category has a typed value. The access never counts, as it
 * is an option and not text.
 */
export const hasValues = (entry: object, {labsMetadata}: LabsCategory) => {
  const filled = new Map(valuesOf(entry));
  return labsMetadata.some(lab => filled.has(fieldOf(lab)));
};
