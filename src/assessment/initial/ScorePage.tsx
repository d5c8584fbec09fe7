/*
 * Gives the score pages their common frame, with a way back and the buttons Clear and Save, and a
 * heading that shows a total. The pages bring their fields as children and the actions for Clear
 * as a list. Sum leaves the number out when it is null, but shows a 0.
 */
import type {ReactNode} from 'react';
import {useGo} from '../../platform/navigation';
import {TabRoutes} from '../../platform/routes';
import {type Action, batch} from '../../platform/slice';
import {useApp} from '../../platform/useApp';
import {ReportPage} from '../../report/ReportPage';
import {text} from '../../resources/text';
import {initialAssessment, NEURO} from './initialAssessment';
import './score.css';

interface ScorePageProps {
  readonly id: string;
  readonly title: string;
  /** What Clear dispatches. */
  readonly clear: readonly Action[];
  readonly children: ReactNode;
}
/** A score of the neuro section. Each choice is stored at once: Save only leads back. */
export function ScorePage({id, title, clear, children}: ScorePageProps) {
  const {put} = useApp();
  const go = useGo();
  // Neuro is selected before the navigation, so the hub has the section to which the scores
  // belong.
  const back = () => {
    put(initialAssessment.do.SET_SELECTED_OPTION(NEURO));
    go(TabRoutes.INITIAL_ASSESSMENT);
  };
  // Clear puts the page's actions as one batch, in the order given, and stays on the page.
  const foot = (
    <div className="buttons">
      <button type="button" className="button danger" onClick={() => put(batch(clear))}>
        {text('common.buttons.Clear')}
      </button>
      <button type="button" className="button primary" onClick={() => go(TabRoutes.INITIAL_ASSESSMENT)}>
        {text('common.buttons.Save')}
      </button>
    </div>
  );
  return (
    <ReportPage id={id} title={title} back={back} foot={foot}>
      {children}
    </ReportPage>
  );
}

/** The total over what makes it. */
export const Sum = ({label, total, children}: {readonly label: string; readonly total: number | null; readonly children: ReactNode}) => (
  <div className="field-grid sum">
    <h2 className="section-title">
      {label}
      {total !== null && <output>{total}</output>}
    </h2>
    {children}
  </div>
);
