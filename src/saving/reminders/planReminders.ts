import { clock } from '@/platform/clock/clock';
import { dateAfter, parseLocalDate } from '@/trips/facts/tripDates';

/** How close the trip is when a reminder comes. */
export type ReminderMilestone = '3d' | '1d';

interface ReminderPlan {
  milestone: ReminderMilestone;
  fireAt: Date;
}

/** When the first one comes. */
export const REMINDED_DAYS_BEFORE = 3;

const MOMENTS = [
  { milestone: '3d', daysBefore: REMINDED_DAYS_BEFORE, hour: 10 },
  { milestone: '1d', daysBefore: 1, hour: 19 },
] as const;

/** When to remind of a trip, by the phone's time. What lies behind `now` is left out. */
export function planReminders(fromDate: string, now: Date = clock.today()): ReminderPlan[] {
  const start = /^\d{4}-\d{2}-\d{2}/.exec(fromDate)?.[0];
  return MOMENTS.flatMap(({ milestone, daysBefore, hour }) => {
    const fireAt = parseLocalDate(dateAfter(start, -daysBefore));
    fireAt?.setHours(hour, 0, 0, 0);
    return fireAt && fireAt > now ? [{ milestone, fireAt }] : [];
  });
}
