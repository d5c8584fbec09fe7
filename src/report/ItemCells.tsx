/*
 * Draws one item of the log as cells: when it happened and what it was if the item has `grid` set,
 * otherwise a note whose time comes from its text. Both forms send their time through one hook,
 * which treats seconds as the service is configured. What the item itself doesn't carry, such as
 * the edited keys and the wasted medications, is read from the state by the item's key.
 */
import Check from 'lucide-react/icons/check';
import {stripSeconds} from '../platform/dateTime';
import {useValue} from '../platform/useApp';
import {type Entry, kindOf} from '../reference/entryKinds';
import type {PicklistOption} from '../reference/picklistOption';
import {entriesOf, patientOf} from './engine/patient';
import {storedReport} from './engine/storedReport';
import type {TimelineItem, TimelineKeyValue} from './engine/timeline';
import './timeline.css';

interface ItemProps {
  readonly item: TimelineItem;
}

/**
 * It reads the settings through a hook, so call it on every render and not under a condition. An
 * absent time counts as empty text.
 */
const useShownTime = (time = '') =>
  useValue(({configurations}) => stripSeconds(time, Boolean(configurations.serviceConfig.DISPLAY_SECONDS)));

/**
 * The id made from the key and `_col` is looked up elsewhere: the log scrolls to it and the time
 * popover anchors at it, so the three must change together. "Unknown" needs a flag with neither
 * time nor date; without a flag such a cell stays blank.
 */
function When({item: {key, labelHeader, subHeader: date, labelHeaderFlag: flag}}: ItemProps) {
  const time = useShownTime(labelHeader);
  // An edited key turns 10:15 into (10:15)*.
  const isMoved = useValue(({timeline}) => timeline.editedKeys.includes(key));
  return (
    <span id={`${key}_col`}>
      {flag && (
        <span className="status-chip">
          <Check className="icon" />
          {flag}
        </span>
      )}
      {flag && !time && !date ? (
        <i>
          <small>Date & Time</small>
          <small>Unknown</small>
        </i>
      ) : (
        <>
          <b>{isMoved ? <i>({time})*</i> : time}</b>
          <small>{date}</small>
        </>
      )}
    </span>
  );
}

/** A value, not only the sign between two. */
const isRead = ({value}: TimelineKeyValue) => /\w/.test(value);

type Medications = Entry & {
  readonly addMedicationAdministeredData?: readonly {readonly medication: PicklistOption | null; readonly wasted: boolean}[];
};
/** The log's text names what was discarded like what the patient got: all who read reports know it in that form. */
function Wasted({entry}: {readonly entry: string}) {
  // A missing report, entry or list ends in empty text, and then nothing is drawn. Of two rows A,
  // wasted, and B, not wasted, only A is named.
  const names = useValue(state => {
    const report = storedReport(state);
    const medications: readonly Medications[] = report ? entriesOf(patientOf(report), kindOf('Medication')) : [];
    const rows = medications.find(({key}) => key === entry)?.addMedicationAdministeredData ?? [];
    return rows.flatMap(({medication, wasted}) => (wasted && medication?.name) || []).join(', ');
  });
  return (
    names && (
      <small className="described">
        <b>Wasted: {names}</b>
      </small>
    )
  );
}

/**
 * One value with a letter or digit is enough for the readings form: 120/80 counts, a lone slash
 * doesn't. All pairs are then shown, the empty ones with a blank that keeps their line.
 */
const What = ({item: {key, itemType, event, eventSubHeader, keyValues, paragraph}}: ItemProps) =>
  keyValues?.some(isRead) ? (
    <span className="readings">
      <b className="tablet-only">{event}</b>
      {keyValues.map(({key, value, hideOnMobile}) => (
        <span key={key} className={hideOnMobile && 'tablet-only'}>
          <small>{key}</small>
          <b>{value || '\u00a0'}</b>
        </span>
      ))}
      <small className="tablet-only">{paragraph}</small>
    </span>
  ) : (
    <span>
      <b>{event}</b>
      {itemType === 'Medications' && <Wasted entry={key} />}
      <small className="described">{eventSubHeader ?? paragraph}</small>
    </span>
  );

/** It stands for no entry and has its time in its text. */
const Note = ({item: {labelHeader, subHeader, paragraph}}: ItemProps) => (
  <>
    <b>{useShownTime(paragraph)}</b>
    <span>
      <b>{labelHeader}</b>
      <small className="described">{subHeader}</small>
    </span>
  </>
);

/** When something happened, and what. */
export const ItemCells = (props: ItemProps) =>
  props.item.grid ? (
    <>
      <When {...props} />
      <What {...props} />
    </>
  ) : (
    <Note {...props} />
  );
