import {memo} from 'react';
import {useValidationMessage} from '../fieldrules/ValidationMessage';
import {getCurrentDate, getCurrentTime} from '../platform/dateTime';
import {type Action, batch, type Creator} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import type {Options, PicklistOption} from '../reference/picklistOption';
import type {Form, FormField} from './formField';
import {MultiSelect} from './MultiSelect';
import type {TypedPnnv} from './NegativeList';
import {NumberPad} from './NumberPad';
import {PnnvTextArea} from './PnnvTextArea';
import type {PnnvValue} from './pnnv';
import {SingleSelect} from './SingleSelect';
import {SwitchRow, TwoLabelToggle} from './Switch';
import {TextField} from './TextField';
import {TimesRow} from './TimesRow';

interface Keyed {
  readonly key?: string;
}
interface FieldProps {
  readonly form: Form<Keyed>;
  readonly row: FormField<Keyed>;
}
const NO_OPTIONS: Options = [];
const isOption = (value: unknown): value is PicklistOption => value !== null && typeof value === 'object' && 'id' in value;
/** A stored option may have got other attributes since; its id is what was chosen. */
const chosen = (value: unknown) => (isOption(value) ? `id ${value.id}` : JSON.stringify(value));

/** Dispatches a change with what the form adds to it, in one step. */
function useChange({save}: FieldProps['form']) {
  const {put} = useApp();
  return (actions: readonly Action[]) => put(batch(save ? [...actions, save()] : actions));
}
function useError({form, row}: FieldProps, set: Creator<never[]>, value: unknown, own?: string) {
  const key = useValue(state => form.record(state).key);
  const line = {id: set.type, value, own, showReduxStateErrorsOnlyFlag: row.atOnce};
  return useValidationMessage(form.keyed ? {...line, cardinalityKey: key} : {...line, entryKey: key});
}

/** The field's pertinent negative, where it takes one. */
function usePnnv({form, row: {pnnv, control, header}}: FieldProps, label: string): TypedPnnv | undefined {
  const value = useValue(state => (pnnv ? form.record(state)[pnnv.field] : null)) as PnnvValue | null;
  const options = useValue(state => pnnv?.options?.(state) ?? NO_OPTIONS);
  const dispatch = useChange(form);
  const offered = value || options.length > 0 || control === 'single' || control === 'multi';
  return pnnv && offered ? {value, options, header: header ?? label, onChange: next => dispatch([pnnv.set(next as never)])} : undefined;
}

function Input(props: FieldProps) {
  const {form, row} = props;
  const {field, set, control, id, testId, phi, length = 1000} = row;
  const {state} = useApp();
  const value: unknown = useValue(state => form.record(state)[field]);
  const label = useValue(state => (typeof row.label === 'string' ? row.label : row.label(form.record(state))));
  const disabled = useValue(state => row.disabled?.(form.record(state)) ?? false);
  const options = useValue(state => row.options?.(state) ?? NO_OPTIONS);
  const isGone = isOption(value) && !options.some(option => chosen(option) === chosen(value));
  const text = typeof value === 'string' ? value : '';
  // While one still writes, a line break is no fault.
  const checked = control === 'area' && text.length < length ? undefined : value;
  const error = useError(props, set, checked, isGone ? row.gone : undefined);
  const pnnv = usePnnv(props, label);
  const dispatch = useChange(form);

  const change = (next: unknown) => {
    const record = form.record(state());
    const carried = form.rowAs ? {[field]: next, [form.rowAs]: record} : next;
    if (chosen(record[field]) !== chosen(next)) dispatch(row.change?.(next as never, record) ?? [set(carried as never)]);
  };
  const type = (typed: string) => change(typed === '' && form.initial[field] === null ? null : typed);

  const common = {label, id, testId, phi, disabled, error, pnnv, className: row.wide};
  const toggle = {id, testId, disabled, checked: Boolean(value), onChange: change};
  switch (control) {
    case 'number':
      return (
        <NumberPad
          {...common}
          value={text}
          extraKeys={row.keys}
          isSuggested={() => form.holdsUsual?.(state(), field) ?? false}
          onChange={type}
        />
      );
    case 'text':
      return <TextField {...common} value={text} maxLength={row.length} onChange={type} />;
    case 'area':
      return <PnnvTextArea {...common} value={text} onChange={type} maxLength={length} rows={row.lines} />;
    case 'toggle':
      if (row.left) return <TwoLabelToggle {...toggle} leftLabel={row.left} rightLabel={label} isAirTemp />;
      return <SwitchRow {...toggle} label={label} />;
    case 'multi':
      return <MultiSelect {...common} header={row.header} options={options} values={value as Options} onChange={change} />;
    default: {
      const option = isOption(value) ? value : null;
      const shown = option && row.scored ? {...option, name: `${option.id}: ${option.name}`} : option;
      return <SingleSelect {...common} header={row.header} options={options} value={shown} onChange={change} />;
    }
  }
}

function Times({form, row, date}: FieldProps & {readonly date: NonNullable<FormField<Keyed>['date']>}) {
  const time = useValue(state => form.record(state)[row.field]) ?? '';
  const day = useValue(state => form.record(state)[date.field]) ?? '';
  const disabled = useValue(state => row.disabled?.(form.record(state)) ?? false);
  const timeError = useError({form, row}, row.set, time);
  const dateError = useError({form, row}, date.set, day);
  const dispatch = useChange(form);
  const set = (part: 'time' | 'date', value: string) => (part === 'time' ? row.set : date.set)(value as never);
  return (
    <TimesRow
      {...{time, date: day, timeError, dateError, disabled, id: row.id, subHeader: row.reason}}
      header={String(row.label)}
      onChange={(part, value) => dispatch([set(part, value)])}
      onNow={() => dispatch([set('time', getCurrentTime()), set('date', getCurrentDate())])}
    />
  );
}

/** One field. It redraws when its own value changes, whatever else is typed. */
const Field = memo(function Field({form, row}: FieldProps) {
  const shown = useValue(state => row.show?.(form.record(state), state) ?? true);
  if (!shown) return null;
  return row.date ? <Times form={form} row={row} date={row.date} /> : <Input form={form} row={row} />;
});

interface FormFieldsProps<R> {
  readonly form: Form<R>;
  readonly rows: readonly FormField<R>[];
}
/** The fields of some rows, for a grid that may hold others too. */
export const FormFields = <R extends object>({form, rows}: FormFieldsProps<R>) =>
  rows.map(row => <Field key={row.set.type} form={form as never} row={row as never} />);

export const FieldGrid = <R extends object>(fields: FormFieldsProps<R>) => (
  <div className="field-grid" data-part={fields.rows[0]?.part}>
    <FormFields {...fields} />
  </div>
);
