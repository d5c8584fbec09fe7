/*
 * Keeps the set of vital signs being edited, derives its mean pressure and score totals, and
 * writes it to the report as a row with a timeline item. Setters change the slice, and watchers
 * react to them by putting further actions, so one typed value can set off a chain up to the save.
 * A row tied to a monitor event also passes its date, time and mark on to the linked procedure.
 * Work that waits for the report compares the state at its start with the current one before it
 * touches the slice.
 */
import {clearErrorMessageForAction} from '../fieldrules/ruleErrors';
import {rules} from '../fieldrules/rules';
import {getCurrentDate, getCurrentTime} from '../platform/dateTime';
import type {PcrDocument} from '../platform/pcrStore';
import {randomKey} from '../platform/randomKey';
import {type Creator, slice} from '../platform/slice';
import {type App, type Job, type Watcher, watcher} from '../platform/store';
import {type Entry, kindOf} from '../reference/entryKinds';
import {noOption, noOptions, type PicklistOption} from '../reference/picklistOption';
import {withEntry, withLinkedEntry, withoutEntry} from './engine/entries';
import {openReportId} from './engine/home';
import {instantText} from './engine/instant';
import {opening} from './engine/openingEntry';
import {entriesOf, patientOf} from './engine/patient';
import {pressing} from './engine/pressing';
import {isPriorToArrival, markingPta} from './engine/priorToArrival';
import {changeReport, readWithUnsaved, saving} from './engine/saves';
import {entrySection} from './engine/section';
import {showTimeline} from './engine/showTimeline';
import {itemOf, ptaFlag, type TimelineItem, type TimelineKeyValue} from './engine/timeline';
import {isUntouched} from './engine/untouched';

/**
 * A bare null would give the fields below the type null alone; this one lets them take text as
 * well.
 */
const typed = null as string | null;
type Answers = Readonly<Record<string, PicklistOption>>;

/** One set of vital signs: the slice and the stored row have the same shape. Numbers are kept as typed. */
const initial = {
  key: String(randomKey()),
  pta: false,
  date: '',
  time: '',
  assessedBy: noOption,
  comments: '',
  systolicBP: typed,
  diastolicBP: typed,
  bloodPressureMethod: noOption,
  mapVital: typed,
  heartRate: typed,
  heartRateMethod: noOption,
  spo2: typed,
  roomAir: false,
  respirationRate: typed,
  respirationRateEffort: noOption,
  rhythm: noOptions,
  regularity: noOption,
  ecgType: noOption,
  ecgTypeMethod: noOptions,
  temperature: typed,
  temperatureType: '',
  temperatureMethod: noOption,
  spCO: typed,
  spMet: typed,
  rts: typed,
  etCO2: typed,
  glucose: typed,
  glucoseLevel: 'Low',
  levelOfConsciousness: noOption,
  pain: '' as number | '',
  strokeScale: noOption,
  strokeScoreFlag: false as unknown,
  strokeScaleScoreTotal: null as number | null,
  eyeOpeningResponse: noOption,
  verbalResponse: noOption,
  motorResponse: noOption,
  protocol: noOption,
  totalGCSScore: null as number | null,
  eyeOpeningResponseScore: 0,
  verbalResponseScore: 0,
  motorResponseScore: 0,
  nihPositiveStrokeScaleScoreMap: {} as Answers,
  raceStrokeScaleScoreMap: {} as Answers,
  showRepeatVitals: false,
  reRunValidations: false,
  etCO2Type: noOption,
  clientEventId: null as string | null,
  vsAction: null as string | null,
  isEkgImport: null as number | null,
  showDateTimeToast: false,
  showPTAToast: false,
  __isPainRangeActivated: false,
};
export type VitalsEntry = typeof initial;
/**
 * Besides being the blank form, it supplies the fields that a stored row lacks when the row is
 * opened. Its key is made once, on loading the module, so a new entry needs the reset, which draws
 * a fresh one.
 */
export const VITALS_INITIAL_STATE = initial;

/**
 * The events at the top carry no values; the watchers below do their work. Setters such as
 * SET_HEART_RATE are used without being listed here, so the slice supplies them from the field
 * names.
 */
