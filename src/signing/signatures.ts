import {currentTimeInZone} from '../platform/dateTime';
import {showAlert} from '../platform/failures';
import {Logger} from '../platform/logger';
import type {PcrDocument} from '../platform/pcrStore';
import {type Action, batch, slice} from '../platform/slice';
import type {App} from '../platform/store';
import {timeZoneOf} from '../reference/configurations';
import {noOption, type PicklistOption} from '../reference/picklistOption';
import {isOfCrew, type SignerOption} from '../reference/signatureForms';
import {openReportId} from '../report/engine/home';
import {section} from '../report/engine/section';
import {upsert} from '../report/engine/timeline';
import {text} from '../resources/text';
import type {State} from '../state';
import {ask} from './ask';
import {fillFormText} from './fillFormText';

const picture = null as string | null;

/** A saved signature as the signature page lists it, with all that the service says of its section. */
interface SignatureChip extends PicklistOption {
  readonly signatureBase64: string;
  /** Names the picture among the report's attachments. */
  readonly signatureBlob: string;
  readonly option: SignerOption;
}
interface SignatureImage {
  readonly key: string;
  readonly imageSrc: string;
}
/** A signature's picture as the server reads it. */
interface SignatureAttachment {
  readonly fileExtension: string;
  readonly data: string;
  readonly length: number;
}

/** What signers give beside their signature. */
const noInputs = {
  witnessPrintedName: '',
  sectionTwoReasonIncapableOfSigning: '',
  sectionTwoSelectedOptionIncapableOfSigning: noOption,
  representativePrintedName: '',
  sectionThreeReasonIncapableOfSigning: '',
  sectionThreeSelectedOptionIncapableOfSigning: noOption,
  crew: noOption,
  receivingFacilityPrintedName: '',
  receivingFacilityRepTitle: '',
};
type Inputs = typeof noInputs;
const inputsOf = (signatures: Inputs, inputs = Object.keys(noInputs) as readonly (keyof Inputs)[]): Partial<Inputs> =>
  Object.fromEntries(inputs.map(input => [input, signatures[input]]));

export type Signatures = typeof initial;
/** The server gets the record whole, also what nothing here sets. */
const initial = {
  acknowledgePrivacyNotice: false,
  /** The section whose terms that was. */
  acknowledgedSection: null as PicklistOption['id'],
  acknowledgmentText: '',
  signatureSection: noOption,
  patientSignature: picture,
  witnessSignature: picture,
  ambulanceCrewSignature: picture,
  representativeSignature: picture,
  receivingFacilitySignature: picture,
  crewSignature: picture,
  selectedSignatureType: null as SignerOption | null,
  currentSignature: {},
  /** What is drawn and not saved yet. */
  tempSignature: '',
  attachments: [] as readonly SignatureImage[],
  attachmentId: '',
  attachmentType: '',
  fileName: '',
  patientPrintedName: '',
  ambulancePrintedName: '',
  ...noInputs,
  saveSignatureOnSaveClick: false,
  isSectionLockedFlag: false,
  clearSignatureSectionOnClick: false,
  ambulanceSignatureDt: '',
  patientSignatureDt: '',
  witnessSignatureDt: '',
  representativeSignatureDt: '',
  crewSignatureDt: '',
  receivingFacilitySignatureDt: '',
  chips: [] as readonly SignatureChip[],
  currentSelectedChip: null as SignatureChip | null,
  showAttachments: false,
  updatedTerms: '',
  sectionIHeaderText: '',
  sectionIIHeaderText: '',
  sectionIIIHeaderText: '',
  /** The inputs as last saved: those of a signature that is given up go back to them. */
  signatureOldChipData: noInputs,
};

