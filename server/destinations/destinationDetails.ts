import type {
  DestinationDetails,
  OpenWindow,
  ParsedOpenHours,
} from '../../src/records/destination';
import { parseWindow, weekdays } from '../planner/guide/openHours';
import { cityOf, placeById } from '../planner/guide/places';
import type {
  CityRecord,
  Restaurant,
  Season,
  Sight,
  WeekHours,
} from '../planner/guide/places.types';

const priceLevels = [
  'PRICE_LEVEL_FREE',
  'PRICE_LEVEL_INEXPENSIVE',
  'PRICE_LEVEL_MODERATE',
  'PRICE_LEVEL_EXPENSIVE',
  'PRICE_LEVEL_VERY_EXPENSIVE',
];

const weekdayNames = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];

function hoursText(hours: WeekHours): string {
  if (hours === 'always') return 'Always open';
  return weekdays
    .map((day, index) => `${weekdayNames[index]}: ${hours[day].join(', ') || 'Closed'}`)
    .join('\n');
}

function timetable(hours: WeekHours, closes?: string) {
  if (hours === 'always') return { is_24_7: true, has_hours: true, hours: {}, raw: '24/7' };
  const last = closes ? parseWindow(`00:00-${closes}`)[1] : Infinity;
  const windows = (day: (typeof weekdays)[number]) =>
    hours[day]
      .map(parseWindow)
      .map(([open, close]): OpenWindow => [open, Math.min(close, last)])
      .filter(([open, close]) => close > open);
  return {
    is_24_7: false,
    has_hours: true,
    hours: Object.fromEntries(weekdays.map((day) => [day.slice(0, 2), windows(day)])),
    raw: hoursText(hours),
  };
}

function parsedHours(place: { hours: WeekHours; seasons?: Season[] }): ParsedOpenHours {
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

const lines = (...texts: (string | undefined)[]) => texts.filter(Boolean).join('\n\n') || null;

const facts = (place: Sight | Restaurant, city: CityRecord): DestinationDetails => ({
  open_hours: hoursText(place.hours),
  parsed_open_hours: parsedHours(place),
  timezone: city.timezone,
  price_level: priceLevels[place.price] ?? null,
});

/** The guide to one place, or null where there is none. */
export function destinationDetails(id: number): DestinationDetails | null {
  const found = placeById(id);
  const city = cityOf(id);
  if (!found || !city) return null;
  if (found.type === 'restaurant') {
    const { name, cuisine, area, summary } = found.place;
    return {
      ...facts(found.place, city),
      ways_explore: `**${name}** · ${cuisine}, ${area}\n\n${summary}`,
    };
  }
  if (found.type !== 'sight' && found.type !== 'day_trip') return null;
  const sight = found.place;
  const travel =
    found.type === 'day_trip'
      ? `**Getting there:** about ${found.place.travel_minutes} minutes by ${found.place.travel} from ${city.city}.`
      : undefined;
  const time = `**Time to plan:** about ${sight.minutes} minutes.`;
  return {
    ...facts(sight, city),
    ways_explore: lines(sight.summary, travel, time),
    history: sight.history ?? null,
    photo_spots: sight.photo_spots ?? null,
    tips: lines(sight.tips, sight.closed_note && `**Opening:** ${sight.closed_note}`),
    food: sight.food ?? null,
  };
}