export const vitals = slice('vitals', initial, e => ({
  VITALS_ACTION_SAVE: e.event(),
  SYNC_DATE_TIME: e.event(),
  SYNC_PTA: e.event(),
  SET_LAST_VITALS: e.event(),
  ADD_CURRENT_TIME: e.run(state => ({...state, time: getCurrentTime(), date: getCurrentDate()})),
  SET_SYSTOLIC_BLOOD_PRESSURE: e.set('systolicBP'),
  SET_DIASTOLIC_BLOOD_PRESSURE: e.set('diastolicBP'),
  SET_SPCO: e.set('spCO'),
  SET_SPMET: e.set('spMet'),
  SET_ETCO2: e.set('etCO2'),
  SET_ETCO2_TYPE: e.set('etCO2Type'),
  SET_TEMPERATURE: e.run((state, {temperature}: {readonly temperature: string | null; readonly conditionalValue: string}) => ({
    ...state,
    temperature,
  })),
  SET_TOTAL_GSC_SCORE: e.set('totalGCSScore'),
  SET_STROKE_SCALE: e.fields('strokeScale', 'strokeScoreFlag'),
  // One toast at a time.
  SET_SHOW_DATE_TIME_TOAST: e.set('showDateTimeToast', {showPTAToast: false}),
  SET_SHOW_PTA_TOAST: e.set('showPTAToast', {showDateTimeToast: false}),
  SET_IS_PAIN_RANGE_ACTIVATED: e.set('__isPainRangeActivated'),
  // What a row was left with has been told then.
  SET_STATE: e.merge('vitalState', {reRunValidations: true, showRepeatVitals: false, showDateTimeToast: false, showPTAToast: false}),
  RESET_PATIENT_VITALS_STATE: e.reset(() => ({key: String(randomKey())})),
}));

/** Begins new vitals, whatever the slice still holds. */
export function addVitals({put}: Pick<App, 'put'>) {
  // The reset has to come first: it makes the new key, and it would switch the repeat offer off
  // again if it followed.
  put(vitals.do.RESET_PATIENT_VITALS_STATE());
  put(vitals.do.SET_SHOW_REPEAT_VITALS(true));
}

const VITALS = kindOf('Vitals');
/**
 * Missing values show as empty text. The slash of the blood pressure stays in any case: 120
 * without a diastolic value reads '120/'.
 */
const columns = (row: VitalsEntry): readonly TimelineKeyValue[] => [
  {key: 'HR', value: row.heartRate ?? '', columnSize: '1'},
  {key: 'BP', value: `${row.systolicBP ?? ''}/${row.diastolicBP ?? ''}`, columnSize: '1'},
  {key: 'RR', value: row.respirationRate ?? '', columnSize: '1'},
  {key: 'SpO2', value: row.spo2 ?? '', columnSize: '1'},
  {key: 'Temp', value: row.temperature ?? '', columnSize: '1', hideOnMobile: 'true'},
];
/**
 * The links to a monitor event are added only where the row has them, so that items of vitals
 * typed by hand don't carry empty ones.
 */
const vitalsItem = (row: VitalsEntry): TimelineItem =>
  itemOf(VITALS, row, {
    paragraph: row.comments,
    keyValues: columns(row),
    isEkgImport: row.isEkgImport,
    ...(row.clientEventId ? {clientEventId: String(row.clientEventId)} : {}),
    ...(row.vsAction ? {vsAction: row.vsAction} : {}),
  });

const write = (report: PcrDocument, row: VitalsEntry) => withEntry(report, VITALS, row, vitalsItem(row));
export const pressVitals = pressing(vitals, ({comments}) => [vitals.do.SET_COMMENTS(comments ?? '')], write);

/**
 * Fields that say nothing about the patient. An entry that differs from the blank one in these
 * alone counts as untouched and is taken out of the report on saving.
 */
export const SET_BY_PAGE = ['temperatureType', 'showRepeatVitals', 'reRunValidations'];

/** Mean arterial pressure of two typed pressures; none for a palpated, missing or impossible one. */
export function meanArterialPressure(systolic: string | null, diastolic: string | null): string | undefined {
  // Missing text becomes NaN here, and so does any text that doesn't begin with a number.
  const [high, low] = [systolic, diastolic].map(text => Number.parseInt(text ?? '', 10));
  // Comparisons with NaN are false, so the limits of 500 also turn away what couldn't be read.
  // Zero passes.
  if (diastolic === 'P' || !(high !== undefined && low !== undefined && high <= 500 && low <= 500)) return undefined;
  // The diastolic pressure counts twice: 120 over 80 gives (120 + 160) / 3 = 93.3, stored as '93'.
  return String(Math.round((high + 2 * low) / 3));
}
function totalGcs({eyeOpeningResponseScore: eye, verbalResponseScore: verbal, motorResponseScore: motor}: VitalsEntry) {
  const sum = eye + verbal + motor;
  // A score of 0 means that the response hasn't been given. Scores of 4, 5 and 6 make 15, but 4, 5
  // and 0 make null, not 9.
  return eye > 0 && verbal > 0 && motor > 0 && sum >= 3 ? sum : null;
}
/**
 * The id of a chosen option is also its points: ids 2 and 1 make 3. An id that isn't a number adds
 * nothing. No answers at all give null, which differs from answers that add up to 0.
 */
