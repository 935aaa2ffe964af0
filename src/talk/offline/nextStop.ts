import { clock } from '@/platform/clock/clock';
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

/** The first stop of a day, or of today the next one, by the day's schedule. `number` is from 1. */
export function nextStopOf({ bundle }: SavedTrip, number: number): NextStop | undefined {
  const plan = buildOfflineDayPlan(bundle, number);
  if (!plan) return undefined;
  const { date, minutes } = tripClock(clock.today(), plan.timezone);
  const visits = daySchedule(plan).filter(
    ({ status, stop }) => status !== 'closed' && stop.role !== 'night',
  );
  const next = visits.find(({ arrivalMinutes }) => date !== plan.date || arrivalMinutes > minutes);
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
