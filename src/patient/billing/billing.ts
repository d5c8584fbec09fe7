import {slice} from '../../platform/slice';
import {entrySection} from '../../report/engine/section';

/** What the tablet shows beside the menu. */
export const billing = slice('Billing', {selectedOption: 'Billing/InsuranceInformation'});
export const billingSection = entrySection(billing)({});
