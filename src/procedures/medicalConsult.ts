/*
 * Describes a consultation with a physician as a documented procedure. The physician is either
 * picked from the list or typed by name, and the two inputs lock each other accordingly. The
 * method serves as the picked action, as the prefilled field and as the sign that the entry is
 * done.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption} from '../reference/picklistOption';
import type {ProcedureAgeGroupDefaults} from './defaults';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

const initial = {
  ...commonFields('Medical Consult', 'procedureComplications', 'response', 'authorization'),
  physician: noOption,
  /** One who is not in the service's list. */
  otherPhysician: '',
  method: noOption,
  medicalConsultDefaults: null as ProcedureAgeGroupDefaults | null,
};

export const medicalConsult = slice('medicalConsult', initial, e => ({
  ...entryActions(e, 'medicalConsultState'),
  SAVE_MEDICAL_CONSULT: e.event(),
  ON_SELECT_MEDICAL_CONSULT: e.event(),
}));

const set = medicalConsult.do;
const options = optionsOf('medicalConsultOptions');
const {BREAK, name, success} = describing;

const {single, text} = rowsOf(medicalConsult);
export const medicalConsultProcedure = procedure(medicalConsult)({
  type: 'Medical Consult',
  defaults: {field: 'medicalConsultDefaults', set: set.SET_MEDICAL_CONSULT_DEFAULTS, action: 'method', fields: {}},
  // A picked action that matches no method by name sets null, so the field never becomes
  // undefined.
  prefill: ({procedureAction}, at) => [set.SET_METHOD(options('methodOptions')(at).find(({name}) => name === procedureAction) ?? null)],
  grid: [
    [
      single('physician', 'Physician', {
        options: options('physicianOptions'),
        // A typed name locks the list, and a picked physician locks the text. Should both be
        // filled, the list stays open, as otherwise neither input could be changed.
        disabled: ({physician, otherPhysician}) => !physician && otherPhysician !== '',
      }),
      text('otherPhysician', 'Other Physician', {disabled: ({physician}) => physician !== null}),
      single('method', 'Method', {options: options('methodOptions')}),
    ],
  ],
  done: ({method}) => [method?.name],
  // A picked physician takes precedence; the typed name is shown only without one.
  describe: entry =>
    [
      `By ${name(entry.assessedBy)}, Physician: ${entry.physician ? name(entry.physician) : entry.otherPhysician}, Method: ${name(entry.method)},`,
      `Attempts: ${entry.attempts}, Success: ${success(entry)}, Comments: ${entry.comments}.`,
    ].join(BREAK),
});
