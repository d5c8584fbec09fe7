import type {Form, FormField} from '../controls/rows/formField';
import {callTimes} from '../reference/callTimes';
import {type CallTimes, settersOf, times} from './times';

export const timesForm: Form<CallTimes> = {initial: times.initial, record: ({times}) => times};

/** The service's switch that hides the first responder from reports which name none. */
const HIDDEN = 2;

const fields = callTimes.map((point): FormField<CallTimes> => {
  const {stem, label, id} = point;
  const setters = settersOf(point);
  const time = `${stem}Time` as const;
  const date = `${stem}Date` as const;
  return {
    control: 'times',
    field: time,
    set: setters.time,
    date: {field: date, set: setters.date},
    label,
    id: id ?? `times-${stem}`,
    show: (times, {configurations: {commandFacilityConfig}}) =>
      times[`${stem}Flag`] &&
      (stem !== 'firstResponder' || commandFacilityConfig.PR_DT_FRESP !== HIDDEN || Boolean(times[time] || times[date])),
  };
});
const ends = callTimes.flatMap(({ends}, place) => (ends ? [place + 1] : []));
/** The rows of the times page, group by group. */
export const timesFields = ends.map((end, group) => fields.slice(ends[group - 1] ?? 0, end));
