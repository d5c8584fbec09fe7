import {rules} from '../../fieldrules/rules';
import {pcr} from '../../platform/pcr';
import type {PcrDocument} from '../../platform/pcrStore';
import type {Action} from '../../platform/slice';
import {options} from '../../reference/options';
import type {State} from '../../state';
import {patientOf} from './patient';
import type {Section} from './section';
import {timeline} from './timeline';

/** What the application tells the engine when it starts: the engine names no section. */
interface ReportTables {
  /** Each under the key of its slice. */
  readonly sections: Readonly<Record<string, Section>>;
  /** Brings a report to a version, in place. */
  readonly upgrade: (report: PcrDocument, version: string) => PcrDocument;
}
let tables: ReportTables = {sections: {}, upgrade: report => report};
export const holdTables = (told: ReportTables) => {
  tables = told;
};
export const sectionTable = () => tables.sections;
export const upgraded: ReportTables['upgrade'] = (report, version) => tables.upgrade(report, version);

/** What belongs to the open report and is no section of it. */
const resets = [
  rules.do.RESET_RULES_STATE(),
  pcr.do.RESET_PCR_ERROR(),
  timeline.do.RESET_TIMELINE_STATE(),
  // The options that hold what was chosen for the last patient.
  options.do.RESET_PATIENT_ALLERGIES_OPTIONS(),
  options.do.RESET_INSURED_OPTIONS(),
  options.do.SET_VENTILATOR_PREVSTATE({previousVentilatorState: null}),
  options.do.SET_NEURO_CUSTOM_STROKE_SCALE_SCORE_OPTIONS([]),
];
const all = () => Object.values(tables.sections);

/** Empties all that belongs to a report. */
export const emptied = (): readonly Action[] => [...resets, ...all().flatMap(({reset}) => reset?.() ?? [])];
/** Fills it from a stored report. */
export const filled = (report: PcrDocument, state: State): readonly Action[] => {
  const {xsdErrors = []} = (report.rules ?? {}) as Partial<State['rules']>;
  return [
    ...(xsdErrors.length ? [rules.do.SET_XSD_ERRORS(xsdErrors)] : []),
    timeline.do.SET_ACTIVITY_LOG({items: patientOf(report).timelineItems ?? []}),
    ...all().flatMap(({load}) => load(report, state)),
  ];
};

/** What the slices of a report that is begun hold beside their initial values. */
export const begunSections = (state: State): readonly Action[] => all().flatMap(({load}) => load({}, state));
/** The service's usual answers and the shift's set-up. One by one: setters of types and dispositions clear or fill other fields. */
export const usualAnswers = (state: State): readonly Action[] => all().flatMap(({usual}) => usual?.(state) ?? []);
/** A new report with the sections that it holds from its creation on. */
export const withNewSections = (report: PcrDocument, state: State): PcrDocument =>
  Object.entries(tables.sections).reduce((all, [key, {fromCreation, store}]) => (fromCreation ? store(all, state, key) : all), report);
