/*
 * Shows one list of findings, picked by matching the current path against the routes in
 * findingLists. Findings reads the chosen values from the diagnosis slice and writes each change
 * back through the list's own set, so one component serves all the lists. Both the back control
 * and the Save button run the same check before they return to CC / HPI.
 */
import {useMemo} from 'react';
import {SegmentSelectSection} from '../controls/choices/SegmentSelectSection';
import {showAlert} from '../platform/failures';
import {useGo, usePath} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {ReportPage} from '../report/ReportPage';
import {text} from '../resources/text';
import {type FindingList, findingLists, lacksPrimary} from './diagnosis';
import {useIncidentGuard} from './MotorVehicleIncidentSection';
import '../additional/presence.css';
import './FindingsPage.css';

const About = ({title, groups}: FindingList) => (
  <div className="stack">
    <h2>{title} Types</h2>
    {groups.map(({id, name, about}) => (
      <section key={id}>
        <h3>{name}</h3>
        <p>{about}</p>
      </section>
    ))}
  </div>
);

function Findings({list}: {readonly list: FindingList}) {
  const {put, state} = useApp();
  const go = useGo();
  const {title, groups, testIds} = list;
  const options = useValue(list.options);
  const diagnosis = useValue(({diagnosis}) => diagnosis);
  // The list comes from a constant table, so the explanation is built once for as long as this
  // list is shown.
  const info = useMemo(() => <About {...list} />, [list]);
  useIncidentGuard();
  // Each choice is stored at once. The tabs let the crew go: the service's usual findings may lack a primary one, too.
  const back = () => {
    // Reads the state at the time of the click, not the values of the last render. While a primary
    // finding is lacking, the alert appears and the page stays; otherwise it goes to CC / HPI.
    if (lacksPrimary(list.values(state().diagnosis))) put(showAlert({message: text('diagnosis.primaryNotPresentError')}));
    else go(TabRoutes.CC_HPI);
  };
  // Save writes nothing itself, since the values are already in the slice. Clear All goes through
  // the same set as a choice, with an empty list.
  const foot = (
    <div className="buttons">
      <button type="button" className="button danger" data-testid="ClearAll" onClick={() => put(batch(list.set([])))}>
        {text('common.buttons.ClearAll')}
      </button>
      <button
        type="button"
        className="button primary"
        id={testIds.save === 'Save' ? undefined : 'multiselect-modal-save-button'}
        data-testid={testIds.save}
        onClick={back}
      >
        {text('common.buttons.Save')}
      </button>
    </div>
  );
  return (
    <ReportPage id={`${title.trim()}Page`} title={title} back={back} foot={foot}>
      <SegmentSelectSection
        id="findings"
        label={title.trim()}
        options={options}
        segments={groups}
        values={list.values(diagnosis)}
        info={info}
        onChange={values => put(batch(list.set(values)))}
      />
    </ReportPage>
  );
}

/** Organ systems, symptoms and impressions: what was found, and how much it counts. */
export default function FindingsPage() {
  const path = usePath();
  const list = findingLists.find(({route}) => route === path);
  // The key remounts the component when the path moves to another list, so no local state carries
  // over. A path without a list shows nothing.
  return list && <Findings key={path} list={list} />;
}
