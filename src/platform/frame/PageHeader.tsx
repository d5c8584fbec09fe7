import ChevronLeft from 'lucide-react/icons/chevron-left';
import type {ReactNode} from 'react';
import {Toolbar, ToolbarButton} from '../../controls/Toolbar';
import {OfflineIndicator} from '../OfflineIndicator';

interface PageHeaderProps {
  readonly title: string;
  readonly isBackButton?: boolean;
  readonly prevLabel?: string;
  /** Without it a back button goes back in the browser's history. */
  readonly prevOnClick?: () => void;
  /** The way on, for pages that lead to another: those with a form have the Save of their own frame. Without a label there is none. */
  readonly nextLabel?: string;
  readonly nextOnClick?: () => void;
  /** Stands for the label on narrow phones. */
  readonly nextIcon?: ReactNode;
  /** For a way on that needs a connection. */
  readonly showOfflineIndicator?: boolean;
}
/** The toolbar of a report page: back, title, next. */
export const PageHeader = ({
  title,
  isBackButton,
  prevLabel = '',
  prevOnClick,
  nextLabel,
  nextOnClick,
  nextIcon,
  showOfflineIndicator,
}: PageHeaderProps) => (
  <Toolbar
    title={title}
    start={
      (isBackButton || prevOnClick) && (
        <ToolbarButton
          icon={isBackButton && <ChevronLeft className="icon" />}
          label={prevLabel}
          onClick={prevOnClick ?? (() => history.back())}
        />
      )
    }
    end={
      nextLabel && (
        <>
          {showOfflineIndicator && <OfflineIndicator />}
          <ToolbarButton icon={nextIcon} label={nextLabel} compact={Boolean(nextIcon)} onClick={() => nextOnClick?.()} />
        </>
      )
    }
  />
);
