import '../../src/app.css';
import {createRoot} from 'react-dom/client';
import {Provider} from 'react-redux';
import {legacy_createStore} from 'redux';
import {tripInformation} from '../../src/dispatch/tripInformation';
import {usePath} from '../../src/platform/navigation';
import {TabRoutes} from '../../src/platform/routes';
import {SectionPage} from '../../src/report/SectionPage';
import {groups, reduce} from './sections';

const store = legacy_createStore(reduce);
store.dispatch(tripInformation.do.SET_VEHICLE_MILEAGE_ODOM(1));
store.dispatch(tripInformation.do.SET_EMD_CARD('10-D-1'));
/** What tests look at. */
Object.assign(globalThis, {state: store.getState});

const Page = () =>
  usePath() === TabRoutes.CHART_ROUTE ? <p>Chart</p> : <SectionPage id="Rows" title="Form Rows" saved="All is saved" groups={groups} />;

const root = document.getElementById('root');
if (root)
  createRoot(root).render(
    <Provider store={store}>
      <Page />
    </Provider>,
  );
