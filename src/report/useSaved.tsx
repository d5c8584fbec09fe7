import {type ReactNode, useRef, useState} from 'react';
import {performWithMutexHOG} from '../platform/reportLock';
import {Toast} from '../platform/Toast';
import {useApp} from '../platform/useApp';
import {text} from '../resources/text';
import {openReportId} from './engine/home';
import {retryUnsaved} from './engine/saves';

/** For the Save button of a page whose changes are stored at once: tells whether all of them are. */
export function useSaved(done: string): readonly [save: () => void, toast: ReactNode] {
  const app = useApp();
  const [told, setTold] = useState<string>();
  const presses = useRef(0);
  const save = () => {
    const pcrId = openReportId(app.state());
    // What is told of an earlier save says nothing of this one, not even when it is told late.
    const press = ++presses.current;
    setTold(undefined);
    void performWithMutexHOG('saved', async () => {
      const isStored = await retryUnsaved(pcrId, app);
      if (press === presses.current) setTold(isStored ? done : text('chart.lastNotStored'));
    });
  };
  const toast = told !== undefined && (
    <Toast tone={told === done ? undefined : 'danger'} text={told} duration={2000} onClose={() => setTold(undefined)} />
  );
  return [save, toast];
}
