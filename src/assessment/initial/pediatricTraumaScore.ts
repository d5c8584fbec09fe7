/*
 * Holds the six ratings of a child's trauma and their total, which is computed rather than typed.
 * Setting a rating or filling the slice from the report makes the watcher add up the chosen ids
 * and put the total into the slice. Storing is a step of its own, begun by SAVE_PTS_DATA.
 */
import {slice} from '../../platform/slice';
import {watcher} from '../../platform/store';
import {noOption} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';

const parts = {ptsSize: noOption, ptsAir: noOption, ptsBp: noOption, ptsCns: noOption, ptsSkel: noOption, ptsWound: noOption};
type Parts = typeof parts;

export const pediatricTraumaScore = slice('pediatricTraumaScore', {ptsTotal: null as number | null, ...parts}, e => ({
  SET_TOTAL_SCORE: e.set('ptsTotal'),
  SET_SIZE: e.set('ptsSize'),
  SET_AIRWAY: e.set('ptsAir'),
  SET_SYSBP: e.set('ptsBp'),
  SET_CNS: e.set('ptsCns'),
  SET_SKELETAL_INJURY: e.set('ptsSkel'),
  SET_OPEN_WOUNDS: e.set('ptsWound'),
  SAVE_PTS_DATA: e.event(),
  SET_PTS_DATA: e.merge('ptsData'),
  RESET_PTS_DATA: e.reset(),
}));
const set = pediatricTraumaScore.do;

/** The sum of what is chosen: ids are points, some of them 0 or less. */
export function pediatricTotal({ptsSize, ptsAir, ptsBp, ptsCns, ptsSkel, ptsWound}: Parts): number | null {
  // A part that isn't chosen adds nothing to the list. A chosen one without an id becomes NaN and
  // is dropped below, since Number(null) would be 0 and pass for a rating.
  const points = [ptsSize, ptsAir, ptsBp, ptsCns, ptsSkel, ptsWound].flatMap(part => (part ? Number(part.id ?? Number.NaN) : []));
  const known = points.filter(score => !Number.isNaN(score));
  // Ids 2, -1 and 1 make 2. Without a start value reduce throws on an empty list, so the length is
  // tested first; null also keeps "nothing chosen" apart from a total of 0.
  return known.length ? known.reduce((sum, score) => sum + score) : null;
}

export const pediatricTraumaScoreSection = section(pediatricTraumaScore)({
  name: 'savePTS',
  place: 'prNabc',
  reset: set.RESET_PTS_DATA,
  fill: set.SET_PTS_DATA,
  savedBy: [set.SAVE_PTS_DATA],
  watchers: [
    watcher({
      name: 'calculatePediatricTraumaScore',
      on: [set.SET_SIZE, set.SET_AIRWAY, set.SET_SYSBP, set.SET_CNS, set.SET_SKELETAL_INJURY, set.SET_OPEN_WOUNDS, set.SET_PTS_DATA],
      // SET_TOTAL_SCORE isn't in the list above, so the watcher doesn't start itself again.
      run: ({state, put}) => put(set.SET_TOTAL_SCORE(pediatricTotal(state().pediatricTraumaScore))),
    }),
  ],
});
