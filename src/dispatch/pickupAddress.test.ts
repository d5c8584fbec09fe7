/*
 * Checks through a real chart that choosing a facility moves the pickup's position and grid
 * reference along with it, and that the trip's unit can be emptied again. The position is read
 * from the stored report, not from the state.
 */
import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import {pickupAddress} from './pickupAddress';
import {tripInformation} from './tripInformation';

const {SET_TYPE, SET_OTHER_TYPE, SET_REFERRING_USNG} = pickupAddress.do;
const general = {id: 1, name: 'Demo General Hospital', matchlat: '42.9701', matchlon: '-85.6672'};
const clinic = {id: 2, name: 'Clinic without a position'};

test('a hospital brings its position into the chart, and takes it along when another is chosen', async () => {
  const {dispatch, pcrId} = await charting();
  // Waits for the save first; otherwise it would read the report as it was before the last
  // dispatch.
  const place = async () => {
    await saved();
    const {referringGPSN, referringGPSE, referringUSNG} = (await storedPatient(pcrId)).pickupAddress as typeof pickupAddress.initial;
    return [referringGPSN, referringGPSE, referringUSNG];
  };
  // With a type other than hospital the same option must bring no position, even though it carries
  // one.
  dispatch(SET_TYPE({id: 1, name: 'EMS'}));
  dispatch(SET_OTHER_TYPE(general));
  expect(await place()).toEqual(['', '', '']);
  dispatch(SET_TYPE({id: 2, name: 'Hospital'}));
  dispatch(SET_OTHER_TYPE(general));
  expect(await place()).toEqual(['42.9701', '-85.6672', '16TFN08685835']);
  dispatch(SET_OTHER_TYPE(clinic));
  expect(await place()).toEqual(['', '', '']);
  // One that the crew has typed is its own.
  dispatch(SET_OTHER_TYPE(general));
  // This differs from the reference derived for the hospital, so clearing the facility removes the
  // coordinates but leaves it.
  dispatch(SET_REFERRING_USNG('18SUJ23371065'));
  dispatch(SET_OTHER_TYPE(null));
  expect(await place()).toEqual(['', '', '18SUJ23371065']);
});

test("the trip's unit can be cleared", async () => {
  const {dispatch, getState} = await charting();
  dispatch(tripInformation.do.SET_UNIT_OPTION({id: 4, name: 'Medic 4'}));
  expect(getState().tripInformation.unit).toEqual({id: 4, name: 'Medic 4', stateIds: []});
  dispatch(tripInformation.do.SET_UNIT_OPTION(null));
  expect(getState().tripInformation.unit).toBeNull();
});
