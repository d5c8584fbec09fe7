/*
 * Runs the import of a service's documents and checks what reaches the store: option lists, crew
 * lists, configuration and rules. Many cases get a store from serviceWith and look at its state at
 * once; others dispatch ON_CLIENT_DATA_IMPORT_SUCCESS themselves, to change something before or
 * during the reading. Loading is asynchronous, so these wait for a sign in the state before they
 * compare. A failure shows either in pcr.exception or in the console, so a spy or a subscription
 * has to be in place before the import starts.
 */
import {expect, test, vi} from 'vitest';
import {charting, SERVICE, signedIn} from '../../test/crew';
import {until} from '../../test/server';
import {deliver, demo, loaded, serviceWith} from '../../test/service';
import {chooseService} from '../platform/frame/signIn';
import {getByPath} from '../platform/paths';
import {user} from '../platform/user';
import {crew, newCrewMember, shiftCanBeSetUp} from '../report/crew';
import {home} from '../report/engine/home';
import {ClientDataService} from './clientDataService';
import {configurations} from './configurations';
import {clientData} from './importState';
import {optionLists} from './optionLists';
import {options} from './options';

type Store = ReturnType<typeof signedIn>;
/**
 * Takes pcr.exception at each notice from the store after this call, so the array may hold nulls
 * and repeats and lacks what was reported earlier. Look for one entry in it rather than compare
 * the whole.
 */
function failuresOf({getState, subscribe}: Store) {
  const seen: unknown[] = [];
  subscribe(() => void seen.push(getState().pcr.exception));
  return seen;
}
const rows = (...ids: (number | string)[]) => ids.map(id => ({id, name: `Row ${id}`}));

test('every list that a service delivers is offered', async () => {
  const {getState} = await serviceWith(demo);
  const state = getState();
  // A loader whose document is missing puts an exception here, unless ONLY_LOGGED names it, so
  // null also shows that the demo service lacks no other document.
  expect(state.pcr.exception).toBeNull();
  // Rows that are plain strings, or whose second item is empty, are passed over. What remains are
  // pairs of group and list, which getByPath takes as paths into the options.
  const delivered = Object.entries(optionLists).flatMap(([group, lists]) =>
    Object.entries(lists).flatMap(([list, row]) => (typeof row !== 'string' && row[1] ? [[group, list] as const] : [])),
  );
  const without = delivered.filter(path => !(getByPath(state.options, path) as []).length);
  // The patient information asks for its medications when it opens.
  expect(without).toEqual([['patientMedicationsOptions', 'medicationsOptions']]);
  expect(state.options.tripInformationOptions.dispositionOptions).toEqual(demo.tb_proutcome);
  // One document feeds all three groups, each under a field name of its own.
  for (const list of [
    state.options.patientMedicationsOptions.doseUnitsOptions,
    state.options.addMedicationAdministeredOptions.doseUnitOptions,
    state.options.titrateOptions.rateOptions,
  ])
    expect(list).toEqual(demo.tb_nhtsa_doseunit);
  expect(state.crew).toMatchObject({vehicleOptions: demo.units, roleOptions: demo.tb_nhtsa_crewrole, baseOptions: demo.bases});
  // loadReferenceData clears the loading flag in its finally block, after the batch with the lists
  // has been put.
  expect(state.configurations).toMatchObject({serviceConfig: demo['config-services']?.[0], isServiceConfigLoading: false});
  // The key is read from the raw rule, while the index is built after asShown. The two agree as
  // long as the first demo rule needs no rewriting; a setter that starts with patientImmunization/
  // would be filed under another key.
  const setter = (demo.validation_application as {dataPoints: {reduxAction: string}[]}[])[0]?.dataPoints[0]?.reduxAction ?? '';
  expect(state.options.rulesOptions.indexedApplicationRules[setter]).toContainEqual(demo.validation_application?.[0]);
});

