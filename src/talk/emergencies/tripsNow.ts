import { withTimeout } from '@/core/client/networkErrors';
import { session } from '@/core/session/session';
import { countriesHere } from '@/maps/legs/countriesHere';
import type { UserTrip } from '@/records/trip';
import { mostWatched } from '@/safety/watch/lastWatchers';
import { getReadiness, refreshReadiness } from '@/saving/ready/tripReadiness';
import { countriesOf } from '@/trips/facts/tripCountries';
import { asOwnTrip } from '@/trips/facts/tripKind';
import { compareTexts, firstDayOf } from '@/trips/facts/tripTimeStatus';

import { loadCachedTrips, type SavedTrip, tripsUnderWay } from '../offline/savedTrips';

/** Nobody who needs help waits longer for the backend's list of trips. */
const PATIENCE_MS = 500;

interface TripsNow {
  saved: SavedTrip[];
  /** Those that the phone knows only from the list of all trips. */
  listed: UserTrip[];
}

/** The trips under way, with and without a network. */
export async function findTripsNow(): Promise<TripsNow> {
  const userId = session.store.getState().user?.id ?? null;
  const [all] = await Promise.all([
    loadCachedTrips().catch(() => []),
    withTimeout(refreshReadiness({ userId }), PATIENCE_MS).catch(() => null),
  ]);
  const saved = tripsUnderWay(all);
  const listed = getReadiness().trips.filter(
    ({ id, active }) => active && !saved.some(({ ref }) => ref.id === id),
  );
  return {
    saved,
    listed: listed.map(({ id, name, fromDate: from_date, toDate: to_date, countryCodes }) =>
      asOwnTrip({ id, name, from_date, to_date, country_codes: countryCodes }, userId ?? 0),
    ),
  };
}

/** The traveller's own trip under way: if there are several, the one that somebody watches over. */
export async function findOwnTripNow(userId: number): Promise<UserTrip | null> {
  const [{ saved, listed }, here] = await Promise.all([findTripsNow(), countriesHere()]);
  const own = saved
    .filter(({ ref }) => ref.type === 'user_trip')
    .map(({ bundle: { trip, dayItineraries } }) =>
      asOwnTrip({ ...trip, day_itineraries: [...dayItineraries.values()] }, userId),
    );
  const isHere = (trip: UserTrip) => Number(countriesOf(trip).some((code) => here.includes(code)));
  const nearestFirst = [...own, ...listed].sort(
    (one, other) => isHere(other) - isHere(one) || compareTexts(firstDayOf(other), firstDayOf(one)),
  );
  return (await mostWatched(nearestFirst)) ?? null;
}
