/*
 * Checks what surrounds the search for an order: how a visit is timed and scored, how a plan
 * becomes input for the optimizer, and where a new stop is put into a day. The timing cases vary
 * only the arrival at one stop and what binds it to an hour. The insertion cases place stops along
 * one parallel, so that the nearest gap can be read from the longitudes.
 */
import type { OpenWindow } from '@/records/destination';
import type { TripStop } from '@/records/trip';

import type { OfflineDayPlan } from '../timing/timing.types';
import { optimizerInputFromPlan } from './optimizerInput';
import type { OptimizerStop } from './routeModel';
import { scoreOrder } from './scoreOrder';
import { bestInsertIndex, insertionStopsForDay, insertionStopsForDraft } from './stopInsertion';

/** The second stop is reached by car after two minutes, at `arrival`. */
const scoreAt = (arrival: number, second: Partial<OptimizerStop>) => {
  const place = { lat: 40, lng: 10 };
  // The first stop is closed but raises no alert, as nobody has to be let in where the day starts.
  // The last has no hours, so alerts and waits come from b alone.
  const stops = [
    { id: 'a', ...place, windows: [] },
    { id: 'b', ...place, ...second },
    { id: 'c', ...place },
  ];
  // The visit at the start takes no time, so leaving two minutes before `arrival` is enough.
  const { alerts, waitSeconds } = scoreOrder({ stops, dayStartMinutes: arrival - 2 }, [
    'a',
    'b',
    'c',
  ]);
  return { alerts, waitSeconds };
};
/**
 * Closing at 1020 less the 30 minutes that a visit needs makes 990 the last entry.
 */
const windows: OpenWindow[] = [[540, 1020]];

// 610 is still in time for a booking at 600 and 611 is not. Coming at 580 means a wait of 20
// minutes, or 1200 s. The window from 600 to 620 would have its last entry at 590, before it
// opens, so it is dropped and the place counts as closed.
test.each<[string, number, Partial<OptimizerStop>, number, number]>([
  ['a booking within its grace', 610, { bookingMinutes: 600 }, 0, 0],
  ['a booking after it', 611, { bookingMinutes: 600 }, 1, 0],
  ['a booking too early', 580, { bookingMinutes: 600 }, 0, 1200],
  ['the last entry', 990, { windows }, 0, 0],
  ['after the last entry', 991, { windows }, 1, 0],
  ['before the opening', 520, { windows }, 0, 1200],
  ['a window too short to enter', 600, { windows: [[600, 620]] }, 1, 0],
  ['a closed day', 600, { windows: [] }, 1, 0],
  ['a place of unknown hours', 1300, { windows: null }, 0, 0],
])('%s', (_, arrival, second, alerts, waitSeconds) => {
  expect(scoreAt(arrival, second)).toEqual({ alerts, waitSeconds });
});

// One order is too short, one repeats a stop, and one names a stop that doesn't exist.
test('an order has to name every stop once', () => {
  const stops = ['a', 'b'].map((id) => ({ id, lat: 0, lng: 0 }));
  for (const order of [['a'], ['a', 'a'], ['a', 'x']])
    expect(() => scoreOrder({ stops }, order)).toThrow('order must list every stop once');
});

test('a plan is read with the hours of its date, and its stations stay', () => {
  // The date of the plan is a Sunday, so the hours of Monday must not turn up in the windows.
  const week = { hours: { su: [[540, 600]], mo: [[0, 60]] } };
  const stops = ['hotel', 'museum', 'station', 'tour', 'bed'].map((stopKey) => ({
    id: null,
    stopKey,
    name: stopKey,
    latitude: 45,
    longitude: 9,
    parsedOpenHours: stopKey === 'museum' ? week : null,
    ...(stopKey === 'tour' && { planned: { from: 900, to: 930, is_written: true } }),
  }));
  // What makes a stop part of the journey is read from this map, not from the plan's own stop.
  const stopsByKey = new Map([['station', { transit_hub_type: 'train_station' }]]);
  const plan = { date: '2024-06-02', transportMode: '', stops, stopsByKey } as OfflineDayPlan;
  // An empty transport mode falls back to the car, and the numbers given as ids come out as
  // strings.
  const input = optimizerInputFromPlan(plan, { tddIds: [1, 2, 3, 4, 5] });
  expect(input.mode).toBe('car');
  expect(input.stops).toMatchObject([
    { id: '1', fixed: 'start' },
    { id: '2', fixed: undefined, windows: [[540, 600]] },
    { id: '3', fixed: 'journey', windows: null },
    { id: '4', fixed: undefined, bookingMinutes: 900, visitMinutes: 30 },
    { id: '5', fixed: 'end' },
  ]);
  // One id for five stops can't be matched by place, so it throws.
  expect(() => optimizerInputFromPlan(plan, { tddIds: [1] })).toThrow('must line up');
});

/** Along a parallel, a tenth of a degree being some eight kilometres. */
const at = (longitude: number | null, more: TripStop = {}): TripStop => ({
  latitude: longitude === null ? null : 45,
  longitude,
  ...more,
});
const airport = { types: ['airport'] };
const station = { transit_hub_type: 'train_station' } as const;
const show = { booking: { source: 'reservation', kind: 'show', start_time: '10:40' } };
/**
 * Its kind is not that of a train: the stop counts as a station by its hub type, which the case
 * adds.
 */
const train = { booking: { source: 'reservation', kind: 'other', start_time: '08:40' } };

// The number is the index that the new stop gets: 1 puts it between the first two. Except on days
// of one stop or behind a last station, it stays before the last stop. In the case of the show,
// 1.3 lies between 1.2 and 1.4, but a visit there could miss the start at 10:40, so it goes behind
// the show, at 3, though that leads back a tenth of a degree.
test.each<[string, TripStop[], TripStop | null, number]>([
  ['an empty day', [], at(1), 0],
  ['a day of one stop', [at(1)], at(1), 1],
  ['nowhere', [at(1), at(1.1), at(1.2)], at(0, { latitude: 0 }), 2],
  ['between its neighbours', [at(1), at(1.2), at(1.4), at(1.6)], at(1.1), 1],
  ['the later of two equal gaps', [at(1), at(1), at(1)], at(1), 2],
  ['after a stop that nobody can place', [at(1), at(null), at(1.4)], at(1.1), 2],
  ['the town that one flies to', [at(1, airport), at(5), at(5.2)], at(4.9), 2],
  ['the town that one flies from', [at(1, airport), at(1.3, { is_airport: true })], at(1.1), 0],
  ['the town of the last station', [at(1), at(1.2, station), at(3, station)], at(2.9), 3],
  [
    'the town that one leaves, rather than in time for a booked train',
    [at(1, { ...station, ...train }), at(3, station), at(3.1), at(3.2)],
    at(1.1),
    0,
  ],
  [
    'a detour rather than a missed show',
    [at(1), at(1.2), at(1.4, show), at(1.6), at(1.8)],
    at(1.3),
    3,
  ],
])('a new stop goes into %s', (_, stops, point, expected) => {
  expect(bestInsertIndex(insertionStopsForDay(stops), point)).toBe(expected);
});

// These are the stops of the case with the show. Without its hour to keep, the new stop goes where
// it adds no way, between 1.2 and 1.4.
test('a draft of a day has no bookings to keep', () => {
  const draft = [at(1), at(1.2), at(1.4, show), at(1.6), at(1.8)];
  expect(bestInsertIndex(insertionStopsForDraft(draft), at(1.3))).toBe(2);
});
