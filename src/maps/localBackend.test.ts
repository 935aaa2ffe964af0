/*
 * Runs the phone's code against a test server: a guest plans a trip, loads the ways of its first
 * day, saves them, and loads them again with the network cut. The steps build on each other, since
 * the last load can only find what was kept before.
 */
import { ENV } from '@/core/client/env';
import { tripApi } from '@/core/client/tripApi';
import { session } from '@/core/session/session';
import { positionOf } from '@/trips/facts/position';
import { whenPlanned } from '@/trips/open/tripStatus';

import { startTestServer } from '../../server/testing/phone';
import { createDirectionsLoader } from './legs/directionsLoader';
import { savedRoutes } from '@/saving/download/savedTripParts';

test('the ways of a planned day follow its streets, and are there without a network', async () => {
  const server = await startTestServer();
  const send = globalThis.fetch;
  // Requests for the configured backend go to the test server. The real `fetch` was taken
  // beforehand, or this function would call itself.
  globalThis.fetch = (address, init) =>
    send(String(address).replace(ENV.API_URL, server.origin), init);
  try {
    await session.start();
    await session.signInAsGuest();
    const { id } = await tripApi.createTrip({ query: '2 days in Lisbon' });
    const { user_trip_preference: trip } = await whenPlanned(id, 50);
    const address = { id: trip!.id, type: 'user_trip' } as const;
    const [{ id: dayId }] = trip!.day_itineraries!;
    const day = await tripApi.getDayItinerary(dayId, 'user_trip');
    // Stops without a position are dropped, so the expected number of legs is counted from the
    // located ones.
    const waypoints = day.destinations!.flatMap((stop) => positionOf(stop) ?? []);
    const route = { routeKey: 'day', waypoints, days: [day], trip: address, dayId };

    // The first question lays out the streets, longer than a phone waits when the machine is busy.
    const saved = `/direction_segments?type=user_day_itinerary&id=${dayId}`;
    await tripApi.request(saved, { timeoutMs: Infinity });

    const online = createDirectionsLoader();
    await online.load({ ...route, isOfflineMode: false });
    const { segments, source, directionsPath } = online.getState();
    expect([source, segments.length]).toEqual(['backend', waypoints.length - 1]);
    // The source alone would not show that a single leg had been replaced by a straight line.
    expect(segments.filter(({ isFallback }) => isFallback)).toEqual([]);
    expect(directionsPath!.length).toBeGreaterThan(waypoints.length * 3);

    const request = { name: 'Day 1', dayId, waypoints, isOverview: false };
    const kept = { backendResourceId: dayId, backendResourceType: 'user_day_itinerary' } as const;
    // Has to happen while the network still answers.
    expect(await savedRoutes.fetchAndCache(address, { ...request, ...kept })).toBe(true);
    expect(await savedRoutes.isCached(address, dayId, waypoints)).toBe(true);

    // From here each request fails, as on a phone without a connection.
    globalThis.fetch = () => Promise.reject(new TypeError('Network request failed'));
    // A new loader starts without the state of the first, so the equal segments must come from
    // what was kept.
    const offline = createDirectionsLoader();
    await offline.load({ ...route, isOfflineMode: true });
    expect(offline.getState()).toMatchObject({ source: 'cache', segments });
  } finally {
    await server.close();
  }
});
