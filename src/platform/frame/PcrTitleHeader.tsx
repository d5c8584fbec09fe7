import {patientAge} from '../../report/engine/patientAge';
import {useValue} from '../useApp';
import {pcrTitle} from './pcrTitle';
import {ScreenTitleHeader} from './ScreenTitleHeader';

/** Whose report it is, on top of each of its pages. */
export function PcrTitleHeader() {
  const title = useValue(state => (state.home.pcr ? pcrTitle(state.patientDemographics, patientAge(state)) : ''));
  return <ScreenTitleHeader title={title} phi />;
}
