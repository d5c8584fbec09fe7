/*
 * Keeps the signatures given on a service's own forms, together with the one being edited.
 * Choosing a value copies its ids and names into the edited record, the field setters and the
 * drawing fill in the rest, and saving writes the result into two lists. Entry n of prFormsCustom
 * belongs to entry n of prFormsSignature, so each change must touch both at the same place.
 * Saving, deleting and dropping end in SAVE_CUSTOM_SIGNATURE_TO_PCR, which the section at the end
 * names as a trigger for storing. Choosing must come before saving, as nothing is saved without a
 * selected value.
 */
import {type Form, type FormField, noteFilled, rowsOf} from '../controls/rows/formField';
import {withoutErrorsMatching} from '../fieldrules/ruleErrors';
import {rules} from '../fieldrules/rules';
import {currentTimeInZoneWithSeconds} from '../platform/dateTime';
import {showAlert} from '../platform/failures';
import {Logger} from '../platform/logger';
import type {PcrDocument} from '../platform/pcrStore';
import {batch, slice} from '../platform/slice';
import type {App} from '../platform/store';
import {timeZoneOf} from '../reference/configurations';
import type {PicklistOption} from '../reference/picklistOption';
import {type CustomSignatureValue, isOfCrew} from '../reference/signatureForms';
import {openReportId} from '../report/engine/home';
import {section} from '../report/engine/section';
import type {State} from '../state';
import {ask} from './ask';
import {fillFormText} from './fillFormText';

type Id = PicklistOption['id'];

/**
 * Serves both as the starting value and as the source of the record's type, hence the casts that
 * widen null. A record is identified by formId and signatureId together. The names and
 * __textInfoRequired are copied in from the value, so that a signed record can be turned back into
 * one.
 */
const record = {
  formId: null as Id,
  signatureId: null as Id,
  /** The drawing as Base64. */
  signature: '',
  dt: null as string | null,
  /** The form's number in the report, shared by all who sign it. */
  seq: null as number | null,
  lockForm: null,
  signingReason: '',
  signatoryName: '',
  signatoryRelation: '',
  signatoryPhone: '',
  __name: '' as string | null,
  __parentName: '' as string | null,
  __textInfoRequired: 0,
};
type CustomSignatureRecord = typeof record;
export type SignatureMode = 'standardSignature' | 'customSignature';
/**
 * Holds what belongs to editing rather than to a finished signature. The drawing exists in two
 * shapes: tempSignature is a whole "data:" address, while signature in the record is the bare
 * Base64. Loading adds the prefix and saving cuts it off again.
 */
const clientData = {
  /** The signature being made or changed. */
  prFormsSignatureObj: record,
  /** The last number given to a form. */
  counter: 0,
  currentSelectedOption: null as CustomSignatureValue | null,
  /** The drawing with its prefix. */
  tempSignature: '',
  acknowledgePrivacyNotice: false,
  term: '',
  acknowledgedPrivacyNotices: [] as readonly Id[],
  deleteChipId: {formId: null as Id, signatureId: null as Id},
  signatureType: 'standardSignature' as SignatureMode,
};
type ClientData = typeof clientData;

const PNG = 'data:image/png;base64,';
/** What a chosen value makes of the record. */
const signing = ({prFormsSignatureObj, currentSelectedOption: value}: ClientData): Partial<ClientData> => ({
  prFormsSignatureObj: {
    ...prFormsSignatureObj,
    formId: value?.parentID ?? null,
    signatureId: value?.id ?? null,
    __name: value?.name ?? '',
    __parentName: value?.parentName ?? '',
    __textInfoRequired: value?.textInfoRequired ?? 0,
  },
});

