import {rules, rulesMiddleware} from './fieldrules/rules';
import {showAlert} from './platform/failures';
import {PcrStore} from './platform/pcrStore';
import {configureStore} from './platform/store';
import {holdTables} from './report/engine/sectionTable';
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
  PcrStore.lost = () => {
    const message =
      'This device has lost the key to its older charts. They are kept, but nobody can open them here. New charts are stored as usual.';
    store.dispatch(showAlert({header: "Older charts can't be opened", message}));
  };
  return store;
}
