/*
 * Lists the actions that the state holds for the timeline and opens the route of the chosen one,
 * beginning a procedure where the route belongs to one.
 */
import {LookupListPage} from '../platform/frame/LookupListPage';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import {procedures} from './kinds';
import {beginProcedure} from './procedure';

/** What can be added to the timeline. */
export default function TimelineActionsChooser() {
  const app = useApp();
  const go = useGo();
  const actions = useValue(state => state.timeline.actionsList);
  return (
    <LookupListPage
      options={actions.map(action => ({...action}))}
      isAlphabeticalList={false}
      listHeader="Actions"
      dividerText="Actions"
      backAction={() => go(TabRoutes.TIMELINE_TAB)}
      action={({action: route}) => {
        // The action member of an option holds its route. One that fits no kind is just opened,
        // and no procedure is begun.
        const chosen = procedures.find(({kind}) => kind.route === route);
        go(String(route));
        if (chosen) beginProcedure(app, chosen);
      }}
    />
  );
}
