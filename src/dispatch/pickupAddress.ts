/*
 * Keeps where the patient was picked up and offers it under the same common names as the
 * destination, so that shared code can serve both stops. Here the record is flat: shown only adds
 * names, and the setters of the stop point those names back at the slice's fields. The section
 * stores the slice with the patient's data and proposes a usual type.
 */
import {slice} from '../platform/slice';
import {noOption, noOptions} from '../reference/picklistOption';
import {usualOption} from '../reference/usualOption';
import {section} from '../report/engine/section';
import type {CityValue} from './cityValue';
import {locationSearch} from './locationSearch';
import {emptying, remembered, type Stop, stopWatchers} from './stop';

/** Where the patient was picked up. */
export const pickupAddress = slice(
  'pickupAddress',
  {
    typeValue: noOption,
    typeOptions: noOptions,
    otherType: noOption,
    location: '',
    county: noOption,
    mCD: '',
    referringMD: '',
    referringMdOther: '',
    referringRN: '',
    referringUSNG: '',
    referringGPSN: '',
    referringGPSE: '',
    RFT: '',
    responseMode: noOption,
    address: '',
    aptSuiteRoom: '',
    milePostMajorRoadway: '',
    crossStreetDirections: '',
    city: null as CityValue | null,
    state: noOption,
    zip: '',
    country: noOption,
    censusTract: '',
    hospitalUnit: noOption,
    sceneGrid: noOption,
    modeDescriptors: noOptions,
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

/**
 * The original fields stay beside their common names: a referringGPSN of '42.9701' is also the
 * latitude. A name added here needs its counterpart among the setters of pickup, or it could be
 * read but not changed.
 */
const shown = remembered((section: typeof pickupAddress.initial) => ({
  ...section,
  zone: section.sceneGrid,
  latitude: section.referringGPSN,
  longitude: section.referringGPSE,
  usng: section.referringUSNG,
  nurse: section.referringRN,
  mode: section.responseMode,
  remark: section.RFT,
}));
const {setters} = pickupAddress;
/**
 * The slice's setters go by field name, so fields that already bear the common name, such as
 * address or zip, come in with the spread. Emptying keeps the type, its options and mCD.
 */
export const pickup: Stop<Pick<typeof pickupAddress.initial, 'referringMD' | 'referringMdOther'>> = {
  initial: shown(pickupAddress.initial),
  record: ({pickupAddress}) => shown(pickupAddress),
  setters: {
    ...setters,
    zone: setters.sceneGrid,
    latitude: setters.referringGPSN,
    longitude: setters.referringGPSE,
    usng: setters.referringUSNG,
    nurse: setters.referringRN,
    mode: setters.responseMode,
    remark: setters.RFT,
  },
  emptied: emptying(pickupAddress, {key: 'pickupAddress', prefix: 'pickupAddress', kept: ['typeValue', 'typeOptions', 'mCD']}),
  fill: pickupAddress.do.SET_PICKUP_ADDRESS_STATE,
  cityCheck: {name: 'getRefCityNemsisCode', request: locationSearch.do.GET_REF_CITY_NEMSIS_CODE},
  noCounty: null,
};

/**
 * The underscore only takes SET_TYPE_OPTIONS out of the rest: storing the list of types isn't a
 * change that saves the report, and neither is filling or resetting.
 */
const {SET_TYPE_OPTIONS: _, SET_PICKUP_ADDRESS_STATE, RESET_PICKUP_ADDRESS_STATE, ...saved} = pickupAddress.do;
export const pickupAddressSection = section(pickupAddress)({
  name: 'savePickupAddress',
  place: 'patient.pickupAddress',
  reset: RESET_PICKUP_ADDRESS_STATE,
  fill: SET_PICKUP_ADDRESS_STATE,
  savedBy: Object.values(saved),
  fromCreation: true,
  // Unlike the destination, the pickup gets no usual hospital unit, only a type.
  usual: state => [
    pickupAddress.do.SET_TYPE(usualOption(state, state.options.pickupAddressOptions.locationTypeOptions, 'REFTYPE_DEFAULT')),
  ],
  watchers: stopWatchers(pickup),
});
