/*
 * Mounts a page on which the shared controls stand side by side in their different states: empty,
 * chosen, disabled, faulty, with and without negatives. Small wrapper components hold each
 * control's value in local React state and hand it back through the change handler, so trying one
 * control leaves the others alone unless a wrapper shares its state on purpose. The page is
 * swapped for a long lookup list and back, and each swap unmounts what was there, which returns
 * the local values to their starts.
 */
import '../../src/app.css';
import Check from 'lucide-react/icons/check';
import Menu from 'lucide-react/icons/menu';
import {type ReactNode, StrictMode, useState} from 'react';
import {createRoot} from 'react-dom/client';
import {Provider} from 'react-redux';
import {legacy_createStore} from 'redux';
import {MultiActionBar} from '../../src/additional/MultiActionBar';
import {CustomBox, RolloverBox} from '../../src/additional/RolloverBox';
import {AccordionCard} from '../../src/controls/AccordionCard';
import {MultiSelect} from '../../src/controls/choices/MultiSelect';
import type {PnnvValue} from '../../src/controls/choices/pnnv';
import {SingleSelect} from '../../src/controls/choices/SingleSelect';
import {Spinner} from '../../src/controls/Spinner';
import {SwipeRow} from '../../src/controls/SwipeRow';
import {SwitchRow, TwoLabelToggle} from '../../src/controls/Switch';
import {BackButton, Toolbar, ToolbarButton} from '../../src/controls/Toolbar';
import {MultiSelectButtons, SelectButtons} from '../../src/patient/ButtonGrid';
import {LookupListPage} from '../../src/platform/frame/LookupListPage';
import type {Options, PicklistOption} from '../../src/reference/picklistOption';
import {ScrollToTopButton} from '../../src/report/ScrollToTopButton';
import {rootReducer} from '../../src/state';

/** Every shared control, beside each other, to look at and to try: `npm run dev`, then /test/gallery/controls.html */

const negatives: Options = [
  {id: 7701003, name: 'Not Recorded', isNV: true, nemsisCode: 7701003},
  {id: 8801005, name: 'Exam Finding Not Present', isPN: true, nemsisCode: 8801005},
];
/**
 * Ids run from 1 in list order, so 'Other' gets 10, the optionId that Single and Multi give to
 * describe. Adding or moving a role shifts these ids as well as the slices and roles[5]
 * (Paramedic, id 6) used further down.
 */
const roles: Options = [
  'Advanced Emergency Medical Technician (AEMT)',
  'Critical Care Paramedic',
  'Emergency Medical Responder (EMR)',
  'Emergency Medical Technician (EMT)',
  'Fire Personnel (non EMS)',
  'Paramedic',
  'Physician',
  'Registered Nurse',
  'Respiratory Therapist',
  'Other',
].map((name, n) => ({id: n + 1, name}));
/**
 * Ids start at 0 here, so the first entry has a falsy id, and the length shows how a control copes
 * with thousands of options. The field labelled Fifty takes ids 0 to 49 of the same list.
 */
const codes: Options = Array.from({length: 5000}, (_, n) => ({id: n, name: `Diagnosis ${n} of the long list`}));
const withNegatives = [...roles, ...negatives];

const Section = ({title, children}: {readonly title: string; readonly children: ReactNode}) => (
  <section className="section">
    <h2 className="section-title">{title}</h2>
    {children}
  </section>
);

/**
 * Holds the three values a single choice can have: the option, the negative and the words that
 * describe it. The label doubles as the test id, so two fields on the page must not share a label.
 * The props gathered in rest are read one by one and not spread, so a new prop has no effect until
 * it is passed on below.
 */
function Single({
  label,
  options,
  start = null,
  ...rest
}: {
  label: string;
  options: Options;
  start?: PicklistOption | null;
  disabled?: boolean;
  /**
   * Adds a free text of at most 20 characters, tied to option 10; useful only with a list that
   * contains that id.
   */
  other?: boolean;
  /**
   * Withholds the negative's value and handler, even when the options themselves include
   * negatives.
   */
  plain?: boolean;
  error?: string;
}) {
  // start counts for the first render only; a later change of the prop does not move the value.
  const [value, setValue] = useState(start);
  const [negative, setNegative] = useState<PnnvValue | null>(null);
  const [words, setWords] = useState('');
  return (
    <SingleSelect
      label={label}
      testId={label}
      options={options}
      value={value}
      onChange={setValue}
      disabled={rest.disabled}
      error={rest.error}
      pnnv={rest.plain ? undefined : {value: negative, onChange: setNegative}}
      describe={rest.other ? {optionId: 10, value: words, onChange: setWords, maxLength: 20} : undefined}
    />
  );
}
/**
 * Each instance offers the roles together with the negatives, and keeps the negative apart from
 * the chosen values. Unlike in Single, describe is given neither a value nor a handler, so no
 * state for the words is held here.
 */
