/*
 * Checks by one table that the kinds of procedure behave alike, from their registration to the
 * stored entry. For each procedure the crew's actions are dispatched between `beginProcedure` and
 * `leaveProcedure`, and the result is compared in the patient's storage, in the timeline and in
 * the reopened form. `ENTRIES` gives the actions and the exact description, line breaks and spaces
 * included. A change to a `describe` function therefore has to be repeated there.
 */
import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import {messageOf} from '../fieldrules/fieldChecks';
import type {Action, Creator} from '../platform/slice';
import {ENTRY_KINDS, type Entry, type EntryType} from '../reference/entryKinds';
import type {PicklistOption} from '../reference/picklistOption';
import {addMedicationAdministered, newMedicationRow} from './addMedicationAdministered';
import {airway} from './airway';
import {cardiac} from './cardiac';
import {childbirthOB} from './childbirthOB';
import {drain} from './drain';
import {hospitalNotify} from './hospitalNotify';
import {imagingUltrasound} from './imagingUltrasound';
import {immobilization} from './immobilization';
import {initiateIv} from './initiateIv';
import {intubation} from './intubation';
import {procedures} from './kinds';
import {labs} from './labs';
import {medicalConsult} from './medicalConsult';
import {operations} from './operations';
import {newPnMedicationRow, pnMedication} from './pnMedication';
import {pnProcedure} from './pnProcedure';
import {beginProcedure, leaveProcedure} from './procedure';
import {rescue} from './rescue';
import {titrate} from './titrate';
import {ventilator} from './ventilator';
import {woundCare} from './woundCare';

/**
 * Id and name are the same text, so one word makes a complete option and can be found again in the
 * description.
 */
const option = (name: string): PicklistOption => ({id: name, name});

