/*
 * Drives the store with button presses and compares the state and the stored patient with what the
 * buttons should have documented. The tests set up their data through withButtons, charting or
 * plain rows, and those that look at the stored patient first wait for saved(), because a press
 * returns before its entry is stored. The warning tests replace Date.now with a variable that the
 * test moves on by hand, so that minutes pass without waiting. Layout and timer faces are checked
 * as plain functions, without a store.
 */
import {expect, test, vi} from 'vitest';
import {charting, saved, storedPatient} from '../../../test/crew';
import {ServiceDatabase} from '../../platform/database';
import {device} from '../../platform/device';
import {type EntryType, kindOf} from '../../reference/entryKinds';
import {options} from '../../reference/options';
import type {PicklistOption} from '../../reference/picklistOption';
import {entriesOf} from '../../report/engine/patient';
import type {ButtonRow} from '../../report/engine/pressing';
import {cardiac} from '../cardiac';
import {cardiacArrest} from './cardiacArrest';
import {faceText} from './face';
import {buttonRows, quickActions} from './quickActions';

/**
 * Column and title follow from the id, so buttons made without overrides lie side by side in row 1
 * of page 1. The overrides are spread last and win over the defaults, even where they are null or
 * undefined.
 */
const row = (id: number, row: Partial<ButtonRow>): ButtonRow => ({
  id,
  quickActionPage: 1,
  title1: `Button ${id}`,
  procName: null,
  buttonRow: 1,
  buttonCol: id,
  ...row,
});
/**
 * Starts a report and loads the service's buttons before anything is pressed. The returned press
 * takes the number of a button but sends it as a string, which is what the payload of the event is
 * declared to be.
 */
async function withButtons(...rows: readonly ButtonRow[]) {
  const store = await charting();
  const {dispatch} = store;
  // Page 1 is the page that row() puts its buttons on. Its name becomes parentQuickAction and so
  // starts the text of a warning, as in "Cardiac Arrest Button 1 1 mg timer has expired".
  dispatch(quickActions.do.SET_QUICK_ACTIONS([{id: 1, name: 'Cardiac Arrest'}]));
  dispatch(quickActions.do.SET_QUICK_ACTION_BUTTONS(rows));
  // The entries checked below are expected to name this option, id 1001, as the one who assessed.
  dispatch(options.do.SET_VITALS_ASSESSED_BY_OPTIONS([{id: 1001, name: 'Demoson, Alex'}]));
  const press = (id: number) => dispatch(quickActions.do.SET_SELECTED_QUICK_ACTION_BUTTON_ID({payload: String(id)}));
  return {...store, press};
}

