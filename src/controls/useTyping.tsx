import {createContext, useCallback, useContext, useEffect, useMemo, useState} from 'react';

/** Told by a field whether the crew is typing in it. */
export const Typing = createContext<(typing: boolean) => void>(() => {});

/** For a field that is typed in: says so to those around, for as long as it is there. */
export function useTyping() {
  const tell = useContext(Typing);
  const [typing, setTyping] = useState(false);
  useEffect(() => {
    if (!typing) return;
    tell(true);
    return () => tell(false);
  }, [typing, tell]);
  return setTyping;
}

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
