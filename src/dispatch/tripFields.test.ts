/*
 * Tests the trip's form by typing into its rows as the crew would: mileage, disposition, patient
 * category, dispatch id and EMD card. `crewOnTrip` opens a fresh chart with the given service
 * settings, and each test then looks at which rows show, at the state, or at the stored report.
 * Where the stored report matters, the test waits for `saved` before reading it.
 */
import {expect, test} from 'vitest';
import {charting, saved, stored, storedPatient} from '../../test/crew';
import {fillingIn} from '../../test/form';
import type {PcrDocument} from '../platform/pcrStore';
import {configurations} from '../reference/configurations';
import {options} from '../reference/options';
import {closeChart, openChart} from '../report/engine/pcrDocument';
import {tripGroups} from './tripFields';
import {tripInformation} from './tripInformation';

const {SET_VEHICLE_MILEAGE_LPM, SET_VEHICLE_MILEAGE_ODOM} = tripInformation.do;
async function crewOnTrip(settings: object = {}) {
  const store = await charting();
  const {dispatch, getState} = store;
  // Settings passed in win over those of the chart, as they are spread last.
  dispatch(configurations.do.SET_SERVICE_CONFIG({...getState().configurations.serviceConfig, ...settings}));
  return {...store, ...fillingIn(store, tripGroups), trip: () => getState().tripInformation};
}

// The miles are the reading less 100, with two decimals. A second point is ignored, so '112.3.4'
// counts as 112.34 and gives 12.34. A lower reading gives negative miles, and one without any
// digit gives an empty text, not zero.
test.each([
  ['Rec', '112.5', '12.50'],
  ['Rec', '112.3.4', '12.34'],
  ['Rec', 112.5, '12.50'],
  ['Rec', '90', '-10.00'],
  ['Rec', '112.', '12.00'],
  ['Rec', '', ''],
  ['Rec', '.', ''],
  ['End', '130.25', '30.25'],
])('the mileage from 100 to a reading at %s of %j', async (end, reading, miles) => {
  const {dispatch, type, pcrId} = await crewOnTrip();
  // With both switches at 2 all six mileage rows show, as the last case of the next table states.
  dispatch(SET_VEHICLE_MILEAGE_LPM(2));
  dispatch(SET_VEHICLE_MILEAGE_ODOM(2));
  // A reading at Rec is measured from Ref and gives the loaded miles; one at End is measured from
  // Start and gives the total.
  type(end === 'Rec' ? 'vehicleMileageRef' : 'vehicleMileageStart', '100');
  type(`vehicleMileage${end}`, reading);
  await saved();
  const field = end === 'Rec' ? 'vehicleMileageLoaded' : 'vehicleMileageTotal';
  expect((await storedPatient(pcrId)).tripInformation).toMatchObject({[field]: miles});
});

// The first switch adds Loaded at 1 and Total at 2; the second adds Ref and Rec at 1, Start and
// End at 2. Neither depends on the other.
test.each([
  [0, 0, ''],
  [1, 0, 'Loaded'],
  [2, 0, 'Loaded Total'],
  [0, 1, 'Ref Rec'],
  [1, 2, 'Start Ref Rec End Loaded'],
  [2, 2, 'Start Ref Rec End Loaded Total'],
])('a service with mileage %i and odometer %i asks for: %s', async (lpm, odometer, asked) => {
  const {dispatch, isShown} = await crewOnTrip();
  dispatch(SET_VEHICLE_MILEAGE_LPM(lpm));
  dispatch(SET_VEHICLE_MILEAGE_ODOM(odometer));
  // The expected texts follow this order.
  const all = ['Start', 'Ref', 'Rec', 'End', 'Loaded', 'Total'];
  expect(all.filter(reading => isShown(`vehicleMileage${reading}`)).join(' ')).toBe(asked);
});

// Only 1 brings the unit's disposition; the plain one shows with each of these settings.
test.each([
  [undefined, false],
  [null, false],
  [0, false],
  [1, true],
])('a service whose setting for details is %s asks for the disposition', async (setting, hasDetails) => {
  const {isShown} = await crewOnTrip({PR_NEMSIS35_DISPOSITION: setting});
  expect([isShown('Disposition'), isShown('UnitDisposition')]).toEqual([true, hasDetails]);
});

