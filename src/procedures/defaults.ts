import type {FormField} from '../controls/rows/formField';
import {ageGroupOf} from '../patient/ageGroup';
import {recordsOf} from '../platform/records';
import {type Action, batch, type Creator, slice} from '../platform/slice';
import {type Watcher, watcher} from '../platform/store';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {patientAge} from '../report/engine/patientAge';
import type {State} from '../state';
import {procedure} from './procedureOptions';

/** What a service usually does for patients of one age. */
export interface ProcedureAgeGroupDefaults {
  readonly ageRangeId: number;
  /** Name of the action that a new entry starts with. */
  readonly defaultAction: string | null;
  /** What a field, named by its code, starts with once its action is chosen. */
  readonly defaults: readonly {readonly actionId: string; readonly fieldName: string; readonly defaultValue: string | null}[];
}
interface ProcedureDefaults {
  readonly procedureId: string;
  readonly ageGroups?: readonly ProcedureAgeGroupDefaults[];
}

export const defaults = slice('defaults', {defaults: [] as readonly ProcedureDefaults[]}, e => ({
  SET_PROCEDURE_DEFAULTS: e.set('defaults'),
  // One service's doses must not be offered in another.
  'configurations/RESET_CONFIG': e.reset(),
}));

const asText = (value: unknown) => (value == null ? null : String(value));
/** Services write numbers where a text belongs, and leave rows and lists out: none of that may keep a crew from choosing what was given. */
export function findProcedureAgeGroup(list: readonly ProcedureDefaults[], procedureId: string, ageGroup: number) {
  const found = recordsOf(list.find(row => row.procedureId === procedureId)?.ageGroups).find(({ageRangeId}) => ageRangeId === ageGroup);
  if (!found) return null;
  const defaults = recordsOf(found.defaults).map(row => ({
    actionId: String(row.actionId),
    fieldName: row.fieldName,
    defaultValue: asText(row.defaultValue),
  }));
  return {ageRangeId: ageGroup, defaultAction: asText(found.defaultAction), defaults};
}
/** A kind's defaults for the patient as documented now. */
export const defaultsFor = (state: State, procedureId: string) =>
  findProcedureAgeGroup(state.defaults.defaults, procedureId, ageGroupOf(patientAge(state)));

/** How a default names an option. */
const NAMED_BY = {
  id: ({id}: PicklistOption, value: string) => asText(id) === value,
  number: ({id}: PicklistOption, value: string) => id === Number(value),
  name: ({name}: PicklistOption, value: string) => name === value,
  anyCase: ({name}: PicklistOption, value: string) => asText(name)?.toLowerCase() === value.toLowerCase(),
};
type NamedBy = keyof typeof NAMED_BY;
export const defaultOption = (options: Options, value: string | null, by: NamedBy): PicklistOption | null =>
  (value && options.find(option => NAMED_BY[by](option, value))) || null;

type Values = Readonly<{[field: string]: unknown}>;
/** How a kind uses its defaults: a column of its row. */
export interface UsesDefaults<F extends string = string> {
  /** Holds them while a new entry's page is open; it is stored empty. */
  readonly field: F;
  readonly set: Creator<[defaults: ProcedureAgeGroupDefaults | null]>;
  /** The field with the action that they start with and depend on. */
  readonly action: F;
  /** The field behind each code: a text, or an option named in some way. */
  readonly fields: {readonly [code: string]: readonly [field: F, by?: NamedBy, when?: (action: string) => boolean]};
}

/** Actions are written with and without blanks around their slashes. */
const closedUp = (name: string | null) => asText(name)?.replaceAll(' / ', '/');

interface Usual {
  readonly field: string;
  readonly by?: NamedBy | undefined;
  readonly value: string | null;
}
/** What the defaults of a new entry say for its action, field by field. */
function usualValues(uses: UsesDefaults, entry: Values): readonly Usual[] {
  const own = entry[uses.field] as ProcedureAgeGroupDefaults | null;
  const action = entry[uses.action] as PicklistOption | null;
  if (!own || !action) return [];
  return own.defaults.flatMap(({actionId, fieldName, defaultValue}) => {
    const [field, by, when] = uses.fields[fieldName] ?? [];
    if (!field || closedUp(actionId) !== closedUp(action.name) || when?.(actionId) === false) return [];
    return {field, by, value: defaultValue};
  });
}
export const holdsUsual = (uses: UsesDefaults, entry: object, field: string) =>
  usualValues(uses, entry as Values).some(usual => usual.field === field && usual.value === (entry as Values)[field]);

