/*
 * Decides which of two signing panels is on the screen and guards the way between them. The store
 * holds the mode; the options say whether the service has both kinds, and with only one the switch
 * is hidden and the mode is set to match. Turning to the other kind drops an unsaved signature,
 * after a question if there is one. A setter passed along with the navigation picks the mode, then
 * the signer, then the field to go to.
 */
import {useEffect, useLayoutEffect, useRef} from 'react';
import {SegmentButtons} from '../controls/choices/SegmentButtons';
import {BackButton, Toolbar} from '../controls/Toolbar';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo, usePassed} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import type {State} from '../state';
import {ask} from './ask';
import {CustomSignaturePanel} from './CustomSignaturePanel';
import {customFormSignature, type SignatureMode} from './customSignatures';
import {StandardSignaturePanel} from './StandardSignaturePanel';
import {seekField} from './seekField';
import {showSignerOf} from './signatures';
import './signatures.css';
import {dropUnsavedSignature, hasUnsavedSignature, useSigning} from './useSigning';

const SEGMENTS: readonly {readonly name: string; readonly mode: SignatureMode}[] = [
  {name: 'Standard', mode: 'standardSignature'},
  {name: 'Custom', mode: 'customSignature'},
];

const modeOf = ({customFormSignature}: State) => customFormSignature.customSignatureClientData.signatureType;

/** Patient, crew and all others sign here. */
export default function SignaturesPage() {
  const app = useApp();
  const go = useGo();
  const mode = useValue(modeOf);
  const hasStandard = useValue(state => state.options.signatureOptions.isStandardSignatureConfigured);
  const hasForms = useValue(state => state.options.signatureOptions.customSignatureOptions.length > 0);
  useSigning();
  // The dropping and the change of mode stand together in turn, so that a No to the question
  // leaves both the drawing and the mode as they were.
  const turnTo = (next: SignatureMode) => {
    const turn = () => {
      dropUnsavedSignature(app);
      app.put(customFormSignature.do.SET_SIGNATURE_TYPE(next));
    };
    if (hasUnsavedSignature(app.state())) app.put(ask('changeSectionWarning', turn));
    else turn();
  };
  // A service has one kind or both.
  const only = !hasStandard ? 'customSignature' : !hasForms && 'standardSignature';
  // A layout effect runs before the browser paints, so the panel of a kind that the service lacks
  // does not flash up. With a standard form and no custom ones, only is 'standardSignature' and a
  // mode of 'customSignature' is replaced; with both kinds only is false and nothing happens.
  useLayoutEffect(() => {
    if (only && mode !== only) app.put(customFormSignature.do.SET_SIGNATURE_TYPE(only));
  }, [app, mode, only]);
  // Who comes from the list of errors finds the field, unless somebody signs already.
  const {setter} = usePassed<{readonly setter: string}>();
  const page = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const {signatures, customFormSignature: custom} = app.state();
    // The state is read here through app.state() rather than subscribed to, so choosing a signer
    // later does not run this effect again.
    if (!setter || !page.current || signatures.selectedSignatureType || custom.customSignatureClientData.currentSelectedOption) return;
    app.put(customFormSignature.do.SET_SIGNATURE_TYPE(setter.startsWith('signatures/') ? 'standardSignature' : 'customSignature'));
    showSignerOf(app, setter);
    // What seekField returns becomes the cleanup of this effect, run when the setter changes or
    // the page is left.
    return seekField(page.current, setter);
  }, [app, setter]);
  return (
    <div className="page signing" id="SignaturesPage" ref={page}>
      <header>
        <PcrTitleHeader />
        <Toolbar title="Signatures" start={<BackButton testId="Back" onClick={() => go(TabRoutes.ATTACHMENT_TAB)} />} />
        {!only && (
          <div className="subbar">
            <SegmentButtons
              label="Kind of signature"
              segments={SEGMENTS}
              selected={SEGMENTS.find(segment => segment.mode === mode)?.name}
              onChange={({mode: next}) => next !== mode && turnTo(next)}
            />
          </div>
        )}
      </header>
      {mode === 'standardSignature' ? <StandardSignaturePanel /> : <CustomSignaturePanel />}
    </div>
  );
}
