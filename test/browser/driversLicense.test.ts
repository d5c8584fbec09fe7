/*
 * Scans a driving licence without a camera: a PDF417 barcode is written once, drawn into video
 * frames and handed to the page in place of the camera's stream. The page's own scanner then has
 * to read it, and the test follows the values into the patient's fields. `site` is the address of
 * the page as phones get it and `code` the barcode as SVG; both are set before the first test. The
 * second test leaves the camera out and expects a message instead.
 */
import {readFileSync} from 'node:fs';
import type {Page} from 'playwright-core';
import {beforeAll, expect} from 'vitest';
import {prepareZXingModule, writeBarcode} from 'zxing-wasm/writer';
import {checkAccessible} from './accessible';
import {pathOf, picture, see, sizes, test} from './browser';
import {phoneSite} from './gallery';
import {press, toCharts} from './typing';

/**
 * The line breaks of this literal are data like the written escapes, so indenting or joining its
 * lines changes the barcode. Each element begins with three letters: DCS is the last name, DAC the
 * first name, DAQ the licence number, and the test expects these three again.
 */
const LICENCE = `@\n\u001e\rANSI 636045090002DL00410288ZW03290015DLDAQWDL48213907
DCSWHITCOMBE-FEATHERSTONEHAUGH\nDACELEANOR\nDADMARGARET\nDBB03141954\nDBC2\nDAU064 IN\nDAG48 JUNIPER HOLLOW ROAD APT 3 B
DAIPORT ALDER\nDAJWA\nDAK984020000\nDCGUSA\nDAW148\nDBA03142030\rZWZWA01\r`;

/**
 * Set in `beforeAll`, so they may be read inside tests but not while the module loads.
 */
let site = '';
let code = '';
beforeAll(async () => {
  site = await phoneSite();
  // Read from the installed package, by a path that holds when the tests run from the project's
  // root.
  const wasmBinary = readFileSync('node_modules/zxing-wasm/dist/writer/zxing_writer.wasm');
  await prepareZXingModule({overrides: {wasmBinary: wasmBinary as never}, fireImmediately: true});
  code = (await writeBarcode(LICENCE, {format: 'PDF417', scale: 3})).svg;
});

/** A picture of a licence's back stands for what the camera sees. */
const withCamera = (page: Page) =>
  page.addInitScript(svg => {
    // Runs in the page, where nothing of this module exists; the barcode therefore comes in as the
    // argument `svg`.
    const show = async () => {
      const canvas = Object.assign(document.createElement('canvas'), {width: 1280, height: 720});
      const context = canvas.getContext('2d');
      const image = new Image();
      image.src = `data:image/svg+xml;utf8,${encodeURIComponent(svg)}`;
      await image.decode();
      // A canvas's own stream sends a frame only when the browser paints, and may stay black; this one sends each.
      const {MediaStreamTrackGenerator: Generator} = globalThis as unknown as {
        MediaStreamTrackGenerator: new (of: {kind: 'video'}) => MediaStreamTrack & {writable: WritableStream<VideoFrame>};
      };
      const track = new Generator({kind: 'video'});
      const frames = track.writable.getWriter();
      const draw = () => {
        if (!context) return;
        context.fillStyle = '#e9e4d8';
        context.fillRect(0, 0, 1280, 720);
        // 1000 of 1280 pixels leave 140 on either side; the height keeps the barcode's
        // proportions.
        const width = 1000;
        context.drawImage(image, 140, 220, width, (width * image.height) / image.width);
        // A frame's timestamp is in microseconds, `performance.now()` in milliseconds. Once the
        // track has ended the write fails, and that stops the timer.
        frames.write(new VideoFrame(canvas, {timestamp: 1000 * performance.now()})).catch(() => clearInterval(timer));
      };
      const timer = setInterval(draw, 50);
      draw();
      return new MediaStream([track]);
    };
    navigator.mediaDevices.getUserMedia = show;
  }, code);

const toScanner = async (page: Page) => {
  await toCharts(page);
  await press(page, 'Create Chart');
  await see(page.getByRole('link', {name: /^Timeline/}));
  await page.getByTestId('Attach').tap();
  await press(page, "Scan Driver's License");
};

test.for(sizes)('a driving licence fills in the patient on a %s', async (size, {open}) => {
  const {page} = await open(size, '/', site);
  // An init script takes effect with the next load, hence the reload right after.
  await withCamera(page);
  await page.reload();
  await toScanner(page);
  const found = page.getByRole('dialog', {name: 'Driver License'});
  await see(found.getByText('ELEANOR'));
  await picture(page, `licence-${size}`);
  await checkAccessible(page);
  await page.emulateMedia({colorScheme: 'dark'});
  await picture(page, `licence-${size}-dark`);
  await found.getByRole('switch', {name: /^Middle Name/}).tap();
  await press(page, 'Save');
  // A phone lands on the section itself, a wider screen on the group that contains it.
  await page.waitForURL(`**/tabs/${size === 'phone' ? 'patientDemographics' : 'patientInfo'}`);
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  await page.locator('.list .row').first().tap();
  await page.getByTestId('PatientInformation').tap();
  await page.getByTestId('PatientDemographics').tap();
  const shown = (field: string) => page.getByTestId(field).inputValue();
  // Polled for the first field; the other two belong to the same patient and are then read at
  // once.
  await expect.poll(() => shown('LastName')).toBe('WHITCOMBE-FEATHERSTONEHAUGH');
  expect([await shown('FirstName'), await shown('DriversLicenseNumber')]).toEqual(['ELEANOR', 'WDL48213907']);
  await picture(page, `licence-imported-${size}`);
  await page.getByTestId('ScanDriversLicense').tap();
  await see(found);
  await press(page, 'Cancel');
  expect(pathOf(page)).toBe('/tabs/attachment');
});

test('who may not use the camera, or has none, is told', async ({open}) => {
  const {page} = await open('phone', '/', site);
  // No `withCamera` here, so the browser's own refusal reaches the page.
  await toScanner(page);
  await see(page.getByText("The camera can't be opened."));
  await picture(page, 'licence-refused');
  const browser = await open('phone');
  await toScanner(browser.page);
  await see(browser.page.getByText('Licenses are scanned with the application for phones and tablets.'));
});
