import { kilometres } from '../guide/distance';
import { clockOf, type Window } from '../guide/openHours';
import { schedule } from './schedule';
import type { DayItem, DayLimits, Sitting } from './schedule.types';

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
  const items = schedule(street(count), bounds)!.items;
  const spots = [hotel, ...items.map(({ at }) => at!)];
  const km = spots.slice(1).reduce((sum, spot, i) => sum + kilometres(spots[i], spot), 0);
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
    windows: [hours.get(item.what) ?? item.windows[0]],
  }));
  const found = schedule(items, bounds)!.items;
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
  expect([closed, long, clash].map((items) => schedule(items, bounds))).toEqual([null, null, null]);
});

const always: Window[] = [[0, 2880]];
const visit = (what: string, was: number, more: Partial<DayItem<string>> = {}) => ({
  what,
  was,
  at: hotel,
  minutes: 60,
  windows: always,
  ...more,
});
const hours = (items: DayItem<string>[], limits: Partial<DayLimits>) =>
  schedule(items, { start: 540, end: 1410, ...limits })?.items.map(
    ({ what, from }) => `${clockOf(from)} ${what}`,
  );

describe('a known day', () => {
  const booked: DayItem<string> = { ...visit('booked', 0), was: undefined, begins: [750, 750] };
  const cafe = visit('café', 600);
  const castle = visit('castle', 720);
  const park = visit('park', 840, { at: null });

  test.each<[string, DayItem<string>[], string[] | undefined]>([
    [
      'moves as little as it can for what has its hour',
      [cafe, castle, park, booked],
      ['10:00 café', '11:30 castle', '12:30 booked', '14:00 park'],
    ],
    [
      'keeps an order that the traveler has made',
      [
        { ...cafe, line: 0 },
        { ...castle, line: 0, windows: [[840, 1080]] },
        { ...park, line: 0 },
      ],
      ['10:00 café', '14:00 castle', '15:00 park'],
    ],
    [
      'is content with a part of a visit where that is enough',
      [castle, visit('tower', 810, { least: 30, windows: [[810, 840]] })],
      ['12:00 castle', '13:30 tower'],
    ],
    ['leaves nothing out', [{ ...castle, begins: [720, 720] }, booked], undefined],
  ])('%s', (_case, items, expected) => {
    const began = Math.min(...items.map(({ was = Infinity }) => was));
    expect(hours(items, { began })).toEqual(expected);
  });
});

describe('in the order of the traveler', () => {
  const sittings: Sitting[] = [
    { meal: 'lunch', windows: [[690, 885]], usual: 765 },
    { meal: 'dinner', windows: [[1110, 1350]], usual: 1155 },
  ];
  const own = (what: string, more: Partial<DayItem<string>> = {}): DayItem<string> => ({
    what,
    at: hotel,
    minutes: 60,
    windows: always,
    line: 0,
    isCertain: true,
    ...more,
  });
  const lunch = own('lunch', { at: null, line: 1, sittings, after: null });

  test.each<[string, DayItem<string>[], string[]]>([
    [
      'no day begins with a long wait for lunch',
      [own('tower'), own('castle'), lunch],
      ['09:00 tower', '10:00 castle', '11:30 lunch'],
    ],
    [
      'what is closed by then stays on the day',
      [own('castle'), own('market', { windows: [[420, 600]] }), own('park')],
      ['09:00 castle', '10:00 market', '11:00 park'],
    ],
    [
      'an hour holds wherever its stop comes',
      [own('park', { begins: [900, 900] }), own('tower', { begins: [600, 600] })],
      ['15:00 park', '10:00 tower'],
    ],
  ])('%s', (_case, items, expected) => {
    expect(hours(items, { end: Infinity })).toEqual(expected);
  });

  test('thirty stops and two meals have their hours', () => {
    const meals = [lunch, { ...lunch, what: 'dinner' }];
    const stops = street(30).map(({ what, at }) => own(`${what}`, { at, minutes: 10 }));
    const { items } = schedule([...stops, ...meals], { start: 540, end: Infinity })!;
    expect(items.filter(({ line }) => line === 0).map(({ what }) => what)).toEqual(
      stops.map(({ what }) => what),
    );
    expect(items.flatMap(({ meal }) => meal ?? [])).toEqual(['lunch', 'dinner']);
  });
});
