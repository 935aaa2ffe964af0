import { dateAfter } from '@/trips/facts/tripDates';
import { dayCountOf } from '@/trips/facts/tripDays';

import { findNamed, savedDay, todayOn, type SavedTrip } from '../offline/savedTrips';
import { namesOfTown, townOfDay } from './townNames';

interface TownStay {
  town: string;
  from: string;
  to: string;
  count: number;
}

/** The stays of a trip, one after another. Who comes back to a town has two there. */
function staysOf(trip: SavedTrip): TownStay[] {
  const { trip: record } = trip.bundle;
  const stays: TownStay[] = [];
  for (let number = 1; number <= (dayCountOf(record) ?? 0); number += 1) {
    const day = savedDay(trip, number);
    const date = dateAfter(record.from_date, number - 1);
    if (!date) return [];
    const town = day ? townOfDay(day) : '';
    const last = stays.at(-1);
    if (last?.town === town) Object.assign(last, { to: date, count: last.count + 1 });
    else stays.push({ town, from: date, to: date, count: 1 });
  }
  return stays;
}

/** When a trip is in the town that was named: the stay under way or the next. */
export function stayInTown(trip: SavedTrip, name: string): TownStay | null {
  const { picked, isSure } = findNamed(
    staysOf(trip),
    (matches, { town }) => Math.max(...namesOfTown(town).map(matches)),
    name,
  );
  const there = picked.filter(isSure);
  const today = todayOn(trip.bundle);
  return there.find(({ to }) => to >= today) ?? there[0] ?? null;
}
