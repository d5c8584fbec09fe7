import {useEffect} from 'react';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import type {State} from '../state';
import {isClosing} from './engine/home';
import {closeChart} from './engine/pcrDocument';

const isChartOpen = (state: State) => state.home.pcr !== null && !isClosing(state);

/** For the pages outside of charts: the browser's way back to them leaves a chart as Close does. One that can't be closed is shown again. */
export function useChartClosed() {
  const app = useApp();
  const go = useGo();
  const isOpen = useValue(isChartOpen);
  useEffect(() => {
    if (isChartOpen(app.state())) closeChart(app);
  }, [app]);
  useEffect(() => {
    // When the page appears, the chart is only just being closed.
    if (isOpen && isChartOpen(app.state())) go(TabRoutes.CHART_ROUTE);
  }, [app, go, isOpen]);
}
