/*
 * Offers the application what a browser page can do as a device: connection state, report storage,
 * photos, position and notifications. Where the browser lacks a feature or the user declines,
 * photos and position come back as undefined and notifications count as denied, so callers need no
 * special case. Scheduled notifications live in a map of timers that scheduling, firing and
 * cancelling keep in step.
 */
import {ServiceDatabase} from '../database';
import type {ReportDatabase} from '../pcrStore';
import type {Device, LocalNotification, Permission, Photo} from '.';
import {smallPhoto} from './smallPhoto';

/**
 * Timers by notification id. An entry leaves when it fires or is cancelled, so the keys are what
 * is still to come.
 */
const scheduled = new Map<number, ReturnType<typeof setTimeout>>();
const permissionOf = (state: NotificationPermission): Permission => (state === 'default' ? 'prompt' : state);
/**
 * Asked before each use of Notification.permission, since naming a missing global would throw.
 */
const canNotify = () => 'Notification' in globalThis;

/** Phones let only the service worker show one. */
async function show({id, title, body}: LocalNotification) {
  // Android shows it also over the open application, which tells the same itself.
  if (/android/i.test(navigator.userAgent) && document.visibilityState === 'visible') return;
  // With the id as tag, a notification shown again replaces its predecessor instead of standing
  // beside it.
  const options = {body, silent: true, tag: String(id)};
  // Without a service worker this gives undefined, and the page shows the notification itself.
  const worker = await navigator.serviceWorker?.getRegistration();
  if (worker) await worker.showNotification(title, options);
  else new Notification(title, options);
}

function openReports(serviceId: string): ReportDatabase {
  const database = new ServiceDatabase(serviceId);
  const table = database.pcrDocs.name;
  return {
    // The index finds the user's reports; they are then sorted newest first in memory.
    perUser: userId => database.getWhereAttributeEquals('createdBy', userId, table, {orderBy: 'createDateTime', asc: false}),
    get: pcrId => database.get(pcrId, table),
    add: record => database.add(record, table),
    change: (pcrId, change) => database.change(pcrId, table, change),
    remove: pcrId => database.remove(pcrId, table),
  };
}

async function takePhoto(): Promise<Photo | undefined> {
  const camera = {type: 'file', accept: 'image/*', capture: 'environment', hidden: true};
  const input = Object.assign(document.createElement('input'), camera);
  // Safari on iPads may drop one outside the document before the picture comes.
  document.body.append(input);
  try {
    // Both outcomes settle the promise, so closing the camera without a picture doesn't leave the
    // caller waiting.
    const file = await new Promise<File | undefined>(done => {
      input.oncancel = () => done(undefined);
      input.onchange = () => done(input.files?.[0]);
      input.click();
    });
    // The await keeps the input in the document until the photo is ready, and a failure still
    // passes through the clean-up.
    return file && (await smallPhoto(file));
  } finally {
    input.remove();
  }
}

/** A page in a browser. What it schedules comes only while it is open. */
export const device: Device = {
  platform: 'web',
  isNative: false,
  // Intl would tell the same, but takes longest of all that happens before the first screen.
  language: () => navigator.language,
  // True means only that there is some network, not that a server can be reached.
  online: () => navigator.onLine,
  onConnection: listener => {
    addEventListener('online', listener);
    addEventListener('offline', listener);
    return () => {
      removeEventListener('online', listener);
      removeEventListener('offline', listener);
    };
  },
  keepStorage: async () => {
    if (navigator.storage?.persist && !(await navigator.storage.persisted())) await navigator.storage.persist();
  },
  openReports,
  takePhoto,
  position: () =>
    new Promise(done => {
      if (!navigator.geolocation) return done(undefined);
      // A refusal or failure gives undefined; the promise never rejects.
      navigator.geolocation.getCurrentPosition(
        ({coords}) => done(coords),
        () => done(undefined),
      );
    }),
  notifications: {
    permission: async () => (canNotify() ? permissionOf(Notification.permission) : 'denied'),
    request: async () => {
      // Once the user has decided, asking again is pointless.
      if (canNotify() && Notification.permission === 'default') await Notification.requestPermission();
    },
    schedule: async notification => {
      const {id, at} = notification;
      // Scheduling an id again moves it. The old timer would otherwise still fire and remove the
      // new entry.
      clearTimeout(scheduled.get(id));
      const due = () => {
        scheduled.delete(id);
        void show(notification);
      };
      // A time already past gives a negative delay, which fires at once.
      scheduled.set(id, setTimeout(due, at.getTime() - Date.now()));
    },
    pending: async () => [...scheduled.keys()],
    cancel: async ids => {
      for (const id of ids) {
        clearTimeout(scheduled.get(id));
        scheduled.delete(id);
      }
    },
  },
};
