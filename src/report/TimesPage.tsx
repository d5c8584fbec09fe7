import {group} from '../controls/formField';
import {text} from '../resources/text';
import {SectionPage} from './SectionPage';
import {timesFields, timesForm} from './timesFields';

const groups = timesFields.map(rows => group({form: timesForm, rows}));

/** The points of the call. */
export default function TimesPage() {
  return (
    <SectionPage id="TimesPage" title={text('times.pageTitle')} saved="All times are saved" groups={groups}>
      <div className="times-row times-head">
        <b className="tablet-only">{text('times.dispatchTimes')}</b>
        <small className="tablet-only">{text('times.tapToAddTime')}</small>
        <small>{text('times.addCurrentTime')}</small>
        <small className="tablet-only">{text('times.tapToAddDate')}</small>
      </div>
    </SectionPage>
  );
}
