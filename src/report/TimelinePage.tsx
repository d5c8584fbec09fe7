/*
 * Shows the activity log of the open report: a summary, or a timeline whose events can be opened,
 * deleted, filtered or reordered. Segment, edit mode, filters and selected item all live in the
 * timeline state; the buttons here put actions, and the views follow from what the state then
 * holds. A press on an event puts the action the item itself names and then goes to the item's
 * page. On leaving, segment and edit mode are set back.
 */
import ChevronRight from 'lucide-react/icons/chevron-right';
import CirclePlus from 'lucide-react/icons/circle-plus';
import FilterX from 'lucide-react/icons/funnel-x';
import MonitorDown from 'lucide-react/icons/monitor-down';
import {memo, useEffect} from 'react';
import {SegmentButtons} from '../controls/choices/SegmentButtons';
import {SwipeRow} from '../controls/SwipeRow';
import {BackButton, Toolbar, ToolbarButton} from '../controls/Toolbar';
import {beginMonitorImport, offersMonitorImport} from '../devices/ekgImport';
import {showAlert} from '../platform/failures';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo, useLeave, useOnline} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {kindOfItem} from '../reference/entryKinds';
import {text} from '../resources/text';
import {type TimelineItem, timeline} from './engine/timeline';
import {ItemCells} from './ItemCells';
import {PcrSummary} from './PcrSummary';
import {ReorderList} from './ReorderList';
import {addVitals} from './vitals';

const set = timeline.do;

/**
 * Memoised, so that a change to the list needn't draw the rows whose item stayed the same object.
 */
const ItemRow = memo(function ItemRow({item}: {readonly item: TimelineItem}) {
  const {put} = useApp();
  const go = useGo();
  const open = () => {
    // Apart from times, an item must have an action type that belongs to a known kind of entry.
    // Otherwise the user is told so, and nothing is selected or opened.
    if (item.itemType !== 'Times' && !kindOfItem(item.rowActionType)) return put(showAlert({message: text('timeline.notImplemented')}));
    // The item names its own action type, known only at run time; the cast lends it the shape of
    // one creator's action. It is put before going, so that the state holds the item when the next
    // page renders.
    put({type: item.rowActionType, payload: item} as ReturnType<typeof set.SET_TIMES_ITEM>);
    // An item without an address still has its action put, but the page stays.
    if (item.defaultHref) go(item.defaultHref);
  };
  return (
    <SwipeRow
      label={text('common.buttons.Delete')}
      name={`${item.event} ${item.labelHeader}`.trim()}
      onAction={() => put(set.DELETE_TIMELINE_ITEM({payload: item}))}
    >
      <button type="button" className="row timeline-item" onClick={open}>
        <ItemCells item={item} />
        <ChevronRight className="icon" />
      </button>
    </SwipeRow>
  );
});

function ItemList() {
  const {state} = useApp();
  // Only an unset filter result falls back to all items. An empty one is kept and leads to the
  // text for no records.
  const items = useValue(({timeline}) => timeline.filteredItems ?? timeline.items);
  // The selected item is read through state() and not subscribed to, so selecting another one
  // doesn't scroll the list by itself.
  useEffect(() => {
    // Back from an entry one finds the list where one left it.
    const last = state().timeline.selectedItem;
    // The id is the one ItemCells puts on the time cell. If the row is gone or filtered out, no
    // element is found and the list stays where it is.
    if (last) document.getElementById(`${last.key}_col`)?.scrollIntoView({block: 'center'});
  }, [state]);
  if (!items.length) return <p className="empty">{text('common.NoRecordsFound')}</p>;
  return (
    <>
      <p className="section-title">Tap each icon to view the source</p>
      <ul className="list" {...phiMark(true)}>
        {items.map(item => (
          <ItemRow key={item.key} item={item} />
        ))}
      </ul>
    </>
  );
}

/**
 * Each chip carries the type of the action that its press puts, without a payload. Whether it is
 * pressed comes back from the state, so nothing is kept here.
 */
