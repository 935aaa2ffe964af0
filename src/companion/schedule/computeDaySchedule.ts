/*
 * Works out today's remaining schedule in minutes after midnight on the trip's clock. The current
 * time gives the date and weekday, the date narrows the stops' hours, and `scheduleFrom` times the
 * visits from now on.
 */
import { stopsOnDate } from '@/trips/timing/openHours';
import { tripClock } from '@/trips/timing/tripClock';

import type { DaySchedule, DayScheduleInput } from './schedule.types';
import { scheduleFrom } from './scheduleFrom';

/** What is left of today: when each stop is reached, and when to leave for the next one at the latest. */
export function computeDaySchedule(input: DayScheduleInput): DaySchedule {
  const { minutes: now, dayKey, date } = tripClock(input.now, input.timezone);
  const stops = stopsOnDate(input.remainingStops, date);
  const { scheduled, latestDeparture } = scheduleFrom(now, { ...input, stops, dayKey });
  // Without a workable latest departure the answer is to leave now. With no stops it is also now,
  // but `leaveNow` stays false.
  const departByMinutes = stops.length ? (latestDeparture ?? now) : now;
  const leaveInMinutes = departByMinutes - now;
  return {
    currentStopKey: input.currentStop.stopKey,
    nowMinutes: now,
    ...(stops.length > 0 && { nextStopName: stops[0].name }),
    departByMinutes,
    leaveNow: stops.length > 0 && leaveInMinutes <= (input.leadMinutes ?? 0),
    leaveInMinutes,
    stops: scheduled,
    warnings: scheduled
      .filter(({ status }) => status !== 'ok')
      .map(({ stopKey, name, status }) => ({ stopKey, stopName: name, status })),
  };
}
