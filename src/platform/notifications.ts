/*
 * Waits for the pending notifications, then cancels the ones listed.
 */
import {device} from './device';

export async function cancelPendingNotifications() {
  await device.notifications.cancel(await device.notifications.pending());
}
