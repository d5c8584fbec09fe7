/*
 * Offers the pertinent negatives of a typed field in a popup, where one can be picked or the
 * present one cleared. Picking empties the typed text and reports the negative, since the field
 * holds one or the other; a long text is erased only after an alert is confirmed.
 */
import type {RefObject} from 'react';
import {showAlert} from '../../platform/failures';
import {useApp} from '../../platform/useApp';
import type {Options} from '../../reference/picklistOption';
import {text} from '../../resources/text';
import {ListPopup} from './ListPopup';
import {OptionList} from './OptionList';
import {type PnnvField, pnnvOf} from './pnnv';

/** The pertinent negatives of a field that is typed in. */
export interface TypedPnnv extends PnnvField {
  readonly options: Options;
  /** Title of their list. */
  readonly header: string;
}
interface NegativeListProps {
  readonly open: boolean;
  readonly onClose: () => void;
  readonly field: RefObject<HTMLElement | null>;
  readonly pnnv: TypedPnnv;
  /** Empties the typed value, since a field holds one or the other. */
  readonly onEmpty: () => void;
  /** More is written than one types again in a moment. */
  readonly isLong?: boolean;
}

export function NegativeList({open, onClose, field, pnnv, onEmpty, isLong}: NegativeListProps) {
  const {put} = useApp();
  return (
    <ListPopup
      open={open}
      onClose={onClose}
      anchor={field}
      label={pnnv.header}
      testIds={{modal: 'SingleSelectModal', popover: 'SingleSelectPopover'}}
    >
      {closeSoon => (
        <OptionList
          header={<h2>{pnnv.header}</h2>}
          groups={[{options: pnnv.options}]}
          isChosen={({id}) => id === pnnv.value?.id}
          onPick={option => {
            // An option that yields no negative changes nothing and leaves the list open.
            const chosen = pnnvOf(option, pnnv.codeKey);
            if (!chosen) return;
            // Starts the delayed close before any question is asked, so the list goes away
            // whatever the answer.
            closeSoon();
            const choose = () => {
              onEmpty();
              pnnv.onChange(chosen);
            };
            // Short text is replaced at once. For long text `choose` runs only from the alert's
            // first button; the second has no handler, so text and earlier negative stay.
            if (!isLong) return choose();
            const buttons = [{text: text('common.buttons.Clear'), handler: choose}, {text: text('common.buttons.Cancel')}];
            put(showAlert({message: text('pnnv.erasesText'), buttons}));
          }}
          footer={
            <>
              <button
                type="button"
                className="button plain"
                data-testid="SingleSelectModalClear"
                disabled={!pnnv.value}
                onClick={() => {
                  // Clearing leaves the typed text alone and closes without the delay that follows
                  // a pick.
                  pnnv.onChange(null);
                  onClose();
                }}
              >
                {text('common.buttons.Clear')}
              </button>
              <button type="button" className="button plain" data-testid="SingleSelectModalCancel" onClick={onClose}>
                {text('common.buttons.Cancel')}
              </button>
            </>
          }
        />
      )}
    </ListPopup>
  );
}
