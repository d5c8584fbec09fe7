import CircleQuestionMark from 'lucide-react/icons/circle-question-mark';
import ClipboardList from 'lucide-react/icons/clipboard-list';
import FileText from 'lucide-react/icons/file-text';
import LifeBuoy from 'lucide-react/icons/life-buoy';
import LogOut from 'lucide-react/icons/log-out';
import Users from 'lucide-react/icons/users';
import {closeChart} from '../../report/engine/pcrDocument';
import {timeline} from '../../report/engine/timeline';
import type {State} from '../../state';
import {leaveBy} from '../guards';
import {AppRoutes, TabRoutes} from '../routes';
import type {App} from '../store';
import {signOut} from './signIn';

/** What decides whether an entry can be chosen now. */
interface Now {
  readonly online: boolean;
  /** Something on the page would be lost with it. */
  readonly unsaved: boolean;
}
export interface MenuDialogProps {
  readonly onClose: () => void;
  /** Done with the menu, too. */
  readonly closeMenu: () => void;
}
export interface MenuEntry {
  readonly label: string;
  readonly Icon: typeof Users;
  readonly shown?: (state: State) => boolean;
  readonly disabled?: (now: Now) => boolean;
  /** Opens over the menu, which stays open below it. */
  readonly dialog?: () => Promise<{default: (props: MenuDialogProps) => React.JSX.Element}>;
  /** Runs when the menu has closed; an entry without it and without a dialog opens the report's numbers below it. */
  readonly choose?: (app: App, go: (to: string, options?: {state: object}) => void, path: string) => void;
}

export const menuEntries: readonly MenuEntry[] = [
  {
    label: 'Shift Startup',
    Icon: Users,
    disabled: ({unsaved}) => unsaved,
    choose: (app, go) => leaveBy(() => closeChart(app, () => go(AppRoutes.CREW_ROUTE))),
  },
  {
    label: 'Chart Summary',
    Icon: ClipboardList,
    shown: ({home, submitChart}) => home.pcr !== null && home.upgradeStatus === 'COMPLETE' && !submitChart.success,
    disabled: ({unsaved}) => unsaved,
    choose: ({put}, go) =>
      leaveBy(() => {
        put(timeline.do.TIMELINE_SET_SEGMENT('Summary'));
        go(TabRoutes.TIMELINE_TAB);
      }),
  },
  {label: 'PCR Details', Icon: FileText, shown: ({home}) => home.pcr !== null},
  {
    label: 'Help Guide',
    Icon: CircleQuestionMark,
    disabled: ({online, unsaved}) => !online || unsaved,
    choose: (_, go, path) => go(AppRoutes.HELP_ROUTE, {state: {from: path}}),
  },
  {
    label: 'Create Support Ticket',
    Icon: LifeBuoy,
    disabled: ({online}) => !online,
    dialog: () => import('../../devices/NelvSupportTicketModal'),
  },
  {
    label: 'Logout',
    Icon: LogOut,
    disabled: ({unsaved}) => unsaved,
    // Who has signed out is sent to the login page; who still has changes to store stays where they are.
    choose: app => leaveBy(() => void signOut(app)),
  },
];
