/*
 * Holds the authorization of the transport from store to screen: the slice with its record, the
 * section that registers how it is saved, reset and filled, and the rows that edit it. All three
 * rest on the same slice, so a field renamed in the record has to be renamed in the joined setters
 * and the rows too.
 */
import type {PnnvValue} from '../../controls/choices/pnnv';
import {type Form, group, rowsOf} from '../../controls/rows/formField';
import {slice} from '../../platform/slice';
import {noOption} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';

/** Who allowed the transport, and why. */
export const authorizationInformation = slice(
  'authorizationInformation',
  {
    transportAuthorizationCode: '',
    reasonForInterfacilityTransfer: noOption,
    reasonForInterfacilityTransferPNNV: null as PnnvValue | null,
    justificationForTransfer: '',
  },
  e => ({
    ...e.joined('transportAuthorizationCode', 'reasonForInterfacilityTransfer', 'justificationForTransfer'),
    SET_REASONFORINTERFACILITYTRANSFER_PNNV: e.set('reasonForInterfacilityTransferPNNV'),
    SET_AUTHORIZATION_INFORMATION_STATE: e.merge('authorizationInformationState'),
    RESET_STATE: e.reset(),
  }),
);
const {initial} = authorizationInformation;
/**
 * Reset and fill are the slice's own actions, so the section changes the same record that the form
 * shows.
 */
export const authorizationInformationSection = section(authorizationInformation)({
  name: 'saveAuthorizationInformation',
  place: 'billing.authorizationInformation',
  reset: authorizationInformation.do.RESET_STATE,
  fill: authorizationInformation.do.SET_AUTHORIZATION_INFORMATION_STATE,
});

const {text, single} = rowsOf(authorizationInformation);
/**
 * The record is the whole slice, which is why the rows below name its keys directly.
 */
const form: Form<typeof initial> = {initial, record: ({authorizationInformation}) => authorizationInformation};
export const authorizationGroups = [
  group({
    title: ' Add Transport Code, Reason and Justification',
    grid: 'packed',
    form,
    rows: [
      text('transportAuthorizationCode', 'Transport Authorization Code', {wide: 'line'}),
      single('reasonForInterfacilityTransfer', 'Reason For Interfacility Transfer', {
        // Read from the state rather than when the module loads, so the choices follow what the
        // store holds. The PNNV answer has a key of its own beside the chosen reason.
        options: ({options}) => options.authorizationInformationOptions.interfacilityTransferOptions,
        wide: 'line',
        pnnv: {field: 'reasonForInterfacilityTransferPNNV'},
      }),
      text('justificationForTransfer', ' Justification For Transfer', {wide: 'wide'}),
    ],
  }),
];
