import { isRefusal } from '@/core/outbox/sendingRules';
import { failureOf, isGone, Told } from './failure';
import { holdAuthToken } from './credentials';
import { clock } from '@/platform/clock/clock';

import { refusal } from './apiError';
import { apiFetch, apiFetchJSON, apiSend } from './apiFetch';
import { setAuthErrorHandler, type AuthErrorReport } from './authErrors';
import { ENV } from './env';
import { getNetworkErrorMessage, NetworkError, withRetry } from './networkErrors';
import { apiPath } from './path';
import { repeatable } from './repeatable';
import { scriptBackend } from './scriptedBackend';
import { TripApiService } from './tripApiService';

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  holdAuthToken('secret');
});
afterEach(() => jest.restoreAllMocks());

test('no value from a link leaves its segment of a path', () => {
  const token = '../users/1?a#b%2F';
  expect(apiPath`/trips/${token}/days/${3}`).toBe('/trips/..%2Fusers%2F1%3Fa%23b%252F/days/3');
  expect(apiPath`/a?ids=${'1,2'}&q=${''}`).toBe('/a?ids=1%2C2&q=');
  for (const value of ['', '.', '..']) expect(() => apiPath`/trips/${value}`).toThrow();
});

test.each([
  ['http://b/', 'trips', 'fr', 'http://b/trips?locale=fr'],
  ['http://b', '/trips?a=1', 'fr', 'http://b/trips?a=1&locale=fr'],
  ['http://b', '/trips?locale=de', 'fr', 'http://b/trips?locale=de'],
  ['http://b', '/trips?my_locale=de', 'fr', 'http://b/trips?my_locale=de&locale=fr'],
  ['http://b', '/trips', null, 'http://b/trips'],
])('the address of %s and %s in %s', (baseUrl, path, locale, address) => {
  expect(new TripApiService({ baseUrl, getLocale: () => locale }).getUrl(path)).toBe(address);
});

test.each([
  [{ error: 'No' }, { message: 'No' }],
  [
    { errors: ['a', 'b'], max_trips: 0 },
    { message: 'a, b', max_trips: 0 },
  ],
  [
    { errors: 'a', message: 'Hm' },
    { message: 'HTTP 422: Unfit', server_message: 'Hm' },
  ],
  [null, { message: 'HTTP 422: Unfit' }],
  [
    { error: 'No', requires_account: 1, tier: '', error_code: 'x' },
    { message: 'No', requires_account: true, error_code: 'x' },
  ],
])('the failure that %j describes', (body, expected) => {
  const { message, name, ...fields } = refusal({ status: 422, statusText: 'Unfit' }, body);
  expect({ message, ...fields }).toEqual({ ...expected, status: 422, data: body });
});

test('token and key go to the backend alone', async () => {
  const backend = scriptBackend({ 'GET /a': [200, {}] });
  for (const address of ['/a', `${ENV.API_URL}/a`, 'https://elsewhere.example/a'])
    await apiFetch(address);
  await apiFetch(`${ENV.API_URL}@elsewhere.example/a`);
  const sent = backend.calls.map(({ headers }) => [
    headers.Authorization,
    headers['X-Mobile-API-Key'],
  ]);
  const own = ['Bearer secret', 'local'];
  expect(sent).toEqual([own, own, [undefined, undefined], [undefined, undefined]]);
});

test('answers without JSON, refusals and silence', async () => {
  const reports: AuthErrorReport[] = [];
  setAuthErrorHandler((report) => reports.push(report));
  scriptBackend({
    'GET /none': [204],
    'GET /empty': [200],
    'GET /broken': [500],
    'GET /guest': [403, { error: 'Sign in', requires_account: true }],
    'GET /silent': new Promise<never>(() => {}),
  });
  expect(await apiFetchJSON('/none')).toBeNull();
  await expect(apiFetchJSON('/empty')).rejects.toMatchObject({ nonJson: true, status: 200 });
  // Where nobody reads the answer, it may be empty.
  await apiSend('/empty', {});
  await expect(apiSend('/broken', {})).rejects.toMatchObject({ status: 500 });
  await expect(apiFetchJSON('/broken')).rejects.toMatchObject({ message: 'Request failed' });
  await expect(apiFetchJSON('/guest')).rejects.toMatchObject({ requires_account: true });
  expect(reports).toMatchObject([{ status: 403, token: 'secret' }]);

  const silent = expect(apiFetch('/silent')).rejects.toMatchObject({ name: 'TimeoutError' });
  await clock.advance(30_000);
  await silent;

  globalThis.fetch = async () => new Response(new ReadableStream());
  const stalled = expect(apiFetchJSON('/stalled')).rejects.toMatchObject({ timeoutMs: 60_000 });
  await clock.advance(0);
  await clock.advance(60_000);
  await stalled;
});

