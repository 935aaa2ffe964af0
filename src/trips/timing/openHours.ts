import type {
  ObservedHours,
  OpenHours,
  OpenWindow,
  ParsedOpenHours,
  SeasonHours,
  WeekdayKey,
  WeekHours,
} from '@/records/destination';

import { localToday } from '../facts/tripDates';
import { calendarDate, WEEK, weekdayKeyOf } from './calendarDate';
import type { PlanStop, ResolvedOpenHours } from './timing.types';

/** Hours come from many sources, so that lists and tables are looked at before they are read. */
const listOf = <T>(value: T[] | null | undefined): T[] => (Array.isArray(value) ? value : []);
const isWeek = (value: unknown): value is WeekHours =>
  !!value && typeof value === 'object' && !Array.isArray(value);

const CLOSED_WEEK: WeekHours = Object.fromEntries(WEEK.map((day) => [day, []]));
const ALL_DAY: OpenWindow = [0, 1440];

const hasSeasons = (hours: ParsedOpenHours | null | undefined): hours is ParsedOpenHours =>
  Number(hours?.version) >= 2;

const isMonthDay = (text: unknown): boolean => typeof text === 'string' && /^\d\d-\d\d$/.test(text);
const seasonsOf = (hours: ParsedOpenHours): SeasonHours[] =>
  listOf(hours.seasons).filter((season) => isMonthDay(season?.from) && isMonthDay(season.to));

function covers({ from, to }: SeasonHours, day: string): boolean {
  const acrossNewYear = from > to;
  return acrossNewYear ? day >= from || day <= to : day >= from && day <= to;
}

function ofYear(regular: OpenHours | null | undefined): ResolvedOpenHours {
  const known = regular?.is_24_7 === true || isWeek(regular?.hours);
  return {
    hours: isWeek(regular?.hours) ? regular.hours : {},
    is_24_7: regular?.is_24_7 === true,
    has_hours: known && regular?.has_hours !== false,
    raw: (known && regular?.raw) || '',
    layer: 'regular',
    season: null,
    confirmed: false,
  };
}

function ofSeason(season: SeasonHours): ResolvedOpenHours {
  const closed = season.closed === true;
  return {
    hours: !closed && isWeek(season.hours) ? season.hours : CLOSED_WEEK,
    is_24_7: !closed && season.is_24_7 === true,
    has_hours: true,
    raw: season.raw ?? (closed ? 'off' : ''),
    layer: 'season',
    season: { from: season.from, to: season.to },
    confirmed: !!season.confirmed_by,
  };
}

function observedOn(hours: ParsedOpenHours, date: string): ObservedHours | undefined {
  return listOf(hours.observations).find((seen) => {
    const [from, to] = [calendarDate(seen?.from), calendarDate(seen?.to)];
    return from && to && from <= date && date <= to;
  });
}

/** What was seen holds for its own date; the other weekdays keep what is known of them. */
function ofDate(base: ResolvedOpenHours, seen: ObservedHours, date: string): ResolvedOpenHours {
  const week: WeekHours = base.is_24_7
    ? Object.fromEntries(WEEK.map((day) => [day, [ALL_DAY]]))
    : base.has_hours
      ? base.hours
      : {};
  return {
    ...base,
    hours: { ...week, [weekdayKeyOf(date)]: listOf(seen.days?.[date]) },
    is_24_7: false,
    has_hours: true,
    layer: 'observation',
    confirmed: true,
  };
}

/** The week that holds on a date: what was seen then, else its season, else the year's own week. */
export function hoursForDate<T extends ParsedOpenHours | null | undefined>(
  hours: T,
  date?: unknown,
): T | ResolvedOpenHours {
  if (!hasSeasons(hours)) return hours;
  const day = calendarDate(date) ?? localToday();
  const seasons = seasonsOf(hours).filter((season) => covers(season, day.slice(5)));
  const season = seasons.find((one) => one.confirmed_by) ?? seasons[0];
  const base = season ? ofSeason(season) : ofYear(hours.regular);
  const seen = observedOn(hours, day);
  return seen ? ofDate(base, seen, day) : base;
}

/** For who may come in any season: the year's own week, where there is one. */
export function hoursOfYear(hours: ParsedOpenHours | null | undefined) {
  const year = hasSeasons(hours) ? ofYear(hours.regular) : null;
  return year?.has_hours ? year : hours;
}

type WithHours = Pick<PlanStop, 'parsedOpenHours'>;

export function stopOnDate<T extends WithHours>(stop: T, date?: string | null): T {
  const hours = date ? hoursForDate(stop.parsedOpenHours, date) : stop.parsedOpenHours;
  return hours === stop.parsedOpenHours ? stop : { ...stop, parsedOpenHours: hours };
}

const isTimetable = (hours: OpenHours | null | undefined): hours is { hours: WeekHours } =>
  hours?.is_24_7 !== true && hours?.has_hours !== false && isWeek(hours?.hours);

/** A place of which nobody knows the hours counts as open all day: `hasKnownHours` tells them apart. */
export const dayWindows = (hours: OpenHours | null | undefined, day: WeekdayKey): OpenWindow[] =>
  isTimetable(hours) ? listOf(hours.hours[day]) : [ALL_DAY];

export const hasKnownHours = (stop: WithHours): boolean => isTimetable(stop.parsedOpenHours);
