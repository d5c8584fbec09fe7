/*
 * Fulfils `Device` with the Capacitor plugins of a phone or tablet. It starts from the browser's
 * device and puts the shell's own reports, photos, code scanning, updates and notifications over
 * it. The keys of the databases pass through a thin adapter to the system's secure storage, which
 * is asked when a service's reports are first used. On Android a listener, added as the module
 * loads, works beside the scheduling below.
 */
import {SecureStorage} from '@aparajita/capacitor-secure-storage';
import {Camera, CameraResultType, CameraSource} from '@capacitor/camera';
import {Capacitor} from '@capacitor/core';
import {LocalNotifications} from '@capacitor/local-notifications';
import {LiveUpdate} from '@capawesome/capacitor-live-update';
import type {Vault} from '../encrypted/keyVault';
import {encryptedReports} from '../encrypted/pcrDocsDatabase';
import {sqlite} from '../encrypted/sqlite';
import type {Device, Photo} from '.';
import {device as browser} from './browser';
import {PHOTO} from './smallPhoto';

const vault: Vault = {
  // Opens nothing: it sets the prefix for the names that follow, so it has to come before the
  // first `get` or `set`. `KeyVaultService` awaits it in each of its methods.
  open: name => SecureStorage.setKeyPrefix(`${name}_`),
  get: name => SecureStorage.getItem(name),
  set: (name, value) => SecureStorage.setItem(name, value),
  clear: () => SecureStorage.clear(),
};

async function takePhoto(): Promise<Photo | undefined> {
  try {
    // Unlike Camera.takePhoto it leaves no readable file behind.
    const {base64String, format} = await Camera.getPhoto({
      resultType: CameraResultType.Base64,
      source: CameraSource.Camera,
      width: PHOTO.side,
      height: PHOTO.side,
      quality: PHOTO.quality,
    });
    return base64String ? {base64String, format} : undefined;
  } catch (error) {
    // Backing out of the camera arrives as an error, told from a real failure by its text alone.
    // The others go on to the caller.
    if (String(error).includes('cancelled')) return undefined;
    throw error;
  }
}

const isAndroid = Capacitor.getPlatform() === 'android';
/** Android shows a notification also to who sees the application's own warning. */
if (isAndroid)
  void LocalNotifications.addListener('localNotificationReceived', notification => {
    // On a hidden page it stays, as nobody sees the application's own warning there.
    if (document.visibilityState === 'visible') void LocalNotifications.removeDeliveredNotifications({notifications: [notification]});
  });

/** The shell of a phone or tablet. */
export const device: Device = {
  ...browser,
  platform: Capacitor.getPlatform() as Device['platform'],
  isNative: Capacitor.isNativePlatform(),
  openReports: encryptedReports(sqlite(), vault),
  // Loaded at the first scan, so that the start needn't wait for the barcode decoder.
  scanCode: async video => (await import('./codeScanner')).openCodeScanner(video),
  liveUpdates: () => LiveUpdate.getConfig(),
  takePhoto,
  notifications: {
    permission: async () => (await LocalNotifications.checkPermissions()).display,
    request: async () => {
      const {display} = await LocalNotifications.checkPermissions();
      // Covers `prompt` and `prompt-with-rationale`; once granted or denied, nothing is asked.
      if (display.startsWith('prompt')) await LocalNotifications.requestPermissions();
    },
    schedule: async ({id, title, body, at}) => {
      // Where Android allows no exact alarms, asking for one would open its settings in the middle of a resuscitation.
      const isExactNotification = !isAndroid || (await LocalNotifications.checkExactNotificationSetting()).exact_alarm === 'granted';
      const schedule = {at, allowWhileIdle: true};
      // `silent` does for iOS what the listener above does for Android: nothing appears while the
      // application is in front.
      await LocalNotifications.schedule({notifications: [{id, title, body, silent: true, isExactNotification, schedule}]});
    },
    pending: async () => (await LocalNotifications.getPending()).notifications.map(({id}) => id),
    cancel: async ids => {
      if (ids.length) await LocalNotifications.cancel({notifications: ids.map(id => ({id}))});
    },
  },
};
