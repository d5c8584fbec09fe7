import {IndexedDbService} from './database';
import {localItem} from './localItem';
import {Logger} from './logger';

/** What a sign-in without a connection needs of the key-value storage. */
const NEEDED = /^(authStateMap|offlineCredentialMap)$|:(email|serviceList|serviceId|serviceName)$/;
/** How often it was copied. */
const copies = localItem('signInCopies');
const countOf = () => Number(copies.read() ?? 0);

interface Copy {
  readonly id: 'latest';
  readonly count: number;
  readonly items: readonly (readonly [key: string, value: string])[];
}
const TABLE = 'copies';
const database = new IndexedDbService('nelv_signIns', [database => database.createObjectStore(TABLE, {keyPath: 'id'})]);

/** Browsers write the key-value storage to the disk only now and then, databases at once: the copy is there also when the application ends right after the sign-in. */
export function copySignIns(): void {
  const count = countOf() + 1;
  copies.write(String(count));
  const keys = Array.from({length: localStorage.length}, (_, n) => localStorage.key(n) ?? '').filter(key => NEEDED.test(key));
  const copy: Copy = {id: 'latest', count, items: keys.map(key => [key, localItem(key).read() ?? ''])};
  database.save(copy, TABLE).catch(error => Logger.errorObj('The sign-in is not copied', error));
}

async function restore() {
  const count = countOf();
  const copy = await database.get<Copy>('latest', TABLE);
  // Who has signed in meanwhile knows better.
  if (!copy || copy.count <= count || countOf() !== count) return;
  for (const [key, value] of copy.items) localItem(key).write(value);
  copies.write(String(copy.count));
}
let restored: Promise<void> | undefined;
/** Brings back what the key-value storage has lost since the application last ran. */
export const restoreSignIns = (): Promise<void> => {
  restored ??= restore().catch(error => Logger.errorObj('The copy of the sign-ins is out of reach', error));
  return restored;
};
