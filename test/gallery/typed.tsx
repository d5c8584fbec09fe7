/*
 * Mounts a page of the fields that take typed values: number pads, times, texts, dates, scores and
 * segments. Most examples are wrapped in a small holder that keeps the value in local state and
 * passes it down with its setter, while the narrative and the comment go through the Redux store.
 * The path decides between this page and the page for editing comments. Going there and back
 * unmounts the examples, so held values return to their starts while those in the store remain.
 */
import '../../src/app.css';
import {type Dispatch, type ReactNode, type SetStateAction, useState} from 'react';
import {createRoot} from 'react-dom/client';
import {Provider} from 'react-redux';
import {legacy_createStore} from 'redux';
import {narrative} from '../../src/assessment/narrative';
import type {PnnvValue} from '../../src/controls/choices/pnnv';
import {SegmentSelectSection} from '../../src/controls/choices/SegmentSelectSection';
import type {SegmentValue} from '../../src/controls/choices/segments';
import {CalendarRow} from '../../src/controls/fields/CalendarRow';
import {DateTimePicker} from '../../src/controls/fields/DateTimePicker';
import {NumberPad} from '../../src/controls/fields/NumberPad';
import {NumberPadToggleBox} from '../../src/controls/fields/NumberPadToggleBox';
import {TextField} from '../../src/controls/fields/TextField';
import {TimesRow} from '../../src/controls/fields/TimesRow';
import {useSlider} from '../../src/controls/fields/useSlider';
import {FormFields} from '../../src/controls/rows/FormFields';
import type {Form, FormField} from '../../src/controls/rows/formField';
import {followBrowser, usePath} from '../../src/platform/navigation';
import {TabRoutes} from '../../src/platform/routes';
import {useValue} from '../../src/platform/useApp';
import {CommentIcon} from '../../src/report/CommentIcon';
import CommonCommentsPage from '../../src/report/CommonCommentsPage';
import {vitals} from '../../src/report/vitals';
import {rootReducer} from '../../src/state';

/** Holds one value, as the store does for a page. */
function Held<T = string>({
  start,
  children,
}: {
  /**
   * Read on the first render only; a new start does not replace the value that is held.
   */
  readonly start: T;
  /**
   * The setter accepts a new value or a function of the previous one. The time rows need the
   * second form, because they report only the part that changed.
   */
  readonly children: (value: T, onChange: Dispatch<SetStateAction<T>>) => ReactNode;
}) {
  // State is passed to children as a function call, so one holder can be nested in another where a
  // field has two values, such as a number and its negative. Each holder has a single value, and
  // setting it leaves the other holder's value as it was. A time row merges its change into the
  // held object: with 14:11:07 and 06/14/26 held, a change of the time alone keeps the date.
  const [value, setValue] = useState(start);
  return children(value, setValue);
}
/**
 * The ids are only positions in this list, whereas nemsisCode carries the code; the flags tell the
 * two kinds of negative apart. The number pad, the text field and the narrative all use this one
 * list.
 */
const NEGATIVES = [
  {id: 1, name: 'Unable to Complete', isPN: true, nemsisCode: 8801023},
  {id: 2, name: 'Refused', isPN: true, nemsisCode: 8801019},
  {id: 3, name: 'Not Recorded', isNV: true, nemsisCode: 7701003},
];

/** As for pain, where 0 is a finding and nothing is none. */
function Slider() {
  // Starts undefined and not 0. The slider then stands at 0 through the fallback, but the span
  // beside it stays empty, since React renders nothing for undefined and the digit for 0. That
  // span is thus the only place where an untouched slider differs from a documented 0.
  const [value, setValue] = useState<number>();
  return (
    <div className="switch-row wide">
      <span data-testid="documented">{value}</span>
      <input className="slider" type="range" min={0} max={10} aria-label="Pain" {...useSlider(value ?? 0, setValue)} />
    </div>
  );
}

/** Opens a page of its own. */
const Comment = () => (
  <CommentIcon
    commentText={useValue(state => state.vitals.comments)}
    commentPageTitle="Obstetrics Comments"
    commentMaxLength={40}
    previousPagePath="/test/gallery/typed.html"
    onChangeAction={[vitals.do.SET_COMMENTS.type, 'comments']}
  />
);

