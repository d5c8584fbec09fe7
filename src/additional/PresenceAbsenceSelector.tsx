import './presence.css';
import {useMemo, useState} from 'react';
import {SegmentSelectSection} from '../controls/choices/SegmentSelectSection';
import {useApp, useValue} from '../platform/useApp';
import {shownLocations} from './bodyAssessment';
import {chosenFindings, offeredFindings} from './bodySurvey';
import {ExamCommentIcon} from './ExamComment';
import {type ExamOption, type ExamValue, NOT_PRESENT, PRESENT, shownValues} from './findings';

const PRESENCE_SEGMENTS = [
  {id: PRESENT, name: 'Present', type: 'multi', className: 'present'},
  {id: NOT_PRESENT, name: 'Not Present', type: 'multi', color: 'var(--grey)', className: 'absent'},
] as const;
const info = (
  <div>
    <h2>Present vs Not Present</h2>
    <h3>Present</h3>
    <p>Conditions that are present in the examination</p>
    <h3>Not Present</h3>
    <p>Conditions that are ‘pertinent’ to the injury but are not present</p>
  </div>
);
const none: readonly ExamValue[] = [];

interface PresenceAbsenceSelectorProps {
  /** The comments stand beside the exam already. */
  readonly showCommentsIcon?: boolean;
  /** Opens them there, in place of their page. */
  readonly handleCommentClick?: () => void;
}
/** Marks what was found at the locations that are examined, and what was looked for and isn't there. */
export function PresenceAbsenceSelector({showCommentsIcon = true, handleCommentClick}: PresenceAbsenceSelectorProps) {
  const {put, state} = useApp();
  const survey = useValue(state => state.bodySurvey);
  const bodyAssessment = useValue(state => state.bodyAssessment);
  const options = useValue(state => state.options);
  const locations = useValue(shownLocations);
  // A service offers some two thousand findings: they are searched when other parts are chosen, not at each tap.
  const places = locations.map(({id}) => id).join();
  const offered = useMemo(
    () => offeredFindings({bodyAssessment, options}, places ? places.split(',').map(Number) : []),
    [bodyAssessment, options, places],
  );
  const [chosen, setChosen] = useState(none);
  const values = shownValues(survey, locations, offered, survey.__examinationInProgress ? chosen : none);
  return (
    <SegmentSelectSection
      id="presence-absence-toggle-row"
      label="Findings"
      options={offered}
      segments={PRESENCE_SEGMENTS}
      values={values}
      info={info}
      beside={showCommentsIcon && <ExamCommentIcon onClick={handleCommentClick} />}
      onChange={(next, _, cause) => {
        setChosen(next as readonly ExamValue[]);
        put(chosenFindings(state(), next as readonly ExamValue[], cause as ExamOption));
      }}
    />
  );
}
