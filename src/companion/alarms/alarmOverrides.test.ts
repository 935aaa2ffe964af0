import type { AlarmOverride, DayAlarm } from './alarm.types';
import { withChoice, withMove, withRestored } from './alarmOverrides';

/** Suggested at 600, 700 and 800. */
const ids = ['museum', 'park', 'bar'];

const alarmsOf = (overrides: AlarmOverride[]): DayAlarm[] =>
  ids.flatMap((id, i) => {
    const suggestedMinutes = 600 + 100 * i;
    const own = overrides.find((override) => override.id === id);
    const fireAtMinutes = own ? own.minutes : suggestedMinutes;
    return fireAtMinutes === null ? [] : ({ id, fireAtMinutes, suggestedMinutes } as DayAlarm);
  });

type Step = (overrides: AlarmOverride[]) => AlarmOverride[];
const find = (alarms: DayAlarm[], id: string) => alarms.find((alarm) => alarm.id === id)!;

const move =
  (id: string, by: number, alone = false): Step =>
  (overrides) => {
    const alarms = alarmsOf(overrides);
    const later = alone ? [] : alarms.slice(alarms.indexOf(find(alarms, id)) + 1);
    const shifts = [find(alarms, id), ...later].map((alarm) => ({
      alarm,
      fromMinutes: alarm.fireAtMinutes,
      toMinutes: alarm.fireAtMinutes + by,
    }));
    return withMove(overrides, shifts);
  };
const remove =
  (id: string): Step =>
  (overrides) =>
    withChoice(overrides, { id, minutes: null });
const restore =
  (id: string, now = 0): Step =>
  (overrides) => {
    const alarms = alarmsOf(overrides);
    return withRestored(overrides, find(alarms, id), alarms, (_, minutes) => minutes > now);
  };

test.each<[string, Step[], string]>([
  ['what moved along goes back', [move('museum', 45), restore('museum')], '600 700 800'],
  ['what stayed stays', [move('museum', 45, true), restore('museum')], '600 700 800'],
  [
    'two moves are taken back as one',
    [move('museum', 45), move('museum', -15), restore('museum')],
    '600 700 800',
  ],
  [
    'what was changed before keeps that',
    [move('park', 10, true), move('museum', 45), restore('museum')],
    '600 710 800',
  ],
  [
    'what was changed since is left alone',
    [move('museum', 45), move('park', 5, true), restore('museum')],
    '600 750 800',
  ],
  ['moves within moves', [move('park', 10), move('museum', 45), restore('park')], '645 700 845'],
  [
    'what was put back meanwhile stays',
    [move('museum', 30), move('park', -30), restore('museum')],
    '600 700 800',
  ],
  [
    'what was put back meanwhile keeps its own minutes',
    [move('bar', 5, true), move('museum', 30), move('park', -30), restore('museum')],
    '600 700 805',
  ],
  [
    'what was put back and moved again keeps that',
    [move('museum', 30), move('park', -30), move('park', 10), restore('museum')],
    '600 710 810',
  ],
  [
    'what was removed stays away',
    [move('museum', 45), remove('bar'), restore('museum')],
    '600 700',
  ],
  [
    'nothing goes back into the past',
    [move('bar', -250, true), move('museum', 45), restore('museum', 560)],
    '600 700 595',
  ],
])('restored: %s', (_, steps, times) => {
  const overrides = steps.reduce<AlarmOverride[]>((all, step) => step(all), []);
  const told = alarmsOf(overrides).map(({ fireAtMinutes }) => fireAtMinutes);
  expect(told.join(' ')).toBe(times);
});
