import X from 'lucide-react/icons/x';
import type {CSSProperties} from 'react';

export interface Chip {
  readonly id: number | string | null;
  readonly name: string | null;
  readonly color?: string;
}
interface ChipListProps<C extends Chip> {
  readonly chips: readonly C[];
  readonly onRemove: (chip: C) => void;
  readonly disabled?: boolean;
}
/** The colour of a group, for what stands within. */
export const tone = (color?: string) => (color ? ({'--tone': color} as CSSProperties) : undefined);

/** Chosen values in the colours of their groups, each with a cross that removes it. */
export const ChipList = <C extends Chip>({chips, onRemove, disabled}: ChipListProps<C>) => (
  <div className="chips">
    {chips.map(chip => (
      <span key={`${chip.id}/${chip.name}`} className="chip value" style={tone(chip.color)}>
        {chip.name}
        <button type="button" aria-label={`Remove ${chip.name}`} disabled={disabled} onClick={() => onRemove(chip)}>
          <X className="icon" />
        </button>
      </span>
    ))}
  </div>
);
