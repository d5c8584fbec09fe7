/** A point of the call, in the order of the times page. */
export interface CallTime {
  readonly stem: string;
  readonly type: string;
  /**
   * Doubles as the timeline title where `event` is left out: 'Onset' stays 'Onset', while
   * 'Transfer Care - EMS' is titled 'Transfer Care EMS'.
   */
  readonly label: string;
  /** Title of its timeline item, where that is another; null: it has none. */
  readonly event?: string | null;
  readonly id?: string;
  /** The last of a group of rows. */
  readonly ends?: boolean;
}
/**
 * `as const` keeps the stems as literals, and `satisfies` checks the rows without widening them;
 * an annotation as CallTime[] would turn `Point` into plain string. The rows fall into groups that
 * close at Staging, Leave Referring and Cancelled.
 */
const CALL_TIMES = [
  {stem: 'onset', type: 'ONSET', label: 'Onset'},
  {stem: 'received', type: 'RECEIVED', label: 'Received'},
  {stem: 'dispatchNotified', type: 'DISPATCH_NOTIFIED', label: 'Dispatch Notified'},
  {stem: 'standby', type: 'STANDBY', label: 'Standby', event: null},
  {stem: 'dispatched', type: 'DISPATCHED', label: 'Dispatched'},
  {stem: 'acknowledged', type: 'ACKNOWLEDGED', label: 'Acknowledged'},
  {stem: 'enRoute', type: 'EN_ROUTE', label: 'En Route', id: 'times-enroute'},
  {stem: 'staging', type: 'STAGING', label: 'Staging', ends: true},
  {stem: 'onScene', type: 'ON_SCENE', label: 'On Scene'},
  {stem: 'firstResponder', type: 'FIRST_RESPONDER', label: 'First Responder'},
  {stem: 'atPatient', type: 'AT_PATIENT', label: 'At Patient'},
  {stem: 'transferCareEMS', type: 'TRANSFER_CARE_EMS', label: 'Transfer Care - EMS', event: 'Transfer Care EMS'},
  {stem: 'leaveReferring', type: 'LEAVE_REFERRING', label: 'Leave Referring', ends: true},
  {stem: 'arriveReceiving', type: 'ARRIVE_RECEIVING', label: 'Arrive Receiving'},
  {stem: 'transferCareDestination', type: 'TRANSFER_CARE_DESTINATION', label: 'Transfer Care Destination'},
  {stem: 'available', type: 'AVAILABLE', label: 'Available'},
  {stem: 'callCompleted', type: 'CALL_COMPLETED', label: 'Call Completed'},
  {stem: 'inQuarters', type: 'IN_QUARTERS', label: 'In Quarters'},
  {stem: 'cancelled', type: 'CANCELLED', label: 'Cancelled', ends: true},
] as const satisfies readonly CallTime[];

export type Point = (typeof CALL_TIMES)[number]['stem'];
/**
 * The same array under a wider type, so that optional fields such as `event` can be read on any
 * row while `stem` keeps its union of literals.
 */
export const callTimes: readonly (CallTime & {readonly stem: Point})[] = CALL_TIMES;
