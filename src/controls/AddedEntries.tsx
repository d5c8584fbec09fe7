/*
 * Builds the rows of a form whose record is added to a list: the entries so far, the fields of the
 * next one, then Clear and Save. The entries come from `adding.list` and the next one from the
 * form's record, so both follow the state and nothing is kept here. Removing, clearing and adding
 * all go through the helpers of `adding`, which get the app and the same `adding` object.
 */
import X from 'lucide-react/icons/x';
import {ValidationMessage} from '../fieldrules/ValidationMessage';
import {phiMark} from '../platform/PhiLabel';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {type Adding, addEntry, clearEntry, isBlank, removeEntry} from './adding';
import {ChipList} from './ChipList';
import type {CardEntry} from './cardList';
import {part} from './FormFields';
import type {Buttons, GroupRow} from './formField';

/** The entries so far, each with a cross that takes it away. */
function AddedEntries<E extends CardEntry>({adding}: {readonly adding: Adding<E>}) {
  const app = useApp();
  const entries = useValue(adding.list);
  const {name, fields, nameOf, stays, chips, testId} = adding;
  // One field with patient data is enough to mark the whole list, because an entry's name may be
  // made from any of its fields.
  const mark = phiMark(fields.some(({phi}) => phi));
  if (chips)
    return (
      <div className="wide" {...mark}>
        <ChipList
          chips={entries.map((entry, place) => ({id: entry.key, name: nameOf(entry), entry, place}))}
          testId={({entry, place}) => testId?.(entry, place) ?? entry.key}
          onRemove={({entry}) => removeEntry(app, adding, entry)}
        />
      </div>
    );
  // Each entry asks for the messages of every field by the setter's type together with its own
  // key, so that two entries with the same fields don't share a message. An entry for which
  // `stays` is true gets no cross.
  return (
    <ul className="list wide" aria-label={name} {...mark}>
      {entries.map((entry, place) => (
        <li key={entry.key} className="crossed">
          <div className="row">
            <span>
              {nameOf(entry)}
              {fields.map(({set}) => (
                <ValidationMessage key={set.type} id={set.type} cardinalityKey={entry.key} />
              ))}
            </span>
          </div>
          {!stays?.(entry) && (
            <button
              type="button"
              className="icon-button"
              aria-label={`Remove ${nameOf(entry)}`}
              data-testid={testId?.(entry, place)}
              onClick={() => removeEntry(app, adding, entry)}
            >
              <X className="icon" />
            </button>
          )}
        </li>
      ))}
    </ul>
  );
}

/** The rows of a form whose record joins a list: what stands there already, the fields of the next entry, Clear and Save. */
export const addingRows = <E extends CardEntry>(adding: Adding<E>, wide?: Buttons['wide']): readonly GroupRow<E>[] => [
  part(adding.name, () => <AddedEntries adding={adding} />, {
    // With an empty list the part is neither shown nor counted as filled; one entry is enough for
    // both.
    show: state => adding.list(state).length > 0,
    filled: state => adding.list(state).length > 0,
  }),
  ...adding.fields,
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
        // `mayAdd`, where given, decides alone: its false stays false, as `??` passes on only for
        // null or undefined. Without it a record that isn't blank may be saved. So a half-filled
        // record that `mayAdd` refuses keeps Save disabled, though Clear can be pressed.
        disabled: state => !(adding.mayAdd?.(adding.form.record(state)) ?? !isBlank(adding, state)),
        press: app => addEntry(app, adding),
      },
    ],
  },
];
