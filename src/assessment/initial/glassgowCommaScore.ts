import {type Action, batch, slice} from '../../platform/slice';
import {watcher} from '../../platform/store';
import {noOption, noOptions, type Options, type PicklistOption} from '../../reference/picklistOption';
import {type Access, section} from '../../report/engine/section';
import {neuro} from './neuro';

/** The responses with their sum, and the reasons why one of them or the sum is missing. */
export const glassgowCommaScore = slice(
  'glassgowCommaScore',
  {
    gcsEye1: noOption,
    gcsVerbal1: noOption,
    gcsMotor1: noOption,
    gcs1: null as number | null,
    qualifier: noOptions,
    gcsEye2: noOption,
    gcsVerbal2: noOption,
    gcsMotor2: noOption,
    gcs2: noOption,
    _isGcsEye2Enabled: false,
    _isGcsVerbal2Enabled: false,
    _isGcsMotor2Enabled: false,
    _isGcs2Enabled: false,
  },
  e => ({
    SET_EYE_RESPONSE: e.set('gcsEye1'),
    SET_VERBAL_RESPONSE: e.set('gcsVerbal1'),
    SET_MOTOR_RESPONSE: e.set('gcsMotor1'),
    SET_GLASSGOW_COMMA_SCORE: e.set('gcs1'),
    SET_EYE_REASON: e.set('gcsEye2'),
    SET_VERBAL_REASON: e.set('gcsVerbal2'),
    SET_MOTOR_REASON: e.set('gcsMotor2'),
    SET_TOTAL_REASON: e.set('gcs2'),
    SET_EYE_REASON_ENABLED: e.set('_isGcsEye2Enabled'),
    SET_VERBAL_REASON_ENABLED: e.set('_isGcsVerbal2Enabled'),
    SET_MOTOR_REASON_ENABLED: e.set('_isGcsMotor2Enabled'),
    SET_TOTAL_REASON_ENABLED: e.set('_isGcs2Enabled'),
    SAVE_GLASSGOW_COMMA_SCORE: e.event(),
    SET_GLASSGOW_COMMA_SCORE_DATA: e.merge('gcsData'),
    RESET_GLASSGOW_COMMA_SCORE: e.reset(),
  }),
);
const set = glassgowCommaScore.do;
export type Glasgow = typeof glassgowCommaScore.initial;

/** The sum, once each response is chosen: their ids are their scores. */
export function glasgowTotal({gcsEye1, gcsVerbal1, gcsMotor1}: Glasgow): number | null {
  const scores = [gcsEye1, gcsVerbal1, gcsMotor1].map(response => Number(response?.id ?? 0));
  return scores.every(Boolean) ? scores.reduce((sum, score) => sum + score) : null;
}
/** What stands for the total: nothing once something is known not to have been done. */
export const shownTotal = ({gcsEye2, gcsVerbal2, gcsMotor2, gcs2, gcs1}: Glasgow): number | string | null =>
  gcsEye2 || gcsVerbal2 || gcsMotor2 || gcs2 ? null : (gcs1 ?? 'N/A');

const PARTS = ['Eye', 'Verbal', 'Motor'] as const;
export type GlasgowPart = (typeof PARTS)[number];

/** The total's switch was pressed. */
export const totalSwitched = (score: Glasgow): Glasgow =>
  score._isGcs2Enabled
    ? {...score, _isGcs2Enabled: false, gcs2: null, gcs1: glasgowTotal(score)}
    : {...score, _isGcs2Enabled: true, gcs1: null};

/** A reason was chosen for a part, or cleared: it is the total's reason too, where that has none and its list has the same. */
export function withReason(score: Glasgow, part: GlasgowPart, reason: PicklistOption | null, totalReasons: Options): Glasgow {
  const gcs2 = (reason && totalReasons.find(({name}) => name === reason.name)) ?? null;
  const explained = gcs2 ? {...score, _isGcs2Enabled: true, gcs1: null, gcs2} : totalSwitched(score);
  return {...(score.gcs2 ? score : explained), [`gcs${part}2`]: reason};
}
/** The switch of a part was pressed. Taken back, what the total has of it goes, too: its mark, and the same reason. */
export function partSwitched(score: Glasgow, part: GlasgowPart): Glasgow {
  if (!score[`_isGcs${part}2Enabled`]) return {...score, [`_isGcs${part}2Enabled`]: true, [`gcs${part}1`]: null, gcs1: null};
  const next = {...score, [`_isGcs${part}2Enabled`]: false, [`gcs${part}2`]: null};
  const isOfPart = !score.gcs2 || score.gcs2.name === score[`gcs${part}2`]?.name;
  const isPartial = PARTS.some(other => next[`_isGcs${other}2Enabled`]);
  return isOfPart && !isPartial ? {...next, _isGcs2Enabled: false, gcs2: null, gcs1: glasgowTotal(next)} : next;
}
/** The setters of what a press has changed. */
export const glasgowChanges = (before: Glasgow, after: Glasgow): readonly Action[] =>
  (Object.keys(after) as (keyof Glasgow)[]).flatMap(field =>
    after[field] === before[field] ? [] : [glassgowCommaScore.setters[field](after[field] as never)],
  );

