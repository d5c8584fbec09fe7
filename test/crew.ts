import {setAuthStateMap} from '../src/platform/authentication';
import {type PcrDocument, PcrStore} from '../src/platform/pcrStore';
import {turnsEnded} from '../src/platform/reportLock';
import {user} from '../src/platform/user';
import {patientOf} from '../src/report/engine/patient';
import {closeChart, createChart, openChart} from '../src/report/engine/pcrDocument';
import {startStore} from '../src/startStore';

export const SERVICE = '17';
export const saved = () => turnsEnded(2000);
export const stored = (pcrId: string | null) => new PcrStore(SERVICE).getPCR(pcrId ?? '');
/** What a stored report says about its patient. */
export async function storedPatient(pcrId: string) {
  const report = await stored(pcrId);
  if (!report) throw new Error('no report');
  return patientOf(report);
}

/** A medic who has signed in before, without a connection now, and has chosen a service. */
export function signedIn() {
  const store = startStore();
  setAuthStateMap({isAuthenticated: true}, 'medic');
  store.dispatch(user.do.SET_USER_NAME('medic'));
  store.dispatch(user.do.SET_USER_ID('1001'));
  store.dispatch(user.do.SET_SERVICE({serviceId: SERVICE, serviceName: 'Demo County EMS'}));
  return store;
}
/** The same with a fresh chart open. */
export async function charting(store = signedIn()) {
  createChart({put: store.dispatch, state: store.getState});
  await saved();
  return {...store, pcrId: store.getState().home.pcrId as string};
}
/** The same, to look at what is stored and to come back to it. */
export async function crewAtWork(store?: ReturnType<typeof signedIn>) {
  const {dispatch: put, getState: state, pcrId} = await charting(store);
  const app = {put, state};
  const report = async () => {
    await saved();
    return stored(pcrId);
  };
  const rewrite = async (change: (report: PcrDocument) => PcrDocument) => {
    await saved();
    await new PcrStore(SERVICE).changePCR(pcrId, change);
  };
  const reopen = async () => {
    closeChart(app);
    await saved();
    openChart(app, {pcrId} as PcrDocument);
    await saved();
  };
  return {app, put, state, pcrId, report, rewrite, reopen};
}
