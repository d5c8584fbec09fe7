/*
 * Fills a report's initial assessment with the service's normal findings when it is first entered.
 * A table names, for each section, its record, lists, actions and fields; foundIn picks from it
 * what applies to the current state. The watcher checks that the report is still untouched and
 * open, then fills the sections, lets them save, and finally writes them all into the report in
 * one change. The order matters: each step reads what the one before has put into the store.
 */
import type {PcrDocument} from '../../platform/pcrStore';
import {type Action, batch} from '../../platform/slice';
import {type Watcher, watcher} from '../../platform/store';
import type {Options, PicklistOption} from '../../reference/picklistOption';
import {home, openReportId} from '../../report/engine/home';
import {changeReport, readWithUnsaved} from '../../report/engine/saves';
import {sectionTable} from '../../report/engine/sectionTable';
import type {State} from '../../state';
import {initialAssessmentCardio} from './initialAssessmentCardio';
import {motorSensoryAssessment} from './motorSensoryAssessment';
import {neuro} from './neuro';
import {pulses} from './pulses';
import {pupils} from './pupils';
import {respiratory} from './respiratory';

type Config = State['configurations'];
type Lists = State['options'];
/** A field, what the service holds as its normal finding, the list in which that is an id (else it is a text), and the field's switch. */
type Row<S, L> = readonly [
  field: keyof S & string,
  finding: keyof Config['cmdFacChartDefaults'],
  list?: keyof L | null,
  shownBy?: keyof Config['datapointsConfig'],
];
/**
 * What the watcher needs to know of a section. S is the record that holds the fields, L the lists
 * in which the findings are looked up.
 */
interface Findings<S, L> {
  readonly record: (state: State) => S;
  readonly lists: (options: Lists) => L;
  readonly fill: (found: Partial<S>) => Action;
  readonly save: () => Action;
  /**
   * The key in the table of sections, by which the final write finds the section's store function.
   */
  readonly section: keyof State;
  readonly rows: readonly Row<S, L>[];
}
type Any = Findings<Readonly<Record<string, unknown>>, Readonly<Record<string, Options>>>;
/**
 * Field and list names are checked against S and L at each call; the cast then drops these types
 * so that sections with different records fit in one array.
 */
const findings = <S, L>(section: Findings<S, L>) => section as unknown as Any;

const normalFindings: readonly Any[] = [
  findings({
    // The sounds and the effort are options looked up by id, while the breath comment has null for
    // its list and takes the text as it stands.
    record: ({respiratory}) => respiratory,
    lists: ({respiratoryOptions}) => respiratoryOptions,
    fill: respiratory.do.SET_RESPIRATORY,
    save: respiratory.do.SAVE_RESPIRATORY,
    section: 'respiratory',
    rows: [
      ['cvBreathSoundsL', 'CV_BREATH_SOUNDS_L', 'breathSoundLeftOptions', 'DP_BREATH_PICKLIST'],
      ['cvBreathSoundsR', 'CV_BREATH_SOUNDS_R', 'breathSoundRightOptions', 'DP_BREATH_PICKLIST'],
      ['cvRespEffort', 'CV_RESP_EFFORT', 'respEffortOptions'],
      ['cvBreathComments', 'RESP_SOUNDS', null, 'DP_BREATH_COMMENTS'],
    ],
  }),
  findings({
    record: ({motorSensoryAssessment}) => motorSensoryAssessment,
    lists: ({neuroOptions}) => neuroOptions,
    fill: motorSensoryAssessment.do.SET_MOTOR_SENSORY,
    save: motorSensoryAssessment.do.SAVE_NEURO,
    section: 'motorSensoryAssessment',
    rows: [
      ['motorLa', 'MOTOR_LA', 'motorOptions', 'DP_MOTOR_PICKLIST'],
      ['motorRa', 'MOTOR_RA', 'motorOptions', 'DP_MOTOR_PICKLIST'],
      ['motorLl', 'MOTOR_LL', 'motorOptions', 'DP_MOTOR_PICKLIST'],
      ['motorRl', 'MOTOR_RL', 'motorOptions', 'DP_MOTOR_PICKLIST'],
      ['sensoryLa', 'SENSORY_LA', 'sensoryOptions', 'DP_SENSORY_PICKLIST'],
      ['sensoryRa', 'SENSORY_RA', 'sensoryOptions', 'DP_SENSORY_PICKLIST'],
      ['sensoryLl', 'SENSORY_LL', 'sensoryOptions', 'DP_SENSORY_PICKLIST'],
      ['sensoryRl', 'SENSORY_RL', 'sensoryOptions', 'DP_SENSORY_PICKLIST'],
      ['motorComments', 'NEURO_MOTOR', null, 'DP_MOTOR_COMMENTS'],
      ['headSensory', 'NEURO_SENSORY', null, 'DP_SENSORY_COMMENTS'],
    ],
  }),
  findings({
    // Reactions and sizes have separate switches, so a service may show one without the other and
    // gets only those findings filled in.
    record: ({pupils}) => pupils,
    lists: ({neuroOptions}) => neuroOptions,
    fill: pupils.do.SET_PUPILS,
    save: pupils.do.SAVE_PUPILS,
    section: 'pupils',
    rows: [
      ['pupilRxL', 'PUPIL_RX_L', 'pupilsReactOptions', 'DP_PUPIL_PICKLIST'],
      ['pupilRxR', 'PUPIL_RX_R', 'pupilsReactOptions', 'DP_PUPIL_PICKLIST'],
      ['pupilSizeL', 'PUPIL_SIZE_L', 'pupilsSizeOptions', 'DP_PUPIL_SIZELIST'],
      ['pupilSizeR', 'PUPIL_SIZE_R', 'pupilsSizeOptions', 'DP_PUPIL_SIZELIST'],
      ['headReactive', 'PUPIL_REACT', null, 'DP_PUPIL_COMMENTS'],
    ],
  }),
  findings({
    record: ({neuro}) => neuro,
    lists: ({neuroOptions}) => neuroOptions,
    fill: neuro.do.SET_NEURO,
    save: neuro.do.SAVE_NEURO,
    section: 'neuro',
    rows: [['headConciousness', 'HEAD_CONSCIOUSNESS', 'headConciousnessOptions']],
  }),
  findings({
    // The left carotid pulse is the field without a suffix, pulseCarotid, and is paired with
    // PULSE_CAROTID_L.
    record: ({pulses}) => pulses,
    lists: ({cardioOptions}) => cardioOptions,
    fill: pulses.do.SET_PULSES,
    save: pulses.do.SAVE_PULSES,
    section: 'pulses',
    rows: [
      ['pulseCarotid', 'PULSE_CAROTID_L', 'pulsesOptions'],
      ['pulseCarotidR', 'PULSE_CAROTID_R', 'pulsesOptions'],
      ['pulseRadL', 'PULSE_RAD_L', 'pulsesOptions'],
      ['pulseRadR', 'PULSE_RAD_R', 'pulsesOptions'],
      ['pulseBraL', 'PULSE_BRA_L', 'pulsesOptions'],
      ['pulseBraR', 'PULSE_BRA_R', 'pulsesOptions'],
      ['pulseFemL', 'PULSE_FEM_L', 'pulsesOptions'],
      ['pulseFemR', 'PULSE_FEM_R', 'pulsesOptions'],
      ['pulseDorsL', 'PULSE_DORS_L', 'pulsesOptions', 'DP_PULSE_DORS'],
      ['pulseDorsR', 'PULSE_DORS_R', 'pulsesOptions', 'DP_PULSE_DORS'],
    ],
  }),
  findings({
    // These fields lie in prNabc, one level below the slice, so the record has to be that part for
    // the check on filled fields to work.
    record: ({initialAssessmentCardio}) => initialAssessmentCardio.prNabc,
    lists: ({cardioOptions}) => cardioOptions,
    fill: initialAssessmentCardio.do.SAVE_INITIAL_ASSESSMENT_CARDIO_NABC,
    save: initialAssessmentCardio.do.SAVE_INITIAL_ASSESSMENT_CARDIO,
    section: 'initialAssessmentCardio',
    rows: [
      ['cvEdema', 'CV_EDEMA', 'cvEdemaOptions', 'DP_EDEMA'],
      ['cvJvd', 'CV_JVD', 'cvJvdOptions'],
      ['cvCapRefill', 'CV_CAP_REFILL', 'cvCapRefillOptions'],
    ],
  }),
];

