/*
 * Checks how an entry is merged when the stored chart has changed behind this tab, and how it
 * survives failed saves. This tab works through dispatched actions, while `elsewhere` writes
 * straight to the store, so the page here learns nothing of it. The next save here must then keep
 * the values it didn't change, whether they were added, replaced or deleted there. The stored
 * chart is read again after the saves to see what both sides have left.
 */
import {expect, test, vi} from 'vitest';
import {charting, SERVICE, saved, storedPatient} from '../../../test/crew';
import {ServiceDatabase} from '../../platform/database';
import {PcrStore} from '../../platform/pcrStore';
import type {Action} from '../../platform/slice';
import {addMedicationAdministered, newMedicationRow} from '../../procedures/addMedicationAdministered';
import {cardiac} from '../../procedures/cardiac';
import {type Entry, type EntryType, kindOf} from '../../reference/entryKinds';
import type {State} from '../../state';
import {vitals} from '../vitals';
import {withEntry, withoutEntry} from './entries';
import {entriesOf, patientOf, withPatient} from './patient';

/** Another tab stores values in the first entry of a kind. */
const elsewhere = (pcrId: string, type: EntryType, values: object) =>
  new PcrStore(SERVICE).changePCR(pcrId, report => {
    // The entry must have been stored by this tab before: with an empty list only the bare values
    // would be written, without a key.
    const [entry] = entriesOf(patientOf(report), kindOf(type));
    return withEntry(report, kindOf(type), {...(entry as Entry), ...values});
  });

test('two tabs write into the same vitals, and each leaves the values of the other', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const enter = async (action: Action) => {
    dispatch(action);
    dispatch(vitals.do.VITALS_ACTION_SAVE());
    await saved();
  };
  await enter(vitals.do.SET_HEART_RATE('72'));
  // This tab still shows 72 and has not touched it since its own save, so the 75 stored here must
  // win over it in the next save.
  await elsewhere(pcrId, 'Vitals', {respirationRate: '14', heartRate: '75'});
  await enter(vitals.do.SET_SPO2('98'));
  const stored = async () => (await storedPatient(pcrId)).patientVitals;
  expect(await stored()).toMatchObject([{heartRate: '75', respirationRate: '14', spo2: '98'}]);

  const [item] = getState().timeline.items;
  // The timeline follows the merged entry: it shows the 75 and the 14 from the other tab, which
  // were never typed here.
  expect(item?.keyValues?.map(({value}) => value)).toEqual(['75', '/', '14', '98', '']);
  dispatch(vitals.do.RESET_PATIENT_VITALS_STATE());
  // Opening the entry again brings the 75 onto the page, and later changes are measured against
  // that.
  dispatch({type: 'timeline/SET_VITAL_ITEM', payload: item} as Action);
  await saved();
  await elsewhere(pcrId, 'Vitals', {respirationRate: '16'});
  // Clearing is a change like any other: null differs from the 75 that was opened, so it is
  // written, while the 16 stored meanwhile stays.
  await enter(vitals.do.SET_HEART_RATE(null));
  expect(await stored()).toMatchObject([{heartRate: null, respirationRate: '16', spo2: '98'}]);
});

test('a temperature of another tab keeps its unit; vitals deleted there come back only with a change', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const save = async (...actions: Action[]) => {
    for (const action of [...actions, vitals.do.VITALS_ACTION_SAVE()]) dispatch(action);
    await saved();
    return (await storedPatient(pcrId)).patientVitals;
  };
  await save(vitals.do.SET_HEART_RATE('72'));
  // Temperature and unit arrive together, while the page here has no temperature at all.
  await elsewhere(pcrId, 'Vitals', {temperature: '37', temperatureType: 'C'});
  // The page shows the usual unit while it has no temperature.
  const written = await save(vitals.do.SET_TEMPERATURE_TYPE('F'), vitals.do.SET_HEART_RATE('75'));
  // The F set here must not be joined to the 37 stored there, or 37 °C would read as 37 °F. The
  // heart rate was really changed and is written.
  expect(written).toMatchObject([{heartRate: '75', temperature: '37', temperatureType: 'C'}]);
  const {key} = getState().vitals;
  // Deletes the entry in the store only; the page here still has it open under the same key.
  await new PcrStore(SERVICE).changePCR(pcrId, report => withPatient(report, withoutEntry(patientOf(report), kindOf('Vitals'), key)));
  // The rate is already 75, so nothing differs from what was last known and the deletion stands.
  expect(await save(vitals.do.SET_HEART_RATE('75'))).toEqual([]);
  // The 98 is a real change, so the whole entry is written again, with the 75 that the page still
  // holds.
  expect(await save(vitals.do.SET_SPO2('98'))).toMatchObject([{heartRate: '75', spo2: '98'}]);
});

