import type { DayItinerary, Trip, TripSection } from '@/records/trip';

import { dateAfter, daysBetween, parseLocalDate, toLocalDateString } from './tripDates';
import { allDaysOf, dayIndexBase, getDateForDayIndex } from './tripDays';

type MaybeTrip = Trip | null | undefined;

/** A trip that is written and shown chapter by chapter. */
export const isLongTrip = (trip: MaybeTrip): boolean =>
  !!trip?.trip_sections?.length || (trip?.no_of_days ?? 0) > 7;

/** The chapter that opens first: today's, else tomorrow's, else the first that is written. */
export function selectInitialSection(
  sections: TripSection[] | null | undefined,
  start: string | null | undefined,
  today: string,
): TripSection | null {
  if (!sections?.length) return null;
  const written = sections
    .filter((section) => section.completed_at)
    .sort((a, b) => a.section_number - b.section_number);
  const base = dayIndexBase(sections.flatMap((section) => section.day_itineraries ?? []));
  const on = (date: string | null) =>
    written.find((section) =>
      section.day_itineraries?.some(
        (day) => getDateForDayIndex(start, day.day_index, base) === date,
      ),
    );
  return on(today) ?? on(dateAfter(today, 1)) ?? written[0] ?? sections[0];
}

type DatedDay = DayItinerary & { date: string };
type UpcomingDay = DatedDay & { daysUntilStart: number };

interface TodayRecord {
  today: DatedDay | null;
  tomorrow: DatedDay | null;
  /** The first day of a trip that starts in up to three days. */
  upcoming: UpcomingDay | null;
}

/** `today` is the date where the trip is. */
export function findTodayAndTomorrowDays(trip: MaybeTrip, today: string): TodayRecord {
  const found: TodayRecord = { today: null, tomorrow: null, upcoming: null };
  const days = allDaysOf(trip);
  const start = parseLocalDate(trip?.from_date);
  if (!trip?.from_date || !start || !days.length) return found;

  const end = toLocalDateString(parseLocalDate(trip.to_date));
  const midnight = parseLocalDate(today) as Date;
  const tomorrow = dateAfter(today, 1);
  const base = dayIndexBase(days);
  for (const day of days) {
    const date = getDateForDayIndex(trip.from_date, day.day_index ?? 0, base);
    if (!date || (end && date > end)) continue;
    if (date === today) found.today = { ...day, date };
    if (date === tomorrow) found.tomorrow = { ...day, date };
    if (found.today && found.tomorrow) break;
  }
  const daysUntilStart = daysBetween(midnight, start);
  if (!found.today && !found.tomorrow && daysUntilStart >= 1 && daysUntilStart <= 3) {
    const first = days.find((day) => day.day_index === 0) ?? days[0];
    found.upcoming = { ...first, date: trip.from_date, daysUntilStart };
  }
  return found;
}

export function findDayInTrip(
  dayId: number | null | undefined,
  trip: MaybeTrip,
  long: boolean,
  sections: TripSection[] = [],
): DayItinerary | null {
  if (!trip || !dayId) return null;
  const inSections = long ? sections.flatMap((section) => section.day_itineraries ?? []) : [];
  return [...inSections, ...(trip.day_itineraries ?? [])].find((day) => day.id === dayId) ?? null;
}

/** Whether the backend is still writing the trip. */
export function shouldPollTrip(
  trip: MaybeTrip,
  long: boolean,
  sections: TripSection[] = [],
): boolean {
  if (!trip || trip.type === 'user_trip' || trip.type === 'public_trip') return false;
  if (trip.state === 'planning' || trip.state === 'created') return true;
  // Its last chapters will never come.
  if (trip.state === 'plan_failed') return false;
  return long && sections.some((section) => !section.completed_at);
}

/** Whether a polled trip brings news that the screen should show. */
export function shouldUpdateTripData(
  trip: Trip,
  shown: MaybeTrip,
  shownSections: TripSection[] = [],
  long = false,
): boolean {
  if (!shown || trip.state !== shown.state || trip.no_of_days !== shown.no_of_days) return true;
  if (!long) return false;
  const sections = trip.trip_sections ?? [];
  return (
    sections.length !== shownSections.length ||
    sections.some(
      (section, i) =>
        !section.completed_at !== !shownSections[i].completed_at ||
        (section.day_itineraries?.length ?? 0) !== (shownSections[i].day_itineraries?.length ?? 0),
    )
  );
}
