import { type DayToTime, daySchedule, type ScheduledVisit } from '@/trips/timing/daySchedule';
import { minutesOn } from '@/trips/timing/moments';
import type { DayStop, PlaceDay } from '@/trips/timing/timing.types';
import { tripClock, zonedTimeToEpoch } from '@/trips/timing/tripClock';

import type { AlarmContext, AlarmKind, AlarmOverride, DayAlarm } from './alarm.types';
import { dayAlarmId } from './alarmIds';
import { isDrive, minutesOnWay } from './minutesOnWay';

/** Leave-by alarms fire so long before the traveller has to leave. */
export const DEFAULT_DEPART_LEAD_MINUTES = 15;
/** And the others so long before a place closes. */
export const DEFAULT_CLOSING_LEAD_MINUTES = 60;
export const DEFAULT_MAX_ALARMS_PER_DAY = 8;

export interface DayAlarmsInput extends DayToTime {
  tripId: number;
  /** From 1. */
  dayIndex: number;
  /** Epoch milliseconds. */
  now: number;
  transportMode?: string;
  overrides?: AlarmOverride[];
  dayEnabled?: boolean;
  departLeadMinutes?: number;
  closingLeadMinutes?: number;
  maxAlarms?: number;
}

/** What the plan asks for. `isWanted`: nobody needs it unless the traveller set it by hand. */
interface Suggestion {
  kind: AlarmKind;
  stop: DayStop;
  /** On whose clock it rings. */
  there: PlaceDay;
  minutes: number;
  isWanted: boolean;
  context: AlarmContext;
}

function suggestionsFor(
  visit: ScheduledVisit,
  {
    departLeadMinutes = DEFAULT_DEPART_LEAD_MINUTES,
    closingLeadMinutes = DEFAULT_CLOSING_LEAD_MINUTES,
    aboardBy,
    transportMode,
  }: DayAlarmsInput,
): Suggestion[] {
  const { stop, from, status, closes } = visit;
  const way = {
    travelMinutes: visit.travelMinutes,
    wayMinutes: minutesOnWay(visit, transportMode),
    ...(!visit.isWayKnown && { isWayUnknown: true as const }),
    ...(from.name && { from: from.name }),
  };
  const { reservation } = stop;
  const isShut = status === 'closed';
  const isBed = stop.role === 'night';
  const isWritten = !!stop.planned?.is_written;
  // By then the ship has left, with the traveller.
  const isMissed = visit.ends > (aboardBy?.at ?? Infinity);
  const departByMinutes = minutesOn(from, visit.leaveBy.at);
  const suggestions: Suggestion[] = [
    {
      kind: 'depart',
      stop,
      there: from,
      minutes: departByMinutes - departLeadMinutes,
      isWanted: visit.isVisited && !visit.isRide && !isMissed && !isBed,
      context: {
        departByMinutes,
        ...way,
        ...(isDrive(visit, transportMode) && { isDrive: true as const }),
        ...(reservation && { reservation }),
      },
    },
  ];
  if (isShut && !closes) {
    const minutes = minutesOn(stop, visit.arrival.at);
    const notice = { kind: 'closed_today', stop, there: stop, minutes } as const;
    suggestions.push({ ...notice, isWanted: true, context: isWritten ? { isWritten } : {} });
  }
  const isFixed = !!reservation || isWritten;
  const isAtRisk = status === 'tight' || !visit.isVisited || (status === 'opens_later' && !isFixed);
  if (isAtRisk && closes) {
    const closesAtMinutes = minutesOn(stop, closes.at);
    const isInTime = closes.at - closingLeadMinutes * 60_000 < visit.goesOn;
    suggestions.push({
      kind: 'closing',
      stop,
      there: stop,
      minutes: closesAtMinutes - closingLeadMinutes,
      isWanted: isInTime && !isMissed,
      context: { closesAtMinutes, ...way },
    });
  }
  return suggestions;
}

function alarmOf(suggestion: Suggestion, input: DayAlarmsInput): DayAlarm | null {
  const { tripId, dayIndex, now, overrides = [] } = input;
  const { kind, stop, there, minutes: suggestedMinutes, isWanted, context } = suggestion;
  const { stopKey, id: destinationId, name: destinationName } = stop;
  const { date, timezone } = there;
  const id = dayAlarmId(tripId, dayIndex, stopKey, kind);
  const own = overrides.findLast((override) => override.id === id);
  if (!id || own?.minutes === null) return null;
  const about = { id, kind, stopKey, destinationId, destinationName, date, timezone };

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
