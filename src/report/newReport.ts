/*
 * Builds, from the state it is given, the list of actions that fill a fresh report with the crew's
 * shift data and the service's configured defaults. It dispatches nothing itself, so the caller
 * has to put the actions, in the order of the list. Defaults are looked up in the option lists,
 * and one that matches no option becomes null.
 */
import {history, situation} from '../assessment/ccHpi';
import {disposition} from '../dispatch/disposition';
import {pickupAddress} from '../dispatch/pickupAddress';
import {tripInformation} from '../dispatch/tripInformation';
import {patientDemographics} from '../patient/patientDemographics';
import type {Action} from '../platform/slice';
import type {Options} from '../reference/picklistOption';
import type {State} from '../state';

/**
 * Limits the lookups below to keys that the service's configuration has, so a mistyped setting
 * fails to compile.
 */
type Setting = keyof State['configurations']['serviceConfig'];
/**
 * Compared with the id of a location type, so it has to agree with the ids in
 * `locationTypeOptions`.
 */
const HOSPITAL = 2;

/**
 * What a new report starts with: the shift's set-up and the service's usual answers.
 * In this order, one by one: setters of types and dispositions clear or fill other fields.
 */
export function newReportValues({configurations: {serviceConfig}, crew, options}: State): readonly Action[] {
  const {tripInformationOptions: trip, ccHpiOptions: ccHpi, patientDemographicsOptions: patient, pickupAddressOptions: address} = options;
  // Compares without conversion: a setting of '2' would not find the option with id 2.
  const usual = (list: Options, setting: Setting) => list.find(({id}) => id === serviceConfig[setting]) ?? null;
  // Compares as text, so here an option with id 2 does match a setting of '2'. Weight units are
  // looked up by name and height units by id.
  const unit = (list: Options, field: 'id' | 'name', setting: Setting) =>
    list.find(option => String(option[field]) === serviceConfig[setting]) ?? null;
  // Used twice: as the destination's type, and to decide on the last action. With id 2 and
  // RECUNIT_DEFAULT set, a hospital unit is set too; with another id, or none, that action is left
  // out.
  const destinationType = usual(address.locationTypeOptions, 'RECTYPE_DEFAULT');
  return [
    tripInformation.do.SET_BASE(crew.base),
    tripInformation.do.SET_SHIFT(crew.shift),
    tripInformation.do.SET_STAFFING_LEVEL(crew.staffingLevel),
    tripInformation.do.SET_UNIT_EQUIPMENT(crew.unitEquipment),
    tripInformation.do.SET_UNIT_OPTION(crew.vehicle),
    tripInformation.do.SET_VEHICLE_MILEAGE_LPM(serviceConfig.PR_LPM ?? 0),
    tripInformation.do.SET_VEHICLE_MILEAGE_ODOM(serviceConfig.PR_ODOM ?? 0),
    tripInformation.do.SET_DISPOSITION(usual(trip.dispositionOptions, 'OUTCOME_DEFAULT')),
    tripInformation.do.SET_MASS_CASUALTY(usual(trip.massCasualtyOptions, 'MASSCAS_DEFAULT')),
    tripInformation.do.SET_SCHEDULED(usual(trip.scheduledOptions, 'SCHED_DEFAULT')),
    tripInformation.do.SET_TYPE_OF_SERVICE(usual(trip.typeofServiceOptions, 'SCENE_DEFAULT')),
    ...(serviceConfig.PR_DISP_FIELDS ? [tripInformation.do.SET_EMD(usual(trip.emdPerformedOptions, 'EMD_DEFAULT'))] : []),
    situation.do.SET_REASON_FOR_ENCOUNTER(usual(ccHpi.reasonForEncounterOptions, 'ENCOUNTER_DEFAULT')),
    history.do.SET_DRUGS_AND_ALCOHOL(usual(ccHpi.drugsAndAlcoholOptions, 'DRUGALC_DEFAULT')),
    patientDemographics.do.SET_WEIGHT_UNITS(unit(patient.weightUnitOptions, 'name', 'DEFAULT_WEIGHT_MEASUREMENT')),
    patientDemographics.do.SET_HEIGHT_UNITS(unit(patient.heightUnitOptions, 'id', 'DEFAULT_LENGTH_MEASUREMENT')),
    disposition.do.SET_TYPE(destinationType),
    pickupAddress.do.SET_TYPE(usual(address.locationTypeOptions, 'REFTYPE_DEFAULT')),
    ...(destinationType?.id === HOSPITAL && serviceConfig.RECUNIT_DEFAULT
      ? [disposition.do.SET_HOSPITAL_IN_PATIENT_DESTINATION(usual(address.hospitalUnitOptions, 'RECUNIT_DEFAULT'))]
      : []),
  ];
}
