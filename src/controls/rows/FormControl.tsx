/*
 * Draws one row of a form straight from the store and dispatches what is entered there.
 * FormControl decides whether the row is on the page and runs what the row wants done when it
 * appears or is left. Input reads value, label, error and negative, and hands them to the entry of
 * CONTROLS that the row's control names. A control's main change comes back through Input, which
 * drops changes to the same value and may ask first; side fields such as a description or a date
 * are dispatched by the control itself.
 */
import ChevronRight from 'lucide-react/icons/chevron-right';
import {type ComponentType, memo, type ReactNode, useEffect, useState} from 'react';
import {onOneLine} from '../../fieldrules/fieldChecks';
import {useValidationMessage} from '../../fieldrules/ValidationMessage';
import {showAlert} from '../../platform/failures';
import {useGo} from '../../platform/navigation';
import {textOf} from '../../platform/records';
import {type Action, batch, type Creator} from '../../platform/slice';
import {useApp, useValue} from '../../platform/useApp';
import {noOptions, type Options} from '../../reference/picklistOption';
import {text} from '../../resources/text';
import type {State} from '../../state';
import {MultiSelect} from '../choices/MultiSelect';
import type {TypedPnnv} from '../choices/NegativeList';
import type {PnnvValue} from '../choices/pnnv';
import {SegmentButtons} from '../choices/SegmentButtons';
import {SingleSelect} from '../choices/SingleSelect';
import {CalendarRow} from '../fields/CalendarRow';
import {FieldButton} from '../fields/Field';
import {NumberPad} from '../fields/NumberPad';
import {NumberPadToggleBox} from '../fields/NumberPadToggleBox';
import {PnnvTextArea} from '../fields/PnnvTextArea';
import {TextField} from '../fields/TextField';
import {TimesRow} from '../fields/TimesRow';
import {SwitchRow, TwoLabelToggle} from '../Switch';
import {useStable} from '../useStable';
import {Typing, useTypingWithin} from '../useTyping';
import {type Control, type Form, type FormField, isOption, isRowShown, isSameValue} from './formField';
import {MapsDirectionsLink} from './MapsDirectionsLink';

interface Keyed {
  readonly key?: string;
}
interface FieldProps<C extends Control = Control> {
  readonly form: Form<Keyed>;
  readonly row: FormField<Keyed, C>;
}
/** What a control is given of its row. */
interface Drawn<C extends Control> extends FieldProps<C> {
  /**
   * Unknown since one table serves all kinds of rows: a control narrows it itself, with textOf,
   * isOption or a cast.
   */
  readonly value: unknown;
  /** Dispatches the field's change, if there is one. */
  readonly onChange: (value: unknown) => void;
  /**
   * Controls spread this before their own props, so a prop written after it wins.
   */
  readonly common: {
    readonly label: string;
    readonly disabled: boolean;
    readonly error: ReactNode;
    readonly pnnv: TypedPnnv | undefined;
    readonly id?: string;
    readonly testId?: string;
    readonly phi?: boolean;
    readonly className?: string;
  };
}

const nameOf = (value: unknown) => textOf((value as {readonly name?: unknown} | null)?.name);

/** Dispatches a change with what the form adds to it, in one step. */
function useChange({save}: FieldProps['form']) {
  const {put} = useApp();
  // With a save, even an empty list of actions is not nothing: save() still goes out. Callers that
  // may have nothing to do check the length first.
  return (actions: readonly Action[]) => put(batch(save ? [...actions, save()] : actions));
}
/** Makes the action of a setter; one of a card is told the card's entry. */
function useSetting(form: FieldProps['form']) {
  const {state} = useApp();
  return (set: Creator<never[]>, value: unknown) => {
    // The state is read when the action is made, not when the row was drawn, so the setter gets
    // the entry as it is at that moment.
    const entry = form.ofEntry ? [form.record(state()), state()] : [];
    return set(...([value, ...entry] as never[]));
  };
}
/**
 * Also called without a setter, as for a single choice that takes no description: a hook may not
 * be skipped from one render to the next.
 */
