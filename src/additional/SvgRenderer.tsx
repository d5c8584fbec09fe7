import {type KeyboardEvent, type MouseEvent, memo} from 'react';
import {type BodyPartRecord, NARROW_PARTS} from './bodyDiagrams';
import type {Look} from './bodyLooks';

interface ShapeProps {
  readonly part: BodyPartRecord;
  readonly look: Look;
  readonly isButton: boolean;
}
/** Redrawn when its look changes, however often the others are tapped. */
const Shape = memo(({part: {id, name, path}, look, isButton}: ShapeProps) => (
  <path
    d={path}
    data-part={id}
    data-look={look === 'neutral' ? undefined : look}
    {...(isButton && {
      role: 'button',
      tabIndex: 0,
      'aria-pressed': look === 'selection',
      'aria-label': look === 'completed' ? `${name}, completed` : name,
    })}
  />
));

const isNarrow = ({id}: BodyPartRecord) => NARROW_PARTS.includes(id);
/** A finger beside a part means it: `isFar` from the edge of the body, and over their neighbours for parts that are narrow. */
const Margins = ({parts, isFar}: {readonly parts: readonly BodyPartRecord[]; readonly isFar?: boolean}) => (
  <g className={isFar ? 'margins far' : 'margins'}>
    {parts.map(({id, path}) => (
      <path key={path} d={path} data-part={id} />
    ))}
  </g>
);

interface SvgRendererProps {
  readonly svgData: readonly BodyPartRecord[];
  readonly viewBox: string;
  readonly label: string;
  readonly lookOf: (part: BodyPartRecord) => Look;
  /** Given the part that was pressed, and where. Without it the picture is only looked at. */
  readonly onSelect?: (part: BodyPartRecord, at: DOMRect) => void;
}
/** A drawn body, or a region of it. */
export function SvgRenderer({svgData, viewBox, label, lookOf, onSelect}: SvgRendererProps) {
  const drawn = svgData.filter(({path}) => path);
  const narrow = drawn.filter(isNarrow);
  const wide = drawn.filter(part => !isNarrow(part));
  const shapes = (parts: readonly BodyPartRecord[]) =>
    parts.map(part => <Shape key={part.path} part={part} look={lookOf(part)} isButton={onSelect !== undefined} />);
  const select = (target: EventTarget, at?: DOMRect) => {
    const shape = (target as Element).closest<SVGElement>('[data-part]');
    const part = shape && svgData.find(({id}) => String(id) === shape.dataset.part);
    if (part) onSelect?.(part, at ?? shape.getBoundingClientRect());
  };
  const press = {
    onClick: ({target, clientX, clientY}: MouseEvent) => select(target, new DOMRect(clientX, clientY)),
    onKeyDown: (event: KeyboardEvent) => {
      if (event.key !== 'Enter' && event.key !== ' ') return;
      event.preventDefault();
      select(event.target);
    },
  };
  return (
    <svg
      id="SvgRenderer"
      className="body-diagram"
      viewBox={viewBox}
      preserveAspectRatio="xMidYMin"
      role={onSelect ? 'group' : 'img'}
      aria-label={label}
      {...(onSelect && press)}
    >
      {onSelect ? (
        <>
          <Margins isFar parts={[...wide, ...narrow]} />
          <Margins parts={wide} />
          {shapes(wide)}
          <Margins parts={narrow} />
          {shapes(narrow)}
        </>
      ) : (
        shapes(drawn)
      )}
    </svg>
  );
}

/** The letter of the side that is seen there, right or left. */
export const SideChip = ({label}: {readonly label: string}) => <span className="side">{label}</span>;
