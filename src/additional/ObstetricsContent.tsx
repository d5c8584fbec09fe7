/*
 * Draws the exam of a pregnancy from a table: lines holds blocks of fields in the order of the
 * page, and the component turns each block into a grid. The helpers above the table are made once,
 * when the module loads, and bind the fields to one slice and its option lists. The form ties them
 * to the obstetrics record of the state and names the action that saves it.
 */
import {FieldGrid, FormFields} from '../controls/rows/FormFields';
import {type Form, type FormField, listsOf, rowsOf} from '../controls/rows/formField';
import {answeredByNegative, isRefused, type Obstetrics, obstetrics} from './obstetrics';

/**
 * The setBodValue watcher also waits for this save action to mark the open assessment as
 * documented; a save by another action would not set that mark.
 */
const form: Form<Obstetrics> = {
  initial: obstetrics.initial,
  record: state => state.obstetrics,
  save: obstetrics.do.SAVE_OBSTETRICS,
};
const {text, single, multi, date, number} = rowsOf(obstetrics);
const from = listsOf('obstetricsOptions');
/**
 * Hands over the function, not its result: this object is made once, so a result taken here would
 * not follow later changes.
 */
const locked = {disabled: isRefused};
const typed = {...locked, keys: '-.'};

type Rows = readonly FormField<Obstetrics>[];
/** Rows of fields; those with a name share it, and stand behind it. */
const lines: readonly (readonly [name: string, rows: Rows])[] = [
  [
    '',
    [
      single('isPatientPregnant', 'Is Patient Pregnant?', {
        ...from('isPatientPregnantOptions'),
        wide: 'wide',
        pnnv: {field: 'isPatientPregnantPNNV', change: answeredByNegative},
      }),
    ],
  ],
  ['Maternal History', [text('gravida', 'Gravida', locked), text('para', 'Para', locked)]],
  [
    'Gestational Age',
    [
      single('gestationAgeWeeks', 'Weeks', {...from('gestationAgeWeeksOptions'), ...locked}),
      single('gestationAgeDays', 'Days', from('gestationAgeDaysOptions')),
    ],
  ],
  [
    '',
    [
      date('expectedDateOfConfinement', 'Expected Date of Confinement', locked),
      date('lastMenstrualPeriod', 'Last Menstrual Period', locked),
      number('initialFetalHeartRate', 'Initial Fetal Heart Rate (min)', {...typed, wide: 'wide'}),
    ],
  ],
  ['Contractions', [number('contractionsFreq', 'Frequency (min)', typed), number('contractionsDur', 'Duration (min)', typed)]],
  [
    '',
    [
      multi('membranes', 'Membranes/Amniotic Fluid', {...from('membranesOptions'), chips: true, wide: 'wide'}),
      text('ruptureTime', 'Rupture Time', {...locked, wide: 'wide'}),
      text('dilation', 'Dilation (cm)', locked),
      single('effacement', 'Effacement (%)', {...from('effacementOptions'), ...locked}),
      multi('maternalMedicationsAdministered', 'Maternal Medications Administered', {
        ...from('maternalMedicationsAdministeredOptions'),
        chips: true,
        wide: 'wide',
      }),
      text('presentingPart', 'Presenting Part', {...locked, wide: 'wide'}),
      single('bloodyShow', 'Bloody Show', {...from('bloodyShowOptions'), ...locked}),
      single('prenatalCare', 'Prenatal Care', {...from('prenatalCareOptions'), ...locked}),
    ],
  ],
];
/**
 * Unnamed blocks share the empty name, so they are keyed by the field of their first row:
 * isPatientPregnant for the first block, expectedDateOfConfinement for the fourth. Such a block
 * needs a row, and no heading may occur twice.
 */
export const ObstetricsContent = () => (
  <div className="content" id="ObstetricsContent">
    {lines.map(([name, rows]) =>
      name ? (
        <div key={name} className="field-grid named">
          <h2>{name}</h2>
          <FormFields form={form} rows={rows} />
        </div>
      ) : (
        <FieldGrid key={rows[0]?.field} form={form} rows={rows} />
      ),
    )}
  </div>
);
