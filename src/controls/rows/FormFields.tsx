/*
 * Turns data into form pages: groups of rows go in, and titled sections with controls, folds, card
 * lists, parts and buttons come out. FormGroups lays out the groups, GroupSection picks the frame
 * for one of them, and FormFields gives each row either a FormControl or what `draw` makes of it.
 * Folds and cards come back to FormFields for rows of their own. Values are read from the state
 * with `useValue`, and what changes a fold or a list goes back through `put` as one batch.
 */
import Plus from 'lucide-react/icons/plus';
import {type ComponentType, createElement, memo, type ReactNode, useEffect, useMemo, useRef} from 'react';
import {useGo, usePassed} from '../../platform/navigation';
import {batch} from '../../platform/slice';
import {useApp, useValue} from '../../platform/useApp';
import type {State} from '../../state';
import {AccordionCard} from '../AccordionCard';
import {Typing, useTypingWithin} from '../useTyping';
import {type CardEntry, type CardList, cardForm} from './cardList';
import {FormControl} from './FormControl';
import {
  type Buttons,
  type Fold,
  type Form,
  type Group,
  type GroupRow,
  hasSetter,
  isField,
  isRowFilled,
  isRowShown,
  keyOfRow,
  noteGroups,
  type Part,
} from './formField';
import {RowCard} from './RowCard';

/** Drawn when it is first opened: some hold dozens of fields. It opens by itself for who was sent to one of them. */
const FoldCard = memo(function FoldCard({fold}: {readonly fold: Fold}) {
  const {put} = useApp();
  const {setter} = usePassed<{readonly setter: string}>();
  const isSought = setter !== undefined && hasSetter(fold, setter);
  // A fold with `open` keeps its openness in the state, so being sought has to be written there;
  // one without it has only `startsOpen`. The effect runs again for another `fold` object, so a
  // fold built anew at each render would reopen after the user closed it.
  useEffect(() => {
    if (isSought && fold.open) put(batch(fold.open.set(true)));
  }, [isSought, fold, put]);
  const filled = useValue(state => isRowFilled(state, fold.form, fold));
  const open = useValue(state => fold.open?.is(state));
  const isOn = useValue(state => fold.switch?.isOn(state));
  return (
    <AccordionCard
      heading={fold.title}
      dataTestId={fold.testId}
      isCheckMark={filled}
      openAccordion={open}
      startsOpen={isSought}
      action={next => fold.open && put(batch(fold.open.set(next)))}
      hasToggle={fold.switch !== undefined}
      isToggleChecked={isOn}
      toggleAction={on => fold.switch && put(batch(fold.switch.set(on)))}
      content={() => <FieldGrid {...fold} />}
    />
  );
});

const atPlace = (id: string | ((place: number) => string) | undefined, place: number) => (typeof id === 'function' ? id(place) : id);

/**
 * The form is bound to the entry's key, the fields to its place. When the first of three cards
 * goes, the second keeps its form but moves from place 1 to 0, and its title from 2 to 1. Deleting
 * reads the state at the press, not at the last render, and puts the save behind the removal.
 */
const EntryCard = memo(function EntryCard({cards, entry, place}: {cards: CardList; entry: CardEntry; place: number}) {
  const {put, state} = useApp();
  const form = useMemo(() => cardForm(cards, entry.key), [cards, entry.key]);
  const fields = useMemo(() => cards.fields(place), [cards, place]);
  const {name, heading, hasDelete, cardId, testIds, remove, save} = cards;
  return (
    <RowCard
      title={`${name} ${place + 1}`}
      number={heading === 'number' ? place + 1 : undefined}
      className={heading === 'beside' ? heading : undefined}
      id={cardId?.(entry) ?? entry.key}
      onDelete={() => put(batch([...remove(entry, state()), ...(save ? [save()] : [])]))}
      hasDelete={hasDelete?.(entry)}
      testId={atPlace(testIds?.card, place)}
      deleteTestId={atPlace(testIds?.delete, place)}
      swipeTestId={atPlace(testIds?.swipe, place)}
    >
      <div className={`field-grid ${cards.grid ?? 'dense'}`}>
        <FormFields form={form} rows={fields} />
      </div>
    </RowCard>
  );
});