/** The normal findings of the fields that the service shows and the crew hasn't filled in. */
function foundIn(state: State, {record, lists, rows}: Any): Readonly<Record<string, PicklistOption | string>> {
  const {cmdFacChartDefaults: normal, datapointsConfig: shown} = state.configurations;
  // Each row gives one pair or an empty array, which flatMap drops, so skipped fields are absent
  // from the result rather than present as null.
  const found = rows.flatMap(([field, finding, list, shownBy]) => {
    // Null and an empty text both count as not filled in. A row without a switch is not held back
    // by the configuration.
    if (record(state)[field] || (shownBy && !shown[shownBy])) return [];
    // An id is looked up with strict equality: if MOTOR_LA is 3, motorLa gets the whole option
    // whose id is 3. An id that the list doesn't have gives undefined, and the field is left out
    // below.
    const value = list ? lists(state.options)[list]?.find(({id}) => id === normal[finding]) : normal[finding];
    return value ? [[field, value]] : [];
  });
  return Object.fromEntries(found);
}

/** A report whose initial assessment is entered for the first time begins with the service's normal findings. */
export const chartDefaultsWatcher: Watcher = watcher({
  name: 'setCmdFacChartDefaults',
  on: [home.do.SET_PR_NABC_DEFAULTS],
  lock: true,
  run: async ({at, state, put}) => {
    // Includes changes that are not yet saved, so an assessment begun a moment ago is seen as
    // well.
    const report = await readWithUnsaved(at);
    // Read after the wait, since the crew may have gone on working or opened another report
    // meanwhile.
    const now = state();
    // Stops without a report, with one whose prNabc exists already, or when another report is open
    // by now; otherwise the findings would land in the wrong chart or in one begun earlier.
    if (!report || report.prNabc || openReportId(now) !== report.pcrId) return;
    if (!now.configurations.datapointsConfig.DP_SHOWDEFAULTS) return;
    // All sections are worked out from the same state before anything is put, so filling one can't
    // influence what is found for the next.
    const fill = normalFindings.map(part => part.fill(foundIn(now, part)));
    put(batch(fill, true));
    // The sections store it themselves: they know then what the report holds, and that a cleared finding is a change.
    put(batch(normalFindings.map(({save}) => save())));
    // Before that all go in one write: a chart that holds a part of them when the application ends never gets the others.
    const shown = state();
    // Hands the report from section to section, each adding its part to the result of the one
    // before. Where the table has no entry, or store gives nothing, the report passes on
    // unchanged.
    const write = (report: PcrDocument) =>
      normalFindings.reduce((written, {section}) => sectionTable()[section]?.store(written, shown, section) ?? written, report);
    await changeReport({at, state, put}, 'setCmdFacChartDefaults', write);
  },
});
