/*
 * Draws the page where a crew sets up its shift: a grid of selects for the shift itself and below
 * it a card per crew member. Selects read options and values from `state.crew` and put each choice
 * there at once, so the page holds no draft that must be saved. Next is enabled when
 * `shiftCanBeSetUp` holds and neither the configuration nor the global data is loading; it
 * finishes the set-up, then goes to the home page. An import error takes the place of fields, crew
 * list and Next alike, while Logout stays.
 */
import Plus from 'lucide-react/icons/plus';
import {memo, useEffect, useRef} from 'react';
import {MultiSelect} from '../controls/choices/MultiSelect';
import {SingleSelect} from '../controls/choices/SingleSelect';
import {RowCard} from '../controls/rows/RowCard';
import {Spinner} from '../controls/Spinner';
import {BackButton, Toolbar, ToolbarButton} from '../controls/Toolbar';
import {ScreenTitleHeader} from '../platform/frame/ScreenTitleHeader';
import {signOut} from '../platform/frame/signIn';
import {useGo} from '../platform/navigation';
import {AppRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import {hasModule} from '../reference/serviceModules';
import {text} from '../resources/text';
import type {State} from '../state';
import {addCrewMember, type CrewMember, crew, deleteCrewMember, finishShiftSetUp, shiftCanBeRestored, shiftCanBeSetUp} from './crew';
import {ScrollToTopButton} from './ScrollToTopButton';
import {useChartClosed} from './useChartClosed';

/**
 * Drawn in this order. `options` and `value` are keys of `state.crew`, and `as const` keeps them
 * literal so that ShiftField can index the state with them. `value` is the React key as well and
 * must stay unique.
 */
const SHIFT_FIELDS = [
  {label: 'Shift', options: 'shiftOptions', value: 'shift', choose: crew.do.SET_SHIFT},
  {label: 'Base', options: 'baseOptions', value: 'base', choose: crew.do.SET_BASE},
  {
    label: 'Staffing Level',
    options: 'staffingLevelOptions',
    value: 'staffingLevel',
    choose: crew.do.SET_STAFFING_LEVEL,
  },
  {label: 'Unit', options: 'vehicleOptions', value: 'vehicle', choose: crew.do.SET_VEHICLE},
  {
    label: 'Unit Equipment',
    options: 'unitEquipmentOptions',
    value: 'unitEquipment',
    choose: crew.do.SET_UNIT_EQUIPMENT,
  },
  {
    label: 'Primary Monitor',
    options: 'primaryMonitorOptions',
    value: 'primaryMonitor',
    choose: crew.do.SET_PRIMARY_MONITOR,
    // Fields without `shown` are drawn in each service; this one needs the monitors module.
    shown: (state: State) => hasModule(state, 'monitors'),
  },
] as const;

/**
 * Subscribes to its own slice values, so a choice in one field needn't redraw the others.
 */
function ShiftField(field: (typeof SHIFT_FIELDS)[number]) {
  const {put} = useApp();
  const options = useValue(state => state.crew[field.options]);
  const value = useValue(state => state.crew[field.value]);
  // `in` narrows the union from `as const`, where most members have no `shown` at all. A missing
  // condition counts as true.
  const shown = useValue(state => !('shown' in field) || field.shown(state));
  // A hidden field returns false, which React draws as nothing. Hiding puts no action, so a value
  // chosen earlier isn't cleared from here.
  return shown && <SingleSelect label={field.label} options={options} value={value} onChange={option => put(field.choose(option))} />;
}

/**
 * With `memo` a card redraws for a new `row` or `position`, or when the lists it reads change.
 * Deleting the second of three members moves the third to position 2, so its title changes while
 * its key and component stay.
 */
const CrewCard = memo(function CrewCard({row, position}: {readonly row: CrewMember; readonly position: number}) {
  const app = useApp();
  const members = useValue(state => state.crew.crewListData);
  const roles = useValue(state => state.crew.roleOptions);
  const title = `Crew Member ${position}`;
  // Deletes by key, not by position, since positions shift with each deletion.
  const remove = () => deleteCrewMember(app, row.key);
  return (
    <RowCard title={title} onDelete={remove}>
      <div className="field-grid">
        <SingleSelect
          label="Crew Member"
          options={members}
          value={row.userId}
          clearable={false}
          phi
          onChange={member => {
            // Ids are compared as strings, so 7 and '7' are the same member. Choosing the member
            // who is there already puts nothing, and SET_NAME runs for a real change alone.
            if (String(member?.id) !== String(row.userId?.id)) app.put(crew.do.SET_NAME(member, {crewMember: row}));
          }}
        />
        <MultiSelect
          label="Role"
          options={roles}
          values={row.roleId}
          onChange={roleId => app.put(crew.do.SET_ROLE(roleId, {crewMember: row}))}
        />
      </div>
    </RowCard>
  );
});

function CrewList() {
  const app = useApp();
  const rows = useValue(state => state.crew.crewList);
  const loading = useValue(state => state.crew.isLoading);
  // Points at the add button, which stands right below the last card.
  const end = useRef<HTMLButtonElement>(null);
  const add = () => {
    addCrewMember(app);
    // Waits for the next frame so that the new card can be drawn first. Scrolled at once, the
    // button would still be measured at its old place, above where the new card goes.
    requestAnimationFrame(() => end.current?.scrollIntoView({behavior: 'smooth', block: 'center'}));
  };
  // Stands after the hooks, which must run in the same order on each render. The add button is
  // gone too while the crew loads, so no member can be added to a list that is still on its way.
  if (loading)
    return (
      <section className="section empty">
        <Spinner inline label="Loading the crew" />
      </section>
    );
  return (
    <section className="section">
      <h2 className="section-title">Swipe To Delete</h2>
      <ul className="list">
        {rows.map((row, n) => (
          <CrewCard key={row.key} row={row} position={n + 1} />
        ))}
      </ul>
      <button type="button" className="button add" ref={end} onClick={add}>
        <Plus className="icon" />
        Add Crew Member
      </button>
    </section>
  );
}

/**
 * Asks for the stored shift set-up once it can be restored and hasn't been offered yet.
 */
function useLastSetUp() {
  const {put} = useApp();
  // Both conditions are folded into one boolean, so the effect below runs when the answer flips
  // and not with each change of the crew.
  const waits = useValue(state => shiftCanBeRestored(state) && !state.crew.isOffered);
  useEffect(() => {
    if (waits) put(crew.do.GET_PERSIST_SHIFT_STARTUP());
  }, [waits, put]);
}

export default function CrewPage() {
  const app = useApp();
  const go = useGo();
  const serviceName = useValue(state => state.user.serviceName);
  const importError = useValue(state => state.clientData.clientDataImportError);
  const ready = useValue(shiftCanBeSetUp);
  // Kept apart from `loading` because it also picks the spinner's words: the service's lists while
  // this is true, the places around when only the global data is missing.
  const configuring = useValue(({configurations}) => configurations.isServiceConfigLoading);
  // The hook stands left of `||` on purpose. With `configuring` first, a true value would skip the
  // hook and change the order of hooks between renders.
  const loading = useValue(({globalData}) => globalData.isGlobalDataLoading) || configuring;
  useLastSetUp();
  useChartClosed();
  useEffect(() => {
    // Next leads there: fetched while the crew sets up its shift.
    void import('./HomePage');
  }, []);
  const logout = async () => {
    // Signing out is awaited, so the index page opens only after it has ended. If it rejects, the
    // page stays here.
    await signOut(app);
    go(AppRoutes.INDEX_ROUTE);
  };
  const next = () => {
    // Runs before the navigation, so the home page finds the shift finished. `showToast` travels
    // with the route and makes that page confirm the set-up.
    finishShiftSetUp(app);
    go(AppRoutes.HOME_ROUTE, {state: {showToast: true}});
  };
  return (
    <div className="page">
      <header>
        <ScreenTitleHeader title={serviceName} />
        <Toolbar
          title="Shift Startup"
          start={<BackButton label={text('common.buttons.Logout')} onClick={() => void logout()} />}
          end={!importError && <ToolbarButton label={text('common.buttons.Next')} disabled={!ready || loading} onClick={next} />}
        />
      </header>
      <main className="content">
        {importError && <h2 className="empty">{importError}</h2>}
        {!importError && !loading && (
          <>
            <section className="section">
              <h2 className="section-title">Shift Details</h2>
              <div className="field-grid">
                {SHIFT_FIELDS.map(field => (
                  <ShiftField key={field.value} {...field} />
                ))}
              </div>
            </section>
            <CrewList />
          </>
        )}
        {loading && !importError && <Spinner label={`Loading the ${configuring ? "service's lists" : 'places around'}`} />}
      </main>
      <ScrollToTopButton />
    </div>
  );
}