// Fifteen presses in a row, with no waiting between them, must neither merge nor get lost. Button
// 1 may be pressed three times, so the expected entries are 3 extrications, 5 cardiac entries and
// 5 vitals, and with them the one that is being typed.
test('every press is an entry of its own, however fast, and leaves alone what a screen is editing', async () => {
  const buttons = [row(1, {procName: 'Extrication', maxTimes: 3}), row(2, {procName: 'Cardiac'}), row(3, {comments: 'Pulse check'})];
  const {dispatch, getState, press, pcrId} = await withButtons(...buttons);
  // Typing the joules begins a cardiac entry by hand. It is the sixth in the cardiac list, beside
  // the five that button 2 makes.
  dispatch(cardiac.do.SET_JOULES('150'));
  const edited = getState().cardiac;
  for (let n = 0; n < 5; n++) for (const id of [1, 2, 3]) press(id);
  // toBe compares the object itself, so even a press that wrote equal values back into the cardiac
  // slice would fail here.
  expect(getState().cardiac).toBe(edited);
  await saved();

  const patient = await storedPatient(pcrId);
  const [extrications, cardiacs, vitals] = [patient.extricationStateList, patient.cardiacStateList, patient.patientVitals] as {
    key: string;
  }[][];
  // Button 1 stops at its maxTimes of 3 although it was pressed five times. The cardiac list holds
  // 5 pressed entries and 1 typed.
  expect([extrications?.length, cardiacs?.length, vitals?.length]).toEqual([3, 6, 5]);
  const entries = [extrications, cardiacs, vitals].flatMap(list => list?.map(({key}) => key) ?? []);
  // Sets ignore order but also hide duplicates. The length of 14, from 3 + 6 + 5, then shows that
  // no entry stands in the timeline twice.
  expect(new Set(patient.timelineItems?.map(({key}) => key))).toEqual(new Set(entries));
  expect(patient.timelineItems).toHaveLength(14);
  // A press moves its button to the end of savedQuickActionButtons. Button 1 had its last counted
  // press in the third round, while 2 and 3 went on to the fifth, so its record is the first.
  const {currentDate, savedTimeString} = getState().quickActions.savedQuickActionButtons[0]?.props ?? {};
  expect(extrications?.[0]).toMatchObject({date: currentDate, time: savedTimeString, assessedBy: {id: 1001}, attempts: '1'});
  expect(vitals?.[0]).toMatchObject({comments: 'Pulse check', assessedBy: {id: 1001}});
  // The report keeps one record for a button, not one for a press, and the count tells how often
  // it was pressed. Button 1 is disabled and grey because its count of 3 has reached maxTimes; the
  // other two have no limit and stay enabled.
  expect(patient.quickActionsList).toEqual([
    expect.objectContaining({key: '1', props: expect.objectContaining({count: 3, disabled: true, color: 'grey'})}),
    expect.objectContaining({key: '2', props: expect.objectContaining({count: 5, disabled: false})}),
    expect.objectContaining({key: '3', props: expect.objectContaining({count: 5})}),
  ]);
});

/**
 * Without a name the id serves as both, so chosen('CPR') is {id: 'CPR', name: 'CPR'}. A separate
 * name is given where the button's text must be matched to a numbered option, such as 'Radio' to
 * id 3.
 */
