/*
 * Turns stored days into the plan that requests are read against, taking stops and meals from the
 * same entries of a day, in their order.
 */
import { entriesOf } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { kindsOf } from './kindsOf';
import type { SeenDay, SeenPlan } from './seenPlan';

/** A trip as the reader of requests sees it. Nothing else here knows how days are stored. */
export const planSeen = (days: StoredDay[], today: string): SeenPlan => ({
  today,
  days: days.map(daySeen),
});

/**
 * A region "Lisbon, Portugal" gives the town "Lisbon"; without a date or region, null stands
 * there.
 */
function daySeen(day: StoredDay): SeenDay {
  const entries = entriesOf(day);
  return {
    date: day.record.date ?? null,
    town: day.record.trip_region?.split(', ')[0] ?? null,
    stops: entries.flatMap(({ stop, from }) => {
      if (!stop) return [];
      const found = knownPlace(stop);
      const name = stop.name ?? '';
      const kind = found && 'kind' in found.place ? found.place.kind : undefined;
      // A restaurant is only ever a "table", whatever its name; other stops get their kinds from
      // the name and, where known, the place's kind.
      const isTable = found?.type === 'restaurant';
      return [
        {
          key: stop.stop_key ?? '',
          name,
          kinds: isTable ? ['table'] : kindsOf(name, kind),
          at: from,
        },
      ];
    }),
    meals: entries.flatMap(({ meal, from }) => (meal ? [{ meal, at: from }] : [])),
  };
}
