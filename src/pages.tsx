/*
 * Maps each address of the application to the page that serves it and to the conditions for
 * showing it. Most pages are wrapped in `lazyPage` with an import of their own, and the rows for
 * procedures are made from the list of kinds. `pageAt` takes the first row whose path equals the
 * address or is followed by a slash in it, so a row for a longer address must stand before one for
 * its beginning. The caller chooses which rows are searched, and gets undefined when none fits.
 */
import type {ComponentType} from 'react';
import {Redirect} from 'wouter';
import {isPatientComing, searchFirst} from './patient/panels';
import {lazyPage} from './platform/frame/lazyPage';
import {usePassed} from './platform/navigation';
import {AppRoutes, TabRoutes} from './platform/routes';
import {procedures} from './procedures/kinds';
import {type EntryType, kindOf} from './reference/entryKinds';
import type {State} from './state';

/**
 * Only `path` and `page` are required. `busy` and `instead` are functions, so a row holds the rule
 * and its answer follows the state at the time of asking. The rows in `aboutPatient` leave both
 * out: they get them when they are spread into `pages`, so a new patient page belongs in that list
 * to be held back like the others. For `tab`, absent and null differ: absent leaves the usual
 * choice, null selects none, and a path such as `QUICK_ACTIONS_TAB` selects another page's tab.
 */
export interface PageRow {
  /** Also of every address that continues it after a slash; the first row that fits wins. */
  readonly path: string;
  /**
   * Takes no props: a component that stands in several rows isn't told by the table which of them
   * opened it.
   */
  readonly page: ComponentType;
  /** For signed-in users only: all others are sent to the login page. */
  readonly secure?: boolean;
  /** A page outside the frame of the open report that documents it, for signed-in users only. */
  readonly ofReport?: boolean;
  /** What is entered there now would be lost: it waits. */
  readonly busy?: (state: State) => boolean;
  /** Where the crew has to go first. */
  readonly instead?: (state: State) => string | undefined;
  /** The tab that is the selected one, where that is neither the page's own nor "Chart"; null: none. */
  readonly tab?: string | null;
}

/**
 * Makes a component that sends the crew on to a fixed address, along with the state passed to the
 * old one. `replace` keeps the old address out of the history, so going back doesn't land on it
 * and bounce forward again. The rest of a longer address is dropped: `/tabs/intubation/5` leads to
 * the plain route of the kind. The target must not continue the redirect's own path, or the same
 * row would fit again. Each call gives a new component, so it is called while the table is built
 * and not during a render, where React would mount it afresh each time.
 */
const redirect = (to: string) => () => <Redirect to={to} replace state={usePassed()} />;
/**
 * Serves each kind in `procedures` that has no entry in `ownPages`. The import stands in a
 * function, so building the table doesn't itself request the page. Its path is written out in
 * single quotes because `pages.test.ts` searches the source for it.
 */
const procedurePage = lazyPage(() => import('./procedures/ProcedurePage'));
/**
 * One component for two uses, the kind `Medication` and the search for administered medications,
 * so both rows share a single `lazyPage`.
 */
const medicationPage = lazyPage(() => import('./procedures/MedicationPage'));
/**
 * Kinds with a page of their own. The keys are checked against `EntryType`, so a misspelt one
 * doesn't compile, and each is optional, so a lookup can give undefined: the type `PnProcedure`
 * gets its own page, while `Intubation` has no entry here and falls back to `procedurePage`. A new
 * kind needs an entry only if the common page doesn't suit it.
 */
const ownPages: {readonly [T in EntryType]?: ComponentType} = {
  Medication: medicationPage,
  PnMedication: lazyPage(() => import('./procedures/PnMedicationPage')),
  PnProcedure: lazyPage(() => import('./procedures/PnProcedurePage')),
};

/**
 * Shared by the rows for system, symptoms and impression. As they have the same component, React
 * can keep it mounted between these addresses when it is rendered in the same place without a
 * differing key.
 */
const findingsPage = lazyPage(() => import('./assessment/FindingsPage'));

