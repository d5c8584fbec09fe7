/*
 * Leads through four steps: choose a power-on time, tick its events, tick its reports, confirm the
 * import. The steps share the `ekgImport` state; each reads what the one before has put there, and
 * `go` moves between them by number. Ticks stay local to a step until it is left by a button that
 * stores them. The page clears the state before the first step is drawn and again on leaving, so a
 * step can take what it finds there as belonging to the current run.
 */
import CloudUpload from 'lucide-react/icons/cloud-upload';
import Funnel from 'lucide-react/icons/funnel';
import Power from 'lucide-react/icons/power';
import {type ReactNode, useEffect, useLayoutEffect, useMemo, useState} from 'react';
import {SingleSelect} from '../controls/choices/SingleSelect';
import {Spinner} from '../controls/Spinner';
import {Toolbar} from '../controls/Toolbar';
import type {MonitorEvent, PowerOnTime} from '../platform/api';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {Logger} from '../platform/logger';
import {useGo, useLeave, useOnline} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {Stepper} from './Stepper';
import {TickList, type TickRow} from './TickList';
import './ekgImport.css';
import {ekgImport, monitorChoices, type ShownReport, saveMonitorImport} from './ekgImport';
import {formatEkgTime, formatEventTime, formatPowerOnDate, formatReceivedDate, formatSize, tagsOf} from './monitorTexts';
import {ReportPicture} from './ReportPicture';

const set = ekgImport.do;
const useImport = () => useValue(state => state.ekgImport);
const log = (line: string) => Logger.info(`ECGImport: ${line}`);

function PowerOnTimeItem({powerOnTime, onSelect}: {readonly powerOnTime: PowerOnTime; readonly onSelect?: () => void}) {
  const {monitorSerial, powerOn, deviceType, dateReceived} = powerOnTime;
  // Serials are matched against the known monitors for a name; one that isn't among them is shown
  // as its serial.
  const monitor = useValue(({ekgImport}) => ekgImport.monitorOptions.find(option => option.monitorSerial === monitorSerial));
  const cells = (
    <>
      <span>
        <small>
          <Power className="icon" />
          {formatPowerOnDate(powerOn)}
        </small>
        <b>{formatEkgTime(powerOn)}</b>
      </span>
      <span>
        <b>{monitor?.name ?? monitorSerial}</b>
        <small>{deviceType}</small>
      </span>
      <small>
        <CloudUpload className="icon" />
        {formatReceivedDate(dateReceived)}
      </small>
    </>
  );
  // Without `onSelect` it is a plain row, as in the page's header, where the power-on time is
  // already settled.
  if (!onSelect) return <div className="row power-on">{cells}</div>;
  return (
    <button type="button" className="row power-on" onClick={onSelect}>
      {cells}
    </button>
  );
}

/** The content of a step with the ways on from it. */
interface StepProps {
  readonly cancel: ReactNode;
  readonly go: (step: number) => void;
}
const Frame = ({children, buttons}: {readonly children: ReactNode; readonly buttons: ReactNode}) => (
  <>
    <main className="content step">{children}</main>
    <footer className="footer-bar step">
      <div className="buttons">{buttons}</div>
    </footer>
  </>
);
const Button = ({label, primary, disabled, onClick}: {label: string; primary?: boolean; disabled?: boolean; onClick: () => void}) => (
  <button type="button" className={primary ? 'button primary' : 'button'} disabled={disabled} onClick={onClick}>
    {label}
  </button>
);

/** Filters and the way back stay in reach beside it. */
function Waiting() {
  // Once a request counts as unanswered, a text takes the place of the spinner; the step around it
  // stays usable.
  const {isUnanswered} = useImport();
  return <div className="empty">{isUnanswered ? text('ekg.unanswered') : <Spinner inline />}</div>;
}

