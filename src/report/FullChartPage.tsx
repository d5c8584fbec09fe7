/*
 * Draws the menu of the open report from three constant lists. Each entry decides by the state and
 * the connection whether its row appears, and may put an action before its page opens. The menu
 * needs the upgrade status COMPLETE; a running or failed upgrade shows a spinner or a message
 * instead, and with another status the content stays empty. Close hands the way home to
 * `closeChart` as a callback instead of navigating itself.
 */
import ChevronRight from 'lucide-react/icons/chevron-right';
import TriangleAlert from 'lucide-react/icons/triangle-alert';
import {useState} from 'react';
import {Link} from 'wouter';
import {ccHpiCardiacArrest} from '../assessment/ccHpiCardiacArrest';
import {initialAssessment, NEURO} from '../assessment/initial/initialAssessment';
import {Spinner} from '../controls/Spinner';
import {BackButton, Toolbar} from '../controls/Toolbar';
import {billing} from '../patient/billing/billing';
import {patientMedications} from '../patient/patientMedications';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo, useOnline, usePassed} from '../platform/navigation';
import {AppRoutes, TabRoutes} from '../platform/routes';
import type {Action} from '../platform/slice';
import {Toast} from '../platform/Toast';
import {useApp, useValue} from '../platform/useApp';
import {hasModule} from '../reference/serviceModules';
import {text} from '../resources/text';
import type {State} from '../state';
import {home} from './engine/home';
import {closeChart} from './engine/pcrDocument';
import {ScrollToTopButton} from './ScrollToTopButton';
import './fullChart.css';

/**
 * Describes one row of the menu. The lists are built once at module load, so whatever depends on
 * the report belongs in `shown`, which gets the current state.
 */
interface Entry {
  readonly title: string;
  /** The letters of its title, where nothing else is said. */
  readonly testId?: string;
  readonly subtitle: string;
  /**
   * Also the React key, so it must be unique within its list.
   */
  readonly route: string;
  /**
   * Absent means that the row is there in each report.
   */
  readonly shown?: (state: State) => boolean;
  /**
   * When set, the row disappears without a connection; it isn't merely disabled.
   */
  readonly online?: boolean;
  /** Dispatched when it is tapped, before its page opens. */
  readonly before?: Action;
}

/**
 * These rows stand above the headed menus, each in a list of its own.
 */
const TOP: readonly Entry[] = [
  {
    title: 'Timeline',
    subtitle: 'Vital signs and interventions',
    route: TabRoutes.TIMELINE_TAB,
  },
  {
    title: 'CAD Import',
    testId: 'CadImport',
    subtitle: 'Dispatch, patient, and receiving info',
    route: TabRoutes.CAD_IMPORT,
    // Works together with `online`: the row needs the dispatch module and a connection.
    shown: state => hasModule(state, 'dispatch'),
    online: true,
  },
];
/**
 * Pickup and destination differ in the address type put before their pages open, 1 for pickup and
 * 2 for destination. Without that action a page would find the type left by the last visit.
 */
const DISPATCH: readonly Entry[] = [
  {
    title: 'Trip Information',
    subtitle: 'Priority, dispatched as, and disposition',
    route: TabRoutes.TRIP_INFORMATION,
  },
  {
    title: 'Pickup Address',
    subtitle: 'Location and details of patient scene',
    route: TabRoutes.PICKUP_ADDRESS,
    before: home.do.SET_ADDRESS_TYPE(1),
  },
  {
    title: 'Scene Description',
    subtitle: 'Details of scene, and responding agencies',
    route: TabRoutes.SCENE_DESCRIPTION,
  },
  {
    title: 'Destination Address',
    subtitle: 'Location and details of receiving facility',
    route: TabRoutes.DESTINATION_ADDRESS,
    before: home.do.SET_ADDRESS_TYPE(2),
  },
  {
    title: 'Factors Affecting Care',
    subtitle: 'Dispatch, response, and other factors',
    route: TabRoutes.FACTORS_AFFECTING_CARE,
    // One of the four flags is enough, since the page gathers several groups of factors.
    shown: ({factorsAffectingCareState: {showFactors, showDispatchFactors, showTurnAroundFactors, showResponseSceneTransportFactors}}) =>
      showFactors || showDispatchFactors || showTurnAroundFactors || showResponseSceneTransportFactors,
  },
  {
    title: 'Exposure',
    subtitle: 'Exposure details, protective equipment',
    route: TabRoutes.EXPOSURE,
    // Compared strictly with the number 1, so a missing setting hides the row, and so would `true`
    // or '1'.
    shown: ({configurations}) => configurations.serviceConfig.PR_EXPOSURE === 1,
  },
];
/**
 * Several entries put an action that sets what their page starts with. Initial Assessment begins
 * at NEURO and Billing at its slice's initial option, whatever was selected on the last visit.
 */
