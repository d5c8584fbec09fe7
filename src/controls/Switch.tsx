import type {ReactNode} from 'react';
import {deafToBounces} from './isBounce';

interface SwitchProps {
  readonly label: string;
  readonly checked: boolean;
  readonly onChange: (checked: boolean) => void;
  readonly disabled?: boolean;
  readonly testId?: string;
  readonly id?: string;
  readonly className?: string;
}
interface FrameProps extends SwitchProps {
  readonly kind: string;
  readonly before?: ReactNode;
  readonly after?: ReactNode;
}
const Frame = ({label, checked, onChange, disabled, testId, id, className = '', kind, before, after}: FrameProps) => (
  <button
    type="button"
    role="switch"
    className={`${kind} ${className}`}
    id={id}
    aria-label={label}
    aria-checked={checked}
    data-testid={testId}
    disabled={disabled}
    onClick={() => onChange(!checked)}
    {...deafToBounces}
  >
    {before}
    <span className="switch" data-checked={checked || undefined}>
      <span />
    </span>
    {after}
  </button>
);

/** A switch among fields; the whole row is its target. */
export const SwitchRow = (props: SwitchProps) => <Frame {...props} kind="switch-row" before={<span>{props.label}</span>} />;

/** A switch beside the text that says what it is for. */
export const Switch = (props: SwitchProps) => <Frame {...props} kind="icon-button" />;

interface TwoLabelToggleProps extends Omit<SwitchProps, 'label'> {
  readonly leftLabel?: string;
  readonly rightLabel: string;
  /** The label of the side that holds stands out. */
  readonly isAirTemp?: boolean;
}
/** A switch between two units; on is the right one. */
export const TwoLabelToggle = ({leftLabel, rightLabel, isAirTemp, ...toggle}: TwoLabelToggleProps) => (
  <Frame
    {...toggle}
    label={rightLabel}
    kind="switch-row"
    before={leftLabel && <span data-active={(isAirTemp && !toggle.checked) || undefined}>{leftLabel}</span>}
    after={<span data-active={(isAirTemp && toggle.checked) || undefined}>{rightLabel}</span>}
  />
);
