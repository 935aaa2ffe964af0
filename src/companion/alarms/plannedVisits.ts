import { weekdayKeyOf } from '@/trips/timing/calendarDate';
import { stopsOnDate } from '@/trips/timing/openHours';
import type { PlanStop } from '@/trips/timing/timing.types';

import { pacedDepartures } from '../schedule/pacedDepartures';
import {
  DEFAULT_MIN_VISIT_MINUTES,
  legMinutes,
  scheduleFrom,
  simulate,
} from '../schedule/scheduleFrom';
import { type Visit, visitOf } from '../schedule/visits';

export interface DayToTime {
  date: string;
  stops: PlanStop[];
  legDurationsSeconds: number[];
  minVisitMinutes?: number | null;
  aboardByMinutes?: number;
}

export interface PlannedVisit extends Visit {
  stop: PlanStop;
  /** From the stop before. */
  leaveByMinutes: number;
  travelMinutes: number;
  arrivalMinutes: number;
  /** To the next stop; infinite at the last one. */
  leavesAtMinutes: number;
}

const DAY_END = 21 * 60;
/** The last stop and the way back to the ship take so long. */
const WAY_TO_SHIP = 90;

/** From each stop, with which the rest of the day still works. Null where it never does. */
function latestDepartures({ minVisitMinutes, ...day }: DayToTime): (number | null)[] {
  const dayKey = weekdayKeyOf(day.date);
  let time = 0;
  return day.stops.slice(1).map((_, i) => {
    const stops = day.stops.slice(i + 1);
    const legDurationsSeconds = day.legDurationsSeconds.slice(i);
    const ahead = { stops, legDurationsSeconds, dayKey, minVisitMinutes };
    const latest = scheduleFrom(time, ahead).latestDeparture;
    time = Math.max(time, simulate(latest ?? time, ahead)[0].departureMinutes);
    return latest;
  });
}

/**
 * The day as it is meant to go, from its morning on, one visit for each stop after the first. It is the
 * same at any hour, so that an alarm that has passed doesn't come back at another time.
 */
export function plannedVisits(day: DayToTime): PlannedVisit[] {
  const stops = stopsOnDate(day.stops, day.date);
  const dayKey = weekdayKeyOf(day.date);
  const latest = latestDepartures({ ...day, stops });
  const departures = pacedDepartures({
    ...day,
    stops,
    dayKey,
    latestDepartures: latest,
    dayEndMinutes: Math.min(DAY_END, (day.aboardByMinutes ?? Infinity) - WAY_TO_SHIP),
  });
  return departures.map((leaveByMinutes, i) => {
    const stop = stops[i + 1];
    const travelMinutes = legMinutes(day.legDurationsSeconds[i]);
    const arrivalMinutes = leaveByMinutes + travelMinutes;
    const wanted = day.minVisitMinutes ?? DEFAULT_MIN_VISIT_MINUTES;
    return {
      ...visitOf(stop, arrivalMinutes, dayKey, wanted),
      stop,
      leaveByMinutes,
      travelMinutes,
      arrivalMinutes,
      leavesAtMinutes: departures[i + 1] ?? Infinity,
    };
  });
}
