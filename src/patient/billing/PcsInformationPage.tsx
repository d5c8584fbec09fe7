import {TabRoutes} from '../../platform/routes';
import {SectionPage} from '../../report/SectionPage';
import {pcsGroups} from './pcsInformation';

/** Whether a physician has signed that the transport was necessary. */
export default () => (
  <SectionPage
    id="PcsInformationPage"
    contentId="PcsInformationPageContent"
    title="PCS Information"
    back={TabRoutes.BILLING}
    saved="PCS information is saved"
    groups={pcsGroups}
  />
);
