/*
 * Plays the same report open in two tabs, or changed by an import while the crew types, and checks
 * what ends up stored. The table feeds one test that writes shared entries, then the other tab's,
 * then this tab's, and compares the merged record. The remaining tests run `changeFromOutside`
 * with entries put before or during it, and check the pages or the stored report afterwards.
 */
import {expect, test} from 'vitest';
import {crewAtWork} from '../../../test/crew';
import {burns, RULE_OF_NINES, regionButton, setRuleOfNinesDegree, TBSA} from '../../additional/burns';
import {history, situation} from '../../assessment/ccHpi';
import {ccHpiCardiacArrest} from '../../assessment/ccHpiCardiacArrest';
import {diagnosis, Segment} from '../../assessment/diagnosis';
import {pediatricTraumaScore} from '../../assessment/initial/pediatricTraumaScore';
import {disposition} from '../../dispatch/disposition';
import {exposure} from '../../dispatch/exposure';
import {employer} from '../../patient/employer';
import {patientDemographics} from '../../patient/patientDemographics';
import {patientMedicalHistory} from '../../patient/patientMedicalHistory';
import type {PcrDocument} from '../../platform/pcrStore';
import type {Action} from '../../platform/slice';
import {crew, newCrewMember} from '../crew';
import {changeFromOutside} from './outside';
import {closeChart, createChart} from './pcrDocument';
import {stepsOf, valueAt, withValueAt} from './places';

const named = (id: number, name = `Option ${id}`) => ({id, name});
const [kg, lb, asthma, diabetes] = [named(1, 'kg'), named(2, 'lb'), named(3, 'Asthma'), named(4, 'Diabetes')];
/**
 * Only one impression can be PRIMARY: `first(5)` entered here takes the place of the other tab's
 * `first(3)`, while its `other(4)` stays beside it.
 */
const first = (id: number) => ({...named(id), segmentId: Segment.PRIMARY});
const other = (id: number) => ({...named(id), segmentId: Segment.OTHER});
/**
 * Members are told apart here by their user, because the numbers are given anew in the merge.
 * Known users 1, 2, mine 2, 4 and stored 1, 2, 3 leave users 2, 3, 4 under the numbers 1, 2, 3.
 */
const member = (id: number) => ({...newCrewMember(), userId: named(id)});
const arm = {key: 'AdultFArmL', locationId: 37, name: 'Left Arm', type: 'A', group: 'arms'} as const;
const head = {key: 'AdultFHead', locationId: 2, name: 'Head', type: 'A', group: 'head'} as const;

/**
 * `place` is a dotted path into the report, and an empty one means the whole report. `before` is
 * what both tabs start from, `mine` what is entered here after the other tab has stored, and
 * `stored` the part of the result that matters.
 */
type Case = [
  what: string,
  place: string,
  before: readonly Action[],
  /** What another tab stores there; null: it takes the record away. */
  theirs: object | null,
  mine: readonly Action[],
  stored: unknown,
];
const patient = patientDemographics.do;
/**
 * The rows pin down where a merge field by field would go wrong. Taking `weight` alone would store
 * 72 lb, so number and unit travel together. Adding only the new row to the emptied medical
 * history would keep diabetes and lose asthma, so the whole list entered here returns and
 * `noKnownHistory` turns false. A derived total has to be counted again after the merge: size 2
 * from here, airway 1 from the other tab and CNS -1 from here make 2, though the tabs had stored 3
 * and 1.
 */
