import { act, renderHook, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { setNetwork } from '@/platform/network/network.node';
import type { DayItinerary } from '@/records/trip';
import { tripLoader } from '@/trips/open/tripLoader';

import { usePartialDirections } from '../legs/usePartialDirections';
import { useRouteOnMap } from './useRouteOnMap';

const SAVED = 'GET /direction_segments';
const COMPUTE = 'POST /directions/compute';

// Three stops make two legs. A waypoint's mode belongs to the leg that starts there, so the last
// one has none, and the day's 'plane' must not reach the request.
test('a day on which people arrive by plane has the ways of its streets, in a shared plan too', async () => {
  const stops = [38.71, 38.72, 38.73].map((latitude) => ({ latitude, longitude: -9.1 }));
  const day = { id: 5, transportation_mode: 'plane', destinations: stops } as DayItinerary;
  const { calls } = scriptBackend({
    [SAVED]: [[200, { segments: [] }]],
    [COMPUTE]: [[200, { segments: [] }]],
  });
  const trip = { id: 9, type: 'public_trip', shareToken: 'abc', publicSource: 'trip' } as const;
  renderHook(() => useRouteOnMap({ route: stops, days: [day], dayId: 5, trip }));
  // The second call follows the empty answer to the first, so both must be there before their
  // contents are read.
  await waitFor(() => expect(calls).toHaveLength(2));
  expect(calls[0].url.search).toBe('?type=day_itinerary&id=5&share_token=abc');
  const { waypoints } = calls[1].body as { waypoints: { mode?: string }[] };
  expect(waypoints.map(({ mode }) => mode)).toEqual(['DRIVING', 'DRIVING', undefined]);
});

const stops = [1, 2].map((latitude) => ({ latitude, longitude: 1 }));
const [origin, destination] = stops.map(({ latitude: lat, longitude: lng }) => ({ lat, lng }));
const coordinates = [origin, { lat: 1.5, lng: 1.2 }, destination];
const road = { index: 0, status: 'success', coordinates, origin, destination };

test('straight lines become roads when the trip is back from its saved copy, or loads again', async () => {
  // The first request is lost, so the line is still straight after going online. Loading the trip
  // has to cause the second request, which brings the road.
  const { names } = scriptBackend({
    [SAVED]: ['lost', [200, { segments: [road] }]],
  });
  const trip = { id: 12, type: 'trip' } as const;
  const { result, rerender } = renderHook(
    (isOffline: boolean) => useRouteOnMap({ route: stops, days: [], trip, isOffline }),
    { initialProps: true },
  );
  const isRoad = () => result.current?.segments.map(({ isFallback }) => !isFallback);
  await waitFor(() => expect(isRoad()).toEqual([false]));
  expect(names()).toEqual([]);
  rerender(false);
  await waitFor(() => expect(names()).toEqual([SAVED]));
  await act(() => tripLoader(trip).load());
  await waitFor(() => expect(isRoad()).toEqual([true]));
});

test('those of a draft do when the network is back', async () => {
  scriptBackend({ [COMPUTE]: ['lost', [200, { segments: [road] }]] });
  const { result } = renderHook(() => usePartialDirections({ route: stops }));
  await waitFor(() => expect(result.current.allFallback).toBe(true));
  // The network has to go before its return counts as a change.
  act(() => setNetwork({ connected: false }));
  act(() => setNetwork({ connected: true }));
  await waitFor(() => expect(result.current.summary.success).toBe(1));
});
