/*
 * Serves two routes with one component: the entry of administered medications and the list in
 * which a medication is looked up for it. The record of the entry lives in the store, so both
 * pages work on the same one. The lookup is shown only while medicationAdministered is set;
 * otherwise its route leads back to the entry.
 */
import {useEffect} from 'react';
import {Redirect} from 'wouter';
import {FieldGrid, FormFields} from '../controls/rows/FormFields';
import {noteFilled} from '../controls/rows/formField';
import {LookupListPage} from '../platform/frame/LookupListPage';
import {useLeave, usePath} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {type App, useApp, useValue} from '../platform/useApp';
import {useGuard} from '../platform/useGuard';
import {EntryHead} from '../report/EntryHead';
import {EntryPage, withoutDateTime} from '../report/EntryPage';
import {chooseMedication, medicationCards, medicationProcedure} from './addMedicationAdministered';
import {leaveProcedure, mayLeaveProcedure} from './procedure';

const {grid, title} = medicationProcedure;
/**
 * A copy, so that the flag isn't set on the form object that medicationProcedure holds.
 */
const form = {...medicationProcedure.form, keyed: true};
/**
 * The groups are taken by position, so their order in the grid decides which section of the page
 * they appear in.
 */
const [time = [], who = [], outcome = []] = grid;
/**
 * Reads the record when it is called, so a guard that asks later judges the current values and not
 * those of the last render.
 */
const mayLeave = ({state}: App, saves = false) => mayLeaveProcedure(medicationProcedure, form.record(state()), saves);

function Entry() {
  const app = useApp();
  useEffect(() => {
    noteFilled(app, form, [...grid.flat(), medicationCards]);
    // Who comes back from the list of medications goes on with the row that it was opened for.
    const {currentMedication} = form.record(app.state());
    // Works only if the card has the key of its row as element id; without such an element nothing
    // scrolls.
    if (currentMedication) document.getElementById(currentMedication.key)?.scrollIntoView();
  }, [app]);
  return (
    <>
      <EntryHead title="Add Medication Administered" form={form} time={time} fields={who} />
      <section className="section">
        <h2 className="visually-hidden">Medications</h2>
        <FormFields form={form} rows={[medicationCards]} />
      </section>
      <section className="section">
        <h2 className="visually-hidden">Outcome</h2>
        <FieldGrid form={form} rows={outcome} />
      </section>
    </>
  );
}

function MedicationAdministeredLookup() {
  const app = useApp();
  const options = useValue(state => state.options.addMedicationAdministeredOptions.medicationsOptions);
  const chosen = useValue(state => state.addMedicationAdministered.medicationAdministered?.medication ?? null);
  const loading = useValue(state => state.addMedicationAdministered.areMedicationsOptionsLoading);
  const back = () => history.back();
  // The lookup isn't inside an EntryPage and so needs a guard of its own. The route of the entry
  // is given as related, which lets the way back pass unasked even while mayLeave refuses.
  useGuard(leave => (mayLeave(app) ? undefined : withoutDateTime(leave)), [medicationProcedure.kind.route], true);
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
  const looksUp = useValue(state => state.addMedicationAdministered.medicationAdministered !== null);
  // EntryPage gets no onLeave below, unlike on the sibling pages: opening the lookup takes
  // EntryPage off the screen while the entry is still under way.
  useLeave(() => leaveProcedure(app, medicationProcedure));
  // With replace, the lookup's address doesn't stay in the history, where Back would reach it only
  // to be redirected again.
  if (path === TabRoutes.ADD_MEDICATIONS_ADMINISTERED_SEARCH)
    return looksUp ? <MedicationAdministeredLookup /> : <Redirect to={medicationProcedure.kind.route} replace />;
  return (
    <EntryPage
      id="AddMedicationAdministered"
      contentId="add-medications-administered-content"
      title={title}
      mayLeave={saves => mayLeave(app, saves)}
      related={[TabRoutes.ADD_MEDICATIONS_ADMINISTERED_SEARCH]}
      back={() => history.back()}
    >
      <Entry />
    </EntryPage>
  );
}
