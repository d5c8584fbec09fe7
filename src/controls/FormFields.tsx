/*
 * Draws the rows of a form, each by its kind: a fold, a list of cards or a single control. Folds
 * and cards hold rows themselves and come back to `FormFields` for them, so groups can be nested.
 * Whether a fold or card list shows is read from the state. Cards are added and deleted by putting
 * one batch of actions, with the list's save action at its end where it has one.
 */
import Plus from 'lucide-react/icons/plus';
import {memo, useMemo} from 'react';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {AccordionCard} from './AccordionCard';
import {type CardEntry, type CardList, cardForm} from './cardList';
import {FormControl} from './FormControl';
import {type Fold, type Form, type Group, isCardList, isFold, isGroupFilled} from './formField';
import {RowCard} from './RowCard';

/** Drawn when it is first opened: some hold dozens of fields. */
const FoldCard = memo(function FoldCard({fold}: {readonly fold: Fold}) {
  // A fold without a `show` is always there. Both values are read before the early return, since
  // hooks must run in the same order at every drawing.
  const shown = useValue(state => fold.show?.(state) ?? true);
  const filled = useValue(state => isGroupFilled(state, fold));
  if (!shown) return null;
  return <AccordionCard heading={fold.title} dataTestId={fold.testId} isCheckMark={filled} content={() => <FieldGrid {...fold} />} />;
});

/**
 * A fixed id serves every card alike; a function makes one from the place, which counts from 0.
 */
const atPlace = (id: string | ((place: number) => string) | undefined, place: number) => (typeof id === 'function' ? id(place) : id);

const EntryCard = memo(function EntryCard({cards, entry, place}: {cards: CardList; entry: CardEntry; place: number}) {
  const {put, state} = useApp();
  // The form depends on the entry's key and not on its values, so typing in a card doesn't build a
  // new form.
  const form = useMemo(() => cardForm(cards, entry.key), [cards, entry.key]);
  // Fields are made for a place: deleting the first of three cards moves the others from 1 and 2
  // to 0 and 1, and their fields are made anew.
  const fields = useMemo(() => cards.fields(place), [cards, place]);
  // `remove` gets the state as it is at the press, through `state()`, not as it was when the card
  // was drawn.
  const {name, hasDelete, cardId, testIds, remove, save} = cards;
  return (
    <RowCard
      title={`${name} ${place + 1}`}
      id={cardId?.(entry) ?? entry.key}
      onDelete={() => put(batch([...remove(entry, state()), ...(save ? [save()] : [])]))}
      hasDelete={hasDelete?.(entry)}
      testId={atPlace(testIds?.card, place)}
      deleteTestId={atPlace(testIds?.delete, place)}
      swipeTestId={atPlace(testIds?.swipe, place)}
    >
      <div className="field-grid dense">
        <FormFields form={form} rows={fields} />
      </div>
    </RowCard>
  );
});

const EntryCards = memo(function EntryCards({cards}: {readonly cards: CardList}) {
  const {put, state} = useApp();
  const shown = useValue(state => cards.show?.(state) ?? true);
  // Cards are keyed by the entry's key, so they keep their identity when an earlier one goes; only
  // the number in the title changes, which is the place plus 1.
  const entries = useValue(cards.list);
  if (!shown) return null;
  const {id, name, add, addLabel, testIds, save} = cards;
  return (
    <div className="wide">
      <ul className="list" id={id} aria-label={name}>
        {entries.map((entry, place) => (
          <EntryCard key={entry.key} cards={cards} entry={entry} place={place} />
        ))}
      </ul>
      <button
        type="button"
        className="button"
        data-testid={testIds?.add}
        onClick={() => put(batch([...add(state()), ...(save ? [save()] : [])]))}
      >
        <Plus className="icon" />
        {addLabel}
      </button>
    </div>
  );
});

interface FormFieldsProps<R> {
  readonly form: Form<R>;
  readonly rows: Group<R>['rows'];
}
/** The fields of some rows, for a grid that may hold others too. One setter can serve several. */
export const FormFields = <R extends object>({form, rows}: FormFieldsProps<R>) =>
  rows.map(row => {
    // Folds and card lists have to be sorted out first: what is left is taken for a control and
    // must have a `set`. Its key joins the setter's type with the test id, because two rows with
    // one setter would otherwise get the same key.
    if (isFold(row)) return <FoldCard key={row.testId} fold={row} />;
    if (isCardList(row)) return <EntryCards key={row.name} cards={row} />;
    return <FormControl key={`${row.set.type} ${row.testId}`} form={form as never} row={row as never} />;
  });

/**
 * `data-part` is left out by undefined; a plain false would be written into the page as text.
 */
export const FieldGrid = <R extends object>({form, rows}: FormFieldsProps<R>) => (
  <div className="field-grid" data-part={rows.some(row => 'part' in row && row.part) || undefined}>
    <FormFields form={form} rows={rows} />
  </div>
);
