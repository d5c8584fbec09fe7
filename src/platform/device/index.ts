import type {ReportDatabase} from '../pcrStore';

export type Permission = 'granted' | 'denied' | 'prompt' | 'prompt-with-rationale';
export interface LocalNotification {
  readonly id: number;
  readonly title: string;
  readonly body: string;
  readonly at: Date;
}

/** A picture as reports hold it. */
export interface Photo {
  readonly base64String: string;
  /** "jpeg". */
  readonly format: string;
}

/** The camera, looking for the code on the back of a licence. */
export interface CodeScanner {
  /** The text of the code in sight, if there is one. */
  readonly read: () => Promise<string | undefined>;
  readonly stop: () => void;
  /** Absent where the camera can't. */
  readonly zoom?: (factor: number) => Promise<void>;
  readonly torch?: (on: boolean) => Promise<void>;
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
  /** Opens a service's reports. On phones and tablets they are encrypted; `lost` hears once when the key of older ones is gone. */
  readonly openReports: (serviceId: string, lost: () => void) => ReportDatabase;
  /** Nothing when the crew has taken none. */
  readonly takePhoto: () => Promise<Photo | undefined>;
  /** Shows the camera's picture in a video element; absent in browsers. */
  readonly scanCode?: (video: HTMLVideoElement) => Promise<CodeScanner>;
  /** How the shell gets new versions of the application; browsers fetch them by themselves. */
  readonly liveUpdates?: () => Promise<object>;
  /** Where it is; nothing when that can't be told, or may not be. */
  readonly position: () => Promise<{readonly latitude: number; readonly longitude: number} | undefined>;
  readonly notifications: {
    readonly permission: () => Promise<Permission>;
    /** Asks the crew, unless it has answered. Browsers let only a press ask, before anything is awaited. */
    readonly request: () => Promise<void>;
    readonly schedule: (notification: LocalNotification) => Promise<void>;
    /** The ids of those that are still to come. */
    readonly pending: () => Promise<readonly number[]>;
    readonly cancel: (ids: readonly number[]) => Promise<void>;
  };
}

/** The build chooses: see `imports` in package.json. */
export {device} from '#device';
