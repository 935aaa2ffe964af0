import { clock } from '@/platform/clock/clock';

import { apiFetchJSON } from './apiFetch';
import { failureOf, isPassing } from './failure';
import { getNetworkErrorMessage } from './networkErrors';
import { tripApi } from './tripApi';

const answer = (status: number, body: BodyInit | null = null) => new Response(body, { status });
const brokenOff = () =>
  new ReadableStream({
    start(body) {
      body.enqueue(new TextEncoder().encode('{"trips": ['));
      body.error(new TypeError('terminated'));
    },
  });
const lost = () => Promise.reject(new TypeError('getaddrinfo ENOTFOUND'));
const never = ({ signal }: RequestInit) =>
  new Promise<Response>((_, fail) => signal!.addEventListener('abort', () => fail(signal!.reason)));

const NO_NETWORK = /^Network connection failed/;
const TOO_LATE = /^Request timed out/;
const BROKEN = /^Velmora isn’t working properly right now/;
const SOMETHING = /^Something went wrong$/;

// Each has its own way to send and to read.
describe.each([
  ['apiFetchJSON', apiFetchJSON],
  ['tripApi', (path: string) => tripApi.request(path)],
])('a failure of %s', (_, ask) => {
  test.each<[string, (init: RequestInit) => unknown, object, RegExp]>([
    ['without a network', lost, { kind: 'network' }, NO_NETWORK],
    ['given up', never, { kind: 'timeout' }, TOO_LATE],
    ['whose answer breaks off', () => answer(200, brokenOff()), { kind: 'network' }, NO_NETWORK],
    ['answered in no JSON', () => answer(200, '<p>Hi</p>'), { kind: 'broken' }, BROKEN],
    [
      'that a stranger sends',
      () => answer(401, '{"error": "Who?", "error_code": "unknown_user"}'),
      { kind: 'refused', status: 401, code: 'unknown_user' },
      /^Who\?$/,
    ],
    ['too slow for the backend', () => answer(408), { kind: 'timeout', status: 408 }, TOO_LATE],
    [
      'sent too often',
      () => answer(429, '{"error": "Wait", "retry_after": 9}'),
      { kind: 'refused', status: 429, data: { error: 'Wait', retry_after: 9 } },
      /^Wait$/,
    ],
    [
      'that breaks the backend',
      () => answer(500, '{"error": "The connection to the database timed out"}'),
      { kind: 'broken', status: 500 },
      BROKEN,
    ],
    ['refused without a word', () => answer(403), { kind: 'refused', status: 403 }, SOMETHING],
    ['whose answer the app misreads', () => answer(200, '{}'), { kind: 'own' }, SOMETHING],
  ])('a request %s', async (_what, reply, expected, text) => {
    globalThis.fetch = async (_address, init) => (await reply(init!)) as Response;
    const call = ask('/trips')
      .then((body) => (body as { trips: unknown[] }).trips.length)
      .then(
        () => null,
        (error: unknown) => error,
      );
    await clock.advance(0);
    await clock.advance(60_000);
    const error = await call;
    expect(failureOf(error)).toMatchObject(expected);
    expect(getNetworkErrorMessage(error)).toMatch(text);
  });
});

test.each<[string, unknown, string, boolean]>([
  ['a mistake that speaks of time', new TypeError("reading 'timeoutMs'"), 'own', false],
  ['a mistake that speaks of a connection', new TypeError('connection is null'), 'own', false],
  ['a request of the platform', new TypeError('Failed to fetch'), 'network', true],
  ['a native one', new Error('Unable to resolve host "a.example"'), 'network', true],
  [
    'a plan that failed',
    Object.assign(new Error('The model timed out'), { error_code: null }),
    'refused',
    false,
  ],
  ['nothing', null, 'own', false],
])('%s', (_, error, kind, passes) => {
  expect(failureOf(error).kind).toBe(kind);
  expect(isPassing(failureOf(error))).toBe(passes);
});
