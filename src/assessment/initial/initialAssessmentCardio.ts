/*
 * Keeps the findings on circulation beside the pulses and ties them to the report. The slice holds
 * them in three groups, and the section names the actions that reset, fill and store them. Until a
 * report has stored findings, the temperature unit comes from the service's configuration. A
 * watcher follows the staffing level: if the slice holds lines or pacemaker data, it has the
 * report rewritten without what the new staffing can't account for.
 */
import {tripInformation} from '../../dispatch/tripInformation';
import type {PcrDocument} from '../../platform/pcrStore';
import {slice} from '../../platform/slice';
import {watcher} from '../../platform/store';
import {noOption, noOptions, type PicklistOption} from '../../reference/picklistOption';
import {changeFromOutside} from '../../report/engine/outside';
import {section} from '../../report/engine/section';
import type {State} from '../../state';

/**
 * The cast widens the type, so fields that start with this value may hold null as well as text.
 */
const typed = '' as string | null;

/**
 * What is empty in prPm has to stay falsy: the staffing watcher takes one truthy value there for a
 * documented pacemaker. A default like the 'F' of cvTempDegrees would count as data.
 */
const initial = {
  prNabc: {
    cvTemp: typed,
    cvTempDegrees: 'F',
    cvTempMethod: noOption,
    cvJvd: noOption,
    cvCapRefill: noOption,
    cvEdema: noOption,
    cvComments: '',
    cvArt: noOptions,
    cvSwan: noOption,
  },
  prCvAssess: noOptions,
  prPm: {type: noOption, rate: typed, ma: typed, pmMode: ''},
};

/** Circulation beside the pulses: pacemaker, lines, temperature. */
export const initialAssessmentCardio = slice('cardio', initial, e => ({
  ...e.inner('prNabc', d => ({
    ...d.joined('cvTemp', 'cvTempDegrees', 'cvTempMethod', 'cvJvd', 'cvCapRefill', 'cvEdema', 'cvComments', 'cvArt', 'cvSwan'),
    SAVE_INITIAL_ASSESSMENT_CARDIO_NABC: d.merge('prNabc'),
  })),
  ...e.joined('prCvAssess'),
  ...e.inner('prPm', d => ({SET_TYPE: d.named('pmType', 'type'), ...d.joined('pmMode')})),
  SAVE_INITIAL_ASSESSMENT_CARDIO: e.event(),
  SET_INITIAL_ASSESSMENT_CARDIO: e.replace('initialAssessmentCardio'),
  RESET_CARDIO_STATE: e.reset(),
}));
const set = initialAssessmentCardio.do;

/** Until something is documented, a temperature is in the service's unit. */
function inUsualUnit(cardio: typeof initial, {configurations}: State, isStored: boolean): typeof initial {
  // A stored unit stays as it was documented, even if the service is configured otherwise.
  if (isStored) return cardio;
  // With || an empty setting falls back to F, too; 'c' becomes 'C'.
  const cvTempDegrees = String(configurations.serviceConfig.DEFAULT_TEMP_MEASUREMENT || 'F').toUpperCase();
  return {...cardio, prNabc: {...cardio.prNabc, cvTempDegrees}};
}

export const CRITICAL_CARE = 4;
/** The report without what its crew can't have found: a pacemaker's settings need advanced, lines need critical care. */
function fittingStaff(report: PcrDocument, staffing: PicklistOption | null): PcrDocument {
  // A null staffing level fails both tests, as undefined is neither 1 nor CRITICAL_CARE, so
  // pacemaker and lines are both emptied. A level with isAls 1 and id 3 keeps prPm but loses cvArt
  // and cvSwan. A group that the report doesn't have isn't added.
  const {prPm, prNabc} = report;
  return {
    ...report,
    ...(prPm && staffing?.isAls !== 1 ? {prPm: [initial.prPm]} : {}),
    ...(prNabc && staffing?.id !== CRITICAL_CARE ? {prNabc: {...prNabc, cvArt: noOptions, cvSwan: null}} : {}),
  };
}

export const initialAssessmentCardioSection = section(initialAssessmentCardio)({
  name: 'saveInitialAssessmentCardio',
  place: [],
  nullTexts: true,
  // A list of one pacemaker.
  elsewhere: {prPm: ['prPm', {}]},
  reset: set.RESET_CARDIO_STATE,
  fill: set.SET_INITIAL_ASSESSMENT_CARDIO,
  savedBy: [set.SAVE_INITIAL_ASSESSMENT_CARDIO],
  shown: inUsualUnit,
  watchers: [
    watcher({
      name: 'resetPacemakerInvasiveMonitoring',
      on: [tripInformation.do.SET_STAFFING_LEVEL],
      // The slice decides whether there is anything to take out, but the change is made to the
      // report. cvArt is tested by its length because an empty list is truthy.
      run: async ({state, put}) => {
        const {tripInformation: trip, initialAssessmentCardio: cardio} = state();
        const {cvArt, cvSwan} = cardio.prNabc;
        // The section's own save would begin the assessment of a report that has none.
        if (cvArt.length || cvSwan || Object.values(cardio.prPm).some(Boolean))
          await changeFromOutside({state, put}, 'resetPacemakerInvasiveMonitoring', report => fittingStaff(report, trip.staffingLevel));
      },
    }),
  ],
});
