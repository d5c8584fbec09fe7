import type {ReactNode} from 'react';
import {Spinner} from '../controls/Spinner';
import {BackButton, Toolbar, ToolbarButton} from '../controls/Toolbar';
import {type Alert, okButton, showAlert} from '../platform/failures';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo, useLeave} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import type {Put} from '../platform/store';
import {useApp, useValue} from '../platform/useApp';
import {useGuard} from '../platform/useGuard';
import {text} from '../resources/text';
import {timeline} from './engine/timeline';

interface EntryPageProps {
  readonly id: string;
  readonly contentId?: string;
  readonly title: string;
  /** Whether the entry has its date and time. Who saves means what the page suggests, too. */
  readonly mayLeave: (saves: boolean) => boolean;
  /** What else keeps the page open. */
  readonly missing?: () => readonly string[];
  /** Where Back leads; the timeline when absent. */
  readonly back?: () => void;
  readonly onLeave?: () => void;
  /** The pages that belong to the entry. */
  readonly related?: readonly string[];
  readonly children: ReactNode;
}
/** They stand at the top of the entry, maybe far above what was typed last. */
const toDateTime = () => document.querySelector('.times-row')?.scrollIntoView({block: 'center'});
const NO_DATE_TIME: Alert = {message: 'Date / Time is required', buttons: [okButton(toDateTime)]};
/** Who is called away, or only looks at an entry that was left so before, needn't invent a time. */
export const withoutDateTime = (leave: () => void): Alert => ({
  ...NO_DATE_TIME,
  buttons: [
    {text: 'Stay', handler: toDateTime},
    {text: 'Leave without it', handler: leave},
  ],
});
/** Tells one thing after the other. */
const telling = (put: Put, [message, ...others]: readonly string[]): Alert | undefined => {
  const next = others.length ? telling(put, others) : undefined;
  return message === undefined ? undefined : {message, buttons: [okButton(next && (() => put(showAlert(next))))]};
};

/** The page of one documented entry. What is typed is saved at once, so Back and Save differ in their way alone. */
export function EntryPage({id, contentId, title, mayLeave, missing, back, onLeave, related, children}: EntryPageProps) {
  const {put} = useApp();
  const go = useGo();
  const loading = useValue(state => state.timeline.procedureLoader);
  const toTimeline = () => go(TabRoutes.TIMELINE_TAB);
  const finish = (way: () => void, saves: boolean) => (mayLeave(saves) ? way() : put(showAlert(NO_DATE_TIME)));
  useGuard(leave => (mayLeave(false) ? telling(put, missing?.() ?? []) : withoutDateTime(leave)), related, true);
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
          start={<BackButton testId="Back" onClick={() => finish(back ?? toTimeline, false)} />}
          end={<ToolbarButton label={text('common.buttons.Save')} testId="Save" onClick={() => finish(toTimeline, true)} />}
        />
      </header>
      <main className="content" id={contentId}>
        {loading ? <Spinner /> : children}
      </main>
    </div>
  );
}