/** The standard signatures of the open report, all of one section of the form. */
export const signatures = slice('signatures', initial, e => ({
  SET_SELECTED_CHECKBOX: e.set('acknowledgePrivacyNotice', ({acknowledgePrivacyNotice, signatureSection}) => ({
    acknowledgedSection: acknowledgePrivacyNotice ? (signatureSection?.id ?? null) : null,
  })),
  SET_UPDATED_ACKNOWLEDGEMENT: e.set('acknowledgmentText'),
  SET_RECIEVING_FACILITY_SIGNATURE: e.set('receivingFacilitySignature'),
  SET_RECEIVING_FACILITY_TITLE: e.set('receivingFacilityRepTitle'),
  SAVE_TEMP_SIGNATURE: e.named('signature', 'tempSignature'),
  SET_ATTACHMENTS_LIST: e.set('attachments'),
  SET_SIGNATURE_CHIP: e.set('chips'),
  LOAD_SIGNATURE_DATA: e.set('currentSelectedChip'),
  SHOW_ATTACHMENTS: e.set('showAttachments'),
  SET_SECTION_I_HEADERTEXT: e.named('headertext', 'sectionIHeaderText'),
  SET_SECTION_II_HEADERTEXT: e.named('headertext', 'sectionIIHeaderText'),
  SET_SECTION_III_HEADERTEXT: e.named('headertext', 'sectionIIIHeaderText'),
  SAVE_SIGNATURE_CHIPS_DATA: e.run(state => ({...state, signatureOldChipData: inputsOf(state) as Inputs})),
  SET_SIGNATURES: e.merge('signatures'),
  CLEAR_SIGNATURE_STATE: e.reset(({acknowledgmentText, tempSignature}) => ({acknowledgmentText, tempSignature})),
  SAVE_SIGNATURES_PCR: e.event(),
  RESET_STATE: e.reset(),
}));
const {SAVE_SIGNATURES_PCR, SAVE_SIGNATURE_CHIPS_DATA, CLEAR_SIGNATURE_STATE} = signatures.do;

interface Signer {
  readonly kind: string;
  readonly section: number;
  readonly image: keyof Signatures;
  readonly stamp: keyof Signatures;
  readonly inputs: readonly (keyof Inputs)[];
}
const REASON_TWO = ['sectionTwoReasonIncapableOfSigning', 'sectionTwoSelectedOptionIncapableOfSigning'] as const;
const REASON_THREE = ['sectionThreeReasonIncapableOfSigning', 'sectionThreeSelectedOptionIncapableOfSigning'] as const;
const SIGNERS: readonly Signer[] = [
  {kind: 'Patient', section: 1, image: 'patientSignature', stamp: 'patientSignatureDt', inputs: []},
  {kind: 'Witness', section: 1, image: 'witnessSignature', stamp: 'witnessSignatureDt', inputs: ['witnessPrintedName']},
  {kind: 'Ambulance', section: 1, image: 'ambulanceCrewSignature', stamp: 'ambulanceSignatureDt', inputs: []},
  {
    kind: 'Representative',
    section: 2,
    image: 'representativeSignature',
    stamp: 'representativeSignatureDt',
    inputs: [...REASON_TWO, 'representativePrintedName'],
  },
  {kind: 'Crew', section: 3, image: 'crewSignature', stamp: 'crewSignatureDt', inputs: [...REASON_THREE, 'crew']},
  {
    kind: 'Receiving',
    section: 3,
    image: 'receivingFacilitySignature',
    stamp: 'receivingFacilitySignatureDt',
    inputs: [...REASON_THREE, 'receivingFacilityPrintedName', 'receivingFacilityRepTitle'],
  },
];
/** Names a signer's picture in the report. */
const keyOf = ({kind, section}: Signer) => `StandardSignatures_Section${section}_${kind}`;
export const signerOf = (option: SignerOption | null) => SIGNERS.find(({kind}) => kind === option?.signatureType);

/** One setter for each field, so that rules hear of it. */
const set = (changes: Partial<Signatures>): readonly Action[] =>
  Object.entries(changes).map(([field, value]) => signatures.setters[field as keyof Signatures](value as never));
const nobody = {tempSignature: '', selectedSignatureType: null, signatureSection: null, currentSelectedChip: null};

/** The chosen reason alone doesn't count. */
export function hasUnsavedStandardSignature(signatures: Signatures): boolean {
  const signer = signerOf(signatures.selectedSignatureType);
  const typed = signer?.inputs.filter(input => !input.endsWith('SelectedOptionIncapableOfSigning')) ?? [];
  return signer !== undefined && Boolean(signatures.tempSignature || typed.some(input => signatures[input]));
}

/** Gives up what wasn't saved of a signature. An input shared with a signer who has signed stays. */
function dropped({selectedSignatureType, signatureOldChipData, chips}: Signatures): Partial<Signatures> {
  const signer = signerOf(selectedSignatureType);
  const others = chips.map(({option}) => signerOf(option)).filter(other => other !== signer);
  const own = signer?.inputs.filter(input => !others.some(other => other?.inputs.includes(input)));
  return {...inputsOf(signatureOldChipData, own ?? []), ...nobody};
}
/** Who only looked at the page changes nothing: a chart on its way to the server stays the same. */
export function dropSignature({put, state}: App) {
  const {signatures: now} = state();
  if (now.selectedSignatureType) put(batch([...set(dropped(now)), SAVE_SIGNATURES_PCR()]));
}

