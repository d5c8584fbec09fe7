/*
 * Exercises the scene, factors and exposure pages against a chart that is really saved and
 * reopened. The tests type into the forms or dispatch to the store, wait for the save, and then
 * compare the state with the stored report. Much of what they check depends on when something
 * happens: what is cleared at once, what only on entering a page, and what is settled when a chart
 * is opened or first stored.
 */
import {expect, test} from 'vitest';
import {charting, crewAtWork, saved, stored} from '../../test/crew';
import {fillingIn} from '../../test/form';
import type {PcrDocument} from '../platform/pcrStore';
import {batch} from '../platform/slice';
import {configurations} from '../reference/configurations';
import {options} from '../reference/options';
import {crew, newCrewMember} from '../report/crew';
import {closeChart, createChart, openChart} from '../report/engine/pcrDocument';
import {clearExposures, closeCards, exposure, isNobodyExposed} from './exposure';
import {factorsGroups} from './factorsAffectingCare';
import {sceneDescription, sceneGroups} from './sceneDescription';
import {tripInformation} from './tripInformation';

type Store = Awaited<ReturnType<typeof charting>>;
/**
 * Each step waits for the save, so that the chart is opened from what was stored and is settled
 * before the test goes on.
 */
async function reopen({dispatch: put, getState: state, pcrId}: Store) {
  closeChart({put, state});
  await saved();
  openChart({put, state}, {pcrId} as PcrDocument);
  await saved();
}
const fire = {id: 1065, name: 'Fire Department'};
const law = {id: 9, name: 'Law'};
const treated = {id: 1, name: 'Treated', dispinstructOn: 1};

test('what the scene page no longer asks for goes, with the agency at once, with the outcome when the crew looks', async () => {
  const store = await charting();
  const {dispatch, getState, pcrId} = store;
  const {type, enter, isShown} = fillingIn(store, sceneGroups);
  type('PrOtherAgencies', [fire, law]);
  type('Firenum', ' F 12 ');
  type('Lawnum', 'L 7');
  dispatch(tripInformation.do.SET_DISPOSITION(treated));
  type('PrDispoInstructions', [{id: 3, name: 'See a doctor'}]);
  // Dropping the agency clears its number at once, while the number of the remaining one stays,
  // trimmed to 'F 12'.
  type('PrOtherAgencies', [fire]);
  // Without the outcome the instructions are no longer asked for, yet the stored report still
  // holds them until enter stands for the crew's look at the page.
  dispatch(tripInformation.do.SET_DISPOSITION(null));
  await saved();
  const instructions = [{id: 3, name: 'See a doctor'}];
  expect(await stored(pcrId)).toMatchObject({sceneDescription: {firenum: 'F 12', lawnum: '', prDispoInstructions: instructions}});
  enter();
  expect([getState().sceneDescription.prDispoInstructions, isShown('Lawnum')]).toEqual([[], false]);
});

test('an incident number that was imported as a number can be looked at', async () => {
  const store = await charting();
  const {type} = fillingIn(store, sceneGroups);
  type('PrOtherAgencies', [fire, law]);
  // The cast lets a number past the setter's type, as an import might. Visiting the field without
  // typing must turn 1207 into '1207' instead of failing.
  store.dispatch(sceneDescription.do.SET_FIRENUM(1207 as never));
  store.dispatch(sceneDescription.do.SET_LAWNUM(88 as never));
  type('Firenum');
  type('Lawnum');
  expect(store.getState().sceneDescription).toMatchObject({firenum: '1207', lawnum: '88'});
});

const someFactor = (id: number) => ({id, name: `Factor ${id}`, otherComments: null});
// The last two columns go together, in the order of the stored list. DP_FACTORS of 3 asks for the
// three lists on the way, 1 for the single list, and 2 for neither.
test.each([
  [{PR_DISP_DELAY: 1}, {DP_FACTORS: 3}, ['DispatchFactors', 'ResponseFactors', 'SceneFactors', 'TransportFactors'], [3, 0, 1, 2]],
  [{PR_TURNAROUND_DELAY: 1}, {DP_FACTORS: 1}, ['TurnAroundFactors', 'Factors'], [4, 0]],
  [{}, {DP_PR_TURNAROUND_DELAY: 1, DP_FACTORS: 2}, ['TurnAroundFactors'], [4]],
])('a service with %j and %j wants the factors %j', async (service, points, wanted, types) => {
  const store = await charting();
  const {dispatch, getState, pcrId} = store;
  const {serviceConfig, datapointsConfig} = getState().configurations;
  dispatch(configurations.do.SET_SERVICE_CONFIG({...serviceConfig, ...service}));
  dispatch(configurations.do.SET_DATA_POINTS_CONFIG({...datapointsConfig, ...points}));
  // The configuration changed after the chart was begun; reopening lets the section work out its
  // flags anew.
  await reopen(store);
  const {type, isShown} = fillingIn(store, factorsGroups);
  const all = ['DispatchFactors', 'ResponseFactors', 'SceneFactors', 'TransportFactors', 'TurnAroundFactors', 'Factors'];
  expect(all.filter(isShown)).toEqual(all.filter(field => wanted.includes(field)));
  // The lists are filled from last to first, so the stored order can't come from the typing. In
  // the first case transport gets id 0 and dispatch id 3, yet dispatch is expected first, with
  // type 3.
  for (const [n, field] of [...wanted].reverse().entries()) type(field, [someFactor(n)]);
  await saved();
  const listed = wanted.map((_, n) => ({...someFactor(wanted.length - 1 - n), type: types[n]}));
  expect((await stored(pcrId))?.factorsAffectingCare).toEqual({prFactors: listed});
});

