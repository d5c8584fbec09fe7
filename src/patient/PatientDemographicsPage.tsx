/*
 * Lays out the demographics form as groups of rows and hands them to SectionPage. The groups are
 * built once, when the module loads, so whatever depends on the patient is given as a function of
 * the state or as a small component made with part. Opening the page brings the age up to date
 * and, after a visit to one of the two lists, scrolls back to the rows they belong to.
 */
import {useEffect} from 'react';
import {part} from '../controls/rows/FormFields';
import {fold, group, rowsOf} from '../controls/rows/formField';
import {ScanLicenseButton} from '../devices/ScanLicenseButton';
import {TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import {SectionPage} from '../report/SectionPage';
import type {State} from '../state';
import {addingRows} from './addingRows';
import {CopyAddress, offersPickupAddress} from './CopyAddress';
import {emailCards, phoneCards} from './contacts';
import {addressRows, afterNames, beforeNames, demographicsForm as form, from, isImported, isKnown, names} from './demographicsFields';
import {employerCard} from './employer';
import {ProtectedName} from './ProtectedName';
import {openPanel} from './panels';
import {patientDemographics, updateAge} from './patientDemographics';
import {immunizationsCard} from './patientImmunizations';
import {PatientPanel, patientInformation} from './patientInformation';
import {physicians} from './physicians';
import {ReplacePatientButton} from './ReplacePatientButton';

const {multi} = rowsOf(patientDemographics);
/**
 * Each name row is put in twice, with opposite conditions: the plain field while the patient isn't
 * imported, ProtectedName once he is. For any state exactly one of the two is shown. The button in
 * the heading follows the same test.
 */
const groups = [
  group({
    title: 'Patient name, ID, and other details',
    end: part('PatientButton', () => (useValue(isImported) ? <ReplacePatientButton /> : <ScanLicenseButton />)),
    grid: 'packed',
    form,
    rows: [
      ...beforeNames,
      ...names.flatMap(row => [
        {...row, show: (_: unknown, state: State) => !isImported(state)},
        part(String(row.testId), () => <ProtectedName row={row} />, {show: isImported}),
      ]),
      ...afterNames,
      multi('dnr', 'Do Not Resuscitate', {
        id: 'DNR',
        testId: 'AddDNR',
        chips: true,
        wide: 'line',
        disabled: isKnown('dnr'),
        ...from('dnrOptions'),
        // The panel and the route lead to the same list, so both have to be kept in step. The id
        // 'DNR' of this row is what the effect below looks for.
        open: (app, _, go) => openPanel(app, go, PatientPanel.DNR, TabRoutes.DO_NOT_RESUSCITATE),
      }),
      multi('barriersToCare', 'Barriers To Care', {
        testId: 'AddBarriersToCare',
        chips: true,
        wide: 'line',
        ...from('barriersToCareOptions'),
        // Has no scroll target of its own: coming back from this list scrolls to the DNR row,
        // which stands directly before it.
        open: (app, _, go) => openPanel(app, go, PatientPanel.BARRIERS_TO_CARE, TabRoutes.BARRIERS_TO_CARE),
      }),
    ],
  }),
  group({
    form,
    rows: [
      immunizationsCard,
      fold({title: physicians.name, testId: physicians.name, grid: 'packed', form: physicians.form, rows: addingRows(physicians)}),
      employerCard,
    ],
  }),
  group({
    title: 'Patient address and contact information',
    id: 'item-list',
    end: part('CopyAddress', CopyAddress, {show: offersPickupAddress}),
    grid: 'packed',
    form,
    rows: addressRows,
  }),
  [group({form, rows: [phoneCards]}), group({form, rows: [emailCards]})],
];

/** Who the patient is and how to reach them. */
export default function PatientDemographicsPage() {
  const app = useApp();
  // The flag is read before it is reset, as the other order would never scroll. Resetting it keeps
  // a later visit from jumping down the page again. If the row isn't in the document, the ?. skips
  // the scrolling.
  useEffect(() => {
    updateAge(app);
    // Who comes back from one of the two lists goes on where it was opened.
    if (app.state().patientInformation.__enablePageScroll) document.getElementById('DNR')?.scrollIntoView({block: 'center'});
    app.put(patientInformation.do.ENABLE_PAGE_SCROLL(false));
  }, [app]);
  return (
    <SectionPage
      id="PatientDemographicsPage"
      contentId="main-pn-content"
      title="Patient Demographics"
      back={TabRoutes.PATIENT_INFO_ROUTE}
      saved="Patient demographics are saved"
      groups={groups}
    />
  );
}
