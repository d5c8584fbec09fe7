import {slice} from '../../platform/slice';
import {noOption} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';

export const NO_DEVICES = {immCollar: '', immCid: '', immLbb: '', immKed: '', immMast: ''};

/** The devices by which the patient was immobilized. The switch above them belongs to the neuro section. */
export const wasPatientImmobilized = slice('wasPatientImmobilized', {...NO_DEVICES, immobBy: noOption, immobOutcome: noOption}, e => ({
  SET_COLLAR: e.set('immCollar'),
  SET_CID: e.set('immCid'),
  SET_LBB: e.set('immLbb'),
  SET_KED: e.set('immKed'),
  SET_MAST: e.set('immMast'),
  SET_PERFORMED_BY: e.set('immobBy'),
  SET_OUTCOME: e.set('immobOutcome'),
  SAVE_WAS_PATIENT_IMMOBILIZED: e.event(),
  SET_WAS_PATIENT_IMMOBILIED: e.merge('wasPatientImmobilized'),
  RESET_WAS_PATIENT_IMMOBILIED: e.reset(),
}));

/** The entry of findings that it shares with the neuro section. */
export const NEURO_ENTRY = ['prAssess', {_featureRefKey: 'neuro'}] as const;

export const wasPatientImmobilizedSection = section(wasPatientImmobilized)({
  name: 'saveWasPatientImmobilized',
  place: NEURO_ENTRY,
  elsewhere: {immobBy: 'prNabc.immobBy', immobOutcome: 'prNabc.immobOutcome'},
  reset: wasPatientImmobilized.do.RESET_WAS_PATIENT_IMMOBILIED,
  fill: wasPatientImmobilized.do.SET_WAS_PATIENT_IMMOBILIED,
  savedBy: [wasPatientImmobilized.do.SAVE_WAS_PATIENT_IMMOBILIZED],
});
