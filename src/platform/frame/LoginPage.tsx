/*
 * Draws the login page and signs the user in. The application is imported as a type only, which
 * leaves no trace at run time: its code comes through `load`, first when the form gets the focus
 * and again on submit, where its `signIn` gives the page to open. Meanwhile `useUserType` turns
 * the typed name into a hint, which is shown below the button and can disable it.
 */
import {type KeyboardEvent, type SubmitEvent, useEffect, useRef, useState} from 'react';
import type * as Application from '../../Application';
import {PageTitle} from '../../controls/PageTitle';
import {Spinner} from '../../controls/Spinner';
import {text} from '../../resources/text';
import {device} from '../device';
import {Logger} from '../logger';
import {useGo, useOnline} from '../navigation';
import {cancelPendingNotifications} from '../notifications';
import {userTypeHint} from '../userTypeHint';
import {formatVersionLine} from '../version';
import './entry.css';

/**
 * Derived from the function's own result, so a change there shows up here as a type error.
 */
type Hint = Awaited<ReturnType<typeof userTypeHint>>;

/** What kind of account the name belongs to; asked when the typing has paused. */
function useUserType(username: string) {
  const online = useOnline();
  const [hint, setHint] = useState<Hint>();
  const [asking, setAsking] = useState(false);
  // The name of the last run of the effect, which tells typing from a mere change of `online`. A
  // ref, since storing it must not draw the form again.
  const former = useRef(username);
  useEffect(() => {
    // Clearing the timer can't recall a question that is already under way; this flag drops its
    // late answer, so that it doesn't overwrite the hint for a newer name.
    let wanted = true;
    const ask = async () => {
      setHint(undefined);
      // Offline or without a name the question is still passed on, but no spinner shows.
      setAsking(online && username !== '');
      const answer = await userTypeHint(username);
      if (!wanted) return;
      setHint(answer);
      setAsking(false);
    };
    // On mounting, or when only `online` has changed, the names are equal and the question goes
    // out at once. Typing "a" and then "ab" within a second clears the first timer, so only "ab"
    // is asked about.
    const timer = setTimeout(() => void ask(), username === former.current ? 0 : 1000);
    former.current = username;
    return () => {
      wanted = false;
      clearTimeout(timer);
    };
  }, [username, online]);
  return {hint, asking};
}

interface LoginPageProps {
  /** Fetches the application that stands behind this page. */
  readonly load: () => Promise<typeof Application>;
}

function LoginForm({load}: LoginPageProps) {
  const go = useGo();
  // Kept trimmed by the field, so a name of blanks counts as empty and leaves the button disabled.
  // The password is kept exactly as typed.
  const [username, setUsername] = useState('');
  const [password, setPassword] = useState('');
  const [busy, setBusy] = useState(false);
  const [outOfReach, setOutOfReach] = useState(false);
  const passwordField = useRef<HTMLInputElement>(null);
  const {hint, asking} = useUserType(username);
  // `void` hides the promise from React, which takes what an effect returns for its cleanup
  // function.
  useEffect(() => void cancelPendingNotifications(), []);

  // Never rejects for a failed load: it logs the error, shows the notice with the reload button
  // and gives `undefined`. The focus handler can therefore ignore the result, and a later success
  // takes the notice away.
  const fetchApplication = async () => {
    try {
      const application = await load();
      setOutOfReach(false);
      return application;
    } catch (error) {
      Logger.errorObj('Loading the application', error);
      setOutOfReach(true);
      return undefined;
    }
  };
  const submit = async (event: SubmitEvent) => {
    event.preventDefault();
    // The button stays enabled during a sign-in, so a second press or Enter ends here.
    if (busy) return;
    // Not awaited: the sign-in goes on while the question about notifications is open, and a
    // failure is only logged.
    device.notifications.request().catch(error => Logger.errorObj('No notices of timers', error));
    setBusy(true);
    const application = await fetchApplication();
    // Without the application nothing is called and `page` is `undefined`: the form stays, with
    // the notice that `fetchApplication` has raised.
    const page = await application?.signIn(username, password);
    setBusy(false);
    if (page) go(page);
  };
  // Enter in the name field would submit the form; it moves on to the password instead.
  const toPassword = (event: KeyboardEvent) => {
    if (event.key !== 'Enter') return;
    event.preventDefault();
    passwordField.current?.focus();
  };
  return (
    <form className="card" onFocus={() => void fetchApplication()} onSubmit={event => void submit(event)}>
      <PageTitle className="visually-hidden">Sign in</PageTitle>
      <picture>
        <source srcSet="/assets/images/nelv-logo-white-vyn.png" media="(prefers-color-scheme: dark)" />
        <img className="logo" src="/assets/images/nelv-logo-blue-vyn.png" alt="Nelv Login Logo" width="220" height="48" />
      </picture>
      <div className="field">
        <label className="field-box">
          <span className="field-label">Username</span>
          <input
            className="field-value"
            autoComplete="username"
            autoCapitalize="none"
            spellCheck={false}
            value={username}
            onChange={event => setUsername(event.target.value.trim())}
            onKeyDown={toPassword}
          />
        </label>
      </div>
      <div className="field">
        <label className="field-box">
          <span className="field-label">Password</span>
          <input
            className="field-value"
            type="password"
            autoComplete="current-password"
            ref={passwordField}
            value={password}
            onChange={event => setPassword(event.target.value)}
          />
        </label>
      </div>
      <button className="button primary" type="submit" disabled={!username || !password || hint?.allowed === false}>
        {text('login.loginForm.loginButtonText')}
      </button>
      <p className="hint" role="status" data-danger={hint?.danger || undefined}>
        {asking ? <Spinner inline /> : hint?.text}
      </p>
      {outOfReach && (
        <>
          <p className="hint" role="alert" data-danger>
            {text('login.notLoaded')}
          </p>
          {/* Anew: the files of a former version are gone from the server. */}
          <button type="button" className="button" onClick={() => location.reload()}>
            {text('common.buttons.TryAgain')}
          </button>
        </>
      )}
      {busy && <Spinner />}
    </form>
  );
}

export const LoginPage = (props: LoginPageProps) => (
  <main className="entry" id="main-vyn-content">
    <LoginForm {...props} />
    <footer>
      <p>{formatVersionLine(text('login.version.version'), text('login.version.build'))}</p>
    </footer>
  </main>
);
