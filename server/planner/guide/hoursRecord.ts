/*
 * Turns the guide's weekly hours into the record that the app reads, with a text for people beside
 * the windows. A place with seasons gets its timetable once for the year and once more for each
 * season, closed or cut to an earlier end.
 */
import type { OpenWindow, ParsedOpenHours } from '../../../src/records/destination';
import { parseWindow, weekdays } from './openHours';
import type { Season, WeekHours } from './places.types';

const weekdayNames = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];

export function hoursText(hours: WeekHours): string {
  if (hours === 'always') return 'Always open';
  return weekdays
    .map((day, index) => `${weekdayNames[index]}: ${hours[day].join(', ') || 'Closed'}`)
    .join('\n');
}

function timetable(hours: WeekHours, closes?: string) {
  if (hours === 'always') return { is_24_7: true, has_hours: true, hours: {}, raw: '24/7' };
  // Infinity leaves the closing times as they are. With "17:00", a window 09:00-18:00 ends at
  // 17:00, and one 18:00-22:00 is dropped, as it would end before it starts.
  const last = closes ? parseWindow(`00:00-${closes}`)[1] : Infinity;
  const windows = (day: (typeof weekdays)[number]) =>
    hours[day]
      .map(parseWindow)
      .map(([open, close]): OpenWindow => [open, Math.min(close, last)])
      .filter(([open, close]) => close > open);
  // The days are keyed by their first two letters.
  return {
    is_24_7: false,
    has_hours: true,
    hours: Object.fromEntries(weekdays.map((day) => [day.slice(0, 2), windows(day)])),
    raw: hoursText(hours),
  };
}

/** When a place is open, as the app gets it. */
export function parsedHours(place: { hours: WeekHours; seasons?: Season[] }): ParsedOpenHours {
  const regular = timetable(place.hours);
  if (!place.seasons) return regular;
  return {
    version: 2,
    // The year's own timetable stands here too, for readers that know no seasons.
    ...regular,
    regular,
    seasons: place.seasons.map(({ from, to, closed, closes }) =>
      closed ? { from, to, closed: true } : { from, to, ...timetable(place.hours, closes) },
    ),
    observations: [],
  };
}
