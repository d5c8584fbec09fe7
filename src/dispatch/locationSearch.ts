import {settings} from '../platform/settings';
import {slice} from '../platform/slice';

/** The last look-up of a ZIP code and who asked: the setters that take city and state. */
export const zip = slice(
  'zip',
  {
    zipCode: '',
    responseMessage: '' as string | undefined,
    success: false,
    failure: false,
    cityAction: '',
    stateAction: '',
    alertMessage: '',
  },
  e => ({
    SET_ZIP_STATE: e.fields('zipCode', 'cityAction', 'stateAction'),
    SET_ZIP_RESPONSE: e.merge('zip'),
    'alert/RESET_SHOW_ALERT': e.run(zip => ({...zip, alertMessage: ''})),
  }),
);

/** What the check of cities has to say, by the setter of the field that it says it of. */
export const locationSearch = slice(
  'locationSearch',
  {
    errorMsgsMap: {} as Readonly<Record<string, string>>,
    /** Only shows these texts: cities are looked up either way. */
    enableLocationSearch: settings.ENABLE_LOCATION_SEARCH === 'true',
  },
  e => ({
    SET_ERROR_MSGS_MAP: e.set('errorMsgsMap'),
    GET_PATIENT_CITY_NEMSIS_CODE: e.event(),
    GET_PATIENT_EMPLOYER_CITY_NEMSIS_CODE: e.event(),
    GET_REF_CITY_NEMSIS_CODE: e.event(),
    GET_REC_CITY_NEMSIS_CODE: e.event(),
    RESET_LOCATION_SEARCH_STATE: e.reset(({enableLocationSearch}) => ({enableLocationSearch})),
  }),
);
