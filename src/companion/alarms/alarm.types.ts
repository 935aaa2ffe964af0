import type { DayStop, PlaceDay, ReservedTime } from '@/trips/timing/timing.types';

export type AlarmKind = 'depart' | 'closing' | 'closed_today';

/**
 * It rings by the clock of the place where the traveller is by then: all its minutes are counted from
 * midnight there.
 */
export interface DayAlarm extends PlaceDay {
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
  /** With the time to spare. */
  travelMinutes?: number;
  /** The way alone, as it is told. */
  wayMinutes?: number;
  /** The way is a guess, of which nobody is told. */
  isWayUnknown?: true;
  /** The stop before, from which the way counts: the traveller may be somewhere else. */
  from?: string;
  /** Out of town, at the wheel. */
  isDrive?: true;
  reservation?: ReservedTime;
  /** The traveller has written the time, and may know better than the guide whether it is open. */
  isWritten?: true;
}

/** What the traveller made of one alarm: another time, or none at all. */
export interface AlarmOverride {
  id: string;
  minutes: number | null;
  /** The later alarms that moved along, and by how many minutes. */
  took?: Record<string, number>;
}

/** What is needed to see where a changed alarm leads. */
export interface AlarmEditContext {
  stops: DayStop[];
  alarms: DayAlarm[];
  /** Epoch milliseconds: nothing is moved to a time that has passed. */
  now?: number;
  departLeadMinutes?: number;
}

/** A leave-by alarm that brings the traveller to a stop at the wrong time. */
export interface AlarmConflict {
  alarmId: string;
  stopKey: string;
  destinationId: number | null;
  destinationName: string;
  /** On the clock of the stop, as are all its minutes. */
  arrivalMinutes: number;
  kind: 'reservation_missed' | 'closed' | 'tight' | 'no_time';
  /** Of a missed reservation: the latest arrival that it allows. */
  closesAtMinutes?: number;
  /** That is when it begins, and not the end of a window. */
  isStart?: true;
  isWritten?: true;
}

export interface AlarmShift {
  alarm: DayAlarm;
  fromMinutes: number;
  toMinutes: number;
}
