/*
 * Tests the import from the choice on its pages to what stands in the stored report. Most of them
 * open a chart for a crew, put actions into the slice, and then read the state or the patient of
 * the report. Where the server matters, connect sets what it answers on a path and gives back the
 * list of calls made. The service is built once and shared, while each test gets a crew of its
 * own.
 */
import {afterEach, beforeAll, expect, test, vi} from 'vitest';
import {crewAtWork} from '../../test/crew';
import {connect, disconnect, held, hurry, ONE, refusal, until} from '../../test/server';
import {demo, serviceWith} from '../../test/service';
import type {MonitorEvent, MonitorReport} from '../platform/api';
import {ServiceDatabase} from '../platform/database';
import {cardiac} from '../procedures/cardiac';
import {patientOf} from '../report/engine/patient';
import {times} from '../report/times';
import {vitals} from '../report/vitals';
import {ekgImport, saveMonitorImport} from './ekgImport';
import {cleanMonitorComment} from './monitorImport';

const set = ekgImport.do;
/**
 * Its id comes back as the string 61001 among the imported ids of the report.
 */
const powerOn = {id: 61001, powerOn: '11/02/2026 08:12:40', monitorSerial: 'M1', deviceType: '12-Lead', serviceId: 17};
/**
 * Builds an event whose vitals have the event's id as key. With a procedure, the vitals also point
 * to it by an id with a 1 appended: event 7 has vitals 7 and procedure 71. A caller that names
 * vsAction itself, even as null, switches that off. The vitals given come after the defaults and
 * so replace them.
 */
const event = (id: number, time: string, more: Partial<MonitorEvent> = {}, vitals: object = {}): MonitorEvent => ({
  id,
  dtDevice: `2026-11-02T${time}`,
  description: 'Event',
  importByDefault: true,
  ...more,
  eventVitals: {
    key: String(id),
    date: '11/02/26',
    time,
    dateTime: `2026-11-02T${time}`,
    isEkgImport: 1,
    ...vitals,
    ...(more.procedure && !('vsAction' in vitals) ? {clientEventId: `${id}1`, vsAction: more.procedure} : {}),
  },
});
/**
 * Its file name passes for a preview and its description is not empty, so it survives each filter
 * unless a test changes it.
 */
const strip: MonitorReport = {id: 62001, description: '12-Lead', fileName: 'strip.png', imageSize: 7204};

let service: Awaited<ReturnType<typeof serviceWith>>;
// Built once for the file, as the tests only read from it.
beforeAll(async () => {
  service = await serviceWith(demo);
});
// Several tests connect answers of their own, which the next one is not to inherit.
afterEach(disconnect);

/** A crew with a chart open, and what it chose on the import's pages. */
async function importing() {
  const crew = await crewAtWork(service);
  const {app, put} = crew;
  // The power-on time has to come first: setting it empties the selected events and reports.
  const choose = (events: readonly MonitorEvent[], reports: readonly MonitorReport[] = []) => {
    put(set.SET_SELECTED_POWER_ON_TIME(powerOn));
    put(set.SET_SELECTED_EVENTS(events));
    put(set.SET_SELECTED_REPORTS(reports.map(report => ({...report, image: null}))));
  };
  // Chooses and stores in one go. The result is that of saveMonitorImport: true when the import is
  // stored.
  const bring = (...chosen: Parameters<typeof choose>) => {
    choose(...chosen);
    return saveMonitorImport(app);
  };
  // Reads the stored report anew at each call and throws if there is none, so that a test can't
  // pass on a missing patient.
  const patient = async () => {
    const report = await crew.report();
    if (!report) throw new Error('no report');
    return patientOf(report);
  };
  return {...crew, choose, bring, patient};
}

/**
 * Expected as the unit of air temperature for Airway and Ventilator, although their events tell no
 * temperature.
 */
const by = {id: 'c', name: 'C'};
// In a row, the procedure, the action and the closing details are what the monitor tells; all
// between them is what is expected. The meaning of a detail depends on the action: External Pacing
// takes 70, 60 and 2 as heart rate, mA and pacing mode, while Defibrillation takes its second,
// 200, as joules.
test.for<
  [procedure: string, action: string, list: string, fields: object, event: string, page: string, description: string, details?: string[]]
