import type { PlannedVisit, TripStop } from '@/records/trip';

import { dateAfter, daysBetween, parseLocalDate } from '../facts/tripDates';
import type { PlaceDay } from './timing.types';
import { tripClock, zonedTimeToEpoch } from './tripClock';

const DAY = 1440;
/** About when people set out who have a long way before them. */
const SETTING_OUT = 540;

const daysFrom = (date: string, other: string): number =>
  daysBetween(parseLocalDate(date)!, parseLocalDate(other)!);

/** A day as each of its stops has it. Who flies over the date line lands on another date. */
export function placeDays(
  date: string,
  stops: TripStop[],
  zones: string[],
  /** From each stop to the next. */
  legSeconds: (number | null)[],
): PlaceDay[] {
  let at = zonedTimeToEpoch(date, SETTING_OUT, zones[0])!;
  let ahead = 0;
  return stops.map(({ visit }, i) => {
    const timezone = zones[i];
    at += 1000 * (legSeconds[i - 1] ?? 0);
    if (i && timezone !== zones[i - 1])
      ahead = visit
        ? Math.floor(visit.from / DAY)
        : daysFrom(date, tripClock(new Date(at), timezone).date);
    return { date: dateAfter(date, ahead)!, timezone };
  });
}

/** A visit is planned in minutes of the trip's day; here it is told in those of the place's own. */
export function visitOn(date: string, visit: PlannedVisit, there: PlaceDay): PlannedVisit {
  const ahead = DAY * daysFrom(date, there.date);
  if (!ahead) return visit;
  const { leave: _leave, ...planned } = visit;
  return { ...planned, from: visit.from - ahead, to: visit.to - ahead };
}
