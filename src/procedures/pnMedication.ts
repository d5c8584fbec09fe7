import type {FormField} from '../controls/formField';
import {randomKey} from '../platform/randomKey';
import {slice} from '../platform/slice';
import type {PicklistOption} from '../reference/picklistOption';
import {type EntryRows, filledRows, withRowValue} from './entryRows';
import {momentFields} from './momentFields';
import {describing, listOf, procedure} from './procedure';

const option = null as PicklistOption | null;
const noRow = {
  /** Why the medication was not given. */
  value: option,
  medId: option,
  medDose: null as string | null,
  medDoseUnit: option,
  medRoute: option,
};
/** A medication that was considered and not given. */
export type PertinentNegativeMedicationItem = {
  readonly id: number;
  readonly key: string;
  /** Follow from the reason. */
  readonly element: unknown;
  readonly code: PicklistOption['id'];
} & Readonly<typeof noRow>;
export const newPnMedicationRow = (): PertinentNegativeMedicationItem => ({
  id: randomKey(),
  key: String(randomKey()),
  element: null,
  code: null,
  ...noRow,
});

const initial = {
  ...noRow,
  key: String(randomKey()),
  date: '',
  time: '',
  pta: false,
  assessedBy: option,
  pertNegMeds: [] as readonly PertinentNegativeMedicationItem[],
  pnMedication: null as PertinentNegativeMedicationItem | null,
  addToTimeline: false,
  isEkgImport: null as number | null,
};
type PnMedication = typeof initial;
interface Addressed {
  readonly pnMedication: PertinentNegativeMedicationItem;
}
const HOLDS = {rows: 'pertNegMeds', last: 'pnMedication'} as const;

export const pnMedication = slice('pnMedication', initial, e => {
  const ofRow = <F extends keyof typeof noRow>(field: F) =>
    e.run((entry, action: Pick<typeof noRow, F> & Addressed) => {
      const value: Partial<PertinentNegativeMedicationItem> = {[field]: action[field]};
      return withRowValue(entry, HOLDS, action.pnMedication, value);
    });
  return {
    SET_CODE: e.run((entry, {value, pnMedication}: Pick<PnMedication, 'value'> & Addressed) =>
      withRowValue(entry, HOLDS, pnMedication, {value}, {element: value?.element ?? null, code: value?.id ?? null}),
    ),
    SET_MEDID: ofRow('medId'),
    SET_MEDDOSE: ofRow('medDose'),
    SET_MEDDOSEUNIT: ofRow('medDoseUnit'),
    SET_MEDROUTE: ofRow('medRoute'),
    SET_DATE_TIME: e.fields('time', 'date'),
    ADD_PN_MEDICATION: e.run(entry => ({...entry, pertNegMeds: [...entry.pertNegMeds, newPnMedicationRow()]})),
    SET_ADD_PN_MEDICATION_DATA: e.set('pertNegMeds'),
    DELETE_PN_MEDICATION: e.run((entry, {pnMedication}: Addressed) => ({
      ...entry,
      pnMedication,
      pertNegMeds: entry.pertNegMeds.filter(({key}) => key !== pnMedication.key),
    })),
    SAVE_PN_MEDICATION: e.event(),
    SET_RESPONSE: e.event(),
    SET_STATE: e.replace('pnMedicationState'),
    RESET_STATE: e.reset(() => ({key: String(randomKey())})),
  };
});

const set = pnMedication.do;
const shared = listOf('addMedicationAdministeredOptions');
const own = listOf('pnMedicationOptions');
const pnMedicationFields = (n: number): readonly FormField<PertinentNegativeMedicationItem>[] => [
  {
    field: 'value',
    set: set.SET_CODE,
    control: 'single',
    label: 'Value',
    testId: `Value${n}`,
    options: own('valueOptions'),
    wide: 'phone-wide',
  },
  {
    field: 'medId',
    set: set.SET_MEDID,
    control: 'single',
    label: 'Medication',
    testId: `Medication${n}`,
    options: own('medicationOptions'),
    wide: 'phone-wide',
  },
  {field: 'medDose', set: set.SET_MEDDOSE, control: 'number', keys: '.', label: 'Dose', id: `Dose${n}`, testId: `Dose${n}`},
  {
    field: 'medDoseUnit',
    set: set.SET_MEDDOSEUNIT,
    control: 'single',
    label: 'Dose Unit',
    testId: `DoseUnits${n}`,
    options: shared('doseUnitOptions'),
  },
  {field: 'medRoute', set: set.SET_MEDROUTE, control: 'single', label: 'Route', testId: `Route${n}`, options: shared('routeOptions')},
];

export const pnMedicationRows: EntryRows<PertinentNegativeMedicationItem> = {
  id: 'pertNegMeds',
  list: state => state.patientVitals_pertNegMeds.pertNegMeds,
  blank: newPnMedicationRow(),
  rowAs: 'pnMedication',
  fields: pnMedicationFields,
  add: set.ADD_PN_MEDICATION,
  remove: pnMedication => set.DELETE_PN_MEDICATION({pnMedication}),
  save: set.SAVE_PN_MEDICATION,
  addLabel: 'Add PN Medication',
  addTestId: 'AddPnMedication',
  cardId: ({id}) => String(id),
  cardTestId: 'AddPnMedication',
};

/** What each row still lacks, in their order. */
export const missingInRows = ({pertNegMeds}: PnMedication): readonly string[] =>
  pertNegMeds.flatMap(({medId, value}) => (!medId && 'Medication is required') || (!value && 'Value is required') || []);

const {name} = describing;
const {time, pta} = momentFields(set as never, 'Date-Time');
export const pnMedicationProcedure = procedure(pnMedication)({
  type: 'PnMedication',
  title: 'PN Medication',
  name: 'savePnMedication',
  own: [...(Object.keys(noRow) as (keyof typeof noRow)[]), 'pnMedication'],
  quiet: ['SET_RESPONSE', 'SET_PN_MEDICATION'],
  stores: entry => ({...entry, pertNegMeds: filledRows(entry.pertNegMeds, ['id', 'key'])}),
  grid: [[time], [pta]],
  describe: ({pertNegMeds}) =>
    pertNegMeds
      .map(
        ({medId, value, medDose, medDoseUnit, medRoute}) =>
          `Medication : ${name(medId)}, ${name(value)}, Dose : ${medDose ?? ''} ${name(medDoseUnit)} , Via : ${name(medRoute)}, `,
      )
      .join(''),
});
