/*
 * Reads and replaces the patient part of a report without changing the report itself. A report
 * that has no patient yet reads as an empty record.
 */
import type {PcrDocument} from '../../platform/pcrStore';
import type {Entry, EntryKind} from '../../reference/entryKinds';
import type {TimelineItem} from './timeline';

/** A vitals row can belong to the procedure of the same monitor event. */
export interface Linked {
  readonly clientEventId?: string | null;
  readonly vsAction?: string | null;
}
export interface Patient {
  readonly timelineItems?: readonly TimelineItem[];
  readonly patientVitals?: readonly (Entry & Linked)[];
  readonly [section: string]: unknown;
}
export const patientOf = (report: PcrDocument): Patient => (report.patient ?? {}) as Patient;
/**
 * The merge is shallow: a list given in `changes` replaces the stored one whole, so callers pass
 * it complete.
 */
export const withPatient = (report: PcrDocument, changes: Partial<Patient>): PcrDocument => ({
  ...report,
  patient: {...patientOf(report), ...changes},
});
/**
 * A list that is missing or null reads as empty, so callers can search it directly.
 */
export const entriesOf = (patient: Patient, {list}: EntryKind): readonly Entry[] => (patient[list] ?? []) as readonly Entry[];
