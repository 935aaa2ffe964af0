/*
 * Checks that an entry whose next try lies a minute ahead is sent as soon as the token is renewed,
 * but that a further renewal soon after doesn't hurry it again. The first two tries get 401, the
 * third 200.
 */
import { clock } from '@/platform/clock/clock';
import { secrets } from '@/platform/storage/secrets';

import { apiFetchJSON } from '../client/apiFetch';
import { storeSession } from '../client/credentials';
import { repeatable } from '../client/repeatable';
import { scriptBackend } from '../client/scriptedBackend';
import { session } from '../session/session';
import { storedValue } from '../tools/stored';
import { outbox } from './outbox';
import type { Waiting } from './outbox.types';
import { createSender } from './sender';
import { sendWhenPossible } from './sendWhenPossible';

test('after an outage that has outlived the token, what waits leaves with the new one at once, but not with one after the other', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const user = { id: 7, anonymous: true };
  await storeSession({ token: 'old', user }, { token: null, user: null });
  await secrets.set('guest_id', 'g');
  await secrets.set('guest_secret', 's');
  const stored = storedValue({ key: '@trip_facts_queue', read: (value) => value as Waiting[] });
  // Not due within the first second that the test looks at, so only a forced flush can send it by
  // then.
  await stored.set([
    { client_key: 'a', userId: 7, createdAt: 0, attempts: 12, nextAttemptAt: clock.now() + 60_000 },
  ]);
  const box = outbox<Waiting>({
    name: 'Test',
    stored,
    lane: () => 'day',
    send: () => apiFetchJSON('/things', repeatable('POST', {})),
  });
  // Has to listen before `session.start` brings a new token, and under the key of `stored`, or the
  // outbox would not be loaded.
  sendWhenPossible(['@trip_facts_queue'], async () => createSender([box]));
  const { names } = scriptBackend({
    'GET /api/mobile/auth/me': [401, {}],
    'POST /api/mobile/auth/guest/token': ['new', 'newer'].map(
      (token) => [200, { success: true, token, user }] as const,
    ),
    'POST /things': [401, 401, 200].map((status) => [status, {}] as const),
  });
  const tries = () => names().filter((name) => name === 'POST /things').length;
  await session.start();
  await clock.advance(1000);
  expect(tries()).toBe(2);
  // By now the entry's own waiting time is over, so the third try needs nobody to hurry it.
  await clock.advance(15 * 60_000);
  expect([tries(), await box.read()]).toEqual([3, []]);
});
