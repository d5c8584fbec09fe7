import {type ReactNode, useState} from 'react';
import {performWithMutexHOG} from '../platform/reportLock';
import {Toast} from '../platform/Toast';
import {useApp} from '../platform/useApp';
import {openReportId} from './engine/home';
import {retryFailedSaves} from './engine/saves';

/** For the Save button of a page whose changes are stored at once: tells whether all of them are. */
export function useSaved(done: string): readonly [save: () => void, toast: ReactNode] {
  const {state} = useApp();
  const [saved, setSaved] = useState<boolean>();
  const save = () => void performWithMutexHOG('saved', async () => setSaved(await retryFailedSaves(openReportId(state()))));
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
