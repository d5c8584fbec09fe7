/*
 * Holds what each limb can do and feel, and swaps these findings when the patient is chemically
 * paralyzed or no longer so. An event of the neuro slice starts the swap, and the watcher then
 * reads chemParalyzed from the state, so that flag has to be set before the event. Paralysis keeps
 * the whole former state in motorSensoryState, from which the limbs are restored later.
 */
import {batch, slice} from '../../platform/slice';
import {watcher} from '../../platform/store';
import {noOption, type PicklistOption} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';
import type {State} from '../../state';
import {neuro} from './neuro';

/**
 * These keys make both the initial state and the findings of a paralyzed patient. A limb added
 * here gets both by itself, but its setter is listed by name in the slice.
 */
const MOTOR = {motorLa: noOption, motorRa: noOption, motorLl: noOption, motorRl: noOption};
const SENSORY = {sensoryLa: noOption, sensoryRa: noOption, sensoryLl: noOption, sensoryRl: noOption};
const initial = {
  ...MOTOR,
  ...SENSORY,
  motorComments: '',
  headSensory: '',
  /** What was found before the patient was chemically paralyzed. */
  motorSensoryState: null as object | null,
};
type MotorSensory = typeof initial;

/** What the limbs can do and feel. */
export const motorSensoryAssessment = slice('motorSensoryAssessment', initial, e => ({
  ...e.joined('motorLa', 'motorRa', 'motorLl', 'motorRl', 'sensoryLa', 'sensoryRa', 'sensoryLl', 'sensoryRl'),
  ...e.joined('motorComments', 'headSensory'),
  SAVE_NEURO: e.event(),
  SET_MOTOR_SENSORY: e.merge('motorSensory'),
  RESET_MOTOR_SENSORY_STATE: e.reset(),
}));

/**
 * Gives each key of `limbs` the same finding: all(MOTOR, x) is {motorLa: x, motorRa: x, motorLl:
 * x, motorRl: x}. The limbs share one object, so it must not be changed in place.
 */
const all = (limbs: object, finding: PicklistOption) => Object.fromEntries(Object.keys(limbs).map(limb => [limb, finding]));
const PARALYZED = all(MOTOR, {id: 4, name: 'Chemically Paralyzed'});
const NOT_ASSESSED = all(SENSORY, {id: 5, name: 'Unable to assess'});

/** A paralyzed patient moves and feels nothing that could be assessed; only what the service documents is changed. */
const paralyzed = (found: MotorSensory, shown: State['configurations']['datapointsConfig']): MotorSensory => ({
  ...found,
  ...(shown.DP_MOTOR_PICKLIST && PARALYZED),
  ...(shown.DP_SENSORY_PICKLIST && NOT_ASSESSED),
  motorSensoryState: found,
});
/** The limbs as they were before, the comments as they are. */
const recovered = ({motorSensoryState, motorComments, headSensory}: MotorSensory): Partial<MotorSensory> => ({
  ...motorSensoryState,
  motorSensoryState: null,
  motorComments,
  headSensory,
});

export const motorSensoryAssessmentSection = section(motorSensoryAssessment)({
  name: 'saveMotorSensory',
  place: 'prNabc',
  reset: motorSensoryAssessment.do.RESET_MOTOR_SENSORY_STATE,
  fill: motorSensoryAssessment.do.SET_MOTOR_SENSORY,
  savedBy: [motorSensoryAssessment.do.SAVE_NEURO],
  watchers: [
    watcher({
      name: 'setMotorSensoryViaChemParalyzed',
      on: [neuro.do.SET_MOTOR_SENSORY_VIA_CHEMPARALYZED],
      run: ({state, put}) => {
        const {motorSensoryAssessment: found, neuro, configurations} = state();
        // With no former state to restore, the spread of null adds nothing, and the merge leaves
        // the limbs as they are.
        const next = neuro.chemParalyzed ? paralyzed(found, configurations.datapointsConfig) : recovered(found);
        // The findings are set before the save event, so that the save finds the new ones. This
        // SAVE_NEURO is the event of this slice, not the one of the same name in the neuro slice.
        put(batch([motorSensoryAssessment.do.SET_MOTOR_SENSORY(next), motorSensoryAssessment.do.SAVE_NEURO()]));
      },
    }),
  ],
});
