import {constraintOf} from '../fieldrules/fieldChecks';
import {registeredField, registeredSetters} from '../fieldrules/fieldRegistry';
import type {ApplicationRule} from '../fieldrules/rules';
import {ENTRY_KINDS, type EntryKind} from '../reference/entryKinds';
import faultsOf from './fieldRule.js?raw';

/** Sections whose fields get no rule, by the prefix of their setters. Of all entries vitals alone get rules. */
const LEFT_OUT = [
  ...ENTRY_KINDS.map(({slice, prefix = slice}: EntryKind) => prefix).filter(prefix => prefix !== 'vitals'),
  ...['narrative', 'patientMedications', 'insuranceInformation', 'customSignatures'],
];
/** The initial assessment shares a prefix with the airway procedure. The dispatched time is checked only where seconds count. */
function isLeftOut(setter: string): boolean {
  const [prefix = '', name = ''] = setter.split('/');
  if (prefix === 'airway') return !['SET_TUBE_SIZE', 'SET_DEPTH'].includes(name);
  return LEFT_OUT.includes(prefix) || setter === 'times/SET_DISPATCHED_TIME';
}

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
export const generateRules = (): readonly ApplicationRule[] => registeredSetters.filter(setter => !isLeftOut(setter)).flatMap(ruleFor);

/** An empty set of rules, as the service's database takes it. */
export const rulesSql = () => `TO_CLOB('{"rules":[]}')`;
