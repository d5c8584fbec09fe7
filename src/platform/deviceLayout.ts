/** Both count: a desktop's screen lies on its side whatever the window, and a keyboard leaves an upright phone a window wider than high. */
const getOrientation = (): 'landscape' | 'portrait' => {
  const isScreenLandscape = screen.orientation?.type?.startsWith('landscape') ?? matchMedia('(orientation: landscape)').matches;
  return isScreenLandscape && innerWidth > innerHeight ? 'landscape' : 'portrait';
};
const getIsMobile = () => innerWidth <= 480 || (innerWidth <= 1024 && innerHeight <= 480);
/** A narrow window on a large screen is laid out as on a phone. */
const getWidth = () => Math.min(screen.width, innerWidth);

export interface DeviceLayout {
  readonly orientation: 'landscape' | 'portrait';
  readonly isMobile: boolean;
  readonly isTablet: boolean;
  readonly isTabletInLandscape: boolean;
}
export function deviceLayout(): DeviceLayout {
  const orientation = getOrientation();
  const width = getWidth();
  const isTablet = width > 767;
  return {
    orientation,
    isMobile: getIsMobile(),
    isTablet,
    isTabletInLandscape: orientation === 'landscape' && width > 1160,
  };
}
