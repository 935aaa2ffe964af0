import { isolated } from '@/core/texts/isolated';
import { listComma } from '@/core/texts/listComma';
import type { LocaleCode } from '@/core/texts/locales';
import { dateFormat } from '@/core/texts/format';
import { clock } from '@/platform/clock/clock';
import type { OpenHours, OpenWindow, ParsedOpenHours, WeekdayKey } from '@/records/destination';

import { minutesToHHMM } from '../words/minutesToHHMM';
import { WEEK, weekdayKeyOf } from './calendarDate';
import { hoursForDate } from './openHours';
import { type ClockReading, tripClock } from './tripClock';

const DAY = 1440;
const SOON = 30;
/** So long people wait at a door. */
const WAIT = 60;

type Hours = ParsedOpenHours | null | undefined;
type Zone = string | null | undefined;

export interface ClosingTimeStatus {
  /** Or long before it opens. */
  willArriveAfterClosing: boolean;
  closingSoon: boolean;
  /** "10:00", when it opens later that day. */
  opensAt: string | null;
  /** "18:00" */
  closingTime: string | null;
  arrivalTime: string | null;
  /** Null when it isn't open then. */
  minutesUntilClose: number | null;
}

const QUIET: ClosingTimeStatus = {
  willArriveAfterClosing: false,
  closingSoon: false,
  opensAt: null,
  closingTime: null,
  arrivalTime: null,
  minutesUntilClose: null,
};

const windowsOn = (week: OpenHours, day: WeekdayKey): OpenWindow[] => week.hours?.[day] ?? [];

/** How many minutes it stays open; those of the evening before count until they close. */
function minutesLeft(week: OpenHours, { dayKey, minutes }: ClockReading): number | null {
  const dayBefore = WEEK[(WEEK.indexOf(dayKey) + 6) % 7];
  const open = [
    ...windowsOn(week, dayKey),
    ...windowsOn(week, dayBefore).map(([from, to]): OpenWindow => [from - DAY, to - DAY]),
  ].find(([from, to]) => from <= minutes && minutes < to);
  return open ? open[1] - minutes : null;
}

/** The clock of the place, and the week that holds there on that day; none when nobody knows it. */
function placeAt(hours: Hours, zone: Zone, instant: number) {
  const at = tripClock(new Date(instant), zone);
  const week = hoursForDate(hours, at.date);
  return { at, week: week?.has_hours ? week : null };
}

/** By the clock of the place. Null when nobody knows its hours. */
export function isCurrentlyOpen(hours: Hours, zone?: Zone): boolean | null {
  const { at, week } = placeAt(hours, zone, clock.now());
  return week && (week.is_24_7 || minutesLeft(week, at) !== null);
}

/** What a traveller finds who is there in so many seconds. */
export function willArriveAfterClosing(
  hours: Hours,
  zone: Zone,
  etaSeconds: number | null | undefined,
  now: number,
): ClosingTimeStatus {
  if (!etaSeconds || etaSeconds < 0) return QUIET;
  const { at, week } = placeAt(hours, zone, now + Math.ceil(etaSeconds / 60) * 60_000);
  if (!week || week.is_24_7) return QUIET;
  const left = minutesLeft(week, at);
  const today = windowsOn(week, at.dayKey);
  const lastClose = today.filter(([open]) => open <= at.minutes).at(-1)?.[1];
  const next = left === null ? today.find(([open]) => open > at.minutes)?.[0] : undefined;
  const closes = left === null ? lastClose : at.minutes + left;
  return {
    willArriveAfterClosing: left === null && !(next && next - at.minutes <= WAIT),
    closingSoon: left !== null && left < SOON,
    opensAt: next === undefined ? null : minutesToHHMM(next),
    closingTime: closes === undefined ? null : minutesToHHMM(closes),
    arrivalTime: minutesToHHMM(at.minutes),
    minutesUntilClose: left,
  };
}

/** Days of the same hours, one after the other. */
interface HoursLine {
  days: string;
  /** Empty on days on which it is closed. */
  hours: string;
}

/** 1 January 2024 was a Monday. */
const dayName = (locale: LocaleCode, index: number) =>
  dateFormat(locale, { weekday: 'short' }).format(Date.UTC(2024, 0, 1 + index));

/** "Tue" */
export const weekdayName = (locale: LocaleCode, date: string): string =>
  dayName(locale, WEEK.indexOf(weekdayKeyOf(date)));

const timesOn = (week: OpenHours, day: WeekdayKey, locale: LocaleCode): string =>
  windowsOn(week, day)
    .map((times) => isolated(times.map(minutesToHHMM).join('–')))
    .join(listComma(locale));

/** "10:00–18:00", empty where it is closed that day, and null where there is nothing to say. */
export function hoursOn(hours: Hours, date: string, locale: LocaleCode): string | null {
  const week = hoursForDate(hours, date);
  return week?.has_hours && !week.is_24_7 ? timesOn(week, weekdayKeyOf(date), locale) : null;
}

/** The week that holds on a date, as a list to read. */
export function formatOpenHours(hours: Hours, date: string, locale: LocaleCode): HoursLine[] {
  const week = hoursForDate(hours, date);
  if (!week?.has_hours || week.is_24_7) return [];
  const groups: { first: number; last: number; hours: string }[] = [];
  WEEK.forEach((day, index) => {
    const text = timesOn(week, day, locale);
    const before = groups.at(-1);
    if (before?.hours === text) before.last = index;
    else groups.push({ first: index, last: index, hours: text });
  });
  return groups.map(({ first, last, hours: text }) => ({
    days: [...new Set([first, last])].map((index) => dayName(locale, index)).join('–'),
    hours: text,
  }));
}
