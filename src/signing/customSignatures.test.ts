/*
 * Tests the signatures on a service's own forms, both in the state and in the stored report.
 * signing() opens a chart, puts two forms into the options and returns helpers around them. Its
 * sign helper keeps the order of the page: choose the value, fill in the fields, draw, save. The
 * cases cover numbering, signing anew, demanded fields, deletion, and consent that outlives the
 * closing of the chart.
 */
import {expect, test, vi} from 'vitest';
import {charting, saved, stored} from '../../test/crew';
import type {PcrDocument} from '../platform/pcrStore';
import {options} from '../reference/options';
import {type CustomSignatureValue, customForms} from '../reference/signatureForms';
import {closeChart, openChart} from '../report/engine/pcrDocument';
import * as page from './customSignatures';
import {customFormSignature} from './customSignatures';

const TYPES = [
  {id: 0, name: 'Patient'},
  {id: 5, name: 'Witness'},
];
/**
 * Each numbered mark in a text becomes a value to sign: 0 and 5 take their names from TYPES, while
 * -2 brings its own, 'Officer Name'. Form 12 demands its fields and form 13 does not.
 */
const FORMS = customForms(
  [
    {id: 12, name: 'Refusal', defineLevel: 1, textInfoRequired: 1, text: 'I, |$pt.fname$|, refuse. |$0$| |$5$| |$-2:Officer Name$|'},
    {id: 13, name: 'Waste', defineLevel: 1, textInfoRequired: 0, text: 'Wasted. |$5$|'},
  ],
  TYPES,
);
const typed = customFormSignature.do;
type Report = PcrDocument & typeof customFormSignature.initial;

/** A crew on the page with the service's forms. */
async function signing() {
  const {dispatch: put, getState: state, pcrId} = await charting();
  const app = {put, state};
  put(options.do.SET_CUSTOM_SIGNATURE_TRANSFORMED_OPTIONS(FORMS));
  const valueOn = (form: number, name: string) =>
    FORMS.find(({id}) => id === form)?.values.find(value => value.name === name) as CustomSignatureValue;
  // The canvas gives a data address, but the report keeps only what follows the comma: 'first' is
  // stored for 'data:image/png;base64,first'.
  const draw = (strokes: string) => put(typed.SAVE_TEMP_SIGNATURE(`data:image/png;base64,${strokes}`));
  // Fills in all four fields, so that form 12 accepts the signature too. Choosing comes first
  // because it loads the entry of that value, which would replace what had been typed before.
  const sign = (form: number, name: string, strokes: string) => {
    page.chooseValue(app, valueOn(form, name));
    put(typed.SET_CUSTOM_SIGNATURE_SIGNING_REASON('Refused'));
    put(typed.SET_CUSTOM_SIGNATURE_SIGNATORY_NAME(name));
    put(typed.SET_CUSTOM_SIGNATURE_SIGNATORY_RELATION('Self'));
    put(typed.SET_CUSTOM_SIGNATURE_SIGNATORY_PHONE('212-555-0164'));
    draw(strokes);
    expect(page.saveCustomSignature(app)).toBe(true);
  };
  // Waits for pending writes before reading, so the result is what was stored and not just what is
  // in the state.
  const report = async () => {
    await saved();
    return (await stored(pcrId)) as Report;
  };
  const now = () => state().customFormSignature;
  // Reduces each signature to form, signer type, number and drawing, in stored order, so one
  // comparison checks both place and content.
  const listed = ({prFormsSignature}: Pick<Report, 'prFormsSignature'>) =>
    prFormsSignature.map(({formId, signatureId, seq, signature}) => [formId, signatureId, seq, signature]);
  return {app, put, state, pcrId, now, valueOn, draw, sign, report, listed};
}

test('the forms of the service number their signatures; one signed anew keeps its place', async () => {
  // Only Date is faked; real timers go on, so waiting for the store still works. The expected
  // 14:05:09 for 18:05:09 UTC rests on a time zone four hours behind.
  vi.useFakeTimers({now: new Date('2026-06-14T18:05:09Z'), toFake: ['Date']});
  const {app, now, valueOn, sign, draw, report, listed} = await signing();
  sign(12, 'Patient', 'first');
  sign(12, 'Officer Name', 'officer');
  sign(13, 'Witness', 'waste');
  // The number belongs to the form, not to the signature: both signers of form 12 share 1, form 13
  // gets 2, and the counter stands at 2. After saving, the draft is empty again.
  expect(await report()).toMatchObject({
    prFormsCustom: [
      {formId: 12, seq: 1, dt: '06/14/26 14:05:09'},
      {formId: 12, seq: 1},
      {formId: 13, seq: 2},
    ],
    __customSignatureClientData: {counter: 2, prFormsSignatureObj: {formId: null, signature: ''}},
  });
  vi.setSystemTime(new Date('2026-06-14T18:06:00Z'));
  // Choosing a value that is signed already loads its entry, here with the drawing 'first' and the
  // name of its form.
  page.chooseValue(app, valueOn(12, 'Patient'));
  expect(now().customSignatureClientData).toMatchObject({
    tempSignature: 'data:image/png;base64,first',
    prFormsSignatureObj: {signatoryName: 'Patient', __parentName: 'Refusal'},
  });
  draw('again');
  page.saveCustomSignature(app);
  const written = await report();
  vi.useRealTimers();
  // 'again' takes the place of 'first' at the head of the list and keeps number 1; below, only its
  // date has moved on to 14:06:00.
  expect(listed(written)).toEqual([
    [12, 0, 1, 'again'],
    [12, -2, 1, 'officer'],
    [13, 5, 2, 'waste'],
  ]);
  expect(written.prFormsCustom.map(({dt}) => dt)).toEqual(['06/14/26 14:06:00', '06/14/26 14:05:09', '06/14/26 14:05:09']);
});

