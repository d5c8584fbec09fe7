import Check from 'lucide-react/icons/check';
import ChevronDown from 'lucide-react/icons/chevron-down';
import ChevronUp from 'lucide-react/icons/chevron-up';
import {memo, type ReactNode, useMemo, useState} from 'react';
import './tickList.css';
import {deafToBounces} from '../controls/isBounce';
import {useStable} from '../controls/useStable';

export interface TickRow {
  readonly id: string;
  /** What it is called by those who can't see its cells. */
  readonly name: string;
  /** Its cells, one element each: the stylesheet of the page names their columns by the list's class. */
  readonly cells: ReactNode;
  /** What unfolds beside the row, or under it without room. */
  readonly more?: () => ReactNode;
  readonly testId?: string;
}
interface TickListProps {
  readonly rows: readonly TickRow[];
  /** The ids of those ticked; without it the rows are only to be read. */
  readonly ticked?: ReadonlySet<string>;
  readonly onTick?: (ids: ReadonlySet<string>) => void;
  /** Above the rows: the names of their columns. Its box ticks all of them. */
  readonly titles: ReactNode;
  readonly allLabel: string;
  readonly className: string;
}

const Box = ({checked}: {readonly checked: boolean}) => (
  <span className="checkbox" data-checked={checked || undefined}>
    <Check className="icon" />
  </span>
);

interface RowProps {
  readonly row: TickRow;
  readonly checked?: boolean;
  readonly onTick: (id: string) => void;
}
/** A tap redraws one of hundreds. */
const Row = memo(function Row({row, checked, onTick}: RowProps) {
  const [open, setOpen] = useState(false);
  const {name, cells, more, testId} = row;
  return (
    <li>
      {checked === undefined ? (
        <div className="row">{cells}</div>
      ) : (
        // biome-ignore lint/a11y/useSemanticElements: the row is the target, with cells in it
        <button type="button" className="row" role="checkbox" aria-checked={checked} data-testid={testId} onClick={() => onTick(row.id)}>
          <Box checked={checked} />
          {cells}
        </button>
      )}
      {more && (
        <button type="button" className="icon-button" aria-label={`More of ${name}`} aria-expanded={open} onClick={() => setOpen(!open)}>
          {open ? <ChevronUp className="icon" /> : <ChevronDown className="icon" />}
        </button>
      )}
      {open && more?.()}
    </li>
  );
});

/** Rows of a long list that are looked at together: of the others a tap costs nothing. */
const SLICE = 40;
interface SliceProps {
  readonly rows: readonly TickRow[];
  /** A "1" for each row that is ticked; none where rows are only to be read. */
  readonly ticks?: string;
  readonly onTick: (id: string) => void;
}
const Slice = memo(function Slice({rows, ticks, onTick}: SliceProps) {
  return rows.map((row, n) => <Row key={row.id} row={row} checked={ticks === undefined ? undefined : ticks[n] === '1'} onTick={onTick} />);
});

/** Rows of a table to tick, some of which unfold. All but the arrow is the target of a row's box. */
export function TickList({rows, ticked, onTick, titles, allLabel, className}: TickListProps) {
  const slices = useMemo(() => rows.flatMap((_, n) => (n % SLICE ? [] : [rows.slice(n, n + SLICE)])), [rows]);
  const all = ticked !== undefined && rows.every(({id}) => ticked.has(id));
  const toggle = useStable((id: string) => {
    const next = new Set(ticked);
    if (!next.delete(id)) next.add(id);
    onTick?.(next);
  });
  return (
    <ul className={`list choices ${className}`} {...deafToBounces}>
      <li>
        {ticked ? (
          // biome-ignore lint/a11y/useSemanticElements: as the rows below it
          <button
            type="button"
            className="row titles"
            role="checkbox"
            aria-checked={all}
            aria-label={allLabel}
            onClick={() => onTick?.(new Set(all ? [] : rows.map(({id}) => id)))}
          >
            <Box checked={all} />
            <b>{allLabel}</b>
            {titles}
          </button>
        ) : (
          <div className="row titles">{titles}</div>
        )}
      </li>
      {slices.map(slice => (
        <Slice
          key={slice[0]?.id}
          rows={slice}
          ticks={ticked && slice.map(({id}) => (ticked.has(id) ? '1' : '0')).join('')}
          onTick={toggle}
        />
      ))}
    </ul>
  );
}
