/*
 * Lets a signed-in user choose the service to work for, then leads on to the crew page. The radio
 * list hands each choice to `chooseService` and draws the chosen one from the store, and Next asks
 * `continueToCrew` whether the user may go on. With a single service the page is skipped.
 */
import {Redirect} from 'wouter';
import {BackButton, Toolbar, ToolbarButton} from '../../controls/Toolbar';
import {text} from '../../resources/text';
import {showAlert} from '../failures';
import {useGo, useLeave} from '../navigation';
import {OfflineIndicator} from '../OfflineIndicator';
import {AppRoutes} from '../routes';
import {useApp, useValue} from '../useApp';
import {chooseService, continueToCrew, leaveServiceSelection, signOut} from './signIn';

/**
 * The store alone decides which button is checked, so the inputs are read-only and act on click.
 * Unlike a change event, a click also comes when the chosen service is pressed again.
 */
function ServiceRadioList() {
  const app = useApp();
  const services = useValue(state => state.services.services);
  const chosen = useValue(state => state.user.serviceId);
  return (
    <fieldset className="section">
      <legend className="section-title">Select your service</legend>
      <div className="list">
        {services.map(service => (
          <label key={service.id} className="row" data-selected={service.id === chosen || undefined}>
            <input
              type="radio"
              className="radio"
              name="service"
              value={service.id}
              data-testid={service.name}
              checked={service.id === chosen}
              readOnly
              onClick={() => void chooseService(app, service)}
            />
            <span>{service.name}</span>
          </label>
        ))}
      </div>
    </fieldset>
  );
}

export default function ServiceSelectionPage() {
  const app = useApp();
  const go = useGo();
  const count = useValue(state => state.services.services.length);
  const signedIn = useValue(state => state.user.userName !== '');
  // Has to stand above the redirects: React needs the same hooks in the same order at each
  // drawing.
  useLeave(() => leaveServiceSelection(app));

  // Checked before the count, so that someone signed out goes to the index page even if one
  // service is still listed. `replace` keeps this page out of the history, where going back to it
  // would only redirect again.
  if (!signedIn) return <Redirect to={AppRoutes.INDEX_ROUTE} replace />;
  // Only exactly one service skips the choice. With none the page stays, showing the error text
  // and no Next button.
  if (count === 1) return <Redirect to={AppRoutes.CREW_ROUTE} replace />;
  // The index page is opened only once `signOut` has finished.
  const logout = async () => {
    await signOut(app);
    go(AppRoutes.INDEX_ROUTE);
  };
  // `continueToCrew` is asked at the press, not while drawing. If it declines, the page stays and
  // an alert asks for a choice.
  const next = () => {
    if (continueToCrew(app)) go(AppRoutes.CREW_ROUTE);
    else app.put(showAlert({message: text('serviceSelection.pleaseSelect')}));
  };
  return (
    <div className="page">
      <header>
        <Toolbar
          title="Services"
          start={<BackButton label={text('common.buttons.Logout')} onClick={() => void logout()} />}
          end={
            <>
              <OfflineIndicator />
              {count > 0 && <ToolbarButton label={text('common.buttons.Next')} onClick={next} />}
            </>
          }
        />
      </header>
      <main className="content">
        {count > 0 ? (
          <ServiceRadioList />
        ) : (
          <h2 className="empty" data-testid="NoServiceError">
            {text('serviceSelection.noServiceError')}
          </h2>
        )}
      </main>
    </div>
  );
}
