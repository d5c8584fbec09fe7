/*
 * Shows the online guide in a frame and counts the frame's loads, which decide how the back button
 * leaves the page.
 */
import {useRef} from 'react';
import {BackButton, Toolbar} from '../../controls/Toolbar';
import {useGo, usePassed} from '../navigation';
import {AppRoutes} from '../routes';
import {settings} from '../settings';
import {getClientVersion} from '../version';

const OVERVIEW = `${settings.HELP_SITE_URL}/morvix-VYN/Content/Morvix%20VYN/Overview.htm`;

/** The online help, in a frame. */
export default function HelpGuidePage() {
  const go = useGo();
  const {from} = usePassed<{readonly from: string}>();
  const pagesSeen = useRef(0);
  // At a count of 1 one step back in the history leaves the guide. From 2 on it would only turn a
  // page inside the frame, so `from` is opened instead, or the home page when none was passed.
  const back = () => {
    // Pages followed in the guide stand in the history too.
    if (from && pagesSeen.current < 2) history.back();
    else go(from ?? AppRoutes.HOME_ROUTE);
  };
  return (
    <div className="page">
      <header>
        <Toolbar title="Help Guide" start={<BackButton testId="Back" onClick={back} />} />
      </header>
      <iframe
        className="outlet"
        title="Help Guide"
        src={`${OVERVIEW}?type=mobile&version=${getClientVersion()}`}
        onLoad={() => {
          pagesSeen.current++;
        }}
      />
    </div>
  );
}
