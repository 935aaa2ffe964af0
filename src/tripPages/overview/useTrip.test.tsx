/*
 * Runs useTrip against a backend whose status turns from planning to planned while the trip itself
 * fails to load twice. It shows that a failed load isn't the end: the status is asked again, and
 * so the trip is too.
 */
import { act } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';

import { useTrip } from './useTrip';

test('a trip that was being written is asked for until it is there', async () => {
  const trip = { id: 1, type: 'trip', no_of_days: 12 };
  const planned = [200, { state: 'planned' }] as const;
  scriptBackend({
    'GET /trips/1/status': [[200, { ...trip, state: 'planning' }], ...Array(9).fill(planned)],
    'GET /trips/1': [[503], [503], [200, { ...trip, state: 'planned', name: 'Italy' }]],
  });
  let shown: ReturnType<typeof useTrip> | undefined;
  function Page() {
    shown = useTrip({ id: 1, type: 'trip' });
    return null;
  }
  const { unmount } = renderRouter({ index: Page });
  jest.useRealTimers();
  await act(() => clock.advance(0));
  expect(shown?.trip).toMatchObject({ state: 'planning' });
  // Each turn is one pace of the status poll, 5000 ms. Two turns may be lost to the 503 answers,
  // and there is still room for the load that succeeds.
  for (let turn = 0; turn < 4; turn++) await act(() => clock.advance(5000));
  expect(shown).toMatchObject({ trip: { state: 'planned', name: 'Italy' }, problem: null });
  unmount();
});