function Multi({label, chips, error}: {label: string; chips?: boolean; error?: string}) {
  // Two roles, ids 1 and 2, are chosen from the start, so that chips and the error have something
  // to show at once.
  const [values, setValues] = useState<Options>(roles.slice(0, 2));
  const [negative, setNegative] = useState<PnnvValue | null>(null);
  return (
    <MultiSelect
      label={label}
      testId={label}
      chips={chips}
      error={error}
      options={withNegatives}
      values={values}
      onChange={setValues}
      pnnv={{value: negative, onChange: setNegative}}
      describe={{optionId: 10, required: true, maxLength: 20}}
    />
  );
}
/**
 * A row is known by its text, both as React key and when it is deleted, so the names must differ:
 * with two equal names one delete would remove both. Deleting 'Heparin' leaves Aspirin and
 * Epinephrine in a new array, which is what makes React render again. The crew member row has an
 * empty action and therefore stays, to show a whole field inside a row that slides.
 */
function Rows() {
  const [rows, setRows] = useState(['Aspirin', 'Heparin', 'Epinephrine']);
  return (
    <ul className="list">
      {rows.map(row => (
        <SwipeRow key={row} label="Delete" name={row} onAction={() => setRows(rows.filter(other => other !== row))}>
          <button type="button" className="row">
            <span>{row}</span>
          </button>
        </SwipeRow>
      ))}
      <SwipeRow label="Delete" name="crew member" onAction={() => {}}>
        <div className="card">
          <Single label="Crew Member" options={roles} />
        </div>
      </SwipeRow>
    </ul>
  );
}

/**
 * The card does not hold its own switch: the state lives here, and toggleAction writes it back.
 */
function ToggleCard() {
  const [on, setOn] = useState(false);
  return <AccordionCard heading="Burns" hasToggle isToggleChecked={on} toggleAction={setOn} content={<p>None</p>} />;
}
/**
 * The switch and the two-label toggle share one state, so moving either moves both. The button
 * grids have states of their own, one a list and one a single option or null.
 */
function Switches() {
  const [on, setOn] = useState(false);
  // A slice and not roles[5], because several choices are held as a list; it starts with
  // Paramedic, the first of the four buttons offered.
  const [values, setValues] = useState<Options>(roles.slice(5, 6));
  const [value, setValue] = useState<PicklistOption | null>(null);
  return (
    <>
      <div className="field-grid">
        <SwitchRow label="Mark as PTA" checked={on} onChange={setOn} />
        <TwoLabelToggle leftLabel="°C" rightLabel="°F" isAirTemp checked={on} onChange={setOn} />
      </div>
      <MultiSelectButtons label="Several" testId="several" options={roles.slice(5, 9)} values={values} onChange={setValues} />
      <SelectButtons label="One" testId="one" options={roles.slice(5, 8)} value={value} onChange={setValue} />
    </>
  );
}
/**
 * The three bars share the open state and the chosen option, so at most one is open and a choice
 * made in one changes the label of all three.
 */
