/*
 * Builds the Neuro section from row descriptions that are made once, when the module loads, and
 * drawn by FormGroups. The rows read from four slices: pupils, limbs and immobilization each form
 * a fold with a record and save action of their own, while the remaining fields belong to the
 * neuro slice. Visibility and option lists are looked up in the state through small helpers, so
 * the service's configuration decides what appears. Some changes reach beyond their field:
 * switching immobilization off empties its record, another stroke scale drops the old score, and
 * paralysis is handed to a helper that gets the whole state.
 */
import {FormGroups, part} from '../../controls/rows/FormFields';
import {fold, group, listsOf, rowsOf} from '../../controls/rows/formField';
import {ReportPage} from '../../report/ReportPage';
import {text} from '../../resources/text';
import type {State} from '../../state';
import {assessmentComments} from './assessmentComments';
import {commentLink} from './CommentLinkRow';
import {column} from './column';
import {cardShownBy, isOn, shownBy} from './isOn';
import {motorSensoryAssessment} from './motorSensoryAssessment';
import {chemicallyParalyzed, neuro} from './neuro';
import {ParalysisToast} from './ParalysisToast';
import {pupils} from './pupils';
import {ScoreButtons} from './ScoreButtons';
import {wasPatientImmobilized} from './wasPatientImmobilized';

/**
 * Looks up lists in neuroOptions by name; the immobilization lists lie elsewhere and use whose
 * below.
 */
const from = listsOf('neuroOptions');

const eyes = rowsOf(pupils);
/**
 * Shared by both eyes, so left and right offer the same list and appear under the same switch.
 */
const sizes = {...from('pupilsSizeOptions'), ...shownBy('DP_PUPIL_SIZELIST')};
const reactions = {...from('pupilsReactOptions'), ...shownBy('DP_PUPIL_PICKLIST')};
/**
 * Has a form of its own although it sits in a group with the neuro form, because its fields live
 * in the pupils slice and are stored by SAVE_PUPILS. The rows alternate left and right to match
 * the two headings; keep that order when adding one.
 */
const pupilsFold = fold({
  title: 'Pupils',
  testId: 'Pupils',
  grid: 'pairs',
  ...cardShownBy('DP_PUPIL_COMMENTS', 'DP_PUPIL_PICKLIST', 'DP_PUPIL_SIZELIST'),
  form: {initial: pupils.initial, record: ({pupils}) => pupils, save: pupils.do.SAVE_PUPILS},
  rows: [
    column('Left'),
    column('Right'),
    eyes.single('pupilSizeL', 'Size', {...sizes, testId: 'PupilsLeftSize', header: 'Pupils Left Size'}),
    eyes.single('pupilSizeR', 'Size', {...sizes, testId: 'PupilsRightSize', header: 'Pupils Right Size'}),
    eyes.single('pupilRxL', 'React', {...reactions, testId: 'PupilsLeftReact', header: 'Pupils Left React'}),
    eyes.single('pupilRxR', 'React', {...reactions, testId: 'PupilsRightReact', header: 'Pupils Right React'}),
    eyes.text('headReactive', 'Comments', {
      testId: 'PupilsComments',
      phi: true,
      wide: 'wide',
      ...shownBy('DP_PUPIL_COMMENTS'),
    }),
  ],
});

const limbs = rowsOf(motorSensoryAssessment);
/**
 * Bound to its own slice like the pupils. Its save action is also called SAVE_NEURO but is the one
 * of motorSensoryAssessment, not that of the neuro slice.
 */
const motorSensoryFold = fold({
  title: 'Motor & Sensory Assessment',
  testId: 'MotorSensoryAssessment',
  grid: 'pairs',
  ...cardShownBy('DP_MOTOR_COMMENTS', 'DP_MOTOR_PICKLIST', 'DP_SENSORY_COMMENTS', 'DP_SENSORY_PICKLIST'),
  form: {
    initial: motorSensoryAssessment.initial,
    record: ({motorSensoryAssessment}) => motorSensoryAssessment,
    save: motorSensoryAssessment.do.SAVE_NEURO,
  },
  rows: [
    column('Motor', cardShownBy('DP_MOTOR_PICKLIST')),
    column('Sensory', cardShownBy('DP_SENSORY_PICKLIST')),
    ...(['La', 'Ra', 'Ll', 'Rl'] as const).flatMap(limb => {
      // The limb's code gives field, label and test id: 'La' leads to the field motorLa, the label
      // 'LA' and the test id 'MotorLA'. Each limb yields its motor row and then its sensory row,
      // matching the order of the two headings.
      const name = limb.toUpperCase();
      return [
        limbs.single(`motor${limb}`, name, {
          ...from('motorOptions'),
          ...shownBy('DP_MOTOR_PICKLIST'),
          header: `Motor ${name}`,
          testId: `Motor${name}`,
          // Shortens this one name for display; other names pass unchanged.
          shownName: ({name}) => (name === 'Chemically Paralyzed' ? 'Chem. Paralyzed' : name),
        }),
        limbs.single(`sensory${limb}`, name, {
          ...from('sensoryOptions'),
          ...shownBy('DP_SENSORY_PICKLIST'),
          header: `Sensory ${name}`,
          testId: `Sensory${name}`,
        }),
      ];
    }),
    limbs.text('motorComments', 'Motor Comments', shownBy('DP_MOTOR_COMMENTS')),
    limbs.text('headSensory', 'Sensory Comments', {testId: 'SensoryComments', ...shownBy('DP_SENSORY_COMMENTS')}),
  ],
});