/**
 * Null makes a row of the crew in which nobody has been chosen yet.
 */
const member = (userId: {readonly id: number; readonly name: string} | null) => ({...newCrewMember(), userId});
test('a look at the exposures leaves room for a colleague who joins the crew later', async () => {
  const {app, put, state, report, reopen} = await crewAtWork();
  const [first, second] = [
    {id: 1001, name: 'Demoson, Alex'},
    {id: 1002, name: 'Sampleton, Billie'},
  ];
  put(crew.do.SET_CREW_LIST([member(first)]));
  await reopen();
  expect(state().exposure.crewList).toEqual([first]);
  put(exposure.do.SET_OPEN_ACCORDION({__openAccordion: true, crewId: 1001}));
  // Opening the card filed an empty entry. As nobody is exposed, closeCards empties the list by
  // SET_EXPOSURE_STATE, which doesn't save, so the report gets no exposure and the people aren't
  // fixed yet.
  put(batch(closeCards(state())));
  expect(await report()).not.toHaveProperty('exposure');
  closeChart(app);
  put(crew.do.SET_CREW_LIST([member(first), member(second)]));
  await reopen();
  expect(state().exposure.crewList).toEqual([first, second]);
});

test('each exposure is filed under its person; the people stay those of the call', async () => {
  const store = await charting();
  const {dispatch: put, getState: state, pcrId} = store;
  const people = [
    {id: 1001, name: 'Demoson, Alex'},
    {id: 1002, name: 'Sampleton, Billie'},
  ];
  // The row without a person must not appear among the people asked about.
  put(crew.do.SET_CREW_LIST([member(people[0] ?? null), member(null), member(people[1] ?? null)]));
  const student = {id: 1, name: 'Student'};
  put(options.do.SET_EXPOSURE_CREW([student]));
  createChart({put, state});
  await saved();
  // This is the chart just created; pcrId still names the first one, which has to stay without
  // exposures to the end.
  const {pcrId: begun} = state().home;
  expect(state().exposure.crewList).toEqual([...people, student]);

  const gloves = {id: 5, name: 'Gloves'};
  put(exposure.do.SET_OPEN_ACCORDION({__openAccordion: true, crewId: 1001}));
  expect(isNobodyExposed(state())).toBe(true);
  put(exposure.do.SET_EXPOSURE_EQUIPMENT({exposureEquipment: [gloves], crewId: 1002}));
  put(exposure.do.SET_EXPOSED_TO({exposedTo: {id: 2, name: 'Blood'}, crewId: 1002}));
  // The exposed colleague leaves the crew, but the list of people and the entry must both survive.
  // Now closeCards only shuts the open card, and that change is saved.
  put(crew.do.SET_CREW_LIST([member(people[0] ?? null)]));
  put(batch(closeCards(state())));
  await saved();
  // Items of a list are tagged with the person's id; a single choice such as exposedTo isn't.
  const exposed = {crewId: 1002, exposureEquipment: [{...gloves, crewId: 1002}], exposedTo: {name: 'Blood'}, exposureType: []};
  expect((await stored(begun))?.exposure).toMatchObject({
    crewList: [...people, student],
    exposureList: [{crewId: 1001, exposureEquipment: [], __openAccordion: false}, exposed],
  });
  await reopen({...store, pcrId: begun ?? ''});
  expect(state().exposure.crewList).toEqual([...people, student]);
  // Clearing drops the entries but keeps the people, and saves explicitly.
  put(batch(clearExposures(state())));
  await saved();
  expect((await stored(begun))?.exposure).toMatchObject({crewList: [...people, student], exposureList: [], exposedTo: null});
  expect((await stored(pcrId))?.exposure).toBeUndefined();
});
