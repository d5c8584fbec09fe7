/*
 * Holds a medication entry with its list of medication rows, the cards that edit those rows and
 * the form around them. A card's lookup link puts its row into medicationAdministered and opens
 * the search; chooseMedication reads that row back, sets the medication and fills in the amounts
 * usual for the patient's age. The isFirstVisit flag, kept in the shared procedure slice, lets the
 * cards recognise a dose or rate that still equals the usual one. Changing the comments and adding
 * or removing a row also send the save event.
 */
import {cardList, entryEffects, filledEntries, ofEntries} from '../controls/rows/cardList';
import {rowsOf} from '../controls/rows/formField';
import {randomKey} from '../platform/randomKey';
import {TabRoutes} from '../platform/routes';
import {type Action, batch, slice} from '../platform/slice';
import {type App, watcher} from '../platform/store';
import {noOption, noOptions, type PicklistOption} from '../reference/picklistOption';
import {infoOf, optionWith} from '../report/engine/pressing';
import {text} from '../resources/text';
import type {State} from '../state';
import {defaultOption, defaultsFor} from './defaults';
import {momentFields} from './momentFields';
import {describing, optionsOf, procedure} from './procedure';
import {procedure as shared} from './procedureOptions';

const typed = null as string | null;

/**
 * Template for new rows, source of the row type, and part of both the initial state and the own
 * list below, so a field added here reaches them all.
 */
const noRow = {
  medication: noOption,
  dose: typed,
  doseUnit: noOption,
  rate: typed,
  rateUnit: noOption,
  frequency: noOption,
  route: noOption,
  concentration: typed,
  response: noOption,
  complications: noOptions,
  wasted: false,
  lotNumber: '',
  witness1: '',
  witness2: '',
};
/** One medication of an entry: given, or discarded before witnesses. */
export type MedicationAdministeredRow = {readonly key: string} & Readonly<typeof noRow>;
/**
 * Each call draws its own key, so two calls make two different rows; build a row once and pass it
 * on when several actions concern it.
 */
export const newMedicationRow = (): MedicationAdministeredRow => ({key: String(randomKey()), ...noRow});
const noMedication = null as MedicationAdministeredRow | null;

/**
 * This key is drawn once, when the module loads. RESET_STATE draws a new one and carries over
 * areMedicationsOptionsLoading, so a load under way is not forgotten.
 */
const initial = {
  key: String(randomKey()),
  date: '',
  time: '',
  pta: false,
  dateTime: '',
  assessedBy: noOption,
  rolePerforming: noOption,
  authorization: noOption,
  comments: '',
  addMedicationAdministeredData: [] as readonly MedicationAdministeredRow[],
  // What was set last, in whichever row: stored reports carry it, nothing reads it.
  ...noRow,
  medicationAdministered: noMedication,
  areMedicationsOptionsLoading: false,
  addToTimeline: false,
  type: 'Medication',
  /** The row whose medication is being chosen, or was last. */
  currentMedication: noMedication,
  isEkgImport: null as number | null,
  medicationDefaults: null as object | null,
};
type Medication = typeof initial;

/**
 * Row setters take the new value together with its row, such as {dose: '4',
 * medicationAdministered: row}. Two of them touch the entry as well: SET_MEDICATION keeps the row
 * in currentMedication, and SET_WASTED switches type between 'Wasted Medication' and 'Medication'.
 */
