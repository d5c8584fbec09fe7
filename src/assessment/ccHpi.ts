import {slice} from '../platform/slice';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {usualOption} from '../reference/usualOption';
import {section} from '../report/engine/section';

const option = null as PicklistOption | null;
const none: Options = [];

interface OtherComplaintEntry {
  readonly key: string;
  readonly otherComplaint: string;
  readonly ocDuration: string;
  readonly ocDurationUnit: PicklistOption | null;
}

/** The complaints and what led to them. */
export const situation = slice(
  'ccHpi',
  {
    segment: 'CCH',
    complaint: '',
    patientActivity: none,
    possibleInjury: option,
    ccDuration: '',
    ccDurationUnit: option,
    secondaryComplaint: '',
    scDuration: '',
    scDurationUnit: option,
    otherComplaints: [] as readonly OtherComplaintEntry[],
    alsAssessmentRationale: '',
    alsAssessment: option,
  },
  e => ({
    SET_REASON_FOR_ENCOUNTER: e.set('possibleInjury'),
    SET_SITUATION_STATE: e.merge('situation'),
    RESET_SITUATION_STATE: e.reset(),
  }),
);

/** Drugs and alcohol. */
export const history = slice('ccHpi', {drugalc: option, drugalcIndicators: none}, e => ({
  SET_DRUGS_AND_ALCOHOL: e.set('drugalc'),
  SET_HISTORY_STATE: e.merge('history'),
  RESET_HISTORY_STATE: e.reset(),
}));

export const situationSection = section(situation)({
  name: 'saveSituation',
  place: 'situation',
  reset: situation.do.RESET_SITUATION_STATE,
  fill: situation.do.SET_SITUATION_STATE,
  fromCreation: true,
  usual: state => [
    situation.do.SET_REASON_FOR_ENCOUNTER(usualOption(state, state.options.ccHpiOptions.reasonForEncounterOptions, 'ENCOUNTER_DEFAULT')),
  ],
});
export const historySection = section(history)({
  name: 'saveHistory',
  place: 'history',
  reset: history.do.RESET_HISTORY_STATE,
  fill: history.do.SET_HISTORY_STATE,
  fromCreation: true,
  usual: state => [
    history.do.SET_DRUGS_AND_ALCOHOL(usualOption(state, state.options.ccHpiOptions.drugsAndAlcoholOptions, 'DRUGALC_DEFAULT')),
  ],
});
