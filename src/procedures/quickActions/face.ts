interface Duration {
  readonly hours: number | string;
  readonly minutes: number | string;
  readonly seconds: number | string;
}
type Color = 'nelv-red' | 'nelv-blue' | 'nelv-green' | 'grey';

/** How a button is shown: when and how often it was pressed, and the timer that runs since. */
export interface QuickActionProps {
  readonly label: string;
  readonly title2?: string | null;
  /** Dispatched with the button's id. */
  readonly action: string;
  readonly id?: string;
  readonly timer: boolean;
  /** Where a timer that runs down begins. */
  readonly startTime?: Duration;
  readonly timerDirection?: 'up' | 'down';
  /** Of the last press, in milliseconds. */
  readonly savedTime?: number;
  readonly savedTimeString?: string;
  readonly count: number;
  readonly color?: Color;
  readonly disabled?: boolean;
  /** Whether the face changes its colour after the time to warn. */
  readonly showFlash?: boolean;
  readonly flashColor?: Color;
  readonly flashTimes?: readonly Duration[];
}

const secondsIn = ({hours, minutes, seconds}: Duration) => Number(hours) * 3600 + Number(minutes) * 60 + Number(seconds);
export const secondOf = (milliseconds: number) => Math.floor(milliseconds / 1000);

/** Seconds from a press to the warning that its time is up. */
export const warnsAfter = ({showFlash, flashTimes: [time] = []}: QuickActionProps) =>
  showFlash && time ? secondsIn(time) : Number.POSITIVE_INFINITY;

/** The seconds that the timer shows. */
export function shownSeconds({count, savedTime = 0, timerDirection, startTime}: QuickActionProps, now: number): number {
  if (!count) return 0;
  const elapsed = Math.max(0, now - secondOf(savedTime));
  return timerDirection === 'down' && startTime ? Math.max(0, secondsIn(startTime) - elapsed) : elapsed;
}
export function faceText(props: QuickActionProps, now: number): string {
  const seconds = shownSeconds(props, now);
  const hours = Math.floor(seconds / 3600) % 24;
  const parts = [Math.floor(seconds / 60) % 60, seconds % 60].map(part => String(part).padStart(2, '0'));
  return [hours || [], parts].flat().join(':');
}
