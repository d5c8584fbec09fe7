import CloudOff from 'lucide-react/icons/cloud-off';
import {useOnline} from './navigation';
import {phiMark} from './PhiLabel';

/** Shown at the end of a bar while the device has no connection. */
export function OfflineIndicator() {
  if (useOnline()) return null;
  return (
    <span className="icon-button" role="img" aria-label="Offline">
      <CloudOff className="icon" />
    </span>
  );
}

/** The bar on top of a page that says whose report or which service it is. */
export function ScreenTitleHeader({title, phi}: {readonly title: string; readonly phi?: boolean}) {
  return (
    <div className="title-bar">
      <span data-testid="HeaderLabel" {...phiMark(phi)}>
        {title}
      </span>
      <OfflineIndicator />
    </div>
  );
}
