import type {PcrDocument} from '../../platform/pcrStore';
import {randomKey} from '../../platform/randomKey';
import type {Action, Creator, Reduce} from '../../platform/slice';
import type {Entry} from '../../reference/entryKinds';
import type {Options, PicklistOption} from '../../reference/picklistOption';
import type {State} from '../../state';
import {ptaRule} from './priorToArrival';

/** A button as the service has set it up. */
export interface ButtonRow {
  readonly id: number;
  readonly quickActionPage: number;
  readonly title1: string;
  readonly title2?: string | null;
  /** The kind that it documents; null for vitals. */
  readonly procName?: string | null;
  /** What is chosen in the kind's entry: the id of an option, for some kinds its name or a code. */
  readonly procedureAction?: string | number | null;
  /** Pieces between bars; the third to fifth are a dose and the ids of its unit and route. */
  readonly procInfo?: string | null;
  readonly comments?: string | null;
  readonly buttonRow: number;
  readonly buttonCol: number;
  readonly maxTimes?: number | null;
  readonly timeToWarn?: number | null;
  readonly count?: number | null;
  readonly savedTime?: number;
}
interface PressTime {
  readonly date: string;
  readonly time: string;
}

/** The entry that one press documents. */
export interface Pressed {
  readonly key: string;
  /** The setters that the press stands for. */
  readonly setters: readonly string[];
  readonly write: (report: PcrDocument) => PcrDocument;
}
export type Press = (button: ButtonRow, when: PressTime, at: State) => Pressed;
/** What the button chooses in the entry beside time and crew member, as the setters of its slice. */
export type Prefill = (button: ButtonRow, at: State) => readonly Action[];

export const optionWith = (options: Options, id: unknown): PicklistOption | null =>
  (id ?? null) === null ? null : (options.find(option => option.id === id) ?? null);
/** The first option that a button names among the pieces of its info. */
export const optionInInfo = (options: Options, {procInfo}: ButtonRow): PicklistOption | null =>
  options.find(({id}) => id && procInfo?.split('|').includes(String(id))) ?? null;
/** What a button for a medication gives. */
export function infoOf({procInfo}: ButtonRow) {
  const [, , dose = '', unit, route] = procInfo?.split('|') ?? [];
  return {dose, unit: unit ? Number(unit) : null, route: route ? Number(route) : null};
}

/** Whether the button names what the service's lists lack: without it the entry would be the same. */
function namesUnknown(prefill: Prefill, button: ButtonRow, at: State): boolean {
  if (!button.procedureAction || !prefill(button, at).length) return false;
  const chosen = (button: ButtonRow) => JSON.stringify(prefill(button, at), (name, value) => (name === 'key' ? undefined : value));
  return chosen(button) === chosen({...button, procedureAction: null});
}

/** Makes an entry with a key of its own, past the slice, which may hold another that a screen is editing. */
export const pressing =
  <R extends Entry>(
    {initial, effects, do: creators}: {readonly initial: R; readonly effects: ReadonlyMap<string, Reduce>; readonly do: unknown},
    prefill: Prefill,
    write: (report: PcrDocument, entry: R, at: State) => PcrDocument,
  ): Press =>
  (button, {date, time}, at) => {
    const assessedBy = optionWith(at.options.vitalOptions.assessedByOptions, Number(at.user.userId));
    const shared = {SET_DATE: date, SET_TIME: time, SET_ASSESSED_BY: assessedBy, SET_SUCCESSFUL_ATTEMPT: true, SET_ATTEMPTS: '1'};
    // What can't be chosen is said in words: the crew is told that it is in the chart.
    const words = {SET_COMMENTS: [button.title1, button.title2].filter(Boolean).join(' ')};
    const told = namesUnknown(prefill, button, at) ? {...shared, ...words} : shared;
    const setters = creators as {readonly [name: string]: Creator<[value: unknown]>};
    const actions = [...Object.entries(told).flatMap(([name, value]) => setters[name]?.(value) ?? []), ...prefill(button, at)];
    const blank: object = {...initial, key: String(randomKey())};
    const filled = actions.reduce((entry, action) => effects.get(action.type)?.(entry, action) ?? entry, blank) as R;
    const {pta} = ptaRule(at.times, filled, Boolean(at.configurations.serviceConfig.DISPLAY_SECONDS));
    const entry = {...filled, pta};
    return {key: entry.key, setters: actions.map(({type}) => type), write: report => write(report, entry, at)};
  };
