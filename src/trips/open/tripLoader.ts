/*
 * Builds the loader for one trip's page by telling the shared loader what stands in the way, how
 * to fetch and how to name a failure. Progress that arrives separately is merged into the same
 * store that the page reads.
 */
import { failureOf } from '@/core/client/failure';
import { clock } from '@/platform/clock/clock';
import type { Trip, TripPlanStatus } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { addCovers } from '../copies/tripCovers';
import { coverPhotoOf } from '../facts/coverPhoto';
import { fetchTrip } from './fetchTrip';
import { openTripLoader, type Question } from './openTripLoader';

/** Why there is nothing to show. */
export type TripProblem =
  | { reason: 'nowhere' | 'signedOut' | 'notSaved' | 'noNetwork' }
  | { reason: 'refused'; status?: number; error: unknown };

/** A trip that was made a moment ago may not be everywhere yet. */
const RETRIES = 3;
const RETRY_MS = 2000;

async function fetchPatiently({ address, source, isCurrent }: Question): Promise<Trip> {
  for (let attempt = 0; ; attempt++) {
    try {
      return await fetchTrip(address, source);
    } catch (error) {
      const isMissing = failureOf(error).status === 404;
      // Attempts count from 0, so a missing planned trip is asked for up to four times, with three
      // waits of 2000 ms between.
      if (source !== 'planned' || !isMissing || attempt >= RETRIES) throw error;
      await clock.wait(RETRY_MS);
      if (!isCurrent()) throw error;
    }
  }
}

/** Gets a trip for its page. */
export function tripLoader(address: TripAddress) {
  const loader = openTripLoader<TripProblem>(address, {
    obstacle: (source) =>
      source === 'nowhere' || source === 'signedOut' ? { reason: source } : null,
    async fetch(question) {
      const trip = await fetchPatiently(question);
      const photo = address.type === 'user_trip' && coverPhotoOf(trip);
      // Not awaited, so the trip doesn't wait for its cover. A question that is no longer current
      // stores none.
      if (photo && question.isCurrent()) void addCovers({ [trip.id]: photo });
      return { trip, day: null };
    },
    problemOf(error) {
      const { kind, status } = failureOf(error);
      return kind === 'network' || kind === 'timeout'
        ? { reason: 'noNetwork' }
        : { reason: 'refused', status: status ?? undefined, error };
    },
  });
  const { store } = loader;
  return {
    ...loader,
    /** Takes over how far the writing is, unless the whole trip came meanwhile. */
    showProgress(status: TripPlanStatus): void {
      // The status overwrites the trip field by field, but the trip's own id is put back last.
      // Before a trip is loaded, progress is dropped.
      const { trip } = store.state;
      if (trip && trip.state !== 'planned')
        store.setState({ trip: { ...trip, ...status, id: trip.id } });
    },
  };
}
