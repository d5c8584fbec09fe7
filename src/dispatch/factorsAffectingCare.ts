import {type Form, group, rowsOf} from '../controls/rows/formField';
import {type Action, batch, slice} from '../platform/slice';
import {noOptions} from '../reference/picklistOption';
import {section} from '../report/engine/section';
import type {State} from '../state';

/** What delayed or hampered the call. The service says which lists it wants: the flags follow it, whatever a report holds. */
export const factorsAffectingCare = slice(
  'factorsAffectingCare',
  {
    dispatchFactors: noOptions,
    responseFactors: noOptions,
    sceneFactors: noOptions,
    transportFactors: noOptions,
    turnAroundFactors: noOptions,
    factors: noOptions,
    showFactors: false,
    showDispatchFactors: false,
    showTurnAroundFactors: false,
    showResponseSceneTransportFactors: false,
  },
  e => ({
    SAVE_FACTORS_AFFECTING_CARE_STATE: e.event(),
    SET_FACTORS_AFFECTING_CARE_STATE: e.replace('factorsAffectingCare'),
    RESET_FACTORS_AFFECTING_CARE_STATE: e.reset(),
  }),
);
type Factors = typeof factorsAffectingCare.initial;

interface Kind {
  readonly field: `${'dispatch' | 'response' | 'scene' | 'transport' | 'turnAround'}Factors` | 'factors';
  readonly label: string;
  readonly flag: Extract<keyof Factors, `show${string}`>;
  /** Tells the kinds apart in the list for other readers. */
  readonly type: number;
  /** The option that asks for a description, and the one that says that there were none. */
  readonly other: number;
  readonly none: number;
}
const OTHERS = {other: 20, none: 16};
const ON_THE_WAY = {...OTHERS, flag: 'showResponseSceneTransportFactors'} as const;
/** In the order of the page. */
const kinds: readonly Kind[] = [
  {field: 'dispatchFactors', label: 'Dispatch Factors', flag: 'showDispatchFactors', type: 3, other: 110, none: 105},
  {field: 'factors', label: 'Factors', flag: 'showFactors', type: 0, ...OTHERS},
  {field: 'responseFactors', label: 'Response Factors', type: 0, ...ON_THE_WAY},
  {field: 'sceneFactors', label: 'Scene Factors', type: 1, ...ON_THE_WAY},
  {field: 'transportFactors', label: 'Transport Factors', type: 2, ...ON_THE_WAY},
  {field: 'turnAroundFactors', label: 'Turn-Around Factors', flag: 'showTurnAroundFactors', type: 4, other: 365, none: 360},
];
/** Other readers get the delays of the dispatch and at the end before those on the way. */
const listed = kinds.toSorted((a, b) => Number(b.type > 2) - Number(a.type > 2));

const flagsOf = ({configurations: {serviceConfig, datapointsConfig}}: State) => ({
  showDispatchFactors: serviceConfig.PR_DISP_DELAY === 1 || datapointsConfig.DP_PR_DISP_DELAY === 1,
  showTurnAroundFactors: serviceConfig.PR_TURNAROUND_DELAY === 1 || datapointsConfig.DP_PR_TURNAROUND_DELAY === 1,
  showFactors: datapointsConfig.DP_FACTORS === 1,
  showResponseSceneTransportFactors: datapointsConfig.DP_FACTORS === 3,
});

const {SET_FACTORS_AFFECTING_CARE_STATE, RESET_FACTORS_AFFECTING_CARE_STATE, ...saved} = factorsAffectingCare.do;
export const factorsAffectingCareSection = section(factorsAffectingCare)({
  name: 'saveFactorsAffectingCare',
  place: 'factorsAffectingCareState',
  reset: RESET_FACTORS_AFFECTING_CARE_STATE,
  fill: SET_FACTORS_AFFECTING_CARE_STATE,
  savedBy: Object.values(saved),
  shown: (factors, state) => ({...factors, ...flagsOf(state)}),
  also: (report, factors) => ({
    ...report,
    factorsAffectingCare: {
      prFactors: listed.flatMap(({field, flag, type}) => (factors[flag] ? factors[field].map(factor => ({...factor, type})) : [])),
    },
  }),
});

const {multi} = rowsOf(factorsAffectingCare);
const form: Form<Factors> = {initial: factorsAffectingCare.initial, record: ({factorsAffectingCareState}) => factorsAffectingCareState};
/** Says of each list that the service wants that there was nothing to tell. */
const noFactors = ({factorsAffectingCareState: factors}: State): readonly Action[] =>
  kinds.flatMap(({field, flag, none}) =>
    factors[flag] ? [factorsAffectingCare.setters[field]([{id: none, name: 'None', otherComments: null}] as never)] : [],
  );

export const factorsGroups = [
  group({
    title: 'Dispatch, response, and other factors',
    form,
    rows: [
      ...kinds.map(({field, label, flag, other}) =>
        multi(field, label, {
          wide: 'phone-wide',
          options: ({options}) => options.factorsAffectingCareOptions[`${field}Options`],
          describe: {optionId: other, maxLength: 50},
          show: factors => factors[flag],
        }),
      ),
      {
        buttons: [
          {label: 'Set All Factors To None', testId: 'SetAllFactorsToNone', press: ({put, state}) => put(batch(noFactors(state())))},
        ],
      },
    ],
  }),
];
