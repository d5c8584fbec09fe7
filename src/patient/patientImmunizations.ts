/*
 * Keeps the patient's immunizations as a list of entries, stores them in the report and builds the
 * card that edits them. An edit carries the key of its entry, and the slice changes the entry with
 * that key. Removing an entry and showing the section both pass through withCard, which supplies a
 * blank one when the list is empty. Because a blank entry already has a year, isFilled compares it
 * with the year in which the entry was made; the check mark and the message about a missing type
 * rest on that.
 */
import {cardList, cardSetters, ofEntry} from '../controls/rows/cardList';
import {fold, rowsOf} from '../controls/rows/formField';
import {messageOf} from '../fieldrules/fieldChecks';
import {currentYear} from '../platform/dateTime';
import {randomKey} from '../platform/randomKey';
import {slice} from '../platform/slice';
import {years} from '../reference/optionLists';
import {options} from '../reference/options';
import {noOption, type PicklistOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';

const typed = null as string | null;

/** An immunization of this year, until another is chosen. */
const createImmunizationEntry = () => ({
  key: String(randomKey()),
  immunizationType: noOption,
  year: {id: currentYear(), name: String(currentYear())} as PicklistOption | null,
  otherName: typed,
  upToDate: typed,
  /** Says what year an untouched card shows; no report holds it. */
  madeIn: currentYear() as number | undefined,
});
/**
 * Derived from the factory, so a field added there belongs to the type at once. The cast on madeIn
 * lets entries go without it, as those from a report do.
 */
type ImmunizationEntry = Readonly<ReturnType<typeof createImmunizationEntry>>;
/** By the year of now, a card that nobody touched would count as filled from New Year on. */
const isFilled = ({immunizationType, year, madeIn = currentYear()}: ImmunizationEntry) => Boolean(immunizationType) || year?.id !== madeIn;

export const patientImmunizations = slice(
  'patientImmunizations',
  {
    __openAccordion: false,
    // What was changed last, in whichever entry: stored reports carry it, nothing reads it.
    key: '',
    year: noOption,
    otherName: typed,
    upToDate: typed,
    immunizationType: noOption,
    immunizations: [] as readonly ImmunizationEntry[],
    immunizationStatus: noOption,
    immunizationIncompleteReason: typed,
    immunizationStatusDate: typed,
  },
  e => {
    type Changed = Partial<ImmunizationEntry>;
    /** Sets a field of one entry. */
    const ofEntry = <F extends 'immunizationType' | 'year'>(field: F) => {
      // The function given to e.run doesn't tell which field it writes, so the name is attached to
      // the effect as sets.
      const sets: readonly F[] = [field];
      // The value is taken from the payload under the name of the field: SET_YEAR({year, key})
      // reads year. A key that no entry has leaves the entries as they were, though the fields of
      // the last change still take the value.
      const effect = e.run((state, {key, [field]: value}: Pick<ImmunizationEntry, F | 'key'>) => {
        // TypeScript gives an object with a computed generic key a mere index signature, hence the
        // cast.
        const changed = {[field]: value} as Changed;
        return {
          ...state,
          ...changed,
          key,
          immunizations: state.immunizations.map(entry => (entry.key === key ? {...entry, ...changed} : entry)),
        };
      });
      return {...effect, sets};
    };
    return {
      'patientImmunization/SET_ACCORDION': e.set('__openAccordion'),
      SET_IMMUNIZATION: ofEntry('immunizationType'),
      SET_YEAR: ofEntry('year'),
      SET_OTHERNAME: e.set('otherName'),
      SET_UPTODATE: e.set('upToDate'),
      SET_PATIENT_IMMUNIZATIONS_STATUS: e.setWith('immunizationStatus', 'immunizationStatusDate'),
      SET_PATIENT_IMMUNIZATIONS_INCOMPLETE_REASON: e.set('immunizationIncompleteReason'),
      // Its check has this name.
      'patientImmunization/SET_PATIENT_IMMUNIZATIONS_INCOMPLETE_REASON': e.set('immunizationIncompleteReason'),
      ADD_PATIENT_IMMUNIZATION_CARD: e.run(state => ({...state, immunizations: [...state.immunizations, createImmunizationEntry()]})),
      'patientImmunization/REMOVE_PATIENT_IMMUNIZATION': e.run((state, {key}: Pick<ImmunizationEntry, 'key'>) =>
        withCard({
          ...state,
          // What was set last may be of this one.
          key: '',
          year: null,
          immunizationType: null,
          immunizations: state.immunizations.filter(entry => entry.key !== key),
        }),
      ),
      SAVE_IMMUNIZATION: e.event(),
      SET_PATIENT_IMMUNIZATIONS: e.replace('patientImmunizations'),
      RESET_PATIENT_IMMUNIZATIONS: e.reset(),
    };
  },
);
/**
 * Made once, so the blank card has the same key each time withCard creates it. With a new random
 * key, two results for the same empty section would hold different cards, and an edit meant for
 * one would miss the other.
 */
const FIRST = String(randomKey());
/** There is always one to fill in. */
function withCard<S extends {readonly immunizations: readonly ImmunizationEntry[]}>(section: S): S {
  // A section with entries is returned as the same object, so nothing that depends on it sees a
  // change.
  return section.immunizations.length ? section : {...section, immunizations: [{...createImmunizationEntry(), key: FIRST}]};
}

const set = patientImmunizations.do;
export const patientImmunizationsSection = section(patientImmunizations)({
  name: 'saveImmunization',
  place: 'patient.patientImmunizations',
  reset: set.RESET_PATIENT_IMMUNIZATIONS,
  fill: set.SET_PATIENT_IMMUNIZATIONS,
  savedBy: [
    set.SET_IMMUNIZATION,
    set.SET_PATIENT_IMMUNIZATIONS_STATUS,
    set.SET_IMMUNIZATION_STATUS_DATE,
    set.SET_PATIENT_IMMUNIZATIONS_INCOMPLETE_REASON,
    set['patientImmunization/REMOVE_PATIENT_IMMUNIZATION'],
    set.SAVE_IMMUNIZATION,
  ],
  // An entry without a type isn't stored, even if a year was chosen for it. The others lose
  // madeIn; once they are back from a report isFilled would compare with the present year, but
  // their type already makes them count as filled.
  stored: section => ({
    ...section,
    immunizations: section.immunizations.flatMap(entry => (entry.immunizationType ? {...entry, madeIn: undefined} : [])),
  }),
  shown: withCard,
});

/**
 * The status for which a reason is asked. The row of the reason is shown by it, and a change of
 * status clears the reason by it; the two must agree, or a reason could stay behind in a hidden
 * row.
 */
const INCOMPLETE = -2;
const {text, single} = rowsOf(patientImmunizations);
/**
 * The type of the prefixed action serves as the name under which messageOf looks up the check of
 * the reason.
 */
const checked = set['patientImmunization/SET_PATIENT_IMMUNIZATIONS_INCOMPLETE_REASON'].type;
/**
 * The rows of a card must say which entry they change, so each setter adds the key: choosing a
 * type in the card k puts SET_IMMUNIZATION({immunizationType, key: 'k'}). The ofEntry used here is
 * the imported one; the function of the same name inside the slice makes the effects that receive
 * these payloads.
 */
const entry = rowsOf(
  cardSetters(createImmunizationEntry(), {
    immunizationType: ofEntry(
      set.SET_IMMUNIZATION,
      (immunizationType: ImmunizationEntry['immunizationType'], {key}: ImmunizationEntry) => ({
        immunizationType,
        key,
      }),
    ),
    year: ofEntry(set.SET_YEAR, (year: ImmunizationEntry['year'], {key}: ImmunizationEntry) => ({year, key})),
  }),
);
const cards = cardList<ImmunizationEntry>({
  name: 'Immunization',
  list: ({patientImmunizations}) => patientImmunizations.immunizations,
  blank: createImmunizationEntry(),
  fields: () => [
    entry.single('immunizationType', 'Type (required)', {
      wide: 'long',
      options: ({options}) => options.immunizationOptions.immunizationTypeOptions,
      // A card that nobody touched gets no message. In one made in 2040, the year 2040 without a
      // type is fine, while choosing 2039 makes the type required.
      message: entry => (entry.immunizationType || !isFilled(entry) ? undefined : 'Immunization type is required'),
    }),
    entry.single('year', 'Year', {
      testId: 'ImmunizationYear',
      wide: 'short',
      // The first option is taken for the newest year. On entering the row its id is compared with
      // the current year, and a new list is put just when they differ.
      options: ({options}) => options.immunizationOptions.immunizationYearOptions,
      // The list was made at the sign-in, perhaps last year.
      enter: (_, {options: {immunizationOptions}}) =>
        immunizationOptions.immunizationYearOptions[0]?.id === currentYear() ? [] : [options.do.SET_IMMUNIZATION_YEAR_OPTIONS(years())],
    }),
  ],
  addLabel: 'New',
  add: () => [set.ADD_PATIENT_IMMUNIZATION_CARD()],
  // The key is all the slice needs; removing the last card leaves a blank one in its place.
  remove: ({key}) => [set['patientImmunization/REMOVE_PATIENT_IMMUNIZATION']({key})],
  save: set.SAVE_IMMUNIZATION,
  heading: 'number',
  grid: 'packed',
  testIds: {add: 'New', delete: 'Delete-Immunization'},
});

/** The card of the patient's page. */
export const immunizationsCard = fold({
  title: 'Immunizations',
  testId: 'Immunization',
  open: {
    // Whether the card is open is kept in the slice, beside the data, so it is changed by an
    // action like any other field.
    is: ({patientImmunizations}) => patientImmunizations.__openAccordion,
    set: open => [set['patientImmunization/SET_ACCORDION'](open)],
  },
  form: {initial: patientImmunizations.initial, record: ({patientImmunizations}) => patientImmunizations},
  // Asks isFilled because a blank entry has a year from the start: looking for any value at all
  // would give the check mark to a form that nobody touched.
  filled: ({patientImmunizations: {immunizationStatus, immunizations}}) => Boolean(immunizationStatus) || immunizations.some(isFilled),
  grid: 'packed',
  rows: [
    single('immunizationStatus', 'Status', {
      wide: 'line',
      options: ({options}) => options.immunizationOptions.immunizationStatusOptions,
      // Status and date go into one action, so neither is stored without the other; a cleared
      // status is null and makes the date null as well. If a reason is there and the new status
      // isn't the incomplete one, a second action removes it, as its row is then hidden. Without a
      // reason the first action suffices.
      change: (status, {immunizationIncompleteReason: reason}) => [
        set.SET_PATIENT_IMMUNIZATIONS_STATUS(status, {immunizationStatusDate: status && new Date().toISOString()}),
        ...(reason && status?.id !== INCOMPLETE ? [set.SET_PATIENT_IMMUNIZATIONS_INCOMPLETE_REASON(null)] : []),
      ],
    }),
    text('immunizationIncompleteReason', 'Incomplete Reason', {
      testId: 'IncompleteReason',
      wide: 'line',
      show: ({immunizationStatus}) => immunizationStatus?.id === INCOMPLETE,
      message: ({immunizationIncompleteReason: reason}) => messageOf(checked, reason, false),
    }),
    cards,
  ],
});
