import '../../src/app.css';
import {createRoot} from 'react-dom/client';
import {Provider} from 'react-redux';
import {legacy_createStore} from 'redux';
import {tripInformation} from '../../src/dispatch/tripInformation';
import {usePath} from '../../src/platform/navigation';
import {type HubEntry, HubPage} from '../../src/report/HubPage';
import {SectionPage} from '../../src/report/SectionPage';
import {groups, neuroGroup, reduce, type Sections, sampleGroup, shown, workGroups} from './sections';

const store = legacy_createStore(reduce);
store.dispatch(tripInformation.do.SET_VEHICLE_MILEAGE_ODOM(1));
store.dispatch(tripInformation.do.SET_EMD_CARD('10-D-1'));
/** What tests look at. */
Object.assign(globalThis, {state: store.getState});

const Rows = () => <SectionPage id="Rows" title="Form Rows" saved="All is saved" groups={groups} />;
const Work = () => <SectionPage id="Work" title="Work" back="/hub" saved="All is saved" groups={workGroups} />;
const neuroGroups = [neuroGroup];
const Neuro = () => <SectionPage id="Neuro" title="Neuro" back="/hub" saved="All is saved" groups={neuroGroups} />;
const otherGroups = [sampleGroup];
const Others = () => <SectionPage ownToolbar id="Others" title="Others" back="/hub" saved="All is saved" groups={otherGroups} />;

const entries: readonly HubEntry[] = [
  {
    option: 'work',
    title: 'Work',
    detail: 'Employer and business',
    testId: 'WorkEntry',
    route: '/work',
    lines: state => [(state as Sections).workplace.primaryBusiness, (state as Sections).workplace.phoneNumber],
    Content: Work,
  },
  {option: 'neuro', title: 'Neuro', detail: 'When last well', testId: 'NeuroEntry', route: '/neuro', Content: Neuro},
];
const hub = {
  title: 'Hub',
  selected: (state: object) => (state as Sections).shown.option,
  select: shown.do.SET_OPTION,
  start: () => 'work',
  further: [{option: 'others', under: 'neuro', Content: Others}],
};
const segments = entries.map(({route, ...entry}) => entry);

const PAGES: Readonly<Record<string, () => React.ReactNode>> = {
  '/tabs/chart': () => <p>Chart</p>,
  '/hub': () => <HubPage {...hub} id="Hub" entries={entries} heading="All of it" />,
  '/segments': () => <HubPage {...hub} id="Segments" entries={segments} />,
  '/work': Work,
  '/neuro': Neuro,
};
function Page() {
  const Shown = PAGES[usePath()] ?? Rows;
  return <Shown />;
}

const root = document.getElementById('root');
if (root)
  createRoot(root).render(
    <Provider store={store}>
      <Page />
    </Provider>,
  );
