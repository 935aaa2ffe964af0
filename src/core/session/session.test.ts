/*
 * Drives sessions against a backend that answers from a script, keyed by method and path. `phone`
 * puts a former session or a guest credential into storage, the test signs in, signs out or sends
 * requests, and `now` reads the outcome after checking that shown, stored and sent credentials
 * agree. `later` holds an answer back and `turns` lets waiting work go on, so that races run in a
 * fixed order. Credentials and remembered trips live outside the session object, which is how a
 * second session can find what the first has left.
 */
import { apiFetch } from '../client/apiFetch';
import { getNetworkErrorMessage } from '../client/networkErrors';
import { scriptBackend } from '../client/scriptedBackend';
import { tripApi } from '../client/tripApi';
import { getCurrentLocale, setLocale } from '../texts/texts';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';
import { secrets } from '@/platform/storage/secrets';
import type { User } from '@/records/user';

import {
  adoptPendingAnonymousTrips,
  forgetAnonymousTrips,
  getAdoptionState,
  getPendingAnonymousTrips,
  rememberAnonymousTrip,
} from './adoption';
import { clearAuthData, getAuthToken, holdAuthToken, storeSession } from '../client/credentials';
import { createSession } from './session';
import type { SessionNotice } from './sessionSteps';
import { turns } from './turns.testkit';
import { repeatable } from '../client/repeatable';

const ann: User = { id: 1, full_name: 'Ann', preferred_language: 'fr' };
const guest: User = { id: 7, anonymous: true };
const ME = 'GET /api/mobile/auth/me';
const TOKEN = 'POST /api/mobile/auth/guest/token';
const NEW_GUEST = 'POST /api/mobile/auth/guest';
const SIGN_OUT = 'DELETE /api/mobile/auth/sign_out';
const expired = [401, { error: 'Your session has expired' }] as const;
const renewed = [200, { success: true, token: 'fresh', user: guest }] as const;
const fromProvider = { success: true, token: 'ann-token', user: ann };

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'error').mockImplementation();
  await clearAuthData();
  await Promise.all([secrets.remove('guest_id'), secrets.remove('guest_secret')]);
});
afterEach(() => jest.restoreAllMocks());

/**
 * Prepares storage before the session is made, as if the app had been used earlier. `user` leaves
 * a session with the token "old"; `key` leaves a guest credential, which counts only when both of
 * its halves are there. The session is returned unstarted.
 */
async function phone({ user, key = false }: { user?: User; key?: boolean } = {}) {
  if (user) {
    await storeSession({ token: 'old', user }, { token: null, user: null });
    holdAuthToken('old');
  }
  if (key) {
    await secrets.set('guest_id', 'g');
    await secrets.set('guest_secret', 's');
  }
  const session = createSession();
  const notices: SessionNotice['kind'][] = [];
  session.onNotice(({ kind }) => notices.push(kind));
  const now = async () => {
    const { token, user, isLoading } = session.store.getState();
    const stored = JSON.parse((await secrets.get('user_data')) ?? 'null') as User | null;
    // What is shown, what is stored and what requests send must always agree.
    expect([await secrets.get('auth_token'), await getAuthToken()]).toEqual([token, token]);
    expect([stored, isLoading]).toEqual([user, false]);
    return { token, user: user?.id ?? null, notices };
  };
  return { session, now };
}

/**
 * A promise that the test settles by hand, to decide what happens before an answer arrives.
 */
function later<T>() {
  let answer!: (value: T) => void;
  const promise = new Promise<T>((done) => (answer = done));
  return { promise, answer };
}

describe('the start of the app', () => {
  const out = { token: null, user: null };
  // Among these answers about the user only a 401 can cost the session: a lost request, or a body
  // without `success`, leaves token and user as they were. After the 401 the guest credential
  // decides. A fresh token with its user is entered, a 503 keeps the old session for another try,
  // and a token without a user cannot be entered, so the session ends.
  it.each([
    ['nothing stored', {}, {}, { ...out, notices: [] }],
    ['no network', { user: ann }, { [ME]: 'lost' }, { token: 'old', user: 1, notices: [] }],
    ['no user in it', { user: ann }, { [ME]: [200, {}] }, { token: 'old', user: 1, notices: [] }],
    ['an expired account', { user: ann }, { [ME]: expired }, { ...out, notices: ['expired'] }],
    [
      'an expired guest',
      { user: guest, key: true },
      { [ME]: expired, [TOKEN]: [renewed] },
      { token: 'fresh', user: 7, notices: [] },
    ],
    [
      'an expired guest that cannot be renewed just now',
      { user: guest, key: true },
      { [ME]: expired, [TOKEN]: [503] },
      { token: 'old', user: 7, notices: [] },
    ],
    [
      'an expired account and a guest token without its user',
      { user: ann, key: true },
      { [ME]: expired, [TOKEN]: [200, { success: true, token: 'fresh' }] },
      { ...out, notices: ['expired'] },
    ],
  ] as const)('%s', async (_, stored, answers, expected) => {
    scriptBackend(answers as never);
    const { session, now } = await phone(stored);
    await session.start();
    expect(await now()).toEqual(expected);
  });
});