const chosen = (id: string | number, name = String(id)) => ({id, name});
/** Of each kind a button, the list that it chooses from, and what it documents. */
const KINDS: readonly (readonly [EntryType, Partial<ButtonRow>, list: string, PicklistOption | null, entry: object])[] = [
  ['Cardiac', {procedureAction: 'CPR'}, 'cardiacOptions.actionOptions', chosen('CPR'), {action: chosen('CPR')}],
  ['Intubation', {procedureAction: 'Digital'}, 'intubationOptions.methodOptions', chosen('Digital'), {method: chosen('Digital')}],
  [
    'Airway',
    {procedureAction: 'CPAP'},
    'airwayOptions.actionOptions',
    chosen('CPAP'),
    {action: chosen('CPAP'), airTemperatureUnit: chosen('f', 'F')},
  ],
  ['Childbirth', {procedureAction: 'Birth'}, 'childbirthOBOptions.actionOptions', chosen('Birth'), {action: chosen('Birth')}],
  ['Initiate IV', {procedureAction: 'IO'}, 'initiateIvOptions.typeOptions', chosen('IO'), {iVType: chosen('IO')}],
  [
    'Immobilization',
    {procInfo: '||11'},
    'immobilizationOptions.optionOptions',
    chosen(11, 'Full'),
    {option: chosen(11, 'Full'), devicesUsed: []},
  ],
  ['Medical Consult', {procedureAction: 'Radio'}, 'medicalConsultOptions.methodOptions', chosen(3, 'Radio'), {method: chosen(3, 'Radio')}],
  ['Hosp. Notify', {procedureAction: 'Radio'}, 'hospitalNotifyOptions.methodOptions', chosen(1, 'Radio'), {method: chosen(1, 'Radio')}],
  [
    'Wound Care',
    {procedureAction: 'Tourniquet'},
    'woundCareOptions.actionsOptions',
    chosen('Tourniquet'),
    {actions: [chosen('Tourniquet')]},
  ],
  ['Drain', {procedureAction: 'Foley'}, 'drainOptions.actionOptions', chosen('Foley'), {action: chosen('Foley')}],
  // A unit of several words.
  [
    'Medication',
    {procInfo: '||0.3|2|'},
    'addMedicationAdministeredOptions.doseUnitOptions',
    chosen(2, 'mL per hour'),
    {addMedicationAdministeredData: [expect.objectContaining({dose: '0.3', doseUnit: chosen(2, 'mL per hour'), route: null})]},
  ],
  ['Operations', {procedureAction: 'SafetyBrief'}, '', null, {safetyBrief: true, safetyRestraints: false}],
  ...(['Extrication', 'Rescue', 'Ventilator', 'Titrate', 'Labs'] as const).map(type => [type, {}, '', null, {type}] as const),
];
// Presses one button for each row of KINDS and expects exactly one entry of that kind, with the
// fields from the row's last column.
test('a press documents what its kind is told by the button', async () => {
  // The index in KINDS is the button's id, so the ids start at 0 and the keys pressed below fit
  // them.
  const {dispatch, press, pcrId} = await withButtons(...KINDS.map(([procName, button], id) => row(id, {procName, ...button})));
  // The option must be in the service's list before the press, since the button carries just a
  // name or a number to find it by. Rows with a null option need no list and are passed over.
  for (const [, , path, option] of KINDS) if (option) dispatch(options.do.SET_DYNAMIC_RANGE_OPTIONS({path, dynamicRangeOptions: [option]}));
  for (const id of KINDS.keys()) press(id);
  await saved();
  const patient = await storedPatient(pcrId);
  // toEqual on a list of one also fails if a press made two entries of a kind. The type is passed
  // as the message, so a failure tells which row it was.
  for (const [type, , , , entry] of KINDS)
    expect(entriesOf(patient, kindOf(type)), type).toEqual([
      expect.objectContaining({...entry, assessedBy: chosen(1001, 'Demoson, Alex')}),
    ]);
  expect(patient.timelineItems).toHaveLength(KINDS.length);
  // For this kind the stored record of the button carries the key of the entry that it made, where
  // the records in the first test are keyed by the button's id.
  const intubation = patient.intubationStateList as {key: string}[];
  expect(patient.quickActionsList).toContainEqual(expect.objectContaining({procName: 'Intubation', key: intubation[0]?.key}));
});

// The option lists are left unloaded here, so the choice of a button can't be found by name or
// number. The button's two titles must then be in the comments, for example "Button 0 at once" for
// the first one.
test('what the lists of the service lack is said in words', async () => {
  // Takes the rows that choose by procedureAction. Immobilization chooses through procInfo and
  // drops out here; button 99 brings it back with nothing to choose.
  const choosing = KINDS.filter(([, {procedureAction}]) => procedureAction);
  const medication = ['Medication', {procedureAction: '104', procInfo: '||1|1|12'}] as const;
  // Operations is left out because its action needs no list: the table gives it an empty path, and
  // its press sets safetyBrief directly. Medication is added with a dose unit and a route that are
  // numbers without a list.
  const kinds = [...choosing.filter(([type]) => type !== 'Operations'), medication];
  const buttons = kinds.map(([procName, button], id) => row(id, {...button, procName, title2: 'at once'}));
  // An empty procedureAction and no procInfo ask for nothing, so nothing is lacking and the
  // comments must stay empty.
  const {press, pcrId} = await withButtons(...buttons, row(99, {procName: 'Immobilization', procedureAction: ''}));
  for (const id of [...kinds.keys(), 99]) press(id);
  await saved();
  const patient = await storedPatient(pcrId);
  for (const [id, [type]] of kinds.entries())
    expect(entriesOf(patient, kindOf(type)), type).toMatchObject([{comments: `Button ${id} at once`}]);
  // This one names nothing.
  expect(entriesOf(patient, kindOf('Immobilization'))).toMatchObject([{comments: ''}]);
});

