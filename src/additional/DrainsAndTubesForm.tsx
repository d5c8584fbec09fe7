/*
 * Lays out the fields for drains and tubes, one list item per tube with its companion field beside
 * it where there is one. Each item has a FieldGrid of its own, but all of them share one form and
 * so edit the same drainsAndTubes record.
 */
import {FieldGrid} from '../controls/rows/FormFields';
import {type Form, type FormField, listsOf, rowsOf} from '../controls/rows/formField';
import {type DrainsAndTubes, drainsAndTubes} from './drainsAndTubes';

const form: Form<DrainsAndTubes> = {initial: drainsAndTubes.initial, record: state => state.drainsAndTubes};
const {text, single, toggle} = rowsOf(drainsAndTubes);
/**
 * Picks a list of choices by its name within `drainOptions`. Fields may share one: both gastric
 * suctions use `drainSuctionOptions`, so a change to that list reaches both.
 */
const from = listsOf('drainOptions');

/** A tube a line: its size, and what goes with it. */
const tubes: readonly (readonly FormField<DrainsAndTubes>[])[] = [
  [text('ngTube', 'NG Tube (fr)'), single('ngTubeSuction', 'Suction', from('drainSuctionOptions'))],
  [text('ogTube', 'OG Tube (fr)'), single('ogTubeSuction', 'Suction', from('drainSuctionOptions'))],
  [text('chestTubeL', 'Chest tube (L) (fr)'), single('chestTubeLSuction', 'Suction', from('chestSuctionOptions'))],
  [text('chestTubeR', 'Chest tube (R) (fr)'), single('chestTubeRSuction', 'Suction', from('chestSuctionOptions'))],
  [text('foley', 'Foley (fr)'), single('foleyColor', 'Color', from('foleyColorOptions'))],
  [text('pegTube', 'PEG Tube (fr)'), toggle('pegTubeCapped', 'Capped')],
  [single('ileostomy', 'Ileostomy', from('ileostomyColostomyOptions'))],
  [single('colostomy', 'Colostomy', from('ileostomyColostomyOptions'))],
  [text('ventriculostomy', 'Ventriculostomy'), single('csfColor', 'CSF Color', from('csfColorOptions'))],
];
/**
 * The first field of each group serves as its key, so no group may be empty and no two may start
 * with the same field.
 */
export const DrainsAndTubesForm = () => (
  <ul className="content tubes">
    {tubes.map(rows => (
      <li key={rows[0]?.field}>
        <FieldGrid form={form} rows={rows} />
      </li>
    ))}
  </ul>
);
