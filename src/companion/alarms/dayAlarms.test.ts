import { setTimeZone } from '@/core/tools/timeZone.testkit';
import type { OpenWindow } from '@/records/destination';
import { weekdayKeyOf } from '@/trips/timing/calendarDate';
import type { DayStop, OfflineDayPlan, ReservedTime } from '@/trips/timing/timing.types';
import { tripClock, zonedTimeToEpoch } from '@/trips/timing/tripClock';

import type { AlarmOverride, DayAlarm } from './alarm.types';
import { alarmStopKeyOf, dayAlarmId, parseDayAlarmId } from './alarmIds';
import { alarmNotice } from './alarmNotice';
import { withOverride } from './alarmOverrides';
import { buildDayAlarmsForPlan, type DayAlarmsInput } from './buildDayAlarms';
import { dayAlarmTexts } from './dayAlarmTexts';
import { minutesToAdd } from './dayAlarmsSnapshot';

const DATE = '2026-10-25';
const ZONE = 'Europe/Lisbon';

interface Given {
  hours?: OpenWindow[];
  /** From this minute on, as the traveler has written it. */
  written?: number;
  reservation?: ReservedTime;
}

const stop = (id: number, { hours, written, reservation }: Given = {}): DayStop => ({
  date: DATE,
  timezone: ZONE,
  id,
  stopKey: `d:${id}`,
  name: `Stop ${id}`,
  latitude: 38.7,
  longitude: -9.1,
  parsedOpenHours: hours ? { hours: { [weekdayKeyOf(DATE)]: hours } } : null,
  ...(reservation && { reservation }),
  ...(written && { planned: { from: written, to: written + 90, is_written: true } }),
});

const dayOf = (
  stops: Given[],
  legs: (number | null)[] = stops.map(() => 1200),
): DayAlarmsInput => ({
  tripId: 17,
  dayIndex: 3,
  stops: [stop(0), ...stops.map((one, i) => stop(i + 1, one))],
  legDurationsSeconds: legs,
  now: at(0),
  maxAlarms: 99,
});

const at = (minutes: number): number => zonedTimeToEpoch(DATE, minutes, ZONE)!;

/** The same days in every run. */
function* randomDays(count: number): Generator<DayAlarmsInput> {
  let seed = 7;
  const below = (limit: number) => {
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % limit;
  };
  const place = (): Given => {
    const open = 420 + 30 * below(12);
    const close = open + 120 + 30 * below(22);
    const kind = below(10);
    if (kind === 0) return { hours: [] };
    if (kind === 1) return {};
    if (kind === 2)
      return {
        hours: [
          [open, open + 150],
          [open + 270, close + 240],
        ],
      };
    if (kind === 3) return { reservation: { kind: 'dining', startMinutes: 660 + 30 * below(18) } };
    return { hours: [[open, close]] };
  };
  for (let i = 0; i < count; i++) {
    const stops = Array.from({ length: 1 + below(7) }, place);
    yield dayOf(
      stops,
      stops.map(() => 120 + 60 * below(45)),
    );
  }
}

const timed = (alarms: DayAlarm[]) => alarms.filter((alarm) => !alarm.immediate);
const idsOf = (alarms: DayAlarm[]) => alarms.map(({ id, fireAt }) => `${id} ${fireAt}`);

describe('days of all kinds, on a night when clocks change, far from the phone', () => {
  beforeAll(() => setTimeZone('Asia/Tokyo'));
  const days = [...randomDays(80)];

  test('what was right in the morning is right at every hour, until it has rung', () => {
    for (const day of days) {
      const morning = timed(buildDayAlarmsForPlan(day));
      for (let minutes = 360; minutes < 1440; minutes += 15) {
        const now = at(minutes);
        const ahead = timed(buildDayAlarmsForPlan({ ...day, now }));
        expect(idsOf(ahead)).toEqual(idsOf(morning.filter(({ fireAt }) => fireAt > now)));
      }
    }
  });

  test('nobody is sent to a closed door, or too late to a booking', () => {
    for (const day of days) {
      const alarms = buildDayAlarmsForPlan(day);
      for (const { stopKey, parsedOpenHours, reservation } of day.stops.slice(1)) {
        const windows = parsedOpenHours?.hours?.[weekdayKeyOf(DATE)];
        const own = alarms.filter((alarm) => alarm.stopKey === stopKey);
        const depart = own.find(({ kind }) => kind === 'depart');
        const notice = own.find(({ kind }) => kind === 'closed_today');
        expect(!!notice).toBe(windows?.length === 0);
        if (!depart) continue;
        const { departByMinutes, travelMinutes } = depart.context;
        const arrival = departByMinutes! + travelMinutes!;
        if (windows)
          expect(Math.max(...windows.map(([, close]) => close))).toBeGreaterThan(arrival);
        if (reservation) expect(arrival).toBeLessThanOrEqual(reservation.startMinutes!);
        expect(tripClock(new Date(depart.fireAt), ZONE)).toMatchObject({
          minutes: departByMinutes! - 15,
          date: DATE,
        });
      }
    }
  });
});

test('on a day that can be done, no stop is forgotten', () => {
  const open: Given = { hours: [[540, 1140]] };
  const dinner: Given = { reservation: { kind: 'dining', startMinutes: 1170 } };
  const marketAtDawn: Given = { hours: [[420, 540]] };
  for (const stops of [
    [open, {}, open, open, dinner, {}],
    [{}, marketAtDawn, open, open, {}],
  ]) {
    const alarms = buildDayAlarmsForPlan(dayOf(stops));
    expect(alarms.map(({ kind, stopKey }) => `${kind} ${stopKey}`)).toEqual(
      stops.map((_, i) => `depart d:${i + 1}`),
    );
  }
});

