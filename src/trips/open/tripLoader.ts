import type { Trip, TripPlanStatus } from '@/records/trip';
import { ApiError } from '@/core/client/apiError';
import { isNetworkError } from '@/core/client/networkErrors';
import { clock } from '@/platform/clock';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { network } from '@/platform/network';
import { recentTrips } from './recentTrips';
import { addCovers } from '../copies/tripCovers';

import { coverPhotoOf } from '../facts/coverPhoto';
import { fetchTrip } from './fetchTrip';
import { isOfflineMode } from '../copies/offlineMode';
import { replaceImageUrls } from '../copies/replaceImageUrls';
import { savedTrip } from './savedTrip';
import { keepAtHand, tripAtHand } from './tripAtHand';
import type { TripAddress } from '@/records/tripAddress';
import { addressWith, tripSourceOf } from './tripSource';

/** Why there is nothing to show. */
export type TripProblem =
  | { reason: 'nowhere' | 'signedOut' | 'notSaved' | 'noNetwork' }
  | { reason: 'refused'; status?: number; message: string };

export interface TripLoadState {
  trip: Trip | null;
  loading: boolean;
  problem: TripProblem | null;
  /** The trip is shown from its saved copy, by wish or for want of a network. */
  offline: boolean;
}

/** A trip that was made a moment ago may not be everywhere yet. */
const RETRIES = 3;
const RETRY_MS = 2000;

/**
 * Gets the trip of one screen and keeps it current. What is shown stays until something newer
 * comes; a failure takes nothing away.
 */
export function tripLoader(asked: TripAddress) {
  let address = asked;
  const start = tripAtHand(asked.type, asked.id, asked.userId);
  const store = createStateStore<TripLoadState>(
    { trip: start, loading: !start, problem: null, offline: false },
    { name: 'trip' },
  );
  const loads = latest();

  function show(trip: Trip, offline: boolean): void {
    store.setState({ trip, offline, loading: false, problem: null });
    if (offline || trip.state !== 'planned') return;
    keepAtHand(trip);
    const photo = address.type === 'user_trip' && coverPhotoOf(trip);
    if (photo) void addCovers({ [trip.id]: photo });
    recentTrips.forget(trip.id, { unlessOf: trip.updated_at });
  }

  async function fetchPatiently(
    source: Parameters<typeof fetchTrip>[1],
    isCurrent: () => boolean,
  ): Promise<Trip> {
    for (let attempt = 0; ; attempt++) {
      try {
        return await fetchTrip(address, source);
      } catch (error) {
        const isMissing = error instanceof ApiError && error.status === 404;
        if (source !== 'planned' || !isMissing || attempt >= RETRIES) throw error;
        await clock.wait(RETRY_MS);
        if (!isCurrent()) throw error;
      }
    }
  }

  async function readCopy(): Promise<Trip | null> {
    if (address.type === 'user_trip' && !address.userId) return null;
    return savedTrip(address, { pictures: false }).catch((error) => {
      console.warn('[tripLoader] The saved copy could not be read:', error);
      return null;
    });
  }

  async function load(): Promise<void> {
    const isCurrent = loads.begin();
    const { id, type } = address;
    const fail = (problem: TripProblem) => store.setState({ problem, loading: false });
    store.setState({ problem: null, loading: !store.state.trip });

    // Something to look at comes first, also while the phone's settings are read. A copy that is
    // known to be wanted comes with its pictures, and is drawn only once.
    let wantsCopy = false;
    let saved: Promise<Trip | null> | undefined;
    const copyOf = () => (saved ??= readCopy());
    if (!store.state.trip)
      void copyOf().then((trip) => {
        if (trip && !wantsCopy && !store.state.trip && isCurrent())
          store.setState({ trip, loading: false });
      });
    const [prefersCopy, { connected }] = await Promise.all([
      id === null ? false : isOfflineMode(id, type),
      network.state(),
    ]);
    wantsCopy = prefersCopy || !connected;
    const copy = wantsCopy ? await copyOf() : null;
    if (!isCurrent()) return;

    const source = tripSourceOf(address, { connected, prefersCopy, hasCopy: !!copy });
    if (source === 'nowhere' || source === 'signedOut') return fail({ reason: source });
    if (source === 'unreachable') return fail({ reason: 'notSaved' });
    const showCopy = async (trip: Trip) => {
      const whole = await replaceImageUrls(trip).catch(() => trip);
      if (isCurrent()) show(whole, true);
    };
    if (source === 'copy') return showCopy(copy!);

    try {
      const trip = await fetchPatiently(source, isCurrent);
      if (!isCurrent()) return;
      address = addressWith(address, trip);
      show(trip, prefersCopy);
    } catch (error) {
      const lost = isNetworkError(error);
      const fallback = lost ? await copyOf() : null;
      if (!isCurrent()) return;
      if (fallback) return showCopy(fallback);
      const { status, message } = error as ApiError;
      fail(lost ? { reason: 'noNetwork' } : { reason: 'refused', status, message });
    }
  }

  return {
    store,
    load,
    /** Takes over how far the writing is, unless the whole trip came meanwhile. */
    showProgress(status: TripPlanStatus): void {
      const { trip } = store.state;
      if (trip && trip.state !== 'planned')
        store.setState({ trip: { ...trip, ...status, id: trip.id } });
    },
    /** The screen is gone. */
    stop: loads.cancel,
  };
}

export type TripLoader = ReturnType<typeof tripLoader>;
