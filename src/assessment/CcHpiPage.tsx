/*
 * Shows the CC / HPI page with two segments, one for complaint and history cards and one for the
 * diagnosis groups. The chosen segment lives in the situation slice, and its groups are handed to
 * SectionPage together with the save action. A setter passed through navigation overrides that
 * choice, so the field in question is on the visible segment. The page also joins the guard for
 * the motor vehicle incident.
 */
import {useEffect} from 'react';
import {SegmentButtons} from '../controls/choices/SegmentButtons';
import {group} from '../controls/rows/formField';
import {usePassed} from '../platform/navigation';
import {useApp, useValue} from '../platform/useApp';
import {SectionPage} from '../report/SectionPage';
import {complaintCards, complaintForm, historyCard, situation} from './ccHpi';
import {cardiacArrestCard} from './ccHpiCardiacArrest';
import {injuryCard} from './ccHpiInjuryDetails';
import {diagnosisGroups} from './ImpressionAndDiagnosis';
import {useIncidentGuard, vehicleCard} from './MotorVehicleIncidentSection';
import {saveUnsavedIncident} from './motorVehicleIncident';

const complaintGroups = [
  [
    group({form: complaintForm, rows: complaintCards}),
    group({form: complaintForm, rows: [historyCard, cardiacArrestCard, injuryCard, vehicleCard]}),
  ],
];
const SEGMENTS = [
  {id: 'CCH', name: 'Complaint & History', testId: 'CCHSegment', groups: complaintGroups},
  {id: 'Diagnosis', name: 'Impression & Diagnosis', testId: 'DiagnosisSegment', groups: diagnosisGroups},
] as const;

/** What the patient complains of, what happened, and what the crew makes of it. */
export default function CcHpiPage() {
  const {put} = useApp();
  useIncidentGuard();
  const chosen = useValue(({situation}) => situation.segment);
  // Who comes from the list of errors finds the field.
  const {setter} = usePassed<{readonly setter: string}>();
  // A setter such as "diagnosis/SET_X" opens Diagnosis, and one with another prefix, such as
  // "ccHpi/SET_X", opens CCH. Without a setter the stored segment stays as it was.
  useEffect(() => {
    if (setter) put(situation.do.SET_SEGMENT(setter.startsWith('diagnosis/') ? 'Diagnosis' : 'CCH'));
  }, [put, setter]);
  // The slice holds the id as a string, so one that matches no segment falls back to the first.
  const segment = SEGMENTS.find(({id}) => id === chosen) ?? SEGMENTS[0];
  return (
    <SectionPage
      id="CcHpiPage"
      title="CC / HPI"
      saved="CC / HPI is saved"
      save={situation.do.SAVE_CC_HPI}
      add={saveUnsavedIncident}
      under={
        <div className="subbar">
          <SegmentButtons
            label="CC / HPI"
            segments={SEGMENTS}
            selected={segment.name}
            onChange={({id}) => put(situation.do.SET_SEGMENT(id))}
          />
        </div>
      }
      groups={segment.groups}
    />
  );
}
