/*
 * Turns one monitor event into a chart entry and a matching timeline item. The event's procedure
 * name selects a form from the procedures and a row of ROWS; the row says which field takes the
 * chosen option, which values are preset and how the timeline words it. Most rows are plain data
 * read by tell, while medication, cardiac and operations events bring a function of their own.
 * monitorProcedure puts the layers together and returns undefined for events that document nothing
 * known, so callers have to expect that.
 */
import type {EventVitals, MonitorEvent} from '../platform/api';
import {procedures} from '../procedures/kinds';
import {pressedFields} from '../procedures/operations';
import {ENTRY_KINDS, type Entry, type EntryKind, type EntryType} from '../reference/entryKinds';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {itemOf, type TimelineItem} from '../report/engine/timeline';
import type {State} from '../state';

type Lists = State['options'];
/** What an event says beside date, time and comments, in the fields of its kind, and how the timeline tells it. */
interface Told {
  /**
   * Laid over the form's initial values and the row's constants, so a field given here wins.
   */
  readonly fields?: object;
  /**
   * Becomes the eventSubHeader of the timeline item.
   */
  readonly description: string;
}
interface Row {
  /** The field that holds what was chosen on the monitor, and the list that has it. */
  readonly chosen?: readonly [field: string, list: (lists: Lists) => Options];
  /** How it is found there; without it by id. */
  readonly by?: 'name';
  /** The field holds a list of choices. */
  readonly many?: true;
  /** Without a choice there is nothing to document. */
  readonly needsAction?: true;
  /** Where an entry of the kind differs from an empty one. */
  readonly constants?: object;
  /** Stands between crew member and comments; "<>" is the name of what was chosen. */
  readonly says?: string;
  /**
   * Takes over completely when present: chosen, by, many and says are then not read.
   */
  readonly tell?: (event: MonitorEvent, lists: Lists, comments: string, key: string) => Told;
}

const marked = {addToTimeline: true};
const airTemperature = {airTemperatureUnit: {id: 'c', name: 'C'}, airTemperatureBool: false};
/**
 * Compares as text, so the id 5 matches "5". A missing id counts as "" on both sides and therefore
 * matches only an option that has no id either.
 */
const found = (list: Options, id: unknown) => list.find(option => String(option.id ?? '') === String(id ?? '')) ?? null;
/**
 * Converts only the id looked for, so the option's own id has to be a number. A missing or
 * unreadable one becomes NaN, which equals nothing, and the result is null.
 */
const foundNumber = (list: Options, id: unknown) => list.find(option => option.id === Number(id)) ?? null;
const nameOf = (option: PicklistOption | null | undefined) => option?.name ?? '';

/**
 * The monitor gives the medication in procedureAction and the dose unit in procedureDetail3, both
 * as ids. It gives no dose, so dose stays null in the row and in the sentence: "Aspirin By , null
 * mg, Via , Comments: given."
 */
function tellMedication({procedureAction, procedureDetail3}: MonitorEvent, lists: Lists, comments: string, key: string): Told {
  const {medicationsOptions, doseUnitOptions} = lists.addMedicationAdministeredOptions;
  const medication = foundNumber(medicationsOptions, procedureAction);
  // An empty detail is ruled out first, as Number('') is 0 and could match a unit with that id.
  const unit = procedureDetail3 ? nameOf(foundNumber(doseUnitOptions, procedureDetail3)) : '';
  // An id that isn't in the list gives null, not a unit without a name.
  const doseUnit = unit ? {id: Number(procedureDetail3), name: unit} : null;
  // Carries the key of the entry itself. The same object is used as the administered medication,
  // as the only one in the list and as the current one, so changing it in place would show in all
  // three.
  const row = {
    key,
    medication,
    dose: null,
    doseUnit,
    rate: null,
    rateUnit: null,
    frequency: null,
    route: null,
    concentration: null,
    response: null,
    complications: [],
    wasted: false,
    lotNumber: '',
    witness1: '',
    witness2: '',
  };
  return {
    fields: {medication, doseUnit, medicationAdministered: row, addMedicationAdministeredData: [row], currentMedication: row},
    description: `${nameOf(medication)} By , null ${unit}, Via , Comments: ${comments}.`,
  };
}

/**
 * The three details change their meaning with the action. For pacing they are heart rate, mA and
 * pacing mode; for defibrillation they are defib type, joules and waveform type. The action
 * therefore has to be resolved first, and its name has to match exactly.
 */