it('shows the stored session when the backend is slow, and catches up with its answer', async () => {
  const slow = later<readonly [number, unknown]>();
  const backend = scriptBackend({ [ME]: slow.promise, 'POST /trips/5/adopt': [200, {}] });
  const { session, now } = await phone({ user: ann });
  await rememberAnonymousTrip(5);
  const start = session.start();
  await turns();
  // With the answer still held back, moving the clock is what lets `start` finish; without it the
  // next line would wait for ever.
  await clock.advance(2000);
  await start;
  expect(await now()).toMatchObject({ token: 'old', user: 1 });
  // The late answer still counts, because its token is that of the present session. Loading a user
  // who is no guest also sets off the adoption of trip 5.
  slow.answer([200, { success: true, user: { ...ann, full_name: 'Anna' } }]);
  await turns();
  expect(session.store.getState().user?.full_name).toBe('Anna');
  // Left over from a sign-in that could not take it.
  expect(backend.names()).toEqual([ME, 'POST /trips/5/adopt']);
});

// Somebody is signed in afterwards too, yet the notice is due: the traveller now sees user 7
// instead of user 1.
it('says why an account has given way to the guest of this phone', async () => {
  scriptBackend({ [ME]: expired, [TOKEN]: renewed });
  const { session, now } = await phone({ user: ann, key: true });
  await session.start();
  expect(await now()).toEqual({ token: 'fresh', user: 7, notices: ['expired'] });
});

describe('signing in as a guest', () => {
  const created = [
    200,
    { success: true, token: 'new', guest_id: 'n', guest_secret: 'n', user: guest },
  ];

  it.each([
    ['401', expired],
    ['404', [404, { error: 'Not found' }]],
    ['no success', [200, { success: false }]],
  ] as const)('makes another account only when that of the phone is gone: %s', async (_, gone) => {
    const { session, now } = await phone({ key: true });
    // The first renewal meets a 503, which does not tell whether the old guest account still
    // exists. Making a new one then would overwrite the only key to its trips, so the sign-in
    // fails and "g" stays. Only the second answer, which says that the account is gone, leads to a
    // new one.
    const backend = scriptBackend({
      [TOKEN]: [[503], gone],
      [NEW_GUEST]: created as never,
    });
    await session.start();
    await expect(session.signInAsGuest()).rejects.toThrow();
    expect(await secrets.get('guest_id')).toBe('g');

    // Two presses at once must share one run: the calls below show a single further renewal and a
    // single new account.
    await Promise.all([session.signInAsGuest(), session.signInAsGuest()]);
    expect(await now()).toEqual({ token: 'new', user: 7, notices: [] });
    expect(backend.names()).toEqual([TOKEN, TOKEN, NEW_GUEST]);
    // The request for a new account passes a null token on purpose, so no former user's token goes
    // with it.
    expect(backend.calls[2].headers).not.toHaveProperty('Authorization');
  });

  it('gives way to somebody who signed in meanwhile', async () => {
    const { session, now } = await phone();
    const slow = later<readonly [number, unknown]>();
    scriptBackend({ [NEW_GUEST]: slow.promise });
    await session.start();
    const asGuest = session.signInAsGuest();
    // The account enters completely while the guest's answer is still open. When that answer
    // comes, it must not replace user 1.
    await session.signInWith(fromProvider);
    slow.answer(created as never);
    await asGuest;
    expect(await now()).toMatchObject({ user: 1 });
  });
});

it('tells the backend the language of a new account, in which it then answers', async () => {
  const { calls } = scriptBackend({ 'POST /change_locale': [200, {}] });
  const { session } = await phone();
  setLocale('de');
  // This user has no preferred language, so the one in use, "de", is sent to the backend and also
  // put into the shown record.
  await session.signInWith({ ...fromProvider, user: { id: 3 } });
  expect(calls[0]).toMatchObject({ name: 'POST /change_locale', body: { locale: 'de' } });
  expect(session.store.getState().user).toEqual({ id: 3, preferred_language: 'de' });
  // The language is shared by the tests of this file, so it is put back.
  setLocale('en');
});

