/*
 * Checks the pure helpers behind the choice controls, and the title of a report, without rendering
 * anything. Most cases compare returned values; the one about clearing records handler calls
 * instead, because there the order of the calls is the result.
 */
import {describe, expect, test} from 'vitest';
import {pcrTitle} from '../../platform/frame/pcrTitle';
import type {Options, PicklistOption} from '../../reference/picklistOption';
import {described, descriptionOf, toggled} from './description';
import {matching} from './optionSearch';
import {chooseNegative, chooseValue, clearChoice, type PnnvValue, pnnvOf} from './pnnv';

describe('pertinent negatives', () => {
  // The code is a number here while the expected codes are strings, so the conversion in pnnvOf is
  // covered too.
  const refused = {id: 1, name: 'Refused', isPN: true, nemsisCode: 8801019};

  // When an option is flagged as both, the pertinent negative takes the code and nv stays empty.
  test.for([
    ['a pertinent negative', refused, {pn: '8801019', nv: ''}],
    ['a NOT value', {id: 1, name: 'Refused', isNV: true, nemsisCode: 7701003}, {pn: '', nv: '7701003'}],
    ['both', {...refused, isNV: true}, {pn: '8801019', nv: ''}],
    ['no code', {id: 1, name: 'Refused', isPN: true}, {pn: '', nv: ''}],
  ] as const)('the code of %s', ([, option, codes]) => {
    expect(pnnvOf(option)).toEqual({id: 1, name: 'Refused', ...codes});
  });

  test('a field holds a value or a negative, never both', () => {
    // Both handlers write to one log, which shows their order across the two sides. A cleared side
    // arrives as null and is logged as undefined.
    const heard: string[] = [];
    const field = (value: PicklistOption | null, negative: PnnvValue | null) => ({
      value,
      onChange: (next: PicklistOption | null) => heard.push(`value ${next?.name}`),
      pnnv: {value: negative, onChange: (next: PnnvValue | null) => heard.push(`negative ${next?.name}`)},
    });
    // The four calls log two, two, one and two entries. The third has no negative to clear, so it
    // reports the value alone; clearChoice reports both sides even though only the value was set.
    const alert = {id: 2, name: 'Alert'};
    chooseNegative(field(alert, null), refused);
    chooseValue(field(null, pnnvOf(refused)), alert);
    chooseValue(field(null, null), alert);
    clearChoice(field(alert, null));
    expect(heard).toEqual([
      'value undefined',
      'negative Refused',
      'value Alert',
      'negative undefined',
      'value Alert',
      'value undefined',
      'negative undefined',
    ]);
  });
});

describe('several options with a description', () => {
  const [pain, other]: Options = [
    {id: 1, name: 'Pain'},
    {id: 3, name: 'Other'},
  ];
  const chosen = [pain, other] as Options;

  test('the text is an entry of its own, only while its option is chosen', () => {
    // The text entry is recognised by its null id, and the options carry null in otherComments.
    const saved = described(chosen, {optionId: 3}, 'Itch');
    expect(saved).toEqual([
      {id: 1, name: 'Pain', otherComments: null},
      {id: 3, name: 'Other', otherComments: null},
      {id: null, name: null, otherComments: 'Itch'},
    ]);
    // A new text replaces the old entry, so the length stays 3; an empty text drops the entry,
    // leaving 2. Once option 3 is toggled off, even a given text is not kept.
    expect(descriptionOf(saved)).toBe('Itch');
    expect(described(saved, {optionId: 3}, 'Rash')).toHaveLength(3);
    expect(described(saved, {optionId: 3}, '')).toHaveLength(2);
    expect(described(toggled(saved, {id: 3, name: 'Other'}), {optionId: 3}, 'Itch')).toEqual([{id: 1, name: 'Pain', otherComments: null}]);
  });

  test('the text of an option without an id stands on the option', () => {
    // With optionId null no entry is added: the text goes to the value whose id is null, and the
    // others get null.
    const saved = described(
      [
        {id: 1, name: 'Pain'},
        {id: null, name: 'Other'},
      ],
      {optionId: null},
      'Itch',
    );
    expect(saved.map(({otherComments}) => otherComments)).toEqual([null, 'Itch']);
  });
});

test('an option without a name is never found', () => {
  const options = [
    {id: 1, name: 'Baby Aspirin'},
    {id: 2, name: null},
    {id: 3, name: 'Heparin'},
  ];
  // The search is trimmed and lowercased first, so it becomes "asp" and matches inside the first
  // name only.
  expect(matching(options, ' asp ')).toEqual([options[0]]);
  expect(matching(options, '')).toEqual([options[0], options[2]]);
});

/**
 * The years stay 0 throughout, so the expected ages can only come from count and unit.
 */
const aged = (count: number, unit: string) => ({count, unit, years: 0});
// Two names of 18 letters and a space make 37 characters and stay whole. With 38 the title is cut
// to 35 characters plus three dots. Missing parts leave no stray space or comma.
test.for([
  [{firstName: 'Eleanor', lastName: 'Whitcombe'}, aged(72, 'y'), 'Eleanor Whitcombe, 72yr'],
  [{firstName: '', lastName: 'Whitcombe'}, aged(3, 'm'), 'Whitcombe, 3mo'],
  [{firstName: '', lastName: ''}, aged(5, ''), '5'],
  [{firstName: 'Eleanor', lastName: ''}, null, 'Eleanor'],
  [{firstName: 'A'.repeat(18), lastName: 'B'.repeat(18)}, null, `${'A'.repeat(18)} ${'B'.repeat(18)}`],
  [{firstName: 'A'.repeat(18), lastName: 'B'.repeat(19)}, null, `${'A'.repeat(18)} ${'B'.repeat(16)}...`],
  [{}, null, ''],
] as const)('a report is titled by its patient', ([person, age, title]) => {
  expect(pcrTitle(person, age)).toBe(title);
});