export const addMedicationAdministered = slice('addMedicationAdministered', initial, e => {
  const entry = entryEffects(e, {list: 'addMedicationAdministeredData', last: 'medicationAdministered', fresh: newMedicationRow});
  return {
    SET_DATE_TIME: e.fields('time', 'date'),
    SET_MEDICATION: entry.set('medication', undefined, ({medicationAdministered}) => ({currentMedication: medicationAdministered})),
    SET_DOSE: entry.set('dose'),
    SET_DOSE_UNIT: entry.set('doseUnit'),
    SET_RATE: entry.set('rate'),
    SET_RATE_UNIT: entry.set('rateUnit'),
    SET_FREQUENCY: entry.set('frequency'),
    SET_ROUTE: entry.set('route'),
    SET_CONCENTRATION: entry.set('concentration'),
    SET_RESPONSE_VALUE: entry.set('response'),
    SET_COMPLICATIONS: entry.set('complications'),
    SET_WASTED: entry.set('wasted', undefined, ({wasted}) => ({type: wasted ? 'Wasted Medication' : 'Medication'})),
    SET_LOT_NUMBER: entry.set('lotNumber'),
    SET_WITNESS_1: entry.set('witness1'),
    SET_WITNESS_2: entry.set('witness2'),
    ADD_MEDICATION_ADMINISTERED: entry.add({currentMedication: null}),
    DELETE_MEDICATION_ADMINISTERED: entry.remove({currentMedication: null}),
    ARE_MEDICATIONS_OPTIONS_LOADING: e.set('areMedicationsOptionsLoading'),
    SET_RESPONSE: e.event(),
    SET_STATE: e.merge('addMedicationAdministeredState', {areMedicationsOptionsLoading: false, currentMedication: null}),
    RESET_STATE: e.reset(({areMedicationsOptionsLoading}) => ({areMedicationsOptionsLoading, key: String(randomKey())})),
    SAVE_MEDICATION_ADMINISTERED: e.event(),
    ON_SELECT_MEDICATION_ADMINISTERED: e.event(),
  };
});

const set = addMedicationAdministered.do;
const list = optionsOf('addMedicationAdministeredOptions');

/** How much was given, how, and from which lot. What stands together comes from one source: the dose of one with the unit of another would be a wrong dose. */
const AMOUNTS = [['dose', 'doseUnit'], ['rate', 'rateUnit'], ['route'], ['concentration'], ['lotNumber']] as const;
type Amounts = Pick<MedicationAdministeredRow, (typeof AMOUNTS)[number][number]>;

/** What the service usually gives of a medication to patients of this age. */
function usualAmounts(state: State, medication: PicklistOption | null): Amounts {
  // Default rows hold the action id as text, so the medication's id is converted first: 12 matches
  // '12'. Without defaults or a match, value() below gives null.
  const rows = defaultsFor(state, 'Medication')?.defaults.filter(({actionId}) => actionId === String(medication?.id));
  // The first row with the field name wins. An empty default becomes null, while '0' stays, being
  // a non-empty string.
  const value = (code: string) => rows?.find(({fieldName}) => fieldName === code)?.defaultValue || null;
  const {doseUnitOptions, rateUnitOptions, routeOptions} = state.options.addMedicationAdministeredOptions;
  // Concentration and lot number have no usual value. They are returned empty all the same, so
  // that moving to another medication wipes what was typed for the earlier one.
  return {
    dose: value('field1'),
    doseUnit: defaultOption(doseUnitOptions, value('field6'), 'number'),
    rate: value('field10'),
    rateUnit: defaultOption(rateUnitOptions, value('field11'), 'number'),
    route: defaultOption(routeOptions, value('field2'), 'number'),
    concentration: null,
    lotNumber: '',
  };
}

const setAmount = {
  dose: set.SET_DOSE,
  doseUnit: set.SET_DOSE_UNIT,
  rate: set.SET_RATE,
  rateUnit: set.SET_RATE_UNIT,
  route: set.SET_ROUTE,
  concentration: set.SET_CONCENTRATION,
  lotNumber: set.SET_LOT_NUMBER,
};
/**
 * Chooses the medication of the row that was looked up for. An amount belongs to the medication that it was entered for:
 * 4 mg of the wrong one must not become 4 mg of the right one. An empty field asks for its value, a wrong one asks nobody.
 */
