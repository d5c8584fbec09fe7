/*
 * Plays a crew on the signature page against the store and checks two things: the state that the
 * page shows and the report as it was stored. `signing` gives each test a fresh chart with its
 * section options, and the actions of the page as short functions. A signature passes through
 * choosing a signer, drawing and saving, in that order, since choosing replaces what is drawn.
 * Inputs go back to their last saved values when a signature is given up, so several tests save,
 * type and drop in turn.
 */
import {expect, test, vi} from 'vitest';
import {charting, saved, stored} from '../../test/crew';
import type {PcrDocument} from '../platform/pcrStore';
import {options} from '../reference/options';
import {type SignerOption, withSections} from '../reference/signatureForms';
import {closeChart, openChart} from '../report/engine/pcrDocument';
import {times} from '../report/times';
import {customFormSignature} from './customSignatures';
import * as page from './signatures';
import {signatures} from './signatures';
import {dropUnsavedSignature, hasUnsavedSignature} from './useSigning';

/**
 * The position in this list becomes the option's id, which is what chips are matched by; Patient
 * has id 0, so an id must not be tested for truth.
 */
const rows = [
  '1 - Patient',
  '1 - Witness',
  '1 - Ambulance Crew',
  '2 - Representative (Authorized)',
  '3 - Crew Member',
  '3 - Receiving Nurse',
];
const SIGNERS = withSections(rows.map((name, id) => ({id, name: `Section ${name}`})));
type Kind = 'Patient' | 'Witness' | 'Ambulance' | 'Representative' | 'Crew' | 'Receiving';
const signer = (kind: Kind) => SIGNERS.find(({signatureType}) => signatureType === kind) as SignerOption;
/**
 * The ids have to equal the section numbers of the signers: `selectSigner` looks the section up by
 * id, and without one `saveSignature` returns without doing anything.
 */
const SECTIONS = ['I', 'II', 'III'].map((number, n) => ({id: n + 1, name: `SECTION ${number}`}));
/**
 * Encodes plain text in place of a picture, so that the stored `length` can be read off: 'witness'
 * gives 7.
 */
const drawing = (strokes: string) => `data:image/png;base64,${btoa(strokes)}`;
/**
 * Spells the key out instead of importing it, so a change to the names under which pictures are
 * stored fails here.
 */
const keyOf = (section: number, kind: Kind) => `StandardSignatures_Section${section}_${kind}`;
const typed = signatures.do;

/** A crew on the signature page. */
async function signing() {
  const {dispatch: put, getState: state, pcrId} = await charting();
  const app = {put, state};
  put(options.do.SET_SECTION_OPTIONS(SECTIONS));
  const choose = (kind: Kind) => page.chooseSigner(app, signer(kind));
  const draw = (strokes: string) => put(typed.SAVE_TEMP_SIGNATURE(drawing(strokes)));
  // The signer comes first: choosing overwrites `tempSignature`, and the checkbox notes the
  // section that is selected at that moment. Saving leaves nobody selected, so the next call meets
  // no question about unsaved work.
  const sign = (kind: Kind, strokes: string) => {
    choose(kind);
    put(typed.SET_SELECTED_CHECKBOX(true));
    draw(strokes);
    page.saveSignature(app);
  };
  // Waits for pending writes before reading, so what it returns is the stored report and not the
  // state.
  const report = async () => {
    await saved();
    return (await stored(pcrId)) as PcrDocument & {signatures: typeof signatures.initial; _attachments?: object};
  };
  // Each half waits for its writes, so that the report is opened from what closing has stored.
  const reopen = async () => {
    closeChart(app);
    await saved();
    openChart(app, {pcrId} as PcrDocument);
    await saved();
  };
  return {app, put, state, now: () => state().signatures, choose, draw, sign, report, reopen};
}

