/*
 * Shows one card for each member of the crew list and lets the crew clear all exposures after a
 * question. The cards are built from the list in the store, and edits go through `exposureForm`
 * rather than through state of the page. Going back closes the cards before the chart is opened.
 */
import {useMemo} from 'react';
import {Message} from '../controls/fields/Field';
import {FormGroups, part} from '../controls/rows/FormFields';
import {group} from '../controls/rows/formField';
import {ToolbarButton} from '../controls/Toolbar';
import {answers, showAlert} from '../platform/failures';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {ReportPage} from '../report/ReportPage';
import {text} from '../resources/text';
import type {State} from '../state';
import {clearExposures, closeCards, exposureForm, isNobodyExposed, personCard} from './exposure';

/**
 * Made once outside the component, so that every card gets the same part on every render.
 */
const gone = part('gone', () => (
  <div className="wide">
    <Message>{text('exposure.crewError')}</Message>
  </div>
));

const groupsOf = (people: State['exposure']['crewList']) => [
  group({title: 'Exposure details, protective equipment', form: exposureForm, rows: people.map(person => personCard(person, gone))}),
];

/** What each of the crew was exposed to, and what they wore. */
export default function ExposurePage() {
  const {put, state} = useApp();
  const go = useGo();
  const people = useValue(({exposure}) => exposure.crewList);
  // The cards are built anew only when the store holds another crew list; other renders reuse the
  // same groups.
  const groups = useMemo(() => groupsOf(people), [people]);
  const isEmpty = useValue(isNobodyExposed);
  const leave = () => {
    // Closing comes before leaving and works on the state at the press, not on that of the last
    // render.
    put(batch(closeCards(state())));
    go(TabRoutes.CHART_ROUTE);
  };
  // The state is read inside the answer, so what is cleared is what the report holds when the crew
  // confirms, not when the question came up.
  const clear = () =>
    put(
      showAlert({
        message: text('exposure.clearAll'),
        buttons: answers(() => put(batch(clearExposures(state())))),
      }),
    );
  return (
    <ReportPage
      id="ExposurePage"
      title="Exposure"
      back={leave}
      end={<ToolbarButton label={text('common.buttons.Save')} testId="Save" onClick={() => go(TabRoutes.CHART_ROUTE)} />}
      foot={
        <div className="buttons">
          <button type="button" className="button danger" data-testid="ClearAll" disabled={isEmpty} onClick={clear}>
            {text('common.buttons.ClearAll')}
          </button>
        </div>
      }
    >
      <FormGroups groups={groups} />
    </ReportPage>
  );
}
