/*
 * Holds the trip's slice, the values that follow from a choice in it, and the section that ties it
 * to patient.tripInformation in the report. An action changes the slice first; the watchers then
 * read the new state and put further actions, such as the full unit after SET_UNIT_OPTION or the
 * details after SET_DISPOSITION. Filling from a report is one merge, SET_TRIP_INFORMATION, which
 * doesn't set off those two, so stored units and details stay as they were. The import of dispatch
 * data calls unitOf and dispositionDetails directly, since it works on a report and not on the
 * slice.
 */
import {batch, slice} from '../platform/slice';
import {type Watcher, watcher} from '../platform/store';
import {noOption, noOptions, type Options, type PicklistOption} from '../reference/picklistOption';
import {usualOption} from '../reference/usualOption';
import {stepsOf, valueAt, withValueAt} from '../report/engine/places';
import {type Access, section} from '../report/engine/section';
import {actionsFor, timeline} from '../report/engine/timeline';
import type {State} from '../state';
import {gridReference} from './position';
import {offersAdvanced} from './staffing';

/** How the call was run: the slice and the stored record have the same shape. */
export const tripInformation = slice(
  'tripInformation',
  {
    base: noOption,
    /** The chosen unit, with the rows that the state has for it. */
    unit: null as (PicklistOption & {readonly stateIds?: Options}) | null,
    staffingLevel: noOption,
    unitEquipment: noOption,
    shift: noOption,
    dispatchID: '',
    registrationTailNumber: noOption,
    dispatchPriority: noOption,
    emdPerformed: noOption,
    emd: '',
    typeofService: noOption,
    scheduled: noOption,
    patientCategory: noOption,
    dispatchedAs: noOption,
    disposition: noOption,
    unitDisposition: noOption,
    patientEvaluation: noOption,
    crewDisposition: noOption,
    transportDisposition: noOption,
    refusalReleaseReason: noOptions,
    ambulanceTransportCode: noOption,
    massCasualty: noOption,
    dispatchLocation: '',
    vehicleGPSN: '',
    vehicleGPSE: '',
    vehicleUSNG: '',
    vehicleGrid: noOption,
    vehicleMileageStart: '',
    vehicleMileageRef: '',
    vehicleMileageEnd: '',
    vehicleMileageRec: '',
    vehicleMileageLoaded: '',
    vehicleMileageTotal: '',
    /** Which mileage values and which odometer readings the service asked for when the report was created. */
    lpm_lpm: 0 as string | number,
    lpm_odom: 0 as string | number,
    __unitOption: noOption,
    /** The crew is changing the card: it stays, and what stands beside it, until they leave it. */
    isEmdCardOpen: false,
  },
  e => ({
    SET_EMD: e.set('emdPerformed'),
    SET_EMD_CARD: e.set('emd'),
    SET_TYPE_OF_SERVICE: e.set('typeofService'),
    SET_VEHICLE_GPS_N: e.set('vehicleGPSN'),
    SET_VEHICLE_GPS_E: e.set('vehicleGPSE'),
    SET_VEHICLE_MILEAGE_LPM: e.set('lpm_lpm'),
    SET_VEHICLE_MILEAGE_ODOM: e.set('lpm_odom'),
    SET_UNIT_OPTION: e.set('__unitOption'),
    SAVE_TRIP_INFORMATION: e.event(),
    SET_TRIP_INFORMATION: e.merge('tripInformation'),
    RESET_TRIP_INFORMATION: e.reset(),
  }),
);

/** A unit as reports hold it. */
export const unitOf = (unit: PicklistOption | null, {options}: State) =>
  unit && {...unit, stateIds: options.tripInformationOptions.emsVehicleOptions.filter(({id}) => id === unit.id)};

/** The details that usually go with an outcome; another outcome never keeps those of the last. */
export function dispositionDetails({options, configurations}: State, disposition: PicklistOption | null) {
  const lists = options.tripInformationOptions;
  // With any other setting there is no outcome below, so the four single details become null and
  // the reasons an empty list.
  const isDetailed = configurations.serviceConfig.PR_NEMSIS35_DISPOSITION === 1;
  // The ids of the details are read from the list's own entry, found by id, not from the option
  // passed in.
  const outcome = isDetailed && disposition && lists.dispositionOptions.find(({id}) => id === disposition.id);
  // An outcome whose nemsis3_unit_dispo is 12 gives the unit disposition with id 12. Without an
  // outcome, or without such an option in the list, it gives null.
  const usual = (list: Options, detail: string) => (outcome && list.find(({id}) => id === outcome[detail])) || null;
  const reason = usual(lists.refusalReleaseReasonOptions, 'nemsis3_release_reason');
  // Every field is present even when nothing was found: callers write what they get, and a missing
  // key would leave the former detail standing. The one usual reason is wrapped, as the trip holds
  // a list of them.
  return {
    unitDisposition: usual(lists.unitDispositionOptions, 'nemsis3_unit_dispo'),
    patientEvaluation: usual(lists.patientEvaluationOptions, 'nemsis3_pt_eval'),
    crewDisposition: usual(lists.crewDispositionOptions, 'nemsis3_crew_dispo'),
    transportDisposition: usual(lists.transportDispositionOptions, 'nemsis3_transport_dispo'),
    refusalReleaseReason: reason ? [reason] : [],
  };
}

