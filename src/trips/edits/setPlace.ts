import type { DayItinerary } from '@/records/trip';

import { placeOfStop } from '../facts/dayStops';
import { stopKeyOf } from '../facts/stopKey';
import { nightAt, sleepStopIndex, startStopIndex, stopIndexOfRow, stopsOf } from './dayEnds';
import { pendingPlaceStop } from './pendingStop';
import type { PlaceWriteRequest } from './placeEdit.types';

const markOf = ({ location_for_sleep: bed }: DayItinerary) =>
  bed && typeof bed === 'object' ? bed.sleep_marked : undefined;

/**
 * Puts a place where a stop was. At the night's stay it goes on to the other nights there and to the
 * mornings after them.
 */
export function setPlace(
  days: readonly DayItinerary[],
  request: Extract<PlaceWriteRequest, { kind: 'set_place' }>,
  clientKey: string,
): Map<number, DayItinerary> {
  const changed = new Map<number, DayItinerary>();
  const { place, scope = 'stay' } = request;
  const day = days.find(({ id }) => id === request.dayId);
  const row = day ? stopIndexOfRow(day, request.tripDayDestinationId) : -1;
  // Only the backend knows a place that is named by its id.
  if (!day || row < 0 || !place) return changed;

  const former = stopsOf(day)[row];
  const formerKey = stopKeyOf(former);
  const formerName = former.stop_kind === 'custom' ? null : (former.name ?? null);
  const stopFor = (target: DayItinerary, index: number) =>
    pendingPlaceStop(place, clientKey, stopsOf(target)[index], formerName);

  function change(target: DayItinerary, index: number | null, ends: Partial<DayItinerary>): void {
    const { route_segments: _way, ...now } = changed.get(target.id) ?? target;
    const destinations = stopsOf(now).map((stop, i) => (i === index ? stopFor(now, i) : stop));
    changed.set(target.id, { ...now, destinations, ...ends });
  }

  const bed = sleepStopIndex(day);
  const isStay = row === bed;
  if (!isStay || day.day_index == null) {
    const stop = stopFor(day, row);
    change(day, row, {
      ...(row === startStopIndex(day) && { location_to_start: placeOfStop(stop) }),
      ...(isStay && nightAt(day, stop, markOf(day))),
    });
    return changed;
  }

  const byIndex = new Map(days.map((one) => [one.day_index, one]));
  const sleepsThere = (index: number) => {
    const night = byIndex.get(index);
    const at = night ? sleepStopIndex(night) : -1;
    return at >= 0 && stopKeyOf(stopsOf(night!)[at]) === formerKey;
  };
  let [from, to] = [day.day_index, day.day_index];
  if (scope === 'stay') {
    while (sleepsThere(from - 1)) from--;
    while (sleepsThere(to + 1)) to++;
  }

  function wakeUp(morning: DayItinerary | undefined): void {
    if (!morning || morning.location_to_start == null) return;
    const at = startStopIndex(morning);
    const key = at < 0 ? stopKeyOf(morning.location_to_start) : stopKeyOf(stopsOf(morning)[at]);
    if (key !== formerKey) return;
    // A day that comes back to its bed may list it once, for the night.
    const index = at === sleepStopIndex(morning) ? null : at;
    const location_to_start = placeOfStop(stopFor(morning, at));
    change(morning, index, { location_to_start });
  }

  // The trip begins at the stay.
  if (scope === 'stay' && !byIndex.has(day.day_index - 1)) wakeUp(day);
  for (let index = from; index <= to; index++) {
    const night = byIndex.get(index)!;
    const at = sleepStopIndex(night);
    change(night, at, nightAt(night, stopFor(night, at), markOf(night)));
    wakeUp(byIndex.get(index + 1));
  }
  return changed;
}
