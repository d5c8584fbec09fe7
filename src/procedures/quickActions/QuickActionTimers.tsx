import AlarmClock from 'lucide-react/icons/alarm-clock';
import {useState} from 'react';
import {deafToBounces} from '../../controls/isBounce';
import {usePath} from '../../platform/navigation';
import {AppRoutes, TabRoutes} from '../../platform/routes';
import {Toast} from '../../platform/Toast';
import {useApp, useValue} from '../../platform/useApp';
import {quickActions} from './quickActions';
import {useEachSecond} from './useEachSecond';
import './quickActionTimers.css';

/** Which buttons' time is up. They have their place from the page's opening on, wherever a timer runs or can be started: none that comes or goes moves what is pressed. */
function Warnings({startsTimers}: {readonly startsTimers: boolean}) {
  const {put} = useApp();
  const expiries = useValue(state => state.quickActions.expiries);
  const due = useEachSecond(now => expiries.flatMap(({at, key}) => (at <= now ? key : [])).join(), expiries.length > 0).split(',');
  const [hasPlace] = useState(startsTimers || expiries.length > 0);
  // The newest is read first.
  const late = expiries
    .filter(({key}) => due.includes(key))
    .toReversed()
    .toSorted((a, b) => b.at - a.at);
  return (
    hasPlace && (
      <section className="warnings" aria-label="Expired timers" {...deafToBounces}>
        {late.map(({key, message}) => (
          <Toast
            key={key}
            tone="warning"
            icon={<AlarmClock className="icon" />}
            text={message}
            onClose={() => put(quickActions.do.SET_EXPIRIES(expiries.filter(expiry => expiry.key !== key)))}
          />
        ))}
        {!late.length && <p>No timer has expired</p>}
      </section>
    )
  );
}

/** Stands above the tabs of the report: they are where they were, whichever page a press on them opens. */
export function ExpiredTimers() {
  const path = usePath();
  return <Warnings key={path} startsTimers={path === TabRoutes.QUICK_ACTION_BUTTONS_ROUTE} />;
}

/** Tells of a press that was stored, and on pages without tabs which buttons' time is up. */
export function QuickActionTimers() {
  const {put} = useApp();
  const hasTabs = usePath().startsWith(`${AppRoutes.TABS_ROUTE}/`);
  const news = useValue(state => state.quickActions.news);
  return (
    <>
      {!hasTabs && <ExpiredTimers />}
      {news && (
        <div className="toasts news">
          <Toast key={news.key} text={news.message} duration={1000} onClose={() => put(quickActions.do.SET_NEWS(null))} />
        </div>
      )}
    </>
  );
}