>([
  [
    ...(['Medication', '102', 'medicationAdministeredStateList'] as const),
    {
      addToTimeline: true,
      medication: {id: 102},
      doseUnit: {id: 1, name: 'mg'},
      addMedicationAdministeredData: [{dose: null, medication: {id: 102}}],
    },
    ...(['Medication Administered', 'medicationsAdministered', 'Aspirin By , null mg, Via , Comments: Note.'] as const),
    ['', '', '1'],
  ],
  [
    ...(['Airway', 'CPAP', 'airwayStateList'] as const),
    {addToTimeline: true, action: {name: 'CPAP'}, airTemperatureUnit: by, airTemperatureBool: false},
    ...(['Airway', 'airwayProcedure'] as const),
    'By , Action: CPAP, Flow: , FiO2: , Humidity: , Air Temperature: ° , Attempts: 1, Success: Yes, Comments: Note.',
  ],
  [
    ...(['Cardiac', 'Defibrillation', 'cardiacStateList'] as const),
    {
      addToTimeline: true,
      joules: '200',
      defibType: {name: 'Manual'},
      waveformType: {name: 'Monophasic'},
      heartRate: '',
      mA: '',
      pacingMode: null,
    },
    ...(['Cardiac', 'cardiacProcedure'] as const),
    'By , Action: Defibrillation, Joules: 200, Defib Type: Manual, Type: Monophasic, Success: Yes, Comments: Note.',
    ['1', '200', '2'],
  ],
  [
    ...(['Cardiac', 'External Pacing', 'cardiacStateList'] as const),
    {heartRate: '70', mA: '60', pacingMode: {id: 2}, joules: '', defibType: null},
    ...(['Cardiac', 'cardiacProcedure', 'By , Action: External Pacing, Success: Yes, Comments: Note.'] as const),
    ['70', '60', '2'],
  ],
  [
    ...(['Drain', 'Chest Tube', 'drainStateList', {addToTimeline: true, action: {name: 'Chest Tube'}}] as const),
    ...(['Drain', 'drainProcedure', 'By , Action: Chest Tube, Attempts: 1, Success: true, Comments: Note.'] as const),
  ],
  [
    ...(['Ventilator', 'On', 'ventilatorStateList'] as const),
    {addToTimeline: true, action: {id: 1, name: 'Initiate'}, airTemperatureUnit: by, airTemperatureBool: false},
    ...(['Ventilator', 'ventilatorProcedure', 'By , Action: Initiate, FiO2: , Air Temperature: ° C, Comments: Note.'] as const),
  ],
  [
    ...(['Initiate IV', 'Intraosseous', 'initiateIvStateList', {addToTimeline: true, iVType: {name: 'Intraosseous'}}] as const),
    ...(['Initiate IV', 'initiateIVProcedure'] as const),
    'By , Site: , Gauge: , Type: Intraosseous, Attempts: 1, Success: Yes, Comments: Note.',
  ],
  [
    ...(['Hosp. Notify', 'Radio', 'hospitalNotifyStateList'] as const),
    {addToTimeline: false, type: 'Hospital Notify', method: {id: 1}},
    ...(['Hospital Notify', 'hospitalNotifyProcedure', 'By , Comments: Note.'] as const),
  ],
  [
    ...(['Intubation', 'Oral-Endotracheal', 'intubationStateList', {addToTimeline: true, method: {name: 'Oral - Endotracheal'}}] as const),
    ...(['Intubation', 'intubationProcedure', 'By , Size: , Depth , Attempts: 1, Success: Yes, Comments: Note.'] as const),
  ],
  [
    ...(['Operations', 'LoadHot', 'operationsStateList'] as const),
    {addToTimeline: true, patientLoadedHot: true, patientLoadedCold: false, stretcherChairMovingTo: false},
    ...(['Operations', 'operationsProcedure', 'By , Attempts: 1, Success: Yes, Comments: Note.'] as const),
  ],
  [
    ...(['Labs', '', 'labsStateList', {type: 'Labs'}] as const),
    ...(['Labs', 'labsProcedure', 'By , Lab values: attempts:1, Comments: Note.'] as const),
  ],
  [
    ...(['Titrate', '', 'titrateStateList', {addToTimeline: true}] as const),
    ...(['Titrate', 'TITRATE_PROCEDURE', 'By , Medication: , Route: , New Dose/ Rate: , Comments: Note.'] as const),
  ],
  [
    ...(['Childbirth', 'Fetal Assessment', 'childbirthOBStateList', {addToTimeline: false, action: {name: 'Fetal Assessment'}}] as const),
    ...(['Childbirth / OB', 'childbirthOBProcedure'] as const),
    'By , Action: Fetal Assessment, Fetal HR: , Contractions Freq: , Contractions Dur: , Attempts: 1, Success: Yes, Comments: Note.',
  ],
  [
    ...(['Extrication', '', 'extricationStateList', {addToTimeline: false}] as const),
    ...(['Extrication', 'extricationProcedure', 'By , Attempts: 1, Success: Yes, Comments: Note.'] as const),
  ],
  [
    ...(['Immobilization', 'Cervical Collar', 'immobilizationStateList'] as const),
    {addToTimeline: false, devicesUsed: [{name: 'Cervical Collar'}]},
    ...(['Immobilization', 'immobilizationProcedure'] as const),
    'By , Option: , Devices Used: Cervical Collar, Assessment: , Site: , Comments: Note.',
  ],
  [
    ...(['Medical Consult', 'Phone', 'medicalConsultStateList', {addToTimeline: true, method: {id: 2}}] as const),
    ...(['Medical Consult', 'medicalConsultProcedure'] as const),
    'By , Physician: , Method: Phone, Attempts: 1, Success: Yes, Comments: Note.',
  ],
  [
    ...(['Rescue', '', 'rescueStateList', {addToTimeline: false}] as const),
    ...(['Rescue', 'rescueProcedure', 'By , Comments: Note.'] as const),
  ],
  [
    ...(['Wound Care', 'Nothing known', 'woundCareStateList', {addToTimeline: false, actions: []}] as const),
    ...(['Wound Care', 'woundCareProcedure', 'By , Attempts: 1, Success: Yes, Comments: Note.'] as const),
  ],
])(
  '%s %s comes in as an entry of its kind, behind its vitals',
  async ([procedure, action, list, fields, title, page, description, details = []]) => {
    const {bring, patient} = await importing();
    const [procedureDetail1, procedureDetail2, procedureDetail3] = details;
    // A row without details leaves all three undefined, as with a monitor that tells none.
    const told = {procedureAction: action, procedureComments: 'Note', procedureDetail1, procedureDetail2, procedureDetail3};
    // Event 8 has the same time as event 7, to see that the order doesn't rest on time alone.
    expect(await bring([event(7, '08:15:30', {procedure, ...told}), event(8, '08:15:30')])).toBe(true);
    const stored = await patient();
    // The entry takes the id that the vitals point to as its key, 71, and not the key of the
    // vitals, 7.
    const common = {key: '71', date: '11/02/26', time: '08:15:30', pta: false, comments: 'Note', isEkgImport: 1};
    // The entries are compared only in the fields named here, but their number has to match: one
    // procedure gives one entry.
    expect(stored[list]).toMatchObject([{...common, ...fields}]);
    // The procedure stands directly behind the vitals it belongs to and before the other vitals of
    // the same second.
    expect(stored.timelineItems?.map(({key}) => key)).toEqual(['7', '71', '8']);
    // Compared whole, so a field added to timeline items has to be added here. The date is
    // computed from local time, which makes the result the same in each time zone.
    expect(stored.timelineItems?.[1]).toEqual({
      key: '71',
      clientEventId: '71',
      vsAction: procedure,
      isEkgImport: 1,
      event: title,
      defaultHref: `/tabs/${page}`,
      itemType: procedure === 'Medication' ? 'Medications' : 'Procedures',
      eventSubHeader: description,
      grid: true,
      labelHeader: '08:15:30',
      subHeader: '11/02/26',
      labelHeaderFlag: '',
      date: new Date('2026-11-02T08:15:30').toISOString(),
      rowActionType: expect.stringMatching(/^timeline\/SET_.*_ITEM$/),
    });
  },
);

