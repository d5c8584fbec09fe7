/*
 * Draws the drawer at the right edge with a row for each of the `menuEntries`. `SideMenu` holds
 * whether it is open, whether the report's numbers are unfolded, and whether the page had
 * something unsaved at the last toggle; the rows get these as props. A row asks the store whether
 * it is shown, and the connection and `unsaved` whether it is disabled. A press then opens the
 * row's dialog, unfolds the numbers, or closes the menu and runs `choose`.
 */
import {Drawer} from '@base-ui/react/drawer';
import ChevronDown from 'lucide-react/icons/chevron-down';
import ChevronUp from 'lucide-react/icons/chevron-up';
import MenuIcon from 'lucide-react/icons/menu';
import {lazy, Suspense, useState} from 'react';
import {text} from '../../resources/text';
import {reasonToStay} from '../guards';
import {useGo, useOnline, usePath} from '../navigation';
import {OfflineIndicator} from '../OfflineIndicator';
import {useApp, useValue} from '../useApp';
import {formatVersionLineWithoutBranch} from '../version';
import {type MenuEntry, menuEntries} from './menuEntries';

/**
 * Made once for the module: `lazy` called while rendering would give a new component type each
 * time, and the dialog would lose its state. The key is the entry object itself, so a copied entry
 * would find no dialog here.
 */
const DIALOGS = new Map(menuEntries.flatMap(entry => (entry.dialog ? [[entry, lazy(entry.dialog)]] : [])));

interface EntryRowProps {
  readonly entry: MenuEntry;
  readonly unsaved: boolean;
  readonly detailsOpen: boolean;
  readonly toggleDetails: () => void;
  readonly close: () => void;
}
function EntryRow({entry, unsaved, detailsOpen, toggleDetails, close}: EntryRowProps) {
  const {label, Icon, shown, disabled, choose} = entry;
  const Dialog = DIALOGS.get(entry);
  const [dialogOpen, setDialogOpen] = useState(false);
  // True for an entry like "PCR Details", which has neither `choose` nor a dialog.
  const unfolds = !choose && !Dialog;
  const app = useApp();
  const go = useGo();
  const path = usePath();
  const online = useOnline();
  const isShown = useValue(state => shown?.(state) ?? true);
  const isDisabled = disabled?.({online, unsaved}) ?? false;
  // Has to stay below the hooks, which React needs in the same order at each render.
  if (!isShown) return null;
  const press = () => {
    // The menu stays open here, because the dialog is rendered by this row and would go with it.
    if (Dialog) return setDialogOpen(true);
    if (!choose) return toggleDetails();
    close();
    choose(app, go, path);
  };
  const Arrow = detailsOpen ? ChevronUp : ChevronDown;
  return (
    <>
      <button type="button" className="row" disabled={isDisabled} aria-expanded={unfolds ? detailsOpen : undefined} onClick={press}>
        <Icon className="icon" />
        <span>{label}</span>
        {unfolds && <Arrow className="icon" />}
      </button>
      {unfolds && detailsOpen && <PcrDetails />}
      {Dialog && dialogOpen && (
        <Suspense>
          <Dialog onClose={() => setDialogOpen(false)} closeMenu={close} />
        </Suspense>
      )}
    </>
  );
}
function PcrDetails() {
  // Becomes false once the chart is submitted, so the local number gives way to the remote one.
  const pcrId = useValue(({home, submitChart}) => !submitChart.success && home.pcrId);
  const prid = useValue(state => state.submitChart.prid);
  return (
    <div>
      {pcrId && <p>Local PRID : {pcrId}</p>}
      {prid && <p>Remote PRID : {prid}</p>}
    </div>
  );
}

/** The button at the end of the title bar, and the menu that it opens over the page. */
export function SideMenu() {
  const {userName, userId, serviceName, serviceId, authState} = useValue(state => state.user);
  const [isOpen, setOpen] = useState(false);
  const [unsaved, setUnsaved] = useState(false);
  const [detailsOpen, setDetailsOpen] = useState(false);
  const toggle = (opens: boolean) => {
    // Asked when the menu is toggled, not at each render, so the rows work with the answer from
    // the moment of opening.
    setUnsaved(reasonToStay()?.isQuestion ?? false);
    setOpen(opens);
  };
  return (
    <Drawer.Root swipeDirection="right" open={isOpen} onOpenChange={toggle}>
      <Drawer.Trigger className="icon-button" aria-label="Menu">
        <MenuIcon className="icon" />
      </Drawer.Trigger>
      {authState && <Drawer.SwipeArea className="menu-edge" />}
      <Drawer.Portal>
        <Drawer.Backdrop className="shade" />
        <Drawer.Viewport>
          <Drawer.Popup className="side-menu">
            <div className="title-bar">
              <Drawer.Title>{text('common.morvixVYN')}</Drawer.Title>
              <OfflineIndicator />
              <Drawer.Close className="icon-button" aria-label="Close menu">
                <MenuIcon className="icon" />
              </Drawer.Close>
            </div>
            <div>
              <b>
                {userName} ({userId})
              </b>
              <small>
                {serviceName} ({serviceId})
              </small>
            </div>
            {menuEntries.map(entry => (
              <EntryRow
                key={entry.label}
                entry={entry}
                unsaved={unsaved}
                detailsOpen={detailsOpen}
                toggleDetails={() => setDetailsOpen(!detailsOpen)}
                close={() => setOpen(false)}
              />
            ))}
            <small>{formatVersionLineWithoutBranch(text('login.version.version'), text('login.version.build'))}</small>
          </Drawer.Popup>
        </Drawer.Viewport>
      </Drawer.Portal>
    </Drawer.Root>
  );
}
