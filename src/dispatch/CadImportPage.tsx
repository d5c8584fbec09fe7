/*
 * Lists the records of the dispatch system and takes the chosen fields of one of them over into
 * the open report. Opening the page fetches the records into the store. A press on a row works out
 * the fields it offers and opens them in a popup, and saving there runs the import, after a
 * question if the report already holds imported fields. What the crew is choosing lives in the
 * page's own state, while records, loading and failure come from the store. A stored import leads
 * back to the chart, and any other outcome leaves the crew on the page.
 */
import './CadImportPage.css';
import Check from 'lucide-react/icons/check';
import TriangleAlert from 'lucide-react/icons/triangle-exclamation-point';
import {type ReactNode, useEffect, useRef, useState} from 'react';
import {ListPopup} from '../controls/choices/ListPopup';
import {ListEnd} from '../controls/ListEnd';
import {Spinner} from '../controls/Spinner';
import {BackButton, Toolbar} from '../controls/Toolbar';
import type {CadField, CadRecord} from '../platform/api';
import {showAlert} from '../platform/failures';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {Logger} from '../platform/logger';
import {useGo, useLeave} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {alertText, text} from '../resources/text';
import {cadImport, fetchRecords, importCadData, offeredFields, offersAllUnits} from './cadImport';
import {linesOf, recordId} from './cadRecord';
import {importedFields} from './withCadData';

/** Records drawn before the crew has scrolled that far. */
const PAGE = 10;

/**
 * The box keeps no state of its own: it draws `checked` and reports the opposite when pressed, so
 * the owner has to store the new value for the tick to move.
 */
interface TickProps {
  readonly checked: boolean;
  readonly onChange: (checked: boolean) => void;
  readonly disabled?: boolean;
  readonly testId?: string;
  readonly children: ReactNode;
}
const Tick = ({checked, onChange, disabled, testId, children}: TickProps) => (
  // biome-ignore lint/a11y/useSemanticElements: the row is what is pressed
  <button
    type="button"
    className="row"
    role="checkbox"
    aria-checked={checked}
    disabled={disabled}
    data-testid={testId}
    onClick={() => onChange(!checked)}
  >
    <span className="checkbox" data-checked={checked || undefined}>
      <Check className="icon" />
    </span>
    <span>{children}</span>
  </button>
);

interface FieldsProps {
  readonly fields: readonly CadField[];
  readonly onCancel: () => void;
  /**
   * Gets the ticked fields only; those left unticked are missing from the list.
   */
  readonly onSave: (chosen: readonly CadField[]) => void;
}
/** What is to be taken over of a record. */
function Fields({fields, onCancel, onSave}: FieldsProps) {
  /** What the crew has ticked or unticked itself; the other boxes are as they are offered. */
  const [byHand, setByHand] = useState<Readonly<Record<string, boolean>>>({});
  // The crew's own choice wins even when it is false, which is why `??` is used and not `||`: a
  // field offered as ticked and then unticked by hand stays unticked.
  const isTicked = ({id, performImport}: CadField) => byHand[id] ?? performImport;
  return (
    <>
      <div className="toolbar">
        <h1>CAD Import</h1>
      </div>
      <div className="content">
        <ul className="list columns">
          {fields.map(field => (
            <li key={field.id}>
              <Tick
                checked={isTicked(field)}
                disabled={!field.isAllowedToToggleImport}
                onChange={on => setByHand({...byHand, [field.id]: on})}
              >
                {field.displayLabel}
                {!field.isAllowedToToggleImport && <small>*Default import</small>}
              </Tick>
            </li>
          ))}
        </ul>
      </div>
      <div className="footer-bar">
        <div className="buttons">
          <button type="button" className="button" id="multiselect-modal-cancel-button" data-testid="MultiSelectCancel" onClick={onCancel}>
            {text('common.buttons.Cancel')}
          </button>
          <button
            type="button"
            className="button primary"
            id="multiselect-modal-save-button"
            data-testid="MultiSelectSave"
            onClick={() => onSave(fields.filter(isTicked).map(field => ({...field, performImport: !byHand[field.id]})))}
          >
            {text('common.buttons.Save')}
          </button>
        </div>
      </div>
    </>
  );
}

interface RecordRowProps {
  readonly record: CadRecord;
  /**
   * The pressed row goes along with the record, because the page anchors the popup to it.
   */
  readonly onOpen: (record: CadRecord, row: HTMLElement) => void;
}
function RecordRow({record, onOpen}: RecordRowProps) {
  // A switch of the service's configuration; a missing value counts as false.
  const showSeconds = useValue(({configurations}) => Boolean(configurations.serviceConfig.DISPLAY_SECONDS));
  return (
    <li>
      <button
        type="button"
        className="row record"
        data-testid={`CadRecord_${recordId(record)}`}
        onClick={event => onOpen(record, event.currentTarget)}
      >
        {linesOf(record, showSeconds).map(({label, value, isWide, isPublic}) => (
          <span key={label} className={isWide ? 'wide' : undefined}>
            <small>{label}</small>
            <b {...phiMark(!isPublic)}>{value}</b>
          </span>
        ))}
      </button>
    </li>
  );
}
/**
 * Draws the records in steps. Of 25 records it shows 10, then 20 once the end of the list is seen,
 * then all 25, since `slice` stops at the last one and 30 is more than there are. The changing
 * `key` mounts a new list end at each step, so that each one can report being seen for itself.
 */
