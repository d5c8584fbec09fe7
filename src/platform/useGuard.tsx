import {useEffect, useEffectEvent} from 'react';
import {type Alert, showAlert} from './failures';
import {guard} from './guards';
import {belongsTo} from './navigation';
import {useApp} from './useApp';

/**
 * Says what keeps the page open, whichever way the crew wants to leave it: tabs, menu, links, the device's own Back.
 *
 *   useGuard(() => (isComplete() ? undefined : {message: 'Date / Time is required'}));
 *   useGuard(leave => (isSaved() ? undefined : {message: 'Give it up?', buttons: answers(leave)}));
 *
 * The pages that are `related` belong to this one: opening them asks nothing, and they have the same guard.
 * Where all `isStored`, a question is no reason to close the menu or to hold up an upload.
 */
export function useGuard(reason: (leave: () => void) => Alert | undefined, related: readonly string[] = [], isStored = false) {
  const {put} = useApp();
  const look = useEffectEvent((leave: () => void, path: string) => {
    const alert = belongsTo(related, path) ? undefined : reason(leave);
    return alert && {isQuestion: !isStored && (alert.buttons?.length ?? 0) > 1, tell: () => void put(showAlert(alert))};
  });
  useEffect(() => guard((leave, path) => look(leave, path)), []);
}
