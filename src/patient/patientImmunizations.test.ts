/*
 * Takes the immunization cards through a New Year on a faked clock, then through a report and its
 * reopening. After each step it looks at the check mark, the messages of the cards and the newest
 * year on offer. The steps build on one another, and the clock is set before the store is made
 * because cards and year list take their year from it.
 */
import {afterEach, expect, test, vi} from 'vitest';
import {crewAtWork} from '../../test/crew';
import {fillingIn} from '../../test/form';
import {serviceWith} from '../../test/service';
import {type CardList, cardForm} from '../controls/rows/cardList';
import {group, isRowFilled} from '../controls/rows/formField';
import {immunizationsCard, patientImmunizations} from './patientImmunizations';

const {ADD_PATIENT_IMMUNIZATION_CARD: add, SET_IMMUNIZATION, SET_YEAR} = patientImmunizations.do;
const cards = immunizationsCard.rows.find(row => 'list' in row) as CardList;
/**
 * Taken by position: the type comes first in the fields, the year second.
 */
const [type, year] = cards.fields(0);
const influenza = {id: 3, name: 'Influenza'};

afterEach(() => void vi.useRealTimers());

test('a new year fills in no card that nobody touched, and can be chosen', async () => {
  // Date alone is faked, so real timers go on running for the awaited calls.
  vi.useFakeTimers({now: new Date(2040, 11, 31, 23, 59), toFake: ['Date']});
  const store = await serviceWith({});
  const {put, state, report, reopen} = await crewAtWork(store);
  const seen = () => ({
    checkMark: isRowFilled(state(), immunizationsCard.form, immunizationsCard),
    messages: cards.list(state()).map(card => type?.message?.(card, state())),
    newest: year?.control === 'single' && year.options(state())[0]?.id,
  });
  // Two messages for two cards: the blank one that is there from the start and the one added next.
  const untouched = {checkMark: false, messages: [undefined, undefined]};
  put(add());
  expect(seen()).toEqual({...untouched, newest: 2040});

  vi.setSystemTime(new Date(2041, 0, 1, 0, 1));
  expect(seen()).toMatchObject(untouched);
  const [first, second] = cards.list(state()).map(({key}) => key);
  if (!first || !second) throw new Error('no cards');
  // Entering the year row finds 2040 at the head of the list in 2041 and has the list made anew.
  fillingIn(store, [group({form: cardForm(cards, first) as never, rows: cards.fields(0)})]).enter();
  expect(seen()).toEqual({...untouched, newest: 2041});

  const chosen = {id: 2041, name: '2041'};
  put(SET_YEAR({year: chosen, key: first}));
  // The first card was made in 2040, so 2041 counts as a choice and the type is now required; the
  // second is still untouched.
  expect(seen()).toMatchObject({checkMark: true, messages: ['Immunization type is required', undefined]});
  put(SET_IMMUNIZATION({immunizationType: influenza, key: first}));
  expect(seen()).toMatchObject({checkMark: true, messages: [undefined, undefined]});
  // The second card has no type and is therefore not stored.
  const stored = {key: first, immunizationType: influenza, year: chosen, otherName: null, upToDate: null};
  expect((await report())?.patient).toMatchObject({patientImmunizations: {immunizations: [stored]}});
  await reopen();
  expect(cards.list(state())).toEqual([stored]);
});