test('what could not be stored of an entry is not lost when it is opened again', async () => {
  const {dispatch, getState, pcrId} = await charting();
  // The failed saves below are expected; their error output would only clutter the run.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const save = async (action: Action) => {
    dispatch(action);
    dispatch(vitals.do.VITALS_ACTION_SAVE());
    await saved();
  };
  await save(vitals.do.SET_HEART_RATE('72'));
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  await save(vitals.do.SET_RESPIRATION_RATE('14'));
  // Emptying the page makes sure that the values seen after reopening don't simply come from what
  // was left on it.
  dispatch(vitals.do.RESET_PATIENT_VITALS_STATE());
  dispatch({type: 'timeline/SET_VITAL_ITEM', payload: getState().timeline.items[0]} as Action);
  await saved();
  // The device has room again only after the entry was opened, so the next save must bring the 14
  // along with the 98.
  full.mockRestore();
  await save(vitals.do.SET_SPO2('98'));
  expect((await storedPatient(pcrId)).patientVitals).toMatchObject([{heartRate: '72', respirationRate: '14', spo2: '98'}]);
});

test('a value that could not be stored stays away once it was taken back', async () => {
  const {dispatch, pcrId} = await charting();
  for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  const save = async (action: Action) => {
    dispatch(action);
    await saved();
  };
  await save(cardiac.do.SET_JOULES('150'));
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  // None of these three saves reaches the store, where the joules are still 150. The last one sets
  // them back to that value, so only the comment remains as a difference.
  await save(cardiac.do.SET_JOULES('1500'));
  await save(cardiac.do.SET_COMMENTS('Shock advised'));
  await save(cardiac.do.SET_JOULES('150'));
  full.mockRestore();
  await save(cardiac.do.SET_DATE('06/14/26'));
  // The first save that succeeds stores the waiting comment with the date, and no trace of the
  // 1500.
  expect((await storedPatient(pcrId)).cardiacStateList).toMatchObject([{joules: '150', comments: 'Shock advised', date: '06/14/26'}]);
});

test('so do two tabs in the same procedure', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const {dispatch, pcrId} = await charting();
  dispatch(cardiac.do.SET_ACTION({id: 'Defibrillation', name: 'Defibrillation'}));
  await saved();
  // The joules are stored by the other tab alone; the page here has none.
  await elsewhere(pcrId, 'Cardiac', {joules: '200'});
  dispatch(cardiac.do.SET_COMMENTS('Shock advised'));
  await saved();
  const {cardiacStateList, timelineItems} = await storedPatient(pcrId);
  expect(cardiacStateList).toMatchObject([{action: {id: 'Defibrillation'}, joules: '200', comments: 'Shock advised'}]);
  // The item's text is made from the merged entry: made from this page it would lack the joules.
  expect(timelineItems?.[0]?.eventSubHeader).toContain('Joules: 200');
});

test('medications are stored in the order of their cards, whichever is filled in first', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const {SET_DOSE, ADD_MEDICATION_ADMINISTERED} = addMedicationAdministered.do;
  for (const _ of [1, 2]) dispatch(ADD_MEDICATION_ADMINISTERED());
  const cards = getState().addMedicationAdministered.addMedicationAdministeredData;
  // Each card is saved before the one above it is filled in, so the order of the saves is the
  // reverse of the order of the cards.
  for (const medicationAdministered of cards.toReversed()) {
    dispatch(SET_DOSE({dose: medicationAdministered.key, medicationAdministered}));
    await saved();
  }
  const [entry] = (await storedPatient(pcrId)).medicationAdministeredStateList as State['addMedicationAdministered'][];
  expect(entry?.addMedicationAdministeredData.map(({dose}) => dose)).toEqual(cards.map(({key}) => key));
});

test('medications that two tabs add to one entry are both documented', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const {SET_MEDICATION, ADD_MEDICATION_ADMINISTERED} = addMedicationAdministered.do;
  const rows = () => getState().addMedicationAdministered.addMedicationAdministeredData;
  const give = async (name: string) => {
    dispatch(ADD_MEDICATION_ADMINISTERED());
    // The rows are read again after the new one was added, so the last is the new one. The
    // fallback only satisfies the type, as `at` may give undefined.
    dispatch(SET_MEDICATION({medication: {id: name, name}, medicationAdministered: rows().at(-1) ?? newMedicationRow()}));
    await saved();
  };
  await give('Aspirin');
  // The rows known here keep their keys and the Glucagon row comes after them, as if the other tab
  // had opened the same entry and added to it.
  await elsewhere(pcrId, 'Medication', {
    addMedicationAdministeredData: [...rows(), {...newMedicationRow(), medication: {id: 'Glucagon', name: 'Glucagon'}}],
  });
  await give('Naloxone');
  const [entry] = (await storedPatient(pcrId)).medicationAdministeredStateList as State['addMedicationAdministered'][];
  // A card without a medication yields an empty list and so drops out of the names.
  const given = entry?.addMedicationAdministeredData.flatMap(({medication}) => medication?.name ?? []);
  // Naloxone was added on a page that never showed Glucagon, yet neither replaces the other.
  expect(given).toEqual(['Aspirin', 'Glucagon', 'Naloxone']);
});
