import type {Level, RemoteLogClient} from './client';
import type {NRemoteLog} from './nRemoteLog';
import type {Settings} from './start';
import {isSwitchedOn} from './switches';

/** Loaded only where something is sent; what is told before it has arrived waits for it. */
let library: Promise<NRemoteLog> | undefined;
let keepHere: readonly object[] = [];

/** A log that fails never stops the work that it tells of. */
const tell = (line: (log: NRemoteLog) => void) => void library?.then(line).catch(() => {});

export const remoteLog = {
  /** Needs the application's id at the service. */
  start({appId, ...settings}: Partial<Settings> & Pick<Settings, 'release'>): void {
    if (!appId || !isSwitchedOn()) return;
    library = import('./start').then(({start}) => {
      keepHere = [{ignoreLogEntry: true}];
      return start({appId, ...settings});
    });
    library.catch(error => console.warn('Remote logging could not be started', error));
  },
  log: (level: Level, ...values: readonly unknown[]) => tell(log => log[level](...values)),
  identify: (...user: Parameters<RemoteLogClient['identify']>) => tell(log => log.identify(...user)),
  /** Comes first in a console line that must not leave the device. */
  keepHere: () => keepHere,
};
