import ChevronDown from 'lucide-react/icons/chevron-down';
import ChevronUp from 'lucide-react/icons/chevron-up';
import CircleCheck from 'lucide-react/icons/circle-check';
import {type ReactNode, useState} from 'react';
import {text} from '../resources/text';
import {deafToBounces} from './isBounce';
import {Switch} from './Switch';

interface AccordionCardProps {
  readonly heading: string;
  /** Given: the card is open exactly when it is true. */
  readonly openAccordion?: boolean | null;
  readonly action?: (open: boolean) => void;
  /** How a card begins that opens and closes by itself. */
  readonly startsOpen?: boolean;
  /** A function is asked at the first opening: most cards stay closed. */
  readonly content: ReactNode | (() => ReactNode);
  /** Stands under the content, such as buttons for all of it. */
  readonly footerContent?: ReactNode;
  /** The card opens only while its switch is on. */
  readonly hasToggle?: boolean;
  readonly isToggleChecked?: boolean;
  readonly toggleAction?: (on: boolean) => void;
  /** The section is complete. */
  readonly isCheckMark?: boolean;
  readonly dataTestId?: string;
}
/** A section that folds away under its heading. */
export function AccordionCard({
  heading,
  openAccordion,
  action,
  startsOpen = false,
  content,
  footerContent,
  hasToggle,
  isToggleChecked = false,
  toggleAction,
  isCheckMark,
  dataTestId,
}: AccordionCardProps) {
  const [ownOpen, setOwnOpen] = useState(startsOpen);
  const open = openAccordion ?? ownOpen;
  const [drawn, setDrawn] = useState(open);
  if (open && !drawn) setDrawn(true);
  const locked = hasToggle && !isToggleChecked;
  const change = (next: boolean) => {
    setOwnOpen(next);
    action?.(next);
  };
  const title = (
    <>
      <b>{heading}</b>
      {isCheckMark && <CircleCheck className="icon" data-status="complete" aria-label="Complete" />}
    </>
  );
  return (
    <section className="accordion" data-testid={dataTestId}>
      <header {...deafToBounces}>
        {hasToggle && (
          <Switch
            label={heading}
            checked={isToggleChecked}
            onChange={on => {
              toggleAction?.(on);
              change(on);
            }}
          />
        )}
        {locked ? (
          <div className="row">{title}</div>
        ) : (
          <button type="button" className="row" aria-expanded={open} onClick={() => change(!open)}>
            {title}
            <span />
            {open && text('common.buttons.Close')}
            {open ? <ChevronUp className="icon" /> : <ChevronDown className="icon" />}
          </button>
        )}
      </header>
      <div hidden={!open}>
        {typeof content === 'function' ? drawn && content() : content}
        {footerContent}
      </div>
    </section>
  );
}
