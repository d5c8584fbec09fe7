/*
 * Shows and records burned body surface in two ways, both on the same burns slice. The rule of
 * nines gives a whole region one degree by tapping a figure; the TBSA view gives each region a
 * share per degree with a slider. Both list the regions of the side held in `bodyView`, and both
 * can show the same summary and the form for further information. Handlers read the burns from
 * `state()` at the moment of the event and leave the computing to setRuleOfNinesDegree or
 * setTbsaDegreePercentage.
 */
import ChevronRight from 'lucide-react/icons/chevron-right';
import {Fragment, useEffect, useRef, useState} from 'react';
import {SegmentButtons} from '../controls/choices/SegmentButtons';
import {NumberPadToggleBox} from '../controls/fields/NumberPadToggleBox';
import {useSlider} from '../controls/fields/useSlider';
import {FieldGrid} from '../controls/rows/FormFields';
import {type Form, rowsOf, within} from '../controls/rows/formField';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {BACK_SIDE_CHIPS, FRONT_SIDE_CHIPS} from './bodyDiagrams';
import {BURN_FIGURE_BOX, BURN_SHAPES} from './burnFigure';
import {
  BURNS_BODY_VIEWS,
  type BurnRegion,
  type Burns,
  burns,
  type Degree,
  isOf,
  RULE_OF_NINES_PERCENTAGES,
  regionButton,
  regionsInView,
  setRuleOfNinesDegree,
  setTbsaDegreePercentage,
  shareLeft,
} from './burns';
import {RolloverBox} from './RolloverBox';
import {SideChip} from './SvgRenderer';

const set = burns.do;
const useBurns = () => useValue(state => state.burns);

const GROUPS = [
  ['Head:', 'head'],
  ['Arms:', 'arms'],
  ['Trunk:', 'trunk'],
  ['Legs:', 'legs'],
] as const;
/** How much of one side of the body is burned. */
function Totals({side}: {readonly side: 'Front' | 'Back'}) {
  const totals = useBurns();
  return (
    <div className="totals">
      <h2>{side}</h2>
      <dl>
        {GROUPS.map(([label, group]) => {
          // The field's name is put together from group and side: "arms" and "Front" give
          // `armsAnterior`. The second entries of GROUPS must therefore match the field names of
          // the slice.
          const total = totals[`${group}${side === 'Front' ? 'Anterior' : 'Posterior'}`];
          return (
            <div key={group} className={total ? undefined : 'none'}>
              <dt>{label}</dt>
              <dd>{total}%</dd>
            </div>
          );
        })}
      </dl>
    </div>
  );
}

/** The burned surface, by side and region, and by degree. */
export function BurnsSurfaceAreaSummary() {
  const {tbsaScore, firstDegree, secondDegree, thirdDegree} = useBurns();
  const details = [
    ['TBSA:', tbsaScore],
    ['1st : ', firstDegree],
    ['2nd : ', secondDegree],
    ['3rd : ', thirdDegree],
  ] as const;
  return (
    <div className="burn-summary">
      <Totals side="Front" />
      <RolloverBox
        pages={[
          {
            content: (
              <>
                <b>{tbsaScore}%</b>
                <small>Total Body Surface Area</small>
              </>
            ),
            swipeNextContent: (
              <>
                Burn Details <ChevronRight className="icon" />
              </>
            ),
          },
          {
            content: (
              <dl>
                {details.map(([label, share]) => (
                  <div key={label}>
                    <dt>{label}</dt>
                    <dd>{share}%</dd>
                  </div>
                ))}
              </dl>
            ),
          },
        ]}
      />
      <Totals side="Back" />
    </div>
  );
}

/**
 * These answers lie one level down in the burns slice, so `initial`, `record` and the `within` of
 * the rows must all point to the same nested record.
 */
const form: Form<Burns['additionalBurnInformation']> = {
  initial: burns.initial.additionalBurnInformation,
  record: state => state.burns.additionalBurnInformation,
  save: set.SAVE_BURNS,
};
const {single, toggle, number} = rowsOf(within(burns, 'additionalBurnInformation'));
const information = [
  single('burnType', 'Burn Type', {testId: 'burnType', wide: 'wide', options: ({options}) => options.burnOptions.burnTypeOptions}),
  toggle('singedNasalHair', 'Singed Nasal Hair'),
  toggle('carbonInMouth', 'Carbon in mouth'),
  toggle('poorVentilation', 'Poor ventilation'),
  number('coLevel', 'CO Level', {keys: '.', phi: true}),
];
export const AdditionalBurnInformationForm = () => <FieldGrid form={form} rows={information} />;

function BurnsBodyViewToggle() {
  const {put} = useApp();
  const {bodyView} = useBurns();
  return (
    <SegmentButtons
      label="Side of the body"
      testId="BurnsToggleButton"
      segments={BURNS_BODY_VIEWS}
      selected={bodyView.name}
      onChange={view => put(set.SET_BODY_VIEW(view))}
    />
  );
}

/**
 * Looked up by degree minus one, so the order matters: degree 2 reads "Second Degree". Degree 0
 * has no name here and must be caught before the lookup.
 */