/** Signatures on the service's own forms: two lists whose entries belong together by their places. */
export const customFormSignature = slice(
  'customSignatures',
  {
    prFormsCustom: [] as readonly Pick<CustomSignatureRecord, 'formId' | 'seq' | 'dt'>[],
    prFormsSignature: [] as readonly CustomSignatureRecord[],
    customSignatureClientData: clientData,
  },
  e => ({
    SAVE_PR_FORMS_CUSTOM: e.set('prFormsCustom'),
    SAVE_CUSTOM_SIGNATURE: e.set('prFormsSignature'),
    SAVE_CUSTOM_SIGNATURE_CLIENT_DATA: e.set('customSignatureClientData'),
    ...e.inner('customSignatureClientData', c => ({
      ...c.inner('prFormsSignatureObj', r => ({
        SET_SIGNED_CUSTOM_SIGNATURE: r.set('signature'),
        SET_CUSTOM_SIGNATURE_SIGNING_REASON: r.set('signingReason'),
        SET_CUSTOM_SIGNATURE_SIGNATORY_NAME: r.set('signatoryName'),
        SET_CUSTOM_SIGNATURE_SIGNATORY_RELATION: r.set('signatoryRelation'),
        SET_CUSTOM_SIGNATURE_SIGNATORY_PHONE: r.set('signatoryPhone'),
      })),
      LOAD_CUSTOM_SIGNATURE_DATA: c.set('prFormsSignatureObj', ({prFormsSignatureObj: {signature}}) => ({tempSignature: PNG + signature})),
      SET_CUSTOM_SIGNATURE_CURRENT_SELECTED_OPTION: c.set('currentSelectedOption', signing),
      SET_CUSTOM_SIGNATURE_COUNTER: c.set('counter'),
      SET_CUSTOM_SIGNATURE_TERM: c.set('term'),
      SET_CUSTOM_SIGNATURE_ACKNOWLEDGED_PRIVACY_NOTICES: c.set('acknowledgedPrivacyNotices'),
      SAVE_TEMP_SIGNATURE: c.set('tempSignature'),
      SET_SELECTED_CHECKBOX: c.set('acknowledgePrivacyNotice'),
      RESET_CUSTOM_SIGNATURE_CLIENT_DATA: c.run(data => {
        // Only these four return to their start. The counter, the term, the checkbox, the
        // agreements and the signature type outlive a reset, so numbering goes on and nobody has
        // to agree to the same form twice.
        const {prFormsSignatureObj, currentSelectedOption, tempSignature, deleteChipId} = clientData;
        return {...data, prFormsSignatureObj, currentSelectedOption, tempSignature, deleteChipId};
      }),
    })),
    CUSTOM_SIGNATURE_CLEAR_ALL: e.reset(() => ({customSignatureClientData: {...clientData, signatureType: 'customSignature' as const}})),
    SET_CUSTOM_SIGNATURES: e.replace('customFormSignature'),
    SAVE_CUSTOM_SIGNATURE_TO_PCR: e.event(),
    RESET_CUSTOM_SIGNATURE: e.reset(),
  }),
);
const set = customFormSignature.do;
const dataOf = (state: State) => state.customFormSignature.customSignatureClientData;

/**
 * A signature loaded for change counts as well, since loading puts its drawing into tempSignature.
 * A value that is merely selected does not count, because ids and names are not looked at.
 */
export const hasUnsavedCustomSignature = ({prFormsSignatureObj: edited, tempSignature}: ClientData): boolean =>
  Boolean(edited.signingReason || edited.signatoryName || edited.signatoryRelation || edited.signatoryPhone || tempSignature);