test('who signs in quick succession gets their own picture, whoever is chosen before it is stored', async () => {
  // Only `Date` is faked; the timers stay real, since waiting for the store may need them.
  vi.useFakeTimers({now: new Date('2026-06-14T18:05:00Z'), toFake: ['Date']});
  const {app, now, choose, draw, sign, report, reopen} = await signing();
  sign('Patient', 'patient');
  sign('Witness', 'witness');
  // A second signature of the same signer takes the place of the first, so Patient still comes
  // before Witness in `chips`.
  sign('Patient', 'patient again');
  choose('Ambulance');
  draw('not saved');
  const {signatures: written, _attachments} = await report();
  vi.useRealTimers();
  // Three saves leave two pictures, because the key is the signer's. The length is that of the
  // decoded data: 'patient again' has 13 characters.
  expect(_attachments).toEqual({
    [keyOf(1, 'Patient')]: {fileExtension: 'image/png', data: btoa('patient again'), length: 13},
    [keyOf(1, 'Witness')]: {fileExtension: 'image/png', data: btoa('witness'), length: 7},
  });
  // 18:05 UTC is 14:05 in the time zone of the service. The ambulance crew was chosen and drew,
  // but didn't save, so it has no time.
  expect(written).toMatchObject({currentSignature: {}, patientSignatureDt: '06/14/26 14:05', ambulanceSignatureDt: ''});
  expect(written.chips).toEqual([
    {signatureBase64: drawing('patient again'), signatureBlob: keyOf(1, 'Patient'), ...SECTIONS[0], option: signer('Patient')},
    {signatureBase64: drawing('witness'), signatureBlob: keyOf(1, 'Witness'), ...SECTIONS[0], option: signer('Witness')},
  ]);
  page.dropSignature(app);
  await reopen();
  // The witness's picture is rebuilt from the report's attachments on loading; a signer without a
  // picture there gets null.
  expect(now()).toMatchObject({chips: written.chips, witnessSignature: drawing('witness'), tempSignature: '', crewSignature: null});
  expect(now().attachments.map(({key}) => key)).toEqual([keyOf(1, 'Patient'), keyOf(1, 'Witness')]);
});

test('a deleted signer stays away, with name and reason, whichever page is left next', async () => {
  const {app, put, now, choose, sign, report} = await signing();
  choose('Representative');
  put(typed.SET_REPRESENTATIVE_PRINTED_NAME('Ann Alder'));
  put(typed.SET_SECTION_TWO_REASON_INCAPABLE_OF_SIGNING('Unconscious'));
  put(typed.SAVE_TEMP_SIGNATURE(drawing('ann')));
  page.saveSignature(app);
  // Signing again without typing keeps the printed name, as saving the first signature made it the
  // value to go back to.
  sign('Representative', 'ann again');
  expect(now()).toMatchObject({representativePrintedName: 'Ann Alder', chips: [{signatureBase64: drawing('ann again')}]});
  page.deleteSignature(app, keyOf(2, 'Representative'));
  // Choosing and leaving puts back the inputs as last saved. If the deletion hadn't renewed that
  // copy, 'Ann Alder' would return here.
  choose('Representative');
  page.dropSignature(app);
  const {signatures: written, ...others} = await report();
  expect(written).toMatchObject({
    representativePrintedName: '',
    sectionTwoReasonIncapableOfSigning: '',
    representativeSignature: null,
    representativeSignatureDt: '',
    chips: [],
    attachments: [],
    acknowledgePrivacyNotice: false,
  });
  // The deletion left its key in `attachmentId`, which tells `withPictures` to take the whole
  // place away and not to leave an empty one.
  expect(others).not.toHaveProperty('_attachments');
});

test('a deletion saves nothing of another signature that was begun; the reason that two share goes with either', async () => {
  const {app, put, now, choose, sign} = await signing();
  choose('Crew');
  put(typed.SET_SECTION_THREE_REASON_INCAPABLE_OF_SIGNING('Sedated'));
  put(typed.SAVE_TEMP_SIGNATURE(drawing('crew')));
  page.saveSignature(app);
  choose('Receiving');
  put(typed.SET_SECTION_THREE_REASON_INCAPABLE_OF_SIGNING('Intubated'));
  put(typed.SET_RECEIVING_FACILITY_PRINTED_NAME('Dolores'));
  // The name goes back to empty, but the reason stays as typed: Crew has signed and shares that
  // input, so dropping Receiving leaves it alone.
  page.dropSignature(app);
  expect(now()).toMatchObject({receivingFacilityPrintedName: '', sectionThreeReasonIncapableOfSigning: 'Intubated'});
  sign('Receiving', 'nurse');
  choose('Crew');
  put(typed.SET_CREW({id: 5, name: 'Medic 5'}));
  // Crew is selected with an unsaved member, which goes back to null. The reason belongs to the
  // deleted signer's inputs and is emptied, although Crew's signature remains.
  page.deleteSignature(app, keyOf(3, 'Receiving'));
  expect(now()).toMatchObject({crew: null, sectionThreeReasonIncapableOfSigning: '', chips: [{option: signer('Crew')}]});
  expect(now().signatureOldChipData).toMatchObject({crew: null, sectionThreeReasonIncapableOfSigning: ''});
});

