/*
 * Turns stored days into the plain plan that messages are read against. The entries of a day
 * become its stops and meals, and stops that stood only in earlier versions are gathered in
 * `gone`, where heardAs counts a kind that the present plan lacks.
 */
import { entriesOf } from '../../trips/day/dayEntries';
import { knownPlace } from '../../trips/day/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { kindsOf } from './words/kindsOf';
import { stopsOn, type SeenDay, type SeenPlan } from './seenPlan';

/**
 * A trip as the reader of requests sees it, and as it was `earlier`, the last first. Nothing else here knows how days are
 * stored.
 */
export function planSeen(days: StoredDay[], today: string, earlier: StoredDay[][] = []): SeenPlan {
  const seen = { today, days: days.map(daySeen) };
  const left = stopsOn(seen, null).map(({ stop }) => stop.key);
  const old = earlier.flatMap((one) => stopsOn({ today, days: one.map(daySeen) }, null));
  // A stop without a key can't be matched, so it never counts as gone. Where a key stands in
  // several versions, the reversed Map lets the newest one win.
  const gone = old.filter(({ stop }) => stop.key && !left.includes(stop.key));
  return gone.length
    ? {
        ...seen,
        gone: [...new Map(gone.reverse().map((one) => [one.stop.key, one])).values()].reverse(),
      }
    : seen;
}

function daySeen(day: StoredDay): SeenDay {
  const entries = entriesOf(day);
  return {
    date: day.record.date ?? null,
    town: day.record.trip_region?.split(', ')[0] ?? null,
    stops: entries.flatMap(({ stop, from }) => {
      // An entry without a stop can still count among the meals below.
      if (!stop) return [];
      const found = knownPlace(stop);
      const name = stop.name ?? '';
      const kind = found && 'kind' in found.place ? found.place.kind : undefined;
      // A restaurant is a table and nothing else, whatever its name would suggest.
      const isTable = found?.type === 'restaurant';
      return [
        {
          key: stop.stop_key ?? '',
          name,
          kinds: isTable
            ? ['table']
            : [...kindsOf(name, kind), ...(found?.type === 'day_trip' ? ['outing'] : [])],
          at: from,
        },
      ];
    }),
    meals: entries.flatMap(({ meal, from }) => (meal ? [{ meal, at: from }] : [])),
  };
}
