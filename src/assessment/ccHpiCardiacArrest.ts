/*
 * Holds the cardiac arrest record, its section and its card. Each time sits beside a flag that
 * says it is unknown, and the card shows the two as one date row. As long as nothing is stored,
 * the section replaces the starting flags with what the service has configured. Changes by the
 * crew go through the slice's setters, which are also the actions that the section counts for
 * saving.
 */
import {fold, rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption, noOptions} from '../reference/picklistOption';
import {section} from '../report/engine/section';
import type {State} from '../state';
import {cardIf} from './asked';
import {from} from './ccHpi';

/** Null: nobody knows. */
const time = '' as string | null;
/**
 * Typed as 0 or 1, since the flags are numbers and not booleans. The cast keeps the type from
 * narrowing to 1, which would rule out clearing a flag.
 */
const unknown = 1 as 0 | 1;

/** What happened before and while the heart stood still. */
export const ccHpiCardiacArrest = slice(
  'ccHpi',
  {
    arrestPresent: noOption,
    __openAccordion: false,
    dtWitnessed: time,
    unkWitnessed: unknown,
    whoWitnessed: noOptions,
    etiology: noOption,
    therapeuticHypothermia: noOption,
    initialRhythm: noOption,
    dtCpr: time,
    unkCpr: unknown,
    cprPriorEmsArrival: noOption,
    firstCpr: noOption,
    cprBy: noOptions,
    cprType: noOptions,
    resuscitation: noOptions,
    aedUse: noOption,
    firstAedBy: noOption,
    aedBy: noOptions,
    dtDefib: time,
    unkDefib: unknown,
    defibType: noOption,
    defibBy: noOption,
    dtAls: time,
    unkAls: unknown,
    dtDisc: time,
    unkDisc: unknown,
    discReason: noOption,
    dtCirculation: time,
    unkCirculation: unknown,
    returnCirculation: noOptions,
    dtVent: time,
    unkVent: unknown,
    destRhythm: noOptions,
    arrestResult: noOption,
  },
  e => ({
    ...e.joined('dtWitnessed', 'dtCpr', 'dtDefib', 'dtAls', 'dtDisc', 'dtCirculation', 'dtVent', 'cprBy', 'cprType'),
    SET_ACCORDION_OPEN: e.set('__openAccordion'),
    // Rules of services name it so.
    SET_UNK_CIRCUALATION: e.set('unkCirculation'),
    SAVE_CARDIAC_ARREST: e.event(),
    SET_CARDIAC_ARREST_STATE: e.merge('ccHpicardiacArrest'),
    RESET_CARDIAC_ARREST_STATE: e.reset(),
  }),
);

type CardiacArrest = typeof ccHpiCardiacArrest.initial;
/** Until something is documented, the service says whether the times count as unknown. */
function setDefaultUnknown(arrest: CardiacArrest, {configurations}: State, isStored: boolean): CardiacArrest {
  // A stored record passes unchanged, so a change of the setting can't overwrite flags that were
  // already documented.
  if (isStored) return arrest;
  // Only a setting of exactly 1 marks the times as unknown; another value, or none, gives 0. This
  // hides the constant of the same name above, which serves the initial state.
  const unknown = configurations.datapointsConfig.DP_CARDIACARREST_TIMES_UNKNOWN === 1 ? 1 : 0;
  const times = {unkAls: unknown, unkCpr: unknown, unkDefib: unknown, unkDisc: unknown} as const;
  // All seven flags are set here. A new time with an unknown flag has to be added as well, or it
  // keeps the 1 of the initial state whatever the service says. The spread makes a new record and
  // leaves the given one as it is.
  return {...arrest, ...times, unkCirculation: unknown, unkVent: unknown, unkWitnessed: unknown};
}

// A look at the card begins no record.
const {SET_ACCORDION_OPEN, SET_CARDIAC_ARREST_STATE, RESET_CARDIAC_ARREST_STATE, ...saved} = ccHpiCardiacArrest.do;
/**
 * Opening the card is left out of savedBy along with fill and reset, while the remaining actions
 * count. The shown function supplies the flags that the service wants before there is a stored
 * record.
 */
export const ccHpiCardiacArrestSection = section(ccHpiCardiacArrest)({
  name: 'saveCardiacArrest',
  place: 'ccHpiCardiacArrest',
  nullTexts: true,
  reset: RESET_CARDIAC_ARREST_STATE,
  fill: SET_CARDIAC_ARREST_STATE,
  savedBy: Object.values(saved),
  shown: setDefaultUnknown,
});

