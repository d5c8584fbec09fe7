/*
 * Fills in the billing of a chart and states the report that must come of it. The order in
 * `describeBilling` matters: the policy can only name a relative who has been saved, and the
 * payment only a policy that has been. Because the application makes up the keys of these entries,
 * `billingReport` is a function: it takes the keys from the report that was sent and expects the
 * references between the entries to agree with them. All else is compared with fixed values.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {type Size, see} from './browser';
import {openSection, pickAt, type} from './typing';

/** Fills in each section of billing: a relative, whom a policy insures, which is the payer; what the transport was for and who allowed it. */
export async function describeBilling(page: Page, size: Size) {
  // On a phone the form takes the place of the list of entries, so the way to the next one leads
  // back first; on a tablet the list can be tapped at once. The first entry is tapped without
  // this, as no form has been opened before it.
  const open = async (entry: string) => {
    if (size === 'phone') await page.getByTestId('Back').tap();
    await page.getByTestId(entry).tap();
  };
  // Narrows the search for Save to the form, since the page can have another one outside it.
  const form = page.getByRole('main');
  await openSection(page, 'Billing');
  await page.getByTestId('RelationshipsAndGuarantors').tap();
  await pickAt(page, 'Relationship', 'Daughter');
  await page.getByRole('switch', {name: 'Next of Kin'}).tap();
  await page.getByTestId('FirstName').fill('Marguerite');
  await page.getByTestId('LastName').fill('Whitcombe-Ashdown');
  // Only digits are typed; the field has to make 09/02/1981 of them.
  await type(page, 'DOB', '09021981');
  await form.getByRole('button', {name: 'Save'}).tap();
  // Appears with the first row of the list, which means that the relative is saved and can be
  // chosen as the insured.
  await see(page.getByTestId('clear_filter_icon_0'));

  await open('InsuranceInformation');
  await page.getByTestId('InsuranceCarrier').fill('Blue Summit Health Plan');
  await page.getByTestId('Policy').fill('900-38127-W');
  await pickAt(page, 'Priority', 'Primary');
  // The choice is put together from first name, last name and relationship as entered above, so a
  // change there has to be repeated here and in the report.
  await pickAt(page, 'Insured', 'Marguerite Whitcombe-Ashdown (Daughter)');
  await page.getByRole('switch', {name: 'Active'}).tap();
  // Phones have a second Save above the form.
  await (size === 'phone' ? page.getByTestId('Save') : form.getByRole('button', {name: 'Save'})).tap();
  await see(page.getByTestId('clear_filter_icon_0'));

  await open('PaymentInformation');
  await pickAt(page, 'PrimaryMethodOfPayment', 'Insurance');
  // The payer is offered under the name of the carrier that was typed into the policy.
  await pickAt(page, 'PriorAuthorizationPayer', 'Blue Summit Health Plan');
  await open('CMS Information');
  // Two choices in one field: the report has to list both, in this order.
  await pickAt(page, 'CMSConditionCode', 'BLS - Back pain, non-traumatic', 'BLS - Minor trauma');
  await open('PcsInformation');
  await pickAt(page, 'consentFormSigned', 'Yes');
  await page.getByTestId('lastName').fill('Okonkwo');
  await type(page, 'Miles To Hosp.', '12.5');
  // 0930 has to arrive as 09:30:00, with seconds added, and 030526 as 03/05/26, with a year of two
  // digits unlike the one of the birth date.
  await type(page, 'Date PCS Signed time', '0930');
  await type(page, 'Date PCS Signed date', '030526');
  await open('AuthorizationInformation');
  await page.getByTestId('TransportAuthorizationCode').fill('TA-7');
  await pickAt(page, 'ReasonForInterfacilityTransfer', 'Dialysis');
  // Takes the place of Dialysis. A reason for having no value goes into a field of its own, so the
  // report has null for the transfer and the row of Not Recorded under the name that ends in PNNV.
  await pickAt(page, 'ReasonForInterfacilityTransfer', 'Not Recorded');
}

/**
 * The keys differ from run to run, so only their form can be stated: eight digits, as text.
 */
