/*
 * Supplies tests with trips that need no backend. The two samples pair a list of days with a route
 * of one stop per day, tied together by id, and either pair can go straight into a film script.
 * `wholeFilm` then turns such a script into a film whose legs all have segments.
 */
import { straightSegment } from '@/maps/legs/segments';
import type { DayItinerary, RoutePoint } from '@/records/trip';

import { buildFilm } from './buildFilm';

/** Where twelve days in Italy end. */
const ITALY: [name: string, latitude: number, longitude: number][] = [
  ['Trevi', 41.9, 12.483],
  ['Vatican', 41.902, 12.453],
  ['Trastevere', 41.889, 12.47],
  ['Pantheon', 41.899, 12.477],
  ['Duomo', 43.773, 11.256],
  ['Uffizi', 43.768, 11.255],
  ['Siena', 43.318, 11.331],
  ['Pitti', 43.765, 11.25],
  ['Rialto', 45.438, 12.336],
  ['Murano', 45.458, 12.353],
  ['San Marco', 45.434, 12.338],
  ['Milan', 45.464, 9.19],
];

/**
 * Ids count from 1, so the stop at index `i` belongs to day `i + 1`; the routes below rely on it.
 */
const daysOf = (count: number, more: Partial<DayItinerary> = {}): DayItinerary[] =>
  Array.from({ length: count }, (_, i) => ({ id: i + 1, name: `Day ${i + 1}`, ...more }));

export const italy = {
  days: daysOf(ITALY.length, { transportation_mode: 'train', transportation_mode_icon: '🚆' }),
  route: ITALY.map(([name, latitude, longitude], i): RoutePoint => {
    return { name, latitude, longitude, day_itinerary_id: i + 1 };
  }),
};

/** Stops on the equator, at these longitudes. A day each. */
export const alongEquator = (...longitudes: (number | null)[]) => ({
  days: daysOf(longitudes.length),
  route: longitudes.map((longitude, i): RoutePoint => {
    // A null longitude makes the latitude null too, so that stop has no position at all.
    return { name: `${i}`, latitude: longitude && 0.001, longitude, day_itinerary_id: i + 1 };
  }),
});

type Script = Parameters<typeof buildFilm>[0];

/** A film whose ways are known: straight ones, where the script has no others. */
export function wholeFilm(script: Script) {
  // A first build, only to learn which stops the film keeps and where; the position's coordinates
  // win over the point's.
  const stops = buildFilm(script).stops.map(({ point, position }) => ({ ...point, ...position }));
  const segments = stops.slice(1).map((to, i) => straightSegment(i, stops[i], to));
  // The script is spread last, so segments of its own replace the straight ones.
  return buildFilm({ segments, ...script });
}
