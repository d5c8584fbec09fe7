import {useSyncExternalStore} from 'react';

const getOrientation = (): 'landscape' | 'portrait' => {
  const landscape = screen.orientation?.type?.startsWith('landscape') ?? matchMedia('(orientation: landscape)').matches;
  return landscape ? 'landscape' : 'portrait';
};
const getIsMobile = () => innerWidth <= 480 || (innerWidth <= 1024 && innerHeight <= 480);
/** By the screen, not by the window. */
const getIsTablet = () => screen.width > 767;

export interface DeviceLayout {
  readonly orientation: 'landscape' | 'portrait';
  readonly isMobile: boolean;
  readonly isTablet: boolean;
  readonly isTabletInLandscape: boolean;
}
export function deviceLayout(): DeviceLayout {
  const orientation = getOrientation();
  const isTablet = getIsTablet();
  return {
    orientation,
    isMobile: getIsMobile(),
    isTablet,
    isTabletInLandscape: orientation === 'landscape' && isTablet && screen.width > 1160,
  };
}

/** The same object until one of its values changes: only then a screen redraws. */
let current: DeviceLayout | undefined;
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
