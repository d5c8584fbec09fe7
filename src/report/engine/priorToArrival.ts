import {isValidNelvTime, isValidNelvVynDate} from '../../platform/dateTime';
import {showAlert} from '../../platform/failures';
import type {Action, Creator} from '../../platform/slice';
import {type Watcher, watcher} from '../../platform/store';
import type {Entry} from '../../reference/entryKinds';
import type {State} from '../../state';
import {instantOf, latestOf} from './instant';

/** When the crew reached the patient or, while that isn't known, the scene. */
type Arrival = Pick<State['times'], 'atPatientDate' | 'atPatientTime' | 'onSceneDate' | 'onSceneTime'>;
interface Dated {
  readonly date: string;
  readonly time: string;
}

export const arrivalOf = (times: Arrival) => {
  if (isValidNelvVynDate(times.atPatientDate)) return {name: 'At Patient', date: times.atPatientDate, time: times.atPatientTime};
  if (isValidNelvVynDate(times.onSceneDate)) return {name: 'On Scene', date: times.onSceneDate, time: times.onSceneTime};
  return undefined;
};
const instant = ({date, time}: Dated, seconds: boolean) => instantOf(date, isValidNelvTime(time) ? time : '', seconds).getTime();

/** Whether an entry certainly lies before arrival; no answer while no arrival is known. */
export function isPriorToArrival(times: Arrival, entry: Dated, seconds: boolean): boolean | undefined {
  const reached = arrivalOf(times);
  if (!reached) return undefined;
  const at = instant(reached, seconds);
  // An arrival yet to come was noted by another clock: the ambulance has left that time zone.
  return latestOf(instant(entry, seconds)) < at && at <= Date.now();
}

/** Why an entry can't be marked as prior to arrival, if it can't. */
function ptaAfterArrivalMessage(times: Arrival, entry: Dated, seconds: boolean): string | undefined {
  const reached = arrivalOf(times);
  return reached && instant(entry, seconds) > latestOf(instant(reached, seconds))
    ? `PTA entries cannot be selected after the ${reached.name} time of the chart ${reached.date} ${reached.time}`
    : undefined;
}

/** Where seconds show, "10:00" is on its way to "10:00:30". */
const isComplete = (time: string, seconds: boolean) => isValidNelvTime(time) && (!seconds || time.length === 'HH:MM:SS'.length);

/** The mark that an entry must have after a change of its date, time or mark, with the message when one was refused. */
export function ptaRule(times: Arrival, entry: Dated & {readonly pta: boolean}, seconds: boolean): {pta: boolean; refused?: string} {
  if (!isValidNelvVynDate(entry.date)) return {pta: entry.pta};
  const refused = entry.pta ? ptaAfterArrivalMessage(times, entry, seconds) : undefined;
  if (refused) return {pta: false, refused};
  return {pta: entry.pta || (isComplete(entry.time, seconds) && isPriorToArrival(times, entry, seconds) === true)};
}

/** Keeps the mark of the entry being edited in step with its date and time. An entry that is opened again stays as it was stored. */
export const markingPta = (row: {
  readonly name: string;
  readonly entry: (state: State) => Entry;
  readonly mark: Creator<[pta: boolean]>;
  /** The setters of date and time. */
  readonly on: readonly Creator[];
  /** What follows when the mark has changed. */
  readonly marked: (entry: Entry) => readonly Action[];
}): Watcher =>
  watcher({
    name: row.name,
    on: [...row.on, row.mark as Creator],
    run: ({action, state, put}) => {
      const {times, configurations} = state();
      const entry = row.entry(state());
      const {pta, refused} = ptaRule(times, entry, Boolean(configurations.serviceConfig.DISPLAY_SECONDS));
      if (refused) put(showAlert({message: refused}));
      if (pta !== entry.pta) put(row.mark(pta));
      else if (action.type === row.mark.type) for (const next of row.marked(entry)) put(next);
    },
  });
