/*
 * Draws the ventilator's settings in one of two shapes, depending on the action that the segment
 * buttons store. When isChange holds, each setting stands beside its previous value and all can be
 * copied over at once; otherwise they form one plain grid. The previous state is requested as soon
 * as the record has a key.
 */
import Copy from 'lucide-react/icons/copy';
import {useEffect} from 'react';
import {SegmentButtons} from '../controls/choices/SegmentButtons';
import {FieldGrid, FormFields} from '../controls/rows/FormFields';
import {useApp, useValue} from '../platform/useApp';
import {
  checkField,
  copyPrevious,
  isChange,
  modeFields,
  previousValue,
  type Setting,
  settings,
  temperatureUnit,
  ventilator,
  ventilatorProcedure,
} from './ventilator';

const {form} = ventilatorProcedure;
/**
 * An empty list rather than undefined, so it can be spread: airTemperature gives two neighbouring
 * rows, the setting and its unit, and any other setting gives one.
 */
const unitOf = ({field}: Setting) => (field === 'airTemperature' ? [temperatureUnit] : []);
const allRows = settings.flatMap(setting => [setting, ...unitOf(setting)]);

function ChangedSetting({setting}: {readonly setting: Setting}) {
  // Selects the previous value of this one setting, so a change to another setting's previous
  // value needn't redraw it.
  const previous = useValue(({options}) => previousValue(setting, options.ventilatorOptions.previousVentilatorState));
  const unit = unitOf(setting);
  return (
    <fieldset className={unit.length ? 'wide' : undefined}>
      <legend>{setting.name}</legend>
      <small>Previous {previous}</small>
      <FieldGrid form={form} rows={[setting, ...unit]} />
    </fieldset>
  );
}

/** What a ventilator is set to, beside what it was set to before. */
export function VentilatorSettings() {
  const app = useApp();
  const {put} = app;
  const key = useValue(({ventilator}) => ventilator.key);
  const action = useValue(({ventilator}) => ventilator.action);
  const changes = useValue(({ventilator}) => isChange(ventilator));
  const actions = useValue(({options}) => options.ventilatorOptions.actionOptions);
  // Waits until there is a key and asks again when the key changes, so the request is made per
  // record and not per input.
  useEffect(() => {
    if (key) put(ventilator.do.GET_PREVIOUS_VENTILATOR_STATE());
  }, [key, put]);
  // The name on the button depends on the id alone: 1 is 'Initial Settings', any other 'Changes'.
  // The stored action is matched by the option's own name, and what SegmentButtons gets as
  // selected is the name of the button.
  const segments = actions.map(option => ({option, name: option.id === 1 ? 'Initial Settings' : 'Changes'}));
  return (
    <>
      <SegmentButtons
        label="Setting Actions"
        segments={segments}
        selected={segments.find(({option}) => option.name === action?.name)?.name}
        onChange={({option}) => put(ventilator.do.SET_ACTION(option))}
      />
      <div className="field-grid">
        <FormFields form={form} rows={[checkField]} />
        {changes && (
          <button type="button" className="button" onClick={() => copyPrevious(app)}>
            <Copy className="icon" />
            Copy Previous
          </button>
        )}
      </div>
      <FieldGrid form={form} rows={modeFields} />
      {changes ? (
        <div className="field-grid">
          {settings.map(setting => (
            <ChangedSetting key={setting.field} setting={setting} />
          ))}
        </div>
      ) : (
        <FieldGrid form={form} rows={allRows} />
      )}
    </>
  );
}
