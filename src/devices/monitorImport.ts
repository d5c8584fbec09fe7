/*
 * Merges the picked events and reports of a monitor into a patient's report. Events the report
 * already knows are dropped; each one left is marked as before or after arrival and yields a
 * vitals row, a timeline item and, where it documents a known procedure, an entry of that
 * procedure's kind. The mark is worked out once per event and handed on to all of them, so they
 * agree. Timeline items are then merged so that a procedure follows its vitals, and reports not
 * yet held become attachments.
 */
import type {EventVitals, MonitorReport, PowerOnTime} from '../platform/api';
import type {PcrDocument} from '../platform/pcrStore';
import {ENTRY_KINDS, type Entry, kindOf} from '../reference/entryKinds';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {instantOf, latestOf} from '../report/engine/instant';
import {entriesOf, type Linked, patientOf, withPatient} from '../report/engine/patient';
import {byTime, itemOf, type TimelineItem} from '../report/engine/timeline';
import {VITALS_INITIAL_STATE} from '../report/vitals';
import type {State} from '../state';
import {type ChosenEvent, MONITOR_KINDS, type MonitorProcedure, monitorInstant, monitorProcedure} from './monitorProcedures';
import {temperatureUnit} from './monitorTexts';

/** A monitor's report as the chart holds it: its picture stays with the server. */
export interface ReportAttachment {
  readonly index: number;
  readonly fileExtension: string;
  readonly data: string;
  readonly category?: PicklistOption;
  readonly name: string;
  readonly uploadedDt: string;
  readonly id: string;
  readonly description?: string | null;
}
/**
 * A report that has never had attachments yields an empty list, so callers can spread and count
 * without a check.
 */
export const attachmentsOf = ({_ekgReportAttachments}: Partial<PcrDocument>) =>
  (_ekgReportAttachments ?? []) as readonly ReportAttachment[];
/** What follows the last dot of a file's name, or the whole name. */
export const extensionOf = (fileName: string | null | undefined): string => fileName?.split('.').at(-1) ?? '';

/** What the crew takes over. */
interface MonitorChoice {
  /**
   * Only its id is used here: it joins importedEkgIds, which records the power-on periods already
   * taken over.
   */
  readonly powerOnTime: PowerOnTime | null;
  readonly events: readonly ChosenEvent[];
  readonly reports: readonly MonitorReport[];
  /**
   * Becomes the upload time of each attachment that this import adds.
   */
  readonly at: string;
}

/** What a monitor notes by itself says nothing to who reads the chart. */
export function cleanMonitorComment(comment: string | null | undefined): string {
  // The first test is anchored, so "NIBP" is dropped but "NIBP repeated" is kept. A code marker,
  // by contrast, empties the whole comment wherever it stands in the text.
  const text = comment ?? '';
  const isNoise = /^(vital signs|nibp)$/i.test(text) || text.includes('Code Marker:') || text.includes('- Code Marker');
  return isNoise ? '' : text;
}

/** The later of the two arrivals: what a monitor recorded before it lies prior to arrival. */
function cutoffOf({times}: PcrDocument): number {
  // The times may be missing altogether, and single fields may be too, so each falls back to an
  // empty string.
  const {atPatientDate = '', atPatientTime = '', onSceneDate = '', onSceneTime = ''} = (times ?? {}) as Partial<State['times']>;
  const points = [
    [atPatientDate, atPatientTime],
    [onSceneDate, onSceneTime],
  ] as const;
  // An arrival counts only when it has both date and time; half a pair is left out rather than
  // read as some other instant.
  const instants = points.flatMap(([date, time]) => (date && time ? instantOf(date, time).getTime() : []));
  // With no readable arrival, Math.max of nothing gives -Infinity. No event lies before that, so
  // none is then marked as prior to arrival. NaN has to be filtered out first, because a single
  // one would make the whole result NaN and hide a valid second arrival.
  return Math.max(...instants.filter(instant => !Number.isNaN(instant)));
}

const VITALS = kindOf('Vitals');
/** What the server's word counts for; a row typed by hand has the other fields, too, and they start as there. */
const MEASURED = ['key', 'date', 'time', 'systolicBP', 'diastolicBP', 'heartRate', 'spo2', 'respirationRate', 'clientEventId', 'vsAction'];
/**
 * Passes the measured fields and those that the initial state doesn't have. Any other field keeps
 * its initial value unless monitorVitalsRecord sets it by name.
 */
