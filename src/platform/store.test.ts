/*
 * Runs small worker tables on the real reducer and checks the order in which workers, rules and
 * turns under the report lock hear of an action. Workers write to a log, whose sequence is the
 * result. Turns begin after the dispatch, so tests that depend on them wait for `turnsEnded`.
 */
import {expect, test, vi} from 'vitest';
import {rootReducer} from '../state';
import {alert} from './failures';
import {cookie, scrollToTop} from './frameState';
import {remoteLog} from './remoteLog';
import {turnsEnded} from './reportLock';
import {batch} from './slice';
import {configureStore, type Put, watcher} from './store';

const scroll = scrollToTop.do.SET_IS_VISIBLE;
/**
 * The log is new for each call, and the rules can be replaced to add actions or note what they
 * see.
 */
const heard = (noRules: (state: () => unknown, dispatch: Put, action: {type: string}) => void = () => {}) => {
  const log: string[] = [];
  const note = (name: string) => () => void log.push(name);
  const store = configureStore(
    rootReducer,
    [
      watcher({name: 'first', on: [scroll], run: ({put}) => put(cookie.do.SET_COOKIE('derived'))}),
      watcher({name: 'second', on: [scroll], run: ({state}) => void log.push(`second sees ${state().cookie.cookie}`)}),
      watcher({name: 'of cookie', on: [cookie.do.SET_COOKIE], run: note('cookie')}),
      watcher({name: 'cookie turn', on: [cookie.do.SET_COOKIE], lock: true, run: note('cookie turn')}),
      watcher({name: 'scroll turn', on: [scroll], lock: true, run: ({at}) => void log.push(`scroll turn saves ${at.cookie.cookie}`)}),
    ],
    noRules,
  );
  return {...store, log};
};

test('a turn belongs to its action and saves what the action set off, but nothing later', async () => {
  const {dispatch, log} = heard();
  dispatch(scroll({currentY: 1}));
  // As a loading batch this reaches the plain cookie worker but takes no turn, hence two 'cookie'
  // entries and one 'cookie turn'.
  dispatch(batch([cookie.do.SET_COOKIE('later')], true));
  await turnsEnded(1000);
  // The scroll turn was queued before 'first' set the cookie, so it precedes the cookie turn. It
  // still saves 'derived', as its state is taken once the other workers have done their first
  // step, and not 'later', which came with the next dispatch.
  expect(log).toEqual(['cookie', 'second sees derived', 'cookie', 'scroll turn saves derived', 'cookie turn']);
});

test('what the rules add is heard before a screen’s own action', () => {
  const {dispatch, log} = heard((_, dispatch, {type}) => {
    if (type === scroll.type) dispatch(alert.do.SHOW_ALERT({message: 'rule'}));
    if (type === alert.do.SHOW_ALERT.type) log.push('rule');
  });
  dispatch(scroll({currentY: 1}));
  expect(log[0]).toBe('rule');
});

test('the log names a failed worker and its error, and nothing that the worker has read', async () => {
  const lines = [vi.spyOn(console, 'error').mockImplementation(() => {}), vi.spyOn(remoteLog, 'log')];
  const failing = (name: string, run: () => void) => watcher({name, on: [scroll], run});
  const refuse = () => {
    throw new Error('PCR 5 is no longer on this device');
  };
  // The parser's message can quote the text that it fails on, so only the error's kind may be
  // logged; a message thrown on purpose is kept whole.
  const workers = [failing('readChart', () => JSON.parse('{"lastName": Whitcombe}')), failing('openChart', refuse)];
  configureStore(rootReducer, workers, () => {}).dispatch(scroll({currentY: 1}));
  // Failures are handled in promise callbacks, after the dispatch has returned.
  await turnsEnded(1000);
  for (const written of lines) {
    const text = JSON.stringify(written.mock.calls);
    expect(text).toContain('readChart() error: SyntaxError');
    expect(text).toContain('openChart() error: PCR 5 is no longer on this device');
    expect(text).not.toContain('Whitcombe');
    written.mockRestore();
  }
});
