import {type ReactNode, useRef, useState} from 'react';
import {performWithMutexHOG} from '../platform/reportLock';
import {Toast} from '../platform/Toast';
import {useApp} from '../platform/useApp';
import {openReportId} from './engine/home';
import {isGone, retryFailedSaves} from './engine/saves';

/** For the Save button of a page whose changes are stored at once: tells whether all of them are. */
export function useSaved(done: string): readonly [save: () => void, toast: ReactNode] {
  const {state} = useApp();
  const [saved, setSaved] = useState<boolean>();
  const presses = useRef(0);
  const save = () => {
    // What is told of an earlier save says nothing of this one, not even when it is told late.
    const press = ++presses.current;
    setSaved(undefined);
    void performWithMutexHOG('saved', async () => {
      const pcrId = openReportId(state());
      const isStored = !isGone(pcrId) && (await retryFailedSaves(pcrId));
      if (press === presses.current) setSaved(isStored);
    });
  };
  const toast = saved !== undefined && (
    <Toast
      tone={saved ? undefined : 'danger'}
      text={saved ? done : 'The last changes could not be stored on this device'}
      duration={2000}
      onClose={() => setSaved(undefined)}
    />
  );
  return [save, toast];
}
