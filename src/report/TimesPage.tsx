/*
 * Builds the page of the call's times from groups of fields, with a row of column heads above
 * them.
 */
import {group} from '../controls/rows/formField';
import {SectionPage} from './SectionPage';
import {timesFields, timesForm} from './timesFields';

/**
 * Built once, outside the component, because SectionPage needs groups that stay the same between
 * renders.
 */
const groups = timesFields.map(rows => group({form: timesForm, rows}));

/** The points of the call. */
export default function TimesPage() {
  return (
    <SectionPage id="TimesPage" title="Times" saved="All times are saved" groups={groups}>
      <div className="times-row times-head">
        <b className="tablet-only">Dispatch Times</b>
        <small className="tablet-only">Tap to add time</small>
        <small>Add current time</small>
        <small className="tablet-only">Tap to add date</small>
      </div>
    </SectionPage>
  );
}