const cases: readonly Case[] = [
  [
    'a weight keeps its own unit',
    'patient.patientDemographics',
    [patient.SET_WEIGHT('70'), patient.SET_WEIGHT_UNITS(kg)],
    {weight: '154', weightUnits: lb},
    [patient.SET_WEIGHT('72')],
    {weight: '72', weightUnits: kg},
  ],
  [
    'of a record that was emptied only what is typed since comes back',
    'patient.patientDemographics.employer',
    [employer.do.SET_PRIMARY_BUSINESS('Bakery'), employer.do.SET_ADDRESS1('12 Alder Street')],
    null,
    [employer.do.SET_ADDRESS1('14 Alder Street')],
    {primaryBusiness: '', address1: '14 Alder Street'},
  ],
  [
    'what a page shows before anything is entered is no answer',
    'ccHpiCardiacArrest',
    [],
    {...ccHpiCardiacArrest.initial, unkCpr: 1},
    [ccHpiCardiacArrest.do.SET_ETIOLOGY(asthma)],
    {unkCpr: 1, etiology: asthma},
  ],
  [
    'a condition takes back that there is none',
    'patient.patientMedicalHistory',
    [patientMedicalHistory.do.SET_SELECTED_MEDICAL_HISTORY([asthma])],
    {noKnownHistory: true, medicalHistory: []},
    [patientMedicalHistory.do.SET_SELECTED_MEDICAL_HISTORY([asthma, diabetes])],
    {noKnownHistory: false, medicalHistory: [asthma, diabetes]},
  ],
  [
    'one impression comes first',
    'diagnosis',
    [diagnosis.do.SET_IMPRESSIONS([first(1), other(2)])],
    {impressions: [other(2), first(3), other(4)]},
    [diagnosis.do.SET_IMPRESSIONS([other(2), first(5)])],
    {impressions: [other(2), first(5), other(4)]},
  ],
  [
    'a symptom is there or not',
    'diagnosis',
    [diagnosis.do.SET_SYMPTOMS([first(1)])],
    {symptoms: [first(1), other(2)]},
    [diagnosis.do.SET_SYMPTOMS_PNNVS([{...named(2), segmentId: Segment.NOT_PRESENT}])],
    {symptoms: [first(1)], symptomsPNNVs: [{id: 2}]},
  ],
  [
    'a score is the sum of its parts',
    'prNabc',
    [pediatricTraumaScore.do.SET_SIZE(named(2)), pediatricTraumaScore.do.SAVE_PTS_DATA()],
    {ptsAir: named(1), ptsTotal: 3},
    [pediatricTraumaScore.do.SET_CNS(named(-1)), pediatricTraumaScore.do.SAVE_PTS_DATA()],
    {ptsSize: {id: 2}, ptsAir: {id: 1}, ptsCns: {id: -1}, ptsTotal: 2},
  ],
  [
    'burns are of one method',
    'additionalAssessment.burns',
    [setRuleOfNinesDegree(burns.initial, arm, 2)],
    {isTBSA: TBSA, burnsExamData: [{...regionButton(head, 3), burnPercentage: '2'}]},
    [setRuleOfNinesDegree({...burns.initial, isTBSA: RULE_OF_NINES}, head, 2)],
    {isTBSA: RULE_OF_NINES, burnsExamData: [{locationId: head.locationId}], tbsaScore: 4.5},
  ],
  [
    'each person has one exposure',
    'exposure',
    [exposure.do.SET_EXPOSURE_TYPE({crewId: 1, exposureType: [named(1)]})],
    {exposureList: [{crewId: 1, exposureType: [named(2)]}, {crewId: 2}]},
    [exposure.do.SET_EXPOSURE_TYPE({crewId: 1, exposureType: [named(3)]})],
    {exposureList: [{crewId: 1, exposureType: [{id: 3}]}, {crewId: 2}]},
  ],
  [
    'a crew member who was added stays, under a number of their own',
    '',
    [crew.do.SET_CREW_LIST([member(1), member(2)])],
    {
      crew: [
        {crewId: 1, user: named(1)},
        {crewId: 2, user: named(2)},
        {crewId: 3, user: named(3)},
      ],
    },
    [crew.do.SET_CREW_LIST([member(2), member(4)])],
    {crew: [2, 3, 4].map((id, n) => ({crewId: n + 1, user: named(id)}))},
  ],
];
// The order of the three writes gives the merge its three versions: `before` becomes the known
// one, the other tab's write the stored one, and `mine` the one on the screen. Were `mine` put
// before the other tab writes, there would be no conflict to settle.
test.each(cases)('two tabs have changed one thing: %s', async (_, place, before, theirs, mine, expected) => {
  const {put, report, inAnotherTab} = await crewAtWork();
  const steps = place ? stepsOf(place) : [];
  before.forEach(put);
  // The other tab's fields are laid over what is there, so the fields it doesn't name keep their
  // `before` values. Undefined instead of a record takes the whole record away.
  await inAnotherTab(report => withValueAt(report, steps, theirs ? {...(valueAt(report, steps) as object), ...theirs} : undefined));
  mine.forEach(put);
  // `toMatchObject` ignores fields that the case doesn't name, but lists must have exactly the
  // expected length, so a row that is lost or doubled fails the test.
  expect(valueAt(await report(), steps)).toMatchObject(expected as object);
});

