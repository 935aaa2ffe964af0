import type { DayItinerary, TripStop } from '../../../src/records/trip';
import { isDietNote } from '../../planner/days/dietNotes';
import { render } from '../../planner/days/render';
import { calledIn } from '../../planner/words/calledIn';
import { tell, tellAny } from '../../planner/words/said';
import { english, type TripWords } from '../../planner/words/tripWords';
import type { StoredDay } from '../trips';
import { type DayEntry, toldOn } from './dayEntries';
import type { Telling } from './dayTitle';
import { flightHours } from './flightHours';
import { frameIn, knownPlace } from './stopEntries';

/** Whether the day leads to something to eat, for which a note on diets is meant. */
const isFed = ({ stop }: DayEntry): boolean => {
  const found = stop && knownPlace(stop);
  return !!found && (found.type === 'restaurant' || 'food' in found.place);
};

/** Without what held for tables that have gone. The first day says it of the whole trip. */
const withoutIdleNotes = (entries: DayEntry[], { day_index }: DayItinerary): DayEntry[] =>
  day_index === 1 || entries.some(isFed) ? entries : entries.filter((entry) => !isDietNote(entry));

/** A day with its texts, as the app gets it. */
export type ToldDay = StoredDay & { record: DayItinerary };

/** When the day begins and the way home does, as far as that is known. */
function endsOf({ record, content: { begins = null, ends } }: StoredDay) {
  const { lands, leaves } = flightHours(record);
  const end = Math.min(ends ?? Infinity, leaves);
  return { begins: begins && Math.max(begins, lands), ends: end < Infinity ? end : null };
}

/** The day with its places as a reader calls them. */
export function namedIn(day: StoredDay, words: TripWords): StoredDay {
  const { record, routePoint, content } = day;
  const titles = new Map(
    content.entries.flatMap((entry) =>
      entry.is === 'stop' && entry.called ? [[entry.stop, tell(entry.called, words)]] : [],
    ),
  );
  const stopIn = (stop: TripStop): TripStop => {
    const name = titles.get(stop.trip_day_destination_id ?? 0);
    return name ? { ...stop, name } : calledIn(stop, words);
  };
  const sleep = calledIn(record.location_for_sleep, words);
  const isInTown = record.stay?.kind === 'area' && typeof sleep === 'object' && sleep;
  return {
    ...day,
    routePoint: calledIn(routePoint, words),
    record: {
      ...record,
      destinations: record.destinations?.map(stopIn),
      location_to_start: calledIn(record.location_to_start, words),
      location_for_sleep: sleep,
      ...(isInTown && { stay: { ...record.stay, name: sleep.name } }),
    },
  };
}

/** The day with its texts, in the words of whoever asks for it. Nothing else writes them. */
export function tellDay(day: StoredDay, telling: Telling): ToldDay {
  const { words, month, gentle, diets, byCar, fliesIn } = telling;
  const { record, ...named } = namedIn(day, words);
  const shown = day.former ? namedIn({ ...day, ...day.former }, words) : { ...day, record };
  const { name, summary, weekday } = day.content;
  const frame = frameIn(record.date, month);
  const facts = {
    ...endsOf(day),
    gentle,
    diets,
    byCar,
    isFlownTo: !!record.arrival_flight_status?.arrival || (fliesIn && record.day_index === 1),
    day: { ...frame, weekday: (!record.date && weekday) || frame.weekday },
  };
  return {
    ...named,
    record: {
      ...record,
      name: tellAny(name, words),
      en_name: tellAny(name, english),
      summary: tellAny(summary, words),
      en_description: tellAny(summary, english),
      details: render(withoutIdleNotes(toldOn(shown), record), facts, words),
    },
  };
}