interface Keyed extends CustomSignatureRecord {
  readonly key: string;
}
/** What signatories write beside their signature. Rules name the value that they are about by the ids of form and value. */
export const signatoryForm: Form<Keyed> = {
  initial: {...record, key: ''},
  record: state => {
    const edited = dataOf(state).prFormsSignatureObj;
    // Joins both ids into one text, so the key changes with the selected value. While nothing is
    // selected it reads "nullnull".
    return {...edited, key: `${edited.formId}${edited.signatureId}`};
  },
  keyed: true,
};
const {text, number} = rowsOf({
  initial: signatoryForm.initial,
  setters: {
    signingReason: set.SET_CUSTOM_SIGNATURE_SIGNING_REASON,
    signatoryName: set.SET_CUSTOM_SIGNATURE_SIGNATORY_NAME,
    signatoryRelation: set.SET_CUSTOM_SIGNATURE_SIGNATORY_RELATION,
    signatoryPhone: set.SET_CUSTOM_SIGNATURE_SIGNATORY_PHONE,
  },
});
const shared = {phi: true, atOnce: true, wide: 'phone-wide'} as const;
export const signatoryFields: readonly FormField<Keyed>[] = [
  text('signingReason', 'Reason for signing', {...shared, testId: 'reasonForSigning'}),
  text('signatoryName', 'Enter name of signatory', {...shared, testId: 'printedName'}),
  text('signatoryRelation', 'Relationship to patient', {...shared, testId: 'relationshipToPatient'}),
  number('signatoryPhone', 'Phone number', {...shared, mask: 'phone', testId: 'PhoneNumber', id: 'PhoneNumber'}),
];
/**
 * The fields needed when a value's textInfoRequired is 1, with the wording used in the alert.
 * Their order here is the order of the lines in that alert.
 */
const REQUIRED = [
  ['signingReason', 'Reason for Signing'],
  ['signatoryName', 'Printed Name of Signatory'],
  ['signatoryRelation', 'Relationship to Patient'],
  ['signatoryPhone', 'Phone Number'],
] as const;

/**
 * Both ids must match strictly, as one form can have several values to sign. Returns a test that
 * the array searches below can take directly.
 */
export const isFor = (value: CustomSignatureValue) => (signed: CustomSignatureRecord) =>
  signed.formId === value.parentID && signed.signatureId === value.id;
/** The value that was signed, also when its form is no longer offered. */
const valueOfRecord = ({signatureId, formId, __name, __parentName, __textInfoRequired}: CustomSignatureRecord): CustomSignatureValue => ({
  id: signatureId,
  name: __name,
  parentID: formId,
  parentName: __parentName,
  textInfoRequired: __textInfoRequired,
});

/** Turns to a value of a form, with its signature if there is one. Who has agreed to a form has done so for all its values. */
function selectValue(app: App, value: CustomSignatureValue) {
  // The state is read once, before the batch, so the lookups below all see the state as it was
  // before the reset.
  const {put, state} = app;
  const {options, patientDemographics, tripInformation, customFormSignature: now} = state();
  const signed = now.prFormsSignature.find(isFor(value));
  // If several options share the id, the last one counts. For a form that is no longer offered
  // this is undefined, and the term becomes an empty text.
  const form = options.signatureOptions.customSignatureTranformedOptions.findLast(({id}) => id === value.parentID);
  // The order matters. The reset clears the former edit, a found signature then fills the record
  // and the drawing, and the selected option lays its ids and names over that record. With the
  // reset last, the loaded signature would be lost.
  put(
    batch([
      set.RESET_CUSTOM_SIGNATURE_CLIENT_DATA(),
      ...(signed ? [set.LOAD_CUSTOM_SIGNATURE_DATA(signed)] : []),
      set.SET_CUSTOM_SIGNATURE_CURRENT_SELECTED_OPTION(value),
      set.SET_CUSTOM_SIGNATURE_TERM(fillFormText(form?.text, patientDemographics, tripInformation)),
      set.SET_SELECTED_CHECKBOX(now.customSignatureClientData.acknowledgedPrivacyNotices.includes(value.parentID)),
    ]),
  );
  // Comes after the batch, when signatoryForm.record already gives the newly selected record.
  noteFilled(app, signatoryForm, signatoryFields);
}
/**
 * Goes straight to the signature without asking about unsaved input; chooseValue is the way that
 * asks.
 */
