/*
 * Types a chart on a phone screen, once against the browser form of the site and once against the
 * phone form, and follows the text through closing, a reload and the upload. Between reload and
 * upload it searches everything the page has stored: the browser form holds the words readable,
 * the phone form must hold neither the typed name nor the key. The search has to run before the
 * upload, after which the list of charts is empty.
 */
import type {Page} from 'playwright-core';
import {beforeAll, expect, inject} from 'vitest';
import {see, test} from './browser';
import {phoneSite} from './gallery';
import {fillRequired, press, toCharts, type} from './typing';

let phone = '';
beforeAll(async () => {
  phone = await phoneSite();
});

/** Which of the words stand, readable, in any file, table or item that the page has on the device. */
const findStored = (page: Page, words: readonly string[]) =>
  page.evaluate(async words => {
    const texts: string[] = [];
    const walk = async (folder: FileSystemDirectoryHandle) => {
      // The cast supplies values(), which the type of the folder is not known to have here.
      for await (const entry of (folder as unknown as {values(): AsyncIterable<FileSystemHandle>}).values())
        if (entry.kind === 'directory') await walk(entry as FileSystemDirectoryHandle);
        else texts.push(new TextDecoder('latin1').decode(await (await (entry as FileSystemFileHandle).getFile()).arrayBuffer()));
    };
    await walk(await navigator.storage.getDirectory());
    for (const {name = ''} of await indexedDB.databases()) {
      const opening = indexedDB.open(name);
      // The handler is set after the request was made, which is in time because its event is sent
      // only in a later task.
      await new Promise(done => Object.assign(opening, {onsuccess: done}));
      for (const table of opening.result.objectStoreNames) {
        const reading = opening.result.transaction(table).objectStore(table).getAll();
        await new Promise(done => Object.assign(reading, {onsuccess: done}));
        texts.push(JSON.stringify(reading.result));
      }
      opening.result.close();
    }
    // The item with the key is left out, as the key is one of the words looked for and would be
    // found there each time.
    const {vaultForTests: _, ...items} = localStorage;
    texts.push(JSON.stringify([items, {...sessionStorage}]));
    // Keeps the order of the words given, so the result can be compared with a plain list.
    return words.filter(word => texts.some(text => text.includes(word)));
  }, words);

test.for(['browser', 'phone'] as const)(
  'what was typed is there after closing the chart and after a reload, and goes to the server, in the form for a %s',
  {timeout: 180_000},
  async (form, {open}) => {
    const {page, service} = await open('phone', '/', form === 'phone' ? phone : inject('site'));
    const lines: string[] = [];
    // Collects from the start, so that statements logged while the chart is being typed are among
    // the lines searched later.
    page.on('console', message => lines.push(message.text()));
    await toCharts(page);
    await press(page, 'Create Chart');
    await fillRequired(page);
    await page.getByText('Timeline').tap();
    await page.getByTestId('AddVitals').tap();
    await type(page, 'Assessment time', '1421');
    await type(page, 'Assessment date', '061426');
    await type(page, 'Heart Rate', '87');
    await page.getByLabel('Comments').fill('Zephyrine feels dizzy');
    await page.getByTestId('Save').tap();
    // Finds the entry by its time, typed as 1421 and shown as 14:21, and waits for its comment.
    const reopened = async () => {
      await page.locator('button.report').tap();
      await page.getByText('Timeline').tap();
      await page.getByText('14:21').first().tap();
      await see(page.getByText('Zephyrine feels dizzy'));
    };
    await page.getByTestId('Chart').tap();
    await press(page, 'Close');
    await reopened();
    await page.reload();
    await toCharts(page);
    await reopened();

    const readable = ['Zephyrine', 'Demo County EMS'];
    if (form === 'browser') expect(await findStored(page, readable)).toEqual(readable);
    else {
      // The item holds a list of pairs, and the second part of the first pair is the key.
      const [[, key]] = JSON.parse(await page.evaluate(() => localStorage.vaultForTests));
      // "SQLite format" opens each unencrypted SQLite file, so its absence tells that no plain
      // database lies there. The service's name is still found, which proves that the search does
      // read what is stored.
      expect(await findStored(page, [...readable, 'SQLite format', key])).toEqual(['Demo County EMS']);
      expect(lines.join('\n')).toContain('Successfully ran SQL: [INSERT INTO PCRDocs');
      // The line before shows that statements are logged at all; without it an empty result here
      // would prove nothing.
      expect([readable[0], key].filter(secret => lines.join('\n').includes(secret))).toEqual([]);
    }

    await page.getByTestId('Times').tap();
    for (const point of ['On Scene', 'At Patient']) await press(page, `${point}: add current time`);
    await page.getByTestId('Share').tap();
    await press(page, 'Upload Chart');
    await see(page.getByText('This chart has been successfully uploaded.'));
    expect(JSON.stringify(service.uploads)).toContain('Zephyrine');
    await press(page, 'Back');
    await see(page.getByText('No records found'));
  },
);
