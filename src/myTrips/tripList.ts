import {
  getNetworkErrorMessage,
  isNetworkError,
  isTimeoutError,
  NetworkError,
  withTimeout,
} from '@/core/client/networkErrors';
import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { network } from '@/platform/network/network';
import type { TripListItem } from '@/records/trip';
import { isSameTrip, type TripRef } from '@/records/tripAddress';

import { type ListedTrip, listedTrips } from '@/trips/copies/listedTrips';
import { fetchTripPage } from '@/trips/open/fetchTripPage';
import { tripNews } from '@/trips/open/tripNews';

import { listTexts } from './listTexts';
import {
  areOthersSaved,
  lookUpOfflineStatus,
  readSavedTrips,
  withOfflineStatus,
} from './savedTrips';
import { tripPages } from './tripPages';

/** After this the saved trips are shown while the backend still thinks; it is mostly quicker. */
const FALLBACK_MS = 1000;
const STATUS_MS = 2000;
/** A slow network seems dead until its first answer, which may be the one that is on its way. */
const PATIENCE_MS = 5000;

export interface TripListState {
  trips: TripListItem[];
  /** Until there is something to show, or a reason why not. */
  loading: boolean;
  loadingMore: boolean;
  more: boolean;
  /** Why the list may be older or shorter than the backend's. */
  offline: 'offline' | 'timeout' | null;
  /** Why there is nothing to show, or nothing newer: in words. */
  failure: string | null;
  /** Seen before, but not saved on the phone: without a network they are only known by name. */
  away: ListedTrip[];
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
    away: [],
  });
  const askedFor = () => {
    const { user } = session.store.getState();
    return [user?.id, user?.preferred_currency, getCurrentLocale()];
  };
  const loads = latest(askedFor);
  const further = latest(askedFor);
  const again = latest(askedFor);
  const pages = tripPages();
  let seen: readonly number[] = [];
  let running: Promise<void> | null = null;
  /** The backend's answer is on its way. */
  let isAsking = false;
  let isReadingSeen = () => false;
  let stopFallback = () => {};
  /** Only the saved trips are shown, and the others are on their way. */
  let isPartial = false;

  const put = (change: Partial<TripListState>) => store.setState(change);

  /** Reads one page, and puts it in its place among the others. */
  async function read(page: number, isCurrent: () => boolean): Promise<void> {
    const trips = await fetchTripPage(userId, page);
    if (!isCurrent()) return;
    stopFallback();
    trips.forEach((trip) => tripNews.hear({ id: trip.id, type: 'user_trip' }, trip));
    const lookup = lookUpOfflineStatus(trips);
    const found = await withTimeout(lookup, STATUS_MS).catch(() => null);
    if (!isCurrent()) return;
    const shown = found ? withOfflineStatus(trips, found) : trips;
    const { trips: before, more } = store.getState();
    const isFurther = page > pages.count();
    put({
      trips: pages.put(before, shown, page),
      more: page < pages.count() ? more : trips.length > 0,
      offline: null,
      failure: null,
      away: [],
      // Not later than the trips: where they don't fill the screen, the list asks for more at once.
      ...((isPartial || isFurther) && { loadingMore: false }),
    });
    isPartial = false;
    void listedTrips.keep(userId, store.getState().trips);
    if (!found)
      void lookup.then((late) => put({ trips: withOfflineStatus(store.getState().trips, late) }));
  }

  async function readKnown() {
    const [read, listed] = await Promise.all([readSavedTrips(userId), listedTrips.of(userId)]);
    // Those that are shown stay when the phone is too busy to read them again.
    const saved = read ?? store.getState().trips;
    const onPhone = new Set(saved.map(({ id }) => id));
    return { saved, away: listed.filter(({ id }) => !onPhone.has(id)) };
  }

  /** What is shown stays, whatever the network does. */
  async function showWithout(error: unknown, isCurrent: () => boolean) {
    if (!isCurrent()) return;
    console.warn('[MyTrips] Could not load the trips:', error);
    put({ loadingMore: false });
    const reason = getNetworkErrorMessage(error);
    if (!isNetworkError(error)) return put({ offline: null, failure: reason });
    const offline = isTimeoutError(error) ? 'timeout' : 'offline';
    if (store.getState().trips.length && !isPartial) return put({ offline, failure: null });
    const [{ saved, away }, othersSaved] = await Promise.all([readKnown(), areOthersSaved()]);
    if (!isCurrent()) return;
    const failure = othersSaved ? reason : listTexts.t(`my_trips.${offline}_no_cached_trips`);
    put({ trips: saved, away, offline, failure: saved.length ? null : failure });
  }

  function armFallback(isCurrent: () => boolean): void {
    let answered = false;
    const cancel = clock.after(FALLBACK_MS, async () => {
      const saved = await readSavedTrips(userId);
      if (!saved?.length || answered || !isCurrent()) return;
      isPartial = true;
      put({ trips: saved, loading: false, loadingMore: true });
    });
    stopFallback = () => {
      answered = true;
      cancel();
    };
  }

  async function run(isCurrent: () => boolean): Promise<void> {
    stopFallback();
    isAsking = false;
    if (!store.getState().trips.length) armFallback(isCurrent);
    try {
      if (!network.state().online) throw new NetworkError('No connection');
      pages.outdate();
      isAsking = true;
      await read(1, isCurrent).finally(() => isCurrent() && (isAsking = false));
      void readSeen();
    } catch (error) {
      if (isCurrent()) stopFallback();
      await showWithout(error, isCurrent);
    } finally {
      if (isCurrent()) put({ loading: false });
    }
  }

  /** Reads those pages anew that the traveller looks at, one after another. */
  async function readSeen(): Promise<void> {
    if (isReadingSeen()) return;
    const isCurrent = again.begin();
    let ended = false;
    isReadingSeen = () => !ended && isCurrent();
    try {
      await running;
      for (let page; isCurrent() && (page = pages.outdated(seen));) await read(page, isCurrent);
    } catch (error) {
      await showWithout(error, isCurrent);
    }
    ended = true;
  }

  /** What is further down stays as it is until it is seen, so that nobody loses their place. */
  function load(): Promise<void> {
    further.cancel();
    again.cancel();
    put({ loadingMore: isPartial });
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
      const { more, loadingMore, offline, failure } = store.getState();
      // What was refused is asked for again when the list is next loaded: a short one is always at its end.
      if (!more || loadingMore || offline || failure) return;
      const isCurrent = further.begin();
      put({ loadingMore: true });
      try {
        await running;
        if (!isCurrent()) return;
        await read(pages.count() + 1, isCurrent);
      } catch (error) {
        await showWithout(error, isCurrent);
      } finally {
        if (isCurrent()) put({ loadingMore: false });
      }
    },

    /** Call with the trips on the screen whenever they are others. */
    see(tripIds: readonly number[]): void {
      seen = tripIds;
      if (pages.outdated(seen)) void readSeen();
    },

    /** After a trip was saved on the phone or removed from it; null stands for all of them. */
    async lookAtCopies(changed: TripRef | null): Promise<void> {
      const { trips } = store.getState();
      const found = await lookUpOfflineStatus(
        changed
          ? trips.filter((trip) => isSameTrip({ ...trip, type: 'user_trip' }, changed))
          : trips,
      );
      put({ trips: withOfflineStatus(store.getState().trips, found) });
    },

    /** After a change that the backend has taken. */
    change(edit: (trips: TripListItem[]) => TripListItem[]): void {
      put({ trips: edit(store.getState().trips) });
      // An answer that is on its way may be older than the change.
      if (running || isReadingSeen()) void load();
    },

    /** For as long as its screen lives. Answers what ends it. */
    followNetwork(): () => void {
      let stop = () => {};
      const end = network.onChange(({ hasNetwork, online }, before) => {
        if (online === before.online) return;
        stop();
        if (!isAsking || !hasNetwork) void load();
        else if (!online) stop = clock.after(PATIENCE_MS, () => void load());
      });
      return () => {
        stop();
        end();
      };
    },

    /** When its screen is gone. */
    stop(): void {
      stopFallback();
      loads.cancel();
      further.cancel();
      again.cancel();
    },
  };
}
