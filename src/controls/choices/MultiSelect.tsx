/*
 * Shows several chosen values as joined names or as chips, and opens a list to change them. The
 * open list edits its own copies of values, negative and description, so ticks don't reach the
 * caller. Save and Cancel both leave through `finish`, which reports the values, then the
 * negative, then closes. A field holds ordinary values or one negative: choosing either in the
 * list drops the other.
 */
import Check from 'lucide-react/icons/check';
import Plus from 'lucide-react/icons/plus';
import X from 'lucide-react/icons/x';
import {type ReactNode, useMemo, useRef, useState} from 'react';
import {phiMark} from '../../platform/PhiLabel';
import type {Options} from '../../reference/picklistOption';
import {text} from '../../resources/text';
import {FieldButton} from '../fields/Field';
import {TextField} from '../fields/TextField';
import {deafToBounces} from '../isBounce';
import {type Description, described, descriptionOf, holds, toggled} from './description';
import {ListPopup} from './ListPopup';
import {OptionList} from './OptionList';
import {type PnnvField, pnnvOf, splitNegatives} from './pnnv';

interface MultiSelectProps {
  readonly label: string;
  /** Title of the list; the label when absent. */
  readonly header?: string;
  readonly options: Options;
  /**
   * Ids tell the values apart: the cross of a chip removes whatever has its id.
   */
  readonly values: Options;
  /** Called by Save and Cancel and by the cross of a chip, not with every tick. */
  readonly onChange: (values: Options) => void;
  readonly testId?: string;
  readonly id?: string;
  readonly phi?: boolean;
  readonly disabled?: boolean;
  readonly describe?: Description;
  readonly pnnv?: PnnvField;
  /** One or two values show as chips. */
  readonly chips?: boolean;
  /** Leads to where the list is, in place of opening it here. */
  readonly onOpen?: () => void;
  readonly error?: ReactNode;
  readonly className?: string;
  readonly of?: string;
}

export function MultiSelect(props: MultiSelectProps) {
  const {label, header = label, values, onChange, testId, id, phi, disabled, pnnv, chips, error, onOpen, of, className = ''} = props;
  const [open, setOpen] = useState(false);
  const field = useRef<HTMLButtonElement>(null);
  const close = () => setOpen(false);
  // Values without a name vanish here instead of leaving a gap: A, null and B give "A, B".
  const names = values.flatMap(({name}) => name ?? []);
  // A negative is never drawn as a chip; while there is one, the plain button shows its name.
  const asChips = chips && !pnnv?.value;
  // With `onOpen` the press never sets `open`, so the popup below draws nothing.
  const common = {ref: field, id, testId, open, disabled, label, error, of, onClick: onOpen ?? (() => setOpen(true))};
  // The check mark stands in for chips that are no longer drawn: two values give two chips and a
  // plus, three give no chips but a check and a plus.
  const sign = (
    <span className="icon signs">
      {values.length > 2 && <Check className="icon" />}
      <Plus className="icon" />
    </span>
  );
  // Escape, or a press outside before the list was touched, only closes it: neither `onChange` is
  // called, and the draft goes with the popup.
  return (
    <>
      {asChips ? (
        <div className={`chip-field ${className}`}>
          <div data-testid={testId}>
            <FieldButton {...common} testId={label} value="" icon={sign} />
          </div>
          {values.length < 3 && (
            <div className="chips" {...deafToBounces}>
              {values.map(value => (
                <span key={value.id} className="chip value" data-testid={`Chip${value.id}`} {...phiMark(phi)}>
                  {value.name}
                  <button
                    type="button"
                    aria-label={`Remove ${value.name}`}
                    disabled={disabled}
                    onClick={() => onChange(values.filter(other => other.id !== value.id))}
                  >
                    <X className="icon" />
                  </button>
                </span>
              ))}
            </div>
          )}
        </div>
      ) : (
        <FieldButton
          {...common}
          phi={phi}
          className={className}
          value={pnnv?.value?.name ?? names.join(', ')}
          negative={Boolean(pnnv?.value)}
        />
      )}
      <ListPopup open={open} onClose={close} isDraft anchor={field} label={header} testIds={TEST_IDS} className="large">
        <Draft {...props} header={header} onDone={close} />
      </ListPopup>
    </>
  );
}
const TEST_IDS = {modal: 'MultiSelectModal', popover: 'MultiSelectPopover'};

/** The open list. It works on a copy of the values, which only Save hands over. */
function Draft({header, options, values, onChange, phi, describe, pnnv, onDone}: MultiSelectProps & {readonly onDone: () => void}) {
  const [ordinary, negatives] = useMemo(() => splitNegatives(options), [options]);
  // Read from the props once, when the list is mounted, like the two states below; values that
  // change while it is open don't reach the draft.
  const [chosen, setChosen] = useState(values);
  const [negative, setNegative] = useState(pnnv?.value ?? null);
  const [description, setDescription] = useState(() => descriptionOf(values));
  // Holds back Save only while the option to be described is ticked and its text is empty.
  // Unticking that option frees Save, and the text typed so far stays in the state for when it is
  // ticked again.
  const missing = describe?.required && description === '' && holds(chosen, describe.optionId);
  // Cancel comes through here too, with the values and negative from the props, so the caller's
  // handlers also run when nothing has changed.
  const finish = (values: Options, negative: PnnvField['value']) => {
    onChange(values);
    pnnv?.onChange(negative);
    onDone();
  };
  return (
    <OptionList
      id="multiSelectList"
      ticks
      phi={phi}
      header={<h2>{header}</h2>}
      groups={[{options: ordinary}]}
      negatives={negatives}
      isChosen={option => holds(chosen, option.id)}
      isNegativeChosen={option => negative?.id === option.id}
      onPick={option => {
        const next = toggled(chosen, option);
        setChosen(next);
        // Only a tick that adds a value drops the negative. After a negative was picked `chosen`
        // is empty, so the first tick takes it from 0 to 1 and clears it; going from 2 to 1
        // doesn't.
        if (next.length > chosen.length) setNegative(null);
      }}
      onNegative={
        pnnv &&
        (option => {
          const value = pnnvOf(option, pnnv.codeKey);
          if (!value) return;
          // Picking the same negative again sets it again and doesn't take it off; within the
          // draft, ticking an ordinary option does that.
          setNegative(value);
          setChosen([]);
        })
      }
      under={
        describe && holds(chosen, describe.optionId)
          ? {
              optionId: describe.optionId,
              content: (
                <TextField
                  label="Describe"
                  testId={`Other-Input_${describe.optionId}`}
                  maxLength={describe.maxLength}
                  phi={phi}
                  value={description}
                  onChange={setDescription}
                  error={missing && <span data-testid="OtherValidation">{text('common.DescriptionIsRequired')}</span>}
                />
              ),
            }
          : undefined
      }
      footer={
        <>
          <button
            type="button"
            className="button plain"
            data-testid="MultiSelectCancel"
            onClick={() => finish(values, pnnv?.value ?? null)}
          >
            {text('common.buttons.Cancel')}
          </button>
          <button
            type="button"
            className="button plain"
            data-testid="MultiSelectSave"
            disabled={missing}
            onClick={() => finish(described(chosen, describe, description), negative)}
          >
            {text('common.buttons.Save')}
          </button>
        </>
      }
    />
  );
}
