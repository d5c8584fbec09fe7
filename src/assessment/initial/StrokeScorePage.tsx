/*
 * Asks the questions that the options hold for the stroke scale and keeps answers and total in the
 * neuro slice. Each answer yields a new list, from which the total is computed before all of it is
 * dispatched together.
 */
import {SingleSelect} from '../../controls/choices/SingleSelect';
import {batch} from '../../platform/slice';
import {useApp, useValue} from '../../platform/useApp';
import type {Options} from '../../reference/picklistOption';
import {neuro} from './neuro';
import {ScorePage, Sum} from './ScorePage';
import {answered, strokeTotal} from './strokeScore';

const set = neuro.do;

/** The questions of the chosen stroke scale. */
export default function StrokeScorePage() {
  const {put} = useApp();
  const questions = useValue(({options}) => options.neuroOptions.customStrokeScaleScoreOptions);
  const answers = useValue(({neuro}) => neuro.neuroPrStrokeScale);
  const total = useValue(({neuro}) => neuro.strokescaleScore);
  // The total is taken from next, since the store still holds the old answers at this point. The
  // save comes last in the batch, after the answers and the total it has to store.
  const answer = (next: Options) =>
    put(batch([set.SET_STROKE_SCALE_ID(next), set.SET_STROKE_SCALE_SCORE(strokeTotal(next)), set.SAVE_NEURO()]));
  return (
    <ScorePage
      id="StrokeScaleScoreContent"
      title="Stroke Score"
      clear={[set.SET_STROKE_SCALE_ID([]), set.SET_STROKE_SCALE_SCORE(null), set.SAVE_NEURO()]}
    >
      <Sum label="Total Score" total={total}>
        {questions.map(({question, quesId, answerOptions}) => (
          <SingleSelect
            key={quesId}
            label={question}
            testId={question}
            options={answerOptions}
            codeShown="fieldNumeric"
            value={answers.find(given => given.quesId === quesId) ?? null}
            onChange={option => answer(answered(answers, quesId, option))}
          />
        ))}
      </Sum>
    </ScorePage>
  );
}
