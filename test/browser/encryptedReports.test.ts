/*
 * Drives the encrypted store of reports through window.phone on a gallery page, with real files
 * and workers in the browser. Most tests store something under a service number, disturb the key,
 * the files, the worker or the free space, and then read again. The keys lie in a map on the page,
 * so a test that reloads and wants the old reports takes the key out first and puts it back
 * afterwards. Lists of errors are emptied where a test provokes errors itself.
 */
import {createDecipheriv, pbkdf2Sync} from 'node:crypto';
import type {Page} from 'playwright-core';
import {beforeAll, expect} from 'vitest';
import {DEVICE_FULL} from '../../src/platform/deviceFull';
import type {} from '../gallery/encrypted';
import {test} from './browser';
import {fillStorage, freeStorage} from './fullDevice';
import {gallery} from './gallery';

let site = '';
beforeAll(async () => {
  site = await gallery();
});
const PAGE = '/test/gallery/encrypted.html';

test('each service keeps its reports: by user, newest first, changed in turn', async ({open}) => {
  const {page} = await open('phone', PAGE, site);
  const found = await page.evaluate(async () => {
    const {openReports, remove} = window.phone;
    const reports = openReports('17');
    const record = (pcrId: string, createdBy: string, createDateTime: number) => ({pcrId, createdBy, createDateTime, data: ''});
    // Gives only the ids, in the order in which perUser returns the rows.
    const listed = async () => (await reports.perUser("O'Brien")).map(({pcrId}) => pcrId);
    const first = await listed();
    await reports.add(record('10000001', "O'Brien", 1));
    await reports.add(record('10000002', "O'Brien", 2));
    await reports.add(record('10000003', '1001', 3));
    // The id is taken within service 17, so it is refused although another user brings it.
    const again = await reports.add(record('10000001', '1001', 4)).then(
      () => 'added',
      () => 'refused',
    );
    // Service 18 has reports of its own, so the same id is free there.
    const other = openReports('18');
    await other.add(record('10000001', '1001', 5));
    // Starts six changes at once, one for each character of "87 bpm". Each must get the row as the
    // one before left it: if two read the same row, a character would be lost and the data would
    // come out shorter.
    const typed = [...'87 bpm'].map(key => reports.change('10000001', row => ({...row, data: row.data + key})));
    const removed = reports.change('10000002', remove);
    const fail = () => {
      throw new Error('no report');
    };
    // The catch is attached at once, so that the rejection is handled while other changes are
    // still awaited.
    const failed = reports.change('10000001', fail).catch(({message}) => message);
    return {
      first,
      again,
      changed: await Promise.all([...typed, removed, reports.change('10000009', row => row)]),
      failed: await failed,
      left: await listed(),
      data: [await reports.get('10000001'), await openReports('17').get('10000001'), await other.get('10000001')].map(row => row?.data),
    };
  });
  // The seven times true are the six characters and the removal; false stands for 10000009, an id
  // that was never added. The change that threw left the data of 10000001 as it was, and the empty
  // string at the end is the untouched row of service 18.
  expect(found).toEqual({
    first: [],
    again: 'refused',
    changed: [...Array(7).fill(true), false],
    failed: 'no report',
    left: ['10000001'],
    data: ['87 bpm', '87 bpm', ''],
  });
});

test('with a wrong key a database stays closed and keeps its reports', async ({open}) => {
  const {page, errors} = await open('phone', PAGE, site);
  const found = await page.evaluate(async () => {
    const {openReports, keys} = window.phone;
    // Two first requests end with one key.
    const [one, other] = [openReports('17'), openReports('17')];
    await Promise.all([one.add({pcrId: '10000001', createdBy: '1001', createDateTime: 1, data: 'kept'}), other.perUser('1001')]);
    const key = keys.get('17') ?? '';
    const reports = openReports('17');
    // Both attempts go through the same object, so a failed opening must not be remembered: with
    // the right key back in the map the next request has to open the database.
    const attempt = () =>
      reports.get('10000001').then(
        row => row?.data,
        ({message}) => message,
      );
    keys.set('17', crypto.randomUUID());
    const wrong = await attempt();
    keys.set('17', key);
    return [wrong, await attempt()];
  });
  // The text is SQLite's own for a file that it can't read with the key given.
  expect(found).toEqual([expect.stringContaining('file is not a database'), 'kept']);
  // Takes the errors out of the list while counting them, and expects the one failed attempt to
  // have left exactly one.
  expect(errors.splice(0)).toHaveLength(1);
});

