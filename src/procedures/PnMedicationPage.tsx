import Plus from 'lucide-react/icons/plus';
import {memo, useEffect, useMemo} from 'react';
import {FieldGrid, FormFields} from '../controls/FormFields';
import {noteFilled} from '../controls/formField';
import {RowCard} from '../controls/RowCard';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {EntryPage} from '../report/EntryPage';
import {mayLeave} from '../report/leaving';
import {
  missingInRows,
  type PertinentNegativeMedicationItem,
  pnMedication,
  pnMedicationFields,
  pnMedicationForm,
  pnMedicationProcedure,
} from './pnMedication';
import {leaveProcedure} from './procedure';

const set = pnMedication.do;
const {form, grid, own, title} = pnMedicationProcedure;
const [time = [], marks = []] = grid;

const Row = memo(function Row({row, n}: {readonly row: PertinentNegativeMedicationItem; readonly n: number}) {
  const {put} = useApp();
  const rowForm = useMemo(() => pnMedicationForm(row.key), [row.key]);
  const fields = useMemo(() => pnMedicationFields(n), [n]);
  return (
    <RowCard
      title={`Medication ${n + 1}`}
      id={String(row.id)}
      onDelete={() => put(batch([set.DELETE_PN_MEDICATION({pnMedication: row}), set.SAVE_PN_MEDICATION()]))}
      testId="AddPnMedication"
      deleteTestId={`deleteMedicationAdministered${n}`}
      swipeTestId={`DeleteIcon${n}`}
    >
      <FieldGrid form={rowForm} rows={fields} />
    </RowCard>
  );
});

function Rows() {
  const app = useApp();
  const rows = useValue(state => state.patientVitals_pertNegMeds.pertNegMeds);
  useEffect(() => {
    noteFilled(app, form, grid.flat());
    for (const {key} of app.state().patientVitals_pertNegMeds.pertNegMeds) noteFilled(app, pnMedicationForm(key), pnMedicationFields(0));
  }, [app]);
  return (
    <ul className="list" id="pertNegMeds">
      {rows.map((row, n) => (
        <Row key={row.key} row={row} n={n} />
      ))}
    </ul>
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
      <section className="section">
        <h2 className="section-title">Add Procedure details</h2>
        <div className="list">
          <FormFields form={form} rows={time} />
        </div>
        <FieldGrid form={form} rows={marks} />
      </section>
      <section className="section">
        <h2 className="visually-hidden">Medications</h2>
        <Rows />
        <button
          type="button"
          className="button add"
          data-testid="AddPnMedication"
          onClick={() => app.put(batch([set.ADD_PN_MEDICATION(), set.SAVE_PN_MEDICATION()]))}
        >
          <Plus className="icon" />
          Add PN Medication
        </button>
      </section>
    </EntryPage>
  );
}
