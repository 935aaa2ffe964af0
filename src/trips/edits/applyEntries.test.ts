/*
 * Checks how waiting changes are laid over a day on the phone, and how a day from the backend is
 * merged into the saved copy. Small builders make days, stops and queue entries, applyEntriesToDay
 * works on them, and the results are compared as short strings or by the fields at stake. No
 * server or queue takes part, so a failure here points at the calculation itself.
 */
import type { DayItinerary, TripStop } from '@/records/trip';

import { mergeServerDay } from '../copies/savedDays';
import { applyEntriesToDay } from './applyEntries';
import type { PlaceQueueEntry, PlaceWriteRequest } from './placeEdit.types';

/**
 * The row number serves as both id and trip_day_destination_id, so remove(2) and order(2, 1) can
 * name a stop by the number it was built with.
 */
const stop = (name: string, row: number, more: Partial<TripStop> = {}): TripStop => ({
  id: row,
  name,
  trip_day_destination_id: row,
  ...more,
});
const PLACE = { name: 'New', icon_key: 'tent', latitude: 1, longitude: 2, source: 'pin' } as const;
/**
 * Each entry has the client key k unless told otherwise. A stop with that same key counts as the
 * one this entry has already added.
 */
const entry = (request: PlaceWriteRequest, more: Partial<PlaceQueueEntry> = {}) =>
  ({ client_key: 'k', pendingStopKey: 'c:p-k', request, ...more }) as PlaceQueueEntry;
/**
 * Start and bed are the same objects as the first and last stop unless more replaces them. The
 * route segments are there so that a test can see them dropped.
 */
const day = (destinations: TripStop[], more: Partial<DayItinerary> = {}): DayItinerary => ({
  id: 1,
  day_index: 1,
  destinations,
  location_to_start: destinations[0] ?? null,
  location_for_sleep: destinations.at(-1) ?? null,
  route_segments: [1],
  ...more,
});
const AIRPORT = { is_airport: true, transit_hub_type: 'airport' } as const;
const [A, B, C] = [stop('A', 1), stop('B', 2), stop('C', 3)];
const add = (position?: number): PlaceWriteRequest => ({
  kind: 'add',
  dayId: 1,
  place: PLACE,
  position,
});
const remove = (row: number): PlaceWriteRequest => ({
  kind: 'remove',
  dayId: 1,
  tripDayDestinationId: row,
});

const order = (...rows: number[]): PlaceWriteRequest => ({
  kind: 'reorder',
  dayId: 1,
  order: rows,
});

/** The stops, with where the day starts and ends. */
function told(after: DayItinerary): string {
  const { location_to_start: start, location_for_sleep: bed } = after;
  const names = (after.destinations ?? []).map(({ name }) => name).join(' ');
  return `${start?.name ?? '-'} > ${names} > ${(typeof bed === 'object' && bed?.name) || '-'}`;
}

// Each row reads as start > stops > bed. Without a position, a new stop goes before the last one
// when there are two or more: A B C becomes A B New C, while a single A becomes A New. Positions
// outside the list are clamped, so 10 with two stops means 2, and -2 means 0. Where rowsBefore is
// given, it wins over the position.
test.each([
  ['the first stop is where a day starts and ends', day([]), add(), 'New > New > New'],
  ['after a single stop', day([A]), add(), 'A > A New > New'],
  ['before the bed', day([A, B, C]), add(), 'A > A B New C > C'],
  ['beyond the end', day([A, B]), add(10), 'A > A B New > New'],
  ['before the beginning', day([A, B]), add(-2), 'New > New A B > B'],
  [
    'behind a place that was taken back',
    day([A, B]),
    { ...add(2), rowsBefore: [1, 'gone'] } as PlaceWriteRequest,
    'A > A New B > B',
  ],
  [
    'from one airport to another',
    day([A, B], { location_to_start: stop('X', 8), location_for_sleep: stop('Y', 9, AIRPORT) }),
    add(2),
    'X > A B New > Y',
  ],
  [
    'dinner comes after the bed',
    day([A, B, C], { location_for_sleep: B, stay: { trip_day_destination_id: 2 } }),
    add(0),
    'New > New A B C > B',
  ],
  ['a night aboard stays', day([A], { overnight_aboard: true }), add(1), 'A > A New > A'],
  ['the bed goes', day([A, B, C]), remove(3), 'A > A B > B'],
  [
    'nobody sleeps at an airport',
    day([stop('X', 9, { is_airport: true }), B]),
    remove(2),
    'X > X > -',
  ],
  [
    'the morning begins in the bed of the night',
    day([A, B, C], { location_to_start: C }),
    add(0),
    'C > New A B C > C',
  ],
  ['also where nothing else was planned', day([A]), add(0), 'A > New A > A'],
  ['a row that is not there', day([A, B]), remove(7), 'A > A B > B'],
  ['another first stop', day([A, B, C]), order(2, 1, 3), 'B > B A C > C'],
  [
    'in another order, a day still comes from elsewhere and has no bed',
    day([A, B], { location_to_start: stop('X', 8), location_for_sleep: null }),
    order(2, 1),
    'X > B A > -',
  ],
])('%s', (_, before, request, expected) => {
  expect(told(applyEntriesToDay(before, [entry(request)]))).toBe(expected);
});

