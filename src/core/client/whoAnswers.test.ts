import { clock } from '@/platform/clock/clock';
import { network, setNetwork } from '@/platform/network/network.node';

import { apiFetch, apiFetchJSON } from './apiFetch';
import { ENV } from './env';
import { failureOf } from './failure';
import { lookForAnswers } from './whoAnswers';
import { repeatable } from './repeatable';

type Answer = (address: string) => Response | null;
const good: Answer = () => new Response('{}');
const silence: Answer = () => null;
const hotel: Answer = () =>
  new Response('<h1>Welcome</h1>', { headers: { 'Content-Type': 'text/html; charset=utf-8' } });

let backend: Answer;
let asked: string[];
const online = () => network.state().online;

beforeAll(lookForAnswers);
beforeEach(() => {
  asked = [];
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
});

test('a call that nobody answers tells so in seconds, and the next answer takes it back', async () => {
  backend = silence;
  const call = apiFetch('/trips/1').catch(failureOf);
  await clock.advance(0);
  await clock.advance(2000);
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
  // As behind a tunnel, where nobody answers any more what was asked in it.
  expect(await call).toMatchObject({ ok: true });
});

test('a slow network is taken for a dead one once, and not before each answer', async () => {
  globalThis.fetch = (address, init) =>
    new Promise((answer, fail) => {
      init?.signal?.addEventListener('abort', () => fail(init.signal!.reason));
      clock.after(String(address).endsWith('/quick') ? 100 : 6000, () => answer(good('')!));
    });
  const told: boolean[] = [];
  const forget = network.onChange(({ online }) => told.push(online));
  for (let calls = 0; calls < 3; calls++) {
    const call = Promise.all([apiFetch('/trips'), apiFetch('/quick')]);
    for (let seconds = 0; seconds < 7; seconds++) await clock.advance(1000);
    await call;
  }
  forget();
  expect(told).toEqual([false, true]);
});

test('a backend that thinks for long is there all the same', async () => {
  backend = (address) => (address.endsWith('/plan') ? null : good(address));
  const call = apiFetch('/plan').catch(failureOf);
  await clock.advance(0);
  await clock.advance(20_000);
  expect(online()).toBe(true);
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
  backend = () => Object.defineProperty(hotel('')!, 'url', { value: `${ENV.API_URL}/sign_in` });
  expect(await apiFetchJSON('/trips').catch(failureOf)).toMatchObject({ kind: 'broken' });
  expect(online()).toBe(true);
});
