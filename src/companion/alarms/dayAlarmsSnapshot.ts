import { clock } from '@/platform/clock/clock';
import { parseLocalDate } from '@/trips/facts/tripDates';
import { weekdayKeyOf } from '@/trips/timing/calendarDate';
import { loadOfflineDayPlan } from '@/trips/timing/loadOfflineDayPlan';
import { dayWindows, hasKnownHours, stopOnDate } from '@/trips/timing/openHours';
import type { OfflineDayPlan, PlanStop } from '@/trips/timing/timing.types';
import { tripClock, zonedTimeToEpoch } from '@/trips/timing/tripClock';

import type { AlarmEditContext, AlarmOverride, DayAlarm } from './alarm.types';
import { findAlarmConflicts } from './alarmConflicts';
import { dayAlarmId } from './alarmIds';
import { alarmSettings } from './alarmSettings';
import {
  buildDayAlarmsForPlan,
  DEFAULT_CLOSING_LEAD_MINUTES,
  DEFAULT_DEPART_LEAD_MINUTES,
} from './buildDayAlarms';
import type { AlarmCandidate, DayAlarmsOf, DayAlarmsSnapshot } from './dayAlarms.types';

export const EMPTY_DAY_ALARMS: DayAlarmsSnapshot = {
  plan: null,
  alarms: [],
  enabled: true,
  autoEnabled: true,
  candidates: [],
  conflicts: new Map(),
};

const NINE_O_CLOCK = 540;
/** An alarm that is added for right now still has to be armed. */
const SOON_MINUTES = 5;

export const editContextFor = (plan: OfflineDayPlan, alarms: DayAlarm[]): AlarmEditContext => ({
  stops: plan.stops,
  alarms,
  dayKey: weekdayKeyOf(plan.date),
  date: plan.date,
});

function closingMinutesOf(stop: PlanStop, date: string): number | undefined {
  const there = stopOnDate(stop, date);
  const windows = hasKnownHours(there) ? dayWindows(there.parsedOpenHours, weekdayKeyOf(date)) : [];
  const closes = Math.max(...windows.map(([, to]) => to));
  return Number.isFinite(closes) ? closes : undefined;
}

/** The stops that could get an alarm. Nobody has to leave for the place where the day starts. */
function candidatesFor(plan: OfflineDayPlan, alarms: DayAlarm[], now: number): AlarmCandidate[] {
  const taken = new Set(alarms.map(({ stopKey }) => stopKey));
  const suggested = new Map(
    buildDayAlarmsForPlan({ ...plan, now, maxAlarms: Infinity })
      .filter(({ kind }) => kind === 'depart')
      .map(({ stopKey, suggestedMinutes }) => [stopKey, suggestedMinutes]),
  );
  return plan.stops.slice(1).flatMap((stop) => {
    const { stopKey, id: destinationId, name } = stop;
    const alarmId = dayAlarmId(plan.tripId, plan.dayIndex, stopKey, 'depart');
    if (!alarmId || taken.has(stopKey)) return [];
    const suggestedMinutes = suggested.get(stopKey);
    const closesAtMinutes = closingMinutesOf(stop, plan.date);
    return {
      alarmId,
      stopKey,
      destinationId,
      name,
      ...(suggestedMinutes !== undefined && { suggestedMinutes }),
      ...(closesAtMinutes !== undefined && { closesAtMinutes }),
    };
  });
}

/** When an alarm that is added would ring. `now` counts for today: a time that has passed is none. */
export function defaultAddMinutes(
  { suggestedMinutes, closesAtMinutes }: AlarmCandidate,
  now?: number,
): number {
  const lead = DEFAULT_CLOSING_LEAD_MINUTES + DEFAULT_DEPART_LEAD_MINUTES;
  const beforeClosing =
    closesAtMinutes === undefined ? NINE_O_CLOCK : Math.max(0, closesAtMinutes - lead);
  const minutes = suggestedMinutes ?? beforeClosing;
  if (now === undefined || minutes > now) return minutes;
  return Math.ceil((now + SOON_MINUTES) / 5) * 5;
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

/** A day as it is listed: of today what comes after `from`, of another day everything. */
export async function loadDayAlarms(
  { tripId, date, isToday }: DayAlarmsOf,
  from = clock.now(),
): Promise<DayAlarmsSnapshot> {
  const target = parseLocalDate(date) ?? clock.today();
  const plan = await loadOfflineDayPlan({ target, preferTripId: tripId });
  if (plan?.tripId !== tripId) return EMPTY_DAY_ALARMS;
  const { overrides, ...switches } = await settingsOf(plan);
  const morning = zonedTimeToEpoch(plan.date, 0, plan.timezone);
  const now = isToday || morning === null ? from : morning;
  const alarms = buildDayAlarmsForPlan({ ...plan, now, overrides });
  const conflicts = findAlarmConflicts(editContextFor(plan, alarms));
  return {
    plan,
    alarms,
    ...switches,
    candidates: candidatesFor(plan, alarms, now),
    conflicts: new Map(conflicts.map((conflict) => [conflict.alarmId, conflict])),
  };
}

/** What the clock shows where the trip is. */
export const minutesThere = ({ timezone }: OfflineDayPlan): number =>
  tripClock(clock.today(), timezone).minutes;
