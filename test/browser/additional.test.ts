import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import type {DemoService} from '../../demo/service';
import {picture, type Size, see, sizes, test} from './browser';
import {examinedReport} from './examinedReport';
import {storeCharts} from './storedCharts';
import {pick, press, toCharts} from './typing';

const tick = (page: Page, finding: string) => page.getByRole('checkbox', {name: finding, exact: true}).tap();
/** On phones the exams open over the page, on tablets they stand beside it. */
async function choose(page: Page, size: Size, exam: string) {
  if (size === 'phone') await press(page, 'Exams');
  await page.locator('.exams').getByRole('button', {name: exam, exact: true}).tap();
  await page.getByRole('dialog').waitFor({state: 'detached'});
}
/** Findings stand beside the body on tablets, on phones in its place. */
async function examine(page: Page, size: Size, findings: () => Promise<void>) {
  if (size === 'phone') await press(page, 'Document Findings');
  await findings();
  if (size === 'phone') await page.getByTestId('Back').tap();
}
/** What the service asks for before an upload. */
const complete = {
  version: '11.0',
  times: {onSceneDate: '06/14/26', onSceneTime: '14:12:00', atPatientDate: '06/14/26', atPatientTime: '14:15:00'},
  patient: {
    tripInformation: {dispatchID: '26-1187', staffingLevel: {id: 4, isAls: 1}},
    patientDemographics: {firstName: 'Jo', lastName: 'Whitcombe', age: '34', ageUnit: {id: 'y', name: 'Years'}},
    pickupAddress: {address: '1187 Alder Creek Road'},
    narrative: {narrativeText: 'Fell off a ladder'},
  },
};
async function openChart(page: Page, chart: object = {}) {
  await toCharts(page);
  await storeCharts(page, [{...complete, ...chart}]);
  await press(page, 'Create Chart');
  await press(page, 'Close');
  await page.getByText('Jo Whitcombe').tap();
}
async function openAssessments(page: Page) {
  await page.getByTestId('Chart').tap();
  await page.getByText('Additional Assessments').tap();
}

async function upload(page: Page, service: DemoService) {
  await page.getByTestId('Share').tap();
  await press(page, 'Upload Chart');
  await see(page.getByText('This chart has been successfully uploaded.'));
  return service.uploads[0]?.pcr.additionalAssessment;
}

test.for(sizes)('a patient is examined from head to toe on a %s, and the service gets all of it', async (size, {open}) => {
  const {page, service} = await open(size);
  await openChart(page);
  await openAssessments(page);
  await press(page, 'Create Assessment');
  await press(page, 'Right Knee');
  await press(page, 'Left Knee');
  await examine(page, size, async () => {
    await tick(page, 'Swelling');
    await press(page, 'Not Present');
    await tick(page, 'Deformity');
  });
  await press(page, 'Left Whole Hand');
  await press(page, 'Zoom');
  await press(page, 'Left Thumb');
  await examine(page, size, () => tick(page, 'Laceration'));
  await picture(page, `additional-hand-${size}`);
  await page.getByTestId('Back').tap();
  await page.locator('#BodyAssessmentExamBar').tap();
  await press(page, 'External / Skin');
  await examine(page, size, async () => {
    await tick(page, 'Pale');
    await press(page, 'Comments');
    await page.getByRole('textbox', {name: 'Comments'}).fill('Cold and sweating');
    if (size === 'phone') await page.getByTestId('Back').tap();
  });
  await choose(page, size, 'Burns - ‘Rule of Nines’');
  await press(page, 'Ok');
  for (const burned of ['Chest/Lung', 'Chest/Lung, First Degree', 'Left Arm']) await press(page, burned);
  await see(page.getByText('TBSA: 9 %'));
  await picture(page, `additional-burns-${size}`);
  await choose(page, size, 'Obstetrics');
  await page.getByLabel('Gravida').fill('2');
  await pick(page, 'Is Patient Pregnant?', 'Refused');
  expect(await page.getByLabel('Gravida').inputValue()).toBe('');
  expect(await page.getByLabel('Gravida').isDisabled()).toBe(true);
  await press(page, 'Summary (6)');
  await see(page.getByText('Cold and sweating'));
  await picture(page, `additional-summary-${size}`);
  expect((await page.locator('.exam-groups > section').allInnerTexts()).map(text => text.replaceAll(/\n+/g, ', '))).toEqual([
    '1 - Body Parts, Left Knee, Swelling, Deformity, Right Knee, Swelling, Deformity, Left Thumb, Laceration',
    '2 - General Extremities',
    '3 - External/Skin, Pale, Cold and sweating',
    ...['4 - Neuro', '5 - Mental', '6 - Heart'],
    '7 - Other Exams, Burns - ‘Rule of Nines’, Burns - ‘TBSA’, Drains / Tubes, Obstetrics',
  ]);
  expect(await page.getByRole('img', {name: 'Documented'}).count()).toBe(2);
  await openAssessments(page);
  await press(page, 'Create Assessment');
  await page.getByRole('switch', {name: 'Yes'}).tap();
  await press(page, 'Continue');
  await see(page.getByRole('heading', {name: 'Assessment 2'}));
  await press(page, 'Summary (6)');
  await press(page, 'Edit');
  await press(page, 'Remove Laceration');
  await press(page, 'Done');
  await press(page, 'Delete');
  await press(page, 'Ok');
  await see(page.getByText('Assessment 1'));
  expect(await page.getByText('Assessment 2').count()).toBe(0);
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  await page.getByText('Jo Whitcombe').tap();
  const assessDt = expect.stringMatching(/^\d\d\/\d\d\/\d{4} \d\d:\d\d$/);
  const [assessment] = examinedReport.bodySurveys;
  expect(await upload(page, service)).toEqual({...examinedReport, bodySurveys: [{...assessment, assessDt}]});
});

test.for(sizes)('an error about a pregnancy leads to its field and touches nothing else on a %s', async (size, {open}) => {
  const {page, service} = await open(size);
  const pregnant = {...examinedReport.obstetrics, isPatientPregnantPNNV: null, isPatientPregnant: {id: 6, name: 'Yes, Weeks Unknown'}};
  const additionalAssessment = {...examinedReport, obstetrics: pregnant};
  await openChart(page, {additionalAssessment});
  // What isn't there is told from what is, also before the page that examines was ever open.
  await openAssessments(page);
  await page.getByText('Assessment 1').tap();
  const absent = page.getByText('Deformity').first();
  expect(await absent.evaluate(chip => getComputedStyle(chip, '::before').content)).toContain('Not Present');
  await page.getByTestId('Share').tap();
  await page.getByRole('link', {name: 'Gravida'}).tap();
  await page.getByLabel('Gravida').fill('2');
  if (size === 'phone') {
    // To the body survey, and back to the errors.
    await page.getByTestId('Back').tap();
    await press(page, 'Right Knee, completed');
    await page.getByTestId('Back').tap();
  }
  expect(await upload(page, service)).toEqual({...additionalAssessment, obstetrics: {...pregnant, gravida: '2'}});
});
