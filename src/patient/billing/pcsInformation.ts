/*
 * Holds the answers about the signed medical statement, saves them under `billing.pcsInformation`
 * and lays out the form for them. No options are derived here, so the section needs no watchers:
 * rows write to the slice, and the section saves, fills and resets it.
 */
import {type Form, group, listsOf, rowsOf} from '../../controls/rows/formField';
import {slice} from '../../platform/slice';
import {noOption, noOptions} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';

/** The physician's statement that the transport was medically necessary. */
export const pcsInformation = slice(
  'pcsInformation',
  {
    consentFormSigned: noOption,
    medicalNecessitySigned: noOption,
    pcsReason: noOptions,
    pcsProviderType: noOption,
    lastName: '',
    firstName: '',
    milesToHosp: '',
    pcsSignedTime: '',
    pcsSignedDate: '',
  },
  e => ({
    ...e.joined('consentFormSigned', 'medicalNecessitySigned', 'pcsReason', 'pcsProviderType', 'lastName', 'firstName'),
    ...e.joined('milesToHosp', 'pcsSignedTime', 'pcsSignedDate'),
    SET_PCSINFORMATION: e.merge('pcsInformation'),
    RESET_PCSINFORMATION_STATE: e.reset(),
  }),
);
/**
 * The slice's own blank record serves as the form's starting point, so the two can't drift apart.
 */
const {initial} = pcsInformation;
export const pcsInformationSection = section(pcsInformation)({
  name: 'savePCSInformation',
  place: 'billing.pcsInformation',
  reset: pcsInformation.do.RESET_PCSINFORMATION_STATE,
  fill: pcsInformation.do.SET_PCSINFORMATION,
});

const {single, multi, text, number, times} = rowsOf(pcsInformation);
const form: Form<typeof initial> = {initial, record: ({pcsInformation}) => pcsInformation};
/**
 * The branch of the options is called `pcsInformationOption`, in the singular, unlike its
 * neighbours; the name has to match the state.
 */
const from = listsOf('pcsInformationOption', {wide: 'line'});
/**
 * Both groups work on the same form and record, so the split is one of layout. The last row edits
 * two fields at once, the time and, through `date`, the day of signing. Test ids are spelled out
 * as they begin with a small letter here.
 */
export const pcsGroups = [
  group({
    title: 'Add Consent, Reason, and Provider Details',
    grid: 'packed',
    form,
    rows: [
      single('consentFormSigned', 'Consent Form Signed', {testId: 'consentFormSigned', ...from('consentFormSignedOptions')}),
      single('medicalNecessitySigned', 'PCS/ Medical Necessity Signed', {
        testId: 'medicalNecessitySigned',
        ...from('medicalNecessitySignedOptions'),
      }),
      multi('pcsReason', 'PCS Reason', {testId: 'pcsReason', ...from('pcsReasonOptions')}),
      single('pcsProviderType', 'PCS Provider Type', {testId: 'pcsProviderType', ...from('pcsProviderTypeOptions')}),
      text('lastName', 'Last Name', {testId: 'lastName', phi: true}),
      text('firstName', 'First Name', {testId: 'firstName', phi: true}),
      number('milesToHosp', 'Miles To Hosp.', {id: 'milesToHosp', keys: '.', wide: 'line'}),
    ],
  }),
  group({
    form,
    rows: [
      times('pcsSignedTime', 'Date PCS Signed', {
        id: 'pcsDateTime',
        date: {field: 'pcsSignedDate'},
        nowLabel: 'Add Current Time',
        testIds: {time: 'Time', now: 'SetCurrentTime', date: 'Date'},
      }),
    ],
  }),
];