test('a procedure that a monitor tells has the code of what was done, as one that the crew enters', async () => {
  const {put, bring, patient} = await importing();
  // The first entry of the list comes from the monitor, the second from the crew's choice below.
  await bring([event(7, '08:15:30', {procedure: 'Cardiac', procedureAction: 'Mechanical CPR'})]);
  // Taken from the options of the service, so that the crew's entry is made from the same choice
  // that its page offers.
  const action = service.getState().options.cardiacOptions.actionOptions.find(({id}) => id === 'Mechanical CPR') ?? null;
  put(cardiac.do.SET_ACTION(action));
  const codes = ((await patient()).cardiacStateList as readonly {readonly nemsisCode: string}[]).map(({nemsisCode}) => nemsisCode);
  // Comparing the second code with the first shows that both ways lead to the same one; the
  // pattern sees to it that it is a number and not just empty twice.
  expect(codes).toEqual([expect.stringMatching(/^\d+$/), codes[0]]);
});

// The first three are known kinds whose event names no action; the last is a kind that the import
// doesn't know.
test.for(['Medication', 'Drain', 'Ventilator', 'Imaging/Ultrasound'])(
  '%s without an action, or unknown, gives vitals alone',
  async procedure => {
    const {bring, patient} = await importing();
    await bring([event(7, '08:15:30', {procedure})]);
    const {timelineItems, patientVitals} = await patient();
    // One vitals entry and one timeline item: had the procedure come in, the timeline would hold
    // two.
    expect([timelineItems?.length, patientVitals?.length]).toEqual([1, 1]);
  },
);

