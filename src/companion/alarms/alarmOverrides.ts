import type { AlarmOverride, AlarmShift, DayAlarm } from './alarm.types';

/** An alarm that the traveller has changed by itself no longer belongs to the move of another. */
const withoutTaken = (overrides: AlarmOverride[], id: string): AlarmOverride[] =>
  overrides.map(({ took, ...own }) => {
    const { [id]: _freed, ...left } = took ?? {};
    return { ...own, ...(Object.keys(left).length > 0 && { took: left }) };
  });

/** An alarm that is put back to its suggested time is automatic again, and no part of any move. */
export function withOverride(
  overrides: AlarmOverride[],
  override: AlarmOverride,
  suggestedMinutes?: number | null,
): AlarmOverride[] {
  const others = overrides.filter(({ id }) => id !== override.id);
  const isBack = override.minutes !== null && override.minutes === suggestedMinutes;
  return isBack ? withoutTaken(others, override.id) : [...others, override];
}

const tookOf = (overrides: AlarmOverride[], id: string) =>
  overrides.find((override) => override.id === id)?.took;

/** The traveller has chosen a time for one alarm, or none. */
export const withChoice = (
  overrides: AlarmOverride[],
  choice: AlarmOverride,
  suggestedMinutes?: number,
): AlarmOverride[] => withOverride(withoutTaken(overrides, choice.id), choice, suggestedMinutes);

function moved(overrides: AlarmOverride[], { id, suggestedMinutes }: DayAlarm, minutes: number) {
  const took = tookOf(overrides, id);
  return withOverride(overrides, { id, minutes, ...(took && { took }) }, suggestedMinutes);
}

/** One alarm was moved, and the later ones along with it. */
export function withMove(overrides: AlarmOverride[], shifts: AlarmShift[]): AlarmOverride[] {
  const [{ alarm, toMinutes }, ...later] = shifts;
  const took = { ...tookOf(overrides, alarm.id) };
  for (const shift of later)
    took[shift.alarm.id] = (took[shift.alarm.id] ?? 0) + shift.toMinutes - shift.fromMinutes;
  const choice = { id: alarm.id, minutes: toMinutes, took };
  // Nobody can take this move back, nor what it has made of earlier ones.
  const isFinal = toMinutes === alarm.suggestedMinutes;
  return later.reduce(
    (all, shift) =>
      moved(isFinal ? withoutTaken(all, shift.alarm.id) : all, shift.alarm, shift.toMinutes),
    withChoice(overrides, choice, alarm.suggestedMinutes),
  );
}

/** One alarm goes back to its suggested time, and those that it took along by as much as it did. */
export function withRestored(
  overrides: AlarmOverride[],
  alarm: DayAlarm,
  alarms: DayAlarm[],
  isAhead: (alarm: DayAlarm, minutes: number) => boolean,
): AlarmOverride[] {
  const took = tookOf(overrides, alarm.id) ?? {};
  const choice = { id: alarm.id, minutes: alarm.suggestedMinutes };
  return alarms.reduce(
    (all, later) => {
      const minutes = later.fireAtMinutes - (took[later.id] ?? 0);
      const isBack = !!took[later.id] && minutes >= 0 && minutes < 1440 && isAhead(later, minutes);
      return isBack ? moved(all, later, minutes) : all;
    },
    withChoice(overrides, choice, alarm.suggestedMinutes),
  );
}
