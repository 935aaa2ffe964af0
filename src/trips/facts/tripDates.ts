import { clock } from '@/platform/clock/clock';

type DateText = string | null | undefined;

const DAY = 86_400_000;

const isValid = (date: Date | null | undefined): date is Date =>
  !!date && !Number.isNaN(date.getTime());

/** Local midnight of the day that a "YYYY-MM-DD" text names. */
export function parseLocalDate(text: DateText): Date | null {
  if (!text) return null;
  const fields = text.split('-');
  if (fields.length !== 3) {
    const read = new Date(text);
    return isValid(read) ? read : null;
  }
  const [year, month, day] = fields.map((field) => parseInt(field, 10));
  // The constructor takes the years 0 to 99 for the last century.
  const date = new Date(2000, 0, 1);
  date.setFullYear(year, month - 1, day);
  return isValid(date) ? date : null;
}

const two = (value: number) => String(value).padStart(2, '0');

export const toLocalDateString = (date: Date | null | undefined): string =>
  isValid(date) ? `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}` : '';

/** Today on the phone. Where a trip is, it may be another day: `tripClock`, `dateOnTrip`. */
export const localToday = (now: Date = clock.today()): string => toLocalDateString(now);

/** Days are added on the calendar, since a day of a clock change is not 24 hours long. */
export function dateAfter(date: DateText, days: number): string | null {
  const moved = parseLocalDate(date);
  moved?.setDate(moved.getDate() + days);
  return toLocalDateString(moved) || null;
}

const startOfDay = (date: Date): Date => {
  const midnight = new Date(date);
  midnight.setHours(0, 0, 0, 0);
  return midnight;
};

/** From one local midnight to another. */
export const daysBetween = (from: Date, to: Date): number =>
  Math.round((to.getTime() - from.getTime()) / DAY);

/** The last day of a trip of so many days. */
export const calculateEndDate = (
  start: DateText,
  days: number | null | undefined,
): string | null => (days && days >= 1 ? dateAfter(start, days - 1) : null);

/** The days of a trip, the first and the last counted. */
export function calculateDuration(start: DateText, end: DateText): number | null {
  const from = parseLocalDate(start);
  const to = parseLocalDate(end);
  return from && to && to >= from ? daysBetween(from, to) + 1 : null;
}

export function isTripPast(start: DateText, end: DateText, now: Date = clock.today()): boolean {
  const last = parseLocalDate(end) ?? parseLocalDate(start);
  return !!last && last < startOfDay(now);
}

export function isTripActiveOn(start: DateText, end: DateText, now: Date = clock.today()): boolean {
  const from = parseLocalDate(start);
  const to = parseLocalDate(end);
  const today = startOfDay(now);
  return !!from && !!to && from <= today && today <= to;
}

/** Whether one of its days may be today, or last night, where the trip is: it may be another date there. */
export const isTripNear = (start: DateText, end: DateText, today = localToday()): boolean =>
  [-2, -1, 0, 1].some((ahead) =>
    isTripActiveOn(start, end, parseLocalDate(dateAfter(today, ahead))!),
  );

/** The number of today within the trip, from 1. */
export function currentTripDayIndex(
  start: DateText,
  end: DateText,
  now: Date = clock.today(),
): number | null {
  const from = parseLocalDate(start);
  return from && isTripActiveOn(start, end, now) ? daysBetween(from, startOfDay(now)) + 1 : null;
}
