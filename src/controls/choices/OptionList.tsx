import Check from 'lucide-react/icons/check';
import Search from 'lucide-react/icons/search';
import {Fragment, type KeyboardEvent, type ReactNode, useLayoutEffect, useRef, useState} from 'react';
import {phiMark} from '../../platform/PhiLabel';
import type {Options, PicklistOption} from '../../reference/picklistOption';
import {text} from '../../resources/text';
import {breakable} from '../breakable';
import {deafToBounces} from '../isBounce';
import {ListEnd} from '../ListEnd';
import {matching} from './optionSearch';

/** Rows drawn at once; more follow as one scrolls. */
const PAGE = 50;

interface Group {
  readonly heading?: string;
  readonly options: Options;
}
interface OptionListProps {
  readonly groups: readonly Group[];
  /** Shown under the others in the danger colour, whatever is searched. */
  readonly negatives?: Options;
  readonly isChosen: (option: PicklistOption) => boolean;
  /** Which rows bear a check mark, where that isn't the chosen one. */
  readonly isMarked?: (option: PicklistOption) => boolean;
  readonly onPick: (option: PicklistOption) => void;
  /** Without it the negatives can be seen, not chosen. */
  readonly onNegative?: (option: PicklistOption) => void;
  readonly isNegativeChosen?: (option: PicklistOption) => boolean;
  readonly isDisabled?: (option: PicklistOption) => boolean;
  /** Several can be chosen: rows with boxes to tick. */
  readonly ticks?: boolean;
  /** An attribute shown in parentheses before the names. */
  readonly codeShown?: string;
  readonly phi?: boolean;
  /** What stands under the row of one option. */
  readonly under?: {readonly optionId: PicklistOption['id']; readonly content: ReactNode};
  /** Stands in the list while no name has the searched text in it; `clear` empties the search. */
  readonly nothing?: (search: string, clear: () => void) => ReactNode;
  /** Short names stand in columns where there is room. */
  readonly columns?: boolean;
  readonly header?: ReactNode;
  readonly footer?: ReactNode;
  readonly id?: string;
  readonly searchTestId?: string;
  /** Before the option's id, the test id of its row. */
  readonly testId?: string;
}

export const optionText = (option: PicklistOption, codeShown?: string) =>
  codeShown && option[codeShown] != null ? `(${option[codeShown]}) ${option.name ?? ''}` : (option.name ?? '');