const EntryCards = memo(function EntryCards({cards}: {readonly cards: CardList}) {
  const {put, state} = useApp();
  const entries = useValue(cards.list);
  const {id, name, heading, add, addLabel, testIds, save} = cards;
  const list = useRef<HTMLUListElement>(null);
  const onAdd = () => {
    put(batch([...add(state()), ...(save ? [save()] : [])]));
    // The new card may not be drawn yet right after `put`, hence the wait for a frame. This counts
    // on `add` placing its entry last.
    requestAnimationFrame(() => list.current?.lastElementChild?.scrollIntoView({block: 'nearest', behavior: 'smooth'}));
  };
  return (
    <div className="wide">
      <ul className={heading === 'number' ? 'list columns' : 'list'} id={id} aria-label={name} ref={list}>
        {entries.map((entry, place) => (
          <EntryCard key={entry.key} cards={cards} entry={entry} place={place} />
        ))}
      </ul>
      <button type="button" className="button" data-testid={testIds?.add} onClick={onAdd}>
        <Plus className="icon" />
        {addLabel}
      </button>
    </div>
  );
});

/**
 * Buttons are keyed by their label, so no two in a row may share one.
 */
function ButtonRow({buttons, wide = 'wide'}: Buttons) {
  const app = useApp();
  const go = useGo();
  // The indices are joined because equal strings compare as equal, which a new array never does.
  // With the first and third button disabled this is "0,2"; with none it is empty, and splitting
  // it gives a single empty piece that matches no index.
  const disabled = useValue(state => buttons.flatMap(({disabled}, n) => (disabled?.(state) ? [n] : [])).join());
  return (
    <div className={`buttons ${wide}`}>
      {buttons.map(({label, testId, look = '', press}, n) => (
        <button
          key={label}
          type="button"
          className={`button ${look}`}
          data-testid={testId}
          disabled={disabled.split(',').includes(String(n))}
          onClick={() => press(app, go)}
        >
          {label}
        </button>
      ))}
    </div>
  );
}

interface ShownProps {
  readonly show?: (state: State) => boolean;
  readonly children: ReactNode;
}
/** What holds the field that is being typed in stays with it. */
function Shown({show, children}: ShownProps) {
  // Only a missing `show` falls back to true; an answer of false stays false.
  const shown = useValue(state => show?.(state) ?? true);
  const {typing, tell} = useTypingWithin();
  // Hidden children are unmounted, so state of their own is lost. Without `typing`, emptying a
  // field that `show` depends on could take it away in the middle of an edit.
  return (shown || typing) && <Typing value={tell}>{children}</Typing>;
}
/** A component among the rows of a group, or at the end of its title: `part('Scan', ScanButton)`. */
export const part = (id: string, component: ComponentType, more?: Pick<Part, 'show' | 'filled'>): Part => ({...more, id, component});
/**
 * The component gets no props, so it has to find what it needs through hooks. It must also be the
 * same function at each render, or React mounts it afresh.
 */
const PartOf = ({component}: Part) => createElement(component as ComponentType);

/**
 * Kinds of rows are told apart by a property that only they have, and what matches none is taken
 * for buttons. A new kind therefore needs its own test before the last line.
 */
const draw = (row: Exclude<GroupRow<never>, {readonly control: unknown}>) => {
  if ('rows' in row) return <FoldCard fold={row} />;
  if ('list' in row) return <EntryCards cards={row} />;
  return 'component' in row ? <PartOf {...row} /> : <ButtonRow {...row} />;
};

