import type { WeekdayKey } from '@/records/destination';

import { parseLocalDate } from '../facts/tripDates';
import { WEEK } from './calendarDate';

const MINUTE = 60_000;

const formats = new Map<string, Intl.DateTimeFormat | null>();

/** Null for a zone that the phone doesn't know. */
function formatIn(zone: string): Intl.DateTimeFormat | null {
  const known = formats.get(zone);
  if (known !== undefined) return known;
  let format: Intl.DateTimeFormat | null = null;
  try {
    format = new Intl.DateTimeFormat('en-US', {
      timeZone: zone,
      hourCycle: 'h23',
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
      hour: 'numeric',
      minute: 'numeric',
      second: 'numeric',
    });
  } catch {
    // Saved trips may name zones that are newer than the phone.
  }
  formats.set(zone, format);
  return format;
}

/** What clock and calendar show there, written as if it were UTC. */
function wallTime(instant: Date, zone?: string | null): number {
  const format = zone ? formatIn(zone) : null;
  if (!format) return instant.getTime() - instant.getTimezoneOffset() * MINUTE;
  const parts = format.formatToParts(instant);
  const read = (type: string) => Number(parts.find((part) => part.type === type)?.value);
  // Some phones write midnight as 24.
  return Date.UTC(
    read('year'),
    read('month') - 1,
    read('day'),
    read('hour') % 24,
    read('minute'),
    read('second'),
  );
}

/** How many minutes clocks are ahead of UTC; null in a zone that the phone doesn't know. */
export const zoneOffset = (zone: string | null | undefined, instant: number): number | null =>
  zone && formatIn(zone)
    ? Math.round((wallTime(new Date(instant), zone) - instant) / MINUTE)
    : null;

export interface ClockReading {
  /** After midnight. */
  minutes: number;
  dayKey: WeekdayKey;
  /** "YYYY-MM-DD" */
  date: string;
}

/** Time and day where the trip is; those of the phone without a zone that it knows. */
export function tripClock(instant: Date, zone?: string | null): ClockReading {
  const wall = new Date(wallTime(instant, zone));
  return {
    minutes: wall.getUTCHours() * 60 + wall.getUTCMinutes(),
    dayKey: WEEK[(wall.getUTCDay() + 6) % 7],
    date: wall.toISOString().slice(0, 10),
  };
}

/**
 * The instant at which clocks in a zone show so many minutes after the midnight of a date. Minutes
 * below 0 and from 1440 on lie in the days around it.
 */
export function zonedTimeToEpoch(
  date: string,
  minutes: number,
  zone?: string | null,
): number | null {
  if (!/^\d{4}-\d\d-\d\d$/.test(date) || !Number.isFinite(minutes)) return null;
  if (!zone || !formatIn(zone)) {
    const local = parseLocalDate(date);
    local?.setMinutes(minutes);
    return local?.getTime() ?? null;
  }
  const wanted = Date.parse(`${date}T00:00Z`) + minutes * MINUTE;
  const offsetAt = (instant: number) => wallTime(new Date(instant), zone) - instant;
  // The clocks may change between the two looks.
  const offset = offsetAt(wanted - offsetAt(wanted));
  return Number.isNaN(offset) ? null : wanted - offset;
}