test('where the vault has lost a key new reports are stored beside the old ones, and the crew is told once', async ({open}) => {
  const {page, errors} = await open('phone', PAGE, site);
  const found = await page.evaluate(async () => {
    const {openReports, keys, losses, engine} = window.phone;
    const record = (pcrId: string, data: string) => ({pcrId, createdBy: '1001', createDateTime: 1, data});
    const listed = async () => (await openReports('17').perUser('1001')).map(({data}) => data);
    await openReports('17').add(record('10000001', 'old'));
    const key = keys.get('17') ?? '';
    // Only the key goes; the file with the old report stays on the device.
    keys.delete('17');
    const begun = [await listed()];
    await openReports('17').add(record('10000002', 'new'));
    begun.push(await listed());
    // The old key would still open what it belongs to.
    const old = await (await engine.open('17', key)).run<{data: string}>('SELECT data FROM PCRDocs');
    // Loses the second key as well, so the next listing is empty again.
    keys.clear();
    return {begun, old, third: await listed(), losses};
  });
  // After the first loss come a listing, an addition and another listing, yet losses gains just
  // one entry; the second 17 belongs to the clearing of all keys.
  expect(found).toEqual({begun: [[], ['new']], old: [{data: 'old'}], third: [], losses: ['17', '17']});
  expect(errors.splice(0)).toHaveLength(2);
});

/** The first file only tries the file system out. */
const loseReports = () => {
  // The function is turned into text and run inside the worker, so it can use nothing from outside
  // its own body.
  const files = FileSystemFileHandle.prototype as unknown as {createSyncAccessHandle: () => Promise<unknown>};
  const {createSyncAccessHandle} = files;
  let calls = 0;
  files.createSyncAccessHandle = function () {
    // Lets the first call through and rejects each later one with "disk".
    return ++calls > 1 ? Promise.reject(new Error('disk')) : createSyncAccessHandle.call(this);
  };
};

test("files that can't be opened are not cleared, nor tried with each key, and read as soon as they can be", async ({open}) => {
  const {page, errors} = await open('phone', PAGE, site);
  const key = await page.evaluate(async () => {
    await window.phone.openReports('17').add({pcrId: '10000001', createdBy: '1001', createDateTime: 1, data: 'kept'});
    return window.phone.keys.get('17') ?? '';
  });
  let starts = 0;
  // Counts how often the worker's script is fetched, and puts the failing file system in front of
  // that script before it runs.
  await page.route('**/sqliteWorker*', async route => {
    starts++;
    const response = await route.fetch();
    await route.fulfill({response, body: `(${loseReports})();${await response.text()}`});
  });
  // Ends the worker that is already running, so that the next one is fetched through the route
  // above.
  await page.reload();
  const attempt = () =>
    page.evaluate(
      key =>
        window.phone.keys.set('17', key) &&
        window.phone
          .openReports('17')
          .get('10000001')
          .then(row => row?.data, String),
      key,
    );
  expect(await attempt()).toContain('disk');
  for (let typed = 0; typed < 5; typed++) await attempt();
  // Six attempts have been made by now, the one that was checked and five more, but they may start
  // no more than three workers in total.
  expect(starts).toBe(3);
  await page.unroute('**/sqliteWorker*');
  // Moves the clock of the page one minute on and holds it there, so the test needn't wait for
  // real time to pass before the files are tried again.
  await page.evaluate(() => {
    const later = Date.now() + 60_000;
    Date.now = () => later;
  });
  // The report is still there, so none of the failed attempts took the file for a lost one and
  // began anew.
  expect(await attempt()).toBe('kept');
  expect(errors.splice(0).join()).toContain('disk');
});

