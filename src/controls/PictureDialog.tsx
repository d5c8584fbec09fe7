/*
 * Shows a picture in a modal dialog that is open for as long as the component is mounted. The
 * cross and Escape only call `onClose`; the caller has to take the component away.
 */
import X from 'lucide-react/icons/x';
import {useLayoutEffect, useRef} from 'react';
import {phiMark} from '../platform/PhiLabel';
import {breakable} from './breakable';
import './pictureDialog.css';

export interface Picture {
  readonly src: string;
  readonly title: string;
  /** Drawn in ink, which needs paper also in the dark. */
  readonly ink?: boolean;
}
/** One picture on the whole screen. */
export function PictureDialog({src, title, ink, onClose}: Picture & {readonly onClose: () => void}) {
  const dialog = useRef<HTMLDialogElement>(null);
  // A dialog element stays hidden until `showModal` is called, and doing it before the first paint
  // avoids a flash. The element is held in `opened` so that the cleanup closes that very one,
  // whatever the ref holds by then.
  useLayoutEffect(() => {
    const opened = dialog.current;
    opened?.showModal();
    return () => opened?.close();
  }, []);
  return (
    <dialog className="modal picture" ref={dialog} aria-label={title} onCancel={onClose} {...phiMark(true)}>
      <header className="toolbar">
        <h1>{breakable(title)}</h1>
        <div>
          <button type="button" className="icon-button" aria-label="Close" onClick={onClose}>
            <X className="icon" />
          </button>
        </div>
      </header>
      <img className={ink ? 'ink' : undefined} src={src} alt={title} />
    </dialog>
  );
}