const [complaint, drugalc] = ['Chest pain', named(2, 'Yes')];
/**
 * Pure, as `changeFromOutside` demands. It replaces one field in each of two sections and spreads
 * the rest, so other entries in the same sections can survive it.
 */
const imported = (report: PcrDocument): PcrDocument => ({
  ...report,
  situation: {...(report.situation as object), complaint},
  history: {...(report.history as object), drugalc},
});

// The import finds its own values already stored and so changes nothing in the report, but the
// pages here still show the older ones. They have to be filled from what is stored, not just from
// what the import altered.
test('an import shows also what another tab had stored before', async () => {
  const {app, state, inAnotherTab} = await crewAtWork();
  await inAnotherTab(imported);
  await changeFromOutside(app, 'importRecord', imported);
  expect(state()).toMatchObject({situation: {complaint}, history: {drugalc}});
});

test.each([
  ['closed', closeChart],
  ['left for a new one', createChart],
])('what is typed during an import, and the import, stay in a chart that is %s at once', async (_, leave) => {
  const {app, put, report} = await crewAtWork();
  const done = changeFromOutside(app, 'importRecord', imported);
  // `changeFromOutside` has taken its state before this line. Letting one turn pass puts the
  // entries below into the middle of the import, not ahead of it.
  await undefined;
  put(disposition.do.SET_LOCATION('Demo General'));
  put(situation.do.SET_SECONDARY_COMPLAINT('Nausea'));
  put(history.do.SET_DRUGS_AND_ALCOHOL_INDICATORS([asthma]));
  await done;
  // Nothing is awaited between the end of the import and leaving, so the typed entries may still
  // be waiting for their save when the chart goes.
  leave(app);
  // Typed and imported fields share the sections `situation` and `history`, so storing either
  // side's section whole would lose the other's. `disposition` is typed only, and the import
  // doesn't touch it.
  const typed = {situation: {secondaryComplaint: 'Nausea', complaint}, history: {drugalcIndicators: [asthma], drugalc}};
  expect(await report()).toMatchObject({...typed, disposition: {destination: {name: 'Demo General'}}});
});

test('what is typed after an import was begun stays, also while an earlier save still waits', async () => {
  const {app, put, report} = await crewAtWork();
  put(history.do.SET_DRUGS_AND_ALCOHOL(drugalc));
  put(situation.do.SET_SECONDARY_COMPLAINT('Nausea'));
  const done = changeFromOutside(app, 'importRecord', imported);
  // The import sets this same field to "Chest pain". "Fever" is entered after it was begun and so
  // must win, while the complaint typed before it must not be lost with the waiting save.
  put(situation.do.SET_CHIEF_COMPLAINT('Fever'));
  await done;
  expect((await report())?.situation).toMatchObject({complaint: 'Fever', secondaryComplaint: 'Nausea'});
});