function Records({onOpen}: Pick<RecordRowProps, 'onOpen'>) {
  const records = useValue(state => state.options.cadImportOptions.data);
  const [drawn, setDrawn] = useState(PAGE);
  // Has to stay below the hooks, which React needs to run in the same order on every render.
  if (!records.length) return null;
  return (
    <ul className="list cad-records">
      {records.slice(0, drawn).map(record => (
        <RecordRow key={recordId(record)} record={record} onOpen={onOpen} />
      ))}
      {records.length > drawn && <ListEnd key={drawn} onSeen={() => setDrawn(drawn + PAGE)} />}
    </ul>
  );
}

function UnitSwitch() {
  const {put, state} = useApp();
  const isOffered = useValue(offersAllUnits);
  const isOff = useValue(state => state.cadImport.disableUnitFilteringFlag);
  // `fetchRecords` is handed the state from before the batch is put, so the new flag isn't in it
  // yet. The actions it returns stand behind the one that sets the flag.
  const change = (next: boolean) => put(batch([cadImport.do.SET_DISABLE_UNIT_FILTERING_FLAG(next), ...fetchRecords(state())]));
  return (
    isOffered && (
      <div className="subbar">
        <Tick checked={isOff} testId="DisableUnitFiltering" onChange={change}>
          Disable Unit Filtering
        </Tick>
      </div>
    )
  );
}

/** Fills the report from a record of the dispatch system. */
export default function CadImportPage() {
  const app = useApp();
  const go = useGo();
  const {isLoading, failure, responseMessage} = useValue(state => state.cadImport);
  const [fields, setFields] = useState<readonly CadField[]>([]);
  const [isChoosing, setIsChoosing] = useState(false);
  const [isImporting, setIsImporting] = useState(false);
  // The row pressed last, kept in a ref because changing it need not draw the page again.
  const row = useRef<HTMLElement>(null);
  // Doubles as the sign that the page is still there: React sets it to null when the page is
  // unmounted.
  const page = useRef<HTMLDivElement>(null);

  // `void` drops the result of `put`, as an effect may return nothing but a clean-up function.
  useEffect(() => void app.put(batch(fetchRecords(app.state()))), [app]);

  useLeave(() => app.put(cadImport.do.RESET_STATE()));
  // Without an argument the chart is opened with no route state; after an import the news travels
  // in that state for the chart to read.
  const leave = (passed?: object) => go(TabRoutes.CHART_ROUTE, passed && {state: passed});
  // User and service are read when the line is written, not when the page was drawn.
  const log = (what: string) => {
    const {userId, serviceId} = app.state().user;
    Logger.sensitive(`CAD Import ${what} by user: ${userId} in service: ${serviceId}`);
  };
  // Serves both ways of backing out, the popup's button and the question about overwriting. For
  // the latter the popup is closed already, and closing it again changes nothing.
  const cancel = () => {
    setIsChoosing(false);
    log('cancelled');
  };
  const run = async (chosen: readonly CadField[]) => {
    // The import is started first and awaited only after the spinner is up, so the spinner covers
    // the whole wait.
    const importing = importCadData(app, chosen);
    setIsImporting(true);
    const isStored = await importing;
    // Logged before the check for the page, because the import was stored even if the crew has
    // left meanwhile.
    if (isStored) log('saved');
    // The crew may have left for another page, or another chart.
    if (!page.current) return;
    setIsImporting(false);
    // Without this condition an import that wasn't stored would still take the crew away and
    // announce success.
    if (isStored) leave({news: text('cadImport.done')});
  };
  const save = (chosen: readonly CadField[]) => {
    // An open choice would keep the question out of reach.
    setIsChoosing(false);
    // Asks only if there is something to overwrite. The state is read at this moment, so fields
    // imported earlier on the same visit count as well.
    if (!importedFields(app.state().home.pcr).length) return void run(chosen);
    app.put(
      showAlert({
        ...alertText('cadImport.overwrites'),
        buttons: [
          {text: text('common.buttons.Cancel'), handler: cancel},
          {text: text('common.buttons.Ok'), handler: () => void run(chosen)},
        ],
      }),
    );
  };

  return (
    <div className="page" id="CadImportPage" ref={page}>
      <header>
        <PcrTitleHeader />
        <Toolbar title="CAD Import" start={<BackButton label={text('common.buttons.Close')} testId="Close" onClick={() => leave()} />} />
        <UnitSwitch />
      </header>
      <main className="content">
        <Records
          onOpen={(record, pressed) => {
            // The anchor is set before the popup is opened, so that the popup finds the pressed
            // row when it is first drawn open.
            row.current = pressed;
            // Worked out once per press from the state of that moment; later changes of the report
            // don't alter the list that is on show.
            setFields(offeredFields(record, app.state()));
            setIsChoosing(true);
          }}
        />
        {isLoading && (
          // Beside it the way back stays in reach.
          <div className="empty">
            <Spinner inline testId="Loader" />
          </div>
        )}
        {failure && !isLoading && (
          <div className="section banner warning" data-testid="SubmitChartFailure">
            <TriangleAlert className="icon" />
            <p>
              <b>{text('cadImport.pleaseFix')}</b>
              <br />
              {responseMessage}
            </p>
          </div>
        )}
      </main>
      <ListPopup
        open={isChoosing}
        onClose={() => setIsChoosing(false)}
        anchor={row}
        label="CAD Import"
        testIds={{modal: 'CadModal'}}
        forms={['form', 'form']}
      >
        <Fields fields={fields} onCancel={cancel} onSave={save} />
      </ListPopup>
      {isImporting && <Spinner testId="Loader" />}
    </div>
  );
}
