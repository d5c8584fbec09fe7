/*
 * Checks that a page with unsaved work asks one question before it is left, whichever way out is
 * tried. Each Work tells how to reach a page, enter something and finish it; each Way is one exit,
 * by the toolbar, the tabs, the menu or the browser. The main test begins a work, refuses to leave
 * by each way, then gives it up and looks at the chart, and afterwards does the same with finished
 * work. Charts are closed after each round, since the next one begins from the list. Two further
 * tests cover a full device and questions that concur on one page.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {pathOf, type Size, see, sizes, test} from './browser';
import {fillStorage, freeStorage} from './fullDevice';
import {photograph, take} from './photo';
import {patientDraws, save} from './signedReport';
import {openSection, pickAt, press, pressBrowser, shows, toCharts, type, unfold} from './typing';

/** Each way is taken to its end, on both devices: scripts/leaving.mjs asks for it. Else all are tried, and one is taken. */
const ALL = process.env.WAYS === 'all';

/**
 * The name serves messages alone: it is compared along with the results, so that a failure tells
 * which way went wrong.
 */
type Way = readonly [name: string, go: (page: Page) => Promise<unknown>];
const tapped = (name: string): Way => [name, page => page.getByTestId(name).tap()];
/**
 * The menu has to be opened first, so this way takes two presses.
 */
const chosen = (name: string): Way => [name, page => press(page, 'Menu').then(() => press(page, name))];
const pressed = (button: 'back' | 'forward', times = 1): Way => [
  `the browser's ${button}, pressed ${times} times`,
  page => pressBrowser(page, button, times),
];
/**
 * These are single shared objects, as begin looks for forward in the ways by identity.
 */
const [back, twice, forward] = [pressed('back'), pressed('back', 2), pressed('forward')];
const toolbar = ['Back', 'Save'].map(tapped);
const tabs = ['Times', 'Quick Actions', 'Attach', 'Share', 'Chart'].map(tapped);
const menu = ['Shift Startup', 'Chart Summary', 'Logout'].map(chosen);

/** A page with something to lose. */
interface Work {
  /**
   * Becomes part of the test's title.
   */
  readonly name: string;
  /** Opens it, with nothing to lose yet. */
  readonly open: (page: Page) => Promise<unknown>;
  /**
   * After this the page has something to lose, so leaving it must raise the question.
   */
  readonly fill: (page: Page) => Promise<unknown>;
  /**
   * Completes or saves the work, after which leaving must raise no question. It may leave the page
   * by itself.
   */
  readonly finish: (page: Page) => Promise<unknown>;
  /**
   * Order counts: without WAYS=all the first is taken when the work is given up and the last when
   * it is finished.
   */
  readonly ways: readonly Way[];
  readonly question: string;
  readonly stay: string;
  /**
   * The button that gives the work up and leaves, while the one named by stay keeps the page as it
   * is.
   */
  readonly go: string;
  /** These lead on only once it is finished. */
  readonly insist?: readonly Way[];
  /** Sees what was entered in the chart; `isFinished`: or that it was given up. */
  readonly look: (page: Page, isFinished: boolean) => Promise<unknown>;
}
/** What vitals and procedures share. */
const entry = {
  ways: [back, twice, forward, ...tabs, ...menu],
  question: 'Date / Time is required',
  stay: 'Stay',
  go: 'Leave without it',
  insist: toolbar,
};
/**
 * The place in this list decides the device in the short run: even places, counted from 0, get the
 * first size and odd ones the second.
 */
