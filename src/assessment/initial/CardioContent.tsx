/*
 * Builds the cardio page from three folds and a grid of single rows, fed by two slices. Pulses
 * have a slice and a save action of their own; the pacemaker, the lines and the remaining fields
 * belong to the cardio slice and are saved with it, though many sit in its inner records prPm and
 * prNabc. Data points and staffing decide which rows and folds appear. The temperature unit is a
 * component of its own because its switch changes more than one field.
 */
import {FormGroups, part} from '../../controls/rows/FormFields';
import {fold, group, listsOf, rowsOf, within} from '../../controls/rows/formField';
import {TwoLabelToggle} from '../../controls/Switch';
import {showsAdvanced} from '../../dispatch/staffing';
import {batch} from '../../platform/slice';
import {useApp, useValue} from '../../platform/useApp';
import {ReportPage} from '../../report/ReportPage';
import type {State} from '../../state';
import {assessmentComments} from './assessmentComments';
import {commentLink} from './CommentLinkRow';
import {column} from './column';
import {CRITICAL_CARE, initialAssessmentCardio} from './initialAssessmentCardio';
import {cardShownBy, isOn, shownBy} from './isOn';
import {pulses} from './pulses';

const {initial, setters, do: set} = initialAssessmentCardio;
/**
 * The action creator itself, not an action: the forms receive it uncalled, and TemperatureUnit
 * calls it.
 */
const save = set.SAVE_INITIAL_ASSESSMENT_CARDIO;
const from = listsOf('cardioOptions');

const pulse = rowsOf(pulses);
/**
 * Site, left field, right field. The left carotid has no L in its name, so the names can't be put
 * together from the site and the side.
 */
const SITES = [
  ['Carotid', 'pulseCarotid', 'pulseCarotidR'],
  ['Radial', 'pulseRadL', 'pulseRadR'],
  ['Brachial', 'pulseBraL', 'pulseBraR'],
  ['Femoral', 'pulseFemL', 'pulseFemR'],
  ['Dorsalis', 'pulseDorsL', 'pulseDorsR'],
] as const;
const pulsesFold = fold({
  title: 'Pulses',
  testId: 'pulses',
  grid: 'pairs',
  form: {initial: pulses.initial, record: ({pulses}) => pulses, save: pulses.do.SAVE_PULSES},
  rows: [
    column('Left'),
    column('Right'),
    ...SITES.flatMap(([site, left, right]) => {
      // Both sides of a site share the choices and differ in heading and test id. For sites other
      // than Dorsalis the condition is false, and spreading false adds nothing, so they carry no
      // show condition.
      const side = (side: 'Left' | 'Right') => ({
        ...from('pulsesOptions'),
        header: `Pulses ${side} ${site}`,
        testId: `${site}${side}`,
        ...(site === 'Dorsalis' && shownBy('DP_PULSE_DORS')),
      });
      // Left has to come before right: the rows fill a grid of pairs under the two column
      // headings.
      return [pulse.single(left, site, side('Left')), pulse.single(right, site, side('Right'))];
    }),
  ],
});

const pacemaker = within(initialAssessmentCardio, 'prPm');
const pace = rowsOf(pacemaker);
/**
 * The rows read and write prPm, but the fold saves with the action of the whole cardio slice. An
 * emptied rate or mA becomes null and not an empty text.
 */
const pacemakerFold = fold({
  title: 'Pacemaker',
  testId: 'Pacemaker',
  show: showsAdvanced,
  form: {initial: pacemaker.initial, record: ({initialAssessmentCardio}) => initialAssessmentCardio.prPm, save},
  rows: [
    pace.single('type', 'Type', {...from('pmTypeOptions'), testId: 'PacemakerType', wide: 'wide'}),
    pace.measure('rate', 'Rate', {unit: 'bpm', keys: '-.', change: rate => [set.SET_RATE(rate || null)]}),
    pace.measure('ma', 'mA', {unit: '', keys: '-.', change: ma => [set.SET_MA(ma || null)]}),
    pace.text('pmMode', 'Mode', {testId: 'Mode', wide: 'wide'}),
  ],
});

