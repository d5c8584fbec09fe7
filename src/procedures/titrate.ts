/*
 * Holds the state of a titrate entry, a changed dose of a medication, with its form and its
 * summary. The medication is either picked from the service's list or typed as otherOption, and
 * the slice and the form together keep the two from standing side by side.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption} from '../reference/picklistOption';
import {commonFields, describing, freshEntry, optionsOf, procedure} from './procedure';

/**
 * Picking a medication empties otherOption in the same step. Clearing the medication leaves
 * otherOption as it is, ready to be typed in.
 */
export const titrate = slice(
  'titrate',
  {
    ...commonFields('Titrate', 'attempts', 'successfulAttempt', 'nemsisCode'),
    medication: noOption,
    /** A medication that the list lacks. */
    otherOption: '',
    newDose: '',
    rate: noOption,
    route: noOption,
  },
  e => ({
    SET_DATE_TIME: e.fields('date', 'time'),
    SET_MEDICATION: e.set('medication', ({medication}) => (medication ? {otherOption: ''} : {})),
    SET_TITRATE_STATE: e.merge('titrate', {updateInputRows: true}),
    RESET_TITRATE_STATE: e.reset(freshEntry),
    SAVE_TITRATE: e.event(),
  }),
);

const set = titrate.do;
const options = optionsOf('titrateOptions');
const {BREAK, name} = describing;
const {single, text, number} = rowsOf(titrate);
/**
 * Dose, rate and route are emptied when one picked medication gives way to another or is cleared.
 * With none picked before, or the same id picked again, they stay.
 */
export const titrateProcedure = procedure(titrate)({
  type: 'Titrate',
  reset: titrate.do.RESET_TITRATE_STATE,
  load: titrate.do.SET_TITRATE_STATE,
  quiet: ['SET_TITRATE_STATE'],
  prefill: () => [],
  grid: [
    [
      single('medication', 'Medication', {
        options: options('medicationOptions'),
        wide: 'wide',
        // The dose of the wrong medication must not become one of the right one.
        change: (medication, {medication: before}) => [
          set.SET_MEDICATION(medication),
          ...(before && before.id !== medication?.id ? [set.SET_NEW_DOSE(''), set.SET_RATE(null), set.SET_ROUTE(null)] : []),
        ],
      }),
      text('otherOption', 'Other Option', {testId: 'Other option', disabled: ({medication}) => Boolean(medication)}),
      number('newDose', 'New Dose', {testId: 'New Dose', id: 'New Dose', keys: '.'}),
      single('rate', 'Rate', {options: options('rateOptions')}),
      single('route', 'Route', {options: options('routeOptions')}),
    ],
  ],
  // A picked medication goes before typed text, which is used when none is picked. BREAK joins the
  // three parts into one summary.
  describe: ({assessedBy, medication, otherOption, route, newDose, rate, comments}) =>
    [
      `By ${name(assessedBy)}, Medication: ${medication ? name(medication) : otherOption},`,
      `Route: ${name(route)},`,
      `New Dose/ Rate: ${newDose} ${name(rate)}, Comments: ${comments}.`,
    ].join(BREAK),
});