test('no minutes are told of a way that nobody knows', () => {
  const day = dayOf([{ hours: [[540, 1020]], written: 990 }], [null]);
  const plan = { ...day, stopsByKey: new Map() } as unknown as OfflineDayPlan;
  const told = buildDayAlarmsForPlan(day).map((alarm) => {
    const { title, body } = alarmNotice(plan, alarm, dayAlarmTexts.t);
    return `${title}: ${body}`;
  });
  const way = 'Head to Stop 1, and check how far it is from here.';
  expect(told).toEqual([`Leave by 16:05: ${way}`, `Stop 1 closes at 17:00: ${way}`]);
});

test('a written time rings also where the guide believes the place closed', () => {
  const hours: OpenWindow[][] = [[], [[540, 1080]], [[1200, 1380]]];
  const alarms = hours.map((open) =>
    buildDayAlarmsForPlan(dayOf([{ hours: open, written: 1170 }])).map(
      ({ kind, context }) => `${kind} ${context.departByMinutes ?? context.isWritten}`,
    ),
  );
  expect(alarms).toEqual([['closed_today true', 'depart 1145'], ['depart 1145'], ['depart 1145']]);
});

test.each([
  ['an hour and a quarter before closing', 1080, 600, 1005],
  ['before midnight, also where it closes after it', 1560, 600, 1439],
  ['soon, where that has passed', 1080, 1032, 1040],
  ['in the last minute', 1080, 1437, 1439],
  ['never, when none is left', 1080, 1439, null],
])('an alarm that is added rings %s', (_, closes, now, expected) => {
  const there = { date: DATE, timezone: ZONE };
  const about = { ...there, alarmId: '17:3:1:depart', stopKey: 'd:1', destinationId: 1, name: '' };
  const candidate = { ...about, closes: { at: at(closes), timezone: ZONE } };
  expect(minutesToAdd(candidate, at(now))).toBe(expected);
});

test('nobody is sent to a dinner after which the ship has left', () => {
  const open: Given = { hours: [[540, 1320]] };
  const day = dayOf([open, open, { hours: [[1140, 1380]] }]);
  const alarms = buildDayAlarmsForPlan({ ...day, aboardBy: { at: at(1050), timezone: ZONE } });
  expect(alarms.map(({ kind, stopKey }) => `${kind} ${stopKey}`)).toEqual([
    'depart d:1',
    'depart d:2',
  ]);
  const { departByMinutes, travelMinutes } = alarms[1].context;
  expect(departByMinutes! + travelMinutes! + 60).toBeLessThanOrEqual(1050);
});

describe('a museum, a castle that is closed today, and a tower', () => {
  const day = dayOf([{ hours: [[540, 1020]] }, { hours: [] }, { hours: [[600, 840]] }]);
  const read = (minutes: number, overrides: AlarmOverride[] = []) =>
    buildDayAlarmsForPlan({ ...day, now: at(minutes), overrides }).map(
      ({ id, source, fireAtMinutes, context }) =>
        `${id} ${source} ${fireAtMinutes} ${context.departByMinutes ?? context.closesAtMinutes}`,
    );
  const MUSEUM = '17:3:1:depart';
  const TOWER = '17:3:3:depart';

  test('only what lies ahead rings', () => {
    expect(read(420)).toEqual([
      '17:3:2:closed_today auto 420 undefined',
      `${MUSEUM} auto 500 515`,
      `${TOWER} auto 695 710`,
    ]);
    expect(read(510)).toEqual(['17:3:2:closed_today auto 510 undefined', `${TOWER} auto 695 710`]);
    expect(read(700)).toEqual([]);
  });

  test('what the traveller changed holds at every hour', () => {
    const later = [{ id: MUSEUM, minutes: 700 }];
    expect(read(696, later)).toEqual([`${MUSEUM} manual 700 715`]);
    expect(read(700, later)).toEqual([]);
    expect(read(510, [{ id: TOWER, minutes: null }])).toHaveLength(1);
    expect(read(510, [{ id: TOWER, minutes: 1440 }])).toHaveLength(1);
    const moved = withOverride(later, { id: MUSEUM, minutes: 720 }, 500);
    expect(moved).toEqual([{ id: MUSEUM, minutes: 720 }]);
    expect(withOverride(moved, { id: MUSEUM, minutes: 500 }, 500)).toEqual([]);
  });
});

test('an alarm is found again by its id', () => {
  expect(dayAlarmId(17, 3, 'c:9', 'closing')).toBe('17:3:c9:closing');
  expect(parseDayAlarmId('17:3:c9:closing')).toEqual({
    tripId: 17,
    dayIndex: 3,
    stopKey: 'c:9',
    kind: 'closing',
  });
  for (const id of ['17:3:c9x:closing', '17:3:9:port', '1.5:3:9:depart', '17:3:9:depart:1', null])
    expect(parseDayAlarmId(id)).toBeNull();
  const waiting = dayAlarmId(17, 3, 'c:p-4f-2a', 'depart');
  expect(parseDayAlarmId(waiting)).toMatchObject({ stopKey: 'c:p-4f-2a', kind: 'depart' });
  expect(alarmStopKeyOf({ stopKey: '', destinationId: 12 })).toBe('d:12');
  expect(alarmStopKeyOf({ destinationId: null, alarmId: '5:1:c3:depart' })).toBe('c:3');
});
