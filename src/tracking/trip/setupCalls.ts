import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import type { TrackingMatch, TripConciergeRun } from '@/records/conciergeRun';

export interface TripSetup {
  tripId: number;
  origin: string;
  adults: number;
  latitude?: number;
  longitude?: number;
}

export interface TripWish {
  query: string;
  origin?: string;
  /** As it was typed. */
  startDate?: string;
  adults: number;
  latitude?: number;
  longitude?: number;
}

type Answer = { run?: TripConciergeRun | null } | null;

async function start(body: object): Promise<TripConciergeRun> {
  const answer = await apiFetchJSON<Answer>('/trip_concierge_runs', {
    method: 'POST',
    body: JSON.stringify(body),
  });
  if (!answer?.run) throw new Error();
  return answer.run;
}

/** Has the prices of a saved trip tracked. */
export const setUpTrip = ({ tripId, origin, adults, latitude, longitude }: TripSetup) =>
  start({ user_trip_preference_id: tripId, origin, adults, lat: latitude, lng: longitude });

/** Has a trip planned from words, and its prices tracked. */
export const startFromWords = ({ query, origin, startDate, adults, ...here }: TripWish) =>
  start({
    query,
    origin: origin || undefined,
    start_date: startDate || undefined,
    adults,
    lat: here.latitude,
    lng: here.longitude,
  });

export const fetchRun = async (id: number): Promise<TripConciergeRun | null> =>
  (await apiFetchJSON<Answer>(apiPath`/trip_concierge_runs/${id}`))?.run ?? null;

interface OwnTrip {
  id: number;
  userId: number;
}

const tripPath = ({ id, userId }: OwnTrip) => apiPath`/users/${userId}/user_trip_preferences/${id}`;

export const saveTripParty = (trip: OwnTrip, adults: number, children: number): Promise<unknown> =>
  apiFetchJSON(tripPath(trip), {
    method: 'PATCH',
    body: JSON.stringify({
      user_trip_preference: { no_of_adults: adults, no_of_kids: children },
    }),
  });

const matchPath = (trip: OwnTrip) => `${tripPath(trip)}/trip_tracking_reconcile`;

export const startMatch = (trip: OwnTrip): Promise<TrackingMatch | null> =>
  apiFetchJSON(matchPath(trip), { method: 'POST' });

export const fetchMatch = (trip: OwnTrip): Promise<TrackingMatch | null> =>
  apiFetchJSON(matchPath(trip));
