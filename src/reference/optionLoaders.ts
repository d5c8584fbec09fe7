import type {ApplicationRule} from '../fieldrules/rules';
import {Logger} from '../platform/logger';
import {getByPath} from '../platform/paths';
import {pcr} from '../platform/pcr';
import {isRecord, recordsOf, textOf} from '../platform/records';
import {type Action, batch} from '../platform/slice';
import {type Job, type Watcher, watcher} from '../platform/store';
import {type ClientDataDocument, ClientDataService} from './clientDataService';
import {configurationLoaders, configurations} from './configurations';
import {clientData} from './importState';
import {type ListAction, listActions, optionLists, sectionLists} from './optionLists';
import {options} from './options';
import type {Options} from './picklistOption';

/** Brings one reference document into the state. */
export interface Loader {
  /** A failure is reported with it. */
  readonly name: string;
  /** Of several ids the first document that has rows; none for lists that the application itself knows. */
  readonly document: string;
  /** Gets no rows when the service lacks the document: what the former service left must go. */
  readonly actions: (rows: readonly never[] | undefined, read: (document: string) => Options) => readonly Action[];
}

/** A run of numbers that the service offers, and where in the options it stands. */
interface SelectionRange {
  readonly min: number;
  readonly max: number;
  readonly inclusive?: boolean;
  readonly skipValues?: readonly number[];
  readonly objectPathInState: string;
}
/** More than any list that somebody chooses from. A slip in the service's table would make millions, and the application stand still. */
const MOST_NUMBERS = 10_000;
function numberRange({min, max, inclusive, skipValues, objectPathInState: path}: SelectionRange): readonly Action[] {
  // A newer service may fill lists that no picker of this version has.
  if (!Array.isArray(getByPath(options.initial, textOf(path)))) return [];
  const count = max - min + (inclusive ? 1 : 0);
  if (count > MOST_NUMBERS) Logger.error(`${path} would get ${count} numbers: the first ${MOST_NUMBERS} are offered`);
  const numbers = Array.from({length: Math.min(Math.max(0, count), MOST_NUMBERS)}, (_, n) => Number(min) + n);
  const skipped = new Set(Array.isArray(skipValues) ? skipValues : []);
  const offered = numbers.filter(n => !skipped.has(n)).map(id => ({id, name: String(id)}));
  return [options.do.SET_DYNAMIC_RANGE_OPTIONS({path, dynamicRangeOptions: offered})];
}