function Bars() {
  // Holds the type of the open bar, or an empty string when none is. A click while one is open
  // sets it back to empty, whichever bar was clicked, so opening another takes a second click.
  const [open, setOpen] = useState('');
  // A missing entry becomes null, which is how this state says that nothing is chosen.
  const [value, setValue] = useState<PicklistOption | null>(roles[5] ?? null);
  return (['dropdown', 'tabletSupportModal', 'heading'] as const).map(type => (
    <MultiActionBar
      key={type}
      type={type}
      label={`${type}: ${value?.name}`}
      showCaretIcon={type !== 'heading'}
      isOpen={open === type}
      onClose={() => setOpen('')}
      onClick={() => setOpen(open ? '' : type)}
      options={roles.slice(4, 9)}
      selectedOption={value}
      actionHandler={option => {
        // The option is stored and the bar closed in the same handler, so React shows both changes
        // in one render.
        setValue(option);
        setOpen('');
      }}
      icon={<Check />}
      headerContent={<h2>Exams</h2>}
      content={<p>Burns</p>}
      footerContent={
        <button type="button" className="button plain" onClick={() => setOpen('')}>
          Close
        </button>
      }
      prefixContent={<CustomBox fill="dark-indigo">Exam</CustomBox>}
      suffixContent={<CustomBox fill="steel-blue-gray">3</CustomBox>}
    />
  ));
}
const Rollover = () => (
  <RolloverBox
    pages={[
      {content: 'One', swipeNextContent: <Menu className="icon" />},
      {content: 'Two', color: 'light-blue'},
    ]}
  />
);
/** The same page as a report of this patient opens. */
function Lookup({onDone}: {readonly onDone: () => void}) {
  // Choosing only updates this state; it is onDone, handed over as the back action, that leaves
  // the page. The choice is lost then, because the component is unmounted.
  const [chosen, setChosen] = useState<PicklistOption | null>(null);
  return (
    <LookupListPage
      options={codes}
      commonOptions={roles}
      listHeader="Diagnoses"
      dividerText="Tap to choose"
      selectedOption={chosen}
      action={setChosen}
      backAction={onDone}
    />
  );
}

/**
 * Sets out the cases by section. The field labelled Faulty starts with id 99, which is not among
 * the roles (1 to 10), and so stands for a stored choice that the picklist no longer offers.
 * Chosen and Disabled both start with Paramedic, to compare the same value with and without the
 * right to change it.
 */
const Controls = ({onLookup}: {readonly onLookup: () => void}) => (
  <div className="page">
    <header>
      <Toolbar
        title="Controls"
        start={<BackButton onClick={() => history.back()} />}
        end={<ToolbarButton icon={<Menu className="icon" />} label="Lookup" compact onClick={onLookup} />}
      />
    </header>
    <main className="content">
      <Section title="One of a list">
        <div className="field-grid">
          <Single label="Role" options={withNegatives} other />
          <Single label="Chosen" options={withNegatives} start={roles[5]} />
          <Single label="Disabled" options={roles} start={roles[5]} disabled />
          <Single label="Diagnosis" options={codes} />
          <Single label="Fifty" options={codes.slice(0, 50)} />
          <Single
            label="Faulty"
            options={roles}
            start={{id: 99, name: 'Left the service'}}
            error="Kindly select a new one from the picklist"
          />
          <Single label="Plain" options={withNegatives} plain />
        </div>
      </Section>
      <Section title="Several of a list">
        <div className="field-grid">
          <Multi label="Roles" />
          <Multi label="Chips" chips />
          <Multi label="Faulty roles" error="Two roles exclude each other" />
        </div>
      </Section>
      <Section title="Rows that slide">
        <Rows />
      </Section>
      <Section title="Cards">
        <AccordionCard heading="Mental" isCheckMark content={<p>Alert</p>} />
        <AccordionCard heading="Neuro" content={<p>Alert</p>} />
        <ToggleCard />
      </Section>
      <Section title="Switches and buttons">
        <Switches />
      </Section>
      <Section title="Bars that open a choice">
        <Bars />
        <Rollover />
      </Section>
      <Section title="Waiting">
        <Spinner inline />
      </Section>
    </main>
    <ScrollToTopButton />
  </div>
);

/**
 * Only one of the two pages is mounted at a time, so the lookup list takes the whole screen and
 * the controls start afresh on return.
 */
function Pages() {
  const [lookup, setLookup] = useState(false);
  return lookup ? <Lookup onDone={() => setLookup(false)} /> : <Controls onLookup={() => setLookup(true)} />;
}

/**
 * Without a root element nothing is rendered and no error is thrown. In development StrictMode
 * runs renders and effects twice, which brings out controls that depend on running once.
 */
const root = document.getElementById('root');
if (root)
  createRoot(root).render(
    <StrictMode>
      <Provider store={legacy_createStore(rootReducer)}>
        <Pages />
      </Provider>
    </StrictMode>,
  );
