/*
 * Checks on both stops of a trip, pickup and destination, what is emptied and what stays when the
 * crew changes the type of location, the hospital or the position. Each case starts a fresh chart
 * through `crewAt`, prepares the state with setters, which bypass the form's own change handling,
 * and then uses `type` to act as the crew would. Results are read from the state, or from the
 * stored report once saving is done.
 */
import {expect, test} from 'vitest';
import {charting, saved, stored} from '../../test/crew';
import {fillingIn} from '../../test/form';
import {rules} from '../fieldrules/rules';
import {configurations} from '../reference/configurations';
import {stepsOf, valueAt} from '../report/engine/places';
import {destination, disposition} from './disposition';
import {pickup, pickupAddress} from './pickupAddress';
import {LocationType, type Stop} from './stop';
import {destinationGroups, pickupGroups} from './stopFields';

/**
 * `slice` gives the whole section with its initial values, `stop` the view both stops share.
 * `place` is the path of the section in the stored report, and `prefix` begins the ids of its rule
 * errors.
 */
const stops = [
  {name: 'pickup', stop: pickup, groups: pickupGroups, slice: pickupAddress, place: 'patient.pickupAddress', prefix: 'pickupAddress'},
  {
    name: 'destination',
    stop: destination,
    groups: destinationGroups,
    slice: disposition,
    place: 'disposition',
    prefix: 'destinationAddress',
  },
] as const;
const hospital = {id: LocationType.HOSPITAL, name: 'Hospital'};
const other = {id: LocationType.OTHER, name: 'Other'};
const general = {id: 1, name: 'Demo General Hospital', matchlat: '42.9701', matchlon: '-85.6672'};
const clinic = {id: 2, name: 'Clinic without a position'};

/** A crew on the page of a stop, in a service with grid references. */
async function crewAt({stop, groups}: (typeof stops)[number]) {
  const {dispatch: put, getState: state, pcrId} = await charting();
  // The other service settings are spread in first because the setter takes the whole
  // configuration.
  put(configurations.do.SET_SERVICE_CONFIG({...state().configurations.serviceConfig, PR_USNG: 1}));
  const {type} = fillingIn({dispatch: put, getState: state}, groups);
  const shown = () => (stop as Stop).record(state());
  const position = () => [shown().latitude, shown().longitude, shown().usng];
  return {put, state, pcrId, type, position};
}

test.each(stops)('another type of location empties all that was said of the former $name, and what rules said of it', async at => {
  const {put, state, pcrId, type} = await crewAt(at);
  // A former type is needed: without one, the change to a hospital would empty nothing.
  put(at.stop.setters.typeValue(other as never));
  const kept = ['typeValue', 'typeOptions', 'mCD'];
  // Picks the fields by their initial value, so a text field added to the slice later is covered
  // without touching this test.
  const texts = Object.entries(at.slice.setters).filter(([field]) => typeof valueAt(at.slice.initial, stepsOf(field)) === 'string');
  for (const [, set] of texts) put(set('typed' as never));
  put(at.stop.setters.modeDescriptors([other] as never));
  // One error belongs to the stop and one does not; only the second may survive the change of
  // type.
  put(rules.do.SET_XSD_ERRORS([`${at.prefix}/SET_ADDRESS`, 'tripInformation'].map(id => ({id, dataPoints: []})) as never));
  type('Type', hospital);
  await saved();
  const report = await stored(pcrId);
  // Names each setter whose stored value still differs from the initial one. Comparing as JSON
  // lets lists and records be compared by content.
  const left = Object.keys(at.slice.setters).filter(field => {
    const value = valueAt(report, [...stepsOf(at.place), ...stepsOf(field)]);
    return JSON.stringify(value) !== JSON.stringify(valueAt(at.slice.initial, stepsOf(field)));
  });
  // A name that only one of the slices has is dropped for the other. Both sides are sorted, as the
  // order of the setters does not matter.
  expect(left.toSorted()).toEqual(kept.filter(field => field in at.slice.initial && field !== 'typeOptions').toSorted());
  expect(state().rules.xsdErrors.map(({id}) => id)).toEqual(['tripInformation']);
});

