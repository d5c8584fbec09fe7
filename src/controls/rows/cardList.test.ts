/*
 * Checks how the helpers for card lists turn an edit of one entry into actions, and when a list
 * counts as filled. A small slice of phones stands in for a real section of the state, and the
 * helpers are called directly, without drawing anything. Part of the first test is for the type
 * checker: the calls marked as errors still run, so they must not throw, and the check fails once
 * one of them is accepted.
 */
import {expect, test} from 'vitest';
import {batch, slice} from '../../platform/slice';
import {noOption, type PicklistOption} from '../../reference/picklistOption';
import type {State} from '../../state';
import {cardList, cardSetters, isAnyCardFilled, ofEntries, ofEntry, wholeList} from './cardList';
import {rowsOf} from './formField';

const newPhone = () => ({key: '', number: '', type: noOption, readonly: false});
type Phone = ReturnType<typeof newPhone>;
const contacts = slice('contacts', {phones: [] as readonly Phone[]}, e => ({
  SET_PHONE: e.event<{readonly number: string; readonly phone: Phone}>(),
  SET_KIND: e.event<{readonly kind: PicklistOption | null; readonly phone: Phone}>(),
}));
/**
 * SET_PHONES isn't among the events above: the slice makes it from its field `phones`.
 */
const {SET_PHONE, SET_KIND, SET_PHONES} = contacts.do;
const home = {...newPhone(), key: '1'};
const work = {...newPhone(), key: '2'};
const holding = (...phones: Phone[]) => ({contacts: {phones}}) as unknown as State;
const list = (state: State) => (state as unknown as {readonly contacts: {readonly phones: readonly Phone[]}}).contacts.phones;

test('the fields of a card have setters that tell which entry changes', () => {
  const setters = cardSetters(newPhone(), {
    number: ofEntry(SET_PHONE, (number, phone) => ({number, phone})),
    type: ofEntry(SET_KIND, (kind, phone) => ({kind, phone})),
  });
  const {number, text, single} = rowsOf(setters);
  expect(number('number', 'Number').set.type).toBe(SET_PHONE.type);
  // The value arrives as `kind`, not under the field's name `type`, and null is passed on as it
  // is.
  expect((setters.setters.type as ReturnType<typeof ofEntry<unknown, Phone, object>>)(null, home, holding(home))).toEqual(
    SET_KIND({kind: null, phone: home}),
  );
  // @ts-expect-error a field without a setter
  text('key', 'Key');
  // @ts-expect-error a text among the options of a list
  single('number', 'Number', {options: () => []});
  // @ts-expect-error the setter of another field
  ofEntries('phone', newPhone(), {type: SET_PHONE});
});

test('a list that is set as a whole changes by one entry, whatever the others became', () => {
  const {add, remove, setters} = wholeList(list, SET_PHONES, () => ({...newPhone(), key: '3'}));
  // The stored entry has a number that the constant `work` lacks, so the removal below succeeds
  // only if entries are matched by key.
  const state = holding(home, {...work, number: '616'});
  const {number} = setters({number: SET_PHONE.type}).setters as unknown as {number: (value: string, entry: Phone, state: State) => object};
  const changed = [
    {...home, number: '555'},
    {...work, number: '616'},
  ];
  // The rules about a number look at it again.
  expect(number('555', home, state)).toEqual(batch([SET_PHONES(changed), {type: SET_PHONE.type}]));
  expect(add(state)).toEqual([SET_PHONES([...list(state), {...newPhone(), key: '3'}])]);
  expect(remove(work, state)).toEqual([SET_PHONES([home])]);
});

test('a list counts as filled once one of its cards differs from a new one', () => {
  const whole = wholeList(list, SET_PHONES, newPhone);
  // Without a setter to check by, the field takes the type of SET_PHONES.
  const {number} = rowsOf(whole.setters({number: undefined}));
  const phones = cardList({...whole, name: 'Phone', addLabel: 'Add Phone', fields: () => [number('number', 'Number')]});
  // The second list holds a phone whose key differs from the blank one, yet it isn't filled: only
  // `number`, the card's one field, is compared.
  expect([holding(), holding(home), holding(home, {...work, number: '616'})].map(state => isAnyCardFilled(state, phones))).toEqual([
    false,
    false,
    true,
  ]);
});
