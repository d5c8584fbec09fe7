import {expect, test, vi} from 'vitest';
import {crewAtWork} from '../../../test/crew';
import {rule} from '../../../test/rules';
import {BURN_REGIONS, type BurnRegion, changedMethod, type Degree, RULE_OF_NINES, setRuleOfNinesDegree} from '../../additional/burns';
import {history, situation} from '../../assessment/ccHpi';
import {disposition} from '../../dispatch/disposition';
import {patientAllergies} from '../../patient/patientAllergies';
import {ServiceDatabase} from '../../platform/database';
import type {PcrDocument} from '../../platform/pcrStore';
import {batch} from '../../platform/slice';
import {indexRulesByAction} from '../../reference/optionLoaders';
import {options} from '../../reference/options';
import {changeFromOutside} from './outside';
import {stepsOf, withValueAt} from './places';

const alcohol = {id: 2, name: 'Yes'};
const seen = {id: 3, name: 'Screened'};

test('two tabs fill in one address, and what an import left out or sent in another shape counts as missing', async () => {
  const {put, state, report, inAnotherTab, reopen} = await crewAtWork();
  const {SET_LOCATION, SET_ZIP, SET_RECEIVING_RN} = disposition.do;
  const at = (report: PcrDocument, destination: object) => ({...report, disposition: {...(report.disposition as object), destination}});
  put(SET_LOCATION('Demo General'));
  await inAnotherTab(report => at(report, {...(report.disposition as {destination: object}).destination, address: '12 Alder Street'}));
  put(SET_ZIP('49503'));
  put(SET_RECEIVING_RN('Jo'));
  const destination = {name: 'Demo General', address: '12 Alder Street', zip: '49503'};
  expect((await report())?.disposition).toMatchObject({receivingNurse: 'Jo', destination});
  await inAnotherTab(report => ({
    ...at(report, {name: 'Clinic', zip: null, address: {street: 'Alder'}}),
    history: {drugalcIndicators: 'None'},
  }));
  await reopen();
  expect(state().disposition.destination).toEqual({...disposition.initial.destination, name: 'Clinic'});
  expect(state().history.drugalcIndicators).toEqual([]);
});

const imported = (report: PcrDocument): PcrDocument => ({
  ...report,
  history: {...(report.history as object), drugalc: alcohol},
  situation: {...(report.situation as object), complaint: 'Chest pain'},
});

test('a change from outside is stored, shown and checked, and what is typed meanwhile is kept', async () => {
  const {app, put, state, pcrId, report, reopen} = await crewAtWork();
  const script = 'return data => data.history.drugalc ? [{errorMessage: "Drinks"}] : []';
  const applicationRules = [rule('drinks', script, {}, history.do.SET_DRUGS_AND_ALCOHOL.type)];
  put(options.do.SET_APPLICATION_RULES({applicationRules}));
  put(options.do.SET_INDEXED_APPLICATION_RULES({indexedApplicationRules: indexRulesByAction(applicationRules)}));
  put(disposition.do.SET_LOCATION('Demo General'));
  const done = changeFromOutside(app, 'importRecord', imported);
  await undefined;
  put(history.do.SET_DRUGS_AND_ALCOHOL_INDICATORS([seen]));
  expect(await done).toBe(true);
  const shown = {history: {drugalc: alcohol, drugalcIndicators: [seen]}, situation: {complaint: 'Chest pain'}};
  expect(state()).toMatchObject({...shown, home: {pcrId, pcr: {situation: {complaint: 'Chest pain'}}}});
  expect(await report()).toMatchObject(shown);
  await vi.waitFor(() => expect(state().rules.xsdErrors).toMatchObject([{id: 'drinks'}]));
  put(history.do.SET_DRUGS_AND_ALCOHOL(null));
  expect(await report()).toMatchObject({...shown, history: {drugalc: null, drugalcIndicators: [seen]}});
  await reopen();
  expect(state()).toMatchObject({...shown, history: {drugalc: null, drugalcIndicators: [seen]}});
});

test('a change from outside that fails is told and never made up for', async () => {
  const {app, put, state, report} = await crewAtWork();
  const before = await report();
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  expect(await changeFromOutside(app, 'importRecord', imported)).toBe(false);
  full.mockRestore();
  log.mockRestore();
  expect(state().alert.message).toMatch(/stays as it was/);
  put(situation.do.SET_CHIEF_COMPLAINT('Fever'));
  expect(await report()).toMatchObject({history: before?.history, situation: {complaint: 'Fever'}});
});

test('two tabs add to one list, and each keeps what it has added, changed and removed', async () => {
  const {put, report, inAnotherTab} = await crewAtWork();
  const [penicillin, latex, sulfa, typed] = [
    {id: 1, name: 'Penicillin'},
    {id: 2, name: 'Latex'},
    {id: 3, name: 'Sulfa'},
    {id: 0, name: 'Bee venom'},
  ];
  const listed = (report?: PcrDocument) =>
    (report?.patient as {patientAllergies: {allergies: object[]}} | undefined)?.patientAllergies.allergies;
  const change = (change: (allergies: object[]) => object[]) =>
    inAnotherTab(report => withValueAt(report, stepsOf('patient.patientAllergies.allergies'), change(listed(report) ?? [])));
  put(patientAllergies.do.SAVE_ALLERGIES([penicillin, latex]));
  await change(allergies => [...allergies.slice(1), sulfa]);
  put(patientAllergies.do.SAVE_ALLERGIES([penicillin, latex, typed]));
  expect(listed(await report())).toMatchObject([latex, sulfa, typed]);
  put(patientAllergies.do.SAVE_ALLERGIES([typed]));
  expect(listed(await report())).toMatchObject([sulfa, typed]);
});

test('burns of two tabs count in one total', async () => {
  const {put, state, report, inAnotherTab} = await crewAtWork();
  const region = (key: string) => BURN_REGIONS.find(region => region.key === key) as BurnRegion;
  const burn = (key: string, degree: Degree) => put(setRuleOfNinesDegree(state().burns, region(key), degree));
  put(batch(changedMethod(RULE_OF_NINES)));
  await report();
  burn('AdultFHead', 2);
  const ofOtherTab = (await report())?.additionalAssessment;
  burn('AdultFHead', 0);
  await report();
  await inAnotherTab(report => ({...report, additionalAssessment: ofOtherTab}));
  burn('AdultBLegL', 3);
  const burned = {tbsaScore: 13.5, burnsExamData: [{burnType: 2}, {burnType: 3}], burnsColorData: {AdultFHead: 2, AdultBLegL: 3}};
  expect((await report())?.additionalAssessment).toMatchObject({burns: burned});
});
