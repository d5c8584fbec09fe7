import {slice} from '../platform/slice';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {usualOption} from '../reference/usualOption';
import {section} from '../report/engine/section';
import type {Address} from './address';
import type {CityValue} from './cityValue';
import {locationSearch} from './locationSearch';

const option = null as PicklistOption | null;
const none: Options = [];

/** Where the patient was taken. */
export const disposition = slice(
  'destinationAddress',
  {
    typeValue: option,
    hospitalInPatientDestination: option,
    hospitalCapability: none,
    receivingNurse: '',
    receivingMdText: '',
    transportModeFromScene: option,
    addlTransportModeDescriptors: none,
    reasonForChoosingDestination: none,
    comment: '',
    destination: {
      type: 2,
      txToCode: option,
      name: '',
      address: '',
      aptSuiteRoom: '',
      milePostMajorRoadway: '',
      crossStreetDirections: '',
      city: null as CityValue | null,
      state: option,
      zip: '',
      county: option,
      country: option,
      censusTract: '',
      usng: '',
      gpsn: '',
      gpse: '',
      grid: option,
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
    SET_DISPOSITION_STATE: e.merge('disposition'),
    RESET_DISPOSITION_STATE: e.reset(() => ({typeValue: {id: 2, name: 'Hospital'}})),
  }),
);

const {SET_ZIP: zip, SET_CITY: city, SET_STATE: state, SET_COUNTY: county} = disposition.do;
export const destinationAddress: Address = {
  record: ({disposition}) => disposition.destination,
  setters: {zip, city, state, county},
  fill: disposition.do.SET_DISPOSITION_STATE,
  cityCheck: {name: 'getRecCityNemsisCode', request: locationSearch.do.GET_REC_CITY_NEMSIS_CODE},
  noCounty: null,
};

const HOSPITAL = 2;
export const dispositionSection = section(disposition)({
  name: 'saveDestinationAddress',
  place: 'disposition',
  reset: disposition.do.RESET_DISPOSITION_STATE,
  fill: disposition.do.SET_DISPOSITION_STATE,
  fromCreation: true,
  usual: state => {
    const {locationTypeOptions, hospitalUnitOptions} = state.options.pickupAddressOptions;
    const type = usualOption(state, locationTypeOptions, 'RECTYPE_DEFAULT');
    const unit = type?.id === HOSPITAL && state.configurations.serviceConfig.RECUNIT_DEFAULT;
    return [
      disposition.do.SET_TYPE(type),
      ...(unit ? [disposition.do.SET_HOSPITAL_IN_PATIENT_DESTINATION(usualOption(state, hospitalUnitOptions, 'RECUNIT_DEFAULT'))] : []),
    ];
  },
});