export const loadCustomSignature = (app: App, signed: CustomSignatureRecord) => selectValue(app, valueOfRecord(signed));
export function chooseValue(app: App, value: CustomSignatureValue) {
  // Kept as a function so that it can be run later from the question. It reads the state when it
  // runs, not when the question is put.
  const choose = () => selectValue(app, value);
  if (hasUnsavedCustomSignature(dataOf(app.state()))) app.put(ask('changeSectionWarning', choose));
  else choose();
}

const logged = ({state}: App, change: string) => {
  const {user} = state();
  Logger.info(`Custom signature in PCR: ${openReportId(state())} ${change} by user: ${user.userId} in service: ${user.serviceId}`);
};
/** Saves the edited signature in its place or as a new one; false when something is missing, which has been told then. */
export function saveCustomSignature(app: App): boolean {
  const {put, state} = app;
  const {prFormsCustom, prFormsSignature, customSignatureClientData: data} = state().customFormSignature;
  const {prFormsSignatureObj: edited, currentSelectedOption: value, tempSignature, counter} = data;
  // Without a selected value or a drawing this ends silently. Only missing texts bring an alert.
  if (!value || !tempSignature) return false;
  const missing = value.textInfoRequired === 1 ? REQUIRED.filter(([field]) => !edited[field]) : [];
  if (missing.length) {
    const message = missing.map(([, label]) => `${value.name} ${label} Required`).join('\n');
    put(showAlert({message}));
    return false;
  }
  const dt = currentTimeInZoneWithSeconds(timeZoneOf(state()));
  const {formId} = edited;
  const place = prFormsSignature.findIndex(isFor(value));
  // A signature that is replaced keeps its number, another signature on the same form lends its
  // number, and only a form not yet signed gets a new one. With counter 4, the first signature on
  // a form gets 5 and the second one on it gets 5 too. For place -1 the lookup gives undefined and
  // falls through.
  const seq = prFormsSignature[place]?.seq ?? prFormsCustom.find(form => form.formId === formId)?.seq ?? counter + 1;
  // Keeps what follows the comma: "data:image/png;base64,AAAA" becomes "AAAA". A text without a
  // comma stays whole, as -1 + 1 is 0.
  const signed = {...edited, signature: tempSignature.slice(tempSignature.indexOf(',') + 1), dt, seq};
  // One pair of arguments serves both cases: with three entries, [3, 0] appends and [1, 1]
  // replaces the second. Both lists are spliced with it, which keeps them parallel.
  const [at, replaced] = place < 0 ? [prFormsSignature.length, 0] : [place, 1];
  logged(app, 'saved');
  // The storing event comes last, after the lists, the counter and the reset, so that what is
  // stored is the finished state without a leftover edit.
  put(
    batch([
      set.SAVE_CUSTOM_SIGNATURE(prFormsSignature.toSpliced(at, replaced, signed)),
      set.SAVE_PR_FORMS_CUSTOM(prFormsCustom.toSpliced(at, replaced, {formId, seq, dt})),
      set.SET_CUSTOM_SIGNATURE_COUNTER(Math.max(counter, seq)),
      set.RESET_CUSTOM_SIGNATURE_CLIENT_DATA(),
      set.SAVE_CUSTOM_SIGNATURE_TO_PCR(),
    ]),
  );
  return true;
}
export function deleteCustomSignature(app: App, signed: CustomSignatureRecord) {
  const {prFormsCustom, prFormsSignature} = app.state().customFormSignature;
  // Looks the signature up by its ids, so a copy of the record works as well. If it is not found,
  // nothing is changed, logged or stored.
  const place = prFormsSignature.findIndex(isFor(valueOfRecord(signed)));
  if (place < 0) return;
  logged(app, 'deleted');
  // The counter stays as it is, so the number of a deleted form is not given to another one.
  app.put(
    batch([
      set.SAVE_CUSTOM_SIGNATURE(prFormsSignature.toSpliced(place, 1)),
      set.SAVE_PR_FORMS_CUSTOM(prFormsCustom.toSpliced(place, 1)),
      set.RESET_CUSTOM_SIGNATURE_CLIENT_DATA(),
      set.SAVE_CUSTOM_SIGNATURE_TO_PCR(),
    ]),
  );
}

