/*
 * Gives other tests the steps of signing and, in `signedReport`, what the server has to receive
 * after them. `sign` runs the whole course in an open chart: the patient signs, then an officer
 * and a witness sign a form of the service, and last the officer draws again. The small steps
 * `agree`, `draw` and `save` build on each other, as the terms come before the drawing and the
 * drawing before saving. The values typed in `sign` come back in `signedReport`, so a change to
 * one needs the same change in the other.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {picture, type Size, see} from './browser';
import {pick, press, type} from './typing';

export const canvas = (page: Page) => page.getByRole('img', {name: 'Paper to sign on'});
/** A line over the paper, as a finger draws it. */
export async function draw(page: Page, height = 30) {
  await see(canvas(page));
  const {x, y} = (await canvas(page).boundingBox()) ?? expect.fail('no paper');
  await page.mouse.move(x + 40, y + 120);
  await page.mouse.down();
  // Forty steps of 6 pixels lead from x + 40 to x + 280, in about two waves around y + 120 that
  // stay within `height`. With 30, the first step goes to x + 46 and some 10 pixels below the
  // middle. The paper must be at least that wide, and 120 plus `height` tall. Another `height`
  // gives another picture, which tells one signature from the next.
  for (let step = 1; step <= 40; step++) await page.mouse.move(x + 40 + 6 * step, y + 120 + height * Math.sin(step / 3));
  await page.mouse.up();
}
export async function agree(page: Page) {
  await page.getByRole('link', {name: 'Signatory must agree with terms and conditions prior to signing'}).tap();
  await press(page, 'I Agree');
}
export async function save(page: Page) {
  await press(page, 'Save');
  // Without this wait the next step could leave the page before the signature is attached.
  await see(page.getByText('Signature successfully attached'));
}

/** The patient's signature, not saved yet. */
export async function patientDraws(page: Page) {
  await page.getByTestId('Attach').tap();
  await press(page, 'Add Signature');
  await pick(page, 'Signature Type', 'Patient');
  await agree(page);
  await draw(page);
}

/** A patient signs, and an officer and a witness sign a form of the service; the officer does so anew. */
export async function sign(page: Page, size: Size) {
  await patientDraws(page);
  await save(page);

  await press(page, 'Custom');
  const choose = async (name: string) => {
    await page.getByTestId('CustomSignatureSection').tap();
    await page.getByRole('dialog').getByText(name, {exact: true}).first().tap();
    // A dialog that is still closing could catch the next tap, which is meant for the page below
    // it.
    await page.getByRole('dialog').waitFor({state: 'detached'});
  };
  await choose('Officer Name');
  await agree(page);
  await draw(page);
  await page.getByTestId('reasonForSigning').fill('Patient refuses');
  // Saved too early on purpose: the reason is filled in, while name, relationship and phone number
  // are still missing.
  await press(page, 'Save');
  await see(page.getByText('Officer Name Relationship to Patient Required'));
  await picture(page, `signature-missing-${size}`);
  // A dot doesn't match a line break, so the pattern asks for exactly three lines: one for each
  // missing field, and none for the reason.
  expect(await page.getByRole('alertdialog').locator('p').innerText()).toMatch(/^Officer Name Printed.*\n.*\n.*Phone Number Required$/);
  await press(page, 'Ok');
  await page.getByTestId('printedName').fill('Sgt. Oakhollow');
  await page.getByTestId('relationshipToPatient').fill('Officer');
  // Above the screen's keyboard: the next press finds its field there.
  await page.getByTestId('relationshipToPatient').evaluate(field => field.closest('.content')?.scrollBy(0, 100));
  // The digits go in bare, and the report has them as 212-555-0164.
  await type(page, 'Phone number', '2125550164');
  await picture(page, `custom-signature-${size}`);
  await save(page);

  await choose('Witness');
  // No `agree` here: the terms belong to the form, and the officer has already agreed to them.
  await draw(page);
  for (const [field, value] of Object.entries({reasonForSigning: 'Saw it', printedName: 'Jo Alder', relationshipToPatient: 'None'}))
    await page.getByTestId(field).fill(value);
  await type(page, 'Phone number', '2125550199');
  await save(page);

  // Opens the officer's saved signature again. The new drawing must replace the old one, so the
  // report still has one entry for the officer and one for the witness.
  await press(page, 'Refusal of Care - Officer Name 1');
  await see(canvas(page));
  expect(await page.getByTestId('printedName').inputValue()).toBe('Sgt. Oakhollow');
  await press(page, 'Clear signature');
  await draw(page, 5);
  await save(page);
  await press(page, 'Back');
  await see(page.getByText('CustomSignatures_RefusalOfCare_Officer Name_1'));
}

/**
 * Builds the fields that must be there but empty: nothing('dt', 'seq') gives {dt: null, seq:
 * null}, and `blank` does the same with empty strings. The report tells the two apart, so a field
 * can't be moved from one to the other.
 */
const nothing = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, null]));
const blank = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, '']));
const PATIENT = 'StandardSignatures_Section1_Patient';
/**
 * The picture as a data URL; `png` below is for the places where the bare base64 is sent without
 * that prefix.
 */