/** Services name the reason of an immunization by either of two prefixes: it is one field. Some of their fields have no page. */
const asShown = (rule: ApplicationRule): ApplicationRule => ({
  ...rule,
  id: textOf(rule.id),
  dataPoints: recordsOf(rule.dataPoints).map(point => ({
    ...point,
    label: textOf(point.label),
    navRoute: textOf(point.navRoute),
    reduxAction: textOf(point.reduxAction).replace(/^patientImmunization\//, 'patientImmunizations/'),
  })),
});

/** Each rule under every setter type that its data points name. */
export function indexRulesByAction(rules: readonly ApplicationRule[]): Readonly<Record<string, readonly ApplicationRule[]>> {
  const index = new Map<string, ApplicationRule[]>();
  for (const rule of rules)
    for (const {reduxAction} of rule.dataPoints ?? []) index.set(reduxAction, [...(index.get(reduxAction) ?? []), rule]);
  return Object.fromEntries(index);
}

/** What signers agree to, in the words of the service. */
interface FormText {
  readonly header_text: string;
  readonly ack_text: string;
  readonly section_i_text: string;
  readonly section_ii_text: string;
  readonly section_iii_text: string;
}
/** A service without it signs on forms of its own alone. */
function standardForm([form]: readonly FormText[]): readonly Action[] {
  if (!form) return [options.do.RESET_FORM_TEXT()];
  const {header_text: headerText, ack_text: acknowledgmentText} = form;
  const {section_i_text: sectionIText, section_ii_text: sectionIIText, section_iii_text: sectionIIIText} = form;
  return [options.do.SET_FORM_TEXT({headerText, acknowledgmentText, sectionIText, sectionIIText, sectionIIIText})];
}

const listLoaders = (slice: string, lists: readonly ListAction[]): readonly Loader[] =>
  lists.flatMap(({name: action, field, loader}) => {
    if (!loader) return [];
    const {name, document, shape} = loader;
    const actions: Loader['actions'] = (rows, read) => {
      const list = rows && shape ? shape(rows, read) : (rows ?? []);
      return list ? [{type: `${slice}/${action}`, [field]: list}] : [];
    };
    return [{name, document, actions}];
  });

const loaders: readonly Loader[] = [
  ...configurationLoaders,
  ...listLoaders('options', listActions(optionLists)),
  ...Object.entries(sectionLists).flatMap(([slice, lists]) => listLoaders(slice, listActions({[slice]: lists}))),
  {
    name: 'setApplicationRules',
    document: 'validation_application',
    actions: (rules: readonly ApplicationRule[] = []) => {
      const applicationRules = rules.map(asShown);
      const indexedApplicationRules = indexRulesByAction(applicationRules);
      return [options.do.SET_APPLICATION_RULES({applicationRules}), options.do.SET_INDEXED_APPLICATION_RULES({indexedApplicationRules})];
    },
  },
  {
    name: 'setAllPNNVOptions',
    document: 'tb_pnnv-options-custom',
    // Each row holds the values of one element.
    actions: (rows: readonly Readonly<Record<string, Options>>[] = []) => [
      options.do.SET_ALL_PNNV_OPTIONS({allPNNVOptions: Object.fromEntries(rows.flatMap(row => Object.entries(row).slice(0, 1)))}),
    ],
  },
  {name: 'getFormText', document: 'tb_prform_standard', actions: rows => (rows ? standardForm(rows) : [])},
  {
    name: 'getDynamicOptions',
    document: 'tb_selection-ranges-custom',
    actions: (ranges: readonly SelectionRange[] = []) => ranges.flatMap(numberRange),
  },
];
/** Services that lack these are no worse for it: the log is told, not the crew. */
const ONLY_LOGGED: Readonly<Record<string, 'info' | 'error' | undefined>> = {
  getDiagnosisOptions: 'info',
  getCustomSignatureOptions: 'error',
  getCustomSignatureTypesOptions: 'error',
  // Made of the two above.
  setCustomSignatureTransformedOptions: 'info',
};
/** The patient information asks for this list when it is opened. */
const ON_REQUEST = 'getPatientMedicationsOptions';

/** Pages search and split names: a number in place of one would stop them. */
const withTextName = <Row extends {readonly name?: unknown}>(row: Row): Row =>
  typeof (row.name ?? '') === 'string' ? row : {...row, name: textOf(row.name)};

type Documents = readonly (ClientDataDocument | undefined)[];
/** What the documents bring into the state. One that is missing or unreadable is reported and stops no other. */
function actionsOf(loaders: readonly Loader[], documents: Documents): readonly Action[] {
  const byId = new Map(documents.map(document => [document?.id, document]));
  const rowsOf = (ids: string) => {
    const found = ids.split(' ').flatMap(id => byId.get(id) ?? []);
    const document = found.find(({entity}) => entity?.length) ?? found[0];
    const rows = document && ((document.entity ?? document.rules ?? []) as readonly never[]);
    // One odd row keeps no crew from its charts, nor the other rules from checking them. What is no list at all is reported.
    return rows?.filter(isRecord).map(withTextName);
  };
  return loaders.flatMap(({name, document, actions}) => {
    const failed = (reason: unknown) => {
      const text = `${name}() error: ${reason}`;
      const level = ONLY_LOGGED[name];
      if (!level) return [pcr.do.THROW_PCR_EXCEPTION(text)];
      Logger[level](text);
      return [];
    };
    try {
      const rows = document ? rowsOf(document) : [];
      const made = actions(rows, id => rowsOf(id) ?? []);
      return rows ? made : [...made, ...failed(`The service has no document ${document}`)];
    } catch (error) {
      return failed(error);
    }
  });
}

/** The service may be left while its documents are read: then nothing of it comes into the state. */
async function load({at, state, put}: Job, loaders: readonly Loader[], read: (service: ClientDataService) => Promise<Documents>) {
  const {serviceId} = at.user;
  const documents = await read(new ClientDataService(serviceId));
  if (state().user.serviceId === serviceId) put(batch(actionsOf(loaders, documents)));
}
/** Brings in one list again. */
const reload = (job: Job, name: string) => {
  const one = loaders.filter(loader => loader.name === name);
  return load(job, one, service => Promise.all(one.map(({document}) => service.getDocument(document))));
};
export const reloadAllergies = (job: Job) => reload(job, 'getPatientAllergiesOptions');
const atImport = loaders.filter(({name}) => name !== ON_REQUEST);

const medicationsLoading = (areMedicationsOptionsLoading: boolean) => ({
  type: 'addMedicationAdministered/ARE_MEDICATIONS_OPTIONS_LOADING',
  areMedicationsOptionsLoading,
});
const patientMedicationsLoading = (areOptionsLoading: boolean) => ({type: 'patientMedications/SET_ARE_OPTIONS_LOADING', areOptionsLoading});

export const referenceWatchers: readonly Watcher[] = [
  watcher({
    name: 'loadReferenceData',
    on: [clientData.do.ON_CLIENT_DATA_IMPORT_SUCCESS],
    run: async job => {
      job.put(medicationsLoading(true));
      try {
        await load(job, atImport, service => service.getAllDoc());
      } finally {
        const current = job.state().user.serviceId === job.at.user.serviceId;
        job.put(batch([medicationsLoading(false), ...(current ? [configurations.do.SET_IS_SERVICE_CONFIG_LOADING(false)] : [])]));
      }
    },
  }),
  watcher({
    name: ON_REQUEST,
    on: [options.do.GET_MEDICATIONS_OPTIONS],
    run: async job => {
      job.put(patientMedicationsLoading(true));
      try {
        await reload(job, ON_REQUEST);
      } finally {
        job.put(patientMedicationsLoading(false));
      }
    },
  }),
];
