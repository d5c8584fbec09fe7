import CircleQuestionMark from 'lucide-react/icons/circle-question-mark';
import ClipboardList from 'lucide-react/icons/clipboard-list';
import FileText from 'lucide-react/icons/file-text';
import LogOut from 'lucide-react/icons/log-out';
import Users from 'lucide-react/icons/users';
import {closeChart} from '../../report/engine/pcrDocument';
import {timeline} from '../../report/engine/timeline';
import type {TextKey} from '../../resources/text';
import type {State} from '../../state';
import {getByPath} from '../paths';
import {AppRoutes, TabRoutes} from '../routes';
import type {App} from '../store';
import {signOut} from './signIn';

export interface MenuEntry {
  readonly label: TextKey;
  readonly Icon: typeof Users;
  readonly shown?: (state: State) => boolean;
  readonly disabled?: (state: State, online: boolean) => boolean;
  /** Runs when the menu has closed; an entry without it opens the report's numbers below it. */
  readonly choose?: (app: App, go: (to: string, options?: {state: object}) => void, path: string) => void;
}

/** A signature that was drawn but not saved would be lost with its page. */
const hasUnsavedSignature = (state: State) =>
  ['signatures.hasUnsavedStandardSignature', 'customFormSignature.customSignatureClientData.hasUnsavedCustomSignature'].some(
    flag => getByPath(state, flag) === true,
  );

export const menuEntries: readonly MenuEntry[] = [
  {
    label: 'shift.ShiftStartup',
    Icon: Users,
    disabled: hasUnsavedSignature,
    choose: (app, go) => closeChart(app, () => go(AppRoutes.CREW_ROUTE)),
  },
  {
    label: 'common.ChartSummary',
    Icon: ClipboardList,
    shown: ({home, submitChart}) => home.pcr !== null && home.upgradeStatus === 'COMPLETE' && !submitChart.success,
    disabled: hasUnsavedSignature,
    choose: ({put}, go) => {
      put(timeline.do.TIMELINE_SET_SEGMENT('Summary'));
      go(TabRoutes.TIMELINE_TAB);
    },
  },
  {label: 'common.PCRDetails', Icon: FileText, shown: ({home}) => home.pcr !== null},
  {
    label: 'common.buttons.Help',
    Icon: CircleQuestionMark,
    disabled: (state, online) => !online || hasUnsavedSignature(state),
    choose: (_, go, path) => go(AppRoutes.HELP_ROUTE, {state: {from: path}}),
  },
  {
    label: 'common.buttons.Logout',
    Icon: LogOut,
    disabled: hasUnsavedSignature,
    // Who has signed out is sent to the login page; who still has changes to store stays where they are.
    choose: app => void signOut(app),
  },
];
