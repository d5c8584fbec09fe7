/*
 * Keeps the patient's insurance policies: the list, the policy being typed and the key of the one
 * removed last. `policies` describes the form and its list to the shared adding code, which checks
 * an entry, adds it and clears the form through the actions named there. A watcher derives the
 * people who can be insured from the patient and the relatives entered elsewhere, and clears the
 * insured on the form when that person is gone.
 */
import {type Form, rowsOf, within} from '../../controls/rows/formField';
import {messageOf} from '../../fieldrules/fieldChecks';
import {errorMessageForAction} from '../../fieldrules/ruleErrors';
import {slice} from '../../platform/slice';
import {clientData} from '../../reference/importState';
import {options, PATIENT_INSURED_OPTION} from '../../reference/options';
import {noOption, type Options} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';
import type {State} from '../../state';
import type {Adding} from '../adding';
import {offered} from './offered';
import {relationshipsAndGuarantors as persons, relatives} from './relationshipsAndGuarantors';

/**
 * The blank policy, which also gives the entry type its fields: a field added here becomes part of
 * form, list and report alike.
 */
const noPolicy = {
  key: '',
  insuranceCarrier: '',
  groupName: '',
  groupNumber: '',
  policy: '',
  priority: noOption,
  insured: noOption,
  active: false,
  /** Comes with a patient's record: names the insurer where no carrier was typed. */
  companyCoded: noOption,
};
type InsuranceEntry = Readonly<typeof noPolicy>;

/** Who pays for the patient. */
export const insuranceInformation = slice(
  'insuranceInformation',
  {
    insuranceInformationList: [] as readonly InsuranceEntry[],
    /** Being entered. */
    insuranceInformationData: noPolicy,
    /** Removed last. */
    selectedInsuranceKey: null as string | null,
  },
  e => ({
    ...e.inner('insuranceInformationData', policy => ({CLEAR_INSURANCE_INFORMATION_DATA: policy.reset()})),
    SET_SELECTED_INSURANCE: e.set('selectedInsuranceKey'),
    REMOVE_INSURANCE_INFORMATION: e.set('selectedInsuranceKey'),
    SET_INSURANCE_INFORMATION_STATE: e.replace('insuranceInformationState'),
    RESET_STATE: e.reset(),
  }),
);
const set = insuranceInformation.do;

/** The patient, and the relatives who have a name or a relationship. */
const insuredOptions = (state: State): Options => [
  PATIENT_INSURED_OPTION,
  ...relatives.list(state).flatMap(({key, ptid, firstName, lastName, relationship}) => {
    // Empty parts drop out before joining: Ann, Lee and Spouse give 'Ann Lee (Spouse)', a last
    // name alone gives ' Lee' with its leading space.
    const name = [firstName, lastName && ` ${lastName}`, relationship?.name && ` (${relationship.name})`].filter(Boolean).join('');
    // The id is numeric here although the key is a string, so a stored insured has to be compared
    // with the number.
    return name ? {id: Number(key), ptid, name} : [];
  }),
];
/**
 * The options aren't kept in this slice, so they are built anew when the relatives are changed,
 * filled or reset, and after an import of client data.
 */
export const insuranceInformationSection = section(insuranceInformation)({
  name: 'saveInsuranceInformation',
  place: 'billing.insuranceInformation',
  reset: set.RESET_STATE,
  fill: set.SET_INSURANCE_INFORMATION_STATE,
  watchers: [
    offered({
      name: 'setInsuredOptions',
      on: [
        persons.do.SET_RELATIONSHIPS_AND_GUARANTORS_LIST,
        persons.do.SET_RELATIONSHIPS_AND_GUARANTORS_STATE,
        persons.do.RESET_RELATIONSHIPS_AND_GUARANTORS_STATE,
        clientData.do.ON_CLIENT_DATA_IMPORT_SUCCESS,
      ],
      from: insuredOptions,
      set: options.do.SET_INSURED_OPTIONS,
      // Looks at the policy on the form alone; policies already in the list keep the insured they
      // were saved with.
      chosen: ({insuranceInformation}) => insuranceInformation.insuranceInformationData.insured,
      unset: () => set.SET_INSURED(null),
    }),
  ],
});

/**
 * Aims the setters of the rows at the nested record, so typing leaves the list untouched until the
 * entry is added.
 */
const entry = within(insuranceInformation, 'insuranceInformationData');
const form: Form<InsuranceEntry> = {
  initial: entry.initial,
  record: ({insuranceInformation}) => insuranceInformation.insuranceInformationData,
};
const {text, single, toggle} = rowsOf(entry);
const texts = [
  text('insuranceCarrier', 'Insurance Carrier', {wide: 'line of-4'}),
  text('groupName', 'Group Name', {wide: 'line of-4'}),
  text('groupNumber', 'Group Number', {wide: 'line of-4'}),
  text('policy', 'Policy'),
];

/** A policy needs its carrier, whatever else is wrong with it. */
export const carrierMissing = ({insuranceCarrier}: InsuranceEntry) => (insuranceCarrier.trim() ? undefined : 'Insurance Carrier Required');
export const policies: Adding<InsuranceEntry> = {
  name: 'Insurance policies',
  form,
  fields: [
    ...texts,
    single('priority', 'Priority', {options: ({options}) => options.insuranceInformationOptions.priorityOptions}),
    single('insured', 'Insured', {phi: true, wide: 'line', options: ({options}) => options.insuranceInformationOptions.insuredOptions}),
    toggle('active', 'Active', {wide: 'line'}),
  ],
  list: ({insuranceInformation}) => insuranceInformation.insuranceInformationList,
  set: set.SET_INSURANCE_INFORMATION_LIST,
  clear: set.CLEAR_INSURANCE_INFORMATION_DATA,
  // The typed carrier wins; a policy from a patient's record may have none and then goes by its
  // coded company. The payer options use this name too.
  nameOf: ({insuranceCarrier, companyCoded}) => insuranceCarrier || (companyCoded?.name ?? ''),
  // Runs when no other check is passed to `addEntry`. Undefined lets the entry in.
  refuse: (entry, {rules}) => {
    // A text is at fault either by its present value or by an error that the rules already hold
    // for its setter.
    const isFaulty = texts.some(
      ({set, field}) => messageOf(set.type, entry[field], false) || errorMessageForAction(rules.xsdErrors, set.type, '', true),
    );
    // Faulty texts refuse the entry before the carrier is looked at.
    return isFaulty ? '' : carrierMissing(entry);
  },
  // This action just notes the key; the shortened list comes through `set`, which is also what the
  // payer options listen to.
  removing: ({key}) => set.REMOVE_INSURANCE_INFORMATION(key),
  testId: (_, place) => `clear_filter_icon_${place}`,
};