const WORK: readonly Work[] = [
  {
    ...entry,
    name: 'vitals without a time',
    open: async page => {
      await openTimeline(page);
      await page.getByTestId('AddVitals').tap();
    },
    fill: page => type(page, 'Heart Rate', '99'),
    finish: page => press(page, 'Assessment: add current time'),
    // Ignores isFinished: vitals left without a time are kept in the chart, too.
    look: async page => {
      await openTimeline(page);
      await see(page.getByText('99', {exact: true}));
    },
  },
  {
    name: 'a signature',
    // Nothing to do here, since patientDraws starts from the new chart itself.
    open: async () => {},
    fill: patientDraws,
    finish: save,
    ways: [back, tapped('Back')],
    question: 'You have not saved this signature data',
    stay: 'No',
    go: 'Yes',
    look: (page, isFinished) => attached(page, 'StandardSignatures_Section1_Patient', isFinished),
  },
  {
    name: 'a photo',
    open: page => page.getByTestId('Attach').tap(),
    fill: async page => take(page, await photograph(page, 400, 300)),
    finish: async page => {
      await press(page, 'Save');
      await see(page.getByText('Photo1.jpeg'));
    },
    ways: [back, tapped('Back')],
    question: 'You have not saved this photo',
    stay: 'No',
    go: 'Yes',
    look: (page, isFinished) => attached(page, 'Photo1.jpeg', isFinished),
  },
  {
    name: 'a vehicle incident',
    open: async page => {
      await openSection(page, 'TripInformation');
      await pickAt(page, 'PatientCategory', 'Motor Vehicle Incident');
      await openSection(page, 'CCHPI');
    },
    fill: async page => {
      await unfold(page, 'Motor Vehicle Incident');
      await type(page, '# of Vehicles Involved', '2');
    },
    finish: page => page.getByTestId('Save').tap(),
    ways: [back, forward, tapped('Back'), ...tabs],
    question: 'The motor vehicle incident is not saved yet.',
    stay: 'Cancel',
    go: 'Discard',
    look: async (page, isFinished) => {
      await openSection(page, 'CCHPI');
      await unfold(page, 'Motor Vehicle Incident');
      // The exact name tells both cases apart: with a saved value the button reads '# of Vehicles
      // Involved 2', after discarding the label stands alone.
      await see(page.getByRole('button', {name: `# of Vehicles Involved${isFinished ? ' 2' : ''}`, exact: true}));
    },
  },
];
/** Tried by the script alone. */
const MORE: readonly Work[] = [
  {
    ...entry,
    name: 'the list of medications, opened from an entry without a time',
    open: page => openEntry(page, 'Medications'),
    fill: async page => {
      // Two medications are added, but just the first gets a name. The second stays at the lookup,
      // which is the page to be left; finish then picks Adenosine for it.
      for (const _ of 'ab') {
        await press(page, 'Add Medication');
        await press(page, 'Lookup');
        if (_ === 'a') await page.getByText('Aspirin', {exact: true}).tap();
      }
      await see(page.getByText('Tap to add medication to current patient'));
    },
    finish: async page => {
      await page.getByText('Adenosine', {exact: true}).tap();
      await press(page, 'Date & Time: add current time');
    },
    ways: [...tabs, ...menu],
    insist: [],
    // Aspirin was chosen before the list was opened again, so it must be there whether the second
    // one was finished or given up.
    look: async page => {
      await openTimeline(page);
      await see(page.getByText(/Aspirin/));
    },
  },
  {
    ...entry,
    name: 'a procedure without a time',
    open: page => openEntry(page, 'Drain'),
    fill: page => page.getByLabel('Comments').fill('Clear'),
    finish: page => press(page, 'Date & Time: add current time'),
    look: async page => {
      await openTimeline(page);
      await page.locator('.timeline-item').tap();
      await expect.poll(() => page.getByLabel('Comments').inputValue()).toBe('Clear');
      // Leaving what was left so before is asked about, too.
      await page.getByTestId('Chart').tap();
      // An entry given up without a time asks again here, a finished one doesn't. Hence the
      // question is answered if it is there and not insisted on.
      if (await question(page).count()) await press(page, 'Leave without it');
    },
  },
];
async function openTimeline(page: Page) {
  await page.getByTestId('Chart').tap();
  await page.getByRole('link', {name: /^Timeline/}).tap();
}
async function openEntry(page: Page, name: string) {
  await openTimeline(page);
  await page.getByTestId('AddAction').tap();
  await page.getByText(name, {exact: true}).tap();
}
async function attached(page: Page, name: string, isThere: boolean) {
  await page.getByTestId('Attach').tap();
  // Waits until the page of attachments is drawn; otherwise a count of 0 could just mean that it
  // hasn't appeared yet.
  await see(page.getByRole('button', {name: 'Camera'}));
  await expect.poll(() => page.getByText(name).count()).toBe(isThere ? 1 : 0);
}

