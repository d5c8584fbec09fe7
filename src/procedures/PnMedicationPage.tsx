import {useEffect} from 'react';
import {FieldGrid, FormFields} from '../controls/FormFields';
import {noteFilled} from '../controls/formField';
import {useApp} from '../platform/useApp';
import {EntryPage} from '../report/EntryPage';
import {mayLeave} from '../report/engine/leaving';
import {missingInRows, pnMedicationCards, pnMedicationProcedure} from './pnMedication';
import {leaveProcedure} from './procedure';

const {form, grid, own, title} = pnMedicationProcedure;
const [time = [], marks = []] = grid;

function Entry() {
  const app = useApp();
  useEffect(() => noteFilled(app, form, [...grid.flat(), pnMedicationCards]), [app]);
  return (
    <>
      <section className="section">
        <h2 className="section-title">Add Procedure details</h2>
        <div className="list">
          <FormFields form={form} rows={time} />
        </div>
        <FieldGrid form={form} rows={marks} />
      </section>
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