/** What rules say at once of the fields that are emptied. */
const withoutErrors = (state: State) => rules.do.SET_XSD_ERRORS(withoutErrorsMatching(state.rules.xsdErrors, ['state_customSignatures']));
export function dropCustomSignature({put, state}: App) {
  // Does nothing while no value is selected, which also spares a needless save.
  if (dataOf(state()).currentSelectedOption)
    put(batch([withoutErrors(state()), set.RESET_CUSTOM_SIGNATURE_CLIENT_DATA(), set.SAVE_CUSTOM_SIGNATURE_TO_PCR()]));
}
/**
 * Goes further than dropping: the counter returns to 0, and agreements and term are emptied too.
 * It needs no storing event, as the section lists this action itself under savedBy.
 */
export const clearCustomSignatures = ({put, state}: App) => put(batch([withoutErrors(state()), set.CUSTOM_SIGNATURE_CLEAR_ALL()]));
export function agreeToForm({put, state}: App) {
  const {acknowledgedPrivacyNotices, currentSelectedOption} = dataOf(state());
  // The form's id is added even if it is there already; selectValue only asks whether the list
  // includes it.
  const agreed = [...acknowledgedPrivacyNotices, currentSelectedOption?.parentID ?? null];
  put(batch([set.SET_SELECTED_CHECKBOX(true), set.SET_CUSTOM_SIGNATURE_ACKNOWLEDGED_PRIVACY_NOTICES(agreed)]));
}

/** The report with what crew members have signed alone. The forms keep their numbers. */
export function withCrewsForms(report: PcrDocument): PcrDocument {
  const {prFormsCustom, prFormsSignature, __customSignatureClientData} = report as Partial<typeof customFormSignature.initial> & {
    readonly __customSignatureClientData?: ClientData;
  };
  // A report lacking either list is handed back as the same object.
  if (!prFormsSignature || !prFormsCustom) return report;
  // Judges by place, not by the entry, because only prFormsSignature holds the name. With crew at
  // places 0 and 2, both filters keep their entries 0 and 2, and the pairs stay together.
  const isCrews = (_: unknown, place: number) => isOfCrew(prFormsSignature[place]?.__name);
  // Defaults come first, so a report without client data gets counter 0. Keeping the stored
  // counter prevents a later form from taking a number already in use.
  const {counter, signatureType} = {...clientData, ...__customSignatureClientData};
  return {
    ...report,
    prFormsCustom: prFormsCustom.filter(isCrews),
    prFormsSignature: prFormsSignature.filter(isCrews),
    __customSignatureClientData: {...clientData, counter, signatureType},
  };
}

/**
 * The client data goes under the same "__" key that withCrewsForms reads and writes; the two have
 * to change together.
 */
const stored = section(customFormSignature)({
  name: 'saveCustomSignature',
  place: [],
  elsewhere: {customSignatureClientData: '__customSignatureClientData'},
  reset: set.RESET_CUSTOM_SIGNATURE,
  fill: set.SET_CUSTOM_SIGNATURES,
  savedBy: [set.SAVE_CUSTOM_SIGNATURE_TO_PCR, set.CUSTOM_SIGNATURE_CLEAR_ALL],
});
const isFilled = (list: unknown) => Array.isArray(list) && list.length > 0;
export const customSignaturesSection: typeof stored = {
  ...stored,
  // Loads only when both lists have entries, since neither can be used without its partner.
  // Otherwise there is nothing to dispatch.
  load: (report, state) => (isFilled(report.prFormsSignature) && isFilled(report.prFormsCustom) ? stored.load(report, state) : []),
};
