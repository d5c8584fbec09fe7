/*
 * Draws a button for each score that applies, with its current value, and leads to that score's
 * page on a press. The table holds the rules as functions of the state, and each button subscribes
 * to its own two, so a new score needs just another entry.
 */
import {Field} from '../../controls/fields/Field';
import {useGo} from '../../platform/navigation';
import {TabRoutes} from '../../platform/routes';
import {useValue} from '../../platform/useApp';
import type {State} from '../../state';
import {shownTotal} from './glassgowCommaScore';
import {isOn} from './isOn';
import {traumaScoreFor} from './traumaScore';

/**
 * One row of the table; show and value are passed to useValue as selectors.
 */
interface Score {
  readonly label: string;
  readonly route: string;
  readonly show: (state: State) => boolean;
  /** Null: no box for it. */
  readonly value: (state: State) => number | string | null;
  readonly look?: string;
}
const scores: readonly Score[] = [
  {
    label: 'Glasgow Coma Score',
    route: TabRoutes.GLASSGOW_COMMA_SCORE,
    show: state => isOn(state, 'DP_INITGCS'),
    // Gives 'N/A' while there is no total, but null once a reason for a missing response or total
    // is given.
    value: ({glassgowCommaScore}) => shownTotal(glassgowCommaScore),
  },
  {
    label: 'Pediatric Trauma Score',
    route: TabRoutes.PEDIATRIC_TRAUMA_SCORE,
    // traumaScoreFor gives one answer for a state, so the pediatric and the revised button can't
    // both appear.
    show: state => traumaScoreFor(state) === 'pediatric',
    value: ({pediatricTraumaScore}) => pediatricTraumaScore.ptsTotal,
  },
  {
    label: 'Revised Trauma Score',
    route: TabRoutes.REVISED_TRAUMA_SCORE,
    show: state => isOn(state, 'DP_RTS') && traumaScoreFor(state) === 'revised',
    value: ({revisedTraumaScore}) => revisedTraumaScore.rts,
  },
  {
    label: 'Stroke Score',
    route: TabRoutes.STROKE_SCORE,
    // Without a chosen scale the comparison is with undefined, and the button stays hidden.
    show: ({neuro}) => neuro.strokeScale?.scored === 1,
    value: ({neuro}) => neuro.strokescaleScore,
    look: 'red',
  },
];

function ScoreButton({label, route, show, value, look = ''}: Score) {
  const go = useGo();
  // Both hooks run before the early return, as React needs the same hooks in each render.
  const isShown = useValue(show);
  const score = useValue(value);
  if (!isShown) return null;
  // Compared with null, so that a score of 0 still counts as filled.
  return (
    <Field label={label} filled={score !== null} className={`number ${look}`}>
      <button type="button" className="field-box" onClick={() => go(route)}>
        <span className="field-label">{label}</span>
        {score !== null && <span className="field-value">{score}</span>}
      </button>
    </Field>
  );
}
/** Lead to the scores that fit the patient. */
export const ScoreButtons = () => (
  <div className="scores field-grid wide">
    {scores.map(score => (
      <ScoreButton key={score.route} {...score} />
    ))}
  </div>
);
