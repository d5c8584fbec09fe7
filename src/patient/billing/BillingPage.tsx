/*
 * Builds the hub from which the billing pages are reached. Each entry ties an option to its route,
 * its texts and the page shown as its content, and HubPage gets the whole table. Which option is
 * selected lives in the billing slice: it is read from there, changed through SET_SELECTED_OPTION,
 * and starts from the slice's initial value.
 */
import {TabRoutes} from '../../platform/routes';
import {type HubEntry, HubPage} from '../../report/HubPage';
import AuthorizationInformationPage from './AuthorizationInformationPage';
import {billing} from './billing';
import CmsInformationPage from './CmsInformationPage';
import InsuranceInformationPage from './InsuranceInformationPage';
import {policies} from './insuranceInformation';
import PaymentInformationPage from './PaymentInformationPage';
import PcsInformationPage from './PcsInformationPage';
import RelationshipsAndGuarantorsPage from './RelationshipsAndGuarantorsPage';
import {relatives} from './relationshipsAndGuarantors';

/**
 * Built once when the module loads, so nothing here may hold a value from the state. What depends
 * on it, like `lines`, is a function that is given the state.
 */
const entries: readonly HubEntry[] = [
  {
    option: 'Billing/InsuranceInformation',
    title: 'Insurance Information',
    detail: 'Insurance Carrier Details',
    testId: 'InsuranceInformation',
    route: TabRoutes.INSURANCE_INFORMATION,
    // One line for each policy, so an empty list gives none. nameOf is handed over detached from
    // `policies` and gets the index as a second argument from map, so it must neither use `this`
    // nor take an optional second parameter.
    lines: state => policies.list(state).map(policies.nameOf),
    Content: InsuranceInformationPage,
  },
  {
    option: 'Billing/RelationshipsAndGuarantors',
    title: 'Relationships and Guarantors',
    detail: 'Guarantors contact details',
    testId: 'RelationshipsAndGuarantors',
    route: TabRoutes.RELATIONSHIPS_AND_GUARANTORS,
    // The trim cuts blanks at the ends for this line only; nameOf keeps its result for the list on
    // the relatives' own page.
    lines: state => relatives.list(state).map(relative => relatives.nameOf(relative).trim()),
    Content: RelationshipsAndGuarantorsPage,
  },
  {
    option: 'Billing/PaymentInformation',
    title: 'Payment Information',
    detail: 'Payment Method and Payer Type',
    testId: 'PaymentInformation',
    route: TabRoutes.PAYMENT_INFORMATION,
    Content: PaymentInformationPage,
  },
  {
    option: 'Billing/CMSInformation',
    title: 'CMS Information',
    detail: 'Condition Code, Modifier, Reason and Indicator',
    testId: 'CMS Information',
    route: TabRoutes.CMS_INFORMATION,
    Content: CmsInformationPage,
  },
  {
    option: 'Billing/PcsInformation',
    title: 'PCS Information',
    detail: 'Consent, Reason and Provider',
    testId: 'PcsInformation',
    route: TabRoutes.PCS_INFORMATION,
    Content: PcsInformationPage,
  },
  {
    option: 'Billing/AuthorizationInformation',
    title: 'Authorization',
    detail: 'Transport Auth Code, Reason and Justification',
    testId: 'AuthorizationInformation',
    route: TabRoutes.AUTHORIZATION_INFORMATION,
    Content: AuthorizationInformationPage,
  },
];

/** What the billing office needs to know. */
export default () => (
  <HubPage
    id="BillingPage"
    title="Billing"
    heading="Insurance, CMS and other payment details"
    entries={entries}
    selected={({billing}) => billing.selectedOption}
    select={billing.do.SET_SELECTED_OPTION}
    start={() => billing.initial.selectedOption}
  />
);
