import {slice} from '../../platform/slice';
import {watcher} from '../../platform/store';
import {noOption, type PicklistOption} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';
import {glassgowCommaScore} from './glassgowCommaScore';

const initial = {rtsBp: noOption, rtsResp: noOption, rts: null as number | null};
type Revised = typeof initial;
/** There is no score of one code. */
const counted = ({rtsBp, rtsResp, rts}: Revised) => ({rts: rtsBp && rtsResp ? rts : null});

export const revisedTraumaScore = slice('revisedTraumaScore', initial, e => ({
  SET_RTS_BP: e.set('rtsBp', counted),
  SET_RTS_RESP: e.set('rtsResp', counted),
  SAVE_RTS_DATA: e.event(),
  SET_RTS_DATA: e.merge('rtsData'),
  RESET_RTS_DATA: e.reset(),
}));
const set = revisedTraumaScore.do;

/** The lowest Glasgow total of each code from 1 on. */
const GLASGOW_CODES = [4, 6, 9, 13];
const TOO_HIGH = 16;

/** Weighted by how much each code says about survival, or the codes' sum. Without a Glasgow total there is none: 0 would mean a coma. */
export function revisedScore(glasgow: number | null, bp: PicklistOption, resp: PicklistOption, isWeighted: boolean): number | null {
  if (glasgow === null) return null;
  const gcs = glasgow < TOO_HIGH ? GLASGOW_CODES.filter(lowest => glasgow >= lowest).length : 0;
  const [systolic, breaths] = [Number(bp.id), Number(resp.id)];
  return isWeighted ? Number((0.9368 * gcs + 0.7326 * systolic + 0.2908 * breaths).toFixed(3)) : gcs + systolic + breaths;
}

const {SET_GLASSGOW_COMMA_SCORE, SET_TOTAL_REASON, RESET_GLASSGOW_COMMA_SCORE, SAVE_GLASSGOW_COMMA_SCORE, SET_QUALIFIER} =
  glassgowCommaScore.do;
export const revisedTraumaScoreSection = section(revisedTraumaScore)({
  name: 'saveRTS',
  place: 'prNabc',
  reset: set.RESET_RTS_DATA,
  fill: set.SET_RTS_DATA,
  savedBy: [set.SAVE_RTS_DATA],
  watchers: [
    watcher({
      name: 'calculateRevisedTraumaScore',
      on: [set.SET_RTS_BP, set.SET_RTS_RESP, set.SET_RTS_DATA, SET_GLASSGOW_COMMA_SCORE, SET_TOTAL_REASON, RESET_GLASSGOW_COMMA_SCORE],
      run: ({state, put}) => {
        const {revisedTraumaScore, glassgowCommaScore, tripInformation, configurations} = state();
        const {rtsBp, rtsResp} = revisedTraumaScore;
        const {gcs1, gcs2} = glassgowCommaScore;
        if (!rtsBp || !rtsResp) return;
        const isWeighted = configurations.datapointsConfig.DP_RTSCALC === 1 && Boolean(tripInformation.patientCategory?.show_rts);
        // Beside the reason why there is no total, the responses may still make one.
        put(set.SET_RTS(revisedScore(gcs2 ? null : gcs1, rtsBp, rtsResp, isWeighted)));
      },
    }),
    // The report keeps the score that the screen shows.
    watcher({
      name: 'saveRTSWithGlassgow',
      on: [SAVE_GLASSGOW_COMMA_SCORE, SET_QUALIFIER],
      run: ({state, put}) => {
        const {rtsBp, rtsResp} = state().revisedTraumaScore;
        if (rtsBp && rtsResp) put(set.SAVE_RTS_DATA());
      },
    }),
  ],
});
