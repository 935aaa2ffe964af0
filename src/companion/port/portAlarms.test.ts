/*
 * Checks which alarms are built from a trip's port times, and what is left waiting after arming,
 * switching and cancelling. The first test works on fixed dates without touching any notices. The
 * second goes through the shared notice board with the current time, and cancels both of its trips
 * at the end.
 */
import { noticeBoard } from '@/platform/notices/noticeBoard';
import type { AgencyDepartureInfo } from '@/records/trip';

import { armPortAlarms, cancelPortAlarms, setPortAlarmsEnabled } from './portAlarms';
import { buildPortAlarms, clockBefore } from './portTimes';

/**
 * The start of the trip's first day in UTC, early enough that the alarms expected below are still
 * ahead unless a test passes a later `now`.
 */
const JUNE = Date.parse('2026-06-01T00:00Z');
const inPort = (calls: [day: number | string, all_aboard: string][], zone?: string) =>
  ({
    port_times: Object.fromEntries(calls.map(([day, all_aboard]) => [day, { all_aboard }])),
    ship_time_zone: zone,
  }) satisfies AgencyDepartureInfo;
/**
 * Cuts the UTC time down to month, day, hour and minute, such as "06-01T13:00".
 */
const rings = (info: AgencyDepartureInfo, now = JUNE) =>
  buildPortAlarms(42, '2026-06-01', info, now).map(({ fireAt }) =>
    new Date(fireAt).toISOString().slice(5, 16),
  );

test('two calls back to the ship a day, by its clocks', () => {
  const twoDays = inPort(
    [
      [1, '17:30'],
      [2, '17:30'],
    ],
    'Europe/Athens',
  );
  // Athens is three hours ahead of UTC in June, so 17:30 there is 14:30 here, and 90 and 30
  // minutes earlier make 13:00 and 14:00.
  const all = ['06-01T13:00', '06-01T14:00', '06-02T13:00', '06-02T14:00'];
  expect(rings(twoDays)).toEqual(all);
  // An alarm due exactly at `now` counts as past and is dropped.
  expect(rings(twoDays, Date.parse('2026-06-01T13:00Z'))).toEqual(all.slice(1));
  // The evening before, where the ship leaves after midnight.
  expect(rings(inPort([[2, '00:20']], 'UTC'))).toEqual(['06-01T22:50', '06-01T23:50']);
  // 20 minus 90 is -70, which wraps round midnight to 1370 minutes, or 22:50.
  expect(clockBefore('00:20', 90)).toBe('22:50');
  // None of these gives an alarm: days count from 1 and must be whole, and a time needs two-digit
  // hours from 00 to 23.
  expect(
    rings(
      inPort([
        [0, '17:30'],
        ['1.5', '17:30'],
        [3, '9:30'],
        [4, '24:00'],
      ]),
    ),
  ).toEqual([]);
});

test('the soonest are armed, and none while they are switched off or after the trip is gone', async () => {
  const waiting = () => noticeBoard.waiting().map(({ id }) => id);
  const now = Date.now();
  const today = new Date(now).toISOString().slice(0, 10);
  // Starting on day 2 keeps every alarm in the future at whatever hour the test runs.
  const info = inPort(
    Array.from({ length: 12 }, (_, i) => [i + 2, '17:30']),
    'UTC',
  );
  const alarms = buildPortAlarms(42, today, info, now);
  await armPortAlarms(42, alarms);
  await armPortAlarms(7, buildPortAlarms(7, today, inPort([[3, '12:00']], 'UTC'), now));
  // Twelve days make 24 alarms, of which the limit keeps 16. The two of trip 7 bring the board to
  // 18.
  expect(waiting()).toHaveLength(18);

  // Arming and switching off at once: the switch has the last word.
  const arming = armPortAlarms(42, alarms);
  // The three calls queue in this order, so the cancelling comes after the arming and clears what
  // it put up.
  await Promise.all([arming, setPortAlarmsEnabled(42, false), cancelPortAlarms(42)]);
  await armPortAlarms(42, alarms);
  expect(waiting()).toEqual(['7:3:all_aboard:90', '7:3:all_aboard:30']);

  await setPortAlarmsEnabled(42, true);
  await armPortAlarms(42, alarms);
  expect(waiting()).toHaveLength(18);
  await cancelPortAlarms(42);
  await cancelPortAlarms(7);
  expect(waiting()).toEqual([]);
});