function useError({form, row}: FieldProps, set: Creator<never[]> | undefined, value: unknown, own?: string) {
  const key = useValue(state => form.record(state).key);
  const line = {id: set?.type ?? '', value, own, showReduxStateErrorsOnlyFlag: row.atOnce};
  return useValidationMessage(form.keyed ? {...line, cardinalityKey: key} : {...line, entryKey: key});
}
/** The field's pertinent negative, where it takes one. */
function usePnnv({form, row}: FieldProps, label: string): TypedPnnv | undefined {
  const {state} = useApp();
  const {pnnv, header = label} = 'pnnv' in row ? row : {};
  const value = useValue(state => (pnnv ? form.record(state)[pnnv.field] : null)) as PnnvValue | null;
  const options = useValue(state => pnnv?.options?.(state) ?? noOptions);
  const dispatch = useChange(form);
  const setting = useSetting(form);
  // A negative that is already stored is offered even when the list is empty; otherwise nothing
  // would show it or let it be removed.
  const offered = value || options.length > 0 || 'options' in row;
  // What the row's own change returns replaces the setter, also when it is an empty list; only
  // null or undefined falls back to the setter.
  const onChange = (next: PnnvValue | null) =>
    dispatch(pnnv?.change?.(next, form.record(state()), state()) ?? (pnnv ? [setting(pnnv.set, next)] : []));
  return pnnv && offered ? {value, options, header, onChange} : undefined;
}
const useOptions = ({row}: {readonly row: {readonly options: (state: State) => Options}}) => useValue(row.options);

