import type {HTMLAttributes} from 'react';
import {localItem} from './localItem';

const showWhatIsPHI = localItem('vynShowWhatIsPHI');

/** Attributes of what may show personal health information: remote logging leaves it out, support staff can have it outlined. */
export const phiMark = (phi?: boolean) => (phi ? {'data-private': showWhatIsPHI.read() === '1' ? 'outlined' : ''} : undefined);

interface Props extends HTMLAttributes<HTMLElement> {
  readonly label: string;
  readonly testId?: string;
  /** The level of the heading; plain text without. */
  readonly size?: number;
  readonly phi?: boolean;
}
export function PhiLabel({label, testId, size, phi, ...display}: Props) {
  const Text = size === undefined ? 'span' : (`h${size >= 1 && size <= 6 ? size : 4}` as 'h4');
  return (
    <div {...phiMark(phi)}>
      <Text {...display} data-testid={testId}>
        {label}
      </Text>
    </div>
  );
}