const key = expect.stringMatching(/^\d{8}$/);
const daughter = {id: 5, name: 'Daughter'};
/**
 * Expected twice, as the carrier of the policy and as the name of the payer.
 */
const insurer = 'Blue Summit Health Plan';
/**
 * Describes only the keys that `billingReport` reads from what was sent. They are text in both
 * lists, but the insured refers to the relative by a number, hence the conversion there:
 * "48213377" is expected as 48213377. The payer keeps the policy's key as text.
 */
export interface Billing {
  readonly insuranceInformation: {readonly insuranceInformationList: readonly {readonly key: string}[]};
  readonly relationshipsAndGuarantors: {readonly relationshipsAndGuarantorsList: readonly {readonly key: string}[]};
}
/** What the server must receive of it: the policy names the relative by their key, the payment the policy by its own. */
export const billingReport = (sent: Billing) => ({
  relationshipsAndGuarantors: {
    relationshipsAndGuarantorsList: [
      {
        key,
        ptid: null,
        relationship: daughter,
        nextOfKin: true,
        sameResidence: false,
        firstName: 'Marguerite',
        middleInitial: '',
        lastName: 'Whitcombe-Ashdown',
        suffix: null,
        unknownName: false,
        dob: '09/02/1981',
        age: expect.stringMatching(/^\d\d$/),
        ageUnit: {id: 'y', name: 'Years', nemsisCode: '2516009'},
        ssn: null,
        driversLicense: '',
        driversLicenseState: null,
      },
    ],
    relationshipsAndGuarantorsData: {
      key: '',
      ptid: null,
      relationship: null,
      nextOfKin: false,
      sameResidence: false,
      unknownName: false,
      firstName: '',
      middleInitial: '',
      lastName: '',
      suffix: null,
      driversLicense: '',
      driversLicenseState: null,
      dob: null,
      age: null,
      ageUnit: null,
      ssn: null,
    },
    selectedRelationshipsAndGuarantorsKey: null,
  },
  insuranceInformation: {
    insuranceInformationList: [
      {
        key,
        insuranceCarrier: insurer,
        groupName: '',
        groupNumber: '',
        policy: '900-38127-W',
        priority: {id: 1, name: 'Primary'},
        insured: {
          id: Number(sent.relationshipsAndGuarantors.relationshipsAndGuarantorsList[0]?.key),
          ptid: null,
          name: 'Marguerite Whitcombe-Ashdown (Daughter)',
        },
        active: true,
        companyCoded: null,
      },
    ],
    insuranceInformationData: {
      key: '',
      insuranceCarrier: '',
      groupName: '',
      groupNumber: '',
      policy: '',
      priority: null,
      insured: null,
      active: false,
      companyCoded: null,
    },
    selectedInsuranceKey: null,
  },
  paymentInformation: {
    primaryMethodOfPayment: {id: 1, name: 'Insurance', nemsisCode: '2601001'},
    primaryMethodOfPaymentPNNV: null,
    x12PayerType: null,
    priorAuthorizationPayer: {id: sent.insuranceInformation.insuranceInformationList[0]?.key, name: insurer},
  },
  cmsInformation: {
    cmsConditionCode: [
      {id: 40, name: 'BLS - Back pain, non-traumatic'},
      {id: 52, name: 'BLS - Minor trauma'},
    ],
    conditionCodeModifier: [],
    cmsTransportReason: [],
    ambulanceConditionIndication: [],
  },
  pcsInformation: {
    consentFormSigned: {id: 1, name: 'Yes'},
    medicalNecessitySigned: null,
    pcsReason: [],
    pcsProviderType: null,
    lastName: 'Okonkwo',
    firstName: '',
    milesToHosp: '12.5',
    pcsSignedTime: '09:30:00',
    pcsSignedDate: '03/05/26',
  },
  authorizationInformation: {
    transportAuthorizationCode: 'TA-7',
    reasonForInterfacilityTransfer: null,
    reasonForInterfacilityTransferPNNV: {id: 7701003, name: 'Not Recorded', pn: '', nv: '7701003'},
    justificationForTransfer: '',
  },
});
