import ChevronDown from 'lucide-react/icons/chevron-down';
import {type ReactNode, type RefObject, useEffect, useRef} from 'react';
import {type Forms, ListPopup} from '../controls/choices/ListPopup';
import './multiActionBar.css';
import type {PicklistOption} from '../reference/picklistOption';

export interface DropdownOption extends PicklistOption {
  /** Keeps its place in the options, but isn't offered now. */
  readonly hide?: boolean;
}
interface DropdownProps {
  readonly options?: readonly DropdownOption[];
  readonly selectedOption?: PicklistOption | null;
  readonly actionHandler?: (option: PicklistOption) => void;
  /** Marks the chosen row; the others keep its place free. */
  readonly icon?: ReactNode;
}
interface PopupProps extends DropdownProps {
  /** What opens; nothing below a mere heading. */
  readonly type: 'dropdown' | 'heading' | keyof typeof FORMS;
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Where a popover hangs, and where the focus returns. */
  readonly anchor: RefObject<HTMLElement | null>;
  readonly label: string;
  readonly headerContent?: ReactNode;
  readonly content?: ReactNode;
  readonly footerContent?: ReactNode;
  /** Further classes of the popup, such as "large". */
  readonly className?: string;
}

const Dropdown = ({options = [], selectedOption, actionHandler, icon}: DropdownProps) => {
  const marked = icon && options.some(({id}) => id === selectedOption?.id);
  return (
    <ul className="list dropdown">
      {options.map(option => {
        const chosen = option.id === selectedOption?.id;
        return (
          !option.hide && (
            <li key={option.id}>
              <button
                type="button"
                className="row"
                data-selected={chosen || undefined}
                aria-current={chosen || undefined}
                onClick={() => actionHandler?.(option)}
              >
                {marked && <i className="icon">{chosen && icon}</i>}
                <span>{option.name}</span>
              </button>
            </li>
          )
        );
      })}
    </ul>
  );
};

const IDS = {modal: 'BottomSheetModal', popover: 'ResizableDynamicPopover'};
/** What opens where there is room, and on phones. */
const FORMS = {
  bottomSheetModal: ['sheet', 'sheet'],
  popover: ['popover', 'popover'],
  tabletSupportModal: ['popover', 'sheet'],
} satisfies Readonly<Record<string, Forms>>;
/** What a bar, or a button, opens. */
export function PopupTypeSwitch({type, isOpen, onClose, anchor, label, headerContent, content, footerContent, ...rest}: PopupProps) {
  if (type === 'heading') return null;
  if (type === 'dropdown') return isOpen && <Dropdown {...rest} />;
  return (
    <ListPopup
      label={label}
      anchor={anchor}
      onClose={onClose}
      forms={FORMS[type]}
      open={isOpen}
      className={rest.className}
      ids={IDS}
      testIds={{modal: IDS.modal}}
    >
      <div className="picker">
        <div>{headerContent}</div>
        <div className="picker-body">{content}</div>
        {footerContent && <div className="pad-bar">{footerContent}</div>}
      </div>
    </ListPopup>
  );
}

interface MultiActionBarProps extends Omit<PopupProps, 'anchor'> {
  readonly id?: string;
  /** Without it the bar only names what is worked on. */
  readonly onClick?: () => void;
  readonly showCaretIcon?: boolean;
  /** It names what is worked on, which can't be changed now. */
  readonly disabled?: boolean;
  readonly dataTestId?: string;
  readonly prefixContent?: ReactNode;
  readonly suffixContent?: ReactNode;
  readonly otherContent?: ReactNode;
}
/** A bar that says what is being worked on and opens a choice below it. */
export function MultiActionBar({
  id = 'MultiActionBar',
  onClick,
  showCaretIcon,
  disabled,
  dataTestId,
  prefixContent,
  suffixContent,
  otherContent,
  ...popup
}: MultiActionBarProps) {
  const {type, isOpen, onClose, label} = popup;
  const bar = useRef<HTMLDivElement>(null);
  const heading = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    if (type !== 'dropdown' || !isOpen) return;
    const closeOutside = ({target}: Event) => bar.current?.contains(target as Node) || onClose();
    document.addEventListener('pointerdown', closeOutside);
    return () => document.removeEventListener('pointerdown', closeOutside);
  }, [type, isOpen, onClose]);
  return (
    <div className="action-bar">
      {prefixContent}
      <div ref={bar}>
        {onClick ? (
          <button
            type="button"
            className="row"
            ref={heading}
            id={id}
            data-testid={dataTestId}
            aria-expanded={showCaretIcon && isOpen}
            disabled={disabled}
            onClick={onClick}
          >
            <span>{label}</span>
            {showCaretIcon && <ChevronDown className="icon" />}
          </button>
        ) : (
          <h2 className="row" id={id} data-testid={dataTestId}>
            {label}
          </h2>
        )}
        <PopupTypeSwitch {...popup} anchor={heading} />
      </div>
      {suffixContent}
      {otherContent}
    </div>
  );
}
