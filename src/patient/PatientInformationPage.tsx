/*
 * Builds the hub from which the parts of the patient's record are opened. The entries make up the
 * menu, and the further contents are shown under one of them without an entry of their own. What
 * is offered hangs on two flags of patientInformation: hidePatientAndBilling hides every section
 * but the search, and searchImport turns searching into replacing. The hub starts with the
 * demographics if they may be shown, otherwise with the search.
 */
import {useEffect} from 'react';
import {useGo, useOnline} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {useDeviceLayout} from '../platform/useDeviceLayout';
import {type FurtherContent, type HubEntry, HubPage} from '../report/HubPage';
import type {State} from '../state';
import AllergiesPage from './AllergiesPage';
import AllergyListPage from './AllergyListPage';
import BarriersToCarePage from './BarriersToCarePage';
import DoNotResuscitatePage from './DoNotResuscitatePage';
import MedicalHistoryLookupPage from './MedicalHistoryLookupPage';
import MedicalHistoryPage from './MedicalHistoryPage';
import {NewPatientButton} from './NewPatientButton';
import PatientDemographicsPage from './PatientDemographicsPage';
import PatientMedicationsPage from './PatientMedicationsPage';
import PatientSearchPage from './PatientSearchPage';
import PatientSearchResultsPage from './PatientSearchResultsPage';
import {patientImmunizations} from './patientImmunizations';
import {PatientPanel, patientInformation} from './patientInformation';
import {patientMedications} from './patientMedications';
import {patientSearch} from './patientSearch';
import {ReplacePatientButton} from './ReplacePatientButton';

const SEARCH_ICON = <img className="icon" src="/assets/images/folder-magnifying-glass.svg" alt="" />;
/**
 * An action without changing content, so one object serves both the menu entries and the effect of
 * the page.
 */
const closeLookup = patientMedications.do.SHOW_SINGLE_SELECT_LOOKUP(false);
/**
 * Used both to show the sections and to choose the start, so the hub doesn't start with
 * demographics while their entry is hidden.
 */
const isKnown = ({patientInformation}: State) => !patientInformation.hidePatientAndBilling;
/**
 * Shared by the entries other than the search. Its actions close a medication lookup left open and
 * reset the scroll flag, so that demographics opened from the menu don't jump to the DNR row.
 */
const section = {show: isKnown, before: [closeLookup, patientInformation.do.ENABLE_PAGE_SCROLL(false)]};

/**
 * Entries that spread section state their own keys after it. The search can't spread it, as its
 * show follows another flag, so it takes over only the actions and puts its own request before
 * them.
 */
const entries: readonly HubEntry[] = [
  {
    option: PatientPanel.SEARCH,
    title: 'Patient Search',
    icon: SEARCH_ICON,
    testId: 'PatientSearch',
    tabletOnly: true,
    // Goes away once a patient was imported. SearchOrReplace makes the same distinction with its
    // two buttons.
    show: ({patientInformation}) => !patientInformation.searchImport,
    before: [patientSearch.do.GET_PATIENT_SEARCH_DATA(), ...section.before],
    Content: PatientSearchPage,
  },
  {
    ...section,
    option: PatientPanel.DEMOGRAPHICS,
    title: 'Patient Demographics',
    detail: 'ID, demographics, address',
    testId: 'PatientDemographics',
    route: TabRoutes.PATIENT_DEMOGRAPHICS,
    Content: PatientDemographicsPage,
  },
  {
    ...section,
    option: PatientPanel.MEDICAL_HISTORY,
    title: 'Patient Medical History',
    detail: 'Past and current medical conditions',
    testId: 'PatientMedicalHistory',
    route: TabRoutes.PATIENT_MEDICAL_HISTORY,
    Content: MedicalHistoryPage,
  },
  {
    ...section,
    option: PatientPanel.ALLERGIES,
    title: 'Patient Allergies',
    detail: 'Allergies to medication, environmental',
    testId: 'PatientAllergies',
    route: TabRoutes.PATIENT_ALLERGIES,
    Content: AllergiesPage,
  },
  {
    ...section,
    option: PatientPanel.MEDICATIONS,
    title: 'Patient Medication',
    detail: 'Current prescribed medications',
    testId: 'PatientMedications',
    route: TabRoutes.PATIENT_MEDICATIONS,
    Content: PatientMedicationsPage,
  },
];
/**
 * Each under names the option of an entry above. Whoever adds a list that is opened with openPanel
 * needs a line here for its panel, besides the route.
 */
const further: readonly FurtherContent[] = [
  {option: PatientPanel.SEARCH_RESULTS, under: PatientPanel.SEARCH, Content: PatientSearchResultsPage},
  {option: PatientPanel.DNR, under: PatientPanel.DEMOGRAPHICS, Content: DoNotResuscitatePage},
  {option: PatientPanel.BARRIERS_TO_CARE, under: PatientPanel.DEMOGRAPHICS, Content: BarriersToCarePage},
  {option: PatientPanel.ALLERGY_LIST, under: PatientPanel.ALLERGIES, Content: AllergyListPage},
  {option: PatientPanel.MEDICAL_HISTORY_LOOKUP, under: PatientPanel.MEDICAL_HISTORY, Content: MedicalHistoryLookupPage},
];

/** Phones look for the patient from here, or replace the one who was found. */
function SearchOrReplace() {
  const {put} = useApp();
  const go = useGo();
  const isOnline = useOnline();
  const isImported = useValue(({patientInformation}) => patientInformation.searchImport);
  // Requests the search data before changing the route. In the menu the before of the search entry
  // makes the same request, so a change to one concerns the other.
  const search = () => {
    put(patientSearch.do.GET_PATIENT_SEARCH_DATA());
    go(TabRoutes.PATIENT_SEARCH);
  };
  return isImported ? (
    <ReplacePatientButton />
  ) : (
    <button type="button" className="button" data-testid="PatientSearchButton" disabled={!isOnline} onClick={search}>
      {SEARCH_ICON}
      Patient Search
    </button>
  );
}

/** All that is known of the patient. */
export default function PatientInformationPage() {
  const {put} = useApp();
  // Offline the search button is disabled, so phones then get the button for a new patient instead
  // of being left without a way to begin. Tablets don't get it here.
  const isOnline = useOnline();
  const {isTablet} = useDeviceLayout();
  // Runs when the page opens, so that neither a lookup nor an unfolded immunizations card is
  // carried over from an earlier visit. The void keeps the result of put from being taken for a
  // clean-up function.
  useEffect(() => void put(batch([closeLookup, patientImmunizations.do['patientImmunization/SET_ACCORDION'](false)])), [put]);
  return (
    <HubPage
      id="PatientInformationPage"
      contentId="main-content"
      title="Patient Information"
      heading="Add Patient Information"
      end={!isTablet && !isOnline && <NewPatientButton />}
      entries={entries}
      further={further}
      selected={({patientInformation}) => patientInformation.selectedOption}
      select={patientInformation.do.SET_SELECTED_OPTION}
      start={state => (isKnown(state) ? PatientPanel.DEMOGRAPHICS : PatientPanel.SEARCH)}
    >
      <SearchOrReplace />
    </HubPage>
  );
}
