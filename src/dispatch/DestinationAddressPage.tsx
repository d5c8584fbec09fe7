/*
 * Hands the destination's rows to the shared section page; saving goes through the disposition
 * slice, which is where the destination address is kept.
 */
import {SectionPage} from '../report/SectionPage';
import {disposition} from './disposition';
import {destinationGroups} from './stopFields';

/** Where the patient was taken. */
export default function DestinationAddressPage() {
  return (
    <SectionPage
      id="DestinationAddressPage"
      title="Destination Address"
      groups={destinationGroups}
      saved="Destination address is saved"
      save={disposition.do.SAVE_DESTINATION_ADDRESS}
    />
  );
}
