/*
 * Turns a press of a quick-action button into a stored button record and, where the button
 * documents something, an entry in the report. The first watcher finds the button, queues the
 * press under the open report's id and dispatches the pressed button, which starts both the save
 * and the notification of its expiry. The save takes all presses queued for its report, writes
 * them together, then refreshes the timeline and announces the last one that made an entry.
 */
import {noteSetters} from '../../fieldrules/rules';
import {device} from '../../platform/device';
import type {PcrDocument} from '../../platform/pcrStore';
import {clockAt} from '../../platform/steadyClock';
import {type Job, type Watcher, watcher} from '../../platform/store';
import {openReportId} from '../../report/engine/home';
import {patientOf, withPatient} from '../../report/engine/patient';
import type {ButtonRow, Pressed} from '../../report/engine/pressing';
import {changeReport} from '../../report/engine/saves';
import {showTimeline} from '../../report/engine/showTimeline';
import {upsert} from '../../report/engine/timeline';
import {pressVitals} from '../../report/vitals';
import {text} from '../../resources/text';
import type {State} from '../../state';
import {procedures} from '../kinds';
import {warnsAfter} from './face';
import {expiryText, newButton, pressed, type QuickActionButtonRecord, quickActions} from './quickActions';

const set = quickActions.do;

/** A press on its way into the report: the button as it leaves it, and the entry that it documents. */
interface Press {
  readonly button: QuickActionButtonRecord;
  readonly entry: Pressed | undefined;
}
/** A slow device writes more slowly than a crew presses: all that wait for the same report go in one write. */
const waiting = new Map<string, readonly Press[]>();

function pressOf(row: ButtonRow, button: QuickActionButtonRecord, at: State): Press {
  const {currentDate: date = '', savedTimeString: time = ''} = button.props;
  // A row without a procName documents vitals. Where no kind matches, or the kind has no press,
  // there is no entry and the button alone is stored.
  const press = row.procName == null ? pressVitals : procedures.find(({kind}) => kind.type === row.procName)?.press;
  const entry = press?.(row, {date, time}, at);
  // Each intubation is kept with the button that documented it, of other buttons only the last press.
  return {entry, button: entry && row.procName === 'Intubation' ? {...button, key: entry.key} : button};
}
function withPress(report: PcrDocument, {button, entry}: Press): PcrDocument {
  // The button goes in first and the entry is written onto that result, so both changes end up in
  // the same report.
  const buttons = patientOf(report).quickActionsList as readonly QuickActionButtonRecord[] | undefined;
  const changed = withPatient(report, {quickActionsList: upsert(buttons, button)});
  return entry ? entry.write(changed) : changed;
}

const nameOf = ({button: {props}}: Press) => [props.label, props.title2].filter(Boolean).join(' ');
export const lostPress = (name: string) =>
  `${name} could not be stored on this device. Please free some storage. It is tried again at the next press and when the chart is closed.`;

async function savePresses({at, state, put}: Job) {
  const pcrId = openReportId(at);
  const presses = waiting.get(pcrId);
  // An earlier run may have taken this press along with its own.
  if (!presses) return;
  // Emptied before the first await, so that presses made during the write start a new list.
  // Deleting afterwards would drop them unwritten.
  waiting.delete(pcrId);
  // Several presses may bring the same setters; the Set passes each on once.
  noteSetters(state, put, [...new Set(presses.flatMap(({entry}) => entry?.setters ?? []))]);
  const keys = presses.map(({button, entry}) => entry?.key ?? button.key).join();
  const lost = lostPress(presses.map(nameOf).join(', '));
  const report = await changeReport({at, state, put}, 'savePresses', report => presses.reduce(withPress, report), {entry: keys, lost});
  // If another report was opened during the write, its timeline and news must not show presses
  // that were made for this one.
  if (!report || openReportId(state()) !== pcrId) return;
  showTimeline(report, {state, put});
  const last = presses.findLast(({entry}) => entry);
  if (last) put(set.SET_NEWS({key: keys, message: nameOf(last) + text('quickActions.toastLabel')}));
}

async function notifyOfExpiry({action, state}: Job<ReturnType<typeof set.SET_SELECTED_QUICK_ACTION_BUTTON>>) {
  const {selectedQuickActionButton: button} = action;
  const {props, id} = button;
  const after = warnsAfter(props);
  // A button without a time to warn has an infinite wait and stops here, before the permission is
  // even asked for.
  if (!Number.isFinite(after) || (await device.notifications.permission()) !== 'granted') return;
  // Pressed again meanwhile, or the report was left.
  if (!state().quickActions.savedQuickActionButtons.includes(button)) return;
  // The wait is in seconds, the saved time in milliseconds: a press at 10:00:00 with 90 seconds to
  // the warning adds 90000 and falls due at 10:01:30.
  const at = clockAt((props.savedTime ?? 0) + after * 1000);
  // With the button's own id it takes the place of the notification of the press before.
  await device.notifications.schedule({id, title: text('notifications.appTitle'), body: expiryText(props), at});
}

export const quickActionWatchers: readonly Watcher[] = [
  watcher({
    name: 'pressQuickActionButton',
    on: [set.SET_SELECTED_QUICK_ACTION_BUTTON_ID],
    run: ({action, state, put}) => {
      const {quickActionButtons, savedQuickActionButtons} = state().quickActions;
      // The payload is compared as text, so a row with the numeric id 7 is found by '7'.
      const row = quickActionButtons.find(({id}) => String(id) === action.payload);
      // A button pressed before goes on from its saved record; a new one is made for the first
      // press alone.
      const button = row && (savedQuickActionButtons.find(({id}) => id === row.id) ?? newButton(row, state()));
      if (!button || button.props.disabled) return;
      const selectedQuickActionButton = pressed(button);
      const pcrId = openReportId(state());
      // This must precede the dispatch below, since savePresses gives up when it finds nothing
      // waiting. Appending keeps the presses in the order in which they are written.
      waiting.set(pcrId, [...(waiting.get(pcrId) ?? []), pressOf(row, selectedQuickActionButton, state())]);
      put(set.SET_SELECTED_QUICK_ACTION_BUTTON({selectedQuickActionButton}));
    },
  }),
  watcher({name: 'savePresses', on: [set.SET_SELECTED_QUICK_ACTION_BUTTON], lock: true, run: savePresses}),
  watcher({name: 'notifyOfExpiry', on: [set.SET_SELECTED_QUICK_ACTION_BUTTON], run: notifyOfExpiry}),
];
