/*
 * Holds the option lists in one slice of the store, grouped as in the optionLists table. That
 * table drives the initial state, the names of the setters and their types, so a new row there
 * yields an empty list and a typed action without further code here. Groups with other shapes or
 * working values are laid over the generated ones, and their actions are written by hand with
 * within or e.run. Reducers copy the groups they change and leave the others as they are, which
 * matters because initial is also used for resets and by numberRange to test whether a path is a
 * list.
 */
import type {ApplicationRule} from '../fieldrules/rules';
import type {CadRecord} from '../platform/api';
import {withByPath} from '../platform/paths';
import {type Effect, type Reduce, slice} from '../platform/slice';
import {
  type CustomStrokeScaleQuestion,
  type ExamValues,
  type LabsCategory,
  listActions,
  optionLists,
  type PnProcedureOptionCategory,
  type StateCounties,
  type StrokeQuestionGroup,
} from './optionLists';
import {noOption, noOptions, type Options, type PicklistOption} from './picklistOption';
import type {CustomSignatureForm, SignerOption} from './signatureForms';

export interface PhoneDetail {
  readonly key: string;
  readonly number: string;
  readonly type: PicklistOption | null;
}
export interface EmailDetail {
  readonly key: string;
  readonly address: string;
  readonly type: PicklistOption | null;
}

type Table = typeof optionLists;
/**
 * The same groups and lists as the table, with the rows that describe loading replaced by the
 * lists themselves.
 */
type Lists = {readonly [G in keyof Table]: {readonly [L in keyof Table[G]]: Options}};
/**
 * All lists start as the same noOptions value, so a list must be replaced and never changed in
 * place.
 */
const lists = Object.fromEntries(
  Object.entries(optionLists).map(([group, rows]) => [group, Object.fromEntries(Object.keys(rows).map(list => [list, noOptions]))]),
) as Lists;

/** The patient stands first among the insured persons. */
export const PATIENT_INSURED_OPTION: PicklistOption = {id: 0, ptid: null, name: 'Patient'};
/**
 * Used both at the start and by RESET_FORM_TEXT, so a text field added here is cleared there too.
 */
const noFormText = {
  headerText: '',
  acknowledgmentText: '',
  sectionIText: '',
  sectionIIText: '',
  sectionIIIText: '',
  isStandardSignatureConfigured: false,
};

/**
 * A group named here replaces the generated one, so it has to spread its lists again to keep them.
 * The casts on empty arrays give the fields their row types, which OptionsState and the setters
 * take over.
 */
const initial = {
  ...lists,
  vitalOptions: {
    ...lists.vitalOptions,
    raceStrokeScaleQuestionAnswers: [] as readonly StrokeQuestionGroup[],
    nihPositiveStrokeScaleQuestionAnswers: [] as readonly StrokeQuestionGroup[],
  },
  neuroOptions: {...lists.neuroOptions, customStrokeScaleScoreOptions: [] as readonly CustomStrokeScaleQuestion[]},
  bodySurveyOptions: {...lists.bodySurveyOptions, examValueOptions: [] as readonly ExamValues[]},
  addressOptions: {countyOptions: [] as readonly StateCounties[]},
  labsOptions: {...lists.labsOptions, labsConfigOptions: [] as readonly LabsCategory[]},
  pnProcedureOptions: {pertinentNegativeProcedureOptions: [] as readonly PnProcedureOptionCategory[]},
  insuranceInformationOptions: {...lists.insuranceInformationOptions, insuredOptions: [PATIENT_INSURED_OPTION] as Options},
  /** With the phone or e-mail row being edited and what was typed or chosen for it. */
  patientDemographicsOptions: {
    ...lists.patientDemographicsOptions,
    number: '',
    phoneType: noOption,
    phoneDetail: null as PhoneDetail | null,
    email: '',
    emailType: noOption,
    emailDetail: null as EmailDetail | null,
  },
  ventilatorOptions: {...lists.ventilatorOptions, previousVentilatorState: null as object | null | undefined},
  signatureOptions: {
    ...lists.signatureOptions,
    signatureTypeOptions: [] as readonly SignerOption[],
    customSignatureTranformedOptions: [] as readonly CustomSignatureForm[],
    ...noFormText,
  },
  initialPatientAllergiesState: noOptions,
  cadImportOptions: {data: [] as readonly CadRecord[]},
  rulesOptions: {
    applicationRules: [] as readonly ApplicationRule[],
    /** The rules under each setter type that they name. */
    indexedApplicationRules: {} as Readonly<Record<string, readonly ApplicationRule[]>>,
  },
  /** Pertinent negatives and NOT values by the element that they are allowed for. */
  allPNNVOptions: {'eNarrative.01': noOptions} as Readonly<Record<string, Options>>,
};
type OptionsState = typeof initial;

/**
 * Puts an underscore before each capital and raises the rest: doseUnitsOptions becomes
 * DOSE_UNITS_OPTIONS. Digits equal their own lower case and so get no underscore.
 */
type Snake<Text extends string> = Text extends `${infer C}${infer Rest}`
  ? `${C extends Lowercase<C> ? '' : '_'}${Uppercase<C>}${Snake<Rest>}`
  : '';
/**
 * A row that is a plain string is itself the action name, and a tuple may give the name as its
 * third item. Otherwise the name comes from the list, as doseUnitsOptions gives
 * SET_DOSE_UNITS_OPTIONS. These types must agree with the names that listActions makes at run
 * time, since the cast on setters hides a difference.
 */
