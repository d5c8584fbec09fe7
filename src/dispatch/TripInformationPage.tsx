import {SectionPage} from '../report/SectionPage';
import {text} from '../resources/text';
import {tripGroups} from './tripFields';
import {tripInformation} from './tripInformation';

/** How the call was run. */
export default function TripInformationPage() {
  const title = text('fullChart.dispatch.TripInformation');
  return (
    <SectionPage
      id="TripInformationPage"
      title={title}
      groups={tripGroups}
      saved="Trip information is saved"
      save={tripInformation.do.SAVE_TRIP_INFORMATION}
    />
  );
}