test('vitals come in with what the monitor measured, and how', async () => {
  const {bring, patient} = await importing();
  // These values are expected unchanged in the chart, so the same object serves as input and as
  // expectation. The null stands for something that wasn't measured.
  const measured = {
    heartRate: '92',
    systolicBP: '138',
    diastolicBP: '84',
    etCO2: '37',
    temperature: '98.4',
    temperatureType: 'F',
    spo2: null,
  };
  // The first event has values and the numbers of two methods; the second has neither and shows
  // what is left empty.
  await bring([
    event(5, '08:24:05', {}, {...measured, bloodPressureMethod: 3, temperatureMethod: 4, comments: 'NIBP'}),
    event(6, '08:25:00'),
  ]);
  // The rest is kept to look through the lists of procedures at the end.
  const {patientVitals: [full, empty] = [], timelineItems: [item] = [], ...rest} = await patient();
  // The methods 3 and 4 come out as named choices. Heart rate and etCO2 get a method or type
  // although the event names none. The comment NIBP is dropped.
  expect(full).toMatchObject({
    ...measured,
    comments: '',
    pta: false,
    isEkgImport: 1,
    showRepeatVitals: true,
    glucoseLevel: 'Low',
    pain: '',
    rhythm: [],
    bloodPressureMethod: {name: 'Cuff-Automated'},
    heartRateMethod: {id: 3},
    etCO2Type: {id: 1},
    temperatureMethod: {name: 'Oral'},
  });
  // A field that the stored vitals are not to have at all, not even empty.
  expect(full).not.toHaveProperty('mapVital');
  // Without a value there is no method either, so nothing claims to have been measured.
  expect(empty).toMatchObject({
    heartRateMethod: null,
    etCO2Type: null,
    bloodPressureMethod: null,
    temperatureMethod: null,
    temperature: null,
  });
  // The breathing rate was not sent and the SpO2 was null; both are shown as empty text.
  expect(item?.keyValues).toEqual([
    {key: 'HR', value: '92', columnSize: '1'},
    {key: 'BP', value: '138/84', columnSize: '1'},
    {key: 'RR', value: '', columnSize: '1'},
    {key: 'SpO2', value: '', columnSize: '1'},
  ]);
  // Vitals alone leave each list of procedures empty. The 17 is the number of different lists in
  // the table of procedures above, where Cardiac has two rows; another list in the patient changes
  // it.
  expect(
    Object.entries(rest)
      .filter(([list]) => list.endsWith('StateList'))
      .map(([, entries]) => entries),
  ).toEqual(Array(17).fill([]));
});

