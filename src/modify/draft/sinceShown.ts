import type { DraftStop, TripDraft } from '@/records/draft';

import { resolveDraftDays } from './draftDays';
import { tripMovedTo } from './finishing';

type Stops = readonly DraftStop[];

const placeOf = ({ stop_key, place_id, name }: DraftStop) => stop_key || place_id || name;
/** A row of the day may get another place. */
const nameOf = (stop: DraftStop) => `${stop.id} ${placeOf(stop)}`;

/** Names each stop, also where the day comes to the same place twice. */
function namesOf(stops: Stops): string[] {
  const names = stops.map(nameOf);
  return names.map(
    (name, at) => `${name} ${names.slice(0, at).filter((one) => one === name).length}`,
  );
}

/**
 * Where a stop that was shown is among the stops of now, or -1. A day that was planned anew has the
 * same place in a new row.
 */
export function stopNow(now: Stops, shown: Stops, index: number): number {
  const at = namesOf(now).indexOf(namesOf(shown)[index]);
  if (at >= 0) return at;
  const known = shown.map(({ id }) => id);
  return now.findIndex(
    (stop) => !known.includes(stop.id) && placeOf(stop) === placeOf(shown[index]),
  );
}

/** Where among the stops of now something goes that was to go to this place among those shown. */
export function gapNow(now: Stops, shown: Stops, gap: number): number {
  for (let index = gap - 1; index >= 0; index--) {
    const at = stopNow(now, shown, index);
    if (at >= 0) return at + 1;
  }
  return 0;
}

/** Where a draft leads, and when, to be compared. The texts of its days may still be on their way. */
export function planOf(draft: TripDraft): string {
  const days = resolveDraftDays(draft).days.map(({ id, at_sea, stops }) => [
    id,
    at_sea,
    stops.map((stop) => [placeOf(stop), stop.visit?.is_written && stop.visit.from]),
  ]);
  return JSON.stringify([days, tripMovedTo(draft)]);
}
