import type {ReactNode} from 'react';
import {Spinner} from '../controls/Spinner';
import {BackButton, Toolbar, ToolbarButton} from '../controls/Toolbar';
import {okButton, showAlert} from '../platform/failures';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo, useLeave} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import type {Put} from '../platform/store';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {timeline} from './engine/timeline';

interface EntryPageProps {
  readonly id: string;
  readonly contentId?: string;
  readonly title: string;
  readonly mayLeave: (saves: boolean) => boolean;
  /** What else keeps the page open. */
  readonly missing?: () => readonly string[];
  /** Where Back leads; the timeline when absent. */
  readonly back?: () => void;
  readonly onLeave?: () => void;
  readonly children: ReactNode;
}
/** Tells one thing after the other. */
const telling = (put: Put, [message, ...others]: readonly string[]) => {
  if (!message) return;
  const handler = () => telling(put, others);
  put(showAlert({message, buttons: [okButton(handler)]}));
};

/** The page of one documented entry. What is typed is saved at once, so Back and Save differ in their way alone. */
export function EntryPage({id, contentId, title, mayLeave, missing, back, onLeave, children}: EntryPageProps) {
  const {put} = useApp();
  const go = useGo();
  const loading = useValue(state => state.timeline.procedureLoader);
  const toTimeline = () => go(TabRoutes.TIMELINE_TAB);
  const leave = (way: () => void, saves: boolean) => {
    const refused = mayLeave(saves) ? (missing?.() ?? []) : ['Date / Time is required'];
    if (refused.length) telling(put, refused);
    else way();
  };
  useLeave(() => {
    onLeave?.();
    put(timeline.do.SET_PROCEDURE_LOADER(false));
  });
  return (
    <div className="page" id={id}>
      <header>
        <PcrTitleHeader />
        <Toolbar
          title={title}
          start={<BackButton testId="Back" onClick={() => leave(back ?? toTimeline, false)} />}
          end={<ToolbarButton label={text('common.buttons.Save')} testId="Save" onClick={() => leave(toTimeline, true)} />}
        />
      </header>
      <main className="content" id={contentId}>
        {loading ? <Spinner /> : children}
      </main>
    </div>
  );
}
