/*
 * Gathers the procedures in one record under the keys of their slices, and offers the same ones as
 * a list. The record keeps the exact type of each procedure for code that builds the state from
 * it, while the list gives them one common type for code that treats them alike.
 */
import type {ENTRY_KINDS} from '../reference/entryKinds';
import {medicationProcedure} from './addMedicationAdministered';
import {airwayProcedure} from './airway';
import {cardiacProcedure} from './cardiac';
import {childbirthOBProcedure} from './childbirthOB';
import {drainProcedure} from './drain';
import {extricationProcedure} from './extrication';
import {hospitalNotifyProcedure} from './hospitalNotify';
import {imagingUltrasoundProcedure} from './imagingUltrasound';
import {immobilizationProcedure} from './immobilization';
import {initiateIvProcedure} from './initiateIv';
import {intubationProcedure} from './intubation';
import {labsProcedure} from './labs';
import {medicalConsultProcedure} from './medicalConsult';
import {operationsProcedure} from './operations';
import {pnMedicationProcedure} from './pnMedication';
import {pnProcedureProcedure} from './pnProcedure';
import type {Procedure} from './procedure';
import {rescueProcedure} from './rescue';
import {titrateProcedure} from './titrate';
import {ventilatorProcedure} from './ventilator';
import {woundCareProcedure} from './woundCare';

/**
 * Vitals are left out because no procedure here stands for them. The `satisfies` check below
 * demands a member for each remaining slice, so a kind added to `ENTRY_KINDS` has to be added to
 * the record too.
 */
type ProcedureSlice = Exclude<(typeof ENTRY_KINDS)[number]['slice'], 'vitals'>;
/** Every kind of procedure that can be documented, under the key of its slice. */
export const kinds = {
  addMedicationAdministered: medicationProcedure,
  cardiac: cardiacProcedure,
  intubation: intubationProcedure,
  airway: airwayProcedure,
  childbirthOB: childbirthOBProcedure,
  initiateIv: initiateIvProcedure,
  immobilization: immobilizationProcedure,
  medicalConsult: medicalConsultProcedure,
  extrication: extricationProcedure,
  rescue: rescueProcedure,
  hospitalNotify: hospitalNotifyProcedure,
  ventilator: ventilatorProcedure,
  woundCare: woundCareProcedure,
  imagingUltrasound: imagingUltrasoundProcedure,
  drain: drainProcedure,
  titrate: titrateProcedure,
  operations: operationsProcedure,
  labs: labsProcedure,
  pnProcedure: pnProcedureProcedure,
  patientVitals_pertNegMeds: pnMedicationProcedure,
} satisfies {readonly [S in ProcedureSlice]: object};
/**
 * The list follows the order in which the record is written. The cast is needed because each
 * member is typed for its own entry.
 */
export const procedures = Object.values(kinds) as unknown as readonly Procedure[];