// The second column is the unit in the vitals, the third that of the event around them. Either is
// enough for 98.4 to stay in F; with neither, 37.2 is kept as C. Without a temperature there is no
// unit.
test.each([
  ['37.2', '', '', 'C'],
  ['98.4', '', 'F', 'F'],
  ['98.4', 'F', '', 'F'],
  ['', '', '', ''],
])('a temperature of "%s" in "%s" keeps the unit that its event is shown with', async (temperature, temperatureType, shown, kept) => {
  const {bring, patient} = await importing();
  // The same temperature stands in the event and in its vitals; only the units differ.
  await bring([event(5, '08:24:05', {temperature, temperatureType: shown}, {temperature, temperatureType})]);
  // An empty temperature is stored as null, but its unit as empty text.
  expect((await patient()).patientVitals).toMatchObject([{temperature: temperature || null, temperatureType: kept}]);
});

test('prior to arrival is what lies before the later of the two arrivals', async () => {
  const {bring, put, patient} = await importing();
  // The patient is reached at 10:05 and the scene at 10:20, so the later one, 10:20, is the limit.
  put(times.do.SET_AT_PATIENT_DATE('11/02/26'));
  put(times.do.SET_AT_PATIENT_TIME('10:05:00'));
  put(times.do.SET_ON_SCENE_DATE('11/02/26'));
  put(times.do.SET_ON_SCENE_TIME('10:20:00'));
  // 10:10 lies before 10:20 and counts as prior, although it is after 10:05. 10:20 itself does not
  // count. The third has a device time that can't be read and does not count either, even though
  // its vitals say 10:00.
  await bring([event(1, '10:10:00', {procedure: 'Rescue'}), event(2, '10:20:00'), {...event(3, '10:00:00'), dtDevice: '?'}]);
  const {patientVitals, rescueStateList} = await patient();
  expect(patientVitals?.map(({pta}) => pta)).toEqual([true, false, false]);
  // The procedure of the first event is judged like its vitals.
  expect(rescueStateList).toMatchObject([{pta: true}]);
});

test('nothing comes in twice, and what the crew has stored meanwhile stays', async () => {
  const {bring, put, patient, report, reopen, state} = await importing();
  // The second event has vitals whose key, 9, differs from its id, while the procedure's id equals
  // it. Both have to be recognised when they come again.
  const events = [event(1, '08:00:00'), event(2, '08:05:00', {procedure: 'Rescue'}, {key: '9', clientEventId: '2', vsAction: 'Rescue'})];
  await bring(events, [strip]);
  // Between the two imports the crew enters vitals of its own, which the second import must
  // neither replace nor take for its own.
  put(vitals.do.RESET_PATIENT_VITALS_STATE());
  put(vitals.do.SET_HEART_RATE('80'));
  put(vitals.do.VITALS_ACTION_SAVE());
  await reopen();
  // After reopening, the list comes from the stored report, and without a picture, as none is
  // stored with it.
  expect(state().ekgImport.reportAttachments).toMatchObject([{id: '62001', name: 'strip.png', data: ''}]);
  // Brings everything from before once more, with one new event and one new report. The new report
  // has no file name.
  await bring([...events, event(3, '08:10:00')], [strip, {id: 62002, description: 'Trend', imageSize: 1}]);
  const {patientVitals, rescueStateList, timelineItems} = await patient();
  // Three from the monitor and one from the crew.
  expect(patientVitals).toHaveLength(4);
  expect(rescueStateList).toHaveLength(1);
  // Four vitals and one procedure, each with a key of its own.
  expect(new Set(timelineItems?.map(({key}) => key)).size).toBe(5);
  const stored = await report();
  // The power-on time was imported twice but is noted once.
  expect(stored?.importedEkgIds).toEqual(['61001']);
  const category = {id: 4, name: 'Monitor Report'};
  const uploadedDt = expect.stringMatching(/^\d{4}-.*Z$/);
  // The numbering goes on from the first attachment. Without a file name, the description Trend
  // becomes the name and the extension stays empty.
  expect(stored?._ekgReportAttachments).toEqual([
    {index: 0, fileExtension: 'png', data: '', category, name: 'strip.png', uploadedDt, id: '62001', description: '12-Lead'},
    {index: 1, fileExtension: '', data: '', category, name: 'Trend', uploadedDt, id: '62002', description: 'Trend'},
  ]);
});

