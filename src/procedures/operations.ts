/*
 * Holds the state, form and storing rules of the operations entry, which is mostly a set of yes/no
 * fields. A toggle, a quick-action button or a monitor ends in the same setters. A watcher turns
 * the separate time-out checks into the array of options that is stored, and the first coded field
 * that is on names the action for the code lookup. The tables below join field names to outside
 * names, so both sides of a pair have to stay as the service and the buttons spell them.
 */
import {rowsOf} from '../controls/rows/formField';
import {type Creator, slice} from '../platform/slice';
import {watcher} from '../platform/store';
import {noOption, noOptions} from '../reference/picklistOption';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

/** Typed during the safety brief. */
const brief = {lastName: '', firstName: '', weight: ''};
/**
 * Setters such as SET_HEARING_PRECAUTIONS are used below without being spelled out in the slice,
 * as they follow from the field names here. Renaming a field therefore renames its setter too.
 */
const initial = {
  stretcherChairMovingTo: false,
  jointCommissionTimeOut: false,
  rightPatient: false,
  rightProcedure: false,
  rightConsent: false,
  rightSiteSide: false,
  rightPosition: false,
  complete: false,
  safetyBrief: false,
  ...brief,
  weightUnit: noOption,
  hearingPrecautions: false,
  environmentalControls: false,
  safetyRestraints: false,
  seizurePrecautions: false,
  patientLoadedCold: false,
  patientLoadedHot: false,
  patientOffloadCold: false,
  patientOffloadHot: false,
  patientMonitoring: false,
  pediatricStretcherChair: false,
  pediatricSafetyRestraintDevice: false,
  babyPod: false,
  pediMate: false,
  patientPersonalProtectiveEquipment: false,
  ...commonFields('Operations'),
  /** The checks of the time-out that are done, as the service names them. */
  jointCommissionTimeOutArray: noOptions,
};
type Operations = typeof initial;

/**
 * SET_SAFETY_BRIEF puts the names and the weight back to empty with either answer, so text typed
 * for one answer never stays beside another. The weight unit is left alone because it may be the
 * service's preset. Baby pod and PediMate have setters spelled out since their names lack the
 * underscore that the capital in the field name would suggest.
 */
export const operations = slice('operations', initial, e => ({
  ...entryActions(e, 'operationsState'),
  SET_SAFETY_BRIEF: e.set('safetyBrief', brief),
  SET_BABYPOD: e.set('babyPod'),
  SET_PEDIMATE: e.set('pediMate'),
  SET_JOINT_COMMISSION_TIMEOUT_ARRAY: e.set('jointCommissionTimeOutArray'),
  SAVE_OPERATIONS: e.event(),
}));
const set = operations.do;

/**
 * The order here is the order in the stored array, whatever order the checks were set in. The
 * names are compared exactly with those of the service's options, so 'Right Site/Side' needs its
 * slash although the label in the form has none.
 */
const TIME_OUT_CHECKS = [
  ['rightPatient', 'Right Patient'],
  ['rightProcedure', 'Right Procedure'],
  ['rightConsent', 'Right Consent'],
  ['rightSiteSide', 'Right Site/Side'],
  ['rightPosition', 'Right Position'],
  ['complete', 'Complete'],
] as const satisfies readonly (readonly [keyof Operations, string])[];

/** The first of these that was done gives the entry its code; the code table names them so. */
const CODED = [
  ['jointCommissionTimeOut', 'Joint Commission Time Out'],
  ['safetyBrief', 'Safety Brief'],
  ['hearingPrecautions', 'Hearing Precautions'],
  ['seizurePrecautions', 'Seizure Precautions'],
  ['patientLoadedCold', 'Loaded Cold'],
  ['patientLoadedHot', 'Load Hot'],
  ['patientOffloadCold', 'Offload Cold'],
  ['patientOffloadHot', 'Offload Hot'],
  ['patientMonitoring', 'Patient Monitoring'],
  ['babyPod', 'BabyPod'],
  ['pediMate', 'PediMate'],
  ['patientPersonalProtectiveEquipment', 'Patient Personal Protective Equipment'],
] as const satisfies readonly (readonly [keyof Operations, string])[];

/** What quick-action buttons and monitors call these. */
const PRESSED: Readonly<Record<string, Creator<[on: boolean]>>> = {
  BabyPod: set.SET_BABYPOD,
  Environmental: set.SET_ENVIRONMENTAL_CONTROLS,
  HearingPrecautions: set.SET_HEARING_PRECAUTIONS,
  TimeOut: set.SET_JOINT_COMMISSION_TIME_OUT,
  LoadedCold: set.SET_PATIENT_LOADED_COLD,
  LoadHot: set.SET_PATIENT_LOADED_HOT,
  OffloadCold: set.SET_PATIENT_OFFLOAD_COLD,
  OffloadHot: set.SET_PATIENT_OFFLOAD_HOT,
  PatientMonitoring: set.SET_PATIENT_MONITORING,
  PatientPPE: set.SET_PATIENT_PERSONAL_PROTECTIVE_EQUIPMENT,
  PediMate: set.SET_PEDIMATE,
  'Pediatric Safety Restraint Device': set.SET_PEDIATRIC_SAFETY_RESTRAINT_DEVICE,
  PediStretcher: set.SET_PEDIATRIC_STRETCHER_CHAIR,
  SafetyBrief: set.SET_SAFETY_BRIEF,
  SafetyRestraints: set.SET_SAFETY_RESTRAINTS,
  SeizurePrecautions: set.SET_SEIZURE_PRECAUTIONS,
  Stretcher: set.SET_STRETCHER_CHAIR_MOVING_TO,
};

