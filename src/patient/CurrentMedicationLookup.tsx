/*
 * Lets the user pick the name of one medication entry from the reference list, either in place of
 * the medications page or as a page of its own. A pick first puts the actions that name the entry
 * and then leaves the same way as the back button does.
 */
import {useEffect} from 'react';
import {Redirect} from 'wouter';
import {LookupListPage} from '../platform/frame/LookupListPage';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {options} from '../reference/options';
import {type CurrentMedicationEntry, nameMedication, patientMedications} from './patientMedications';

const set = patientMedications.do;

/** Brings a medication of the service's list into the entry that it was opened for. */
export function CurrentMedicationLookup({entry, onDone, inPanel}: {entry: CurrentMedicationEntry; onDone: () => void; inPanel?: boolean}) {
  const {put} = useApp();
  const {medicationsOptions, medicationsCommonOptions} = useValue(state => state.options.patientMedicationsOptions);
  // Shows as loading only while there is no list yet. If options are loaded again, the old ones
  // stay in view.
  const loading = useValue(state => state.patientMedications.areOptionsLoading) && !medicationsOptions.length;
  useEffect(() => void put(options.do.GET_MEDICATIONS_OPTIONS()), [put]);
  // Runs with or without a pick. It notes the entry as the current one, so that the medications
  // page can scroll to its card, and resets the lookup flag before onDone.
  const leave = () => {
    put(batch([set.SET_CURRENT_MEDICATION(entry), set.SHOW_SINGLE_SELECT_LOOKUP(false)]));
    onDone();
  };
  return (
    <LookupListPage
      listHeader="Current Medications"
      dividerText="Tap to add medication to current patient"
      options={medicationsOptions}
      commonOptions={medicationsCommonOptions}
      selectedOption={entry.name}
      loading={loading}
      hidePageTag={inPanel}
      showHeader={!inPanel}
      backAction={leave}
      action={name => {
        put(batch(nameMedication(name, entry)));
        leave();
      }}
    />
  );
}
/** The list as a page of its own, on phones. */
export default function MedicationLookupPage() {
  const entry = useValue(state => state.patientMedications.patientMedication);
  // Replaces the history entry, as going back would otherwise land here and redirect again.
  if (!entry) return <Redirect to={TabRoutes.PATIENT_MEDICATIONS} replace />;
  return <CurrentMedicationLookup entry={entry} onDone={() => history.back()} />;
}
