import { storeSession } from '@/core/client/credentials';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

import { openSignIn, signInSheet } from './openSignIn';
import { ensureAccount } from './useEnsureAccount';

test('what is pressed right after the start waits until it is known who is signed in', async () => {
  const guest = { id: 7, anonymous: true };
  await storeSession({ token: 'old', user: guest }, { token: null, user: null });
  const { names } = scriptBackend({ 'GET /api/mobile/auth/me': [200, { user: guest }] });
  const done: string[] = [];
  void session.start();
  openSignIn({ reason: 'like_trip', onSuccess: () => done.push('like') });
  void ensureAccount().then((isThere) => isThere && done.push('track'));
  await clock.advance(100);
  expect([done.sort(), signInSheet.state]).toEqual([['like', 'track'], null]);
  expect(new Set(names())).toEqual(new Set(['GET /api/mobile/auth/me']));

  openSignIn({ reason: 'vote_destination', onSuccess: () => done.push('vote') });
  await clock.advance(0);
  expect([done.length, signInSheet.state?.open]).toEqual([2, true]);
});
