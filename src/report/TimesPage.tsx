import {useEffect} from 'react';
import {FormFields} from '../controls/FormFields';
import {noteFilled} from '../controls/formField';
import {PageHeader} from '../controls/PageHeader';
import {PcrTitleHeader} from '../controls/PcrTitleHeader';
import {ScrollToTopButton} from '../controls/ScrollToTopButton';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {useApp} from '../platform/useApp';
import {text} from '../resources/text';
import {timesFields, timesForm} from './timesFields';
import {useSaved} from './useSaved';

/** The points of the call. Each change is saved at once. */
export default function TimesPage() {
  const app = useApp();
  const go = useGo();
  const [save, toast] = useSaved('All times are saved');
  useEffect(() => noteFilled(app, timesForm, timesFields.flat()), [app]);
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
      {toast}
    </div>
  );
}
