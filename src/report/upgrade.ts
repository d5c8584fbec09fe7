import {diagnosis} from '../assessment/diagnosis';
import type {CityValue} from '../dispatch/cityValue';
import {Logger} from '../platform/logger';
import {deleteByPath, getByPath, moveByPath, setByPath} from '../platform/paths';
import type {PcrDocument} from '../platform/pcrStore';

type Stored = Partial<PcrDocument>;
interface UpgradeRule {
  /** Printed when the rule fails; as text, since the build renames functions. */
  readonly name: string;
  /** Changes the report in place. */
  readonly run: (report: Stored) => void;
}

const moveInitialPatientAcuity = (report: Stored) => {
  const from = 'situation.initialPatientAcuity';
  if (report.diagnosis || !report.situation || !getByPath(report, from)) return;
  setByPath(report, 'diagnosis', {...diagnosis.initial});
  moveByPath(report, from, 'diagnosis.initialPatientAcuity');
};

/** Several phone numbers and addresses took the place of one. */
const deletePhoneAndEmailDetailFromPatientDemographics = (report: Stored) => {
  for (const field of ['number', 'phoneType', 'phoneDetail', 'email', 'emailType', 'emailDetail'])
    deleteByPath(report, ['patient', 'patientDemographics', field]);
};

const copyCityStringToObject = (report: Stored) => {
  const places = [
    'patient.patientDemographics',
    'patient.patientDemographics.employer',
    'patient.pickupAddress',
    'disposition.destination',
  ];
  for (const place of places) {
    const holder = getByPath(report, place) as {city?: CityValue | string | null} | null;
    if (!holder || (holder.city && typeof holder.city === 'object')) continue;
    holder.city = {...(typeof holder.city === 'string' ? {name: holder.city} : {}), nemsisCode: ''};
  }
};

/** What a report goes through when it reaches a version, in the order of the versions. */
const PCR_UPGRADE_RULES: Readonly<Record<string, readonly UpgradeRule[]>> = {
  '11.0': [
    {name: 'moveInitialPatientAcuity', run: moveInitialPatientAcuity},
    {name: 'deletePhoneAndEmailDetailFromPatientDemographics', run: deletePhoneAndEmailDetailFromPatientDemographics},
    {name: 'copyCityStringToObject', run: copyCityStringToObject},
  ],
};

const PCR_VERSION_PATTERN = /^\d{1,2}\.\d{1,1}/;
const rank = (version: string) => {
  const [major = 0, minor = 0] = version.split('.').map(Number);
  return major * 1000 + minor;
};

/** Brings a report to a version, in place. One that can't get there keeps its own. */
export function upgradePcrVersion<R extends Stored>(report: R, target: string): R {
  const from = String(report.version || '0.0');
  const unreadable = [from, target].filter(version => !PCR_VERSION_PATTERN.test(version));
  for (const version of unreadable) Logger.error(`Version '${version}' does not match pattern of ${PCR_VERSION_PATTERN}`);
  if (unreadable.length) return report;
  Logger.info(`Upgrading PCR: ${from} => ${target}`);
  if (rank(from) >= rank(target)) return report;
  for (const [version, rules] of Object.entries(PCR_UPGRADE_RULES)) {
    if (rank(version) <= rank(from) || rank(version) > rank(target)) continue;
    for (const {name, run} of rules) {
      try {
        run(report);
      } catch (error) {
        Logger.error(`Error executing schema upgrade rule ${name}`);
        // The engine's message may quote the value that it stumbled over.
        Logger.sensitive(String(error));
        throw error;
      }
    }
  }
  return Object.assign(report, {version: target});
}
