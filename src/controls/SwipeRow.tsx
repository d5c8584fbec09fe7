import Trash from 'lucide-react/icons/trash';
import type {ReactNode} from 'react';

interface SwipeRowProps {
  /** One element: the row or card that slides aside. */
  readonly children: ReactNode;
  /** Text of the action under the row. */
  readonly label: string;
  readonly onAction: () => void;
  /** A row that can't be deleted doesn't slide. */
  readonly disabled?: boolean;
  readonly testId?: string;
}
export const SwipeRow = ({children, label, onAction, disabled, testId}: SwipeRowProps) => (
  <li className="swipe-row" data-testid={testId}>
    <button type="button" className="swipe-action" disabled={disabled} onClick={onAction}>
      <Trash className="icon" />
      {label}
    </button>
    {children}
  </li>
);
