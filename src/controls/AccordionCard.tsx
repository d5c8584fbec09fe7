import ChevronDown from 'lucide-react/icons/chevron-down';
import ChevronUp from 'lucide-react/icons/chevron-up';
import CircleCheck from 'lucide-react/icons/circle-check';
import {type ReactNode, useState} from 'react';

interface AccordionCardProps {
  readonly heading: string;
  /** Given: the card is open exactly when it is true. */
  readonly openAccordion?: boolean | null;
  readonly action?: (open: boolean) => void;
  readonly content: ReactNode;
  readonly footerContent?: ReactNode;
  readonly hasToggle?: boolean;
  readonly isToggleChecked?: boolean;
  readonly toggleAction?: (on: boolean) => void;
  /** The section is complete. */
  readonly isCheckMark?: boolean;
  readonly dataTestId?: string;
}
export function AccordionCard({heading, openAccordion, action, content, footerContent, isCheckMark, dataTestId}: AccordionCardProps) {
  const [ownOpen, setOwnOpen] = useState(false);
  const open = openAccordion ?? ownOpen;
  const change = (next: boolean) => {
    setOwnOpen(next);
    action?.(next);
  };
  return (
    <section className="accordion" data-testid={dataTestId}>
      <button type="button" className="row" aria-expanded={open} onClick={() => change(!open)}>
        <b>{heading}</b>
        {isCheckMark && <CircleCheck className="icon" data-status="complete" />}
        <span />
        {open ? 'Close' : ''}
        {open ? <ChevronUp className="icon" /> : <ChevronDown className="icon" />}
      </button>
      <div hidden={!open}>
        {content}
        {footerContent}
      </div>
    </section>
  );
}
