/*
 * Checks that placeholders give way to the values of a report and that signing markers vanish from
 * the text.
 */
import {expect, test} from 'vitest';
import {tripInformation} from '../dispatch/tripInformation';
import {patientDemographics} from '../patient/patientDemographics';
import {fillFormText} from './fillFormText';

/**
 * The first name holds "$&" and "$'", which a plain replacement text would expand; it has to come
 * out unchanged.
 */
const patient = {
  ...patientDemographics.initial,
  firstName: "Ann $& $'",
  lastName: 'Alder',
  city: {name: 'Port Alder', nemsisCode: ''},
  phoneDetails: [{key: '1', number: '253-555-0164', type: null, readonly: false}],
};
const trip = {...tripInformation.initial, unit: {id: 1, name: 'Medic 11'}};

// Missing values become empty texts. Markers outside the accepted ranges, such as 8, 0, -0 and
// -10001, stay in the text as written.
test.each([
  ['|$pt.fname$| |$pt.lname$|, also |$pt.lname$|', "Ann $& $' Alder, also Alder"],
  ['|$pt.city$|, |$pt.state$|, born |$pt.dob$|, phone |$pt.phone$|', 'Port Alder, , born , phone 253-555-0164'],
  ['|$PR_MAIN-UNIT_IDs$| of |$PR_MAIN-BASE_ID$|', 'Medic 11 of '],
  ['Signers |$1$||$7$| and inputs |$-12:Seal$||$2:$||$-10000:Name$|.', 'Signers  and inputs .'],
  ['|$8$||$0$||$-0:Seal$||$-10001:Name$|', '|$8$||$0$||$-0:Seal$||$-10001:Name$|'],
  [undefined, ''],
])('%s', (text, filled) => expect(fillFormText(text, patient, trip)).toBe(filled));