// Without tenths an unfinished '12.' stays as typed, while points alone are dropped. With tenths a
// missing decimal is filled in, but further decimals are not cut and an empty reading stays empty.
test.each([
  [0, '12.', '12.'],
  [0, '.5', '.5'],
  [0, '..', ''],
  [1, '12', '12.0'],
  [1, '12.', '12.0'],
  [1, '12.345', '12.345'],
  [1, '', ''],
])('with tenths %i, a reading of "%s" is kept as "%s"', async (tenths, typed, kept) => {
  const {dispatch, type, trip} = await crewOnTrip({FORCE_MILEAGE_TENTHS: tenths});
  dispatch(SET_VEHICLE_MILEAGE_ODOM(1));
  type('vehicleMileageRef', typed);
  expect(trip().vehicleMileageRef).toBe(kept);
});

test('the first patient category fills an empty diagnosis, in the order of its findings', async () => {
  const {dispatch, type, getState} = await crewOnTrip();
  const rows = (...ids: number[]) => ids.map(id => ({id, name: `Finding ${id}`}));
  // Finding 12 is left out of the known systems, though the category below names it, so it must be
  // missing from the result.
  dispatch(options.do.SET_SYSTEM_OPTIONS(rows(7, 9)));
  dispatch(options.do.SET_IMPRESSIONS_OPTIONS(rows(5, 6, 8)));
  type('PatientCategory', {id: 1, name: 'Chest Pain', organSystemIds: '12,7,9', impressionIds: '5,6,8'});
  const found = () => {
    const {organSystems, impressions} = getState().diagnosis;
    return [organSystems, impressions].map(list => list.map(({id, segmentId}) => [id, segmentId]));
  };
  // Pairs of id and segment. The first two impressions get 1 and 2, the third 99; both systems get
  // 99.
  const first = [
    [
      [7, 99],
      [9, 99],
    ],
    [
      [5, 1],
      [6, 2],
      [8, 99],
    ],
  ];
  expect(found()).toEqual(first);
  // This category names 9 and 8 alone, but the diagnosis is no longer empty and must stay as it
  // was.
  type('PatientCategory', {id: 2, name: 'Fall', organSystemIds: '9', impressionIds: '8'});
  expect(found()).toEqual(first);
});

test('the dispatch id stands at the top of the report too, where another reader may have changed it', async () => {
  const store = await crewOnTrip({PR_DISPATCH_ID: 1});
  const {type, trip, pcrId, dispatch: put, getState: state} = store;
  // The spaces stay in the trip's own field, while the copy at the top of the report is trimmed.
  type('DispatchId', ' 26-0418 ');
  await saved();
  expect(await stored(pcrId)).toMatchObject({dispatchId: '26-0418', patient: {tripInformation: {dispatchID: ' 26-0418 '}}});
  closeChart({put, state});
  await saved();
  openChart({put, state}, {pcrId} as PcrDocument);
  await saved();
  // After reopening, the trip has the id without spaces, which shows that it was taken from the
  // top of the report.
  expect(trip().dispatchID).toBe('26-0418');
});

test('an emptied EMD card stays while the crew types on it', async () => {
  const {type, trip, isShown, dispatch} = await crewOnTrip();
  expect(isShown('EMD Card')).toBe(false);
  dispatch(tripInformation.do.SET_EMD_CARD('10-D-1'));
  const {SET_EMD_CARD, SET_IS_EMD_CARD_OPEN} = tripInformation.do;
  dispatch(SET_EMD_CARD(''));
  // The card's text is empty by now, so this flag is what keeps the row visible.
  dispatch(SET_IS_EMD_CARD_OPEN(true));
  expect(isShown('emdPerformed')).toBe(true);
  // Once the crew has typed an empty card, the row goes.
  type('EMD Card', '');
  expect([trip().emd, isShown('emdPerformed')]).toEqual(['', false]);
});
