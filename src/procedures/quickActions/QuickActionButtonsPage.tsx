/*
 * Shows the buttons of the chosen quick-action page inside a frame that the cardiac arrest page
 * uses too. The page's id, title and rows come from the store, and each button then looks up its
 * own pressed record by id. A press changes the store, not this page, and becomes visible through
 * that lookup.
 */
import {type ReactNode, useMemo, useState, useSyncExternalStore} from 'react';
import {deafUntilSeen} from '../../controls/isBounce';
import {PageHeader} from '../../platform/frame/PageHeader';
import {PcrTitleHeader} from '../../platform/frame/PcrTitleHeader';
import {useGo} from '../../platform/navigation';
import {TabRoutes} from '../../platform/routes';
import {useApp, useValue} from '../../platform/useApp';
import {onResize} from '../../platform/useDeviceLayout';
import {type ButtonRow, optionWith} from '../../report/engine/pressing';
import {text} from '../../resources/text';
import {QuickActionButton} from './QuickActionButton';
import {buttonRows, newButton} from './quickActions';

/** A wall of buttons with the way back to the list of walls. */
export function QuickActionWall({title, children}: {readonly title: string; readonly children: ReactNode}) {
  const go = useGo();
  // The initialiser runs once per mount, so one handler serves the wall for as long as it is
  // shown. It is attached to the capture phase and so sees a click before the buttons inside do.
  const [onFirstClick] = useState(deafUntilSeen);
  return (
    <div className="page">
      <header>
        <PcrTitleHeader />
        <PageHeader title={title} isBackButton prevLabel="Actions" prevOnClick={() => go(TabRoutes.QUICK_ACTIONS_TAB)} />
      </header>
      <main className="content" onClickCapture={onFirstClick}>
        {children}
      </main>
    </div>
  );
}

function Button({row}: {readonly row: ButtonRow}) {
  const {state} = useApp();
  const pressed = useValue(({quickActions}) => quickActions.savedQuickActionButtons.find(({id}) => id === row.id));
  // Made even where a pressed record exists, since a hook may not be called conditionally; the
  // record then takes precedence.
  const fresh = useMemo(() => newButton(row, state()), [row, state]);
  return <QuickActionButton {...(pressed ?? fresh).props} />;
}

export default function QuickActionButtonsPage() {
  const page = useValue(({quickActions}) => quickActions.selectedQuickActionId);
  const title = useValue(({quickActions}) => optionWith(quickActions.quickActions, page)?.name ?? '');
  const buttons = useValue(({quickActions}) => quickActions.quickActionButtons);
  // Read again on resize. A width of exactly 770 still counts as narrow.
  const isWide = useSyncExternalStore(onResize, () => innerWidth > 770);
  const rows = useMemo(() => buttonRows(buttons, page, isWide), [buttons, page, isWide]);
  return (
    <QuickActionWall title={title}>
      {rows.map(row => (
        <div key={row[0]?.id} className="quick-actions">
          {row.map(button => (
            <Button key={button.id} row={button} />
          ))}
        </div>
      ))}
      {!rows.length && <h2 className="empty">{text('quickActions.emptyLabel')}</h2>}
    </QuickActionWall>
  );
}
