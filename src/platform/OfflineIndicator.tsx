import CloudOff from 'lucide-react/icons/cloud-off';
import {useOnline} from './navigation';

/** Shown at the end of a bar while the device has no connection. */
export function OfflineIndicator() {
  if (useOnline()) return null;
  return (
    <span className="icon-button" role="img" aria-label="Offline">
      <CloudOff className="icon" />
    </span>
  );
}
