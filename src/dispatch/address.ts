import {type FormField, rowsOf} from '../controls/rows/formField';
import type {Action, Creator} from '../platform/slice';
import {noOptions, type Options, type PicklistOption} from '../reference/picklistOption';
import {openReportId} from '../report/engine/home';
import type {State} from '../state';
import type {CityValue} from './cityValue';
import {zip} from './locationSearch';

export interface Place {
  readonly city: CityValue | null;
  readonly state: PicklistOption | null;
  readonly county: PicklistOption | '' | null;
}
/** An address of the report, wherever its section keeps it. */
export interface Address {
  readonly record: (state: State) => Place & {readonly zip: string};
  readonly setters: Readonly<Record<keyof Place | 'zip', Creator<[value: never]>>>;
  /** Fills its section from a report. */
  readonly fill: {readonly type: string};
  /** The worker that looks up the city's code, and what asks for it. */
  readonly cityCheck: {readonly name: string; readonly request: Creator<[]>};
  /** What stands for no county once another state is chosen. */
  readonly noCounty: '' | null;
  /** Its counties name their state as text, whatever the states' ids are. */
  readonly comparesText?: boolean;
  /** A ZIP code that isn't found is told on phones alone. */
  readonly quietOnTablets?: boolean;
}

/** Tells an address of the open chart from the same one after a change. */
export function asItIs(
  state: State,
  {record, fill}: Address,
  fields: readonly (keyof ReturnType<Address['record']>)[] = ['zip', 'city', 'state'],
): string {
  const address = record(state);
  const names = fields.map(field => {
    const value = address[field];
    return (value && typeof value === 'object' ? value.name : value) || null;
  });
  return JSON.stringify([openReportId(state), fill.type, ...names]);
}
/** What each address was asked about last, until any of its calls is answered. */
interface Lookup {
  /** The address as it was: what the crew has changed since is newer than an answer. */
  readonly asked: string;
  /** The crew knows that nobody answers. */
  isTold: boolean;
}
export const lookups = new Map<string, Lookup>();

/** Sets the state; a county of another one goes. */
export function changeState(address: Address, {county}: Place, state: PicklistOption | null): readonly Action[] {
  const {setters, noCounty, comparesText} = address;
  const own = county ? county.state : undefined;
  const stays = state && (comparesText ? String(own) === String(state.id) : own === state.id);
  return [...(stays ? [] : [setters.county(noCounty as never)]), setters.state(state as never)];
}

const countiesOf = ({options}: State, {state}: Place): Options =>
  (state && options.addressOptions.countyOptions.find(row => row.state === String(state.id))?.counties) || noOptions;
const ZIP_LENGTH = 5;

/**
 * ZIP, city, state and county as rows of the section's form. `zipField` is the section's name for the ZIP code;
 * `testIds` stands before each test id.
 */
export function addressFields<Zip extends 'zip' | 'zipCode'>(
  address: Address,
  zipField: Zip,
  testIds = '',
): readonly FormField<Place & Readonly<Record<Zip, string>>>[] {
  const {record, setters, cityCheck} = address;
  const {number, name, single} = rowsOf({initial: {zip: '', city: null, state: null, county: null} as Place & {zip: string}, setters});
  const ask = (zipCode: string) => zip.do.SET_ZIP_STATE({zipCode, cityAction: setters.city.type, stateAction: setters.state.type});
  const message = ({type}: Creator) => ({
    message: (_: Place, {locationSearch: {enableLocationSearch, errorMsgsMap}}: State) =>
      (enableLocationSearch && errorMsgsMap[type]) || undefined,
  });
  const zipId = `${testIds}${zipField === 'zip' ? 'Zip' : 'ZipCode'}`;
  const fields = [
    {
      ...number('zip', 'ZIP', {
        id: zipId,
        testId: zipId,
        phi: true,
        change: typed => [setters.zip(typed as never), ...(typed.length === ZIP_LENGTH ? [ask(typed)] : [])],
        // Typed without a connection or imported, perhaps as a number, it still has to be looked up.
        enter: (_, state) => {
          const {zip, city, state: region} = record(state);
          const zipCode = String(zip);
          const isOpen = (!city?.name && !region) || lookups.get(asItIs(state, address, []))?.asked === asItIs(state, address);
          return zipCode.length === ZIP_LENGTH && isOpen ? [ask(zipCode)] : [];
        },
      }),
      field: zipField,
    },
    name('city', 'City', {
      testId: `${testIds}City`,
      phi: true,
      record: name => ({name, nemsisCode: ''}),
      leave: () => [cityCheck.request()],
      ...message(setters.city),
    }),
    single('state', 'State', {
      testId: `${testIds}State`,
      options: ({options}) => options.patientDemographicsOptions.stateOptions,
      change: (chosen, place) => changeState(address, place, chosen),
    }),
    single('county', 'County', {
      testId: `${testIds}County`,
      phi: true,
      options: state => countiesOf(state, record(state)),
      disabled: ({state}) => !state,
      ...message(setters.county),
    }),
  ];
  return fields as unknown as readonly FormField<Place & Readonly<Record<Zip, string>>>[];
}
