/*
 * Walks through the import of a monitor's recordings into a chart, from the list of monitors
 * through events, reports and summary to the timeline and the upload. The long test leaves some
 * events out, imports the same recording twice and compares the uploaded chart with one expected
 * report. The last test makes the calls for the two lists hang or be refused and checks that the
 * crew can still go on, go back or leave.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {checkAccessible} from './accessible';
import {picture, type Size, see, sizes, test} from './browser';
import {fillRequired, pick, press, toCharts} from './typing';

/** What stands in the chart after the import, but for dates and times. */
const vitals = (
  key: string,
  heartRate: string,
  systolicBP: string | null,
  diastolicBP: string | null,
  respirationRate: string,
  spo2: string,
) => ({
  key,
  heartRate,
  systolicBP,
  diastolicBP,
  respirationRate,
  spo2,
  isEkgImport: 1,
  pta: false,
  showRepeatVitals: true,
  pain: '',
  heartRateMethod: {id: 3, name: 'Electronic Monitor - Cardiac'},
  glucoseLevel: 'Low',
  rhythm: [],
  assessedBy: null,
});
/**
 * What the timeline entries of imported events have in common. Entries that carry more spread this
 * and add to it.
 */
const item = (key: string, event: string) => ({key, event, isEkgImport: 1, labelHeaderFlag: '', grid: true});
/**
 * Compared with toMatchObject, which ignores properties that are not named here but wants arrays
 * of the same length and order. The empty lists therefore assert that nothing was imported there,
 * and the single attachment that the deleted trend report is gone. The key 81000102 ties the
 * second set of vitals to its 12-lead, in the vitals and in the timeline alike.
 */
const importedReport = {
  importedEkgIds: ['61001'],
  _ekgReportAttachments: [
    {index: 0, fileExtension: 'png', data: '', name: 'demo-12-lead-0815.png', id: '62001', category: {id: 4, name: 'Monitor Report'}},
  ],
  patient: {
    patientVitals: [
      {...vitals('81000101', '104', '158', '92', '22', '94'), comments: '', bloodPressureMethod: {id: 3, name: 'Cuff-Automated'}},
      {...vitals('81000602', '102', null, null, '20', '95'), comments: '12-Lead', clientEventId: '81000102', vsAction: 'Cardiac'},
      {...vitals('81000104', '98', '146', '88', '20', '97'), comments: '', etCO2: '36', etCO2Type: {id: 1, name: 'mmHg'}},
    ],
    cardiacStateList: [
      {
        key: '81000102',
        action: {id: '12-Lead EKG', name: '12-Lead EKG'},
        comments: 'ST elevation in II, III and aVF',
        isEkgImport: 1,
        joules: '',
      },
    ],
    medicationAdministeredStateList: [],
    childbirthOBStateList: [],
    timelineItems: [
      item('81000101', 'Vitals'),
      {...item('81000602', 'Vitals'), clientEventId: '81000102', vsAction: 'Cardiac'},
      {
        ...item('81000102', 'Cardiac'),
        eventSubHeader: 'By , Action: 12-Lead EKG, Success: Yes, Comments: ST elevation in II, III and aVF.',
      },
      item('81000104', 'Vitals'),
      {event: expect.stringMatching('On Scene')},
      {event: expect.stringMatching('At Patient')},
    ],
  },
};

const toMonitors = async (page: Page) => {
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByText('Timeline').tap();
  await press(page, 'ECG Import');
  await see(page.getByText('ECGs | Cloud Download'));
};
/**
 * Takes the picture in both colour schemes and ends in the light one, so the steps that follow
 * start from a known scheme.
 */
const both = async (page: Page, name: string, size: Size) => {
  await picture(page, `monitor-${name}-${size}`);
  await page.emulateMedia({colorScheme: 'dark'});
  await picture(page, `monitor-${name}-${size}-dark`);
  await page.emulateMedia({colorScheme: 'light'});
};
/**
 * Gives the attribute's text, so callers compare with 'true' and 'false' and not with booleans.
 */
const isOn = (page: Page, id: number) => page.getByTestId(`Toggle-${id}`).getAttribute('aria-checked');

