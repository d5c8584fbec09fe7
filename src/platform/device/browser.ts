import type {Device, LocalNotification, Permission} from '.';

const scheduled = new Map<number, ReturnType<typeof setTimeout>>();
const permissionOf = (state: NotificationPermission): Permission => (state === 'default' ? 'prompt' : state);
const canNotify = () => 'Notification' in globalThis;

/** Phones let only the service worker show one. */
async function show({id, title, body}: LocalNotification) {
  const options = {body, silent: true, tag: String(id)};
  const worker = await navigator.serviceWorker?.getRegistration();
  if (worker) await worker.showNotification(title, options);
  else new Notification(title, options);
}

/** A page in a browser. What it schedules comes only while it is open. */
export const browser: Device = {
  platform: 'web',
  isNative: false,
  // Intl would tell the same, but takes longest of all that happens before the first screen.
  language: () => navigator.language,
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
  notifications: {
    permission: async () => (canNotify() ? permissionOf(Notification.permission) : 'denied'),
    request: async () => (canNotify() ? permissionOf(await Notification.requestPermission()) : 'denied'),
    schedule: async notification => {
      const {id, at} = notification;
      clearTimeout(scheduled.get(id));
      const due = () => {
        scheduled.delete(id);
        void show(notification);
      };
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
