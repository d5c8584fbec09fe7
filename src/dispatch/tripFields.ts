/*
 * Builds the rows of the trip's page from the tripInformation slice. A row names a field of the
 * trip and, where needed, its options and when it shows or is locked, judged from the trip and the
 * state. The change and leave handlers here write nothing themselves: they return lists of
 * actions. Choosing a unit sends just SET_UNIT_OPTION, and a watcher of the slice turns that into
 * the stored unit. Mileage is normalized and worked out when the crew leaves a field, not while
 * they type.
 */
import {usualFindings} from '../assessment/diagnosis';
import {type Form, fold, group, listsOf, rowsOf} from '../controls/rows/formField';
import {crew} from '../report/crew';
import type {State} from '../state';
import {milesOf, normalizeMileage} from './mileage';
import {positionFields} from './position';
import {tripInformation} from './tripInformation';
import {isCallNamed} from './withCadData';

type Trip = typeof tripInformation.initial;
const {single, text, number, multi} = rowsOf(tripInformation);
const {setters, do: set} = tripInformation;
/**
 * Both groups and the fold share this: record picks the trip out of the whole state.
 */
const form: Form<Trip> = {initial: tripInformation.initial, record: ({tripInformation}) => tripInformation};

const from = listsOf('tripInformationOptions');
/** What a service's settings lack counts as 0. */
const setting = (name: keyof State['configurations']['serviceConfig'], value: number) => (state: State) =>
  (state.configurations.serviceConfig[name] ?? 0) === value;
/**
 * A row's show gets the trip first and the state second, so this wraps a setting in that form,
 * ready to be spread into the row.
 */
const ifSet = (name: keyof State['configurations']['serviceConfig']) => ({show: (_: Trip, state: State) => setting(name, 1)(state)});

/** While the crew types on the card it stays, even empty, and what stands beside it. */
const emd = {
  // One of these is enough. With the setting at 0, an answer or a card that the trip already holds
  // still shows both rows, so no stored value is hidden.
  show: ({emdPerformed, emd, isEmdCardOpen}: Trip, state: State) =>
    setting('PR_DISP_FIELDS', 1)(state) || Boolean(emdPerformed || emd || isEmdCardOpen),
};

/**
 * Built once for two spots: in the fold when PR_NEMSIS35_DISPOSITION is 1, as a plain row of the
 * group when it is 0 or missing. Each spot spreads it into a new object, so the wide or show added
 * there doesn't reach the other.
 */
const disposition = single('disposition', 'Disposition', from('dispositionOptions'));
const detailed = fold({
  title: 'Disposition',
  testId: 'Disposition',
  show: setting('PR_NEMSIS35_DISPOSITION', 1),
  form,
  rows: [
    {...disposition, wide: 'wide'},
    single('unitDisposition', 'Unit Disposition', {wide: 'phone-wide', ...from('unitDispositionOptions')}),
    single('patientEvaluation', 'Patient Evaluation/Care', {wide: 'phone-wide', ...from('patientEvaluationOptions')}),
    single('crewDisposition', 'Crew Disposition', {wide: 'phone-wide', ...from('crewDispositionOptions')}),
    single('transportDisposition', 'Transport Disposition', {wide: 'phone-wide', ...from('transportDispositionOptions')}),
    multi('refusalReleaseReason', 'Reason for Refusal/Release', {
      testId: 'ReasonforRefusalRelease',
      wide: 'wide',
      ...from('refusalReleaseReasonOptions'),
    }),
  ],
});