test.for(sizes)('what a monitor recorded comes into the chart on a %s, once', async (size, {open}) => {
  const {page, service} = await open(size);
  await toMonitors(page);
  await see(page.getByText('Demo Monitor 12-Lead'));
  await both(page, 'times', size);
  await checkAccessible(page);
  await page.getByText('Demo Monitor 12-Lead').tap();
  await see(page.getByText('ECGs | Events'));
  await see(page.getByText('Alarm Limits Changed'));
  // This event is off from the start, so it needs no tap to stay out of the chart.
  expect(await isOn(page, 81000106)).toBe('false');
  // These two are on at first, and the tap turns them off.
  for (const id of [81000103, 81000105]) await page.getByTestId(`Toggle-${id}`).tap();
  await page.getByRole('button', {name: /^More of NIBP/}).tap();
  await see(page.getByText('BP/Sys'));
  await both(page, 'events', size);
  await checkAccessible(page);
  await press(page, 'Next');
  await see(page.getByText('ECGs | Reports'));
  await press(page, 'Back');
  await see(page.getByTestId('Toggle-81000105'));
  // Going back to the events must keep both the choice that was changed and the one that was left
  // alone.
  expect([await isOn(page, 81000105), await isOn(page, 81000104)]).toEqual(['false', 'true']);
  await press(page, 'Next');
  await page.getByRole('button', {name: /^More of 12-Lead/}).tap();
  const strip = page.getByRole('button', {name: /^12-Lead/});
  await see(strip);
  await both(page, 'reports', size);
  await strip.tap();
  await see(page.getByRole('dialog', {name: /^12-Lead/}));
  await press(page, 'Close');
  await press(page, 'Next');
  await see(page.getByText('ECGs | Summary'));
  await both(page, 'summary', size);
  await press(page, 'Import');
  await page.waitForURL('**/tabs/timeline');
  const rows = page.locator('.timeline-item');
  // The rows may appear after the address has changed, so they are polled. The four are the events
  // 81000101, 81000602, 81000102 and 81000104.
  await expect.poll(() => rows.allTextContents()).toHaveLength(4);
  await picture(page, `monitor-timeline-${size}`);

  await page.getByTestId('Attach').tap();
  await page.getByRole('button', {name: /^12-Lead/}).tap();
  await see(page.getByRole('img', {name: /^12-Lead/}));
  await page.getByRole('button', {name: 'Vital Signs Trend', exact: true}).tap();
  // This report has no picture to show, and the attachment page has to say so.
  await see(page.getByText('Preview unavailable for report'));
  await both(page, 'attachments', size);

  // Stored, and known to the next import
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  // Opening the chart from the list again makes the rows come from what was stored.
  await page.locator('.list .row').first().tap();
  await page.getByText('Timeline').tap();
  await expect.poll(() => rows.allTextContents()).toHaveLength(4);
  await press(page, 'ECG Import');
  await page.getByText('Demo Monitor 12-Lead').tap();
  await see(page.getByText('Alarm Limits Changed'));
  // The second import has to leave out the same events, or they would add rows and break the count
  // of four.
  for (const id of [81000103, 81000105]) await page.getByTestId(`Toggle-${id}`).tap();
  // The second half of a double tap doesn't pass the reports.
  await page.getByRole('button', {name: 'Next', exact: true}).evaluate(async next => {
    const {x, y} = next.getBoundingClientRect();
    (next as HTMLElement).click();
    // Waits frame by frame until the old button has left the document, then clicks whatever stands
    // in its place. It runs inside the page because a round trip to the test could take longer
    // than a double tap.
    while (next.isConnected) await new Promise(requestAnimationFrame);
    (document.elementFromPoint(x + 20, y + 20) as HTMLElement).click();
  });
  await see(page.getByText('ECGs | Reports'));
  for (const step of ['Next', 'Import']) await press(page, step);
  await page.waitForURL('**/tabs/timeline');
  // Still four rows: events that are already in the chart are not added a second time.
  await expect.poll(() => rows.allTextContents()).toHaveLength(4);

  await page.getByTestId('Attach').tap();
  // Deletes by keyboard, which also shows that the button can be reached without a finger.
  await page.getByRole('button', {name: 'Delete Vital Signs Trend'}).press('Enter');
  await press(page, 'Ok');
  await page.getByText('Vital Signs Trend').waitFor({state: 'detached'});
  await fillRequired(page);
  await page.getByTestId('Times').tap();
  // These stamps give the two timeline items that the expected report matches by text only, as
  // their times differ from run to run.
  for (const point of ['On Scene', 'At Patient']) await press(page, `${point}: add current time`);
  await page.getByTestId('Share').tap();
  await press(page, 'Upload Chart');
  // The arrival was stamped after the monitor's 12-lead: a rule has told so.
  await press(page, 'Yes');
  await see(page.getByText('This chart has been successfully uploaded.'));
  // The first upload is read after the success message, when the service must have received it.
  const [upload] = service.uploads;
  expect(upload?.pcr).toMatchObject(importedReport);
});

test('a server that refuses closes the import, one that is silent leaves the way out; filters find other monitors', async ({open}) => {
  const {page, service} = await open('phone');
  // The fault has to be in place before the import opens, since the list of monitors is asked for
  // there.
  service.faults.set('/api/Daxoran/power-on-times', 'hang');
  await toMonitors(page);
  await see(page.getByTestId('Spinner'));
  service.faults.clear();
  // Another time range has to bring a list although the first call was met with silence.
  await pick(page, 'Received Last Hour', 'Last 24 Hours');
  await see(page.getByText('Not yet received'));
  // The filter's name includes its present choice, so each pick has to name what the one before it
  // chose.
  await pick(page, 'Monitors All Monitors', 'Monitor - Critical Care 31');
  await see(page.getByText('No results for chosen filters'));
  await picture(page, 'monitor-none');
  await pick(page, 'Monitors Monitor - Critical Care 31', 'Monitor - Medic 12');
  await page.getByText('Not yet received').tap();
  await see(page.getByText('No events were recorded'));
  await picture(page, 'monitor-no-events');
  // One press passes the events and one the reports.
  for (const step of ['Skip', 'Skip']) await press(page, step);
  await see(page.getByText('No Reports Selected'));
  await picture(page, 'monitor-nothing');
  await press(page, 'Cancel');
  await see(page.getByText('Activity Log'));

  service.faults.set('/api/Daxoran/events-and-reports', 'hang');
  await press(page, 'ECG Import');
  await page.getByText('Demo Monitor 12-Lead').tap();
  await see(page.getByTestId('Spinner'));
  // Without events there is nothing to go on with, but Back still works while the call hangs.
  expect(await page.getByRole('button', {name: 'Next', exact: true}).isDisabled()).toBe(true);
  await press(page, 'Back');
  // Replaces the hanging answer for the same path by a refusal.
  service.faults.set('/api/Daxoran/events-and-reports', 'refuse');
  await page.getByText('Demo Monitor 12-Lead').tap();
  await see(page.getByText('The service refuses this call. Status: 400'));
  // The message stands over the timeline, so the import has closed by itself.
  await see(page.getByText('Activity Log'));
  await picture(page, 'monitor-refused');
  await press(page, 'Close');
  await press(page, 'Summary');
});
