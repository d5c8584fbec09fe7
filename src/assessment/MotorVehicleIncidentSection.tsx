/*
 * Provides the motor vehicle incident card and the guard that the CC / HPI pages share. The card
 * reads its fields from the incident's own slice and brings its own Clear and Save buttons, which
 * work on the incident alone. The guard passes the app and the pending departure to
 * incidentQuestion.
 */
import {part} from '../controls/rows/FormFields';
import {fold, rowsOf} from '../controls/rows/formField';
import {TabRoutes} from '../platform/routes';
import {useApp} from '../platform/useApp';
import {useGuard} from '../platform/useGuard';
import {useSaved} from '../report/useSaved';
import {text} from '../resources/text';
import {cardIf} from './asked';
import {from} from './ccHpi';
import {findingLists} from './diagnosis';
import {clearIncident, incidentQuestion, motorVehicleIncident, saveIncident} from './motorVehicleIncident';

/**
 * Built from findingLists, so a list added there is covered without a change here. The pages that
 * call useIncidentGuard should be the ones named in this array.
 */
const PAGES = [TabRoutes.CC_HPI, ...findingLists.map(({route}) => route)];
/** For CC / HPI and the lists that it opens. */
export function useIncidentGuard() {
  const app = useApp();
  useGuard(leave => incidentQuestion(app, leave), PAGES);
}

/**
 * The toast appears only when saveIncident returns a truthy value, so a save that did not go
 * through is not reported as done.
 */
function IncidentButtons() {
  const app = useApp();
  const [tellSaved, toast] = useSaved('Motor vehicle incident is saved');
  return (
    <div className="buttons wide">
      <button type="button" className="button danger" onClick={() => clearIncident(app)}>
        {text('common.buttons.Clear')}
      </button>
      <button type="button" className="button primary" onClick={() => saveIncident(app) && tellSaved()}>
        {text('common.buttons.Save')}
      </button>
      {toast}
    </div>
  );
}

const {number, single, multi} = rowsOf(motorVehicleIncident);
/** Screen tests know its fields by their labels. */
const known = (label: string) => ({id: label, testId: label});
/**
 * Asked for when DP_MVI is 1 and the patient category has show_mvi set; a trip without a category
 * counts as no. Through cardIf, a card that already holds answers stays in sight even then.
 */
export const vehicleCard = cardIf(
  ({configurations, tripInformation}) => configurations.datapointsConfig.DP_MVI === 1 && Boolean(tripInformation.patientCategory?.show_mvi),
  fold({
    title: 'Motor Vehicle Incident',
    testId: 'MotorVehicleIncident',
    form: {initial: motorVehicleIncident.initial, record: ({motorVehicleIncident}) => motorVehicleIncident},
    rows: [
      number('numberOfVehiclesInvolved', '# of Vehicles Involved', known('# of Vehicles Involved')),
      multi('airbagDeployed', 'Airbag Deployed', {...known('Airbag Deployed'), ...from('airbagDeployedOptions')}),
      single('vehicleImpactSite', 'Vehicle Impact Site', {...known('Vehicle Impact Site'), ...from('vehicleImpactSiteOptions')}),
      single('locationOfPatientInVehicle', 'Location of Patient in Vehicle', {
        ...known('Location of Patient in Vehicle'),
        ...from('locationOfPatientInVehicleOptions'),
      }),
      single('extricationRequired', 'Extrication Required', {...known('Extrication Required'), ...from('extricationRequiredOptions')}),
      part('buttons', IncidentButtons),
    ],
  }),
);