test('a loaded signature whose drawing was cleared is never taken for that of the next value', async () => {
  const {app, put, now, sign, valueOn, draw, listed} = await signing();
  sign(13, 'Witness', 'witness');
  const [signed] = now().prFormsSignature;
  // Loading ties the draft to the saved entry. Everything is then emptied by hand, which must not
  // leave that tie for the next value.
  if (signed) page.loadCustomSignature(app, signed);
  for (const clear of [typed.SET_CUSTOM_SIGNATURE_SIGNING_REASON, typed.SET_CUSTOM_SIGNATURE_SIGNATORY_NAME]) put(clear(''));
  for (const clear of [typed.SET_CUSTOM_SIGNATURE_SIGNATORY_RELATION, typed.SET_CUSTOM_SIGNATURE_SIGNATORY_PHONE]) put(clear(''));
  put(typed.SAVE_TEMP_SIGNATURE(''));
  // Form 13 has a value for the witness only, so one for the patient is made from it with signer
  // type 0.
  page.chooseValue(app, {...valueOn(13, 'Witness'), id: 0, name: 'Patient'});
  draw('patient');
  page.saveCustomSignature(app);
  // Two entries with the same form number. Had the draft still belonged to the loaded one,
  // 'patient' would have replaced 'witness'.
  expect(listed(now())).toEqual([
    [13, 5, 1, 'witness'],
    [13, 0, 1, 'patient'],
  ]);
});

test('a form that demands its fields names those missing and stores nothing', async () => {
  const {app, put, state, now, valueOn, draw} = await signing();
  // Of the demanded fields only the reason is given, so the other three are named, one to a line
  // and each led by the name of the value.
  page.chooseValue(app, valueOn(12, 'Officer Name'));
  put(typed.SET_CUSTOM_SIGNATURE_SIGNING_REASON('Refused'));
  draw('officer');
  expect(page.saveCustomSignature(app)).toBe(false);
  const lines = ['Printed Name of Signatory', 'Relationship to Patient', 'Phone Number'].map(field => `Officer Name ${field} Required`);
  expect(state().alert.message).toBe(lines.join('\n'));
  // The refusal keeps the draft, so the crew need only add what is missing.
  expect(now()).toMatchObject({prFormsSignature: [], customSignatureClientData: {prFormsSignatureObj: {signingReason: 'Refused'}}});
});

test('each deletion takes its own entry, also that of signer type 0; Clear All starts over', async () => {
  const {app, now, sign, report, listed} = await signing();
  sign(12, 'Witness', 'witness');
  sign(12, 'Patient', 'patient');
  sign(13, 'Witness', 'waste');
  // The second entry is the patient's. Its signer type 0 is falsy, so a lookup that tests for
  // truth instead of equality would miss it.
  const [, patient] = now().prFormsSignature;
  if (patient) page.deleteCustomSignature(app, patient);
  const written = await report();
  expect(listed(written)).toEqual([
    [12, 5, 1, 'witness'],
    [13, 5, 2, 'waste'],
  ]);
  // The list of forms loses the matching entry as well, one of the two for form 12. The number 2
  // of form 13 is not moved up.
  expect(written.prFormsCustom.map(({formId}) => formId)).toEqual([12, 13]);
  page.clearCustomSignatures(app);
  // Clearing sets the counter back to 0 and forgets the consents, but stays with the custom kind
  // of signature.
  expect(await report()).toMatchObject({
    prFormsSignature: [],
    prFormsCustom: [],
    __customSignatureClientData: {counter: 0, acknowledgedPrivacyNotices: [], signatureType: 'customSignature'},
  });
});

test('who agrees to a form has agreed for all its values, also after the chart was closed', async () => {
  const {app, pcrId, now, valueOn, sign} = await signing();
  const agreed = () => now().customSignatureClientData.acknowledgePrivacyNotice;
  page.chooseValue(app, valueOn(12, 'Patient'));
  // The mark of the chosen value stays in the text, while those of the other two values vanish and
  // leave their spaces. The patient's first name is empty here, hence the two commas.
  expect([agreed(), now().customSignatureClientData.term]).toEqual([false, 'I, , refuse. |$0$|  ']);
  page.agreeToForm(app);
  sign(12, 'Witness', 'witness');
  closeChart(app);
  await saved();
  // The state is back at its start, so the consent found after reopening can only come from the
  // stored report.
  expect(now()).toEqual(customFormSignature.initial);
  openChart(app, {pcrId} as PcrDocument);
  await saved();
  // Consent was given at the Patient value of form 12 and holds for Officer Name too, but not for
  // form 13.
  page.chooseValue(app, valueOn(12, 'Officer Name'));
  expect(agreed()).toBe(true);
  page.chooseValue(app, valueOn(13, 'Witness'));
  expect(agreed()).toBe(false);
});
