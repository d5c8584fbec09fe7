/*
 * Draws the bar at the end of a signing page: the saved signatures as chips, a note that the
 * signatory agreed, and the buttons to clear and to save. It holds no state; what it shows comes
 * in as props and each press goes back through a callback, so questions and storing are left to
 * the caller.
 */
import Check from 'lucide-react/icons/check';
import {Link} from 'wouter';
import {type Chip, ChipList} from '../controls/choices/ChipList';
import {AppRoutes} from '../platform/routes';
import {text} from '../resources/text';

interface SignatureFooterProps<C extends Chip> {
  /**
   * Rendered only when there is at least one chip, so a caller may build it from the first one.
   */
  readonly heading: string;
  /** The signatures that are saved. */
  readonly chips: readonly C[];
  readonly onOpen: (chip: C) => void;
  readonly onDelete: (chip: C) => void;
  /** The signatory agrees with the terms. */
  readonly agreed: boolean;
  /**
   * Save follows this flag alone; neither agreed nor the chips are looked at here.
   */
  readonly canSave: boolean;
  readonly onSave: () => void;
  /**
   * Its button is disabled while chips is empty, so a drawing that is not saved yet does not
   * enable it.
   */
  readonly onClear: () => void;
}
/** What is saved, and the way to save. On a phone held sideways the buttons alone stand at the end of the page. */
export const SignatureFooter = <C extends Chip>(props: SignatureFooterProps<C>) => {
  const {heading, chips, onOpen, onDelete, agreed, canSave, onSave, onClear} = props;
  return (
    <footer className="footer-bar">
      {chips.length > 0 && (
        <section>
          <h2>{heading}</h2>
          <ChipList chips={chips} onPress={onOpen} onRemove={onDelete} scrolls />
        </section>
      )}
      {agreed && (
        <div className="row">
          <span className="checkbox" role="img" aria-label="Accepted" data-checked="">
            <Check className="icon" />
          </span>
          <p>
            Signatory agrees with <Link href={AppRoutes.TERMS_CONDITIONS_TAB}>terms and conditions</Link>
          </p>
        </div>
      )}
      <div className="buttons">
        <button type="button" className="button danger" data-testid="ClearButton" disabled={!chips.length} onClick={onClear}>
          {text('common.buttons.ClearAll')}
        </button>
        <button type="button" className="button primary" data-testid="SaveSignatureButton" disabled={!canSave} onClick={onSave}>
          {text('common.buttons.Save')}
        </button>
      </div>
    </footer>
  );
};
