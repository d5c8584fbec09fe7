/*
 * Sorts options of one shared list into segments: buttons pick the segment in view, the list below
 * adds to it, and chips show the values of all segments. The values belong to the caller. A press
 * builds a new array, through toggleOption for an option or a filter for a chip, and hands it to
 * onChange, so the choice looks the same until new values come back as props. The section itself
 * remembers just the segment in view and whether the explanation is open.
 */
import Info from 'lucide-react/icons/info';
import {type ReactNode, useRef, useState} from 'react';
import type {Options, PicklistOption} from '../../reference/picklistOption';
import {text} from '../../resources/text';
import {FieldSheet} from '../fields/FieldSheet';
import {deafToBounces} from '../isBounce';
import {ChipList, tone} from './ChipList';
import {OptionList} from './OptionList';
import {SegmentButtons} from './SegmentButtons';
import {inSegment, type Segment, type SegmentValue, toggleOption} from './segments';

interface SegmentSelectSectionProps {
  readonly label: string;
  /** Every segment chooses from them; an option belongs to one segment at most. */
  readonly options: Options;
  /**
   * At least one, since the first is in view at the start.
   */
  readonly segments: readonly [Segment, ...Segment[]];
  readonly values: readonly SegmentValue[];
  /** Given all values, the segment in view and the option or chip that was pressed. */
  readonly onChange: (values: readonly SegmentValue[], segment: Segment, cause: PicklistOption) => void;
  /** An explanation behind an icon. */
  readonly info?: ReactNode;
  /** Stands beside the segments. */
  readonly beside?: ReactNode;
  readonly id?: string;
}

/** Sorts values out of one list into several groups. */
export function SegmentSelectSection({label, options, segments, values, onChange, info, beside, id}: SegmentSelectSectionProps) {
  // The props set this at mount only. It holds the segment object, not its id, so a later segments
  // array doesn't replace it.
  const [segment, setSegment] = useState(segments[0]);
  const [informs, setInforms] = useState(false);
  const icon = useRef<HTMLButtonElement>(null);
  const own = inSegment(values, segment);
  // A value whose segmentId matches no segment still gets a chip, without colour or class. The map
  // makes a fresh array, so the reverse below can turn it in place without touching values. As
  // toggleOption appends, the last option added stands first.
  const chips = values.map(value => {
    const {color, className} = segments.find(({id}) => id === value.segmentId) ?? {};
    return {...value, color, className};
  });
  return (
    <div className="segment-section" id={id} {...deafToBounces}>
      <ChipList
        chips={chips.reverse()}
        onRemove={chip =>
          onChange(
            values.filter(({id}) => id !== chip.id),
            segment,
            chip,
          )
        }
      />
      <div className="chips">
        <SegmentButtons label={label} segments={segments} selected={segment.name} onChange={setSegment} />
        {info && (
          <button type="button" className="icon-button" aria-label={`About ${label}`} ref={icon} onClick={() => setInforms(true)}>
            <Info className="icon" />
          </button>
        )}
        {beside}
      </div>
      <div key={segment.id} className="list" style={tone(segment.color)}>
        <OptionList
          groups={[{options}]}
          columns
          ticks={segment.type === 'multi'}
          isChosen={option => own.some(({id}) => id === option.id)}
          isDisabled={option => values.some(({id, segmentId}) => id === option.id && segmentId !== segment.id)}
          onPick={option => onChange(toggleOption(values, segment, option), segment, option)}
        />
      </div>
      {informs && (
        <FieldSheet label={`About ${label}`} field={icon} onClose={() => setInforms(false)} takesFocus>
          <div className="pad-head">{info}</div>
          <div className="pad-bar">
            <button type="button" className="button plain" onClick={() => setInforms(false)}>
              {text('common.buttons.Close')}
            </button>
          </div>
        </FieldSheet>
      )}
    </div>
  );
}