test('lists come in the form and order that the crew needs', async () => {
  const score = {scaleId: 9, oracleName: 'Gaze'};
  const {getState} = await serviceWith({
    tb_nhtsa_dispdelay: rows(110, 5, 7),
    tb_nhtsa_tadelay: rows('365', 1),
    tb_prprocedure_action: [
      {id: 'Oral - ETT/Tube', name: 'Oral'},
      {id: 12, name: 'Nasal'},
    ],
    tb_prvent_actions_options_custom: rows(1, 2, 3),
    tb_prcare_factors_scene: rows(4),
    tb_pt_relatives: rows(4),
    'tb_prref_common-service': [],
    'tb_prref_common-default': rows(8),
    tb_temp_method: [
      {id: 1, name: 'Oral'},
      {id: 2, name: null},
      {id: 3, name: 'Axillary'},
    ],
    tb_nhtsa_conditioncodes: [
      {id: 2, name: 'Severe pain', careLevel: 'BLS'},
      {id: 1, name: 'Severe pain', careLevel: 'ALS', other: 1},
    ],
    tb_stroke_scale_score: [
      {id: 12, name: 'Alert', ...score},
      {id: 1, name: 'Partial', ...score},
      {id: 2, name: 'Arm', scaleId: 18, oracleName: 'Arm'},
    ],
    tb_stroke_scale: [
      {id: 9, name: 'NIH'},
      {id: 4, name: 'BE-FAST'},
    ],
    tb_service_monitors: [
      {id: 2, name: 'B'},
      {id: 0, name: 'Each'},
      {id: 1, name: 'A'},
    ],
    'tb_selection-ranges-custom': [
      {min: 1, max: 5, inclusive: false, skipValues: [3], objectPathInState: 'obstetricsOptions.effacementOptions'},
      {min: 4, max: 4, inclusive: true, objectPathInState: 'obstetricsOptions.gestationAgeDaysOptions'},
    ],
    'tb_pnnv-options-custom': [{'eNarrative.01': rows(1)}, {'eNarrative.01': rows(2)}],
  });
  const {options, crew} = getState();
  const ids = (list: readonly {readonly id: unknown}[]) => list.map(({id}) => id);
  // Ids sort as numbers: as text, 110 would come before 5.
  expect(ids(options.factorsAffectingCareOptions.dispatchFactorsOptions)).toEqual([5, 7, 110]);
  // This list keeps the order of delivery, and the text id '365' stays text.
  expect(ids(options.factorsAffectingCareOptions.turnAroundFactorsOptions)).toEqual(['365', 1]);
  // Only row 4 was delivered; 20 is added while the list is shaped.
  expect(ids(options.factorsAffectingCareOptions.sceneFactorsOptions)).toEqual([4, 20]);
  // Ids become text without spaces or slashes: 'Oral - ETT/Tube' turns into 'Oral-ETT_Tube', and
  // the number 12 into '12'.
  expect(ids(options.intubationOptions.methodOptions)).toEqual(['Oral-ETT_Tube', '12']);
  expect(ids(options.ventilatorOptions.actionOptions)).toEqual([3, 2, 1]);
  // The entry with id 0 is added in front of the delivered row 4.
  expect(ids(options.relationshipsAndGuarantorsOptions.relationshipOptions)).toEqual([0, 4]);
  // The service's own document exists but is empty, so rowsOf goes on to the first one that has
  // rows, the default.
  expect(ids(options.pickupAddressOptions.otherTypeOptions)).toEqual([8]);
  // Sorted by name. The null name passes withTextName unchanged, and the sort must cope with it:
  // it comes first, then Axillary, then Oral.
  expect(ids(options.vitalOptions.temperatureMethodOptions)).toEqual([2, 3, 1]);
  // The care level goes in front of the name and decides the order between two equal names.
  // toEqual also proves that careLevel and other are dropped.
  expect(options.cmsInformationOptions.cmsConditionCodeOptions).toEqual([
    {id: 1, name: 'ALS - Severe pain'},
    {id: 2, name: 'BLS - Severe pain'},
  ]);
  // Both rows of scale 9 share the question Gaze and become its two answers, named id:name. The
  // row of scale 18 must not appear, as toMatchObject compares the length of arrays.
  expect(options.vitalOptions.nihPositiveStrokeScaleQuestionAnswers).toMatchObject([
    {question: 'Gaze', options: [{name: '12:Alert'}, {name: '1:Partial'}]},
  ]);
  expect(options.vitalOptions.strokeScaleOptions).toMatchObject([
    {id: 4, dataAttribute1: false},
    {id: 9, dataAttribute1: true},
  ]);
  // The monitor with id 0 is left out, and the others are put in order.
  expect(ids(crew.primaryMonitorOptions)).toEqual([1, 2]);
  // Without the upper end, 1 to 5 gives 5 - 1 = 4 numbers: 1, 2, 3, 4. Skipping 3 leaves 1, 2, 4.
  expect(options.obstetricsOptions.effacementOptions).toEqual([1, 2, 4].map(id => ({id, name: String(id)})));
  // With the upper end, equal bounds give 4 - 4 + 1 = 1 number; without it the list would be
  // empty.
  expect(ids(options.obstetricsOptions.gestationAgeDaysOptions)).toEqual([4]);
  // Both rows name the same element, and Object.fromEntries keeps the later one.
  expect(options.allPNNVOptions['eNarrative.01']).toEqual(rows(2));
  expect(options.immunizationOptions.immunizationYearOptions.at(-1)).toEqual({id: 1900, name: '1900'});
});

