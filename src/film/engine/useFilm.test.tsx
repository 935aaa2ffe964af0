/*
 * Runs the film hook against a scripted backend and a clock moved by hand. One test follows a
 * single day from play through a switch of apps to unmounting; the other checks the trail of a
 * watched trip. Both end by proving that no request was sent.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { useStore } from '@/core/tools/useStore';
import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';
import type { TripAddress } from '@/records/tripAddress';

import { alongEquator } from './film.testkit';
import { useFilm } from './useFilm';

const address: TripAddress = { id: 1, type: 'user_trip' };

test('a day without a network flies in straight lines, and stands while another app is in front', async () => {
  const { calls } = scriptBackend();
  // New objects each time, as a screen may hand them over.
  const { result, unmount } = renderHook(() => {
    const { route, days } = alongEquator(10, 10.01, 10.02);
    const player = useFilm({ trip: { id: 1 }, address, day: days[0], route, isOffline: true });
    return { player, ...useStore(player) };
  });
  await waitFor(() => expect(result.current.film.isWhole).toBe(true));
  const { player } = result.current;
  act(() => {
    player.mapIsDrawn();
    player.play();
  });
  // The first stop holds until 2000 ms, so 2500 lies 500 ms into the first leg: moving, while stop
  // 0 is still the last one reached.
  await act(() => clock.advance(2500));
  expect(result.current).toMatchObject({ status: 'playing', stop: 0, isMoving: true });
  expect(result.current.film.legs[0].segment.isFallback).toBe(true);

  act(() => setActive(false));
  expect(result.current.status).toBe('paused');
  // Set going again, so that the pause after unmounting can only come from the hook's cleanup.
  act(() => player.play());
  unmount();
  // Asked of the player itself, since an unmounted hook renders no new result.
  expect(player.getState().status).toBe('paused');
  expect(calls).toEqual([]);
});

test('between the places where a watched traveller was heard of, nobody claims to know a way', async () => {
  const { calls } = scriptBackend();
  const { result } = renderHook(() => {
    const { route, days } = alongEquator(10, 10.02);
    const trip = { id: 1, is_watch_over_me: true, day_itineraries: days };
    return useStore(useFilm({ trip, address, route }));
  });
  // Whole at the first render, without waiting, because the lookup of directions is switched off
  // for a trail.
  expect(result.current.film).toMatchObject({ isWhole: true, legs: [{ icon: null, way: null }] });
  // Gives a late request the time to show up.
  await act(() => clock.advance(1000));
  expect(calls).toEqual([]);
});