const inner = within(initialAssessmentCardio, 'prNabc');
/** The list of findings and the fields of the inner record side by side. */
const cardio = {initial: {...initial, ...inner.initial}, setters: {...setters, ...inner.setters}};
const form = {
  initial: cardio.initial,
  // The inner fields are laid over the outer ones, in the same order as in cardio.initial, so that
  // the rows find both by their plain names.
  record: ({initialAssessmentCardio: cardio}: State) => ({...cardio, ...cardio.prNabc}),
  save,
};
const {single, multi, number} = rowsOf(cardio);
const linesFold = fold({
  title: 'Invasive Monitoring',
  testId: 'InvasiveMonitoring',
  show: state => {
    const {DP_HIDE_FIELDS_BY_STAFF} = state.configurations.datapointsConfig;
    // Where the service hides fields by staff, only the critical care level sees this fold. An
    // unset staffing level is hidden as well, since undefined is not CRITICAL_CARE.
    const isStaffed = !DP_HIDE_FIELDS_BY_STAFF || state.tripInformation.staffingLevel?.id === CRITICAL_CARE;
    // The staffing rule comes on top of the data points; inside the fold, each row still follows
    // its own data point.
    return isStaffed && isOn(state, 'DP_SWAN', 'DP_ARTLINE');
  },
  form,
  rows: [
    multi('cvArt', 'Arterial Line', {
      ...from('cvArtOptions'),
      ...shownBy('DP_ARTLINE'),
      testId: 'InvasiveMonitoring',
      chips: true,
      wide: 'wide',
    }),
    single('cvSwan', 'PA Line', {...from('cvSwanOptions'), ...shownBy('DP_SWAN'), testId: 'PaLine', wide: 'wide'}),
  ],
});

/** Another unit changes no digit of the temperature. */
function TemperatureUnit() {
  const {put, state} = useApp();
  // A unit that is missing or '' counts as Fahrenheit, so the first press on an untouched report
  // sets C.
  const isFahrenheit = useValue(({initialAssessmentCardio}) => ['', 'F'].includes(initialAssessmentCardio.prNabc.cvTempDegrees ?? ''));
  const change = () => {
    // Read at the press and not at the render, so the temperature put back below is the current
    // one.
    const {cvTemp} = state().initialAssessmentCardio.prNabc;
    // The temperature is set again after the unit, with the value read before: 98.6 under F stays
    // 98.6 under C. Saving comes last in the batch so that it follows both changes.
    put(batch([set.SET_CVTEMPDEGREES(isFahrenheit ? 'C' : 'F'), set.SET_CVTEMP(cvTemp), save()]));
  };
  return <TwoLabelToggle testId="TemperatureType" leftLabel="C°" rightLabel="F°" isAirTemp checked={isFahrenheit} onChange={change} />;
}

const groups = [
  [
    group({form, rows: [pulsesFold, pacemakerFold, linesFold]}),
    group({
      form,
      rows: [
        number('cvTemp', 'Temperature', {
          ...shownBy('DP_TEMP'),
          id: 'Temperature',
          testId: 'Temperature',
          keys: '.',
          // An emptied temperature is kept as null.
          change: temperature => [set.SET_CVTEMP(temperature || null)],
        }),
        part('TemperatureType', TemperatureUnit, cardShownBy('DP_TEMP')),
        single('cvTempMethod', 'Method', {...from('cvTempMethodOptions'), ...shownBy('DP_TEMP'), testId: 'TempMethod'}),
        single('cvJvd', 'JVD', {...from('cvJvdOptions'), testId: 'JVD'}),
        single('cvCapRefill', 'Cap Refill', {...from('cvCapRefillOptions'), testId: 'CapRefill'}),
        single('cvEdema', 'Edema', {...from('cvEdemaOptions'), ...shownBy('DP_EDEMA'), testId: 'Edema'}),
        commentLink(assessmentComments.cardio, {wide: true}),
        multi('prCvAssess', 'Cardio Exam', {
          ...from('prCvAssessOptions'),
          testId: 'CardioExam',
          chips: true,
          wide: 'wide',
          // The exam row appears only when the service offers choices for it.
          show: (_, {options}) => options.cardioOptions.prCvAssessOptions.length > 0,
        }),
      ],
    }),
  ],
];

export const CardioContent = () => (
  <ReportPage id="cardioContent" title="Cardio">
    <FormGroups groups={groups} />
  </ReportPage>
);
