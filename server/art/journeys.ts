import type { Place } from '../../src/records/trip';
import type { Backend, Call } from '../core/backend';
import type { RouteStop } from '../directions/directionRoutes';
import { dayStops, tripStops } from '../directions/routeStops';
import { ownDay } from '../trips/stops/stopRoutes';
import { ownTrip } from '../trips/tripAccess';
import { tripsOf, type StoredDay } from '../trips/trips';
import type { JourneyStop, StoredJourney } from './painting/journey';

/** Whose map it is: of a whole trip, or of one of its days. */
export interface Scope {
  tripId: number;
  day: StoredDay | null;
}

export const tripScope = (call: Call): Scope => ({ tripId: ownTrip(call).id, day: null });

export function dayScope(call: Call): Scope {
  const day = ownDay(call);
  return { tripId: day.tripId, day };
}

const GUIDE_KEY = /^d:(\d+)$/;

const isSomewhere = ({ latitude, longitude }: Place): boolean =>
  Number.isFinite(Number(latitude ?? NaN)) && Number.isFinite(Number(longitude ?? NaN));

/** The stops of a way, with their places in the guide. */
function withPlaces(stops: RouteStop[], places: Place[]): JourneyStop[] {
  const known = places.filter(isSomewhere);
  return stops.map((stop, i) => ({
    ...stop,
    placeId: Number(GUIDE_KEY.exec(known[i]?.stop_key ?? '')?.[1]) || null,
  }));
}

const stopsOfDay = (day: StoredDay): JourneyStop[] =>
  withPlaces(dayStops(day), day.record.destinations ?? []);

/** What a painted map shows, as the trip is now. */
export function journeyOfScope(backend: Backend, { tripId, day }: Scope): StoredJourney {
  if (day) return { stops: stopsOfDay(day), sights: [] };
  const days = tripsOf(backend).days(tripId);
  const points = days.map(({ routePoint }) => routePoint).filter(isSomewhere);
  const stops = withPlaces(tripStops(days), points).map((stop, i) => {
    const isSailed = [points[i], points[i + 1]].every((point) => point?.icon_name === 'water');
    return isSailed ? { ...stop, mode: 'boat' } : stop;
  });
  return { stops, sights: days.flatMap(stopsOfDay) };
}

/** The same for the same stops in the same order. */
export const traceOf = ({ stops }: StoredJourney): string =>
  stops.map(({ lat, lng }) => `${lat.toFixed(5)},${lng.toFixed(5)}`).join(' ');
