import {ScreenTitleHeader} from '../platform/ScreenTitleHeader';
import {useValue} from '../platform/useApp';
import type {State} from '../state';
import {type Person, pcrTitle} from './pcrTitle';

/** The patient as the section of the open report holds it, else as the report was stored. */
const personOf = (state: State) =>
  ('patientDemographics' in state
    ? state.patientDemographics
    : (state.home.pcr?.patient as Record<string, unknown> | undefined)?.patientDemographics) as Person | undefined;

/** Whose report it is, on top of each of its pages. */
export function PcrTitleHeader() {
  const title = useValue(state => (state.home.pcr ? pcrTitle(personOf(state)) : ''));
  return <ScreenTitleHeader title={title} phi />;
}
