/*
 * Checks how a service's usual answers reach a new procedure entry, and when they count as
 * something the crew entered. `charted` dispatches a defaults table, the picklists those defaults
 * refer to and a four-year-old patient; `begin` then opens an entry of one kind, and the tests
 * change it through the slices' own actions. What the page holds is read from the state at once,
 * but what the chart holds is read with `storedPatient` only after `saved()` has been awaited. The
 * later cases follow an entry through a change of action, leaving, storing and opening it again.
 */
import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import {patientDemographics} from '../patient/patientDemographics';
import {type Action, batch, type Creator} from '../platform/slice';
import {options} from '../reference/options';
import {home} from '../report/engine/home';
import {timeline} from '../report/engine/timeline';
import {airway, airwayProcedure} from './airway';
import {cardiac, cardiacProcedure} from './cardiac';
import {defaults, findProcedureAgeGroup, type ProcedureAgeGroupDefaults} from './defaults';
import {drain, drainProcedure} from './drain';
import {intubationProcedure} from './intubation';
import {beginProcedure, leaveProcedure, mayLeaveProcedure, type Procedure} from './procedure';

/**
 * One default: what the field behind the code `fieldName` starts with once the action `actionId`
 * is chosen. A null stands for a default that was left without a value.
 */
const value = (actionId: string, fieldName: string, defaultValue: string | null) => ({actionId, fieldName, defaultValue});
const group = (ageRangeId: number, defaultAction: string, ...defaults: ProcedureAgeGroupDefaults['defaults']) => ({
  ageRangeId,
  defaultAction,
  defaults,
});
/**
 * The age group that four years must fall into. If `ageGroupOf` put that age elsewhere, no entry
 * begun on this chart would get defaults.
 */
const CHILD = 3;
/**
 * Each oddity here serves a case below: a second Cardiac row, 'Tube/Mask' without the blanks its
 * option has, 'low' for the option 'Low', and '9' for field4d, which is the id of neither type
 * option.
 */
const service = [
  {
    procedureId: 'Cardiac',
    ageGroups: [
      group(1, 'Gone'),
      group(
        CHILD,
        'Defibrillation',
        value('Defibrillation', 'field5j', '50'),
        value('Defibrillation', 'field6d', '2'),
        value('Defibrillation', 'field6c', '1'),
        value('Defibrillation', 'field4d', '9'),
        value('External Pacing', 'field5e', '60'),
        value('External Pacing', 'field5i', '10'),
      ),
    ],
  },
  {procedureId: 'Cardiac', ageGroups: [group(2, 'Never looked at')]},
  {procedureId: 'Airway', ageGroups: [group(CHILD, 'Oxygen', value('Oxygen', 'field1', '2'), value('CPAP', 'field1', '10'))]},
  {
    procedureId: 'Intubation',
    ageGroups: [group(CHILD, 'Tube/Mask', value('Tube/Mask', 'field1', null), value('Tube/Mask', 'field5', 'No'))],
  },
  {procedureId: 'Drain', ageGroups: [group(CHILD, 'NG Tube', value('NG Tube', 'field1', '12'), value('NG Tube', 'field2', 'low'))]},
];
/**
 * Ids count from 1 in the order given, so 'Biphasic' gets id 2 and is what the default '2' finds
 * by id.
 */
const named = (...names: string[]) => names.map((name, n) => ({id: n + 1, name}));

/** A chart of a child at a service with defaults. */
async function charted() {
  // Table, options and age must all be in the state before an entry begins: the watcher looks up
  // the age group when the kind is chosen, and fills the fields from the options present then.
  const {dispatch, getState, pcrId} = await charting();
  for (const action of [
    defaults.do.SET_PROCEDURE_DEFAULTS(service),
    options.do.SET_ACTION_OPTIONS(named('Defibrillation', 'External Pacing')),
    options.do.SET_TYPE_OPTIONS(named('Monophasic', 'Biphasic')),
    options.do.SET_AIRWAY_ACTION_OPTIONS(named('Oxygen')),
    options.do.SET_METHOD_OPTIONS(named('Tube / Mask')),
    options.do.SET_RSI_PROTOCOL_OPTIONS(named('Yes', 'No')),
    options.do.SET_DYNAMIC_RANGE_OPTIONS({path: 'drainOptions.actionOptions', dynamicRangeOptions: [{id: 'NG Tube', name: 'NG Tube'}]}),
    options.do.SET_DYNAMIC_RANGE_OPTIONS({path: 'drainOptions.drainSuctionOptions', dynamicRangeOptions: named('High', 'Low')}),
    patientDemographics.do.SET_AGE('4'),
    patientDemographics.do.SET_AGE_UNIT({id: 'y', name: 'Years'}),
  ])
    dispatch(action);
  return {app: {put: dispatch, state: getState}, pcrId};
}
const begin = ({app}: Awaited<ReturnType<typeof charted>>, kind: object) => beginProcedure(app, kind as Procedure);
test('the first row of a kind alone counts, and the age group must be in it', () => {
  expect(findProcedureAgeGroup(service, 'Cardiac', CHILD)?.defaultAction).toBe('Defibrillation');
  // Group 2 stands only in the second Cardiac row. The lookup stops at the first row of the kind,
  // so the answer is null and not 'Never looked at'.
  expect(findProcedureAgeGroup(service, 'Cardiac', 2)).toBeNull();
  expect(findProcedureAgeGroup(service, 'Drain', 1)).toBeNull();
  // An odd row would keep the crew from choosing what was given.
  const odd = [{procedureId: 'Medication', ageGroups: [null, {ageRangeId: 1, defaults: [null, {actionId: 7, defaultValue: 2}]}]}];
  // Null rows are dropped and numbers become text, 7 to '7' and 2 to '2', because defaults are
  // later compared with names and typed text.
  expect(findProcedureAgeGroup(odd as never, 'Medication', 1)?.defaults).toMatchObject([{actionId: '7', defaultValue: '2'}]);
});

