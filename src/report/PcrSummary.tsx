/*
 * Shows the open report as two titled sections of label and value. A constant table pairs each
 * label with a function that picks its text from the state, and each line subscribes through its
 * own function. The helpers above the table turn options, ages, addresses and vitals into plain
 * text, with empty text for what is missing. Stray blanks they leave at the ends are trimmed in
 * the line.
 */
import {conditionsOf} from '../patient/patientMedicalHistory';
import {phiMark} from '../platform/PhiLabel';
import {useValue} from '../platform/useApp';
import type {Options, PicklistOption} from '../reference/picklistOption';
import type {State} from '../state';
import {patientAge} from './engine/patientAge';
import type {TimelineItem} from './engine/timeline';

interface Line {
  readonly label: string;
  /**
   * Handed to useValue as it stands, so it must be a pure function of the state.
   */
  readonly value: (state: State) => string | null | undefined;
  /** Left out while it is empty. */
  readonly optional?: boolean;
}
const nameOf = (option: PicklistOption | null | undefined) => option?.name ?? '';
/**
 * Options without a name are dropped before joining, so no comma stands for them.
 */
const namesOf = (options: Options) => options.flatMap(({name}) => name || []).join(', ');

function age(state: State) {
  const age = patientAge(state);
  // The patient's own unit comes first and so wins over an option with the same id. Ids are
  // compared as text, because the age carries its unit as a string. A count of 4 with a unit named
  // Years gives "4 Years"; with no match only the count is left.
  const units = [state.patientDemographics.ageUnit, ...state.options.patientDemographicsOptions.ageUnitOptions];
  return age && `${age.count} ${nameOf(units.find(unit => String(unit?.id) === age.unit))}`;
}
function address({patientDemographics: {address1, address2, city, state, zipCode}}: State) {
  // Street parts and area parts are kept apart because the comma belongs between them only when
  // both have something. With a zip code alone the result is that code behind blanks, which
  // SummaryLine trims.
  const place = [address1, address2, city?.name ?? ''];
  const area = [nameOf(state), zipCode];
  if (![...place, ...area].some(Boolean)) return '';
  return `${place.join(' ')}${place.some(Boolean) && area.some(Boolean) ? ',' : ''} ${area.join(' ')}`;
}

/** Readers of the report know this line with its blanks. */
function readings(item: TimelineItem | undefined) {
  if (!item?.keyValues) return '';
  // An empty value reads NA. A comma follows each pair but the fifth, whose index is 4.
  const values = item.keyValues.map(({key, value}, i) => `  ${key}  :  ${value || 'NA'}  ${i === 4 ? '' : ' , '}`);
  return `${item.subHeader} ${item.labelHeader} , ${values.join('')}`;
}
/**
 * Keeps the order of filteredItems; while that is unset there are no vitals and both vital lines
 * are empty.
 */
const shownVitals = ({timeline}: State) => (timeline.filteredItems ?? []).filter(({itemType}) => itemType === 'Vitals');

/**
 * Titles and labels serve as React keys, so titles must differ from each other, and labels within
 * their section. "Last Vital" leaves out the first: with one set of vitals it is empty, with three
 * it shows the third.
 */
const SECTIONS: readonly {readonly title: string; readonly lines: readonly Line[]}[] = [
  {
    title: 'Patient Information',
    lines: [
      {label: 'Name', value: ({patientDemographics: {firstName, lastName}}) => `${firstName} ${lastName}`},
      {label: 'DOB', value: ({patientDemographics}) => patientDemographics.dOB},
      {label: 'Age', value: age},
      {label: 'Patient Address', value: address, optional: true},
      {label: 'Sex', value: ({patientDemographics}) => nameOf(patientDemographics.gender)},
      {
        label: 'Medications',
        // Here `name` is itself an option, not text. An empty array makes flatMap drop a
        // medication without one.
        value: ({patientMedications}) => namesOf(patientMedications.patientMedicationsList.flatMap(({name}) => name ?? [])),
      },
      {label: 'Allergies', value: ({patientAllergies}) => namesOf(patientAllergies.allergies)},
      {label: 'PMHX', value: state => namesOf(conditionsOf(state))},
      {label: 'First Vital', value: state => readings(shownVitals(state)[0])},
      {label: 'Last Vital', value: state => readings(shownVitals(state).slice(1).at(-1))},
      {label: 'HPI', value: ({narrative}) => narrative.hpi},
    ],
  },
  {
    title: 'Trip Information',
    lines: [
      {label: 'Dispatch ID', value: ({tripInformation}) => tripInformation.dispatchID},
      {label: 'Call Type', value: ({tripInformation}) => nameOf(tripInformation.patientCategory)},
      {label: 'Priority', value: ({tripInformation}) => nameOf(tripInformation.dispatchPriority)},
      {label: 'Dispatched As', value: ({tripInformation}) => nameOf(tripInformation.dispatchedAs)},
      {label: 'Disposition', value: ({tripInformation}) => nameOf(tripInformation.disposition)},
      {label: 'Status', value: ({home}) => home.pcr?.status as string | undefined},
      {label: 'Company', value: ({user}) => user.serviceName},
    ],
  },
];

/**
 * A component of its own, so that each line can call the hook for its value. A line that isn't
 * optional keeps its label even when it has nothing to show.
 */
function SummaryLine({label, value, optional}: Line) {
  const shown = useValue(value)?.trim();
  return optional && !shown ? null : (
    <li className="row">
      <span>{label}:</span>
      <span {...phiMark(true)}>
        <b>{shown}</b>
      </span>
    </li>
  );
}

/** The report on one page. */
export function PcrSummary() {
  // Selects only whether a report is open, not the report, so this component doesn't depend on the
  // report's contents.
  const isOpen = useValue(({home}) => home.pcr !== null);
  if (!isOpen) return <p className="empty">PCR Data issue!</p>;
  return SECTIONS.map(({title, lines}) => (
    <section key={title} className="section">
      <h2 className="section-title" qa-id="main_header_title">
        {title}
      </h2>
      <ul className="list">
        {lines.map(line => (
          <SummaryLine key={line.label} {...line} />
        ))}
      </ul>
    </section>
  ));
}
