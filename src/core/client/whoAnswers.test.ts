/*
 * Checks how calls to the backend and the HEAD questions of `lookForAnswers` together decide
 * whether the network counts as online. The stubbed `fetch` gets its answers from `backend` and
 * notes each path in `asked`, while `told` gathers the changes of online; some tests put in a
 * `fetch` of their own. All share one module state and one clock, so before each test a minute
 * passes in which the former one can run out.
 */
import { clock } from '@/platform/clock/clock';
import { network, setNetwork } from '@/platform/network/network.node';

import { leaving } from '../tools/leaving';
import { apiFetch, apiFetchJSON, apiSend } from './apiFetch';
import { ENV } from './env';
import { failureOf } from './failure';
import { lookForAnswers } from './whoAnswers';
import { repeatable } from './repeatable';
import { tripApi } from './tripApi';

type Answer = (address: string) => Response | null;
const good: Answer = () => new Response('{}');
/**
 * Null leaves the request open until its signal aborts it.
 */
const silence: Answer = () => null;
/**
 * A response made by hand has an empty `url`, so the asked address is used instead, and a page at
 * that very path is taken for a login page.
 */
const hotel: Answer = () =>
  new Response('<h1>Welcome</h1>', { headers: { 'Content-Type': 'text/html; charset=utf-8' } });

let backend: Answer;
let asked: string[] = [];
let told: boolean[] = [];
const online = () => network.state().online;

beforeAll(() => {
  lookForAnswers();
  network.onChange((now, before) => now.online !== before.online && told.push(now.online));
});
beforeEach(async () => {
  backend = good;
  globalThis.fetch = (input, init) => {
    const address = String(input);
    asked.push(address.replace(ENV.API_URL, ''));
    const answer = backend(address);
    return answer
      ? Promise.resolve(answer)
      : new Promise((_, fail) =>
          init!.signal!.addEventListener('abort', () => fail(init!.signal!.reason)),
        );
  };
  network.learn(true);
  // The network is a quick one, and what was still asked has its answer.
  await clock.advance(60_000);
  [asked, told] = [[], []];
});

test('a call that nobody answers tells so in seconds, and the next answer takes it back', async () => {
  backend = silence;
  let answers: unknown;
  const calls = [apiFetchJSON('/trips/1'), tripApi.request('/trips/1/days')];
  void Promise.all(calls).then((all) => (answers = all));
  const change = apiSend('/trips/1', repeatable('PATCH')).catch(failureOf);
  await clock.advance(0);
  await clock.advance(2000);
  // The first question goes out at 2 seconds and is given up at 5: still online here, no longer at
  // 6.5.
  expect(online()).toBe(true);
  await clock.advance(4500);
  expect(online()).toBe(false);

  // Nobody else waits as long as usual.
  const next = apiFetch('/trips/2').catch(failureOf);
  await clock.advance(5000);
  expect(await next).toMatchObject({ kind: 'timeout' });

  backend = good;
  await clock.advance(30_000);
  expect(online()).toBe(true);
  // Nobody answers behind a tunnel what was asked in it. What changes something has its own queue.
  expect(answers).toEqual([{}, {}]);
  expect(await change).toMatchObject({ kind: 'timeout' });
});

test('a question that was lost tells nothing of the network that is there now', async () => {
  const questions: { answer: () => void; fail: (reason: Error) => void }[] = [];
  globalThis.fetch = (address, init) =>
    new Promise((done, fail) => {
      const answer = () => done(good('')!);
      if (init?.method === 'HEAD') questions.push({ answer, fail });
      else if (String(address).endsWith('/quick')) answer();
    });
  const waitInVain = async (seconds: number) => {
    void apiSend('/trips', repeatable('PATCH')).catch(() => {});
    while (seconds--) await clock.advance(1000);
  };
  const answer = async () => {
    questions.at(-1)!.answer();
    await clock.advance(0);
  };
  await waitInVain(6);
  setNetwork({ wifi: false });
  // This stub ignores the abort, so the replaced question is failed by hand. Its signal is aborted
  // already, and `ask` passes over the failure.
  questions[0].fail(new TypeError('Network request failed'));
  await clock.advance(0);
  await apiFetch('/quick');
  // The second question runs out after 3 seconds, but `/quick` was answered no earlier than it was
  // asked, so the network stays online.
  await clock.advance(4000);
  expect(told).toEqual([false, true]);
  await answer();
  await answer();

  // An answer that waited for the end of a tunnel doesn't make the next one harder to notice.
  await waitInVain(9);
  // This question went out at 2 seconds and is answered at 9, which raises the patience to 10.5
  // seconds. The one that follows is answered at once and brings it back to 3, so 6 seconds of
  // silence are enough again below.
  await answer();
  await answer();
  await waitInVain(6);
  expect(told).toEqual([false, true, false, true, false]);
});

