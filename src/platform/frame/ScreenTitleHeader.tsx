import {OfflineIndicator} from '../OfflineIndicator';
import {phiMark} from '../PhiLabel';
import {SideMenu} from './SideMenu';

interface ScreenTitleHeaderProps {
  readonly title: string;
  readonly phi?: boolean;
  /** Something on the page would be lost with it: the menu leads nowhere. */
  readonly unsaved?: boolean;
}
/** The bar on top of a page that says whose report or which service it is. */
export function ScreenTitleHeader({title, phi, unsaved}: ScreenTitleHeaderProps) {
  return (
    <div className="title-bar">
      <span data-testid="HeaderLabel" {...phiMark(phi)}>
        {title}
      </span>
      <OfflineIndicator />
      <SideMenu unsaved={unsaved} />
    </div>
  );
}
