import {type ReactNode, useId} from 'react';
import {createPortal} from 'react-dom';
import type {AlertButton, AlertRecord} from './failures';

interface AlertDialogProps extends Partial<AlertRecord> {
  readonly buttons: readonly AlertButton[];
  readonly onClose: () => void;
  readonly id?: string;
  readonly testId?: string;
  /** What stays in reach beside the alert. */
  readonly children?: ReactNode;
}

function open(dialog: HTMLDialogElement) {
  dialog.showModal();
  // Not its first button: who is typing when it opens would press that by the next space, and never read what was asked.
  dialog.focus();
  return () => dialog.close();
}

/** A question that must be answered. The browser's own dialog keeps the focus in it and gives it back. */
export function AlertDialog({header, subHeader, message, buttons, onClose, id, testId, children}: AlertDialogProps) {
  const labels = useId();
  // Closed first: the handler may open the next alert.
  const press = ({handler}: AlertButton) => {
    onClose();
    handler?.();
  };
  // Beside the page: an open list or pad hides that from screen readers.
  return createPortal(
    <dialog
      // The next question is asked anew: the button pressed last would answer it unread.
      key={message}
      ref={open}
      className="alert custom-alert"
      role="alertdialog"
      tabIndex={-1}
      id={id}
      data-testid={testId}
      aria-labelledby={header ? `${labels}-header` : `${labels}-message`}
      aria-describedby={`${labels}-message`}
      onCancel={event => {
        event.preventDefault();
        // Escape is the button that stays: the one that does nothing, else the first.
        const stay = buttons.find(({handler}) => !handler) ?? buttons[0];
        if (stay) press(stay);
      }}
    >
      {header && <h2 id={`${labels}-header`}>{header}</h2>}
      {subHeader && <h3>{subHeader}</h3>}
      <p id={`${labels}-message`}>{message}</p>
      <div className="buttons">
        {buttons.map((button, n) => (
          <button
            key={button.text}
            type="button"
            className={n === buttons.length - 1 ? 'button primary' : 'button'}
            onClick={() => press(button)}
          >
            {button.text}
          </button>
        ))}
      </div>
      {children}
    </dialog>,
    document.body,
  );
}
