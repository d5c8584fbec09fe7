import {addingRows} from '../../controls/AddedEntries';
import {addEntry} from '../../controls/adding';
import {FormGroups} from '../../controls/FormFields';
import {group} from '../../controls/formField';
import {ToolbarButton} from '../../controls/Toolbar';
import {TabRoutes} from '../../platform/routes';
import {useApp} from '../../platform/useApp';
import {ReportPage} from '../../report/ReportPage';
import {text} from '../../resources/text';
import {carrierMissing, policies} from './insuranceInformation';

const groups = [group({title: 'Add New Insurance Information', grid: 'packed', form: policies.form, rows: addingRows(policies, 'line')})];

/** The patient's policies, and the form for the next one. */
export default function InsuranceInformationPage() {
  const app = useApp();
  const save = () => addEntry(app, policies, carrierMissing);
  return (
    <ReportPage
      id="InsuranceInformationPage"
      title="Insurance Information"
      back={TabRoutes.BILLING}
      end={<ToolbarButton label={text('common.buttons.Save')} testId="Save" onClick={save} />}
    >
      <FormGroups groups={groups} />
    </ReportPage>
  );
}
