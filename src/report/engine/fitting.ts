import type {PcrDocument} from '../../platform/pcrStore';
import {isRecord} from '../../platform/records';
import {ENTRY_KINDS} from '../../reference/entryKinds';
import {sectionTable} from './sectionTable';

let untouched: PcrDocument | undefined;
/** A report in which nothing was entered: it tells what an emptied value looks like. */
export function emptyReport(): PcrDocument {
  untouched ??= Object.entries(sectionTable()).reduce(
    (report, [key, {slice, store}]) => store(report, {[key]: slice.initial} as never, key),
    {} as PcrDocument,
  );
  return untouched;
}

const KEPT = [
  'pcrId',
  'prid',
  'createdBy',
  'createDateTime',
  'version',
  'patient.timelineItems',
  ...ENTRY_KINDS.map(({list}) => `patient.${list}`),
];
/** What the crew enters row by row, and what the report says of itself, is no import's to replace. */
export const isKept = (path: string) => path === 'patient' || KEPT.some(kept => `${path}.`.startsWith(`${kept}.`));

/**
 * What of an imported value the pages can draw, by what an empty report holds in its place: of a list the records, of a section the fields
 * that fit. Undefined when nothing does: a text can't stand for a list, nor a record for a text or for the name of an option.
 */
export function fitting(empty: unknown, value: unknown): unknown {
  if (Array.isArray(empty)) return Array.isArray(value) ? value.filter(isRecord) : undefined;
  if (isRecord(empty)) {
    if (!isRecord(value)) return undefined;
    const fits = Object.entries(value).map(([field, inner]) => [field, fitting(empty[field as keyof object], inner)] as const);
    return Object.fromEntries(fits.filter(([, fit]) => fit !== undefined));
  }
  const isText = empty !== null && empty !== undefined;
  const {id, name} = Object(value) as {readonly id?: unknown; readonly name?: unknown};
  return (isText && Object(value) === value) || [id, name].some(isRecord) ? undefined : value;
}
