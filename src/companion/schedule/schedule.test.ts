/*
 * Tests the live schedule of a day and the paced departures of a planned one, both on a Monday
 * with legs of 20 minutes. Times are minutes after midnight, so 540 is 9:00. The tables give
 * hand-worked results, and small builders supply the stops.
 */
import type { OpenWindow, WeekdayKey } from '@/records/destination';
import type { PlanStop, ReservedTime } from '@/trips/timing/timing.types';

import { computeDaySchedule } from './computeDaySchedule';
import { pacedDepartures } from './pacedDepartures';
import type { DayScheduleInput } from './schedule.types';

/**
 * Hours are set for Monday alone. An empty list means closed that day, while leaving the windows
 * out means the hours aren't known.
 */
const stop = (name: string, windows?: OpenWindow[], reservation?: ReservedTime): PlanStop => ({
  id: null,
  stopKey: name,
  name,
  latitude: 0,
  longitude: 0,
  parsedOpenHours: windows ? { hours: { mo: windows } } : null,
  reservation,
});
const hotel = stop('hotel');
const lunch = (windows?: OpenWindow[]) =>
  stop('lunch', windows, { kind: 'dining', startMinutes: 720 });

/** On a Monday, 20 minutes and a buffer of five from stop to stop. */
const at = (time: string, remainingStops: PlanStop[], more: Partial<DayScheduleInput> = {}) =>
  computeDaySchedule({
    now: new Date(`2024-06-03T${time}Z`),
    timezone: 'UTC',
    currentStop: hotel,
    remainingStops,
    legDurationsSeconds: remainingStops.map(() => 1200),
    ...more,
  });

const closedToday = stop('closed', []);

// The columns are title, current time, stops, expected visits and latest departure. In the first
// row, leaving at 600 arrives at 625 after a leg of 20 and a buffer of 5, and an hour's visit ends
// at 685. Closing at 1080 allows arrival until 1020, so departure until 995. Where a visit comes
// out too short, as in the second row, the latest departure is simply now.
test.each<[string, string, PlanStop[], string[], number]>([
  ['open long enough', '10:00', [stop('a', [[540, 1080]])], ['ok 625-685'], 995],
  ['about to close', '10:00', [stop('a', [[540, 630]])], ['tight 625-630'], 600],
  ['closed by then', '10:00', [stop('a', [[480, 540]])], ['closed 625-625'], 600],
  ['not open yet', '09:15', [stop('a', [[600, 1080]])], ['opens_later 600-660'], 995],
  [
    'the morning before the afternoon, however they are listed',
    '11:15',
    [
      stop('a', [
        [840, 1080],
        [540, 720],
      ]),
    ],
    ['tight 700-720'],
    675,
  ],
  [
    'a closed day hurries nobody',
    '10:00',
    [closedToday, stop('b', [[540, 1080]])],
    ['closed 625-625', 'ok 650-710'],
    970,
  ],
  ['a table in time', '11:05', [lunch()], ['opens_later 720-795'], 695],
  ['a missed table hurries nobody', '11:55', [lunch([[480, 1200]])], ['tight 740-815'], 1115],
  ['nothing left', '10:00', [], [], 600],
])('%s', (_, time, stops, expected, departBy) => {
  const schedule = at(time, stops);
  expect(
    schedule.stops.map((one) => `${one.status} ${one.startMinutes}-${one.departureMinutes}`),
  ).toEqual(expected);
  expect(schedule.departByMinutes).toBe(departBy);
  // Without a lead, `leaveNow` holds only once the latest departure has come, and not when there
  // is nowhere to go.
  expect(schedule.leaveNow).toBe(stops.length > 0 && departBy === schedule.nowMinutes);
});

test('says that it is time a little before it is', () => {
  const museum = [stop('a', [[540, 1080]])];
  // The latest departure is 995. At 16:27, or 987, 8 minutes are left, within the lead of 10; at
  // 16:24 there are 11.
  expect(at('16:27', museum, { leadMinutes: 10 }).leaveNow).toBe(true);
  expect(at('16:24', museum, { leadMinutes: 10 }).leaveNow).toBe(false);
});

/**
 * Passes no buffer, start hour or day end, so the defaults apply: the results below include the 5
 * minutes' buffer.
 */
const paced = (stops: PlanStop[], latestDepartures: (number | null)[]) =>
  pacedDepartures({
    stops,
    legDurationsSeconds: stops.slice(1).map(() => 1200),
    dayKey: 'mo' as WeekdayKey,
    latestDepartures,
  });

const museum = stop('museum', [[600, 1080]]);
const park = stop('park');

// Each result has one departure fewer than there are stops. The museum opens at 600, so the hotel
// is left at 575, 25 minutes before. With time to spare the museum is left when it closes at 1080.
// For the table at 660 the visit is cut short at 635, before its hour is up, to be there on time.
// Before the dinner at 1200 the departure is 1165, long after closing, so that nobody arrives
// hours early.
test.each<[string, PlanStop[], (number | null)[], number[]]>([
  ['nowhere to go', [hotel], [], []],
  ['until the museum closes', [hotel, museum, park], [995, 1355], [575, 1080]],
  ['without time to spare', [hotel, museum, park], [], [575, 660]],
  [
    'around a table',
    [hotel, museum, stop('table', undefined, { kind: 'dining', startMinutes: 780 }), park],
    [670, 755, 1355],
    [575, 745, 855],
  ],
  [
    'to a table that leaves no time for the museum',
    [hotel, museum, stop('table', undefined, { kind: 'dining', startMinutes: 660 })],
    [null, null],
    [575, 635],
  ],
  [
    'to dinner, hours after the museum closed',
    [hotel, museum, stop('table', undefined, { kind: 'dining', startMinutes: 1200 })],
    [995, 1175],
    [575, 1165],
  ],
])('a day is paced %s', (_, stops, latest, expected) => {
  expect(paced(stops, latest)).toEqual(expected);
});