/** The elements of the pertinent negatives that stand for reasons, in the order in which reports list them. */
const ELEMENTS = {gcsEye2: 'eVitals.19', gcsVerbal2: 'eVitals.20', gcsMotor2: 'eVitals.21', gcs2: 'eVitals.23'};
const order: readonly string[] = Object.values(ELEMENTS);
interface Negative {
  readonly element: string;
  readonly name: string | null;
  readonly code: PicklistOption['id'];
}

/** A reason as the report holds it: an entry of its negatives, with the reason's id as code. */
const reasonOf = (element: string): Access<PicklistOption | null> => ({
  from: report => {
    const entries = report.prNegative as readonly Negative[] | undefined;
    const entry = entries?.findLast(entry => entry.element === element);
    if (!entry) return entries && null;
    const {code: id, ...reason} = entry;
    // In the order of the list, so that a stored reason counts as the one that was chosen.
    return {id, ...reason};
  },
  into: (report, reason) => {
    const entries = ((report.prNegative ?? []) as readonly Negative[]).filter(entry => entry.element !== element);
    const {id: code = null, ...entry} = reason ?? {name: null};
    const own = [...entries.filter(({element}) => order.includes(element)), ...(reason ? [{...entry, element, code}] : [])];
    const others = entries.filter(({element}) => !order.includes(element));
    return {...report, prNegative: [...others, ...own.toSorted((a, b) => order.indexOf(a.element) - order.indexOf(b.element))]};
  },
});
const SWITCHES = '_uiPlaceHolder.gcsPlaceholders';

export const glassgowCommaScoreSection = section(glassgowCommaScore)({
  name: 'saveGlassgowCommaScore',
  place: 'prNabc',
  elsewhere: {
    qualifier: 'prGcsQualifier',
    gcsEye2: reasonOf(ELEMENTS.gcsEye2),
    gcsVerbal2: reasonOf(ELEMENTS.gcsVerbal2),
    gcsMotor2: reasonOf(ELEMENTS.gcsMotor2),
    gcs2: reasonOf(ELEMENTS.gcs2),
    _isGcsEye2Enabled: `${SWITCHES}._isGcsEye2Enabled`,
    _isGcsVerbal2Enabled: `${SWITCHES}._isGcsVerbal2Enabled`,
    _isGcsMotor2Enabled: `${SWITCHES}._isGcsMotor2Enabled`,
    _isGcs2Enabled: `${SWITCHES}._isGcs2Enabled`,
  },
  reset: set.RESET_GLASSGOW_COMMA_SCORE,
  fill: set.SET_GLASSGOW_COMMA_SCORE_DATA,
  savedBy: [set.SAVE_GLASSGOW_COMMA_SCORE, set.SET_QUALIFIER],
  // Who reads the report can't tell a total from the reason why there is none.
  stored: score => (score.gcs2 ? {...score, gcs1: null} : score),
  watchers: [
    watcher({
      name: 'calculateGlassgowCommaScore',
      on: [set.SET_EYE_RESPONSE, set.SET_VERBAL_RESPONSE, set.SET_MOTOR_RESPONSE, set.SET_GLASSGOW_COMMA_SCORE_DATA],
      run: ({action, state, put}) => {
        const {glassgowCommaScore: score} = state();
        // A chart that is opened again keeps what was not done.
        if (score._isGcs2Enabled && 'gcsData' in action && 'gcs1' in action.gcsData) return;
        const total = glasgowTotal(score);
        put(set.SET_GLASSGOW_COMMA_SCORE(total));
        // A mark without a reason would deny the total beside it.
        if (total !== null && score._isGcs2Enabled && !score.gcs2) put(set.SET_TOTAL_REASON_ENABLED(false));
      },
    }),
    // A paralyzed patient responds to nothing.
    watcher({
      name: 'setCustomGlassgowCommaScore',
      on: [neuro.do.SET_CHEMPARALYZED],
      run: ({state, put}) => {
        const {neuro, configurations, options} = state();
        if (!neuro.chemParalyzed || !configurations.datapointsConfig.DP_INITGCS) return;
        const {gcsEyeResponseOptions, gcsVerbalResponseOptions, gcsMotorResponseOptions} = options.gcsOptions;
        const none = (responses: Options) => responses.find(({name}) => name === 'None') ?? null;
        const [gcsEye1, gcsVerbal1] = [none(gcsEyeResponseOptions), none(gcsVerbalResponseOptions)];
        const gcsData = {gcsEye1, gcsVerbal1, gcsMotor1: none(gcsMotorResponseOptions)};
        put(batch([set.SET_GLASSGOW_COMMA_SCORE_DATA(gcsData), set.SAVE_GLASSGOW_COMMA_SCORE()]));
      },
    }),
  ],
});
