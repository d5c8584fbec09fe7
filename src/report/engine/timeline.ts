import {slice} from '../../platform/slice';
import {ENTRY_KINDS, type Entry, type EntryKind, type TimelineItemType} from '../../reference/entryKinds';
import {instantText} from './instant';

export interface TimelineKeyValue {
  readonly key: string;
  readonly value: string;
  readonly columnSize: string;
  readonly hideOnMobile?: string;
}
/** One line of the report's log: what was documented, when, and how it is opened again. */
export interface TimelineItem {
  /** The documented entry's key; a call time has the type of its point's action. */
  readonly key: string;
  readonly itemType: TimelineItemType;
  readonly event: string;
  readonly labelHeader: string;
  readonly subHeader: string;
  readonly date: string;
  readonly labelHeaderFlag?: string;
  readonly eventSubHeader?: string;
  readonly paragraph?: string;
  readonly keyValues?: readonly TimelineKeyValue[];
  readonly grid?: boolean;
  /** Stored with notes alone; nothing here reads it. */
  readonly avatarPosition?: 'start';
  readonly rowActionType: string;
  readonly defaultHref?: string;
  /** 1: from the monitor; -1: from there, but no longer linked to its procedure. */
  readonly isEkgImport?: number | null;
  readonly clientEventId?: string;
  readonly vsAction?: string;
}
type Items = readonly TimelineItem[];

export const ptaFlag = (pta: boolean) => (pta ? 'PTA' : '');
/** The item of an entry, with what its kind adds: a description, or the columns of a vitals row. */
export const itemOf = (kind: EntryKind, entry: Entry, adds: Partial<TimelineItem>): TimelineItem => ({
  key: entry.key,
  itemType: kind.itemType ?? 'Procedures',
  event: kind.event,
  labelHeader: entry.time,
  subHeader: entry.date,
  date: instantText(entry.date, entry.time),
  labelHeaderFlag: ptaFlag(entry.pta),
  grid: true,
  rowActionType: `timeline/${kind.opener}`,
  defaultHref: kind.route,
  ...(entry.isEkgImport ? {isEkgImport: entry.isEkgImport} : {}),
  ...adds,
});

/** A list with the entry in its place, or at the end when its key is new. */
export const upsert = <T extends {readonly key: string}>(list: readonly T[] | undefined, entry: T): readonly T[] => {
  const place = list?.findIndex(({key}) => key === entry.key) ?? -1;
  return place < 0 ? [...(list ?? []), entry] : (list ?? []).with(place, entry);
};

const instant = ({date}: TimelineItem) => Date.parse(date) || 0;
/** The order in which reports hold their items. */
export const byTime = (items: Items): Items => [...items].sort((a, b) => instant(a) - instant(b));

/**
 * The order in which items are shown: by time. What came from the monitor with a vitals row follows that row,
 * whatever its own time; when the row is gone it stands at its own.
 */
export function sortTimelineItems(items: Items): Items {
  const sorted = byTime(items);
  const follower = ({itemType, clientEventId, vsAction, isEkgImport}: TimelineItem) =>
    isEkgImport && itemType === 'Vitals' && vsAction ? sorted.find(({key}) => key === clientEventId) : undefined;
  const followers = new Set(sorted.map(follower));
  return sorted.flatMap(item => (followers.has(item) ? [] : [item, follower(item) ?? []].flat()));
}

const FILTERS = {
  Procedures: 'timeline/FILTER_PROCEDURES',
  Medications: 'timeline/FILTER_MEDICATIONS',
  Times: 'timeline/FILTER_TIMES',
  Assessments: 'timeline/FILTER_ASSESSMENTS',
  Vitals: 'timeline/FILTER_VITALS',
  ECG: 'timeline/FILTER_ECG',
} as const satisfies Record<TimelineItemType, string>;
interface TimelineFilterChip {
  readonly itemType: TimelineItemType;
  readonly filterAction: string;
  readonly isSelected: boolean;
}
interface TimelineAction {
  readonly id: number;
  readonly name: string;
  /** The route of the kind's page. */
  readonly action: string;
}
const kinds: readonly EntryKind[] = ENTRY_KINDS;
const TIMELINE_ACTIONS: readonly TimelineAction[] = kinds
  .flatMap(({chooser, route}) => (chooser ? [{id: chooser[0], name: chooser[1], action: route}] : []))
  .sort((a, b) => a.id - b.id);
