/*
 * Lets the crew pick the six parts of the pediatric trauma score and shows their stored total
 * above them. The rows are built once from the slice and the ptsOptions lists; the page itself
 * only reads ptsTotal and does no adding.
 */
import {FormFields} from '../../controls/rows/FormFields';
import {rowsOf} from '../../controls/rows/formField';
import {useValue} from '../../platform/useApp';
import type {State} from '../../state';
import {pediatricTraumaScore} from './pediatricTraumaScore';
import {ScorePage, Sum} from './ScorePage';

const {initial, do: set} = pediatricTraumaScore;
const form = {initial, record: ({pediatricTraumaScore}: State) => pediatricTraumaScore, save: set.SAVE_PTS_DATA};
const {single} = rowsOf(pediatricTraumaScore);
/**
 * The total is excluded by type because it is not picked. The field name is also the test id.
 */
const part = (field: Exclude<keyof typeof initial, 'ptsTotal'>, label: string, list: keyof State['options']['ptsOptions']) =>
  single(field, label, {
    options: ({options}) => options.ptsOptions[list],
    codeShown: 'id',
    testId: field,
  });
const rows = [
  part('ptsSize', 'Size', 'ptsSizeOptions'),
  part('ptsAir', 'Airway', 'ptsAirwayOptions'),
  part('ptsBp', 'Sys BP', 'ptsBpOptions'),
  part('ptsCns', 'CNS', 'ptsCnsOptions'),
  part('ptsSkel', 'Skeletal Injury', 'ptsSkelOptions'),
  part('ptsWound', 'Open Wounds', 'ptsWoundOptions'),
];

export default function PediatricTraumaScorePage() {
  // Subscribes to the total alone; while it is null, Sum shows just the label.
  const total = useValue(state => state.pediatricTraumaScore.ptsTotal);
  return (
    <ScorePage id="PediatricCommaScore" title="Pediatric Trauma Score" clear={[set.RESET_PTS_DATA(), set.SAVE_PTS_DATA()]}>
      <Sum label="Total Score" total={total}>
        <FormFields form={form} rows={rows} />
      </Sum>
    </ScorePage>
  );
}
