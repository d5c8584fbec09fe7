/*
 * Shows the total and the three parts of the coma score, each with either its response or a reason
 * why it was not done. Switches and reasons don't set single fields: they work out a new score
 * from the present one, and glasgowChanges turns the two into actions, so that dependent fields
 * change in the same step. The total is derived from the score by shownTotal and is never typed
 * in.
 */
import {FieldGrid, FormFields} from '../../controls/rows/FormFields';
import {listsOf, rowsOf} from '../../controls/rows/formField';
import {SwitchRow} from '../../controls/Switch';
import {batch} from '../../platform/slice';
import {useApp, useValue} from '../../platform/useApp';
import type {State} from '../../state';
import {
  type Glasgow,
  type GlasgowPart,
  glasgowChanges,
  glassgowCommaScore,
  partSwitched,
  shownTotal,
  totalSwitched,
  withReason,
} from './glassgowCommaScore';
import {ScorePage} from './ScorePage';

const {initial, do: set} = glassgowCommaScore;
const save = set.SAVE_GLASSGOW_COMMA_SCORE;
const form = {initial, record: ({glassgowCommaScore}: State) => glassgowCommaScore, save};
const {single, multi} = rowsOf(glassgowCommaScore);
const from = listsOf('gcsOptions');

/** A part is its response, or why there is none. */
const partOf = (part: GlasgowPart) => ({
  title: part,
  // Despite its name, the flag being true means that the part was not done and that the reason
  // takes the place of the response.
  isOff: (score: Glasgow) => score[`_isGcs${part}2Enabled`],
  press: (score: Glasgow) => partSwitched(score, part),
  rows: [
    single(`gcs${part}1`, 'Response', {
      ...from(`gcs${part}ResponseOptions`),
      codeShown: 'id',
      again: true,
      testId: `gcs${part}1`,
      wide: 'phone-wide',
      // The opposite of the condition of the reason row, so exactly one of the two shows.
      show: score => !score[`_isGcs${part}2Enabled`],
    }),
    single(`gcs${part}2`, 'Reason not done', {
      ...from(`gcs${part}NegativeOptions`),
      testId: `gcs${part}2`,
      wide: 'phone-wide',
      show: score => score[`_isGcs${part}2Enabled`],
      // A reason given for a part can bear on the total, so withReason also gets the total's list
      // of reasons. Setting the one field directly would bypass that.
      change: (reason, score, {options}) =>
        glasgowChanges(score, withReason(score, part, reason, options.gcsOptions.gcsTotalNegativeOptions)),
    }),
  ],
});
/**
 * Has no response row, since its number is computed; when switched off it offers only a reason.
 */
const total = {
  title: 'Total Score',
  isOff: (score: Glasgow) => score._isGcs2Enabled,
  press: totalSwitched,
  rows: [
    single('gcs2', 'Reason not done', {
      ...from('gcsTotalNegativeOptions'),
      testId: 'TotalReason',
      show: score => score._isGcs2Enabled,
    }),
  ],
};
const parts = [total, partOf('Eye'), partOf('Verbal'), partOf('Motor')];
const qualifier = multi('qualifier', 'Qualifier', {...from('gcsQualifierOptions'), chips: true, wide: 'wide'});

function Total() {
  const total = useValue(state => shownTotal(state.glassgowCommaScore));
  // Compared with null and not by truthiness, so a total of 0 would still be shown.
  return total !== null && <output>{total}</output>;
}
function Part({part}: {readonly part: (typeof parts)[number]}) {
  const {put, state} = useApp();
  const isOff = useValue(state => part.isOff(state.glassgowCommaScore));
  // Without PR_PERTNEG the switches are absent, but the rows still follow the flags: a reason
  // already stored stays visible.
  const offersReasons = useValue(({configurations}) => Boolean(configurations.serviceConfig.PR_PERTNEG));
  const press = () => {
    // Taken at the press, so the new score builds on the current state and not on the last render.
    // The save closes the same batch and thus covers all the changes.
    const score = state().glassgowCommaScore;
    put(batch([...glasgowChanges(score, part.press(score)), save()]));
  };
  return (
    <section>
      <div className="section-title">
        <h2>
          {part.title}
          {part === total && <Total />}
        </h2>
        {offersReasons && <SwitchRow label="Not done" checked={isOff} onChange={press} />}
      </div>
      <FormFields form={form} rows={part.rows} />
    </section>
  );
}

export default function GlassgowCommaScorePage() {
  // Clearing saves at once, so the emptied score does not wait for another change to be stored.
  return (
    <ScorePage id="GlassgowCommaScore" title="Glasgow Coma Score" clear={[set.RESET_GLASSGOW_COMMA_SCORE(), save()]}>
      <div className="field-grid sum">
        {parts.map(part => (
          <Part key={part.title} part={part} />
        ))}
      </div>
      <FieldGrid form={form} rows={[qualifier]} />
    </ScorePage>
  );
}
