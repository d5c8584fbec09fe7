import {useEffect, useState} from 'react';
import {FormFields} from '../controls/FormFields';
import {noteFilled} from '../controls/formField';
import {PageHeader} from '../controls/PageHeader';
import {PcrTitleHeader} from '../controls/PcrTitleHeader';
import {ScrollToTopButton} from '../controls/ScrollToTopButton';
import {useGo} from '../platform/navigation';
import {performWithMutexHOG} from '../platform/reportLock';
import {TabRoutes} from '../platform/routes';
import {Toast} from '../platform/Toast';
import {useApp} from '../platform/useApp';
import {text} from '../resources/text';
import {openReportId} from './home';
import {retryFailedSaves} from './saves';
import {timesFields, timesForm} from './timesFields';

/** The points of the call. Each change is saved at once. */
export default function TimesPage() {
  const app = useApp();
  const go = useGo();
  const [saved, setSaved] = useState<boolean>();
  useEffect(() => noteFilled(app, timesForm, timesFields.flat()), [app]);
  /** Tells whether all is stored, after what is being saved. */
  const save = () => performWithMutexHOG('saved', async () => setSaved(await retryFailedSaves(openReportId(app.state()))));
  return (
    <div className="page" id="TimesPage">
      <header>
        <PcrTitleHeader />
        <PageHeader
          title={text('times.pageTitle')}
          isBackButton
          prevLabel={text('common.buttons.Back')}
          prevOnClick={() => go(TabRoutes.CHART_ROUTE)}
          nextLabel={text('common.buttons.Save')}
          nextOnClick={save}
        />
      </header>
      <main className="content">
        <div className="times-row times-head">
          <b className="tablet-only">{text('times.dispatchTimes')}</b>
          <small className="tablet-only">{text('times.tapToAddTime')}</small>
          <small>{text('times.addCurrentTime')}</small>
          <small className="tablet-only">{text('times.tapToAddDate')}</small>
        </div>
        {timesFields.map(rows => (
          <div key={rows[0]?.field} className="list section">
            <FormFields form={timesForm} rows={rows} />
          </div>
        ))}
      </main>
      <ScrollToTopButton />
      {saved !== undefined && (
        <Toast
          tone={saved ? undefined : 'danger'}
          text={saved ? 'All times are saved' : 'The last changes could not be stored on this device'}
          duration={2000}
          onClose={() => setSaved(undefined)}
        />
      )}
    </div>
  );
}
