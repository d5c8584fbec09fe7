import {createContext, useCallback, useContext, useMemo, useState} from 'react';

/** Told by a field whether the crew is typing in it. */
export const Typing = createContext<(typing: boolean) => void>(() => {});

/** Whether the crew is typing in a field within; what says so to those around, too. */
export function useTypingWithin() {
  const outer = useContext(Typing);
  const [typing, setTyping] = useState(false);
  const tell = useCallback(
    (typing: boolean) => {
      setTyping(typing);
      outer(typing);
    },
    [outer],
  );
  return useMemo(() => ({typing, tell}), [typing, tell]);
}
