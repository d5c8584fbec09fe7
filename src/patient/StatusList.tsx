/*
 * Draws one multiple choice of the demographics as a page, with its options, chosen values and
 * setter handed in by the caller. A pick computes the next list from the chosen one and puts it
 * into the store, from where the ticks are drawn again; there is no draft to save or discard.
 */
import {holds, toggled} from '../controls/choices/description';
import {OptionList} from '../controls/choices/OptionList';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import type {Creator} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import type {Options} from '../reference/picklistOption';
import {ReportPage} from '../report/ReportPage';
import type {State} from '../state';
import {openPanel} from './panels';
import {PatientPanel, patientInformation} from './patientInformation';

interface StatusListProps {
  readonly id: string;
  readonly title: string;
  readonly options: (state: State) => Options;
  /**
   * Has to select the same list that `set` replaces, or a tick would be worked out from one list
   * and written over another.
   */
  readonly values: (state: State) => Options;
  /**
   * Receives the whole new list, not just the option that was picked.
   */
  readonly set: Creator<[values: Options]>;
}
/** A list of the demographics that has a page of its own: each tick is stored at once. */
export function StatusList({id, title, options, values, set}: StatusListProps) {
  const app = useApp();
  const go = useGo();
  const chosen = useValue(values);
  const back = () => {
    app.put(patientInformation.do.ENABLE_PAGE_SCROLL(true));
    openPanel(app, go, PatientPanel.DEMOGRAPHICS, TabRoutes.PATIENT_DEMOGRAPHICS);
  };
  return (
    <ReportPage id={id} title={title} back={back} ownToolbar isList>
      <OptionList
        ticks
        columns
        groups={[{options: useValue(options)}]}
        isChosen={option => holds(chosen, option.id)}
        onPick={option => app.put(set(toggled(chosen, option)))}
      />
    </ReportPage>
  );
}
