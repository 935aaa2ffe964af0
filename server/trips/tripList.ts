/*
 * Turns stored trips into list items and puts them in order. tripListItem builds an item without
 * the children's ages, and tripList adds them for the traveller's own list. Nothing is written
 * here.
 */
import type { TripListItem } from '../../src/records/trip';
import type { TripWords } from '../planner/words/tripWords';
import { nameFor } from './nameFor';
import { sharingOf } from './sharing';
import type { StoredTrip } from './trips';

/** Pinned trips first, then those not yet over by their start, then the rest, newest change first. */
export function tripList(trips: StoredTrip[], today: string, words: TripWords): TripListItem[] {
  // Dates are compared as text, which works because the year comes first. A trip ending today
  // still has rank 1; one without an end date counts as '' and falls to rank 2.
  const rank = (item: TripListItem) => (item.pinned ? 0 : (item.to_date ?? '') >= today ? 1 : 2);
  return (
    trips
      // Who only watches a trip isn't told how old its children are.
      .map((trip) => ({ ...tripListItem(trip, words), children_ages: trip.record.children_ages }))
      .sort((a, b) => {
        if (rank(a) !== rank(b)) return rank(a) - rank(b);
        // Trips without a start date come before the dated ones.
        if (rank(a) === 1) return (a.from_date ?? '').localeCompare(b.from_date ?? '');
        // Reached by the pinned trips as well as by those of rank 2.
        return (b.updated_at ?? '').localeCompare(a.updated_at ?? '');
      })
  );
}

/**
 * Fills what a record lacks with null or an empty list. The timezone is the one of the whole trip;
 * the list route replaces it while a trip is under way.
 */
export function tripListItem(trip: StoredTrip, words: TripWords): TripListItem {
  const { id, record } = trip;
  return {
    id,
    client_key: record.client_key,
    name: nameFor(trip, words),
    region: record.region,
    from_date: record.from_date ?? null,
    to_date: record.to_date ?? null,
    planned_month: record.planned_month ? Number(record.planned_month) : null,
    no_of_days: record.no_of_days,
    no_of_adults: record.no_of_adults,
    no_of_kids: record.no_of_kids,
    focus_tags: record.focus_tags ?? [],
    created_at: record.created_at,
    updated_at: record.updated_at,
    pinned: trip.pinned ?? false,
    ...sharingOf(trip),
    is_watched: false,
    watch_over_me_share_token: record.watch_over_me_share_token ?? null,
    price_trackings: record.price_trackings ?? [],
    country_codes: record.country_codes ?? [],
    timezone: record.timezone ?? null,
  };
}
