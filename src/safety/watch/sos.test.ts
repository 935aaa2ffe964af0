/*
 * Follows a call for help from raising to its outcome against a scripted backend. raiseSos puts it
 * into the outbox, sendSosNow or the passing clock sends it, and the tests read the result from
 * the news, the outbox and the recorded requests. All tests share one set of modules, so the hooks
 * set user, network and news anew and empty both outboxes.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import * as patience from '@/platform/clock/patientTimer';
import { network, setNetwork } from '@/platform/network/network.node';
import { kv } from '@/platform/storage/kv';

import { checkIn, checkInOutbox } from './checkIns';
import { moveSos, raiseSos, sendSosNow, sosSender, undoSos } from './sos';
import { sosOutbox } from './sosOutbox';
import { newsOf, watchNews } from './watchNews';

const traveller = { userId: 1, tripId: 5, dayIndex: 2 };
const here = { latitude: 38.7, longitude: -9.1, accuracy: null };
const PATH = 'POST /users/1/user_trip_preferences/5';

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  session.store.setState({ user: { id: 1 } });
  setNetwork({ connected: true, reachable: true });
  watchNews.replaceState({});
});
afterEach(async () => {
  // An event left here would be tried again during the hour below, or in the next test.
  for (const box of [sosOutbox, checkInOutbox]) await box.discard(() => true);
  // Nothing of this test goes on.
  await clock.advance(60 * 60_000);
  jest.restoreAllMocks();
});

test('a call for help can be taken back for five seconds, whatever the network does', async () => {
  const { calls } = scriptBackend({ [`${PATH}/sos.json`]: [200, { watchers: 0 }] });
  await raiseSos(traveller, here);
  setNetwork({ connected: false });
  // Three seconds and one more make four, so the undo falls within the five although the network
  // went and came back in between.
  await clock.advance(3000);
  setNetwork({ connected: true });
  await clock.advance(1000);
  expect(await undoSos(5)).toBe(true);
  // A minute later there is still no request, so the undone call was really removed and not just
  // delayed.
  await clock.advance(60_000);
  expect(calls).toEqual([]);

  const found = { latitude: 38.8, longitude: -9.2, accuracy: 8 };
  await raiseSos(traveller, here);
  await moveSos(5, found);
  // Ends the time for second thoughts at once, so the undo that follows answers false. The request
  // carries the place from moveSos, not the one the call was raised with.
  await sendSosNow();
  expect(await undoSos(5)).toBe(false);
  expect(calls.map(({ body }) => body)).toEqual([
    {
      ...found,
      day_index: 2,
      client_key: expect.stringMatching(/^sos_\d+_\w+$/),
      recorded_at: expect.stringMatching(/^\d{4}-.*\.\d{3}Z$/),
      sent_at: expect.stringMatching(/^\d{4}-.*\.\d{3}Z$/),
    },
  ]);
  expect(newsOf('sos', 5)).toMatchObject({ state: 'sent', watchers: 0 });
});

test('it waits, and says so, when the session ends before it has left', async () => {
  const { calls } = scriptBackend({ [`${PATH}/sos.json`]: [200, {}] });
  await raiseSos(traveller, here);
  session.store.setState({ user: null });
  // The five seconds run out without a user, so the call stays in the outbox until somebody is
  // signed in again.
  await clock.advance(60_000);
  expect([newsOf('sos', 5)?.state, calls]).toEqual(['waiting', []]);
  session.store.setState({ user: { id: 1 } });
  await sendSosNow();
  expect(newsOf('sos', 5)?.state).toBe('sent');
});

test('a network that was silent is tried all the same by who has left the app', async () => {
  const { names } = scriptBackend({ [`${PATH}/sos.json`]: [200, {}] });
  // The app now believes that the network doesn't answer, yet sendSosNow must make its one request
  // regardless.
  network.learn(false);
  await raiseSos(traveller, here);
  await sendSosNow();
  expect([names().length, newsOf('sos', 5)?.state]).toEqual([1, 'sent']);
});

test('a dead connection does not hold it while its traveller calls the police in another app', async () => {
  // The first request gets no answer ever; the second is answered at once.
  const { names } = scriptBackend({ [`${PATH}/sos.json`]: [new Promise(() => {}), [200, {}]] });
  await raiseSos(traveller, here);
  // Only this timer runs there.
  jest.spyOn(patience, 'waitAlsoAway').mockResolvedValueOnce();
  // Gives up on the silent request, because the mocked wait is over immediately. The next line
  // must then start a second request instead of joining the first.
  await sendSosNow();
  await sendSosNow();
  expect([names().length, newsOf('sos', 5)?.state]).toEqual([2, 'sent']);
});

test('it leaves a phone that can neither store nor read anything', async () => {
  const { names } = scriptBackend({ [`${PATH}/sos.json`]: ['lost', [503], [200, {}]] });
  // With storage failing in every direction, the call lives in the memory of keptEvents, which has
  // to last through a lost connection and a 503 until the third try succeeds.
  for (const broken of ['get', 'set', 'remove'] as const)
    jest.spyOn(kv, broken).mockRejectedValue(new Error('database or disk is full'));
  await raiseSos(traveller, here);
  for (let seconds = 0; seconds < 60; seconds++) await clock.advance(1000);
  expect(names()).toHaveLength(3);
  expect(newsOf('sos', 5)?.state).toBe('sent');
});

test('it waits for no check-in, and for no clock that was ahead', async () => {
  const never = new Promise<never>(() => undefined);
  const { names } = scriptBackend({
    [`${PATH}/check_in.json`]: never,
    [`${PATH}/sos.json`]: [[500], [200, {}]],
  });
  // Not awaited, since its request stays open for the whole test; the call for help must not queue
  // behind it.
  void checkIn(traveller, here);
  await raiseSos(traveller, here);
  await sendSosNow();
  expect(newsOf('sos', 5)?.state).toBe('waiting');
  const [{ client_key }] = await sosOutbox.read();
  // Puts the next try an hour ahead, as if it had been planned by a clock that was set back since.
  // The flush must send the call without waiting for that hour.
  await sosOutbox.edit(client_key, (event) => ({
    ...event,
    nextAttemptAt: clock.now() + 3_600_000,
  }));
  await sosSender.flush();
  expect(names().filter((name) => name.includes('sos'))).toHaveLength(2);
  expect(newsOf('sos', 5)?.state).toBe('sent');
});

test('the check-in that ends it leaves after it, and names it', async () => {
  const { calls, names } = scriptBackend({
    [`${PATH}/check_in.json`]: [200, {}],
    [`${PATH}/sos.json`]: [[500], [200, {}]],
  });
  await raiseSos(traveller, here);
  const { key } = newsOf('sos', 5)!;
  // Naming the key makes mustWait hold the check-in for as long as the outbox contains that call,
  // so nothing has left when this resolves.
  await checkIn(traveller, here, [key]);
  expect(calls).toEqual([]);
  await clock.advance(60_000);
  // The first try fails with a 500 and the second succeeds; only then may the check-in go.
  expect(names().map((name) => name.slice(PATH.length))).toEqual([
    '/sos.json',
    '/sos.json',
    '/check_in.json',
  ]);
  expect(calls.at(-1)?.body).toMatchObject({ ends_sos: [key] });
});

// The last column counts what stays in the outbox. A 422 with an error in JSON drops the call,
// whereas a 404 with a page of HTML, a 401 and a 429 keep it for another try.
test.each([
  [[422, { error: 'No such trip' }], 'refused', 0],
  [[404, '<html>'], 'waiting', 1],
  [[401, { error: 'expired' }], 'waiting', 1],
  [[429, {}], 'waiting', 1],
] as const)('an answer of %j leaves it %s', async (answer, state, left) => {
  scriptBackend({ [`${PATH}/sos.json`]: answer });
  await raiseSos(traveller, here);
  await sendSosNow();
  expect(newsOf('sos', 5)?.state).toBe(state);
  expect(await sosOutbox.read()).toHaveLength(left);
});

// The 400 complains of sent_at, so the call goes out again without it within the same sendSosNow.
test('a backend that takes no field it doesn’t know still hears of it', async () => {
  const { calls } = scriptBackend({
    [`${PATH}/sos.json`]: [
      [400, { error: 'found unpermitted parameter: :sent_at' }],
      [200, {}],
    ],
  });
  await raiseSos(traveller, here);
  await sendSosNow();
  expect(newsOf('sos', 5)?.state).toBe('sent');
  const known = ['accuracy', 'client_key', 'day_index', 'latitude', 'longitude', 'recorded_at'];
  expect(Object.keys(calls.at(-1)!.body as object).sort()).toEqual(known);
});

test('who closes the sheet while it leaves still hears that nobody was alerted', async () => {
  scriptBackend({ [`${PATH}/sos.json`]: [200, { watchers: 0 }] });
  const ask = jest.spyOn(dialog, 'ask').mockImplementation();
  const leave = watchNews.subscribe(() => {});
  await raiseSos(traveller, here);
  await sendSosNow();
  // The subscriber leaves before the second has passed, as a closing sheet would, and the dialog
  // must then tell of the zero watchers exactly once.
  leave();
  await clock.advance(1000);
  expect(ask).toHaveBeenCalledTimes(1);
});