/** The terms with what the report says of patient and trip now. Who signs while the service gives up its form has read the ones before. */
const formTexts = ({options: {signatureOptions}, patientDemographics, tripInformation}: State): Partial<Signatures> => {
  if (!signatureOptions.isStandardSignatureConfigured) return {};
  const fill = (text: string) => fillFormText(text, patientDemographics, tripInformation);
  return {
    updatedTerms: fill(signatureOptions.headerText),
    acknowledgmentText: signatureOptions.acknowledgmentText,
    sectionIHeaderText: fill(signatureOptions.sectionIText),
    sectionIIHeaderText: fill(signatureOptions.sectionIIText),
    sectionIIIHeaderText: fill(signatureOptions.sectionIIIText),
  };
};

/** Turns to a signer, with their signature if they have signed. Terms agreed to for another section don't count for this one. */
export function selectSigner({put, state}: App, signer: SignerOption) {
  const {signatures: now, options} = state();
  const chip = now.chips.find(({option}) => option.id === signer.id) ?? null;
  const section = options.signatureOptions.sectionOptions.find(({id}) => id === signer.section) ?? null;
  const changes: Partial<Signatures> = {
    ...dropped(now),
    signatureSection: section,
    selectedSignatureType: signer,
    currentSelectedChip: chip,
    tempSignature: chip?.signatureBase64 ?? '',
    ...formTexts(state()),
    ...(now.acknowledgedSection === section?.id ? {} : {acknowledgePrivacyNotice: false}),
  };
  put(batch([...set(changes), SAVE_SIGNATURES_PCR()]));
}
/** The page is shown again with the signer selected: their signature comes back, but never over a new one. */
export function resumeSignature({put, state}: App) {
  const {chips, selectedSignatureType: signer, tempSignature} = state().signatures;
  const chip = chips.find(({option}) => option.id === signer?.id);
  const loaded = chip && !tempSignature ? {currentSelectedChip: chip, tempSignature: chip.signatureBase64} : {};
  if (signer) put(batch(set({...formTexts(state()), ...loaded})));
}
/** Turns to the signer who gave what a setter sets. */
export function showSignerOf(app: App, setter: string) {
  const isMeant = (input: keyof Inputs) => signatures.setters[input].type === setter;
  const chip = app.state().signatures.chips.find(({option}) => signerOf(option)?.inputs.some(isMeant));
  if (chip) selectSigner(app, chip.option);
}

export function chooseSigner(app: App, signer: SignerOption) {
  const {signatures: now, times} = app.state();
  const choose = () => {
    selectSigner(app, signer);
    const wasHere = signerOf(now.selectedSignatureType)?.section === 3;
    if (signer.section !== 3 || wasHere || now.chips.length || times.arriveReceivingTime) return;
    app.put(showAlert({message: text('signature.alert.section3Warning.message')}));
  };
  if (hasUnsavedStandardSignature(now)) app.put(ask('changeSectionWarning', choose));
  else choose();
}

export const canSaveSignature = ({selectedSignatureType, signatureSection, tempSignature}: Signatures) =>
  Boolean(signerOf(selectedSignatureType) && signatureSection && tempSignature);
/** Takes everything at the press: the next signer may be chosen before it is stored. */
export function saveSignature({put, state}: App) {
  const at = state();
  const {selectedSignatureType: option, signatureSection, tempSignature, attachments, chips} = at.signatures;
  const signer = signerOf(option);
  if (!signer || !option || !signatureSection || !tempSignature) return;
  const key = keyOf(signer);
  const signed = {signatureBase64: tempSignature, signatureBlob: key};
  const place = chips.findIndex(chip => chip.option.id === option.id);
  const old = chips[place];
  const changes: Partial<Signatures> = {
    [signer.image]: tempSignature,
    [signer.stamp]: currentTimeInZone(timeZoneOf(at)),
    attachments: upsert(attachments, {key, imageSrc: tempSignature}),
    chips: old ? chips.with(place, {...old, ...signed}) : [...chips, {...signed, ...signatureSection, option}],
    ...nobody,
  };
  Logger.info(`${signer.kind} signature in PCR: ${openReportId(at)} saved by user: ${at.user.userId} in service: ${at.user.serviceId}`);
  put(batch([...set(changes), SAVE_SIGNATURE_CHIPS_DATA(), SAVE_SIGNATURES_PCR()]));
}

