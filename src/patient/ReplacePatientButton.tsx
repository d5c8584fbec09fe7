import X from 'lucide-react/icons/x';
import {useGo} from '../platform/navigation';
import {useApp} from '../platform/useApp';
import {text} from '../resources/text';
import {askToReplacePatient} from './searchPatients';

/** Takes a patient whom the server knows out of the chart again. */
export function ReplacePatientButton() {
  const app = useApp();
  const go = useGo();
  return (
    <button type="button" className="button phone-wide" data-testid="ReplacePatientButton" onClick={() => askToReplacePatient(app, go)}>
      <X className="icon" />
      {text('patientDemographics.ReplacePatient')}
    </button>
  );
}
