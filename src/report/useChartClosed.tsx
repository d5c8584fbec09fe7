import {useEffect} from 'react';
import {useApp} from '../platform/useApp';
import {isClosing} from './engine/home';
import {closeChart} from './engine/pcrDocument';

/** For the pages outside of charts: the browser's way back to them leaves a chart as Close does. */
export function useChartClosed() {
  const app = useApp();
  useEffect(() => {
    const state = app.state();
    if (state.home.pcr && !isClosing(state)) closeChart(app);
  }, [app]);
}
