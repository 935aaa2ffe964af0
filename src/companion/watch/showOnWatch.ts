/*
 * Sends the day's alarms, put into words by watchDay, to the watch, or nothing at all while it
 * can't be reached.
 */
import { watch } from '@/platform/app/watch';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import type { DayAlarm } from '../alarms/alarm.types';
import { dayAlarmTexts } from '../alarms/dayAlarmTexts';
import { watchDay } from './watchDay';

/** Null clears what the watch showed. */
export async function showOnWatch(
  today: { plan: OfflineDayPlan; alarms: DayAlarm[] } | null,
): Promise<void> {
  if (!watch.isReachable()) return;
  // A day without alarms counts as null does: watchDay is skipped and dayAlarms stays undefined.
  const hasAlarms = !!today?.alarms.length;
  const dayAlarms = hasAlarms ? watchDay(today.plan, today.alarms, dayAlarmTexts.t) : undefined;
  await watch.show({ dayAlarms });
}
