/*
 * Builds the app once with the recording client in place of the real one, then drives that build
 * in a browser to see what would reach the logging service. The first test documents and uploads a
 * chart, gathers secrets on the way and searches the recorded lines for them. The second leaves
 * out the switch in the address and expects no recording at all.
 */
import {join, resolve} from 'node:path';
import type {Page} from 'playwright-core';
import {build, type Plugin} from 'vite';
import {beforeAll, expect, inject} from 'vitest';
import {see, signIn, test} from './browser';
import {fillRequired, press, toCharts, type} from './typing';

const site = join(inject('builds'), 'recorded');
const recording: Plugin = {
  name: 'recording-client',
  enforce: 'pre',
  // Just the `./client` import of `remoteLog/start.ts` is redirected; for the rest `undefined`
  // hands the question on to the next resolver. `enforce: 'pre'` lets this one answer before
  // Vite's own.
  resolveId: (source, importer) =>
    source === './client' && importer?.endsWith('/remoteLog/start.ts') ? resolve('test/browser/recordingClient.ts') : undefined,
};
beforeAll(async () => {
  process.env.REMOTE_LOGGING_APP_ID = 'vyn/test';
  await build({logLevel: 'error', plugins: [recording], build: {outDir: site, emptyOutDir: true}});
  delete process.env.REMOTE_LOGGING_APP_ID;
});

/**
 * Gives undefined until the recording module has run in the page. The first test waits for that
 * moment, and the second takes undefined as proof that the module was not loaded.
 */
const sentBy = (page: Page) => page.evaluate(() => (globalThis as {sent?: string[]}).sent);
const UPLOAD = '**/api/DataMapping/pcr-to-oracle';

test('on the road of a report the logging service learns no patient, password or token', async ({open}) => {
  const {page, service, errors} = await open('phone', '/?nRemoteLog.enable&code=sign-in-code', site);
  const secrets = ['Demo-One-2026', 'sign-in-code', 'Zephyrine'];
  // Tokens become known as replies arrive, so they are collected during the run for the search at
  // the end.
  page.on('response', reply => {
    const token = reply.headers().authentication;
    if (token) secrets.push(token);
  });
  await expect.poll(() => sentBy(page)).toBeDefined();
  await toCharts(page);
  await press(page, 'Create Chart');
  await fillRequired(page);
  await page.getByTestId('Times').tap();
  for (const point of ['Dispatched', 'On Scene', 'At Patient']) {
    await type(page, `${point} time`, '1405');
    await type(page, `${point} date`, '061426');
  }
  await page.getByTestId('Chart').tap();
  await page.getByText('Timeline').tap();
  await page.getByTestId('AddVitals').tap();
  await type(page, 'Assessment time', '1421');
  await type(page, 'Assessment date', '061426');
  await type(page, 'Heart Rate', '87');
  await page.getByLabel('Comments').fill('Zephyrine feels dizzy');
  await page.getByTestId('Save').tap();

  // A server may quote the patient when it refuses a report.
  const message = 'The name Zephyrine is too long';
  const refusal = {
    status: 400,
    messages: [{status: 400, message, display: [{name: 'Toastr'}, {name: 'Log'}], error: {stackTrace: message}}],
    error: {message, stackTrace: message, cause: {message}},
  };
  // The first upload meets this refusal, which carries the name in its message, stack traces and
  // cause; once the route is gone, the second press reaches the service.
  await page.route(UPLOAD, route => route.fulfill({status: 400, json: refusal}));
  await page.getByTestId('Share').tap();
  await press(page, 'Upload Chart');
  await see(page.getByText(`${message} Status: 400`));
  await page.unroute(UPLOAD);
  await press(page, 'Upload Chart');
  await see(page.getByText('This chart has been successfully uploaded.'));
  errors.length = 0;

  const [upload] = service.uploads;
  // Shows that the name really was in the report, so its absence from the log means something.
  expect(JSON.stringify(upload)).toContain('Zephyrine');
  const sent = (await sentBy(page)) ?? [];
  for (const known of [
    '["identify","1001",{"name":"demo.one"}]',
    '"console.error"',
    '/tabs/share"]',
    '"Authorization":"*"',
    'API Error: Status: 400',
  ])
    expect(sent.join('\n')).toContain(known);
  // Three secrets are given above, so more than five means that at least three tokens were caught;
  // without them the search below would prove nothing about tokens.
  expect(secrets.length).toBeGreaterThan(5);
  for (const secret of [...secrets, upload?.prid]) expect(sent.filter(line => line.includes(secret as string))).toEqual([]);
});

test('where nobody has switched it on, nothing of it is loaded', async ({open}) => {
  const {page} = await open('phone', '/', site);
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
  expect([await sentBy(page), await page.evaluate(() => globalThis.NELV)]).toEqual([undefined, undefined]);
});
