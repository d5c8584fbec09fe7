import ChevronLeft from 'lucide-react/icons/chevron-left';
import type {ReactNode, Ref} from 'react';
import {text} from '../resources/text';
import {PageTitle} from './PageTitle';

interface ToolbarProps {
  readonly title: string;
  readonly start?: ReactNode;
  readonly end?: ReactNode;
}
/** Where the crew is, with the ways back and on beside it. */
export const Toolbar = ({title, start, end}: ToolbarProps) => (
  <div className="toolbar">
    {start && <div>{start}</div>}
    <PageTitle>{title}</PageTitle>
    {end && <div>{end}</div>}
  </div>
);

interface ToolbarButtonProps {
  readonly icon?: ReactNode;
  readonly label: string;
  /** What it is called by those who can't see what stands beside it. */
  readonly name?: string;
  readonly onClick: () => void;
  /** Narrow phones show the icon alone. */
  readonly compact?: boolean;
  readonly disabled?: boolean;
  readonly testId?: string;
  readonly ref?: Ref<HTMLButtonElement>;
}
export const ToolbarButton = ({icon, label, name, onClick, compact, disabled, testId, ref}: ToolbarButtonProps) => (
  <button type="button" className="button plain" ref={ref} data-testid={testId} aria-label={name} disabled={disabled} onClick={onClick}>
    {icon}
    <span className={compact ? 'roomy-only' : undefined}>{label}</span>
  </button>
);

interface BackButtonProps extends Omit<ToolbarButtonProps, 'icon' | 'label'> {
  readonly label?: string;
}
export const BackButton = ({label = text('common.buttons.Back'), ...button}: BackButtonProps) => (
  <ToolbarButton {...button} label={label} icon={<ChevronLeft className="icon" />} />
);
