/*
 * Loads the encoder when it is first needed, turns the text into rows of dark and light squares,
 * and draws the dark ones as a single SVG path.
 */
import {useEffect, useState} from 'react';
import {Logger} from '../platform/logger';
import {phiMark} from '../platform/PhiLabel';

/** A text as a code that a camera reads. */
export function QrCode({value, testId}: {readonly value: string; readonly testId: string}) {
  const [rows, setRows] = useState<readonly (readonly boolean[])[]>([]);
  useEffect(() => {
    import('uqr').then(
      ({encode}) => setRows(encode(value, {ecc: 'H', border: 0}).data),
      error => Logger.errorObj('The QR code could not be drawn', error),
    );
  }, [value]);
  // Each dark square becomes a closed outline of one unit: x 2 in row 0 gives "M2 0h1v1h-1z". The
  // viewBox counts as many units as there are rows, so the code fills the picture at any size.
  const squares = rows.flatMap((row, y) => row.flatMap((dark, x) => (dark ? `M${x} ${y}h1v1h-1z` : [])));
  return (
    <svg
      className="qr-code"
      role="img"
      aria-label="QR code"
      data-testid={testId}
      width="180"
      height="180"
      viewBox={`0 0 ${rows.length} ${rows.length}`}
      {...phiMark(true)}
    >
      <path d={squares.join('')} />
    </svg>
  );
}
