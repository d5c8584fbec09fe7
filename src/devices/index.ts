import {dlScannerSection} from './driversLicense';
import {ekgImportSection} from './ekgImport';
import {supportTicketSection} from './supportTicket';

/** The sections of this folder, each under the key of its slice in the state. */
export const deviceSections = {
  dlScanner: dlScannerSection,
  ekgImport: ekgImportSection,
  nelvSupportTicket: supportTicketSection,
};
