import { apiFetch } from '@/core/client/apiFetch';
import {
  isNetworkError,
  isTimeoutError,
  NetworkError,
  withTimeout,
} from '@/core/client/networkErrors';
import { apiPath } from '@/core/client/path';
import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { network } from '@/platform/network';
import type { TripListItem } from '@/records/trip';

import { lookUpOfflineStatus, readSavedTrips, withOfflineStatus } from './savedTrips';

/** After this the saved trips are shown while the backend still thinks. */
const FALLBACK_MS = 8000;
const STATUS_MS = 2000;

export interface TripListState {
  trips: TripListItem[];
  /** Until there is something to show, or a reason why not. */
  loading: boolean;
  loadingMore: boolean;
  more: boolean;
  /** Why the list may be older or shorter than the backend's. */
  offline: 'offline' | 'timeout' | null;
  failure: 'offline' | 'timeout' | { message: string } | null;
}

async function fetchPage(userId: number, page: number): Promise<TripListItem[]> {
  const answer = await apiFetch(apiPath`/users/${userId}/user_trip_preferences?page=${page}`);
  if (!answer.ok) throw new Error(`Failed to fetch trips: ${answer.status} ${answer.statusText}`);
  const body = (await answer.json()) as { trips?: unknown } | null;
  const trips = body?.trips ?? body;
  if (!Array.isArray(trips)) throw new Error('Failed to fetch trips: unexpected answer');
  return trips as TripListItem[];
}

/** Trips move between pages while they are read, so one can come twice. */
function unique(trips: readonly TripListItem[]): TripListItem[] {
  const seen = new Set<number>();
  return trips.filter(({ id }) => !seen.has(id) && seen.add(id));
}

/** The list of one traveller's trips: the backend's, or without a network those on the phone. */
export function createTripList(userId: number) {
  const store = createStateStore<TripListState>({
    trips: [],
    loading: true,
    loadingMore: false,
    more: false,
    offline: null,
    failure: null,
  });
  const askedFor = () => {
    const { user } = session.store.getState();
    return [user?.id, user?.preferred_currency, getCurrentLocale()];
  };
  const loads = latest(askedFor);
  const further = latest(askedFor);
  let pages = 1;
  let running: Promise<void> | null = null;
  let stopFallback = () => {};

  const put = (change: Partial<TripListState>) => store.setState(change);

  /** `before` is asked at the end: the trips shown so far may change meanwhile. */
  async function show(
    trips: TripListItem[],
    more: boolean,
    isCurrent: () => boolean,
    before = (): TripListItem[] => [],
  ) {
    const lookup = lookUpOfflineStatus(trips);
    const found = await withTimeout(lookup, STATUS_MS).catch(() => null);
    if (!isCurrent()) return;
    const shown = found ? withOfflineStatus(trips, found) : trips;
    put({ trips: unique([...before(), ...shown]), more, offline: null, failure: null });
    if (!found)
      void lookup.then((late) => put({ trips: withOfflineStatus(store.getState().trips, late) }));
  }

  /** What is shown stays, whatever the network does. */
  async function showWithout(error: unknown, isCurrent: () => boolean) {
    if (!isCurrent()) return;
    console.warn('[MyTrips] Could not load the trips:', error);
    if (!isNetworkError(error)) {
      if (store.getState().offline !== 'timeout')
        put({ failure: { message: (error as Error).message } });
      return;
    }
    const offline = isTimeoutError(error) ? 'timeout' : 'offline';
    if (store.getState().trips.length) return put({ offline, failure: null });
    const saved = await readSavedTrips(userId);
    if (!isCurrent()) return;
    put(saved?.length ? { trips: saved, offline, failure: null } : { offline, failure: offline });
  }

  function armFallback(isCurrent: () => boolean): void {
    let answered = false;
    const cancel = clock.after(FALLBACK_MS, async () => {
      const saved = await readSavedTrips(userId);
      if (saved?.length && !answered && isCurrent())
        put({ trips: saved, offline: 'timeout', loading: false });
    });
    stopFallback = () => {
      answered = true;
      cancel();
    };
  }

  async function run(isCurrent: () => boolean): Promise<void> {
    stopFallback();
    if (!store.getState().trips.length) armFallback(isCurrent);
    try {
      if (!(await network.state()).connected) throw new NetworkError('No connection');
      const numbers = Array.from({ length: pages }, (_, i) => i + 1);
      const answers = await Promise.all(numbers.map((page) => fetchPage(userId, page)));
      if (!isCurrent()) return;
      stopFallback();
      await show(answers.flat(), answers.at(-1)!.length > 0, isCurrent);
    } catch (error) {
      if (isCurrent()) stopFallback();
      await showWithout(error, isCurrent);
    } finally {
      if (isCurrent()) put({ loading: false });
    }
  }

  /** Reads every page that is shown anew, so that nobody loses their place in a long list. */
  function load(): Promise<void> {
    further.cancel();
    put({ loadingMore: false });
    const mine = run(loads.begin()).finally(() => {
      if (running === mine) running = null;
    });
    return (running = mine);
  }

  return {
    store,
    load,

    retry(): Promise<void> {
      put({ loading: true, failure: null });
      return load();
    },

    async loadMore(): Promise<void> {
      const { more, loadingMore, offline } = store.getState();
      if (!more || loadingMore || offline) return;
      const isCurrent = further.begin();
      put({ loadingMore: true });
      try {
        await running;
        if (!isCurrent()) return;
        const page = await fetchPage(userId, pages + 1);
        if (!isCurrent()) return;
        await show(page, page.length > 0, isCurrent, () => store.getState().trips);
        if (isCurrent() && page.length) pages++;
      } catch (error) {
        await showWithout(error, isCurrent);
      } finally {
        if (isCurrent()) put({ loadingMore: false });
      }
    },

    /** After trips were saved on the phone or removed from it. */
    async lookAtCopies(): Promise<void> {
      const found = await lookUpOfflineStatus(store.getState().trips);
      put({ trips: withOfflineStatus(store.getState().trips, found) });
    },

    /** After a change that the backend has taken. */
    change(edit: (trips: TripListItem[]) => TripListItem[]): void {
      put({ trips: edit(store.getState().trips) });
      // An answer that is on its way may be older than the change.
      if (running) void load();
    },

    /** When its screen is gone. */
    stop(): void {
      stopFallback();
      loads.cancel();
      further.cancel();
    },
  };
}

export type TripList = ReturnType<typeof createTripList>;