/** Deletes a signature by the key of its picture, with all that its signer gave. */
export function deleteSignature({put, state}: App, key: string) {
  const at = state();
  const {signatures: now, user} = at;
  const signer = SIGNERS.find(signer => keyOf(signer) === key);
  const chips = now.chips.filter(({option}) => signerOf(option) !== signer);
  const changes: Partial<Signatures> = {
    ...dropped(now),
    ...(signer && {[signer.image]: null, [signer.stamp]: '', ...inputsOf(noInputs, signer.inputs)}),
    attachments: now.attachments.filter(image => image.key !== key),
    chips,
    attachmentId: key,
    attachmentType: 'signature',
    ...(chips.length ? {} : {acknowledgePrivacyNotice: false}),
  };
  Logger.info(`Attachment: ${key} in PCR: ${openReportId(at)} deleted by user: ${user.userId} in service: ${user.serviceId}`);
  put(batch([...set(changes), SAVE_SIGNATURE_CHIPS_DATA(), SAVE_SIGNATURES_PCR()]));
}
export const deleteSignatureOf = (app: App, option: SignerOption) => {
  const signer = signerOf(option);
  if (signer) deleteSignature(app, keyOf(signer));
};

export function clearSignatures({put, state}: App) {
  const {signatures: now, user} = state();
  const id = now.chips[0]?.id;
  Logger.info(`Signatures section: ${id} cleared by user: ${user.userId} in service: ${user.serviceId}`);
  put(batch([...set({...noInputs, tempSignature: ''}), CLEAR_SIGNATURE_STATE(), SAVE_SIGNATURES_PCR()]));
}

const urlOf = ({fileExtension, data}: SignatureAttachment) => `data:${fileExtension};base64,${data}`;
function attachmentOf({imageSrc}: SignatureImage): SignatureAttachment {
  const [type = '', data = ''] = imageSrc.replace('data:', '').split(';base64,');
  return {fileExtension: type, data, length: atob(data).length};
}
/** The pictures lie beside the section for the server. After the last deletion their place is gone, after Clear All it is empty. */
function withPictures(report: PcrDocument, {attachments, attachmentId}: Signatures): PcrDocument {
  if (!attachments.length && !report._attachments) return report;
  const pictures = Object.fromEntries(attachments.map(image => [image.key, attachmentOf(image)]));
  return {...report, _attachments: attachments.length || !attachmentId ? pictures : undefined};
}
/** What the pictures of a stored report say about its signatures. */
function fromPictures({_attachments}: Partial<PcrDocument>): Partial<Signatures> {
  const pictures = (_attachments ?? {}) as Readonly<Record<string, SignatureAttachment>>;
  const attachments = Object.entries(pictures).map(([key, picture]) => ({key, imageSrc: urlOf(picture)}));
  const images = SIGNERS.map(signer => [signer.image, attachments.find(({key}) => key === keyOf(signer))?.imageSrc ?? null]);
  return {attachments, ...Object.fromEntries(images)};
}
/** The report with the signatures of crew members alone. */
export function withCrewsSignatures(report: PcrDocument): PcrDocument {
  if (!report.signatures) return report;
  const now: Signatures = {...initial, ...report.signatures, ...fromPictures(report)};
  const crew = SIGNERS.filter(({kind}) => isOfCrew(kind));
  const signed = {
    ...initial,
    ...Object.fromEntries(crew.flatMap(({image, stamp}) => [image, stamp]).map(field => [field, now[field]])),
    crew: now.crew,
    signatureOldChipData: {...noInputs, crew: now.crew},
    attachments: now.attachments.filter(({key}) => crew.some(signer => keyOf(signer) === key)),
    chips: now.chips.filter(({option}) => isOfCrew(option.signatureType)),
  };
  return withPictures({...report, signatures: signed}, signed);
}

const stored = section(signatures)({
  name: 'saveSignatures',
  place: 'signatures',
  reset: signatures.do.RESET_STATE,
  fill: signatures.do.SET_SIGNATURES,
  savedBy: [SAVE_SIGNATURES_PCR],
  also: withPictures,
});
const read = <R extends Partial<PcrDocument>>(report: R): R =>
  report.signatures || report._attachments ? {...report, signatures: {...(report.signatures as object), ...fromPictures(report)}} : report;
export const signaturesSection: typeof stored = {
  ...stored,
  load: (report, state) => stored.load(read(report), state),
  takeOver: ({before, written}, ...here) => stored.takeOver({before: read(before), written: read(written)}, ...here),
};
