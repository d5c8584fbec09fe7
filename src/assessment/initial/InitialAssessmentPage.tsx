/*
 * Shows the initial assessment as a hub of four entries, each opening its own content component.
 * The open entry is kept in the store as selectedOption, so other code can choose it by
 * dispatching SET_SELECTED_OPTION before leading here. A setter name passed along with the
 * navigation is turned into such an option, too.
 */
import {type ComponentType, useEffect} from 'react';
import {usePassed} from '../../platform/navigation';
import {useApp} from '../../platform/useApp';
import {type HubEntry, HubPage} from '../../report/HubPage';
import {AirwayContent} from './AirwayContent';
import {CardioContent} from './CardioContent';
import {enterInitialAssessment, initialAssessment, NEURO, optionOf} from './initialAssessment';
import {NeuroContent} from './NeuroContent';
import {RespiratoryContent} from './RespiratoryContent';
import {respiratory} from './respiratory';
import './initialAssessment.css';

/** Every choice folds the breath sounds away. */
const before = [respiratory.do.SET_ACCORDION_OPEN(false)];
/**
 * The option is built from the name: 'Neuro' becomes 'InitialAssessment/NEURO', so a changed name
 * changes the stored key as well.
 */
const entry = (name: 'Neuro' | 'Airway' | 'Respiratory' | 'Cardio', detail: string, Content: ComponentType): HubEntry => ({
  option: `InitialAssessment/${name.toUpperCase()}`,
  title: name,
  detail,
  testId: name,
  before,
  Content,
});
const entries = [
  entry('Neuro', 'Motor & Sensory, Consiousness', NeuroContent),
  entry('Airway', 'Intubation, Airway Exam', AirwayContent),
  {...entry('Respiratory', 'Breath Sounds, O2, FiO2', RespiratoryContent), segment: 'Resp.'},
  entry('Cardio', 'Pulses, Monitoring, Temperature', CardioContent),
];

/** What the crew finds first, section by section. */
export default function InitialAssessmentPage() {
  const app = useApp();
  // The arrow hands on the result of enterInitialAssessment, and React would run a returned
  // function as cleanup.
  useEffect(() => enterInitialAssessment(app), [app]);
  // Who comes from the list of errors finds the field.
  const {setter} = usePassed<{readonly setter: string}>();
  // Effects run in the order of their declaration, so the option for a passed setter is put after
  // the entry above.
  useEffect(() => {
    if (setter) app.put(initialAssessment.do.SET_SELECTED_OPTION(optionOf(setter)));
  }, [app, setter]);
  return (
    <HubPage
      id="InitialAssessmentPage"
      contentId="ia-main-content"
      title="Initial Assessment"
      backTestId="BackButton"
      entries={entries}
      selected={({initialAssessment}) => initialAssessment.selectedOption}
      select={initialAssessment.do.SET_SELECTED_OPTION}
      start={() => NEURO}
    />
  );
}
