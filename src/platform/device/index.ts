import {browser} from './browser';

export type Permission = 'granted' | 'denied' | 'prompt' | 'prompt-with-rationale';
export interface LocalNotification {
  readonly id: number;
  readonly title: string;
  readonly body: string;
  readonly at: Date;
}

/** What the application needs of the machine it runs on. */
export interface Device {
  readonly platform: 'web' | 'ios' | 'android';
  /** Runs in the shell of a phone or tablet. */
  readonly isNative: boolean;
  /** The tag of the user's language: "en-US". */
  readonly language: () => string;
  readonly online: () => boolean;
  /** Tells of each change between online and offline; gives the way to stop. */
  readonly onConnection: (listener: () => void) => () => void;
  /** Asks the platform never to clear what the application has stored. */
  readonly keepStorage: () => Promise<void>;
  readonly notifications: {
    readonly permission: () => Promise<Permission>;
    readonly request: () => Promise<Permission>;
    readonly schedule: (notification: LocalNotification) => Promise<void>;
    /** The ids of those that are still to come. */
    readonly pending: () => Promise<readonly number[]>;
    readonly cancel: (ids: readonly number[]) => Promise<void>;
  };
}

export const device: Device = browser;
