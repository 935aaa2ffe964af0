import { act, renderHook, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { setNetwork } from '@/platform/network/network.node';
import type { Trip } from '@/records/trip';

import { recentTrips } from '../open/recentTrips';
import { tripLoader } from '../open/tripLoader';
import { addOwnPlace } from './changeStops';
import { orderStops } from './orderStops';
import { placeQueue } from './placeQueue';
import { flushPlaceQueue } from './placeSync';
import { useQueuedEdits } from './useQueuedEdits';
import { useStore } from '@/core/tools/useStore';

const PLACE = { name: 'Beach', icon_key: 'sea', latitude: 1, longitude: 2, source: 'pin' } as const;

const address = { id: 7, type: 'user_trip', userId: 1 } as const;
beforeEach(() => session.store.setState({ user: { id: 1 } }));

test('an open page shows a change at once, and the backend’s day when it has answered', async () => {
  const day = {
    id: 3,
    day_index: 1,
    destinations: [{ trip_day_destination_id: 5, name: 'Market' }],
  };
  const trip: Trip = { id: 7, type: 'user_trip', user_id: 1, day_itineraries: [day] };
  const answer = { ...day, destinations: [{ id: 9, name: 'Beach', stop_key: 'c:9' }] };
  scriptBackend({
    'GET /users/1/user_trip_preferences/7': [200, { ...trip, state: 'planned' }],
    'POST /user_day_itineraries/3/stops': [200, answer],
  });
  const loader = tripLoader(address);
  await loader.load();
  const { result } = renderHook(() => useQueuedEdits(address, useStore(loader.store)));
  const names = () =>
    result.current.trip!.day_itineraries![0].destinations!.map(({ name }) => name);

  setNetwork({ connected: false });
  await act(() => addOwnPlace({ trip: address, day }, { place: PLACE, position: 1 }));
  expect(names()).toEqual(['Market', 'Beach']);
  setNetwork({ connected: true });
  await act(() => flushPlaceQueue({ force: true }));
  await waitFor(() => expect(names()).toEqual(['Beach']));
  expect(recentTrips.get(address)!.trip.day_itineraries![0].destinations).toHaveLength(1);
  loader.stop();
});

test('in another order, no page tells any more that one comes too late, nor when the backend has answered', async () => {
  const [late, closed] = ['arrives_after_closing', 'closed_on_day'].map((issue) => ({
    issue,
    day: 1,
  }));
  const elsewhere = { ...late, day: 2 };
  const [museum, market] = [5, 6].map((row) => ({ trip_day_destination_id: row }));
  const answer = { id: 3, day_index: 1, destinations: [market, museum] };
  const day = { ...answer, destinations: [museum, market], timing_alerts: [late, closed] };
  const trip: Trip = {
    id: 7,
    type: 'user_trip',
    user_id: 1,
    day_itineraries: [day],
    timing_alert: { alerts: [late, closed, elsewhere] },
  };
  scriptBackend({
    'GET /users/1/user_trip_preferences/7': [200, { ...trip, state: 'planned' }],
    'GET /user_day_itineraries/3': [200, day],
    'PATCH /user_day_itineraries/3/reorder_destinations': [200, answer],
  });
  const loader = tripLoader(address);
  await loader.load();
  const { result } = renderHook(() => useQueuedEdits(address, useStore(loader.store)));
  const told = () => {
    const { timing_alert, day_itineraries } = result.current.trip!;
    return [timing_alert!.alerts, day_itineraries![0].timing_alerts];
  };

  setNetwork({ connected: false });
  await act(() => orderStops({ trip: address, day }, [market, museum]));
  expect(told()).toEqual([[elsewhere, closed], [closed]]);
  setNetwork({ connected: true });
  await act(() => flushPlaceQueue({ force: true }));
  expect(await placeQueue.get()).toBeNull();
  expect(told()).toEqual([[elsewhere, closed], [closed]]);
  loader.stop();
});
