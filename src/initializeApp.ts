import {device} from './platform/device';
import {localItem} from './platform/localItem';
import {Logger} from './platform/logger';
import {remoteLog} from './platform/remoteLog';
import {TOGGLE_KEYS} from './platform/remoteLog/switches';
import {settings} from './platform/settings';
import {formatVersionLine} from './platform/version';
import {setLanguage, text} from './resources/text';

const enableRemoteLog = localItem(TOGGLE_KEYS.enable);
const disableRemoteLog = localItem(TOGGLE_KEYS.disable);

/** The shells of phones and tablets log as their build says; in a browser the stored switches hold. */
function setRemoteLogSwitches() {
  if (!device.isNative) return;
  enableRemoteLog.remove();
  disableRemoteLog.remove();
  if (settings.ENABLE_REMOTE_LOG === 'true') enableRemoteLog.write('1');
}

/** Shells get new versions of the application through a service of their own. */
async function logLiveUpdates() {
  try {
    if (device.liveUpdates) Logger.log(`Live Updates Config: ${JSON.stringify(await device.liveUpdates(), null, 2)}`);
  } catch (error) {
    Logger.error(`Error getting Live Updates Config: ${error}`);
  }
  Logger.log(Logger.LINE);
}

/** Everything that must exist before the first screen. */
export function initializeApp() {
  setRemoteLogSwitches();
  remoteLog.start({appId: settings.REMOTE_LOGGING_APP_ID, release: formatVersionLine('Version', 'Build')});
  setLanguage(device.language());
  const enableLocationSearch = settings.ENABLE_LOCATION_SEARCH === 'true';
  const lines = [
    'App initialized',
    Logger.LINE,
    `Platform: ${device.platform}`,
    formatVersionLine(text('login.version.version'), text('login.version.build')),
    `BUILD_MODE: ${settings.BUILD_MODE}`,
    // Without the query: on the way back from the identity provider it holds a code to sign in with.
    `window.location: ${location.origin}${location.pathname}`,
    `NELV_API_URL: ${settings.NELV_API_URL}`,
    `ENABLE_REMOTE_LOG: ${settings.ENABLE_REMOTE_LOG} - (nRemoteLog.enable=${enableRemoteLog.read()})`,
    `SHOW_LANDING_PAGE_FOR_PWA: ${settings.SHOW_LANDING_PAGE_FOR_PWA}`,
    `APP_STORE_URL_IOS: ${settings.APP_STORE_URL_IOS}`,
    `APP_STORE_URL_ANDROID: ${settings.APP_STORE_URL_ANDROID}`,
    `USE_GET_PCR_URL_IN_QR_CODE: ${settings.USE_GET_PCR_URL_IN_QR_CODE}`,
    `PERSIST_SHIFT_MINUTES: ${settings.PERSIST_SHIFT_MINUTES}`,
    `ENABLE_LOCATION_SEARCH: ${enableLocationSearch}`,
  ];
  for (const line of lines) Logger.log(line);
  void logLiveUpdates();
}
