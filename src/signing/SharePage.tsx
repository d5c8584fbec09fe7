/*
 * Runs all the rules over the report as the page opens, and lets the crew upload the chart if the
 * result allows it. The outcome arrives in the `rules` state, from which the page derives the lock
 * on the button, the warnings and the list of errors. A press on the button asks first if errors
 * remain, then puts an action whose progress and result come back through `submitChart` in the
 * state. The links in the list lead to the place of an error, and the check runs anew when the
 * page is opened again.
 */
import CircleX from 'lucide-react/icons/circle-x';
import CloudUpload from 'lucide-react/icons/cloud-upload';
import TriangleAlert from 'lucide-react/icons/triangle-exclamation-point';
import {useLayoutEffect} from 'react';
import {Link} from 'wouter';
import {Spinner} from '../controls/Spinner';
import {BackButton, Toolbar} from '../controls/Toolbar';
import {type RuleError, rules} from '../fieldrules/rules';
import {answers, showAlert} from '../platform/failures';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo, useOnline} from '../platform/navigation';
import {cancelPendingNotifications} from '../platform/notifications';
import {phiMark} from '../platform/PhiLabel';
import {AppRoutes} from '../platform/routes';
import type {Action} from '../platform/slice';
import {startAnew} from '../platform/startAnew';
import {type App, useApp, useValue} from '../platform/useApp';
import {home} from '../report/engine/home';
import {isCheckOutOfReach} from '../report/engine/ruleRuns';
import {alertText, text} from '../resources/text';
import type {State} from '../state';
import {QrCode} from './QrCode';
import {RuleTools} from './RuleTools';
import {submitChart} from './submitChart';
import './SharePage.css';

/**
 * The order matters. The loading flag comes first and locks the upload while the check runs;
 * FINISH_ENTRIES comes before the rules, so that they judge the report as that action leaves it.
 */
function checkReport({put}: App) {
  put(rules.do.SET_IS_LOADING(true));
  put(home.do.FINISH_ENTRIES());
  put(rules.do.RUN_ALL_RULES());
}
async function checkAgain(app: App) {
  // Awaited, so the check does not begin before startAnew has settled. If the check is within
  // reach, it is simply repeated.
  if (isCheckOutOfReach()) await startAnew();
  checkReport(app);
}
/** Also such as the service keeps off the list below. */
const isFaulty = ({rules}: State) => rules.xsdErrors.length > 0;
function upload({put, state}: App) {
  // Used in two ways: called at once when the report has no errors, or handed to the alert as the
  // answer to "Yes". With errors, nothing is sent before the crew has answered.
  const start = () => put(submitChart.do.SET_PRE_SUBMIT_CHART());
  if (!isFaulty(state())) return start();
  put(
    showAlert({
      ...alertText('share.withErrors'),
      buttons: answers(start, 'Cancel', 'Yes'),
    }),
  );
}
/** Opens the list entry that an error is about, before its page is shown. */
function openEntry({put, state}: App, {cardinalityKey}: RuleError) {
  // An error without a key concerns no list entry, and a key may match nothing in the timeline. In
  // both cases no entry is opened and the link still leads to its page.
  const item = cardinalityKey && state().timeline.items.find(({key}) => key === cardinalityKey);
  // The item names the action that opens it and is itself the payload, so no distinction by kind
  // of entry is needed here.
  if (item) put({type: item.rowActionType, payload: item} as Action);
  put(rules.do.SET_GROUPED_XSD_ERRORS({}));
}

function ErrorRow({error, number}: {readonly error: RuleError; readonly number: number}) {
  const app = useApp();
  // The cloud marks the errors of priority 0, which keep the upload locked. The others can be
  // overridden by answering the question.
  const Icon = error.priority === 0 ? CloudUpload : CircleX;
  return (
    <li className="row error">
      <b>{number}</b>
      <Icon className="icon" />
      <p>
        {error.dataPoints.map(({label, navRoute, reduxAction}, n) => (
          <span key={reduxAction}>
            {n > 0 && ', '}
            {navRoute ? (
              <Link href={navRoute} state={{setter: reduxAction}} onClick={() => openEntry(app, error)}>
                {label}
              </Link>
            ) : (
              label
            )}
          </span>
        ))}
        : {error.errorMessage}
      </p>
    </li>
  );
}
function ErrorList() {
  // The numbers start at 1 in each group, and the badge tells how many errors the group has.
  const groups = useValue(state => state.rules.groupedXsdErrors);
  return Object.entries(groups).map(([group, errors]) => (
    <section key={group} className="section">
      <h2 className="section-title">
        {group}
        <span className="badge">{errors.length}</span>
      </h2>
      <ol className="list">
        {errors.map((error, n) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a rule can find the same twice, and the list is only ever replaced
          <ErrorRow key={n} error={error} number={n + 1} />
        ))}
      </ol>
    </section>
  ));
}

