/*
 * Replaces the global `fetch` so that tests talk to a table of answers instead of a server.
 * `connect` lays the test's own answers over the usual ones and looks up each call by its exact
 * path; what the answer returns decides whether a page of text or a JSON envelope goes back.
 * `held` and `hurry` govern time: the first keeps an answer back until released, the second
 * shortens one chosen timer.
 */
import {vi} from 'vitest';
import type {State} from '../src/state';

/** Answers a call: an envelope, a page as text, or a failure on the way. */
export type Answer = (payload: never, headers: Record<string, string>) => unknown;
export const refusal = (status: number, message: string, kind = 'Toastr') => ({
  status,
  messages: [{status, message, display: [{id: 2, name: kind}]}],
});
const claims = (name: string) => ({preferred_username: name, sub: 'DB_MEDIC', nameId: '1001'});
export const ONE = [{id: 17, name: 'Demo County EMS', userId: 1001}];
export const TWO = [...ONE, {id: 18, name: 'Sample Valley Air Medical', userId: 1001}];

const usual = (services: typeof ONE): Record<string, Answer> => ({
  '/api/Login/login': ({username, password}: {username: string; password: string}) =>
    password === 'secret-1'
      ? {status: 200, data: {user: {userId: 1001, username: 'DB_MEDIC', email: `${username}@example.org`}, services}}
      : refusal(401, 'Wrong name or password.'),
  '/Authentication': ({serviceId, username, password}: {serviceId: number; username: string; password: string}) =>
    password === 'secret-1'
      ? {
          status: 200,
          data: {authState: {isAuthenticated: true, idToken: {claims: claims(username)}, accessToken: claims(username)}},
          token: `token-${serviceId}`,
        }
      : refusal(401, 'Wrong name or password.'),
  '/api/ClientData/retrieve': (_, {Authorization}) => ({
    status: 200,
    data: [
      {
        id: 'bases',
        docData: JSON.stringify({entity: [{id: 1, name: `Base of ${Authorization}`}]}),
        contentType: 'TABLE',
        contentDataType: 'JSON',
        createDateTime: '2026-11-02',
      },
    ],
  }),
  '/api/GlobalData/retrievePagination': () => ({status: 200, data: []}),
});

/** A service's server behind `fetch`, and a device that is connected. */
export function connect(services: typeof ONE, answers: Record<string, Answer> = {}) {
  const calls: {path: string; body: string; headers: Record<string, string>}[] = [];
  // A test's answer replaces the usual one for the same path; the other paths keep theirs.
  const rows = {...usual(services), ...answers};
  vi.stubGlobal('navigator', {onLine: true});
  vi.stubGlobal('fetch', async (path: string, {body = '{}', headers}: {body?: string; headers: Record<string, string>}) => {
    // Noted before the answer is sought, so calls that fail or are still held show up in the list
    // too.
    calls.push({path, body, headers});
    const answer = await rows[path]?.(JSON.parse(body).body as never, headers);
    if (typeof answer === 'string') return new Response(answer, {headers: {'Content-Type': 'text/html'}});
    // A path without an answer gives undefined, which cannot be taken apart here, so the `fetch`
    // rejects as on a broken connection. The token travels in a header only: service 17 gets
    // `authentication: token-17`, and the body keeps `status` and `data`.
    const {token, ...envelope} = answer as {token?: string};
    // The HTTP status stays 200 even for a refusal; its 401 is found in the envelope.
    return new Response(JSON.stringify(envelope), {headers: token ? {authentication: token} : {}});
  });
  return calls;
}
export const disconnect = () => vi.stubGlobal('navigator', {onLine: false});

/** An answer that comes when the test says so. */
export function held(answer: Answer) {
  // The promise runs its callback at once, so `release` is already the real one when it is
  // returned below.
  let release = () => {};
  const wait = new Promise<void>(done => {
    release = done;
  });
  const later: Answer = async (payload, headers) => {
    await wait;
    return answer(payload, headers);
  };
  return {answer: later, release};
}

/** No test waits 20 seconds to see that the server keeps silent, or for another limit; gives the way back. */
export function hurry(limit = 20_000) {
  // The real timer must be taken before the stub is set, or the stub would call itself without
  // end. By default a wait of 20000 becomes 50 ms, while one of 300 stays 300.
  const {setTimeout} = globalThis;
  vi.stubGlobal('setTimeout', (run: () => void, after = 0) => setTimeout(run, after === limit ? 50 : after));
  return () => void vi.stubGlobal('setTimeout', setTimeout);
}

/** Resolves when the state has come to hold what is expected. */
export const until = (state: () => State, holds: (state: State) => unknown) =>
  vi.waitFor(
    () => {
      // `vi.waitFor` tries again only after a throw; a mere false would end the wait as a success.
      if (!holds(state())) throw new Error('The state never came to hold it');
    },
    {timeout: 5000, interval: 5},
  );
