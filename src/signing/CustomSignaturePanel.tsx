/*
 * Lets the crew choose a signatory from the service's forms, take the signature and fill in the
 * fields that belong to it. The finished signatures and the one in progress both stand in
 * `customFormSignature` of the state, and the events of the picklist, canvas and footer are passed
 * on to customSignatures. The panel keeps no copy of its own, so loading a saved record is enough
 * to show it in all the parts at once.
 */
import {useEffect} from 'react';
import {FormFields} from '../controls/rows/FormFields';
import {noteFilled} from '../controls/rows/formField';
import {useApp, useValue} from '../platform/useApp';
import {useSaved} from '../report/useSaved';
import {text} from '../resources/text';
import {ask} from './ask';
import {
  chooseValue,
  clearCustomSignatures,
  customFormSignature,
  deleteCustomSignature,
  isFor,
  loadCustomSignature,
  saveCustomSignature,
  signatoryFields,
  signatoryForm,
} from './customSignatures';
import {MultisectionPicklist} from './MultisectionPicklist';
import {SignatureCanvas} from './SignatureCanvas';
import {SignatureFooter} from './SignatureFooter';

/** Signs the forms that the service has written itself. */
export function CustomSignaturePanel() {
  const app = useApp();
  const {put} = app;
  const {prFormsSignature: signed, customSignatureClientData: data} = useValue(state => state.customFormSignature);
  // An option is told by its `id` and `parentID` together, so an id that occurs under two forms is
  // marked as chosen under one of them only.
  const forms = useValue(state => state.options.signatureOptions.customSignatureTranformedOptions);
  const [tellSaved, toast] = useSaved('Signature successfully attached');
  // Runs when the panel is mounted. The form and its fields are constants of a module, so `app` is
  // the only dependency.
  useEffect(() => noteFilled(app, signatoryForm, signatoryFields), [app]);
  // Nobody chosen must be null and not undefined: the conditions for the terms, for `agreed` and
  // for saving compare with null, and undefined would pass as a choice.
  const {currentSelectedOption: value, acknowledgePrivacyNotice: agreed, tempSignature} = data;
  return (
    <>
      <main className="content">
        <div className="field-grid">
          <MultisectionPicklist
            label={signed.length ? 'Add Another Signature' : 'Custom Signature Type'}
            header="Custom Signatures:"
            testId="CustomSignatureSection"
            groups={forms.map(({name, values}) => ({heading: name ?? '', options: values}))}
            value={value?.name}
            isChosen={({id, parentID}) => id === value?.id && parentID === value?.parentID}
            isSigned={option => signed.some(isFor(option))}
            onPick={option => chooseValue(app, option)}
          />
        </div>
        <SignatureCanvas
          signer={value?.name}
          needsTerms={value !== null && !agreed}
          missing={!value && text('signature.chooseSignatureType')}
          drawing={tempSignature}
          onDraw={drawing => put(customFormSignature.do.SAVE_TEMP_SIGNATURE(drawing))}
        />
        {value && (
          <div className="field-grid">
            <FormFields form={signatoryForm} rows={signatoryFields} />
          </div>
        )}
      </main>
      <SignatureFooter
        heading="Saved Custom Signatures"
        chips={signed.map(record => ({
          id: `${record.formId}/${record.signatureId}`,
          name: `${record.__parentName} - ${record.__name} ${record.seq}`,
          record,
        }))}
        onOpen={({record}) => loadCustomSignature(app, record)}
        onDelete={({record}) => {
          // The crew sees what it is asked about.
          loadCustomSignature(app, record);
          // The record goes only in the callback. Until then it stays among the saved ones and
          // remains loaded in the panel.
          put(ask('deleteAttachment', () => deleteCustomSignature(app, record)));
        }}
        agreed={value !== null && agreed}
        canSave={value !== null && tempSignature !== ''}
        onSave={() => {
          // The message depends on the result, so saveCustomSignature has to return something
          // falsy when nothing was saved.
          if (saveCustomSignature(app)) tellSaved();
        }}
        onClear={() => put(ask('clearSection', () => clearCustomSignatures(app)))}
      />
      {toast}
    </>
  );
}