const DEGREES = ['First Degree', 'Second Degree', 'Third Degree'];
/** Degrees are tapped in quick succession, yet no hand is faster than this: what follows sooner is a finger that bounces. */
const FASTEST = 100;
/** A tap burns a region by the next degree, the fourth heals it. */
function BurnFigure() {
  const {put, state} = useApp();
  const {bodyView, burnsColorData} = useBurns();
  const regions = regionsInView(bodyView);
  // Minus infinity makes the first tap infinitely late, so it never counts as a bounce.
  const tapped = useRef(Number.NEGATIVE_INFINITY);
  const burn = (region: BurnRegion, {timeStamp}: {readonly timeStamp: number}) => {
    // One time serves all regions, so a quick tap on a neighbor is dropped as well. The time is
    // stored before the check, so a bounce starts the wait anew: of taps at 0, 80 and 160 ms only
    // the first counts, because the third comes 80 ms after the second. A gap of exactly 100 ms
    // passes.
    const isBounce = timeStamp - tapped.current < FASTEST;
    tapped.current = timeStamp;
    if (isBounce) return;
    const {burns} = state();
    // A region without an entry counts as 0 and goes to 1; from 3 the sum is 4, and 4 % 4 gives 0.
    put(setRuleOfNinesDegree(burns, region, (((burns.burnsColorData[region.key] ?? 0) + 1) % 4) as Degree));
  };
  const sides = bodyView.id === 1 ? FRONT_SIDE_CHIPS : BACK_SIDE_CHIPS;
  return (
    <figure>
      <SideChip label={sides.firstChip} />
      {/* biome-ignore lint/a11y/useSemanticElements: a picture is no fieldset */}
      <svg className="body-diagram" viewBox={BURN_FIGURE_BOX} preserveAspectRatio="xMidYMin" role="group" aria-label={bodyView.name}>
        {regions.map(region => {
          const degree = burnsColorData[region.key] ?? 0;
          const d = BURN_SHAPES[region.key]?.path;
          return (
            <Fragment key={region.key}>
              {/* The smallest is smaller than a finger */}
              {RULE_OF_NINES_PERCENTAGES[region.locationId] === 1 && (
                // biome-ignore lint/a11y/noStaticElementInteractions: the region itself is the button
                <path className="margins" d={d} onClick={event => burn(region, event)} />
              )}
              {/* biome-ignore lint/a11y/useSemanticElements: a shape of a picture */}
              <path
                id={String(region.locationId)}
                d={d}
                role="button"
                tabIndex={0}
                aria-label={degree ? `${region.name}, ${DEGREES[degree - 1]}` : region.name}
                data-degree={degree || undefined}
                onClick={event => burn(region, event)}
                onKeyDown={event => {
                  // A path has no keyboard behavior of its own, so Enter and Space are handled
                  // here. Preventing the default keeps Space from scrolling the page. Key presses
                  // pass the same 100 ms check as taps.
                  if (event.key !== 'Enter' && event.key !== ' ') return;
                  event.preventDefault();
                  burn(region, event);
                }}
              />
            </Fragment>
          );
        })}
        {/* biome-ignore lint/a11y/noAriaHiddenOnFocusable: it cannot be focused */}
        <g aria-hidden="true">
          {regions.map(({key}) => {
            // The digits are drawn in a second pass after all shapes, because in SVG what comes
            // later covers what came before. They are hidden from screen readers, as the label of
            // each shape already tells the degree.
            const {x, y} = BURN_SHAPES[key] ?? {};
            const degree = burnsColorData[key];
            return degree ? (
              <text key={key} x={x} y={y} data-degree={degree}>
                {degree}
              </text>
            ) : null;
          })}
        </g>
      </svg>
      <SideChip label={sides.secondChip} />
    </figure>
  );
}

const VIEWS = [
  {id: 'burn-selections', name: 'Burns Selection'},
  {id: 'document-findings', name: 'Document Findings'},
] as const;
/** Whole regions burned by one degree each. `isBeside`: what follows from them stands beside the exam. */
export function BurnsRuleOfNinesView({isBeside}: {readonly isBeside: boolean}) {
  const score = useValue(state => state.burns.tbsaScore);
  const [view, setView] = useState<(typeof VIEWS)[number]>(VIEWS[0]);
  // Beside the findings the figure always shows and there is no toggle. The chosen view is kept
  // meanwhile and applies again once `isBeside` ends. It is compared by identity, so `setView`
  // must receive an entry of VIEWS itself.
  const isFigure = isBeside || view === VIEWS[0];
  return (
    <div className={isFigure ? 'content burn-page' : 'content'} id="BurnsRuleOfNinesContent">
      {!isBeside && <SegmentButtons label="View" segments={VIEWS} selected={view.name} onChange={setView} />}
      {isFigure ? (
        <>
          <div className="burn-head">
            <p>
              TBSA: <b>{score} %</b>
            </p>
            <BurnsBodyViewToggle />
          </div>
          <div className="burn-figure">
            <Totals side="Front" />
            <BurnFigure />
            <Totals side="Back" />
          </div>
          <div className="legend">
            <b>Burn Level</b>
            {DEGREES.map((name, n) => (
              <span key={name}>
                <i data-degree={n + 1}>{n + 1}</i>
                {name}
              </span>
            ))}
          </div>
        </>
      ) : (
        <>
          <BurnsSurfaceAreaSummary />
          <AdditionalBurnInformationForm />
        </>
      )}
    </div>
  );
}

