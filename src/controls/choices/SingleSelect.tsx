/*
 * Shows a field button with the current choice and opens a popup list to change it. The choice is
 * either a value or a pertinent negative, both held by the caller; the component's own state is
 * whether the list is open. A press in the list goes through the helpers of pnnv, which call the
 * caller's handlers so that one kind of choice clears the other. The new choice then returns as
 * props to both the button and the list.
 */
import {type ReactNode, useMemo, useRef, useState} from 'react';
import type {Options, PicklistOption} from '../../reference/picklistOption';
import {text} from '../../resources/text';
import {FieldButton} from '../fields/Field';
import {TextField} from '../fields/TextField';
import {ListPopup} from './ListPopup';
import {OptionList, optionText} from './OptionList';
import {type Choice, chooseNegative, chooseValue, clearChoice, splitNegatives} from './pnnv';

/** Free text under the "other" row of a list. */
interface Describe {
  /**
   * The text field shows under this option only while it is the chosen value.
   */
  readonly optionId: PicklistOption['id'];
  readonly value: string;
  readonly onChange: (value: string) => void;
  readonly maxLength?: number;
  readonly error?: ReactNode;
}
interface SingleSelectProps extends Choice<PicklistOption> {
  readonly label: string;
  /** Title of the list; the label when absent. */
  readonly header?: string;
  readonly options: Options;
  readonly testId?: string;
  readonly id?: string;
  readonly clearable?: boolean;
  /** The value tells something about the patient. */
  readonly phi?: boolean;
  readonly disabled?: boolean;
  readonly describe?: Describe;
  readonly error?: ReactNode;
  /** An attribute shown in parentheses before the names. */
  readonly codeShown?: string;
  readonly className?: string;
  readonly of?: string;
}

/**
 * The button prefers the negative's name over the value's and is empty without either. An error
 * from the props goes before the one about the description.
 */
export function SingleSelect(props: SingleSelectProps) {
  const {label, header = label, value, testId, id, phi, disabled, describe, pnnv, codeShown, className, error, of} = props;
  const [open, setOpen] = useState(false);
  // The popup is anchored to the button through this ref.
  const field = useRef<HTMLButtonElement>(null);
  const close = () => setOpen(false);
  return (
    <>
      <FieldButton
        label={label}
        id={id}
        testId={testId}
        open={open}
        phi={phi}
        disabled={disabled}
        className={className}
        of={of}
        // While the list is open, the text shows it.
        error={error ?? (open ? undefined : describe?.error)}
        ref={field}
        value={pnnv?.value?.name ?? (value ? optionText(value, codeShown) : '')}
        negative={Boolean(pnnv?.value)}
        onClick={() => setOpen(true)}
      />
      <ListPopup open={open} onClose={close} anchor={field} label={header} testIds={TEST_IDS}>
        {closeSoon => <Choices {...props} header={header} onDone={close} closeSoon={closeSoon} />}
      </ListPopup>
    </>
  );
}
const TEST_IDS = {modal: 'SingleSelectModal', popover: 'SingleSelectPopover'};

/** The open list. */
function Choices(props: SingleSelectProps & {readonly onDone: () => void; readonly closeSoon: () => void}) {
  // Clear is offered unless the caller passes false. There are two ways out: onDone sets the open
  // state to false directly, for Clear and Cancel, while closeSoon comes from ListPopup and
  // follows a pick.
  const {header, options, value, clearable = true, phi, describe, pnnv, codeShown, onDone, closeSoon} = props;
  // Negatives are listed apart from the ordinary options, and the split is redone only when the
  // options array changes.
  const [ordinary, negatives] = useMemo(() => splitNegatives(options), [options]);
  // Without describe and without a value both sides are undefined and count as equal, so every use
  // has to check describe as well.
  const isDescribed = (id: PicklistOption['id'] | undefined) => describe?.optionId === id;
  return (
    <OptionList
      id="selectList"
      header={<h2>{header}</h2>}
      groups={[{options: ordinary}]}
      negatives={negatives}
      isChosen={({id}) => value !== null && String(id) === String(value.id)}
      isNegativeChosen={({id}) => pnnv?.value?.id === id}
      codeShown={codeShown}
      phi={phi}
      under={
        describe && isDescribed(value?.id)
          ? {
              optionId: describe.optionId,
              content: (
                <TextField
                  label="Describe"
                  testId={`Other-Input_${describe.optionId}`}
                  maxLength={describe.maxLength}
                  error={describe.error}
                  phi={phi}
                  value={describe.value}
                  onChange={describe.onChange}
                />
              ),
            }
          : undefined
      }
      onPick={option => {
        // The value is reported before the list decides whether to close. With describe.optionId
        // 3, picking option 3 keeps the list open so that its text can be typed, while picking
        // option 1 closes it.
        chooseValue(props, option);
        if (!describe || !isDescribed(option.id)) closeSoon();
      }}
      onNegative={
        pnnv &&
        (option => {
          // A present value is cleared before the negative is reported. An option without a name
          // changes nothing, yet the list closes.
          chooseNegative(props, option);
          closeSoon();
        })
      }
      footer={
        <>
          {clearable && (
            <button
              type="button"
              className="button plain"
              data-testid="SingleSelectModalClear"
              disabled={!value && !pnnv?.value}
              onClick={() => {
                // Reports null for the value and, where the field takes negatives, for the
                // negative too, whichever of them was set.
                clearChoice(props);
                onDone();
              }}
            >
              {text('common.buttons.Clear')}
            </button>
          )}
          <button type="button" className="button plain" data-testid="SingleSelectModalCancel" onClick={onDone}>
            {text('common.buttons.Cancel')}
          </button>
        </>
      }
    />
  );
}