test('Clear All leaves an empty place where pictures were', async () => {
  const {app, put, sign, report} = await signing();
  sign('Patient', 'patient');
  // The picture has to be in the report before the clearing: with no attachments and no earlier
  // place for them, `withPictures` adds none.
  await report();
  page.clearSignatures(app);
  const {signatures: written, _attachments} = await report();
  // The clearing resets `attachmentId` too, so the place stays as an empty object. The
  // acknowledgment text is the one thing compared with itself, since it outlives the reset.
  expect([_attachments, written]).toEqual([{}, {...signatures.initial, acknowledgmentText: written.acknowledgmentText}]);
  put(typed.SAVE_SIGNATURES_PCR());
  expect((await report())._attachments).toEqual({});
});

// Patient and Witness are both of section 1, Representative of section 2. Leaving the page
// deselects the section but not `acknowledgedSection`, which is what the next choice is compared
// with.
test('terms are agreed to for one section, also after the page was left', async () => {
  const {app, put, now, choose} = await signing();
  choose('Patient');
  put(typed.SET_SELECTED_CHECKBOX(true));
  page.dropSignature(app);
  choose('Witness');
  expect(now().acknowledgePrivacyNotice).toBe(true);
  page.dropSignature(app);
  choose('Representative');
  expect(now().acknowledgePrivacyNotice).toBe(false);
});

// A name counts only for the signer whose input it is, so the witness's name means nothing while
// Patient is selected. A chosen reason alone doesn't count either.
test.each<[Kind, (put: Awaited<ReturnType<typeof signing>>['put']) => void, boolean]>([
  ['Patient', put => put(typed.SET_WITNESS_PRINTED_NAME('Jo')), false],
  ['Witness', put => put(typed.SET_WITNESS_PRINTED_NAME('Jo')), true],
  ['Representative', put => put(typed.SET_SECTION_TWO_SELECTED_OPTION_INCAPABLE_OF_SIGNING({id: 14, name: 'Other'})), false],
  ['Crew', put => put(typed.SET_CREW({id: 5, name: 'Medic 5'})), true],
])('%s: what counts as unsaved is asked about before another signer is chosen', async (kind, type, isUnsaved) => {
  const {put, state, now, choose} = await signing();
  // With this time set, choosing Crew raises no warning, and the alert read below can only be the
  // question.
  put(times.do.SET_ARRIVE_RECEIVING_TIME('14:30:00'));
  choose(kind);
  type(put);
  expect(page.hasUnsavedStandardSignature(now())).toBe(isUnsaved);
  choose('Ambulance');
  expect(now().selectedSignatureType).toEqual(signer(isUnsaved ? kind : 'Ambulance'));
  if (!isUnsaved) return;
  // The second button goes on: only its handler turns to the other signer, and what was typed is
  // given up then.
  state().alert.buttons[1]?.handler?.();
  expect(now()).toMatchObject({selectedSignatureType: signer('Ambulance'), witnessPrintedName: '', crew: null});
});

test('the third section warns once of a missing time of receiving', async () => {
  const {put, state, choose} = await signing();
  const message = expect.stringMatching(/^Time at Receiving must be set/);
  choose('Crew');
  expect(state().alert).toMatchObject({showAlert: true, message});
  // Takes the first warning away, so that a second one would show. None comes, because the signer
  // before was of section 3 as well.
  put({type: 'alert/RESET_SHOW_ALERT'});
  choose('Receiving');
  expect(state().alert.showAlert).toBe(false);
});

test('what an ended application left unsaved is given up whichever kind of signature is shown', async () => {
  const {app, put, state, now, choose, report, reopen} = await signing();
  choose('Witness');
  put(typed.SET_WITNESS_PRINTED_NAME('Jo Alder'));
  // Stores the name without making it the value to go back to, as if the application had ended
  // before the signature was saved.
  put(typed.SAVE_SIGNATURES_PCR());
  await report();
  await reopen();
  put(customFormSignature.do.SET_SIGNATURE_TYPE('customSignature'));
  expect(hasUnsavedSignature(state())).toBe(true);
  dropUnsavedSignature(app);
  expect(hasUnsavedSignature(state())).toBe(false);
  // Both are checked, as giving up has to reach the stored report too, or the name would return at
  // the next opening.
  expect([now().witnessPrintedName, (await report()).signatures.witnessPrintedName]).toEqual(['', '']);
});
