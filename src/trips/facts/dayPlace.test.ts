import type { Trip } from '@/records/trip';

import { dayPlaceOf } from './dayPlace';

test('a day keeps its number while a chapter before it is still to be written', () => {
  const chapter = (section_number: number, ...indexes: number[]) => ({
    id: section_number,
    section_number,
    day_itineraries: indexes.map((day_index) => ({ id: 100 + day_index, day_index })),
  });
  const trip: Trip = {
    id: 1,
    from_date: '2026-12-28',
    trip_sections: [chapter(1, 0, 1), chapter(2), chapter(3, 5, 6)],
  };
  const day = { id: 105, day_index: 5 };
  const place = dayPlaceOf(day, trip);
  expect(place).toMatchObject({ index: 5, total: 7, date: '2027-01-02' });
  expect([place.previous?.id, place.next?.id, place.chapter?.id]).toEqual([101, 106, 3]);
  expect(dayPlaceOf(day, null)).toMatchObject({ index: -1, total: 0, date: null });
});
