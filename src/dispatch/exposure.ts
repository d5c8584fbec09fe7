import {type Fold, type Form, fold, listsOf, type Part, rowsOf} from '../controls/rows/formField';
import {hasAnyValue} from '../platform/records';
import {type Action, slice} from '../platform/slice';
import {noOption, noOptions, type Options, type PicklistOption} from '../reference/picklistOption';
import {peopleOnCall} from '../report/crew';
import {section} from '../report/engine/section';
import type {State} from '../state';

type PersonId = PicklistOption['id'];

const noExposure = {
  crewId: 0 as PersonId,
  exposureEquipment: noOptions,
  suspectedExposure: noOption,
  exposureType: noOptions,
  exposedTo: noOption,
  __openAccordion: false,
};
type CrewExposure = typeof noExposure;

/** What somebody of the crew was exposed to, and what they wore. The single fields say what was changed last. */
const initial = {
  ...noExposure,
  exposure: null,
  exposureList: [] as readonly CrewExposure[],
  /** The people whom the page asks about. */
  crewList: noOptions,
};
type Exposure = typeof initial;

/** Other readers find the person in each item of a list, too. */
const tagged = (value: unknown, crewId: PersonId) => (Array.isArray(value) ? value.map(item => ({...item, crewId})) : value);
/** Files a change into the entry of its person. */
const filing =
  <F extends keyof CrewExposure>(field: F) =>
  (state: Exposure, change: Pick<CrewExposure, F | 'crewId'>): Exposure => {
    const {crewId} = change;
    const at = state.exposureList.findIndex(entry => entry.crewId === crewId);
    const entry = {...(state.exposureList[at] ?? noExposure), crewId, [field]: tagged(change[field], crewId)};
    return {...state, ...change, exposureList: at < 0 ? [...state.exposureList, entry] : state.exposureList.with(at, entry)};
  };

export const exposure = slice('exposure', initial, e => ({
  SET_EXPOSURE_EQUIPMENT: e.run(filing('exposureEquipment')),
  SET_SUSPECTED_EXPOSURE: e.run(filing('suspectedExposure')),
  SET_EXPOSURE_TYPE: e.run(filing('exposureType')),
  SET_EXPOSED_TO: e.run(filing('exposedTo')),
  SET_OPEN_ACCORDION: e.run(filing('__openAccordion')),
  SAVE_EXPOSURE: e.event(),
  SET_EXPOSURE_STATE: e.replace('exposureState'),
  RESET_STATE: e.reset(),
}));

const peopleOf = (state: State): Options => [...peopleOnCall(state), ...state.options.exposureOptions.exposureCrewOptions];
// A look into a card stores nothing: it would fix the people before the crew is complete.
const {SET_EXPOSURE_STATE, RESET_STATE, SET_OPEN_ACCORDION, ...saved} = exposure.do;
export const exposureSection = section(exposure)({
  name: 'saveExposure',
  place: 'exposure',
  reset: RESET_STATE,
  fill: SET_EXPOSURE_STATE,
  savedBy: Object.values(saved),
  // A report keeps the people with whom it was first stored.
  shown: (section, state, isStored) => (isStored ? section : {...section, crewList: peopleOf(state)}),
});

const isEmpty = ({exposureEquipment, suspectedExposure, exposureType, exposedTo}: CrewExposure) =>
  !hasAnyValue([exposureEquipment, suspectedExposure, exposureType, exposedTo]);
export const isNobodyExposed = ({exposure}: State): boolean => exposure.exposureList.every(isEmpty);
/** What the page does as it is left. */
export function closeCards(state: State): readonly Action[] {
  const {exposure: record} = state;
  if (isNobodyExposed(state)) return [SET_EXPOSURE_STATE({...record, exposureList: []})];
  if (!record.exposureList.some(({__openAccordion}) => __openAccordion)) return [];
  return [exposure.do.SET_EXPOSURE_LIST(record.exposureList.map(entry => ({...entry, __openAccordion: false})))];
}
export const clearExposures = ({exposure: {crewList}}: State) => [
  exposure.do.SET_EXPOSURE_STATE({...initial, crewList}),
  exposure.do.SAVE_EXPOSURE(),
];

export const exposureForm: Form<Exposure> = {initial, record: ({exposure}) => exposure};

const {multi, single} = rowsOf({initial: noExposure, setters: exposure.setters});
const {SET_EXPOSURE_EQUIPMENT, SET_SUSPECTED_EXPOSURE, SET_EXPOSURE_TYPE, SET_EXPOSED_TO} = exposure.do;
const from = listsOf('exposureOptions', {wide: 'phone-wide'});
const fields = [
  multi('exposureEquipment', 'Protective Equipment', {
    ...from('exposureEquipmentOptions'),
    change: (exposureEquipment, {crewId}) => [SET_EXPOSURE_EQUIPMENT({exposureEquipment, crewId})],
  }),
  single('suspectedExposure', 'Suspected Exposure/Injury', {
    ...from('suspectedExposureOptions'),
    change: (suspectedExposure, {crewId}) => [SET_SUSPECTED_EXPOSURE({suspectedExposure, crewId})],
  }),
  multi('exposureType', 'Type of Exposure', {
    ...from('exposureTypeOptions'),
    change: (exposureType, {crewId}) => [SET_EXPOSURE_TYPE({exposureType, crewId})],
  }),
  single('exposedTo', 'Exposed To (primary)', {
    ...from('exposedToOptions'),
    change: (exposedTo, {crewId}) => [SET_EXPOSED_TO({exposedTo, crewId})],
  }),
];

/** Whether somebody still belongs to the crew, or to those whom the service lists. */
const isKnown = ({procedure, options}: State, id: PersonId): boolean =>
  [...procedure.assessedByOptions, ...options.exposureOptions.exposureCrewOptions].some(person => person.id === id);

/** The card of a person; `gone` stands first in that of somebody who left the crew. */
export function personCard({id, name}: PicklistOption, gone: Part): Fold {
  const blank = {...noExposure, crewId: id};
  const entryOf = ({exposure}: State): CrewExposure | undefined => exposure.exposureList.find(({crewId}) => crewId === id);
  return fold<CrewExposure>({
    title: name ?? '',
    testId: `${id}-${name}`,
    form: {initial: noExposure, record: state => entryOf(state) ?? blank},
    rows: [{...gone, show: (state: State) => !isKnown(state, id)}, ...fields],
    filled: (state: State) => !isEmpty(entryOf(state) ?? blank),
    open: {
      is: state => entryOf(state)?.__openAccordion ?? null,
      set: __openAccordion => [SET_OPEN_ACCORDION({__openAccordion, crewId: id})],
    },
  });
}
