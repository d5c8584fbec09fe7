/*
 * Ties the list of relatives to a page, whose add refuses by nobodyEntered instead of
 * relatives.refuse.
 */
import {group} from '../../controls/rows/formField';
import {TabRoutes} from '../../platform/routes';
import {SectionPage} from '../../report/SectionPage';
import {addTyped} from '../adding';
import {addingRows} from '../addingRows';
import {nobodyEntered, relatives} from './relationshipsAndGuarantors';

/**
 * With a blank form and at least one relative listed, addTyped reports success without adding, so
 * a repeated save makes no empty entry.
 */
const groups = [
  group({title: 'Add New Relationship Information', grid: 'packed', form: relatives.form, rows: addingRows(relatives, 'line')}),
];

/** The patient's relatives, and the form for the next one. */
export default () => (
  <SectionPage
    id="RelationshipsAndGuarantorsPage"
    title="Relationships"
    back={TabRoutes.BILLING}
    groups={groups}
    add={app => addTyped(app, relatives, nobodyEntered)}
    saved="The person is saved"
  />
);