const isTaken = (field: string) => MEASURED.includes(field) || !(field in VITALS_INITIAL_STATE);

/**
 * Empty ids are caught before the conversion because Number('') and Number(null) are both 0 and
 * could match an option with id 0. A text id such as "3" finds the option with the number 3; an id
 * that isn't in the list gives null.
 */
const withId = (options: Options, id: string | number | null | undefined) =>
  (id === null || id === undefined || id === '' ? undefined : options.find(option => option.id === Number(id))) ?? null;

/**
 * Builds the row in layers, where later ones win: the empty vitals form, then the server's
 * accepted fields, then the values set by name. The last layer turns ids into option objects and
 * gives a method or type only where there is a measurement: without etCO2, etCO2Type is null, and
 * without heartRate, heartRateMethod is null. Moving the spreads below the named fields would undo
 * these conversions.
 */
function monitorVitalsRecord({event, vitals}: ChosenEvent, pta: boolean, options: State['options']['vitalOptions']): Entry & Linked {
  const {heartRate, etCO2, temperature, temperatureType, spCO, spMet} = vitals;
  return {
    ...VITALS_INITIAL_STATE,
    ...Object.fromEntries(Object.entries(vitals).filter(([field]) => isTaken(field))),
    // Imported rows have none.
    mapVital: undefined,
    comments: cleanMonitorComment(vitals.comments),
    pta,
    isEkgImport: 1,
    bloodPressureMethod: withId(options.bloodPressureMethodOptions, vitals.bloodPressureMethod),
    heartRateMethod: heartRate ? withId(options.heartRateMethodOptions, 3) : null,
    temperature: temperature || null,
    // Without a unit the vitals page would read 37 °C as 37 °F where Fahrenheit is usual.
    temperatureType: temperatureType || (temperature ? temperatureUnit(event) : ''),
    temperatureMethod: withId(options.temperatureMethodOptions, vitals.temperatureMethod),
    spCO: spCO ?? null,
    spMet: spMet ?? null,
    etCO2: etCO2 || null,
    etCO2Type: etCO2 ? withId(options.etco2TypeOptions, 1) : null,
    showRepeatVitals: true,
  } as Entry & Linked;
}

function monitorVitalsTimelineItem(vitals: EventVitals, pta: boolean): TimelineItem {
  const {key, date, time, dateTime, comments, clientEventId, vsAction, heartRate, systolicBP, diastolicBP, respirationRate, spo2} = vitals;
  // Missing measurements become empty text, so the columns stay in place. With a systolic value of
  // 120 and no diastolic one, BP reads "120/"; with neither it reads "/".
  const column = (key: string, value: string) => ({key, value, columnSize: '1'});
  return itemOf(
    VITALS,
    {key, date, time, pta, assessedBy: null, isEkgImport: 1},
    {
      paragraph: cleanMonitorComment(comments),
      date: monitorInstant(dateTime),
      ...(clientEventId ? {clientEventId: String(clientEventId)} : {}),
      ...(vsAction ? {vsAction} : {}),
      keyValues: [
        column('HR', heartRate ?? ''),
        column('BP', `${systolicBP ?? ''}/${diastolicBP ?? ''}`),
        column('RR', respirationRate ?? ''),
        column('SpO2', spo2 ?? ''),
      ],
    },
  );
}

/** By time; a procedure stands right behind the vitals that point to it, and at its own time where none do. */
function mergeMonitorTimelineItems(
  existing: readonly TimelineItem[],
  vitals: readonly TimelineItem[],
  procedures: readonly TimelineItem[],
): readonly TimelineItem[] {
  // Holds the procedures not yet placed. What is left in it after the loop has no vitals pointing
  // to it.
  const byKey = new Map(procedures.map(item => [item.key, item]));
  const placed = new Map<TimelineItem, TimelineItem>();
  for (const item of byTime([...existing, ...vitals])) {
    // Both fields are needed: vitals with clientEventId "7" and a vsAction claim the procedure
    // with key "7", but without the vsAction that procedure stays at its own time.
    const procedure = item.vsAction && item.clientEventId ? byKey.get(item.clientEventId) : undefined;
    // The delete is part of the condition and allows each procedure to be claimed only once. If
    // two items point to the same one, the earlier gets it, since the loop runs in time order.
    if (procedure && byKey.delete(procedure.key)) placed.set(item, procedure);
  }
  // Only unclaimed procedures are sorted by their own time; claimed ones are inserted after
  // sorting, so a differing time can't pull them away from their vitals. The lookup goes by object
  // identity, so byTime has to return the same item objects, not copies.
  return byTime([...existing, ...vitals, ...byKey.values()]).flatMap(item => [item, placed.get(item) ?? []].flat());
}

