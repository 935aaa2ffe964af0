import type { AgencyDepartureInfo } from '@/records/trip';
import { dateAfter } from '@/trips/facts/tripDates';
import { zonedTimeToEpoch } from '@/trips/timing/tripClock';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

/** So long before all are to be aboard. */
export const PORT_ALARM_LEADS = [90, 30];
export const MAX_PORT_ALARMS = 16;

/** Calls the traveller back to the ship. */
export interface PortAlarm {
  id: string;
  /** From 1. */
  dayIndex: number;
  port: string | null;
  /** "HH:MM" on the ship's clocks. */
  allAboard: string;
  minutesBefore: number;
  /** Epoch milliseconds. */
  fireAt: number;
}

/** After midnight. Null for anything but "HH:MM". */
export function minutesOf(time: string | null | undefined): number | null {
  const [, hours, minutes] = /^([01]\d|2[0-3]):([0-5]\d)$/.exec(time ?? '') ?? [];
  return hours ? Number(hours) * 60 + Number(minutes) : null;
}

/** "22:50" for 90 minutes before "00:20". */
export const clockBefore = (time: string, minutes: number): string =>
  minutesToHHMM((minutesOf(time) ?? 0) - minutes);

const dayDate = (start: string, day: number): string | null =>
  /^\d{4}-\d\d-\d\d$/.test(start) && day >= 1 ? dateAfter(start, day - 1) : null;

const idOf = (tripId: number, dayIndex: number, minutesBefore: number) =>
  `${tripId}:${dayIndex}:all_aboard:${minutesBefore}`;

/** The trip that an armed notice belongs to; null for one of another kind. */
export function tripOfPortAlarm(id: string): number | null {
  const [, tripId] = /^(\d+):\d+:all_aboard:\d+$/.exec(id) ?? [];
  return tripId ? Number(tripId) : null;
}

/** All that is still to ring on a trip at `now`, the earliest first. */
export function buildPortAlarms(
  tripId: number,
  startDate: string | null | undefined,
  { port_times, ship_time_zone }: AgencyDepartureInfo,
  now: number,
): PortAlarm[] {
  return Object.entries(port_times ?? {})
    .flatMap(([day, { port, all_aboard }]) => {
      const dayIndex = Number(day);
      const aboard = minutesOf(all_aboard);
      const date = Number.isInteger(dayIndex) && startDate ? dayDate(startDate, dayIndex) : null;
      if (!date || aboard === null) return [];
      return PORT_ALARM_LEADS.flatMap((minutesBefore) => {
        const fireAt = zonedTimeToEpoch(date, aboard - minutesBefore, ship_time_zone);
        if (fireAt === null || fireAt <= now) return [];
        return {
          id: idOf(tripId, dayIndex, minutesBefore),
          dayIndex,
          port: port?.trim() || null,
          allAboard: all_aboard!,
          minutesBefore,
          fireAt,
        };
      });
    })
    .sort((a, b) => a.fireAt - b.fireAt)
    .slice(0, MAX_PORT_ALARMS);
}