function Uploaded() {
  const prid = useValue(state => state.submitChart.prid);
  // May be missing, and then neither link nor code is shown. It may also be relative: the browser
  // resolves the link by itself, but a camera that reads the code has no page to start from, so
  // the code gets the address completed with the page's origin. An absolute address keeps its own
  // origin.
  const url = useValue(state => state.submitChart.mvxUrl);
  return (
    <div className="empty" role="status">
      <p>{text('share.SuccessfullySubmitted')}</p>
      <p>
        {text('share.NewPRID')} <b {...phiMark(true)}>{prid}</b>
      </p>
      {url && (
        <>
          <p>{text('share.ClickLinkOrQrCodeBelow')}</p>
          <a href={url} target="_blank" rel="noreferrer" {...phiMark(true)}>
            {url}
          </a>
          <QrCode value={new URL(url, location.origin).href} testId="QRCodeMvxURL" />
        </>
      )}
    </div>
  );
}

const Warning = ({children}: {readonly children: React.ReactNode}) => (
  <div className="section banner warning">
    <TriangleAlert className="icon" />
    {children}
  </div>
);

/** Checks the whole report and sends it to the server. */
export default function SharePage() {
  const app = useApp();
  const go = useGo();
  const online = useOnline();
  // `success` keeps the button locked after the upload, so the same chart is not sent twice from
  // here. It also hides the list of errors and brings up the back button.
  const {inProgress, success, failure, responseMessage} = useValue(state => state.submitChart);
  // While this is set, the button is locked and the list stays hidden behind the spinner, so
  // errors of an earlier check are not taken for current ones.
  const checking = useValue(state => state.rules.isLoading);
  const checkFailed = useValue(state => state.rules.checkFailed);
  // Narrower than `hasErrors`: a single error of priority 0 locks the button, while a report with
  // only other errors can be sent after the question.
  const incomplete = useValue(state => state.rules.xsdErrors.some(({priority}) => priority === 0));
  const hasErrors = useValue(isFaulty);
  /** The service keeps some errors off this page. */
  const isListed = useValue(state => Object.keys(state.rules.groupedXsdErrors).length > 0);
  // Before the page is seen: the last check's result must not open the way.
  useLayoutEffect(() => checkReport(app), [app]);
  // Only the back button calls this, and it is there only after a success. The report is therefore
  // not reset from this page while it is still unsent.
  const leave = () => {
    app.put(home.do.RESET_PCR());
    void cancelPendingNotifications();
    go(AppRoutes.HOME_ROUTE);
  };
  return (
    <div className="page" id="SharePage">
      <header>
        <PcrTitleHeader />
        <Toolbar title="Upload" start={success && <BackButton onClick={leave} />} />
      </header>
      <main className="content">
        <div className="empty">
          <CloudUpload className="icon" />
          <button
            type="button"
            className="button primary"
            disabled={!online || inProgress || success || incomplete || checking || checkFailed}
            onClick={() => upload(app)}
          >
            Upload Chart
          </button>
          {inProgress && (
            <p role="status">
              <span className="spinner" /> {text('share.SubmittingChart')}
            </p>
          )}
          {!online && !inProgress && !success && <p role="status">{text('share.Offline')}</p>}
        </div>
        {success && <Uploaded />}
        {checkFailed && (
          <Warning>
            <p>{text('share.notChecked')}</p>
            <button type="button" className="button plain" onClick={() => void checkAgain(app)}>
              Check again
            </button>
          </Warning>
        )}
        {hasErrors && !success && (
          <Warning>
            <p>
              {text('share.PleaseAddressIssues')}
              {!isListed && !checking && <span> {text('share.NotListed')}</span>}
            </p>
          </Warning>
        )}
        {failure && responseMessage && (
          <Warning>
            {isListed ? (
              <p>{text('share.Failure')}</p>
            ) : (
              <p>
                {text('share.FailureWithoutErrors')} <span {...phiMark(true)}>{responseMessage} </span>
                {text('share.KeptOnDevice')}
              </p>
            )}
          </Warning>
        )}
        <RuleTools />
        {!checking && !success && <ErrorList />}
      </main>
      {checking && <Spinner label={text('rules.loading')} />}
    </div>
  );
}
