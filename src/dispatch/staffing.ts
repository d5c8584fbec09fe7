import type {State} from '../state';

/** Some services hide what needs advanced life support while the trip isn't staffed for it. */
export const showsAdvanced = ({configurations, tripInformation}: State): boolean =>
  !configurations.datapointsConfig.DP_HIDE_FIELDS_BY_STAFF || Boolean(tripInformation.staffingLevel?.isAls);
/** Of their switch's values only the first hides whole entries too. */
export const offersAdvanced = (state: State): boolean =>
  state.configurations.datapointsConfig.DP_HIDE_FIELDS_BY_STAFF !== 1 || showsAdvanced(state);