function PowerOnTimeStep({cancel, go}: StepProps) {
  const {put, state} = useApp();
  const online = useOnline();
  const {isLoading, powerOnTimeList, fromTimeOptions, filteredFrom, filteredMonitor} = useImport();
  // Worked out once when the step appears, so the choices stay the same while the crew changes the
  // filters.
  const [monitors] = useState(() => monitorChoices(state()));
  useLayoutEffect(() => {
    log('The user is on the power-on time select screen');
    // Read from the store here and not taken from the render: the effect would otherwise depend on
    // the filters and run again with each change of them.
    const {ekgImport, crew} = state();
    const {filteredFrom, filteredMonitor, fromTimeOptions, monitorOptions} = ekgImport;
    // Only missing filters are filled in, so those set earlier survive a return from the events
    // step. The crew's primary monitor goes before the first option, and null stands for an empty
    // list. The request comes last and has no arguments, so the filters have to be set ahead of
    // it.
    put(
      batch([
        ...(filteredFrom ? [] : [set.SET_FILTERED_FROM(fromTimeOptions[0] ?? null)]),
        ...(filteredMonitor ? [] : [set.SET_FILTERED_MONITOR(crew.primaryMonitor ?? monitorOptions[0] ?? null)]),
        set.GET_POWER_ON_TIME_LIST_RESULTS(),
      ]),
    );
  }, [put, state]);
  // Offline the filter still changes, but no request goes out and the list stays as it is.
  const filter = (change: ReturnType<typeof set.SET_FILTERED_FROM | typeof set.SET_FILTERED_MONITOR>) =>
    put(batch([change, ...(online ? [set.GET_POWER_ON_TIME_LIST_RESULTS()] : [])]));
  return (
    <Frame buttons={cancel}>
      <div className="filters">
        <div>
          <CloudUpload className="icon" />
          <SingleSelect
            label="Received"
            header="Filter by Date Received"
            testId="Date"
            clearable={false}
            options={fromTimeOptions}
            value={filteredFrom}
            onChange={option => filter(set.SET_FILTERED_FROM(option))}
          />
        </div>
        <div>
          <Funnel className="icon" />
          <SingleSelect
            label="Monitors"
            header="Filter by Monitor"
            testId="Monitor"
            clearable={false}
            options={monitors}
            value={filteredMonitor}
            onChange={option => filter(set.SET_FILTERED_MONITOR(option))}
          />
        </div>
      </div>
      {isLoading ? (
        <Waiting />
      ) : powerOnTimeList.length ? (
        <ul className="list">
          {powerOnTimeList.map(powerOnTime => (
            <li key={powerOnTime.id}>
              <PowerOnTimeItem
                powerOnTime={powerOnTime}
                onSelect={() => {
                  // Stored before the step changes, so the header of the next step has a power-on
                  // time to show.
                  put(set.SET_SELECTED_POWER_ON_TIME(powerOnTime));
                  go(1);
                }}
              />
            </li>
          ))}
        </ul>
      ) : (
        <p className="empty">{text('ekg.noResultsFound')}</p>
      )}
    </Frame>
  );
}

/**
 * If only one of heart rate and SpO2 is there, both cells are drawn, so that a lone SpO2 of 97
 * doesn't slip into the HR column. Without tags `more` is undefined and the row has nothing
 * further to show.
 */
const eventRow = (event: MonitorEvent): TickRow => {
  const {id, description, dtDevice, heartRate, spo2} = event;
  const time = formatEventTime(dtDevice);
  const tags = tagsOf(event);
  return {
    id: String(id),
    name: `${description} ${time}`,
    testId: `Toggle-${id}`,
    cells: (
      <>
        <b>{time}</b>
        <span>{description}</span>
        {(heartRate || spo2) && (
          <>
            <b>{heartRate}</b>
            <b>{spo2}</b>
          </>
        )}
      </>
    ),
    more: tags.length
      ? () => (
          <p className="readings">
            {tags.map(([label, value]) => (
              <span key={label}>
                <small>{label}</small> <b>{value}</b>
              </span>
            ))}
          </p>
        )
      : undefined,
  };
};
function ReportPreview({reportId, title}: {readonly reportId: number; readonly title: string}) {
  const {put} = useApp();
  // Looks in the loaded list first and then among the chosen reports, so the same preview serves
  // the report step and the summary. It is undefined until the state holds an image for the
  // report.
  const image = useValue(({ekgImport}) => [...ekgImport.reportsList, ...ekgImport.selectedReports].find(({id}) => id === reportId)?.image);
  // `void` keeps the result of `put` from being returned, as React would take it for the effect's
  // clean-up.
  useEffect(() => void put(set.GET_REPORT_IMAGE({reportId})), [put, reportId]);
  return <ReportPicture data={image?.imageString} isUnavailable={image?.isUnavailable} title={title} />;
}
const reportRow = ({id, description, imageSize}: ShownReport): TickRow => ({
  id: String(id),
  name: description ?? '',
  testId: `Toggle-${id}`,
  cells: (
    <>
      <span>{description}</span>
      <b>{formatSize(imageSize)}</b>
    </>
  ),
  // A function, so building the rows requests no images: each request comes from a `ReportPreview`
  // once it is mounted.
  more: () => <ReportPreview reportId={id} title={description ?? ''} />,
});

/**
 * Defined once outside the components, as is `REPORTS`, so `row` stays the same function between
 * renders and the memo in `List` holds.
 */
