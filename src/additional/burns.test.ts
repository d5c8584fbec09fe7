/*
 * Enters burns through the same action builders as the app and checks the state as well as the
 * stored record. The tests cover both methods of entry, the totals that follow from the entries,
 * and the method that remains after burns are deleted.
 */
import {expect, test} from 'vitest';
import {charting, saved, stored} from '../../test/crew';
import {EXAMS} from './bodyAssessment';
import {
  BURN_REGIONS,
  burns,
  burnTotals,
  changedMethod,
  clearedBurns,
  type Degree,
  RULE_OF_NINES,
  RULE_OF_NINES_PERCENTAGES,
  regionButton,
  setRuleOfNinesDegree,
  setTbsaDegreePercentage,
  shareLeft,
  TBSA,
} from './burns';
import {clearExam, type Exam, examOf} from './exams';

const regionOf = (key: string) => BURN_REGIONS.find(region => region.key === key) as (typeof BURN_REGIONS)[number];
async function burned() {
  const {dispatch: put, getState, pcrId} = await charting();
  // Read anew for each action: the builders derive the next entries from the burns they are given,
  // so an old snapshot would drop earlier entries.
  const state = () => getState().burns;
  return {
    put,
    state,
    app: {put, state: getState},
    burn: (key: string, degree: Degree) => put(setRuleOfNinesDegree(state(), regionOf(key), degree)),
    share: (key: string, degree: Degree, share: number) =>
      put(setTbsaDegreePercentage(state(), regionButton(regionOf(key), degree), share)),
    record: async () => {
      // Saving is asynchronous; without this wait the record could be read before the last change
      // is in it.
      await saved();
      return ((await stored(pcrId))?.additionalAssessment as {burns?: object} | undefined)?.burns;
    },
  };
}

test('each side of a region is burned by one degree; the first degree is no part of the score', async () => {
  const {burn, state, record} = await burned();
  burn('AdultFHead', 2);
  burn('AdultBHead', 1);
  burn('AdultBLegL', 1);
  burn('AdultBLegL', 3);
  burn('AdultFGenitalia', 2);
  const totals = {
    headAnterior: 4.5,
    headPosterior: 4.5,
    legsPosterior: 9,
    trunkAnterior: 1,
    firstDegree: 4.5,
    secondDegree: 5.5,
    thirdDegree: 9,
    tbsaScore: 14.5,
  };
  // The third degree replaced the first on the leg, so its surface counts once, as 9. The score is
  // 5.5 + 9 = 14.5; the 4.5 of first degree on the back of the head stays out.
  expect(await record()).toMatchObject({...totals, burnsColorData: {AdultFHead: 2, AdultBHead: 1, AdultBLegL: 3, AdultFLegL: 0}});
  const head = {burnPercentage: '4.5', burnType: 2, label: '2nd Degree', locationId: 2, locationName: 'Head', type: 'A', unitLabel: '%'};
  expect(state().burnsExamData[0]).toEqual(head);
  for (const {key} of BURN_REGIONS) burn(key, 0);
  // The method stays although no burn is left. It differs from the initial one, but emptiness is
  // judged without it, so nothing is stored.
  expect(state()).toEqual({...burns.initial, isTBSA: RULE_OF_NINES});
  expect(await record()).toBeUndefined();
});

test.each([
  ['each by itself', [EXAMS.BURNS_RULE_OF_NINES]],
  ['all exams of the report together', [EXAMS.BURNS_RULE_OF_NINES, EXAMS.BURNS_TBSA, EXAMS.OBSTETRICS]],
  ['with the last assessment', []],
])('a burn after others were deleted %s is stored by the method it is entered by', async (_, deleted) => {
  const {put, app, state, burn, share, record} = await burned();
  for (const action of changedMethod(RULE_OF_NINES)) put(action);
  burn('AdultFHead', 2);
  // Clearing the exam of the method not in use does nothing, so the rule of nines outlasts the
  // deletion of all exams.
  for (const key of deleted) clearExam(app, examOf(key) as Exam);
  // A full reset falls back to TBSA, so the next entry has to set the method itself.
  if (!deleted.length) put(burns.do.RESET_BURNS());
  else expect(state()).toEqual({...burns.initial, isTBSA: RULE_OF_NINES});
  burn('AdultFLegL', 3);
  // Only the leg's 9 counts; with the deleted head it would be 13.5.
  expect(await record()).toMatchObject({isTBSA: RULE_OF_NINES, tbsaScore: 9});
  for (const action of clearedBurns(RULE_OF_NINES)) put(action);
  share('AdultFLegL', 2, 4);
  expect(await record()).toMatchObject({isTBSA: TBSA, tbsaScore: 4});
});

test('the regions make up the whole body', () => {
  const all = BURN_REGIONS.map(region => ({
    ...regionButton(region, 3),
    burnPercentage: String(RULE_OF_NINES_PERCENTAGES[region.locationId]),
  }));
  // Six sides of 4.5, eight of 9 and one of 1 make 27 + 72 + 1 = 100. The third degree is used
  // because the first would not count.
  expect(burnTotals(all).tbsaScore).toBe(100);
});

test('the degrees of a region share its surface', async () => {
  const {share, state, record} = await burned();
  const arm = (degree: Degree) => shareLeft(state(), regionButton(regionOf('AdultFArmL'), degree));
  share('AdultFArmL', 1, 2);
  share('AdultFArmL', 2, 2.5);
  share('AdultBArmL', 3, 1);
  // Of the front's 4.5, the first degree may take 4.5 - 2.5 = 2 and the second 4.5 - 2 = 2.5. The
  // burn on the back of the arm takes nothing from it.
  expect([arm(1), arm(2), arm(3)]).toEqual([2, 2.5, 0]);
  expect(await record()).toMatchObject({armsAnterior: 4.5, armsPosterior: 1, tbsaScore: 3.5, isTBSA: 1});
  share('AdultFArmL', 2, 0);
  // A share of 0 removed the second degree, which frees its 2.5 again.
  expect(arm(3)).toBe(2.5);
  expect(state().burnsExamData.map(({burnPercentage}) => burnPercentage)).toEqual(['2', '1']);
});
