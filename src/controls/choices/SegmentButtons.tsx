import type {CSSProperties} from 'react';

interface SegmentButtonsProps<S> {
  readonly label: string;
  readonly segments: readonly S[];
  /** The chosen segment's name. */
  readonly selected?: string;
  readonly onChange: (segment: S) => void;
  readonly disabled?: boolean;
  readonly testId?: string;
}

interface SegmentButton {
  readonly name: string;
  readonly disabled?: boolean;
  readonly testId?: string;
  /** For pages whose style shows it: `--tone: var(--group)`. */
  readonly color?: string;
}
/** One of a few, all of them in sight. */
export const SegmentButtons = <S extends SegmentButton>(props: SegmentButtonsProps<S>) => (
  // biome-ignore lint/a11y/useSemanticElements: a fieldset brings a frame of its own
  <div className="segments" role="group" aria-label={props.label} data-testid={props.testId}>
    {props.segments.map(segment => (
      <button
        key={segment.name}
        type="button"
        className="segment"
        style={segment.color ? ({'--group': segment.color} as CSSProperties) : undefined}
        data-testid={segment.testId}
        data-pressed={segment.name === props.selected || undefined}
        aria-pressed={segment.name === props.selected}
        disabled={props.disabled || segment.disabled}
        onClick={() => props.onChange(segment)}
      >
        {segment.name}
      </button>
    ))}
  </div>
);
