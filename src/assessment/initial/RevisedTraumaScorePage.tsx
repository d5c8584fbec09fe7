/*
 * Offers the two codes of the revised trauma score that are picked here, blood pressure and
 * respiratory rate, and shows the stored total. The page does no adding: a choice dispatches its
 * setter, and rts is read back from the slice.
 */
import {FormFields} from '../../controls/rows/FormFields';
import {rowsOf} from '../../controls/rows/formField';
import {showAlert} from '../../platform/failures';
import {useValue} from '../../platform/useApp';
import type {PicklistOption} from '../../reference/picklistOption';
import {text} from '../../resources/text';
import type {State} from '../../state';
import {revisedTraumaScore} from './revisedTraumaScore';
import {ScorePage, Sum} from './ScorePage';

const {initial, do: set} = revisedTraumaScore;
const form = {initial, record: ({revisedTraumaScore}: State) => revisedTraumaScore, save: set.SAVE_RTS_DATA};
const {single} = rowsOf(revisedTraumaScore);

/** The second code would make a score, but there is none without a Glasgow total, and some services don't ask for that. */
const withoutGlasgow = (code: PicklistOption | null, other: PicklistOption | null, {configurations}: State) =>
  code && other && !configurations.datapointsConfig.DP_INITGCS ? [showAlert({message: text('neuro.noRTSWithoutGCS')})] : [];
const rows = [
  single('rtsBp', 'Sys Bp', {
    options: ({options}) => options.rtsOptions.rtsSysBpOptions,
    codeShown: 'id',
    testId: 'rtsBp',
    // The new code is checked against the stored respiratory rate. The first of the two codes
    // gives no alert since the other is still null, and neither does clearing. The alert doesn't
    // stop the choice: the setter follows in any case.
    change: (code, {rtsResp}, state) => [...withoutGlasgow(code, rtsResp, state), set.SET_RTS_BP(code)],
  }),
  single('rtsResp', 'Resp Rate', {
    options: ({options}) => options.rtsOptions.rtsRespRateOptions,
    codeShown: 'id',
    testId: 'rtsResp',
    // The mirror image: here the stored blood pressure is the other code, so the order of choosing
    // doesn't matter.
    change: (code, {rtsBp}, state) => [...withoutGlasgow(code, rtsBp, state), set.SET_RTS_RESP(code)],
  }),
];

export default function RevisedTraumaScorePage() {
  const total = useValue(state => state.revisedTraumaScore.rts);
  return (
    <ScorePage id="RevisedTraumaScore" title="Revised Trauma Score" clear={[set.RESET_RTS_DATA(), set.SAVE_RTS_DATA()]}>
      <Sum label="Total Score" total={total}>
        <FormFields form={form} rows={rows} />
      </Sum>
    </ScorePage>
  );
}
