import type {ReactNode} from 'react';

interface ToolbarProps {
  readonly title: ReactNode;
  readonly start?: ReactNode;
  readonly end?: ReactNode;
}
/** Where the crew is, with the ways back and on beside it. */
export const Toolbar = ({title, start, end}: ToolbarProps) => (
  <div className="toolbar">
    {start && <div>{start}</div>}
    <h1 data-testid="HeaderTitle">{title}</h1>
    {end && <div>{end}</div>}
  </div>
);

interface ToolbarButtonProps {
  readonly icon?: ReactNode;
  readonly label: string;
  readonly onClick: () => void;
  /** Narrow phones show the icon alone. */
  readonly compact?: boolean;
  readonly disabled?: boolean;
  readonly testId?: string;
}
export const ToolbarButton = ({icon, label, onClick, compact, disabled, testId}: ToolbarButtonProps) => (
  <button type="button" className="button plain" data-testid={testId} disabled={disabled} onClick={onClick}>
    {icon}
    <span className={compact ? 'roomy-only' : undefined}>{label}</span>
  </button>
);
