import X from 'lucide-react/icons/x';
import {type CSSProperties, useEffect, useRef} from 'react';
import {deafToBounces} from '../isBounce';

export interface Chip {
  readonly id: number | string | null;
  readonly name: string | null;
  readonly color?: string;
  readonly disabled?: boolean;
  /** Only its edge is drawn. */
  readonly outline?: boolean;
  readonly className?: string;
}
interface ChipListProps<C extends Chip> {
  readonly chips: readonly C[];
  /** Makes buttons of the chips. */
  readonly onPress?: (chip: C) => void;
  /** Gives each chip a cross that removes it; what presses it then is its name. */
  readonly onRemove?: ((chip: C) => void) | undefined;
  /** For a list that can only be read at the moment; a chip has the same for itself. */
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
    // The next chip moves up under the finger.
    <div className={scrolls ? 'chips scroll' : 'chips'} id={id} ref={line} {...deafToBounces}>
      {chips.map(chip => {
        const key = `${chip.id}/${chip.name}`;
        const off = disabled || chip.disabled;
        const frame = {style: tone(chip.color), 'data-testid': testId?.(chip)};
        const mark = chip.className ?? '';
        return onPress && !onRemove ? (
          <button
            key={key}
            type="button"
            className={`chip ${mark}`}
            {...frame}
            data-pressed={!chip.outline || undefined}
            disabled={off}
            onClick={() => onPress(chip)}
          >
            {chip.name}
          </button>
        ) : (
          <span key={key} className={`chip value ${mark}`} {...frame}>
            {onPress ? (
              <button type="button" disabled={off} onClick={() => onPress(chip)}>
                {chip.name}
              </button>
            ) : (
              chip.name
            )}
            {onRemove && (
              <button type="button" aria-label={`Remove ${chip.name}`} disabled={off} onClick={() => onRemove(chip)}>
                <X className="icon" />
              </button>
            )}
          </span>
        );
      })}
    </div>
  );
}
