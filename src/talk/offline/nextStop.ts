import { clock } from '@/platform/clock/clock';
import { metresBetween, type Position } from '@/trips/facts/position';
import { buildOfflineDayPlan, isToday } from '@/trips/timing/dayPlan';
import { daySchedule, type ScheduledVisit } from '@/trips/timing/daySchedule';
import { estimateLegSeconds, legModeOf } from '@/trips/timing/legEstimates';
import { clockText } from '@/trips/timing/moments';
import { joinSentences } from '@/wording/joinSentences';

import { dayTexts } from './dayTexts';
import { hourTold } from './hourTold';
import type { SavedTrip } from './savedTrips';

export interface NextStop {
  stopKey: string;
  name: string;
  time: string;
  /** Of the whole day. */
  isFirst: boolean;
  /** Where the way begins, unless that is where the traveller is. */
  from?: string;
  /** Absent where nobody knows the way, and once it is too late for that. */
  leaveBy?: string;
  /** When somebody arrives who should have left and leaves now. */
  there?: string;
}

export interface DayNow {
  /** Where the traveller is, or would be by the plan. */
  current?: { stopKey: string; name: string; until: string };
  next?: NextStop;
}

const MINUTE = 60_000;
/** So near, the traveller has arrived, */
const ARRIVED_METRES = 150;
/** and during a visit also this far from the middle of a garden or a quarter. */
const AROUND_METRES = 500;
/** Longer before a visit, the traveller only happens to be near it. */
const EARLY_MS = 60 * MINUTE;
/** From farther away nobody knows how somebody comes. */
const FAR_METRES = 50_000;
/** For what happens on every way. */
const SPARE_MS = 5 * MINUTE;
/** Nobody knows it to the minute. */
const STEP_MS = 5 * MINUTE;

interface Known {
  /** Where the traveller is. Who has arrived somewhere goes on to the stop after it. */
  at?: Position | null;
  /** The stop after this one is meant, whatever the time. */
  after?: string;
}

/** A plan has the traveller there for longer than the least that the visit takes. */
export function endOfVisit({ stop, arrival, ends }: ScheduledVisit): number {
  const { planned } = stop;
  return planned ? Math.max(ends, arrival.at + (planned.to - planned.from) * MINUTE) : ends;
}

const isOn = (visit: ScheduledVisit): boolean =>
  visit.arrival.at <= clock.now() && clock.now() < endOfVisit(visit);

/** How long it takes from where the traveller is. NaN where nobody knows. */
function wayFrom(at: Position, { stop }: ScheduledVisit, mode: string): number {
  const metres = metresBetween(at, stop);
  return metres <= FAR_METRES ? estimateLegSeconds(at, stop, legModeOf(metres, mode)) * 1000 : NaN;
}

/** When to leave and from where, as far as that is known. */
function leavingFor(visit: ScheduledVisit, mode: string, at?: Position | null) {
  const { from, leaveBy, arrival, travelMinutes, isWayKnown, isRide } = visit;
  const isElsewhere = at && !isRide && !(metresBetween(at, from) <= ARRIVED_METRES);
  if (!isElsewhere && !(isWayKnown && from.name)) return {};
  const way = isElsewhere ? wayFrom(at, visit, mode) : travelMinutes * MINUTE;
  if (Number.isNaN(way)) return {};
  const latest = Math.floor((arrival.at - way - SPARE_MS) / STEP_MS) * STEP_MS;
  const leave = isElsewhere ? { ...arrival, at: latest } : leaveBy;
  const origin = isElsewhere ? {} : { from: from.name };
  if (clock.now() < leave.at) return { ...origin, leaveBy: clockText(leave) };
  // A train that has left takes nobody along.
  if (isRide) return {};
  const there = Math.ceil((clock.now() + way) / STEP_MS) * STEP_MS;
  return { ...origin, there: clockText({ ...arrival, at: there }) };
}

/** Where somebody is in a day who is at this position: the number of the visit, or -1. */
function visitAt(visits: ScheduledVisit[], at: Position): number {
  const now = clock.now();
  return visits.findLastIndex((visit, i) => {
    const { stop, arrival } = visit;
    // Nobody is at a stop before the one before it is over.
    const from = Math.max(arrival.at - EARLY_MS, i ? endOfVisit(visits[i - 1]) : 0);
    return now >= from && metresBetween(at, stop) <= (isOn(visit) ? AROUND_METRES : ARRIVED_METRES);
  });
}

/** What is on now and what follows, by the day's schedule; of another day its first stop. `number` is from 1. */
export function dayNow({ bundle }: SavedTrip, number: number, { at, after }: Known = {}): DayNow {
  const plan = buildOfflineDayPlan(bundle, number);
  if (!plan) return {};
  const visits = daySchedule(plan).filter(
    ({ isVisited, stop }) => isVisited && stop.role !== 'night',
  );
  const mode = plan.transportMode;
  const tell = (next: ScheduledVisit | undefined, from?: Position | null): NextStop | undefined =>
    next && {
      stopKey: next.stop.stopKey,
      name: next.stop.name,
      time: hourTold(next),
      isFirst: next === visits[0],
      ...leavingFor(next, mode, from),
    };
  const told = visits.findIndex(({ stop }) => stop.stopKey === after);
  if (told >= 0) return { next: tell(visits[told + 1]) };
  if (!isToday(plan, clock.today())) return { next: tell(visits[0]) };

  const now = clock.now();
  const here = at ? visitAt(visits, at) : visits.findLastIndex(isOn);
  const current = visits[here];
  // Who is elsewhere early in a visit is late for it, and later has been there.
  const isMissed = (visit: ScheduledVisit) =>
    !!at &&
    isOn(visit) &&
    now + wayFrom(at, visit, mode) <= (visit.arrival.at + endOfVisit(visit)) / 2;
  const next = visits.find((visit, i) => i > here && (visit.arrival.at > now || isMissed(visit)));
  return {
    ...(current &&
      now < endOfVisit(current) && {
        current: {
          stopKey: current.stop.stopKey,
          name: current.stop.name,
          until: clockText({ ...current.arrival, at: endOfVisit(current) }),
        },
      }),
    next: tell(next, at),
  };
}

/** The first stop of a day, or of today the next one. */
export const nextStopOf = (trip: SavedTrip, number: number, known?: Known): NextStop | undefined =>
  dayNow(trip, number, known).next;

/** "Leave Hotel Mundial by 09:40." Empty where nobody knows the way. */
export function tellLeaving({ from, leaveBy, there }: NextStop): string {
  const where = from ? 'from' : 'here';
  if (leaveBy) return dayTexts.t(`offline_day.leave_${where}`, { from, leaveBy });
  return there ? dayTexts.t(`offline_day.late_${where}`, { from, there }) : '';
}

export const tellNextStop = (next: NextStop): string =>
  joinSentences([
    dayTexts.t(`offline_day.${next.isFirst ? 'first' : 'next'}`, { ...next }),
    tellLeaving(next),
  ]);
