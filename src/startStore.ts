import {rules, rulesMiddleware} from './fieldrules/rules';
import {PcrStore} from './platform/pcrStore';
import {configureStore} from './platform/store';
import {holdTables} from './report/engine/sections';
import {upgradePcrVersion} from './report/upgrade';
import {reportSections} from './reportSections';
import {rootReducer} from './state';
import {watchers} from './watchers';

holdTables({sections: reportSections, upgrade: upgradePcrVersion});

/** The store with every worker running. */
export function startStore() {
  const store = configureStore(rootReducer, watchers, rulesMiddleware);
  PcrStore.saved = () => {
    if (store.getState().rules.dispatchedActions.length) store.dispatch(rules.do.RUN_RULE());
  };
  return store;
}
