/*
 * Checks the rules for medications that were given, are running or were withheld: which amounts
 * follow a choice, what survives a change of mind, and which rows are stored. Most tests dispatch
 * to a real store and read the state or the patient's storage back. `medicating` prepares an open
 * entry with one row and the service's usual doses, which differ by age group.
 */
import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import {patientDemographics} from '../patient/patientDemographics';
import {batch} from '../platform/slice';
import {options} from '../reference/options';
import type {PicklistOption} from '../reference/picklistOption';
import type {State} from '../state';
import {
  addMedicationAdministered,
  chooseMedication,
  type MedicationAdministeredRow,
  medicationProcedure,
} from './addMedicationAdministered';
import {defaults} from './defaults';
import {missingInRows, pnMedication} from './pnMedication';
import {beginProcedure} from './procedure';
import {titrate, titrateProcedure} from './titrate';

const set = addMedicationAdministered.do;
const [aspirin, fentanyl, saline] = [1, 2, 3].map(id => ({id, name: `medication ${id}`})) as [
  PicklistOption,
  PicklistOption,
  PicklistOption,
];
const [mg, mcg] = [
  {id: 1, name: 'mg'},
  {id: 2, name: 'mcg'},
];
/**
 * Mirrors how the service states defaults: all as text, under numbered fields. Here `field1` is
 * the dose and `field6` the id of its unit, so 50 mcg becomes '50' and '2'.
 */
const usual = (medication: PicklistOption, dose: string, unit: PicklistOption) => [
  {actionId: String(medication.id), fieldName: 'field1', defaultValue: dose},
  {actionId: String(medication.id), fieldName: 'field6', defaultValue: String(unit.id)},
];

/** At an entry with one medication, in a service that knows what adults and children usually get. */
async function medicating() {
  const store = await charting();
  const {dispatch, getState} = store;
  // The units must be known to the state, since the defaults give only their ids.
  dispatch(options.do.SET_DOSE_UNIT_OPTIONS([mg, mcg]));
  const ageGroup = (ageRangeId: number, ...rows: ReturnType<typeof usual>[]) => ({ageRangeId, defaultAction: null, defaults: rows.flat()});
  // Fentanyl has a different dose in each group, 50 and 25, so the result tells which group was
  // used. Aspirin is known to the first group only, and saline to none.
  const ageGroups = [ageGroup(1, usual(aspirin, '324', mg), usual(fentanyl, '50', mcg)), ageGroup(3, usual(fentanyl, '25', mcg))];
  dispatch(defaults.do.SET_PROCEDURE_DEFAULTS([{procedureId: 'Medication', ageGroups}]));
  const app = {put: dispatch, state: getState};
  beginProcedure(app, medicationProcedure as never);
  dispatch(set.ADD_MEDICATION_ADMINISTERED());
  const rows = () => getState().addMedicationAdministered.addMedicationAdministeredData;
  // Read anew at each call, because an action leaves a new state behind and a row kept from before
  // would show old values.
  const row = () => rows()[0] as MedicationAdministeredRow;
  const choose = (medication: PicklistOption) => {
    // Names the row that the lookup is for. It has to come first, as `chooseMedication` is given
    // only the medication.
    dispatch(set.SET_MEDICATION_ADMINISTERED(row()));
    chooseMedication(app, medication);
  };
  const given = () => [row().medication?.id, row().dose, row().doseUnit?.name];
  return {...store, rows, row, choose, given};
}

/**
 * Dose, unit and concentration of a row without amounts; the unit is undefined because its name is
 * read from null.
 */
const nothing = [null, undefined, null];
// Each case gives the medication before, the typed dose and concentration, the one chosen next,
// and the dose, unit and concentration expected then. The copy `{...fentanyl}` shows that the same
// medication is not recognised by object identity. In the last case '0.50' stays instead of
// aspirin's usual 324, and no unit is set, because mg belongs to the 324.
test.each<[what: string, before: PicklistOption | null, typed: [string, string] | null, chosen: PicklistOption, expected: unknown[]]>([
  ['it comes with its usual amounts', null, null, fentanyl, ['50', 'mcg', null]],
  ['another one brings its own', aspirin, null, fentanyl, ['50', 'mcg', null]],
  ['what was suggested for another one goes', fentanyl, null, saline, nothing],
  ['what was typed for another one gives way to its own', saline, ['4', '2'], fentanyl, ['50', 'mcg', null]],
  ['what was typed for another one goes', fentanyl, ['4', '2'], saline, nothing],
  ['what was typed stays with the same one', fentanyl, ['75', '2'], {...fentanyl}, ['75', 'mcg', '2']],
  [
    'what was typed before any was chosen is meant for it, without the unit of another dose',
    null,
    ['0.50', '2'],
    aspirin,
    ['0.50', undefined, '2'],
  ],
])('a medication is looked up: %s', async (_, before, typed, chosen, expected) => {
  const {dispatch, row, choose} = await medicating();
  if (before) choose(before);
  if (typed) {
    dispatch(set.SET_DOSE({dose: typed[0], medicationAdministered: row()}));
    dispatch(set.SET_CONCENTRATION({concentration: typed[1], medicationAdministered: row()}));
    // The lot number is given the same text as the concentration, so the last check can demand
    // that both are kept or dropped together. When dropped, the concentration is null but the lot
    // number is ''.
    dispatch(set.SET_LOT_NUMBER({lotNumber: typed[1], medicationAdministered: row()}));
  }
  choose(chosen);
  const {medication, dose, doseUnit, concentration, lotNumber} = row();
  expect([medication, dose, doseUnit?.name, concentration]).toEqual([chosen, ...expected]);
  expect(lotNumber).toBe(concentration ?? '');
});

