import { act, renderHook } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';

import { useTrackingList } from './useTrackingList';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

test('“Buy now” is said as soon as it is true and somebody looks again', async () => {
  session.store.setState({ user: { id: 1 } });
  const advice = { recommendation: { recommendation: 'buy' }, best_tracking_id: 2 };
  const groups = [{ ...advice, trackings: [] }];
  scriptBackend({
    'GET /price_trackings': [200, { trackings: [] }],
    'GET /price_trackings/comparison': [
      [200, { groups: [] }],
      [200, { groups }],
    ],
  });
  const { result } = renderHook(() => useTrackingList());
  await act(() => clock.advance(0));
  expect([...result.current.best]).toEqual([]);
  await act(async () => setActive(true));
  await act(() => clock.advance(0));
  expect([...result.current.best]).toEqual([2]);
});
