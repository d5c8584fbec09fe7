/*
 * Lists the reports of the device's store as `state.home` has filtered them, and leads to a new or
 * an existing one. Rows are drawn in portions; a tap opens the chart, a swipe asks before
 * deleting. The status chips only put actions, and the list follows through the store. While the
 * shift can't be set up yet, the page sends the user back to the crew page, unless the import of
 * the client data has failed.
 */
import ChevronRight from 'lucide-react/icons/chevron-right';
import CircleCheck from 'lucide-react/icons/circle-check';
import FilePlusCorner from 'lucide-react/icons/file-plus-corner';
import FilterX from 'lucide-react/icons/funnel-x';
import {memo, useEffect, useState, useSyncExternalStore} from 'react';
import {Redirect} from 'wouter';
import {ListEnd} from '../controls/ListEnd';
import {Spinner} from '../controls/Spinner';
import {SwipeRow} from '../controls/SwipeRow';
import {BackButton, Toolbar, ToolbarButton} from '../controls/Toolbar';
import {stripSeconds} from '../platform/dateTime';
import {answers, showAlert} from '../platform/failures';
import {ScreenTitleHeader} from '../platform/frame/ScreenTitleHeader';
import {useGo, usePassed} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import type {PcrDocument} from '../platform/pcrStore';
import {textOf} from '../platform/records';
import {AppRoutes, TabRoutes} from '../platform/routes';
import type {App} from '../platform/store';
import {Toast} from '../platform/Toast';
import {useApp, useValue} from '../platform/useApp';
import {alertText, text} from '../resources/text';
import {shiftCanBeSetUp} from './crew';
import {FILTERS} from './engine/chartList';
import {home, showsFilters} from './engine/home';
import {createChart, openChart} from './engine/pcrDocument';
import {stepsOf, valueAt} from './engine/places';
import './home.css';
import {useChartClosed} from './useChartClosed';

/** From here on a report stands in one line, as the stylesheet has it. */
const wide = matchMedia('(min-width: 44.5em)');
/**
 * Subscribes for `useSyncExternalStore` and returns the way to unsubscribe. It stands outside the
 * components to keep its identity, as a new function on each render would make React subscribe
 * again each time.
 */
const onWidth = (listener: () => void) => {
  wide.addEventListener('change', listener);
  return () => wide.removeEventListener('change', listener);
};
/**
 * The snapshot is a plain boolean, so a component redraws when the width crosses the limit and not
 * with each pixel.
 */
const useWide = () => useSyncExternalStore(onWidth, () => wide.matches);

/**
 * Maps a status to the value that the stylesheet knows. A status not named here gives undefined,
 * and React then leaves the attribute out.
 */
const STATUS_LOOK: Readonly<Record<string, string>> = {Complete: 'complete', 'Needs Review': 'review'};

/**
 * DELETE_PCR is put from the handler given to `answers`, so the swipe alone removes nothing.
 */
const askToDelete = ({put}: App, pcrId: string) =>
  put(
    showAlert({
      ...alertText('home.deletePCR'),
      buttons: answers(() => put(home.do.DELETE_PCR({pcrId}))),
    }),
  );

/**
 * `memo` spares the rows drawn already when a further portion is added, as long as their report
 * objects stay the same.
 */
const ReportRow = memo(function ReportRow({report, withSeconds}: {readonly report: PcrDocument; readonly withSeconds: boolean}) {
  const app = useApp();
  const go = useGo();
  // Whatever a report holds there: a chart that can't be listed would take the others with it.
  const shown = (place: string) => textOf(valueAt(report, stepsOf(place)));
  // Used twice: in full as the name of the swipe row, and through `stripSeconds` for display.
  const time = shown('times.dispatchedTime');
  const status = shown('status');
  const open = () => {
    // Opens the chart before navigating, since the chart's page draws from the state of the open
    // report.
    openChart(app, report);
    go(TabRoutes.CHART_ROUTE);
  };
  return (
    <SwipeRow label={text('common.buttons.Delete')} name={time} onAction={() => askToDelete(app, report.pcrId)}>
      <button type="button" className="row report" onClick={open}>
        <span className="time">
          <b>{stripSeconds(time, withSeconds)}</b>
          <small>{shown('times.dispatchedDate')}</small>
        </span>
        <span className="place" {...phiMark(true)}>
          {shown('patient.pickupAddress.address')}
        </span>
        <span className="nature">{shown('patient.tripInformation.patientCategory.name')}</span>
        <b className="patient" {...phiMark(true)}>
          {`${shown('patient.patientDemographics.firstName')} ${shown('patient.patientDemographics.lastName')}`.trim()}
        </b>
        <span className="unit">{shown('patient.tripInformation.unit.name')}</span>
        <span className="status status-chip" data-status={STATUS_LOOK[status]}>
          {status}
        </span>
        <ChevronRight className="icon" />
      </button>
    </SwipeRow>
  );
});

