/*
 * Checks that what the crew types reaches the stored chart, or is reported as not stored, when a
 * save fails, is slow, or meets a chart that is being created, closed or taken. The tests dispatch
 * actions, wait with `saved()` for the saves to settle, then compare the stored chart with the
 * state. Where no wait stands between two steps, the second is meant to come while the save of the
 * first is still pending. A full device is played by letting `ServiceDatabase.change` reject,
 * which leaves the writes waiting for a later save or retry.
 */
import {expect, test, vi} from 'vitest';
import {charting, crewAtWork, SERVICE, saved, stored, storedPatient} from '../../../test/crew';
import {patientDemographics} from '../../patient/patientDemographics';
import {ServiceDatabase} from '../../platform/database';
import type {PcrDocument} from '../../platform/pcrStore';
import {type Action, batch} from '../../platform/slice';
import {addMedicationAdministered} from '../../procedures/addMedicationAdministered';
import {cardiac} from '../../procedures/cardiac';
import {quickActions} from '../../procedures/quickActions/quickActions';
import type {State} from '../../state';
import {vitals} from '../vitals';
import {closeChart, createChart, openChart} from './pcrDocument';
import {retryUnsaved} from './saves';
import {type TimelineItem, timeline} from './timeline';

const enRoute = (time: string) => ({type: 'times/SET_EN_ROUTE_TIME', time});

async function crew() {
  const {dispatch: put, getState: state, pcrId} = await charting();
  // The engine functions take this pair as their `app`, so a test can call them as a screen would.
  const app = {put, state};
  // Setting the rate only changes the page; the save action after it is what asks for the entry to
  // be stored.
  const typeHeartRate = (rate: string) => {
    put(vitals.do.SET_HEART_RATE(rate));
    put(vitals.do.VITALS_ACTION_SAVE());
  };
  /** Documents vitals, leaves their page and gives their item. */
  const takenVitals = async () => {
    typeHeartRate('80');
    put(vitals.do.SET_TIME('10:30:00'));
    put(vitals.do.VITALS_ACTION_SAVE());
    await saved();
    // The page is left only after the save, so the first timeline item is the stored entry and the
    // page no longer holds it.
    put(vitals.do.RESET_PATIENT_VITALS_STATE());
    return state().timeline.items[0] as TimelineItem;
  };
  const tap = async (payload: TimelineItem) => {
    put(timeline.do.SET_VITAL_ITEM({payload}));
    await saved();
  };
  return {...app, app, pcrId, typeHeartRate, takenVitals, tap};
}
/** Runs the steps while nothing can be stored. */
async function onFullDevice(steps: () => void) {
  // The method is replaced on the prototype, so it fails for every database object, also for one
  // that is made only during a save.
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  steps();
  // The saves run after the dispatch has returned. Restoring the method before they settle would
  // let them reach the real database.
  await saved();
  full.mockRestore();
}

test('a call time typed while the chart is being created can be cleared', async () => {
  const {app, put, state} = await crew();
  // There is no wait after this, so the time is typed before the new chart has been stored.
  createChart(app);
  put(enRoute('10:30:00'));
  await saved();
  put(enRoute(''));
  await saved();
  // The id is read only now, because `createChart` has replaced the chart that `crew` opened.
  expect(await stored(state().home.pcrId)).toMatchObject({times: {enRouteTime: ''}});
});

test('what waits behind a save is stored, though the system closes the database during that one', async () => {
  const {put, state, typeHeartRate, pcrId} = await crew();
  // The spy calls through and only collects the transactions, so that `close` can reach each one
  // and, through it, its database.
  const begun = vi.spyOn(IDBDatabase.prototype, 'transaction');
  const close = () => {
    for (const {value} of begun.mock.results) {
      try {
        // Aborting a transaction that has already finished throws, which is expected for the
        // earlier ones; the closing below must still follow.
        value.abort();
      } catch {
        // It has ended.
      }
      value.db.close();
    }
  };
  // Taken before the spy is set, so that calling it from the replacement doesn't lead back into
  // the replacement.
  const write = IDBObjectStore.prototype.put;
  let writes = 0;
  const writing = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore, record) {
    // At the second put, all transactions collected so far are aborted and their databases closed
    // before the real put is tried, so that save is cut off in the middle.
    if (++writes === 2) close();
    return write.call(this, record);
  });
  put(enRoute('10:30:00'));
  // The first write has begun.
  await new Promise(done => setTimeout(done));
  // Both changes are made while the first save is under way, so they have to wait behind it.
  put(patientDemographics.do.SET_LAST_NAME('Whitcombe'));
  typeHeartRate('80');
  await saved();
  writing.mockRestore();
  begun.mockRestore();
  expect(await storedPatient(pcrId)).toMatchObject({patientDemographics: {lastName: 'Whitcombe'}, patientVitals: [{heartRate: '80'}]});
  // Storing the values is not enough: the title bar must not go on saying that something waits.
  expect(state().home.notStored).toBe(false);
});

