/*
 * Builds the PlannedDay record of one stay day: its stops, texts, hotel and route point. The stops
 * are the arrival's hubs and then the day's items without the breaks, so they stand in the order
 * of travel. One transport mode is chosen for the day and serves both the day itself and its route
 * point.
 */
import type { PlannedDay, PlannedStop } from './plan.types';
import { kilometres } from './distance';
import type { Journey } from './journey';
import { iconOf, placeRecord, withCountry, type GuidePlace } from './placeRecord';
import type { StayDay } from './planStay';
import { dayDetails, dayName, daySummary, escapeHtml } from './dayTexts';

export const modeIcons = {
  walking: '🚶',
  bike: '🚲',
  bus: '🚌',
  train: '🚆',
  car: '🚗',
  plane: '✈️',
  boat: '⛴️',
};

/** The way that leads to a new town on the first day there. */
export interface Arrival {
  journey: Journey;
  hubs: PlannedStop[];
  /** "From Rome to Florence" */
  title: string;
  text: string;
}

/**
 * An arrival outranks a day trip, and a day trip outranks the distances between the spots.
 */
function modeOf(stay: StayDay, arrival: Arrival | null): keyof typeof modeIcons {
  if (arrival) return arrival.journey.mode;
  const trip = stay.items.find(({ what }) => what.type === 'day_trip')?.what;
  if (trip?.type === 'day_trip') return trip.place.travel;
  const spots = stay.items.flatMap((item) => (item.at ? [item.at] : []));
  const legs = spots.slice(1).map((spot, index) => kilometres(spots[index]!, spot));
  // The longest leg decides: legs of 0.8 and 3.1 give bus, 0.8 and 2.0 walking. With fewer than
  // two spots there are no legs, and the 0 gives walking.
  return Math.max(0, ...legs) > 2.2 ? 'bus' : 'walking';
}

export function plannedDay(
  stay: StayDay,
  index: number,
  arrival: Arrival | null,
  namesTaken: Set<string>,
): PlannedDay {
  const { city, hotel } = stay;
  const places = stay.items.flatMap(({ what }): GuidePlace[] =>
    what.type === 'break' ? [] : [what],
  );
  const stops = [...(arrival?.hubs ?? []), ...places.map((found) => placeRecord(found, city))];
  const sleep = placeRecord({ type: 'hotel', place: hotel }, city);
  // Dinner is no end of a day: sight, sight, restaurant ends at the second sight. A day of
  // restaurants alone ends at the last one, and a day without places at the hotel.
  const end = places.filter((found) => found.type !== 'restaurant').at(-1) ?? places.at(-1);
  const mode = modeOf(stay, arrival);
  // A stay of kind 'journey' must come with an arrival, whose title becomes the name.
  const name = stay.kind === 'journey' ? arrival!.title : dayName(stay, namesTaken);
  const way = arrival ? `<p>${escapeHtml(arrival.text)}</p>` : '';
  return {
    day_index: index + 1,
    day_number: index + 1,
    date: stay.day.date,
    name,
    en_name: name,
    summary: daySummary(stay),
    en_description: daySummary(stay),
    details: way + dayDetails(stay),
    trip_region: withCountry(city.city, city.country),
    destinations: stops,
    stops_count: stops.length,
    transportation_mode: mode,
    transportation_mode_icon: modeIcons[mode],
    location_to_start: arrival?.hubs[0] ?? sleep,
    location_for_sleep: sleep,
    route_point: {
      ...(end ? placeRecord(end, city) : sleep),
      icon_name: end ? iconOf(end) : 'bed',
      leg_transportation_mode: mode,
    },
  };
}
