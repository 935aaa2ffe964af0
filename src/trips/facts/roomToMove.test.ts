/*
 * Checks the span of positions that each stop of a day may be moved within. Every row lists the
 * stops, then one "from-to" for each of them, with "-" for a stop that keeps its place.
 */
import type { TripStop } from '@/records/trip';

import { roomsToMove } from './roomToMove';

const town = { types: ['locality'] };
/**
 * A drive that ends here: the stop keeps its place and bounds the others, although it is no
 * station.
 */
const byCar: TripStop = { ...town, visit: { from: 720, to: 720, way: 150 } };
const outOfTown: TripStop = { types: ['palace'], visit: { from: 570, to: 870, way: 60 } };
const quarterAfterIt: TripStop = {
  types: ['neighborhood', 'sublocality'],
  visit: { from: 930, to: 990, way: 60 },
};
const station: TripStop = { transit_hub_type: 'train_station' };
/**
 * A `way` on the visit makes a station the end of a journey; without one it can be the start. Only
 * start, then end, lets the stop between them out: 0-2.
 */
const arrival: TripStop = { ...station, visit: { from: 645, to: 645, way: 95 } };
const stationToSee: TripStop = { types: ['train_station', 'tourist_attraction'] };

test.each<[string, TripStop[], string]>([
  ['nothing passes a train', [{}, {}, station, station, {}, {}, {}], '0-1 0-1 - - 4-5 4-5 -'],
  ['what is between its two ends gets out', [station, {}, arrival, {}, {}], '- 0-2 - - -'],
  ['but not who changes trains', [arrival, {}, {}, arrival, {}], '- 1-2 1-2 - -'],
  ['nor the end of a drive', [byCar, {}, {}, {}], '- 1-2 1-2 -'],
  ['a trip out of town may change places', [outOfTown, quarterAfterIt, town, {}], '0-2 0-2 0-2 -'],
  ['and so may a station that one looks at', [stationToSee, {}, {}], '0-1 0-1 -'],
  ['one stop alone has nowhere to go', [{}, station, {}], '- - -'],
])('%s', (_, stops, expected) => {
  const rows = stops.map((stop, row) => ({ ...stop, trip_day_destination_id: row }));
  // The last row is the night's stay, hence the "-" at the end of each expectation.
  const day = { id: 1, stay: { trip_day_destination_id: stops.length - 1 } };
  const rooms = roomsToMove(day, rows).map((room) => (room ? `${room.from}-${room.to}` : '-'));
  expect(rooms.join(' ')).toBe(expected);
});
