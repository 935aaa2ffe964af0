import { kilometres } from '../guide/distance';
import type { Window } from '../guide/openHours';
import { orderDay, type DayItem } from './orderDay';

const hotel = { lat: 38.71, lng: -9.15 };
const bounds = { start: 540, end: 1410, hotel };

/** Stops along a street, which were written down in another order. */
const street = (count: number): DayItem<number>[] =>
  Array.from({ length: count }, (_, i) => (i * 7) % count).map((what) => ({
    what,
    at: { lat: 38.71, lng: -9.15 + what / 1000 },
    minutes: 10,
    windows: [[0, 1440]],
    best: 'any',
  }));

test.each([5, 8, 12, 17, 30])('%i stops are visited without going to and fro', (count) => {
  const items = orderDay(street(count), bounds)!.items;
  const spots = [hotel, ...items.map(({ at }) => at!)];
  const km = spots.slice(1).reduce((sum, spot, i) => sum + kilometres(spots[i]!, spot), 0);
  expect(km).toBeLessThan(kilometres(hotel, spots.at(-1)!) * 1.01 + 0.01);
});

test('among thirty stops what is booked and what closes keeps its hours', () => {
  const hours = new Map<number, Window>([
    [2, [900, 910]],
    [28, [600, 660]],
    [15, [1200, 1210]],
  ]);
  const items = street(30).map((item) => ({
    ...item,
    windows: [hours.get(item.what) ?? item.windows[0]!],
  }));
  const found = orderDay(items, bounds)!.items;
  expect(found).toHaveLength(30);
  found.forEach(({ from, to, windows: [[opens, closes]] }, i) => {
    expect([opens <= from, to <= closes, from >= (found[i - 1]?.to ?? 0)]).toEqual([
      true,
      true,
      true,
    ]);
  });
});

test('what fits into no order is told at once, however many stops there are', () => {
  const closed = street(17).map((item, i) => (i ? item : { ...item, windows: [] }));
  const long = street(17).map((item) => ({ ...item, minutes: 60 }));
  const clash = street(17).map((item, i): DayItem<number> =>
    i < 2 ? { ...item, windows: [[900, 910]] } : item,
  );
  expect([closed, long, clash].map((items) => orderDay(items, bounds))).toEqual([null, null, null]);
});
