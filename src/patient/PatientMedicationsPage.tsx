/*
 * Lets the user edit the list of medications as cards, with the time of the last oral intake
 * below. The name of a card can be typed or looked up, and the lookup goes through the store: the
 * press notes the entry as patientMedication, and the lookup later leaves it as currentMedication.
 * Tablets show the lookup in place of this page by a flag, phones go to a route of its own. When
 * the lookup is over, the page scrolls to the card it was opened for.
 */
import {useContext, useEffect} from 'react';
import {cardList, ofEntries} from '../controls/rows/cardList';
import {FormGroups} from '../controls/rows/FormFields';
import {type Form, group, rowsOf} from '../controls/rows/formField';
import {deviceLayout} from '../platform/deviceLayout';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {HubContent, ReportPage} from '../report/ReportPage';
import {CurrentMedicationLookup} from './CurrentMedicationLookup';
import {type CurrentMedicationEntry, newCurrentMedication, patientMedications} from './patientMedications';

const set = patientMedications.do;
/**
 * Ties each field of an entry to the action that stores it, so the cards below only name the
 * field.
 */
const {name, number, single} = rowsOf(
  ofEntries('patientMedication', newCurrentMedication(), {
    name: set.SET_NAME,
    dose: set.SET_DOSE,
    doseUnits: set.SET_DOSE_UNITS,
    route: set.SET_ROUTE,
    frequency: set.SET_FREQUENCY,
  }),
);
const cards = cardList<CurrentMedicationEntry>({
  name: 'Medication',
  list: ({patientMedications}) => patientMedications.patientMedicationsList,
  blank: newCurrentMedication(),
  // The place goes into the id of the dose field, since several cards are on the page at once:
  // place 2 gives 'Dose2'.
  fields: place => [
    name('name', 'Name', {
      wide: 'line of-10',
      // Typed text is stored in the shape of an option, with 0 as its id: 'Aspirin' becomes {id:
      // 0, name: 'Aspirin'}.
      record: name => ({id: 0, name}),
      button: {
        label: 'Lookup',
        testId: 'Lookup',
        press: ({put}, entry, go) => {
          // Asked at the press through a plain function, as a hook can't be called in a handler.
          const {isTablet} = deviceLayout();
          // Has to come before the change of route, because the lookup page redirects back here if
          // it finds no entry. Clearing the current medication forgets the card of an earlier
          // lookup.
          put(batch([set.SET_MEDICATION(entry), set.SET_CURRENT_MEDICATION(null), set.SHOW_SINGLE_SELECT_LOOKUP(isTablet)]));
          if (!isTablet) go(TabRoutes.PATIENT_MEDICATIONS_SEARCH);
        },
      },
    }),
    number('dose', 'Dose', {id: `Dose${place}`, testId: `Dose${place}`, keys: '.', wide: 'short of-3'}),
    single('doseUnits', 'Dose Unit', {
      testId: 'DoseUnits',
      wide: 'short of-3',
      options: ({options}) => options.patientMedicationsOptions.doseUnitsOptions,
    }),
    single('route', 'Route', {options: ({options}) => options.patientMedicationsOptions.routeOptions}),
    single('frequency', 'Frequency', {options: ({options}) => options.patientMedicationsOptions.frequencyOptions}),
  ],
  addLabel: 'Add Medication',
  // Adding and removing both clear the current medication, so the page doesn't later scroll to a
  // card that is no longer the one in use.
  add: () => [set.ADD_MEDICATION(), set.SET_CURRENT_MEDICATION(null)],
  remove: patientMedication => [set.DELETE_MEDICATION({patientMedication}), set.SET_CURRENT_MEDICATION(null)],
  save: set.SAVE_PATIENT_MEDICATIONS,
  heading: 'beside',
  grid: 'packed',
  testIds: {add: 'AddMedication', card: 'PatientMedications', delete: 'deleteMedications', swipe: 'DeleteIcon'},
});
const {date} = rowsOf(patientMedications);
const form: Form<typeof patientMedications.initial> = {
  initial: patientMedications.initial,
  record: ({patientMedications}) => patientMedications,
};
const groups = [
  group({title: 'Add Patient Medications', form, rows: [cards]}),
  group({
    grid: 'packed',
    form,
    rows: [
      date('lastOralIntake', 'Last Oral Intake', {
        testId: 'lastOralIntakeDateTimePicker',
        withTime: true,
        wide: 'line',
        // Shown only for exactly 1. Any other value, also a missing one, hides the field.
        show: (_, {configurations}) => configurations.datapointsConfig.DP_LAST_ORAL_INTAKE === 1,
      }),
    ],
  }),
];

/** What the patient takes at home. */
export default function PatientMedicationsPage() {
  const {state} = useApp();
  // Without a surrounding hub the context is null, and the lookup then draws its own header.
  const isBesideMenu = useContext(HubContent) !== null;
  const looksUp = useValue(state => state.patientMedications.showSingleSelectLookup);
  const entry = useValue(state => state.patientMedications.patientMedication);
  useEffect(() => {
    // Who comes back from the list goes on with the entry that it was opened for.
    const {currentMedication} = state().patientMedications;
    // The id looked for is the key of the entry. 'nearest' doesn't move the page if the card is
    // already in view, and a card that is gone is skipped.
    if (!looksUp && currentMedication) document.getElementById(currentMedication.key)?.scrollIntoView({block: 'nearest'});
  }, [state, looksUp]);
  // Needs the flag and the entry, as the flag alone gives the lookup nothing to name. onDone has
  // nothing to do here: leaving the lookup resets the flag, which brings the cards back.
  if (looksUp && entry) return <CurrentMedicationLookup entry={entry} onDone={() => {}} inPanel={isBesideMenu} />;
  return (
    <ReportPage
      id="PatientMedicationsPage"
      contentId="pn-medications-content"
      title="Patient Medications"
      back={TabRoutes.PATIENT_INFO_ROUTE}
    >
      <FormGroups groups={groups} />
    </ReportPage>
  );
}
