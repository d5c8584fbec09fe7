/*
 * Shows the ticket number held in the store as a toast, as long as no call is running. It has no
 * state of its own: closing it sets the number to null, and that is what hides it.
 */
import CircleCheck from 'lucide-react/icons/circle-check';
import {Toast} from '../platform/Toast';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {nelvSupportTicket} from './supportTicket';

/** The number of the ticket just sent, until it is closed. */
export function SupportTicketToast() {
  const {put} = useApp();
  const {ticketId, isLoading} = useValue(state => state.nelvSupportTicket);
  return (
    ticketId !== null &&
    !isLoading && (
      <Toast
        icon={<CircleCheck className="icon" />}
        text={`${text('nelvSupportTicket.NelvSupportTicketSuccess')}${ticketId}`}
        onClose={() => put(nelvSupportTicket.do.SET_TICKET_ID(null))}
        testId="SupportTicketToast"
      />
    )
  );
}
