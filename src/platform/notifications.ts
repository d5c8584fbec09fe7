import {device} from './device';

/** Asks for the right to notify, where the crew hasn't answered yet. */
export async function askForNotifications() {
  const permission = await device.notifications.permission();
  if (permission.startsWith('prompt')) await device.notifications.request();
}
export async function cancelPendingNotifications() {
  await device.notifications.cancel(await device.notifications.pending());
}
