import type { AgencyPlan } from '@/records/agency';
import { accountsOf } from '../../accounts/accounts';
import type { Backend } from '../../core/backend';
import { stateOf } from '../../core/stateOf';
import { tripTables } from '../../core/tripTables';
import { addDays } from '../../planner/guide/calendar';
import { cloneTrip } from '../../trips/copyTrip';
import { setPublic } from '../../trips/sharing';
import { deskOf } from '../../trips/tripDesk';
import { tripsOf } from '../../trips/trips';
import { type Agency, coverOf, nextStart, priceOf, type Tour } from './tours';

const dollars = (cents: number) => `US$${(cents / 100).toLocaleString('en-US')}`;

export const plansOf = stateOf(openPlans);

/** Trips that agencies put together for somebody who asked, with what they cost. */
function openPlans(backend: Backend) {
  const { database, now } = backend;
  database.run(`CREATE TABLE IF NOT EXISTS saved_agency_plans (
    plan_id INTEGER PRIMARY KEY, trip_id INTEGER NOT NULL)`);
  tripTables.add('saved_agency_plans');

  const savedAs = (planId: number): number | null =>
    database.get<{ trip_id: number }>(
      'SELECT trip_id FROM saved_agency_plans WHERE plan_id = ?',
      planId,
    )?.trip_id ?? null;

  return {
    savedAs,

    make(agency: Agency, tour: Tour, party: number, locale: string): AgencyPlan {
      const { days, query, title, prices } = tour;
      const start = nextStart(tour, now());
      const end = start && addDays(start, days - 1);
      const asked = start ? `${start} to ${end}: ${query}` : `${days} days in ${query}`;
      const person = { subject: agency.slug, email: null, name: agency.name };
      const owner = accountsOf(backend).signIn('agency', person).id;
      const more = { name: title, no_of_adults: party };
      const copy = deskOf(backend).startEarlier({ query: asked, locale }, owner, { more });
      const trip = setPublic(backend, copy!, true);
      const total = party * priceOf(tour);
      return {
        id: trip.id,
        title,
        cover_url: coverOf(tour),
        start_date: start,
        end_date: end,
        no_of_days: days,
        party_size: party,
        hotels_count: 1,
        international_flights: !!tour.international_flights,
        price_lines: prices.map(({ label, cents }) => ({
          label,
          detail: party > 1 ? `${party} × ${dollars(cents)}` : null,
          amount: dollars(party * cents),
          amount_cents: party * cents,
        })),
        total: dollars(total),
        total_cents: total,
        price_cents: priceOf(tour),
        share_token: trip.shareToken!,
      };
    },

    /** Answers the traveller's copy: the same one each time, until they delete it. */
    save: (planId: number, accountId: number): number =>
      database.together(() => {
        const known = savedAs(planId);
        if (known !== null) return known;
        const trips = tripsOf(backend);
        const plan = trips.get(planId)!;
        const copy = cloneTrip(backend, plan, accountId);
        // It was made for their party.
        const { no_of_adults } = plan.record;
        trips.put({ ...copy, record: { ...copy.record, no_of_adults } });
        database.run('INSERT INTO saved_agency_plans VALUES (?, ?)', planId, copy.id);
        return copy.id;
      }),
  };
}
