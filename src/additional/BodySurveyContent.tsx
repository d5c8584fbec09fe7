/*
 * Lets the crew pick what to examine and leads on to the findings. The mode in bodyAssessment
 * decides between the tappable body and mere silhouettes, while the chosen parts live in
 * bodySurvey. Two effects correct the stored state when it no longer fits the screen: one leaves a
 * mode that isn't offered, the other forgets the last tap.
 */
import ChevronRight from 'lucide-react/icons/chevron-right';
import {useEffect} from 'react';
import {deafToBounces} from '../controls/isBounce';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {useDeviceLayout} from '../platform/useDeviceLayout';
import {BodyPartsSection} from './BodyPartsSection';
import {bodyAssessment, BODY_SELECTION_MODES as MODES} from './bodyAssessment';
import {type BodyOutline, EXTERNAL_SKIN_OUTLINES, GENERAL_EXTREMITIES_OUTLINES} from './bodyDiagrams';
import {bodySurvey, showsExtremities} from './bodySurvey';
import {SideChip} from './SvgRenderer';

/** Stand for the skin and for the extremities as a whole: nothing in them is chosen. */
const SILHOUETTES: Readonly<Record<number, {readonly id: string; readonly box: string; readonly outlines: readonly BodyOutline[]}>> = {
  [MODES.skin.id]: {id: 'BodyExternalSkinSection', box: '0 0 143 415', outlines: EXTERNAL_SKIN_OUTLINES},
  [MODES.extremities.id]: {id: 'GeneralExtremitiesSection', box: '0 0 140 412', outlines: GENERAL_EXTREMITIES_OUTLINES},
};
function Silhouettes({mode}: {readonly mode: number}) {
  // A mode without an entry gives an empty frame instead of an error.
  const {id, box, outlines} = SILHOUETTES[mode] ?? {};
  return (
    <div className="figures" id={id}>
      {outlines?.map(({id, label, chips: [left, right], svgPath}) => (
        <figure key={id} id={id}>
          <figcaption className="status-chip">{label}</figcaption>
          <SideChip label={left} />
          <svg className="body-diagram" viewBox={box} preserveAspectRatio="xMidYMin" role="img" aria-label={label}>
            <path d={svgPath} data-look="outline" />
          </svg>
          <SideChip label={right} />
        </figure>
      ))}
    </div>
  );
}

/** Where the crew chooses what it examines. `isBeside`: the findings stand beside it. */
export function BodySurveyContent({isBeside}: {readonly isBeside: boolean}) {
  const {put} = useApp();
  const survey = useValue(state => state.bodySurvey);
  const {id: mode} = useValue(state => state.bodyAssessment.bodySelectionMode);
  const {orientation} = useDeviceLayout();
  // Only a strict `false` counts, so any other result of showsExtremities leaves the mode alone.
  // Once the effect has switched to parts this turns false again, which keeps the effect from
  // repeating.
  const isHidden = useValue(showsExtremities) === false && mode === MODES.extremities.id;
  useEffect(() => {
    if (isHidden) put(bodyAssessment.do.BODY_SELECTION_MODE(MODES.parts));
  }, [isHidden, put]);
  // What was tapped last has moved away from under the finger.
  useEffect(() => {
    // Runs on mount too, not just when the device is turned, so the screen opens without a last
    // tapped part and without an open zoom offer.
    if (orientation) put(bodySurvey.do.CHANGE_BODY_SURVEY({__selectedBodyPart: null, __setZoomVisible: false}));
  }, [orientation, put]);
  const document = () => put(batch([bodySurvey.do.SET_DOCUMENT_FINDING(true), bodyAssessment.do.SET_TOAST_MESSAGE('')]));
  const isParts = mode === MODES.parts.id;
  // Skin and extremities need no choice, parts need at least one. In every mode a last tapped
  // region that can be enlarged holds the button back: with two parts chosen and such a region
  // tapped last, there is no button.
  const canDocument = (!isParts || survey.__selectedBodyParts.length > 0) && !survey.__selectedBodyPart?.hasZoom;
  return (
    <div className="content survey" id="BodySurveyContent" {...deafToBounces}>
      {!isBeside && (
        <div className="document-findings">
          {canDocument && (
            <button type="button" className="button primary" onClick={document}>
              Document Findings
              <ChevronRight className="icon" />
            </button>
          )}
        </div>
      )}
      {isParts ? <BodyPartsSection survey={survey} /> : <Silhouettes mode={mode} />}
      {isParts && (
        <ul className="legend">
          <li>
            <i data-look="completed" />
            Completed
          </li>
          <li>
            <i data-look="selection" />
            Current Selection
          </li>
        </ul>
      )}
    </div>
  );
}
