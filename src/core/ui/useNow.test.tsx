/*
 * Tests that a view follows the clock by the minute and catches up when the app comes to the
 * front.
 */
import { act, renderHook } from '@testing-library/react-native';

import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';

import { useNow } from './useNow';
import { useTimeAgo } from './useTimeAgo';

const MINUTE = 60_000;

test('“just now” grows old on an open page', async () => {
  const then = clock.now();
  const { result } = renderHook(() => useTimeAgo(then));
  const first = result.current;
  await act(() => clock.advance(5 * MINUTE));
  // Views read again at full minutes: one opened 20 seconds past has its last tick after 4:40,
  // hence 4 or 5.
  expect([first, result.current]).toEqual([
    'just now',
    expect.stringMatching(/^[45] minutes ago$/),
  ]);
});

test('an open view changes with the clock, and when a phone that has slept is looked at', async () => {
  const minute = () => Math.floor(clock.now() / MINUTE);
  // Stops a millisecond before a full minute: 20 000 ms into one, it advances 39 999.
  await clock.advance(MINUTE - (clock.now() % MINUTE) - 1);
  const { result } = renderHook(() => useNow(minute));
  const first = result.current;
  await act(() => clock.advance(1));
  expect(result.current).toBe(first + 1);
  await act(() => clock.advance(MINUTE));
  expect(result.current).toBe(first + 2);
  const now = clock.now();
  // The time jumps and no timer fires, so only `setActive` can bring the 30 minutes.
  jest.spyOn(clock, 'now').mockReturnValue(now + 30 * MINUTE);
  await act(async () => setActive(true));
  expect(result.current).toBe(first + 32);
});
