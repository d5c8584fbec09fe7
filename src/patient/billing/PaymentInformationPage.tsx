import {TabRoutes} from '../../platform/routes';
import {SectionPage} from '../../report/SectionPage';
import {paymentGroups} from './paymentInformation';

/** How the transport is paid for. */
export default () => (
  <SectionPage
    id="PaymentInformationPage"
    title="Payment Information"
    back={TabRoutes.BILLING}
    saved="Payment information is saved"
    groups={paymentGroups}
  />
);
