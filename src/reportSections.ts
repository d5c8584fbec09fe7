import {assessmentSections} from './assessment';
import {dispatchSections} from './dispatch';
import {patientSections} from './patient';
import type {Section} from './report/section';
import {timesSection} from './report/times';
import {vitalsSection} from './report/vitals';

const table = {...dispatchSections, ...patientSections, ...assessmentSections, times: timesSection, vitals: vitalsSection};
type Table = typeof table;

/** The sections of the report: state, workers, and what opening, leaving and creating a report do to them follow from this table. */
export const reportSections: Readonly<Record<string, Section>> = table;
export const sectionSlices = Object.fromEntries(Object.entries(table).map(([key, {slice}]) => [key, slice])) as {
  readonly [K in keyof Table]: Table[K]['slice'];
};