/** What a crew enters, and what the timeline says of it. */
const ENTRIES: {readonly [type in EntryType]?: readonly [actions: readonly Action[], description: string]} = {
  Medication: [
    [
      addMedicationAdministered.do.SET_ADD_MEDICATION_ADMINISTERED_DATA([
        {...newMedicationRow(), medication: option('Aspirin'), dose: '324', doseUnit: option('mg'), route: option('Oral')},
        {...newMedicationRow(), lotNumber: '7'},
        {...newMedicationRow(), medication: option('Fentanyl'), dose: '50', doseUnit: option('mcg'), route: option('IV'), wasted: true},
      ]),
      addMedicationAdministered.do.SET_COMMENTS('chewed'),
    ],
    'Aspirin By Kim, 324 mg, Via Oral, Medication not chosen By Kim,  , Via , Fentanyl By Kim, 50 mcg, Via IV, Comments: chewed',
  ],
  PnMedication: [
    [
      pnMedication.do.SET_ADD_PN_MEDICATION_DATA([
        {...newPnMedicationRow(), medId: option('Aspirin'), value: option('Refused'), medDose: '324', medDoseUnit: option('mg')},
      ]),
    ],
    'Medication : Aspirin, Refused, Dose : 324 mg , Via : , ',
  ],
  PnProcedure: [[pnProcedure.do.SET_PN_PROCEDURE({id: 1, code: 8, procId: {id: 7}})], ''],
  Cardiac: [
    [cardiac.do.SET_ACTION(option('12-Lead EKG')), cardiac.do.SET_LEAD_CHANGE([option('V1'), option('V2')])],
    'By Kim, Action: 12-Lead EKG, \n      \n      \n      Lead Change: V1,V2, \n      Success: Yes, Comments: .',
  ],
  Intubation: [
    [intubation.do.SET_SIZE('75'), intubation.do.SET_DISTANCE('23'), intubation.do.SET_ATTEMPTS('2')],
    'By Kim, Size: 75, Depth: 23, Attempts: 2, Success: Yes, Comments: .',
  ],
  Airway: [
    [airway.do.SET_ACTION(option('BiPAP')), airway.do.SET_INSPIRATORY_PRESSURE('12'), airway.do.SET_AIR_TEMPERATURE('70')],
    'By Kim, Action: BiPAP, Flow: , FiO2: ,\n      Humidity: , Air Temperature: 70° F,\n      \n      \n      \n      Inspiratory Pressure: 12, \n      Expiratory Pressure: , \n      Attempts: 1, Success: Yes, Comments: .',
  ],
  Childbirth: [
    [childbirthOB.do.SET_ACTION(option('Fetal Assessment')), childbirthOB.do.SET_DTR(option('2+')), childbirthOB.do.SET_FETAL_HR('140')],
    'By Kim, Action: Fetal Assessment, Fetal HR: 140,\n      Contractions Freq: , Contractions Dur: ,\n      Variability: , \n      Accelerations: , \n      Deceleration: , \n      UC Strength: , \n      DTR: 2+, \n      Attempts: 1, Success: Yes, Comments: .',
  ],
  'Initiate IV': [
    [initiateIv.do.SET_SITE(option('Left Hand')), initiateIv.do.SET_GAUGE('18'), initiateIv.do.SET_TYPE(option('Saline Lock'))],
    'By Kim, Site: Left Hand, Gauge: 18, Type: Saline Lock,\n      Attempts: 1, Success: Yes, Comments: .',
  ],
  Immobilization: [
    [immobilization.do.SET_DEVICES_USED([option('Collar'), option('Board')]), immobilization.do.SET_SITE([option('Neck')])],
    'By Kim, Option: , Devices Used: Collar,Board,\n      Assessment: , Site: Neck, Comments: .',
  ],
  'Medical Consult': [
    [medicalConsult.do.SET_OTHER_PHYSICIAN('Dr. No'), medicalConsult.do.SET_METHOD(option('Radio'))],
    'By Kim, Physician: Dr. No, Method: Radio,\n      Attempts: 1, Success: Yes, Comments: .',
  ],
  Ventilator: [
    [ventilator.do.SET_FIO2('40'), ventilator.do.SET_AIR_TEMPERATURE_UNIT(false), ventilator.do.SET_AIR_TEMPERATURE('21.5')],
    'By Kim, Action: Initiate, FiO2: 40,\n      Air Temperature: 21.5° C, Comments: .',
  ],
  Extrication: [[], 'By Kim, Attempts: 1, Success: Yes, Comments: .'],
  Operations: [[operations.do.SET_STRETCHER_CHAIR_MOVING_TO(true)], 'By Kim,\n      Attempts: 1, Success: Yes, Comments: .'],
  'Wound Care': [[woundCare.do.SET_SUCCESSFUL_ATTEMPT(false)], 'By Kim,\n      Attempts: 1, Success: No, Comments: .'],
  Rescue: [[rescue.do.SET_TYPES([option('Vehicle')])], 'By Kim,\n      Comments: .'],
  'Hosp. Notify': [
    [hospitalNotify.do.SET_METHOD(option('Radio')), hospitalNotify.do.SET_COMMENTS('STEMI')],
    'By Kim,\n      Comments: STEMI.',
  ],
  'Imaging/Ultrasound': [
    [imagingUltrasound.do.SET_TYPE(option('FAST')), imagingUltrasound.do.SET_FINDINGS(option('Free fluid'))],
    'By Kim,\n      Type: FAST, Location: , Findings: Free fluid, Comments: .',
  ],
  Drain: [
    [drain.do.SET_ACTION(option('Foley')), drain.do.SET_SUCCESSFUL_ATTEMPT(false)],
    'By Kim, Action: Foley,\n        Attempts: 1, Success: false, Comments: .',
  ],
  Titrate: [
    [titrate.do.SET_OTHER_OPTION('Ketamine drip'), titrate.do.SET_NEW_DOSE('0.5'), titrate.do.SET_RATE(option('mg'))],
    'By Kim, Medication: Ketamine drip,\n      Route: ,\n      New Dose/ Rate: 0.5 mg, Comments: .',
  ],
  Labs: [
    [labs.do.SET_LAB_VALUE({labName: 'PH_ABG', value: '7.35'}), labs.do.SET_LAB_VALUE({labName: 'BE', value: '-1.5'})],
    'By Kim, Lab values: attempts:1,BE:-1.5,PH_ABG:7.35, Comments: .',
  ],
};

