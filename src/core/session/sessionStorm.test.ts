/*
 * Plays random but repeatable stories of sign-ins, sign-outs, refreshes and expiring tokens
 * against a real session, with a fake backend and a slow storage underneath. Steps start without
 * waiting for the former ones, so they overlap. The map of owners records whose token each one is,
 * and both the shown and the stored session are held against it.
 */
import { apiFetch } from '../client/apiFetch';
import { tripApi } from '../client/tripApi';
import { secrets } from '@/platform/storage/secrets';
import type { User } from '@/records/user';

import { clearAuthData, getAuthToken } from '../client/credentials';
import { createSession } from './session';
import { turns } from './turns.testkit';

/** Numbers from 0 to 1, the same for the same seed. */
function dice(seed: number): () => number {
  // Seed 1 starts at 7920, and its first number is 382306320 / 2147483647, about 0.178. The added
  // 1 keeps seed 0 from staying at zero for good.
  let state = seed * 7919 + 1;
  return () => (state = (state * 48271) % 2147483647) / 2147483647;
}

/** A backend and a phone's storage that are slow, and fail now and then until they are calm. */
function storm(roll: () => number) {
  const owners = new Map<string, User>();
  const ended = new Set<string>();
  const guests: User[] = [];
  const weather = { calm: false };
  const fails = (chance: number) => !weather.calm && roll() < chance;

  const tokenFor = (user: User): string => {
    // Owners are never removed, so the size gives each token a name of its own.
    const token = `token ${owners.size}`;
    owners.set(token, user);
    return token;
  };

  function answer(call: string, token: string, guestId?: string): [number, object] {
    if (call === 'POST /api/mobile/auth/guest') {
      const user = { id: 100 + guests.length, anonymous: true };
      // The push returns the new length: the first guest has the id 100 but the guest_id '1',
      // hence the minus 1 at the renewal.
      const guest_id = String(guests.push(user));
      return [200, { success: true, token: tokenFor(user), guest_id, guest_secret: 's', user }];
    }
    if (call === 'POST /api/mobile/auth/guest/token') {
      const user = guests[Number(guestId) - 1];
      // About three renewals in ten leave out the user, so the session must find it another way.
      return [200, { success: true, token: tokenFor(user), ...(roll() < 0.7 && { user }) }];
    }
    if (!owners.has(token) || ended.has(token)) return [401, { error: 'Unauthorized' }];
    if (call === 'DELETE /api/mobile/auth/sign_out') ended.add(token);
    return [200, { success: true, user: owners.get(token) }];
  }

  globalThis.fetch = async (address, init) => {
    const { Authorization = '' } = init?.headers as Record<string, string>;
    const call = `${init?.method ?? 'GET'} ${new URL(String(address)).pathname}`;
    const { guest_id } = JSON.parse(String(init?.body ?? '{}'));
    await turns(roll() * 9);
    // A failure here comes before the backend has acted. The one after the answer comes too late:
    // a sign-out has then ended the token although the caller sees an error.
    if (fails(0.1)) return new Response('{}', { status: 503 });
    const [status, body] = answer(call, Authorization.replace('Bearer ', ''), guest_id);
    await turns(roll() * 9);
    if (fails(0.1)) throw new TypeError('Network request failed');
    return Response.json(body, { status });
  };
  // Kept before the spy replaces it, or the mock would call itself.
  const write = secrets.set;
  jest.spyOn(secrets, 'set').mockImplementation(async (name, value) => {
    await turns(roll() * 4);
    if (fails(0.05)) throw new Error('The storage is full');
    await write(name, value);
  });
  return { owners, tokenFor, end: (token: string) => ended.add(token), weather };
}

test('whoever comes and goes, the token is always that of the user who is shown', async () => {
  for (let seed = 1; seed <= 200; seed++) {
    jest.spyOn(console, 'warn').mockImplementation();
    jest.spyOn(console, 'error').mockImplementation();
    // A guest_id left from the former seed would point to a guest that this storm's empty list
    // doesn't have.
    await Promise.all([clearAuthData(), secrets.remove('guest_id')]);
    const roll = dice(seed);
    const { owners, tokenFor, end, weather } = storm(roll);
    const session = createSession();
    const mixed: unknown[] = [];
    session.onChanged(({ token, user }) => {
      if (owners.get(token ?? '')?.id !== user?.id) mixed.push([token, user]);
    });
    const signIn = (user: User) =>
      session.signInWith({ success: true, token: tokenFor(user), user });
    const steps = {
      ann: () => signIn({ id: 1 }),
      bob: () => signIn({ id: 2 }),
      guest: session.signInAsGuest,
      out: session.signOut,
      refresh: session.refreshUser,
      call: () => apiFetch('/x'),
      trip: () => tripApi.request('/x'),
      // Only the backend knows of this end; the session learns of it when a later call is refused.
      expire: async () => end(session.store.getState().token ?? ''),
    };
    await session.start();
    const story: string[] = [`seed ${seed}`];
    for (let i = 0; i < 25; i++) {
      // The 8 is the number of steps above and must grow with them, or a new one is never drawn.
      const name = Object.keys(steps)[Math.floor(roll() * 8)] as keyof typeof steps;
      story.push(name);
      void steps[name]().catch(() => undefined);
      await turns(roll() * 25);
    }
    weather.calm = true;
    await turns(200);

    const { token, user, isLoading } = session.store.getState();
    const stored = [await secrets.get('auth_token'), await secrets.get('user_data')];
    // The story stands on both sides, so a failure prints the seed and the steps that led to it.
    expect([story, isLoading, await getAuthToken()]).toEqual([story, false, token]);
    expect([story, mixed, owners.get(token ?? '')?.id]).toEqual([story, [], user?.id]);
    // A failed write can leave half a pair in the storage, so the two are compared only when both
    // are there.
    if (stored[0] && stored[1])
      expect([story, owners.get(stored[0])?.id]).toEqual([story, JSON.parse(stored[1]).id]);
    // Without this the next storm would wrap this one's slow storage in its own.
    jest.restoreAllMocks();
  }
});