const isUsual = (value: unknown, usual: string | null, by?: NamedBy) =>
  by ? Boolean(value && usual && NAMED_BY[by](value as PicklistOption, usual)) : value === (usual ?? '');
/** The fields of a new entry that hold nothing but what the service suggests, for whatever action. */
export function suggestedFields(uses: UsesDefaults, entry: object): readonly string[] {
  const values = entry as Values;
  const own = values[uses.field] as ProcedureAgeGroupDefaults | null;
  if (!own) return [];
  const action = values[uses.action] as PicklistOption | null;
  return [
    ...(action && closedUp(action.name) === closedUp(own.defaultAction) ? [uses.action] : []),
    ...own.defaults.flatMap(({fieldName, defaultValue}) => {
      const [field, by] = uses.fields[fieldName] ?? [];
      return field && isUsual(values[field], defaultValue, by) ? field : [];
    }),
  ];
}

/** Gives a new entry its defaults when its kind is chosen, and those of each action that is chosen on its page. */
export function defaultsWatchers(
  type: string,
  chosen: Creator<[]>,
  uses: UsesDefaults,
  grid: readonly FormField<never>[],
  record: (state: State) => object,
): readonly Watcher[] {
  const input = (field: string) => grid.find(row => row.field === field) as unknown as FormField<Values> | undefined;
  const setting = (state: State, field: string, value: unknown, entry: object): readonly Action[] => {
    const row = input(field);
    return row ? (row.change?.(value as never, entry as Values, state) ?? [row.set(value as never)]) : [];
  };
  /** The entry filled last and for which action. */
  let last: Values = {};
  /** `begins`: the entry has just got its defaults. An action that the crew clears later stays away. */
  const fill = (state: State, begins: boolean): readonly Action[] => {
    const entry = record(state) as Values;
    const own = entry[uses.field] as ProcedureAgeGroupDefaults | null;
    if (!own || !state.procedure.isFirstVisit) return [];
    const options = (field: string): Options => {
      const row = input(field);
      return row && 'options' in row ? row.options(state) : [];
    };
    const action = entry[uses.action] as PicklistOption | null;
    if (!action && begins) {
      const first = own.defaultAction && options(uses.action).find(({name}) => closedUp(name) === closedUp(own.defaultAction));
      return first ? setting(state, uses.action, first, entry) : [];
    }
    const isLeft = ({field, value, by}: Usual) => isUsual(entry[field], value, by);
    const former = last.key === entry.key ? usualValues(uses, {...entry, [uses.action]: last.action}).filter(isLeft) : [];
    last = {key: entry.key, action};
    // What is usual for another action says nothing of this one; what the crew entered stays.
    const free = usualValues(uses, entry).filter(({field}) => !entry[field] || former.some(other => other.field === field));
    return [...former.map(row => ({...row, value: null})), ...free].flatMap(({field, by, value}) =>
      setting(state, field, by ? defaultOption(options(field), value, by) : (value ?? ''), entry),
    );
  };
  const setAction = input(uses.action)?.set;
  return [
    watcher({
      name: 'markProcedureFirstVisit',
      on: [chosen],
      run: ({state, put}) => {
        put(procedure.do.SET_IS_FIRST_VISIT(true));
        const found = defaultsFor(state(), type);
        if (found) put(uses.set(found));
      },
    }),
    watcher({
      name: 'applyProcedureAgeGroupDefaults',
      on: [uses.set, ...(setAction ? [setAction] : [])] as readonly Creator[],
      run: ({action, state, put}) => {
        const actions = fill(state(), action.type === uses.set.type);
        if (actions.length) put(batch(actions));
      },
    }),
  ];
}