const ALS_ONLY_ACTIONS = ['Drain', 'Titrate', 'Labs', 'Ventilator'];
/** The kinds that a crew can add. Some need advanced staffing; offered again, they stand at the end. */
export function actionsFor(actions: readonly TimelineAction[], advanced: boolean): readonly TimelineAction[] {
  if (!advanced) return actions.filter(({name}) => !ALS_ONLY_ACTIONS.includes(name));
  const missing = ALS_ONLY_ACTIONS.filter(name => !actions.some(action => action.name === name));
  return [...actions, ...missing.flatMap(name => TIMELINE_ACTIONS.filter(action => action.name === name))];
}

const initial = {
  segment: 'Timeline' as 'Timeline' | 'Summary',
  showClearFiltersButton: false,
  items: [] as Items,
  /** What the list shows, in its order. */
  filteredItems: undefined as Items | undefined,
  actionsList: TIMELINE_ACTIONS,
  /** The item last tapped, deleted or moved. */
  selectedItem: null as TimelineItem | null,
  filterChips: [] as readonly TimelineFilterChip[],
  /** The entry of the tapped item is on its way into its slice. */
  procedureLoader: false,
  isEditMode: false,
  /** The items moved since edit mode began. */
  editedKeys: [] as readonly string[],
};
type Timeline = typeof initial;
interface Tapped {
  readonly payload: TimelineItem;
}

/** The chips and the shown items follow from the items and from what is chosen. */
const filtered = (timeline: Timeline, filterChips: readonly TimelineFilterChip[]): Timeline => {
  const chosen = filterChips.filter(chip => chip.isSelected).map(chip => chip.itemType);
  const ordered = sortTimelineItems(timeline.items);
  return {
    ...timeline,
    filterChips,
    showClearFiltersButton: chosen.length > 0,
    filteredItems: chosen.length ? ordered.filter(item => chosen.includes(item.itemType)) : ordered,
  };
};
const withItems = (timeline: Timeline, items: Items): Timeline => {
  const wasSelected = (type: string) => timeline.filterChips.some(chip => chip.itemType === type && chip.isSelected);
  const types = [...new Set(items.map(item => item.itemType))].filter(type => type in FILTERS);
  const chips = types.map(itemType => ({itemType, filterAction: FILTERS[itemType], isSelected: wasSelected(itemType)}));
  return filtered({...timeline, items}, chips);
};
const toggle = (timeline: Timeline, {type}: {readonly type?: string}): Timeline =>
  filtered(
    timeline,
    timeline.filterChips.map(chip => (chip.filterAction === type ? {...chip, isSelected: !chip.isSelected} : chip)),
  );

export const timeline = slice('timeline', initial, e => {
  const tapped = e.run<Tapped>((state, {payload}) => ({...state, selectedItem: payload}));
  const opening = e.run<Tapped>((state, {payload}) => ({...state, selectedItem: payload, procedureLoader: true}));
  const openers = Object.fromEntries(kinds.map(({opener}) => [opener, opening]));
  const filters = Object.fromEntries(Object.values(FILTERS).map(type => [type, e.run(toggle)]));
  return {
    ...(openers as Record<(typeof ENTRY_KINDS)[number]['opener'], typeof opening>),
    ...(filters as Record<(typeof FILTERS)[TimelineItemType], ReturnType<typeof e.run<object>>>),
    SET_TIMES_ITEM: tapped,
    /** `linkedToo`: the crew knows that the procedure of the same monitor event goes with the vitals. */
    DELETE_TIMELINE_ITEM: e.run((state, {payload}: Tapped & {readonly linkedToo?: boolean}) => ({...state, selectedItem: payload})),
    SET_EDITED_ITEM: tapped,
    CLEAR_FILTERS: e.run(state =>
      filtered(
        state,
        state.filterChips.map(chip => ({...chip, isSelected: false})),
      ),
    ),
    TIMELINE_SET_SEGMENT: e.set('segment'),
    SET_ACTIVITY_LOG: e.run((state, {items}: {readonly items: Items}) => withItems(state, items)),
    ADD_TO_ACTIVITY_LOG: e.run((state, {item}: {readonly item: TimelineItem}) => ({...state, items: [...state.items, item]})),
    SET_IS_EDIT_MODE: e.set('isEditMode', {editedKeys: []}),
    RESET_TIMELINE_STATE: e.reset(),
    'procedure/SYNC_PTA_WITH_PARENT_VITALS': e.event<{readonly ptaToSync: boolean; readonly key: string}>(),
  };
});