const devices = rowsOf(wasPatientImmobilized);
const {RESET_WAS_PATIENT_IMMOBILIED, SAVE_WAS_PATIENT_IMMOBILIZED} = wasPatientImmobilized.do;
/**
 * The type admits just the five device fields, and the label serves as test id too, so rewording a
 * label changes the test id.
 */
const device = (field: `imm${'Collar' | 'Cid' | 'Lbb' | 'Ked' | 'Mast'}`, label: string, wide?: 'wide') =>
  devices.text(field, label, {testId: label, wide});
/**
 * Reads a list from wasPatientImmobilizedOptions, with the key checked against the state's type.
 */
const whose = (list: keyof State['options']['wasPatientImmobilizedOptions']) => ({
  options: ({options}: State) => options.wasPatientImmobilizedOptions[list],
});
const immobilizationFold = fold({
  title: 'Was Pt. Immobilized',
  testId: 'WasPatientImmobilized',
  form: {
    initial: wasPatientImmobilized.initial,
    record: ({wasPatientImmobilized}) => wasPatientImmobilized,
    save: SAVE_WAS_PATIENT_IMMOBILIZED,
  },
  switch: {
    // The switch is a flag of the neuro slice, while the rows below belong to
    // wasPatientImmobilized, so both slices take part in one press.
    isOn: ({neuro}) => neuro._toggleWasPtImmFlag,
    // Switching on sets only the flag. Switching off also empties the record and then saves it;
    // the reset has to come before the save, or the save would still find the old devices.
    set: on => [
      neuro.do.TOGGLE_WAS_PATIENT_IMMOBILIZED(on),
      ...(on ? [] : [RESET_WAS_PATIENT_IMMOBILIED(), SAVE_WAS_PATIENT_IMMOBILIZED()]),
    ],
  },
  rows: [
    device('immCollar', 'Collar'),
    device('immCid', 'CID'),
    device('immLbb', 'LBB'),
    device('immKed', 'KED'),
    device('immMast', 'Mast', 'wide'),
    devices.single('immobBy', 'Performed By', {
      ...whose('wasPatientImmobilizedPerformedByOptions'),
      testId: 'Performed By',
    }),
    devices.single('immobOutcome', 'Outcome', {
      ...whose('wasPatientImmobilizedOutcomeOptions'),
      testId: 'Outcome',
    }),
  ],
});

const head = rowsOf(neuro);
const {SET_STROKESCALE, SET_STROKE_SCALE_ID, SET_STROKE_SCALE_SCORE, SET_DTBASELINESEEN, SAVE_DTBASELINESEEN, SAVE_NEURO} = neuro.do;
/**
 * Shared by both groups below. The folds inside them bring their own form instead.
 */
const form = {initial: neuro.initial, record: ({neuro}: State) => neuro, save: SAVE_NEURO};
const groups = [
  [
    group({form, rows: [pupilsFold, motorSensoryFold]}),
    group({
      form,
      rows: [
        head.single('headConciousness', 'Level of Consciousness', {
          ...from('headConciousnessOptions'),
          testId: 'LevelOfConsciousness',
          wide: 'wide',
        }),
        head.date('dtBaselineSeen', 'Time Last Well Known', {
          testId: 'TimeLastWellUnknown',
          withTime: true,
          unknown: {show: ({configurations}) => Boolean(configurations.serviceConfig.PR_PERTNEG)},
          // This date has its own pair of actions. The setter comes first so that the save finds
          // the new time.
          change: date => [SET_DTBASELINESEEN(date), SAVE_DTBASELINESEEN()],
        }),
        commentLink(assessmentComments.neuro, {show: state => !isOn(state, 'DP_NEURO_ASSESS')}),
        head.single('thromScreen', 'Thrombolytic', {
          ...from('thromScreenOptions'),
          ...shownBy('DP_THROMBOLYTIC'),
          testId: 'Thrombolytic',
        }),
        head.single('strokeScale', 'Stroke Scale', {
          ...from('strokeScaleNeuroOptions'),
          ...shownBy('DP_STROKE_SCALE'),
          // The comparison is with null and not for truth, so a saved score of 0 brings the
          // question, too. Without a score there is nothing to lose and nothing is asked.
          ask: ({strokescaleScore}) =>
            strokescaleScore === null
              ? undefined
              : {message: 'This will erase any saved scored scale information upon saving', yes: text('common.buttons.Clear')},
          // Answers and score belong to the scale they were given for. With a score of 4, a new
          // scale also empties the answers and sets the score to null; with no score, only the
          // scale is set.
          change: (scale, {strokescaleScore}) => [
            SET_STROKESCALE(scale),
            ...(strokescaleScore === null ? [] : [SET_STROKE_SCALE_ID([]), SET_STROKE_SCALE_SCORE(null)]),
          ],
        }),
        head.single('strokeCvaSymptomsResolved', 'Stroke/CVA Symptoms Resolved', from('strokeCvaSymptomsResolvedOptions')),
        head.toggle('chemParalyzed', 'Chemically Paralyzed', {
          testId: 'ChemicallyParalyzed',
          // The helper needs the whole state and not just the neuro record, hence the skipped
          // second argument.
          change: (isParalyzed, _, state) => chemicallyParalyzed(isParalyzed, state),
        }),
        head.single('headLossCons', 'Consciousness (loss)', {...from('headLossConsOptions'), testId: 'Consciousness'}),
        immobilizationFold,
        part('scores', ScoreButtons),
      ],
    }),
  ],
];

/**
 * The toast stands beside the groups because it follows the stored value of the paralysis switch
 * rather than the press itself.
 */
export const NeuroContent = () => (
  <ReportPage id="neuroContent" title="Neuro">
    <FormGroups groups={groups} />
    <ParalysisToast />
  </ReportPage>
);