const PATIENT: readonly Entry[] = [
  {
    title: 'Patient Information',
    subtitle: 'Address, allergies, current meds and relative info',
    route: TabRoutes.PATIENT_INFO_ROUTE,
    before: patientMedications.do.SHOW_SINGLE_SELECT_LOOKUP(false),
  },
  {
    title: 'Billing',
    subtitle: 'Insurance, CMS and other payment details',
    route: TabRoutes.BILLING,
    // The flag is phrased the other way round: the row is there until `hidePatientAndBilling` is
    // truthy.
    shown: ({patientInformation}) => !patientInformation.hidePatientAndBilling,
    before: billing.do.SET_SELECTED_OPTION(billing.initial.selectedOption),
  },
  {
    title: 'CC, HPI',
    subtitle: 'Complaints, history, and other details',
    route: TabRoutes.CC_HPI,
    before: ccHpiCardiacArrest.do.SET_ACCORDION_OPEN(false),
  },
  {
    title: 'Initial Assessment',
    subtitle: 'Neuro, airway, respiratory and cardio',
    route: TabRoutes.INITIAL_ASSESSMENT,
    before: initialAssessment.do.SET_SELECTED_OPTION(NEURO),
  },
  {
    title: 'Additional Assessments',
    subtitle: 'Skin conditions, trauma, burns, heart...',
    route: TabRoutes.ADDITIONAL_ASSESSMENTS,
  },
  {
    title: 'Narrative',
    subtitle: 'Treatment assessment and COC details',
    route: TabRoutes.PATIENT_NARRATIVE,
    // Needs exactly the number 1, as Exposure does.
    shown: ({configurations}) => configurations.serviceConfig.PR_PG_NARRATIVE === 1,
  },
];

/**
 * Without a `testId` the title is stripped of all but letters, digits and underscores: 'CC, HPI'
 * gives 'CCHPI'. 'CAD Import' would give 'CADImport', which is why that entry brings its own. The
 * default reads `title`, so `title` must be destructured first.
 */
function EntryRow({title, testId = title.replaceAll(/\W/g, ''), subtitle, route, shown, online, before}: Entry) {
  const {put} = useApp();
  const isOnline = useOnline();
  // `??` replaces only a missing answer. With `||` a `false` from `shown` would turn into true and
  // no row could be hidden.
  const isShown = useValue(state => shown?.(state) ?? true);
  // Comes after the hooks, so a row can vanish and return with the connection without changing
  // their order.
  if (!isShown || (online && !isOnline)) return null;
  return (
    <li>
      <Link className="row" href={route} data-testid={testId} onClick={() => before && put(before)}>
        <span>
          <b>{title}</b>
          <small>{subtitle}</small>
        </span>
        <ChevronRight className="icon tablet-only" />
      </Link>
    </li>
  );
}
/**
 * The heading is drawn even if no row is left. Both lists given to it hold entries without a
 * condition, so neither menu ends up empty.
 */
const Menu = ({title, entries}: {readonly title: string; readonly entries: readonly Entry[]}) => (
  <section>
    <h2 className="section-title">{title}</h2>
    <ul className="list">
      {entries.map(entry => (
        <EntryRow key={entry.route} {...entry} />
      ))}
    </ul>
  </section>
);

/** What can be documented in the open report. */
export default function FullChartPage() {
  const app = useApp();
  const go = useGo();
  const status = useValue(state => state.home.upgradeStatus);
  const uploaded = useValue(state => state.submitChart.success);
  // Remembers only that the toast was closed on this visit. `uploaded` stays as it is in the
  // store, so the toast is back when the page is mounted anew.
  const [toastOpen, setToastOpen] = useState(true);
  // Comes with the navigation. Closing its toast replaces the route without passing it on, so the
  // same news isn't told again.
  const {news} = usePassed<{readonly news: string}>();
  // `closeChart` gets the navigation as a callback and so decides when the page is left.
  const close = () => closeChart(app, () => go(AppRoutes.HOME_ROUTE));
  return (
    <div className="page">
      <header>
        <PcrTitleHeader />
        <Toolbar title="Patient Care Report" start={<BackButton label={text('common.buttons.Close')} onClick={close} />} />
      </header>
      {uploaded && toastOpen && (
        <Toast
          tone="warning"
          text={text('fullChart.chartSuccessfullySubmitted')}
          icon={<TriangleAlert className="icon" />}
          onClose={() => setToastOpen(false)}
        />
      )}
      {news && <Toast text={news} duration={2000} onClose={() => go(TabRoutes.CHART_ROUTE, {replace: true})} />}
      <main className="content">
        {status === 'IN_PROGRESS' && <Spinner />}
        {status === 'FAILED' && <h2 className="empty">{text('fullChart.failedUpgradePCRMsg')}</h2>}
        {status === 'COMPLETE' && (
          <div className="chart-menu">
            {TOP.map(entry => (
              <ul key={entry.route} className="list">
                <EntryRow {...entry} />
              </ul>
            ))}
            <Menu title="DISPATCH" entries={DISPATCH} />
            <Menu title="PATIENT" entries={PATIENT} />
          </div>
        )}
      </main>
      <ScrollToTopButton />
    </div>
  );
}