// Three buttons are pressed and two vitals entries are expected, so a missing kind, null or
// undefined, is treated differently from a name that isn't known.
test('a button that names no kind documents vitals', async () => {
  const {press, pcrId} = await withButtons(row(1, {procName: null}), row(2, {procName: undefined}), row(3, {procName: 'Unheard of'}));
  for (const id of [1, 2, 3]) press(id);
  await saved();
  expect((await storedPatient(pcrId)).patientVitals).toHaveLength(2);
});

test('a press that can not be stored is told, not reported as done, and stored with the next', async () => {
  const {getState, press, pcrId} = await withButtons(row(1, {procName: 'Extrication'}));
  // Makes each write of the service database fail until mockRestore is called, as if the device
  // had no room left.
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  press(1);
  await saved();
  // A failed write must reach the crew as an alert that names the button, and news must stay null,
  // since it speaks of presses that were stored.
  expect(getState().alert).toMatchObject({showAlert: true, message: expect.stringContaining('Button 1 could not be stored')});
  expect(getState().quickActions.news).toBeNull();
  // Writing has to work again before the second press, which is expected to bring the first entry
  // along.
  full.mockRestore();
  press(1);
  await saved();
  // Two entries: the one whose write failed and the one just pressed. The first was therefore kept
  // and not dropped with the error.
  expect((await storedPatient(pcrId)).extricationStateList).toHaveLength(2);
  expect(getState().timeline.items).toHaveLength(2);
  expect(getState().quickActions.news).toMatchObject({message: 'Button 1 added to the activity log'});
});

// Button 1 is pressed at 0 and 120 seconds with a limit of 5 minutes, and button 2 at 240 seconds
// with a limit of 0, which must give no warning at all.
test('the latest press of a button warns when its time is up, on the page and by a notification', async () => {
  vi.spyOn(device.notifications, 'permission').mockResolvedValue('granted');
  const schedule = vi.spyOn(device.notifications, 'schedule').mockResolvedValue();
  const {getState, press} = await withButtons(row(1, {title2: '1 mg', timeToWarn: 5}), row(2, {timeToWarn: 0}));
  // The mock reads the variable at each call, so adding to now moves the clock for the code under
  // test.
  let now = Date.now();
  vi.spyOn(Date, 'now').mockImplementation(() => now);
  const starts = [];
  for (const id of [1, 1, 2]) {
    press(id);
    await saved();
    starts.push(now);
    now += 120_000;
  }
  const {expiries} = getState().quickActions;
  expect(expiries).toMatchObject([{message: '"Cardiac Arrest Button 1 1 mg timer has expired" '}]);
  // The warning counts from the second press and in whole seconds: the second of that press plus 5
  // × 60 = 300.
  expect(expiries[0]?.at).toBe(Math.floor((starts[1] ?? 0) / 1000) + 300);
  const [first, second] = schedule.mock.calls.map(([notification]) => notification);
  // Two calls for three presses, because button 2 has nothing to warn of. Both come from button 1.
  expect(schedule).toHaveBeenCalledTimes(2);
  expect(first?.at).toEqual(new Date((starts[0] ?? 0) + 300_000));
  // The same id in both calls marks them as one notification of one button, with the later press
  // giving the later time. The text on the page wraps the same words in quotation marks.
  expect(second).toMatchObject({id: first?.id, title: 'Nelv Morvix Vyn', body: 'Cardiac Arrest Button 1 1 mg timer has expired'});
});

