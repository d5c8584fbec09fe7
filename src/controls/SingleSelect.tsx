/*
 * Shows the chosen option in a button and opens a list to choose another. The options are split by
 * `isNegative`: ordinary ones go into the list's single group, the others are handed over as
 * negatives. A pick goes through the helpers of `pnnv`, which get all the props and so can reach
 * both the value and the negative. Only whether the list is open is kept here; the choice itself
 * comes back through the props.
 */
import {type ReactNode, useRef, useState} from 'react';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {text} from '../resources/text';
import {FieldButton} from './Field';
import {ListPopup} from './ListPopup';
import {OptionList, optionText} from './OptionList';
import {type Choice, chooseNegative, chooseValue, clearChoice, isNegative} from './pnnv';
import {TextField} from './TextField';

/** Free text under the "other" row of a list. */
export interface Describe {
  /**
   * The text field appears under this option, and only while it is the chosen value.
   */
  readonly optionId: PicklistOption['id'];
  readonly value: string;
  readonly onChange: (value: string) => void;
  readonly maxLength?: number;
}
interface SingleSelectProps extends Choice<PicklistOption> {
  readonly label: string;
  /** Title of the list; the label when absent. */
  readonly header?: string;
  /**
   * Holds the pertinent negatives too. They can be picked only where `pnnv` is given, since
   * `onNegative` is undefined without it.
   */
  readonly options: Options;
  readonly testId?: string;
  readonly id?: string;
  /**
   * True when absent; false takes the Clear button out of the footer.
   */
  readonly clearable?: boolean;
  /** The value tells something about the patient. */
  readonly phi?: boolean;
  readonly disabled?: boolean;
  readonly describe?: Describe;
  readonly error?: ReactNode;
  /** An attribute shown in parentheses before the names. */
  readonly codeShown?: string;
  readonly className?: string;
}

/** Long enough to see what was chosen. */
const CLOSE_DELAY = 250;

export function SingleSelect(props: SingleSelectProps) {
  const {label, header = label, options, value, testId, id, clearable = true, phi, disabled, describe, pnnv, codeShown, className, error} = props;
  const [open, setOpen] = useState(false);
  const field = useRef<HTMLButtonElement>(null);
  const close = () => setOpen(false);
  // For picks only: Clear and Cancel close at once, as there is no new mark to see.
  const closeSoon = () => setTimeout(close, CLOSE_DELAY);
  // A negative's name goes before the value. An empty text means nothing is chosen, and Clear is
  // disabled by it.
  const shown = pnnv?.value?.name ?? (value ? optionText(value, codeShown) : '');
  return (
    <>
      <FieldButton
        {...{label, id, testId, open, phi, disabled, className, error}}
        ref={field}
        value={shown}
        negative={Boolean(pnnv?.value)}
        onClick={() => setOpen(true)}
      />
      <ListPopup open={open} onClose={close} anchor={field} label={header} testIds={TEST_IDS}>
        <OptionList
          id="selectList"
          header={<h2>{header}</h2>}
          groups={[{options: options.filter(option => !isNegative(option))}]}
          negatives={options.filter(isNegative)}
          isChosen={option => value !== null && String(option.id) === String(value.id)}
          isNegativeChosen={option => pnnv?.value?.id === option.id}
          codeShown={codeShown}
          phi={phi}
          under={
            describe && value?.id === describe.optionId
              ? {
                  optionId: describe.optionId,
                  content: (
                    <TextField
                      label="Describe"
                      testId={`Other-Input_${describe.optionId}`}
                      maxLength={describe.maxLength}
                      phi={phi}
                      value={describe.value}
                      onChange={describe.onChange}
                    />
                  ),
                }
              : undefined
          }
          onPick={option => {
            // The value is passed on before the list closes. Picking the option that takes a
            // description leaves the list open, as its text field stands inside: with `optionId`
            // 7, a pick of 3 closes after 250 ms, while a pick of 7 stays until the list is closed
            // by hand.
            chooseValue(props, option);
            if (!describe || option.id !== describe.optionId) closeSoon();
          }}
          onNegative={
            pnnv &&
            (option => {
              // Closes in every case, because the description belongs to an ordinary option.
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
                  disabled={shown === ''}
                  onClick={() => {
                    // Gets the props as the picks do, so it can reach the negative as well as the
                    // value.
                    clearChoice(props);
                    close();
                  }}
                >
                  {text('common.buttons.Clear')}
                </button>
              )}
              <button type="button" className="button plain" data-testid="SingleSelectModalCancel" onClick={close}>
                {text('common.buttons.Cancel')}
              </button>
            </>
          }
        />
      </ListPopup>
    </>
  );
}
/**
 * May stand below the component: it is read when the component is drawn, after the whole module
 * has run. Being one object for all drawings, it doesn't change between them.
 */
const TEST_IDS = {modal: 'SingleSelectModal', popover: 'SingleSelectPopover'};