/** Each control with what it takes of its row. */
const CONTROLS: {readonly [C in Control]: ComponentType<Drawn<C>>} = {
  number: ({form, row, value, onChange, common}) => {
    // The getter and not a value: isSuggested looks at the state when it is called, so the row
    // needn't redraw for it.
    const {state} = useApp();
    return (
      <NumberPad
        {...common}
        value={textOf(value)}
        mask={row.mask}
        unit={row.unit}
        extraKeys={row.keys}
        isSuggested={() => form.holdsUsual?.(state(), row.field) ?? false}
        onChange={onChange}
      />
    );
  },
  measure: ({row, value, onChange, common}) => (
    <NumberPadToggleBox {...common} value={textOf(value)} unit={row.unit} extraKeys={row.keys} onChange={onChange} />
  ),
  text: ({row, value, onChange, common}) => (
    <TextField {...common} value={textOf(value)} maxLength={row.length} capitals={row.capitals} onChange={onChange} />
  ),
  // The stored value is an object of which only the name is shown, so typed text has to become
  // such an object through row.record before it is stored.
  name: ({row, value, onChange, common}) => <TextField {...common} value={nameOf(value)} onChange={typed => onChange(row.record(typed))} />,
  area: ({row, value, onChange, common}) => (
    <PnnvTextArea
      {...common}
      value={textOf(value)}
      rows={row.lines}
      hidesLabel={row.hidesLabel}
      maxLength={row.length ?? AREA_LENGTH}
      onChange={onChange}
    />
  ),
  single: ({form, row, value, onChange, common}) => {
    const {describe} = row;
    // Anything that isn't an option counts as nothing chosen.
    const option = isOption(value) ? value : null;
    const options = useOptions({row});
    const dispatch = useChange(form);
    const setting = useSetting(form);
    const description = textOf(useValue(state => describe && form.record(state)[describe.field]));
    const error = useError({form, row}, describe?.set, description);
    return (
      <SingleSelect
        {...common}
        header={row.header}
        of={row.of}
        options={options}
        codeShown={row.codeShown}
        value={option && row.shownName ? {...option, name: row.shownName(option)} : option}
        onChange={onChange}
        describe={
          describe && {
            optionId: describe.optionId,
            maxLength: describe.length,
            value: description,
            error,
            // Goes past Input's onChange: the row's question, its own change and its leaving
            // actions have no part in a description.
            onChange: typed => dispatch([setting(describe.set, typed)]),
          }
        }
      />
    );
  },
  multi: ({form, row, value, onChange, common}) => {
    const app = useApp();
    const go = useGo();
    const options = useOptions({row});
    const {header, chips, describe, open, of} = row;
    // The record is read at the press, so what opens gets the latest one even if this control
    // hasn't been redrawn since.
    const onOpen = open && (() => open(app, form.record(app.state()), go));
    return (
      <MultiSelect
        {...common}
        header={header}
        chips={chips}
        describe={describe}
        options={options}
        onChange={onChange}
        onOpen={onOpen}
        of={of}
        values={value as Options}
      />
    );
  },
  buttons: ({row, value, onChange, common}) => {
    const {label, testId, className = ''} = common;
    // Each button's test id is the row's with the option's id behind it: "side" and 2 give
    // "side2".
    const segments = useOptions({row}).map(option => ({option, name: option.name ?? '', testId: `${testId}${option.id}`}));
    // The chosen option is handed on by its name and not its id; one without a name leaves nothing
    // selected.
    const selected = isOption(value) ? (value.name ?? undefined) : undefined;
    return (
      <div className={`choice ${className}`}>
        <span className="field-label">{label}</span>
        <SegmentButtons {...common} segments={segments} selected={selected} onChange={({option}) => onChange(option)} />
      </div>
    );
  },
  toggle: ({row, value, onChange, common}) => {
    // Keeps the kind of value that is stored: true or false where a boolean stands, else 1 or 0,
    // also where the value is still null.
    const change = (on: boolean) => onChange(typeof value === 'boolean' ? on : Number(on));
    return row.left ? (
      <TwoLabelToggle {...common} leftLabel={row.left} rightLabel={common.label} isAirTemp checked={Boolean(value)} onChange={change} />
    ) : (
      <SwitchRow {...common} checked={Boolean(value)} onChange={change} />
    );
  },
  date: ({form, row, value, onChange, common}) => {
    const {field, set, show} = row.unknown ?? {};
    // Holds the mark only where row.unknown names no field for it. It is then not part of the
    // record and is gone once the control leaves the page.
    const [marked, setMarked] = useState(0);
    const stored = useValue(state => field && form.record(state)[field]);
    const offered = useValue(state => row.unknown !== undefined && (show?.(state) ?? true));
    const {state} = useApp();
    const dispatch = useChange(form);
    const setting = useSetting(form);
    // Mark and date change in one batch, the mark first. This doesn't pass Input's onChange, so
    // the date is dispatched even if it is the same as before, and no question is asked.
    const mark = (unknown: 0 | 1, date: string | null) => {
      setMarked(unknown);
      const changed = row.change?.(date as never, form.record(state()), state()) ?? [setting(row.set, date)];
      dispatch([...(set ? [setting(set, unknown)] : []), ...changed]);
    };
    return (
      <CalendarRow
        {...common}
        value={textOf(value)}
        withTime={row.withTime ?? false}
        onChange={onChange}
        unknown={offered ? {value: field ? Number(stored) : marked, onChange: mark} : undefined}
      />
    );
  },
  // The negative is taken out of the common props here, so the button isn't given one.
  link: ({form, row, value, common: {pnnv, ...common}}) => {
    const app = useApp();
    const go = useGo();
    const open = () => row.open(app, form.record(app.state()), go);
    return (
      <FieldButton
        {...common}
        value={textOf(value) || nameOf(value)}
        open={false}
        icon={<ChevronRight className="icon" />}
        onClick={open}
      />
    );
  },
  times: ({form, row, value, common}) => {
    const day = textOf(useValue(state => form.record(state)[row.date.field]));
    // The date has its own setter and so its own message, apart from the error of the time in
    // common.
    const dateError = useError({form, row}, row.date.set, day);
    const dispatch = useChange(form);
    const setting = useSetting(form);
    // Undefined means that this half didn't change and makes no action. An empty text is a value
    // and is dispatched, so either half can be cleared alone.
    const set = (setter: Creator<never[]>, value: string | undefined) => (value === undefined ? [] : [setting(setter, value)]);
    return (
      <TimesRow
        {...common}
        time={textOf(value)}
        date={day}
        dateError={dateError}
        reason={row.reason}
        nowLabel={row.nowLabel}
        testIds={row.testIds}
        onChange={({time, date}) => dispatch([...set(row.set, time), ...set(row.date.set, date)])}
      />
    );
  },
};
/**
 * The area control above reads this only when it is drawn, so it may stand below the table. Input
 * and check have to share the limit, or a full text would never be checked.
 */
const AREA_LENGTH = 1000;

/** What is checked of a value; of several lines only once they are as long as they may be. */
function checkedOf(row: FieldProps['row'], value: unknown) {
  if (row.control === 'name' || row.control === 'link') return textOf(value) || nameOf(value);
  if (row.control !== 'area') return value;
  // Without a length of its own, a text of 999 characters gives undefined here and one of 1000 is
  // checked.
  return textOf(value).length < (row.length ?? AREA_LENGTH) ? undefined : onOneLine(textOf(value));
}
function ownMessage(state: State, {form, row}: FieldProps) {
  const record = form.record(state);
  const value: unknown = record[row.field];
  // The stored option is looked for among those offered now; once it is missing, row.gone takes
  // precedence over the row's own message.
  const isGone =
    row.control === 'single' && row.gone && isOption(value) && !row.options(state).some(option => isSameValue(row, option, value));
  return isGone ? row.gone : row.message?.(record, state);
}

