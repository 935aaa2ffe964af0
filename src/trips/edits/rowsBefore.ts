import type { DayItinerary, TripStop } from '@/records/trip';

import { rowIdsOf } from '../facts/dayStay';
import { stopIndexOfRow } from './dayEnds';

/** The backend's rows of the stops before a new one. A place that waits has none yet: null. */
export const rowsBefore = (stops: readonly TripStop[]): (number | null)[] =>
  stops.flatMap((stop) => {
    const rows: (number | null)[] = rowIdsOf(stop);
    return rows.length ? rows : [null];
  });

/** Where among the stops of a day the place after those rows is. Some may have gone or moved since. */
export function positionAfter(rows: readonly (number | null)[], day: DayItinerary): number {
  const last = rows.findLastIndex((row) => stopIndexOfRow(day, row) >= 0);
  const added = rows.slice(last + 1).filter((row) => row === null);
  return stopIndexOfRow(day, rows[last]) + 1 + added.length;
}
