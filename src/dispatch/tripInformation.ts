import {slice} from '../platform/slice';
import {type Watcher, watcher} from '../platform/store';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {usualOption} from '../reference/usualOption';
import {section} from '../report/engine/section';
import {actionsFor, timeline} from '../report/engine/timeline';
import {showsAdvanced} from './staffing';

const option = null as PicklistOption | null;
const none: Options = [];

/** How the call was run: the slice and the stored record have the same shape. */
export const tripInformation = slice(
  'tripInformation',
  {
    base: option,
    /** The chosen unit, with the rows that the state has for it. */
    unit: null as (PicklistOption & {readonly stateIds?: Options}) | null,
    staffingLevel: option,
    unitEquipment: option,
    shift: option,
    dispatchID: '',
    registrationTailNumber: option,
    dispatchPriority: option,
    emdPerformed: option,
    emd: '',
    typeofService: option,
    scheduled: option,
    patientCategory: option,
    dispatchedAs: option,
    disposition: option,
    unitDisposition: option,
    patientEvaluation: option,
    crewDisposition: option,
    transportDisposition: option,
    refusalReleaseReason: none,
    ambulanceTransportCode: option,
    massCasualty: option,
    dispatchLocation: '',
    vehicleGPSN: '',
    vehicleGPSE: '',
    vehicleUSNG: '',
    vehicleGrid: option,
    vehicleMileageStart: '',
    vehicleMileageRef: '',
    vehicleMileageEnd: '',
    vehicleMileageRec: '',
    vehicleMileageLoaded: '',
    vehicleMileageTotal: '',
    /** Which mileage values and which odometer readings the service asked for when the report was created. */
    lpm_lpm: 0 as string | number,
    lpm_odom: 0 as string | number,
    __unitOption: option,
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
    SET_TRIP_INFORMATION: e.merge('tripInformation'),
    RESET_TRIP_INFORMATION: e.reset(),
  }),
);

const watchers: readonly Watcher[] = [
  watcher({
    name: 'filterActionsListOptions',
    on: [tripInformation.do.SET_TRIP_INFORMATION, tripInformation.do.SET_STAFFING_LEVEL],
    run: ({state, put}) => put(timeline.do.SET_ACTIONS_LIST(actionsFor(state().timeline.actionsList, showsAdvanced(state())))),
  }),
  watcher({
    name: 'setTripInfoUnit',
    on: [tripInformation.do.SET_UNIT_OPTION],
    run: ({state, put}) => {
      const {tripInformation: trip, options} = state();
      const unit = trip.__unitOption;
      const stateIds = options.tripInformationOptions.emsVehicleOptions.filter(({id}) => id === unit?.id);
      put(tripInformation.do.SET_UNIT(unit && {...unit, stateIds}));
    },
  }),
  // The details that usually go with an outcome; another outcome never keeps those of the last.
  watcher({
    name: 'setDispositionDefaults',
    on: [tripInformation.do.SET_DISPOSITION],
    run: ({state, put}) => {
      const {tripInformation: trip, options, configurations} = state();
      const lists = options.tripInformationOptions;
      const detailed = configurations.serviceConfig.PR_NEMSIS35_DISPOSITION === 1;
      const outcome = detailed && trip.disposition && lists.dispositionOptions.find(({id}) => id === trip.disposition?.id);
      const usual = (list: Options, detail: string) => (outcome && list.find(({id}) => id === outcome[detail])) || null;
      const reason = usual(lists.refusalReleaseReasonOptions, 'nemsis3_release_reason');
      put(tripInformation.do.SET_UNIT_DISPOSITION(usual(lists.unitDispositionOptions, 'nemsis3_unit_dispo')));
      put(tripInformation.do.SET_PATIENT_EVALUATION(usual(lists.patientEvaluationOptions, 'nemsis3_pt_eval')));
      put(tripInformation.do.SET_CREW_DISPOSITION(usual(lists.crewDispositionOptions, 'nemsis3_crew_dispo')));
      put(tripInformation.do.SET_TRANSPORT_DISPOSITION(usual(lists.transportDispositionOptions, 'nemsis3_transport_dispo')));
      put(tripInformation.do.SET_REFUSAL_RELEASE_REASON(reason ? [reason] : []));
    },
  }),
];

export const tripInformationSection = section(tripInformation)({
  name: 'saveTripInformation',
  place: 'patient.tripInformation',
  reset: tripInformation.do.RESET_TRIP_INFORMATION,
  fill: tripInformation.do.SET_TRIP_INFORMATION,
  fromCreation: true,
  usual: state => {
    const {crew, configurations, options} = state;
    const {PR_LPM, PR_ODOM, PR_DISP_FIELDS} = configurations.serviceConfig;
    const lists = options.tripInformationOptions;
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
  also: (report, {dispatchID}) => ({...report, dispatchId: dispatchID.trim()}),
  watchers,
});
