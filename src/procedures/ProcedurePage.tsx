/*
 * Draws the page for whichever kind of procedure has the current route. The kind brings its form,
 * setters and grid, and the fields common to many kinds are placed around that grid, cut down to
 * those its form has. Two kinds replace the grid with a component of their own. When a record is
 * new on the page, its fields are passed to noteFilled once, and leaving ends the procedure.
 */
import {type ComponentType, useEffect, useMemo} from 'react';
import {FieldGrid, FormFields} from '../controls/rows/FormFields';
import {type FormField, noteFilled} from '../controls/rows/formField';
import {usePath} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import type {Creator} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {EntryHead} from '../report/EntryHead';
import {EntryPage} from '../report/EntryPage';
import {text} from '../resources/text';
import {procedures} from './kinds';
import {LabCards} from './LabCards';
import {momentFields} from './momentFields';
import {leaveProcedure, mayLeaveProcedure, type Procedure} from './procedure';
import {VentilatorSettings} from './VentilatorSettings';

type Row = FormField<Procedure['form']['initial']>;

/** Kinds whose inputs are more than a grid draw them here. */
const BODIES: {
  /**
   * The key is the slice of the kind. A kind that isn't listed gets the list id 'Procedures' and
   * has its grid drawn.
   */
  readonly [slice: string]: readonly [listId: string, Body: ComponentType, ids?: {readonly page?: string; readonly body?: string}];
} = {
  labs: ['LabsProcedure', LabCards, {page: 'LabsContent'}],
  ventilator: ['VentilatorProcedure', VentilatorSettings, {body: 'VentilatorContent'}],
};

/** The fields that the kinds share, in so far as this kind has them. */
function sharedFields({form, setters, hide}: Procedure) {
  // Called for every row before known filters them, so it gives undefined where a kind lacks the
  // setter, and the cast hides that. A kind that has one of these fields in its form, and doesn't
  // hide it, must therefore have the setter too.
  const set = (name: string) => setters[name] as Creator<[value: never]>;
  // Keeps the order of the rows. With attempts and response in form.initial and response in hide,
  // attempts stays, response goes, and so does a field that the form doesn't know.
  const known = (rows: readonly Row[]) => rows.filter(({field}) => field in form.initial && !(hide as readonly string[]).includes(field));
  // The time is returned unfiltered, so it is drawn for each kind, whereas pta passes through
  // known as the last row of the header.
  const {time, pta} = momentFields(setters, 'procedure-dateTime');
  return {
    time,
    header: known([
      {
        control: 'single',
        field: 'assessedBy',
        set: set('SET_ASSESSED_BY'),
        label: 'Performed By',
        testId: 'AssessedBy',
        // A function of the state, so the rows can be built once per kind although the lists may
        // change later.
        options: ({procedure}) => procedure.assessedByOptions,
        gone: text('procedure.header.AssessedByError'),
        phi: true,
      },
      {
        control: 'single',
        field: 'rolePerforming',
        set: set('SET_ROLE_PERFORMING'),
        label: 'Role Performing',
        testId: 'RolePerforming',
        options: ({procedure}) => procedure.rolePerformingOptions,
        phi: true,
      },
      {
        control: 'number',
        field: 'attempts',
        set: set('SET_ATTEMPTS'),
        label: 'Attempts',
        testId: 'Attempts',
        id: 'Attempts',
      },
      {
        control: 'toggle',
        field: 'successfulAttempt',
        set: set('SET_SUCCESSFUL_ATTEMPT'),
        label: 'Successful',
      },
      pta,
    ]),
    footer: known([
      {
        control: 'multi',
        field: 'procedureComplications',
        set: set('SET_PROCEDURE_COMPLICATIONS'),
        label: 'Procedure Complications',
        testId: 'ProcedureComplications',
        options: ({procedure}) => procedure.complicationsOptions,
      },
      {
        control: 'single',
        field: 'response',
        set: set('SET_RESPONSE'),
        label: 'Response',
        testId: 'Response',
        options: ({procedure}) => procedure.responseOptions,
      },
      {
        control: 'single',
        field: 'authorization',
        set: set('SET_AUTHORIZATION'),
        label: 'Authorization',
        testId: 'Authorization',
        options: ({procedure}) => procedure.authorizationOptions,
      },
      {
        control: 'area',
        field: 'comments',
        set: set('SET_COMMENTS'),
        label: 'Comments',
        testId: 'Comments',
        phi: true,
      },
    ]),
  };
}

function ProcedureForm({row}: {readonly row: Procedure}) {
  const app = useApp();
  const {kind, title, form, grid, setters} = row;
  // The memo matters for more than speed: time, header and footer are dependencies of the effect
  // below, and new arrays from each render would run it again every time.
  const {time, header, footer} = useMemo(() => sharedFields(row), [row]);
  const [listId = 'Procedures', Body, ids] = BODIES[kind.slice] ?? [];

  // Kinds without the flag are new on the page with each key.
  const isNewOnPage = useValue(state => form.record(state).updateInputRows ?? form.record(state).key);
  useEffect(() => {
    // A flag of false stays false, because ?? falls through to the key only for null or undefined.
    // An empty key stops here as well.
    if (!isNewOnPage) return;
    noteFilled(app, form, [time, ...header, ...grid.flat(), ...footer]);
    const seen = setters.SET_UPDATE_INPUT_ROWS as unknown as Creator<[boolean]> | undefined;
    // Ends the round: true leads to noteFilled and then to this put, after which the effect runs
    // once more with false and returns. Kinds without the setter wait for the next key instead.
    if (seen) app.put(seen(false));
  }, [isNewOnPage, app, form, time, header, footer, grid, setters]);

  // The page id is the slice with a capital: 'labs' gives "LabsPage". In the grid, the first row
  // of a group decides for the whole group: with the control 'times' it becomes a list, otherwise
  // a field grid. A kind with a Body never has its grid drawn, though the effect above still
  // passes the grid to noteFilled.
  return (
    <EntryPage
      id={`${kind.slice.charAt(0).toUpperCase()}${kind.slice.slice(1)}Page`}
      contentId={ids?.page}
      title={title}
      mayLeave={saves => mayLeaveProcedure(row, form.record(app.state()), saves)}
      back={() => history.back()}
      onLeave={() => leaveProcedure(app, row)}
    >
      <div id={listId}>
        <EntryHead title="Add Procedure details" form={form} time={[time]} fields={header} phi />
        {!Body && grid.length > 0 && (
          <section className="section">
            <h2 className="visually-hidden">{title}</h2>
            {grid.map(rows =>
              rows[0]?.control === 'times' ? (
                <div className="list" key={rows[0].field}>
                  <FormFields form={form} rows={rows} />
                </div>
              ) : (
                <FieldGrid key={rows[0]?.field} form={form} rows={rows} />
              ),
            )}
          </section>
        )}
        {Body && (
          <section className="section" id={ids?.body}>
            <h2 className="visually-hidden">{title}</h2>
            <Body />
          </section>
        )}
        <section className="section" {...phiMark(true)}>
          <h2 className="visually-hidden">Outcome</h2>
          <FieldGrid form={form} rows={footer} />
        </section>
      </div>
    </EntryPage>
  );
}

/** The page of every kind of procedure. */
export default function ProcedurePage() {
  const path = usePath();
  // A path that fits no kind draws nothing. The path is also the key of the form, so going from
  // one kind straight to another mounts a new form rather than reusing the hooks of the old one.
  const row = procedures.find(({kind}) => kind.route === path);
  return row && <ProcedureForm key={path} row={row} />;
}
