/*
 * Shows the terms for the kind of signature being made and records the consent. The signature type
 * in the store decides where the text and the agreed flag are read and where the consent is put.
 * The service's markup is parsed into a separate document and rebuilt as React nodes, so none of
 * it is inserted as HTML. Agreeing, cancelling and Back all return through the browser's history.
 */
import {Fragment, type ReactNode, useMemo} from 'react';
import {BackButton, Toolbar} from '../controls/Toolbar';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {phiMark} from '../platform/PhiLabel';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {agreeToForm} from './customSignatures';
import {signatures} from './signatures';
import './terms.css';
import {useSigning} from './useSigning';

/** Their content is no text. */
const SILENT = 'script, style, template, noscript, iframe, object, embed, svg, math, select, textarea, title';
/** Words on both sides of these don't belong together. */
const PARTING = 'br, p, div, li, tr, td, h1, h2, h3, h4, h5, h6';

/** Of a service's markup only what is bold stays so; all else is text. */
const wordsOf = (node: Node): ReactNode =>
  Array.from(node.childNodes, (child, n) => {
    // Text nodes give their characters and comments give nothing.
    if (!(child instanceof Element)) return child instanceof Text ? child.data : null;
    // Tested before the descent, so whatever is nested in such an element is left out with it.
    if (child.matches(SILENT)) return null;
    // Attributes are not carried over. For example, '<p class="x">I <b>agree</b></p>' becomes "I
    // ", a bold "agree" and a closing space for the p.
    const Part = child.matches('b') ? 'b' : Fragment;
    return (
      // biome-ignore lint/suspicious/noArrayIndexKey: the text is only ever replaced whole
      <Part key={n}>
        {wordsOf(child)}
        {child.matches(PARTING) && ' '}
      </Part>
    );
  });
function Terms({html}: {readonly html: string}) {
  // A document made by DOMParser runs no scripts. The memo keeps other changes of the store from
  // parsing the same text again.
  const words = useMemo(() => wordsOf(new DOMParser().parseFromString(html, 'text/html').body), [html]);
  return <p>{words}</p>;
}

/** What signatories agree to before they sign. */
export default function TermsPage() {
  const app = useApp();
  useSigning();
  const data = useValue(state => state.customFormSignature.customSignatureClientData);
  const now = useValue(state => state.signatures);
  const acknowledgement = useValue(state => state.options.signatureOptions.acknowledgmentText);
  const isStandard = data.signatureType === 'standardSignature';
  // Once true, it disables both Cancel and I Agree, and the Back button in the toolbar remains as
  // the way out.
  const agreed = (isStandard ? now : data).acknowledgePrivacyNotice;
  // Ordered by section id, which counts from 1: id 2 gives index 1, the second text. Without a
  // section the index is NaN, the lookup gives undefined and the empty text is shown.
  const sections = [now.sectionIHeaderText, now.sectionIIHeaderText, now.sectionIIIHeaderText];
  // Else the device's own Back would lead from the signatures to the terms again.
  const back = () => history.back();
  // The consent is put before going back, so the signing page finds the paper unlocked when it
  // shows again.
  const agree = () => {
    if (isStandard) app.put(signatures.do.SET_SELECTED_CHECKBOX(true));
    else agreeToForm(app);
    back();
  };
  return (
    <div className="page" id="TermsAndConditionsPage">
      <header>
        <PcrTitleHeader />
        <Toolbar title="Terms & Conditions" start={<BackButton testId="Back" onClick={back} />} />
      </header>
      <main className="content terms">
        <h2 className="section-title">{text('signature.termsAndConditionsHeaderSection')}</h2>
        <section className="card" {...phiMark(true)}>
          <h3>Terms</h3>
          <Terms html={isStandard ? now.updatedTerms : data.term} />
          {isStandard && (
            <>
              <Terms html={sections[Number(now.signatureSection?.id) - 1] ?? ''} />
              <h3>Acknowledgement</h3>
              <Terms html={acknowledgement} />
            </>
          )}
        </section>
        <div className="buttons">
          <button type="button" className="button" disabled={agreed} onClick={back}>
            {text('common.buttons.Cancel')}
          </button>
          <button type="button" className="button primary" disabled={agreed} onClick={agree}>
            I Agree
          </button>
        </div>
      </main>
    </div>
  );
}
