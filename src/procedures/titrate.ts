import {slice} from '../platform/slice';
import type {PicklistOption} from '../reference/picklistOption';
import {commonFields, describing, freshEntry, listOf, procedure} from './procedure';

const option = null as PicklistOption | null;
export const titrate = slice(
  'titrate',
  {
    ...commonFields('Titrate', 'attempts', 'successfulAttempt', 'nemsisCode'),
    medication: option,
    /** A medication that the list lacks. */
    otherOption: '',
    newDose: '',
    rate: option,
    route: option,
  },
  e => ({
    SET_DATE_TIME: e.fields('date', 'time'),
    SET_MEDICATION: e.set('medication', ({medication}) => (medication ? {otherOption: ''} : {})),
    SET_TITRATE_STATE: e.merge('titrate', {updateInputRows: true}),
    RESET_TITRATE_STATE: e.reset(freshEntry),
    SAVE_TITRATE: e.event(),
  }),
);

const options = listOf('titrateOptions');
const {BREAK, name} = describing;
export const titrateProcedure = procedure(titrate)({
  type: 'Titrate',
  reset: titrate.do.RESET_TITRATE_STATE,
  load: titrate.do.SET_TITRATE_STATE,
  quiet: ['SET_TITRATE_STATE'],
  prefill: () => [],
  grid: [
    [
      {
        field: 'medication',
        set: titrate.do.SET_MEDICATION,
        control: 'single',
        label: 'Medication',
        testId: 'Medication',
        options: options('medicationOptions'),
        wide: 'wide',
      },
      {
        field: 'otherOption',
        set: titrate.do.SET_OTHER_OPTION,
        control: 'text',
        label: 'Other Option',
        testId: 'Other option',
        disabled: ({medication}) => Boolean(medication),
      },
      {
        field: 'newDose',
        set: titrate.do.SET_NEW_DOSE,
        control: 'number',
        label: 'New Dose',
        testId: 'New Dose',
        id: 'New Dose',
        keys: '.',
      },
      {field: 'rate', set: titrate.do.SET_RATE, control: 'single', label: 'Rate', testId: 'Rate', options: options('rateOptions')},
      {field: 'route', set: titrate.do.SET_ROUTE, control: 'single', label: 'Route', testId: 'Route', options: options('routeOptions')},
    ],
  ],
  describe: ({assessedBy, medication, otherOption, route, newDose, rate, comments}) =>
    [
      `By ${name(assessedBy)}, Medication: ${medication ? name(medication) : otherOption},`,
      `Route: ${name(route)},`,
      `New Dose/ Rate: ${newDose} ${name(rate)}, Comments: ${comments}.`,
    ].join(BREAK),
});
