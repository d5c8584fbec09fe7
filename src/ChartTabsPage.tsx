import ClipboardList from 'lucide-react/icons/clipboard-list';
import Clock from 'lucide-react/icons/clock';
import CloudUpload from 'lucide-react/icons/cloud-upload';
import Paperclip from 'lucide-react/icons/paperclip';
import Zap from 'lucide-react/icons/zap';
import {useEffect, useLayoutEffect, useRef} from 'react';
import {Link, Redirect} from 'wouter';
import {Spinner} from './controls/Spinner';
import {type PageRow, pageAt, pages} from './pages';
import {PageBoundary} from './platform/frame/PageBoundary';
import {guard, leaveBy} from './platform/guards';
import {usePassed, usePath} from './platform/navigation';
import {AppRoutes, TabRoutes} from './platform/routes';
import type {App} from './platform/store';
import {useApp, useValue} from './platform/useApp';
import {ExpiredTimers} from './procedures/quickActions/QuickActionTimers';
import {closeChart} from './report/engine/pcrDocument';
import {seekField} from './signing/seekField';

const reportPages = pages.filter(({path}) => path.startsWith(`${AppRoutes.TABS_ROUTE}/`));
const tabs = [
  {label: 'Chart', path: TabRoutes.CHART_ROUTE, Icon: ClipboardList},
  {label: 'Times', path: TabRoutes.TIMES_TAB, Icon: Clock},
  {label: 'Quick Actions', path: TabRoutes.QUICK_ACTIONS_TAB, Icon: Zap},
  {label: 'Attach', path: TabRoutes.ATTACHMENT_TAB, Icon: Paperclip},
  {label: 'Upload', path: TabRoutes.SHARE_TAB, Icon: CloudUpload, testId: 'Share'},
];

const OUTSIDE: readonly string[] = [AppRoutes.HOME_ROUTE, AppRoutes.CREW_ROUTE, AppRoutes.INDEX_ROUTE];
/**
 * While something can't be stored, the browser's way back closes the report first, as Close does: who then stays is still in it. What the
 * page itself may lose is asked about before.
 */
const closeFirst = (app: App) =>
  guard((leave, path) =>
    OUTSIDE.includes(path) && app.state().home.notStored
      ? {isQuestion: true, tell: () => leaveBy(() => closeChart(app, leave))}
      : undefined,
  );

const tabOf = ({path, tab = tabs.find(tab => tab.path === path)?.path ?? TabRoutes.CHART_ROUTE}: PageRow) => tab;

/** The frame of the open report: the page of the current address above the tabs. */
export default function ChartTabsPage() {
  const app = useApp();
  useEffect(() => closeFirst(app), [app]);
  const path = usePath();
  // What is typed while no report is open would be lost.
  const chosen = useValue(({home}) => home.pcr !== null || home.upgradeStatus === 'FAILED');
  const uploaded = useValue(state => state.submitChart.success);
  const closed = useValue(state => state.home.upgradeStatus !== 'COMPLETE') || uploaded;
  const row = pageAt(reportPages, path);
  const busy = useValue(state => row?.busy?.(state) ?? false);
  const instead = useValue(state => row?.instead?.(state));
  const outlet = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new address starts at its top, also within the same page
  useLayoutEffect(() => void outlet.current?.querySelector('.content')?.scrollTo(0, 0), [path]);
  // Who comes from the list of errors finds the field.
  const {setter} = usePassed<{readonly setter: string}>();
  useEffect(() => (setter && outlet.current ? seekField(outlet.current, setter) : undefined), [setter]);

  if (path === TabRoutes.HOME_TAB || !chosen) return <Redirect to={AppRoutes.HOME_ROUTE} replace />;
  // Gone from the device: nothing more can be typed into it. The hub says so.
  if (uploaded && path !== TabRoutes.SHARE_TAB && path !== TabRoutes.CHART_ROUTE) return <Redirect to={TabRoutes.SHARE_TAB} replace />;
  if (instead) return <Redirect to={instead} replace />;
  return (
    <div className="page">
      <div className="outlet" ref={outlet} inert={busy}>
        <PageBoundary path={path}>{row && <row.page />}</PageBoundary>
        {busy && <Spinner testId="Loader" />}
      </div>
      <ExpiredTimers />
      <nav className="tab-bar" aria-label="Report">
        {tabs.map(({label, path: to, Icon, testId = label}) => {
          const selected = row && to === tabOf(row);
          const tab = {'data-testid': testId, 'aria-current': selected ? ('page' as const) : undefined};
          const face = (
            <>
              <Icon className="icon" />
              {label}
            </>
          );
          return closed ? (
            <a key={to} {...tab} aria-disabled="true">
              {face}
            </a>
          ) : (
            <Link key={to} {...tab} href={to}>
              {face}
            </Link>
          );
        })}
      </nav>
    </div>
  );
}
