import type { DayItinerary, RoutePoint } from '@/records/trip';

import { canBeAtSea, stopNamesForConfirm } from './daysAtSea';
import { atSeaForMarker, daysForMarker, stopIndicesForMarker } from './markerStops';

const day = (id: number, more: Partial<DayItinerary> = {}): DayItinerary => ({
  id,
  day_index: id - 10,
  ...more,
});
const days = [11, 12, 13, 14, 15].map((id) => day(id));
const of = (day_itinerary_id: number | null, name?: string): RoutePoint => ({
  day_itinerary_id,
  name,
});

test.each<[string, number[], RoutePoint[], number[]]>([
  ['each day once and in order', [4, 1, 2], [of(15), of(12), of(12)], [12, 15]],
  ['a point without a day counts by its place', [2], [of(null)], [13]],
  ['and so does one of a day that is gone', [2], [of(99)], [13]],
  ['a place behind the last day is none', [9], [of(null)], []],
])('the days of a marker: %s', (_, indices, points, ids) => {
  expect(daysForMarker(indices, points, days).map(({ id }) => id)).toEqual(ids);
});

const sea = (id: number | null): RoutePoint => ({ day_itinerary_id: id, is_at_sea: true });

test.each<[string, RoutePoint, RoutePoint[], ReturnType<typeof atSeaForMarker>]>([
  ['no sea', of(12), [], null],
  [
    'the last stop before and the first after it, past days without any',
    sea(14),
    [of(12, 'Rome'), of(12, 'Naples'), sea(13), sea(14), of(15, 'Palermo'), of(15, 'Cefalù')],
    { dayId: 14, from: 'Naples', to: 'Palermo' },
  ],
  [
    'no port before the first day',
    sea(11),
    [of(12, 'Rome')],
    { dayId: 11, from: null, to: 'Rome' },
  ],
  ['a day that nobody knows', sea(99), [of(12, 'Rome')], { dayId: 99, from: null, to: null }],
])('a day at sea: %s', (_, point, route, found) => {
  expect(atSeaForMarker([point], days, route)).toEqual(found);
});

test.each<[string, number[], RoutePoint[], number[]]>([
  ['the key decides, not the place', [0], [{ stop_key: 'd:4', name: 'Alfama' }], [3]],
  ['the name, where there is no id', [3], [{ name: 'Alfama' }], [0]],
  ['a stop that is passed twice counts where it comes first', [2], [{ stop_key: 'd:1' }], [0]],
  ['an unknown one counts by its place', [1], [{ id: 77 }], [1]],
  ['which may lie behind the last', [7], [{ id: 77 }], []],
  ['several, each once', [3, 0, 2], [{ id: 4 }, { id: 1 }, { id: 1 }], [0, 3]],
])('the stops of a marker: %s', (_, indices, points, found) => {
  const stops = [
    { id: 1, stop_key: 'd:1', name: 'Alfama' },
    { id: 2, name: 'Belém Tower' },
    { id: 1, stop_key: 'd:1', name: 'Alfama' },
    { id: 4, stop_key: 'd:4' },
  ];
  expect(stopIndicesForMarker(indices, points, stops)).toEqual(found);
});

test('a day can be at sea between two nights aboard', () => {
  const aboard = { overnight_aboard: true };
  const cruise = [day(1, aboard), day(2, aboard), day(3), day(4, { at_sea: true })];
  expect(cruise.map((_, index) => canBeAtSea(cruise, index))).toEqual([false, true, false, true]);
});

test('a question names the first stops, and counts the others', () => {
  const stops = ['Rome', null, 'Naples', 'Bari'].map((name) => ({ name }));
  expect(stopNamesForConfirm(stops, 2)).toEqual({ names: 'Rome, Naples', more: 1 });
});