test('a procedure to which no vitals point stands at its own time; an event without vitals holds up no other', async () => {
  const {bring, state, patient} = await importing();
  // Naming vsAction as null keeps the helper from linking the procedure to the vitals.
  const alone = event(2, '08:05:00', {procedure: 'Rescue'}, {clientEventId: null, vsAction: null});
  // The events come out of order, and the last one has no vitals at all.
  await bring([event(3, '08:10:00'), alone, event(1, '08:00:00'), {...event(4, '08:20:00'), eventVitals: null}]);
  const {rescueStateList} = await patient();
  // There is no id to take over, so the key is a random one of eight digits.
  expect(rescueStateList).toMatchObject([{key: expect.stringMatching(/^\d{8}$/)}]);
  // The items are sorted by time, and at 08:05:00 the vitals still come before the procedure. The
  // event of 08:20:00 leaves nothing.
  expect(state().timeline.filteredItems?.map(({event, labelHeader}) => `${event} ${labelHeader}`)).toEqual([
    ...['Vitals 08:00:00', 'Vitals 08:05:00', 'Rescue 08:05:00', 'Vitals 08:10:00'],
  ]);
});

test('an import that the device refuses is withdrawn, and can be tried again', async () => {
  const {bring, state, app, patient} = await importing();
  // Each write to the database is rejected from here on, until the mock is restored.
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('full'));
  expect(await bring([event(1, '08:00:00')], [strip])).toBe(false);
  expect(state().pcr.exception).toMatch(/^savePatientVitals\(\) error: /);
  // What was to come in is gone from the timeline and from the attachments too, not only from the
  // store.
  expect([state().timeline.items, state().ekgImport.reportAttachments]).toEqual([[], []]);
  full.mockRestore();
  expect((await patient()).patientVitals ?? []).toEqual([]);
  // Called without choosing again: the selection is still in the slice after the refusal.
  expect(await saveMonitorImport(app)).toBe(true);
  // One and not two, so the refused attempt has left nothing behind.
  expect((await patient()).patientVitals).toHaveLength(1);
});

// Texts that the monitor writes by itself are dropped, but only when they are the whole comment:
// one that goes on in the crew's words is kept as it is. A missing comment becomes empty.
test.each([
  ['vital signs', ''],
  ['NIBP', ''],
  ['12: Code Marker: Epi', ''],
  ['Vital Signs taken by hand', 'Vital Signs taken by hand'],
  [undefined, ''],
])('of the comment %s the chart keeps "%s"', (comment, kept) => expect(cleanMonitorComment(comment)).toBe(kept));

const LISTS = '/api/Daxoran/events-and-reports';
const IMAGE = '/api/Daxoran/report-image';
test('late answers are dropped, and what was fetched is asked for once', async () => {
  const {put, state} = await importing();
  // Its answer is held back until release is called, so that it can arrive after the next
  // question.
  const late = held(() => ({status: 200, data: {events: [event(1, '08:00:00')], reports: [strip]}}));
  connect(ONE, {[LISTS]: late.answer});
  put(set.SET_SELECTED_POWER_ON_TIME(powerOn));
  put(set.GET_EVENTS_AND_REPORTS_RESULTS());
  // Another power-on time is chosen while the first call is still under way.
  put(set.SET_SELECTED_POWER_ON_TIME({...powerOn, id: 61002}));
  // Connecting again replaces the answers, and these calls count only what is asked from now on.
  const calls = connect(ONE, {
    // The second report has no description and is not to appear in the list.
    [LISTS]: () => ({status: 200, data: {events: [event(2, '09:00:00')], reports: [strip, {...strip, id: 2, description: ''}]}}),
  });
  put(set.GET_EVENTS_AND_REPORTS_RESULTS());
  late.release();
  await until(state, ({ekgImport}) => ekgImport.loadedEvents);
  // Gives the late answer time to do damage; looking at once would prove nothing.
  await new Promise(done => setTimeout(done, 20));
  // Event 2 alone: event 1 belongs to the first question and was dropped.
  expect(state().ekgImport).toMatchObject({isLoading: false, eventsList: [{id: 2}], reportsList: [{id: 62001, image: null}]});
  // Asked a third time for a list that is there: loading ends at once, without another call.
  put(set.GET_EVENTS_AND_REPORTS_RESULTS());
  expect(state().ekgImport.isLoading).toBe(false);
  expect(calls).toHaveLength(1);
});