const EVENTS = {
  className: 'events',
  row: eventRow,
  titles: (
    <>
      <small>Time</small>
      <span>
        <small>Event</small>
      </span>
      <small>HR</small>
      <small>SpO2</small>
    </>
  ),
};
const REPORTS = {
  className: 'reports',
  row: reportRow,
  titles: (
    <>
      <small>Name</small>
      <small>Size</small>
    </>
  ),
};
interface ListProps<E> {
  readonly of: {readonly className: string; readonly row: (entry: E) => TickRow; readonly titles: ReactNode};
  readonly entries: readonly E[];
  /**
   * The summary gives neither `ticked` nor `onTick`: its entries are shown, not chosen.
   */
  readonly ticked?: ReadonlySet<string>;
  readonly onTick?: (ticked: ReadonlySet<string>) => void;
  /** Stands in place of a list without rows. */
  readonly none: string;
}
function List<E>({of: {row, ...look}, entries, ticked, onTick, none}: ListProps<E>) {
  // Rows are built again only when the entries change, not with each tick.
  const rows = useMemo(() => entries.map(row), [entries, row]);
  if (!rows.length) return <p className="empty">{none}</p>;
  return (
    <div {...phiMark(true)}>
      <TickList {...look} rows={rows} ticked={ticked} onTick={onTick} allLabel="Import All" />
    </div>
  );
}

/** The entries that are switched on: at first those that `starts` names, then what the crew makes of it. */
function useTicked<E extends {readonly id: number}>(entries: readonly E[], starts: (entry: E) => boolean) {
  // Undefined until the first tick, and until then the set follows `entries`, which may still be
  // loading. With entries 1, 2 and 3, of which `starts` names 1 and 3, `ticked` is {'1', '3'};
  // after a change to {'3'}, `chosen` is entry 3 alone. An emptied set stays empty, because `??`
  // replaces only a missing one.
  const [changed, tick] = useState<ReadonlySet<string>>();
  const ticked = changed ?? new Set(entries.filter(starts).map(({id}) => String(id)));
  return {ticked, tick, chosen: entries.filter(({id}) => ticked.has(String(id)))};
}

function EventSelectionStep({cancel, go}: StepProps) {
  const {put} = useApp();
  const {isLoading, loadedEvents, eventsList, selectedEvents} = useImport();
  // Kept as it was when the step appeared: `loadedEvents` changes while the step is open, and a
  // live value would switch the rule from `importByDefault` to the stored choice before the crew
  // has ticked anything.
  const [isFirst] = useState(!loadedEvents);
  const {ticked, tick, chosen} = useTicked(eventsList, event =>
    isFirst ? event.importByDefault : selectedEvents.some(({id}) => id === event.id),
  );
  useLayoutEffect(() => {
    log('The user is on the event selection screen');
    put(set.GET_EVENTS_AND_REPORTS_RESULTS());
  }, [put]);
  const back = () => {
    // Both lists and the chosen reports belong to the power-on time that can now be replaced, so
    // they are emptied before the first step returns. Ticks made here aren't stored on this way.
    put(batch([set.SET_EVENTS_LIST_RESULTS([]), set.SET_REPORTS_LIST_RESULTS([]), set.SET_SELECTED_REPORTS([])]));
    go(0);
  };
  const next = () => {
    // The only place that stores the ticked events; the summary reads them from the state.
    put(set.SET_SELECTED_EVENTS(chosen));
    go(2);
  };
  // Until the events are there, Next is disabled and keeps its name. "Skip" appears only for a
  // loaded list with nothing ticked.
  const isThere = loadedEvents && !isLoading;
  return (
    <Frame
      buttons={
        <>
          {cancel}
          <Button label={text('common.buttons.Back')} onClick={back} />
          <Button label={chosen.length || !isThere ? text('common.buttons.Next') : 'Skip'} primary disabled={!isThere} onClick={next} />
        </>
      }
    >
      {isThere ? <List of={EVENTS} entries={eventsList} ticked={ticked} onTick={tick} none={text('ekg.noEvents')} /> : <Waiting />}
    </Frame>
  );
}

function ReportSelectionStep({cancel, go}: StepProps) {
  const {put} = useApp();
  const {visitedReports, reportsList, selectedReports} = useImport();
  // Fixed on the first render, before the effect below marks the step as visited. A first visit
  // starts with all reports ticked; a later one starts with the stored choice, even if that is
  // empty.
  const [isFirst] = useState(!visitedReports);
  const {ticked, tick, chosen} = useTicked(reportsList, report => isFirst || selectedReports.some(({id}) => id === report.id));
  useEffect(() => {
    log('The user is on the report selection screen');
    put(set.SET_VISITED_REPORTS(true));
  }, [put]);
  // Makes the handler for a step number. Unlike in the events step, both ways store the ticks, so
  // going back to the events and forward again keeps them.
  const leave = (step: number) => () => {
    put(set.SET_SELECTED_REPORTS(chosen));
    go(step);
  };
  return (
    <Frame
      buttons={
        <>
          {cancel}
          <Button label={text('common.buttons.Back')} onClick={leave(1)} />
          <Button label={chosen.length ? text('common.buttons.Next') : 'Skip'} primary onClick={leave(3)} />
        </>
      }
    >
      <List of={REPORTS} entries={reportsList} ticked={ticked} onTick={tick} none={text('ekg.noReports')} />
    </Frame>
  );
}

