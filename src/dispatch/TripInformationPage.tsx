/*
 * Supplies the shared section page with the trip's rows and its save action, and keeps no state of
 * its own.
 */
import {SectionPage} from '../report/SectionPage';
import {tripGroups} from './tripFields';
import {tripInformation} from './tripInformation';

/** How the call was run. */
export default function TripInformationPage() {
  return (
    <SectionPage
      id="TripInformationPage"
      title="Trip Information"
      groups={tripGroups}
      saved="Trip information is saved"
      save={tripInformation.do.SAVE_TRIP_INFORMATION}
    />
  );
}
