/*
 * Compares neuro.chemParalyzed with the value last seen and shows a toast for two seconds when it
 * differs; the value found on mounting shows none.
 */
import {useEffect, useRef, useState} from 'react';
import {Toast} from '../../platform/Toast';
import {useValue} from '../../platform/useApp';
import {text} from '../../resources/text';

/** Tells after each press of the switch what else it has changed. */
export function ParalysisToast() {
  const isParalyzed = useValue(({neuro}) => neuro.chemParalyzed);
  const known = useRef(isParalyzed);
  const [presses, setPresses] = useState(0);
  useEffect(() => {
    if (known.current === isParalyzed) return;
    known.current = isParalyzed;
    // The count is the toast's key: another press while one is showing mounts a fresh toast.
    setPresses(presses => presses + 1);
  }, [isParalyzed]);
  if (!presses) return null;
  return (
    <Toast
      key={presses}
      text={
        <>
          <b>Chemically Paralyzed</b>
          {text('neuro.updatedByParalysis')}
        </>
      }
      duration={2000}
      onClose={() => setPresses(0)}
    />
  );
}
