import {alertText} from '../../resources/text';
import {showAlert} from '../failures';
import {OfflineIndicator} from '../OfflineIndicator';
import {phiMark} from '../PhiLabel';
import {useApp, useValue} from '../useApp';
import {ErrorSign} from './Alerts';
import {SideMenu} from './SideMenu';

interface ScreenTitleHeaderProps {
  readonly title: string;
  readonly phi?: boolean;
}
/** Tells for as long as it is so, and takes neither keys nor fingers from what is being entered. What to do about it is said when asked. */
function NotSaved() {
  const {put} = useApp();
  const told = alertText('chart.changeNotStored');
  return (
    <span role="alert">
      <button type="button" className="button plain" onClick={() => put(showAlert(told))}>
        {told.header}
      </button>
    </span>
  );
}

/** The bar on top of a page that says whose report or which service it is. */
export function ScreenTitleHeader({title, phi}: ScreenTitleHeaderProps) {
  const notStored = useValue(({home}) => home.notStored);
  return (
    <div className="title-bar">
      <span data-testid="HeaderLabel" {...phiMark(phi)}>
        {title}
      </span>
      {notStored && <NotSaved />}
      <OfflineIndicator />
      <ErrorSign />
      <SideMenu />
    </div>
  );
}
