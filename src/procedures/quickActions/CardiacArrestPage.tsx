/*
 * Draws the cardiac arrest buttons from the counts and times in the store, so a counted press
 * comes back to the page as new button properties.
 */
import {useValue} from '../../platform/useApp';
import {cardiacArrestButtons} from './cardiacArrest';
import {QuickActionButton} from './QuickActionButton';
import {QuickActionWall} from './QuickActionButtonsPage';

export default function CardiacArrestPage() {
  const counts = useValue(state => state.cardiacArrest);
  return (
    <QuickActionWall title="Cardiac Arrest">
      <div className="quick-actions">
        {cardiacArrestButtons(counts).map(button => (
          <QuickActionButton key={button.label} {...button} />
        ))}
      </div>
    </QuickActionWall>
  );
}
