import { clock } from '@/platform/clock/clock';
import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary, Trip, TripStop } from '@/records/trip';

import { type OfflineTripBundle, placesOfDay } from '../copies/tripBundle';
import { dateAfter } from '../facts/tripDates';
import { allDaysOf, dateOfDay } from '../facts/tripDays';
import { findTodayAndTomorrowDays } from '../facts/tripStructure';
import { zoneOfTrip, zonesOf } from './placeZones';
import { tripClock } from './tripClock';

export type KnownDetails = ReadonlyMap<number, DestinationDetails>;

type Travelled = Pick<Trip, 'from_date' | 'timezone' | 'day_itineraries' | 'trip_sections'>;

/** In the order in which one comes there. */
const placesAlong = ({ location_to_start, ...day }: DayItinerary): TripStop[] => [
  ...placesOfDay({ id: day.id, location_to_start }),
  ...placesOfDay(day),
];

/**
 * The date where the trip is then. While it crosses time zones two of its days may have today's date:
 * then the traveller is on the one whose time the phone shows.
 */
export function dateOnTrip(
  trip: Travelled,
  now: Date,
  destinationDetails: KnownDetails = new Map(),
): string {
  const days = allDaysOf(trip);
  const places = {
    trip,
    destinationDetails,
    dayItineraries: new Map(days.map((day) => [day.id, day])),
  };
  // Where only its places know their zone, the phone's may be a day ahead of the trip.
  const began = tripClock(now, trip.timezone || zoneOfTrip(places)).date;
  if (!destinationDetails.size) return began;
  const around = [-1, 0, 1].map((ahead) => dateAfter(began, ahead));
  const clocks = days.flatMap((day, i) => {
    const date = dateOfDay(day, trip);
    if (!around.includes(date)) return [];
    const along = placesAlong(day);
    // On a day without places one is where the last one led.
    const stops = along.length
      ? along
      : (days
          .slice(0, i)
          .map(placesAlong)
          .findLast(({ length }) => length)
          ?.slice(-1) ?? []);
    return zonesOf(stops, places)
      .map((zone) => tripClock(now, zone))
      .filter((there) => there.date === date);
  });
  const { minutes } = tripClock(now);
  return (clocks.find((there) => there.minutes === minutes) ?? clocks[0])?.date ?? began;
}

/** Today's day and tomorrow's by the clocks of the places where the trip is then. */
export const daysNear = (trip: Trip, details: KnownDetails, now: Date = clock.today()) =>
  findTodayAndTomorrowDays(trip, dateOnTrip(trip, now, details));

type Saved = Pick<OfflineTripBundle, 'trip' | 'dayItineraries' | 'destinationDetails'>;

/** Those of a saved copy, which has its whole days beside the trip. */
export const savedDaysNear = ({ trip, dayItineraries, destinationDetails }: Saved, now?: Date) =>
  daysNear({ ...trip, day_itineraries: [...dayItineraries.values()] }, destinationDetails, now);
