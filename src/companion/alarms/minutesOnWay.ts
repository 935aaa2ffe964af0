import { metresBetween } from '@/trips/facts/position';
import type { ScheduledVisit } from '@/trips/timing/daySchedule';
import { estimateLegSeconds, legModeOf } from '@/trips/timing/legEstimates';

/** Shorter ways lie within a town. */
const OUT_OF_TOWN_METRES = 10_000;

/** Whether the traveller drives there from another town. */
export const isDrive = ({ from, stop }: ScheduledVisit, dayMode: string | null | undefined) =>
  dayMode === 'car' && metresBetween(from, stop) > OUT_OF_TOWN_METRES;

/**
 * How long the way takes, as the navigator tells whoever is led there: without the time that the plan
 * has to spare. A short way is walked also on a day that goes by bus.
 */
export function minutesOnWay(
  { from, stop, travelMinutes, isWayKnown }: ScheduledVisit,
  dayMode: string | null | undefined,
): number {
  const metres = metresBetween(from, stop);
  if (!isWayKnown || Number.isNaN(metres)) return travelMinutes;
  if (stop.planned?.way) return Math.min(travelMinutes, stop.planned.way);
  const mode = legModeOf(metres, dayMode);
  const led = estimateLegSeconds(from, stop, mode === 'TRANSIT' ? 'WALKING' : mode);
  return Math.max(1, Math.min(travelMinutes, Math.round(led / 60)));
}
