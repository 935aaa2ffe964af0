import { clock } from '@/platform/clock/clock';
import { metresBetween, type Position } from '@/trips/facts/position';
import { buildOfflineDayPlan } from '@/trips/timing/dayPlan';
import { daySchedule } from '@/trips/timing/daySchedule';
import { tripClock } from '@/trips/timing/tripClock';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import type { SavedTrip } from './savedTrips';

export interface NextStop {
  stopKey: string;
  name: string;
  time: string;
  leaveBy: string;
  /** Of the whole day. */
  isFirst: boolean;
}

/** So near, the traveller has arrived. */
const ARRIVED_METRES = 150;

interface Known {
  /** Where the traveller is. Who has arrived somewhere goes on to the stop after it. */
  at?: Position | null;
  /** The stop after this one is meant, whatever the time. */
  after?: string;
}

/** The first stop of a day, or of today the next one, by the day's schedule. `number` is from 1. */
export function nextStopOf(
  { bundle }: SavedTrip,
  number: number,
  { at, after }: Known = {},
): NextStop | undefined {
  const plan = buildOfflineDayPlan(bundle, number);
  if (!plan) return undefined;
  const { date, minutes } = tripClock(clock.today(), plan.timezone);
  const visits = daySchedule(plan).filter(
    ({ status, stop }) => status !== 'closed' && stop.role !== 'night',
  );
  const isToday = date === plan.date;
  const due = visits.findIndex(({ arrivalMinutes }) => !isToday || arrivalMinutes > minutes);
  const here = visits.findIndex(
    ({ stop }) => isToday && !!at && metresBetween(at, stop) <= ARRIVED_METRES,
  );
  const told = visits.findIndex(({ stop }) => stop.stopKey === after);
  const next =
    told >= 0 ? visits[told + 1] : visits[due < 0 ? visits.length : Math.max(due, here + 1)];
  return (
    next && {
      stopKey: next.stop.stopKey,
      name: next.stop.name,
      time: minutesToHHMM(next.arrivalMinutes),
      leaveBy: minutesToHHMM(next.leaveByMinutes),
      isFirst: next === visits[0],
    }
  );
}