const points = (answers: Answers) => {
  const all = Object.values(answers);
  return all.length ? all.reduce((sum, {id}) => sum + (Number(id) || 0), 0) : null;
};

/** The vitals recorded last before an entry, as far as the timeline shows them. */
export const lastVitalsItem = (shown: readonly TimelineItem[] | undefined, key: string) =>
  shown?.findLast(item => item.itemType === 'Vitals' && item.key !== key);

/** The entry with the values of the last one recorded before; key, time and links stay its own. */
function withLastVitals(entry: VitalsEntry, shown: readonly TimelineItem[], rows: readonly Entry[]): VitalsEntry {
  const last = lastVitalsItem(shown, entry.key);
  // The timeline decides which entry was last, but the values come from the stored row, as the
  // item holds only a few of them. If no row has that key, the entry keeps its values.
  const source = rows.find(({key}) => key === last?.key) ?? {};
  const own = ['key', 'time', 'date', 'clientEventId', 'vsAction', 'isEkgImport'];
  // A stored row may have fields that the slice doesn't know; they are left behind.
  const taken = Object.entries(source).filter(([field]) => field in entry && !own.includes(field));
  return {...entry, ...Object.fromEntries(taken)};
}

async function setLastVitals({at, state, put}: Job) {
  // Reading takes a while, so the job works with two states: 'at' from when the action came, and
  // state() for what holds now.
  const report = await readWithUnsaved(at);
  const rows = report ? entriesOf(patientOf(report), VITALS) : [];
  // Typed in meanwhile: old values over half a new one would be neither, and the crew can ask again.
  if (!rows.length || state().vitals !== at.vitals) return;
  // The current vitals are still the very object from the start here, so the timeline taken from
  // that same moment fits them.
  const entry = withLastVitals(state().vitals, at.timeline.filteredItems ?? [], rows);
  // This also hides the repeat offer and both toasts and asks for the validations to run again.
  put(vitals.do.SET_STATE(entry));
  // The mark taken over must fit the entry's own time.
  put(vitals.do.SET_PTA(entry.pta));
}

/** Hands a row's date and time, or its mark, on to the procedure of the same monitor event. */
const syncing = (
  name: string,
  on: Creator,
  what: (row: VitalsEntry) => {entry: Partial<Entry>; item: Partial<TimelineItem>},
  after: (job: Job) => void,
): Watcher =>
  watcher({
    name,
    on: [on],
    lock: true,
    // Serves both kinds of syncing; 'what' picks the fields to pass on, and 'after' runs once the
    // procedure has them.
    run: async job => {
      const row = job.at.vitals;
      // Both parts of the link are needed; vitals typed by hand stop here.
      if (!row.clientEventId || !row.vsAction) return;
      const {entry, item} = what(row);
      // Must return the same report object when there is no linked procedure, because the check
      // below recognises that case by identity.
      const write = (report: PcrDocument) => withLinkedEntry(report, row, entry, item);
      const report = await changeReport(job, name, write, {entry: row.key});
      // Without the procedure nothing is written.
      if (!report || write(report) === report || openReportId(job.state()) !== report.pcrId) return;
      showTimeline(report, job);
      // By now the crew may have opened another entry, and a toast about this row would then show
      // up there.
      if (job.state().vitals.key === row.key) after(job);
    },
  });

