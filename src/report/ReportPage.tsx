import {createContext, type ReactNode, useContext} from 'react';
import {BackButton, Toolbar} from '../controls/Toolbar';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {ScrollToTopButton} from './ScrollToTopButton';

/** Set within a hub, whose header serves for its contents too: the element id of what scrolls. */
export const HubContent = createContext<{readonly contentId?: string} | null>(null);

export interface ReportPageProps {
  readonly id: string;
  readonly contentId?: string;
  readonly title: string;
  /** Where Back leads, or what it does; the chart when absent. */
  readonly back?: string | (() => void);
  readonly backTestId?: string;
  /** The end of the toolbar, such as a ToolbarButton that saves. */
  readonly end?: ReactNode;
  /** Stands under the toolbar, such as the segments of the page. */
  readonly under?: ReactNode;
  /** Stands at the foot of the page, whatever scrolls above it. */
  readonly foot?: ReactNode;
  /** All that it shows is a list, which scrolls by itself. */
  readonly isList?: boolean;
  /** Within a hub a content has no toolbar but for this: it took the place of another, to which Back leads. */
  readonly ownToolbar?: boolean;
  readonly children: ReactNode;
}
type HeaderProps = Pick<ReportPageProps, 'title' | 'back' | 'backTestId' | 'end' | 'under'>;
const ReportToolbar = ({title, back = TabRoutes.CHART_ROUTE, backTestId = 'Back', end}: HeaderProps) => {
  const go = useGo();
  return (
    <Toolbar
      title={title}
      start={<BackButton testId={backTestId} onClick={typeof back === 'string' ? () => go(back) : back} />}
      end={end}
    />
  );
};
export const ReportHeader = ({under, ...toolbar}: HeaderProps) => (
  <header>
    <PcrTitleHeader />
    <ReportToolbar {...toolbar} />
    {under}
  </header>
);

/** A page of the open report, and the same page as a content of a hub. */
export function ReportPage({id, contentId, foot, isList, ownToolbar, children, ...header}: ReportPageProps) {
  const hub = useContext(HubContent);
  const Content = hub ? 'div' : 'main';
  return (
    <div className="page" id={id}>
      {hub ? (
        <>
          {ownToolbar && <ReportToolbar {...header} />}
          {header.under}
        </>
      ) : (
        <ReportHeader {...header} />
      )}
      <Content className={isList ? 'lookup' : 'content'} id={hub?.contentId ?? contentId}>
        {children}
      </Content>
      {foot && <footer className="footer-bar">{foot}</footer>}
      <ScrollToTopButton />
    </div>
  );
}
