import type { Moment, OfflineDayPlan, PlaceDay } from '@/trips/timing/timing.types';

import type { AlarmConflict, AlarmShift, DayAlarm } from './alarm.types';

/** A stop that could get a leave-by alarm. That would ring by the clock of the stop before. */
export interface AlarmCandidate extends PlaceDay {
  /** The alarm's, once there is one. */
  alarmId: string;
  stopKey: string;
  destinationId: number | null;
  name: string;
  suggestedMinutes?: number;
  closes?: Moment;
}

/** The alarms of one day as they are listed. */
export interface DayAlarmsSnapshot {
  /** Null: the trip isn't saved on the phone, or has no such day. Then there is nothing to show. */
  plan: OfflineDayPlan | null;
  /** The earliest first, also while they are switched off. */
  alarms: DayAlarm[];
  /** Has rung, and its stop hasn't begun: it is time to leave. Null while the day is switched off. */
  due: { alarm: DayAlarm; begins: number } | null;
  /** Whether the day has alarms, those included that have rung. */
  hasAlarms: boolean;
  /** Whether this day's alarms ring. */
  enabled: boolean;
  /** Whether those of every day do that has no choice of its own. */
  autoEnabled: boolean;
  candidates: AlarmCandidate[];
  /** By the id of the alarm that they concern. */
  conflicts: Map<string, AlarmConflict>;
}

export interface MoveOptions {
  /** Later leave-by alarms move along. True unless said otherwise. */
  cascade?: boolean;
}

/** Each change settles when it is stored, shown and, for today, armed. One that fails rejects. */
export interface DayAlarmActions {
  setEnabled: (on: boolean) => Promise<void>;
  setAutoEnabled: (on: boolean) => Promise<void>;
  /** What moving an alarm would do. */
  preview: (
    alarm: DayAlarm,
    toMinutes: number,
    options?: MoveOptions,
  ) => { shifts: AlarmShift[]; conflicts: AlarmConflict[] };
  move: (alarm: DayAlarm, toMinutes: number, options?: MoveOptions) => Promise<void>;
  /** Back to its suggested time, unless that has passed. Those that moved along go back as well. */
  restore: (alarm: DayAlarm) => Promise<void>;
  remove: (alarm: DayAlarm) => Promise<void>;
  /** Without a time it gets one that suits the stop. */
  add: (candidate: AlarmCandidate, minutes?: number) => Promise<void>;
  /** Whether the alarm would still ring at this time. */
  isAhead: (alarm: PlaceDay, minutes: number) => boolean;
  /** False for a stop that nobody has located. */
  hasDirections: (alarm: DayAlarm) => boolean;
  startDirections: (alarm: DayAlarm) => void;
}

/** What a list of a day's alarms reads and calls. */
export type DayAlarms = { loading: boolean } & DayAlarmsSnapshot & DayAlarmActions;

export interface DayAlarmsOf {
  tripId: number;
  /** "YYYY-MM-DD" */
  date: string;
  isToday: boolean;
}
