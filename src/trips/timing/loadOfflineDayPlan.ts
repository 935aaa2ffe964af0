import { clock } from '@/platform/clock/clock';

import { tripCache } from '../copies/tripCache';
import { overlayQueuedPlaces } from '../edits/placeQueue';
import { toLocalDateString } from '../facts/tripDates';
import { buildOfflineDayPlan, dayIndexFor, todaysPlan } from './dayPlan';
import type { OfflineDayPlan } from './timing.types';

interface Options {
  now?: number;
  /** Another day than today, as the phone's calendar has it. */
  target?: Date;
  /** Comes first when several trips have a day then. */
  preferTripId?: number | null;
}

/** The day of a saved trip that is today, or null. Needs no network and never fails. */
export async function loadOfflineDayPlan({
  now = clock.now(),
  target,
  preferTripId,
}: Options = {}): Promise<OfflineDayPlan | null> {
  const trips = await tripCache.getAllCachedTripIds().catch(() => []);
  const isPreferred = ({ id }: { id: number }) => id === preferTripId;
  const ordered = [...trips.filter(isPreferred), ...trips.filter((trip) => !isPreferred(trip))];
  // One after another: saved trips are large, and the first one most often has the day.
  for (const trip of ordered) {
    const bundle = await tripCache.getTrip(trip).catch(() => null);
    if (!bundle) continue;
    const days = await overlayQueuedPlaces(trip, [...bundle.dayItineraries.values()]);
    bundle.dayItineraries = new Map(days.map((day) => [day.day_index as number, day]));
    const index = target && dayIndexFor(bundle, toLocalDateString(target));
    const plan = target
      ? index && buildOfflineDayPlan(bundle, index)
      : todaysPlan(bundle, new Date(now));
    if (plan) return plan;
  }
  return null;
}
