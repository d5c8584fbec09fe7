/*
 * Shows the whole list of historyChoice on a list page, where conditions are ticked, searched or
 * added by hand; going back runs closeList for the medical history panel instead of following a
 * fixed route.
 */
import {useGo} from '../platform/navigation';
import {useApp} from '../platform/useApp';
import {ReportPage} from '../report/ReportPage';
import {ChoiceList} from './ChoiceList';
import {closeList} from './panels';
import {PatientPanel} from './patientInformation';
import {historyChoice} from './patientMedicalHistory';

export default function MedicalHistoryLookupPage() {
  const app = useApp();
  const go = useGo();
  return (
    <ReportPage
      id="MedicalHistoryLookup"
      title="Medical History"
      ownToolbar
      isList
      back={() => closeList(app, go, PatientPanel.MEDICAL_HISTORY)}
    >
      <ChoiceList choice={historyChoice} id="medical-history-list-row" />
    </ReportPage>
  );
}
