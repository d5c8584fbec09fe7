import {ToolbarButton} from '../controls/Toolbar';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {useApp} from '../platform/useApp';
import {openPanel} from './panels';
import {PatientPanel} from './patientInformation';
import {patientSearch} from './patientSearch';
import {startNewPatient} from './searchPatients';

interface NewPatientButtonProps {
  /** After a search, which found nobody who fits. */
  readonly searched?: boolean;
}
/** Begins a patient whom the server doesn't know. */
export function NewPatientButton({searched = false}: NewPatientButtonProps) {
  const app = useApp();
  const go = useGo();
  const start = () => {
    app.put(patientSearch.do.SET_IS_SEARCH_IMPORT(searched));
    startNewPatient(app, () => openPanel(app, go, PatientPanel.DEMOGRAPHICS, TabRoutes.PATIENT_DEMOGRAPHICS));
  };
  // It stands beside a title, which may break.
  return <ToolbarButton label={'+\u00a0New\u00a0Pt.'} testId="NewPatient" onClick={start} />;
}