/** As a section's form has it, from row to store. */
const narrativeForm: Form<typeof narrative.initial> = {initial: narrative.initial, record: state => state.narrative};
/**
 * Text and negative are two fields of the same record, each with its own action: set writes the
 * text, and the set inside pnnv writes the negative. Both names must exist in the narrative slice,
 * because the form reads its record from there. The limit of 20 is short, so that it is soon
 * reached when trying the field.
 */
const narrativeField: FormField<typeof narrative.initial> = {
  control: 'area',
  field: 'narrativeText',
  set: narrative.do.SET_NARRATIVE_TEXT,
  pnnv: {field: 'narrativeTextPNNV', set: narrative.do.SET_NARRATIVE_TEXT_PNNV, options: () => NEGATIVES},
  label: 'Narrative',
  testId: 'narrative',
  length: 20,
};

/**
 * Sets each kind of field beside its special cases. Errors on SPO2 and ZIP are fixed texts, which
 * stay whatever is typed; the one on a time row is worked out from the held value and appears only
 * while the time starts with 25. Of the two rows made from labels, On Scene (n = 0) starts filled
 * and Staging (n = 1) starts empty. Disabled fields get a constant value and an empty handler, so
 * they need no holder. Test ids must be unique on the page, as the fields are all mounted
 * together.
 */
