/** The client of an outside remote-logging service. The default one sends nothing. */
export interface RemoteLogClient {
  log(level: 'log' | 'info' | 'warn' | 'debug' | 'error', line: string): void;
  identify(userId: string, traits: {readonly name: string}): void;
}

let client: RemoteLogClient = {log: () => {}, identify: () => {}};

export const nRemoteLog = {
  connect: (to: RemoteLogClient) => {
    client = to;
  },
  log: (...line: Parameters<RemoteLogClient['log']>) => client.log(...line),
  identify: (...user: Parameters<RemoteLogClient['identify']>) => client.identify(...user),
};
