/*
 * Keeps the obstetric record of a report as a slice of state and connects it to the report through
 * a section. The initial record is also the measure of emptiness: a record equal to it holds
 * nothing. An answer about pregnancy goes through `answeredByNegative`, which gives a list of
 * actions to dispatch in order, the answer first and the emptied fields after it.
 */
import type {PnnvValue} from '../controls/choices/pnnv';
import {isEqualIgnoringKeyOrder} from '../platform/records';
import {type Action, slice} from '../platform/slice';
import {noOption, noOptions} from '../reference/picklistOption';
import {section} from '../report/engine/section';

/** A pregnancy, documented once for the report. */
export const obstetrics = slice(
  'obstetrics',
  {
    isPatientPregnant: noOption,
    isPatientPregnantPNNV: null as PnnvValue | null,
    gravida: '',
    para: '',
    gestationAgeWeeks: noOption,
    gestationAgeDays: noOption,
    expectedDateOfConfinement: '',
    lastMenstrualPeriod: '',
    initialFetalHeartRate: '',
    contractionsFreq: '',
    contractionsDur: '',
    membranes: noOptions,
    ruptureTime: '',
    dilation: '',
    effacement: noOption,
    maternalMedicationsAdministered: noOptions,
    presentingPart: '',
    bloodyShow: noOption,
    prenatalCare: noOption,
    comments: '',
  },
  e => ({
    SET_GESTATIONAL_AGE_WEEKS: e.set('gestationAgeWeeks'),
    SET_GESTATIONAL_AGE_DAYS: e.set('gestationAgeDays'),
    SET_CONTRACTIONS_FREQUENCY: e.set('contractionsFreq'),
    SET_CONTRACTIONS_DURATION: e.set('contractionsDur'),
    SET_MEMBRANES_AMNIOTIC_FLUID: e.set('membranes'),
    SAVE_OBSTETRICS: e.event(),
    SET_OBSTETRICS: e.replace('obstetrics'),
    RESET_OBSTETRICS: e.reset(),
  }),
);
/**
 * Derived from the initial values, so a field added there belongs to the type as well.
 */
export type Obstetrics = typeof obstetrics.initial;
/**
 * One changed field is enough: gravida '2' makes it true, and setting it back to '' makes it false
 * again.
 */
export const holdsObstetrics = (record: Obstetrics) => !isEqualIgnoringKeyOrder(record, obstetrics.initial);

/**
 * Setters such as `SET_GRAVIDA` come from the field names; the slice lists those whose names
 * differ from their field.
 */
const set = obstetrics.do;
export const obstetricsSection = section(obstetrics)({
  name: 'saveObstetrics',
  place: 'additionalAssessment.obstetrics',
  reset: set.RESET_OBSTETRICS,
  fill: set.SET_OBSTETRICS,
  savedBy: [set.SAVE_OBSTETRICS],
  isEmpty: record => !holdsObstetrics(record),
});

/** Refused, and unable to complete: nothing else can be asked then. */
const REFUSALS: readonly unknown[] = [8801019, 8801023];
/**
 * No answer is no refusal: for null the id is undefined, which isn't in the list.
 */
export const isRefused = ({isPatientPregnantPNNV: answer}: Pick<Obstetrics, 'isPatientPregnantPNNV'>) => REFUSALS.includes(answer?.id);

/** A refusal empties the fields that it locks, each by its setter, so that rules about them run again. */
export const answeredByNegative = (answer: PnnvValue | null): readonly Action[] => [
  set.SET_IS_PATIENT_PREGNANT_PNNV(answer),
  ...(isRefused({isPatientPregnantPNNV: answer})
    ? [
        set.SET_GRAVIDA(''),
        set.SET_PARA(''),
        set.SET_GESTATIONAL_AGE_WEEKS(null),
        set.SET_EXPECTED_DATE_OF_CONFINEMENT(''),
        set.SET_LAST_MENSTRUAL_PERIOD(''),
        set.SET_INITIAL_FETAL_HEART_RATE(''),
        set.SET_CONTRACTIONS_DURATION(''),
        set.SET_CONTRACTIONS_FREQUENCY(''),
        set.SET_RUPTURE_TIME(''),
        set.SET_DILATION(''),
        set.SET_EFFACEMENT(null),
        set.SET_PRESENTING_PART(''),
        set.SET_BLOODY_SHOW(null),
        set.SET_PRENATAL_CARE(null),
        set.SET_COMMENTS(''),
      ]
    : []),
];
