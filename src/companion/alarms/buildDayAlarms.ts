import { type DayToTime, daySchedule, type ScheduledVisit } from '@/trips/timing/daySchedule';
import { tripClock, zonedTimeToEpoch } from '@/trips/timing/tripClock';

import type { AlarmContext, AlarmKind, AlarmOverride, DayAlarm } from './alarm.types';
import { dayAlarmId } from './alarmIds';

/** Leave-by alarms fire so long before the traveller has to leave. */
export const DEFAULT_DEPART_LEAD_MINUTES = 15;
/** And the others so long before a place closes. */
export const DEFAULT_CLOSING_LEAD_MINUTES = 60;
export const DEFAULT_MAX_ALARMS_PER_DAY = 8;

export interface DayAlarmsInput extends DayToTime {
  tripId: number;
  /** From 1. */
  dayIndex: number;
  timezone?: string | null;
  /** Epoch milliseconds. */
  now: number;
  overrides?: AlarmOverride[];
  dayEnabled?: boolean;
  departLeadMinutes?: number;
  closingLeadMinutes?: number;
  maxAlarms?: number;
}

/** What the plan asks for. `isWanted`: nobody needs it unless the traveller set it by hand. */
interface Suggestion {
  kind: AlarmKind;
  visit: ScheduledVisit;
  minutes: number;
  isWanted: boolean;
  context: AlarmContext;
}

function suggestionsFor(
  visit: ScheduledVisit,
  {
    departLeadMinutes = DEFAULT_DEPART_LEAD_MINUTES,
    closingLeadMinutes = DEFAULT_CLOSING_LEAD_MINUTES,
    aboardByMinutes = Infinity,
    stops: [start, first],
  }: DayAlarmsInput,
): Suggestion[] {
  const { stop, status, leaveByMinutes, closesAtMinutes } = visit;
  const way = {
    travelMinutes: visit.travelMinutes,
    ...(!visit.isWayKnown && { isWayUnknown: true as const }),
  };
  const { reservation } = stop;
  const isShut = status === 'closed';
  const isBed = stop.role === 'night';
  // By then the ship has left, with the traveller.
  const isMissed = visit.departure > aboardByMinutes;
  const suggestions: Suggestion[] = [
    {
      kind: 'depart',
      visit,
      minutes: leaveByMinutes - departLeadMinutes,
      isWanted: !isShut && !isMissed && !isBed,
      context: {
        departByMinutes: leaveByMinutes,
        ...way,
        ...(stop.stopKey === first?.stopKey && start.name && { from: start.name }),
        ...(reservation && { reservation }),
      },
    },
  ];
  if (isShut && closesAtMinutes === undefined)
    suggestions.push({
      kind: 'closed_today',
      visit,
      minutes: visit.arrivalMinutes,
      isWanted: true,
      context: {},
    });
  const isAtRisk = isShut || status === 'tight' || (status === 'opens_later' && !reservation);
  if (isAtRisk && closesAtMinutes !== undefined) {
    const minutes = closesAtMinutes - closingLeadMinutes;
    suggestions.push({
      kind: 'closing',
      visit,
      minutes,
      isWanted: minutes < visit.leavesAtMinutes && !isMissed,
      context: { closesAtMinutes, ...way },
    });
  }
  return suggestions;
}

function alarmOf(suggestion: Suggestion, input: DayAlarmsInput): DayAlarm | null {
  const { tripId, dayIndex, date, timezone, now, overrides = [] } = input;
  const { kind, visit, minutes: suggestedMinutes, isWanted, context } = suggestion;
  const { stopKey, id: destinationId, name: destinationName } = visit.stop;
  const id = dayAlarmId(tripId, dayIndex, stopKey, kind);
  const own = overrides.findLast((override) => override.id === id);
  if (!id || own?.minutes === null) return null;
  const about = { id, kind, stopKey, destinationId, destinationName };

  const fireAtOf = (minutes: number) => {
    const at = zonedTimeToEpoch(date, minutes, timezone);
    return at !== null && at > now ? at : null;
  };
  if (kind === 'closed_today') {
    if (fireAtOf(suggestedMinutes) === null) return null;
    const { minutes } = tripClock(new Date(now), timezone);
    const atOnce = { fireAt: now + 1000, fireAtMinutes: minutes, suggestedMinutes: minutes };
    return { ...about, ...atOnce, source: 'auto', immediate: true, context };
  }

  const fireAtMinutes = own?.minutes ?? suggestedMinutes;
  const fireAt = fireAtOf(fireAtMinutes);
  if (!(own || isWanted) || fireAt === null || fireAtMinutes < 0 || fireAtMinutes >= 1440)
    return null;
  const lead = input.departLeadMinutes ?? DEFAULT_DEPART_LEAD_MINUTES;
  const isMoved = own && kind === 'depart';
  return {
    ...about,
    source: own ? 'manual' : 'auto',
    fireAt,
    fireAtMinutes,
    suggestedMinutes,
    context: isMoved ? { ...context, departByMinutes: fireAtMinutes + lead } : context,
  };
}

/** The alarms of a day that are still to come at `now`, the earliest first. */
export function buildDayAlarmsForPlan(input: DayAlarmsInput): DayAlarm[] {
  if (input.dayEnabled === false) return [];
  return daySchedule(input)
    .flatMap((visit) => suggestionsFor(visit, input))
    .flatMap((suggestion) => alarmOf(suggestion, input) ?? [])
    .sort((a, b) => a.fireAt - b.fireAt || a.id.localeCompare(b.id))
    .slice(0, Math.max(0, input.maxAlarms ?? DEFAULT_MAX_ALARMS_PER_DAY));
}

/** An alarm that is put back to its suggested time is automatic again. */
export function withOverride(
  overrides: AlarmOverride[],
  override: AlarmOverride,
  suggestedMinutes?: number | null,
): AlarmOverride[] {
  const others = overrides.filter(({ id }) => id !== override.id);
  const isBack = override.minutes !== null && override.minutes === suggestedMinutes;
  return isBack ? others : [...others, override];
}