/** Rows drawn at once; more follow as one scrolls. */
const PORTION = 30;

function ReportList() {
  const reports = useValue(state => state.home.filteredPCRDocs);
  // Tells an empty list from one that hasn't been read. With no rows, a failure is named first,
  // then a finished read says that no records were found, and otherwise the spinner stays.
  const read = useValue(state => state.home.listRead);
  const failed = useValue(state => state.home.listFailed);
  // Grows by one portion whenever the end of the list is seen. With 70 reports it goes 30, 60, 90,
  // and at 90 the end marker is gone because nothing is left to draw. The marker's key is this
  // number, so each portion mounts a fresh one that can report again.
  const [drawn, setDrawn] = useState(PORTION);
  const showSeconds = useValue(state => Boolean(state.configurations.serviceConfig.DISPLAY_SECONDS));
  // Hides the media query of the same name within this component; here it is a boolean. A wide
  // screen shows the seconds whatever the service has set.
  const wide = useWide();
  return (
    <>
      {wide && (
        <div className="row report list-head">
          <small>Time</small>
          <small>Pick-up Location</small>
          <small>Call Nature</small>
          <small>Patient Name</small>
          <small>Unit</small>
          <small>Status</small>
          <small>Swipe for Actions</small>
        </div>
      )}
      <ul className="list">
        {reports.slice(0, drawn).map(report => (
          <ReportRow key={report.pcrId} report={report} withSeconds={wide || showSeconds} />
        ))}
        {reports.length > drawn && <ListEnd key={drawn} onSeen={() => setDrawn(drawn + PORTION)} />}
      </ul>
      {reports.length === 0 && (
        <p className="empty">{failed ? text('chart.unreadable') : read ? text('common.NoRecordsFound') : <Spinner inline />}</p>
      )}
    </>
  );
}

/**
 * Draws a chip for each of FILTERS. A press puts the same action whether the chip is on or off, so
 * what it changes is up to the store.
 */
function StatusFilter() {
  const {put} = useApp();
  // `filter[flag]` goes into two attributes: `aria-pressed` keeps its false, while `data-pressed`
  // is dropped when off, so a style can go by its mere presence.
  const filter = useValue(state => state.home.filter);
  return (
    <div className="subbar">
      <span>Filter by Status</span>
      <div className="chips">
        {FILTERS.map(({status, flag, on}) => (
          <button
            key={flag}
            type="button"
            className="chip"
            aria-pressed={filter[flag]}
            data-pressed={filter[flag] || undefined}
            onClick={() => put(on())}
          >
            {status}
          </button>
        ))}
      </div>
      {filter.showClearFiltersButton && (
        <button type="button" className="icon-button" aria-label="Clear filters" onClick={() => put(home.do.CLEAR_FILTERS())}>
          <FilterX className="icon" />
        </button>
      )}
    </div>
  );
}

export default function HomePage() {
  const app = useApp();
  const go = useGo();
  // Passed along by the crew page's Next. Closing the toast replaces the route without it, so the
  // message doesn't return with this entry of the history.
  const {showToast} = usePassed<{readonly showToast: boolean}>();
  const serviceName = useValue(state => state.user.serviceName);
  const filterShown = useValue(showsFilters);
  // The browser's way back leads here while the service's lists are on their way: a chart begun now would have no crew.
  const isEarly = useValue(state => !state.clientData.clientDataImportError && !shiftCanBeSetUp(state));
  useChartClosed();
  useEffect(() => {
    // Creating or opening a chart leads there.
    void import('../ChartTabsPage');
    void import('./FullChartPage');
  }, []);
  const create = () => {
    // The chart is created first, so the chart route finds a report to show.
    createChart(app);
    go(TabRoutes.CHART_ROUTE);
  };
  // Stands below the hooks, which must all run on each render. `replace` keeps this page out of
  // the history; otherwise Back from the crew page would lead here and be redirected at once.
  if (isEarly) return <Redirect to={AppRoutes.CREW_ROUTE} replace />;
  return (
    <div className="page">
      <header>
        <ScreenTitleHeader title={serviceName} />
        <Toolbar
          title="Patient Charts"
          start={<BackButton onClick={() => go(AppRoutes.CREW_ROUTE)} />}
          end={<ToolbarButton icon={<FilePlusCorner className="icon" />} label="Create Chart" compact onClick={create} />}
        />
        {filterShown && <StatusFilter />}
      </header>
      <main className="content">
        <ReportList />
      </main>
      {showToast && (
        <Toast
          text={text('home.ShiftSetupComplete')}
          icon={<CircleCheck className="icon" data-status="complete" />}
          duration={2000}
          onClose={() => go(AppRoutes.HOME_ROUTE, {replace: true})}
        />
      )}
    </div>
  );
}
