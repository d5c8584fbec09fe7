import {additionalSections} from './additional';
import {assessmentSections} from './assessment';
import {deviceSections} from './devices';
import {dispatchSections} from './dispatch';
import {patientSections} from './patient';
import {procedureSections} from './procedures';
import {chartSections} from './report';
import type {Section} from './report/engine/section';
import {signingSections} from './signing';

const table = {
  ...signingSections,
  ...procedureSections,
  ...dispatchSections,
  ...patientSections,
  ...assessmentSections,
  ...additionalSections,
  ...deviceSections,
  ...chartSections,
};
type Table = typeof table;

/** The sections of the report: state, workers, and what opening, leaving and creating a report do to them follow from this table. */
export const reportSections: Readonly<Record<string, Section>> = table;
export const sectionSlices = Object.fromEntries(Object.entries(table).map(([key, {slice}]) => [key, slice])) as {
  readonly [K in keyof Table]: Table[K]['slice'];
};
