/*
 * Holds how the transport is paid, saves it under `billing.paymentInformation` and describes its
 * form. The payers offered for prior authorization are the policies entered on the insurance page:
 * a watcher turns that list into options and drops the chosen payer once its policy is gone. Data
 * thus flows one way, from insurance to payment.
 */
import type {PnnvValue} from '../../controls/choices/pnnv';
import {type Form, group, listsOf, rowsOf} from '../../controls/rows/formField';
import {slice} from '../../platform/slice';
import {options} from '../../reference/options';
import {noOption} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';
import {insuranceInformation as insurance, policies} from './insuranceInformation';
import {offered} from './offered';

/**
 * Setters used further down but not listed here, such as SET_PRIOR_AUTHORIZATION_PAYER, come from
 * `slice` itself, which names them after the fields.
 */
export const paymentInformation = slice(
  'paymentInformation',
  {
    primaryMethodOfPayment: noOption,
    primaryMethodOfPaymentPNNV: null as PnnvValue | null,
    x12PayerType: noOption,
    priorAuthorizationPayer: noOption,
  },
  e => ({
    SET_X12_PAYER_TYPE: e.set('x12PayerType'),
    SET_PAYMENT_INFORMATION: e.replace('paymentInformation'),
    RESET_PAYMENT_INFORMATION: e.reset(),
  }),
);
const {initial} = paymentInformation;
const set = paymentInformation.do;
export const paymentInformationSection = section(paymentInformation)({
  name: 'savePaymentInformation',
  place: 'billing.paymentInformation',
  reset: set.RESET_PAYMENT_INFORMATION,
  fill: set.SET_PAYMENT_INFORMATION,
  watchers: [
    offered({
      name: 'setPriorAuthorizationPayerOptions',
      on: [insurance.do.SET_INSURANCE_INFORMATION_LIST, insurance.do.SET_INSURANCE_INFORMATION_STATE, insurance.do.RESET_STATE],
      // The key is the id, so two policies with the same carrier remain two payers, and renaming
      // one wouldn't lose the choice.
      from: state => policies.list(state).map(policy => ({id: policy.key, name: policies.nameOf(policy)})),
      set: options.do.SET_PRIOR_AUTHORIZATION_PAYER_OPTIONS,
      // This is the saved answer itself, so removing a policy changes the payment part of the
      // report as well.
      chosen: ({paymentInformation}) => paymentInformation.priorAuthorizationPayer,
      unset: () => set.SET_PRIOR_AUTHORIZATION_PAYER(null),
    }),
  ],
});

const {single} = rowsOf(paymentInformation);
const form: Form<typeof initial> = {initial, record: ({paymentInformation}) => paymentInformation};
const from = listsOf('paymentInformationOptions');
/**
 * The payer options are the derived list and stay empty until a policy is added; the other two
 * lists don't depend on the policies.
 */
export const paymentGroups = [
  group({
    title: 'Add Payment Method and Payer Type',
    grid: 'packed',
    form,
    rows: [
      single('primaryMethodOfPayment', 'Primary Method of Payment', {
        ...from('primaryMethodOfPaymentOptions'),
        wide: 'line of-4',
        pnnv: {field: 'primaryMethodOfPaymentPNNV'},
      }),
      single('x12PayerType', 'X12 Payer Type', {wide: 'line of-4', ...from('x12PayerTypeOptions')}),
      single('priorAuthorizationPayer', 'Prior Authorization Payer', {wide: 'line of-4', ...from('priorAuthorizationPayerOptions')}),
    ],
  }),
];
