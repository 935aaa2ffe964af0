/*
 * Renders `useLoaded` over a stubbed `fetch`, with `lookForAnswers` listening and the clock moved
 * by hand. In both tests the network comes to count as dead and then lives again while the hook
 * wants its answer.
 */
import { act, renderHook } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';

import { apiFetchJSON } from './apiFetch';
import { useLoaded } from './useLoaded';
import { lookForAnswers } from './whoAnswers';

beforeAll(lookForAnswers);

test('where each answer takes so long that nobody seems to be there, one question is enough', async () => {
  const asked: string[] = [];
  globalThis.fetch = (address, init) =>
    new Promise((answer, fail) => {
      if (init?.method !== 'HEAD') asked.push(String(address));
      init?.signal?.addEventListener('abort', () => fail(init.signal!.reason));
      // The network is given up at 5 seconds, so this answer at 6 is what brings it back. The load
      // is still under way then, and the hook must not ask again.
      clock.after(6000, () => answer(Response.json({ days: 3 })));
    });
  const { result } = renderHook(() => useLoaded(() => apiFetchJSON('/plan'), null));
  for (let seconds = 0; seconds < 20; seconds++) await act(() => clock.advance(1000));
  expect([asked.length, result.current.data]).toEqual([1, { days: 3 }]);
});

test('a question that was lost in a tunnel is asked again behind it', async () => {
  let isOutside = false;
  globalThis.fetch = (_, init) =>
    new Promise((answer, fail) => {
      init?.signal?.addEventListener('abort', () => fail(init.signal!.reason));
      // Looked at only when the request is made: what was asked in the first 16 seconds stays
      // silent until aborted.
      if (isOutside) answer(Response.json({ days: 3 }));
    });
  const { result } = renderHook(() => useLoaded(() => apiFetchJSON('/plan'), null));
  for (let seconds = 0; seconds < 40; seconds++) {
    isOutside = seconds > 15;
    await act(() => clock.advance(1000));
  }
  expect(result.current).toMatchObject({ data: { days: 3 }, error: null });
});
