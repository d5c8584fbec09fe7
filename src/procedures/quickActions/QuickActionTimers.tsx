import AlarmClock from 'lucide-react/icons/alarm-clock';
import {useLayoutEffect, useRef, useState} from 'react';
import {usePath} from '../../platform/navigation';
import {Toast} from '../../platform/Toast';
import {useApp, useValue} from '../../platform/useApp';
import {quickActions} from './quickActions';
import {useEachSecond} from './useEachSecond';
import './quickActionTimers.css';

/** The room of warnings that have gone stays until the page is left: tabs and buttons don't move under a finger that goes on pressing. */
function useSteadyRoom(count: number) {
  const path = usePath();
  const [page, setPage] = useState('');
  const wanted = count ? path : page === path ? page : '';
  if (page !== wanted) setPage(wanted);
  const room = useRef<HTMLElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it grows with the warnings, and begins anew on each page
  useLayoutEffect(() => {
    const {current} = room;
    if (current) current.style.minHeight = `${current.offsetHeight}px`;
  }, [count, path]);
  return {room, page: wanted};
}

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
  const {room, page} = useSteadyRoom(late.length);
  return (
    <>
      {page && (
        <section key={page} ref={room} className="warnings" aria-label="Expired timers">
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