/** A report holds it twice: as typed with the trip, and trimmed at its top, where other readers look for it. */
const ID_OF_TRIP = stepsOf('patient.tripInformation.dispatchID');
/**
 * From " 42 " the trip keeps " 42 " and the top gets "42", which is what reading returns. An ID of
 * spaces alone is empty at the top, so reading falls back to the text as typed.
 */
export const dispatchIdAccess: Access<string> = {
  from: report => (report.dispatchId || valueAt(report, ID_OF_TRIP)) as string | undefined,
  into: (report, id) => ({...withValueAt(report, ID_OF_TRIP, id), dispatchId: id.trim()}),
};

const watchers: readonly Watcher[] = [
  watcher({
    name: 'filterActionsListOptions',
    on: [tripInformation.do.SET_TRIP_INFORMATION, tripInformation.do.SET_STAFFING_LEVEL],
    // A filled report brings its staffing level by the merge, without SET_STAFFING_LEVEL, so both
    // actions have to be watched.
    run: ({state, put}) => put(timeline.do.SET_ACTIONS_LIST(actionsFor(state().timeline.actionsList, offersAdvanced(state())))),
  }),
  watcher({
    name: 'setTripInfoUnit',
    on: [tripInformation.do.SET_UNIT_OPTION],
    // The chosen option comes from the slice, so the reducer must have run before this. Clearing
    // the choice passes null through and clears the unit.
    run: ({state, put}) => put(tripInformation.do.SET_UNIT(unitOf(state().tripInformation.__unitOption, state()))),
  }),
  watcher({
    name: 'setDispositionDefaults',
    on: [tripInformation.do.SET_DISPOSITION],
    // Details that the crew had picked before are overwritten whenever an outcome is set, the same
    // one included. The batch puts the five changes as one.
    run: ({state, put}) => {
      const details = dispositionDetails(state(), state().tripInformation.disposition);
      put(batch(Object.entries(details).map(([field, value]) => tripInformation.setters[field as keyof typeof details](value as never))));
    },
  }),
  watcher({
    name: 'setCalculateVehicleUSNG',
    on: [tripInformation.do.SET_TRIP_INFORMATION],
    // A stored grid reference wins over one worked out from the coordinates. Nothing is put when
    // the coordinates give none, so an empty field stays empty.
    run: ({state, put}) => {
      const {vehicleGPSN: latitude, vehicleGPSE: longitude, vehicleUSNG} = state().tripInformation;
      const usng = vehicleUSNG || gridReference({latitude, longitude});
      if (!vehicleUSNG && usng) put(tripInformation.do.SET_VEHICLE_USNG(usng));
    },
  }),
];

/**
 * What is left counts as a change to save, and a new setter joins by itself. Filling and resetting
 * are taken out, as loading a report is no edit. SET_UNIT_OPTION can go because the SET_UNIT that
 * follows it is saved; the open card is a matter of the screen.
 */
const {SET_UNIT_OPTION: _, SET_IS_EMD_CARD_OPEN: __, SET_TRIP_INFORMATION, RESET_TRIP_INFORMATION, ...saved} = tripInformation.do;
export const tripInformationSection = section(tripInformation)({
  name: 'saveTripInformation',
  place: 'patient.tripInformation',
  elsewhere: {dispatchID: dispatchIdAccess, isEmdCardOpen: null},
  reset: RESET_TRIP_INFORMATION,
  fill: SET_TRIP_INFORMATION,
  savedBy: Object.values(saved),
  fromCreation: true,
  usual: state => {
    const {crew, configurations, options} = state;
    // PR_LPM and PR_ODOM are copied into the trip, and the mileage rows look there, so a later
    // change of the settings doesn't alter which rows an existing report shows.
    const {PR_LPM, PR_ODOM, PR_DISP_FIELDS} = configurations.serviceConfig;
    const lists = options.tripInformationOptions;
    // The vehicle goes in by SET_UNIT_OPTION so that the watcher adds its stateIds. The usual EMD
    // answer is set only when PR_DISP_FIELDS is on: any answer in the trip makes the EMD rows
    // show, even for a service that doesn't ask for them.
    return [
      tripInformation.do.SET_BASE(crew.base),
      tripInformation.do.SET_SHIFT(crew.shift),
      tripInformation.do.SET_STAFFING_LEVEL(crew.staffingLevel),
      tripInformation.do.SET_UNIT_EQUIPMENT(crew.unitEquipment),
      tripInformation.do.SET_UNIT_OPTION(crew.vehicle),
      tripInformation.do.SET_VEHICLE_MILEAGE_LPM(PR_LPM ?? 0),
      tripInformation.do.SET_VEHICLE_MILEAGE_ODOM(PR_ODOM ?? 0),
      tripInformation.do.SET_DISPOSITION(usualOption(state, lists.dispositionOptions, 'OUTCOME_DEFAULT')),
      tripInformation.do.SET_MASS_CASUALTY(usualOption(state, lists.massCasualtyOptions, 'MASSCAS_DEFAULT')),
      tripInformation.do.SET_SCHEDULED(usualOption(state, lists.scheduledOptions, 'SCHED_DEFAULT')),
      tripInformation.do.SET_TYPE_OF_SERVICE(usualOption(state, lists.typeofServiceOptions, 'SCENE_DEFAULT')),
      ...(PR_DISP_FIELDS ? [tripInformation.do.SET_EMD(usualOption(state, lists.emdPerformedOptions, 'EMD_DEFAULT'))] : []),
    ];
  },
  watchers,
});