// Where the last column is a text, the reply counts as a failure and the text is what the crew is
// told; where it is a list, these are the events that come. Missing lists count as empty, a null
// among the rows is left out, and an object in place of a list gives no reports.
test.each([
  ['no data', {status: 200, data: null}, 'An error occurred during EKG import. Cause: unknown Status: null'],
  ['no lists', {status: 200, data: {events: null, reports: null}}, []],
  ['rows that are none', {status: 200, data: {events: [null, event(1, '08:00:00')], reports: {}}}, [{id: 1}]],
  ['a refusal to be read', refusal(400, 'Not now.', 'Alert'), 'Not now. Status: 400'],
])('a reply with %s ends the waiting', async (_, reply, comes) => {
  const {put, state} = await importing();
  connect(ONE, {[LISTS]: () => reply});
  put(set.SET_SELECTED_POWER_ON_TIME(powerOn));
  put(set.GET_EVENTS_AND_REPORTS_RESULTS());
  // Either flag ends the waiting, so both kinds of outcome are waited for in one way.
  await until(state, ({ekgImport}) => ekgImport.loadedEvents || ekgImport.isUnanswered);
  const {ekgImport, apiErrorHandler} = state();
  // These failures are shown as an alert, not as a toast, so the page stays open with the list
  // unanswered.
  if (typeof comes === 'string') expect(apiErrorHandler).toMatchObject({showAlert: true, errorMessage: comes});
  else expect(ekgImport).toMatchObject({isLoading: false, eventsList: comes, reportsList: []});
});

// The last column is how often the server is asked. The PDF is never asked for, and takes the
// description of the report as its name.
test.each([
  ['a picture', 'strip.JPG', {blobData: 'AAAA', fileName: 'strip.JPG'}, {imageString: 'AAAA', isUnavailable: false}, 1],
  ['a report without one', 'strip.png', {blobData: null}, {isUnavailable: true}, 1],
  ['a PDF', 'trend.PDF', {blobData: 'AAAA'}, {isUnavailable: true, fileName: '12-Lead'}, 0],
])('the preview of %s', async (_, fileName, reportImage, image, asked) => {
  const {put, state} = await importing();
  const calls = connect(ONE, {[IMAGE]: () => ({status: 200, data: {reportImage}})});
  // The list is put directly, without asking the server for it, so that only pictures are counted
  // among the calls.
  put(set.UPDATE_REPORTS_LIST({reportsList: [{...strip, fileName, image: null}]}));
  put(set.GET_REPORT_IMAGE({reportId: strip.id}));
  // The second request finds the picture under way, so one call is made and not two.
  put(set.GET_REPORT_IMAGE({reportId: strip.id}));
  // Compared with false, because an image that hasn't been asked for is null and would pass a
  // looser check.
  await until(state, ({ekgImport}) => ekgImport.reportsList[0]?.image?.isLoading === false);
  expect(state().ekgImport.reportsList).toMatchObject([{image}]);
  expect(calls).toHaveLength(asked);
});

