import type {PicklistOption} from '../../reference/picklistOption';

/** A group that values are sorted into. */
export interface Segment {
  readonly id: number | string;
  /** Unique among the segments side by side. */
  readonly name: string;
  /** It takes one value, or several. */
  readonly type: 'single' | 'multi';
  /** Colour of its values, and a class of their chips. */
  readonly color?: string;
  readonly className?: string;
}
/** An option with the group it was chosen in. */
export interface SegmentValue extends PicklistOption {
  readonly segmentId: Segment['id'];
}
type Values = readonly SegmentValue[];

export const inSegment = (values: Values, {id}: Segment): Values => values.filter(({segmentId}) => segmentId === id);

/** The values after a press on an option: in a single segment it takes the place of the one before, in others it comes or goes. */
export function toggleOption(values: Values, segment: Segment, option: PicklistOption): Values {
  const value = {...option, segmentId: segment.id};
  const others = values.filter(({segmentId}) => segmentId !== segment.id);
  if (segment.type === 'single') return [...others, value];
  const own = inSegment(values, segment);
  const left = own.filter(({id}) => id !== option.id);
  return [...others, ...left, ...(left.length === own.length ? [value] : [])];
}