test('a call time that was stored only at the second try can be cleared', async () => {
  const {app, put, pcrId} = await crew();
  await onFullDevice(() => put(enRoute('10:30:00')));
  // True means that `isWaiting` finds nothing more of this chart, so the time has been stored
  // before the next step clears it.
  expect(await retryUnsaved(pcrId, app)).toBe(true);
  put(enRoute(''));
  await saved();
  expect(await stored(pcrId)).toMatchObject({times: {enRouteTime: ''}});
});

test('what a full device kept back does not undo what was typed or deleted since', async () => {
  const {app, put, pcrId, typeHeartRate, takenVitals, tap} = await crew();
  const item = await takenVitals();
  await tap(item);
  // Two writes are left waiting here, heart rate 90 for the entry that was opened and joules 200
  // for the cardiac entry.
  await onFullDevice(() => {
    typeHeartRate('90');
    put(vitals.do.RESET_PATIENT_VITALS_STATE());
    put(cardiac.do.SET_JOULES('200'));
  });
  // This save takes the waiting writes along, so joules 200 and the comment end up in one entry.
  put(cardiac.do.SET_COMMENTS('shock'));
  put(timeline.do.DELETE_TIMELINE_ITEM({payload: item}));
  closeChart(app);
  await saved();
  // The empty list shows that the write of heart rate 90, which had waited, did not bring the
  // deleted vitals back.
  expect(await storedPatient(pcrId)).toMatchObject({patientVitals: [], cardiacStateList: [{joules: '200', comments: 'shock'}]});
});

test('vitals that could not be stored stay on the timeline and are opened from there', async () => {
  const {put, state, typeHeartRate, tap} = await crew();
  await onFullDevice(() => typeHeartRate('90'));
  // Noted before the page is reset, to prove below that the tap opens this very entry and not a
  // new one.
  const {key} = state().vitals;
  put(vitals.do.RESET_PATIENT_VITALS_STATE());
  // The item exists although nothing was stored: after a failure `changeReport` draws the timeline
  // from the stored report plus the waiting writes.
  await tap(state().timeline.items[0] as TimelineItem);
  expect(state().vitals).toMatchObject({key, heartRate: '90'});
});

test('a chart that lost its last changes keeps no failure of the next chart from the crew', async () => {
  const {app, put, state} = await crew();
  // The steps follow each other without a wait, so the first chart's failure arrives when the next
  // has already been asked for. `showWaiting` sets the flag only for the chart that is shown.
  await onFullDevice(() => {
    put(enRoute('10:30:00'));
    createChart(app);
    put(enRoute('11:00:00'));
  });
  expect(state().home.notStored).toBe(true);
});

test('an entry for which an odd chart has no place is told, and holds up no other change', async () => {
  const {put, state, report, rewrite} = await crewAtWork();
  // A text stands where a list belongs, so the cardiac write can't be made.
  const odd = {patient: {cardiacStateList: 'lost'}};
  await rewrite(report => ({...report, ...odd}));
  put(cardiac.do.SET_JOULES('150'));
  put(enRoute('10:30:00'));
  // `writeUnsaved` catches the error of one write and goes on with the report as it was before it:
  // the odd value stays untouched and the call time is stored.
  expect(await report()).toMatchObject({...odd, times: {enRouteTime: '10:30:00'}});
  // The cardiac change still waits under its own key, so the flag stays on.
  expect(state().home.notStored).toBe(true);
});

test('a chart that another tab has taken while this one stood still is closed, and nothing more is stored of it', async () => {
  const {app, pcrId, state, typeHeartRate} = await crew();
  // Overwrites the mark of the tab that holds the chart. The next save then gets no report to
  // change, and `changeReport` takes that as a sign to leave the chart.
  await new ServiceDatabase(SERVICE).update(pcrId, {taken: 'by another'}, 'pcrDocs');
  // Read after the mark was changed, so the comparison below covers the mark as well.
  const before = await stored(pcrId);
  typeHeartRate('80');
  await saved();
  expect(state().home).toMatchObject({pcrId: '', pcr: null});
  expect(state().alert.message).toContain('another tab has it');
  expect(await stored(pcrId)).toEqual(before);
  // Closed there, it can be opened here again.
  openChart(app, before as PcrDocument);
  await saved();
  typeHeartRate('81');
  await saved();
  // `toMatchObject` also compares the length of arrays, so a second entry with the refused rate of
  // 80 would fail here.
  expect(await storedPatient(pcrId)).toMatchObject({patientVitals: [{heartRate: '81'}]});
});

test('vitals opened while they are being moved keep their new time', async () => {
  const {put, state, takenVitals, tap} = await crew();
  const item = await takenVitals();
  // The move from 10:30:00 to 11:00:00 is not waited for, and the tap hands over the item with its
  // old time. The page has to show the new one all the same.
  put(timeline.do.SET_EDITED_ITEM({payload: {...item, labelHeader: '11:00:00', subHeader: '06/14/26'}}));
  await tap(item);
  expect(state().vitals).toMatchObject({key: item.key, time: '11:00:00'});
});

