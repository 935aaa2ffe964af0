import { clock } from '@/platform/clock/clock';
import type { ParsedOpenHours, WeekHours } from '@/records/destination';

import { formatOpenHours, hoursOn, isCurrentlyOpen, willArriveAfterClosing } from './openNow';

const week = (hours: WeekHours): ParsedOpenHours => ({ has_hours: true, hours });
const bar = week({ fr: [[1200, 1560]] });
const shop = week({
  mo: [
    [540, 720],
    [780, 1020],
  ],
  tu: [[540, 1020]],
});

/** In Tokyo, nine hours ahead. 5 January 2024 was a Friday. */
const inTokyo = (day: string, time: string) =>
  jest.spyOn(clock, 'now').mockReturnValue(Date.parse(`2024-01-${day}T${time}:00+09:00`));
afterEach(() => jest.restoreAllMocks());

test.each([
  ['05', '19:59', bar, false],
  ['05', '20:00', bar, true],
  // The evening before goes on, and that of Saturday hasn't begun.
  ['06', '01:59', bar, true],
  ['06', '02:00', bar, false],
  ['06', '01:30', week({ sa: [[1200, 1560]] }), false],
  ['08', '12:30', shop, false],
  ['08', '13:00', shop, true],
  ['08', '03:00', { has_hours: true, is_24_7: true }, true],
  ['08', '12:30', { has_hours: false, hours: {} }, null],
  ['08', '12:30', null, null],
  [
    '08',
    '09:30',
    { version: 2, regular: shop, seasons: [{ from: '01-08', to: '01-08', closed: true }] },
    false,
  ],
])('on 2024-01-%s at %s there, %j is open: %s', (day, time, hours, open) => {
  inTokyo(day, time);
  expect(isCurrentlyOpen(hours, 'Asia/Tokyo')).toBe(open);
});

test.each<[string, string, number, ParsedOpenHours, string]>([
  ['09', '16:00', 1800, shop, '16:30 open until 17:00, 30 left'],
  ['09', '16:00', 1801, shop, '16:31 open until 17:00, 29 left, soon'],
  ['08', '11:00', 25_200, shop, '18:00 closed since 17:00'],
  ['08', '06:00', 3600, shop, '07:00 closed, opens at 09:00'],
  ['08', '08:00', 3000, shop, '08:50 open, opens at 09:00'],
  ['08', '11:00', 5400, shop, '12:30 open until 12:00, opens at 13:00'],
  ['08', '23:30', 2700, shop, '00:15 closed, opens at 09:00'],
  ['05', '23:45', 2700, bar, '00:30 open until 02:00, 90 left'],
  ['06', '00:00', 1800, week({ sa: [[1200, 1560]] }), '00:30 closed, opens at 20:00'],
  ['08', '11:00', 0, shop, 'null open'],
])('on 2024-01-%s at %s there, in %d seconds: %j', (day, time, eta, hours, expected) => {
  inTokyo(day, time);
  const found = willArriveAfterClosing(hours, 'Asia/Tokyo', eta, clock.now());
  const closed = found.willArriveAfterClosing;
  const words = [
    `${found.arrivalTime} ${closed ? 'closed' : 'open'}`,
    found.closingTime && `${closed ? 'since' : 'until'} ${found.closingTime}`,
  ];
  const left = found.minutesUntilClose !== null && `${found.minutesUntilClose} left`;
  const opens = found.opensAt && `opens at ${found.opensAt}`;
  const said = [words.filter(Boolean).join(' '), left, found.closingSoon && 'soon', opens];
  expect(said.filter(Boolean).join(', ')).toBe(expected);
});

test('days of the same hours are read as one line', () => {
  const weekdays = Object.fromEntries(
    ['mo', 'tu', 'we', 'th', 'fr'].map((day) => [day, [[540, 1020]]]),
  );
  const lines = (hours: ParsedOpenHours) =>
    formatOpenHours(hours, '2024-01-08', 'en').map(({ days, hours: text }) =>
      `${days}: ${text}`.replace(/[\u2068\u2069]/g, ''),
    );
  expect(lines(week({ ...weekdays, sa: [[600, 840]] }))).toEqual([
    'Mon–Fri: 09:00–17:00',
    'Sat: 10:00–14:00',
    'Sun: ',
  ]);
  expect(lines(bar)).toContain('Fri: 20:00–02:00');
  expect(['2024-01-09', '2024-01-10'].map((date) => hoursOn(shop, date, 'en'))).toEqual([
    expect.stringContaining('09:00–17:00'),
    '',
  ]);
  const siesta = week({
    mo: [
      [540, 780],
      [900, 1140],
    ],
  });
  expect(hoursOn(siesta, '2024-01-08', 'ar')).toMatch(/13:00\W*، \W*15:00/);
});
