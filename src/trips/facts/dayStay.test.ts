import type { DayItinerary, TripStop } from '@/records/trip';

import { type DayStay, stayNights, tonightIndexOf } from './dayStay';

const day = (stay: DayStay | null, index = 1): DayItinerary =>
  ({ id: index, day_index: index, stay }) as DayItinerary;
const stop = (key: string, row?: number): TripStop => ({
  stop_key: key,
  trip_day_destination_id: row,
});

test.each<[string, DayStay | null, TripStop[], number]>([
  ['no stay', null, [stop('d:1')], -1],
  ['a stay that is not on the map', { located: false, stop_key: 'd:1' }, [stop('d:1')], -1],
  ['the last visit of the hotel', { stop_key: 'd:1' }, [stop('d:1'), stop('d:2'), stop('d:1')], 2],
  [
    'the row decides, not the place',
    { trip_day_destination_id: 5, stop_key: 'd:1' },
    [stop('d:2', 5), stop('d:1', 6)],
    0,
  ],
  [
    'the place decides where rows have no ids',
    { trip_day_destination_id: 5, stop_key: 'd:1' },
    [stop('d:2'), stop('d:1')],
    1,
  ],
  [
    'a stop that stands for several rows',
    { trip_day_destination_id: 12 },
    [{ trip_day_destination_ids: ['11', '12'] as unknown as number[] }, stop('d:9', 13)],
    0,
  ],
])("tonight's stop: %s", (_, stay, stops, index) => {
  expect(tonightIndexOf(day(stay), stops)).toBe(index);
});

test('nights in a row at one place are one stay', () => {
  const hotel = { place_key: 'h' };
  const days = [
    day({}, 1),
    day(hotel, 2),
    day(hotel, 3),
    day(hotel, 4),
    day(hotel, 6),
    day(null, 7),
  ];
  const nights = [1, 3, 6, 7].map((index) => stayNights(days, index));
  expect(nights).toEqual([{ from: 1, to: 1 }, { from: 2, to: 4 }, { from: 6, to: 6 }, null]);
});

test('a night that isn’t booked is no part of the booking beside it', () => {
  const hotel = { place_key: 'h', source: 'suggested' };
  const [one, other] = ['A', 'B'].map((confirmation_number) => ({
    ...hotel,
    source: 'booking',
    confirmation_number,
  }));
  const days = [one, one, one, hotel, other].map((stay, i) => day(stay, i + 1));
  const nights = [1, 4, 5].map((index) => stayNights(days, index));
  expect(nights).toEqual([
    { from: 1, to: 3 },
    { from: 4, to: 4 },
    { from: 5, to: 5 },
  ]);
});
