/*
 * Declares sample state and the form rows that edit it, one for each kind of row. The row makers
 * are bound to the samples slice, a form reads its record back from the same slice, and the groups
 * bundle rows into pages. A reducer joins these slices to the application's state, so the rows run
 * through a real store. Since all groups share one record, a field that appears in two groups
 * shows the same value in both.
 */
import {cardList, wholeList} from '../../src/controls/rows/cardList';
import {type Form, fold, group, rowsOf} from '../../src/controls/rows/formField';
import {randomKey} from '../../src/platform/randomKey';
import {type Action, reducerOf, slice} from '../../src/platform/slice';
import {noOption, noOptions, type Options} from '../../src/reference/picklistOption';
import {rootReducer, type State} from '../../src/state';

/**
 * The id is the position, counted from 0, so the order of the names matters: in Influenza,
 * Tetanus, Other the last gets 2, the optionId that describe refers to.
 */
const names = (...names: string[]): Options => names.map((name, id) => ({id, name}));
/**
 * A function and not a constant, so that each dose gets a key of its own; it makes the first dose
 * as well as the ones added later.
 */
const newDose = () => ({key: String(randomKey()), what: '', amount: '', unit: noOption});

/** A field for each kind of row. */
export const samples = slice('samples', {
  plate: '',
  ssn: '',
  rate: '',
  miles: '',
  note: '',
  story: '',
  year: '',
  side: noOption,
  score: noOption,
  hospital: noOption,
  town: null as {readonly name: string; readonly code: string} | null,
  vaccine: noOption,
  otherVaccine: '',
  risks: noOptions,
  paralyzed: false,
  fahrenheit: false,
  seen: '' as string | null,
  witnessed: '' as string | null,
  unkWitnessed: 0 as 0 | 1,
  time: '',
  date: '',
  doses: [newDose()] as readonly ReturnType<typeof newDose>[],
});
/** What a hub shows. */
export const shown = slice('shown', {option: 'work'});

const own = {samples, shown};
const reduceOwn = reducerOf(own, true);
export type Sections = State & ReturnType<typeof reduceOwn>;
/** The application's state with the sections of this file. */
export const reduce = (state: Sections | undefined, action: Action): Sections => {
  // On the first call there is no state yet, so the own slices supply their initial one. Just
  // these two are picked out, so that reduceOwn is not handed the application's sections.
  const {samples, shown} = state ?? reduceOwn(undefined, action);
  // The own slices are spread last, so they stand whatever rootReducer returns for keys it does
  // not know.
  return {...rootReducer(state, action), ...reduceOwn({samples, shown}, action)};
};

/**
 * Forms are typed for the application's state, hence the cast; it holds only in a store that was
 * built with reduce.
 */
const form: Form<typeof samples.initial> = {initial: samples.initial, record: state => (state as Sections).samples};
const set = samples.do;
const {text, number, measure, name, area, single, multi, buttons, toggle, date, link, times} = rowsOf(samples);

/**
 * The plate is hidden in one case only: a year is filled in while the plate is empty. With both
 * empty it shows, and with a plate it shows whatever the year is.
 */
