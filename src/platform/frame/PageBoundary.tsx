import {Component, type ReactNode} from 'react';
import {text} from '../../resources/text';
import {Logger} from '../logger';
import {useGo} from '../navigation';
import {AppRoutes, TabRoutes} from '../routes';

interface Props {
  /** The address of the page within. */
  readonly path: string;
  readonly children: ReactNode;
}
interface Shown {
  readonly path: string;
  readonly failed: boolean;
}

const CHART = {address: TabRoutes.CHART_ROUTE, name: 'Chart'};
const CHARTS = {address: AppRoutes.HOME_ROUTE, name: 'Patient Charts'};
const SHIFT = {address: AppRoutes.CREW_ROUTE, name: 'Shift Startup'};
/** Leads to where the crew can go on, never to the page that failed. */
function WayOn({path}: Pick<Props, 'path'>) {
  const go = useGo();
  const fromReport = path === CHART.address ? CHARTS : CHART;
  const fromOthers = path === CHARTS.address ? SHIFT : CHARTS;
  const {address, name} = path.startsWith(`${AppRoutes.TABS_ROUTE}/`) ? fromReport : fromOthers;
  return (
    <button type="button" className="button primary" onClick={() => go(address)}>
      {name}
    </button>
  );
}

/** A page that can't be drawn, for whatever the service or a chart holds, leaves the others in reach. */
export class PageBoundary extends Component<Props, Shown> {
  override state: Shown = {path: this.props.path, failed: false};
  static getDerivedStateFromError = () => ({failed: true});
  /** Another address is another page. */
  static getDerivedStateFromProps = ({path}: Props, shown: Shown) => (path === shown.path ? null : {path, failed: false});
  override componentDidCatch(error: unknown) {
    Logger.errorObj(`Showing the page ${this.props.path}`, error);
  }
  override render() {
    if (!this.state.failed) return this.props.children;
    return (
      <main className="page empty">
        <p role="alert">{text('common.pageFailed')}</p>
        <WayOn path={this.props.path} />
      </main>
    );
  }
}
