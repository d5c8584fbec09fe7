/*
 * Keeps the medications that were considered and not given, as a list of rows shown as cards
 * within a single entry. Edits on a card go through setters made by entryEffects, which know the
 * list and the row touched last, while adding or removing a card also sends the save event. The
 * form itself holds only the moment and the PTA mark. Before storing, the rows pass through a
 * filter for filled ones, and a separate check reports at most one missing answer for each row.
 */
import {cardList, entryEffects, filledEntries, ofEntries} from '../controls/rows/cardList';
import {rowsOf} from '../controls/rows/formField';
import {randomKey} from '../platform/randomKey';
import {slice} from '../platform/slice';
import {noOption, type PicklistOption} from '../reference/picklistOption';
import {momentFields} from './momentFields';
import {describing, optionsOf, procedure} from './procedure';

/**
 * The empty answers of one row serve three times: in a new row, in the slice's state and, by their
 * keys, in the list of the form's own fields. A field added here reaches all three.
 */
const noRow = {
  /** Why the medication was not given. */
  value: noOption,
  medId: noOption,
  medDose: null as string | null,
  medDoseUnit: noOption,
  medRoute: noOption,
};
/** A medication that was considered and not given. */
type PertinentNegativeMedicationItem = {
  readonly id: number;
  readonly key: string;
  /** Follow from the reason. */
  readonly element: unknown;
  /**
   * The id of the chosen reason, null as long as there is none.
   */
  readonly code: PicklistOption['id'];
} & Readonly<typeof noRow>;
/**
 * Has to be a function, as each row needs a fresh id and key. A shared object would give two added
 * rows the same identity.
 */
export const newPnMedicationRow = (): PertinentNegativeMedicationItem => ({
  id: randomKey(),
  key: String(randomKey()),
  element: null,
  code: null,
  ...noRow,
});

/**
 * The key here is made once, when the module loads. RESET_STATE makes a new one, or each later
 * entry would carry the key of the first.
 */
const initial = {
  ...noRow,
  key: String(randomKey()),
  date: '',
  time: '',
  pta: false,
  assessedBy: noOption,
  pertNegMeds: [] as readonly PertinentNegativeMedicationItem[],
  pnMedication: null as PertinentNegativeMedicationItem | null,
  addToTimeline: false,
  isEkgImport: null as number | null,
};
type PnMedication = typeof initial;

export const pnMedication = slice('pnMedication', initial, e => {
  // Names the field with the rows, the field with the row touched last, and the maker of a blank
  // row, for the setters below to work on.
  const entry = entryEffects(e, {list: 'pertNegMeds', last: 'pnMedication', fresh: newPnMedicationRow});
  return {
    SET_CODE: entry.set('value', value => ({element: value?.element ?? null, code: value?.id ?? null})),
    SET_MEDID: entry.set('medId'),
    SET_MEDDOSE: entry.set('medDose'),
    SET_MEDDOSEUNIT: entry.set('medDoseUnit'),
    SET_MEDROUTE: entry.set('medRoute'),
    SET_DATE_TIME: e.fields('time', 'date'),
    ADD_PN_MEDICATION: entry.add(),
    SET_ADD_PN_MEDICATION_DATA: e.set('pertNegMeds'),
    DELETE_PN_MEDICATION: entry.remove(),
    SAVE_PN_MEDICATION: e.event(),
    SET_RESPONSE: e.event(),
    SET_STATE: e.replace('pnMedicationState'),
    RESET_STATE: e.reset(() => ({key: String(randomKey())})),
  };
});

const set = pnMedication.do;
const shared = optionsOf('addMedicationAdministeredOptions');
const own = optionsOf('pnMedicationOptions');
/**
 * Edits in a card have to go through these setters so that they reach the right row. The one for
 * the reason also updates the element and code that follow from it.
 */
const {single, number} = rowsOf(
  ofEntries('pnMedication', newPnMedicationRow(), {
    value: set.SET_CODE,
    medId: set.SET_MEDID,
    medDose: set.SET_MEDDOSE,
    medDoseUnit: set.SET_MEDDOSEUNIT,
    medRoute: set.SET_MEDROUTE,
  }),
);
export const pnMedicationCards = cardList({
  name: 'Medication',
  list: state => state.patientVitals_pertNegMeds.pertNegMeds,
  blank: newPnMedicationRow(),
  // The card's number goes into the ids, so the same field in two cards can be told apart.
  fields: n => [
    single('value', 'Value', {testId: `Value${n}`, options: own('valueOptions'), wide: 'phone-wide'}),
    single('medId', 'Medication', {testId: `Medication${n}`, options: own('medicationOptions'), wide: 'phone-wide'}),
    number('medDose', 'Dose', {keys: '.', id: `Dose${n}`, testId: `Dose${n}`}),
    single('medDoseUnit', 'Dose Unit', {testId: `DoseUnits${n}`, options: shared('doseUnitOptions')}),
    single('medRoute', 'Route', {testId: `Route${n}`, options: shared('routeOptions')}),
  ],
  addLabel: 'Add PN Medication',
  // The save event comes after the change, so that whoever handles it finds the new row in the
  // list. Removing keeps the same order.
  add: () => [set.ADD_PN_MEDICATION(), set.SAVE_PN_MEDICATION()],
  remove: pnMedication => [set.DELETE_PN_MEDICATION({pnMedication}), set.SAVE_PN_MEDICATION()],
  id: 'pertNegMeds',
  cardId: ({id}) => String(id),
  testIds: {add: 'AddPnMedication', card: 'AddPnMedication', delete: n => `deleteMedicationAdministered${n}`, swipe: n => `DeleteIcon${n}`},
});

/** What each row still lacks, in their order. */
export const missingInRows = ({pertNegMeds}: PnMedication): readonly string[] =>
  pertNegMeds.flatMap(({medId, value}) => (!medId && 'Medication is required') || (!value && 'Value is required') || []);

const {name} = describing;
/**
 * The cast switches off type checking here, and the setters are looked up by name. Renaming
 * SET_TIME, SET_DATE or SET_PTA would go unnoticed by the compiler and leave the field without a
 * setter.
 */
const {time, pta} = momentFields(set as never, 'Date-Time');
export const pnMedicationProcedure = procedure(pnMedication)({
  type: 'PnMedication',
  title: 'PN Medication',
  name: 'savePnMedication',
  own: [...(Object.keys(noRow) as (keyof typeof noRow)[]), 'pnMedication'],
  quiet: ['SET_RESPONSE', 'SET_PN_MEDICATION'],
  // Only the copy to be stored is filtered. The id and key are named because even a blank row has
  // random values in them, which say nothing about an answer.
  stores: entry => ({...entry, pertNegMeds: filledEntries(entry.pertNegMeds, ['id', 'key'])}),
  grid: [[time], [pta]],
  // Each row ends in a comma and a blank, so the rows are joined without a separator. A row might
  // read 'Medication : Aspirin, Refused, Dose : 5 mg , Via : Oral, '. A dose of null leaves its
  // place empty.
  describe: ({pertNegMeds}) =>
    pertNegMeds
      .map(
        ({medId, value, medDose, medDoseUnit, medRoute}) =>
          `Medication : ${name(medId)}, ${name(value)}, Dose : ${medDose ?? ''} ${name(medDoseUnit)} , Via : ${name(medRoute)}, `,
      )
      .join(''),
});
