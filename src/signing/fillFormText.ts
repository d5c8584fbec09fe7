import type {State} from '../state';

type Patient = State['patientDemographics'];
type Trip = State['tripInformation'];

/** What a service writes into its texts, and what stands there in a report. */
const FORM_TEXT_PLACEHOLDERS: readonly (readonly [
  placeholder: string,
  value: (patient: Patient, trip: Trip) => string | null | undefined,
])[] = [
  ['|$pt.fname$|', ({firstName}) => firstName],
  ['|$pt.lname$|', ({lastName}) => lastName],
  ['|$pt.addr1$|', ({address1}) => address1],
  ['|$pt.addr2$|', ({address2}) => address2],
  ['|$pt.city$|', ({city}) => city?.name],
  ['|$pt.state$|', ({state}) => state?.name],
  ['|$pt.zip$|', ({zipCode}) => zipCode],
  ['|$pt.phone$|', ({phoneDetails: [phone]}) => phone?.number],
  ['|$pt.dob$|', ({dOB}) => dOB],
  ['|$PR_MAIN-BASE_ID$|', (_, {base}) => base?.name],
  ['|$PR_MAIN-UNIT_IDs$|', (_, {unit}) => unit?.name],
];
/** Where somebody signs, and what they write beside it. */
const MARKERS = /\|\$(?:[1-7]|(?:-(?:[1-9]\d{0,3}|10000)|2|3):[^|$]*)\$\|/g;

/** A text as the signer reads it. */
export const fillFormText = (text: string | null | undefined, patient: Patient, trip: Trip): string =>
  FORM_TEXT_PLACEHOLDERS.reduce(
    // By a function: a name may hold what a replacement text gives another meaning, such as "$&".
    (filled, [placeholder, value]) => filled.replaceAll(placeholder, () => String(value(patient, trip) ?? '')),
    text ?? '',
  ).replace(MARKERS, '');
