import { clock } from '@/platform/clock/clock';
import { metresBetween, type Position } from '@/trips/facts/position';
import { buildOfflineDayPlan, isToday } from '@/trips/timing/dayPlan';
import { daySchedule } from '@/trips/timing/daySchedule';
import { clockText } from '@/trips/timing/moments';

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
/** Longer before a visit, the traveller only happens to be near it. */
const EARLY_MS = 3_600_000;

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
  const visits = daySchedule(plan).filter(
    ({ isVisited, stop }) => isVisited && stop.role !== 'night',
  );
  const isNow = isToday(plan, clock.today());
  const due = visits.findIndex(({ arrival }) => !isNow || arrival.at > clock.now());
  const here = visits.findIndex(
    ({ stop, arrival }) =>
      isNow &&
      !!at &&
      arrival.at - clock.now() <= EARLY_MS &&
      metresBetween(at, stop) <= ARRIVED_METRES,
  );
  const told = visits.findIndex(({ stop }) => stop.stopKey === after);
  const next =
    told >= 0 ? visits[told + 1] : visits[due < 0 ? visits.length : Math.max(due, here + 1)];
  return (
    next && {
      stopKey: next.stop.stopKey,
      name: next.stop.name,
      time: clockText(next.arrival),
      leaveBy: clockText(next.leaveBy),
      isFirst: next === visits[0],
    }
  );
}
