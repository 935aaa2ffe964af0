import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { postOnce } from '@/core/client/onePress';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import type { TrackingMatch, TripConciergeRun } from '@/records/conciergeRun';
import type { Party } from '@/records/flightOffer';
import { tellTripChanged } from '@/trips/open/changedTrips';

interface Here {
  latitude?: number;
  longitude?: number;
}

interface TripSetup extends Here {
  tripId: number;
  origin: string;
  adults: number;
}

export interface TripWish extends Here {
  query: string;
  origin?: string;
  /** As it was typed. */
  startDate?: string;
  adults: number;
  /** Of a wish that is granted once, however often it comes. */
  clientKey?: string;
}

type Answer = { run?: TripConciergeRun | null } | null;

/** Who has moved on a little and presses again asks for the same. */
async function start(wish: object, { latitude: lat, longitude: lng }: Here) {
  const answer = await postOnce<Answer>('/trip_concierge_runs', { ...wish, lat, lng }, wish);
  if (!answer?.run) throw new Error();
  return answer.run;
}

/** Has the prices of a saved trip tracked. */
export const setUpTrip = ({ tripId, origin, adults, ...here }: TripSetup) =>
  start({ user_trip_preference_id: tripId, origin, adults }, here);

/** Has a trip planned from words, and its prices tracked. */
export const startFromWords = (wish: TripWish): Promise<TripConciergeRun> =>
  start(
    {
      query: wish.query,
      origin: wish.origin || undefined,
      start_date: wish.startDate || undefined,
      adults: wish.adults,
      ...(wish.clientKey && { client_key: wish.clientKey }),
    },
    wish,
  );

export const fetchRun = async (id: number): Promise<TripConciergeRun | null> =>
  (await apiFetchJSON<Answer>(apiPath`/trip_concierge_runs/${id}`))?.run ?? null;

interface OwnTrip {
  id: number;
  userId: number;
}

const pathOf = ({ id, userId }: OwnTrip) => apiPath`/users/${userId}/user_trip_preferences/${id}`;

export async function saveTripParty(trip: OwnTrip, { adults, children }: Party): Promise<void> {
  await apiSend(
    pathOf(trip),
    repeatable('PATCH', {
      user_trip_preference: {
        no_of_adults: adults,
        no_of_kids: children.length,
        children_ages: children,
      },
    }),
  );
  tellTripChanged(trip.id);
}

const matchPath = (trip: OwnTrip) => `${pathOf(trip)}/trip_tracking_reconcile`;

export const startMatch = (trip: OwnTrip): Promise<TrackingMatch | null> =>
  apiFetchJSON(matchPath(trip), repeatable('POST'));

export const fetchMatch = (trip: OwnTrip): Promise<TrackingMatch | null> =>
  apiFetchJSON(matchPath(trip));