test.each(stops)('what was imported or typed of the $name before it had a type stays with the first one', async at => {
  const {put, type, state} = await crewAt(at);
  put(at.stop.setters.address('12 Alder Street' as never));
  type('Type', other);
  expect((at.stop as Stop).record(state())).toMatchObject({typeValue: other, address: '12 Alder Street'});
});

test.each(stops)('what came hidden with the usual type of the $name stays when it becomes visible', async at => {
  const {put, type, state} = await crewAt(at);
  const set = at.stop.setters;
  const shown = () => (at.stop as Stop).record(state());
  const bringAddress = () => {
    // Each field gets its own name as value, so a lost or swapped one can be told from the
    // expectation.
    for (const field of ['address', 'zip', 'latitude', 'longitude', 'hospitalUnit', 'remark'] as const) put(set[field](field as never));
  };
  put(set.typeValue(hospital as never));
  bringAddress();
  // Without a type every row counts as visible. The address was hidden beside the hospital, so it
  // stays, and the position with it; the unit was visible before and is emptied.
  type('Type', null);
  expect(shown()).toMatchObject({address: 'address', latitude: 'latitude', hospitalUnit: null});
  type('Type', other);
  expect(shown()).toMatchObject({address: 'address', zip: 'zip', latitude: 'latitude', remark: 'remark', hospitalUnit: null});
  // The address was visible under the former type, so nothing came hidden and all of it goes.
  type('Type', hospital);
  expect(shown()).toMatchObject({address: '', zip: '', latitude: '', remark: ''});
  // A hospital that was chosen meanwhile takes along what was said of it.
  bringAddress();
  // With a hospital chosen, only what was hidden stays on the next change. The position, the
  // remark and the hospital itself are emptied.
  type('HospitalName', general);
  type('Type', other);
  expect(shown()).toMatchObject({address: 'address', zip: 'zip', latitude: '', remark: '', otherType: null});
});

test.each(stops)('the address that came with a hospital of the $name goes with it', async at => {
  const {put, type, state} = await crewAt(at);
  const shown = () => (at.stop as Stop).record(state());
  put(at.stop.setters.typeValue(hospital as never));
  // No hospital is chosen yet, so the first choice keeps this address; the second choice empties
  // it, but not the remark.
  put(at.stop.setters.address('100 General Drive' as never));
  type('HospitalName', general);
  expect(shown().address).toBe('100 General Drive');
  put(at.stop.setters.remark('Bay 2' as never));
  type('HospitalName', clinic);
  expect(shown()).toMatchObject({otherType: clinic, address: '', remark: 'Bay 2'});
});

test.each(stops)('the grid reference of the $name belongs to its position', async at => {
  const {put, type, position} = await crewAt(at);
  put(at.stop.setters.typeValue(hospital as never));
  type('HospitalName', general);
  const known = ['42.9701', '-85.6672', '16TFN08685835'];
  expect(position()).toEqual(known);
  // The latitude ends where it began, and so must the reference.
  type('ReferringGPSN', '42.97015', '42.9701');
  expect(position()).toEqual(known);
  type('HospitalName', clinic);
  expect(position()).toEqual(['', '', '']);
  // A latitude alone is no position, so there is no reference until the longitude follows.
  type('ReferringGPSN', '38.8895');
  expect(position()[2]).toBe('');
  type('ReferringGPSE', '-77.0353');
  expect(position()).toEqual(['38.8895', '-77.0353', '18SUJ23470648']);
  // What the crew has typed is more exact.
  type('ReferringUSNG', '18SUJ2348306479');
  // The same latitude again leaves the typed reference, with five digits each way instead of four.
  // A different latitude below replaces it, and 95, beyond the pole, empties it.
  type('ReferringGPSN', '38.8895');
  expect(position()[2]).toBe('18SUJ2348306479');
  type('ReferringGPSN', '38.9');
  expect(position()[2]).toBe('18SUJ23500764');
  type('ReferringGPSN', '95');
  expect(position()).toEqual(['95', '-77.0353', '']);
});
