import { clock } from '@/platform/clock/clock';
import { parseLocalDate } from '@/trips/facts/tripDates';
import { weekdayKeyOf } from '@/trips/timing/calendarDate';
import { loadOfflineDayPlan } from '@/trips/timing/loadOfflineDayPlan';
import { daySchedule } from '@/trips/timing/daySchedule';
import { instantOn, minutesOn } from '@/trips/timing/moments';
import { dayWindows, hasKnownHours, stopOnDate } from '@/trips/timing/openHours';
import type { DayStop, Moment, OfflineDayPlan } from '@/trips/timing/timing.types';
import { zonedTimeToEpoch } from '@/trips/timing/tripClock';

import type { AlarmOverride, DayAlarm } from './alarm.types';
import { findAlarmConflicts } from './alarmConflicts';
import { dayAlarmId } from './alarmIds';
import { alarmSettings } from './alarmSettings';
import {
  buildDayAlarmsForPlan,
  DEFAULT_CLOSING_LEAD_MINUTES,
  DEFAULT_DEPART_LEAD_MINUTES,
} from './buildDayAlarms';
import { isCalledOff, seenLately } from './callOff';
import type { AlarmCandidate, DayAlarmsOf, DayAlarmsSnapshot } from './dayAlarms.types';

export const EMPTY_DAY_ALARMS: DayAlarmsSnapshot = {
  plan: null,
  alarms: [],
  due: null,
  hasAlarms: false,
  enabled: true,
  autoEnabled: true,
  candidates: [],
  conflicts: new Map(),
};

const NINE_O_CLOCK = 540;
const LAST_MINUTE = 1439;
/** An alarm that is added for right now still has to be armed. */
const SOON_MINUTES = 5;

function closingOf(stop: DayStop): Moment | undefined {
  const there = stopOnDate(stop, stop.date);
  const day = weekdayKeyOf(stop.date);
  const windows = hasKnownHours(there) ? dayWindows(there.parsedOpenHours, day) : [];
  const closes = Math.max(...windows.map(([, to]) => to));
  return Number.isFinite(closes)
    ? { at: instantOn(stop, closes), timezone: stop.timezone }
    : undefined;
}

/** When an alarm that is added now would ring. Null when no minute of the day is left. */
export function minutesToAdd(candidate: AlarmCandidate, now: number): number | null {
  const { suggestedMinutes, closes } = candidate;
  const lead = DEFAULT_CLOSING_LEAD_MINUTES + DEFAULT_DEPART_LEAD_MINUTES;
  const beforeClosing = closes ? Math.max(0, minutesOn(candidate, closes.at) - lead) : NINE_O_CLOCK;
  const present = minutesOn(candidate, now);
  const soon = Math.ceil((present + SOON_MINUTES) / 5) * 5;
  const wanted = suggestedMinutes ?? beforeClosing;
  const minutes = Math.min(LAST_MINUTE, wanted > present ? wanted : soon);
  return minutes > present ? minutes : null;
}

/** The stops that could get an alarm. Nobody has to leave for the place where the day starts. */
function candidatesFor(plan: OfflineDayPlan, alarms: DayAlarm[], now: number): AlarmCandidate[] {
  const taken = new Set(alarms.map(({ stopKey }) => stopKey));
  const suggested = new Map(
    buildDayAlarmsForPlan({ ...plan, now, maxAlarms: Infinity })
      .filter(({ kind }) => kind === 'depart')
      .map(({ stopKey, suggestedMinutes }) => [stopKey, suggestedMinutes]),
  );
  return plan.stops.slice(1).flatMap((stop, i) => {
    const { stopKey, id: destinationId, name } = stop;
    const alarmId = dayAlarmId(plan.tripId, plan.dayIndex, stopKey, 'depart');
    if (!alarmId || taken.has(stopKey)) return [];
    const { date, timezone } = plan.stops[i];
    const suggestedMinutes = suggested.get(stopKey);
    const closes = closingOf(stop);
    const candidate = {
      alarmId,
      stopKey,
      destinationId,
      name,
      date,
      timezone,
      ...(suggestedMinutes !== undefined && { suggestedMinutes }),
      ...(closes && { closes }),
    };
    return minutesToAdd(candidate, now) === null ? [] : candidate;
  });
}

/** What the traveller made of the day's alarms, or what holds when that can't be read. */
const settingsOf = ({ tripId, dayIndex }: OfflineDayPlan) =>
  alarmSettings.ofDay(tripId, dayIndex).catch((error) => {
    console.warn('[Alarms] The settings could not be read:', error);
    return { autoEnabled: true, enabled: true, overrides: [] as AlarmOverride[] };
  });

/** The alarms of a day that are still to ring; none while they are switched off. */
export async function alarmsToArm(plan: OfflineDayPlan): Promise<DayAlarm[]> {
  const { enabled, overrides } = await settingsOf(plan);
  return buildDayAlarmsForPlan({ ...plan, now: clock.now(), overrides, dayEnabled: enabled });
}

/** The alarm that has rung and says when to leave, until its stop begins. */
function dueOf(plan: OfflineDayPlan, alarms: DayAlarm[], now: number): DayAlarmsSnapshot['due'] {
  const begins = new Map(daySchedule(plan).map(({ stop, arrival }) => [stop.stopKey, arrival.at]));
  return (
    alarms
      .filter(({ kind, fireAt }) => kind === 'depart' && fireAt <= now)
      .map((alarm) => {
        // One that was moved brings its traveller there as much later.
        const moved = Math.max(0, alarm.fireAtMinutes - alarm.suggestedMinutes) * 60_000;
        return { alarm, begins: (begins.get(alarm.stopKey) ?? 0) + moved };
      })
      .find((one) => one.begins > now) ?? null
  );
}

/** A day as it is listed: of today what comes after `from`, of another day everything. */
export async function loadDayAlarms(
  { tripId, date, isToday }: DayAlarmsOf,
  from = clock.now(),
): Promise<DayAlarmsSnapshot> {
  const target = parseLocalDate(date) ?? clock.today();
  const plan = await loadOfflineDayPlan({ target, preferTripId: tripId });
  if (plan?.tripId !== tripId) return EMPTY_DAY_ALARMS;
  const { overrides, ...switches } = await settingsOf(plan);
  const morning = zonedTimeToEpoch(plan.date, 0, plan.stops[0].timezone);
  const now = isToday || morning === null ? from : morning;
  const traveller = isToday ? await seenLately() : null;
  const rings = (alarm: DayAlarm) => !isCalledOff(alarm, plan, traveller);
  const alarms = buildDayAlarmsForPlan({ ...plan, now, overrides }).filter(rings);
  const all = { ...plan, now: morning ?? from, overrides, maxAlarms: Infinity };
  const ofDay = buildDayAlarmsForPlan(all);
  const conflicts = findAlarmConflicts({ stops: plan.stops, alarms });
  return {
    plan,
    alarms,
    due: isToday && switches.enabled ? dueOf(plan, ofDay.filter(rings), now) : null,
    hasAlarms: ofDay.length > 0,
    ...switches,
    candidates: candidatesFor(plan, alarms, now),
    conflicts: new Map(conflicts.map((conflict) => [conflict.alarmId, conflict])),
  };
}