/** Of patient and billing. */
const aboutPatient: readonly PageRow[] = [
  {path: TabRoutes.PATIENT_DEMOGRAPHICS, page: lazyPage(() => import('./patient/PatientDemographicsPage'))},
  {path: TabRoutes.DO_NOT_RESUSCITATE, page: lazyPage(() => import('./patient/DoNotResuscitatePage')), tab: null},
  {path: TabRoutes.BARRIERS_TO_CARE, page: lazyPage(() => import('./patient/BarriersToCarePage')), tab: null},
  {path: TabRoutes.PATIENT_MEDICAL_HISTORY, page: lazyPage(() => import('./patient/MedicalHistoryPage'))},
  {path: TabRoutes.MEDICAL_HISTORY_LOOKUP, page: lazyPage(() => import('./patient/MedicalHistoryLookupPage'))},
  {path: TabRoutes.PATIENT_ALLERGIES, page: lazyPage(() => import('./patient/AllergiesPage'))},
  {path: TabRoutes.PATIENT_ALLERGIES_LIST, page: lazyPage(() => import('./patient/AllergyListPage'))},
  {path: TabRoutes.PATIENT_MEDICATIONS, page: lazyPage(() => import('./patient/PatientMedicationsPage'))},
  {path: TabRoutes.PATIENT_MEDICATIONS_SEARCH, page: lazyPage(() => import('./patient/CurrentMedicationLookup'))},
  {path: TabRoutes.BILLING, page: lazyPage(() => import('./patient/billing/BillingPage'))},
  {path: TabRoutes.INSURANCE_INFORMATION, page: lazyPage(() => import('./patient/billing/InsuranceInformationPage'))},
  {path: TabRoutes.RELATIONSHIPS_AND_GUARANTORS, page: lazyPage(() => import('./patient/billing/RelationshipsAndGuarantorsPage'))},
  {path: TabRoutes.PAYMENT_INFORMATION, page: lazyPage(() => import('./patient/billing/PaymentInformationPage'))},
  {path: TabRoutes.CMS_INFORMATION, page: lazyPage(() => import('./patient/billing/CmsInformationPage'))},
  {path: TabRoutes.PCS_INFORMATION, page: lazyPage(() => import('./patient/billing/PcsInformationPage'))},
  {path: TabRoutes.AUTHORIZATION_INFORMATION, page: lazyPage(() => import('./patient/billing/AuthorizationInformationPage'))},
];