interface FormFieldsProps<R> {
  readonly form: Form<R>;
  readonly rows: Group<R>['rows'];
}
/** The controls of some rows, for a grid that may hold others too. */
export const FormFields = <R extends object>({form, rows}: FormFieldsProps<R>) =>
  rows.map(row =>
    isField(row) ? (
      <FormControl key={keyOfRow(row)} form={form as never} row={row as never} />
    ) : (
      <Shown key={keyOfRow(row)} show={row.show}>
        {draw(row)}
      </Shown>
    ),
  );

interface FieldGridProps<R> extends FormFieldsProps<R> {
  readonly id?: string;
  readonly grid?: string;
}
/**
 * React writes false out as data-part="false", which a selector for the bare attribute would still
 * match; undefined leaves the attribute out.
 */
export const FieldGrid = <R extends object>({id, form, rows, grid = ''}: FieldGridProps<R>) => (
  <div id={id} className={`field-grid ${grid}`} data-part={rows.some(row => 'part' in row && row.part) || undefined}>
    <FormFields form={form} rows={rows} />
  </div>
);

/** Its title goes with its last row. */
function GroupSection({title, id, end, form, rows, grid}: Group<never>) {
  // Also true for a group without rows, but `some` below is then false and hides the section. The
  // name shadows the function `isList` further down.
  const isList = rows.every(row => isField(row) && row.control === 'times');
  const heading = title && <h2 className={end ? undefined : 'section-title'}>{title}</h2>;
  return (
    <Shown show={state => rows.some(row => isRowShown(state, form, row))}>
      <section className="section">
        {end ? (
          <div className="section-title">
            {heading}
            <Shown show={end.show}>
              <PartOf {...end} />
            </Shown>
          </div>
        ) : (
          heading
        )}
        {isList || rows.every(row => 'rows' in row) ? (
          <div className={isList ? 'list' : 'stack'}>
            <FormFields form={form} rows={rows} />
          </div>
        ) : (
          <FieldGrid id={id} form={form} rows={rows} grid={grid} />
        )}
      </section>
    </Shown>
  );
}

/** The groups of a page; those in a list of their own stand side by side where there is room, and a list among them one under the other. */
export type Groups = readonly (Group<never> | readonly (Group<never> | readonly Group<never>[])[])[];
/**
 * `Array.isArray` alone doesn't rule out readonly arrays where it answers false, so the type
 * predicate spells that out.
 */
const isList = <G extends object>(groups: G | Group<never>): groups is Extract<G, readonly unknown[]> => Array.isArray(groups);
/**
 * Untitled groups go by their first row, and a column by its groups: "A" over "B" gives "A,B".
 * Neighbours need different keys; the slice lets a group without rows through.
 */
const keyOf = (group: Group<never> | readonly Group<never>[]): string =>
  isList(group) ? group.map(keyOf).join() : (group.title ?? group.rows.slice(0, 1).map(keyOfRow).join());
/** Draws groups of rows. What the record holds as the page opens counts as just set for the rules. */
export function FormGroups({groups}: {readonly groups: Groups}) {
  const app = useApp();
  // Two levels are flattened because a group may sit in a column within a list. Pass the same
  // `groups` array at each render, or the rows are noted again every time.
  useEffect(() => noteGroups(app, groups.flat(2)), [app, groups]);
  // For `[a, [b, [c, d]]]`, a stands alone, and below it b is beside a column with c over d.
  return groups.map(entry =>
    isList(entry) ? (
      <div key={entry.map(keyOf).join()} className="abreast">
        {entry.map(column =>
          isList(column) ? (
            <div key={keyOf(column)}>
              {column.map(group => (
                <GroupSection key={keyOf(group)} {...group} />
              ))}
            </div>
          ) : (
            <GroupSection key={keyOf(column)} {...column} />
          ),
        )}
      </div>
    ) : (
      <GroupSection key={keyOf(entry)} {...entry} />
    ),
  );
}
