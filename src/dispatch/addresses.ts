import {employerAddress} from '../patient/employer';
import {patientAddress} from '../patient/patientDemographics';
import {api, HttpStatus} from '../platform/api';
import {device} from '../platform/device';
import {deviceLayout} from '../platform/deviceLayout';
import {createBrokenCallResponse, handleApiError, showAlert} from '../platform/failures';
import {findOptionById} from '../platform/lists';
import {Logger} from '../platform/logger';
import {batch} from '../platform/slice';
import {type Job, type Watcher, watcher} from '../platform/store';
import {LocationsService} from '../reference/globalDatabase';
import {globalData} from '../reference/importState';
import {entrySection} from '../report/engine/section';
import {text} from '../resources/text';
import {type Address, asItIs, changeState, lookups, type Place} from './address';
import {destination} from './disposition';
import {locationSearch, zip} from './locationSearch';
import {pickup} from './pickupAddress';

const addresses: readonly Address[] = [patientAddress, employerAddress, pickup, destination];

/** None where the logic runs without pages. */
const pageShown = () => globalThis.location?.pathname;

/** Fills in city and state of the address that asks. */
async function lookupCityStateByZip({at, state, put}: Job) {
  const {zipCode, cityAction} = at.zip;
  const address = addresses.find(({setters}) => setters.city.type === cityAction);
  if (!address) return;
  const {setters, record, quietOnTablets} = address;
  const page = pageShown();
  const before = record(at);
  const own = asItIs(state(), address, []);
  const asked = asItIs(state(), address);
  const former = lookups.get(own);
  // Asked the same again, whichever call is answered first counts: on a slow line each opening of the page would begin anew.
  const lookup = former?.asked === asked ? former : {asked, isTold: false};
  lookups.set(own, lookup);
  const isAwaited = () => lookups.get(own) === lookup && asItIs(state(), address) === asked;
  // Who has signed in without a connection holds no token, also once there is one.
  if (!device.online() || !at.login.authenticationJwt) return;
  try {
    if (!zipCode) throw new Error('ZIP Code does not exist');
    const reply = await api.doCityStateLookup({state, put}, {zipCode});
    Logger.info(`ZipResponse status: ${reply.status}`);
    if (!isAwaited()) return;
    const message = text('addresses.unknownZip');
    const isAnswered = reply.status === HttpStatus.SUCCESS_200;
    const found = isAnswered ? reply.data?.cityStateLookup : undefined;
    const isShown = pageShown() === page;
    if (found) {
      const chosen = findOptionById(state().options.patientDemographicsOptions.stateOptions, String(found.state)) ?? null;
      const city = {name: found.city, nemsisCode: ''};
      // A city that has its code lies in its county, which goes with it unless the crew has chosen one since.
      const isLeftBehind = before.city?.nemsisCode && (await isElsewhere({city, state: chosen, county: before.county}));
      if (!isAwaited()) return;
      const now = record(state());
      const place = isLeftBehind && now.county === before.county ? {...now, county: null} : now;
      lookups.delete(own);
      put(batch([setters.city(city as never), ...changeState(address, place, chosen)]));
    } else if (isAnswered && isShown) {
      lookups.delete(own);
      put(zip.do.SET_ALERT_MESSAGE(message));
      if (!quietOnTablets || !deviceLayout().isTablet) put(showAlert({message}));
    } else if (isShown && !lookup.isTold && !reply.callback) {
      // Once: the page asks again each time it opens. And no look-up signs the crew out in the middle of a chart.
      lookup.isTold = true;
      put(handleApiError(reply));
    }
    const responseMessage = isAnswered && !found ? message : undefined;
    put(zip.do.SET_ZIP_RESPONSE({success: Boolean(found), failure: !found, responseMessage}));
  } catch (error) {
    const cause = (text: unknown) => `An error occurred during CityStateLookup. Cause: ${text}`;
    const responseMessage = cause(error instanceof Error ? error.message : 'unknown');
    Logger.error(responseMessage);
    put(zip.do.SET_ZIP_RESPONSE({success: false, failure: true, responseMessage}));
    put(handleApiError(createBrokenCallResponse(cause(error))));
  }
}

const unnamed = {nemsisCode: '', cityError: '', countyError: ''};

async function findCity({city, state, county}: Place): Promise<typeof unnamed | undefined> {
  if (!city?.name || !state) return unnamed;
  const name = city.name.trim().toLowerCase();
  const [place, another] = county
    ? [await LocationsService.getLocation(`${name}_${state.id}_${county.name?.toLowerCase()}`)]
    : await LocationsService.getLocationByCityState(name, String(state.id));
  if (another) return {...unnamed, countyError: text('addresses.countyRequired')};
  if (place) return {...unnamed, nemsisCode: String(place.nemsisCode ?? '')};
  if (await LocationsService.isEmpty()) return undefined;
  return {...unnamed, cityError: `City/State${county ? '/County' : ''} Combination is invalid`};
}

/** The city's national code, or why there is none; nothing while this device doesn't know the places, or can't read them. */
const getCityNemsisCode = (place: Place) =>
  findCity(place).catch(error => {
    Logger.error(`Error getCityNemsisCode', ${error}`);
    return undefined;
  });
/** Whether a city is known to lie in other counties alone. */
const isElsewhere = async (place: Place) =>
  Boolean((await getCityNemsisCode(place))?.cityError) && (await getCityNemsisCode({...place, county: null}))?.cityError === '';

const checkingCity = (address: Address): Watcher => {
  const {record, setters, fill, cityCheck} = address;
  return {
    name: cityCheck.name,
    // What could not be looked up while the places were coming in is caught up with.
    on: [cityCheck.request, fill, setters.county, setters.state, globalData.do.IS_GLOBAL_DATA_LOADING],
    run: async ({state, put}) => {
      if (state().globalData.isGlobalDataLoading) return;
      const shown = () => asItIs(state(), address, ['city', 'state', 'county']);
      const asked = shown();
      const isAwaited = () => shown() === asked;
      const found = await getCityNemsisCode(record(state()));
      if (!found || !isAwaited()) return;
      const {city} = record(state());
      const {nemsisCode, cityError, countyError} = found;
      const {errorMsgsMap} = state().locationSearch;
      const errors = {[setters.city.type]: cityError, [setters.state.type]: '', [setters.county.type]: countyError};
      put(
        batch([
          ...(city && city.nemsisCode !== nemsisCode ? [setters.city({...city, nemsisCode} as never)] : []),
          locationSearch.do.SET_ERROR_MSGS_MAP({...errorMsgsMap, ...errors}),
        ]),
      );
    },
  };
};

/** What all addresses share. */
export const addressSections = {
  zip: entrySection(zip)({watchers: [watcher({name: 'lookupCityStateByZip', on: [zip.do.SET_ZIP_STATE], run: lookupCityStateByZip})]}),
  locationSearch: entrySection(locationSearch)({
    reset: locationSearch.do.RESET_LOCATION_SEARCH_STATE,
    watchers: addresses.map(checkingCity),
  }),
};
