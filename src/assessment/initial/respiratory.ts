/*
 * Holds the findings on breathing and on the oxygen given, and stores them in the report when
 * SAVE_RESPIRATORY is put. The state also carries whether a part of the screen is unfolded.
 */
import {slice} from '../../platform/slice';
import {noOption, noOptions} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';

/**
 * Measured values are kept as text, and null means that none was entered.
 */
const typed = null as string | null;

/**
 * The names of setters and fields often differ: SET_O2 sets cvO2 and SET_PERFORMEDBY sets respBy.
 * Only respExam and rfio2 have no setter spelled out here.
 */
export const respiratory = slice(
  'Respiratory',
  {
    respExam: noOptions,
    cvBreathSoundsL: noOption,
    cvBreathSoundsR: noOption,
    cvBreathComments: '',
    cvRespEffort: noOption,
    cvO2: typed,
    rfio2: typed,
    fio2AirTemp: typed,
    fio2Humidity: typed,
    cvVia: noOption,
    respBy: noOption,
    respOutcome: noOption,
    respComments: '',
    fio2AirTempUnit: 'c',
    /** Whether the breath sounds are unfolded. */
    __openAccordion: false,
  },
  e => ({
    SET_BREATHSOUNDS_LEFT: e.set('cvBreathSoundsL'),
    SET_BREATHSOUNDS_RIGHT: e.set('cvBreathSoundsR'),
    SET_BREATHSOUNDS_COMMENT: e.set('cvBreathComments'),
    SET_RESPIRATORY_EFFORT: e.set('cvRespEffort'),
    SET_O2: e.set('cvO2'),
    SET_FIO2AirTemp: e.set('fio2AirTemp'),
    SET_FIO2AirTemp_UNIT: e.set('fio2AirTempUnit'),
    SET_FIO2Humidity: e.set('fio2Humidity'),
    SET_VIA: e.set('cvVia'),
    SET_PERFORMEDBY: e.set('respBy'),
    SET_OUTCOME: e.set('respOutcome'),
    SET_RESP_COMMENT: e.set('respComments'),
    SET_ACCORDION_OPEN: e.set('__openAccordion'),
    SAVE_RESPIRATORY: e.event(),
    SET_RESPIRATORY: e.merge('respiratory'),
    RESET_STATE: e.reset(),
  }),
);

/**
 * respExam is a list and has its own place in the report, prRespAssess, apart from prNabc.
 */
export const respiratorySection = section(respiratory)({
  name: 'saveRespiratory',
  place: 'prNabc',
  elsewhere: {respExam: 'prRespAssess'},
  reset: respiratory.do.RESET_STATE,
  fill: respiratory.do.SET_RESPIRATORY,
  savedBy: [respiratory.do.SAVE_RESPIRATORY],
});
