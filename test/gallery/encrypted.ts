import {REMOVE} from '../../src/platform/database';
import {encryptedReports} from '../../src/platform/encrypted/pcrDocsDatabase';
import {sqlite} from '../../src/platform/encrypted/sqlite';

/** The keys in the vault, for tests to lose or change. */
const keys = new Map<string, string>();
const engine = sqlite();
const open = encryptedReports(engine, {
  open: async () => {},
  get: async name => keys.get(name) ?? null,
  set: async (name, key) => void keys.set(name, key),
});
/** The services whose crew was told that older reports can't be read. */
const losses: string[] = [];
const phone = {
  keys,
  engine,
  losses,
  remove: (): typeof REMOVE => REMOVE,
  openReports: (serviceId: string) => open(serviceId, () => void losses.push(serviceId)),
};
declare global {
  interface Window {
    phone: typeof phone;
  }
}
window.phone = phone;
