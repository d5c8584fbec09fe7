import {SectionPage} from '../report/SectionPage';
import {text} from '../resources/text';
import {pickupAddress} from './pickupAddress';
import {pickupGroups} from './stopFields';

/** Where the patient was picked up. */
export default function PickupAddressPage() {
  const title = text('fullChart.dispatch.PickupAddress');
  return (
    <SectionPage
      id="PickupAddressPage"
      title={title}
      groups={pickupGroups}
      saved="Pickup address is saved"
      save={pickupAddress.do.SAVE_PICKUP_ADDRESS}
    />
  );
}