test('every kind has names of its own, is offered in the menu and stores its type', () => {
  // Each value carries the name of its property, so a slice and a route may share a word; only two
  // kinds with the same slice, or the same route, collide.
  const names = (['type', 'slice', 'list', 'route', 'opener'] as const).flatMap(name => ENTRY_KINDS.map(kind => `${name} ${kind[name]}`));
  // The first item of `chooser` must differ between procedures too. One procedure without a
  // chooser would pass here as a lone "chooser undefined", which is why that is checked on its own
  // below.
  const numbers = procedures.map(({kind}) => `chooser ${kind.chooser?.[0]}`);
  const all = [...names, ...numbers];
  // `indexOf` finds the first occurrence, so only repetitions are left: of a, b, a the second a
  // remains. Comparing with an empty list makes a failure name the duplicates.
  expect(all.filter((name, place) => all.indexOf(name) < place)).toEqual([]);
  expect(procedures.filter(({kind}) => !kind.chooser).map(({kind}) => kind.type)).toEqual([]);
  // A form whose initial state has no `type` takes the one of its kind here, so only a form that
  // states a different type is reported.
  const stored = procedures.map(({kind, form}) => [kind.type, (form.initial as {readonly type?: string}).type ?? kind.type]);
  expect(stored.filter(([type, own]) => type !== own)).toEqual([]);
});

// Runs once for each procedure in the list, with its title in the name of the test.
test.each(procedures.map(row => [row.title, row] as const))(
  '%s: each visit makes one entry, which is opened again under its key and deleted with its item',
  async (_, row) => {
    const {dispatch, getState, pcrId} = await charting();
    const app = {put: dispatch, state: getState};
    // Reads the storage anew at each call, so it shows the latest entries only after `saved()` has
    // been awaited.
    const entries = async () => (await storedPatient(pcrId))[row.kind.list] as readonly Entry[];
    // The kinds share no common type for their setters and entries, so the table is looked up by
    // the type's text, which may find nothing.
    const [actions, description] = ENTRIES[row.kind.type as EntryType] ?? [];
    // `ENTRIES` is partial to the compiler, so a new kind without a row there is first noticed
    // here. An empty list of actions, as for Extrication, is accepted.
    if (!actions) throw new Error(`ENTRIES above lacks ${row.kind.type}: what does the timeline say of it?`);

    // The assessor is entered on both visits, which is why the descriptions speak of Kim.
    const by = (row.setters.SET_ASSESSED_BY as unknown as Creator<[PicklistOption]>)(option('Kim'));
    // The first visit enters everything and the second only the assessor. Saving is awaited after
    // each one, so both have reached the storage before they are compared.
    for (const entry of [[by, ...actions], [by]]) {
      beginProcedure(app, row);
      for (const action of entry) dispatch(action);
      leaveProcedure(app, row);
      await saved();
    }
    const [first, second] = await entries();
    expect(await entries()).toHaveLength(2);
    // Different keys show that the second visit began an entry of its own and did not write over
    // the first.
    expect(first?.key).not.toBe(second?.key);

    // The timeline item bears the key of its entry, which is how the two are matched here.
    const item = getState().timeline.items.find(({key}) => key === first?.key);
    expect(item).toMatchObject({event: row.kind.event, eventSubHeader: description});
    // The item itself tells which action opens it. Dispatching that type with the item as payload
    // stands for a press on its row, after which the form must hold the first entry again. The
    // second one was in the form last, so a form that was left alone would fail.
    dispatch({type: item?.rowActionType, payload: item} as Action);
    await saved();
    expect(row.form.record(getState())).toMatchObject({key: first?.key, assessedBy: option('Kim')});
    // The deletion starts from the timeline but must reach the stored list as well. Both are
    // checked for the second entry, so removing too much fails just as removing nothing does.
    (dispatch as (action: object) => void)({type: 'timeline/DELETE_TIMELINE_ITEM', payload: item});
    await saved();
    expect(await entries()).toEqual([second]);
    expect(getState().timeline.items.map(({key}) => key)).toEqual([second?.key]);
  },
);

test('a date or time that is none is told, whatever the kind', () => {
  // Field checks are found by the type of the setter's action. A message of any wording will do,
  // since undefined is what counts as silence.
  const told = (setter: Creator<never[]> | undefined, value: string) => messageOf(setter?.type ?? '', value, false) !== undefined;
  // No calendar has a month 13 with a day 45, and no clock shows 25:00. A procedure is listed as
  // soon as one of the two passes without a message, and its title then appears in the failure.
  const silent = procedures.filter(({setters}) => !told(setters.SET_DATE, '13/45/26') || !told(setters.SET_TIME, '25:00'));
  expect(silent.map(({title}) => title)).toEqual([]);
});
