import Plus from 'lucide-react/icons/plus';
import {memo, useEffect, useMemo} from 'react';
import {FieldButton} from '../controls/Field';
import {FieldGrid, FormFields} from '../controls/FormFields';
import {noteFilled} from '../controls/formField';
import {LookupListPage} from '../controls/LookupListPage';
import {RowCard} from '../controls/RowCard';
import {useValidationMessage} from '../fieldrules/ValidationMessage';
import {useGo, useLeave, usePath} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {EntryPage} from '../report/EntryPage';
import {mayLeave} from '../report/leaving';
import {
  addMedicationAdministered,
  chooseMedication,
  type MedicationAdministeredRow,
  medicationFields,
  medicationForm,
  medicationProcedure,
} from './addMedicationAdministered';
import {leaveProcedure} from './procedure';

const set = addMedicationAdministered.do;
const {form, grid, own, title} = medicationProcedure;
const entryForm = {...form, keyed: true};
const [time = [], who = [], outcome = []] = grid;

/** The medication is chosen on a page of its own. */
function Lookup({row, n}: {readonly row: MedicationAdministeredRow; readonly n: number}) {
  const {put} = useApp();
  const go = useGo();
  const name = row.medication?.name ?? '';
  const error = useValidationMessage({id: set.SET_MEDICATION.type, cardinalityKey: row.key, value: name});
  const open = () => {
    put(batch([set.SET_MEDICATION_ADMINISTERED(row), set.SET_CURRENT_MEDICATION(row)]));
    go(TabRoutes.ADD_MEDICATIONS_ADMINISTERED_SEARCH);
  };
  return (
    <FieldButton
      label={name ? 'Medication' : 'Lookup'}
      value={name}
      open={false}
      testId={`Lookup${n}`}
      error={error}
      className="wide"
      onClick={open}
    />
  );
}

const MedicationAdministeredCard = memo(function MedicationAdministeredCard({
  row,
  n,
}: {
  readonly row: MedicationAdministeredRow;
  readonly n: number;
}) {
  const {put} = useApp();
  const rowForm = useMemo(() => medicationForm(row.key), [row.key]);
  const fields = useMemo(() => medicationFields(n), [n]);
  const remove = () => put(batch([set.DELETE_MEDICATION_ADMINISTERED({medicationAdministered: row}), set.SAVE_MEDICATION_ADMINISTERED()]));
  return (
    <RowCard
      title={`Medication ${n + 1}`}
      id={row.key}
      onDelete={remove}
      deleteTestId={`deleteMedicationAdministered${n}`}
      swipeTestId={`DeleteIcon${n}`}
    >
      <div className="field-grid">
        <Lookup row={row} n={n} />
        <FormFields form={rowForm} rows={fields} />
      </div>
    </RowCard>
  );
});

function Rows() {
  const app = useApp();
  const rows = useValue(state => state.addMedicationAdministered.addMedicationAdministeredData);
  useEffect(() => {
    const {currentMedication, addMedicationAdministeredData} = app.state().addMedicationAdministered;
    noteFilled(app, entryForm, grid.flat());
    for (const {key} of addMedicationAdministeredData) noteFilled(app, medicationForm(key), medicationFields(0));
    // Who comes back from the list of medications goes on with the row that it was opened for.
    if (currentMedication) document.getElementById(currentMedication.key)?.scrollIntoView();
  }, [app]);
  return (
    <ul className="list" id="AddMedicationAdministeredData">
      {rows.map((row, n) => (
        <MedicationAdministeredCard key={row.key} row={row} n={n} />
      ))}
    </ul>
  );
}

function MedicationAdministeredForm() {
  const {put, state} = useApp();
  return (
    <EntryPage
      id="AddMedicationAdministered"
      title={title}
      mayLeave={() => mayLeave(form.initial, form.record(state()), own)}
      back={() => history.back()}
    >
      <section className="section">
        <h2 className="section-title">Add Medication Administered</h2>
        <div className="list">
          <FormFields form={entryForm} rows={time} />
        </div>
        <FieldGrid form={entryForm} rows={who} />
      </section>
      <section className="section">
        <h2 className="visually-hidden">Medications</h2>
        <Rows />
        <button
          type="button"
          className="button add"
          data-testid="AddMedication"
          onClick={() => put(batch([set.ADD_MEDICATION_ADMINISTERED(), set.SAVE_MEDICATION_ADMINISTERED()]))}
        >
          <Plus className="icon" />
          Add Medication
        </button>
      </section>
      <section className="section">
        <h2 className="visually-hidden">Outcome</h2>
        <FieldGrid form={entryForm} rows={outcome} />
      </section>
    </EntryPage>
  );
}

function MedicationAdministeredLookup() {
  const app = useApp();
  const options = useValue(state => state.options.addMedicationAdministeredOptions.medicationsOptions);
  const chosen = useValue(state => state.addMedicationAdministered.medicationAdministered?.medication ?? null);
  const loading = useValue(state => state.addMedicationAdministered.areMedicationsOptionsLoading);
  const back = () => history.back();
  return (
    <LookupListPage
      listHeader="Current Medications"
      dividerText="Tap to add medication to current patient"
      options={options}
      selectedOption={chosen}
      loading={loading}
      backAction={back}
      action={option => {
        chooseMedication(app, option);
        back();
      }}
    />
  );
}

/** Both pages of an entry: it is left when neither is shown. */
export default function MedicationPage() {
  const app = useApp();
  const path = usePath();
  useLeave(() => leaveProcedure(app, medicationProcedure));
  return path === TabRoutes.ADD_MEDICATIONS_ADMINISTERED_SEARCH ? <MedicationAdministeredLookup /> : <MedicationAdministeredForm />;
}
