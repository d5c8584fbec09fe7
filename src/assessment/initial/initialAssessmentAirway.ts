/*
 * Holds the airway findings of the first assessment and keeps those that depend on each other
 * consistent. Setters change the slice, and the SAVE action has the section store it. Two watchers
 * add to this: a new status adjusts the tube fields, and a new age may take away the tape measure.
 * Both put their changes and the SAVE action in one batch.
 */
import {patientDemographics} from '../../patient/patientDemographics';
import {batch, slice} from '../../platform/slice';
import {watcher} from '../../platform/store';
import {noOption, noOptions, type PicklistOption} from '../../reference/picklistOption';
import {patientAge} from '../../report/engine/patientAge';
import {section} from '../../report/engine/section';
import type {State} from '../../state';
import {isChild} from './traumaScore';

/**
 * The unit with which a tube begins. Its name and its row are kept in two fields that must be set
 * together.
 */
const MILLIMETRES: PicklistOption = {id: 0, name: 'mm'};
/**
 * The status starts as patent, and the other fields start empty.
 */
const initial = {
  airStatus: {id: 1, name: 'Patent'} as PicklistOption | null,
  airType: noOption,
  airComments: '',
  airEttSize: '',
  /** The unit's name; below, its row in the list. */
  airEttSizeUnit: '',
  airEttLips: '',
  airBy: noOption,
  airOutcome: noOption,
  broselow: noOption,
  __airEttSizeUnit: noOption,
};

/**
 * The fields within prNabc share that part of the report with other sections; the two lists stand
 * beside it.
 */
export const initialAssessmentAirway = slice(
  'airway',
  {prAirwayVerificationAssess: noOptions, prAirwayAssess: noOptions, prNabc: initial},
  e => ({
    SET_VERIFICATION_METHODS: e.set('prAirwayVerificationAssess'),
    SET_EXAM: e.set('prAirwayAssess'),
    ...e.inner('prNabc', d => ({
      SET_STATUS: d.set('airStatus'),
      SET_SECURED_VIA: d.set('airType'),
      SET_TUBE_SIZE: d.set('airEttSize'),
      SET_TUBE_SIZE_UNIT: d.set('airEttSizeUnit'),
      SET_TUBE_SIZE_UNIT_CLIENT: d.set('__airEttSizeUnit'),
      SET_DEPTH: d.set('airEttLips'),
      SET_INITIAL_ASSESSMENT_AIRWAY_COMMENTS: d.set('airComments'),
      SET_PERFORMED_BY: d.set('airBy'),
      SET_OUTCOME: d.set('airOutcome'),
      SET_LENGTH_BASED_TAPE_MEASURE: d.set('broselow'),
    })),
    SAVE_INITIAL_ASSESSMENT_AIRWAY: e.event(),
    SET_INITIAL_ASSESSMENT_AIRWAY: e.replace('initialAssessmentAirway'),
    RESET_INITIAL_ASSESSMENT_AIRWAY: e.reset(() => ({prNabc: {...initial, __airEttSizeUnit: MILLIMETRES}})),
  }),
);
const set = initialAssessmentAirway.do;

/**
 * Typed as unknown so that the undefined id of a missing status can be looked up too, which gives
 * false.
 */
const TUBED: readonly unknown[] = [2, 21];
/** A tube is documented while the patient is intubated or breathes through a tracheostomy. */
export const hasTube = (status: PicklistOption | null): boolean => TUBED.includes(status?.id);

/** The tape measures patients from one year, month or day to the end of childhood. */
export const takesTape = (state: State): boolean => isChild(state) && (patientAge(state)?.count ?? 0) >= 1;

/**
 * Only the SAVE action is listed as saving, so a setter put by itself, without it, does not ask
 * for storage.
 */
export const initialAssessmentAirwaySection = section(initialAssessmentAirway)({
  name: 'saveInitialAssessmentAirway',
  place: [],
  reset: set.RESET_INITIAL_ASSESSMENT_AIRWAY,
  fill: set.SET_INITIAL_ASSESSMENT_AIRWAY,
  savedBy: [set.SAVE_INITIAL_ASSESSMENT_AIRWAY],
  watchers: [
    watcher({
      name: 'applyAirwayStatus',
      on: [set.SET_STATUS],
      run: ({state, put}) => {
        // With size '24' in French, a change from status 2 to 21 keeps French; with an empty size
        // it gives millimetres. Status 1 gives no unit.
        const {airStatus, airEttSize, __airEttSizeUnit} = state().initialAssessmentAirway.prNabc;
        const isTubed = hasTube(airStatus);
        // A size that was typed stays what it is.
        const unit = isTubed ? (airEttSize && __airEttSizeUnit) || MILLIMETRES : null;
        // The SAVE action comes last, after the fields it is to store. Comments, performer and
        // outcome are left alone.
        put(
          batch([
            ...(isTubed ? [] : [set.SET_SECURED_VIA(null), set.SET_TUBE_SIZE(''), set.SET_DEPTH('')]),
            set.SET_TUBE_SIZE_UNIT(unit?.name ?? ''),
            set.SET_TUBE_SIZE_UNIT_CLIENT(unit),
            set.SAVE_INITIAL_ASSESSMENT_AIRWAY(),
          ]),
        );
      },
    }),
    // An age that is being corrected is empty for a moment.
    watcher({
      name: 'resetLengthBasedTapeMeasure',
      on: [patientDemographics.do.SET_AGE, patientDemographics.do.SET_AGE_UNIT],
      run: ({state, put}) => {
        // Without a chosen tape nothing is put, so typing an age does not begin an assessment. At
        // 5 years the tape stays; at 14 it is cleared.
        if (!state().initialAssessmentAirway.prNabc.broselow || !patientAge(state()) || takesTape(state())) return;
        put(batch([set.SET_LENGTH_BASED_TAPE_MEASURE(null), set.SAVE_INITIAL_ASSESSMENT_AIRWAY()]));
      },
    }),
  ],
});