const question = (page: Page) => page.getByRole('alertdialog');
/** Tries a way out: the page asks or tells something, and stays as it is after the first button. */
async function stays(page: Page, [name, leave]: Way, message: string, answer: string) {
  const path = pathOf(page);
  await leave(page);
  await see(question(page).getByText(message));
  await question(page).getByRole('button', {name: answer, exact: true}).tap();
  // The same path and no dialog left: the first button must close the question without leading
  // anywhere.
  expect([name, pathOf(page), await question(page).count()]).toEqual([name, path, 0]);
}
/** Back to the chart from wherever a way has led. */
async function backToChart(page: Page) {
  const steps: {readonly [path: string]: () => Promise<unknown>} = {
    '/': () => toCharts(page),
    '/login': () => toCharts(page),
    '/crew': () => press(page, 'Next').then(() => page.waitForURL('**/home')),
    '/home': () =>
      page
        .locator('button.report')
        .first()
        .tap()
        .then(() => page.waitForURL('**/tabs/**')),
  };
  // Goes on step by step until the path has no entry above, which means that a chart is open.
  // After Logout, for example, it passes from the login to the list and from there into the first
  // report.
  for (let step = steps[pathOf(page)]; step; step = steps[pathOf(page)]) await step();
}
/** A new chart with the work begun. */
async function begin(page: Page, {open, fill, ways}: Work) {
  await press(page, 'Create Chart');
  await see(page.getByRole('link', {name: /^Timeline/}));
  await open(page);
  // The browser's forward button needs a page ahead in the history. Going to Times and back
  // creates one, and it has to happen before fill, as leaving would raise the question afterwards.
  if (ways.includes(forward)) {
    const path = pathOf(page);
    await page.getByTestId('Times').tap();
    await page.waitForURL('**/times');
    await back[1](page);
    // The work must not be filled in before the browser has really returned to its page.
    await expect.poll(() => pathOf(page)).toBe(path);
  }
  await fill(page);
}
/**
 * Looks at the result and closes the chart, so that the next begin finds the button for a new one.
 */
async function end(page: Page, {look}: Work, isFinished: boolean) {
  await backToChart(page);
  await look(page, isFinished);
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
}

/**
 * The full run pairs every work with every size. The short one takes the works of WORK once each
 * and alternates the sizes.
 */
const visits = ALL
  ? [...WORK, ...MORE].flatMap(work => sizes.map(size => ({size, ...work})))
  : WORK.map((work, n) => ({size: sizes[n % 2] as Size, ...work}));
test.for(visits)(
  '$name is left on a $size after one question, whichever way',
  {timeout: ALL ? 1_800_000 : 150_000},
  async (work, {open}) => {
    // The text is renamed because question is already the function that finds the dialog.
    const {size, ways, insist = [], question: message, stay, go, finish} = work;
    const {page} = await open(size);
    await toCharts(page);
    // With an answer, the tap waits for the question and so requires it. Without one, the way must
    // lead to another path with no question open.
    const leaves = async ([name, leave]: Way, answer?: string) => {
      const path = pathOf(page);
      await leave(page);
      if (answer) await question(page).getByRole('button', {name: answer, exact: true}).tap();
      await expect.poll(async () => [name, pathOf(page) === path, await question(page).count()]).toEqual([name, false, 0]);
    };

    await begin(page, work);
    for (const way of insist) await stays(page, way, message, 'Ok');
    // All ways are refused on the same piece of work, one after the other, so each finds the page
    // as the last refusal left it.
    for (const way of ways) await stays(page, way, message, stay);
    for (const way of ALL ? ways : ways.slice(0, 1)) {
      // The first way uses the work that is still open from the refusals; each later one needs a
      // new chart.
      if (way !== ways[0]) await begin(page, work);
      await leaves(way, go);
      await end(page, work, false);
    }
    // Finished work is left by the toolbar, too, in the full run. The short run takes the last
    // way, such as Logout for the vitals.
    for (const way of ALL ? [...insist, ...ways] : ways.slice(-1)) {
      await begin(page, work);
      const path = pathOf(page);
      await finish(page);
      // A photo that is stored leads on by itself.
      if (pathOf(page) === path) await leaves(way);
      await end(page, work, true);
    }
  },
);

