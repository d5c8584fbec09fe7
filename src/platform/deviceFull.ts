/** What the errors of a report database contain when no room is left on the device: the browser's own name for it. */
export const DEVICE_FULL = 'QuotaExceededError';
export const isDeviceFull = (error: unknown): boolean => String(error).includes(DEVICE_FULL);
