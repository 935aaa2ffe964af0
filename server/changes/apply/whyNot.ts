/*
 * Finds the reason to give when an entry can't be on a day. The checks go from the broadest to the
 * narrowest, and the first that holds is the answer: the day, the town, a long closure, the
 * opening hours, and at last the room that is left. `whyNever` covers what no rearranging would
 * help, and `whyNot` adds the want of room.
 */
import { cityOfDay, isOver, isAtSea } from '../plan';
import { clockOf, isShut, type Window } from '../../planner/guide/openHours';
import { cityOf } from '../../planner/guide/places';
import type { DayEntry } from '../../trips/day/dayEntries';
import { openedPlace } from '../../trips/day/fitDay';
import { knownPlace } from '../../trips/day/stopEntries';
import { ANY, lengthOf, limitsOf, openOn, type Begins } from './arrange';
import { setTo } from './entries';
import { nameOf, refuse, type Work } from './work';

const hoursTold = (hours: Window[]) =>
  hours.map((window) => window.map(clockOf).join('–')).join(', ');

/** Why something can't be on a day, whatever else is done there; null where only room is missing. */
export function whyNever(work: Work, entry: DayEntry, at: number, begins: Begins = ANY) {
  const { plan, telling, words } = work;
  const day = plan.days[at];
  if (isOver(day, telling)) return refuse(work, 'day_over', { day: at + 1 });
  const place = entry.stop?.name ?? '';
  // What the traveller has added themselves is wherever they are.
  const city = entry.stop && knownPlace(entry.stop) && cityOf(Number(entry.stop.id));
  if (city && (isAtSea(day) || cityOfDay(day) !== city))
    return refuse(work, 'lies_elsewhere', { place, town: words.place(city.city) });
  const known = openedPlace(entry);
  if (known && isShut(known)) return refuse(work, 'closed_for_long', { place });
  const hours = openOn(day, setTo(entry, 0, 0), work);
  if (!hours.length) return refuse(work, 'closed_that_day', { place, day: at + 1 });
  const [first, last] = begins;
  // Half the length has to fit before closing. A stop of 120 minutes in a house open from 600 to
  // 1080 must be able to begin by 1020, so a range of 1030 to 1100 is refused.
  const needed = lengthOf(entry) / 2;
  const isOpen = hours.some(
    ([opens, closes]) => Math.max(first, opens) <= Math.min(last, closes - needed),
  );
  return isOpen
    ? null
    : refuse(work, 'closed_that_hour', { place, day: at + 1, hours: hoursTold(hours) });
}

/** Why something has found no place on a day. */
export function whyNot(work: Work, entry: DayEntry, at: number, begins: Begins = ANY) {
  const never = whyNever(work, entry, at, begins);
  if (never) return never;
  const day = at + 1;
  const { isThere } = limitsOf(work.plan.days[at], work.telling);
  // Even the latest beginning allowed is before the traveller is there.
  if (begins[1] < isThere) return refuse(work, 'not_there_yet', { day, time: clockOf(isThere) });
  // Both ends alike mean one exact hour, so the answer names it.
  if (begins[0] === begins[1])
    return refuse(work, 'no_room_then', { day, time: clockOf(begins[0]) });
  return refuse(work, 'no_room_on', { day, place: nameOf(entry, work) });
}