export function chooseMedication({put, state}: App, medication: PicklistOption) {
  const {medicationAdministered: row} = state().addMedicationAdministered;
  if (!row) return;
  // A row with no medication yet does not count as changed, so an amount typed before the lookup
  // is kept.
  const isAnother = row.medication !== null && row.medication.id !== medication.id;
  const usual = usualAmounts(state(), medication);
  // Groups are taken or left as a whole. Say the dose is '4', its unit is empty and a first
  // medication is chosen: dose and unit stay as they are, while an empty rate and rate unit get
  // their usual values. With a different medication each group is replaced, even where there is no
  // usual value.
  const suggested = AMOUNTS.filter(amount => isAnother || amount.every(field => !row[field]))
    .flat()
    .map((field): Action => setAmount[field]({[field]: usual[field], medicationAdministered: row} as never));
  // The medication and its amounts go in one batch and name the same row. Raising isFirstVisit
  // lets holdsUsual match the new dose and rate.
  put(batch([set.SET_MEDICATION({medication, medicationAdministered: row}), ...suggested, shared.do.SET_IS_FIRST_VISIT(true)]));
}

const isWasted = ({wasted}: MedicationAdministeredRow) => wasted;
const isGiven = ({wasted}: MedicationAdministeredRow) => !wasted;
const {
  number,
  single,
  multi,
  text: line,
  toggle,
  link,
} = rowsOf(
  ofEntries('medicationAdministered', newMedicationRow(), {
    ...setAmount,
    medication: set.SET_MEDICATION,
    response: set.SET_RESPONSE_VALUE,
    complications: set.SET_COMPLICATIONS,
    wasted: set.SET_WASTED,
    witness1: set.SET_WITNESS_1,
    witness2: set.SET_WITNESS_2,
  }),
);
const given = {show: isGiven};
const witness = {phi: true, show: isWasted};
export const medicationCards = cardList({
  name: 'Medication',
  list: state => state.addMedicationAdministered.addMedicationAdministeredData,
  blank: newMedicationRow(),
  fields: n => [
    link('medication', ({medication}) => (medication?.name ? 'Medication' : 'Lookup'), {
      testId: `Lookup${n}`,
      wide: 'wide',
      open: ({put}, row, go) => {
        // Set before the search opens, since chooseMedication does nothing while
        // medicationAdministered is null.
        put(batch([set.SET_MEDICATION_ADMINISTERED(row), set.SET_CURRENT_MEDICATION(row)]));
        go(TabRoutes.ADD_MEDICATIONS_ADMINISTERED_SEARCH);
      },
    }),
    number('dose', 'Dose', {keys: '.', id: `Dose${n}`, testId: `Dose${n}`}),
    single('doseUnit', 'Dose Unit', {testId: `DoseUnits${n}`, options: list('doseUnitOptions')}),
    number('rate', 'Rate', {keys: '.', id: `Rate${n}`, testId: `Rate${n}`, ...given}),
    single('rateUnit', 'Rate Unit', {testId: `RateUnit${n}`, options: list('rateUnitOptions'), ...given}),
    single('route', 'Route', {testId: `Route${n}`, options: list('routeOptions'), ...given}),
    number('concentration', 'Concentration', {keys: '.', id: `Concentration${n}`, testId: `Concentration${n}`, ...given}),
    toggle('wasted', 'Wasted', {testId: `Wasted${n}`}),
    line('witness1', 'Witness 1', {testId: `Witness1-${n}`, ...witness}),
    line('witness2', 'Witness 2', {testId: `Witness2-${n}`, ...witness}),
    line('lotNumber', 'Lot #', {testId: `lotNumber${n}`}),
    multi('complications', 'Complications', {
      testId: 'ComplicationsOptions',
      options: list('complicationsOptions'),
      wide: 'wide',
      ...given,
    }),
    single('response', 'Response', {testId: `Response${n}`, options: list('responseOptions'), ...given}),
  ],
  // The comparison is by text: with a usual dose of '4', '4' matches and '4.0' does not. A field
  // left null also matches when there is no usual value.
  holdsUsual: (state, row, field) =>
    state.procedure.isFirstVisit && (field === 'dose' || field === 'rate') && usualAmounts(state, row.medication)[field] === row[field],
  addLabel: 'Add Medication',
  // The save event comes second, so that what is saved already has the new row; removal below
  // keeps the same order.
  add: () => [set.ADD_MEDICATION_ADMINISTERED(), set.SAVE_MEDICATION_ADMINISTERED()],
  remove: medicationAdministered => [set.DELETE_MEDICATION_ADMINISTERED({medicationAdministered}), set.SAVE_MEDICATION_ADMINISTERED()],
  id: 'AddMedicationAdministeredData',
  testIds: {add: 'AddMedication', delete: n => `deleteMedicationAdministered${n}`, swipe: n => `DeleteIcon${n}`},
});

