import {toggled} from '../controls/choices/description';
import {deafToBounces} from '../controls/isBounce';
import type {Options, PicklistOption} from '../reference/picklistOption';

interface GridProps {
  /** Heads the buttons where no title of the page does. */
  readonly label?: string;
  readonly options: Options;
  /** Before the option's id, the test id of its button. */
  readonly testId: string;
  /** Further classes: "names" puts as many abreast as fit, "long" fewer. */
  readonly look?: string;
}
interface ButtonsProps extends GridProps {
  readonly className: string;
  readonly isChosen: (option: PicklistOption) => boolean;
  readonly onPick: (option: PicklistOption) => void;
  /** Colour of the chosen ones: "red", "green", "grey". */
  readonly color?: string;
}
const Buttons = ({label, options, testId, className, look = '', isChosen, onPick, color = ''}: ButtonsProps) => (
  <fieldset className={`${className} ${look}`} {...deafToBounces}>
    {label && <legend className="section-title">{label}</legend>}
    {options.map(option => {
      const chosen = isChosen(option);
      return (
        <button
          key={option.id}
          type="button"
          className={chosen ? `button primary ${color}` : 'button'}
          aria-pressed={chosen}
          data-testid={`${testId}${option.id}`}
          onClick={() => onPick(option)}
        >
          {option.name}
        </button>
      );
    })}
  </fieldset>
);

interface SelectButtonsProps extends GridProps {
  readonly value: PicklistOption | null;
  /** Also called for the chosen one: the screen decides what a second press means. */
  readonly onChange: (option: PicklistOption) => void;
}
/** One of a few, each a button of its own line. */
export const SelectButtons = ({value, onChange, ...grid}: SelectButtonsProps) => (
  <Buttons {...grid} className="button-grid single" isChosen={({id}) => id === value?.id} onPick={onChange} />
);

interface MultiSelectButtonsProps extends GridProps {
  readonly values: Options;
  readonly onChange: (values: Options) => void;
  readonly color?: string;
}
/** Several of a few. */
export const MultiSelectButtons = ({values, onChange, ...grid}: MultiSelectButtonsProps) => (
  <Buttons
    {...grid}
    className="button-grid"
    isChosen={option => values.some(({id}) => id === option.id)}
    onPick={option => onChange(toggled(values, option))}
  />
);
