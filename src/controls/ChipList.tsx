import X from 'lucide-react/icons/x';
import {type CSSProperties, useEffect, useRef} from 'react';

export interface Chip {
  readonly id: number | string | null;
  readonly name: string | null;
  readonly color?: string;
  readonly disabled?: boolean;
  /** Only its edge is drawn. */
  readonly outline?: boolean;
}
interface ChipListProps<C extends Chip> {
  readonly chips: readonly C[];
  /** Without it the chips can't be pressed. */
  readonly onPress?: (chip: C) => void;
  /** Gives each chip a cross that removes it; what presses it then is its name. */
  readonly onRemove?: (chip: C) => void;
  readonly disabled?: boolean;
  readonly id?: string;
  readonly testId?: (chip: C) => string;
  /** One line, whose end comes into sight with each new chip. */
  readonly scrolls?: boolean;
}
/** The colour of a group, for what stands within. */
export const tone = (color?: string) => (color ? ({'--tone': color} as CSSProperties) : undefined);

/** Values in the colours of their groups. */
export function ChipList<C extends Chip>({chips, onPress, onRemove, disabled, id, testId, scrolls}: ChipListProps<C>) {
  const line = useRef<HTMLDivElement>(null);
  const count = useRef(chips.length);
  useEffect(() => {
    if (scrolls && chips.length > count.current) line.current?.scrollTo({left: line.current.scrollWidth, behavior: 'smooth'});
    count.current = chips.length;
  }, [scrolls, chips.length]);
  return (
    <div className={scrolls ? 'chips scroll' : 'chips'} id={id} ref={line}>
      {chips.map(chip => {
        const key = `${chip.id}/${chip.name}`;
        const off = disabled || chip.disabled;
        return onRemove ? (
          <span key={key} className="chip value" style={tone(chip.color)} data-testid={testId?.(chip)}>
            {onPress ? (
              <button type="button" disabled={off} onClick={() => onPress(chip)}>
                {chip.name}
              </button>
            ) : (
              chip.name
            )}
            <button type="button" aria-label={`Remove ${chip.name}`} disabled={off} onClick={() => onRemove(chip)}>
              <X className="icon" />
            </button>
          </span>
        ) : (
          <button
            key={key}
            type="button"
            className="chip"
            style={tone(chip.color)}
            data-pressed={!chip.outline || undefined}
            data-testid={testId?.(chip)}
            disabled={off || !onPress}
            onClick={() => onPress?.(chip)}
          >
            {chip.name}
          </button>
        );
      })}
    </div>
  );
}
