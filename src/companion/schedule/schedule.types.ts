import type { PlanStop, ReservedTime } from '@/trips/timing/timing.types';

/** All minutes are counted from midnight where the trip is. */

/**
 * "opens_later": the traveller waits at the door. "tight": the visit is cut short, or a booking is
 * missed. "closed": there is no visit.
 */
export type StopStatus = 'ok' | 'tight' | 'opens_later' | 'closed';

export interface ScheduledStop {
  id: number | null;
  stopKey: string;
  name: string;
  arrivalMinutes: number;
  /** Of the visit. */
  startMinutes: number;
  departureMinutes: number;
  visitMinutes: number;
  /** With the buffer. */
  travelMinutes: number;
  waitMinutes: number;
  opensAtMinutes?: number;
  /** Absent for a place that doesn't open that day, and where nobody knows. */
  closesAtMinutes?: number;
  status: StopStatus;
  reservation?: ReservedTime;
}

export interface DaySchedule {
  currentStopKey: string;
  nowMinutes: number;
  nextStopName?: string;
  /** The latest departure with which the rest of the day still works. */
  departByMinutes: number;
  leaveNow: boolean;
  leaveInMinutes: number;
  /** As they are reached by leaving now. */
  stops: ScheduledStop[];
  warnings: { stopKey: string; stopName: string; status: StopStatus }[];
}

export interface DayScheduleInput {
  now: Date;
  timezone?: string | null;
  currentStop: Pick<PlanStop, 'stopKey'>;
  remainingStops: PlanStop[];
  /** The way to each remaining stop from the one before. */
  legDurationsSeconds: number[];
  minVisitMinutes?: number | null;
  travelBufferMinutes?: number | null;
  /** How long before the latest departure it is time to leave. */
  leadMinutes?: number | null;
}
