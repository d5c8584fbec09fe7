import X from 'lucide-react/icons/x';
import {useEffect, useRef} from 'react';
import {shallowEqual} from 'react-redux';
import {ChipList} from '../controls/choices/ChipList';
import {deafToBounces} from '../controls/isBounce';
import type {CardEntry} from '../controls/rows/cardList';
import {part} from '../controls/rows/FormFields';
import type {Buttons, FormField, GroupRow} from '../controls/rows/formField';
import {errorMessageForAction} from '../fieldrules/ruleErrors';
import {ValidationMessage} from '../fieldrules/ValidationMessage';
import {phiMark} from '../platform/PhiLabel';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {type Adding, addEntry, clearEntry, faultsOf, isBlank, removeEntry} from './adding';

interface AddedProps<E extends CardEntry> {
  readonly adding: Adding<E>;
}
/** An entry under its name, with what rules say of it. */
function AddedRow<E extends CardEntry>({adding, entry, testId}: AddedProps<E> & {readonly entry: E; readonly testId: string | undefined}) {
  const app = useApp();
  const faults = useValue(state => faultsOf(adding, entry, state), shallowEqual);
  const name = adding.nameOf(entry);
  return (
    <li className="crossed">
      <div className="row">
        <span>
          {name}
          {faults.map(setter => (
            <ValidationMessage key={setter} id={setter} cardinalityKey={entry.key} />
          ))}
        </span>
      </div>
      {(faults.length > 0 || !adding.stays?.(entry)) && (
        <button
          type="button"
          className="icon-button"
          aria-label={`Remove ${name}`}
          data-testid={testId}
          onClick={() => removeEntry(app, adding, entry)}
        >
          <X className="icon" />
        </button>
      )}
    </li>
  );
}

/** The entries so far, each with a cross that takes it away. Chips have no room for messages: rows below them do. */
function AddedEntries<E extends CardEntry>({adding}: AddedProps<E>) {
  const app = useApp();
  const entries = useValue(adding.list);
  const {name, fields, nameOf, chips, testId} = adding;
  const faulty = useValue(state => entries.filter(entry => faultsOf(adding, entry, state).length > 0), shallowEqual);
  const mark = phiMark(fields.some(({phi}) => phi));
  const rows = chips ? faulty : entries;
  const names = useRef<HTMLUListElement & HTMLDivElement>(null);
  const count = useRef(entries.length);
  useEffect(() => {
    // Its Save may stand a screen below.
    if (entries.length > count.current) names.current?.lastElementChild?.scrollIntoView({block: 'nearest', behavior: 'smooth'});
    count.current = entries.length;
  }, [entries.length]);
  return (
    <>
      {chips && entries.length > 0 && (
        <div className="wide" ref={names} {...mark}>
          <ChipList
            chips={entries.map((entry, place) => ({id: entry.key, name: nameOf(entry), entry, place}))}
            testId={({entry, place}) => testId?.(entry, place) ?? entry.key}
            onRemove={({entry}) => removeEntry(app, adding, entry)}
          />
        </div>
      )}
      {rows.length > 0 && (
        <ul className="list wide" aria-label={name} ref={chips ? undefined : names} {...mark} {...deafToBounces}>
          {rows.map((entry, place) => (
            <AddedRow key={entry.key} adding={adding} entry={entry} testId={chips ? undefined : testId?.(entry, place)} />
          ))}
        </ul>
      )}
    </>
  );
}

/** Rules that look at the form alone speak at once, and those that miss something in the list after a save: both stand under the field. */
const spoken = <E extends CardEntry>(field: FormField<E>): FormField<E> => ({
  ...field,
  atOnce: true,
  message: (record, state) => field.message?.(record, state) ?? errorMessageForAction(state.rules.xsdErrors, field.set.type),
});

/** The rows of a form whose record joins a list: what stands there already, the fields of the next entry, Clear and Save. */
export const addingRows = <E extends CardEntry>(adding: Adding<E>, wide?: Buttons['wide']): readonly GroupRow<E>[] => [
  part(adding.name, () => <AddedEntries adding={adding} />, {filled: state => adding.list(state).length > 0}),
  ...adding.fields.map(spoken),
  {
    ...(wide ? {wide} : {}),
    buttons: [
      {
        label: text('common.buttons.Clear'),
        look: 'danger',
        disabled: state => isBlank(adding, state),
        press: app => clearEntry(app, adding),
      },
      {
        label: text('common.buttons.Save'),
        look: 'primary',
        disabled: state => !(adding.mayAdd?.(adding.form.record(state)) ?? !isBlank(adding, state)),
        press: app => addEntry(app, adding),
      },
    ],
  },
];
