/*
 * Holds a drain entry and describes its form, whose fields depend on the chosen action. Choosing
 * an action or answering its detail also updates `field2`, a lower-case copy of the one detail
 * that this action has. A change of action on the page sets the action and then empties the
 * details, while the service's defaults fill fields through the code table in `drainProcedure`.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption, type PicklistOption} from '../reference/picklistOption';
import {optionWith} from '../report/engine/pressing';
import type {ProcedureAgeGroupDefaults} from './defaults';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

/** Emptied when another action is chosen: each belongs to some actions only. */
const details = {
  procedure: noOption,
  size: '',
  /** What was chosen for the action's own detail, its name in lower case. */
  field2: noOption,
  sizeUnit: noOption,
  drainSuction: noOption,
  chestSuction: noOption,
  foleyColor: noOption,
  csfColor: noOption,
  capped: null,
  side: noOption,
  depth: '',
};
/**
 * `action` stands outside `details`, so emptying those keeps the action just chosen, along with
 * the common fields.
 */
const initial = {
  ...commonFields('Drain'),
  action: noOption,
  ...details,
  // Stored reports carry these flags; nothing changes them.
  chestSuctionHiddenFlag: false,
  csfColorHiddenFlag: false,
  depthHiddenFlag: false,
  drainSuctionHiddenFlag: false,
  foleyColorHiddenFlag: false,
  procedureHiddenFlag: false,
  sideHiddenFlag: false,
  sizeHiddenFlag: false,
  sizeUnitHiddenFlag: false,
  drainDefaults: null as ProcedureAgeGroupDefaults | null,
};
type Drain = typeof initial;

/**
 * Runs with the new value already in the entry. NG and OG tubes share one suction field; other
 * actions, such as a PEG tube, have no entry here.
 */
function detailOfAction(drain: Drain): Partial<Drain> {
  const details: Readonly<Record<string, PicklistOption | null>> = {
    'Chest Tube': drain.chestSuction,
    'NG Tube': drain.drainSuction,
    'OG Tube': drain.drainSuction,
    Foley: drain.foleyColor,
    Ventriculostomy: drain.csfColor,
  };
  // Looked up by the option's id, not its name. Without an action the key is 'undefined', which
  // matches nothing.
  const chosen = details[String(drain.action?.id)];
  // Undefined means that the action has no such detail, and `field2` is left alone. Null means
  // that the detail is unanswered, and `field2` is emptied too. 'Water Seal' is copied as 'water
  // seal' under the same id.
  return chosen === undefined ? {} : {field2: chosen && {...chosen, name: chosen.name?.toLowerCase() ?? null}};
}

export const drain = slice('drain', initial, e => ({
  ...entryActions(e, 'drainState'),
  SET_ACTION: e.set('action', detailOfAction),
  SET_SIZEUNIT: e.set('sizeUnit'),
  SET_DRAINSUCTION: e.set('drainSuction', detailOfAction),
  SET_CHESTSUCTION: e.set('chestSuction', detailOfAction),
  SET_FOLEYCOLOR: e.set('foleyColor', detailOfAction),
  SET_CSFCOLOR: e.set('csfColor', detailOfAction),
  RESET_TO_INITIAL_STATE: e.run(state => ({...state, ...details})),
  SAVE_DRAIN: e.event(),
  ON_SELECT_DRAIN: e.event(),
}));

/**
 * Builds a `show` test that is true for the listed action ids, and false while no action is
 * chosen.
 */
const on =
  (...actions: readonly string[]) =>
  ({action}: Drain) =>
    actions.includes(String(action?.id));
/**
 * The action is checked first because `on` is false without one, and its negation alone would show
 * the size fields on an empty form.
 */
const hasSize = (entry: Drain) => Boolean(entry.action) && !on('Ileostomy', 'Colostomy')(entry);
const options = optionsOf('drainOptions');
const {name} = describing;

const {single, number} = rowsOf(drain);
/**
 * In `fields`, `field1` is copied as text while the others look up an option: 'low' finds 'Low'
 * for `field2` because case is ignored there, but the side and size unit must match exactly. A
 * code that is not listed is skipped.
 */
export const drainProcedure = procedure(drain)({
  type: 'Drain',
  own: ['field2'],
  defaults: {
    field: 'drainDefaults',
    set: drain.do.SET_DRAIN_DEFAULTS,
    action: 'action',
    fields: {field1: ['size'], field2: ['drainSuction', 'anyCase'], field4: ['side', 'name'], field5: ['sizeUnit', 'name']},
  },
  // `options` gives a function of the state, so the list is read from `at` when the button is
  // pressed.
  prefill: ({procedureAction}, at) => [drain.do.SET_ACTION(optionWith(options('actionOptions')(at), procedureAction))],
  grid: [
    [
      single('action', 'Action', {
        testId: 'action',
        options: options('actionOptions'),
        // The first action derives `field2` from details that still belong to the old action; the
        // second then empties it with the rest. From Chest Tube to Foley, the chest suction and
        // `field2` both end as null.
        change: (action: PicklistOption | null) => [drain.do.SET_ACTION(action), drain.do.RESET_TO_INITIAL_STATE()],
      }),
      single('procedure', 'Procedure', {testId: 'procedure', options: options('procedureOptions'), show: on('Chest Tube')}),
      number('size', 'Size', {testId: 'size', id: 'size', show: hasSize}),
      single('sizeUnit', 'Size Unit', {testId: 'sizeUnit', options: options('sizeUnitOptions'), show: hasSize}),
      single('drainSuction', 'Drain Suction', {
        testId: 'drainSuction',
        options: options('drainSuctionOptions'),
        show: on('NG Tube', 'OG Tube'),
      }),
      single('chestSuction', 'Chest Suction', {testId: 'chestSuction', options: options('chestSuctionOptions'), show: on('Chest Tube')}),
      single('foleyColor', 'Foley Color', {testId: 'foleyColor', options: options('foleyColorOptions'), show: on('Foley')}),
      single('csfColor', 'CSF Color', {testId: 'csfColor', options: options('csfColorOptions'), show: on('Ventriculostomy')}),
      single('side', 'Side', {testId: 'side', options: options('sideOptions'), show: on('NG Tube', 'Chest Tube')}),
      number('depth', 'Depth (cm)', {testId: 'depth', id: 'depth', show: on('Chest Tube')}),
    ],
  ],
  done: ({action}) => [action?.name],
  // The line break and the blanks after it are part of the text.
  describe: ({assessedBy, action, attempts, successfulAttempt, comments}) =>
    `By ${name(assessedBy)}, Action: ${name(action)},\n        Attempts: ${attempts}, Success: ${successfulAttempt}, Comments: ${comments}.`,
});
