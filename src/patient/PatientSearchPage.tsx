/*
 * Collects the criteria for a patient search and starts it. The rows read and write the
 * patientSearch slice through one group built at module level, so what is typed lives in the store
 * and not in the page. Search puts the request and opens the results panel straight after. Offline
 * the form gives way to SearchOffline, which the results page uses as well.
 */
import type {ReactNode} from 'react';
import {FormGroups, part} from '../controls/rows/FormFields';
import {type Form, group, rowsOf} from '../controls/rows/formField';
import {useOnline} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {useValue} from '../platform/useApp';
import {useDeviceLayout} from '../platform/useDeviceLayout';
import {ReportPage} from '../report/ReportPage';
import {text} from '../resources/text';
import {NewPatientButton} from './NewPatientButton';
import {openPanel} from './panels';
import {PatientPanel} from './patientInformation';
import {leastCriteria, maySearch, patientSearch} from './patientSearch';
import './patientSearch.css';

const set = patientSearch.do;
const form: Form<typeof patientSearch.initial> = {initial: patientSearch.initial, record: ({patientSearch}) => patientSearch};
const fields = rowsOf(patientSearch);

/**
 * A component rather than a fixed text because the number comes from useValue, so the hint follows
 * leastCriteria in the state.
 */
const Hint = () => (
  <p className="hint wide">
    {text('patientSearch.minimumfieldsRequirementMessage1')} {useValue(leastCriteria)}
    {text('patientSearch.minimumfieldsRequirementMessage2')}
  </p>
);
/**
 * Where this is spread into a number field, the keys written after it win over these. `as const`
 * keeps 'line' a literal type instead of a plain string.
 */
const typed = {phi: true, atOnce: true, wide: 'line'} as const;
const groups = [
  group({
    form,
    grid: 'packed search-form',
    rows: [
      part('Hint', Hint),
      fields.text('firstName', 'First Name', typed),
      fields.text('lastName', 'Last Name', typed),
      fields.number('dOB', 'DOB', {...typed, id: 'search-DOB', testId: 'DOB', mask: 'fullDate'}),
      fields.number('sSN', 'Last 4 SSN', {...typed, id: 'SSN', testId: 'SSN'}),
      {
        buttons: [
          {
            label: text('common.buttons.Clear'),
            testId: 'Clear',
            look: 'danger',
            // The setters go out as one batch. They are named one by one, so a criterion added to
            // the rows needs its setter here too, or Clear would leave it filled.
            press: ({put}) => put(batch([set.SET_DOB(''), set.SET_SSN(''), set.SET_FIRST_NAME(''), set.SET_LAST_NAME('')])),
          },
          {
            label: 'Search',
            testId: 'Search',
            look: 'primary',
            disabled: state => !maySearch(state),
            // Nothing waits for the answer here: the results page opens at once and shows its
            // spinner for as long as areResultsLoading is set.
            press: (app, go) => {
              app.put(set.GET_PATIENT_SEARCH_RESULTS());
              openPanel(app, go, PatientPanel.SEARCH_RESULTS, TabRoutes.PATIENT_SEARCH_RESULTS);
            },
          },
        ],
      },
    ],
  }),
];

/** Without a connection there is no search: the patient can only be begun. */
export const SearchOffline = ({children}: {readonly children?: ReactNode}) => (
  <div className="empty">
    <p>{text('patientSearch.offlinePatientSearchUnavailableMessage')}</p>
    {children}
  </div>
);

/** Looks for the patient among those whom the service's server knows. */
export default function PatientSearchPage() {
  const isOnline = useOnline();
  const {isTablet} = useDeviceLayout();
  // Counts only offline and off a tablet, where it decides whether the new patient button stands
  // at the page's end. An offline tablet shows the button inside SearchOffline whatever this says,
  // and online neither place has it.
  const isForced = useValue(state => state.patientInformation.hidePatientAndBilling);
  return (
    <ReportPage
      id="PatientSearchPage"
      title="Patient Search"
      back={TabRoutes.PATIENT_INFO_ROUTE}
      end={!isOnline && isForced && !isTablet && <NewPatientButton />}
    >
      {isOnline ? <FormGroups groups={groups} /> : <SearchOffline>{isTablet && <NewPatientButton searched />}</SearchOffline>}
    </ReportPage>
  );
}
