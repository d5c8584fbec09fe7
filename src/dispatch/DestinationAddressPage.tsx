import {SectionPage} from '../report/SectionPage';
import {text} from '../resources/text';
import {disposition} from './disposition';
import {destinationGroups} from './stopFields';

/** Where the patient was taken. */
export default function DestinationAddressPage() {
  const title = text('fullChart.dispatch.DestinationAddress');
  return (
    <SectionPage
      id="DestinationAddressPage"
      title={title}
      groups={destinationGroups}
      saved="Destination address is saved"
      save={disposition.do.SAVE_DESTINATION_ADDRESS}
    />
  );
}
