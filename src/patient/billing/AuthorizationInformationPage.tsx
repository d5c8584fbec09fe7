import {TabRoutes} from '../../platform/routes';
import {SectionPage} from '../../report/SectionPage';
import {authorizationGroups} from './authorizationInformation';

/** Who allowed the transport. */
export default () => (
  <SectionPage
    id="AuthorizationInformationPage"
    title="Authorization"
    back={TabRoutes.BILLING}
    saved="Authorization is saved"
    groups={authorizationGroups}
  />
);
