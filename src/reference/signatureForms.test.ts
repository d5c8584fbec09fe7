/*
 * Checks how the signers and inputs of a custom form are read from the markers in its text, and
 * how a section number is split off a signer's name.
 */
import {expect, test, vi} from 'vitest';
import {customForms, withSections} from './signatureForms';

const TYPES = [{id: 5, name: 'Witness', code: 'W'}];

test('signers are found in the text of their form; one marker that is wrong spoils no other', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const form = (id: number, text: string | null, defineLevel = 1) => ({id, name: `Form ${id}`, text, defineLevel, textInfoRequired: 1});
  // Form 1 yields -2 and type 5 twice, as repeats are kept; -3 has no label, 9 is no known type,
  // and $pt and $PR mark no signer. The others drop out: level 0, no text, no signer.
  const forms = [
    form(1, 'I |$pt.fname$| |$-2:Witness Name$| |$-3$| |$5$| |$9$| of |$PR_MAIN-BASE_ID$| |$5$|'),
    form(2, '|$5$|', 0),
    form(3, null),
    form(4, 'Only |$pt.fname$|'),
  ];
  const of = {parentID: 1, parentName: 'Form 1', textInfoRequired: 1};
  const witness = {...TYPES[0], ...of};
  expect(customForms(forms, TYPES)).toEqual([
    {id: 1, name: 'Form 1', text: forms[0]?.text, values: [{id: -2, name: 'Witness Name', ...of}, witness, witness]},
  ]);
  expect(log.mock.calls).toEqual([['Custom form 1: the marker -3 has no label']]);
  log.mockRestore();
  // Without types even the labelled input -2 offers no form.
  expect(customForms(forms, [])).toEqual([]);
});

// Three words are cut, as in "Section", "1" and "-"; a name without a section stays whole.
test.each([
  ['Section 1 - Ambulance Crew', {name: 'Ambulance Crew', section: 1, signatureType: 'Ambulance'}],
  ['Section 3 - Crew', {name: 'Crew', section: 3, signatureType: 'Crew'}],
  ['Notary', {name: 'Notary'}],
])('%s', (name, signer) => expect(withSections([{id: 1, name}])).toEqual([{id: 1, ...signer}]));