/**
 * Both the slider's step and the distance of the ticks. They must stay equal, since a tick shows
 * its number only when it equals the slider's value exactly. With 4.5 left there are 4.5 / 0.5 + 1
 * = 10 ticks, from 0 to 4.5.
 */
const STEP = 0.5;
/** Below a region at the edge of the screen it would open out of sight. */
const showWhole = (range: HTMLElement | null) => range?.scrollIntoView({block: 'nearest'});
/** One region: a box for each degree, and the slider of the one that is being set. */
function TbsaRegionRow({region}: {readonly region: BurnRegion}) {
  const {put, state} = useApp();
  const record = useBurns();
  // Selection and range are held once for all rows, not per row, so a row has to find out whether
  // the selection is one of its own buttons.
  const {burnsExamData, __currentSelectedObj: selected, __range: range} = record;
  const buttons = ([1, 2, 3] as const).map(degree => regionButton(region, degree));
  // The buttons are built anew on each render, so the stored selection is matched with `isOf`, not
  // by identity. `open` is then one of this render's buttons, which is why `button === open` works
  // below.
  const open = selected && buttons.find(isOf(selected));
  // The upper end of the slider, taken from what shareLeft still grants this degree; 0 while
  // nothing in this row is open.
  const most = open ? shareLeft(record, open) : 0;
  const slider = useSlider(Number(range), percentage => {
    // Nothing is written when no button of this row is open or when the value is the one already
    // held.
    if (open && percentage !== Number(range)) put(setTbsaDegreePercentage(state().burns, open, percentage));
  });
  return (
    <li>
      <h3>
        {region.name} <small>{RULE_OF_NINES_PERCENTAGES[region.locationId]}%</small>
      </h3>
      {buttons.map(button => {
        // A degree with an entry stays enabled even when no share is left, so that it can still be
        // lowered. Pressing it loads its share into the range. Without an entry the range isn't
        // set here: if another slider was open, the click listener of BurnsTbsaView has just put
        // it back to 0.
        const entry = burnsExamData.find(isOf(button));
        return (
          <NumberPadToggleBox
            key={button.label}
            label={button.label}
            value={entry?.burnPercentage ?? ''}
            unit="%"
            disabled={!entry && shareLeft(record, button) <= 0}
            className={button === open ? 'selected' : ''}
            onClick={() => put(batch([set.SET_CURRENT_SELECTED_OBJ(button), ...(entry ? [set.SET_RANGE(entry.burnPercentage)] : [])]))}
          />
        );
      })}
      {open && (
        <div className="range" ref={showWhole}>
          <span>0</span>
          <div>
            <ul className="ticks" aria-hidden="true">
              {Array.from({length: most / STEP + 1}, (_, n) => n * STEP).map(tick => (
                <li key={tick}>{tick === slider.value && <output>{tick.toFixed(1)}</output>}</li>
              ))}
            </ul>
            <input
              className="slider"
              type="range"
              min={0}
              max={most}
              step={STEP}
              aria-label={`${region.name}, ${open.label}`}
              {...slider}
            />
          </div>
          <span>{most}</span>
        </div>
      )}
    </li>
  );
}

/** Shares of each region by degree. */
export function BurnsTbsaView({isBeside}: {readonly isBeside: boolean}) {
  const {put, state} = useApp();
  const {bodyView} = useBurns();
  const regions = useRef<HTMLUListElement>(null);
  // A press elsewhere closes the slider. Done when the press ends: before that, the boxes below would move away under the finger.
  useEffect(() => {
    const close = ({target}: Event) => {
      // Finds the open slider by the class that TbsaRegionRow gives it; renaming that class there
      // would stop the closing. Clicks inside it are left alone, and without a selection nothing
      // is written.
      const slider = regions.current?.querySelector('.range');
      if (slider && !slider.contains(target as Node) && state().burns.__currentSelectedObj)
        put(batch([set.SET_CURRENT_SELECTED_OBJ(null), set.SET_RANGE(0)]));
    };
    // Capturing on the window runs this before the click handler of the box that was pressed. So a
    // press on another box first clears the old selection and then sets the new one; the other way
    // round, the new slider would close at once.
    addEventListener('click', close, true);
    // The `true` must be repeated, as a capturing listener is only removed by a call that asks for
    // capture too.
    return () => removeEventListener('click', close, true);
  }, [put, state]);
  return (
    <div className="content">
      <BurnsSurfaceAreaSummary />
      <BurnsBodyViewToggle />
      <ul className="degrees" ref={regions}>
        {regionsInView(bodyView).map(region => (
          <TbsaRegionRow key={region.key} region={region} />
        ))}
      </ul>
      {!isBeside && <AdditionalBurnInformationForm />}
    </div>
  );
}
