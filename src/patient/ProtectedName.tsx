import {useEffect, useState} from 'react';
import {TextField} from '../controls/fields/TextField';
import {useStable} from '../controls/useStable';
import {useValidationMessage} from '../fieldrules/ValidationMessage';
import {useGo} from '../platform/navigation';
import {useApp, useValue} from '../platform/useApp';
import {demographicsForm, type names} from './demographicsFields';
import {askToRename} from './searchPatients';

/** A name that came with the patient's record. What is typed waits until the field is left, and then for an answer. */
export function ProtectedName({row}: {readonly row: (typeof names)[number]}) {
  const app = useApp();
  const go = useGo();
  const {label, field, set, testId, phi, wide} = row;
  const name = String(useValue(state => demographicsForm.record(state)[field]));
  const [typed, setTyped] = useState<string>();
  const error = useValidationMessage({id: set.type, value: name});
  const leave = useStable(() => {
    setTyped(undefined);
    if (typed !== undefined && typed !== name) askToRename(app, set(typed as never), go);
  });
  // Also when the page is left with the field still open.
  useEffect(() => leave, [leave]);
  return (
    <TextField
      testId={testId}
      phi={phi}
      error={error}
      label={String(label)}
      className={wide}
      value={typed ?? name}
      onChange={setTyped}
      onBlur={leave}
    />
  );
}
