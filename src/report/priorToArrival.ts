import {isValidNelvTime, isValidNelvVynDate} from '../platform/dateTime';
import type {State} from '../state';
import {instantOf} from './instant';

/** When the crew reached the patient or, while that isn't known, the scene. */
type Arrival = Pick<State['times'], 'atPatientDate' | 'atPatientTime' | 'onSceneDate' | 'onSceneTime'>;
interface Dated {
  readonly date: string;
  readonly time: string;
}

const arrival = (times: Arrival) => {
  if (isValidNelvVynDate(times.atPatientDate)) return {name: 'At Patient', date: times.atPatientDate, time: times.atPatientTime};
  if (isValidNelvVynDate(times.onSceneDate)) return {name: 'On Scene', date: times.onSceneDate, time: times.onSceneTime};
  return undefined;
};
const instant = ({date, time}: Dated, seconds: boolean) => instantOf(date, isValidNelvTime(time) ? time : '', seconds).getTime();

/** Whether an entry lies before arrival; no answer while no arrival is known. */
export function isPriorToArrival(times: Arrival, entry: Dated, seconds: boolean): boolean | undefined {
  const reached = arrival(times);
  return reached && instant(entry, seconds) < instant(reached, seconds);
}

/** Why an entry can't be marked as prior to arrival, if it can't. */
export function ptaAfterArrivalMessage(times: Arrival, entry: Dated, seconds: boolean): string | undefined {
  const reached = arrival(times);
  return reached && instant(entry, seconds) > instant(reached, seconds)
    ? `PTA entries cannot be selected after the ${reached.name} time of the chart ${reached.date} ${reached.time}`
    : undefined;
}

/** The mark that an entry must have after a change of its date, time or mark, with the message when one was refused. */
export function ptaRule(times: Arrival, entry: Dated & {readonly pta: boolean}, seconds: boolean): {pta: boolean; refused?: string} {
  if (!isValidNelvVynDate(entry.date)) return {pta: entry.pta};
  const refused = entry.pta ? ptaAfterArrivalMessage(times, entry, seconds) : undefined;
  if (refused) return {pta: false, refused};
  return {pta: entry.pta || (isValidNelvTime(entry.time) && isPriorToArrival(times, entry, seconds) === true)};
}
