import {getCurrentDate, getCurrentTime} from '../../platform/dateTime';
import {slice} from '../../platform/slice';
import {steadyNow} from '../../platform/steadyClock';
import {noOptions, type PicklistOption} from '../../reference/picklistOption';
import {type ButtonRow, infoOf, optionInInfo, optionWith} from '../../report/engine/pressing';
import type {State} from '../../state';
import {type QuickActionProps, secondOf, warnsAfter} from './face';

/** A button as it stands; reports hold it as its last press left it. */
export interface QuickActionButtonRecord extends Pick<ButtonRow, 'id' | 'buttonCol' | 'buttonRow' | 'procName' | 'comments' | 'maxTimes'> {
  readonly key: string;
  readonly type: 'quickAction';
  readonly props: QuickActionProps & {
    readonly procId: ButtonRow['procedureAction'];
    readonly procedureAction: ButtonRow['procedureAction'];
    readonly option?: PicklistOption | null;
    readonly doseObj: string;
    readonly routeId: string;
    readonly buttonId: number;
    readonly showCount: true;
    readonly showToastMessage: true;
    readonly parentQuickAction: string;
    readonly currentDate?: string;
  };
}

/** A warning that a button's time is up, from the given second on until the crew closes it. */
interface Expiry {
  readonly key: string;
  readonly id: number;
  readonly label: string;
  readonly message: string;
  readonly at: number;
}

const initial = {
  /** The service's pages and all their buttons. */
  quickActions: noOptions,
  quickActionButtons: [] as readonly ButtonRow[],
  selectedQuickActionId: null as PicklistOption['id'],
  /** The buttons pressed since the report was opened, the last one at the end. */
  savedQuickActionButtons: [] as readonly QuickActionButtonRecord[],
  expiries: [] as readonly Expiry[],
  /** Said of the last press that was stored. */
  news: null as {readonly key: string; readonly message: string} | null,
};

export const expiryText = ({parentQuickAction, label, title2}: QuickActionButtonRecord['props']) =>
  `${parentQuickAction} ${label} ${title2 ?? ''} timer has expired`;
function withExpiry(expiries: readonly Expiry[], {key, id, props}: QuickActionButtonRecord): readonly Expiry[] {
  const {label, savedTime = 0} = props;
  const pressed = secondOf(savedTime);
  const at = pressed + warnsAfter(props);
  if (!Number.isFinite(at)) return expiries;
  // The press is the answer to the button's own warning; another button of the same name may still wait for its.
  const others = expiries.filter(expiry => expiry.id !== id && (expiry.label !== label || expiry.at <= pressed));
  return [...others, {key: `${key} ${savedTime}`, id, label, message: `"${expiryText(props)}" `, at}];
}

export const quickActions = slice('quickActions', initial, e => ({
  FILTER_QUICK_ACTION_BUTTONS: e.set('selectedQuickActionId'),
  SET_SELECTED_QUICK_ACTION_BUTTON_ID: e.event<{readonly payload: string}>(),
  SET_SELECTED_QUICK_ACTION_BUTTON: e.run(
    (state, {selectedQuickActionButton: pressed}: {readonly selectedQuickActionButton: QuickActionButtonRecord}) => ({
      ...state,
      savedQuickActionButtons: [...state.savedQuickActionButtons.filter(({id}) => id !== pressed.id), pressed],
      expiries: withExpiry(state.expiries, pressed),
    }),
  ),
  // The service's buttons are the same in the next report.
  RESET_STATE: e.reset(({quickActions, quickActionButtons}) => ({quickActions, quickActionButtons})),
}));

/** A dose as crews read it. */
function doseOf(row: ButtonRow, {options}: State): string {
  const {dose, unit} = infoOf(row);
  return `${dose} ${optionWith(options.addMedicationAdministeredOptions.doseUnitOptions, unit)?.name?.toLowerCase() ?? ''}`;
}
function secondLine({procName, procInfo, title2}: ButtonRow, dose: string) {
  if (procName !== 'Medication' || !procInfo) return title2;
  return title2 && dose.trim() ? `${title2}\n\n${dose}` : dose;
}
const isSpent = (count: number, {maxTimes}: Pick<ButtonRow, 'maxTimes'>) => Boolean(maxTimes && count >= maxTimes);

/** A button before its first press. */
export function newButton(row: ButtonRow, state: State): QuickActionButtonRecord {
  const {id, procName, procedureAction, procInfo, timeToWarn} = row;
  const dose = procInfo ? doseOf(row, state) : '';
  const count = Number(row.count) || 0;
  return {
    key: String(id),
    type: 'quickAction',
    id,
    procName,
    buttonCol: row.buttonCol,
    buttonRow: row.buttonRow,
    comments: row.comments,
    maxTimes: row.maxTimes,
    props: {
      procId: procedureAction,
      procedureAction,
      label: row.title1,
      title2: secondLine(row, dose),
      ...(procName?.toLowerCase() === 'immobilization'
        ? {option: optionInInfo(state.options.immobilizationOptions.optionOptions, row)}
        : {}),
      doseObj: dose,
      routeId: procInfo?.split('|')[4] ?? '',
      id: String(id),
      buttonId: id,
      action: quickActions.do.SET_SELECTED_QUICK_ACTION_BUTTON_ID.type,
      timer: true,
      startTime: {hours: 0, minutes: 0, seconds: 0},
      savedTime: row.savedTime,
      timerDirection: 'up',
      showCount: true,
      count,
      disabled: isSpent(count, row),
      showFlash: Number.isInteger(timeToWarn) && Number(timeToWarn) > 0,
      flashColor: 'nelv-red',
      showToastMessage: true,
      flashTimes: [{hours: '', minutes: String(timeToWarn ?? 0).padStart(2, '0'), seconds: '00'}],
      parentQuickAction: optionWith(state.quickActions.quickActions, row.quickActionPage)?.name ?? '',
    },
  };
}
export function pressed(button: QuickActionButtonRecord): QuickActionButtonRecord {
  const count = button.props.count + 1;
  const stamp = {savedTime: steadyNow(), savedTimeString: getCurrentTime(), currentDate: getCurrentDate()};
  const spent = isSpent(count, button) ? ({disabled: true, color: 'grey'} as const) : {};
  return {...button, props: {...button.props, ...stamp, count, ...spent}};
}

/** Kinds that have no page here. */
const NOT_SHOWN = ['Blood Administration', 'Critical Care'];
/** The rows of a page as the service has laid them out; a phone has room for one run of 21 buttons. */
export function buttonRows(buttons: readonly ButtonRow[], page: PicklistOption['id'], isWide: boolean): readonly (readonly ButtonRow[])[] {
  const shown = buttons.filter(({quickActionPage, procName}) => quickActionPage === page && !NOT_SHOWN.includes(procName ?? ''));
  const rows = [1, 2, 3, 4, 5].map(n => shown.filter(({buttonRow}) => buttonRow === n).toSorted((a, b) => a.buttonCol - b.buttonCol));
  return (isWide ? rows : [rows.flat().slice(0, 21)]).filter(row => row.length);
}
