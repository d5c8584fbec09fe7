/*
 * Checks that stored sign-ins and per-user items are found whatever the letter case, and that
 * older keys give way to newer ones. Both tests write through one name and read through another,
 * and each step builds on what the one before it left in storage.
 */
import {expect, test} from 'vitest';
import {getOfflineAuthState, setAuthStateMap, UserLocalStorage} from './authentication';
import {localItem} from './localItem';

test('a sign-in is found under the name that the user types, whatever its letter case', () => {
  setAuthStateMap({idToken: {sub: 'X91QZ'}});
  expect(getOfflineAuthState('x91qz')).toBeDefined();
  setAuthStateMap({isAuthenticated: true, idToken: {claims: {preferred_username: 'Medic1', sub: 'X91QZ'}}});
  // The second sign-in goes under "medic1", and the entry under its sub, "x91qz", is deleted.
  expect([getOfflineAuthState('MEDIC1')?.isAuthenticated, getOfflineAuthState('x91qz')]).toEqual([true, undefined]);
  // Text that breaks off in the middle must read as no sign-ins instead of throwing.
  localItem('authStateMap').write('{"medic1');
  expect(getOfflineAuthState('medic1')).toBeUndefined();
});

test('an entry under the database name is found, then gives way to the one under the user id', () => {
  localItem('jdoe:email').write('old@example.org');
  localItem('JDOE:email').write('older@example.org');
  expect(UserLocalStorage.getItemForUserIdElseDatabaseUserName('', 'JDoe', 'email')).toBe('old@example.org');
  UserLocalStorage.setItemForUserIdAndCleanDatabaseUserName('41', 'JDoe', 'email', 'new@example.org');
  expect(['41:email', 'jdoe:email', 'JDOE:email'].map(key => localItem(key).read())).toEqual(['new@example.org', null, null]);
  // Here both keys are the same but for letter case, so cleaning is skipped; it would remove the
  // value just written.
  UserLocalStorage.setItemForUserIdAndCleanDatabaseUserName('jdoe', 'JDoe', 'email', 'same@example.org');
  expect(localItem('jdoe:email').read()).toBe('same@example.org');
});
