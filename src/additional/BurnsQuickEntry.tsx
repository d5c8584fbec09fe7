/*
 * Lists the regions of the current side with a switch and a choice of degree, and shows the total
 * burned surface as a heading. Switch and segments both write through setRuleOfNinesDegree, which
 * gets the burns as they are at the press.
 */
import {SegmentButtons} from '../controls/choices/SegmentButtons';
import {SwitchRow} from '../controls/Switch';
import {useApp, useValue} from '../platform/useApp';
import {type Degree, regionsInView, setRuleOfNinesDegree} from './burns';

/**
 * The ids run from 3 to 5 and are not the degrees; `degree` is what gets recorded, and `name`
 * marks the selected segment.
 */
const DEGREES = ([1, 2, 3] as const).map((degree, n) => ({id: n + 3, name: ['1st', '2nd', '3rd'][n] ?? '', degree}));

export function BurnsQuickEntryHeader() {
  const score = useValue(state => state.burns.tbsaScore);
  return (
    <div className="pad-head">
      <h2>Burns - ‘Rule of Nines’</h2>
      <span>
        TBSA: <b>{score} %</b>
      </span>
    </div>
  );
}
/** The regions of the side that is looked at, a line each. */
export function BurnsQuickEntry() {
  const {put, state} = useApp();
  const {bodyView, burnsColorData} = useValue(state => state.burns);
  return (
    <ul>
      {regionsInView(bodyView).map(region => {
        // No entry counts as 0: the switch is off and the segments are disabled. Switching on
        // starts at first degree.
        const degree = burnsColorData[region.key] ?? 0;
        const name = region.name.replace('Pelvis/Gu', 'Pelvis/GU');
        // The record passed on carries the corrected name too, while its `key` stays as it was.
        const burn = (degree: Degree) => put(setRuleOfNinesDegree(state().burns, {...region, name}, degree));
        return (
          <li key={region.key}>
            <SwitchRow label={name} checked={degree > 0} onChange={on => burn(on ? 1 : 0)} />
            <SegmentButtons
              label={`Degree of ${name}`}
              segments={DEGREES}
              selected={DEGREES.find(row => row.degree === degree)?.name ?? ''}
              disabled={degree === 0}
              onChange={({degree}) => burn(degree)}
            />
          </li>
        );
      })}
    </ul>
  );
}
