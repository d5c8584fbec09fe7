/*
 * Shows the chosen signer in a field and opens a popup with the options under their headings. The
 * caller owns the choice: it passes the name and the tests for chosen, signed and disabled
 * options, and learns of a pick through `onPick`. Only whether the popup is open is kept here.
 */
import {useRef, useState} from 'react';
import {ListPopup} from '../controls/choices/ListPopup';
import {OptionList} from '../controls/choices/OptionList';
import {FieldButton} from '../controls/fields/Field';
import type {PicklistOption} from '../reference/picklistOption';
import {text} from '../resources/text';

interface MultisectionPicklistProps<V extends PicklistOption> {
  readonly label: string;
  readonly header: string;
  readonly groups: readonly {readonly heading: string; readonly options: readonly V[]}[];
  /** Name of the chosen one. */
  readonly value: string | null | undefined;
  /**
   * Decides which option is marked in the list, while `value` is only the text in the field.
   * Options that share a name can thus be told apart.
   */
  readonly isChosen: (option: V) => boolean;
  /** Has signed already. */
  readonly isSigned: (option: V) => boolean;
  readonly isDisabled?: (option: V) => boolean;
  readonly onPick: (option: V) => void;
  readonly testId?: string;
}
const TEST_IDS = {modal: 'SignerModal', popover: 'SignerPopover'};

/** Who signs next, under the headings of the sections or forms. */
export function MultisectionPicklist<V extends PicklistOption>(props: MultisectionPicklistProps<V>) {
  const {label, header, groups, value, isChosen, isSigned, isDisabled, onPick, testId} = props;
  const [open, setOpen] = useState(false);
  // Gives the popup the button to which it is anchored.
  const field = useRef<HTMLButtonElement>(null);
  const close = () => setOpen(false);
  return (
    <>
      <FieldButton
        label={label}
        testId={testId}
        open={open}
        ref={field}
        value={value ?? ''}
        phi
        className="phone-wide"
        onClick={() => setOpen(true)}
      />
      <ListPopup open={open} onClose={close} anchor={field} label={label} testIds={TEST_IDS} className="large">
        {closeSoon => (
          <OptionList
            header={<h2>{header}</h2>}
            groups={groups}
            isChosen={isChosen as (option: PicklistOption) => boolean}
            isMarked={isSigned as (option: PicklistOption) => boolean}
            isDisabled={isDisabled as (option: PicklistOption) => boolean}
            onPick={option => {
              // The groups hold nothing but options of type V, and the cast rests on that. The
              // caller hears of the pick before the popup is told to close.
              onPick(option as V);
              closeSoon();
            }}
            footer={
              <button type="button" className="button plain" onClick={close}>
                {text('common.buttons.Cancel')}
              </button>
            }
          />
        )}
      </ListPopup>
    </>
  );
}
