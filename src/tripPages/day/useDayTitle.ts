import { useLocale } from '@/core/texts/useTexts';
import type { DayItinerary, Trip } from '@/records/trip';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';
import { formatDay } from '@/trips/words/formatDay';

/** The name of a day, and "Day 2" for one without. Nothing while there is no day. */
export function useDayTitle(day: DayItinerary | null | undefined, trip: Trip | null) {
  const locale = useLocale();
  const number = (day && dayNumberOf(day, allDaysOf(trip))) ?? 1;
  return { number, title: day ? day.name || formatDay(locale, number) : '' };
}