/** Every list of options: searched over all of them, drawn page by page. */
export function OptionList({
  groups,
  negatives = [],
  isChosen,
  isMarked = isChosen,
  onPick,
  isDisabled,
  onNegative,
  isNegativeChosen,
  ticks,
  codeShown,
  phi,
  under,
  nothing,
  columns,
  header,
  footer,
  id,
  searchTestId = 'Searchbar',
  testId = 'Option_',
}: OptionListProps) {
  const [search, setSearch] = useState<string>();
  const [drawn, setDrawn] = useState(PAGE);
  const list = useRef<HTMLUListElement>(null);
  const searchBox = useRef<HTMLInputElement>(null);
  const found = search === undefined ? groups : groups.map(group => ({...group, options: matching(group.options, search)}));
  const count = found.reduce((sum, group) => sum + group.options.length, 0);

  useLayoutEffect(() => {
    const chosen = list.current?.querySelector<HTMLElement>('[data-selected]');
    if (list.current && chosen) list.current.scrollTop = chosen.offsetTop - list.current.clientHeight / 2;
  }, []);

  const find = (typed: string) => {
    setSearch(typed);
    setDrawn(PAGE);
    list.current?.scrollTo({top: 0});
  };
  /** Arrows walk from the search through the rows and back. */
  const walk = (event: KeyboardEvent<HTMLElement>) => {
    const rows = [...(list.current?.querySelectorAll<HTMLElement>('.row:enabled') ?? [])];
    const at = rows.indexOf(event.target as HTMLElement);
    if (at < 0 && event.target !== searchBox.current && event.target !== list.current) return;
    const steps: Record<string, HTMLElement | null | undefined> = {
      ArrowDown: rows[at + 1],
      ArrowUp: at > 0 ? rows[at - 1] : searchBox.current,
      Home: at < 0 ? undefined : rows[0],
      End: at < 0 ? undefined : rows.at(-1),
    };
    const next = steps[event.key];
    if (!next) return;
    event.preventDefault();
    next.focus();
  };

  const look = columns ? 'columns' : undefined;
  let left = drawn;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keys are heard for the rows within
    <div className="picker" onKeyDown={walk} {...deafToBounces}>
      <div>
        {header}
        <label className="search">
          <Search className="icon" />
          <input
            type="search"
            ref={searchBox}
            placeholder="Search"
            aria-label="Search"
            autoComplete="off"
            data-testid={searchTestId}
            value={search ?? ''}
            onChange={event => find(event.target.value)}
          />
        </label>
      </div>
      {/* The list is one step of the tab order, its rows are reached by the arrows */}
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls */}
      <ul ref={list} id={id} tabIndex={0} className={look} aria-label="Options" onTouchMove={() => searchBox.current?.blur()}>
        {found.map(({heading, options}, n) => {
          const rows = options.slice(0, left);
          left -= rows.length;
          return (
            <Fragment key={heading ?? ''}>
              {heading && (rows.length > 0 || (count === 0 && n === groups.length - 1)) && (
                <li className="section-title" aria-disabled={(isDisabled && rows.every(isDisabled)) || undefined}>
                  {heading}
                </li>
              )}
              {rows.map((option, place) => {
                const chosen = isChosen(option);
                return (
                  // biome-ignore lint/suspicious/noArrayIndexKey: a group may name one option twice, and rows hold nothing of their own
                  <Fragment key={place}>
                    <li>
                      <button
                        type="button"
                        className="row"
                        data-testid={`${testId}${option.id}`}
                        tabIndex={-1}
                        disabled={isDisabled?.(option)}
                        {...(ticks
                          ? {role: 'checkbox', 'aria-checked': chosen}
                          : {'data-selected': chosen || undefined, 'aria-current': chosen || undefined})}
                        onClick={() => onPick(option)}
                      >
                        {ticks && (
                          <span className="checkbox" data-checked={chosen || undefined}>
                            <Check className="icon" />
                          </span>
                        )}
                        <span id={`optionLabel_${option.id}`} {...phiMark(phi)}>
                          {breakable(optionText(option, codeShown))}
                        </span>
                        {!ticks && isMarked(option) && <Check className="icon" />}
                      </button>
                    </li>
                    {under?.optionId === option.id && <Under>{under.content}</Under>}
                  </Fragment>
                );
              })}
            </Fragment>
          );
        })}
        {count > drawn && <ListEnd key={drawn} onSeen={() => setDrawn(drawn + PAGE)} />}
        {count === 0 && (
          <li className="empty" data-testid="NoOptions">
            {search ? `${text('common.NoSearchResults')}"${search}"` : text('common.NoRecordsFound')}
          </li>
        )}
        {count === 0 && search && nothing && <li className="picker-body">{nothing(search, () => find(''))}</li>}
        {negatives.map((option, n) => {
          const chosen = isNegativeChosen?.(option);
          return (
            <li key={option.id} className={n === 0 ? 'first-negative' : undefined}>
              <button
                type="button"
                className="row negative"
                data-testid={`Option_${option.id}`}
                tabIndex={-1}
                disabled={!onNegative}
                data-selected={chosen || undefined}
                aria-current={chosen || undefined}
                onClick={() => onNegative?.(option)}
              >
                <span id={`optionLabel_${option.id}`}>{chosen ? <b>{option.name}</b> : option.name}</span>
                {chosen && <Check className="icon" />}
              </button>
            </li>
          );
        })}
      </ul>
      {footer && <div className="pad-bar">{footer}</div>}
    </div>
  );
}

/** Scrolls the list just so far that it is seen whole. */
function Under({children}: {readonly children: ReactNode}) {
  const box = useRef<HTMLLIElement>(null);
  useLayoutEffect(() => {
    const list = box.current?.parentElement;
    if (!box.current || !list) return;
    list.scrollTop = Math.max(list.scrollTop, box.current.offsetTop + box.current.offsetHeight - list.clientHeight);
  }, []);
  return <li ref={box}>{children}</li>;
}
