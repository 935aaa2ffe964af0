import { renderHook, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import type { DayItinerary } from '@/records/trip';

import { useRouteOnMap } from './useRouteOnMap';

const SAVED = 'GET /direction_segments';
const COMPUTE = 'POST /directions/compute';

test('a day on which people arrive by plane has the ways of its streets, in a shared plan too', async () => {
  const stops = [38.71, 38.72, 38.73].map((latitude) => ({ latitude, longitude: -9.1 }));
  const day = { id: 5, transportation_mode: 'plane', destinations: stops } as DayItinerary;
  const { calls } = scriptBackend({
    [SAVED]: [[200, { segments: [] }]],
    [COMPUTE]: [[200, { segments: [] }]],
  });
  const trip = { id: 9, type: 'public_trip', shareToken: 'abc', publicSource: 'trip' } as const;
  renderHook(() => useRouteOnMap({ route: stops, days: [day], dayId: 5, trip }));
  await waitFor(() => expect(calls).toHaveLength(2));
  expect(calls[0].url.search).toBe('?type=day_itinerary&id=5&share_token=abc');
  const { waypoints } = calls[1].body as { waypoints: { mode?: string }[] };
  expect(waypoints.map(({ mode }) => mode)).toEqual(['DRIVING', 'DRIVING', undefined]);
});