function Input({leave, ...props}: FieldProps & {readonly leave: ((before: Keyed) => void) | undefined}) {
  const {form, row} = props;
  const app = useApp();
  const value: unknown = useValue(state => form.record(state)[row.field]);
  const label = useValue(state => (typeof row.label === 'string' ? row.label : row.label(form.record(state), state)));
  const disabled = useValue(state => row.disabled?.(form.record(state), state) ?? false);
  const own = useValue(state => ownMessage(state, props));
  const error = useError(props, row.set, checkedOf(row, value), own);
  const pnnv = usePnnv(props, label);
  const dispatch = useChange(form);
  const setting = useSetting(form);
  const go = useGo();

  const onChange = (next: unknown) => {
    const state = app.state();
    const record = form.record(state);
    const before: unknown = record[row.field];
    // An emptied field goes back to null where the form began with null, so that it doesn't differ
    // from one that was never filled.
    const value = next === '' && form.initial[row.field] === null ? null : next;
    // Stands before the question, so choosing the same again asks nothing. Only a single choice
    // with row.again lets a repeated choice through.
    if (isSameValue(row, before, value) && !(row.control === 'single' && row.again)) return;
    const change = () => {
      // The state is read anew because the answer to a question may come much later than the
      // choice, and the record may have changed by then.
      dispatch(row.change?.(value as never, form.record(app.state()), app.state()) ?? [setting(row.set, value)]);
      // The cross empties a field that isn't open.
      leave?.(record);
    };
    const question = row.ask?.(record, state);
    if (!question) return change();
    // Cancel has no handler: nothing was dispatched yet, so the stored value simply stays.
    const buttons = [{text: question.yes, handler: change}, {text: text('common.buttons.Cancel')}];
    app.put(showAlert({message: question.message, buttons}));
  };
  const {id, testId, phi, wide, button, directions} = row;
  const destination = useValue(state => directions?.(form.record(state), state));
  const common = {label, disabled, error, pnnv, id, testId, phi, className: wide};
  // The table pairs each control with its own kind of row, but TypeScript loses that link when the
  // key is a union, hence the cast. Within the type, Control is the imported union and not this
  // constant.
  const Control = CONTROLS[row.control] as ComponentType<Drawn<Control>>;
  const control = <Control form={form} row={row} value={value} onChange={onChange} common={common} />;
  // Comes before the button below, so a row that has both gets the link alone. Without a
  // destination the control stands by itself in the same wrapper.
  if (directions)
    return (
      <div className={`street ${wide ?? ''}`}>
        {control}
        {destination && <MapsDirectionsLink destination={destination} />}
      </div>
    );
  return button ? (
    <div className={`pair ${wide ?? ''}`}>
      {control}
      <button type="button" className="button" data-testid={button.testId} onClick={() => button.press(app, form.record(app.state()), go)}>
        {button.label}
      </button>
    </div>
  ) : (
    control
  );
}

/** A row's control. It redraws when its own value changes, whatever else is typed. */
export const FormControl = memo(function FormControl({form, row}: FieldProps) {
  const {put, state} = useApp();
  const dispatch = useChange(form);
  const {typing, tell} = useTypingWithin();
  const shown = useValue(state => isRowShown(state, form, row));
  // Uses put and not dispatch: a row that merely appears doesn't bring the form's save with it.
  const enter = useStable(() => {
    const actions = row.enter?.(form.record(state()), state()) ?? [];
    if (actions.length) put(batch(actions));
  });
  const leave = useStable((before: Keyed) => {
    // Unlike entering, leaving goes through dispatch and so also saves. The check of the length
    // keeps a field that was only looked at from sending a save alone.
    const actions = row.leave?.(form.record(state()), state(), before) ?? [];
    if (actions.length) dispatch(actions);
  });
  useEffect(() => {
    // Runs again each time the row comes back after it was hidden, not just the first time.
    if (shown) enter();
  }, [shown, enter]);
  // Also runs when the page goes away with the field still open.
  useEffect(() => {
    if (!typing) return;
    // Taken when typing begins, so that row.leave can compare the record with what it was before.
    const before = form.record(state());
    return () => leave(before);
  }, [typing, leave, form, state]);
  // A row whose condition ends while it is being typed in stays until the field is left; otherwise
  // the field would vanish in the middle of an entry.
  return (
    (shown || typing) && (
      <Typing value={tell}>
        <Input form={form} row={row} leave={typing ? undefined : leave} />
      </Typing>
    )
  );
});
