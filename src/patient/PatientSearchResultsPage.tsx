/*
 * Shows what the search left in the patientSearch slice and lets one patient be picked. Results
 * decides between the spinner, nothing at all, a line that no records were found, and the list.
 * Each row is a button that hands its ptid to choosePatient along with the step that opens the
 * demographics. Back leads to the search panel, and offline SearchOffline takes the place of the
 * results.
 */
import {Spinner} from '../controls/Spinner';
import type {PatientSearchResult} from '../platform/api';
import {useGo, useOnline} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import {TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import {useDeviceLayout} from '../platform/useDeviceLayout';
import {ReportPage} from '../report/ReportPage';
import {text} from '../resources/text';
import {NewPatientButton} from './NewPatientButton';
import {SearchOffline} from './PatientSearchPage';
import {openPanel} from './panels';
import {PatientPanel} from './patientInformation';
import {choosePatient} from './searchPatients';
import './patientSearch.css';

/**
 * The same star stands beside a shared patient's name and before the notice over the list, so the
 * notice explains the mark.
 */
const Mark = () => <b className="shared">*</b>;

interface FactProps {
  readonly label: string;
  readonly value: string | null | undefined;
  readonly wide?: boolean;
  readonly marked?: boolean;
}
/**
 * An empty string counts as missing just as null and undefined do, and shows the NotAvailable
 * text. The phi mark covers the value alone, not its label.
 */
const Fact = ({label, value, wide, marked}: FactProps) => (
  <span className={wide ? 'wide' : undefined}>
    <small>
      {marked && <Mark />} {label}
    </small>
    <span {...phiMark(true)}>{value ? <b>{value}</b> : text('common.NotAvailable')}</span>
  </span>
);

function Result({result}: {readonly result: PatientSearchResult}) {
  const app = useApp();
  const go = useGo();
  // Both ids pass through Number, so '12' and 12 are the same service and get no star. An id that
  // isn't numeric becomes NaN, which equals nothing, itself included, and so the patient is marked
  // as shared.
  const isShared = useValue(({user}) => Number(result.serviceId) !== Number(user.serviceId));
  const {ptid, name, dob, last4Ssn, lastRecordSystem, lastRecordService} = result;
  // Passed on as a callback instead of being called after choosePatient, which leaves the moment
  // of opening the demographics to that function.
  const show = () => openPanel(app, go, PatientPanel.DEMOGRAPHICS, TabRoutes.PATIENT_DEMOGRAPHICS);
  return (
    <li>
      <button type="button" className="row record" data-testid={ptid} onClick={() => choosePatient(app, ptid, show)}>
        <Fact label="Patient Name" value={name} wide marked={isShared} />
        <Fact label="DOB" value={dob} />
        <Fact label="Last 4 SSN" value={last4Ssn} />
        <Fact label="Last System Record" value={lastRecordSystem} wide />
        {lastRecordService && lastRecordService !== lastRecordSystem && <Fact label="Last Service Record" value={lastRecordService} wide />}
      </button>
    </li>
  );
}

function Results() {
  const search = useValue(state => state.patientSearch);
  // The notice about a cut list needs both totals: with 120 available and 50 returned it appears
  // and names both, with 50 and 50 it stays away.
  const {searchResults: results, totalAvailableResults: available, totalSearchResults: returned} = search;
  // Asked before the results are looked at, so rows from an earlier search that still stand in the
  // slice don't show while a new one loads.
  if (search.areResultsLoading)
    return (
      // Beside it menu and dialogs stay in reach: the server may take half a minute.
      <div className="empty">
        <Spinner inline />
      </div>
    );
  // Missing results differ from empty ones: without a list nothing is drawn, while an empty list
  // goes on to the line that no records were found.
  if (!results) return null;
  if (!results.length)
    return (
      <p className="empty" data-testid="NoOptions">
        {text('common.NoRecordsFound')}
      </p>
    );
  return (
    <div className="stack">
      {available > returned && (
        <p>
          {text('patientSearch.totalSearchResultsExceedMessage1')} {available}
          {text('patientSearch.totalSearchResultsExceedMessage2')} {returned} {text('patientSearch.totalSearchResultsExceedMessage3')}
        </p>
      )}
      {search.showSharedServiceSearchResultsMessage && (
        <p>
          <Mark /> {text('patientSearch.sharedServiceSearchResultsMessage')}
        </p>
      )}
      <ul className="list">
        {results.map(result => (
          <Result key={result.ptid} result={result} />
        ))}
      </ul>
    </div>
  );
}

/** Whom the server knows by what was searched for. */
export default function PatientSearchResultsPage() {
  const app = useApp();
  const go = useGo();
  const {isTablet} = useDeviceLayout();
  // The useOnline call below sits in the condition itself, not in a branch, so it runs at each
  // render and the order of hooks holds. SearchOffline gets no children here because the new
  // patient button already stands at the end.
  return (
    <ReportPage
      id="PatientSearchResultsPage"
      title={isTablet ? 'Search Results' : 'Patient Search'}
      back={() => openPanel(app, go, PatientPanel.SEARCH, TabRoutes.PATIENT_SEARCH)}
      end={<NewPatientButton searched />}
      ownToolbar
    >
      {useOnline() ? <Results /> : <SearchOffline />}
    </ReportPage>
  );
}
