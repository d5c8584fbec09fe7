import {slice} from '../platform/slice';
import type {Options, PicklistOption} from '../reference/picklistOption';
import type {CityValue} from './cityValue';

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
    SET_TYPE: e.set('typeValue'),
    SET_DISPOSITION_STATE: e.merge('disposition'),
    RESET_DISPOSITION_STATE: e.reset(() => ({typeValue: {id: 2, name: 'Hospital'}})),
  }),
);
