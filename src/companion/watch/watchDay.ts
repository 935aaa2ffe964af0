/*
 * Turns a day plan and its alarms into one plain object with finished labels, headlines and
 * warnings. Times, words, conflicts and targets come from the helpers that the alarms use, so a
 * change of wording belongs there.
 */
import type { LegMode } from '@/records/ways';
import { normalizeMode } from '@/trips/timing/legEstimates';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import type { DayAlarm } from '../alarms/alarm.types';
import { findAlarmConflicts } from '../alarms/alarmConflicts';
import { alarmHeadline, alarmReason, type AlarmWords, conflictReason } from '../alarms/alarmWords';
import { directionsTargetFor } from '../alarms/directionsTarget';

/**
 * A mode that is missing here becomes "driving" below.
 */
const MODES: Partial<Record<LegMode, string>> = {
  WALKING: 'walking',
  TRANSIT: 'transit',
  BICYCLING: 'cycling',
};

/** The alarms of a day as a watch shows them. It works nothing out by itself. */
export function watchDay(plan: OfflineDayPlan, alarms: DayAlarm[], t: AlarmWords) {
  // Conflicts are looked for once, over all alarms together, and then looked up by alarm id. If
  // one alarm has several, the last one found is shown.
  const warnings = new Map(
    findAlarmConflicts({ stops: plan.stops, alarms }).map((conflict) => [
      conflict.alarmId,
      conflictReason(conflict, t),
    ]),
  );
  // The plan needs at least one stop, as the time zone is read from the first.
  return {
    tripTimezone: plan.stops[0].timezone,
    date: plan.date,
    travelMode: MODES[normalizeMode(plan.transportMode)] ?? 'driving',
    alarms: alarms.map((alarm) => {
      const { id, kind, fireAt, stopKey, destinationId, destinationName } = alarm;
      // Without a target, the alarm still goes out, with both coordinates undefined.
      const { latitude, longitude } = directionsTargetFor(plan, alarm) ?? {};
      return {
        id,
        kind,
        fireAt,
        stopKey,
        destinationId,
        destinationName,
        latitude,
        longitude,
        timeLabel: minutesToHHMM(alarm.fireAtMinutes),
        headline: alarmHeadline(alarm, t),
        reason: alarmReason(alarm, t),
        warning: warnings.get(id),
        travelMinutes: alarm.context.travelMinutes,
      };
    }),
  };
}
