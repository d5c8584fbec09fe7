/*
 * Draws the rows of an entry as cards, followed by a button that adds one. The list comes from the
 * store, and a card edits its row through a form bound to the row's key. Adding and deleting each
 * put the change and the save together in one batch.
 */
import Plus from 'lucide-react/icons/plus';
import {type ComponentType, memo, useEffect, useMemo} from 'react';
import {FormFields} from '../controls/FormFields';
import {noteFilled} from '../controls/formField';
import {RowCard} from '../controls/RowCard';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {type EntryRows, rowForm} from './entryRows';

interface Keyed {
  readonly key: string;
}
interface CardProps<R extends Keyed> {
  readonly rows: EntryRows<R>;
  /** Stands before the fields. */
  readonly Lead?: ComponentType<{readonly row: R; readonly place: number}>;
}
/**
 * memo skips a card whose props are all unchanged, so it helps only while untouched rows keep
 * their identity in the state.
 */
const Card = memo(function Card({rows, Lead, row, place}: CardProps<Keyed> & {readonly row: Keyed; readonly place: number}) {
  const {put} = useApp();
  // The form follows the key and the fields follow the place. When the card above is deleted, this
  // one keeps its form but gets new fields, for example for place 1 instead of 2.
  const form = useMemo(() => rowForm(rows, row.key), [rows, row.key]);
  const fields = useMemo(() => rows.fields(place), [rows, place]);
  return (
    <RowCard
      title={`Medication ${place + 1}`}
      id={rows.cardId(row)}
      onDelete={() => put(batch([rows.remove(row), rows.save()]))}
      testId={rows.cardTestId}
      deleteTestId={`deleteMedicationAdministered${place}`}
      swipeTestId={`DeleteIcon${place}`}
    >
      <div className="field-grid dense">
        {Lead && <Lead row={row} place={place} />}
        <FormFields form={form} rows={fields} />
      </div>
    </RowCard>
  );
});

/** The medications of an entry, each a card. */
export function EntryRowCards<R extends Keyed>({rows, Lead}: CardProps<R>) {
  const app = useApp();
  const list = useValue(rows.list);
  // Reads the rows from app.state() and not from list, so that adding or deleting a row doesn't
  // run it again: it covers the rows that are there when the page opens.
  useEffect(() => {
    for (const {key} of rows.list(app.state())) noteFilled(app, rowForm(rows, key), rows.fields(0));
  }, [app, rows]);
  return (
    <section className="section">
      <h2 className="visually-hidden">Medications</h2>
      <ul className="list" id={rows.id}>
        {list.map((row, place) => (
          <Card key={row.key} rows={rows as never} Lead={Lead as never} row={row} place={place} />
        ))}
      </ul>
      <button type="button" className="button add" data-testid={rows.addTestId} onClick={() => app.put(batch([rows.add(), rows.save()]))}>
        <Plus className="icon" />
        {rows.addLabel}
      </button>
    </section>
  );
}
