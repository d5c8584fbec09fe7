import {TabRoutes} from '../../platform/routes';
import {SectionPage} from '../../report/SectionPage';
import {cmsGroups} from './cmsInformation';

/** Codes of the transport for the federal payer. */
export default () => (
  <SectionPage id="CMSInformation" title="CMS Information" back={TabRoutes.BILLING} saved="CMS information is saved" groups={cmsGroups} />
);
