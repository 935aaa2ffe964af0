import type { DayItinerary, Trip, TripSection } from '@/records/trip';
import {
  type DayNavigationContext,
  getNavigationProps,
  getNextDay,
  getPreviousDay,
} from '@/trips/facts/dayNavigation';
import { allDaysOf, dayIndexBase, getDateForDayIndex } from '@/trips/facts/tripStructure';

/** Where a day stands in its trip. */
export interface DayPlace {
  /** From 0, or -1 when the trip no longer lists the day. */
  index: number;
  total: number;
  previous: DayItinerary | null;
  next: DayItinerary | null;
  /** Of a long trip. */
  chapter: TripSection | null;
  date: string | null;
}

const NOWHERE = { index: -1, total: 0, previous: null, next: null, chapter: null };

export function dayPlaceOf(day: DayItinerary, trip: Trip | null): DayPlace {
  if (!trip) return { ...NOWHERE, date: day.date ?? null };
  const sections = trip.trip_sections ?? [];
  const context: DayNavigationContext = {
    trip,
    tripSections: sections,
    isLongTrip: sections.length > 0,
  };
  const base = dayIndexBase(allDaysOf(trip));
  const steps = getNavigationProps(day.id, context);
  return {
    index: steps?.currentDayIndex ?? -1,
    total: steps?.totalDays ?? 0,
    previous: getPreviousDay(day.id, context),
    next: getNextDay(day.id, context),
    chapter:
      sections.find((section) => section.day_itineraries?.some(({ id }) => id === day.id)) ?? null,
    date: day.date ?? getDateForDayIndex(trip.from_date, day.day_index, base),
  };
}