function FilterChips() {
  const {put} = useApp();
  const chips = useValue(({timeline}) => timeline.filterChips);
  const isFiltered = useValue(({timeline}) => timeline.showClearFiltersButton);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset brings a frame of its own
    <div className="chips scroll" role="group" aria-label="Filter">
      {isFiltered && (
        <button type="button" className="icon-button" aria-label="Clear filters" onClick={() => put(set.CLEAR_FILTERS())}>
          <FilterX className="icon" />
        </button>
      )}
      {chips.map(({itemType, filterAction, isSelected}) => (
        <button
          key={itemType}
          type="button"
          className="chip"
          aria-pressed={isSelected}
          data-pressed={isSelected || undefined}
          onClick={() => put({type: filterAction})}
        >
          {itemType}
        </button>
      ))}
    </div>
  );
}

/**
 * The names are labels and stored values at once: the chosen one goes into timeline.segment and is
 * compared with 'Timeline' below.
 */
const SEGMENTS = [{name: 'Summary'}, {name: 'Timeline'}] as const;

/**
 * Filtering and editing keep out of each other's way: the chips are hidden while editing, and the
 * edit button while a filter is on. So one can't start reordering here among events of which some
 * are hidden.
 */
export default function TimelinePage() {
  const app = useApp();
  const go = useGo();
  const segment = useValue(({timeline}) => timeline.segment);
  // Counts all items, not the filtered ones: a filter that matches nothing leaves the bar in
  // place, and with it the button that clears the filter.
  const hasItems = useValue(({timeline}) => timeline.items.length > 0);
  const isList = segment === 'Timeline';
  const isEditMode = useValue(({timeline}) => timeline.isEditMode);
  const isFiltered = useValue(({timeline}) => timeline.showClearFiltersButton);
  const online = useOnline();
  // With an import on offer there are three buttons in the bar, so the other two get shorter
  // labels; their `name` stays the same.
  const hasMonitors = useValue(state => offersMonitorImport(state, online));
  // Both in one batch, so that the next visit begins with the timeline outside edit mode.
  useLeave(() => app.put(batch([set.TIMELINE_SET_SEGMENT('Timeline'), set.SET_IS_EDIT_MODE(false)])));
  return (
    <div className="page" id="TimelinePage">
      <header>
        <PcrTitleHeader />
        <Toolbar title="Activity Log" start={<BackButton onClick={() => go(TabRoutes.CHART_ROUTE)} />} />
        <div className="subbar">
          <SegmentButtons
            label="View"
            segments={SEGMENTS}
            selected={segment}
            onChange={({name}) => app.put(set.TIMELINE_SET_SEGMENT(name))}
          />
          {isList && (
            <>
              <ToolbarButton
                icon={<CirclePlus className="icon" />}
                label={hasMonitors ? 'Vitals' : 'Add Vitals'}
                name="Add Vitals"
                testId="AddVitals"
                onClick={() => {
                  // Called before going, so that what it does to the state is done when the vitals
                  // page renders.
                  addVitals(app);
                  go(TabRoutes.VITALS_TAB);
                }}
              />
              <ToolbarButton
                icon={<CirclePlus className="icon" />}
                label={hasMonitors ? 'Action' : 'Add Action'}
                name="Add Action"
                testId="AddAction"
                onClick={() => go(TabRoutes.TIMELINE_ACTIONS_SEARCH)}
              />
              {hasMonitors && (
                <ToolbarButton
                  icon={<MonitorDown className="icon" />}
                  label="ECG Import"
                  testId="EkgImport"
                  onClick={() => beginMonitorImport(go)}
                />
              )}
            </>
          )}
        </div>
        {isList && hasItems && (
          <div className="subbar">
            <h2>Events</h2>
            {!isEditMode && <FilterChips />}
            {!isFiltered && (
              <button
                type="button"
                className={`button primary ${isEditMode ? 'green' : ''}`}
                onClick={() => app.put(set.SET_IS_EDIT_MODE(!isEditMode))}
              >
                {text(isEditMode ? 'common.buttons.Done' : 'common.buttons.Edit')}
              </button>
            )}
          </div>
        )}
      </header>
      <main className="content">{isList ? isEditMode ? <ReorderList /> : <ItemList /> : <PcrSummary />}</main>
    </div>
  );
}