const drawing = expect.stringMatching(/^data:image\/png;base64,iVBOR/);
/** What signers of the other sections would have given. */
const inputs = {
  ...blank('witnessPrintedName', 'sectionTwoReasonIncapableOfSigning', 'representativePrintedName', 'sectionThreeReasonIncapableOfSigning'),
  ...blank('receivingFacilityPrintedName', 'receivingFacilityRepTitle'),
  ...nothing('sectionTwoSelectedOptionIncapableOfSigning', 'sectionThreeSelectedOptionIncapableOfSigning', 'crew'),
};
const png = expect.stringMatching(/^iVBOR/);
/**
 * Date and time with seconds, as the forms have them; the patient's signature has its time without
 * seconds.
 */
const SECONDS = expect.stringMatching(/^\d\d\/\d\d\/\d\d \d\d:\d\d:\d\d$/);

/** What the server must receive of it. */
const form = {formId: 1, seq: 1, dt: SECONDS, lockForm: null, signature: png, __parentName: 'Refusal of Care', __textInfoRequired: 1};
/**
 * What differs from run to run, such as pictures, times and lengths, is given as a matcher, so
 * this has to be compared through `expect`. The texts name the patient, the service and the unit,
 * so the chart must have been filled in with just these before `sign`. `inputs` is expected twice,
 * once among the signatures and once as the old chip data. Both forms' signers share formId 1 and
 * seq 1 and differ in signatureId and name.
 */
export const signedReport = {
  _attachments: {
    [PATIENT]: {fileExtension: 'image/png', data: png, length: expect.any(Number)},
  },
  signatures: {
    acknowledgePrivacyNotice: true,
    acknowledgedSection: 1,
    showAttachments: true,
    saveSignatureOnSaveClick: false,
    isSectionLockedFlag: false,
    clearSignatureSectionOnClick: false,
    patientSignature: drawing,
    patientSignatureDt: expect.stringMatching(/^\d\d\/\d\d\/\d\d \d\d:\d\d$/),
    attachments: [{key: PATIENT, imageSrc: drawing}],
    chips: [
      {
        id: 1,
        name: 'SECTION I',
        signatureBase64: drawing,
        signatureBlob: PATIENT,
        option: {id: 1, name: 'Patient', section: 1, signatureType: 'Patient'},
      },
    ],
    ...nothing('witnessSignature', 'ambulanceCrewSignature', 'representativeSignature', 'receivingFacilitySignature', 'crewSignature'),
    ...nothing('signatureSection', 'selectedSignatureType', 'currentSelectedChip'),
    ...blank('tempSignature', 'attachmentId', 'attachmentType', 'fileName', 'patientPrintedName', 'ambulancePrintedName'),
    ...blank('ambulanceSignatureDt', 'witnessSignatureDt', 'representativeSignatureDt', 'crewSignatureDt', 'receivingFacilitySignatureDt'),
    ...inputs,
    signatureOldChipData: inputs,
    currentSignature: {},
    acknowledgmentText: expect.stringContaining('Demo County EMS'),
    updatedTerms: expect.stringContaining('Mary Ann Whitcombe (date of birth 03/14/1954), of 48 Juniper Hollow Road'),
    sectionIHeaderText: expect.stringContaining('The patient, Mary Ann Whitcombe, signs here'),
    sectionIIHeaderText: expect.stringContaining('only when Mary Ann Whitcombe is incapable of signing'),
    sectionIIIHeaderText: expect.stringContaining('The crew of Medic 11'),
  },
  prFormsCustom: [
    {formId: 1, seq: 1, dt: SECONDS},
    {formId: 1, seq: 1, dt: SECONDS},
  ],
  prFormsSignature: [
    {
      ...form,
      signatureId: -1,
      __name: 'Officer Name',
      signingReason: 'Patient refuses',
      signatoryName: 'Sgt. Oakhollow',
      signatoryRelation: 'Officer',
      signatoryPhone: '212-555-0164',
    },
    {
      ...form,
      signatureId: 3,
      __name: 'Witness',
      signingReason: 'Saw it',
      signatoryName: 'Jo Alder',
      signatoryRelation: 'None',
      signatoryPhone: '212-555-0199',
    },
  ],
  __customSignatureClientData: {
    counter: 1,
    acknowledgePrivacyNotice: true,
    acknowledgedPrivacyNotices: [1],
    signatureType: 'customSignature',
    tempSignature: '',
    term: expect.stringContaining('I, Mary Ann Whitcombe, refuse the care or transport offered by Demo County EMS'),
    currentSelectedOption: null,
    deleteChipId: nothing('formId', 'signatureId'),
    prFormsSignatureObj: {
      ...nothing('formId', 'signatureId', 'dt', 'seq', 'lockForm'),
      ...blank('signature', 'signingReason', 'signatoryName', 'signatoryRelation', 'signatoryPhone', '__name', '__parentName'),
      __textInfoRequired: 0,
    },
  },
};
