import {addingRows} from '../../controls/AddedEntries';
import {addEntry} from '../../controls/adding';
import {FormGroups} from '../../controls/FormFields';
import {group} from '../../controls/formField';
import {ToolbarButton} from '../../controls/Toolbar';
import {TabRoutes} from '../../platform/routes';
import {useApp} from '../../platform/useApp';
import {ReportPage} from '../../report/ReportPage';
import {text} from '../../resources/text';
import {relatives} from './relationshipsAndGuarantors';

const groups = [
  group({title: 'Add New Relationship Information', grid: 'packed', form: relatives.form, rows: addingRows(relatives, 'line')}),
];

/** The patient's relatives, and the form for the next one. */
export default function RelationshipsAndGuarantorsPage() {
  const app = useApp();
  return (
    <ReportPage
      id="RelationshipsAndGuarantorsPage"
      title="Relationships"
      back={TabRoutes.BILLING}
      end={<ToolbarButton label={text('common.buttons.Save')} testId="Save" onClick={() => addEntry(app, relatives)} />}
    >
      <FormGroups groups={groups} />
    </ReportPage>
  );
}
