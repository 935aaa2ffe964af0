import type { DayItinerary, Trip } from '@/records/trip';

import { dayNumberOf } from '@/trips/facts/tripDays';
import { dayKindOf } from '@/trips/facts/tripKind';
import { extractDayWaypoints, extractOverviewWaypoints } from './tripContents';
import type { TripDownload } from './tripDownload';
import { tripParts, type RouteRequest } from './tripParts';

function routesOf(run: TripDownload, trip: Trip, days: DayItinerary[]) {
  const { id, type, shareToken } = run.address;
  const { signal } = run.options;
  const isPlain = dayKindOf(type, trip) === 'trip';
  const overview: RouteRequest = {
    name: 'Overview',
    dayId: 'overview',
    waypoints: extractOverviewWaypoints(trip),
    isOverview: true,
    backendResourceId: id,
    backendResourceType: isPlain ? 'trip' : 'user_trip',
    shareToken,
    signal,
  };
  const ofDays = days.map((day): RouteRequest => {
    const waypoints = extractDayWaypoints(day);
    return {
      name: `Day ${dayNumberOf(day, days)}`,
      dayId: day.id,
      waypoints,
      isOverview: false,
      dayItineraryModes: waypoints
        .slice(1)
        .map(() => ({ transportation_mode: day.transportation_mode })),
      backendResourceId: day.id,
      backendResourceType: isPlain ? 'day_itinerary' : 'user_day_itinerary',
      shareToken,
      signal,
    };
  });
  return [overview, ...ofDays].filter(({ waypoints }) => waypoints.length > 1);
}

/** The way of the trip and of each day, for its maps. Ways that are saved stay. */
export async function fetchTripRoutes(
  run: TripDownload,
  trip: Trip,
  days: DayItinerary[],
): Promise<void> {
  const { directions } = tripParts;
  if (directions) {
    run.report('map', 0, 70, 'Checking cached route directions...');
    const routes = routesOf(run, trip, days);
    const cached = await Promise.all(
      routes.map(({ dayId, waypoints }) => directions.isCached(run.address, dayId, waypoints)),
    );
    const missing = routes.filter((_, i) => !cached[i]);
    for (const [k, route] of missing.entries()) {
      const part = k / missing.length;
      run.report('map', part * 100, 70 + part * 5, `Fetching ${route.name} directions...`);
      await run.optional(
        `${route.name} directions`,
        () => run.ask(() => directions.fetchAndCache(run.address, route), { retries: 0 }),
        'map',
      );
    }
  }
  run.report('map', 100, 75, 'Direction caching complete');
}
