import type {CardEntry} from '../controls/rows/cardList';
import type {Form, FormField} from '../controls/rows/formField';
import {errorMessageForAction, withoutErrorsMatching} from '../fieldrules/ruleErrors';
import {noteSetters, rules} from '../fieldrules/rules';
import {showAlert} from '../platform/failures';
import {randomKey} from '../platform/randomKey';
import {isSame} from '../platform/records';
import {type Action, batch, type Creator} from '../platform/slice';
import type {App} from '../platform/store';
import type {State} from '../state';

/** A form whose record joins a list. What stands in the list can be taken away, not changed. */
export interface Adding<E extends CardEntry = CardEntry> {
  /** What the list holds: "Physicians". */
  readonly name: string;
  /** Its record is the next entry, its initial record the blank one. */
  readonly form: Form<E>;
  readonly fields: readonly FormField<E>[];
  readonly list: (state: State) => readonly E[];
  readonly set: Creator<[entries: readonly E[]]>;
  readonly clear: Creator<[]>;
  /** What an entry is called in the list. */
  readonly nameOf: (entry: E) => string;
  /** Enough is entered; anything is enough where this is left out. */
  readonly mayAdd?: (entry: E) => boolean;
  /** Told in place of adding; an empty text is not told, since a message under a field says it. */
  readonly refuse?: (entry: E, state: State) => string | undefined;
  /** It came from elsewhere and can't be taken away, unless rules find a fault with it. */
  readonly stays?: (entry: E) => boolean;
  /** Dispatched before an entry goes. */
  readonly removing?: (entry: E) => Action;
  /** The entries stand as chips in place of rows. */
  readonly chips?: boolean;
  readonly testId?: (entry: E, place: number) => string;
}

export const isBlank = <E extends CardEntry>({form, fields}: Adding<E>, state: State) =>
  fields.every(({field}) => isSame(form.record(state)[field], form.initial[field]));

/** The setters under whose types rules say something of an entry in the list, each message once. */
export function faultsOf<E extends CardEntry>({fields}: Adding<E>, {key}: E, {rules}: State): readonly string[] {
  const said = fields.map(({set}) => errorMessageForAction(rules.xsdErrors, set.type, key));
  return fields.flatMap(({set}, n) => (said[n] && said.indexOf(said[n]) === n ? [set.type] : []));
}

/** What rules said of the fields goes with their values; they look at the list as it is now. */
function change<E extends CardEntry>({put, state}: App, {fields}: Adding<E>, actions: readonly Action[]) {
  const setters = fields.map(({set}) => set.type);
  put(batch([...actions, rules.do.SET_XSD_ERRORS(withoutErrorsMatching(state().rules.xsdErrors, setters))]));
  noteSetters(state, put, setters);
}
/** Tells whether it could be added. */
export function addEntry<E extends CardEntry>(app: App, adding: Adding<E>, refuse = adding.refuse): boolean {
  const {form, list, set, clear} = adding;
  const state = app.state();
  const entry = form.record(state);
  const refused = refuse?.(entry, state);
  if (refused === undefined) change(app, adding, [set([...list(state), {...entry, key: String(randomKey())}]), clear()]);
  else if (refused) app.put(showAlert({message: refused}));
  return refused === undefined;
}
/** For the Save above a page: a form that is blank again was added before, by a Save pressed twice or by the form's own. */
export const addTyped: typeof addEntry = (app, adding, refuse) =>
  (isBlank(adding, app.state()) && adding.list(app.state()).length > 0) || addEntry(app, adding, refuse);
export const clearEntry = <E extends CardEntry>(app: App, adding: Adding<E>) => change(app, adding, [adding.clear()]);
export function removeEntry<E extends CardEntry>(app: App, adding: Adding<E>, entry: E) {
  const {list, set, removing} = adding;
  const others = list(app.state()).filter(({key}) => key !== entry.key);
  change(app, adding, [...(removing ? [removing(entry)] : []), set(others)]);
}
