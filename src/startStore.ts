import {rules, rulesMiddleware} from './fieldrules/rules';
import {showAlert} from './platform/failures';
import {closeWanted} from './platform/oneTab';
import {PcrStore} from './platform/pcrStore';
import {configureStore} from './platform/store';
import {giveUpChart} from './report/engine/pcrDocument';
import {holdTables} from './report/engine/sectionTable';
import {upgradePcrVersion} from './report/upgrade';
import {reportSections} from './reportSections';
import {alertText} from './resources/text';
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
    store.dispatch(showAlert(alertText('chart.keyLost')));
  };
  closeWanted(pcrId => void giveUpChart({put: store.dispatch, state: store.getState}, pcrId));
  return store;
}
