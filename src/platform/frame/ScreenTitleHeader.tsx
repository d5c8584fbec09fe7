import {OfflineIndicator} from '../OfflineIndicator';
import {phiMark} from '../PhiLabel';
import {SideMenu} from './SideMenu';

interface ScreenTitleHeaderProps {
  readonly title: string;
  readonly phi?: boolean;
}
/** The bar on top of a page that says whose report or which service it is. */
export function ScreenTitleHeader({title, phi}: ScreenTitleHeaderProps) {
  return (
    <div className="title-bar">
      <span data-testid="HeaderLabel" {...phiMark(phi)}>
        {title}
      </span>
      <OfflineIndicator />
      <SideMenu />
    </div>
  );
}