/** Every page but the login page, which comes before the application; those under "/tabs/" are shown in the frame of the open report. */
export const pages: readonly PageRow[] = [
  {path: AppRoutes.LOGIN_CALLBACK_ROUTE, page: lazyPage(() => import('./platform/frame/ProviderCallbackPage'))},
  {path: AppRoutes.SPLASH_ROUTE, page: lazyPage(() => import('./platform/frame/SplashScreen'))},
  {path: AppRoutes.SERVICE_SELECTION_ROUTE, page: lazyPage(() => import('./platform/frame/ServiceSelectionPage'))},
  {path: AppRoutes.HOME_ROUTE, page: lazyPage(() => import('./report/HomePage')), secure: true},
  {path: AppRoutes.CREW_ROUTE, page: lazyPage(() => import('./report/CrewPage')), secure: true},
  {path: AppRoutes.HELP_ROUTE, page: lazyPage(() => import('./platform/frame/HelpGuidePage')), secure: true},
  {path: AppRoutes.SIGNATURE_ROUTE, page: lazyPage(() => import('./signing/SignaturesPage')), ofReport: true},
  {path: AppRoutes.TERMS_CONDITIONS_TAB, page: lazyPage(() => import('./signing/TermsPage')), ofReport: true},
  {path: AppRoutes.CAMERA_ATTACHMENTS_ROUTE, page: lazyPage(() => import('./signing/PhotoPage')), ofReport: true},
  {path: AppRoutes.DL_SCANNER_ROUTE, page: lazyPage(() => import('./devices/DriversLicenseScannerPage')), ofReport: true},
  {path: AppRoutes.EKG_IMPORT_ROUTE, page: lazyPage(() => import('./devices/EKGImportPage')), ofReport: true},
  {path: AppRoutes.DEMO_ROUTE, page: lazyPage(() => import('./platform/frame/DemoPage'))},
  {path: AppRoutes.TABS_ROUTE, page: lazyPage(() => import('./ChartTabsPage')), secure: true},
  {path: TabRoutes.CHART_ROUTE, page: lazyPage(() => import('./report/FullChartPage'))},
  {path: TabRoutes.TIMELINE_TAB, page: lazyPage(() => import('./report/TimelinePage'))},
  {path: TabRoutes.TIMES_TAB, page: lazyPage(() => import('./report/TimesPage'))},
  {path: TabRoutes.VITALS_TAB, page: lazyPage(() => import('./report/VitalsPage'))},
  {path: TabRoutes.BODY_ASSESSMENT_COMMENTS, page: lazyPage(() => import('./report/CommonCommentsPage')), tab: null},
  {path: TabRoutes.CC_HPI, page: lazyPage(() => import('./assessment/CcHpiPage'))},
  {path: TabRoutes.SYSTEM, page: findingsPage, tab: null},
  {path: TabRoutes.SYMPTOMS, page: findingsPage, tab: null},
  {path: TabRoutes.IMPRESSION, page: findingsPage, tab: null},
  {path: TabRoutes.PATIENT_NARRATIVE, page: lazyPage(() => import('./assessment/NarrativePage'))},
  {path: TabRoutes.INITIAL_ASSESSMENT, page: lazyPage(() => import('./assessment/initial/InitialAssessmentPage'))},
  {path: TabRoutes.INITIAL_ASSESSMENT_COMMENTS, page: lazyPage(() => import('./assessment/initial/InitialAssessmentCommentsPage'))},
  {path: TabRoutes.GLASSGOW_COMMA_SCORE, page: lazyPage(() => import('./assessment/initial/GlassgowCommaScorePage'))},
  {path: TabRoutes.PEDIATRIC_TRAUMA_SCORE, page: lazyPage(() => import('./assessment/initial/PediatricTraumaScorePage'))},
  {path: TabRoutes.REVISED_TRAUMA_SCORE, page: lazyPage(() => import('./assessment/initial/RevisedTraumaScorePage')), tab: null},
  {path: TabRoutes.STROKE_SCORE, page: lazyPage(() => import('./assessment/initial/StrokeScorePage'))},
  {path: TabRoutes.QUICK_ACTIONS_TAB, page: lazyPage(() => import('./procedures/quickActions/QuickActionsPage'))},
  {
    path: TabRoutes.QUICK_ACTION_BUTTONS_ROUTE,
    page: lazyPage(() => import('./procedures/quickActions/QuickActionButtonsPage')),
    tab: TabRoutes.QUICK_ACTIONS_TAB,
  },
  {
    path: TabRoutes.CARDIAC_ARREST_ROUTE,
    page: lazyPage(() => import('./procedures/quickActions/CardiacArrestPage')),
    tab: TabRoutes.QUICK_ACTIONS_TAB,
  },
  {path: TabRoutes.CAD_IMPORT, page: lazyPage(() => import('./dispatch/CadImportPage'))},
  {path: TabRoutes.TRIP_INFORMATION, page: lazyPage(() => import('./dispatch/TripInformationPage'))},
  {path: TabRoutes.PICKUP_ADDRESS, page: lazyPage(() => import('./dispatch/PickupAddressPage'))},
  {path: TabRoutes.SCENE_DESCRIPTION, page: lazyPage(() => import('./dispatch/SceneDescriptionPage'))},
  {path: TabRoutes.DESTINATION_ADDRESS, page: lazyPage(() => import('./dispatch/DestinationAddressPage')), tab: null},
  {path: TabRoutes.FACTORS_AFFECTING_CARE, page: lazyPage(() => import('./dispatch/FactorsAffectingCarePage'))},
  {path: TabRoutes.EXPOSURE, page: lazyPage(() => import('./dispatch/ExposurePage'))},
  {path: TabRoutes.ATTACHMENT_TAB, page: lazyPage(() => import('./signing/AttachmentsPage'))},
  {path: TabRoutes.PATIENT_INFO_ROUTE, page: lazyPage(() => import('./patient/PatientInformationPage')), busy: isPatientComing},
  {path: TabRoutes.PATIENT_SEARCH, page: lazyPage(() => import('./patient/PatientSearchPage')), busy: isPatientComing},
  {path: TabRoutes.PATIENT_SEARCH_RESULTS, page: lazyPage(() => import('./patient/PatientSearchResultsPage')), busy: isPatientComing},
  ...aboutPatient.map(row => ({...row, busy: isPatientComing, instead: searchFirst})),
  {path: TabRoutes.ADDITIONAL_ASSESSMENTS, page: lazyPage(() => import('./additional/AdditionalAssessmentPage'))},
  {path: TabRoutes.ADDITIONAL_ASSESSMENT_SUMMARY, page: lazyPage(() => import('./additional/AdditionalAssessmentSummaryPage'))},
  {path: TabRoutes.BODY_ASSESSMENT, page: lazyPage(() => import('./additional/BodyAssessmentPage'))},
  {path: TabRoutes.SHARE_TAB, page: lazyPage(() => import('./signing/SharePage'))},
  // The rules of services name these.
  {path: '/tabs/intubation', page: redirect(kindOf('Intubation').route)},
  {path: '/tabs/titrate', page: redirect(kindOf('Titrate').route)},
  {path: '/tabs/patientImmunizations', page: redirect(TabRoutes.PATIENT_DEMOGRAPHICS)},
  {path: TabRoutes.TIMELINE_ACTIONS_SEARCH, page: lazyPage(() => import('./procedures/TimelineActionsChooser'))},
  {path: TabRoutes.ADD_MEDICATIONS_ADMINISTERED_SEARCH, page: medicationPage},
  ...procedures.map(({kind}) => ({path: kind.route, page: ownPages[kind.type as EntryType] ?? procedurePage})),
];

/** The row among `rows` that serves an address. */
export const pageAt = (rows: readonly PageRow[], address: string) =>
  rows.find(({path}) => address === path || address.startsWith(`${path}/`));