/**
 * Lets ids compare alike whether they come as number or text: 7 and "7" both give "7", and a
 * missing one gives "".
 */
const keyText = (key: unknown) => String(key ?? '');
/** The keys under which the report knows entries and items. */
function keysOf(report: PcrDocument): ReadonlySet<string> {
  const patient = patientOf(report);
  const entries = ENTRY_KINDS.flatMap(kind => entriesOf(patient, kind));
  // Entries without a key put "" into the set, so whoever looks up a key has to rule out empty
  // ones first, as withMonitorData does.
  return new Set([...entries, ...(patient.timelineItems ?? [])].map(({key}) => keyText(key)));
}

function newAttachments(held: readonly ReportAttachment[], {reports, at}: MonitorChoice, state: State): readonly ReportAttachment[] {
  const ids = new Set(held.map(({id}) => keyText(id)));
  const category = state.options.cameraAttachmentsOptions.categoryOptions.find(
    ({id}) => keyText(id) === keyText(state.configurations.ekgImportConfig.ekgAttachmentCategory),
  );
  // Filtering comes before numbering, so the indexes continue without gaps: with two attachments
  // held, the first new one gets index 2, even if a report before it was skipped. The name falls
  // back to the description, then to empty text.
  return reports
    .filter(({id}) => !ids.has(keyText(id)))
    .map(({id, fileName, description}, n) => ({
      index: held.length + n,
      fileExtension: extensionOf(fileName),
      data: '',
      ...(category && {category}),
      name: fileName || description || '',
      uploadedDt: at,
      id: String(id),
      description,
    }));
}

/** The report with what was chosen of a monitor's data; what it has already comes in no second time. */
export function withMonitorData(report: PcrDocument, choice: MonitorChoice, state: State): PcrDocument {
  const patient = patientOf(report);
  const known = keysOf(report);
  const cutoff = cutoffOf(report);
  // One known id among the three is enough to skip an event. Empty ids are passed over, since
  // otherwise an event without a clientEventId would match any keyless entry.
  const events = choice.events
    .filter(({event, vitals}) => ![event.id, vitals.key, vitals.clientEventId].some(key => key && known.has(String(key))))
    .map(chosen => ({...chosen, pta: latestOf(Date.parse(chosen.event.dtDevice)) < cutoff}));
  // Events without a known procedure add nothing here, but their vitals are still imported below.
  const procedures = events.flatMap(chosen => monitorProcedure(chosen, chosen.pta, state) ?? []);
  const added = (kind: MonitorProcedure['kind']) => procedures.filter(procedure => procedure.kind === kind).map(({entry}) => entry);
  const attachments = attachmentsOf(report);
  const importedIds = (report.importedEkgIds ?? []) as readonly string[];
  // Each list is the old one with the new entries behind it. Lists are written for all monitor
  // kinds, also those without a new entry, which keep what they had. The set keeps a power-on id
  // from being listed twice when more is imported from the same period.
  return {
    ...withPatient(report, {
      ...Object.fromEntries(MONITOR_KINDS.map(kind => [kind.list, [...entriesOf(patient, kind), ...added(kind)]])),
      patientVitals: [
        ...(patient.patientVitals ?? []),
        ...events.map(({pta, ...chosen}) => monitorVitalsRecord(chosen, pta, state.options.vitalOptions)),
      ],
      timelineItems: mergeMonitorTimelineItems(
        patient.timelineItems ?? [],
        events.map(({vitals, pta}) => monitorVitalsTimelineItem(vitals, pta)),
        procedures.map(({item}) => item),
      ),
    }),
    _ekgReportAttachments: [...attachments, ...newAttachments(attachments, choice, state)],
    importedEkgIds: [...new Set([...importedIds, keyText(choice.powerOnTime?.id)])],
  };
}
