/*
 * Keeps the relatives and others tied to the patient: the person being typed, the list of those
 * added and the key of the one removed last. `relatives` tells the shared adding code how to show,
 * add, clear and remove them. Two fields change others as they are typed: an unknown name
 * overwrites the name fields, and a date of birth works out the age. The insurance section watches
 * this list to offer its people as insured, so changes must go through the slice's actions.
 */
import {type Form, listsOf, rowsOf, within} from '../../controls/rows/formField';
import {slice} from '../../platform/slice';
import {noOption, type PicklistOption} from '../../reference/picklistOption';
import {callDay} from '../../report/engine/patientAge';
import {section} from '../../report/engine/section';
import type {State} from '../../state';
import {type Adding, isBlank} from '../adding';
import {ageWith} from '../patientDemographics';

/**
 * The cast keeps the fields open to strings; a bare null would give them a type that admits
 * nothing else.
 */
const typed = null as string | null;

/**
 * The blank person gives the type of an entry and the state to which the form is cleared.
 */
const nobody = {
  /** The server's number of the person: who came with it can't be taken away. */
  ptid: null as PicklistOption['id'] | null,
  relationship: noOption,
  nextOfKin: false,
  sameResidence: false,
  firstName: '',
  middleInitial: '',
  lastName: '',
  suffix: noOption,
  unknownName: false,
  dob: typed,
  age: typed,
  ageUnit: noOption,
  ssn: typed,
  driversLicense: '',
  driversLicenseState: noOption,
  key: '',
};
type GuarantorEntry = Readonly<typeof nobody>;

/** The patient's relatives and others who may answer for the bill. */
export const relationshipsAndGuarantors = slice(
  'relationshipsAndGuarantors',
  {
    /** Being entered. */
    relationshipsAndGuarantorsData: nobody,
    relationshipsAndGuarantorsList: [] as readonly GuarantorEntry[],
    /** Removed last. */
    selectedRelationshipsAndGuarantorsKey: typed,
  },
  e => ({
    ...e.inner('relationshipsAndGuarantorsData', person => ({CLEAR_RELATIONSHIPS_AND_GUARANTORS_DATA: person.reset()})),
    REMOVE_RELATIONSHIPS_AND_GUARANTORS: e.set('selectedRelationshipsAndGuarantorsKey'),
    SET_RELATIONSHIPS_AND_GUARANTORS_STATE: e.merge('relationshipsAndGuarantors'),
    RESET_RELATIONSHIPS_AND_GUARANTORS_STATE: e.reset(),
  }),
);
const set = relationshipsAndGuarantors.do;
export const relationshipsAndGuarantorsSection = section(relationshipsAndGuarantors)({
  name: 'saveRelationshipsAndGuarantors',
  place: 'billing.relationshipsAndGuarantors',
  reset: set.RESET_RELATIONSHIPS_AND_GUARANTORS_STATE,
  fill: set.SET_RELATIONSHIPS_AND_GUARANTORS_STATE,
});

/**
 * Setters of the rows reach the person being typed, not those already in the list.
 */
const entry = within(relationshipsAndGuarantors, 'relationshipsAndGuarantorsData');
const form: Form<GuarantorEntry> = {
  initial: entry.initial,
  record: ({relationshipsAndGuarantors}) => relationshipsAndGuarantors.relationshipsAndGuarantorsData,
};
const {text, number, single, toggle} = rowsOf(entry);
const from = listsOf('relationshipsAndGuarantorsOptions');
const phi = true;
/**
 * Locks the name fields while the name is marked unknown, so 'Unknown' can't be typed over.
 */
const disabled = ({unknownName}: GuarantorEntry) => unknownName;

/**
 * There is no `refuse` here, so `addEntry` takes even a blank person. A caller that mustn't add
 * nobody passes `nobodyEntered`.
 */
export const relatives: Adding<GuarantorEntry> = {
  name: 'Relationships',
  form,
  fields: [
    single('relationship', 'Relationship', from('relationshipOptions')),
    toggle('nextOfKin', 'Next of Kin'),
    text('firstName', 'First Name', {phi, disabled, wide: 'long'}),
    text('middleInitial', 'Middle Initial', {phi, disabled, wide: 'short'}),
    text('lastName', 'Last Name', {phi, disabled, wide: 'long'}),
    single('suffix', 'Suffix', {disabled, wide: 'short', ...from('suffixOptions')}),
    toggle('unknownName', 'Unknown Name', {
      // One tick sets off several actions. Ticking writes 'Unknown' as last name and empties first
      // name, initial and suffix; unticking empties the last name only, and what stood there
      // before is lost.
      change: unknown => [
        set.SET_UNKNOWN_NAME(unknown),
        set.SET_LAST_NAME(unknown ? 'Unknown' : ''),
        ...(unknown ? [set.SET_FIRST_NAME(''), set.SET_MIDDLE_INITIAL(''), set.SET_SUFFIX(null)] : []),
      ],
    }),
    number('dob', 'DOB', {
      id: 'DOB',
      testId: 'DOB',
      mask: 'fullDate',
      phi,
      // The age is counted up to the day of the call, not simply to today.
      change: (dob, _, state) => {
        const {ageUnits} = state.options.relationshipsAndGuarantorsOptions;
        // Three outcomes: an emptied date clears age and unit, a usable one sets both, and one
        // without a result, such as '03/1' or a day in 2999, leaves them alone.
        const known = dob ? ageWith(dob, ageUnits, callDay(state)) : {age: null, ageUnit: null};
        // The date is stored in each case, even half typed, or the field would lose what the crew
        // is typing.
        return [set.SET_DOB(dob), ...(known ? [set.SET_AGE(known.age), set.SET_AGE_UNIT(known.ageUnit)] : [])];
      },
    }),
    number('age', 'Age', {id: 'Age', phi}),
    single('ageUnit', 'Age Unit', from('ageUnits')),
    number('ssn', 'SSN', {id: 'SSN', testId: 'SSN', mask: 'ssn', phi, wide: 'line'}),
    text('driversLicense', "Driver's License #", {testId: 'DriversLicenseNumber', phi}),
    single('driversLicenseState', 'DL State', {testId: 'DriverLicenseState', ...from('driversLicenseStateOptions')}),
  ],
  list: ({relationshipsAndGuarantors}) => relationshipsAndGuarantors.relationshipsAndGuarantorsList,
  set: set.SET_RELATIONSHIPS_AND_GUARANTORS_LIST,
  clear: set.CLEAR_RELATIONSHIPS_AND_GUARANTORS_DATA,
  // Either name may be null or absent in a person from a record, and mustn't show up as the word
  // 'null' or 'undefined'.
  nameOf: ({firstName, lastName}) => `${firstName ?? ''} ${lastName ?? ''}`,
  stays: ({ptid}) => Boolean(ptid),
  removing: ({key}) => set.REMOVE_RELATIONSHIPS_AND_GUARANTORS(key),
  testId: (_, place) => `clear_filter_icon_${place}`,
};
/**
 * Judges the form in the state and ignores the entry passed in, so it has to run before the form
 * is cleared.
 */
export const nobodyEntered = (_: GuarantorEntry, state: State) => (isBlank(relatives, state) ? 'Nobody is entered yet' : undefined);
