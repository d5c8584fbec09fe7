import {ekgImportSection} from './ekgImport';
import {supportTicketSection} from './supportTicket';

/** The sections of this folder, each under the key of its slice in the state. */
export const deviceSections = {
  ekgImport: ekgImportSection,
  nelvSupportTicket: supportTicketSection,
};
