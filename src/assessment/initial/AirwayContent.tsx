/*
 * Lays out the airway page as two groups of rows over one slice. Part of the fields sit in the
 * inner record prNabc, so initial values, setters and the record are merged first, and the rows
 * then address both levels by plain field names. The status decides whether the tube rows show,
 * and the form carries the save action of the whole slice.
 */
import {FormGroups} from '../../controls/rows/FormFields';
import {group, listsOf, rowsOf, within} from '../../controls/rows/formField';
import {ReportPage} from '../../report/ReportPage';
import type {State} from '../../state';
import {assessmentComments} from './assessmentComments';
import {commentLink} from './CommentLinkRow';
import {hasTube, initialAssessmentAirway, takesTape} from './initialAssessmentAirway';

const {initial, setters, do: set} = initialAssessmentAirway;
const inner = within(initialAssessmentAirway, 'prNabc');
/** The lists and the fields of the inner record side by side. */
const airway = {initial: {...initial, ...inner.initial}, setters: {...setters, ...inner.setters}};
const form = {
  initial: airway.initial,
  // The inner record is spread last, as in airway.initial, so its field wins should both levels
  // have the same name. The two merges must keep the same order.
  record: ({initialAssessmentAirway: airway}: State) => ({...airway, ...airway.prNabc}),
  save: set.SAVE_INITIAL_ASSESSMENT_AIRWAY,
};
const {single, multi, number} = rowsOf(airway);
const from = listsOf('assessmentAirwayOptions');
/**
 * Shared by the four rows about the tube, which come and go together with the status.
 */
const ofTube = {show: ({airStatus}: typeof airway.initial) => hasTube(airStatus)};

const groups = [
  [
    group({
      form,
      rows: [
        multi('prAirwayVerificationAssess', 'Verification Method', {
          ...from('prAirwayVerificationAssessOptions'),
          testId: 'VerificationMethod',
          chips: true,
          wide: 'wide',
        }),
        single('broselow', 'Length Based Tape Measure', {
          ...from('airBroselowOptions'),
          testId: 'LengthBasedTapeMeasure',
          wide: 'wide',
          // Depends on the state beyond the airway, so the record in the first argument is
          // ignored.
          show: (_, state) => takesTape(state),
        }),
        single('airStatus', 'Status', {...from('airStatusOptions'), testId: 'Status', wide: 'phone-wide'}),
        single('airType', 'Secured Via', {
          ...from('airTypeOptions'),
          ...ofTube,
          testId: 'SecuredVia',
          wide: 'phone-wide',
        }),
        number('airEttSize', 'Tube Size', {...ofTube, id: 'TubeSize', testId: 'TubeSize', keys: '-.'}),
        single('__airEttSizeUnit', 'Unit', {
          ...from('airEttSizeUnitOptions'),
          ...ofTube,
          testId: 'TubeSizeUnit',
          // The unit is kept twice, as a name and as the chosen option, and both have to change
          // together. Clearing it gives '' for the name.
          change: unit => [set.SET_TUBE_SIZE_UNIT(unit?.name ?? ''), set.SET_TUBE_SIZE_UNIT_CLIENT(unit)],
        }),
        number('airEttLips', 'Depth', {...ofTube, id: 'Depth', testId: 'Depth', keys: '-.', unit: 'cm'}),
        commentLink(assessmentComments.airway),
      ],
    }),
    group({
      form,
      rows: [
        single('airBy', 'Performed By', {...from('airByOptions'), testId: 'PerformedBy'}),
        single('airOutcome', 'Outcome', {...from('airOutcomeOptions'), testId: 'Outcome'}),
        multi('prAirwayAssess', 'Airway Exam', {
          ...from('prAirwayAssessOptions'),
          testId: 'AirwayExam',
          chips: true,
          wide: 'wide',
          // Without any choices from the service the row would be empty, so it is left out.
          show: (_, {options}) => options.assessmentAirwayOptions.prAirwayAssessOptions.length > 0,
        }),
      ],
    }),
  ],
];

export const AirwayContent = () => (
  <ReportPage id="airwayContent" title="Airway">
    <FormGroups groups={groups} />
  </ReportPage>
);
