/*
 * Keeps one leg of the day on the lock screen, from its departure alarm until the traveller
 * arrives or its stop leaves the plan. `startFrom` builds the leg from the offline plan and the
 * cached routes and stores it in `active`; each `refresh` reads it from there and has `show` work
 * out progress, alarms and warning anew. `show` also decides when the leg is over. The methods of
 * `liveLeg` all pass their work through `inTurn`, because they read and write the same stored leg.
 */
import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import { directionsCacheManager } from '@/maps/legs/directionsCacheManager';
import { clock } from '@/platform/clock/clock';
import { liveActivity } from '@/platform/app/liveActivity';
import { location } from '@/platform/location/location';
import type { Position } from '@/trips/facts/position';
import { normalizeMode } from '@/trips/timing/legEstimates';
import { loadOfflineDayPlan } from '@/trips/timing/loadOfflineDayPlan';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import type { AlarmNoticeData } from '../alarms/alarmNotice';
import { DEFAULT_DEPART_LEAD_MINUTES } from '../alarms/buildDayAlarms';
import { loadDayAlarms } from '../alarms/dayAlarmsSnapshot';
import { legProgress, type LegRoute, legRoute, type LegWay } from './legProgress';
import { legAlarmLine, legLine, legWarning } from './legWords';

interface ActiveLeg extends LegWay {
  tripId: number;
  tripName: string;
  date: string;
  /** Of its end and of the stops after it. */
  stopKeys: string[];
  /**
   * Worked out once at the start and stored, so a refresh does not need the cached segments.
   */
  route: LegRoute;
}

const active = storedValue<ActiveLeg>({
  key: 'live_activity:active_leg',
  // A stored value without a route counts as no leg, since `legProgress` takes the route apart;
  // the other fields are not checked.
  read: (leg) => ((leg as ActiveLeg | null)?.route ? (leg as ActiveLeg) : null),
});
const inTurn = series();

const LATELY_MS = 10 * 60_000;

/** So near, the traveller has arrived. */
const arrivalMetres = (mode: string): number =>
  ['WALKING', 'BICYCLING'].includes(normalizeMode(mode)) ? 20 : 30;

async function legTo(
  { stops, tripId, tripType, dayId, ...plan }: OfflineDayPlan,
  stopKey: string,
): Promise<ActiveLeg | null> {
  const end = stops.findIndex((stop) => stop.stopKey === stopKey);
  // This covers a stop that is not in the plan (-1) and the first of the day (0), to which no way
  // leads.
  if (end < 1) return null;
  const [origin, destination] = [stops[end - 1], stops[end]].map(
    ({ name, latitude, longitude }) => ({ name, latitude, longitude }),
  );
  const way = { origin, destination, transportMode: plan.transportMode };
  const segments = await directionsCacheManager.getCachedSegments(
    { id: tripId, type: tripType },
    dayId,
  );
  // For the Castle in Hotel, Castle, Museum, `stopKeys` is Castle, Museum. `legAlarmLine` relies
  // on that order: the first key is for leaving the origin, the second for leaving the
  // destination. With no cached segments the route is empty, and progress goes by the straight
  // line.
  return {
    ...way,
    tripId,
    tripName: plan.tripName,
    date: plan.date,
    stopKeys: stops.slice(end).map((stop) => stop.stopKey),
    route: legRoute(segments ?? [], way),
  };
}

/** The day may have changed since the traveller left. */
function keysAhead(plan: OfflineDayPlan | null, { stopKeys }: ActiveLeg): string[] {
  // With no plan to compare with, the keys from the start still hold.
  if (!plan) return stopKeys;
  const keys = plan.stops.map(({ stopKey }) => stopKey);
  const next = keys.indexOf(stopKeys[0]);
  // An empty list tells `show` that the leg's end is no longer in the day.
  return next < 0 ? [] : keys.slice(next);
}

async function end(): Promise<void> {
  // The leg is forgotten only after the lock screen has let go of it; if that fails, it stays
  // stored.
  await liveActivity.end();
  await active.remove();
}

async function show(leg: ActiveLeg, at: Position, speed?: number | null): Promise<void> {
  const progress = legProgress(at, leg, leg.route, speed);
  // Calls the inner `end`, as this already runs within `inTurn`.
  if (progress.metresLeft <= arrivalMetres(leg.transportMode)) return end();
  const now = clock.now();
  // An alarm that has just rung still says until when to leave.
  const rungSince = now - DEFAULT_DEPART_LEAD_MINUTES * 60_000;
  const { tripId, date } = leg;
  // Alarms are loaded from before now, and `legAlarmLine` then drops those whose time to leave has
  // passed.
  const alarms = await loadDayAlarms({ tripId, date, isToday: true }, rungSince);
  const stopKeys = keysAhead(alarms.plan, leg);
  // Somebody has taken the stop out of the day.
  if (!stopKeys.length) return end();
  await liveActivity.show({
    tripName: leg.tripName,
    origin: leg.origin.name,
    destination: leg.destination.name,
    transportMode: leg.transportMode,
    arrivesAt: now + progress.secondsLeft * 1000,
    progress: progress.fraction,
    line: legLine(progress),
    warning: legWarning(alarms, stopKeys),
    alarmLine: legAlarmLine(alarms, leg, stopKeys, progress, now),
  });
}

/** The way to the next stop on the lock screen, on phones that have room for it there. */
export const liveLeg = {
  /** From the alarm that told the traveller to leave. */
  startFrom: ({ kind, tripId, dayIndex, stopKey }: AlarmNoticeData): Promise<void> =>
    inTurn(async () => {
      if (kind !== 'depart' || !liveActivity.isSupported()) return;
      const plan = await loadOfflineDayPlan({ preferTripId: tripId });
      // The trip is only preferred, so the plan may be of another one, or null, which fails the
      // first comparison too.
      if (plan?.tripId !== tripId || plan.dayIndex !== dayIndex) return;
      const leg = await legTo(plan, stopKey);
      if (!leg) return;
      // Stored before it is shown: `show` may find the traveller already there and remove it, and
      // storing it afterwards would bring an ended leg back.
      await active.set(leg);
      await show(leg, (await location.current()) ?? leg.origin).catch(async (error) => {
        // A leg that could not be shown must not be taken up by the next refresh; the caller still
        // gets the error.
        await active.remove();
        throw error;
      });
    }),
  /** The traveller has moved on, or the alarms are others now. */
  refresh: (at?: Position & { speed?: number | null }): Promise<void> =>
    inTurn(async () => {
      const leg = liveActivity.isSupported() ? await active.get() : null;
      // The position given comes first, then a recent one, then the start of the leg. Speed is
      // passed on only with a given position.
      if (leg)
        await show(leg, at ?? (await location.lastKnown(LATELY_MS)) ?? leg.origin, at?.speed);
    }),
  renameStop: (from: string, to: string): Promise<void> =>
    inTurn(async () => {
      // Without the new key, `keysAhead` would not find the leg's end in the plan, and the next
      // refresh would end a leg that still goes on.
      const leg = await active.get();
      if (leg?.stopKeys.includes(from))
        await active.set({
          ...leg,
          stopKeys: leg.stopKeys.map((key) => (key === from ? to : key)),
        });
    }),
  /** A trip is gone. */
  forget: (tripId: number): Promise<void> =>
    inTurn(async () => {
      // A leg of another trip stays as it is.
      if ((await active.get())?.tripId === tripId) await end();
    }),
  end: (): Promise<void> =>
    inTurn(async () => {
      if (liveActivity.isSupported()) await end();
    }),
};
