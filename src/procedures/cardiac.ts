/*
 * Records a cardiac procedure whose detail fields depend on the chosen action. Choosing an action
 * in the form sends two actions, one that sets it and one that empties the details, because the
 * slice defines no clearing of its own for SET_ACTION. Predicates on the action's id decide which
 * inputs are shown. The defaults, the code filters and the description each pick the details that
 * suit the action.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption, noOptions, type PicklistOption} from '../reference/picklistOption';
import {optionWith} from '../report/engine/pressing';
import type {State} from '../state';
import type {ProcedureAgeGroupDefaults} from './defaults';
import {commonFields, describing, entryActions, procedure} from './procedure';

/** Emptied when another action is chosen: each belongs to some actions only. */
const details = {
  joules: '',
  leadChange: noOptions,
  defibType: noOption,
  waveformType: noOption,
  mA: '',
  heartRate: '',
  pacingMode: noOption,
  compressionRate: noOption,
  location: noOption,
  mechanicalCprType: noOption,
};
const initial = {
  ...commonFields('Cardiac'),
  saveResponse: '',
  cardiacDefaults: null as ProcedureAgeGroupDefaults | null,
  action: noOption,
  ...details,
  // Stored reports carry these flags; nothing changes them.
  joulesHiddenFlag: true,
  leadChangeHiddenFlag: true,
  defibTypeHiddenFlag: true,
  typeHiddenFlag: true,
  mAHiddenFlag: true,
  heartRateHiddenFlag: true,
  pacingModeHiddenFlag: true,
  compressionRateHiddenFlag: true,
  locationHiddenFlag: true,
  mechanicalCprTypeHiddenFlag: true,
};
type Cardiac = typeof initial;

/**
 * RESET_TO_INITIAL_STATE empties the details alone, despite its name: the action, comments,
 * cardiacDefaults and the other common fields survive. A new field that depends on the action must
 * go into details to be cleared.
 */
export const cardiac = slice('cardiac', initial, e => ({
  SET_TYPE: e.set('waveformType'),
  SET_MA: e.set('mA'),
  ...entryActions(e, 'cardiacState'),
  RESET_TO_INITIAL_STATE: e.run(state => ({...state, ...details})),
  SAVE_CARDIAC: e.event(),
  ON_SELECT_CARDIAC: e.event(),
}));

/**
 * True if the action's id is one of those given. The id is turned into text first, and a missing
 * action becomes 'undefined', which matches none of the ids used here.
 */
const on =
  (...actions: readonly string[]) =>
  ({action}: Cardiac) =>
    actions.includes(String(action?.id));
const options = (list: keyof State['options']['cardiacOptions']) => (state: State) => state.options.cardiacOptions[list];
const pacing = on('Internal Pacing', 'External Pacing');
/**
 * The loose comparison catches both null and undefined, while an id of 0 still becomes '0'.
 */
const text = (id: PicklistOption['id'] | undefined) => (id == null ? null : String(id));
const {BREAK, name, names, success} = describing;

const {single, number, multi} = rowsOf(cardiac);
/**
 * Some details have two default sources, and the predicate on the action picks one. For
 * waveformType, Cardioversion takes field6c and other actions field6d; for mA, Internal Pacing
 * takes field5i and External Pacing field5e.
 */
export const cardiacProcedure = procedure(cardiac)({
  type: 'Cardiac',
  hide: ['attempts'],
  prefill: ({procedureAction}, {options}) => [cardiac.do.SET_ACTION(optionWith(options.cardiacOptions.actionOptions, procedureAction))],
  quiet: ['SET_SAVE_RESPONSE'],
  defaults: {
    field: 'cardiacDefaults',
    set: cardiac.do.SET_CARDIAC_DEFAULTS,
    action: 'action',
    fields: {
      field4d: ['defibType', 'number'],
      field5j: ['joules'],
      field6c: ['waveformType', 'number', action => action === 'Cardioversion'],
      field6d: ['waveformType', 'number', action => action !== 'Cardioversion'],
      field4p: ['heartRate'],
      field5i: ['mA', undefined, action => action === 'Internal Pacing'],
      field5e: ['mA', undefined, action => action === 'External Pacing'],
      field6p: ['pacingMode', 'number'],
    },
  },
  grid: [
    [
      single('action', 'Action', {
        testId: 'action',
        options: options('actionOptions'),
        // The reset does not touch the action just set, as details has no such field. It does not
        // compare with the earlier action either, so details are emptied even if the same one is
        // chosen again.
        change: (action: PicklistOption | null) => [cardiac.do.SET_ACTION(action), cardiac.do.RESET_TO_INITIAL_STATE()],
      }),
      number('joules', 'Energy Setting (Joules) (0 - 360)', {testId: 'joules', show: on('Defibrillation', 'Cardioversion')}),
      multi('leadChange', 'Lead Change', {testId: 'leadChange', options: options('leadChangeOptions'), show: on('12-Lead EKG')}),
      single('defibType', 'Defib Type', {testId: 'defibType', options: options('defibTypeOptions'), show: on('Defibrillation')}),
      single('waveformType', 'Type', {testId: 'type', options: options('typeOptions'), show: on('Defibrillation', 'Cardioversion')}),
      number('mA', entry => `Energy Setting (mA) (0 - ${on('Internal Pacing')(entry) ? 50 : 200})`, {testId: 'mA', show: pacing}),
      number('heartRate', 'Heart Rate (0 to 48)', {testId: 'heartRate', show: pacing}),
      single('pacingMode', 'Pacing Mode', {testId: 'pacingMode', options: options('pacingModeOptions'), show: pacing}),
      single('compressionRate', 'Compression Rate', {
        testId: 'compressionRate',
        options: options('compressionRateOptions'),
        show: on('Mechanical CPR'),
      }),
      single('location', 'Location', {testId: 'location', options: options('locationOptions'), show: on('Defibrillator Pad Application')}),
      single('mechanicalCprType', 'Type', {
        testId: 'mechanicalCprType',
        options: options('mechanicalCprTypeOptions'),
        show: on('Mechanical CPR'),
      }),
    ],
  ],
  done: ({action, defibType, joules, waveformType, heartRate, mA, pacingMode}) => {
    const energy = [joules, text(waveformType?.id)];
    const paced = [heartRate, mA, text(pacingMode?.id)];
    // Position carries meaning, so Cardioversion keeps a null where Defibrillation has its type.
    // With type id 2, '200' joules and waveform id 1, Defibrillation gives '2', '200', '1' and
    // Cardioversion null, '200', '1'.
    const filters: Readonly<Record<string, readonly (string | null)[]>> = {
      Cardioversion: [null, ...energy],
      Defibrillation: [text(defibType?.id), ...energy],
      'External Pacing': paced,
      'Internal Pacing': paced,
    };
    // An action without an entry in filters, such as Mechanical CPR, yields its name alone.
    return [action?.name, ...(filters[action?.name ?? ''] ?? [])];
  },
  describe: entry => {
    // Parts for other actions become empty strings, so details show up in the text just for the
    // action that they belong to.
    const when = (action: string, part: string) => (entry.action?.name === action ? part : '');
    return [
      `By ${name(entry.assessedBy)}, Action: ${name(entry.action)}, ${when('Defibrillation', `Joules: ${entry.joules}, `)}`,
      when('Defibrillation', `Defib Type: ${name(entry.defibType)}, `),
      when('Defibrillation', `Type: ${name(entry.waveformType)}, `),
      when('12-Lead EKG', `Lead Change: ${names(entry.leadChange)}, `),
      `Success: ${success(entry)}, Comments: ${entry.comments}.`,
    ].join(BREAK);
  },
});
