import type {State} from '../state';

/** Some services hide what needs advanced life support while the trip isn't staffed for it. */
export const showsAdvanced = ({configurations, tripInformation}: State): boolean =>
  !configurations.datapointsConfig.DP_HIDE_FIELDS_BY_STAFF || Boolean(tripInformation.staffingLevel?.isAls);
