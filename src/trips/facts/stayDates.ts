import type { DayItinerary, Trip } from '@/records/trip';

import { type StayNights, stayNights } from './dayStay';
import { dateAfter } from './tripDates';
import { allDaysOf, dateOfDay } from './tripDays';

/** The days of the trip, with this one as it is now: the trip's copy of it may be older. */
function daysAround(day: DayItinerary, trip: Trip | null): DayItinerary[] {
  const others = allDaysOf(trip).filter(
    ({ id, day_index }) => id !== day.id && Number(day_index) !== Number(day.day_index),
  );
  return [...others, day];
}

/** The nights that the stay of a day covers, by `day_index`. */
export const nightsOfStay = (day: DayItinerary, trip: Trip | null): StayNights | null =>
  stayNights(daysAround(day, trip), Number(day.day_index));

interface StayDates {
  checkIn: string;
  checkOut: string;
}

/** When one comes to the stay and when one leaves it, to search for hotels and their prices. */
export function stayDates(
  day: DayItinerary,
  trip: Trip | null,
  nights = nightsOfStay(day, trip),
): StayDates | null {
  if (!nights) return null;
  const date = dateOfDay(day, trip && { ...trip, day_itineraries: daysAround(day, trip) });
  const index = Number(day.day_index);
  const checkIn = dateAfter(date, nights.from - index);
  const checkOut = dateAfter(date, nights.to - index + 1);
  return checkIn && checkOut ? { checkIn, checkOut } : null;
}
