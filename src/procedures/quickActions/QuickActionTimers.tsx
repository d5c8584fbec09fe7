import AlarmClock from 'lucide-react/icons/alarm-clock';
import {Toast} from '../../platform/Toast';
import {useApp, useValue} from '../../platform/useApp';
import {quickActions} from './quickActions';
import {useEachSecond} from './useEachSecond';
import './quickActionTimers.css';

/** Tells on every page which buttons' time is up, and of a press that was stored. */
export function QuickActionTimers() {
  const {put} = useApp();
  const news = useValue(state => state.quickActions.news);
  const expiries = useValue(state => state.quickActions.expiries);
  const due = useEachSecond(now => expiries.flatMap(({at, key}) => (at <= now ? key : [])).join(), expiries.length > 0).split(',');
  const {SET_EXPIRIES, SET_NEWS} = quickActions.do;
  // The newest is read first.
  const late = expiries
    .filter(({key}) => due.includes(key))
    .toReversed()
    .toSorted((a, b) => b.at - a.at);
  return (
    <>
      {late.length > 0 && (
        <section className="warnings" aria-label="Expired timers">
          {late.map(({key, message}) => (
            <Toast
              key={key}
              tone="warning"
              icon={<AlarmClock className="icon" />}
              text={message}
              onClose={() => put(SET_EXPIRIES(expiries.filter(expiry => expiry.key !== key)))}
            />
          ))}
        </section>
      )}
      {news && (
        <div className="toasts news">
          <Toast key={news.key} text={news.message} duration={1000} onClose={() => put(SET_NEWS(null))} />
        </div>
      )}
    </>
  );
}
