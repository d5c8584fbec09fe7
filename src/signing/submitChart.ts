import {slice} from '../platform/slice';

/** The state of the open report's upload. */
export const submitChart = slice(
  'submitChart',
  {
    prid: '' as string | undefined,
    /** Opens the uploaded report. */
    mvxUrl: '' as string | undefined,
    inProgress: false,
    success: false,
    failure: false,
    responseMessage: '' as string | undefined,
    validationMessage: [] as readonly string[],
  },
  e => ({
    SET_PRE_SUBMIT_CHART: e.run(state => ({...state, inProgress: true, success: false, failure: false})),
    SUBMIT_CHART: e.event(),
    SET_POST_SUBMIT_CHART: e.merge('submitChart', {inProgress: false}),
    SET_SUBMIT_CHART_STATE: e.merge('submitChart'),
    RESET_STATE: e.reset(),
  }),
);
