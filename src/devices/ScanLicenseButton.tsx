/*
 * Draws a button that only navigates to the scanner's route; it reads and stores nothing of the
 * licence itself.
 */
import ScanLine from 'lucide-react/icons/scan-line';
import {useGo} from '../platform/navigation';
import {AppRoutes} from '../platform/routes';

/** Fills the patient's demographics from a driving licence. */
export function ScanLicenseButton() {
  const go = useGo();
  return (
    <button type="button" className="button phone-wide" data-testid="ScanDriversLicense" onClick={() => go(AppRoutes.DL_SCANNER_ROUTE)}>
      <ScanLine className="icon" />
      Scan Driver's License
    </button>
  );
}
