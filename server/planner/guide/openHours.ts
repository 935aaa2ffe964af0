import type { Season, Weekday, WeekHours } from './places.types';

/** Minutes after midnight; a close above 1440 is past midnight. */
export type Window = [open: number, close: number];

export interface DayFrame {
  /** "YYYY-MM-DD", or null in a plan without dates. */
  date: string | null;
  weekday: Weekday;
  /** "MM-DD"; a plan without dates stands in the middle of its month. */
  monthDay: string;
}

interface Opened {
  hours: WeekHours;
  seasons?: Season[];
}

/** Stands for the open weekday of a plan without dates: nearly everything is open on it. */
export const anyWeekday: Weekday = 'wed';

export const weekdays: Weekday[] = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'];

export function minutesOf(clock: string): number {
  const [hours, minutes] = clock.split(':').map(Number);
  return hours * 60 + minutes;
}

export function clockOf(minutes: number): string {
  const inDay = ((minutes % 1440) + 1440) % 1440;
  const pad = (value: number) => String(value).padStart(2, '0');
  return `${pad(Math.floor(inDay / 60))}:${pad(inDay % 60)}`;
}

export function parseWindow(text: string): Window {
  const [open, close] = text.split('-').map(minutesOf) as Window;
  return [open, close <= open ? close + 1440 : close];
}

function inSeason(season: Season, monthDay: string): boolean {
  return season.from <= season.to
    ? season.from <= monthDay && monthDay <= season.to
    : monthDay >= season.from || monthDay <= season.to;
}

export function windowsOn(place: Opened, day: DayFrame): Window[] {
  const season = place.seasons?.find((each) => inSeason(each, day.monthDay));
  if (season?.closed) return [];
  const all = place.hours === 'always' ? [[0, 2880] as Window] : weekWindows(place.hours, day);
  const last = season?.closes ? minutesOf(season.closes) : Infinity;
  return all
    .map(([open, close]): Window => [open, Math.min(close, last)])
    .filter(([open, close]) => close > open);
}

/** "Closed for rebuilding until 2030" */
export const isShut = ({ hours }: Opened): boolean =>
  hours !== 'always' && weekdays.every((day) => !hours[day].length);

/** The hours, of those at which a place is open, within which all of a visit is. */
export const windowFor = (windows: Window[], from: number, to: number): Window | undefined =>
  windows.find(([open, close]) => open <= from && to <= close);

/** "09:30", or nothing for a place without hours or one that never closes. */
export function firstOpening(place: object | Opened, day: DayFrame): string | undefined {
  if (!('hours' in place) || place.hours === 'always') return undefined;
  const [first] = windowsOn(place, day);
  return first && clockOf(first[0]);
}

/** Without a date the hours must hold on whichever open day the traveller comes. */
function weekWindows(hours: Record<Weekday, string[]>, day: DayFrame): Window[] {
  const own = hours[day.weekday].map(parseWindow);
  if (day.date || day.weekday !== anyWeekday) return own;
  const others = weekdays
    .map((each) => hours[each].map(parseWindow))
    .filter((each) => each.length > 0);
  // Whoever picks the day doesn't pick the one on which it is closed.
  const usual = own.length > 0 ? own : (others[0] ?? []);
  const common = usual.flatMap(([open, close]) => {
    const inside = others.map((windows) => windows.find(([from, to]) => from < close && to > open));
    const from = Math.max(open, ...inside.map((each) => each?.[0] ?? 0));
    const to = Math.min(close, ...inside.map((each) => each?.[1] ?? Infinity));
    return to - from >= 60 ? [[from, to] as Window] : [];
  });
  return common.length > 0 ? common : usual;
}

/** Without a date, the hours of a usual weekday, even where they aren't those of every open one. */
export const onMostDays = (day: DayFrame): DayFrame =>
  day.date ? day : { ...day, weekday: 'thu' };

/** The weekdays on which a place opens, but not for all of these hours. */
export const otherWeekdays = (place: Opened, from: number, to: number): Weekday[] => {
  const { hours } = place;
  if (hours === 'always') return [];
  const isOpen = (window: string) => {
    const [open, close] = parseWindow(window);
    return open <= from && to <= close;
  };
  return weekdays.filter((day) => hours[day].length > 0 && !hours[day].some(isOpen));
};

/** The weekdays on which a place never opens. */
export function closedWeekdays(place: Opened): Weekday[] {
  const { hours } = place;
  return hours === 'always' ? [] : weekdays.filter((day) => hours[day].length === 0);
}