test('in another order a stop is still closed that day, but no longer reached too late', () => {
  const closed = { issue: 'closed_on_day' };
  const timing_alerts = [{ issue: 'arrives_after_closing' }, closed];
  const after = applyEntriesToDay(day([A, B], { timing_alerts }), [entry(order(2, 1))]);
  expect(after.timing_alerts).toEqual([closed]);
});

// The leave times start as 540, 541 and 542. In the order 1, 3, 2 only A keeps its predecessor,
// which is none. Without A, B has lost its predecessor but C still follows B and keeps 542. With a
// new stop at 1, B follows that one and loses its time.
test('who comes from another stop than before sets out at another time', () => {
  const stops = [A, B, C].map((one, i) => ({
    ...one,
    visit: { from: 600, to: 660, leave: 540 + i },
  }));
  const leaving = (request: PlaceWriteRequest) =>
    applyEntriesToDay(day(stops), [entry(request)]).destinations!.map(({ visit }) => visit?.leave);
  expect(leaving(order(1, 3, 2))).toEqual([540, undefined, undefined]);
  expect(leaving(remove(1))).toEqual([undefined, 542]);
  expect(leaving(add(1))).toEqual([540, undefined, undefined, 542]);
});

// Removing row 1 of a stop that holds rows 1 and 5 leaves the stop on the day with row 5. The
// route segments go all the same.
test('a stop that stands for two rows keeps the other one', () => {
  const merged = stop('A', 1, { trip_day_destination_ids: [1, 5] });
  const after = applyEntriesToDay(day([merged, B]), [entry(remove(1))]);
  expect(after.destinations![0]).toMatchObject({ trip_day_destination_id: 5 });
  expect(after).not.toHaveProperty('route_segments');
});

// The stop on the day has the entry's client key. Adding it again changes nothing, so the very
// same day object comes back, which toBe checks. With removeAfterSync the stop is found by that
// key and taken out.
test('what has arrived without an answer shows once, and not at all when it was taken back', () => {
  const arrived = day([A, stop('New', 8, { stop_key: 'c:8', client_key: 'k' }), B]);
  expect(applyEntriesToDay(arrived, [entry(add())])).toBe(arrived);
  const after = applyEntriesToDay(arrived, [entry(add(), { removeAfterSync: true })]);
  expect(told(after)).toBe('A > A B > B');
});

test('a place takes over the row, its booking, and for want of a name that of the planned stop', () => {
  const booked = stop('Museum', 4, { booking: { kind: 'show' }, start: true, sleep: false });
  const place = { ...PLACE, name: ' ' };
  const request = { kind: 'set_place', dayId: 1, tripDayDestinationId: 4, place } as const;
  const { destinations, location_to_start } = applyEntriesToDay(day([booked, B]), [entry(request)]);
  expect(destinations![0]).toMatchObject({
    name: 'Museum',
    unnamed: false,
    pending_sync: true,
    stop_key: 'c:p-k',
    trip_day_destination_id: 4,
    booking: { kind: 'show' },
    start: true,
  });
  expect(location_to_start).not.toHaveProperty('booking');
});

// The pictures are compared by identity: the saved array with its localPath has to survive an
// empty one from the backend, even though the stop has moved. The route is left out of the answer
// on purpose, and the saved one must not live on.
test('the backend’s day keeps the pictures that are on the phone, and its place among the days', () => {
  const photos = [{ url: 'a', localPath: 'file' }];
  const saved = day([stop('A', 1, { photos_with_attribution: photos })]);
  const stops = [B, stop('A', 1, { photos_with_attribution: [] })];
  const { route_segments: _way, ...server } = day(stops, { day_index: 2 });
  const merged = mergeServerDay(saved, server);
  expect(merged.destinations![1].photos_with_attribution).toBe(photos);
  expect(merged).not.toHaveProperty('route_segments');
  // The copy would hold this day twice, and the one that had its place no more.
  expect(merged.day_index).toBe(1);
});
