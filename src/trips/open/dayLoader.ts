import { failureOf, isGone } from '@/core/client/failure';
import { tripApi } from '@/core/client/tripApi';
import type { DayItinerary, Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { dayKindOf } from '../facts/tripKind';
import { fetchTrip } from './fetchTrip';
import { openTripLoader, type Question } from './openTripLoader';
import { recentTrips } from './recentTrips';

/** Why a load has failed. */
export type DayProblem =
  { reason: 'notFound' | 'signedOut' | 'notSaved' } | { reason: 'failed'; error: unknown };

const fetchDay = (dayId: number, { type }: TripAddress, trip: Trip | null) =>
  tripApi.getDayItinerary(dayId, dayKindOf(type, trip));

/** The trip around a day, or null when the link names none that can be asked for. */
async function fetchTripAround({ address, source }: Question): Promise<Trip | null> {
  if (source === 'user') return fetchTrip(address, source);
  // A day of a shared trip can be read without the trip around it.
  if (source === 'public' || source === 'watch')
    return fetchTrip(address, source).catch(() => null);
  return source === 'planned' && address.type === 'trip' ? tripApi.getTrip(address) : null;
}

/** Gets a day, and the trip around it, for the day's page. */
export function dayLoader(dayId: number | null, address: TripAddress) {
  const loader = openTripLoader<DayProblem>(address, {
    dayId,
    obstacle(source) {
      if (!dayId) return { reason: 'notFound' };
      return source === 'signedOut' ? { reason: source } : null;
    },
    async fetch(question) {
      const { address, shown, again, isNews } = question;
      const around = (!again && recentTrips.fresh(address)) || fetchTripAround(question);
      if (isNews) {
        const trip = await around;
        if (!trip || !isNews(trip)) return { trip, day: null };
      }
      // Only the record of a shared trip tells where its days are.
      const shared = address.type === 'public_trip' ? (shown.trip ?? (await around)) : null;
      const [day, trip] = await Promise.all([fetchDay(dayId!, address, shared), around]);
      return { trip, day };
    },
    problemOf: (error) =>
      isGone(failureOf(error)) ? { reason: 'notFound' } : { reason: 'failed', error },
  });
  const { store } = loader;
  return {
    ...loader,
    fetchDay: () => fetchDay(dayId!, address, store.state.trip),
    /** Loads another day of the trip, so that it shows at once when it is opened. */
    async loadAhead(next: DayItinerary): Promise<void> {
      const { offline, trip } = store.state;
      const recent = recentTrips.get(address);
      if (offline || recent?.isCopy || recent?.days.has(next.id)) return;
      const day = await fetchDay(next.id, address, trip).catch(() => null);
      if (day) recentTrips.keepDay(address, day);
    },
  };
}