test('a report that was stored before its worker ended is not refused when it is stored once more', async ({open}) => {
  const {page, errors} = await open('phone', PAGE, site);
  // Makes the page open its database first, since the worker that is changed next has to be
  // running.
  await page.evaluate(() => window.phone.openReports('17').perUser('1001'));
  await page.workers()[0]?.evaluate(() => {
    const {prototype} = (globalThis as unknown as {FileSystemSyncAccessHandle: {prototype: {flush(): void}}}).FileSystemSyncAccessHandle;
    // From here on each flush fails as on a closed handle, after the data has been handed to the
    // file.
    prototype.flush = () => {
      throw new DOMException('closed', 'InvalidStateError');
    };
  });
  const listed = await page.evaluate(async () => {
    const reports = window.phone.openReports('17');
    await reports.add({pcrId: '10000001', createdBy: '1001', createDateTime: 1, data: 'kept'});
    return (await reports.perUser('1001')).map(({data}) => data);
  });
  // One row, not two and not a refusal: the addition has to succeed for the caller even though
  // flushing failed on the way.
  expect(listed).toEqual(['kept']);
  // The broken flush may leave errors behind; they are expected and dropped.
  errors.length = 0;
});

test('of a change that fails the first error is told, and the next change goes on', async ({open}) => {
  const {page} = await open('phone', PAGE, site);
  const found = await page.evaluate(async () => {
    const {transaction} = await window.phone.engine.open('17', 'key');
    // As SQLite itself does when the device is full.
    const failing = transaction(async run => {
      // Ends the transaction from within. Whatever is done afterwards to end it would meet an
      // SQLite error of its own, and that one must not hide "full".
      await run('ROLLBACK');
      throw new Error('full');
    });
    // The second transaction starts once the first has failed, and shows that the connection can
    // still be used.
    return [await failing.catch(({message}) => message), await transaction(run => run('SELECT 1 AS one'))];
  });
  expect(found).toEqual(['full', [{one: 1}]]);
});

test('the file is in the format of SQLCipher 4, so that a native engine can read it', async ({open}) => {
  const {page} = await open('phone', PAGE, site);
  const {key, bytes} = await page.evaluate(async () => {
    const {openReports, keys, engine} = window.phone;
    await openReports('17').perUser('1001');
    // Closes the connection, which writes its log into the file.
    await engine.open('17', 'another key').catch(() => {});
    const files: number[][] = [];
    const walk = async (folder: FileSystemDirectoryHandle) => {
      for await (const entry of (folder as unknown as {values(): AsyncIterable<FileSystemHandle>}).values())
        if (entry.kind === 'directory') await walk(entry as FileSystemDirectoryHandle);
        // The engine's own header comes first.
        else files.push([...new Uint8Array(await (await (entry as FileSystemFileHandle).getFile()).slice(4096, 8192).arrayBuffer())]);
    };
    // Collects the second 4096 bytes of each file, which is the first page of a database.
    await walk(await navigator.storage.getDirectory());
    // Files with nothing but zeros there, or with nothing at all, are passed over.
    return {key: keys.get('17') ?? '', bytes: files.find(file => file.some(byte => byte)) ?? []};
  });
  const first = Buffer.from(bytes);
  // The first 16 bytes of the page are the salt, from which 256,000 rounds of PBKDF2 with SHA-512
  // make a key of 32 bytes. The last 80 bytes are set aside, and the 16 bytes from 4016 (4096 -
  // 80) on start the cipher.
  const aes = createDecipheriv('aes-256-cbc', pbkdf2Sync(key, first.subarray(0, 16), 256_000, 32, 'sha512'), first.subarray(4016, 4032));
  // The 4000 bytes between salt and reserve are 250 whole blocks of 16, so there is no padding to
  // remove. As the salt stands in place of the first 16 bytes of the SQLite header, offset 0 here
  // is byte 16 of a plain file, the page size, and offset 4 is byte 20, the reserved bytes per
  // page.
  const plain = aes.setAutoPadding(false).update(first.subarray(16, 4016));
  // Page size 4096, 80 bytes of each page kept for the cipher.
  expect([plain.readUInt16BE(0), plain[4]]).toEqual([4096, 80]);
  // SQLite keeps its table of definitions from page one on, so the statement is readable there
  // once the page is decrypted.
  expect(plain.toString('latin1')).toContain('CREATE TABLE PCRDocs');
});

