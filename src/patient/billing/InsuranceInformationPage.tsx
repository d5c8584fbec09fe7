/*
 * Ties the list of policies to a page. The form's own Save refuses by policies.refuse, while the
 * page's add goes through addTyped with carrierMissing in its place.
 */
import {group} from '../../controls/rows/formField';
import {TabRoutes} from '../../platform/routes';
import {SectionPage} from '../../report/SectionPage';
import {addTyped} from '../adding';
import {addingRows} from '../addingRows';
import {carrierMissing, policies} from './insuranceInformation';

/**
 * Built once at module level; the rows take the state when they are drawn or pressed.
 */
const groups = [group({title: 'Add New Insurance Information', grid: 'packed', form: policies.form, rows: addingRows(policies, 'line')})];

/** The patient's policies, and the form for the next one. */
export default () => (
  <SectionPage
    id="InsuranceInformationPage"
    title="Insurance Information"
    back={TabRoutes.BILLING}
    groups={groups}
    add={app => addTyped(app, policies, carrierMissing)}
    saved="The policy is saved"
  />
);
