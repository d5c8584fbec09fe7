/*
 * Binds the pickup rows to the shared section page; rows and save action come from different
 * modules but belong to one address.
 */
import {SectionPage} from '../report/SectionPage';
import {pickupAddress} from './pickupAddress';
import {pickupGroups} from './stopFields';

/** Where the patient was picked up. */
export default function PickupAddressPage() {
  return (
    <SectionPage
      id="PickupAddressPage"
      title="Pickup Address"
      groups={pickupGroups}
      saved="Pickup address is saved"
      save={pickupAddress.do.SAVE_PICKUP_ADDRESS}
    />
  );
}
