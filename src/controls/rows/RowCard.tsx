import Trash from 'lucide-react/icons/trash';
import type {ReactNode} from 'react';
import {text} from '../../resources/text';
import {SwipeRow} from '../SwipeRow';

interface RowCardProps {
  readonly title: string;
  /** Heads the card in place of the title, which is told to those who can't see it. */
  readonly number?: number;
  /** Further classes: "beside" puts the title beside the fields where there is room. */
  readonly className?: string;
  readonly onDelete: () => void;
  readonly children: ReactNode;
  /** Absent means that it has the button; a swipe deletes every card. */
  readonly hasDelete?: boolean;
  readonly id?: string;
  readonly testId?: string;
  readonly deleteTestId?: string;
  readonly swipeTestId?: string;
}
/** Longer than a double tap takes: its second half would delete the card that has moved up under the finger. */
const PAUSE = 350;
let deletedAt = Number.NEGATIVE_INFINITY;
function deleteOne(onDelete: () => void) {
  const now = performance.now();
  if (now - deletedAt < PAUSE) return;
  deletedAt = now;
  onDelete();
}

/** A row of a list that one edits in place: a card with fields, deleted by its button or by a swipe. */
export const RowCard = ({
  title,
  onDelete,
  number,
  className = '',
  hasDelete = true,
  children,
  id,
  testId,
  deleteTestId,
  swipeTestId,
}: RowCardProps) => (
  <SwipeRow
    label={text('common.buttons.Delete')}
    onAction={() => deleteOne(onDelete)}
    isElsewhere={hasDelete}
    testId={testId}
    actionTestId={swipeTestId}
  >
    {/* biome-ignore lint/a11y/useSemanticElements: a fieldset brings a frame of its own */}
    <div className={`card ${className}`} id={id} role="group" aria-label={title}>
      <div className="card-title">
        <h3>
          {number !== undefined && (
            <span className="badge grey" aria-hidden="true">
              {number}
            </span>
          )}
          <span className={number === undefined ? undefined : 'visually-hidden'}>{title}</span>
        </h3>
        {hasDelete && (
          <button
            type="button"
            className="icon-button"
            aria-label={`Delete ${title}`}
            data-testid={deleteTestId}
            onClick={() => deleteOne(onDelete)}
          >
            <Trash className="icon" />
          </button>
        )}
      </div>
      {children}
    </div>
  </SwipeRow>
);
