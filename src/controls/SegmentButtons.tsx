interface SegmentButtonsProps<S> {
  readonly label: string;
  readonly segments: readonly S[];
  /** The chosen segment's name. */
  readonly selected?: string;
  readonly onChange: (segment: S) => void;
  readonly disabled?: boolean;
  readonly testId?: string;
}

/** One of a few, all of them in sight. */
export const SegmentButtons = <S extends {readonly name: string; readonly disabled?: boolean; readonly testId?: string}>(
  props: SegmentButtonsProps<S>,
) => (
  // biome-ignore lint/a11y/useSemanticElements: a fieldset brings a frame of its own
  <div className="segments" role="group" aria-label={props.label} data-testid={props.testId}>
    {props.segments.map(segment => (
      <button
        key={segment.name}
        type="button"
        className="segment"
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
