import {useEffect, useRef} from 'react';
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
  const isNew = useRef(true);
  useEffect(() => {
    const leave = isNew.current ? () => closeChart(app) : () => go(TabRoutes.CHART_ROUTE);
    isNew.current = false;
    if (isOpen && isChartOpen(app.state())) leave();
  }, [app, go, isOpen]);
}
