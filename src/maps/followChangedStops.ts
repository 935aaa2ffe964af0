import type { ChangedStops } from '@/trips/edits/editNews';

import { mapPackManager } from './packs/mapPackManager';
import { dropNavRoutesTo, invalidateDayDirections } from './legs/dropOldRoutes';

/** Brings what maps keep for a trip in line with its new stops. */
export async function followChangedStops(news: ChangedStops): Promise<void> {
  const { trip, dayIds, previousPoint, newPoint } = news;
  for (const dayId of new Set(dayIds)) await invalidateDayDirections(trip, dayId);
  if (previousPoint) await dropNavRoutesTo(previousPoint);
  // Only a trip whose map is on the phone gets more of it.
  if (newPoint) await mapPackManager.topUpAround(trip, newPoint);
}
