import {authorizationInformationSection} from './authorizationInformation';
import {cmsInformationSection} from './cmsInformation';
import {insuranceInformationSection} from './insuranceInformation';
import {paymentInformationSection} from './paymentInformation';
import {pcsInformationSection} from './pcsInformation';
import {relationshipsAndGuarantorsSection} from './relationshipsAndGuarantors';

/** The sections of this folder that the report holds, each under the key of its slice in the state. */
export const billingSections = {
  insuranceInformation: insuranceInformationSection,
  relationshipsAndGuarantors: relationshipsAndGuarantorsSection,
  pcsInformation: pcsInformationSection,
  authorizationInformation: authorizationInformationSection,
  cmsInformation: cmsInformationSection,
  paymentInformation: paymentInformationSection,
};
