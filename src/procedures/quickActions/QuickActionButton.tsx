/*
 * Draws one button in two pressable halves, a face with timer and count and a caption with the
 * name, which dispatch the same action. The face follows the clock each second, while the button
 * around it uses the same seconds to learn whether its colour must change.
 */
import {type MouseEvent, useState} from 'react';
import {isBounce} from '../../controls/isBounce';
import type {Action} from '../../platform/slice';
import {steadyNow} from '../../platform/steadyClock';
import {useApp} from '../../platform/useApp';
import {faceText, type QuickActionProps, shownSeconds, warnsAfter} from './face';
import {useEachSecond} from './useEachSecond';
import './quickActions.css';

const Face = (props: QuickActionProps) => <span>{useEachSecond(now => faceText(props, now), props.count > 0)}</span>;

/** One press of it documents an entry or counts. */
export function QuickActionButton(props: QuickActionProps) {
  const {put} = useApp();
  const {label, title2, action, id, timer, count, color = 'nelv-blue', flashColor = color, disabled, savedTimeString} = props;
  const [shownAt] = useState(steadyNow);
  // A button without a time of its last press counts from the moment it was first shown;
  // shownSeconds would otherwise take 0 as the start.
  const timed = {...props, savedTime: props.savedTime ?? shownAt};
  const isLate = useEachSecond(now => shownSeconds(timed, now) >= warnsAfter(timed), timer && count > 0);
  const press = ({nativeEvent}: MouseEvent) => {
    // The payload is left out for a button without an id, such as those of the cardiac arrest
    // page.
    if (!isBounce(nativeEvent)) put({type: action, ...(id && {payload: id})} as Action);
  };
  const name = title2 ? `${label}\n${title2}` : label;
  return (
    <div
      className={`quick-action ${(isLate ? flashColor : color).replace('nelv-', '')}`}
      data-pressed={(count > 0 && !disabled) || undefined}
    >
      <button type="button" className="face" disabled={disabled} onClick={press}>
        <span className="visually-hidden">{name}</span>
        {timer && <Face {...timed} />}
        <span className="badge">{count}</span>
      </button>
      <button type="button" disabled={disabled} onClick={press}>
        <b>{name}</b>
        {savedTimeString && <small>{savedTimeString}</small>}
      </button>
    </div>
  );
}