const {time, pta} = momentFields(set as never, 'Date-Time');
const {name} = describing;
/**
 * These inputs write to the entry itself, unlike the card inputs above, which write to one
 * medication row.
 */
const whole = rowsOf(addMedicationAdministered);
export const medicationProcedure = procedure(addMedicationAdministered)({
  type: 'Medication',
  title: 'Medication',
  own: [
    ...Object.keys(noRow),
    'dateTime',
    'medicationAdministered',
    'areMedicationsOptionsLoading',
    'type',
    'currentMedication',
    'medicationDefaults',
  ] as (keyof Medication)[],
  quiet: ['SET_RESPONSE', 'SET_TYPE', 'SET_MEDICATION_ADMINISTERED', 'SET_CURRENT_MEDICATION', 'SET_MEDICATION_DEFAULTS'],
  // Whether a medication was discarded says nothing without what it was or who saw it.
  stores: entry => ({
    ...entry,
    addMedicationAdministeredData: filledEntries(entry.addMedicationAdministeredData, ['key', 'wasted']),
  }),
  grid: [
    [time],
    [
      whole.single('assessedBy', 'Performed By', {
        testId: 'PerformedBy',
        options: list('performedByOptions'),
        gone: text('addMedicationAdministered.PerformedByError'),
        phi: true,
      }),
      whole.single('rolePerforming', 'Role Performing', {options: ({procedure}) => procedure.rolePerformingOptions, phi: true}),
      pta,
    ],
    [
      whole.single('authorization', 'Authorization', {options: list('authorizationOptions')}),
      whole.area('comments', 'Comments', {
        lines: 5,
        phi: true,
        change: (comments: string) => [set.SET_COMMENTS(comments), set.SAVE_MEDICATION_ADMINISTERED()],
      }),
    ],
  ],
  watchers: [
    watcher({
      name: 'markMedicationFirstVisit',
      on: [set.ON_SELECT_MEDICATION_ADMINISTERED],
      // Picking an entry raises the flag again, so its dose and rate are compared with the usual
      // ones.
      run: ({put}) => put(shared.do.SET_IS_FIRST_VISIT(true)),
    }),
  ],
  prefill: (button, {options}) => {
    const {medicationsOptions, doseUnitOptions, routeOptions} = options.addMedicationAdministeredOptions;
    const {dose, unit, route} = infoOf(button);
    // Made once and named in the actions below: the first makes it the entry's single row, and the
    // setters after it rely on that row being in the list. The amounts come from the button, not
    // from usualAmounts.
    const medicationAdministered = newMedicationRow();
    return [
      set.SET_ADD_MEDICATION_ADMINISTERED_DATA([medicationAdministered]),
      set.SET_MEDICATION({medication: optionWith(medicationsOptions, Number(button.procedureAction)), medicationAdministered}),
      set.SET_DOSE({dose: dose || null, medicationAdministered}),
      set.SET_DOSE_UNIT({doseUnit: optionWith(doseUnitOptions, unit), medicationAdministered}),
      set.SET_ROUTE({route: optionWith(routeOptions, route), medicationAdministered}),
    ];
  },
  // Each row gets its own part, then the comments follow once. assessedBy belongs to the entry, so
  // it is repeated for each medication; a null dose prints as nothing instead of 'null'.
  describe: ({addMedicationAdministeredData, assessedBy, comments}) =>
    [
      ...addMedicationAdministeredData.map(
        ({medication, dose, doseUnit, route}) =>
          `${medication?.name || 'Medication not chosen'} By ${name(assessedBy)}, ${dose ?? ''} ${name(doseUnit)}, Via ${name(route)}, `,
      ),
      `Comments: ${comments}`,
    ].join(''),
});