it('drops the answer about a user who has left', async () => {
  const slow = later<readonly [number, unknown]>();
  scriptBackend({ [ME]: slow.promise, [SIGN_OUT]: [200, {}] });
  const { session, now } = await phone({ user: ann });
  const start = session.start();
  // Lets the question about the user go out before the sign-out, so that its answer really comes
  // too late.
  await turns();
  await session.signOut();
  slow.answer([200, { success: true, user: ann }]);
  await start;
  expect(await now()).toMatchObject({ token: null, user: null });
});

// The order matters because the edits need a token the backend still accepts. The sign-out itself
// is answered with a 401 here, which must neither renew anything nor tell the traveller that the
// session expired.
it('signs out in order: edits, backend, then what is stored; a refusal on the way is no news', async () => {
  const { session, now } = await phone({ user: ann, key: true });
  const backend = scriptBackend({
    [ME]: [200, { success: true, user: ann }],
    'POST /edits': [200, {}],
    [SIGN_OUT]: expired,
  });
  await session.start();
  const tokens: (string | null)[] = [];
  session.onEnding({
    send: () => tripApi.request('/edits', repeatable('POST')),
    clear: async ({ reason }) => tokens.push(reason, await getAuthToken()),
  });
  // A step that fails must not keep the others from running or the user from leaving.
  session.onEnding({ clear: () => Promise.reject(new Error('disk')) });
  await session.signOut();

  expect(backend.names()).toEqual([ME, 'POST /edits', SIGN_OUT]);
  expect(backend.calls[1].headers.Authorization).toBe('Bearer old');
  expect(tokens).toEqual(['signedOut', 'old']);
  expect(await now()).toEqual({ token: null, user: null, notices: [] });
  // Signing out of an account leaves the guest credential alone, so the phone can return to its
  // guest.
  expect(await secrets.get('guest_id')).toBe('g');
});

it('keeps the former session whole when the new one cannot be stored', async () => {
  scriptBackend({ [ME]: [200, { success: true, user: guest }] });
  const { session, now } = await phone({ user: guest });
  await session.start();
  // Kept from before the spy is set; calling `secrets.set` inside the mock would call the mock
  // again.
  const write = secrets.set;
  jest
    .spyOn(secrets, 'set')
    .mockImplementation((key, value) =>
      value === 'ann-token' ? Promise.reject(new Error('disk is full')) : write(key, value),
    );
  const failure: unknown = await session.signInWith(fromProvider).catch((error: unknown) => error);
  expect(getNetworkErrorMessage(failure)).toMatch(/^Phone storage is full/);
  expect(await now()).toEqual({ token: 'old', user: 7, notices: [] });
});

it('never mixes two accounts: not while one enters, nor when the app is closed meanwhile', async () => {
  scriptBackend({ [ME]: [200, { success: true, user: guest }] });
  const { session } = await phone({ user: guest });
  await session.start();
  const sent: unknown[] = [];
  session.onEntering(async () =>
    sent.push(await getAuthToken(), session.store.getState().user?.id),
  );
  await session.signInWith(fromProvider);
  // Steps that prepare for the next user still run under the former one: the new token and user
  // are put in place together, after these steps.
  expect(sent).toEqual(['old', 7]);

  const closed = later<void>();
  const write = secrets.set;
  // Holds up the write of the user while that of the token goes through, like an app closed
  // between the two.
  jest
    .spyOn(secrets, 'set')
    .mockImplementation((key, value) => (key === 'user_data' ? closed.promise : write(key, value)));
  // Not awaited, since it cannot finish while that write hangs.
  void session.signIn('bob-token', { id: 2 });
  await turns();
  expect(await secrets.get('auth_token')).toBe('bob-token');
  const next = createSession();
  await next.start();
  // A token stored without its user is not taken up: the next start shows nobody and sends no
  // token.
  expect([next.store.getState().user, await getAuthToken()]).toEqual([null, null]);
  closed.answer();
});

it('handles refusals for the present session only', async () => {
  const { session, now } = await phone({ key: true });
  const needsAccount = [403, { requires_account: true }] as const;
  const backend = scriptBackend({
    'GET /a': [expired, needsAccount, needsAccount, expired, expired],
    [TOKEN]: renewed,
  });
  const call = (authToken: string | null) => tripApi.request('/a', { authToken }).catch(() => {});
  await session.start();
  await call(null);
  await call(null);
  expect(await now()).toEqual({ token: null, user: null, notices: ['accountRequired'] });

  await session.signIn('guest-token', guest);
  await call('a former token');
  await call('a former token');
  expect(backend.names()).not.toContain(TOKEN);
  await call('guest-token');
  await turns();
  expect(await now()).toEqual({ token: 'fresh', user: 7, notices: ['accountRequired'] });
});

