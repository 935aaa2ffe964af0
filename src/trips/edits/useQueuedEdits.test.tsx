import { act, renderHook, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { setNetwork } from '@/platform/network/network.node';
import type { Trip } from '@/records/trip';
import type { User } from '@/records/user';

import { recentTrips } from '../open/recentTrips';
import { tripLoader } from '../open/tripLoader';
import { addOwnPlace } from './changeStops';
import { flushPlaceQueue } from './placeSync';
import { useQueuedEdits } from './useQueuedEdits';
import { useStore } from '@/core/tools/useStore';

const PLACE = { name: 'Beach', icon_key: 'sea', latitude: 1, longitude: 2, source: 'pin' } as const;

test('an open page shows a change at once, and the backend’s day when it has answered', async () => {
  session.store.setState({ user: { id: 1 } as User });
  const address = { id: 7, type: 'user_trip', userId: 1 } as const;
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