// Buttons 1 and 3 share the label "Button 1", so the test shows how warnings of equal names are
// kept apart by id and by whether their time has come.
test('the next press of a button takes its warning away, and no other', async () => {
  const {getState, press} = await withButtons(
    row(1, {timeToWarn: 5}),
    row(2, {timeToWarn: 5}),
    row(3, {title1: 'Button 1', timeToWarn: 5}),
  );
  let now = Date.now();
  vi.spyOn(Date, 'now').mockImplementation(() => now);
  const warned = () => getState().quickActions.expiries.map(({id}) => id);
  for (const id of [1, 2]) press(id);
  // Eight minutes later the warnings of buttons 1 and 2, due after five, have both expired.
  now += 480_000;
  press(3);
  // Button 3 has the label of button 1, yet the warning of button 1 stays because it was already
  // due when 3 was pressed.
  expect(warned()).toEqual([1, 2, 3]);
  press(2);
  // Button 2 loses its old warning and gets a new one, which is put at the end.
  expect(warned()).toEqual([1, 3, 2]);
  press(1);
  // The press of button 1 replaces its own warning. That of button 3 has the same label and is
  // still five minutes from due, so it goes as well, while that of button 2 stays.
  expect(warned()).toEqual([2, 1]);
});

test('a tablet keeps the rows of the service, a phone joins them', () => {
  const at = (id: number, buttonRow: number, buttonCol: number) => row(id, {buttonRow, buttonCol});
  // Buttons 1 to 3 are given out of order on purpose. Button 4 lies in row 6, beyond the five rows
  // laid out, button 5 is of a kind that isn't shown, and button 6 is on another page, so these
  // three must be missing.
  const buttons = [at(1, 2, 1), at(2, 1, 2), at(3, 1, 1), at(4, 6, 1), row(5, {procName: 'Critical Care'}), row(6, {quickActionPage: 2})];
  const ids = (isWide: boolean) => buttonRows(buttons, 1, isWide).map(row => row.map(({id}) => id));
  expect(ids(true)).toEqual([[3, 2], [1]]);
  expect(ids(false)).toEqual([[3, 2, 1]]);
  // Spreads 24 buttons over rows 1 to 5. Joined into one run for a phone, they are cut off after
  // 21.
  const many = Array.from({length: 24}, (_, n) => at(n, 1 + (n % 5), n));
  expect(buttonRows(many, 1, false).flat()).toHaveLength(21);
});

// The third column is the time since the press in seconds. A button that was never pressed shows
// zeros whatever the clock says, hours start again after 24 (25 hours read 1:00:00), and a timer
// that runs down stops at 00:00.
test.each([
  ['not pressed yet', {count: 0}, 5000, '00:00'],
  ['a minute', {}, 65, '01:05'],
  ['an hour', {}, 3723, '1:02:03'],
  ['a day', {}, 25 * 3600, '1:00:00'],
  ['running down', {timerDirection: 'down'}, 0, '01:45'],
  ['nearly down', {timerDirection: 'down'}, 104, '00:01'],
  ['long down', {timerDirection: 'down'}, 500, '00:00'],
] as const)('the face of a timer: %s', (_, props, elapsed, shown) => {
  // 1 minute 45 is 105 seconds, so after 104 seconds one is left. A timer that counts up doesn't
  // add it: 65 seconds read 01:05.
  const startTime = {hours: 0, minutes: 1, seconds: 45};
  // The press was at 7000.9 seconds and must count as second 7000; rounding it up would show each
  // running face one second off. The props of the case come last so that they can replace count.
  expect(faceText({label: '', action: '', timer: true, count: 1, savedTime: 7_000_900, startTime, ...props}, 7000 + elapsed)).toBe(shown);
});

// Two shocks without a pause must give two entries and a count of 2, and leave the airway counter
// alone. The timeline on the screen must equal the stored one.
test('a shock of the cardiac-arrest page is in the report at once', async () => {
  const {dispatch, getState, pcrId} = await charting();
  dispatch(cardiacArrest.do.UPDATE_DEFIB());
  dispatch(cardiacArrest.do.UPDATE_DEFIB());
  await saved();
  const {timelineItems} = await storedPatient(pcrId);
  expect(timelineItems).toMatchObject([{labelHeader: 'Defib 200 J'}, {labelHeader: 'Defib 200 J'}]);
  expect(getState().timeline.items).toEqual(timelineItems);
  expect(getState().cardiacArrest).toMatchObject({defibButtonClickCount: 2, airwayButtonClickCount: 0});
});
