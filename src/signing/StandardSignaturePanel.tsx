/*
 * Puts together the standard signing form: the choice of signer, the paper, the signer's fields
 * and the footer. Everything shown is derived from the signatures slice and the options; the
 * presses call functions of the signatures module, which get the app and change that same slice.
 * The first saved chip sets the section for all further signers. Deleting and clearing go through
 * a question first, while opening a chip and saving happen at once.
 */
import {useEffect} from 'react';
import {FormFields} from '../controls/rows/FormFields';
import {useApp, useValue} from '../platform/useApp';
import {useSaved} from '../report/useSaved';
import {text} from '../resources/text';
import {ask} from './ask';
import {MultisectionPicklist} from './MultisectionPicklist';
import {SignatureCanvas} from './SignatureCanvas';
import {SignatureFooter} from './SignatureFooter';
import {
  canSaveSignature,
  chooseSigner,
  clearSignatures,
  deleteSignatureOf,
  resumeSignature,
  saveSignature,
  selectSigner,
  signatures,
  signerOf,
} from './signatures';
import {reasonFields, signerFields, signerForm} from './signerFields';

/** Signs the service's standard form. */
export function StandardSignaturePanel() {
  const app = useApp();
  const {put} = app;
  const now = useValue(state => state.signatures);
  // An option is listed under the section whose id it carries, and left out when signerOf gives
  // nothing for it.
  const {sectionOptions, signatureTypeOptions} = useValue(state => state.options.signatureOptions);
  const [tellSaved, toast] = useSaved('Signature successfully attached');
  // Runs on mounting. The page mounts one panel at a time, so this happens again whenever the crew
  // turns back from the custom forms.
  useEffect(() => resumeSignature(app), [app]);
  const {chips, selectedSignatureType: signer, signatureSection, acknowledgePrivacyNotice: agreed, tempSignature} = now;
  // A chip's own id is that of its section, while chip.option.id is that of the signer. If
  // first.id is 1, the options of section 2 are disabled until no chip is left.
  const [first] = chips;
  // Reaches the paper only while the signer or the section is not chosen. Missing terms come
  // before it in SignatureCanvas, so with a signer who has not agreed the link to the terms is
  // shown instead.
  const missing = first && !signatureSection ? `Select ${first.name} Signature Type` : text('signature.chooseSignatureType');
  return (
    <>
      <main className="content">
        <div className="field-grid">
          <MultisectionPicklist
            label={first ? `Add Another ${first.name} Signature` : 'Signature Type'}
            header={text('signature.multisectionPicklistHeader')}
            groups={sectionOptions.map(({id, name}) => ({
              heading: name ?? '',
              options: signatureTypeOptions.filter(option => option.section === id && signerOf(option)),
            }))}
            value={signer?.name}
            isChosen={({id}) => id === signer?.id}
            isSigned={({id}) => chips.some(({option}) => option.id === id)}
            isDisabled={({section}) => first !== undefined && section !== first.id}
            onPick={option => chooseSigner(app, option)}
          />
          <FormFields form={signerForm} rows={reasonFields} />
        </div>
        <SignatureCanvas
          signer={signer?.signatureType}
          needsTerms={signer !== null && !agreed}
          missing={(!signer || !signatureSection) && missing}
          drawing={tempSignature}
          onDraw={drawing => put(signatures.do.SAVE_TEMP_SIGNATURE(drawing))}
        />
        <div className="field-grid">
          <FormFields form={signerForm} rows={signerFields} />
        </div>
      </main>
      <SignatureFooter
        heading={`Saved ${first?.name} Signatures`}
        chips={chips.map(({option}) => ({id: option.id, name: option.name?.split(' ')[0] ?? '', option}))}
        onOpen={({option}) => selectSigner(app, option)}
        onDelete={({option}) => put(ask('deleteChip', () => deleteSignatureOf(app, option)))}
        agreed={agreed}
        canSave={canSaveSignature(now)}
        onSave={() => {
          // The toast follows without a look at any result; what keeps an incomplete signature
          // from getting here is canSaveSignature, which disables the button.
          saveSignature(app);
          tellSaved();
        }}
        onClear={() => put(ask('clearSection', () => clearSignatures(app)))}
      />
      {toast}
    </>
  );
}
