import {group} from '../controls/formField';
import {SectionPage} from '../report/SectionPage';
import {text} from '../resources/text';
import {employerCard} from './employer';

const groups = [group({form: employerCard.form, rows: [employerCard]})];

/** Who the patient is and how to reach them. */
export default function PatientDemographicsPage() {
  return (
    <SectionPage
      id="PatientDemographicsPage"
      title={text('patientDemographics.PatientDemographics')}
      saved="Patient demographics are saved"
      groups={groups}
    />
  );
}
