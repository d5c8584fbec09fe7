/*
 * Draws the body of the survey and turns taps into changes of the bodySurvey record. Either the
 * whole body is shown, front and back, or one region enlarged; `__enabledZoom` and
 * `__zoomedBodyPart` in the survey decide which. On the whole body the drawing itself takes the
 * taps, while in the enlarged view the picture only displays and the chips below it take them.
 * Both ways end in `tapped`, which gets the state as it is at the tap, and the new survey comes
 * back down as a prop.
 */
import {Popover} from '@base-ui/react/popover';
import Search from 'lucide-react/icons/search';
import {useState} from 'react';
import {ChipList} from '../controls/choices/ChipList';
import {SegmentButtons} from '../controls/choices/SegmentButtons';
import {useApp, useValue} from '../platform/useApp';
import {
  BACK_SIDE_CHIPS,
  BODY_BACK_PARTS,
  BODY_FRONT_PARTS,
  BODY_PART_ZOOM_SETS,
  type BodyPartRecord,
  CHEST_LUNG_MODES,
  FIGURE_BOX,
  FRONT_SIDE_CHIPS,
  POSTERIOR_CHEST,
} from './bodyDiagrams';
import {CHIP_LOOKS, FIGURE_LOOKS, looksBy, ZOOMED_LOOKS} from './bodyLooks';
import {type AdditionalAssessment, bodySurvey, tapped} from './bodySurvey';
import {documentedLocations} from './findings';
import {SideChip, SvgRenderer} from './SvgRenderer';

const {CHANGE_BODY_SURVEY: change} = bodySurvey.do;
const FIGURES = [
  {title: 'FRONT', parts: BODY_FRONT_PARTS, sides: FRONT_SIDE_CHIPS},
  {title: 'BACK', parts: BODY_BACK_PARTS, sides: BACK_SIDE_CHIPS},
] as const;
/**
 * The `id` of the one region that can be turned to show its back; all others stay on the front.
 */
const CHEST = 5;
const CHIP_COLORS = {completed: 'var(--green)', selection: undefined, neutral: undefined, disabled: undefined};

/** Front and back of the body. A tap chooses a part; a region that can be enlarged offers that at the finger. */
function FullBody({survey}: {readonly survey: AdditionalAssessment}) {
  const {put, state} = useApp();
  // Where the tapped part lies on the screen, kept here and not in the survey. After a fresh mount
  // it is empty, so no popover opens until the next tap, even if the survey still offers the zoom.
  const [at, setAt] = useState<DOMRect>();
  const lookOf = looksBy(survey);
  const {__selectedBodyPart: region, __setZoomVisible: isOffered} = survey;
  const select = (part: BodyPartRecord, at: DOMRect) => {
    setAt(at);
    put(tapped(state(), part));
  };
  return (
    <div className="figures">
      {FIGURES.map(({title, parts, sides}) => (
        <figure key={title} id={`${title.toLowerCase()}-body`}>
          <figcaption className="status-chip">{title}</figcaption>
          <SideChip label={sides.firstChip} />
          <SvgRenderer svgData={parts} viewBox={FIGURE_BOX} label={title} lookOf={part => lookOf(part, FIGURE_LOOKS)} onSelect={select} />
          <SideChip label={sides.secondChip} />
        </figure>
      ))}
      {region?.hasZoom && isOffered && at && (
        <Popover.Root open onOpenChange={() => put(change({__setZoomVisible: false}))}>
          <Popover.Portal>
            <Popover.Positioner
              className="positioner"
              anchor={{getBoundingClientRect: () => at}}
              side="top"
              sideOffset={16}
              collisionPadding={8}
            >
              <Popover.Popup className="popover zoom" aria-label={region.name}>
                <button
                  type="button"
                  className="button plain"
                  onClick={() => put(change({__zoomedBodyPart: region, __enabledZoom: true, __setZoomVisible: false}))}
                >
                  <Search className="icon" />
                  Zoom
                </button>
              </Popover.Popup>
            </Popover.Positioner>
          </Popover.Portal>
        </Popover.Root>
      )}
    </div>
  );
}

/** One region enlarged. Some of its parts can't be drawn, so all are chosen by their names. */
function ZoomedBodyPart({survey, region}: {readonly survey: AdditionalAssessment; readonly region: BodyPartRecord}) {
  const {put, state} = useApp();
  const offersBack = useValue(({configurations}) => configurations.datapointsConfig.DP_INTRATHORACIC === 1);
  const isBackDocumented = documentedLocations(survey).some(({id}) => POSTERIOR_CHEST.includes(id));
  // Data outweighs the configuration: with DP_INTRATHORACIC off, a single documented location from
  // POSTERIOR_CHEST still brings the toggle, or that finding could no longer be reached in the
  // picture.
  const hasBack = region.id === CHEST && (offersBack || isBackDocumented);
  const lookOf = looksBy(survey);
  // A region without an id looks up 0. If there is no set for it, `attributes` is missing and the
  // picture is empty, so neither drawing nor chips appear.
  const {svgData, attributes} = BODY_PART_ZOOM_SETS[region.id ?? 0] ?? {};
  const [front, back] = svgData ?? [];
  // Without a back the stored mode is ignored, so a side chosen earlier for the chest can't carry
  // over to another region. The first mode also stands in while none is stored.
  const mode = (hasBack && survey.__chestLungMode) || CHEST_LUNG_MODES[0];
  const picture = (mode.id === CHEST_LUNG_MODES[1].id ? back : front) ?? [];
  // The first word of the name tells which side chips fit: "Left" drops the R, "Right" drops the
  // L, and any other word keeps both.
  const sides = region.name.split(' ')[0];
  return (
    <div className="zoomed" id="Zoom">
      {hasBack ? (
        <SegmentButtons
          label="Side of the chest"
          testId="ChestLungToggle"
          segments={CHEST_LUNG_MODES}
          selected={mode.name}
          onChange={mode => put(bodySurvey.do.SET_CHEST_LUNG_MODE(mode))}
        />
      ) : (
        <p className="status-chip">FRONT</p>
      )}
      {attributes && (
        <div className="region">
          {sides !== 'Left' && <SideChip label="R" />}
          <SvgRenderer svgData={picture} viewBox={attributes.viewBox} label={region.name} lookOf={part => lookOf(part, ZOOMED_LOOKS)} />
          {sides !== 'Right' && <SideChip label="L" />}
        </div>
      )}
      <ChipList
        chips={picture
          .filter(({id, isDisabled}) => id !== undefined && !isDisabled)
          .map(part => {
            // The look comes from the same survey as the drawing's, so chip and shape agree. Only
            // "completed" brings a color; "neutral" is told apart by its outline. Parts that are
            // disabled or have no id never get here and can only be seen in the picture.
            const look = lookOf(part, CHIP_LOOKS);
            return {part, id: part.id ?? null, name: part.name, color: CHIP_COLORS[look], outline: look === 'neutral'};
          })}
        onPress={({part}) => put(tapped(state(), part))}
      />
    </div>
  );
}

/** The drawn body, whose parts are examined one by one or together. */
export function BodyPartsSection({survey}: {readonly survey: AdditionalAssessment}) {
  // When zoomed without a region, nothing is drawn; it doesn't fall back to the whole body.
  const {__enabledZoom: isZoomed, __zoomedBodyPart: region} = survey;
  return (
    <div id="BodyPartsSection">
      {isZoomed ? region && <ZoomedBodyPart survey={survey} region={region} /> : <FullBody survey={survey} />}
    </div>
  );
}
