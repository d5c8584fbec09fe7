import type {PicklistOption} from '../reference/picklistOption';
import type {State} from '../state';

/** Some services hide what needs advanced life support while the trip isn't staffed for it. */
export function showsAdvanced(state: State): boolean {
  const trip = 'tripInformation' in state ? (state.tripInformation as {readonly staffingLevel?: PicklistOption | null}) : undefined;
  return !state.configurations.datapointsConfig.DP_HIDE_FIELDS_BY_STAFF || Boolean(trip?.staffingLevel?.isAls);
}