const {single, multi, date} = rowsOf(ccHpiCardiacArrest);
/**
 * Keeps only the fields that have a picklist named after them, so etiology qualifies through
 * "etiologyOptions". A field without such a list is a type error in one().
 */
type Listed = {[F in keyof CardiacArrest]: `${F}Options` extends keyof State['options']['ccHpiOptions'] ? F : never}[keyof CardiacArrest];
/**
 * Derives both the test id and the picklist from the field: one('aedUse') gives the test id
 * "aedUse" and the list "aedUseOptions". Renaming a field therefore changes what screen tests look
 * for.
 */
const one = <F extends Listed>(field: F) => ({testId: field, ...from(`${field}Options`)});
const when = {withTime: true, wide: 'wide'} as const;

/**
 * Whether the card is open is kept in the slice and not in the component, so it is set by an
 * action like a field. The card appears when DP_CARDIACARREST is 1 or when something in it is
 * filled. Each date row names its own unknown flag, and the pairing must match: dtCpr goes with
 * unkCpr, dtAls with unkAls.
 */
export const cardiacArrestCard = cardIf(
  ({configurations}) => configurations.datapointsConfig.DP_CARDIACARREST === 1,
  fold({
    title: 'Cardiac Arrest',
    testId: 'CardiacArrest',
    id: 'cardiacArrest',
    open: {is: ({ccHpiCardiacArrest}) => ccHpiCardiacArrest.__openAccordion, set: open => [SET_ACCORDION_OPEN(open)]},
    form: {initial: ccHpiCardiacArrest.initial, record: ({ccHpiCardiacArrest}) => ccHpiCardiacArrest},
    rows: [
      single('arrestPresent', 'Arrest Present during THIS call', {...one('arrestPresent'), wide: 'wide'}),
      date('dtWitnessed', 'Witnesses/Est. time of arrest', {...when, testId: 'dtWitnessed', unknown: {field: 'unkWitnessed'}}),
      multi('whoWitnessed', 'Who Witnessed', from('whoWitnessedOptions')),
      single('etiology', 'Cardiac Etiology', one('etiology')),
      single('therapeuticHypothermia', 'Therapeutic Hypothermia', one('therapeuticHypothermia')),
      single('initialRhythm', 'Initial Rhythm', one('initialRhythm')),
      single('cprPriorEmsArrival', 'CPR Provided Prior to EMS Arrival', one('cprPriorEmsArrival')),
      single('firstCpr', 'First CPR By', one('firstCpr')),
      date('dtCpr', 'CPR Started', {...when, testId: 'dtCpr', unknown: {field: 'unkCpr'}}),
      multi('cprBy', 'CPR By', from('cprByOptions')),
      multi('cprType', 'CPR Type', from('cprTypeOptions')),
      multi('resuscitation', 'Resuscitation', {...from('resuscitationOptions'), wide: 'wide'}),
      single('aedUse', 'AED Use', one('aedUse')),
      single('firstAedBy', 'First AED By', one('firstAedBy')),
      multi('aedBy', 'AED By', {...from('aedByOptions'), wide: 'wide'}),
      date('dtDefib', 'First Defib', {...when, testId: 'dtDefib', unknown: {field: 'unkDefib'}}),
      single('defibType', 'Defib Type', one('defibType')),
      single('defibBy', 'Defib By', one('defibBy')),
      date('dtAls', 'ALS Initiated', {...when, testId: 'dtAls', unknown: {field: 'unkAls'}}),
      date('dtDisc', 'CPR Discontinued', {...when, testId: 'dtDisc', unknown: {field: 'unkDisc'}}),
      single('discReason', 'Reason Terminated', {...one('discReason'), wide: 'wide'}),
      date('dtCirculation', 'Circulation Returned', {...when, testId: 'dtCirculation', unknown: {field: 'unkCirculation'}}),
      multi('returnCirculation', 'Return of Circulation', {...one('returnCirculation'), wide: 'wide'}),
      date('dtVent', 'Ventilation Returned', {...when, testId: 'dtVent', unknown: {field: 'unkVent'}}),
      multi('destRhythm', 'Dest. Rhythm', one('destRhythm')),
      single('arrestResult', 'Result of Arrest Event', one('arrestResult')),
    ],
  }),
);
