/*
 * Checks whose portrait a viewer who is not the owner sees on a film, and that switching to the
 * plain map removes it.
 */
import { act, renderHook } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import type { Trip } from '@/records/trip';

import { useFilmLook } from './useFilmLook';

const watched = { is_watch_over_me: true };

test.each<[who: string, trip: Partial<Trip>, avatar: string | null]>([
  ['the viewer through a trip that they may take', {}, '/viewer.jpg'],
  ['nobody’s portrait through a trip that is watched', watched, null],
  ['the traveller’s if it is known', { ...watched, styled_avatar_url: '/her.jpg' }, '/her.jpg'],
])('%s', async (_, fields, avatar) => {
  scriptBackend();
  await session.signIn('a', { id: 1, avatar_url: '/viewer.jpg' });
  const trip: Trip = { id: 5, type: 'public_trip', ...fields };
  const stage = { width: 400, height: 800 };
  const asked = { trip, day: null, isOwner: false, isOffline: false, stage };
  const { result } = renderHook(() => useFilmLook(asked));
  await act(async () => undefined);
  expect(result.current.avatar).toBe(avatar);
  // For such a viewer this turns the plain map on. In the row without a portrait there are no
  // shared maps either, so `change` is null and the call is skipped.
  act(() => result.current.change?.());
  expect(result.current.avatar).toBeNull();
});
