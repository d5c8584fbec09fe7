/*
 * Checks against a started store that the option actions for phones and e-mails end up in the
 * patient's own lists.
 */
import {expect, test} from 'vitest';
import {options} from '../reference/options';
import {startStore} from '../startStore';
import {patientDemographics} from './patientDemographics';

test('phones and e-mail addresses are typed, changed and deleted row by row', () => {
  const {dispatch, getState} = startStore();
  const phone = (key: string) => ({key, number: '', type: null, readonly: false});
  const email = {key: '9', address: '', type: null};
  const {SET_PHONE_DETAILS, SET_EMAIL_DETAILS} = patientDemographics.do;
  dispatch(SET_PHONE_DETAILS([phone('1'), phone('2'), phone('3')]));
  dispatch(SET_EMAIL_DETAILS([email]));
  const mobile = {id: 2, name: 'Mobile'};
  // The row passed along is stale on purpose in the next step: its number is blank, yet the number
  // typed here must survive the choice of type.
  dispatch(options.do.SET_PHONE({number: '616-555-0100', phoneDetail: phone('2')}));
  dispatch(options.do.SET_PHONE_TYPE({phoneType: mobile, phoneDetail: phone('2')}));
  dispatch(options.do.DELETE_PHONE({phoneDetail: phone('1')}));
  // Row 1 is gone by now, so typing into it must neither fail nor bring it back.
  dispatch(options.do.SET_PHONE({number: '0', phoneDetail: phone('1')}));
  dispatch(options.do.SET_EMAIL({email: 'jo@example.org', emailDetail: email}));
  const {phoneDetails, emailDetails} = getState().patientDemographics;
  expect(phoneDetails).toEqual([{...phone('2'), number: '616-555-0100', type: mobile}, phone('3')]);
  expect(emailDetails).toEqual([{...email, address: 'jo@example.org'}]);
});
