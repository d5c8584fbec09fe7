/*
 * Drives the additional assessments of a patient in the browser and holds the data that should
 * come out of them. The helpers absorb the difference between phone and tablet, so that examine
 * takes the same path on both. It documents body parts, burns and obstetrics, checks the summary,
 * then adds a second assessment and deletes it again. What examinedReport expects follows from the
 * order of those taps, so a changed step there needs a changed value here.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {picture, type Size, see} from './browser';
import {openSection, pick, press} from './typing';

/**
 * The exact name keeps a short finding from matching a longer one that contains it.
 */
const tick = (page: Page, finding: string) => page.getByRole('checkbox', {name: finding, exact: true}).tap();
/** On phones the exams open over the page, on tablets they stand beside it. */
async function chooseExam(page: Page, size: Size, exam: string) {
  if (size === 'phone') await press(page, 'Exams');
  await page.locator('.exams').getByRole('button', {name: exam, exact: true}).tap();
  // Without this wait the next tap could meet a dialog that is still closing. Where no dialog is
  // open, it returns at once.
  await page.getByRole('dialog').waitFor({state: 'detached'});
}
/** Findings stand beside the body on tablets, on phones in its place. */
async function document(page: Page, size: Size, findings: () => Promise<void>) {
  // The callback runs between the two phone steps, so it must end on the page of findings for Back
  // to lead to the body.
  if (size === 'phone') await press(page, 'Document Findings');
  await findings();
  if (size === 'phone') await page.getByTestId('Back').tap();
}
/** Examines a patient from head to toe, and once more in vain. */
export async function examine(page: Page, size: Size) {
  await openSection(page, 'AdditionalAssessments');
  await press(page, 'Create Assessment');
  // Both knees are selected before anything is documented, so one tick counts for each: Swelling
  // is expected at locations 61 and 62.
  await press(page, 'Right Knee');
  await press(page, 'Left Knee');
  await document(page, size, async () => {
    await tick(page, 'Swelling');
    // The order matters: Swelling is ticked before this and lands in examValues, Deformity after
    // it and lands in examValuesPNNVs with a pn.
    await press(page, 'Not Present');
    await tick(page, 'Deformity');
  });
  // The hand is just the way to the thumb: the report expects Laceration at location 69 and
  // nothing for the whole hand.
  await press(page, 'Left Whole Hand');
  await press(page, 'Zoom');
  await press(page, 'Left Thumb');
  await document(page, size, () => tick(page, 'Laceration'));
  await picture(page, `additional-hand-${size}`);
  await page.getByTestId('Back').tap();
  await page.locator('#BodyAssessmentExamBar').tap();
  await press(page, 'External / Skin');
  await document(page, size, async () => {
    await tick(page, 'Pale');
    await press(page, 'Comments');
    await page.getByRole('textbox', {name: 'Comments'}).fill('Cold and sweating');
    // On phones the comments take one more step back; the second Back, from the findings, is left
    // to the helper.
    if (size === 'phone') await page.getByTestId('Back').tap();
  });
  await chooseExam(page, size, 'Burns - ‘Rule of Nines’');
  await press(page, 'Ok');
  // The second press needs the new name, since the label of a burned area tells its degree.
  // Chest/Lung is pressed twice and becomes second degree, Left Arm once and stays at first.
  for (const burned of ['Chest/Lung', 'Chest/Lung, First Degree', 'Left Arm']) {
    await press(page, burned);
    // No hand is faster.
    await page.waitForTimeout(100);
  }
  // First degree burns don't count here: the chest gives 9 and the arm 4.5, yet the total is 9 and
  // not 13.5.
  await see(page.getByText('TBSA: 9 %'));
  await see(page.locator('.action-bar').getByText('2', {exact: true}));
  await picture(page, `additional-burns-${size}`);
  await chooseExam(page, size, 'Obstetrics');
  await page.getByLabel('Gravida').fill('2');
  // Refusing the answer must empty and lock the fields that depend on it. That is why Gravida gets
  // a 2 first, and why the report expects it to be empty.
  await pick(page, 'Is Patient Pregnant?', 'Refused');
  expect(await page.getByLabel('Gravida').inputValue()).toBe('');
  expect(await page.getByLabel('Gravida').isDisabled()).toBe(true);
  // Six matches the four examValues and the two examValuesPNNVs of the report.
  await press(page, 'Summary (6)');
  await see(page.getByText('Cold and sweating'));
  await picture(page, `additional-summary-${size}`);
  // Each run of line breaks becomes one comma, so a section reads as one line. The left knee comes
  // first although the right one was pressed first, and groups without findings are listed, too.
  expect((await page.locator('.exam-groups > section').allInnerTexts()).map(text => text.replaceAll(/\n+/g, ', '))).toEqual([
    '1 - Body Parts, Left Knee, Swelling, Deformity, Right Knee, Swelling, Deformity, Left Thumb, Laceration',
    '2 - General Extremities',
    '3 - External/Skin, Pale, Cold and sweating',
    ...['4 - Neuro', '5 - Mental', '6 - Heart'],
    '7 - Other Exams, Burns - ‘Rule of Nines’, Burns - ‘TBSA’, Drains / Tubes, Obstetrics',
  ]);
  expect(await page.getByRole('img', {name: 'Documented'}).count()).toBe(2);
  await openSection(page, 'AdditionalAssessments');
  await press(page, 'Create Assessment');
  // With this switch the second assessment starts from the findings of the first: its summary
  // counts six again.
  await page.getByRole('switch', {name: 'Yes'}).tap();
  await press(page, 'Continue');
  await see(page.getByRole('heading', {name: 'Assessment 2'}));
  await press(page, 'Summary (6)');
  await press(page, 'Edit');
  // Removing a finding from the copy must leave the first assessment alone, whose Laceration is
  // still expected in the report.
  await press(page, 'Remove Laceration');
  await press(page, 'Done');
  // Now the whole second assessment goes, so that bodySurveys ends with the single survey of seq
  // 1.
  await press(page, 'Delete');
  await press(page, 'Ok');
  await see(page.getByText('Assessment 1'));
  await page.getByText('Assessment 2').waitFor({state: 'detached'});
}

