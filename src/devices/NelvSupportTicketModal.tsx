/*
 * Draws the support ticket form in a dialog, while its fields, readiness and progress live in the
 * store. Mounting puts what beginTicket makes of the current state, and unmounting puts endTicket.
 * Submitting sends the loading flag and the creating action in one batch and waits for nothing;
 * the outcome is seen only as a change in the store. Two effects watch for it: a new ticket number
 * ends in closeMenu, a fresh 401 in onClose.
 */
import {Dialog} from '@base-ui/react/dialog';
import {useEffect, useEffectEvent, useRef} from 'react';
import {FieldGrid} from '../controls/rows/FormFields';
import {Spinner} from '../controls/Spinner';
import {HttpStatus} from '../platform/api';
import {ApiErrorToast} from '../platform/frame/Alerts';
import type {MenuDialogProps} from '../platform/frame/menuEntries';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {SupportTicketToast} from './SupportTicketToast';
import './supportTicket.css';
import {beginTicket, canSubmit, endTicket, nelvSupportTicket, ticketFields, ticketForm} from './supportTicket';

const {SET_IS_LOADING, CREATE_NELV_SUPPORT_TICKET} = nelvSupportTicket.do;

/** A question to support, written over the menu. */
export default function NelvSupportTicketModal({onClose, closeMenu}: MenuDialogProps) {
  const {put, state} = useApp();
  const {isLoading, ticketId} = useValue(state => state.nelvSupportTicket);
  const isReady = useValue(canSubmit);
  const isRefused = useValue(({apiErrorHandler: {error}}) => error?.status === HttpStatus.UNAUTHORIZED_401);
  useEffect(() => {
    put(beginTicket(state()));
    return () => put(endTicket());
  }, [put, state]);

  // Starts equal to the current values, so the effect's first run finds no change and closes
  // nothing. It is a ref because writing it must not cause another drawing.
  const before = useRef({isLoading, ticketId});
  const onAnswer = useEffectEvent(() => {
    // From loading with number 7 to not loading with number 8 the menu closes. If the number is
    // still 7, or null, the call brought no ticket and the form stays open.
    const was = before.current;
    before.current = {isLoading, ticketId};
    // The number may also be that of an earlier ticket, whose call was left to itself.
    if (was.isLoading && !isLoading && ticketId !== null && ticketId !== was.ticketId) closeMenu();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: both are what it hears of
  useEffect(() => onAnswer(), [isLoading, ticketId]);
  // Starts with whatever error the store already holds, so a 401 left by an earlier call doesn't
  // close the dialog as it opens.
  const wasRefused = useRef(isRefused);
  const onRefusal = useEffectEvent(() => {
    // Only the step from not refused to refused counts; while the same error stays in the store,
    // onClose isn't called again.
    if (isRefused && !wasRefused.current) onClose();
    wasRefused.current = isRefused;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: as above
  useEffect(() => onRefusal(), [isRefused]);

  return (
    <Dialog.Root open disablePointerDismissal onOpenChange={open => open || onClose()}>
      <Dialog.Portal>
        <Dialog.Backdrop className="shade" forceRender />
        <Dialog.Popup className="modal form" id="NelvSupportTicketModal" data-testid="NelvSupportTicketModal">
          <div className="toolbar">
            <Dialog.Title render={<h1>Create Support Ticket</h1>} />
          </div>
          <ApiErrorToast />
          <SupportTicketToast />
          <div className="content">
            <p className="section-title">{text('nelvSupportTicket.NelvSupportTicketSubHeader')}</p>
            <FieldGrid form={ticketForm} rows={ticketFields} />
            {isLoading && <Spinner testId="Loader" />}
          </div>
          <div className="footer-bar">
            <div className="buttons">
              <button type="button" className="button" data-testid="Cancel" onClick={onClose}>
                {text('common.buttons.Cancel')}
              </button>
              <button
                type="button"
                className="button primary"
                data-testid="Submit"
                disabled={!isReady || isLoading}
                onClick={() => put(batch([SET_IS_LOADING(true), CREATE_NELV_SUPPORT_TICKET()]))}
              >
                Submit
              </button>
            </div>
          </div>
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}