test('a write that the end of the application interrupts leaves the report whole', async ({open}) => {
  const {page, errors} = await open('phone', PAGE, site);
  const record = {pcrId: '10000001', createdBy: '1001', createDateTime: 1, data: 'a'.repeat(1_000_000)};
  const key = await page.evaluate(async record => {
    await window.phone.openReports('17').add(record);
    return window.phone.keys.get('17') ?? '';
  }, record);
  const found = [];
  // Different numbers of writes break the change off at different points. Each round works on the
  // file that the one before left.
  for (const writes of [200, 600, 800, 900, 1000]) {
    // After so many writes nothing reaches the files any more.
    await page.workers()[0]?.evaluate(writes => {
      type Files = Record<'write' | 'truncate', (...values: unknown[]) => unknown>;
      const {prototype} = (globalThis as unknown as {FileSystemSyncAccessHandle: {prototype: Files}}).FileSystemSyncAccessHandle;
      // One count for both methods, so writes and truncations use it up together.
      let left = writes;
      for (const name of ['write', 'truncate'] as const) {
        const plain = prototype[name];
        prototype[name] = function (...values) {
          if (left-- > 0) return plain.apply(this, values);
          throw new Error('ended');
        };
      }
    }, writes);
    await page.evaluate(() => {
      // Picks the letter that is not stored now, so each round rewrites the whole million
      // characters whichever state the last one ended in.
      const other = (data: string) => (data[0] === 'a' ? 'b' : 'a').repeat(1_000_000);
      return window.phone
        .openReports('17')
        .change('10000001', row => ({...row, data: other(row.data)}))
        .catch(() => {});
    });
    // Brings a fresh worker whose file methods are whole again, as a restart of the application
    // would.
    await page.reload();
    found.push(
      await page.evaluate(async key => {
        window.phone.keys.set('17', key);
        const data = await window.phone
          .openReports('17')
          .get('10000001')
          .then(row => row?.data ?? 'gone', String);
        // Shrinks each run of 100 or more equal characters to one. A whole report becomes "a" or
        // "b", a mixture of old and new would become "ab" or "ba", and a missing row gives "gone".
        return data.replace(/(.)\1{99,}/g, '$1');
      }, key),
    );
  }
  // Either the old or the new text is right after an interruption; only a mixture, a loss or an
  // error fails.
  expect(found).toEqual(Array(5).fill(expect.stringMatching(/^[ab]$/)));
  errors.length = 0;
});

/** The size of all files of the page, but for the room that is kept for deletions. */
const room = (page: Page) =>
  page.evaluate(async () => {
    let size = 0;
    const walk = async (folder: FileSystemDirectoryHandle) => {
      for await (const entry of (folder as unknown as {values(): AsyncIterable<FileSystemHandle>}).values())
        if (entry.kind === 'directory') await walk(entry as FileSystemDirectoryHandle);
        else if (entry.name !== 'reserve') size += (await (entry as FileSystemFileHandle).getFile()).size;
    };
    await walk(await navigator.storage.getDirectory());
    return size;
  });

test('each change is on the disk before it counts as stored, and the log of a long shift stays small', async ({open}) => {
  const {page} = await open('phone', PAGE, site);
  await page.evaluate(() => window.phone.openReports('17').add({pcrId: '10000001', createdBy: '1001', createDateTime: 1, data: ''}));
  const [worker] = page.workers();
  await worker?.evaluate(() => {
    const {prototype} = (globalThis as unknown as {FileSystemSyncAccessHandle: {prototype: {flush(): void}}}).FileSystemSyncAccessHandle;
    const {flush} = prototype;
    // The count is put on the worker's global object, where the later evaluate can read it.
    const count = Object.assign(globalThis, {flushed: 0});
    prototype.flush = function () {
      // Counts after the real flush, so one that throws is not counted.
      flush.call(this);
      count.flushed++;
    };
  });
  await page.evaluate(async () => {
    const reports = window.phone.openReports('17');
    // The digit differs from that of the change before, so each of the thirty changes really has
    // new data to write.
    for (let count = 0; count < 30; count++) await reports.change('10000001', row => ({...row, data: String(count % 10).repeat(500_000)}));
  });
  // At least one flush for each change; more are allowed.
  expect(await worker?.evaluate(() => (globalThis as unknown as {flushed: number}).flushed)).toBeGreaterThanOrEqual(30);
  // Fifteen megabytes have been written.
  expect(await room(page)).toBeLessThan(8_000_000);
});

