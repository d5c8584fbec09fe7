/*
 * Changes a report's entries together with the timeline items that stand for them. An entry and
 * its item share one key, and a vitals row can also point at a procedure through clientEventId and
 * vsAction. The functions on reports build a new report and leave the given one as it was. The
 * watchers run such functions inside changeReport and, when a report comes back, pass it to
 * showTimeline. Deleting a linked vitals row takes a detour through a question and a second
 * dispatch.
 */
import {answers, showAlert} from '../../platform/failures';
import type {PcrDocument} from '../../platform/pcrStore';
import {randomKey} from '../../platform/randomKey';
import type {Action} from '../../platform/slice';
import {type Job, type Watcher, watcher} from '../../platform/store';
import {type Entry, type EntryKind, kindOfItem, linkedKind} from '../../reference/entryKinds';
import {text} from '../../resources/text';
import type {State} from '../../state';
import {entriesOf, type Linked, type Patient, patientOf, withPatient} from './patient';
import {isPriorToArrival} from './priorToArrival';
import {changeReport} from './saves';
import {showTimeline} from './showTimeline';
import {byTime, ptaFlag, type TimelineItem, timeline, upsert} from './timeline';

/** The report with an entry and its timeline item, both new or in their old places. */
export function withEntry(report: PcrDocument, kind: EntryKind, entry: Entry, item?: TimelineItem): PcrDocument {
  // Without an item the timeline is left as it is. With one, the timeline is sorted again, since a
  // changed time can alter its place.
  const patient = patientOf(report);
  return withPatient(report, {
    [kind.list]: upsert(entriesOf(patient, kind), entry),
    ...(item ? {timelineItems: byTime(upsert(patient.timelineItems, item))} : {}),
  });
}
/**
 * Merges the change into the entry with this key. If the kind is unknown or the key isn't in the
 * list, the same patient comes back, so no empty list is added to the report.
 */
const changeEntry = (patient: Patient, kind: EntryKind | undefined, key: string, change: Partial<Entry>): Patient =>
  kind && entriesOf(patient, kind).some(entry => entry.key === key)
    ? {...patient, [kind.list]: entriesOf(patient, kind).map(entry => (entry.key === key ? {...entry, ...change} : entry))}
    : patient;
const changeItem = (patient: Patient, key: string, change: Partial<TimelineItem>): Patient => ({
  ...patient,
  timelineItems: (patient.timelineItems ?? []).map(item => (item.key === key ? {...item, ...change} : item)),
});

/** Gives the entry that a vitals row belongs to the row's date and time, or its mark, in its record and on the timeline. */
export function withLinkedEntry(report: PcrDocument, vitals: Linked, entry: Partial<Entry>, item: Partial<TimelineItem>): PcrDocument {
  const kind = linkedKind(vitals.vsAction);
  const key = String(vitals.clientEventId ?? '');
  const patient = patientOf(report);
  // A row without a link, or one whose procedure has no item on the timeline, leaves the report
  // unchanged.
  if (!key || !patient.timelineItems?.some(item => item.key === key)) return report;
  return withPatient(report, changeItem(changeEntry(patient, kind, key, entry), key, item));
}

/** A vitals row whose procedure was deleted goes on as a plain one. */
function unlinkVitals(patient: Patient, deleted: string): Patient {
  const item = patient.timelineItems?.find(({clientEventId}) => clientEventId === deleted);
  if (!item) return patient;
  // The row and its item are given the same new key, so they still belong together. The row is
  // found by the item's old key, which is why both are replaced in one step.
  const key = String(randomKey());
  const {clientEventId: _, vsAction: __, ...plain} = item;
  return {
    ...patient,
    timelineItems: patient.timelineItems?.map(other => (other === item ? {...plain, key, isEkgImport: -1} : other)),
    patientVitals: patient.patientVitals?.map(row =>
      row.key === item.key ? {...row, key, isEkgImport: -1, clientEventId: null, vsAction: null} : row,
    ),
  };
}

const without = <T extends {readonly key: string}>(list: readonly T[] | undefined, key: string) =>
  (list ?? []).filter(row => row.key !== key);
/**
 * Removes the record and its item as a pair. A missing list counts as empty.
 */
const patientWithoutEntry = (patient: Patient, kind: EntryKind, key: string): Patient => ({
  ...patient,
  timelineItems: without(patient.timelineItems, key),
  [kind.list]: without(entriesOf(patient, kind), key),
});
/** For an entry that the crew has taken back altogether: it would stand in the chart as something done. */
export function withoutEntry(report: PcrDocument, kind: EntryKind, key: string): PcrDocument {
  const patient = patientOf(report);
  // Unlike withoutItem, this does nothing when the record is absent, even if an item with that key
  // exists.
  return entriesOf(patient, kind).some(entry => entry.key === key) ? withPatient(report, patientWithoutEntry(patient, kind, key)) : report;
}

/** The report without an item, its entry and what goes with that; the same report when the item stands for no entry. */
function withoutItem(report: PcrDocument, item: TimelineItem): PcrDocument {
  const kind = kindOfItem(item.rowActionType);
  if (!kind) return report;
  const before = patientOf(report);
  const patient = patientWithoutEntry(before, kind, item.key);
  // An item whose record is already gone can still be removed, but nothing linked to it is
  // touched.
  if (!entriesOf(before, kind).some(({key}) => key === item.key)) return withPatient(report, patient);
  // Deleting a procedure that came with a vitals row keeps the row and cuts its link; the reverse
  // case below removes both.
  if (kind.type !== 'Vitals') return withPatient(report, item.isEkgImport ? unlinkVitals(patient, item.key) : patient);
  const linked = linkedKind(item.vsAction);
  // The consent to delete the procedure too was obtained in deleteTimelineItem before this point.
  return withPatient(report, linked && item.clientEventId ? patientWithoutEntry(patient, linked, item.clientEventId) : patient);
}