function ImportSummaryStep({cancel, go}: StepProps) {
  const app = useApp();
  const goTo = useGo();
  const {selectedEvents, selectedReports, selectedPowerOnTime} = useImport();
  const [isImporting, setImporting] = useState(false);
  useEffect(() => log('The user is on the import summary / confirmation screen'), []);
  const run = async () => {
    setImporting(true);
    const isStored = await saveMonitorImport(app);
    setImporting(false);
    // If nothing was stored, the summary stays with its buttons enabled again, and the crew can
    // press Import once more.
    if (!isStored) return;
    // Counts the entries of the render in which Import was pressed, whatever has become of the
    // state since.
    const what = `${selectedEvents.length} events and ${selectedReports.length} reports`;
    log(`The user has imported ${what} from ECG ${selectedPowerOnTime?.id} on service ${selectedPowerOnTime?.serviceId}`);
    goTo(TabRoutes.TIMELINE_TAB);
  };
  return (
    <Frame
      buttons={
        <>
          {cancel}
          <Button label={text('common.buttons.Back')} disabled={isImporting} onClick={() => go(2)} />
          <Button label={isImporting ? 'Importing...' : 'Import'} primary disabled={isImporting} onClick={() => void run()} />
        </>
      }
    >
      <div className="abreast">
        <section>
          <h2 className="section-title">Events</h2>
          <List of={EVENTS} entries={selectedEvents} none={text('ekg.noEventsSelected')} />
        </section>
        <section>
          <h2 className="section-title">Reports</h2>
          <List of={REPORTS} entries={selectedReports} none={text('ekg.noReportsSelected')} />
        </section>
      </div>
      {isImporting && <Spinner label="Importing..." />}
    </Frame>
  );
}

/**
 * The position is the step's number: the calls of `go` with 0 to 3 and the order of `skipped` rely
 * on it, so a step that is added or moved needs changes there, too.
 */
const STEPS = [
  {title: 'ECGs | Cloud Download', name: 'Monitor', Step: PowerOnTimeStep},
  {title: 'ECGs | Events', name: 'Events', Step: EventSelectionStep},
  {title: 'ECGs | Reports', name: 'Reports', Step: ReportSelectionStep},
  {title: 'ECGs | Summary', name: 'Import', Step: ImportSummaryStep},
] as const;

/** Takes over what a monitor has recorded, in four steps. */
export default function EKGImportPage() {
  const {put} = useApp();
  // Undefined until the reset is done. Nothing is drawn before that, so the first step can't mount
  // with leftovers and fill its filters only to have them cleared.
  const [step, go] = useState<number>();
  const {selectedPowerOnTime, selectedEvents, selectedReports, hasFailed} = useImport();
  // Who comes back from the help guide begins anew.
  useLayoutEffect(() => {
    put(set.RESET_EKG_AFTER_FLOW_COMPLETES());
    go(0);
  }, [put]);
  useLeave(() => put(set.RESET_EKG_AFTER_FLOW_COMPLETES()));
  useEffect(() => {
    // A failure ends the whole flow by returning to the page before it, just as Cancel does.
    if (hasFailed) history.back();
  }, [hasFailed]);
  const shown = step === undefined ? undefined : STEPS[step];
  if (!shown || step === undefined) return null;
  const cancel = () => {
    log('The user has cancelled out of the ECG flow');
    history.back();
  };
  // Goes by step number; the last step has no entry and so is never skipped. With two events and
  // no reports it is [false, false, true]. A step ahead counts as skipped as well while nothing of
  // it is chosen, so `Stepper` also gets the current step.
  const skipped = [false, !selectedEvents.length, !selectedReports.length];
  return (
    <div className="page monitor-import" id="EKGImportPage" data-testid="EKGImport">
      <header>
        <PcrTitleHeader />
        <Toolbar title={shown.title} />
        <Stepper steps={STEPS.map(({name}, n) => ({name, skipped: skipped[n]}))} current={step} />
        {step > 0 && selectedPowerOnTime && <PowerOnTimeItem powerOnTime={selectedPowerOnTime} />}
      </header>
      <shown.Step cancel={<Button label={text('common.buttons.Cancel')} onClick={cancel} />} go={go} />
    </div>
  );
}