test('the log of changes gives its room back, and a full device refuses a change without harm to the report', async ({open}) => {
  const {page, errors} = await open('phone', PAGE, site);
  // Gives true for a change that was stored and the error's message for one that was refused.
  const change = (letter: string, length: number) =>
    page.evaluate(
      ([letter, length]) =>
        window.phone
          .openReports('17')
          .change('10000001', row => ({...row, data: letter.repeat(length)}))
          .catch(({message}) => message),
      [letter, length] as const,
    );
  // Shortens the text to its letter, so ten times "o" reads as "o" and a mixture would show more
  // than one letter.
  const held = () => page.evaluate(async () => (await window.phone.openReports('17').get('10000001'))?.data.replace(/(.)\1+/g, '$1'));
  await page.evaluate(() => window.phone.openReports('17').add({pcrId: '10000001', createdBy: '1001', createDateTime: 1, data: 'a'}));
  expect(await change('b', 8_000_000)).toBe(true);
  const taken = await room(page);
  for (const letter of 'cdo') await change(letter, 10);
  // After 8,000,000 characters, three changes to ten characters each must bring the files down by
  // more than 6,000,000 bytes.
  expect(taken - (await room(page))).toBeGreaterThan(6_000_000);

  // Read before the reload below, which empties the map of keys.
  const key = await page.evaluate(() => window.phone.keys.get('17') ?? '');

  const fill = await fillStorage(page);
  await fill();
  expect(await change('p', 30_000_000)).toContain(DEVICE_FULL);
  // The refused change has left the text of the last one that was stored.
  expect(await held()).toBe('o');
  await freeStorage(page);
  // The same page goes on writing once there is room, without a reload.
  expect(await change('q', 1_000_000)).toBe(true);
  await page.reload();
  // With void the callback returns nothing, so the map itself is not sent back to the test.
  await page.evaluate(key => void window.phone.keys.set('17', key), key);
  expect(await held()).toBe('q');
  errors.length = 0;
});

test('a device that is full when the application starts still gives its reports', async ({open}) => {
  const {page} = await open('phone', PAGE, site);
  const keys = await page.evaluate(async () => {
    const {openReports, keys} = window.phone;
    for (const service of ['17', '18', '19'])
      await openReports(service).add({pcrId: '10000001', createdBy: '1001', createDateTime: 1, data: service});
    return [...keys];
  });
  const fill = await fillStorage(page);
  await fill();
  // All three databases have to be opened again while there is no room left.
  await page.reload();
  const found = await page.evaluate(async stored => {
    const {openReports, keys} = window.phone;
    for (const [service, key] of stored) keys.set(service, key);
    const read = (service: string) =>
      openReports(service)
        .get('10000001')
        .then(row => row?.data, String);
    return [await read('17'), await read('18'), await read('19')];
  }, keys);
  expect(found).toEqual(['17', '18', '19']);
});

test('a full device lets go of its reports, one after the other, also where little room was left from the start', async ({open}) => {
  const {page, errors} = await open('phone', PAGE, site);
  // Prepared before there are any reports, and called a second time only after four of them have
  // been stored.
  const fill = await fillStorage(page);
  await page.reload();
  await page.evaluate(async () => {
    const reports = window.phone.openReports('17');
    for (const n of [1, 2, 3, 4])
      await reports.add({pcrId: `1000000${n}`, createdBy: '1001', createDateTime: n, data: 'a'.repeat(500_000)});
  });
  await fill();
  const left = await page.evaluate(async () => {
    const {openReports, remove} = window.phone;
    const reports = openReports('17');
    // Removal is tried both ways, by remove and by a change that answers with the remove mark,
    // each on a device that is still full.
    await reports.remove('10000001');
    await reports.change('10000002', remove);
    // Another service has been chosen and left again.
    await openReports('17').remove('10000003');
    return (await reports.perUser('1001')).map(({pcrId}) => pcrId);
  });
  expect(left).toEqual(['10000004']);
  errors.length = 0;
});