test('a press belongs to the chart in which it was made, however slowly the one before is stored', async () => {
  const {app, put, state, pcrId} = await crew();
  const button = {id: 3, quickActionPage: 1, title1: 'Pulse', procName: null, buttonRow: 1, buttonCol: 1};
  put(quickActions.do.SET_QUICK_ACTION_BUTTONS([button]));
  // The button's id is the number 3, but the action carries it as text.
  const press = () => put(quickActions.do.SET_SELECTED_QUICK_ACTION_BUTTON_ID({payload: '3'}));
  press();
  // No wait on either side: both presses are made before the first has been stored.
  createChart(app);
  press();
  await saved();
  // Were a press stored in whichever chart is open when its turn comes, the new chart would hold
  // two vitals and the old one none.
  for (const id of [pcrId, state().home.pcrId as string]) expect((await storedPatient(id)).patientVitals).toHaveLength(1);
});

test('a chart closed while the one before is still being stored leads where its Close was to lead', async () => {
  const {app, state} = await crew();
  const left = vi.fn();
  createChart(app);
  // Close is pressed while the new chart is still being made; its callback must be neither dropped
  // nor run twice.
  closeChart(app, left);
  await saved();
  expect(left).toHaveBeenCalledOnce();
  expect(state().home).toMatchObject({pcrId: '', isLoading: false});
});

test('what is typed is on its way to the device before the page redraws', async () => {
  const {dispatch, subscribe} = await charting();
  const steps: string[] = [];
  // The original method, taken before the spy replaces it, so the write is noted and still carried
  // out.
  const {transaction} = IDBDatabase.prototype;
  const writing = vi.spyOn(IDBDatabase.prototype, 'transaction').mockImplementation(function (this: IDBDatabase, ...request) {
    steps.push('write');
    return transaction.apply(this, request);
  });
  // Screens draw as soon as the typing has been heard to its end.
  const leave = subscribe(() => queueMicrotask(() => steps.push('redraw')));
  // The batch is one dispatch, so value and save are heard together and the order of the first
  // write and the first redraw can be compared.
  dispatch(batch([vitals.do.SET_HEART_RATE('72'), vitals.do.VITALS_ACTION_SAVE()]));
  await saved();
  leave();
  writing.mockRestore();
  // Only the first two steps count, as later saves and redraws may add more.
  expect(steps.slice(0, 2)).toEqual(['write', 'redraw']);
});

test('what could not be stored of an entry is not lost when it is opened again', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const save = async (action: Action) => {
    dispatch(action);
    dispatch(vitals.do.VITALS_ACTION_SAVE());
    await saved();
  };
  await save(vitals.do.SET_HEART_RATE('72'));
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  await save(vitals.do.SET_RESPIRATION_RATE('14'));
  dispatch(vitals.do.RESET_PATIENT_VITALS_STATE());
  // Opened while the device is still full, so the respiration rate can only come from the writes
  // that wait, not from the database.
  dispatch({type: 'timeline/SET_VITAL_ITEM', payload: getState().timeline.items[0]} as Action);
  await saved();
  full.mockRestore();
  await save(vitals.do.SET_SPO2('98'));
  // A page filled from the database alone would have lacked the 14, and the save of the 98 could
  // then have dropped it.
  expect((await storedPatient(pcrId)).patientVitals).toMatchObject([{heartRate: '72', respirationRate: '14', spo2: '98'}]);
});

test('a value that could not be stored stays away once it was taken back', async () => {
  const {dispatch, pcrId} = await charting();
  const save = async (action: Action) => {
    dispatch(action);
    await saved();
  };
  await save(cardiac.do.SET_JOULES('150'));
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  await save(cardiac.do.SET_JOULES('1500'));
  await save(cardiac.do.SET_COMMENTS('Shock advised'));
  // The same section and entry give the same key, so each new write replaces the waiting one, and
  // the 1500 has no write of its own left.
  await save(cardiac.do.SET_JOULES('150'));
  full.mockRestore();
  await save(cardiac.do.SET_DATE('06/14/26'));
  expect((await storedPatient(pcrId)).cardiacStateList).toMatchObject([{joules: '150', comments: 'Shock advised', date: '06/14/26'}]);
});

test('medications are stored in the order of their cards, whichever is filled in first', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const {SET_DOSE, ADD_MEDICATION_ADMINISTERED} = addMedicationAdministered.do;
  for (const _ of [1, 2]) dispatch(ADD_MEDICATION_ADMINISTERED());
  const cards = getState().addMedicationAdministered.addMedicationAdministeredData;
  // The last card is filled in first. `toReversed` gives a copy, so `cards` keeps the order that
  // is expected below.
  for (const medicationAdministered of cards.toReversed()) {
    // The card's own key serves as its dose, so the stored doses tell which card stands where.
    dispatch(SET_DOSE({dose: medicationAdministered.key, medicationAdministered}));
    await saved();
  }
  const [entry] = (await storedPatient(pcrId)).medicationAdministeredStateList as State['addMedicationAdministered'][];
  expect(entry?.addMedicationAdministeredData.map(({dose}) => dose)).toEqual(cards.map(({key}) => key));
});
