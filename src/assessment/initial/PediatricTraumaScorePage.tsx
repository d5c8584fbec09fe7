import {FormFields} from '../../controls/FormFields';
import {rowsOf} from '../../controls/formField';
import {useValue} from '../../platform/useApp';
import {text} from '../../resources/text';
import type {State} from '../../state';
import {pediatricTraumaScore} from './pediatricTraumaScore';
import {ScorePage, Sum} from './ScorePage';

const {initial, do: set} = pediatricTraumaScore;
const form = {initial, record: ({pediatricTraumaScore}: State) => pediatricTraumaScore, save: set.SAVE_PTS_DATA};
const {single} = rowsOf(pediatricTraumaScore);
const part = (field: Exclude<keyof typeof initial, 'ptsTotal'>, list: keyof State['options']['ptsOptions']) =>
  single(field, text(`neuro.pediatricTraumaScore.${field}`), {
    options: ({options}) => options.ptsOptions[list],
    codeShown: 'id',
    testId: field,
  });
const rows = [
  part('ptsSize', 'ptsSizeOptions'),
  part('ptsAir', 'ptsAirwayOptions'),
  part('ptsBp', 'ptsBpOptions'),
  part('ptsCns', 'ptsCnsOptions'),
  part('ptsSkel', 'ptsSkelOptions'),
  part('ptsWound', 'ptsWoundOptions'),
];

export default function PediatricTraumaScorePage() {
  const total = useValue(state => state.pediatricTraumaScore.ptsTotal);
  return (
    <ScorePage
      id="PediatricCommaScore"
      title={text('neuro.pediatricTraumaScore.pediatricTraumaScore')}
      clear={[set.RESET_PTS_DATA(), set.SAVE_PTS_DATA()]}
    >
      <Sum label={text('neuro.pediatricTraumaScore.ptsTotal')} total={total}>
        <FormFields form={form} rows={rows} />
      </Sum>
    </ScorePage>
  );
}
