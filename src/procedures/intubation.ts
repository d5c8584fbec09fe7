import {slice} from '../platform/slice';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {optionWith} from '../report/engine/pressing';
import type {ProcedureAgeGroupDefaults} from './defaults';
import {commonFields, describing, entryActions, listOf, procedure} from './procedure';

const option = null as PicklistOption | null;
const none: Options = [];
const initial = {
  ...commonFields('Intubation'),
  size: '',
  distance: '',
  distanceUnit: option,
  method: option,
  securedVia: option,
  verifiedBy: option,
  verificationVia: none,
  rSIProtocol: option,
  mallampati: option,
  sellickManeuver: option,
  laryngoscopicGrade: option,
  styletUsed: option,
  cuffFill: option,
  cuffFillQty: '',
  laryngoscopeBlade: option,
  indications: none,
  decisiontoManageTime: '',
  decisiontoManageDate: '',
  decisiontoManageDateTime: '',
  abandonedTime: '',
  abandonedDate: '',
  abandonedDateTime: '',
  airwayComplications: none,
  intubationDefaults: null as ProcedureAgeGroupDefaults | null,
};
interface Moment {
  readonly time: string;
  readonly date: string;
}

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
const options = listOf('intubationOptions');
const {name, success} = describing;
const id = (option: PicklistOption | null | undefined) => (option?.id == null ? null : String(option.id));

export const intubationProcedure = procedure(intubation)({
  type: 'Intubation',
  defaults: {
    field: 'intubationDefaults',
    set: set.SET_INTUBATION_DEFAULTS,
    action: 'method',
    fields: {field1: ['size'], field2: ['distance'], field5: ['rSIProtocol', 'name']},
  },
  prefill: ({procedureAction}, at) => [set.SET_METHOD(optionWith(options('methodOptions')(at), procedureAction))],
  grid: [
    [
      {control: 'number', field: 'size', set: set.SET_SIZE, keys: '.', label: 'Size', id: 'Size', testId: 'Size'},
      {control: 'number', field: 'distance', set: set.SET_DISTANCE, label: 'Distance', id: 'Distance', testId: 'Distance'},
      {
        control: 'single',
        field: 'distanceUnit',
        set: set.SET_DISTANCE_UNIT,
        label: 'Distance Unit',
        testId: 'DistanceUnit',
        options: options('distanceUnitOptions'),
      },
      {control: 'single', field: 'method', set: set.SET_METHOD, label: 'Method', testId: 'Method', options: options('methodOptions')},
      {
        control: 'single',
        field: 'securedVia',
        set: set.SET_SECURED_VIA,
        label: 'Secured Via',
        testId: 'SecuredVia',
        options: options('securedViaOptions'),
      },
      {
        control: 'single',
        field: 'verifiedBy',
        set: set.SET_VERIFIED_BY,
        label: 'Verified By',
        testId: 'VerifiedBy',
        options: options('verifiedByOptions'),
      },
      {
        control: 'multi',
        field: 'verificationVia',
        set: set.SET_VERIFICATION_VIA,
        label: 'Verification Via',
        header: 'VerificationVia',
        testId: 'Verification Via',
        options: options('verificationViaOptions'),
      },
      {
        control: 'single',
        field: 'rSIProtocol',
        set: set.SET_RSI_PROTOCOL,
        label: 'RSI Protocol',
        testId: 'RSIProtocol',
        options: options('rSIProtocolOptions'),
      },
      {
        control: 'single',
        field: 'mallampati',
        set: set.SET_MALLAMPATI,
        label: 'Mallampati',
        testId: 'Mallampati',
        options: options('mallampatiOptions'),
      },
      {
        control: 'single',
        field: 'sellickManeuver',
        set: set.SET_SELLICK_MANEUVER,
        label: 'Sellick Maneuver',
        testId: 'Sellick Maneuver',
        options: options('sellickManeuverOptions'),
      },
      {
        control: 'single',
        field: 'laryngoscopicGrade',
        set: set.SET_LARYNGOSCOPIC_GRADE,
        label: 'Laryngoscopic Grade',
        testId: 'Laryngoscopic Grade',
        options: options('laryngoscopicGradeOptions'),
      },
      {
        control: 'single',
        field: 'styletUsed',
        set: set.SET_STYLET_USED,
        label: 'Stylet Used',
        testId: 'Stylet Used',
        options: options('styletUsedOptions'),
      },
      {
        control: 'single',
        field: 'cuffFill',
        set: set.SET_CUFF_FILL,
        label: 'Cuff Fill',
        testId: 'Cuff Fill',
        options: options('cuffFillOptions'),
      },
      {
        control: 'number',
        field: 'cuffFillQty',
        set: set.SET_CUFF_FILL_QTY,
        label: 'Cuff Fill Qty',
        id: 'CuffFillQty',
        testId: 'CuffFillQty',
      },
      {
        control: 'single',
        field: 'laryngoscopeBlade',
        set: set.SET_LARYNGOSCOPE_BLADE,
        label: 'Laryngoscope Blade',
        testId: 'Laryngoscope Blade',
        options: options('laryngoscopeBladeOptions'),
      },
      {
        control: 'multi',
        field: 'indications',
        set: set.SET_INDICATIONS,
        label: 'Indications',
        testId: 'Indications',
        options: options('indicationsOptions'),
      },
    ],
    [
      {
        control: 'times',
        field: 'decisiontoManageTime',
        set: set.SET_DECISION_TO_MANAGE_TIME,
        date: {field: 'decisiontoManageDate', set: set.SET_DECISION_TO_MANAGE_DATE},
        label: 'Decision to Manage',
        id: 'DecisiontoManage',
      },
      {
        control: 'times',
        field: 'abandonedTime',
        set: set.SET_ABANDONED_TIME,
        date: {field: 'abandonedDate', set: set.SET_ABANDONED_DATE},
        label: 'Abandoned',
        id: 'Abandoned',
      },
    ],
    [
      {
        control: 'multi',
        field: 'airwayComplications',
        set: set.SET_AIRWAY_COMPLICATIONS,
        label: 'Airway Complications',
        testId: 'AirwayComplications',
        options: options('airwayComplicationsOptions'),
      },
    ],
  ],
  done: ({method, verificationVia: [verified], rSIProtocol, securedVia}) => [method?.name, id(verified), id(rSIProtocol), id(securedVia)],
  describe: entry =>
    [
      `By ${name(entry.assessedBy)}, Size: ${entry.size}, Depth: ${entry.distance}, Attempts: ${entry.attempts}, `,
      `Success: ${success(entry)}, Comments: ${entry.comments}.`,
    ].join(''),
});