/** The keys of an item and of the procedure that belongs to it. */
const keysOf = ({key, vsAction, clientEventId}: TimelineItem) => (vsAction && clientEventId ? [key, clientEventId] : [key]);

/** The report with an item, its entry and what is linked to it at another date and time. */
function withMovedItem(report: PcrDocument, moved: TimelineItem, seconds: boolean): PcrDocument {
  const {labelHeader: time, subHeader: date} = moved;
  // The empty strings fill in fields that the report lacks; stored times override them.
  const times = {atPatientDate: '', atPatientTime: '', onSceneDate: '', onSceneTime: '', ...(report.times as Partial<State['times']>)};
  const known = times.atPatientDate || times.onSceneDate;
  // With an arrival date known, the mark is worked out afresh: arrival at 10:00 and an entry moved
  // to 09:59 gives true. A result other than true counts as not prior. With neither date known
  // there is nothing to compare, so the item keeps the mark it had.
  const pta = known ? isPriorToArrival(times, {date, time}, seconds) === true : Boolean(moved.labelHeaderFlag);
  const move = (patient: Patient, key: string): Patient => {
    const item = patient.timelineItems?.find(item => item.key === key);
    if (!item) return patient;
    const placed = changeItem(patient, key, {date: moved.date, labelHeader: time, subHeader: date, labelHeaderFlag: ptaFlag(pta)});
    // The kind comes from the stored item under this key, not from the moved one, because the
    // second key belongs to a procedure whose record is in another list.
    return changeEntry(placed, kindOfItem(item.rowActionType), key, {date, time, pta});
  };
  // The item and its linked procedure go through the same move one after the other, so both end
  // with equal date, time and mark. Sorting waits until both are placed.
  const patient = keysOf(moved).reduce(move, patientOf(report));
  return withPatient(report, {...patient, timelineItems: byTime(patient.timelineItems ?? [])});
}

async function deleteTimelineItem(job: Job<{readonly payload: TimelineItem; readonly linkedToo?: boolean} & Action>) {
  const {payload: item, linkedToo} = job.action;
  // The first dispatch stops here with a question. Yes dispatches the same action with linkedToo
  // set, which passes this check; without that flag the question would come up again.
  if (item.itemType === 'Vitals' && keysOf(item).length > 1 && !linkedToo) {
    // The item asked about stays with the question, whatever is tapped meanwhile.
    const handler = () => job.put(timeline.do.DELETE_TIMELINE_ITEM({payload: item, linkedToo: true}));
    const buttons = answers(handler, 'No', 'Yes');
    job.put(showAlert({message: text('timeline.deleteWarning'), buttons}));
    return;
  }
  const report = await changeReport(job, 'deleteTimelineItem', report => withoutItem(report, item), {entry: item.key});
  if (report) showTimeline(report, job);
}

export const entryWatchers: readonly Watcher[] = [
  watcher({name: 'deleteTimelineItem', on: [timeline.do.DELETE_TIMELINE_ITEM], lock: true, run: deleteTimelineItem}),
  watcher({
    name: 'setEditedItem',
    on: [timeline.do.SET_EDITED_ITEM],
    lock: true,
    run: async job => {
      const {payload: item} = job.action;
      // An item without a time or a date can't be placed on the timeline, so the edit is dropped
      // before the report is touched.
      if (!item.labelHeader || !item.subHeader) return;
      const seconds = Boolean(job.at.configurations.serviceConfig.DISPLAY_SECONDS);
      const report = await changeReport(job, 'setEditedItem', report => withMovedItem(report, item, seconds), {entry: item.key});
      if (!report) return;
      // Read from the live state, since other edits may have added keys during the save. A linked
      // procedure's key is added too, because it was moved along.
      job.put(timeline.do.SET_EDITED_KEYS([...job.state().timeline.editedKeys, ...keysOf(item)]));
      showTimeline(report, job);
    },
  }),
  watcher({
    name: 'setParentVitalsPtaStatus',
    on: [timeline.do['procedure/SYNC_PTA_WITH_PARENT_VITALS']],
    lock: true,
    run: async job => {
      const {key, ptaToSync} = job.action;
      const report = await changeReport(
        job,
        'setParentVitalsPtaStatus',
        report => {
          const patient = patientOf(report);
          // The key is that of the procedure, so the row is looked up by its link and not by its
          // own key. The row's key is then used to mark its item, keeping record and timeline
          // alike. No such row leaves the report unchanged.
          const row = patient.patientVitals?.find(({clientEventId}) => String(clientEventId ?? '') === key);
          if (!row) return report;
          const vitals = patient.patientVitals?.map(other => (other === row ? {...row, pta: ptaToSync} : other));
          return withPatient(report, changeItem({...patient, patientVitals: vitals}, row.key, {labelHeaderFlag: ptaFlag(ptaToSync)}));
        },
        {entry: key},
      );
      if (report) showTimeline(report, job);
    },
  }),
];
