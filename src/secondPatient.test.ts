/*
 * Fills a chart with sample data, moves on to another chart or patient, and compares what the
 * sections then show with a snapshot taken while they were blank. The marker TYPED is looked for
 * in the stored chart or the report as well: it has to be there after the filling, or its absence
 * at the end would prove nothing. The test in the middle fills nothing in: it asks the sections
 * where they write, and holds the answer against ofPatient and a fixed list.
 */
import {afterAll, beforeAll, expect, test, vi} from 'vitest';
import {charting, crewAtWork, SERVICE, saved, signedIn, stored} from '../test/crew';
import {sampleOf, TYPED} from '../test/sample';
import {ofPatient} from './patient/ofPatient';
import {patientInformation} from './patient/patientInformation';
import {signOut} from './platform/frame/signIn';
import type {PcrDocument} from './platform/pcrStore';
import type {App} from './platform/store';
import {user} from './platform/user';
import {closeChart, createChart} from './report/engine/pcrDocument';
import {stepsOf, valueAt} from './report/engine/places';
import {type Section, setterOf} from './report/engine/section';
import {reportSections} from './reportSections';
import type {State} from './state';

/** Sections that hold something from one patient to the next, each with its reason. */
const STAYS: Readonly<Record<string, string>> = {
  procedure: 'lists of the service',
  defaults: 'lists of the service',
  quickActions: 'lists of the service',
  cardiacArrest: 'counts from the start of the application on',
  zip: 'a look-up that no page shows',
  ekgImport: 'lists to choose from',
  nelvSupportTicket: 'is emptied when the next ticket is begun',
  billing: 'the menu is entered at its start',
  initialAssessment: 'the menu is entered at its start',
};

/** Fields that nobody enters. */
const TECHNICAL = ['enableLocationSearch', 'areMedicationsOptionsLoading'];
/** Fills in every field of these sections. */
async function describe({put}: App, sections = reportSections) {
  // The setters of a slice serve as the list of its fields, so a field that gains a setter is
  // filled without a change here. The sample is made to fit the field's initial value. If no
  // setter is found, the test fails with the field's name instead of passing it over.
  for (const {slice} of Object.values(sections))
    for (const field of Object.keys(slice.setters).filter(field => !TECHNICAL.includes(field)))
      put(setterOf(slice, field)?.(sampleOf(valueAt(slice.initial, stepsOf(field))) as never) ?? expect.fail(field));
  await saved();
}
/** What the pages of these sections show, but for the keys of new entries. */
const shown = (state: State, keys: readonly string[]) =>
  Object.fromEntries(keys.map(key => [key, JSON.parse(JSON.stringify(state[key as keyof State]).replaceAll(/"\d{8}"/g, '"key"'))]));
/**
 * A section is compared unless STAYS gives a reason against it, so one that is added to
 * reportSections is covered from the start.
 */
const OF_REPORT = [...Object.keys(reportSections).filter(key => !STAYS[key]), 'timeline', 'rules', 'options'];

// A new assessment tells when it began.
beforeAll(() => void vi.useFakeTimers({toFake: ['Date']}));
afterAll(() => void vi.useRealTimers());

// The function in each case runs between the filling of one chart and the creation of the next. It
// is awaited, so it may be asynchronous.
test.each<[string, (app: App) => unknown]>([
  ['a chart created at once', () => {}],
  ['a chart created after Close', closeChart],
  [
    'the chart of another medic',
    async app => {
      await signOut(app);
      app.put(user.do.SET_USER_ID('1002'));
      app.put(user.do.SET_SERVICE({serviceId: SERVICE, serviceName: 'Demo County EMS'}));
    },
  ],
])('%s holds nothing of the patient before', async (_, leave) => {
  const {dispatch: put, getState: state} = await charting();
  const app = {put, state};
  const blank = shown(state(), OF_REPORT);
  await describe(app);
  expect(JSON.stringify(await stored(state().home.pcrId))).toContain(TYPED);
  await leave(app);
  createChart(app);
  await saved();
  expect(shown(state(), OF_REPORT)).toEqual(blank);
  // The id is read from the state once more, so this looks at the chart that is current after
  // createChart.
  expect(JSON.stringify(await stored(state().home.pcrId))).not.toContain(TYPED);
});

/** They stand among the patient's records and tell of the call. */
const OF_CALL = ['tripInformation', 'pickupAddress', 'patientInformation', 'narrative', 'times'];
test('what stands within `patient` or `billing` goes with the patient, or is named here', () => {
  const isWithin = ([key, {slice, store}]: [string, Section]) => {
    // The section stores its initial state into an empty document, so a `patient` or `billing` in
    // the result can only come from the section itself.
    const {patient, billing} = store({} as PcrDocument, {[key]: slice.initial} as never, key);
    return Boolean(patient ?? billing) && !(key in ofPatient);
  };
  const left = Object.entries(reportSections).filter(isWithin);
  // The order counts too: the names must come in the order of reportSections.
  expect(left.map(([key]) => key)).toEqual(OF_CALL);
});
test('a patient who is replaced leaves nothing on the pages about patients, nor in the report', async () => {
  const {app, put, state, report} = await crewAtWork(signedIn());
  const keys = Object.keys(ofPatient);
  const blank = shown(state(), keys);
  await describe(app, ofPatient);
  expect(JSON.stringify(await report())).toContain(TYPED);
  put(patientInformation.do.REPLACE_PATIENT());
  await saved();
  expect(shown(state(), keys)).toEqual(blank);
  expect(JSON.stringify(await report())).not.toContain(TYPED);
});