// The second refusal has a message with the right status but says nothing of how to show it, and
// closes the import like the first.
test.each([
  ['a refusal', refusal(400, 'Not now.')],
  ['one that says no way to show it', {status: 400, messages: [{status: 400, message: 'Not now.'}]}],
])('only a failure of its own closes the import: %s', async (_, answer) => {
  const {put, state} = await importing();
  connect(ONE, {'/api/Daxoran/power-on-times': () => answer});
  put(set.GET_POWER_ON_TIME_LIST_RESULTS());
  await until(state, ({ekgImport}) => ekgImport.hasFailed);
  // Leaving the flow clears the failure, so that the import can be opened again, but keeps the
  // choice of monitors.
  put(set.RESET_EKG_AFTER_FLOW_COMPLETES());
  expect(state().ekgImport.hasFailed).toBe(false);
  expect(state().ekgImport.monitorOptions[0]).toMatchObject({id: 0});
});

test('a picture that is long in coming, and then fails, closes no import', async () => {
  const {put, state} = await importing();
  // The refusal is ready but held back, so that the test decides how late it comes.
  const {answer, release} = held(() => refusal(400, 'Not now.'));
  connect(ONE, {[IMAGE]: answer});
  const usually = hurry();
  put(set.UPDATE_REPORTS_LIST({reportsList: [{...strip, image: null}]}));
  put(set.GET_REPORT_IMAGE({reportId: strip.id}));
  // Called right after the picture was asked for, so that hurry affects no more than this request.
  usually();
  // The call counts as late by the time the refusal is let go.
  await new Promise(done => setTimeout(done, 80));
  release();
  // The picture still ends as unavailable; only the news of the failure is withheld.
  await until(state, ({ekgImport}) => ekgImport.reportsList[0]?.image?.isUnavailable);
  expect(state().ekgImport.hasFailed).toBe(false);
});

test('each attachment shows its own picture; one that fails can be asked for again and closes no import', async () => {
  const {bring, put, state} = await importing();
  // No events are chosen here: reports alone make an import too.
  await bring([], [strip, {...strip, id: 2}, {...strip, id: 3}]);
  // Gives one value for each attachment: its picture if there is one, otherwise whether it is
  // unavailable. False therefore means not asked for.
  const look = async (reportId: number) => {
    put(set.GET_REPORT_ATTACHMENT_IMAGE({reportId}));
    await until(state, ({ekgImport}) => ekgImport.reportAttachments.every(({isLoading}) => !isLoading));
    return state().ekgImport.reportAttachments.map(({data, isUnavailable}) => data || isUnavailable);
  };
  connect(ONE, {[IMAGE]: () => refusal(400, 'Not now.')});
  // The failure touches only the attachment that was asked for.
  expect(await look(2)).toEqual([false, true, false]);
  // The crew is told by a toast, which for a report's picture would close the import; for an
  // attachment it does not.
  expect(state().apiErrorHandler.showToast).toBe(true);
  expect(state().ekgImport.hasFailed).toBe(false);
  connect(ONE, {
    // The picture carries the id that was asked for, so a mix-up between attachments would show.
    [IMAGE]: ({reportId}: {reportId: number}) => ({status: 200, data: {reportImage: {blobData: `picture ${reportId}`}}}),
  });
  // The earlier failure doesn't stand in the way of a second try.
  expect(await look(2)).toEqual([false, 'picture 2', false]);
  // Fetching the third picture leaves the second in place.
  expect(await look(3)).toEqual([false, 'picture 2', 'picture 3']);
});

test('a deleted attachment stays when the device refuses; two at once go both', async () => {
  const {bring, put, state, report} = await importing();
  await bring([], [strip, {...strip, id: 2}, {...strip, id: 3}]);
  // The deletion is refused by the device, not by the import itself.
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('full'));
  put(set.DELETE_REPORT_ATTACHMENT('2'));
  await report();
  // All three are still shown, because the slice follows the stored report and that one has not
  // changed.
  expect(state().ekgImport.reportAttachments).toHaveLength(3);
  full.mockRestore();
  // Both are put without waiting in between. If the second started from the report as it was
  // before the first, attachment 2 would come back.
  put(set.DELETE_REPORT_ATTACHMENT('2'));
  put(set.DELETE_REPORT_ATTACHMENT('3'));
  // The report and then the slice are checked, as the list on show is only a copy of the stored
  // one.
  expect((await report())?._ekgReportAttachments).toMatchObject([{id: '62001'}]);
  expect(state().ekgImport.reportAttachments).toMatchObject([{id: '62001'}]);
});
