/*
 * Describes an intubation as a documented procedure, from the tube and its verification to the
 * moments of decision and abandonment. The slice keeps the entry, the grid binds inputs to its
 * fields, and `procedure` adds the usual values, the prefilled method and the timeline text. Only
 * a few of the many fields reach that text; the others are kept in the entry alone.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption, noOptions, type PicklistOption} from '../reference/picklistOption';
import {optionWith} from '../report/engine/pressing';
import type {ProcedureAgeGroupDefaults} from './defaults';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

/**
 * Single choices start as `noOption`, multiple ones as `noOptions` and typed values as empty
 * strings. `done` takes `verificationVia` apart as a list, so that field must stay one even when
 * nothing is chosen.
 */
const initial = {
  ...commonFields('Intubation'),
  size: '',
  distance: '',
  distanceUnit: noOption,
  method: noOption,
  securedVia: noOption,
  verifiedBy: noOption,
  verificationVia: noOptions,
  rSIProtocol: noOption,
  mallampati: noOption,
  sellickManeuver: noOption,
  laryngoscopicGrade: noOption,
  styletUsed: noOption,
  cuffFill: noOption,
  cuffFillQty: '',
  laryngoscopeBlade: noOption,
  indications: noOptions,
  decisiontoManageTime: '',
  decisiontoManageDate: '',
  decisiontoManageDateTime: '',
  abandonedTime: '',
  abandonedDate: '',
  abandonedDateTime: '',
  airwayComplications: noOptions,
  intubationDefaults: null as ProcedureAgeGroupDefaults | null,
};
/**
 * A time with its date, for the two actions that set both in one step, so that no state in between
 * pairs a new time with an old date.
 */
interface Moment {
  readonly time: string;
  readonly date: string;
}

/**
 * Time and date can each be set alone or together. The combined actions name their fields one by
 * one because the payload says only `time` and `date`, which fit both the decision and the
 * abandonment.
 */
export const intubation = slice('intubation', initial, e => ({
  SET_RSI_PROTOCOL: e.set('rSIProtocol'),
  SET_DECISION_TO_MANAGE_TIME: e.named('time', 'decisiontoManageTime'),
  SET_DECISION_TO_MANAGE_DATE: e.named('date', 'decisiontoManageDate'),
  SET_DECISION_TO_MANAGE_DATE_TIME: e.run((entry, {time, date}: Moment) => ({
    ...entry,
    decisiontoManageTime: time,
    decisiontoManageDate: date,
  })),
  SET_ABANDONED_TIME: e.named('time', 'abandonedTime'),
  SET_ABANDONED_DATE: e.named('date', 'abandonedDate'),
  SET_ABANDONED_DATE_TIME: e.run((entry, {time, date}: Moment) => ({...entry, abandonedTime: time, abandonedDate: date})),
  ...entryActions(e, 'intubationState'),
  SAVE_INTUBATION: e.event(),
  ON_SELECT_INTUBATION: e.event(),
}));

const set = intubation.do;
const options = optionsOf('intubationOptions');
const {name, success} = describing;
/**
 * Gives an id as text, so 7 becomes '7' and 0 becomes '0'. The loose comparison with null also
 * catches undefined, so a missing option and an option without an id both end as null.
 */
const id = (option: PicklistOption | null | undefined) => (option?.id == null ? null : String(option.id));

const {number, single, multi, times} = rowsOf(intubation);
export const intubationProcedure = procedure(intubation)({
  type: 'Intubation',
  defaults: {
    field: 'intubationDefaults',
    set: set.SET_INTUBATION_DEFAULTS,
    action: 'method',
    fields: {field1: ['size'], field2: ['distance'], field5: ['rSIProtocol', 'name']},
  },
  // The action picked for this procedure is a method, hence the search among the method options.
  prefill: ({procedureAction}, at) => [set.SET_METHOD(optionWith(options('methodOptions')(at), procedureAction))],
  grid: [
    [
      number('size', 'Size', {keys: '.', id: 'Size'}),
      number('distance', 'Distance', {id: 'Distance'}),
      single('distanceUnit', 'Distance Unit', {options: options('distanceUnitOptions')}),
      single('method', 'Method', {options: options('methodOptions')}),
      single('securedVia', 'Secured Via', {options: options('securedViaOptions')}),
      single('verifiedBy', 'Verified By', {options: options('verifiedByOptions')}),
      multi('verificationVia', 'Verification Via', {
        header: 'VerificationVia',
        testId: 'Verification Via',
        options: options('verificationViaOptions'),
      }),
      single('rSIProtocol', 'RSI Protocol', {options: options('rSIProtocolOptions')}),
      single('mallampati', 'Mallampati', {options: options('mallampatiOptions')}),
      single('sellickManeuver', 'Sellick Maneuver', {testId: 'Sellick Maneuver', options: options('sellickManeuverOptions')}),
      single('laryngoscopicGrade', 'Laryngoscopic Grade', {testId: 'Laryngoscopic Grade', options: options('laryngoscopicGradeOptions')}),
      single('styletUsed', 'Stylet Used', {testId: 'Stylet Used', options: options('styletUsedOptions')}),
      single('cuffFill', 'Cuff Fill', {testId: 'Cuff Fill', options: options('cuffFillOptions')}),
      number('cuffFillQty', 'Cuff Fill Qty', {id: 'CuffFillQty'}),
      single('laryngoscopeBlade', 'Laryngoscope Blade', {testId: 'Laryngoscope Blade', options: options('laryngoscopeBladeOptions')}),
      multi('indications', 'Indications', {options: options('indicationsOptions')}),
    ],
    [
      times('decisiontoManageTime', 'Decision to Manage', {
        date: {field: 'decisiontoManageDate'},
        id: 'DecisiontoManage',
      }),
      times('abandonedTime', 'Abandoned', {date: {field: 'abandonedDate'}, id: 'Abandoned'}),
    ],
    [multi('airwayComplications', 'Airway Complications', {options: options('airwayComplicationsOptions')})],
  ],
  // The order of this list is fixed: the method by name, then three ids. Of the verifications only
  // the first counts. With none chosen, a protocol with id 3 and nothing in `securedVia`, the last
  // three are null, '3' and null.
  done: ({method, verificationVia: [verified], rSIProtocol, securedVia}) => [method?.name, id(verified), id(rSIProtocol), id(securedVia)],
  // The parts are joined without a separator, so the space that ends the first one is needed. A
  // size of 75 at 23 with two attempts reads "Size: 75, Depth: 23, Attempts: 2, Success: Yes"; the
  // depth comes from `distance`.
  describe: entry =>
    [
      `By ${name(entry.assessedBy)}, Size: ${entry.size}, Depth: ${entry.distance}, Attempts: ${entry.attempts}, `,
      `Success: ${success(entry)}, Comments: ${entry.comments}.`,
    ].join(''),
});
