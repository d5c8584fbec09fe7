/*
 * Describes the inputs beside a signature as form rows over the signature state: the reasons why a
 * patient can't sign, and the names and titles of signers. Each row decides from the selected
 * section or signer whether it shows, and writes through the setters of the `signatures` slice.
 */
import {type Form, type FormField, rowsOf} from '../controls/rows/formField';
import {text as said} from '../resources/text';
import {type Signatures, signatures, signerOf} from './signatures';

/** What signers give beside their signature; each change is stored at once. */
export const signerForm: Form<Signatures> = {
  initial: signatures.initial,
  // The whole state is the record, so `show` can look at the selection as well as at the inputs.
  record: state => state.signatures,
  save: signatures.do.SAVE_SIGNATURES_PCR,
};
const {text, single} = rowsOf(signatures);
const wide = 'phone-wide';
/**
 * With nobody selected the kind is an empty string, which is in none of the lists below, so the
 * row is hidden.
 */
const isKind =
  (...kinds: readonly string[]) =>
  ({selectedSignatureType}: Signatures) =>
    kinds.includes(signerOf(selectedSignatureType)?.kind ?? '');

/** The reason that the crew writes itself. */
const OTHER = 14;
const reason = (section: 2 | 3) => {
  // `as const` keeps `part` a literal type, so that the field names built from it are checked as
  // keys of the state.
  const [part, set] =
    section === 2
      ? (['Two', signatures.do.SET_SECTION_TWO_REASON_INCAPABLE_OF_SIGNING] as const)
      : (['Three', signatures.do.SET_SECTION_THREE_REASON_INCAPABLE_OF_SIGNING] as const);
  const chosen = `section${part}SelectedOptionIncapableOfSigning` as const;
  return single(chosen, "Provide reason why patient can't sign", {
    header: 'Reasons for not signing',
    options: state => state.options.signatureOptions.signatureSecTwoPatientUnableToSignOptions,
    describe: {field: `section${part}ReasonIncapableOfSigning`, optionId: OTHER, length: 100},
    // Goes by section and not by signer: Crew and Receiving see the same row for section 3 and
    // share its value.
    show: ({signatureSection}) => signatureSection?.id === section,
    // Sets option and text together, so that they never disagree. Option 14 empties the text for
    // the crew to write; another option copies its name, and no option gives an empty text. The
    // text is what counts as unsaved, not the option.
    change: option => [signatures.setters[chosen](option as never), set(option?.id === OTHER ? '' : (option?.name ?? ''))],
    wide,
  });
};
/** Above the paper. */
export const reasonFields: readonly FormField<Signatures>[] = [reason(2), reason(3)];
/** Below it. */
export const signerFields: readonly FormField<Signatures>[] = [
  single('crew', 'Crew Member', {
    options: state => state.options.signatureOptions.selectedCrewMembers,
    gone: said('signature.selectedCremMemberError'),
    show: isKind('Crew'),
    phi: true,
    wide,
  }),
  text('receivingFacilityPrintedName', 'Printed name of receiving facility representative', {show: isKind('Receiving'), wide}),
  text('receivingFacilityRepTitle', 'Title of receiving facility representative', {show: isKind('Receiving'), wide}),
  text('representativePrintedName', 'Enter name of signatory', {show: isKind('Representative'), phi: true, wide}),
  text('witnessPrintedName', 'Enter name of signatory', {show: isKind('Witness'), phi: true, wide}),
];
