import {useGo, useLeave} from '../platform/navigation';
import {useApp, useValue} from '../platform/useApp';
import {ask} from './ask';
import type {Work} from './unsaved';

/**
 * For the pages of such work: whether some of it isn't saved, and the way out, which asks before it is given up.
 * The device's own Back asks nobody: who leaves by it comes back to the question.
 */
export function useUnsaved({pages, question, isUnsaved, drop}: Work): readonly [unsaved: boolean, leave: (next: () => void) => void] {
  const app = useApp();
  const go = useGo();
  const leave = (next: () => void) => {
    const giveUp = () => {
      drop(app);
      next();
    };
    if (isUnsaved(app.state())) app.put(ask(question, giveUp));
    else giveUp();
  };
  useLeave(() => {
    const {pathname} = location;
    if (isUnsaved(app.state())) go(pages[0]);
    leave(() => {
      if (location.pathname !== pathname) go(pathname);
    });
  }, pages);
  return [useValue(isUnsaved), leave];
}
