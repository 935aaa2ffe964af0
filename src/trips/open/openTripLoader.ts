import { failureOf, isGone } from '@/core/client/failure';
import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { network } from '@/platform/network/network';
import type { DayItinerary, Trip } from '@/records/trip';
import type { TripAddress, TripRef } from '@/records/tripAddress';

import { isBundleBehind } from '../copies/isBundleBehind';
import { isOfflineMode } from '../copies/offlineMode';
import { replaceImageUrls } from '../copies/replaceImageUrls';
import { allDaysOf } from '../facts/tripDays';
import { pageLoads } from './pageLoads';
import { recentTrips, type Shown, type TripChange, withChange } from './recentTrips';
import { savedTrip } from './savedTrip';
import { shownPlans } from './shownPlans';
import { tripNews } from './tripNews';
import { addressWith, type TripSource, tripSourceOf } from './tripSource';

interface OpenTrip<Problem> extends Shown {
  loading: boolean;
  /** What is shown stays beside it. */
  problem: Problem | { reason: 'notSaved' } | null;
  /** Shown from the saved copy for want of a network. */
  offline: boolean;
}

export interface Question {
  address: TripAddress;
  source: TripSource;
  shown: Shown;
  /** The trip has to be asked for even if it was a moment ago. */
  again: boolean;
  isCurrent: () => boolean;
  /** Given while a copy is shown by wish: it stays unless the backend's trip is newer. */
  isNews?: (trip: Trip) => boolean;
}

/** What a page wants of a trip. */
interface TripPart<Problem> {
  /** The page is that of a day. Null when its link names none. */
  dayId?: number | null;
  /** Why there is no use in asking. */
  obstacle: (source: TripSource) => Problem | null;
  fetch: (question: Question) => Promise<Shown>;
  problemOf: (error: unknown) => Problem;
}

export type OpenTripLoader<Problem> = ReturnType<typeof openTripLoader<Problem>>;

/** These change beside a trip, and its copy is none the older for it. */
const BESIDE = [
  'price_trackings',
  'price_trackings_stale',
  'price_trackings_missing',
  'tracking_setup',
  'tracking_limit_reached',
  'views_count',
  'likes_count',
  // Another phone of the traveller may have called for help, or told that all is well.
  'calls_for_help',
  'watch_over_me_share_token',
  'watch_over_me_url',
  // Its reader may have chosen another currency since the copy was saved.
  'cost_estimate',
] as const;
/** What the trip tells no more is gone: once it has begun, there are no prices to track. */
const besideOf = (trip: Trip): Partial<Trip> =>
  Object.fromEntries(BESIDE.map((name) => [name, trip[name]]));

/** A link may name a shared trip by its token alone. */
const knownOf = ({ id, type }: TripAddress, trip: Trip): TripRef => ({ id: id ?? trip.id, type });

/**
 * Gets what one page shows of a trip, and keeps it current. What is shown stays until something
 * newer comes; a failure takes nothing away.
 */
