/*
 * Holds the findings on consciousness, stroke and paralysis and stores them, mostly under prNabc.
 * An unknown baseline time takes a path of its own into the report's list of negatives. Paralysis
 * is switched by a list of actions whose last one makes the motor and sensory section follow. A
 * watcher keeps the questions on offer in step with the chosen stroke scale.
 */
import type {PcrDocument} from '../../platform/pcrStore';
import {type Action, slice} from '../../platform/slice';
import {watcher} from '../../platform/store';
import {options} from '../../reference/options';
import {noOption, noOptions} from '../../reference/picklistOption';
import {valueAt, withValueAt} from '../../report/engine/places';
import {saving} from '../../report/engine/saves';
import {section} from '../../report/engine/section';
import type {State} from '../../state';
import {questionsOf} from './strokeScore';
import {NEURO_ENTRY, NO_DEVICES, wasPatientImmobilized} from './wasPatientImmobilized';

/** Consciousness, stroke, paralysis, and whether the patient was immobilized. */
export const neuro = slice(
  'neuro',
  {
    headConciousness: noOption,
    strokeScale: noOption,
    strokescaleScore: null as number | null,
    strokeCvaSymptomsResolved: noOption,
    headLossCons: noOption,
    headFindings: '',
    chemParalyzed: 0 as 0 | 1,
    /** Null: nobody knows. */
    dtBaselineSeen: '' as string | null,
    _toggleWasPtImmFlag: false,
    thromScreen: noOption,
    neuroPrStrokeScale: noOptions,
  },
  e => ({
    ...e.joined('headConciousness', 'strokeScale', 'strokeCvaSymptomsResolved', 'headLossCons', 'headFindings'),
    ...e.joined('chemParalyzed', 'dtBaselineSeen', 'thromScreen'),
    SET_STROKE_SCALE_ID: e.set('neuroPrStrokeScale'),
    SET_STROKE_SCALE_SCORE: e.set('strokescaleScore'),
    TOGGLE_WAS_PATIENT_IMMOBILIZED: e.set('_toggleWasPtImmFlag'),
    SET_MOTOR_SENSORY_VIA_CHEMPARALYZED: e.event(),
    SAVE_DTBASELINESEEN: e.event(),
    SAVE_NEURO: e.event(),
    SET_NEURO: e.merge('neuroData'),
    RESET_NEURO_STATE: e.reset(),
  }),
);

const BASELINE = 'eSituation.18';
/**
 * Its element is what withBaseline recognizes the entry by, whatever its name or code.
 */
const UNKNOWN = {name: 'Unable to Complete', element: BASELINE, code: 8801023};
/** An unknown time is a pertinent negative, too. */
function withBaseline(report: PcrDocument, isUnknown: boolean): PcrDocument {
  // The old entry is taken out first in either case, so saving an unknown time twice leaves one
  // entry, not two. Negatives of other elements stay, and a missing list counts as empty.
  const others = ((report.prNegative ?? []) as readonly (typeof UNKNOWN)[]).filter(({element}) => element !== BASELINE);
  return {...report, prNegative: isUnknown ? [...others, UNKNOWN] : others};
}

/** The switch of paralysis sets the level of consciousness that fits, the first of several; taken back, the level stays. */
export function chemicallyParalyzed(isParalyzed: 0 | 1, {options}: State): readonly Action[] {
  const fitting = options.neuroOptions.headConciousnessOptions.filter(({chemParalysis}) => chemParalysis === 1);
  // Ids are compared as numbers, so 9 comes before 10, which text would reverse. If no level is
  // flagged for paralysis, `level` is null and the switch clears the consciousness.
  const [level = null] = fitting.toSorted((a, b) => Number(a.id) - Number(b.id));
  // The order matters: the watcher of the motor and sensory section reads the flag from the state
  // when the last event arrives. Whoever puts these actions has to keep it.
  return [
    neuro.do.SET_CHEMPARALYZED(isParalyzed),
    ...(isParalyzed ? [neuro.do.SET_HEADCONCIOUSNESS(level)] : []),
    neuro.do.SET_MOTOR_SENSORY_VIA_CHEMPARALYZED(),
  ];
}

/**
 * SAVE_DTBASELINESEEN isn't among the events of savedBy; the first watcher has its own write for
 * it.
 */
export const neuroSection = section(neuro)({
  name: 'saveNeuro',
  place: 'prNabc',
  nullTexts: true,
  elsewhere: {thromScreen: [...NEURO_ENTRY, 'thromScreen'], neuroPrStrokeScale: 'prStrokeScale'},
  reset: neuro.do.RESET_NEURO_STATE,
  fill: neuro.do.SET_NEURO,
  // A device is never stored under a switch that is off, and the switch alone already tells something.
  savedBy: [neuro.do.SAVE_NEURO, neuro.do.TOGGLE_WAS_PATIENT_IMMOBILIZED, wasPatientImmobilized.do.SAVE_WAS_PATIENT_IMMOBILIZED],
  // The empty devices come first, so that stored values win: an entry with only immCollar keeps it
  // and gets the other four as empty text. The spread of an absent entry adds nothing.
  also: report => withValueAt(report, NEURO_ENTRY, {...NO_DEVICES, ...(valueAt(report, NEURO_ENTRY) as object)}),
  watchers: [
    saving({
      name: 'saveDtBaselineSeen',
      on: [neuro.do.SAVE_DTBASELINESEEN],
      // Only null adds the negative. An empty text means that nothing was entered, and like a real
      // time it takes the negative out.
      write: (report, {neuro}) => withBaseline(report, neuro.dtBaselineSeen === null),
    }),
    watcher({
      name: 'setNeuroCustomStrokeScoreScaleOptions',
      on: [neuro.do.SET_STROKESCALE, neuro.do.SET_NEURO, options.do.SET_NEURO_STROKE_SCALE_SCORE_OPTIONS],
      // The scale and the table of its answers may arrive in either order, so a change of either
      // one runs this.
      run: ({state, put}) => {
        const {strokeScale} = state().neuro;
        // Without a scored scale nothing is put, and the questions already in the options stay.
        if (strokeScale?.scored !== 1 || !strokeScale.id) return;
        const questions = questionsOf(state().options.neuroOptions.strokeScaleScoreOptions, strokeScale.id);
        put(options.do.SET_NEURO_CUSTOM_STROKE_SCALE_SCORE_OPTIONS(questions));
      },
    }),
  ],
});
