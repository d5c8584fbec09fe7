/*
 * Binds the shared StatusList to barriersToCare: options come from the reference data, current
 * values from the demographics record, and SET_BARRIERS_TO_CARE writes them.
 */
import {patientDemographics} from './patientDemographics';
import {StatusList} from './StatusList';

/** What stands between the patient and the crew. */
export default function BarriersToCarePage() {
  return (
    <StatusList
      id="BarriersToCare"
      title="Barriers To Care"
      options={({options}) => options.patientDemographicsOptions.barriersToCareOptions}
      values={({patientDemographics}) => patientDemographics.barriersToCare}
      set={patientDemographics.do.SET_BARRIERS_TO_CARE}
    />
  );
}
