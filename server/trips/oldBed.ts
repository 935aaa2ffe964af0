import type { DayItinerary } from '../../src/records/trip';

/** Mornings begin where the night before is spent, also when that isn't the planned bed. */
export const wakingUpIn = <Day extends Pick<DayItinerary, 'location_to_start'>>(
  day: Day,
  planned: DayItinerary['location_for_sleep'],
  bed: DayItinerary['location_for_sleep'],
): Day =>
  planned &&
  typeof planned === 'object' &&
  bed &&
  typeof bed === 'object' &&
  day.location_to_start?.stop_key === planned.stop_key
    ? { ...day, location_to_start: bed }
    : day;

/** A day that was planned anew, in the bed that its traveller has booked or chosen. */
export function inOldBed<Day extends Pick<DayItinerary, 'destinations' | 'stay'>>(
  day: Day,
  { destinations, location_for_sleep, stay }: DayItinerary,
): Day {
  const planned = day.stay;
  const bed = destinations?.find(({ stop_key }) => stop_key && stop_key === stay?.stop_key);
  if (!planned || !bed || stay?.source === 'suggested') return day;
  const visited = day.destinations?.filter(({ stop_key }) => stop_key !== planned.stop_key) ?? [];
  return { ...day, destinations: [...visited, bed], location_for_sleep, stay };
}