type ActionName<List extends string, Row> = Row extends string
  ? Row
  : Row extends readonly [string, string, infer Name extends string, ...unknown[]]
    ? Name
    : `SET_${Snake<List>}`;
/**
 * A union with one pair of action name and list type for each row of the table; setters looks up
 * the argument of each creator in it.
 */
type Setter = {
  [G in keyof Table]: {
    [L in keyof Table[G] & string]: [name: ActionName<L, Table[G][L]>, list: OptionsState[G][L & keyof OptionsState[G]]];
  }[keyof Table[G] & string];
}[keyof Table];

/** These are shown page by page: the next rows join those that are there. */
const PAGED = ['SET_CHUNK_PATIENT_ALLERGY_OPTIONS', 'SET_CHUNKED_PATIENT_MEDICAL_HISTORY'];
type Groups = Readonly<Record<string, Readonly<Record<string, Options>>>>;
const setters = Object.fromEntries(
  listActions(optionLists).map(({name, field, fills}) => {
    const reduce = (state: Groups, action: object): Groups => {
      // The rows travel under the action's own field name. The loaders build the same actions by
      // hand from type and field, without carry, so both sides have to keep to that form.
      const rows = action[field as keyof typeof action] as Options;
      const filled = fills.map(([group, list]) => {
        // A page is added to what is shown, so 20 rows followed by 5 give 25. Sending a page twice
        // would show its rows twice; starting over needs a reset first.
        const shown = PAGED.includes(name) ? (state[group]?.[list] ?? []) : undefined;
        return [group, {...state[group], [list]: shown ? [...shown, ...rows] : rows}];
      });
      // The filled groups are keyed by name and each is built from the old state, so one action
      // can fill only one list within a group.
      return {...state, ...Object.fromEntries(filled)};
    };
    return [name, {carry: (rows: Options) => ({[field]: rows}), reduce: reduce as Reduce}];
  }),
) as unknown as {[S in Setter as S[0]]: Effect<[list: S[1]], object>};

/** What the service lets the crew choose from, and the values that pickers and workers share. */
export const options = slice('options', initial, e => {
  /** Sets fields of one group. */
  const within = <G extends keyof OptionsState, F extends keyof OptionsState[G]>(group: G, ...fields: F[]) =>
    e.run((state, carried: Pick<OptionsState[G], F>) => {
      // Takes just the named fields, which keeps the action's type out of the state. A named field
      // that the action lacks is set to undefined rather than left alone.
      const values = Object.fromEntries(fields.map(field => [field, carried[field]]));
      return {...state, [group]: {...state[group], ...values}};
    });
  return {
    ...setters,
    GET_MEDICATIONS_OPTIONS: e.event(),
    SET_DYNAMIC_RANGE_OPTIONS: e.run((state, {path, dynamicRangeOptions}: {readonly path: string; readonly dynamicRangeOptions: Options}) =>
      withByPath(state, path, dynamicRangeOptions),
    ),
    SET_ALL_PNNV_OPTIONS: e.run((state, {allPNNVOptions}: Pick<OptionsState, 'allPNNVOptions'>) => ({
      ...state,
      allPNNVOptions: {...state.allPNNVOptions, ...allPNNVOptions},
    })),
    SET_APPLICATION_RULES: within('rulesOptions', 'applicationRules'),
    SET_INDEXED_APPLICATION_RULES: within('rulesOptions', 'indexedApplicationRules'),
    SET_PHONE: within('patientDemographicsOptions', 'number', 'phoneDetail'),
    SET_PHONE_TYPE: within('patientDemographicsOptions', 'phoneType', 'phoneDetail'),
    DELETE_PHONE: within('patientDemographicsOptions', 'phoneDetail'),
    SET_EMAIL: within('patientDemographicsOptions', 'email', 'emailDetail'),
    SET_EMAIL_TYPE: within('patientDemographicsOptions', 'emailType', 'emailDetail'),
    DELETE_EMAIL: within('patientDemographicsOptions', 'emailDetail'),
    SET_VENTILATOR_PREVSTATE: within('ventilatorOptions', 'previousVentilatorState'),
    SET_CAD_RECORDS: within('cadImportOptions', 'data'),
    RESET_CAD_RECORDS: e.run(state => ({...state, cadImportOptions: initial.cadImportOptions})),
    SET_FORM_TEXT: e.run((state, texts: Omit<typeof noFormText, 'isStandardSignatureConfigured'>) => {
      // Picked one by one, as spreading the whole action would copy its type into the group.
      const {headerText, acknowledgmentText, sectionIText, sectionIIText, sectionIIIText} = texts;
      // The flag depends on the arrival of a form and not on its words: a form with empty texts is
      // still configured.
      const form = {headerText, acknowledgmentText, sectionIText, sectionIIText, sectionIIIText, isStandardSignatureConfigured: true};
      return {...state, signatureOptions: {...state.signatureOptions, ...form}};
    }),
    RESET_FORM_TEXT: e.run(state => ({...state, signatureOptions: {...state.signatureOptions, ...noFormText}})),
    RESET_PATIENT_ALLERGIES_OPTIONS: e.run(state => ({...state, patientAllergiesOptions: initial.patientAllergiesOptions})),
    RESET_INSURED_OPTIONS: e.run(state => ({
      ...state,
      insuranceInformationOptions: {
        ...state.insuranceInformationOptions,
        insuredOptions: initial.insuranceInformationOptions.insuredOptions,
      },
    })),
    // Sign-out and a change of service: no list of one service may be offered in another.
    'configurations/RESET_CONFIG': e.reset(),
  };
});
