/*
 * Lets the crew edit the patient's phones and e-mail addresses as cards. A card doesn't write to
 * the patient directly: its setters put an action with the value and its row into the options
 * state, and a watcher carries the value from there into the patient's list. Deleting takes the
 * same way, while adding a row goes straight to the patient. Rows are matched by key, so without
 * these watchers typing would never reach the record.
 */
import {cardList, cardSetters, ofEntry} from '../controls/rows/cardList';
import {rowsOf} from '../controls/rows/formField';
import type {Action, Creator} from '../platform/slice';
import {type Watcher, watcher} from '../platform/store';
import {options} from '../reference/options';
import type {State} from '../state';
import {newEmail, newPhone, patientDemographics} from './patientDemographics';

type Typed = State['options']['patientDemographicsOptions'];
/**
 * What differs between phones and e-mails: where the rows lie, how they are stored and which row
 * was acted on last.
 */
interface Contacts<Row> {
  readonly rows: (patient: State['patientDemographics']) => readonly Row[];
  readonly set: (rows: readonly Row[]) => Action;
  /** The row that the crew is at. */
  readonly edited: (typed: Typed) => {readonly key: string} | null;
}

/** Takes what is typed or chosen for a phone or e-mail row into the patient's list; without `changed` the row goes. */
const editing = <Row extends {readonly key: string}>(
  {rows, set, edited}: Contacts<Row>,
  name: string,
  on: Creator<never[]>,
  changed?: (typed: Typed) => Partial<Row>,
): Watcher =>
  watcher({
    name,
    on: [on],
    // Runs after the action has been taken into the state, so value and row are both read from
    // there and not from the action.
    run: ({state, put}) => {
      const typed = state().options.patientDemographicsOptions;
      const list = rows(state().patientDemographics);
      // With no row at hand the key is undefined and the search gives -1; `list[-1]` is undefined
      // and nothing is put. The same happens for a row deleted meanwhile.
      const place = list.findIndex(({key}) => key === edited(typed)?.key);
      const row = list[place];
      // Builds on the row in the patient's list and not on the copy sent by the card, so a type
      // chosen later keeps the number typed before. Both `with` and `filter` return new arrays,
      // which leaves the state's own array unchanged.
      if (row) put(set(changed ? list.with(place, {...row, ...changed(typed)}) : list.filter(({key}) => key !== row.key)));
    },
  });

type Phone = State['patientDemographics']['phoneDetails'][number];
type Email = State['patientDemographics']['emailDetails'][number];
const phones: Contacts<Phone> = {
  rows: ({phoneDetails}) => phoneDetails,
  set: patientDemographics.do.SET_PHONE_DETAILS,
  edited: ({phoneDetail}) => phoneDetail,
};
const emails: Contacts<Email> = {
  rows: ({emailDetails}) => emailDetails,
  set: patientDemographics.do.SET_EMAIL_DETAILS,
  edited: ({emailDetail}) => emailDetail,
};
/**
 * These belong to the options slice, not to the patient's; the watchers below link the two.
 */
const {SET_PHONE, SET_PHONE_TYPE, DELETE_PHONE, SET_EMAIL, SET_EMAIL_TYPE, DELETE_EMAIL} = options.do;

/**
 * The typed values have other names than the fields they fill: `phoneType` and `emailType` go to
 * `type`, `email` to `address`. The two without a last argument delete.
 */
export const contactWatchers: readonly Watcher[] = [
  editing(phones, 'setPatientPhoneNumber', SET_PHONE, ({number}) => ({number})),
  editing(phones, 'setPatientPhoneType', SET_PHONE_TYPE, ({phoneType}) => ({type: phoneType})),
  editing(phones, 'deletePatientPhone', DELETE_PHONE),
  editing(emails, 'setPatientEmailAddress', SET_EMAIL, ({email}) => ({address: email})),
  editing(emails, 'setPatientEmailType', SET_EMAIL_TYPE, ({emailType}) => ({type: emailType})),
  editing(emails, 'deletePatientEmail', DELETE_EMAIL),
];

/**
 * Each setter sends the whole row along with the value, because the watcher needs its key to find
 * the place in the list.
 */
const phone = rowsOf(
  cardSetters(newPhone(), {
    number: ofEntry(SET_PHONE, (number: string, phoneDetail: Phone) => ({number, phoneDetail})),
    type: ofEntry(SET_PHONE_TYPE, (phoneType: Phone['type'], phoneDetail: Phone) => ({phoneType, phoneDetail})),
  }),
);
/** One that came with the patient's record can be taken away, not changed. */
const disabled = ({readonly}: Phone) => readonly;
export const phoneCards = cardList<Phone>({
  name: 'Phone',
  list: ({patientDemographics}) => patientDemographics.phoneDetails,
  blank: newPhone(),
  // The place in the ids keeps the number inputs of several phones apart.
  fields: place => [
    phone.number('number', 'Number', {
      id: `PhoneNumber${place}`,
      testId: `PhoneNumber${place}`,
      mask: 'phone',
      phi: true,
      disabled,
      wide: 'long',
    }),
    phone.single('type', 'Type', {
      testId: 'PhoneType',
      disabled,
      wide: 'short',
      options: ({options}) => options.patientDemographicsOptions.phoneTypeOptions,
    }),
  ],
  addLabel: 'Add Phone',
  // A new row needs no watcher, as there is no existing row to look up.
  add: () => [patientDemographics.do.ADD_PHONE()],
  remove: phoneDetail => [DELETE_PHONE({phoneDetail})],
  hasDelete: ({readonly}) => !readonly,
  grid: 'packed',
  testIds: {add: 'AddPhone', delete: 'delete'},
});

/**
 * Same path as for phones: `emailDetail` is what the watcher reads to find the row, so it must go
 * with both setters.
 */
const email = rowsOf(
  cardSetters(newEmail(), {
    address: ofEntry(SET_EMAIL, (email: string, emailDetail: Email) => ({email, emailDetail})),
    type: ofEntry(SET_EMAIL_TYPE, (emailType: Email['type'], emailDetail: Email) => ({emailType, emailDetail})),
  }),
);
export const emailCards = cardList<Email>({
  name: 'Email',
  list: ({patientDemographics}) => patientDemographics.emailDetails,
  blank: newEmail(),
  fields: () => [
    email.text('address', 'Address', {phi: true, wide: 'wide'}),
    email.buttons('type', 'Type', {testId: 'EmailType', options: ({options}) => options.patientDemographicsOptions.emailTypeOptions}),
  ],
  addLabel: 'Add Email',
  add: () => [patientDemographics.do.ADD_EMAIL()],
  // Passes the row itself; the deleting watcher then filters the list by its key.
  remove: emailDetail => [DELETE_EMAIL({emailDetail})],
  grid: 'packed',
  testIds: {add: 'AddEmail', delete: 'deleteEmail'},
});