function tellCardiac(
  {procedureAction, procedureDetail1, procedureDetail2, procedureDetail3}: MonitorEvent,
  lists: Lists,
  comments: string,
) {
  const {actionOptions, pacingModeOptions, defibTypeOptions, typeOptions} = lists.cardiacOptions;
  const action = found(actionOptions, procedureAction);
  const is = (name: string) => action?.name === name;
  // For other actions this is false, which adds nothing when spread, so the pacing fields keep the
  // values of the empty form.
  const paced = is('External Pacing') && {
    heartRate: procedureDetail1 ?? '',
    mA: procedureDetail2 ?? '',
    pacingMode: found(pacingModeOptions, procedureDetail3),
  };
  // The shock fields are written in either case, blank when there was no defibrillation, so the
  // details below can read them without a check.
  const shock = is('Defibrillation')
    ? {
        joules: procedureDetail2 ?? '',
        defibType: found(defibTypeOptions, procedureDetail1),
        waveformType: found(typeOptions, procedureDetail3),
      }
    : {joules: '', defibType: null, waveformType: null};
  // Each part brings its own trailing comma and drops out when its value is empty. With 200 joules
  // and neither type found, the sentence reads "By , Action: Defibrillation, Joules: 200, Success:
  // Yes, Comments: ok."
  const details = [
    shock.joules && `Joules: ${shock.joules}, `,
    shock.defibType && `Defib Type: ${nameOf(shock.defibType)}, `,
    shock.waveformType && `Type: ${nameOf(shock.waveformType)}, `,
  ];
  return {
    fields: {action, ...shock, ...paced},
    description: `By , Action: ${nameOf(action)}, ${details.map(part => part || '').join('')}Success: Yes, Comments: ${comments}.`,
  };
}

/** The kinds that a monitor documents, by its name for them. */
const ROWS: {readonly [T in EntryType]?: Row} = {
  Medication: {needsAction: true, constants: marked, tell: tellMedication},
  Airway: {
    chosen: ['action', ({airwayOptions}) => airwayOptions.actionOptions],
    constants: {...marked, ...airTemperature},
    says: 'Action: <>, Flow: , FiO2: , Humidity: , Air Temperature: ° , Attempts: 1, Success: Yes, ',
  },
  Ventilator: {
    needsAction: true,
    constants: {...marked, ...airTemperature, action: {id: 1, name: 'Initiate'}},
    says: 'Action: Initiate, FiO2: , Air Temperature: ° C, ',
  },
  Cardiac: {constants: marked, tell: tellCardiac},
  Drain: {
    chosen: ['action', ({drainOptions}) => drainOptions.actionOptions],
    needsAction: true,
    constants: marked,
    says: 'Action: <>, Attempts: 1, Success: true, ',
  },
  'Initiate IV': {
    chosen: ['iVType', ({initiateIvOptions}) => initiateIvOptions.typeOptions],
    by: 'name',
    constants: marked,
    says: 'Site: , Gauge: , Type: <>, Attempts: 1, Success: Yes, ',
  },
  'Hosp. Notify': {
    chosen: ['method', ({hospitalNotifyOptions}) => hospitalNotifyOptions.methodOptions],
    by: 'name',
    constants: {type: 'Hospital Notify'},
  },
  Intubation: {
    chosen: ['method', ({intubationOptions}) => intubationOptions.methodOptions],
    constants: marked,
    says: 'Size: , Depth , Attempts: 1, Success: Yes, ',
  },
  Operations: {
    constants: marked,
    // The fields come from the pressed operation alone, without an option list, and a missing
    // action is passed on as empty text.
    tell: ({procedureAction}, _, comments) => ({
      fields: pressedFields(procedureAction ?? ''),
      description: `By , Attempts: 1, Success: Yes, Comments: ${comments}.`,
    }),
  },
  Labs: {says: 'Lab values: attempts:1, '},
  Titrate: {constants: marked, says: 'Medication: , Route: , New Dose/ Rate: , '},
  Childbirth: {
    chosen: ['action', ({childbirthOBOptions}) => childbirthOBOptions.actionOptions],
    says: 'Action: <>, Fetal HR: , Contractions Freq: , Contractions Dur: , Attempts: 1, Success: Yes, ',
  },
  Extrication: {says: 'Attempts: 1, Success: Yes, '},
  Immobilization: {
    chosen: ['devicesUsed', ({immobilizationOptions}) => immobilizationOptions.devicesUsedOptions],
    many: true,
    says: 'Option: , Devices Used: <>, Assessment: , Site: , ',
  },
  'Medical Consult': {
    chosen: ['method', ({medicalConsultOptions}) => medicalConsultOptions.methodOptions],
    by: 'name',
    constants: marked,
    says: 'Physician: , Method: <>, Attempts: 1, Success: Yes, ',
  },
  Rescue: {},
  'Wound Care': {
    chosen: ['actions', ({woundCareOptions}) => woundCareOptions.actionsOptions],
    many: true,
    says: 'Attempts: 1, Success: Yes, ',
  },
};
/** The kinds whose lists an import writes. */
export const MONITOR_KINDS: readonly EntryKind[] = ENTRY_KINDS.filter(({type}) => ROWS[type]);