test('what a page would lose is asked about before a chart closes that could not be stored', async ({open}) => {
  const {page, errors} = await open('phone');
  const {open: openWork, fill, look} = WORK.find(({name}) => name === 'a vehicle incident') ?? expect.fail('no such work');
  // Sets the quota now, but the room is used up later, when the returned function is called: the
  // chart has to be created while it can still be stored.
  const fillDevice = await fillStorage(page);
  await toCharts(page);
  // Remembers where the list stands in the history, to return there in one jump later.
  const list = await page.evaluate(() => history.state.place);
  await press(page, 'Create Chart');
  await openWork(page);
  await fillDevice();
  await openSection(page, 'Narrative');
  await page.getByLabel('Treatment assessment').fill('Found lying on the floor');
  await see(page.getByRole('button', {name: 'Not saved'}));
  await openSection(page, 'CCHPI');
  await fill(page);
  // There must be room again before the chart closes, or the answer Save could not store anything.
  await freeStorage(page);
  // Jumps over all pages of the chart at once. With the list at place 1 and the page at 5, for
  // example, it goes by 1 - 5 = -4.
  await page.evaluate(list => history.go(list - history.state.place), list);
  await question(page).getByRole('button', {name: 'Save'}).tap();
  await page.waitForURL('**/home');
  await backToChart(page);
  await look(page, true);
  // The one failed attempt to store the narrative is expected. Splice also takes it out of the
  // list, so that the fixture's array is left empty.
  expect(errors.splice(0)).toEqual([expect.stringContaining('setNarrativeText()')]);
});

const isInSight = (page: Page, field: string) =>
  page.getByRole('button', {name: field}).evaluate(button => {
    // Tests a point just inside the button's upper left corner. The result is false when the
    // button is scrolled out of the window and also when something else covers it.
    const {x, y} = button.getBoundingClientRect();
    return button.contains(document.elementFromPoint(x + 5, y + 5));
  });
test('a missing time comes into sight; findings without a primary one hold Back and Save alone, and ask for the incident beside them', async ({
  open,
}) => {
  const {page} = await open('phone');
  await toCharts(page);
  await press(page, 'Create Chart');
  await openTimeline(page);
  await page.getByTestId('AddVitals').tap();
  await type(page, 'Heart Rate', '99');
  for (const [way, answer] of [
    ['Save', 'Ok'],
    ['Times', 'Stay'],
  ] as const) {
    // Scrolls to the end, so that the missing time is out of sight before each attempt; the check
    // after it makes sure of that.
    await page.locator('.content').evaluate(content => content.scrollTo(0, content.scrollHeight));
    expect(await isInSight(page, 'Assessment: add current time')).toBe(false);
    await stays(page, tapped(way), 'Date / Time is required', answer);
    // Polled, since the page may still be scrolling when the question has closed.
    await expect.poll(() => isInSight(page, 'Assessment: add current time')).toBe(true);
  }
  await press(page, 'Assessment: add current time');

  await openSection(page, 'TripInformation');
  await pickAt(page, 'PatientCategory', 'Motor Vehicle Incident');
  await openSection(page, 'CCHPI');
  await unfold(page, 'Motor Vehicle Incident');
  // Stays unsaved while the findings are edited, so that two reasons to hold the page exist at
  // once.
  await type(page, '# of Vehicles Involved', '2');
  await press(page, 'Impression & Diagnosis');
  // The lists of findings belong to the page.
  await page.getByTestId('diagnosis').tap();
  // The service fills it in for such patients.
  await press(page, 'Remove Multiple injuries');
  // The primary item was just removed, so adding one here leaves a secondary finding without a
  // primary.
  await press(page, 'Secondary');
  await page.getByTestId('Searchbar').fill('chest inj');
  await press(page, 'Chest injury');
  for (const way of ['Back', 'Save']) await stays(page, [way, () => press(page, way)], 'You did not select a primary item', 'Ok');
  // A tab is not held by the missing primary item, but the unsaved incident must still be asked
  // about.
  await page.getByTestId('Times').tap();
  await see(question(page).getByText('The motor vehicle incident is not saved yet.'));
  await question(page).getByRole('button', {name: 'Save'}).tap();
  // Shows that the answer Save led on to the page of times, and the steps below that the incident
  // was stored on the way.
  await see(page.getByText('Onset', {exact: true}));
  await openSection(page, 'CCHPI');
  await press(page, 'Complaint & History');
  await unfold(page, 'Motor Vehicle Incident');
  await shows(page, '# of Vehicles Involved', '2');
});
