import {addressSections} from './addresses';
import {dispositionSection} from './disposition';
import {pickupAddressSection} from './pickupAddress';
import {tripInformationSection} from './tripInformation';

/** The sections of this folder, each under the key of its slice in the state. */
export const dispatchSections = {
  ...addressSections,
  tripInformation: tripInformationSection,
  pickupAddress: pickupAddressSection,
  disposition: dispositionSection,
};
