/*
 * Shows the row groups of the sections module as whole pages, chosen by the browser's path. One
 * store, built from the application's reducer plus the sample slices, feeds all of them, so a
 * value typed on one page is there on the next until the document is loaded again. The store is
 * filled and exposed as a global before anything is rendered.
 */
import '../../src/app.css';
import {createRoot} from 'react-dom/client';
import {Provider} from 'react-redux';
import {legacy_createStore} from 'redux';
import {Stepper} from '../../src/devices/Stepper';
import {TickList} from '../../src/devices/TickList';
import {followBrowser, usePath} from '../../src/platform/navigation';
import {type HubEntry, HubPage} from '../../src/report/HubPage';
import {SectionPage} from '../../src/report/SectionPage';
import {cardGroups, chosenGroups, foldGroups, paperGroups, reduce, rowGroups, type Sections, samples, shown} from './sections';

const store = legacy_createStore(reduce);
// A plate must be there before the first render: with an empty one the folded group is hidden and
// Mileage is disabled.
store.dispatch(samples.do.SET_PLATE('10-D-1'));
/** What tests look at. */
Object.assign(globalThis, {state: store.getState});

const saved = 'All is saved';
const Folded = () => <SectionPage id="Folded" title="Folded" back="/hub" saved={saved} groups={foldGroups} />;
const Chosen = () => <SectionPage id="Chosen" title="Chosen" back="/hub" saved={saved} groups={chosenGroups} />;
const Others = () => <SectionPage ownToolbar id="Others" title="Others" back="/hub" saved={saved} groups={paperGroups} />;

const entries: readonly HubEntry[] = [
  {
    option: 'work',
    title: 'Work',
    detail: 'What unfolds',
    testId: 'WorkEntry',
    route: '/folded',
    Content: Folded,
    // The cast is needed because samples is added by this gallery's reducer and is not part of the
    // application's state type.
    lines: state => [(state as Sections).samples.plate, (state as Sections).samples.ssn],
  },
  {option: 'chosen', title: 'Chosen', detail: 'What is chosen', testId: 'ChosenEntry', route: '/chosen', Content: Chosen},
];
/**
 * Shared by both hub pages, which therefore keep the same selection in the shown slice. The option
 * 'others' has no entry of its own; it is reached when the Others button among the chosen groups
 * dispatches SET_OPTION, and it belongs under 'chosen'.
 */
const hub = {
  title: 'Hub',
  selected: (state: object) => (state as Sections).shown.option,
  select: shown.do.SET_OPTION,
  start: () => 'work',
  further: [{option: 'others', under: 'chosen', Content: Others}],
};
/**
 * The same entries with the route taken out, so that the hub can be seen with entries that have no
 * address.
 */
const segments = entries.map(({route, ...entry}) => entry);
const steps = [{name: 'Monitor'}, {name: 'Events', skipped: true}, {name: 'Reports'}, {name: 'Import'}];
const events = ['Monitor On', 'Aspirin'].map(name => ({id: name, name, cells: <span>{name}</span>, more: () => <p>SpO2 91</p>}));

/** The pages of this gallery by their addresses; any other shows the rows. */
const PAGES: Readonly<Record<string, () => React.ReactNode>> = {
  '/tabs/chart': () => <p>Chart</p>,
  '/cards': () => <SectionPage id="Cards" title="Cards" saved={saved} groups={cardGroups} />,
  '/paper': () => <SectionPage id="Paper" title="Paper" saved={saved} groups={paperGroups} />,
  '/hub': () => <HubPage {...hub} id="Hub" entries={entries} heading="All of it" />,
  '/segments': () => <HubPage {...hub} id="Segments" entries={segments} />,
  '/steps': () => (
    <SectionPage id="Steps" title="Steps" saved={saved} groups={[]} under={<Stepper steps={steps} current={2} />}>
      <TickList rows={events} ticked={new Set(['Aspirin'])} titles={<span>Event</span>} allLabel="Import All" className="" />
    </SectionPage>
  ),
  '/folded': Folded,
  '/chosen': Chosen,
};
/**
 * A path that is not a key of PAGES, such as the address of the gallery's own HTML page, falls
 * through to the page with all the rows.
 */
function Page() {
  const Shown = PAGES[usePath()] ?? (() => <SectionPage id="Rows" title="Form Rows" saved={saved} groups={rowGroups} />);
  return <Shown />;
}

followBrowser();
const root = document.getElementById('root');
if (root)
  createRoot(root).render(
    <Provider store={store}>
      <Page />
    </Provider>,
  );
