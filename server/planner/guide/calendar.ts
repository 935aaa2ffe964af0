/*
 * Does the date arithmetic of a trip on plain "YYYY-MM-DD" texts. They are read as midnight UTC
 * and written back in UTC, so neither the server's time zone nor a change to summer time can shift
 * a day.
 */
import { anyWeekday, type DayFrame } from './openHours';
import type { Weekday } from './places.types';

const names: Weekday[] = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'];

const utc = (date: string) => new Date(`${date}T00:00:00Z`);

export function addDays(date: string, days: number): string {
  return new Date(utc(date).getTime() + days * 86_400_000).toISOString().slice(0, 10);
}

export const daysFromTo = (from: string, to: string) =>
  Math.round((utc(to).getTime() - utc(from).getTime()) / 86_400_000);

export const weekdayOf = (date: string): Weekday => names[utc(date).getUTCDay()];

/** Easter Sunday of a year. */
export function easterOf(year: number): string {
  // For 2024: golden 10, skipped 9, epact 4, moon 4 and weekday 1, so March 28 plus 3 days gives
  // March 31. The sum may also be negative, which addDays takes.
  const century = Math.floor(year / 100);
  const golden = year % 19;
  const skipped = century - Math.floor(century / 4) - Math.floor((8 * century + 13) / 25);
  const epact = (skipped + 19 * golden + 15) % 30;
  const moon = epact - Math.floor((epact + Math.floor(golden / 11)) / 29);
  const weekday = (year + Math.floor(year / 4) + moon + 2 - century + Math.floor(century / 4)) % 7;
  return addDays(`${year}-03-28`, moon - weekday);
}

const week = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];
const ahead: Record<string, number> = { tomorrow: 1, day_after_tomorrow: 2 };

/** How far away "tomorrow" is, or the next "friday", which may be today. */
export function daysUntil(reference: string, today: string): number {
  const weekday = week.indexOf(reference);
  // The added 7 keeps the remainder from going below zero: on a Saturday, "friday" is (5 - 6 + 7)
  // % 7 = 6 days away. An unknown word counts as today.
  return weekday < 0 ? (ahead[reference] ?? 0) : (weekday - utc(today).getUTCDay() + 7) % 7;
}

export const frameOf = (date: string): DayFrame => ({
  date,
  weekday: weekdayOf(date),
  monthDay: date.slice(5),
});

/** The days of a trip. Without dates each stands for an ordinary day in the middle of the month. */
export function dayFrames(
  trip: { days: number; fromDate: string | null; weekend: boolean },
  month: number,
): DayFrame[] {
  return Array.from({ length: trip.days }, (_, index) => {
    if (!trip.fromDate) {
      // Counted from the end, so that a weekend closes on Sunday: two days start at index 1 and
      // give Saturday and Sunday, three start on Friday.
      const weekday =
        trip.weekend && trip.days <= 3 ? weekendDays[3 - trip.days + index] : anyWeekday;
      return { date: null, weekday, monthDay: `${String(month).padStart(2, '0')}-15` };
    }
    return frameOf(addDays(trip.fromDate, index));
  });
}

const weekendDays: Weekday[] = ['fri', 'sat', 'sun'];

/** The day itself, where it is a Sunday. */
export const sundayFrom = (date: string) =>
  addDays(date, ['sun', 'sat', 'fri', 'thu', 'wed', 'tue', 'mon'].indexOf(weekdayOf(date)));
