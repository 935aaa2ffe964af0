import type { Href } from 'expo-router';

import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import type { AlarmConflict, AlarmShift, DayAlarm } from './alarm.types';

/** A stop that could get a leave-by alarm. All minutes are counted from midnight where the trip is. */
export interface AlarmCandidate {
  /** The alarm's, once there is one. */
  alarmId: string;
  stopKey: string;
  destinationId: number | null;
  name: string;
  suggestedMinutes?: number;
  closesAtMinutes?: number;
}

/** The alarms of one day as they are listed. */
export interface DayAlarmsSnapshot {
  /** Null: the trip isn't saved on the phone, or has no such day. Then there is nothing to show. */
  plan: OfflineDayPlan | null;
  /** The earliest first, also while they are switched off. */
  alarms: DayAlarm[];
  /** Whether this day's alarms ring. */
  enabled: boolean;
  /** Whether the alarms of any day of the trip do. */
  autoEnabled: boolean;
  candidates: AlarmCandidate[];
  /** By the id of the alarm that they concern. */
  conflicts: Map<string, AlarmConflict>;
}

export interface MoveOptions {
  /** Later leave-by alarms move along. True unless said otherwise. */
  cascade?: boolean;
}

/**
 * What a list of a day's alarms reads and calls. Each change settles when it is stored and shown; a
 * change of today's alarms is armed by then as well.
 */
export interface DayAlarms extends DayAlarmsSnapshot {
  loading: boolean;
  setEnabled: (on: boolean) => Promise<void>;
  setAutoEnabled: (on: boolean) => Promise<void>;
  /** What moving an alarm would do. */
  preview: (
    alarm: DayAlarm,
    toMinutes: number,
    options?: MoveOptions,
  ) => { shifts: AlarmShift[]; conflicts: AlarmConflict[] };
  move: (alarm: DayAlarm, toMinutes: number, options?: MoveOptions) => Promise<void>;
  /** Back to its suggested time. */
  restore: (alarm: DayAlarm) => Promise<void>;
  remove: (alarm: DayAlarm) => Promise<void>;
  /** Without a time it gets `defaultAddMinutes` of the candidate. */
  add: (candidate: AlarmCandidate, minutes?: number) => Promise<void>;
  refresh: () => Promise<void>;
  /** The screen that leads to the alarm's stop, or null. */
  directionsTo: (alarm: DayAlarm) => Href | null;
}

export interface DayAlarmsOf {
  tripId: number;
  /** "YYYY-MM-DD" */
  date: string;
  isToday: boolean;
  /** Another value loads anew. */
  refreshKey?: unknown;
}
