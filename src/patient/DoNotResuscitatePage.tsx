/*
 * Binds the shared StatusList to the dnr field: options come from the reference data, current
 * values from the demographics record, and SET_DNR writes them.
 */
import {patientDemographics} from './patientDemographics';
import {StatusList} from './StatusList';

/** What the patient has refused in advance. */
export default function DoNotResuscitatePage() {
  return (
    <StatusList
      id="DoNotResuscitate"
      title="Do Not Resuscitate"
      options={({options}) => options.patientDemographicsOptions.dnrOptions}
      values={({patientDemographics}) => patientDemographics.dnr}
      set={patientDemographics.do.SET_DNR}
    />
  );
}
