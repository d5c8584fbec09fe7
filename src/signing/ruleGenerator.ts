import {checkedSetters, constraintOf} from '../fieldrules/fieldChecks';
import {registeredField} from '../fieldrules/fieldRegistry';
import type {ApplicationRule} from '../fieldrules/rules';
import {ENTRY_KINDS} from '../reference/entryKinds';
import faultsOf from './fieldRule.js?raw';

/** The sections whose fields get a rule, by the prefix of their setters. */
const SECTIONS = [
  ...['patientDemographics', 'options', 'vitals', 'pickupAddress', 'times', 'destinationAddress', 'relationshipsAndGuarantors'],
  ...['pcsInformation', 'tripInformation', 'signatures', 'patientSearch', 'sceneDescription', 'nelvSupportTicket', 'cardio'],
  ...['motorSensoryAssessment', 'pupils', 'airway', 'wasPatientImmobilized', 'Respiratory', 'employer', 'patientImmunization'],
  ...['patientImmunizations', 'drainsAndTubes', 'obstetrics', 'diagnosis', 'authorizationInformation'],
];
/** Of the airway only what the initial assessment documents; the dispatched time is checked by no rule. */
const isLeftOut = (setter: string) =>
  setter === 'times/SET_DISPATCHED_TIME' || (setter.startsWith('airway/') && !/SET_(TUBE_SIZE|DEPTH)$/.test(setter));

/** Sections of the report with several entries, each with a key. A field belongs to the first that its path contains. */
const repeatingSectionPaths = [
  ...ENTRY_KINDS.map(({list}) => `patient.${list}`),
  'patient.patientMedications',
  'patient.patientImmunizations',
  'billing.insuranceInformation',
  'billing.relationshipsAndGuarantors.relationshipsAndGuarantorsList',
  'prPm',
  'prAssess',
  'patient.patientDemographics.phoneDetails',
  'patient.patientDemographics.physicianDataList',
  'patient.patientDemographics.emailDetails',
  'prFormsSignature',
];

function ruleFor(setter: string): readonly ApplicationRule[] {
  const constraint = constraintOf(setter);
  const registered = registeredField(setter);
  if (!constraint || !registered) return [];
  const {stateModelPath: _, ...dataPoint} = registered;
  const {dataModelPath} = dataPoint;
  const section = repeatingSectionPaths.find(section => dataModelPath.includes(section));
  const field = {
    ...constraint,
    section: section?.split('.'),
    path: dataModelPath.slice(section ? section.length + 1 : 0).split('.'),
  };
  const asText = (_: string, value: unknown) => (value instanceof RegExp ? value.source : value);
  const script = `${faultsOf.replace('export default ', '')}
const field = ${JSON.stringify(field, asText)};
const dates = {isValidNelvVynDate, isValidNemsisDOB, today: () => getCurrentDate(true)};
return report => faultsOf(field, report, Boolean(store.getState().configurations.serviceConfig.DISPLAY_SECONDS), dates);`;
  return [
    {id: setter, name: setter, description: setter, priority: 1, script, sourceType: 'xsd', dataPoints: [dataPoint], errorType: 'error'},
  ];
}
/** The checks of the fields as rules that a service can run over reports. */
export const generateRules = (): readonly ApplicationRule[] =>
  SECTIONS.flatMap(section => checkedSetters.filter(setter => setter.startsWith(`${section}/`) && !isLeftOut(setter)).flatMap(ruleFor));

/** An empty set of rules, as the service's database takes it. */
export const rulesSql = () => `TO_CLOB('{"rules":[]}')`;
