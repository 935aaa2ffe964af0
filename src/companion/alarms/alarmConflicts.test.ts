import { defineTexts, t } from '@/core/texts/texts';
import type { OpenWindow } from '@/records/destination';
import type { DayStop, ReservedTime } from '@/trips/timing/timing.types';

import type { AlarmEditContext, DayAlarm } from './alarm.types';
import { cascadeShifts, findAlarmConflicts, previewAlarmEdit } from './alarmConflicts';
import { alarmReason, cascadeLabel, conflictMessage, conflictReason } from './alarmWords';
import { dayAlarmTexts } from './dayAlarmTexts';

defineTexts(dayAlarmTexts.rows);

interface Given {
  /** Of its leave-by alarm. */
  fires?: number;
  windows?: OpenWindow[];
  reservation?: ReservedTime;
}

/** A Monday. */
const date = { date: '2024-06-03', timezone: 'Europe/Rome' };

/** Each way takes 40 minutes. */
function dayOf(...given: Given[]): AlarmEditContext {
  const stops = given.map<DayStop>(({ windows, reservation }, i) => ({
    ...date,
    id: i + 1,
    stopKey: `d:${i + 1}`,
    name: `Stop ${i + 1}`,
    latitude: 0,
    longitude: 0,
    parsedOpenHours: windows ? { hours: { mo: windows } } : null,
    reservation,
  }));
  const alarms = given.flatMap<DayAlarm>(({ fires, reservation }, i) =>
    fires === undefined
      ? []
      : {
          ...date,
          id: String(i + 1),
          kind: 'depart',
          source: 'auto',
          stopKey: stops[i].stopKey,
          destinationId: i + 1,
          destinationName: stops[i].name,
          fireAt: 0,
          fireAtMinutes: fires,
          suggestedMinutes: fires,
          context: { travelMinutes: 40, wayMinutes: 35, reservation },
        },
  );
  return { stops, alarms: alarms.reverse() };
}

const hours: OpenWindow[] = [[540, 1020]];
const window: ReservedTime = { kind: 'virtual_queue', windowStart: 780, windowEnd: 840 };

test.each<[string, Given[], string[]]>([
  ['in good time', [{ fires: 600, windows: hours }], []],
  [
    'shortly before closing',
    [{ fires: 935, windows: hours }],
    ['Stop 1 closes at 17:00 — only 30 min there if you arrive at 16:30.'],
  ],
  [
    'after closing',
    [{ fires: 995, windows: hours }],
    ['Stop 1 closes at 17:00 — you’d arrive at 17:30.'],
  ],
  ['on a closed day', [{ fires: 600, windows: [] }], ['Stop 1 is not open today.']],
  [
    'after the last minute of a booking',
    [{ fires: 795, reservation: window }],
    ['You’d reach Stop 1 at 14:10 — your reservation ends at 14:00.'],
  ],
  [
    'too late for a table',
    [{ fires: 1130, reservation: { kind: 'dining', startMinutes: 1140 } }],
    ['You’d reach Stop 1 at 19:45 — your reservation is for 19:00.'],
  ],
  [
    'when it is time to go on',
    [{ fires: 605 }, { fires: 630 }],
    ['No time at Stop 1 — the next alarm has you leaving before you arrive at 11:00.'],
  ],
  ['with a stop without an alarm between', [{ fires: 605 }, {}, { fires: 630 }], []],
])('arriving %s', (_, given, expected) => {
  expect(findAlarmConflicts(dayOf(...given)).map((one) => conflictMessage(one, t))).toEqual(
    expected,
  );
});

test('later alarms move along, up to the next booking', () => {
  const day = dayOf(
    { fires: 500 },
    { fires: 1430 },
    { fires: 700 },
    { fires: 800, reservation: window },
  );
  const alarm = day.alarms.find(({ id }) => id === '1')!;
  const moves = (to: number, cascade?: boolean) =>
    cascadeShifts(day, alarm, to, cascade).map((shift) => `${shift.alarm.id} ${shift.toMinutes}`);
  expect(moves(520)).toEqual(['1 520', '3 720']);
  expect(moves(520, false)).toEqual(['1 520']);
  expect(moves(500)).toEqual(['1 500']);
});

test('a preview tells of the moved alarm, and of what changes elsewhere', () => {
  const day = dayOf(
    { fires: 935, windows: hours },
    { fires: 970, windows: [[540, 1090]] },
    { fires: 1100, windows: hours },
  );
  const alarm = day.alarms.find(({ id }) => id === '1')!;
  const { conflicts } = previewAlarmEdit(day, alarm, 950);
  expect(conflicts.map((one) => `${one.alarmId} ${conflictReason(one, t)}`)).toEqual([
    '1 arrive 16:45 · closes 17:00',
    '2 arrive 17:20 · closes 18:10',
  ]);
});

test('an alarm says why it is there', () => {
  const dinner = dayOf({ fires: 1100, reservation: { kind: 'dining', startMinutes: 1170 } });
  expect(alarmReason(dinner.alarms[0], t)).toBe('Dining 19:30 · 35 min to get there');
  expect(cascadeLabel(3, -10, t)).toBe('Move 3 later alarms too (−10 min)');
});