/** The fields of the one that a code names. */
export function pressedFields(code: string): Partial<Operations> {
  // The creator is called only to build its action, and nothing is dispatched. Taking the type
  // away leaves the fields that the action would set. A code without an entry in the table falls
  // back to an action with a type alone, which gives an empty object.
  const {type: _, ...fields} = PRESSED[code]?.(true) ?? {type: ''};
  return fields;
}

const {toggle, text, number, single} = rowsOf(operations);
/**
 * The checks show only while the time-out is on, and the rows below do the same for the brief.
 */
const inTimeOut = {part: true, show: ({jointCommissionTimeOut}: Operations) => jointCommissionTimeOut};
const inBrief = {part: true, show: ({safetyBrief}: Operations) => safetyBrief};

/**
 * The weight unit counts as the form's own value, so a page that only received the preset can be
 * left without making an entry.
 */
export const operationsProcedure = procedure(operations)({
  type: 'Operations',
  own: ['weightUnit'],
  // Gives a new entry the service's weight unit. With 'lbs' configured and the options kg and lbs,
  // it returns one action that sets the lbs option. It returns none if a unit is already chosen or
  // no option has that name.
  usual: ({configurations, options}, {weightUnit}) => {
    const usual = String(configurations.serviceConfig.DEFAULT_WEIGHT_MEASUREMENT);
    // Both sides are compared as text, so a name or a setting that arrives as a number still
    // matches.
    const unit = options.operationsOptions.weightUnitOptions.find(({name}) => String(name) === usual);
    return unit && !weightUnit ? [set.SET_WEIGHT_UNIT(unit)] : [];
  },
  // Turns on the field of the button that opened the page. A missing or unknown action becomes a
  // text that is no key of the table, and then nothing is preset.
  prefill: ({procedureAction}) => {
    const press = PRESSED[String(procedureAction)];
    return press ? [press(true)] : [];
  },
  grid: [
    [toggle('stretcherChairMovingTo', 'Stretcher/Chair - Moving To'), toggle('jointCommissionTimeOut', 'Joint Commission Time Out')],
    [
      toggle('rightPatient', 'Right Patient', inTimeOut),
      toggle('rightProcedure', 'Right Procedure', inTimeOut),
      toggle('rightConsent', 'Right Consent', inTimeOut),
      toggle('rightSiteSide', 'Right Site Side', inTimeOut),
      toggle('rightPosition', 'Right Position', inTimeOut),
      toggle('complete', 'Complete', inTimeOut),
    ],
    [toggle('safetyBrief', 'Safety Brief')],
    [
      text('lastName', 'Last Name', {phi: true, ...inBrief}),
      text('firstName', 'First Name', {phi: true, ...inBrief}),
      number('weight', 'Weight', {keys: '.', ...inBrief}),
      single('weightUnit', 'Weight Unit', {options: optionsOf('operationsOptions')('weightUnitOptions'), ...inBrief}),
    ],
    [
      toggle('hearingPrecautions', 'Hearing Precautions'),
      toggle('environmentalControls', 'Environmental Controls'),
      toggle('safetyRestraints', 'Safety Restraints'),
      toggle('seizurePrecautions', 'Seizure Precautions'),
      toggle('patientLoadedCold', 'Patient Loaded - Cold'),
      toggle('patientLoadedHot', 'Patient Loaded - Hot'),
      toggle('patientOffloadCold', 'Patient Offload - Cold', {testId: 'Patient OffloadCold'}),
      toggle('patientOffloadHot', 'Patient Offload - Hot'),
      toggle('patientMonitoring', 'Patient Monitoring'),
      toggle('pediatricStretcherChair', 'Pediatric Stretcher Chair'),
      toggle('pediatricSafetyRestraintDevice', 'Pediatric Safety Restraint Device'),
      toggle('babyPod', 'BabyPod'),
      toggle('pediMate', 'PediMate'),
      toggle('patientPersonalProtectiveEquipment', 'Patient Personal Protective Equipment'),
    ],
  ],
  // Gives the lookup an action and no further details. With PediMate and Load Hot both on, the
  // result is 'Load Hot', as it comes first in the table. If no coded field is on, the action is
  // undefined and fits only rows that set no condition on it.
  done: entry => [CODED.find(([field]) => entry[field])?.[1]],
  describe: describing.attempted,
  watchers: [
    watcher({
      name: 'buildJointCommissionTimeOutArray',
      on: [
        set.SET_RIGHT_PATIENT,
        set.SET_RIGHT_PROCEDURE,
        set.SET_RIGHT_CONSENT,
        set.SET_RIGHT_SITE_SIDE,
        set.SET_RIGHT_POSITION,
        set.SET_COMPLETE,
      ],
      // Rebuilds the whole array from the toggles after a change to one of them, so a check that
      // was switched off drops out without separate handling.
      run: ({state, put}) => {
        const {operations, options} = state();
        // What is stored stands in for a list that could not be loaded.
        const known = [...options.operationsOptions.jointCommissionTimeOutOptions, ...operations.jointCommissionTimeOutArray];
        // The service's options come first in the known list, so a loaded option is preferred to
        // the stored one of the same name. A check that is on but found in neither adds nothing to
        // the array.
        const done = TIME_OUT_CHECKS.flatMap(([field, name]) =>
          operations[field] ? (known.find(option => option.name === name) ?? []) : [],
        );
        // This setter is not among those watched above, so writing the array does not start the
        // watcher again.
        put(set.SET_JOINT_COMMISSION_TIMEOUT_ARRAY(done));
      },
    }),
  ],
});