// `size` is '' because its default is null, and a text field takes that as empty. `rSIProtocol`
// has id 2 because 'No' is the second option named.
test.each([
  ['a text', cardiacProcedure, {action: {name: 'Defibrillation'}, joules: '50'}],
  ['an option by its id, for its action only', cardiacProcedure, {waveformType: {name: 'Biphasic'}}],
  ['nothing where no option fits', cardiacProcedure, {defibType: null}],
  ['a flow', airwayProcedure, {action: {name: 'Oxygen'}, flow: '2'}],
  [
    'a method written without blanks, an option by its name',
    intubationProcedure,
    {method: {name: 'Tube / Mask'}, size: '', rSIProtocol: {id: 2}},
  ],
])("a new entry starts with what is usual for the patient's age: %s", async (_, kind, expected) => {
  const chart = await charted();
  begin(chart, kind);
  // `kind.kind.slice` is the key of the kind's entry in the state; the cast to 'cardiac' only
  // satisfies the type checker.
  expect(chart.app.state()[kind.kind.slice as 'cardiac']).toMatchObject(expected);
});

test.each([cardiacProcedure, airwayProcedure, intubationProcedure, drainProcedure].map(kind => [kind.title, kind as never as Procedure]))(
  '%s: the usual answers are no entry until the crew enters something, and no more once that is taken back',
  async (_, kind) => {
    const chart = await charted();
    const {app, pcrId} = chart;
    // Read anew on each call, since a setter leaves a new entry in the state and an earlier one
    // would not show the change.
    const entry = () => kind.form.record(app.state());
    const stored = async () => (await storedPatient(pcrId))[kind.kind.list];
    begin(chart, kind);
    // False stands for leaving without saving: an entry that holds suggestions alone may be
    // dropped.
    expect(mayLeaveProcedure(kind, entry(), false)).toBe(true);
    // The page shows them: who saves it means them.
    expect(mayLeaveProcedure(kind, entry(), true)).toBe(false);
    // Two ways out are tried, leaving the page and finishing the entries while it is open. Neither
    // may store the suggestions, so the list is still undefined and the timeline empty.
    leaveProcedure(app, kind);
    begin(chart, kind);
    app.put(home.do.FINISH_ENTRIES());
    await saved();
    expect(await stored()).toBeUndefined();
    expect(app.state().timeline.items).toEqual([]);

    const succeeded = kind.setters.SET_SUCCESSFUL_ATTEMPT as unknown as Creator<[boolean]>;
    // False differs from what a new entry holds, so one row is stored. True puts the entry back to
    // bare suggestions, and the stored row goes again: the list is then empty, not undefined.
    for (const isSuccess of [false, true]) {
      app.put(succeeded(isSuccess));
      await saved();
      expect(await stored()).toHaveLength(isSuccess ? 0 : 1);
    }
    expect(mayLeaveProcedure(kind, entry(), false)).toBe(true);

    // Taken before the attempt is marked as failed, to show below that the key, the attempts and
    // the suggestions are stored unchanged next to the one answer that the crew gave.
    const usual = entry();
    app.put(succeeded(false));
    expect(mayLeaveProcedure(kind, entry(), false)).toBe(false);
    leaveProcedure(app, kind);
    await saved();
    const {key, attempts} = usual;
    const answers = Object.fromEntries(kind.suggested(usual).map(field => [field, usual[field as keyof typeof usual]]));
    // `toMatchObject` would pass without checking any suggestion if `answers` were empty, so at
    // least two are required first. A drain has three: action, size and drain suction.
    expect(Object.keys(answers).length).toBeGreaterThan(1);
    expect(await stored()).toMatchObject([{...answers, key, attempts, successfulAttempt: false}]);
  },
);

