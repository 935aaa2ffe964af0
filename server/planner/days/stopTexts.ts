import { suitsDiets } from '../guide/diets';
import { minutesBetween, type Position } from '../guide/distance';
import { closedWeekdays, otherWeekdays, weekdays, windowsOn } from '../guide/openHours';
import { cityOf, placeById } from '../guide/places';
import type { AnyPlace, DayTrip, Sight, Weekday } from '../guide/places.types';
import { say, type Said, type Value } from '../words/said';
import { drivenTo } from './drives';
import type { DayFacts, Entry, MealEntry, StopEntry, ToldStop } from './entry.types';
import { fittingTips } from './fittingTips';

/** The place of the guide behind a stop, as one gets there on this trip. */
function guidePlace({ stop }: StopEntry, { byCar }: Pick<DayFacts, 'byCar'> = {}): AnyPlace | null {
  const found = stop.stop_kind === 'custom' ? null : placeById(Number(stop.id));
  const city = found?.type === 'day_trip' && byCar ? cityOf(found.place.id) : null;
  return city ? { type: 'day_trip', place: drivenTo(found!.place as DayTrip, city) } : found;
}

/** How long the way out of town to it takes, and back. */
function wayOutTo(entry: StopEntry, facts: DayFacts): number | null {
  const found = entry.isInTown ? null : guidePlace(entry, facts);
  return found?.type === 'day_trip' ? found.place.travel_minutes : null;
}

const spotOf = ({ stop: { latitude, longitude } }: StopEntry): Position | null =>
  latitude == null ? null : { lat: Number(latitude), lng: Number(longitude) };

/** Shorter ways, in minutes, are a part of the free time before a stop. */
const LONG_WAY = 90;

/** How much of the time before a stop or a meal goes into the way there. */
export function wayTo(
  entry: StopEntry | MealEntry,
  before: StopEntry | null,
  facts: DayFacts,
): number {
  const isStop = entry.is === 'stop';
  const out = (isStop ? wayOutTo(entry, facts) : null) ?? (before && wayOutTo(before, facts));
  const [start, end] = [before && spotOf(before), isStop ? spotOf(entry) : null];
  const way = start && end ? minutesBetween(start, end) : 0;
  return out ?? (way > LONG_WAY ? way : 0);
}

/** Without dates the traveller picks the weekday, so the plan says which ones not to pick. */
function weekdaysTold(place: Sight | DayTrip, from: number, to: number): Said[] {
  const on = (key: 'closed_on' | 'other_hours_on', days: Weekday[]) =>
    days.length
      ? [say(key, { days: { weekdays: days.map((day) => weekdays.indexOf(day) + 1) } })]
      : [];
  const others = 'travel' in place ? otherWeekdays(place, from, to) : [];
  return [...on('closed_on', closedWeekdays(place)), ...on('other_hours_on', others)];
}

/** What to know of the hours at which one can't be there. */
function hoursTold({ type, place }: AnyPlace, { from, to }: StopEntry, { day }: DayFacts): Said[] {
  if (from === null || !('hours' in place)) return [];
  const isOpen = windowsOn(place, day).some(([open, close]) => open <= from && from < close);
  if (!isOpen) return [say('closed_now')];
  const isAnyDay = !day.date && (type === 'sight' || type === 'day_trip');
  return isAnyDay && to !== null ? weekdaysTold(place, from, to) : [];
}

/** What stands in bold beside its hours. */
export function titleOf(entry: StopEntry | MealEntry): Value {
  if (entry.is === 'meal') return say(`meal_${entry.meal}`);
  const { stop, meal, called } = entry;
  const found = guidePlace(entry);
  switch (found?.type) {
    case 'sight':
    case 'day_trip':
      return found.place.name;
    case 'area':
      return say('walk_in', { place: found.place.name });
    case 'restaurant':
      return say(`table_${meal ?? 'break'}`, { table: found.place.name });
    default:
      return called ?? stop.name ?? '';
  }
}

/** What to know of a stop on the way. What a place is like stands with the place. */
export function aboutStop(entry: StopEntry, facts: DayFacts): Value[] {
  const found = guidePlace(entry, facts);
  const city = found && cityOf(found.place.id);
  if (!found || !city) return [entry.stop.note ?? ''];
  const hours = hoursTold(found, entry, facts);
  const { day, diets, gentle = false } = facts;
  const tips = (sight: Sight, from: number) => fittingTips(sight, { city, day, gentle, from });
  const from = entry.from ?? 0;
  switch (found.type) {
    case 'sight': {
      const { place } = found;
      return [tips(place, from) || place.summary, ...hours];
    }
    case 'day_trip': {
      const { place } = found;
      const { travel, travel_minutes: minutes, food, summary } = place;
      if (entry.isInTown) return [summary, ...hours];
      const way = say('way_out', { minutes, by: say(`going_by_${travel}`) });
      const fed = food && suitsDiets(food, diets) ? food : '';
      return [way, tips(place, from - minutes), fed, ...hours];
    }
    case 'area':
      return [found.place.summary, ...hours];
    case 'restaurant':
      return [`· ${found.place.cuisine}.`, ...hours];
    default:
      return [entry.stop.note ?? ''];
  }
}

const isVisit = (entry: Entry): entry is StopEntry<ToldStop> =>
  entry.is === 'stop' && guidePlace(entry)?.type !== 'restaurant';

/** Where to look for a table, after what the day has told `before`. */
export function whereToEat({ meal }: MealEntry, before: Entry[], { diets }: DayFacts): Value {
  const visit = before.findLast(isVisit);
  const found = visit && guidePlace(visit);
  if (meal === 'dinner') return say('eat_tonight');
  if (found?.type === 'day_trip') return say('eat_there');
  if (found?.type === 'sight' && found.place.food && suitsDiets(found.place.food, diets))
    return found.place.food;
  return found && 'name' in found.place
    ? say('eat_around', { place: found.place.name })
    : say('eat_near_hotel');
}