test('a slow network is taken for a dead one once, and answers what it is asked meanwhile', async () => {
  globalThis.fetch = (address, init) =>
    new Promise((answer, fail) => {
      asked.push(init?.method ?? 'GET');
      init?.signal?.addEventListener('abort', () => fail(init.signal!.reason));
      clock.after(String(address).endsWith('/quick') ? 100 : 7000, () => answer(good('')!));
    });
  for (let times = 0; times < 3; times++) {
    const calls = [apiFetch('/trips'), apiFetch('/quick')];
    for (let seconds = 0; seconds < 40; seconds++) {
      if (seconds === 6) calls.push(apiFetch('/days'));
      await clock.advance(1000);
    }
    await Promise.all(calls);
  }
  const questions = asked.filter((method) => method === 'HEAD');
  // Three calls in each of three rounds make 9, so none was sent twice. The first question takes 7
  // seconds and raises the patience to 10.5, so later ones are in time.
  expect([told, asked.length - questions.length]).toEqual([[false, true], 9]);
  expect(questions.length).toBeLessThan(9);
});

test('what is lost with a network is not asked again for an account that has left', async () => {
  backend = silence;
  const call = apiFetch('/users/1').catch(() => 'nobody asks');
  await clock.advance(0);
  await clock.advance(6000);
  // The account leaves while its call waits for a network, so the good backend must not hear of
  // `/users/1` a second time.
  leaving.departures++;
  backend = good;
  await clock.advance(60_000);
  expect([await call, asked.filter((path) => path === '/users/1')]).toEqual([
    'nobody asks',
    ['/users/1'],
  ]);
});

test('a backend that thinks for long is there all the same', async () => {
  backend = (address) => (address.endsWith('/plan') ? null : good(address));
  const call = apiFetch('/plan').catch(failureOf);
  await clock.advance(0);
  await clock.advance(20_000);
  expect(online()).toBe(true);
  // The call itself and one question, sent after 2 seconds and answered at once.
  expect(asked).toHaveLength(2);
  await clock.advance(10_000);
  await call;
});

test('the login page of a hotel is no answer, and is asked for ever less often', async () => {
  backend = hotel;
  expect(await apiFetchJSON('/trips', repeatable('POST')).catch(failureOf)).toMatchObject({
    kind: 'network',
  });
  expect(online()).toBe(false);
  await clock.advance(600_000);
  // The pauses grow by half from 5 seconds up to 30, which makes about two dozen questions in ten
  // minutes. A steady 5 would make some 120.
  expect(asked.length).toBeLessThan(30);
  setNetwork({ connected: false });
  asked = [];
  await clock.advance(600_000);
  expect(asked).toEqual([]);

  setNetwork({ connected: true });
  backend = good;
  await clock.advance(5000);
  expect(online()).toBe(true);
});

test('pages to which the backend itself leads are no login page of a hotel', async () => {
  // The same origin but another path than `/trips` means a redirect by the backend. `url` is
  // read-only on a response, hence `defineProperty`.
  backend = () => Object.defineProperty(hotel('')!, 'url', { value: `${ENV.API_URL}/sign_in` });
  expect(await apiFetchJSON('/trips').catch(failureOf)).toMatchObject({ kind: 'broken' });
  expect(online()).toBe(true);
});

test('what is done without a word is done, also when the answer is called a page', async () => {
  // The hotel's response serves as the init and lends its HTML header. Only the empty body tells
  // this answer from a login page.
  backend = () => new Response('', hotel('')!);
  await apiSend('/trips/1', { method: 'DELETE' });
  expect(online()).toBe(true);
});