const typed = group({
  title: 'Typed',
  form,
  rows: [
    text('plate', 'Plate', {capitals: true, show: ({plate, year}) => year === '' || plate !== ''}),
    number('ssn', 'SSN', {mask: 'ssn', phi: true}),
    measure('rate', 'Rate', {unit: 'bpm'}),
    number('miles', 'Mileage', {
      keys: '.',
      // Mileage opens up once there is a plate.
      disabled: ({plate}) => !plate,
      // Puts a zero in front as the field closes: an empty value becomes 0 and .5 becomes 0.5,
      // while 12 needs no action.
      leave: ({miles}) => (!miles || miles.startsWith('.') ? [set.SET_MILES(`0${miles}`)] : []),
    }),
    name('town', 'Town', {
      // Typing yields a name with an empty code; the code is filled in only when the field is
      // left, and not at all when town is null.
      record: name => ({name, code: ''}),
      leave: ({town}) => (town ? [set.SET_TOWN({...town, code: '2407'})] : []),
    }),
    number('year', 'Year', {button: {label: 'This Year', press: ({put}) => put(set.SET_YEAR('2026'))}}),
    area('note', 'Note', {length: 40}),
  ],
});
const chosen = group({
  title: 'Chosen',
  form,
  rows: [
    single('vaccine', 'Immunization', {
      // Position 2 is 'Other', the option whose description goes into otherVaccine.
      options: () => names('Influenza', 'Tetanus', 'Other'),
      describe: {optionId: 2, field: 'otherVaccine', length: 50},
      // The message depends on another field: it appears once a year is entered while no vaccine
      // is chosen, and goes when either changes.
      message: ({vaccine, year}) => (year && !vaccine ? 'Immunization type is required' : undefined),
    }),
    single('score', 'Eye Opening', {
      // Points are one more than the id, so None (id 0) shows 1 and To Pain (id 1) shows 2.
      options: () => names('None', 'To Pain').map(option => ({...option, points: Number(option.id) + 1})),
      codeShown: 'points',
    }),
    multi('risks', 'Risk Factors', {options: () => names('Smoking', 'Diabetes', 'Other'), chips: true, describe: {optionId: 2}}),
    buttons('side', 'Side', {options: () => names('Left', 'Right')}),
    toggle('paralyzed', 'Chemically Paralyzed'),
    toggle('fahrenheit', '°F', {left: '°C'}),
    date('seen', 'Last Seen', {unknown: {}}),
    date('witnessed', 'Witnessed', {withTime: true, unknown: {field: 'unkWitnessed'}}),
    link('hospital', 'Hospital', {open: ({put}) => put(set.SET_HOSPITAL({id: 1, name: 'General'}))}),
  ],
});
const timed = group({title: 'Times', form, rows: [times('time', 'Arrival', {date: {field: 'date'}})]});

/**
 * Reads and writes the doses as one list, and is shared by all the cards below, so a dose added
 * under one heading appears under the others too.
 */
const doses = wholeList(state => (state as Sections).samples.doses, set.SET_DOSES, newDose);
/**
 * The key is not among these fields, so no row of a card can change what identifies the dose.
 */
const dose = rowsOf(doses.setters({what: undefined, amount: undefined, unit: undefined}));
/**
 * The name goes into the labels and the test ids: 'Drug' gives the button Add Drug with the test
 * id AddDrug.
 */
const cards = (name: string, heading?: 'number' | 'beside') =>
  cardList({
    ...doses,
    name,
    heading,
    addLabel: `Add ${name}`,
    testIds: {add: `Add${name}`},
    // The place in the list makes the test id differ from card to card; place 1 of Drug gives
    // Drug1.
    fields: place => [
      dose.text('what', `${name} Name`, {wide: 'wide'}),
      dose.number('amount', 'Dose', {testId: `${name}${place}`, keys: '.'}),
      dose.single('unit', 'Unit', {options: () => names('mg', 'ml')}),
    ],
  });
export const cardGroups = [
  group({title: 'Cards', form, rows: [cards('Medication')]}),
  [
    group({title: 'Told by their number', form, rows: [cards('Dose', 'number')]}),
    group({form, rows: [fold({title: 'Folded', testId: 'Folded', form, rows: [cards('Drug')]})]}),
  ],
  group({title: 'Title beside the fields', form, rows: [cards('Therapy', 'beside')]}),
];

const folded = fold({
  title: 'Folded',
  testId: 'Folded',
  // The fold depends on the very field it contains, so emptying the plate inside it hides the
  // fold. The field has a test id of its own because rowGroups shows the plate twice.
  show: state => (state as Sections).samples.plate !== '',
  form,
  rows: [text('plate', 'Plate', {testId: 'FoldedPlate'})],
});
/**
 * Only dispatches the option; it takes a hub that knows 'others' to show another page for it.
 */
const last = {label: 'Others', testId: 'Others', press: ({put}: {put: (action: Action) => void}) => put(shown.do.SET_OPTION('others'))};
export const foldGroups = [group({form, rows: [folded]})];
export const chosenGroups = [chosen, group({form, rows: [{buttons: [{label: 'Clear', look: 'danger', press: () => {}}, last]}]})];
export const rowGroups = [typed, chosen, timed, ...foldGroups];
export const paperGroups = [group({form, grid: 'paper', rows: [area('story', 'What happened', {length: 10_000})]})];
