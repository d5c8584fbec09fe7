/*
 * Describes the Respiratory section as two groups over one slice: the fold with the breath sounds,
 * and the fields for effort, oxygen and exam. Both share one form, so their fields are stored by
 * the same save action. Whether the fold is open is kept in the slice too, which lets other code
 * close it by an action.
 */
import {FormGroups} from '../../controls/rows/FormFields';
import {fold, group, listsOf, rowsOf} from '../../controls/rows/formField';
import {ReportPage} from '../../report/ReportPage';
import type {State} from '../../state';
import {assessmentComments} from './assessmentComments';
import {commentLink} from './CommentLinkRow';
import {cardShownBy, isOn} from './isOn';
import {respiratory} from './respiratory';

const set = respiratory.do;
const form = {initial: respiratory.initial, record: ({respiratory}: State) => respiratory, save: set.SAVE_RESPIRATORY};
const {single, multi, number} = rowsOf(respiratory);
const from = listsOf('respiratoryOptions');
/** Neither side alone. */
const sides = {
  // Both selects use this one test, so they appear or vanish together. With five options for the
  // left and none for the right, neither is shown, even if DP_BREATH_PICKLIST is on.
  show: (_: unknown, state: State) => {
    const {breathSoundLeftOptions, breathSoundRightOptions} = state.options.respiratoryOptions;
    return isOn(state, 'DP_BREATH_PICKLIST') && breathSoundLeftOptions.length > 0 && breathSoundRightOptions.length > 0;
  },
};

/**
 * The open state comes from the store and not from the component, so the comment link further down
 * and the hub's entries can fold it away with SET_ACCORDION_OPEN(false).
 */
const breathSounds = fold({
  title: 'Breath Sounds',
  testId: 'BreathSounds',
  ...cardShownBy('DP_BREATH_PICKLIST', 'DP_BREATH_COMMENTS'),
  open: {is: ({respiratory}) => respiratory.__openAccordion, set: open => [set.SET_ACCORDION_OPEN(open)]},
  form,
  rows: [
    single('cvBreathSoundsL', 'Left', {
      ...from('breathSoundLeftOptions'),
      ...sides,
      testId: 'BreathSoundsLeft',
    }),
    single('cvBreathSoundsR', 'Right', {
      ...from('breathSoundRightOptions'),
      ...sides,
      testId: 'BreathSoundsRight',
    }),
    commentLink(assessmentComments.breathSounds, {wide: true, ...cardShownBy('DP_BREATH_COMMENTS')}),
  ],
});

const groups = [
  [
    group({form, rows: [breathSounds]}),
    group({
      form,
      rows: [
        single('cvRespEffort', 'Effort', {...from('respEffortOptions'), testId: 'RespEfforts'}),
        number('cvO2', 'O2 (lpm)', {id: 'cvO2', testId: 'cvO2', keys: '.', phi: true}),
        single('cvVia', 'Via', {...from('respViaOptions'), testId: 'Via', wide: 'wide'}),
        single('respBy', 'Performed By', {...from('respPerformByOptions'), testId: 'PerformBy'}),
        single('respOutcome', 'Outcome', {...from('respOutcomeOptions'), testId: 'Outcome'}),
        multi('respExam', 'Respiratory Exam', {
          ...from('respExamOptions'),
          testId: 'RespiratoryExam',
          chips: true,
          wide: 'wide',
          // A service without exam options doesn't get an empty choice.
          show: (_, {options}) => options.respiratoryOptions.respExamOptions.length > 0,
        }),
        commentLink(assessmentComments.respiratory, {wide: true, before: [set.SET_ACCORDION_OPEN(false)]}),
      ],
    }),
  ],
];

export const RespiratoryContent = () => (
  <ReportPage id="respiratoryContent" title="Respiratory">
    <FormGroups groups={groups} />
  </ReportPage>
);