const Gallery = () => (
  <div className="page">
    <header className="title-bar">
      <span>Typed values</span>
    </header>
    <main className="content">
      <section className="section">
        <h2 className="section-title">Number pad</h2>
        <div className="field-grid">
          <Held start="">{(value, onChange) => <NumberPad label="Systolic BP" testId="systolic" value={value} onChange={onChange} />}</Held>
          <Held start="9">
            {(value, onChange) => (
              <Held<PnnvValue | null> start={null}>
                {(negative, setNegative) => (
                  <NumberPad
                    label="Diastolic BP"
                    testId="diastolic"
                    extraKeys="P"
                    pnnv={{value: negative, onChange: setNegative, options: NEGATIVES, header: 'Diastolic BP'}}
                    value={value}
                    onChange={onChange}
                  />
                )}
              </Held>
            )}
          </Held>
          <Held start="98.4">
            {(value, onChange) => <NumberPad label="Temperature" testId="temperature" extraKeys=".-" value={value} onChange={onChange} />}
          </Held>
          <Held start="912">
            {(value, onChange) => <NumberPad label="SPO2" error="Must be <= 100" testId="spo2" value={value} onChange={onChange} />}
          </Held>
          <NumberPad label="Heart Rate" value="112" onChange={() => {}} disabled />
          <Held start="">
            {(value, onChange) => <NumberPad label="DOB" testId="dob" mask="fullDate" value={value} onChange={onChange} />}
          </Held>
        </div>
      </section>
      <section className="section">
        <h2 className="section-title">Times</h2>
        <div className="list">
          {['On Scene', 'Staging'].map((label, n) => (
            <Held start={{time: n ? '' : '14:11:07', date: n ? '' : '06/14/26'}} key={label}>
              {(value, onChange) => (
                <TimesRow
                  label={label}
                  {...value}
                  onChange={changed => onChange(moment => ({...moment, ...changed}))}
                  error={value.time.startsWith('25') ? 'Must be in the format: HH:MM and between 00:00 and 23:59' : undefined}
                />
              )}
            </Held>
          ))}
          <TimesRow
            label="Date & Time"
            time="14:14:00"
            date="06/14/26"
            onChange={() => {}}
            disabled
            reason="Inherited from associated vitals"
          />
        </div>
      </section>
      <section className="section">
        <h2 className="section-title">Text</h2>
        <div className="field-grid">
          <Held start="Eleanor">
            {(value, onChange) => <TextField label="First Name" testId="first" value={value} onChange={onChange} />}
          </Held>
          <Held start="">
            {(value, onChange) => (
              <Held<PnnvValue | null> start={null}>
                {(negative, setNegative) => (
                  <TextField
                    label="Last Name"
                    testId="surname"
                    maxLength={60}
                    pnnv={{value: negative, onChange: setNegative, options: NEGATIVES, header: 'Last Name'}}
                    value={value}
                    onChange={onChange}
                  />
                )}
              </Held>
            )}
          </Held>
          <Held start="7050">
            {(value, onChange) => (
              <TextField label="ZIP" error="Must be in the format: NNNNN or NNNNN-NNNN" value={value} onChange={onChange} />
            )}
          </Held>
          <TextField label="Census Tract" value="22055000101" onChange={() => {}} disabled />
          <Comment />
          <Held start="06/14/2026 13:20">
            {(value, onChange) => <DateTimePicker label="Last Oral Intake" testId="intake" value={value} onChange={onChange} />}
          </Held>
          <Held start="">
            {(value, onChange) => (
              <DateTimePicker label="Last Menstrual Period" testId="lmp" withTime={false} value={value} onChange={onChange} />
            )}
          </Held>
          <Held<string | null> start="">
            {(value, onChange) => (
              <Held start={0}>
                {(unknown, setUnknown) => (
                  <CalendarRow
                    testId="known"
                    value={value ?? ''}
                    onChange={onChange}
                    unknown={{
                      value: unknown,
                      // Marking the date as unknown reports the mark and the date that goes with
                      // it in one call, and both have to be stored, because they live in two
                      // holders. The date may be null, which is why its holder is typed for null
                      // and the row is given an empty string in that case.
                      onChange: (mark, date) => {
                        // React batches this with the next call, so the row is not rendered with
                        // the new mark beside the old date.
                        setUnknown(mark);
                        onChange(date);
                      },
                    }}
                  />
                )}
              </Held>
            )}
          </Held>
          <FormFields form={narrativeForm} rows={[narrativeField]} />
          <Held start="">
            {(value, onChange) => <NumberPad label="Last of the page" testId="last" value={value} onChange={onChange} />}
          </Held>
        </div>
      </section>
      <section className="section">
        <h2 className="section-title">Scores and segments</h2>
        <div className="field-grid">
          <Held start="72">
            {(value, onChange) => (
              <NumberPadToggleBox label="Rate" unit="bpm" extraKeys="-." testId="rate" value={value} onChange={onChange} />
            )}
          </Held>
          <Held start="">
            {(value, onChange) => (
              <Held start={false}>
                {(fahrenheit, setFahrenheit) => (
                  <NumberPadToggleBox
                    label="Air Temp"
                    unit={fahrenheit ? 'F°' : 'C°'}
                    testId="air"
                    degrees={{fahrenheit, onChange: setFahrenheit}}
                    value={value}
                    onChange={onChange}
                  />
                )}
              </Held>
            )}
          </Held>
          <NumberPadToggleBox label="Score" value="" testId="score" onClick={() => {}} />
          <Slider />
        </div>
        <Held<readonly SegmentValue[]> start={[]}>
          {(values, onChange) => (
            <SegmentSelectSection
              label="Organ system"
              options={['Cardiovascular', 'Pulmonary', 'Renal', 'Skin'].map((name, id) => ({id, name}))}
              segments={[
                {id: 1, name: 'Primary', type: 'single'},
                {id: 2, name: 'Other', type: 'multi', color: '#17703a'},
              ]}
              values={values}
              onChange={onChange}
              info="One primary system, any number of others."
            />
          )}
        </Held>
      </section>
    </main>
    <nav className="tab-bar">
      <a href="#chart">Chart</a>
    </nav>
  </div>
);

/**
 * The comments page replaces the gallery while the path is that of the comments route. Its text is
 * kept in the vitals slice, so the icon on the gallery shows it after the return.
 */
const Pages = () => (usePath() === TabRoutes.BODY_ASSESSMENT_COMMENTS ? <CommonCommentsPage /> : <Gallery />);

// Runs once as the module loads, ahead of the first render, in which Pages reads the path.
followBrowser();
const root = document.getElementById('root');
// The store is created once, outside any component, so it outlives each change between the two
// pages.
if (root)
  createRoot(root).render(
    <Provider store={legacy_createStore(rootReducer)}>
      <Pages />
    </Provider>,
  );