test.each([
  ['goes with another one', fentanyl, aspirin, ''],
  ['goes with none', fentanyl, null, ''],
  ['stays with the same one', fentanyl, {...fentanyl}, '4'],
  ['stays with the first one that is chosen', null, fentanyl, '4'],
])('the new dose of a running medication %s', async (_, before, chosen, newDose) => {
  const {dispatch, getState} = await charting();
  // The rule under test is the `change` function of the medication input, so it is fetched from
  // the form's grid instead of being imported.
  const field = titrateProcedure.grid.flat().find(({field}) => (field as string) === 'medication');
  dispatch(titrate.do.SET_TITRATE_STATE({medication: before, newDose: '4', rate: mg}));
  // `change` returns actions and dispatches nothing itself; they are sent as one batch, as the
  // choice and its consequences belong together.
  dispatch(batch(field?.change?.(chosen as never, getState().titrate, getState()) ?? []));
  // The rate shares the fate of the dose: mg stays beside '4' and is null when the dose is
  // emptied.
  expect(getState().titrate).toMatchObject({medication: chosen, newDose, rate: newDose ? mg : null});
});

test("a child's usual dose", async () => {
  const {dispatch, choose, given} = await medicating();
  // Age and unit are both needed before the choice. Five years lead to the second group, so
  // fentanyl comes with 25 mcg and not with 50.
  dispatch(patientDemographics.do.SET_AGE('5'));
  dispatch(patientDemographics.do.SET_AGE_UNIT({id: 'y', name: 'Years'}));
  choose(fentanyl);
  expect(given()).toEqual([2, '25', 'mcg']);
});

test('each value reaches the row it was entered for; only rows that say something are stored', async () => {
  const {dispatch, rows, pcrId} = await medicating();
  const stored = async () => {
    // Saving takes place after the dispatch, so the storage is read only once it is through.
    // Without any stored entry the result is undefined.
    await saved();
    const {medicationAdministeredStateList: entries = []} = await storedPatient(pcrId);
    return (entries as State['addMedicationAdministered'][])[0]?.addMedicationAdministeredData;
  };
  dispatch(set.ADD_MEDICATION_ADMINISTERED());
  const [first, second] = rows() as [MedicationAdministeredRow, MedicationAdministeredRow];
  dispatch(set.SET_WASTED({wasted: true, medicationAdministered: second}));
  // Whether something was discarded is no medication yet: nobody has given anything.
  expect(await stored()).toBeUndefined();
  // The witness is what makes the second row worth storing; its `wasted` mark, which did not
  // suffice alone, is then stored along with it.
  dispatch(set.SET_WITNESS_1({witness1: 'Kim', medicationAdministered: second}));
  // The zero at the end must survive, so the dose is compared as text.
  dispatch(set.SET_DOSE({dose: '1.250', medicationAdministered: first}));
  expect(await stored()).toMatchObject([
    {key: first.key, dose: '1.250', witness1: ''},
    {key: second.key, wasted: true, witness1: 'Kim', dose: null},
  ]);
  // `first` is the row as it was before its dose was set, yet it must still lead to the right row.
  dispatch(set.DELETE_MEDICATION_ADMINISTERED({medicationAdministered: first}));
  // A late value for a deleted row must neither bring it back nor land in the row that took its
  // place.
  dispatch(set.SET_DOSE({dose: '9', medicationAdministered: first}));
  expect(await stored()).toMatchObject([{key: second.key, dose: null}]);
});

test('a withheld medication needs its name and a reason, which brings its code', async () => {
  const {dispatch, getState} = await charting();
  const entry = () => getState().patientVitals_pertNegMeds;
  const {SET_CODE, SET_MEDID, ADD_PN_MEDICATION} = pnMedication.do;
  // One row for each letter, three in all.
  for (const _ of 'abc') dispatch(ADD_PN_MEDICATION());
  // The first row is left empty on purpose, and the other two get the same medication, so the code
  // must find its row by something else.
  const [, second, third] = entry().pertNegMeds;
  if (!second || !third) throw new Error('no rows');
  for (const row of [second, third]) dispatch(SET_MEDID({medId: aspirin, pnMedication: row}));
  dispatch(SET_CODE({value: {id: 8801019, name: 'Refused', element: 'eMedications.03'}, pnMedication: third}));
  // The id of the chosen reason becomes the row's `code`, and its `element` is taken over too.
  expect(entry().pertNegMeds[2]).toMatchObject({medId: aspirin, code: 8801019, element: 'eMedications.03'});
  // The first row lacks a medication, the second has one but no value, and the third has both. The
  // two messages name these gaps.
  expect(missingInRows(entry())).toEqual(['Medication is required', 'Value is required']);
});
