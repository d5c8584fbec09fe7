import ChevronRight from 'lucide-react/icons/chevron-right';
import {type ComponentType, type ReactNode, useMemo} from 'react';
import {Link} from 'wouter';
import {SegmentButtons} from '../controls/choices/SegmentButtons';
import {useGo} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import {TabRoutes} from '../platform/routes';
import {type Action, batch, type Creator} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {useDeviceLayout} from '../platform/useDeviceLayout';
import type {State} from '../state';
import {HubContent, ReportHeader, type ReportPageProps} from './ReportPage';

interface Content {
  /** The value of the state that shows it. */
  readonly option: string;
  /** A page like any other of the report (ReportPage, SectionPage): here without title bar and toolbar. */
  readonly Content: ComponentType;
}
/** An entry of the menu. */
export interface HubEntry extends Content {
  readonly title: string;
  readonly detail?: string;
  /** What the section holds already, one name each. */
  readonly lines?: (state: State) => readonly string[];
  readonly icon?: ReactNode;
  readonly testId: string;
  /** The page that it opens on phones. Where entries have none, phones show them as segments above the content. */
  readonly route?: string;
  /** Its name on a segment, where the title is too long. */
  readonly segment?: string;
  readonly show?: (state: State) => boolean;
  /** Phones have another way there. */
  readonly tabletOnly?: boolean;
  /** Dispatched with each press, on phones too. */
  readonly before?: readonly Action[];
}
/** A content without an entry of its own. */
export interface FurtherContent extends Content {
  /** The option whose entry is highlighted. */
  readonly under: string;
}
interface HubPageProps extends Pick<ReportPageProps, 'id' | 'contentId' | 'title' | 'backTestId' | 'end'> {
  /** Outside the component, so that they stay the same. */
  readonly entries: readonly HubEntry[];
  readonly further?: readonly FurtherContent[];
  readonly selected: (state: State) => string;
  readonly select: Creator<[option: string]>;
  /** Selected by Back, for the next visit. */
  readonly start: (state: State) => string;
  /** Heads the menu on phones. */
  readonly heading?: string;
  /** Stands between heading and menu on phones. */
  readonly children?: ReactNode;
}

/** Beside its content an entry is chosen, elsewhere it leads to its page. */
function MenuRow({entry, current, press}: {readonly entry: HubEntry; readonly current?: boolean; readonly press: () => void}) {
  const lines = useValue(state => entry.lines?.(state).filter(Boolean).join(', '));
  const row = {className: 'row', 'data-testid': entry.testId, onClick: press};
  const face = (
    <>
      {entry.icon}
      <span>
        <b>{entry.title}</b>
        {entry.detail && <small>{entry.detail}</small>}
        {lines && (
          <small {...phiMark(true)}>
            <b>{lines}</b>
          </small>
        )}
      </span>
    </>
  );
  if (current === undefined && entry.route)
    return (
      <Link {...row} href={entry.route}>
        {face}
        <ChevronRight className="icon" />
      </Link>
    );
  return (
    <button type="button" {...row} aria-current={current || undefined}>
      {face}
    </button>
  );
}

/** A menu and what is chosen in it: beside each other on tablets. Phones open the page of an entry, or have segments above the content. */
export function HubPage({
  id,
  contentId,
  title,
  backTestId,
  end,
  entries,
  further = [],
  selected,
  select,
  start,
  heading,
  children,
}: HubPageProps) {
  const {put, state} = useApp();
  const go = useGo();
  const {isTablet} = useDeviceLayout();
  const option = useValue(selected);
  const shown = useValue(state => entries.flatMap(({show, option}) => (show && !show(state) ? [] : [option])).join(' '));
  const hub = useMemo(() => ({contentId}), [contentId]);

  const offered = entries.filter(entry => shown.split(' ').includes(entry.option) && (isTablet || !entry.tabletOnly));
  const other = further.find(content => content.option === option);
  const chosen = offered.find(entry => entry.option === (other?.under ?? option)) ?? offered[0];
  const showing = other ?? chosen;
  const hasPages = entries.some(({route}) => route);

  const press = (entry: HubEntry) => put(batch([...(entry.before ?? []), ...(isTablet || !hasPages ? [select(entry.option)] : [])]));
  const back = () => {
    put(select(start(state())));
    go(TabRoutes.CHART_ROUTE);
  };
  const segments = offered.map(entry => ({name: entry.segment ?? entry.title, testId: entry.testId, entry}));
  const segmentBar = (
    <div className="subbar">
      <SegmentButtons
        label={title}
        segments={segments}
        selected={segments.find(({entry}) => entry === chosen)?.name}
        onChange={({entry}) => press(entry)}
      />
    </div>
  );
  return (
    <div className="page" id={id}>
      <ReportHeader title={title} back={back} backTestId={backTestId} end={end} under={!isTablet && !hasPages && segmentBar} />
      <div className="hub">
        {(isTablet || hasPages) && (
          <nav className="menu" aria-label={title}>
            {!isTablet && heading && <h2 className="section-title">{heading}</h2>}
            {!isTablet && children}
            {offered.length > 0 && (
              <ul className="list">
                {offered.map(entry => (
                  <li key={entry.option}>
                    <MenuRow entry={entry} current={isTablet ? entry === chosen : undefined} press={() => press(entry)} />
                  </li>
                ))}
              </ul>
            )}
          </nav>
        )}
        {(isTablet || !hasPages) && showing && (
          <main key={showing.option}>
            <HubContent value={hub}>
              <showing.Content />
            </HubContent>
          </main>
        )}
      </div>
    </div>
  );
}