/** A finding at one place out of several that were examined together. */
const shared = (locationId: number, name: string, id: number, examId: number, segmentId: number, __locationName: string) => ({
  id,
  name,
  locationId,
  examId,
  segmentId,
  __locationName,
});
/**
 * Marks the findings that were documented as not present, here Deformity on both knees.
 */
const pn = '8801005';
/**
 * Expected twice in the survey, in examValues and again in __examValues, as it belongs to the exam
 * documented last there.
 */
const pale = {id: 112, name: 'Pale', locationId: 1, examId: 12, __examName: 'External/Skin', segmentId: 1, __locationName: 'External/Skin'};
const burn = {unitLabel: '%', type: 'A'};

/** What the server must receive of it. */
export const examinedReport = {
  bodySurveys: [
    {
      seq: 1,
      assessDt: '06/14/2026 14:21',
      examValues: [
        shared(61, 'Swelling', 6115, 48, 1, 'Left Knee'),
        shared(62, 'Swelling', 6215, 48, 1, 'Right Knee'),
        {...shared(69, 'Laceration', 6912, 45, 1, 'Left Thumb'), __examName: 'Body Parts'},
        pale,
      ],
      examValuesPNNVs: [
        {...shared(61, 'Deformity', 6109, 42, 2, 'Left Knee'), pn},
        {...shared(62, 'Deformity', 6209, 42, 2, 'Right Knee'), pn},
      ],
      findings: [{locationId: 1, __locationName: 'External/Skin', comments: 'Cold and sweating'}],
      __examValues: [pale],
      __examValuesPNNVs: [],
      __deleteExam: null,
      __zoomedBodyPart: null,
      __selectedBodyPart: null,
      __selectedBodyParts: [],
      __comments: 'Cold and sweating',
      __documentFindings: false,
      __deleteBodyLocationFinding: null,
      __chestLungMode: {id: 1, name: 'Front'},
      __deleteSummaryExams: [],
      __deleteSummaryFindings: [],
      __sequenceOperationType: 'BodyAssessment/OPERATION_TYPE_INCREMENT',
      __examinationInProgress: false,
      __enabledZoom: false,
      __setDefaults: false,
      __setZoomVisible: false,
      __bod: true,
    },
  ],
  burns: {
    isTBSA: 0,
    burnsExamData: [
      {...burn, burnPercentage: '9', burnType: 2, label: '2nd Degree', locationId: 5, locationName: 'Chest/Lung'},
      {...burn, burnPercentage: '4.5', burnType: 1, label: '1st Degree', locationId: 37, locationName: 'Left Arm'},
    ],
    bodyView: {id: 1, name: 'Front'},
    headAnterior: 0,
    headPosterior: 0,
    armsAnterior: 4.5,
    armsPosterior: 0,
    trunkAnterior: 9,
    trunkPosterior: 0,
    legsAnterior: 0,
    legsPosterior: 0,
    firstDegree: 4.5,
    secondDegree: 9,
    thirdDegree: 0,
    tbsaScore: 9,
    burnsColorData: {
      AdultFHead: 0,
      AdultFLegR: 0,
      AdultFLegL: 0,
      AdultFChestLung: 2,
      AdultFGenitalia: 0,
      AdultFArmR: 0,
      AdultFArmL: 1,
      AdultFPelvis: 0,
      AdultBLegL: 0,
      AdultBLegR: 0,
      AdultBHead: 0,
      AdultBBack: 0,
      AdultBArmL: 0,
      AdultBArmR: 0,
      AdultBPelvis: 0,
    },
    __currentSelectedObj: null,
    __range: 0,
    additionalBurnInformation: {burnType: null, singedNasalHair: 0, carbonInMouth: 0, poorVentilation: 0, coLevel: ''},
  },
  obstetrics: {
    isPatientPregnant: null,
    isPatientPregnantPNNV: {id: 8801019, name: 'Refused', pn: '8801019', nv: ''},
    gravida: '',
    para: '',
    gestationAgeWeeks: null,
    gestationAgeDays: null,
    expectedDateOfConfinement: '',
    lastMenstrualPeriod: '',
    initialFetalHeartRate: '',
    contractionsFreq: '',
    contractionsDur: '',
    membranes: [],
    ruptureTime: '',
    dilation: '',
    effacement: null,
    maternalMedicationsAdministered: [],
    presentingPart: '',
    bloodyShow: null,
    prenatalCare: null,
    comments: '',
  },
};
