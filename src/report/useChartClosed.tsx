import {useEffect} from 'react';
import {goForward} from '../platform/navigation';
import {useApp, useValue} from '../platform/useApp';
import type {State} from '../state';
import {isClosing} from './engine/home';
import {closeChart} from './engine/pcrDocument';

const isChartOpen = (state: State) => state.home.pcr !== null && !isClosing(state);
/** The crew has been asked about what could not be stored, and stays. */
const isKept = (state: State) => isChartOpen(state) && !state.alert.showAlert;

/** For the pages outside of charts: the browser's way back to them leaves a chart as Close does. One that the crew keeps is shown again. */
export function useChartClosed() {
  const app = useApp();
  const kept = useValue(isKept);
  useEffect(() => {
    if (isChartOpen(app.state())) closeChart(app);
  }, [app]);
  useEffect(() => {
    if (kept && isKept(app.state())) goForward();
  }, [app, kept]);
}