/**
 * The wording for rows without a function of their own. By name the match has to be exact;
 * otherwise the id is compared as text. A row without chosen searches an empty list and sets no
 * field.
 */
function tell({chosen, by, many, says = ''}: Row, {procedureAction}: MonitorEvent, lists: Lists, comments: string): Told {
  const list = chosen?.[1](lists) ?? [];
  const option = by === 'name' ? (list.find(({name}) => name === procedureAction) ?? null) : found(list, procedureAction);
  // With many, the field holds a list: one option, or none if nothing was found. The name is
  // inserted through a function because "$" sequences in a plain replacement string have a special
  // meaning. A Drain event with the option "Open" and no comments gives "By , Action: Open,
  // Attempts: 1, Success: true, Comments: ."
  return {
    ...(chosen && {fields: {[chosen[0]]: many ? [option ?? []].flat() : option}}),
    description: `By , ${says.replace('<>', () => nameOf(option))}Comments: ${comments}.`,
  };
}

/** The instant of a monitor's date and time; what can't be read sorts first. */
export const monitorInstant = (text: string | null | undefined): string => new Date(Date.parse(text ?? '') || 0).toISOString();

/** An event to be imported. */
export interface ChosenEvent {
  readonly event: MonitorEvent;
  /**
   * Also supplies the procedure entry's date and time, and its vsAction where there is one.
   */
  readonly vitals: EventVitals;
  /** Of the procedure that it documents, if it does. */
  readonly key: string;
}
export interface MonitorProcedure {
  /**
   * Decides which of the patient's lists the entry is added to.
   */
  readonly kind: EntryKind;
  readonly entry: Entry;
  readonly item: TimelineItem;
}
/** The procedure that an event documents, as an entry of its kind with its timeline item; none when it documents none that is known. */
export function monitorProcedure({event, vitals, key}: ChosenEvent, pta: boolean, state: State): MonitorProcedure | undefined {
  const procedure = procedures.find(({kind}) => kind.type === event.procedure);
  // Undefined if the procedure has no form or no row. An empty row, as for Rescue, is still an
  // object and so counts as known.
  const row = procedure && ROWS[procedure.kind.type as EntryType];
  // For kinds that need an action, an event without one is left out instead of giving an entry
  // that says nothing.
  if (!row || (row.needsAction && !event.procedureAction)) return undefined;
  const {kind, form, coded} = procedure;
  const comments = event.procedureComments ?? '';
  const {fields, description} = row.tell ? row.tell(event, state.options, comments, key) : tell(row, event, state.options, comments);
  // Later spreads win: initial form, constants, fields, then what entries of all kinds share. For
  // a Ventilator event the preset action thus replaces the form's own. coded gets the finished
  // entry, so it has to stay outermost.
  const entry: Entry = coded(state, {
    ...form.initial,
    ...row.constants,
    ...fields,
    key,
    date: vitals.date,
    time: vitals.time,
    pta,
    comments,
    isEkgImport: 1,
  });
  // The item's instant comes from the event, while the entry's date and time come from the vitals.
  // An unreadable dtDevice gives 1970-01-01T00:00:00.000Z, where toISOString would otherwise
  // throw. clientEventId repeats the procedure's key.
  const item = itemOf(kind, entry, {
    clientEventId: key,
    ...(vitals.vsAction ? {vsAction: vitals.vsAction} : {}),
    eventSubHeader: description,
    date: monitorInstant(event.dtDevice),
  });
  return {kind, entry, item};
}
