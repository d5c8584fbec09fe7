/*
 * Drives the reducers of the options slice through a signed-in store, without documents or
 * loaders. The cases cover what a plain replacing setter would get wrong: pages that add up,
 * groups changed in part, and resets that return to the initial values.
 */
import {expect, test} from 'vitest';
import {signedIn} from '../../test/crew';
import {options} from './options';

const rows = (from: number, to: number) => Array.from({length: to - from + 1}, (_, n) => ({id: from + n, name: `Row ${from + n}`}));
const {do: act} = options;

test('the next page of allergies joins those shown, until the report is left', () => {
  const {dispatch, getState} = signedIn();
  const shown = () => getState().options.patientAllergiesOptions;
  dispatch(act.SET_PATIENT_ALLERGIES_OPTIONS(rows(1, 30)));
  // The full list and the pages shown are separate fields: 20 rows and then 5 more make 25, while
  // the full list keeps its 30.
  dispatch(act.SET_CHUNK_PATIENT_ALLERGY_OPTIONS(rows(1, 20)));
  dispatch(act.SET_CHUNK_PATIENT_ALLERGY_OPTIONS(rows(21, 25)));
  expect(shown()).toMatchObject({patientAllergies: rows(1, 30), chunkedPatientAllergyOptions: rows(1, 25)});
  dispatch(act.RESET_PATIENT_ALLERGIES_OPTIONS());
  expect(shown()).toEqual(options.initial.patientAllergiesOptions);
});

test('values shared by pickers and workers change alone', () => {
  const {dispatch, getState} = signedIn();
  const phoneDetail = {key: '1', number: '', type: null};
  const [home = null] = rows(1, 1);
  dispatch(act.SET_PHONE_TYPE({phoneType: home, phoneDetail}));
  dispatch(act.SET_PHONE({number: '616-555-0100', phoneDetail}));
  // Only phoneDetail is cleared; the number and type set before must survive.
  dispatch(act.DELETE_PHONE({phoneDetail: null}));
  expect(getState().options.patientDemographicsOptions).toMatchObject({number: '616-555-0100', phoneType: home, phoneDetail: null});
  dispatch(act.SET_INSURED_OPTIONS(rows(4, 5)));
  dispatch(act.RESET_INSURED_OPTIONS());
  expect(getState().options.insuranceInformationOptions.insuredOptions).toEqual([{id: 0, ptid: null, name: 'Patient'}]);
  const texts = {headerText: '', acknowledgmentText: '', sectionIText: '', sectionIIText: '', sectionIIIText: ''};
  // Even empty texts count as a configured form, since the action itself sets the flag.
  dispatch(act.SET_FORM_TEXT(texts));
  expect(getState().options.signatureOptions.isStandardSignatureConfigured).toBe(true);
  dispatch(act.SET_ALL_PNNV_OPTIONS({allPNNVOptions: {'eTimes.01': rows(1, 1)}}));
  // The delivered elements are merged over the initial ones, so eNarrative.01 remains with its
  // empty list.
  expect(getState().options.allPNNVOptions).toEqual({'eNarrative.01': [], 'eTimes.01': rows(1, 1)});
});
