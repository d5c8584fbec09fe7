import ChevronRight from 'lucide-react/icons/chevron-right';
import TriangleAlert from 'lucide-react/icons/triangle-alert';
import {useState} from 'react';
import {Link} from 'wouter';
import {ScrollToTopButton} from '../controls/ScrollToTopButton';
import {Spinner} from '../controls/Spinner';
import {BackButton, Toolbar} from '../controls/Toolbar';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo, useOnline, usePassed} from '../platform/navigation';
import {getByPath} from '../platform/paths';
import {AppRoutes, TabRoutes} from '../platform/routes';
import type {Action} from '../platform/slice';
import {Toast} from '../platform/Toast';
import {useApp, useValue} from '../platform/useApp';
import {options} from '../reference/options';
import {type TextKey, text} from '../resources/text';
import type {State} from '../state';
import {home} from './engine/home';
import {closeChart} from './engine/pcrDocument';
import './fullChart.css';

interface Entry {
  readonly title: TextKey;
  readonly subtitle: TextKey;
  readonly route: string;
  readonly shown?: (state: State) => boolean;
  readonly online?: boolean;
  /** Dispatched when it is tapped, before its page opens. */
  readonly before?: readonly (Action | (Action & Readonly<Record<string, unknown>>))[];
}
const CAD_MODULE = 28;
const FACTORS = ['showFactors', 'showDispatchFactors', 'showTurnAroundFactors', 'showResponseSceneTransportFactors'];

const TOP: readonly Entry[] = [
  {
    title: 'fullChart.details.Timeline',
    subtitle: 'fullChart.details.VitalSignsAndInterventions',
    route: TabRoutes.TIMELINE_TAB,
  },
  {
    title: 'fullChart.details.CadImport',
    subtitle: 'fullChart.details.DispatchPatientAndReceivingInfo',
    route: TabRoutes.CAD_IMPORT,
    shown: ({options}) => options.configurationOptions.serviceModules.some(({module_id}) => module_id === CAD_MODULE),
    online: true,
    before: [options.do.RESET_CAD_RECORDS()],
  },
];
const DISPATCH: readonly Entry[] = [
  {
    title: 'fullChart.dispatch.TripInformation',
    subtitle: 'fullChart.dispatch.PriorityNatureAndDisposition',
    route: TabRoutes.TRIP_INFORMATION,
  },
  {
    title: 'fullChart.dispatch.PickupAddress',
    subtitle: 'fullChart.dispatch.LocationAndDetailsOfPatientScene',
    route: TabRoutes.PICKUP_ADDRESS,
    before: [home.do.SET_ADDRESS_TYPE(1)],
  },
  {
    title: 'fullChart.dispatch.SceneDescription',
    subtitle: 'fullChart.dispatch.DetailsOfSceneAndOtherRespondingAgencies',
    route: TabRoutes.SCENE_DESCRIPTION,
  },
  {
    title: 'fullChart.dispatch.DestinationAddress',
    subtitle: 'fullChart.dispatch.LocationAndDetailsOfReceivingFacility',
    route: TabRoutes.DESTINATION_ADDRESS,
    before: [home.do.SET_ADDRESS_TYPE(2)],
  },
  {
    title: 'fullChart.dispatch.FactorsAffectingCare',
    subtitle: 'fullChart.dispatch.DispatchResponseAndOtherFactors',
    route: TabRoutes.FACTORS_AFFECTING_CARE,
    shown: state => FACTORS.some(flag => getByPath(state, ['factorsAffectingCareState', flag])),
  },
  {
    title: 'fullChart.dispatch.Exposure',
    subtitle: 'fullChart.dispatch.ExposureDetailsProtectiveEquipment',
    route: TabRoutes.EXPOSURE,
    shown: ({configurations}) => configurations.serviceConfig.PR_EXPOSURE === 1,
  },
];
const PATIENT: readonly Entry[] = [
  {
    title: 'fullChart.patient.PatientInformation',
    subtitle: 'fullChart.patient.AddressAllergiesCurrentMedsAndRelativeInfo',
    route: TabRoutes.PATIENT_INFO_ROUTE,
    before: [{type: 'patientMedications/SHOW_SINGLE_SELECT_LOOKUP', showSingleSelectLookup: false}],
  },
  {
    title: 'fullChart.patient.Billing',
    subtitle: 'fullChart.patient.InsuranceCMSAndOtherPaymentDetails',
    route: TabRoutes.BILLING,
    shown: state => !getByPath(state, 'patientInformation.hidePatientAndBilling'),
    before: [{type: 'Billing/SET_SELECTED_OPTION', selectedOption: 'Billing/InsuranceInformation'}],
  },
  {
    title: 'fullChart.patient.CCHPI',
    subtitle: 'fullChart.patient.ComplaintsHistoryAndOtherDetails',
    route: TabRoutes.CC_HPI,
    before: [{type: 'ccHpi/SET_ACCORDION_OPEN', __openAccordion: false}],
  },
  {
    title: 'fullChart.patient.initialAssessment.InitialAssessment',
    subtitle: 'fullChart.patient.initialAssessment.InitialAssessmentDetails',
    route: TabRoutes.INITIAL_ASSESSMENT,
    before: [{type: 'InitialAssessment/SET_SELECTED_OPTION', selectedOption: 'InitialAssessment/NEURO'}],
  },
  {
    title: 'fullChart.patient.additionalAssessments.AdditionalAssessments',
    subtitle: 'fullChart.patient.additionalAssessments.AdditionalAssessmentsSubHeader',
    route: TabRoutes.ADDITIONAL_ASSESSMENTS,
  },
  {
    title: 'fullChart.patient.Narrative',
    subtitle: 'fullChart.patient.TreatmentAssessmentAndCOCDetails',
    route: TabRoutes.PATIENT_NARRATIVE,
    shown: ({configurations}) => configurations.serviceConfig.PR_PG_NARRATIVE === 1,
  },
];

function EntryRow({title, subtitle, route, shown, online, before = []}: Entry) {
  const {put} = useApp();
  const isOnline = useOnline();
  const isShown = useValue(state => shown?.(state) ?? true);
  if (!isShown || (online && !isOnline)) return null;
  const prepare = () => {
    for (const action of before) put(action);
  };
  return (
    <li>
      <Link className="row" href={route} data-testid={title.split('.').at(-1)} onClick={prepare}>
        <span>
          <b>{text(title)}</b>
          <small>{text(subtitle)}</small>
        </span>
        <ChevronRight className="icon tablet-only" />
      </Link>
    </li>
  );
}
const Menu = ({title, entries}: {readonly title: TextKey; readonly entries: readonly Entry[]}) => (
  <section>
    <h2 className="section-title">{text(title)}</h2>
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
  const [toastOpen, setToastOpen] = useState(true);
  const {news} = usePassed<{readonly news: string}>();
  const close = () => closeChart(app, () => go(AppRoutes.HOME_ROUTE));
  return (
    <div className="page">
      <header>
        <PcrTitleHeader />
        <Toolbar title={text('fullChart.PatientCareReport')} start={<BackButton label={text('common.buttons.Close')} onClick={close} />} />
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
            <Menu title="fullChart.Dispatch" entries={DISPATCH} />
            <Menu title="fullChart.Patient" entries={PATIENT} />
          </div>
        )}
      </main>
      <ScrollToTopButton />
    </div>
  );
}
