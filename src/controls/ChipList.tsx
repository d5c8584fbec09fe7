import X from 'lucide-react/icons/x';
import type {CSSProperties} from 'react';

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
  /** Gives each chip a cross that removes it. */
  readonly onRemove?: (chip: C) => void;
  readonly disabled?: boolean;
}
/** The colour of a group, for what stands within. */
export const tone = (color?: string) => (color ? ({'--tone': color} as CSSProperties) : undefined);

/** Values in the colours of their groups. */
export const ChipList = <C extends Chip>({chips, onPress, onRemove, disabled}: ChipListProps<C>) => (
  <div className="chips">
    {chips.map(chip => {
      const key = `${chip.id}/${chip.name}`;
      const off = disabled || chip.disabled;
      return onRemove ? (
        <span key={key} className="chip value" style={tone(chip.color)}>
          {chip.name}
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
          disabled={off || !onPress}
          onClick={() => onPress?.(chip)}
        >
          {chip.name}
        </button>
      );
    })}
  </div>
);
