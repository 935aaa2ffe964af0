import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import type { DayItinerary, Trip, TripKind } from '@/records/trip';
import type { TripAddress, TripRef } from '@/records/tripAddress';

import { settledDays } from '../edits/editNews';
import { withEditedDays } from '../edits/withEditedDays';
import { withDay } from '../facts/withDay';
import { onTripChanged } from './changedTrips';

interface RecentTrip {
  trip: Trip;
  /** Days that were read one by one. */
  days: Map<number, DayItinerary>;
  /** It comes from the saved copy, and is no answer of the backend. */
  isCopy: boolean;
  /** For want of a network. */
  offline: boolean;
  at: number;
  userId: number | undefined;
  locale: string;
}

/** What was changed on the phone. */
export interface TripChange {
  fields?: Partial<Trip>;
  /** The changed fields of one of its days. */
  day?: DayItinerary;
  /** Answers those of its days that are others now. */
  settle?: (days: DayItinerary[]) => DayItinerary[];
}

/** What a page shows of a trip. */
export interface Shown {
  trip: Trip | null;
  /** On the page of a day. */
  day: DayItinerary | null;
}

type Listener = (key: string, change: TripChange) => void;

export const TRIP_MEMORY_MS = 300_000;
const KEPT = 5;
const kept = new Map<string, RecentTrip>();
const listeners = new Set<Listener>();

const viewer = () => ({ userId: session.store.getState().user?.id, locale: getCurrentLocale() });

/** A link names a shared trip by its token, and its id may mean another one among the planned. */
const keyOf = ({ id, type, shareToken }: TripAddress): string =>
  [type, type === 'public_trip' || id === null ? (shareToken ?? id) : id].join('\0');

const addressOf = ({ id, type, user_id, share_token }: Trip): TripAddress => ({
  id,
  type: (type || 'trip') as TripKind,
  userId: user_id,
  shareToken: share_token,
});

/** Lays a change over what is shown of a trip. */
export const withChange = (shown: Shown, { fields, day: changed, settle }: TripChange): Shown => {
  const { trip, day } = settle ? withEditedDays(shown, settle) : shown;
  const next = trip && { ...trip, ...fields };
  return {
    trip: next && changed ? withDay(next, changed) : next,
    day: day && changed?.id === day.id ? { ...day, ...changed } : day,
  };
};

const isFresh = ({ at, ...seen }: RecentTrip): boolean => {
  const { userId, locale } = viewer();
  return clock.isWithin(TRIP_MEMORY_MS, at) && seen.userId === userId && seen.locale === locale;
};

/**
 * The trips that were planned or opened a moment ago, and their days. Their pages show them at once
 * and then look for news.
 */
export const recentTrips = {
  /** What one traveller saw is for nobody else, but who signs in goes on with what a guest saw. */
  get(address: TripAddress): RecentTrip | null {
    const found = kept.get(keyOf(address));
    if (!found || (found.userId && found.userId !== viewer().userId)) return null;
    return address.type === 'user_trip' && found.trip.user_id !== address.userId ? null : found;
  },

  /** The trip, as long as it need not be asked for again. */
  fresh(address: TripAddress): Trip | null {
    const found = recentTrips.get(address);
    return found && !found.isCopy && isFresh(found) ? found.trip : null;
  },

  /** Takes a whole record. */
  keep(trip: Trip, { address = addressOf(trip), isCopy = false, offline = false } = {}): void {
    const key = keyOf(address);
    const before = recentTrips.get(address);
    const isSame =
      !!before &&
      !isCopy &&
      !before.isCopy &&
      isFresh(before) &&
      before.trip.updated_at === trip.updated_at;
    const days = isSame ? before.days : new Map<number, DayItinerary>();
    kept.delete(key);
    kept.set(key, { trip, days, isCopy, offline, at: clock.now(), ...viewer() });
    if (kept.size > KEPT) kept.delete(kept.keys().next().value!);
  },

  keepDay(address: TripAddress, day: DayItinerary): void {
    recentTrips.get(address)?.days.set(day.id, day);
  },

  /** The trip was changed elsewhere, and some of its days may be gone. */
  outdate(address: TripAddress): void {
    const found = kept.get(keyOf(address));
    if (found) Object.assign(found, { at: -Infinity, days: new Map() });
  },

  /** The trip was deleted. */
  forget: (ref: TripRef): void => void kept.delete(keyOf(ref)),

  /** Every page that shows the trip, or a day of it, takes the change over at once. */
  change(address: TripAddress, change: TripChange): void {
    const found = recentTrips.get(address);
    if (found) {
      const { trip, days } = found;
      for (const [id, day] of days) days.set(id, withChange({ trip, day }, change).day!);
      found.trip = withChange({ trip, day: null }, change).trip!;
    }
    [...listeners].forEach((listener) => listener(keyOf(address), change));
  },

  /** The address may learn more meanwhile, so it is asked for with each change. */
  onChange(address: () => TripAddress, take: (change: TripChange) => void): () => void {
    const listener: Listener = (key, change) => key === keyOf(address()) && take(change);
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};
session.onLeaving('account', { forget: () => kept.clear() });
onTripChanged((id) => recentTrips.outdate({ id, type: 'user_trip' }));
settledDays.listen(({ trip, settle }) => recentTrips.change(trip, { settle }));
