/*
 * Suggests up to four creators' trips that resemble a given one. The table creator_trips remembers
 * which stored trip belongs to which featured plan, with the plan's query as its key. A call to
 * like first gets a trip for every featured plan, planning those that have none, then picks the
 * similar ones and words them for the locale.
 */
import type { RelatedTrip } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { featuredPlans, type FeaturedPlan } from '../featured/featuredPlans';
import { tripWords } from '../planner/words/tripWords';
import { nameFor } from '../trips/nameFor';
import { regionFor } from '../trips/regionFor';
import { deskOf } from '../trips/tripDesk';
import { tripsOf, type StoredTrip } from '../trips/trips';

const MOST = 4;

/** Trips by creators that everyone can open. Each is planned when it is first asked for. */
export const creatorTripsOf = stateOf((backend: Backend) => {
  const { database } = backend;
  database.run('CREATE TABLE IF NOT EXISTS creator_trips (plan TEXT PRIMARY KEY, trip INTEGER)');

  function tripOf({ query, creator }: FeaturedPlan): StoredTrip {
    const trips = tripsOf(backend);
    const row = database.get<{ trip: number }>(
      'SELECT trip FROM creator_trips WHERE plan = ?',
      query,
    );
    // A missing row, a trip that is gone and a trip with an owner all fail the check below, and a
    // new trip is planned.
    const known = row && trips.get(row.trip);
    // Whoever adopts a trip has it alone from then on.
    if (known?.owner === null) return known;
    const more = { created_by: creator };
    const trip = deskOf(backend).startEarlier({ query }, null, { more })!;
    // The query is the primary key, so REPLACE points the plan to its new trip where a row for an
    // adopted one is left.
    database.run('INSERT OR REPLACE INTO creator_trips VALUES (?, ?)', query, trip.id);
    return trip;
  }

  /** Trips to the same country; where there are none, those about the same things. */
  function mostLike({ id, record }: StoredTrip, others: StoredTrip[]): StoredTrip[] {
    // One shared value is enough. The trip itself is left out, as it may be a creator's trip too;
    // a trip without the field matches nothing.
    const sharing = (field: 'country_codes' | 'focus_tags') =>
      others.filter(
        (other) =>
          other.id !== id && other.record[field]?.some((value) => record[field]?.includes(value)),
      );
    const near = sharing('country_codes');
    return (near.length ? near : sharing('focus_tags')).slice(0, MOST);
  }

  return {
    like(trip: StoredTrip, locale: string): RelatedTrip[] {
      const words = tripWords(locale);
      // All plans need their trips before the choice, because likeness is read from the stored
      // records.
      const all = featuredPlans().map(tripOf);
      return mostLike(trip, all).map(({ id, record, content }) => ({
        id,
        name: nameFor({ content }, words),
        no_of_days: record.no_of_days ?? 0,
        region: regionFor(record, words) ?? '',
        created_by: record.created_by,
        total_destinations: tripsOf(backend)
          .days(id)
          .reduce((sum, day) => sum + (day.record.destinations?.length ?? 0), 0),
      }));
    },
  };
});
