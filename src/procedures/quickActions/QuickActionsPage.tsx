/*
 * Lists the service's quick-action pages, or a notice where there are none. A tap dispatches the
 * id of the chosen page and then goes to the route of the buttons. That route carries no id, so
 * the page behind it depends on what the store holds.
 */
import ChevronRight from 'lucide-react/icons/chevron-right';
import {opensButtons} from '../../controls/isBounce';
import {PageHeader} from '../../platform/frame/PageHeader';
import {PcrTitleHeader} from '../../platform/frame/PcrTitleHeader';
import {useGo} from '../../platform/navigation';
import {TabRoutes} from '../../platform/routes';
import {useApp, useValue} from '../../platform/useApp';
import {text} from '../../resources/text';
import {quickActions} from './quickActions';

/** The service's pages of buttons. */
export default function QuickActionsPage() {
  const {put} = useApp();
  const go = useGo();
  const pages = useValue(state => state.quickActions.quickActions);
  return (
    <div className="page" id="QuickActionsPage">
      <header>
        <PcrTitleHeader />
        <PageHeader title="Quick Actions" />
      </header>
      <main className="content">
        {pages.length ? (
          <ul className="list">
            {pages.map(({id, name}) => (
              <li key={id}>
                <button
                  type="button"
                  className="row"
                  onClick={() => {
                    opensButtons();
                    // Must come before the navigation: the page of buttons reads its selection
                    // from the store as it renders, and would otherwise begin with the one made
                    // before.
                    put(quickActions.do.FILTER_QUICK_ACTION_BUTTONS(id));
                    go(TabRoutes.QUICK_ACTION_BUTTONS_ROUTE);
                  }}
                >
                  <span>{name}</span>
                  <ChevronRight className="icon" />
                </button>
              </li>
            ))}
          </ul>
        ) : (
          <h2 className="empty">{text('quickActions.emptyLabel')}</h2>
        )}
      </main>
    </div>
  );
}
