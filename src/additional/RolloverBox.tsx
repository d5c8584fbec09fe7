import X from 'lucide-react/icons/x';
import {type ReactNode, useState} from 'react';
import './rolloverBox.css';

interface CustomBoxProps {
  /** "dark-indigo", "steel-blue-gray" or "light-blue"; any other is the primary colour. */
  readonly fill?: string;
  /** Makes a button of the box. */
  readonly onClick?: () => void;
  readonly id?: string;
  readonly dataTestId?: string;
  /** Also for another size than 100 by 100 pixels. */
  readonly className?: string;
  readonly children?: ReactNode;
}
/** A coloured box around its content. */
export const CustomBox = ({fill = 'primary', onClick, id, dataTestId, className = '', children}: CustomBoxProps) => {
  const frame = {id, 'data-testid': dataTestId, 'data-fill': fill, className: `box ${className}`};
  return onClick ? (
    <button type="button" {...frame} onClick={onClick}>
      {children}
    </button>
  ) : (
    <div {...frame}>{children}</div>
  );
};

interface RolloverPage {
  /** The fill of the box while this page shows, and further classes. */
  readonly color?: string;
  readonly customStyle?: string;
  readonly content: ReactNode;
  /** What leads to the next page. */
  readonly swipeNextContent?: ReactNode;
}
interface RolloverBoxProps {
  readonly pages: readonly RolloverPage[];
  readonly className?: string;
}
/** A box of several pages, of which one is seen. The last leads back to the first. */
export function RolloverBox({pages, className = ''}: RolloverBoxProps) {
  const [turn, setTurn] = useState<{readonly index: number; readonly direction?: 'next' | 'prev'}>({index: 0});
  const {index, direction} = turn;
  const page = pages[index];
  const last = pages.length - 1;
  return (
    <CustomBox fill={page?.color} className={`${page?.customStyle ?? ''} ${className}`}>
      {index > 0 && index === last && (
        <button type="button" className="icon-button" aria-label="Close" onClick={() => setTurn({index: 0, direction: 'prev'})}>
          <X className="icon" />
        </button>
      )}
      <div key={index} data-turn={direction}>
        {page?.content}
      </div>
      {index < last && (
        <button
          type="button"
          className="icon-button"
          aria-label="Next"
          data-active={index === last - 1 || undefined}
          onClick={() => setTurn({index: index + 1, direction: 'next'})}
        >
          {page?.swipeNextContent}
        </button>
      )}
    </CustomBox>
  );
}
