/*
 * Arms day alarms, calls to the ship and reminders over a set armed before, and cuts the second
 * arming off at its first call to the phone, then at its second, and so on until it gets through.
 * `ways` holds the three armings; `armAnew` plays one cut and reports the board before and after
 * it; the test holds that against an arming that ran undisturbed. A cut is a promise that never
 * settles, so whatever awaits it goes no further.
 */
import type * as Board from '@/platform/notices/noticeBoard';
import type * as Reminders from '@/saving/reminders/readinessReminders';
import { dateAfter, localToday } from '@/trips/facts/tripDates';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import type { DayAlarm } from './alarms/alarm.types';
import type * as Alarms from './alarms/armedAlarms';
import type * as Port from './port/portAlarms';

/** What rings in how many hours. */
type Times = Record<number, number>;
const soon = (hours: number) => Date.now() + hours * 3_600_000;

/** Each with the modules of an app that has just started. */
const ways = {
  alarms(times: Times) {
    const { armedAlarms } = jest.requireActual<typeof Alarms>('./alarms/armedAlarms');
    const alarms = Object.entries(times).map(([stop, hours]) => ({
      id: `7:1:${stop}:depart`,
      kind: 'depart',
      stopKey: `d:${stop}`,
      context: {},
      fireAt: soon(hours),
      fireAtMinutes: hours,
    })) as DayAlarm[];
    const plan = { tripId: 7, dayIndex: 1, stopsByKey: new Map() } as unknown as OfflineDayPlan;
    return armedAlarms.arm(7, [{ plan, alarms }]);
  },
  'calls to the ship'(times: Times) {
    const { armPortAlarms } = jest.requireActual<typeof Port>('./port/portAlarms');
    const alarms = Object.entries(times).map(([day, hours]) => ({
      id: `7:${day}:all_aboard:30`,
      dayIndex: Number(day),
      minutesBefore: hours,
      port: null,
      fireAt: soon(hours),
      allAboard: '17:30',
    }));
    return armPortAlarms(7, alarms);
  },
  reminders(times: Times) {
    const reminders = '@/saving/reminders/readinessReminders';
    const { armReadinessReminders } = jest.requireActual<typeof Reminders>(reminders);
    const trip = { id: 7, fromDate: dateAfter(localToday(), 8)! };
    // The times go into the title, so the second set differs from the first although the trip is
    // the same.
    const words = () => ({ title: JSON.stringify(times), body: '' });
    return armReadinessReminders(trip, words, { channelName: 'Reminders' });
  },
};

const CALLS = ['allowed', 'channel', 'buttons', 'schedule', 'scheduled', 'cancel'] as const;

/** Lets the app die in its n-th call to the phone's notices. Answers what the phone rings then. */
async function armAnew(way: keyof typeof ways, before: Times, next: Times, n: number) {
  // The board and the arming code have to come from the same fresh registry, or the calls replaced
  // below would not be those the arming makes.
  jest.resetModules();
  const board = '@/platform/notices/noticeBoard';
  const { noticeBoard } = jest.requireActual<typeof Board>(board);
  const { notices } = noticeBoard;
  const listed = () => noticeBoard.waiting().map(({ id, title }) => ({ id, title }));
  await ways[way](before);
  const old = listed();
  // This copy keeps the real functions, for the calls before the n-th and for the clearing at the
  // end, when the replaced `cancel` may hang.
  const alive = { ...notices };
  let calls = 0;
  for (const name of CALLS) {
    const call = alive[name] as (...given: unknown[]) => Promise<unknown>;
    // With n = 3 two calls go through, and the third and all later ones hang. With Infinity none
    // does.
    const dying = (...given: unknown[]) => (++calls < n ? call(...given) : new Promise(() => {}));
    Object.assign(notices, { [name]: dying });
  }
  let isArmed = false;
  void ways[way](next).then(() => (isArmed = true));
  // A cut arming never settles, so it cannot be awaited; these turns of the event loop give it
  // time to reach the cut or its end.
  for (let turn = 0; turn < 50; turn++) await new Promise((done) => setImmediate(done));
  const found = { old, now: listed(), isArmed };
  for (const { id } of found.now) await alive.cancel(id);
  return found;
}

test.each(Object.keys(ways) as (keyof typeof ways)[])(
  'an app that ends while it arms %s anew leaves no silence, and none rings twice',
  async (way) => {
    // One goes, one is changed, and one is new.
    const [before, next] = [
      { 1: 5, 2: 6 },
      { 2: 7, 3: 8 },
    ];
    // The yardstick: the second set armed with no cut, over an empty first one.
    const { now: wanted } = await armAnew(way, {}, next, Infinity);
    for (let n = 1, isArmed = false; !isArmed; n++) {
      const { old, now, ...end } = await armAnew(way, before, next, n);
      ({ isArmed } = end);
      const ids = now.map(({ id }) => id);
      const stays = old.map(({ id }) => id).filter((id) => wanted.some((one) => one.id === id));
      // Without a notice that is in both sets, the next check would pass on an empty list.
      expect(stays.length).toBeGreaterThan(0);
      expect(ids).toEqual(expect.arrayContaining(stays));
      expect(new Set(ids).size).toBe(ids.length);
      // After a cut, old notices may remain and new ones may be lacking; only an arming that got
      // through must match in full.
      if (isArmed) expect(now).toEqual(wanted);
    }
  },
);