/** Moves time on until the call has ended; answers how long that took. */
async function timed(call: Promise<unknown>) {
  const begun = clock.now();
  let end: { outcome: unknown; seconds: number } | undefined;
  const finish = (outcome: unknown) =>
    void (end = { outcome, seconds: Math.round((clock.now() - begun) / 1000) });
  void call.then(
    (value) => finish({ value }),
    (error) => finish({ error }),
  );
  await clock.advance(0);
  while (!end) await clock.advance(500);
  return end;
}

describe('trying again', () => {
  const api = new TripApiService({ baseUrl: ENV.API_URL });
  const trip = { id: 1 };

  test.each([
    [[[503], 'lost', [201, trip]], 3, { value: trip }],
    [[[503], [503], [503], [201, trip]], 3, { error: { status: 503 } }],
    [[[422], [201, trip]], 0, { error: { status: 422 } }],
  ] as const)('a new trip after %j', async (answers, seconds, outcome) => {
    scriptBackend({ 'POST /trips': [...answers] as never });
    expect(await timed(api.createTrip({ query: 'Rome' }))).toMatchObject({ outcome, seconds });
  });

  test('only failures of the network itself are repeated', async () => {
    const fail = (error: Error) => {
      const operation = jest.fn(() => Promise.reject(error));
      return timed(withRetry(operation)).then(() => operation.mock.calls.length);
    };
    expect(await fail(new TypeError('Network request failed'))).toBe(4);
    expect(await fail(refusal({ status: 503, statusText: '' }, {}))).toBe(1);
  });
});

test('what a traveller reads about a failed call', () => {
  const say = getNetworkErrorMessage;
  expect(say(new NetworkError('Network request failed'))).toMatch(/^Network connection failed/);
  expect(say(new Error('took too long: timed out'))).toMatch(/^Request timed out/);
  expect(say(new Error('useTrip: no row 7'))).toBe('Something went wrong');
  const told = 'Voice for Thai needs an internet connection';
  expect(say(new Told(told))).toBe(told);
  expect(say(null)).toBe('Something went wrong');
});

const json = { 'Content-Type': 'application/json; charset=utf-8' };
const html = { 'Content-Type': 'text/html' };

test.each<[who: string, status: number, body: string | null, headers: object, says: string]>([
  ['the backend', 404, '{"error":"Not found"}', json, 'gone'],
  ['the backend, without a word', 404, null, {}, 'gone'],
  ['the backend, without a word', 410, null, {}, 'gone'],
  ['a backend that calls nothing a page', 404, null, { ...html, 'Content-Length': '0' }, 'gone'],
  ['a backend that doesn’t say how long that is', 404, null, html, 'gone'],
  ['a hotel', 404, '<h1>Not found</h1>', html, 'later'],
  ['a hotel, asked for the head alone,', 404, null, { ...html, 'Content-Length': '153' }, 'later'],
  ['a filter', 403, 'Blocked', { 'Content-Type': 'text/plain' }, 'later'],
  ['a server of mere pages', 405, '<h1>Not allowed</h1>', html, 'later'],
  ['a proxy', 400, '<h1>Bad request</h1>', html, 'later'],
  ['the backend', 403, '{}', json, 'no'],
  ['the guard of the backend', 413, '<h1>Too large</h1>', html, 'no'],
])('%s answers %i %j', async (_, status, body, headers, says) => {
  globalThis.fetch = async () => new Response(body, { status, headers: { ...headers } });
  const said = (call: Promise<unknown>) =>
    call.then(
      () => 'gone',
      (error) => {
        const failure = failureOf(error);
        return isGone(failure) ? 'gone' : isRefusal(error) ? 'no' : 'later';
      },
    );
  const asked = [repeatable('PATCH'), { method: 'DELETE' } as const].flatMap((how) => [
    said(apiFetchJSON('/a', how)),
    said(apiSend('/a', how)),
    said(new TripApiService({ baseUrl: ENV.API_URL }).request('/a', how)),
  ]);
  expect(new Set(await Promise.all(asked))).toEqual(new Set([says]));
});
