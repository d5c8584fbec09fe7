/*
 * Plays a crew's work on the billing pages: entries are typed, added and removed, and the tests
 * then look at the offered options, the alert and the billing part of the report. `crewAtBilling`
 * extends the common crew with drivers for the forms of relatives, policies and payment, which
 * share one state. Steps within a test build on each other, so their order matters: relatives come
 * before the policies that insure them, and policies before the payer chosen from them.
 */
import {expect, test} from 'vitest';
import {crewAtWork} from '../../../test/crew';
import {fillingIn} from '../../../test/form';
import type {CardEntry} from '../../controls/rows/cardList';
import {group} from '../../controls/rows/formField';
import {tripInformation} from '../../dispatch/tripInformation';
import {formatFullDate} from '../../platform/dateTime';
import type {PcrDocument} from '../../platform/pcrStore';
import {options} from '../../reference/options';
import {closeChart, createChart} from '../../report/engine/pcrDocument';
import {type Adding, addEntry, addTyped, clearEntry, isBlank, removeEntry} from '../adding';
import {carrierMissing, policies} from './insuranceInformation';
import {paymentGroups} from './paymentInformation';
import {nobodyEntered, relatives} from './relationshipsAndGuarantors';

const years = {id: 'y', name: 'Years'};
const spouse = {id: 1, name: 'Spouse'};

/** A crew on the pages of billing. */
async function crewAtBilling() {
  const crew = await crewAtWork();
  const {app, put, state, report} = crew;
  // The age units must be in the state before a date of birth is typed, since a relative's age
  // takes its unit from them.
  put(options.do.SET_GUARANTORS_AGE_OPTIONS([years]));
  const formOf = <E extends CardEntry>({form, fields}: Adding<E>) =>
    fillingIn({dispatch: put, getState: state}, [group({form, rows: fields})]);
  /** Fills in the form and presses Save. */
  const add = <E extends CardEntry>(adding: Adding<E>, values: object) => {
    // Types just the given fields, so whatever a refused entry left on the form is still there for
    // the next call.
    for (const [testId, value] of Object.entries(values)) formOf(adding).type(testId, value);
    addEntry(app, adding);
  };
  // The place counts in the list as it stands now, so it shifts after an earlier removal.
  const remove = <E extends CardEntry>(adding: Adding<E>, place: number) =>
    removeEntry(app, adding, adding.list(state())[place] ?? expect.fail('no such entry'));
  const insured = () => state().options.insuranceInformationOptions.insuredOptions;
  const payers = () => state().options.paymentInformationOptions.priorAuthorizationPayerOptions;
  const names = (list: typeof insured) => list().map(({name}) => name);
  const billing = async () => ((await report()) as PcrDocument & {readonly billing: Record<string, object>}).billing;
  return {
    ...crew,
    add,
    remove,
    insured,
    payers,
    names,
    billing,
    relative: formOf(relatives),
    policy: formOf(policies),
    payment: fillingIn({dispatch: put, getState: state}, paymentGroups),
  };
}

test('who is entered can be insured, what insures them can pay, and both are gone with their entries', async () => {
  const {add, remove, insured, payers, names, policy, payment, billing, reopen, state} = await crewAtBilling();
  expect(names(insured)).toEqual(['Patient']);
  add(relatives, {FirstName: 'Ann', LastName: 'Lee', Relationship: spouse});
  add(relatives, {LastName: 'Lee'});
  add(relatives, {});
  // The entry with neither name nor relationship is in the list but isn't offered. ' Lee' keeps
  // the space that would part it from a first name.
  expect(names(insured)).toEqual(['Patient', 'Ann Lee (Spouse)', ' Lee']);
  const [ann] = relatives.list(state());
  // The option's id is the entry's key turned into a number, while payers below keep the key as a
  // string.
  const insuredAnn = {id: Number(ann?.key), ptid: null, name: 'Ann Lee (Spouse)'};
  expect(insured()[1]).toEqual(insuredAnn);

  add(policies, {InsuranceCarrier: 'A', Insured: insuredAnn});
  add(policies, {InsuranceCarrier: 'B'});
  // Left on the form without saving: the removal of Ann further down has to clear this choice.
  policy.type('Insured', insuredAnn);
  payment.type('PriorAuthorizationPayer', payers()[1]);
  const {key} = policies.list(state())[1] ?? expect.fail();
  expect(payers()).toEqual([
    {id: expect.stringMatching(/^\d{8}$/), name: 'A'},
    {id: key, name: 'B'},
  ]);
  await reopen();
  // The stored entries alone must bring both lists back, so filling the sections has to set off
  // the watchers too.
  expect([names(insured), names(payers)]).toEqual([
    ['Patient', 'Ann Lee (Spouse)', ' Lee'],
    ['A', 'B'],
  ]);
  expect(await billing()).toMatchObject({
    insuranceInformation: {insuranceInformationData: {insured: insuredAnn}},
    paymentInformation: {priorAuthorizationPayer: {id: key}},
  });

  remove(relatives, 0);
  remove(policies, 1);
  // Without Ann the insured on the form is cleared, but policy A keeps the copy it was saved with.
  // Policy B takes the chosen payer with it, and its key stays behind as the one removed last.
  expect(await billing()).toMatchObject({
    insuranceInformation: {
      insuranceInformationList: [{insuranceCarrier: 'A', insured: insuredAnn}],
      insuranceInformationData: {insured: null},
      selectedInsuranceKey: key,
    },
    relationshipsAndGuarantors: {relationshipsAndGuarantorsList: [{lastName: 'Lee'}, {lastName: ''}]},
    paymentInformation: {priorAuthorizationPayer: null},
  });
  expect([names(insured), names(payers)]).toEqual([['Patient', ' Lee'], ['A']]);
  // Who came with a record but isn't known to the server can go as well.
  expect([{ptid: 70002}, {ptid: null}, {}].map(person => relatives.stays?.(person as never))).toEqual([true, false, false]);
});

