/*
 * Feeds the device layout to React as an external store: resize and orientation events prompt a
 * new reading, and a reading with the same values is answered with the cached object.
 */
import {useSyncExternalStore} from 'react';
import {type DeviceLayout, deviceLayout} from './deviceLayout';

/** The same object until one of its values changes: only then a screen redraws. */
let current: DeviceLayout | undefined;
/**
 * useSyncExternalStore compares snapshots by identity, so a new object from every call would make
 * it render without end.
 */
const read = () => {
  const next = deviceLayout();
  if (!current || Object.entries(next).some(([key, value]) => current?.[key as keyof DeviceLayout] !== value)) current = next;
  return current;
};
export const onResize = (listener: () => void) => {
  const events = ['resize', 'orientationchange'];
  for (const event of events) addEventListener(event, listener);
  return () => {
    for (const event of events) removeEventListener(event, listener);
  };
};
export const useDeviceLayout = (): DeviceLayout => useSyncExternalStore(onResize, read);
