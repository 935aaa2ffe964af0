import type { DayItinerary, Trip, TripSection } from '@/records/trip';

import {
  type DayNavigationContext,
  getNavigationProps,
  getNextDay,
  getPreviousDay,
} from './dayNavigation';
import { allDaysOf, dateOfDay, dayNumberOf } from './tripDays';

/** Where a day stands in its trip. */
export interface DayPlace {
  /** Its number, from 0, or -1 when the trip no longer lists the day. */
  index: number;
  /** The number of the last day: those before it that are still to be written count, too. */
  total: number;
  previous: DayItinerary | null;
  next: DayItinerary | null;
  /** Of a long trip. */
  chapter: TripSection | null;
  date: string | null;
}

export function dayPlaceOf(day: DayItinerary, trip: Trip | null): DayPlace {
  const sections = trip?.trip_sections ?? [];
  const context: DayNavigationContext = {
    trip: trip ?? {},
    tripSections: sections,
    isLongTrip: sections.length > 0,
  };
  const steps = getNavigationProps(day.id, context);
  const isListed = !!steps && steps.currentDayIndex >= 0;
  const days = allDaysOf(trip);
  const numbers = days.map((other) => dayNumberOf(other, days) ?? 0);
  return {
    index: isListed ? (dayNumberOf(day, days) ?? 0) - 1 : -1,
    total: Math.max(steps?.totalDays ?? 0, ...numbers),
    previous: getPreviousDay(day.id, context),
    next: getNextDay(day.id, context),
    chapter:
      sections.find((section) => section.day_itineraries?.some(({ id }) => id === day.id)) ?? null,
    date: dateOfDay(day, trip),
  };
}
