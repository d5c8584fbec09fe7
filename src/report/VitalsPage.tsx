/*
 * Edits one set of vitals. Plain values come from field lists that share one form; temperature
 * unit, glucose, pain and the repeat of earlier vitals have components of their own, as they need
 * more than a field. Those components read the vitals state and put a setter, followed by the save
 * action where a value changes by hand. Leaving resets the state.
 */
import Copy from 'lucide-react/icons/copy';
import Trash from 'lucide-react/icons/trash';
import {useEffect, useState} from 'react';
import {useSlider} from '../controls/fields/useSlider';
import {FieldGrid, FormFields} from '../controls/rows/FormFields';
import {noteFilled} from '../controls/rows/formField';
import {TwoLabelToggle} from '../controls/Switch';
import {GLUCOSE_RANGES} from '../fieldrules/fieldChecks';
import {answers, showAlert} from '../platform/failures';
import {phiMark} from '../platform/PhiLabel';
import {Toast} from '../platform/Toast';
import {type App, useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {EntryPage} from './EntryPage';
import {mayLeave} from './engine/untouched';
import {lastVitalsItem, SET_BY_PAGE, VITALS_INITIAL_STATE, vitals} from './vitals';
import {
  basicFields,
  closingFields,
  detailFields,
  vitalsForm as form,
  gasFields,
  glasgowFields,
  glucoseField,
  strokeFields,
  temperatureField,
  timeField,
  vitalsFields,
} from './vitalsFields';
import './vitals.css';

const set = vitals.do;

/**
 * Offers the copy only when the service allows it, the state asks for it and an earlier set is
 * found. The key of the open entry goes into that search.
 */
function UseLastVitals() {
  const {put} = useApp();
  const last = useValue(({configurations, vitals, timeline}) =>
    configurations.serviceConfig.SHOW_REPEAT_VITALS === 1 && vitals.showRepeatVitals
      ? lastVitalsItem(timeline.filteredItems, vitals.key)
      : undefined,
  );
  if (!last) return null;
  // Nothing is copied by the press itself: the action is put from the answer to the alert, which
  // names the time of the set to be used.
  const ask = () =>
    put(
      showAlert({
        message: `Using vitals recorded on ${last.labelHeader} ${last.subHeader}`,
        buttons: answers(() => put(set.SET_LAST_VITALS())),
      }),
    );
  return (
    <button type="button" className="button" onClick={ask}>
      <Copy className="icon" />
      Use last vitals
    </button>
  );
}

function TemperatureUnit() {
  const {put, state} = useApp();
  const unit = useValue(({vitals}) => vitals.temperatureType);
  useEffect(() => {
    // An unset setting gives F, and a lower-case c becomes C, the form that the toggle compares
    // with.
    const usual = String(state().configurations.serviceConfig.DEFAULT_TEMP_MEASUREMENT || 'F').toUpperCase();
    // Only fills a missing unit, so an entry that already has one keeps it. Once set, the effect
    // runs again and does nothing.
    if (!unit) put(set.SET_TEMPERATURE_TYPE(usual));
  }, [unit, put, state]);
  const change = (isF: boolean) => {
    const next = isF ? 'F' : 'C';
    put(set.SET_TEMPERATURE_TYPE(next));
    // The temperature is put again with the new unit beside it, after the unit itself and before
    // saving. The number is passed on as it is; nothing is converted here.
    put(set.SET_TEMPERATURE({temperature: state().vitals.temperature, conditionalValue: next}));
    put(set.VITALS_ACTION_SAVE());
  };
  // Anything but C counts as F, also in the moment before the effect has set a unit.
  return <TwoLabelToggle leftLabel="°C" rightLabel="°F" isAirTemp checked={unit !== 'C'} onChange={change} />;
}

/** A number, or a word for what lies beyond the meter's range. */
function Glucose() {
  // Has two faces, chosen by the value alone: a number field, or buttons when the value is one of
  // GLUCOSE_RANGES. "Use range" saves Low to get from the first to the second, and the clear
  // button saves null to get back.
  const {put} = useApp();
  const glucose = useValue(({vitals}) => vitals.glucose);
  const usual = useValue(({configurations}) => configurations.datapointsConfig.DP_VS_GLU === 1);
  // Once shown it stays: its last digit may be deleted to type another.
  const [seen, setSeen] = useState(usual);
  // Set during render, which React allows for a component's own state. The test of `seen` comes
  // first and ends it after one turn.
  if (!seen && (usual || glucose)) setSeen(true);
  if (!seen) return null;
  // The setter must come first: the save action carries no value and works from what the state
  // holds.
  const save = (value: string | null) => {
    put(set.SET_GLUCOSE(value));
    put(set.VITALS_ACTION_SAVE());
  };
  if (!GLUCOSE_RANGES.includes(glucose ?? ''))
    return (
      <>
        <FormFields form={form} rows={[glucoseField]} />
        {!glucose && (
          <div className="switch-row">
            <span>Enter value or</span>
            <button type="button" className="button plain" onClick={() => save('Low')}>
              use range
            </button>
          </div>
        )}
      </>
    );
  return (
    <fieldset className="switch-row wide">
      <legend className="visually-hidden">{String(glucoseField.label)}</legend>
      <span>{String(glucoseField.label)}</span>
      <div className="segments">
        {GLUCOSE_RANGES.map(range => (
          <button
            key={range}
            type="button"
            className="segment"
            aria-pressed={range === glucose}
            data-pressed={range === glucose || undefined}
            onClick={() => save(range)}
          >
            {range}
          </button>
        ))}
      </div>
      <button type="button" className="icon-button" aria-label={`Clear ${glucoseField.label}`} onClick={() => save(null)}>
        <Trash className="icon" />
      </button>
    </fieldset>
  );
}

/**
 * Tells three cases apart: empty text for nothing documented, 0 for no pain, and 1 to 10. Tests
 * for a missing value must therefore compare with the empty text and not rely on falsiness.
 */
function Pain() {
  const {put} = useApp();
  const pain = useValue(({vitals}) => vitals.pain);
  // Open either because the button was pressed or because a value is there, 0 included.
  const open = useValue(({vitals}) => vitals.__isPainRangeActivated || vitals.pain !== '');
  const label = 'Pain Scale';
  const save = (value: number | '') => {
    // Stores nothing when the value is unchanged. A first 0 still passes, because the empty text
    // isn't equal to 0.
    if (value === pain) return;
    put(set.SET_PAIN(value));
    put(set.VITALS_ACTION_SAVE());
  };
  // No pain at all is a finding too: a tap on the knob at 0 documents it.
  const slider = useSlider(pain || 0, save);
  if (!open)
    return (
      <button type="button" className="switch-row wide" onClick={() => put(set.SET_IS_PAIN_RANGE_ACTIVATED(true))}>
        <span>{label}</span>
        <span className="button plain">Use range</span>
      </button>
    );
  // The slider can't stand at "nothing" and rests at 0, so the label shows the stored value while
  // the two agree: blank before an entry, 0 once it is documented. While dragged to 3 it shows 3.
  return (
    <div className="switch-row wide pain">
      <span className="field-label">
        {label} <b>{slider.value === (pain || 0) ? pain : slider.value}</b>
      </span>
      <span>0</span>
      {/* biome-ignore lint/a11y/noAutofocus: it stands where the button was pressed */}
      <input className="slider" type="range" min={0} max={10} aria-label={label} autoFocus={pain === ''} {...slider} />
      <span>10</span>
      <button
        type="button"
        className="icon-button"
        aria-label={`Clear ${label}`}
        onClick={() => {
          // Both are needed, since either alone keeps the slider open. If no value was documented,
          // save returns early and the flag alone closes it.
          put(set.SET_IS_PAIN_RANGE_ACTIVATED(false));
          save('');
        }}
      >
        <Trash className="icon" />
      </button>
    </div>
  );
}

function GlasgowTotal() {
  // Only a missing total reads N/A; the fields above don't hand it over, it comes from the state.
  const total = useValue(({vitals}) => vitals.totalGCSScore);
  return (
    <p className="switch-row">
      Total <b>{total ?? 'N/A'}</b>
    </p>
  );
}

/**
 * The flags are keys of the vitals state, and each entry pairs one with the action that lowers it.
 * A further toast needs only another entry with a flag of its own, as the flag is also the React
 * key.
 */
const TOASTS = [
  {flag: 'showDateTimeToast', message: 'vitals.details.dateTimeToast', hide: () => set.SET_SHOW_DATE_TIME_TOAST(false)},
  {flag: 'showPTAToast', message: 'vitals.details.ptaToast', hide: () => set.SET_SHOW_PTA_TOAST(false)},
] as const;
function LinkedToast({flag, message, hide}: (typeof TOASTS)[number]) {
  const {put} = useApp();
  const shown = useValue(({vitals}) => vitals[flag]);
  // Closing puts the flag back to false, so that raising it again shows the toast again.
  return shown && <Toast text={text(message)} duration={2000} onClose={() => put(hide())} />;
}

function useReopened(app: App) {
  const reopened = useValue(({vitals}) => vitals.reRunValidations);
  // Runs when the flag is raised and not at each edit, since the vitals themselves aren't among
  // the dependencies.
  useEffect(() => {
    if (reopened) noteFilled(app, form, vitalsFields);
  }, [reopened, app]);
}

/**
 * The first of detailFields stands before the button for the last vitals and the rest after it, so
 * the order of that list decides the layout. Whether one may leave is worked out when asked, from
 * the vitals at that moment against their initial state, with SET_BY_PAGE passed along.
 */
export default function VitalsPage() {
  const app = useApp();
  useReopened(app);
  return (
    <EntryPage
      id="VitalsPage"
      title="Vitals"
      mayLeave={() => mayLeave(VITALS_INITIAL_STATE, app.state().vitals, SET_BY_PAGE)}
      onLeave={() => app.put(set.RESET_PATIENT_VITALS_STATE())}
    >
      <section className="section">
        <h2 className="section-title">Add Patient vitals and other details</h2>
        <div className="list">
          <FormFields form={form} rows={[timeField]} />
        </div>
        <div className="field-grid">
          <FormFields form={form} rows={detailFields.slice(0, 1)} />
          <UseLastVitals />
          <FormFields form={form} rows={detailFields.slice(1)} />
        </div>
      </section>
      <section className="section" {...phiMark(true)}>
        <h2 className="visually-hidden">Basic vitals</h2>
        {basicFields.map(rows => (
          <FieldGrid key={rows[0]?.field} form={form} rows={rows} />
        ))}
      </section>
      <section className="section" {...phiMark(true)}>
        <h2 className="section-title">Add Advanced Vitals</h2>
        <div className="field-grid">
          <FormFields form={form} rows={[temperatureField]} />
          <TemperatureUnit />
          <FormFields form={form} rows={gasFields} />
          <Glucose />
        </div>
        <div className="field-grid">
          <FormFields form={form} rows={strokeFields} />
          <Pain />
        </div>
      </section>
      <section className="section" {...phiMark(true)}>
        <h2 className="section-title">Glasgow Coma Scale</h2>
        <div className="field-grid">
          <FormFields form={form} rows={glasgowFields} />
          <GlasgowTotal />
        </div>
        <FieldGrid form={form} rows={closingFields} />
      </section>
      {TOASTS.map(toast => (
        <LinkedToast key={toast.flag} {...toast} />
      ))}
    </EntryPage>
  );
}
