declare const __SETTINGS__: Readonly<Record<Setting, string | undefined>>;

/** Fixed when the application is built; an absent one is unset. */
export type Setting =
  | 'NELV_API_URL'
  | 'CLIENT_ID'
  | 'DOMAIN'
  | 'PERSIST_SHIFT_MINUTES'
  | 'ENABLE_REMOTE_LOG'
  | 'ENABLE_LOCATION_SEARCH'
  | 'SHOW_LANDING_PAGE_FOR_PWA'
  | 'APP_STORE_URL_IOS'
  | 'APP_STORE_URL_ANDROID'
  | 'USE_GET_PCR_URL_IN_QR_CODE'
  | 'LOCAL_DEV_VERSION'
  | 'USE_MOCK_DATA'
  | 'BUILD_MODE'
  | 'REMOTE_LOGGING_APP_ID'
  | 'HELP_SITE_URL'
  | 'MAPS_SITE_URL';

export const settings = __SETTINGS__;
