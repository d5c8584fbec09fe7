/*
 * Keeps where the patient was taken and presents it in two ways. The slice holds the data, with
 * the address nested under destination; shown flattens that record into the common names of a
 * Stop, and the setters of the stop lead changes back to the slice's own fields. The section at
 * the end ties the slice to the report: how it is filled, reset and saved, and which defaults it
 * starts with. Its watchers work on the stop, so the stop has to be built first.
 */
import {slice} from '../platform/slice';
import {noOption, noOptions} from '../reference/picklistOption';
import {usualOption} from '../reference/usualOption';
import {section} from '../report/engine/section';
import type {CityValue} from './cityValue';
import {locationSearch} from './locationSearch';
import {emptying, LocationType, remembered, type Stop, stopWatchers} from './stop';

/** Where the patient was taken. */
export const disposition = slice(
  'destinationAddress',
  {
    typeValue: noOption,
    hospitalInPatientDestination: noOption,
    hospitalCapability: noOptions,
    receivingNurse: '',
    receivingMdText: '',
    transportModeFromScene: noOption,
    addlTransportModeDescriptors: noOptions,
    reasonForChoosingDestination: noOptions,
    comment: '',
    destination: {
      type: 2,
      txToCode: noOption,
      name: '',
      address: '',
      aptSuiteRoom: '',
      milePostMajorRoadway: '',
      crossStreetDirections: '',
      city: null as CityValue | null,
      state: noOption,
      zip: '',
      county: noOption,
      country: noOption,
      censusTract: '',
      usng: '',
      gpsn: '',
      gpse: '',
      grid: noOption,
    },
  },
  e => ({
    ...e.inner('destination', d => ({
      SET_OTHER_TYPE: d.set('txToCode'),
      SET_LOCATION: d.set('name'),
      SET_RECEIVING_USNG: d.set('usng'),
      SET_RECEIVING_GPS_N: d.set('gpsn'),
      SET_RECEIVING_GPS_E: d.set('gpse'),
      SET_DESTINATION_GRID: d.set('grid'),
    })),
    SET_TYPE: e.set('typeValue'),
    SET_CAPABILITIES: e.set('hospitalCapability'),
    SET_DESTINATION_BASIS: e.set('reasonForChoosingDestination'),
    SET_MODE_DESCRIPTORS: e.set('addlTransportModeDescriptors'),
    SET_RECEIVING_MD: e.set('receivingMdText'),
    SET_RECEIVING_RN: e.set('receivingNurse'),
    SET_TRANSPORT_MODE: e.set('transportModeFromScene'),
    SAVE_DESTINATION_ADDRESS: e.event(),
    SET_DISPOSITION_STATE: e.merge('disposition'),
    RESET_DISPOSITION_STATE: e.reset(() => ({typeValue: {id: 2, name: 'Hospital'}})),
  }),
);

/**
 * Lifts the nested address to the top level and adds the common names beside the slice's own, so a
 * gpsn of '42.9701' can be read as gpsn and as latitude. The parameter called section hides the
 * imported function of that name in here.
 */
const shown = remembered(({destination, ...section}: typeof disposition.initial) => ({
  ...destination,
  ...section,
  otherType: destination.txToCode,
  hospitalUnit: section.hospitalInPatientDestination,
  location: destination.name,
  zone: destination.grid,
  latitude: destination.gpsn,
  longitude: destination.gpse,
  nurse: section.receivingNurse,
  mode: section.transportModeFromScene,
  modeDescriptors: section.addlTransportModeDescriptors,
  remark: section.comment,
}));
const set = disposition.do;
/**
 * Reading and writing have to name the same field: latitude comes from gpsn, so its setter is
 * SET_RECEIVING_GPS_N. A field renamed in shown needs its setter changed here as well. The type
 * argument adds the fields that the pickup doesn't have. Emptying the stop keeps the chosen type.
 */
export const destination: Stop<
  Pick<typeof disposition.initial, 'receivingMdText' | 'hospitalCapability' | 'reasonForChoosingDestination'>
> = {
  initial: shown(disposition.initial),
  // The state holds this slice under disposition, although the slice calls itself
  // destinationAddress; that is why emptied gets both a key and a prefix.
  record: ({disposition}) => shown(disposition),
  setters: {
    typeValue: set.SET_TYPE,
    otherType: set.SET_OTHER_TYPE,
    hospitalUnit: set.SET_HOSPITAL_IN_PATIENT_DESTINATION,
    hospitalCapability: set.SET_CAPABILITIES,
    location: set.SET_LOCATION,
    address: set.SET_ADDRESS,
    aptSuiteRoom: set.SET_APT_SUITE_ROOM,
    milePostMajorRoadway: set.SET_MILE_POST_MAJOR_ROADWAY,
    crossStreetDirections: set.SET_CROSS_STREET_DIRECTIONS,
    zip: set.SET_ZIP,
    city: set.SET_CITY,
    state: set.SET_STATE,
    county: set.SET_COUNTY,
    country: set.SET_COUNTRY,
    censusTract: set.SET_CENSUS_TRACT,
    receivingMdText: set.SET_RECEIVING_MD,
    nurse: set.SET_RECEIVING_RN,
    reasonForChoosingDestination: set.SET_DESTINATION_BASIS,
    zone: set.SET_DESTINATION_GRID,
    latitude: set.SET_RECEIVING_GPS_N,
    longitude: set.SET_RECEIVING_GPS_E,
    usng: set.SET_RECEIVING_USNG,
    mode: set.SET_TRANSPORT_MODE,
    modeDescriptors: set.SET_MODE_DESCRIPTORS,
    remark: set.SET_COMMENT,
  },
  emptied: emptying(disposition, {key: 'disposition', prefix: 'destinationAddress', kept: ['typeValue']}),
  fill: set.SET_DISPOSITION_STATE,
  cityCheck: {name: 'getRecCityNemsisCode', request: locationSearch.do.GET_REC_CITY_NEMSIS_CODE},
  noCounty: null,
};

/**
 * Filling and resetting are taken out, so that loading a report or clearing the section doesn't
 * count as a change to save. What remains goes into savedBy.
 */
const {SET_DISPOSITION_STATE, RESET_DISPOSITION_STATE, ...saved} = disposition.do;
export const dispositionSection = section(disposition)({
  name: 'saveDestinationAddress',
  place: 'disposition',
  reset: RESET_DISPOSITION_STATE,
  fill: SET_DISPOSITION_STATE,
  savedBy: Object.values(saved),
  fromCreation: true,
  // The type options come from the pickup's lists. SET_TYPE is sent even if no usual type is
  // found. The unit follows only when that type is a hospital and RECUNIT_DEFAULT is set: with
  // both there are two actions, with another type or a RECUNIT_DEFAULT of 0 just the first.
  usual: state => {
    const {locationTypeOptions, hospitalUnitOptions} = state.options.pickupAddressOptions;
    const type = usualOption(state, locationTypeOptions, 'RECTYPE_DEFAULT');
    const unit = type?.id === LocationType.HOSPITAL && state.configurations.serviceConfig.RECUNIT_DEFAULT;
    return [
      disposition.do.SET_TYPE(type),
      ...(unit ? [disposition.do.SET_HOSPITAL_IN_PATIENT_DESTINATION(usualOption(state, hospitalUnitOptions, 'RECUNIT_DEFAULT'))] : []),
    ];
  },
  watchers: stopWatchers(destination),
});
