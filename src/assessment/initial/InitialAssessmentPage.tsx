import {type ComponentType, useEffect} from 'react';
import {usePassed} from '../../platform/navigation';
import {useApp} from '../../platform/useApp';
import {type HubEntry, HubPage} from '../../report/HubPage';
import {text} from '../../resources/text';
import {AirwayContent} from './AirwayContent';
import {CardioContent} from './CardioContent';
import {enterInitialAssessment, initialAssessment, NEURO, optionOf} from './initialAssessment';
import {NeuroContent} from './NeuroContent';
import {RespiratoryContent} from './RespiratoryContent';
import {respiratory} from './respiratory';
import './initialAssessment.css';

/** Every choice folds the breath sounds away. */
const before = [respiratory.do.SET_ACCORDION_OPEN(false)];
const entry = (name: 'Neuro' | 'Airway' | 'Respiratory' | 'Cardio', segment: string, Content: ComponentType): HubEntry => ({
  option: `InitialAssessment/${name.toUpperCase()}`,
  title: text(`fullChart.patient.initialAssessment.${name}`),
  detail: text(`fullChart.patient.initialAssessment.${name}Details`),
  testId: name,
  segment,
  before,
  Content,
});
const entries = [
  entry('Neuro', text('neuro.Neuro'), NeuroContent),
  entry('Airway', text('initialAssessmentAirway.Airway'), AirwayContent),
  entry('Respiratory', text('respiratory.Respiratory'), RespiratoryContent),
  entry('Cardio', text('cardio.Cardio'), CardioContent),
];

/** What the crew finds first, section by section. */
export default function InitialAssessmentPage() {
  const app = useApp();
  useEffect(() => enterInitialAssessment(app), [app]);
  // Who comes from the list of errors finds the field.
  const {setter} = usePassed<{readonly setter: string}>();
  useEffect(() => {
    if (setter) app.put(initialAssessment.do.SET_SELECTED_OPTION(optionOf(setter)));
  }, [app, setter]);
  return (
    <HubPage
      id="InitialAssessmentPage"
      contentId="ia-main-content"
      title={text('fullChart.patient.initialAssessment.InitialAssessment')}
      backTestId="BackButton"
      entries={entries}
      selected={({initialAssessment}) => initialAssessment.selectedOption}
      select={initialAssessment.do.SET_SELECTED_OPTION}
      start={() => NEURO}
    />
  );
}