const details = group({
  title: 'Priority, Dispatched as and Disposition',
  form,
  rows: [
    single('base', 'Base', from('baseOptions')),
    single('unit', 'Unit', {...from('unitOptions'), change: unit => [set.SET_UNIT_OPTION(unit)]}),
    single('staffingLevel', 'Staffing Level', {
      ...from('staffingLevelOptions'),
      // The shift goes on with it.
      change: level => [set.SET_STAFFING_LEVEL(level), crew.do.SET_STAFFING_LEVEL(level), crew.do.SET_PERSIST_SHIFT_STARTUP()],
    }),
    single('unitEquipment', 'Unit Equipment', {options: ({crew}) => crew.unitEquipmentOptions}),
    single('shift', 'Shift', {wide: 'phone-wide', ...from('shiftOptions')}),
    text('dispatchID', 'Dispatch ID', {
      testId: 'DispatchId',
      wide: 'phone-wide',
      // Open without an import, and also when the import has a dispatch ID field with no value in
      // it.
      disabled: (_, state) => isCallNamed(state.home.pcr),
      ...ifSet('PR_DISPATCH_ID'),
    }),
    single('registrationTailNumber', 'Registration Tail #', from('registrationTailOptions')),
    single('dispatchPriority', 'Dispatch Priority', {testId: 'dispatchPriority', ...from('dispatchPriorityOptions')}),
    single('emdPerformed', 'EMD', {testId: 'emdPerformed', wide: 'phone-wide', ...emd, ...from('emdPerformedOptions')}),
    text('emd', 'EMD Card', {
      testId: 'EMD Card',
      phi: true,
      ...emd,
      // The flag must go with the text: with the setting at 0 and no EMD answer, cutting the card
      // from "7" to "" would otherwise hide the row under the crew's hands.
      change: card => [set.SET_EMD_CARD(card), set.SET_IS_EMD_CARD_OPEN(true)],
      leave: () => [set.SET_IS_EMD_CARD_OPEN(false)],
    }),
    single('typeofService', 'Type of Service', from('typeofServiceOptions')),
    single('scheduled', 'Scheduled', from('scheduledOptions')),
    single('patientCategory', 'Patient Category', {
      ...from('patientCategoryOptions'),
      // The trip still holds the category from before the change: going from none to one adds the
      // findings, going from one to another or back to none doesn't.
      change: (category, trip, state) => [
        set.SET_PATIENT_CATEGORY(category),
        // Once: findings that the crew has read and agreed with look like those that came by themselves.
        ...(category && !trip.patientCategory ? usualFindings(state, category) : []),
      ],
    }),
    single('dispatchedAs', 'Dispatched As', {wide: 'phone-wide', ...from('dispatchedAsOptions'), ...ifSet('PR_DISPATCHED_AS')}),
    {...disposition, show: (_, state) => setting('PR_NEMSIS35_DISPOSITION', 0)(state)},
    detailed,
    single('ambulanceTransportCode', 'Ambulance Transport Code', from('ambulanceTransportCodeOptions')),
    single('massCasualty', 'Mass Casualty', {
      ...from('massCasualtyOptions'),
      // This comes from datapointsConfig, which setting() doesn't read. A missing value hides the
      // row.
      show: (_, {configurations}) => configurations.datapointsConfig.DP_MASSCAS === 1,
    }),
    text('dispatchLocation', 'Dispatch Location', {phi: true}),
    ...positionFields(tripInformation, {latitude: 'vehicleGPSN', longitude: 'vehicleGPSE', usng: 'vehicleUSNG'}, 'Vehicle', {
      latitude: 'VehicleGPSN',
      longitude: 'VehicleGPSE',
      usng: 'vehicleUSNG',
    }),
    single('vehicleGrid', 'Vehicle Grid', {wide: 'phone-wide', ...from('vehicleGridOptions')}),
  ],
});

type Reading = `vehicleMileage${'Start' | 'Ref' | 'Rec' | 'End' | 'Loaded' | 'Total'}`;
interface ReadingRow {
  readonly show: (trip: Trip) => boolean;
  readonly disabled?: (trip: Trip) => boolean;
}
const reading = (field: Reading, label: string, row: ReadingRow) =>
  number(field, label, {
    ...row,
    id: field,
    testId: field,
    keys: '.',
    // The trip passed in still holds the text as typed, so the normalized value is laid over it
    // before milesOf reckons with it. Where milesOf returns the same field, its value wins.
    leave: (trip, state) => {
      const typed = {[field]: normalizeMileage(trip[field], state)};
      const read = {...typed, ...milesOf({...trip, ...typed}, state)};
      // One action for each field, the typed one included. The cast isn't checked: milesOf must
      // return only fields that have a setter.
      return Object.entries(read).map(([field, value]) => setters[field as Reading](value as never));
    },
  });
/**
 * With lpm_odom at 0 no odometer reading shows, with 1 At Ref and At Rec, with 2 Start and End as
 * well.
 */
const atStops = {show: ({lpm_odom}: Trip) => lpm_odom === 1 || lpm_odom === 2};
const atEnds = {show: ({lpm_odom}: Trip) => lpm_odom === 2};

/** The rows of the trip's page, group by group. */
export const tripGroups = [
  details,
  group({
    title: 'Mileage',
    form,
    rows: [
      reading('vehicleMileageStart', 'Start', atEnds),
      reading('vehicleMileageRef', 'At Ref', atStops),
      reading('vehicleMileageRec', 'At Rec', atStops),
      reading('vehicleMileageEnd', 'End', atEnds),
      reading('vehicleMileageLoaded', 'Loaded', {
        show: ({lpm_lpm}) => lpm_lpm === 1 || lpm_lpm === 2,
        // Readings are texts, so a reading of "0" counts as present and locks this too; only an
        // empty one leaves it open.
        disabled: trip => Boolean(trip.vehicleMileageRef && trip.vehicleMileageRec),
      }),
      reading('vehicleMileageTotal', 'Total', {
        show: ({lpm_lpm}) => lpm_lpm === 2,
        disabled: trip => Boolean(trip.vehicleMileageStart && trip.vehicleMileageEnd),
      }),
    ],
  }),
];
