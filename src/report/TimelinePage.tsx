import Check from 'lucide-react/icons/check';
import ChevronRight from 'lucide-react/icons/chevron-right';
import CirclePlus from 'lucide-react/icons/circle-plus';
import FilterX from 'lucide-react/icons/funnel-x';
import {memo, useEffect} from 'react';
import {PageHeader} from '../controls/PageHeader';
import {PcrTitleHeader} from '../controls/PcrTitleHeader';
import {SegmentButtons} from '../controls/SegmentButtons';
import {SwipeRow} from '../controls/SwipeRow';
import {ToolbarButton} from '../controls/Toolbar';
import {stripSeconds} from '../platform/dateTime';
import {showAlert} from '../platform/failures';
import {useGo, useLeave} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import {TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {kindOfItem} from './entryKinds';
import {PcrSummary} from './PcrSummary';
import {type TimelineItem, timeline} from './timeline';
import {addVitals} from './vitals';

const set = timeline.do;

const Moment = ({item, withSeconds}: ItemProps) => {
  const {key, labelHeader: time, subHeader: date, labelHeaderFlag: flag} = item;
  return (
    <span id={`${key}_col`}>
      {flag && (
        <span className="status-chip">
          <Check className="icon" />
          {flag}
        </span>
      )}
      {flag && !time && !date ? (
        <i>
          <small>Date & Time</small>
          <small>Unknown</small>
        </i>
      ) : (
        <>
          <b>{stripSeconds(time, withSeconds)}</b>
          <small>{date}</small>
        </>
      )}
    </span>
  );
};

const Details = ({item: {event, eventSubHeader, keyValues, paragraph}}: {readonly item: TimelineItem}) =>
  keyValues ? (
    <span className="readings">
      <b className="tablet-only">{event}</b>
      {keyValues.map(({key, value, hideOnMobile}) => (
        <span key={key} className={hideOnMobile && 'tablet-only'}>
          <small>{key}</small>
          <b>{value || '\u00a0'}</b>
        </span>
      ))}
      <small className="tablet-only" {...phiMark(true)}>
        {paragraph}
      </small>
    </span>
  ) : (
    <span>
      <b>{event}</b>
      <small className="two-lines" {...phiMark(true)}>
        {eventSubHeader ?? paragraph}
      </small>
    </span>
  );

interface ItemProps {
  readonly item: TimelineItem;
  readonly withSeconds: boolean;
}
const ItemRow = memo(function ItemRow({item, withSeconds}: ItemProps) {
  const {put} = useApp();
  const go = useGo();
  const open = () => {
    if (item.itemType !== 'Times' && !kindOfItem(item.rowActionType))
      return put(showAlert({header: '', subHeader: '', message: 'Not Implemented', buttons: [{text: 'Ok'}]}));
    put({type: item.rowActionType, payload: item} as ReturnType<typeof set.SET_TIMES_ITEM>);
    if (item.defaultHref) go(item.defaultHref);
  };
  return (
    <SwipeRow
      label="Delete"
      name={`${item.event} ${stripSeconds(item.labelHeader, withSeconds)}`.trim()}
      onAction={() => put(set.DELETE_TIMELINE_ITEM({payload: item}))}
    >
      <button type="button" className="row timeline-item" onClick={open}>
        <Moment item={item} withSeconds={withSeconds} />
        <Details item={item} />
        <ChevronRight className="icon" />
      </button>
    </SwipeRow>
  );
});

function ItemList() {
  const {state} = useApp();
  const items = useValue(({timeline}) => timeline.filteredItems ?? timeline.items);
  const withSeconds = useValue(({configurations}) => Boolean(configurations.serviceConfig.DISPLAY_SECONDS));
  useEffect(() => {
    // Back from an entry one finds the list where one left it.
    const last = state().timeline.selectedItem;
    if (last) document.getElementById(`${last.key}_col`)?.scrollIntoView({block: 'center'});
  }, [state]);
  if (!items.length) return <p className="empty">{text('common.NoRecordsFound')}</p>;
  return (
    <>
      <p className="section-title">{text('timeline.tapToView')}</p>
      <ul className="list">
        {items.map(item => (
          <ItemRow key={item.key} item={item} withSeconds={withSeconds} />
        ))}
      </ul>
    </>
  );
}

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

const SEGMENTS = [
  {value: 'Summary', name: text('timeline.Summary')},
  {value: 'Timeline', name: text('timeline.Timeline')},
] as const;

export default function TimelinePage() {
  const app = useApp();
  const go = useGo();
  const segment = useValue(({timeline}) => timeline.segment);
  const hasItems = useValue(({timeline}) => timeline.items.length > 0);
  const isList = segment === 'Timeline';
  useLeave(() => app.put(set.TIMELINE_SET_SEGMENT('Timeline')));
  return (
    <div className="page" id="TimelinePage">
      <header>
        <PcrTitleHeader />
        <PageHeader
          title="Activity Log"
          isBackButton
          prevLabel={text('common.buttons.Back')}
          prevOnClick={() => go(TabRoutes.CHART_ROUTE)}
        />
        <div className="subbar">
          <SegmentButtons
            label="View"
            segments={SEGMENTS}
            selected={SEGMENTS.find(({value}) => value === segment)?.name}
            onChange={({value}) => app.put(set.TIMELINE_SET_SEGMENT(value))}
          />
          {isList && (
            <>
              <ToolbarButton
                icon={<CirclePlus className="icon" />}
                label={text('timeline.addVitals')}
                testId="AddVitals"
                onClick={() => {
                  addVitals(app);
                  go(TabRoutes.VITALS_TAB);
                }}
              />
              <ToolbarButton
                icon={<CirclePlus className="icon" />}
                label={text('timeline.addAction')}
                testId="AddAction"
                onClick={() => go(TabRoutes.TIMELINE_ACTIONS_SEARCH)}
              />
            </>
          )}
        </div>
        {isList && hasItems && (
          <div className="subbar">
            <h2>{text('timeline.Events')}</h2>
            <FilterChips />
          </div>
        )}
      </header>
      <main className="content">{isList ? <ItemList /> : <PcrSummary />}</main>
    </div>
  );
}
