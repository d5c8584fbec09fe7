import {slice} from '../platform/slice';
import type {Options, PicklistOption} from '../reference/picklistOption';
import type {CityValue} from './cityValue';

const option = null as PicklistOption | null;
const none: Options = [];

/** Where the patient was picked up. */
export const pickupAddress = slice(
  'pickupAddress',
  {
    typeValue: option,
    typeOptions: none,
    otherType: option,
    location: '',
    county: option,
    mCD: '',
    referringMD: '',
    referringMdOther: '',
    referringRN: '',
    referringUSNG: '',
    referringGPSN: '',
    referringGPSE: '',
    RFT: '',
    responseMode: option,
    address: '',
    aptSuiteRoom: '',
    milePostMajorRoadway: '',
    crossStreetDirections: '',
    city: null as CityValue | null,
    state: option,
    zip: '',
    country: option,
    censusTract: '',
    hospitalUnit: option,
    sceneGrid: option,
    modeDescriptors: none,
  },
  e => ({
    SET_TYPE: e.set('typeValue'),
    SET_MCD: e.set('mCD'),
    SET_REFERRING_GPS_N: e.set('referringGPSN'),
    SET_REFERRING_GPS_E: e.set('referringGPSE'),
    SET_PICKUP_ADDRESS_STATE: e.merge('pickupAddress'),
    RESET_PICKUP_ADDRESS_STATE: e.reset(),
  }),
);
