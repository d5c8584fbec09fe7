/*
 * Checks two rules of the demographics rows against a signed-in store: when the triage colour is
 * shown, and what becomes of the age while the date of birth is edited. Each test dispatches to
 * the store or types into a row, then looks at the row's visibility or at the state.
 */
import {expect, test} from 'vitest';
import {signedIn} from '../../test/crew';
import {fillingIn} from '../../test/form';
import {group} from '../controls/rows/formField';
import {tripInformation} from '../dispatch/tripInformation';
import {configurations} from '../reference/configurations';
import {afterNames, beforeNames, demographicsForm as form} from './demographicsFields';
import {patientDemographics} from './patientDemographics';

// With DP_MASSCAS at 1, showsTriage also looks at the trip, so the last row shows the colour once
// a mass casualty with the id 1 is stored. At 0 or missing, DP_TRIAGE decides alone.
test.each([
  [{DP_TRIAGE: 0}, false, false],
  [{DP_TRIAGE: 1}, true, true],
  [{DP_TRIAGE: 1, DP_MASSCAS: 0}, true, true],
  [{DP_TRIAGE: 1, DP_MASSCAS: 1}, false, true],
])('with %j a triage colour is asked for: %s, after a mass casualty: %s', (datapoints, always, afterMassCasualty) => {
  const store = signedIn();
  store.dispatch(configurations.do.SET_DATA_POINTS_CONFIG(datapoints as never));
  const {isShown} = fillingIn(store, [group({form, rows: beforeNames})]);
  expect(isShown('TriageColor')).toBe(always);
  store.dispatch(tripInformation.do.SET_MASS_CASUALTY({id: 1, name: 'Yes'}));
  expect(isShown('TriageColor')).toBe(afterMassCasualty);
});

test('a typed age outlives a slip at the date of birth; one that follows from the date goes with it', () => {
  const store = signedIn();
  const {type} = fillingIn(store, [group({form, rows: afterNames})]);
  const age = () => store.getState().patientDemographics.age;
  const months = {id: 'm', name: 'Months'};
  // A unit without an age has to survive as well, since the row restores both as soon as either is
  // there.
  store.dispatch(patientDemographics.do.SET_AGE_UNIT(months));
  type('DOB', '0', null);
  expect(store.getState().patientDemographics.ageUnit).toEqual(months);
  store.dispatch(patientDemographics.do.SET_AGE('4'));
  for (const slip of ['0', '03/14/1986']) {
    type('DOB', slip, null);
    expect(age()).toBe('4');
  }
  // Seen only after the field was left.
  for (const slip of ['0', '03/14/2086']) {
    type('DOB', slip);
    type('DOB', null);
    expect(age()).toBe('4');
  }
  type('DOB', '03/14/1986');
  type('DOB', '0', null);
  // What was erased last was a valid date of birth, so the row puts nothing back and the null set
  // by the watcher stands.
  expect(age()).toBeNull();
});
