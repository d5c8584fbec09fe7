/*
 * Shows the whole list of allergyChoice on a list page, where entries are ticked, searched or
 * added by hand; going back runs closeList for the allergies panel instead of following a fixed
 * route.
 */
import {useGo} from '../platform/navigation';
import {useApp} from '../platform/useApp';
import {ReportPage} from '../report/ReportPage';
import {ChoiceList} from './ChoiceList';
import {closeList} from './panels';
import {allergyChoice} from './patientAllergies';
import {PatientPanel} from './patientInformation';

export default function AllergyListPage() {
  const app = useApp();
  const go = useGo();
  return (
    <ReportPage id="allergy-search-list" title="Allergies" ownToolbar isList back={() => closeList(app, go, PatientPanel.ALLERGIES)}>
      <ChoiceList choice={allergyChoice} id="allergies-list-row" />
    </ReportPage>
  );
}