export function openTripLoader<Problem>(asked: TripAddress, part: TripPart<Problem>) {
  const { dayId } = part;
  const wanted = dayId === undefined ? 'trip' : 'day';
  const dayIn = (trip: Trip): DayItinerary | null =>
    (dayId && allDaysOf(trip).find(({ id }) => id === dayId)) || null;

  function recall(): Shown & { offline: boolean } {
    const recent = recentTrips.get(asked);
    if (!recent) return { trip: null, day: null, offline: false };
    const { trip, days, offline } = recent;
    const day = days.get(dayId ?? 0) ?? dayIn(trip);
    // A day without stops may be a mere line of a list.
    return { trip, day: day?.destinations ? day : null, offline };
  }

  let address = asked;
  const start = recall();
  const store = createStateStore<OpenTrip<Problem>>(
    { ...start, loading: !start[wanted], problem: null },
    { name: 'openTrip' },
  );
  const loads = latest(() => [session.store.getState().user?.id, getCurrentLocale()]);

  /** Since the newest load began: its answer may not know of them yet. */
  let changes: TripChange[] = [];
  let stopListening: (() => void) | null = null;
  const listen = () =>
    recentTrips.onChange(
      () => address,
      (change) => {
        changes.push(change);
        store.setState(withChange(store.state, change));
      },
    );

  function show(found: Shown, { offline, isCopy }: { offline: boolean; isCopy: boolean }): void {
    const { trip, day } = changes.reduce(withChange, found);
    // A trip that is still written is remembered for the sake of its days only.
    if (trip && trip !== recentTrips.get(address)?.trip && (day || trip.state === 'planned'))
      recentTrips.keep(trip, { address, isCopy, offline });
    if (day && !isCopy) recentTrips.keepDay(address, day);
    if (!isCopy) shownPlans.tell({ address, trip, day });
    store.setState({ trip, day, offline, loading: false, problem: null });
  }

  async function readCopy(): Promise<Trip | null> {
    if (address.type === 'user_trip' && !address.userId) return null;
    const trip = await savedTrip(address, { pictures: false }).catch((error) => {
      console.warn('[openTrip] The saved copy could not be read:', error);
      return null;
    });
    return trip && (wanted === 'trip' || dayIn(trip)) ? trip : null;
  }

  async function load({ again = false } = {}): Promise<void> {
    const isCurrent = loads.begin();
    changes = [];
    stopListening ??= listen();
    const fail = (problem: OpenTrip<Problem>['problem']) =>
      store.setState({ problem, loading: false });
    store.setState({ problem: null, loading: !store.state[wanted] });
    pageLoads.tell();

    // Something to look at comes first, also while the phone's settings are read. A copy that is
    // known to be wanted comes with its pictures, and is drawn only once.
    let wantsCopy = false;
    let saved: Promise<Trip | null> | undefined;
    const copyOf = () => (saved ??= readCopy());
    const lookAt = (trip: Trip | null) => {
      if (trip && store.state.loading && isCurrent())
        store.setState({ trip, day: dayIn(trip), loading: false });
    };
    if (store.state.loading) void copyOf().then((trip) => wantsCopy || lookAt(trip));
    const isWished = await isOfflineMode(address);
    const { online } = network.state();
    wantsCopy = isWished || !online;
    const copy = wantsCopy ? await copyOf() : null;
    if (!isCurrent()) return;
    // The wish holds for a copy that is as new as the trip.
    const prefersCopy = isWished && !!copy && !tripNews.outdates(knownOf(address, copy), copy);
    if (online && !prefersCopy) lookAt(copy);

    const source = tripSourceOf(address, { online, prefersCopy, hasCopy: !!copy });
    const obstacle = part.obstacle(source);
    if (obstacle) return fail(obstacle);
    const showCopy = async (trip: Trip, offline = true) => {
      const whole = await replaceImageUrls(trip).catch(() => trip);
      if (isCurrent()) show({ trip: whole, day: dayIn(whole) }, { offline, isCopy: true });
    };
    if (source === 'copy') {
      await showCopy(copy!, !online);
      if (!online || !isCurrent()) return;
      // What is shown needs no copy, and is looked at anew with the network.
    } else if (!online) return fail(store.state[wanted] ? null : { reason: 'notSaved' });

    const isNewer = (trip: Trip) => {
      const known = knownOf(address, trip);
      tripNews.hear(known, trip);
      return !copy || tripNews.outdates(known, copy);
    };
    const isNews = source === 'copy' ? isNewer : undefined;
    try {
      const origin = tripSourceOf(address, { online, prefersCopy: false, hasCopy: false });
      const { state: shown } = store;
      const found = await part.fetch({ address, source: origin, shown, again, isCurrent, isNews });
      if (!isCurrent() || (isNews && !found.trip)) return;
      if (found.trip) {
        address = addressWith(address, found.trip);
        if (!isNewer(found.trip) && isNews)
          return recentTrips.change(address, { fields: besideOf(found.trip) });
      }
      show(found, { offline: false, isCopy: false });
    } catch (error) {
      const failure = failureOf(error);
      const closes = isGone(failure);
      const isOwn = address.type === 'user_trip' && !address.isWatchOverMe;
      // What others share no more can still be read.
      if (source === 'copy' && !(isOwn && closes)) return;
      const isLost = ['network', 'timeout'].includes(failure.kind);
      const fallback = isLost ? await copyOf() : null;
      if (!isCurrent()) return;
      const shownAt = store.state[wanted] && store.state.trip?.updated_at;
      if (fallback && !isBundleBehind({ trip: fallback }, shownAt)) return showCopy(fallback);
      fail(part.problemOf(error));
      if (!closes) return;
      recentTrips.outdate(address);
      store.setState({ [wanted]: null });
    }
  }

  return {
    store,
    load,
    /** Changes fields of the trip, here and on every other page that shows it. */
    patch: (fields: Partial<Trip>): void => recentTrips.change(address, { fields }),
    /** Changes fields of one of its days, likewise. */
    patchDay(day: DayItinerary): void {
      recentTrips.change(address, { day });
      shownPlans.tell({ address, trip: null, day });
    },
    /** The screen is gone. */
    stop(): void {
      loads.cancel();
      stopListening?.();
      stopListening = null;
    },
  };
}
