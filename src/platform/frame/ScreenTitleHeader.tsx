import {OfflineIndicator} from '../OfflineIndicator';
import {phiMark} from '../PhiLabel';
import {SideMenu} from './SideMenu';

/** The bar on top of a page that says whose report or which service it is. */
export function ScreenTitleHeader({title, phi}: {readonly title: string; readonly phi?: boolean}) {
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