const watchers: readonly Watcher[] = [
  watcher({
    name: 'calculateMapSaga',
    on: [vitals.do.SET_SYSTOLIC_BLOOD_PRESSURE, vitals.do.SET_DIASTOLIC_BLOOD_PRESSURE],
    run: ({state, put}) => {
      const {systolicBP, diastolicBP, key} = state().vitals;
      const mean = meanArterialPressure(systolicBP, diastolicBP);
      // Without a mean the old one stays, be it typed or calculated: deleting a pressure doesn't
      // empty the field.
      if (mean === undefined) return;
      // Two pressures that give a mean aren't wrong, whatever their rules said before.
      const pressures = [vitals.do.SET_DIASTOLIC_BLOOD_PRESSURE, vitals.do.SET_SYSTOLIC_BLOOD_PRESSURE];
      // Each step works on the errors left by the one before, so one write takes away those of
      // both pressures. Errors of other entries stay, as the key limits the clearing to this one.
      const errors = pressures.reduce((errors, {type}) => clearErrorMessageForAction(errors, type, key), state().rules.xsdErrors);
      put(rules.do.SET_XSD_ERRORS(errors));
      put(vitals.do.SET_MAP_VITAL(mean));
    },
  }),
  watcher({
    name: 'totalGcsScoreSaga',
    on: [vitals.do.SET_MOTOR_RESPONSE_SCORE, vitals.do.SET_VERBAL_RESPONSE_SCORE, vitals.do.SET_EYE_OPENING_RESPONSE_SCORE],
    // An incomplete set puts null, which removes an earlier total.
    run: ({state, put}) => put(vitals.do.SET_TOTAL_GSC_SCORE(totalGcs(state().vitals))),
  }),
  watcher({
    name: 'sumNihStrokeScaleScoreSaga',
    on: [vitals.do.SET_NIH_POSITIVE_STROKE_SCALE_SCORE_MAP],
    // Adds up the answers carried by the action itself. Both scales write to the same total, so
    // the one answered last counts.
    run: ({action, put}) => put(vitals.do.SET_STROKE_SCALE_SCORE_TOTAL(points(action.nihPositiveStrokeScaleScoreMap))),
  }),
  watcher({
    name: 'sumRaceStrokeScaleScoreSaga',
    on: [vitals.do.SET_RACE_STROKE_SCALE_SCORE_MAP],
    run: ({action, put}) => put(vitals.do.SET_STROKE_SCALE_SCORE_TOTAL(points(action.raceStrokeScaleScoreMap))),
  }),
  watcher({
    name: 'resetStrokeScaleScoresSaga',
    on: [vitals.do.SET_STROKE_SCALE],
    // Each empty map sets off its own sum watcher above, and these bring the total back to null;
    // it needs no action of its own here.
    run: ({put}) => {
      put(vitals.do.SET_NIH_POSITIVE_STROKE_SCALE_SCORE_MAP({}));
      put(vitals.do.SET_RACE_STROKE_SCALE_SCORE_MAP({}));
    },
  }),
  saving({
    name: 'savePatientVitals',
    on: [vitals.do.VITALS_ACTION_SAVE, vitals.do.SET_SHOW_DATE_TIME_TOAST, vitals.do.SET_SHOW_PTA_TOAST],
    entry: ({vitals}) => vitals.key,
    // Saving may therefore delete: a row stored with a heart rate of 7 disappears, along with its
    // timeline item, when the rate is emptied and saved again.
    write: (report, {vitals: row}) => (isUntouched(initial, row, SET_BY_PAGE) ? withoutEntry(report, VITALS, row.key) : write(report, row)),
    after: showTimeline,
  }),
  watcher({name: 'setLastVitals', on: [vitals.do.SET_LAST_VITALS], lock: true, run: setLastVitals}),
  syncing(
    'syncLinkedProcedureDateTimeSaga',
    vitals.do.SYNC_DATE_TIME,
    ({date, time}) => ({entry: {date, time}, item: {date: instantText(date, time), labelHeader: time, subHeader: date}}),
    ({put}) => put(vitals.do.SET_SHOW_DATE_TIME_TOAST(true)),
  ),
  syncing(
    'syncLinkedProcedurePtaSaga',
    vitals.do.SYNC_PTA,
    ({pta}) => ({entry: {pta}, item: {labelHeaderFlag: ptaFlag(pta)}}),
    ({at, put}) => {
      // The setting may be stored as something other than a boolean, and the comparison of times
      // is given a plain one.
      const seconds = Boolean(at.configurations.serviceConfig.DISPLAY_SECONDS);
      // The toast appears only if the times alone don't already place the vitals before the
      // arrival.
      if (!isPriorToArrival(at.times, at.vitals, seconds)) put(vitals.do.SET_SHOW_PTA_TOAST(true));
    },
  ),
  watcher({
    name: 'syncLinkedProcedure',
    on: [vitals.do.SET_DATE, vitals.do.SET_TIME, vitals.do.ADD_CURRENT_TIME],
    // Unlinked rows end here, without an event. The syncing checks the link once more, because its
    // event can also be put from elsewhere.
    run: ({at, put}) => {
      if (at.vitals.clientEventId && at.vitals.vsAction) put(vitals.do.SYNC_DATE_TIME());
    },
  }),
  markingPta({
    name: 'markPriorToArrival',
    entry: ({vitals}) => vitals,
    mark: vitals.do.SET_PTA,
    on: [vitals.do.SET_DATE, vitals.do.SET_TIME, vitals.do.ADD_CURRENT_TIME] as readonly Creator[],
    // A changed mark has to reach two places: the save stores it in the row itself, and the sync
    // hands it to the linked procedure.
    marked: () => [vitals.do.VITALS_ACTION_SAVE(), vitals.do.SYNC_PTA()],
  }),
  opening(VITALS, row => vitals.do.SET_STATE({...initial, ...row})),
];

/**
 * Leaving through the reset gives the slice a fresh key as well, so later input can't land in the
 * row that was open before.
 */
export const vitalsSection = entrySection(vitals)({reset: vitals.do.RESET_PATIENT_VITALS_STATE, watchers});