it('asks whether the token is still good when a call is refused without saying why', async () => {
  const me = [200, { success: true, user: ann }] as const;
  // A bare 401 on the list does not end the session by itself; it only raises the question whose
  // token this is. Two refusals at the same time share one question, so three are asked in all: at
  // the start, for the pair, and for the last call, whose 401 does end it.
  const backend = scriptBackend({ [ME]: [me, me, expired], 'GET /list': [401] });
  const { session, now } = await phone({ user: ann });
  await session.start();
  await Promise.all([apiFetch('/list'), apiFetch('/list')]);
  await turns();
  expect(await now()).toEqual({ token: 'old', user: 1, notices: [] });
  await apiFetch('/list');
  await turns();
  expect(await now()).toEqual({ token: null, user: null, notices: ['expired'] });
  expect(backend.names().filter((name) => name === ME)).toHaveLength(3);
});

it('takes the trips that nobody owned into the account that signs in', async () => {
  const [rome, oslo] = ['POST /trips/5/adopt', 'POST /trips/6/adopt'];
  const backend = scriptBackend({ [rome]: [[500], [200, {}]], [oslo]: [200, {}] });
  const { session } = await phone();
  // As older versions of the app have stored it.
  const stored = { tripId: 5, name: 'Rome', savedAt: clock.now() };
  await kv.set('pending_anonymous_trip_v1', JSON.stringify(stored));
  await rememberAnonymousTrip(6);
  // The second call replaces the entry for trip 6 and adds its name, so the list holds it once.
  await rememberAnonymousTrip(6, 'Oslo');
  const names = async () => (await getPendingAnonymousTrips()).map(({ name }) => name);
  expect(await names()).toEqual(['Rome', 'Oslo']);
  await session.signIn('guest-token', guest);
  // A guest's sign-in by token leaves the trips waiting for an account.
  expect(backend.calls).toEqual([]);

  await session.signInWith(fromProvider);
  await turns();
  // The failure for trip 5 does not stop the run: trip 6 is adopted and forgotten, while 5 stays
  // remembered and is listed as failed until the next run takes it.
  expect(getAdoptionState()).toMatchObject({ adopting: null, failed: [{ tripId: 5 }] });
  expect(await names()).toEqual(['Rome']);
  await adoptPendingAnonymousTrips();
  expect(backend.names()).toEqual([rome, oslo, rome]);
  expect(backend.calls[0].headers.Authorization).toBe('Bearer ann-token');
  expect([getAdoptionState().failed, await names()]).toEqual([[], []]);

  await rememberAnonymousTrip(7);
  // A trip is kept up to and including seven days, so one more millisecond is needed to drop it.
  await clock.advance(7 * 24 * 60 * 60 * 1000 + 1);
  expect(await names()).toEqual([]);
});

it('asks no guest for an account when the backend keeps their trip to itself', async () => {
  const needsAccount = [403, { requires_account: true }] as const;
  const backend = scriptBackend({
    [NEW_GUEST]: [
      200,
      { success: true, token: 't', guest_id: 'g', guest_secret: 's', user: guest },
    ],
    'POST /trips/5/adopt': needsAccount,
  });
  const { session, now } = await phone();
  await session.start();
  await rememberAnonymousTrip(5);
  await session.signInAsGuest();
  await turns();
  expect(backend.names()).toContain('POST /trips/5/adopt');
  expect(await now()).toEqual({ token: 't', user: 7, notices: [] });
  // For guests the adoption runs quietly: the 403 asks for no account and is not shown as a
  // failure, but the trip stays remembered for a later account.
  expect([getAdoptionState().failed, (await getPendingAnonymousTrips()).length]).toEqual([[], 1]);
  // The remembered trips are not tied to this session, so the test takes its own away.
  await forgetAnonymousTrips([5]);
});

test('the start knows the traveller’s language before the backend has answered', async () => {
  setLocale('en');
  // No request is ever answered, so "fr" can only come from the stored record, and the session is
  // still loading when `restored` resolves.
  globalThis.fetch = () => new Promise(() => undefined);
  await phone({ user: ann });
  const session = createSession();
  void session.start();
  await session.restored();
  expect([getCurrentLocale(), session.store.getState().isLoading]).toEqual(['fr', true]);
});