test('a policy needs a carrier, and on its form texts without faults', async () => {
  const {app, state, add, policy, billing} = await crewAtBilling();
  const said = () => state().alert.message;
  // Spaces don't count as a carrier. The refused entry stays on the form, which is why policy '7'
  // turns up in the one added later.
  add(policies, {InsuranceCarrier: '  ', Policy: '7'});
  expect(said()).toBe('Insurance Carrier Required');
  policy.type('InsuranceCarrier', 'Harbor Mutual');
  add(policies, {GroupNumber: 'PA–4471'});
  // The carrier is there by now, so it is a text's fault that keeps the entry out, and the form
  // keeps what was typed.
  expect([policies.list(state()), isBlank(policies, state())]).toEqual([[], false]);
  // With `carrierMissing` as the check the same entry is taken, faulty text included, and the form
  // is emptied.
  addEntry(app, policies, carrierMissing);
  expect(policies.list(state())).toMatchObject([{insuranceCarrier: 'Harbor Mutual', groupNumber: 'PA–4471', policy: '7'}]);
  expect(isBlank(policies, state())).toBe(true);
  policy.type('Policy', '8');
  await billing();
  clearEntry(app, policies);
  // The report held '8' before; clearing the form has to reach it as well.
  expect(await billing()).toMatchObject({insuranceInformation: {insuranceInformationData: {policy: ''}}});
});

test('the Save of a page adds what is typed once, and never nobody', async () => {
  const {app, state, relative, policy, billing} = await crewAtBilling();
  const saveRelative = () => addTyped(app, relatives, nobodyEntered);
  const savePolicy = () => addTyped(app, policies, carrierMissing);
  // Both forms are blank here, so nothing may be added and the crew is told why.
  expect([saveRelative(), state().alert.message, savePolicy(), state().alert.message]).toEqual([
    ...[false, 'Nobody is entered yet'],
    ...[false, 'Insurance Carrier Required'],
  ]);
  relative.type('LastName', 'Lee');
  policy.type('InsuranceCarrier', 'Harbor Mutual');
  // The second call finds the form emptied by the first and still answers true. The lists below
  // must hold one entry, as `toMatchObject` compares the length of arrays.
  expect([saveRelative(), saveRelative(), savePolicy(), savePolicy()]).toEqual([true, true, true, true]);
  expect(await billing()).toMatchObject({
    insuranceInformation: {insuranceInformationList: [{insuranceCarrier: 'Harbor Mutual'}]},
    relationshipsAndGuarantors: {relationshipsAndGuarantorsList: [{lastName: 'Lee'}]},
  });
});

test('a relative is as old as the date of birth says, and may be unknown', async () => {
  const {state, relative} = await crewAtBilling();
  const entered = () => relatives.form.record(state());
  const age = () => [entered().age, entered().ageUnit];
  // 1 January has been reached on whatever day the test runs, so a birth four calendar years back
  // gives 4.
  relative.type('DOB', formatFullDate(new Date(new Date().getFullYear() - 4, 0, 1)));
  expect(age()).toEqual(['4', years]);
  // Neither half a date nor one in the future yields an age, so the 4 from before stays; an
  // emptied date clears age and unit.
  relative.type('DOB', '03/1');
  relative.type('DOB', '01/01/2999');
  expect(age()).toEqual(['4', years]);
  relative.type('DOB', null);
  expect(age()).toEqual([null, null]);

  for (const [testId, value] of Object.entries({FirstName: 'Ann', LastName: 'Lee', Suffix: {id: 1, name: 'Jr.'}}))
    relative.type(testId, value);
  relative.type('UnknownName', true);
  // Ticking the box wipes the typed names and suffix; unticking it empties the last name and
  // doesn't bring 'Lee' back.
  expect(entered()).toMatchObject({firstName: '', middleInitial: '', lastName: 'Unknown', suffix: null, unknownName: true});
  relative.type('UnknownName', false);
  expect(entered()).toMatchObject({lastName: '', unknownName: false});
});

test('the staffing level of the open chart decides which condition codes are offered', async () => {
  const {app, put, state, rewrite, reopen} = await crewAtWork();
  const offered = () => state().options.cmsInformationOptions.filteredCmsConditionCodeOptions.map(({id}) => id);
  // The ids are the places in this list. 'Not Known yet' merely begins like a generic code, and so
  // must drop out for a basic crew.
  const codes = ['Not Known', 'BLS - Back pain', 'ALS - Chest pain', 'Not Known yet'];
  put(options.do.SET_CMS_CONDITION_CODE_OPTIONS(codes.map((name, id) => ({id, name}))));
  expect(offered()).toEqual([0, 1, 2, 3]);
  put(tripInformation.do.SET_STAFFING_LEVEL({id: 5, name: 'BLS - Basic/EMT'}));
  expect(offered()).toEqual([0, 1]);
  // A new chart has no staffing level, which lifts the limit; reopening brings the level back and
  // with it the short list.
  closeChart(app);
  createChart(app);
  expect(offered()).toEqual([0, 1, 2, 3]);
  await reopen();
  expect(offered()).toEqual([0, 1]);
  // A stored report without its patient part must open too, and then leaves the codes unfiltered.
  await rewrite(({patient: _, ...report}) => report as PcrDocument);
  await reopen();
  expect(offered()).toEqual([0, 1, 2, 3]);
});