test('a slip in the table of ranges stops no application, and the others are offered whole', async () => {
  // The spy comes before serviceWith because the message is logged during the import.
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const path = 'obstetricsOptions.gestationAgeWeeksOptions';
  const {getState} = await serviceWith({
    'tb_selection-ranges-custom': [
      {min: 1, max: 10_000_000_000, objectPathInState: path},
      {min: 0, max: 6, inclusive: true, objectPathInState: 'obstetricsOptions.gestationAgeDaysOptions'},
    ],
  });
  const {gestationAgeWeeksOptions, gestationAgeDaysOptions} = getState().options.obstetricsOptions;
  // The first range asks for 10,000,000,000 - 1 = 9,999,999,999 numbers and is cut to 10,000. The
  // second runs from 0 to 6 with both ends, which makes 7.
  expect([gestationAgeWeeksOptions.length, gestationAgeDaysOptions.length]).toEqual([10_000, 7]);
  expect(log).toHaveBeenCalledWith(`${path} would get 9999999999 numbers: the first 10000 are offered`);
  log.mockRestore();
});

test('another service offers nothing of the one before', async () => {
  const app = await serviceWith(demo);
  // The second service has just two documents, so nearly every loader runs without rows. Its range
  // names a path that is no list of the options.
  await deliver({tb_prcuff_fill: rows(1), 'tb_selection-ranges-custom': [{min: 1, max: 2, objectPathInState: '__proto__.polluted'}]}, '18');
  await chooseService({put: app.dispatch, state: app.getState}, {id: '18', name: 'Other', userId: ''});
  // Subscribed after the change of service, so that only reports from then on are collected.
  const failures = failuresOf(app);
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  app.dispatch(clientData.do.ON_CLIENT_DATA_IMPORT_SUCCESS());
  await loaded(app);
  // The loaders of these documents are listed in ONLY_LOGGED with the level error, so their
  // absence goes to the console and not to the crew.
  for (const document of ['tb_prforms_custom', 'tb_signature_types'])
    expect(log).toHaveBeenCalledWith(expect.stringMatching(`The service has no document ${document}`));
  log.mockRestore();
  const {options, crew, configurations} = app.getState();
  expect(options.intubationOptions.cuffFillOptions).toEqual(rows(1));
  expect(options.tripInformationOptions.dispositionOptions).toEqual([]);
  expect(options.rulesOptions).toEqual({applicationRules: [], indexedApplicationRules: {}});
  // numberRange writes only to paths that the table names, so it cannot have emptied this list.
  // The reset on RESET_CONFIG is what clears ranges of the former service.
  expect(options.obstetricsOptions.gestationAgeWeeksOptions).toEqual([]);
  expect(crew.vehicleOptions).toEqual([]);
  expect(configurations.serviceConfig.DISPLAY_SECONDS).toBe(0);
  expect(Object.prototype).not.toHaveProperty('polluted');
  // The error is caught around this one loader and reported under its name. That is why the cuff
  // list above still arrived.
  expect(failures).toContainEqual(expect.stringMatching(/^getDynamicOptions\(\) error: .*__proto__/));
});

test('a service that is left while its documents are read brings nothing in', async () => {
  await deliver(demo);
  const app = signedIn();
  app.dispatch(clientData.do.ON_CLIENT_DATA_IMPORT_SUCCESS());
  // No await stands between the two dispatches, so the service changes while the watcher is still
  // reading. load then finds another serviceId in the state than the one it began with, and puts
  // no lists.
  app.dispatch(user.do.SET_SERVICE({serviceId: '18', serviceName: 'Other'}));
  // Reading the same documents here gives the watcher's own reading time to finish, and the short
  // pause after it leaves room for a late put. Without both, the check would pass merely because
  // nothing had happened yet.
  await new ClientDataService(SERVICE).getAllDoc();
  await new Promise(done => setTimeout(done, 20));
  expect(app.getState().options).toEqual(options.initial);
});

test('unreadable documents are reported, and the crew page waits no longer', async () => {
  const app = signedIn();
  // An import error arises after signing in here; waiting for it keeps it from falling into the
  // steps below.
  await vi.waitFor(() => expect(app.getState().clientData.clientDataImportError).not.toBeNull());
  app.dispatch(user.do.RESET_USER());
  app.dispatch(configurations.do.RESET_CONFIG());
  const failures = failuresOf(app);
  // The error leaves load before any list is made, so actionsOf cannot report it. It ends the run
  // of the watcher, which is why the report carries the watcher's name.
  const open = vi.spyOn(indexedDB, 'open').mockImplementation(() => {
    throw new Error('disk');
  });
  app.dispatch(clientData.do.ON_CLIENT_DATA_IMPORT_SUCCESS());
  // The flag falls in the finally block even though the reading failed; without that, whoever
  // waits for the configuration would wait forever.
  await vi.waitFor(() => expect(app.getState().configurations.isServiceConfigLoading).toBe(false));
  open.mockRestore();
  expect(failures).toContain('loadReferenceData() error: Error: disk');
});