test('defaults in numbers, or without values, keep no entry out of the chart', async () => {
  const chart = await charted();
  const {app, pcrId} = chart;
  // The drain's defaults are numbers throughout, and the airway's group has no `defaults` list at
  // all.
  const odd = [
    {
      procedureId: 'Drain',
      ageGroups: [
        {
          ageRangeId: CHILD,
          defaultAction: 5,
          defaults: ['field1', 'field2'].map(fieldName => ({actionId: 5, fieldName, defaultValue: 12})),
        },
      ],
    },
    {procedureId: 'Airway', ageGroups: [{ageRangeId: CHILD, defaultAction: 5}]},
  ];
  app.put(defaults.do.SET_PROCEDURE_DEFAULTS(odd as never));
  // The default action 5 becomes '5' and is looked up by name, so this option is the one that the
  // drain starts with.
  app.put(options.do.SET_DYNAMIC_RANGE_OPTIONS({path: 'drainOptions.actionOptions', dynamicRangeOptions: [{id: 5, name: '5'}]}));
  begin(chart, drainProcedure);
  // A depth has no default here, so this makes it a real entry. It is stored with size '12' from
  // the number 12, and without drain suction, as no option is called '12'.
  app.put(drain.do.SET_DEPTH('3'));
  begin(chart, airwayProcedure);
  // The airway's default action '5' fits no option, so the entry began without one and the crew
  // chooses it. With no defaults listed, the flow stays ''.
  app.put(airway.do.SET_ACTION({id: 1, name: 'Oxygen'}));
  await saved();
  expect(await storedPatient(pcrId)).toMatchObject({
    drainStateList: [{action: {name: '5'}, size: '12', drainSuction: null, depth: '3'}],
    airwayStateList: [{action: {name: 'Oxygen'}, flow: ''}],
  });
});

test('a value typed over a usual one begins the entry, also when it is taken back', async () => {
  const chart = await charted();
  const {app, pcrId} = chart;
  const kind = drainProcedure as never as Procedure;
  begin(chart, kind);
  // '12' is the usual size, so the second step types the suggestion itself. Unlike the success
  // flag above, a field that was typed in keeps the entry, even when its value is the usual one
  // again.
  for (const size of ['14', '12']) {
    app.put(drain.do.SET_SIZE(size));
    await saved();
  }
  expect((await storedPatient(pcrId)).drainStateList).toMatchObject([{size: '12', drainSuction: {name: 'Low'}}]);
  expect(mayLeaveProcedure(kind, kind.form.record(app.state()), false)).toBe(false);
});

test('usual answers take the place of those of another action, never of what the crew typed', async () => {
  const chart = await charted();
  const {put, state} = chart.app;
  begin(chart, airwayProcedure);
  // Beginning gave Oxygen with flow '2'. That is still Oxygen's usual value, so CPAP's '10' may
  // replace it.
  put(airway.do.SET_ACTION({id: 2, name: 'CPAP'}));
  expect(state().airway.flow).toBe('10');
  put(airway.do.SET_ACTION({id: 3, name: 'Suction'}));
  // Suction has no defaults. The '10' belonged to CPAP and is emptied instead of being left under
  // an action it was not meant for.
  expect(state().airway.flow).toBe('');
  put(airway.do.SET_FLOW('15'));
  put(airway.do.SET_ACTION({id: 1, name: 'Oxygen'}));
  // '15' is neither empty nor the usual value of the action before, so Oxygen's '2' does not
  // overwrite it.
  expect(state().airway.flow).toBe('15');
});

test('the usual action can be cleared', async () => {
  const chart = await charted();
  const {put, state} = chart.app;
  begin(chart, cardiacProcedure);
  // The default action is filled in only when the defaults themselves are set. Were it done on
  // every change of action, clearing would bring 'Defibrillation' straight back.
  put(cardiac.do.SET_ACTION(null));
  expect(state().cardiac.action).toBeNull();
});

test('another action brings its own defaults while the page is open; an entry that is opened again stays as it was stored', async () => {
  const chart = await charted();
  const {app, pcrId} = chart;
  const entry = () => app.state().cardiac;
  begin(chart, cardiacProcedure);
  const field = cardiacProcedure.grid.flat().find(({field}) => field === 'action');
  // Uses the field's own `change`, which may give several actions, and sends them as one batch.
  // The joules '50' of Defibrillation go, and the pacing default '60' comes in as `mA`.
  app.put(batch(field?.change?.({id: 2, name: 'External Pacing'} as never, entry(), app.state()) ?? []));
  expect(entry()).toMatchObject({action: {name: 'External Pacing'}, joules: '', mA: '60'});
  app.put(cardiac.do.SET_MA('75'));
  leaveProcedure(app, cardiacProcedure as never as Procedure);
  await saved();
  // The defaults are held only while the new entry's page is open; the stored row has null in
  // their place.
  expect((await storedPatient(pcrId)).cardiacStateList).toEqual([expect.objectContaining({mA: '75', cardiacDefaults: null})]);
  const [item] = app.state().timeline.items;
  app.put(timeline.do.SET_CARDIAC_PROCEDURE_ITEM({payload: item as never}) as Action);
  await saved();
  // With null for its defaults the opened entry has nothing to be filled from, so the crew's '75'
  // is not turned back into '60'.
  expect(entry()).toMatchObject({action: {name: 'External Pacing'}, mA: '75'});
});
