import {slice} from '../platform/slice';
import {watcher} from '../platform/store';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {usualOption} from '../reference/usualOption';
import {section} from '../report/engine/section';
import type {Address} from './address';
import type {CityValue} from './cityValue';
import {gridReference} from './gridReference';
import {locationSearch} from './locationSearch';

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
    SAVE_PICKUP_ADDRESS: e.event(),
    SET_PICKUP_ADDRESS_STATE: e.merge('pickupAddress'),
    RESET_PICKUP_ADDRESS_STATE: e.reset(),
  }),
);

export const sceneAddress: Address = {
  record: ({pickupAddress}) => pickupAddress,
  setters: pickupAddress.setters,
  fill: pickupAddress.do.SET_PICKUP_ADDRESS_STATE,
  cityCheck: {name: 'getRefCityNemsisCode', request: locationSearch.do.GET_REF_CITY_NEMSIS_CODE},
  noCounty: null,
};

const HOSPITAL = 2;
const {SET_TYPE_OPTIONS: _, SET_PICKUP_ADDRESS_STATE, RESET_PICKUP_ADDRESS_STATE, ...saved} = pickupAddress.do;

export const pickupAddressSection = section(pickupAddress)({
  name: 'savePickupAddress',
  place: 'patient.pickupAddress',
  reset: RESET_PICKUP_ADDRESS_STATE,
  fill: SET_PICKUP_ADDRESS_STATE,
  savedBy: Object.values(saved),
  fromCreation: true,
  usual: state => [
    pickupAddress.do.SET_TYPE(usualOption(state, state.options.pickupAddressOptions.locationTypeOptions, 'REFTYPE_DEFAULT')),
  ],
  watchers: [
    // A hospital brings its position; that of the one before never stays.
    watcher({
      name: 'setPickupGpsFromFacility',
      on: [pickupAddress.do.SET_OTHER_TYPE],
      run: ({state, put}) => {
        const {typeValue, otherType, referringGPSN, referringGPSE, referringUSNG} = state().pickupAddress;
        if (typeValue?.id !== HOSPITAL) return;
        const isPlaced = otherType?.matchlat && otherType.matchlon;
        const [latitude, longitude] = isPlaced ? [String(otherType.matchlat), String(otherType.matchlon)] : ['', ''];
        const isFormer = referringUSNG !== '' && referringUSNG === gridReference(referringGPSN, referringGPSE);
        const grid = gridReference(latitude, longitude);
        put(pickupAddress.do.SET_REFERRING_GPS_N(latitude));
        put(pickupAddress.do.SET_REFERRING_GPS_E(longitude));
        if (grid || isFormer) put(pickupAddress.do.SET_REFERRING_USNG(grid));
      },
    }),
  ],
});