test.each(['clinicalusers', 'tb_proutcome', 'validation_application', 'tb_prform_standard_sigtype'])(
  'an odd row in %s keeps no crew from charts that are checked',
  async id => {
    // The odd rows stand first, so that a loader stopping at one would lose the good rows behind
    // it. isRecord drops the null, withTextName makes the name 5 a text, and recordsOf drops the
    // null data point.
    const {getState, pcrId} = await charting(
      await serviceWith({...demo, [id]: [null as never, {id: 'odd', name: 5, dataPoints: [null]}, ...(demo[id] ?? [])]}),
    );
    await until(getState, shiftCanBeSetUp);
    expect(pcrId).toMatch(/^\d+$/);
    const {rulesOptions, signatureOptions} = getState().options;
    expect(rulesOptions.applicationRules).not.toEqual([]);
    expect(signatureOptions.signatureTypeOptions).not.toEqual([]);
  },
);

// The zones on offer have the ids 1 and 2. A base with the number 2 wins over the service's 1; the
// text '2' matches no id, so the service's 1 counts; a service value of 0 is not on offer either,
// which leaves US/Eastern.
test.each([
  ['the base', {timezone: 2}, 1, {id: 2}],
  ['the service, when the base has none that is known', {timezone: '2'}, 1, {id: 1}],
  ['the service without a base', null, 1, {id: 1}],
  ['nobody', null, 0, {name: 'US/Eastern'}],
])('the time zone is that of %s', (_, base, TIMEZONE, zone) => {
  const {dispatch, getState} = signedIn();
  dispatch(options.do.SET_TIME_ZONE_OPTIONS(rows(1, 2)));
  dispatch(configurations.do.SET_SERVICE_CONFIG({TIMEZONE}));
  dispatch(crew.do.SET_BASE(base && {id: 1, name: 'Base', ...base}));
  expect(getState().configurations.timeZone).toMatchObject(zone);
});

test('a report offers its crew by name, and the allergies that closing the last one took away', async () => {
  const {dispatch, getState} = await serviceWith({tb_pl_allergies: rows(1)});
  const member = (id: number, name: string) => ({...newCrewMember(), userId: {id, name}});
  // The member in the middle has no person chosen and must not be offered. The other two change
  // places, as Demoson sorts before Sample.
  dispatch(crew.do.SET_CREW_LIST([member(1, 'Sample, Kim'), newCrewMember(), member(2, 'Demoson, Alex')]));
  dispatch(options.do.RESET_PATIENT_ALLERGIES_OPTIONS());
  // Selecting a report sets the crew names at once, but the allergies are read from their document
  // again, hence the wait at the end.
  dispatch(home.do.ON_SELECT_PCR({pcr: {pcrId: '1'} as never}));
  const crewNames = [
    {id: 2, name: 'Demoson, Alex'},
    {id: 1, name: 'Sample, Kim'},
  ];
  expect(getState().options).toMatchObject({
    vitalOptions: {assessedByOptions: crewNames},
    addMedicationAdministeredOptions: {performedByOptions: crewNames},
    signatureOptions: {selectedCrewMembers: crewNames},
  });
  await vi.waitFor(() => expect(getState().options.patientAllergiesOptions.patientAllergies).toEqual(rows(1)));
});

test('a service without a standard form signs on forms of its own; one whose form did not come keeps what it had', async () => {
  const app = signedIn();
  const service = new ClientDataService(SERVICE);
  // Both documents are removed first, so that nothing remains from the call before. The bases
  // arrive in the same batch as the form and serve as the signal that the import is done. Each
  // call therefore needs a new base number, or the wait would end on the old rows.
  const formsAfter = async (forms: readonly object[] | undefined, base: number) => {
    await service.removeDoc('tb_prform_standard');
    await service.removeDoc('bases');
    await deliver({bases: rows(base), ...(forms && {tb_prform_standard: forms})});
    app.dispatch(clientData.do.ON_CLIENT_DATA_IMPORT_SUCCESS());
    await vi.waitFor(() => expect(app.getState().crew.baseOptions).toEqual(rows(base)), {interval: 5});
    const {isStandardSignatureConfigured, headerText} = app.getState().options.signatureOptions;
    return [isStandardSignatureConfigured, headerText];
  };
  expect(await formsAfter([{header_text: 'Terms'}], 1)).toEqual([true, 'Terms']);
  // Without the document the loader makes no action and the old text stays. An empty document, as
  // in the next check, makes RESET_FORM_TEXT.
  expect(await formsAfter(undefined, 2)).toEqual([true, 'Terms']);
  expect(await formsAfter([], 3)).toEqual([false, '']);
});
