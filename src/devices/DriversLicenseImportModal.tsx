/*
 * Lets the crew pick which entries of a read licence to take over, and starts the import. The
 * entries come from the `dlScanner` state, while the choice stays in the component until Save
 * writes it back there and runs the import. A stored import ends in `onSaved` and a dismissal in
 * `onCancel`; if nothing was stored, the dialog stays open with its switches as they were.
 */
import {Dialog} from '@base-ui/react/dialog';
import {useState} from 'react';
import {Spinner} from '../controls/Spinner';
import {SwitchRow} from '../controls/Switch';
import {phiMark} from '../platform/PhiLabel';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {dlScanner, importDriversLicenseInfo} from './driversLicense';
import {isToggleKey, type LicenseKey} from './licenseText';

/**
 * Shortens only what the row reads; `licenseInfo` keeps the full content. With 'DAW', "180 lb" is
 * shown as "180"; with 'DAK', "441140000" is shown as "44114".
 */
const shown = (key: LicenseKey, content: string) => {
  if (key === 'DAW') return content.replace(/\D/g, '');
  return key === 'DAK' ? content.slice(0, 5) : content;
};

interface DriversLicenseImportModalProps {
  readonly onSaved: () => void;
  readonly onCancel: () => void;
}
/** What was read of a licence, to choose from. */
export function DriversLicenseImportModal({onSaved, onCancel}: DriversLicenseImportModalProps) {
  const app = useApp();
  const {licenseInfo, licenseKeys} = useValue(state => state.dlScanner);
  // Takes `licenseKeys` on the first render only and is the dialog's own from then on, so
  // cancelling leaves the stored keys alone.
  const [chosen, choose] = useState(licenseKeys);
  const [isSaving, setSaving] = useState(false);
  const entries = Object.entries(licenseInfo ?? {}) as [LicenseKey, {description: string; content: string}][];
  // Goes over all entries, also those that `isToggleKey` keeps out of the list, and Import All
  // switches the same set. It is true for no entries at all, but the switch isn't drawn then.
  const isAll = entries.every(([key]) => chosen.includes(key));
  const toggle = (key: LicenseKey) => choose(chosen.includes(key) ? chosen.filter(other => other !== key) : [...chosen, key]);
  const save = async () => {
    setSaving(true);
    // The keys must be in the state before the import starts, as it is handed only the app and no
    // selection. Until it ends, `isSaving` disables both buttons and keeps Escape from closing the
    // dialog.
    app.put(dlScanner.do.SET_DRIVERS_LICENSE_KEYS(chosen));
    const isStored = await importDriversLicenseInfo(app);
    setSaving(false);
    if (isStored) onSaved();
  };
  return (
    <Dialog.Root open disablePointerDismissal onOpenChange={open => open || isSaving || onCancel()}>
      <Dialog.Portal>
        <Dialog.Backdrop className="shade" />
        <Dialog.Popup className="modal form licence" data-testid="DriversLicenseImportModal">
          <div className="toolbar">
            <Dialog.Title render={<h1>Driver License</h1>} />
          </div>
          <div className="content">
            {entries.length ? (
              <>
                <p className="section-title">Select what you want to import</p>
                <div className="section-title">
                  <h2>DEMOGRAPHICS</h2>
                  <SwitchRow label="Import All" checked={isAll} onChange={on => choose(on ? entries.map(([key]) => key) : [])} />
                </div>
                <ul className="list columns">
                  {entries
                    .filter(([key]) => isToggleKey(key))
                    .map(([key, {description, content}]) => (
                      <li key={key}>
                        <button type="button" className="row" role="switch" aria-checked={chosen.includes(key)} onClick={() => toggle(key)}>
                          <span {...phiMark(true)}>
                            {description}: <b>{shown(key, content)}</b>
                          </span>
                          <span className="switch" data-checked={chosen.includes(key) || undefined}>
                            <span />
                          </span>
                        </button>
                      </li>
                    ))}
                </ul>
              </>
            ) : (
              <p className="empty">{text('dl.ScanningError')}</p>
            )}
          </div>
          <div className="footer-bar">
            <div className="buttons">
              <button type="button" className="button" disabled={isSaving} onClick={onCancel}>
                {text('common.buttons.Cancel')}
              </button>
              {entries.length > 0 && (
                <button type="button" className="button primary" disabled={isSaving} onClick={() => void save()}>
                  {text('common.buttons.Save')}
                </button>
              )}
            </div>
          </div>
          {isSaving && <Spinner testId="Loader" />}
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}
