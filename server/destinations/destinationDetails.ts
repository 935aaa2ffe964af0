/*
 * Puts together what the app shows about one place, from the records of the planner's guide.
 * Restaurants get a short text, sights and day trips a longer one in several parts, and all of
 * them share the hours, time zone and price level from `facts`. The texts are Markdown, and a part
 * that the guide lacks is left out or null.
 */
import type { DestinationDetails } from '../../src/records/destination';
import { hoursText, parsedHours } from '../planner/guide/hoursRecord';
import { cityOf, placeById } from '../planner/guide/places';
import type { CityRecord, Restaurant, Sight } from '../planner/guide/places.types';

/**
 * The place in this list is the guide's `price`: 0 is free, 4 is very expensive, and a number
 * outside of it becomes null.
 */
const priceLevels = [
  'PRICE_LEVEL_FREE',
  'PRICE_LEVEL_INEXPENSIVE',
  'PRICE_LEVEL_MODERATE',
  'PRICE_LEVEL_EXPENSIVE',
  'PRICE_LEVEL_VERY_EXPENSIVE',
];

/**
 * Missing and empty texts drop out before joining, so no blank paragraphs arise; where none is
 * left, the empty result turns into null.
 */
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
  // Stays undefined for a plain sight, and `lines` then leaves the paragraph out.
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
