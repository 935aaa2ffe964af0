import type { WeekdayKey } from '@/records/destination';
import type { PlanStop, ReservedTime } from '@/trips/timing/timing.types';

/** All minutes are counted from midnight of the trip's day, where the trip is. */

export type AlarmKind = 'depart' | 'closing' | 'closed_today';

export interface DayAlarm {
  id: string;
  kind: AlarmKind;
  /** "manual": the traveller chose the time. */
  source: 'auto' | 'manual';
  /** The stop that it is about; of a leave-by alarm, the one to travel to. */
  stopKey: string;
  destinationId: number | null;
  destinationName: string;
  /** Epoch milliseconds. */
  fireAt: number;
  fireAtMinutes: number;
  /** When it would fire if the traveller hadn't changed it. */
  suggestedMinutes: number;
  /** Shown at once, not at a time. */
  immediate?: true;
  context: AlarmContext;
}

/** What the texts of an alarm need. */
export interface AlarmContext {
  departByMinutes?: number;
  closesAtMinutes?: number;
  travelMinutes?: number;
  /** The way is a guess, of which nobody is told. */
  isWayUnknown?: true;
  /** Where the day begins, for the first way of it: the traveller may be somewhere else. */
  from?: string;
  reservation?: ReservedTime;
}

/** What the traveller made of one alarm: another time, or none at all. */
export interface AlarmOverride {
  id: string;
  minutes: number | null;
}

/** What is needed to see where a changed alarm leads. */
export interface AlarmEditContext {
  stops: PlanStop[];
  alarms: DayAlarm[];
  dayKey: WeekdayKey;
  /** "YYYY-MM-DD" */
  date: string;
  departLeadMinutes?: number;
}

/** A leave-by alarm that brings the traveller to a stop at the wrong time. */
export interface AlarmConflict {
  alarmId: string;
  stopKey: string;
  destinationId: number | null;
  destinationName: string;
  arrivalMinutes: number;
  kind: 'reservation_missed' | 'closed' | 'tight' | 'no_time';
  /** Of a missed reservation: the latest arrival that it allows. */
  closesAtMinutes?: number;
}

export interface AlarmShift {
  alarm: DayAlarm;
  fromMinutes: number;
  toMinutes: number;
}
