import {filterKeys, isEqualIgnoringKeyOrder} from '../platform/records';
import {type Action, batch, slice} from '../platform/slice';
import {noOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';

/** Anterior and posterior. */
type BodySide = 'A' | 'P';
export type Degree = 0 | 1 | 2 | 3;
type Group = 'head' | 'arms' | 'trunk' | 'legs';

/** How much of the body's surface one side of a region has, in percent. The patient's age plays no part. */
export const RULE_OF_NINES_PERCENTAGES: Readonly<Record<number, number>> = {
  2: 4.5,
  5: 9,
  8: 9,
  9: 9,
  37: 4.5,
  38: 4.5,
  65: 9,
  66: 9,
  83: 1,
};
/** A side of a region as burns are documented for it. */
export interface BurnRegion {
  /** Its colour in the state, and its outline in the figure. */
  readonly key: string;
  readonly locationId: number;
  readonly name: string;
  readonly type: BodySide;
  readonly group: Group;
}
const region = (key: string, type: BodySide, locationId: number, name: string, group: Group): BurnRegion => ({
  key,
  type,
  locationId,
  name,
  group,
});
export const BURN_REGIONS: readonly BurnRegion[] = [
  region('AdultFHead', 'A', 2, 'Head', 'head'),
  region('AdultFChestLung', 'A', 5, 'Chest/Lung', 'trunk'),
  region('AdultFPelvis', 'A', 8, 'Pelvis/Gu', 'trunk'),
  region('AdultFArmL', 'A', 37, 'Left Arm', 'arms'),
  region('AdultFArmR', 'A', 38, 'Right Arm', 'arms'),
  region('AdultFLegL', 'A', 65, 'Left Leg', 'legs'),
  region('AdultFLegR', 'A', 66, 'Right Leg', 'legs'),
  region('AdultFGenitalia', 'A', 83, 'Genitalia', 'trunk'),
  region('AdultBHead', 'P', 2, 'Head', 'head'),
  region('AdultBPelvis', 'P', 8, 'Pelvis/Gu', 'trunk'),
  region('AdultBBack', 'P', 9, 'Back/Spine', 'trunk'),
  region('AdultBArmL', 'P', 37, 'Left Arm', 'arms'),
  region('AdultBArmR', 'P', 38, 'Right Arm', 'arms'),
  region('AdultBLegL', 'P', 65, 'Left Leg', 'legs'),
  region('AdultBLegR', 'P', 66, 'Right Leg', 'legs'),
];
export const BURNS_BODY_VIEWS = [
  {id: 1, name: 'Front'},
  {id: 2, name: 'Back'},
] as const;
export const regionsInView = ({id}: {readonly id: number}) => BURN_REGIONS.filter(({type}) => type === (id === 1 ? 'A' : 'P'));

/** A region and a degree that a share can be entered for. */
interface RegionButton {
  readonly burnType: Degree;
  readonly locationId: number;
  readonly locationName: string;
  readonly label: string;
  readonly unitLabel: string;
  readonly type: BodySide;
}
interface BurnEntry extends RegionButton {
  readonly burnPercentage: string;
}
type Entries = readonly BurnEntry[];

const DEGREES = ['', '1st Degree', '2nd Degree', '3rd Degree'];
export const regionButton = ({locationId, name, type}: BurnRegion, burnType: Degree): RegionButton => ({
  burnType,
  locationId,
  locationName: name,
  label: DEGREES[burnType] ?? '',
  unitLabel: '%',
  type,
});

const sum = (entries: Entries) => entries.reduce((sum, {burnPercentage}) => sum + Number(burnPercentage), 0);
const groupOf = (entry: BurnEntry) =>
  BURN_REGIONS.find(({locationId, type}) => locationId === entry.locationId && type === entry.type)?.group;
/** What follows from the entries. A burn of the first degree counts in its region, but not for the score. */
export function burnTotals(entries: Entries) {
  const of = (group: Group, side: BodySide) => sum(entries.filter(entry => entry.type === side && groupOf(entry) === group));
  const [firstDegree, secondDegree, thirdDegree] = ([1, 2, 3] as const).map(degree =>
    sum(entries.filter(({burnType}) => burnType === degree)),
  ) as [number, number, number];
  return {
    headAnterior: of('head', 'A'),
    headPosterior: of('head', 'P'),
    armsAnterior: of('arms', 'A'),
    armsPosterior: of('arms', 'P'),
    trunkAnterior: of('trunk', 'A'),
    trunkPosterior: of('trunk', 'P'),
    legsAnterior: of('legs', 'A'),
    legsPosterior: of('legs', 'P'),
    firstDegree,
    secondDegree,
    thirdDegree,
    tbsaScore: secondDegree + thirdDegree,
  };
}

export const RULE_OF_NINES = 0;
export const TBSA = 1;
const noEntries: Entries = [];

/** Burns are documented once for the report, by one of two methods. */
export const burns = slice(
  'Burns',
  {
    isTBSA: TBSA as typeof RULE_OF_NINES | typeof TBSA,
    burnsExamData: noEntries,
    bodyView: BURNS_BODY_VIEWS[0] as {readonly id: number; readonly name: string},
    ...burnTotals(noEntries),
    additionalBurnInformation: {
      burnType: noOption,
      singedNasalHair: 0 as 0 | 1,
      carbonInMouth: 0 as 0 | 1,
      poorVentilation: 0 as 0 | 1,
      coLevel: '',
    },
    burnsColorData: Object.fromEntries(BURN_REGIONS.map(({key}) => [key, 0])) as Readonly<Record<string, Degree>>,
    /** The box whose share is being set, and where its slider stands. */
    __currentSelectedObj: null as RegionButton | null,
    __range: 0 as number | string,
  },
  e => ({
    ...e.inner('additionalBurnInformation'),
    SET_SELECTED_BURN_TYPE: e.set('isTBSA'),
    SET_BURNS_EXAM: e.set('burnsExamData'),
    SET_TOTAL_BURNS_CALCULATIONS: e.merge('totalBurnsCalculations'),
    SET_COLOR_STATE: e.set('burnsColorData'),
    SET_CURRENT_SELECTED_OBJ: e.set('__currentSelectedObj'),
    SET_RANGE: e.set('__range'),
    SAVE_BURNS: e.event(),
    SET_BURNS: e.replace('burns'),
    RESET_BURNS: e.reset(),
    /** For a change of method: what else is known of the burns stays. */
    RESET_BURNS_TBSA: e.reset(({additionalBurnInformation}) => ({additionalBurnInformation})),
  }),
);
export type Burns = typeof burns.initial;
const set = burns.do;

const withoutMethod = (record: Burns) => filterKeys(record, ['isTBSA']);
export const burnsSection = section(burns)({
  name: 'saveBurns',
  place: 'additionalAssessment.burns',
  reset: set.RESET_BURNS,
  fill: set.SET_BURNS,
  savedBy: [set.SAVE_BURNS, set.RESET_BURNS_TBSA],
  isEmpty: record => isEqualIgnoringKeyOrder(withoutMethod(record), withoutMethod(burns.initial)),
});
/** Whether burns are documented: the side that is looked at alone is no burn. */
export const holdsBurns = ({burnsExamData, additionalBurnInformation}: Burns): boolean =>
  burnsExamData.length > 0 || !isEqualIgnoringKeyOrder(additionalBurnInformation, burns.initial.additionalBurnInformation);

/** Burns begin anew by the other method. */
export const changedMethod = (method: Burns['isTBSA']) => [set.RESET_BURNS_TBSA(), set.SET_SELECTED_BURN_TYPE(method)];
export const clearedBurns = (method: Burns['isTBSA']) => [set.RESET_BURNS(), set.SET_SELECTED_BURN_TYPE(method), set.SAVE_BURNS()];

/** An entry settles the method: the burns may have been deleted, and their method with them, since its page was opened. */
const withEntries = (method: Burns['isTBSA'], entries: Entries): readonly Action[] => [
  set.SET_SELECTED_BURN_TYPE(method),
  set.SET_BURNS_EXAM(entries),
  set.SET_TOTAL_BURNS_CALCULATIONS(burnTotals(entries)),
];
/** By the rule of nines a side of a region is burned as a whole, by one degree; 0 takes the burn away. */
export function setRuleOfNinesDegree({burnsExamData, burnsColorData}: Burns, region: BurnRegion, degree: Degree): Action {
  const {key, locationId, type} = region;
  const burn = {...regionButton(region, degree), burnPercentage: String(RULE_OF_NINES_PERCENTAGES[locationId] ?? 0)};
  const place = burnsExamData.findIndex(entry => entry.locationId === locationId && entry.type === type);
  const entries = place < 0 ? [...burnsExamData, burn] : burnsExamData.with(place, burn);
  return batch([
    ...withEntries(
      RULE_OF_NINES,
      entries.filter(({burnType}) => burnType > 0),
    ),
    set.SET_COLOR_STATE({...burnsColorData, [key]: degree}),
    set.SAVE_BURNS(),
  ]);
}
export const isOf = (button: RegionButton) => (entry: RegionButton) =>
  entry.type === button.type && entry.locationId === button.locationId && entry.burnType === button.burnType;
/** Sets the share of a region that a degree takes; 0 takes the entry away. */
export function setTbsaDegreePercentage({burnsExamData}: Burns, button: RegionButton, value: number): Action {
  const burn = {...button, burnPercentage: String(value)};
  const isThis = isOf(button);
  const changed = value ? burnsExamData.map(entry => (isThis(entry) ? burn : entry)) : burnsExamData.filter(entry => !isThis(entry));
  const entries = burnsExamData.some(isThis) ? changed : [...burnsExamData, burn];
  return batch([set.SET_RANGE(value), ...withEntries(TBSA, entries), set.SAVE_BURNS()]);
}
/** What the other degrees leave of a region's share. */
export function shareLeft({burnsExamData}: Burns, button: RegionButton): number {
  const isThis = isOf(button);
  const others = burnsExamData.filter(entry => entry.type === button.type && entry.locationId === button.locationId && !isThis(entry));
  return (RULE_OF_NINES_PERCENTAGES[button.locationId] ?? 0) - sum(others);
}
