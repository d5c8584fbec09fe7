/*
 * Shows an entry with its time and marks at the head and a list of medication cards below, both
 * editing the form of pnMedicationProcedure. EntryPage receives functions that tell whether the
 * entry may be left and what its rows lack, and one that ends the procedure on leaving.
 */
import {useEffect} from 'react';
import {FormFields} from '../controls/rows/FormFields';
import {noteFilled} from '../controls/rows/formField';
import {useApp} from '../platform/useApp';
import {EntryHead} from '../report/EntryHead';
import {EntryPage} from '../report/EntryPage';
import {mayLeave} from '../report/engine/untouched';
import {missingInRows, pnMedicationCards, pnMedicationProcedure} from './pnMedication';
import {leaveProcedure} from './procedure';

const {form, grid, own, title} = pnMedicationProcedure;
const [time = [], marks = []] = grid;

function Entry() {
  const app = useApp();
  // The cards are added by hand because they are drawn apart from the two groups of the grid.
  useEffect(() => noteFilled(app, form, [...grid.flat(), pnMedicationCards]), [app]);
  return (
    <>
      <EntryHead title="Add Procedure details" form={form} time={time} fields={marks} />
      <section className="section">
        <h2 className="visually-hidden">Medications</h2>
        <FormFields form={form} rows={[pnMedicationCards]} />
      </section>
    </>
  );
}

/** Medications that were considered and not given. */
export default function PnMedicationPage() {
  const app = useApp();
  // A function and not a selected value: the record is read at the moment of asking, and the page
  // needn't redraw with each input.
  const entry = () => form.record(app.state());
  return (
    <EntryPage
      id="PNMedicationPage"
      title={title}
      mayLeave={() => mayLeave(form.initial, entry(), own)}
      missing={() => missingInRows(entry())}
      back={() => history.back()}
      onLeave={() => leaveProcedure(app, pnMedicationProcedure)}
    >
      <Entry />
    </EntryPage>
  );
}
