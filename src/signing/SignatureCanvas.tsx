import Lock from 'lucide-react/icons/lock';
import X from 'lucide-react/icons/x';
import {useEffect, useEffectEvent, useRef} from 'react';
import {Link} from 'wouter';
import {phiMark} from '../platform/PhiLabel';
import {AppRoutes} from '../platform/routes';
import {paperOn} from './paper';

interface PaperProps {
  /** As a "data:" address; empty when nothing is drawn. */
  readonly drawing: string;
  readonly onDraw: (drawing: string) => void;
}
function Paper({drawing, onDraw}: PaperProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const paper = useRef<ReturnType<typeof paperOn>>(null);
  const drawn = useEffectEvent((drawing: string) => {
    // Closes the keyboard, which would hide half of the page.
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    onDraw(drawing);
  });
  useEffect(() => {
    if (!canvas.current) return;
    const made = paperOn(canvas.current, drawing => drawn(drawing));
    paper.current = made;
    return made.release;
  }, []);
  useEffect(() => paper.current?.show(drawing), [drawing]);
  return <canvas ref={canvas} role="img" aria-label="Paper to sign on" {...phiMark(true)} />;
}

interface SignatureCanvasProps extends PaperProps {
  /** Whose signature it is. */
  readonly signer?: string | null;
  /** Who signs has to agree to the terms first. */
  readonly needsTerms: boolean;
  /** What is missing otherwise, before anybody can sign. */
  readonly missing?: string | false;
}
/** The paper, or what keeps it locked. */
export const SignatureCanvas = ({signer, needsTerms, missing, drawing, onDraw}: SignatureCanvasProps) => (
  <figure className="signature-pad" data-locked={needsTerms || missing ? '' : undefined}>
    {signer && <figcaption>{signer} SIGNATURE</figcaption>}
    {needsTerms ? (
      <Link className="row" href={AppRoutes.TERMS_CONDITIONS_TAB}>
        <Lock className="icon" />
        <span>
          Signatory must agree with <u>terms and conditions</u> prior to signing
        </span>
      </Link>
    ) : missing ? (
      <p className="row">
        <Lock className="icon" />
        {missing}
      </p>
    ) : (
      <>
        <Paper drawing={drawing} onDraw={onDraw} />
        {drawing && (
          <button type="button" className="icon-button" aria-label="Clear signature" onClick={() => onDraw('')}>
            <X className="icon" />
          </button>
        )}
      </>
    )}
  </figure>
);
