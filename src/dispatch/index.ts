import {addressSections} from './addresses';
import {cadImportSection} from './cadImport';
import {dispositionSection} from './disposition';
import {exposureSection} from './exposure';
import {factorsAffectingCareSection} from './factorsAffectingCare';
import {pickupAddressSection} from './pickupAddress';
import {sceneDescriptionSection} from './sceneDescription';
import {tripInformationSection} from './tripInformation';

/** The sections of this folder, each under the key of its slice in the state. */
export const dispatchSections = {
  ...addressSections,
  tripInformation: tripInformationSection,
  pickupAddress: pickupAddressSection,
  disposition: dispositionSection,
  sceneDescription: sceneDescriptionSection,
  factorsAffectingCareState: factorsAffectingCareSection,
  exposure: exposureSection,
  cadImport: cadImportSection,
};
