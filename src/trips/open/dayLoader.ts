import { tripApi } from '@/core/client/tripApi';
import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { network } from '@/platform/network';
import type { DayItinerary, Trip } from '@/records/trip';
import { fetchTrip } from './fetchTrip';
import { isOfflineMode } from '../copies/offlineMode';
import { savedTrip } from './savedTrip';
import { tripAtHand } from './tripAtHand';
import type { TripAddress } from '@/records/tripAddress';
import { tripSourceOf } from './tripSource';
import { dayKindOf } from '../facts/tripKind';
import { allDaysOf } from '../facts/tripStructure';

import { isLoadNetworkError } from '@/core/client/loadErrorMessage';
import { recentTrips } from './recentTrips';
import { withDay } from '../facts/withDay';

/** Why a load has failed. */
export type DayProblem =
  { reason: 'notFound' | 'signedOut' | 'notSaved' } | { reason: 'failed'; error: unknown };

export interface DayState {
  day: DayItinerary | null;
  /** Null when a link tells nothing of the trip. */
  trip: Trip | null;
  loading: boolean;
  /** What is shown stays beside it. */
  problem: DayProblem | null;
  /** The day is shown from the saved copy of its trip. */
  offline: boolean;
}

const dayIn = (trip: Trip | null, dayId: number | null): DayItinerary | null =>
  allDaysOf(trip).find(({ id }) => id === dayId) ?? null;

/** What can be shown while the backend is asked. A day without stops may be a mere line of a list. */
function beginning(dayId: number | null, address: TripAddress) {
  const recent = recentTrips.get(address);
  const trip = recent?.trip ?? tripAtHand(address.type, address.id, address.userId);
  const day = recent?.days.get(dayId!) ?? dayIn(trip, dayId);
  return { trip, day: day?.destinations ? day : null, offline: recent?.offline ?? false };
}

const fetchDay = (dayId: number, { type }: TripAddress, trip: Trip | null) =>
  tripApi.getDayItinerary(dayId, { tripType: dayKindOf(type, trip) });

/** The trip around a day, or null when the link names none that can be asked for. */
async function fetchTripOf(address: TripAddress): Promise<Trip | null> {
  const phone = { connected: true, prefersCopy: false, hasCopy: false };
  const source = tripSourceOf(address, phone);
  if (source === 'user') return fetchTrip(address, source);
  // A day of a shared trip can be read without the trip around it.
  if (source === 'public') return fetchTrip(address, source).catch(() => null);
  return source === 'planned' && address.type === 'trip' ? tripApi.getTrip(address.id!) : null;
}

/** Gets the day of one screen, and its trip. A failure takes nothing away that is shown. */
export function dayLoader(dayId: number | null, address: TripAddress) {
  const start = beginning(dayId, address);
  const store = createStateStore<DayState>(
    { ...start, loading: !start.day, problem: null },
    { name: 'day' },
  );
  const loads = latest(() => [session.store.getState().user?.id, getCurrentLocale()]);
  const fail = (problem: DayProblem) => store.setState({ problem, loading: false });

  function show(day: DayItinerary, trip: Trip | null, offline: boolean): void {
    if (trip && (offline || trip !== recentTrips.get(address)?.trip))
      recentTrips.keep(address, trip, offline);
    if (!offline) recentTrips.keepDay(address, day);
    store.setState({ day, trip, offline, loading: false, problem: null });
  }

  /** Answers whether the saved copy has the day. */
  async function showSaved(isCurrent: () => boolean): Promise<boolean> {
    const trip = await savedTrip(address, { pictures: true }).catch((error) => {
      console.warn('[dayLoader] The saved copy could not be read:', error);
      return null;
    });
    const day = dayIn(trip, dayId);
    if (day && isCurrent()) show(day, trip, true);
    return !!day;
  }

  async function load({ again = false } = {}): Promise<void> {
    const isCurrent = loads.begin();
    if (!dayId) return fail({ reason: 'notFound' });
    if (address.type === 'user_trip' && !address.userId) return fail({ reason: 'signedOut' });
    store.setState({ problem: null, loading: !store.state.day });

    const [prefersCopy, { connected }] = await Promise.all([
      address.id === null ? false : isOfflineMode(address.id, address.type),
      network.state(),
    ]);
    if ((prefersCopy || !connected) && (await showSaved(isCurrent))) return;
    if (!isCurrent()) return;
    if (!connected) return fail({ reason: 'notSaved' });

    const recent = again ? null : recentTrips.get(address);
    let answered = false;
    if (!store.state.day)
      void savedTrip(address, { pictures: false })
        .then((trip) => {
          const day = dayIn(trip, dayId);
          if (day && !answered && isCurrent()) store.setState({ day, trip, loading: false });
        })
        .catch(() => undefined);
    try {
      const around = recent && !recent.offline ? recent.trip : fetchTripOf(address);
      // Only the record of a shared trip tells where its days are.
      const shared = address.type === 'public_trip' ? (store.state.trip ?? (await around)) : null;
      const [day, trip] = await Promise.all([fetchDay(dayId, address, shared), around]);
      answered = true;
      if (isCurrent()) show(day, trip, false);
    } catch (error) {
      answered = true;
      if (!isCurrent()) return;
      if (isLoadNetworkError(error) && (await showSaved(isCurrent))) return;
      if (!isCurrent()) return;
      if ((error as { status?: number } | null)?.status !== 404)
        return fail({ reason: 'failed', error });
      recentTrips.forget(address.id ?? 0);
      store.setState({ day: null, problem: { reason: 'notFound' }, loading: false });
    }
  }

  return {
    store,
    load,
    /** Takes over what has changed in the shown day. */
    applyDay(changed: DayItinerary): void {
      const { day, trip } = store.state;
      if (day?.id !== changed.id) return;
      const merged = { ...day, ...changed };
      const next = trip && withDay(trip, merged);
      if (next) recentTrips.keep(address, next, store.state.offline);
      recentTrips.keepDay(address, merged);
      store.setState({ day: merged, trip: next });
    },
    fetchDay: () => fetchDay(dayId!, address, store.state.trip),
    /** Loads another day of the trip, so that it shows at once when it is opened. */
    async loadAhead(next: DayItinerary): Promise<void> {
      if (store.state.offline || recentTrips.get(address)?.days.has(next.id)) return;
      const day = await fetchDay(next.id, address, store.state.trip).catch(() => null);
      if (day) recentTrips.keepDay(address, day);
    },
    /** The screen is gone. */
    stop: loads.cancel,
  };
}

export type DayLoader = ReturnType<typeof dayLoader>;
