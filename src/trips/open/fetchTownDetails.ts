import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary } from '@/records/trip';

import { mapPositionOf, metresBetween, type Position } from '../facts/position';
import { destinationIdOf } from '../facts/stopKey';

/** So far apart, two places may have different clocks. */
const OTHER_TOWN_METRES = 100_000;

/**
 * One place in each town of a trip that isn't saved: it says by which clock one goes there. A trip to
 * a single town goes by its own.
 */
export async function fetchTownDetails(
  days: readonly DayItinerary[],
): Promise<Map<number, DestinationDetails>> {
  const towns: (Position & { id: number })[] = [];
  for (const stop of days.flatMap(({ destinations }) => destinations ?? [])) {
    const [id, at] = [destinationIdOf(stop), mapPositionOf(stop)];
    const isKnown = !stop.transit_hub_type && stop.has_details !== false;
    if (id && at && isKnown && towns.every((town) => metresBetween(town, at) > OTHER_TOWN_METRES))
      towns.push({ id, ...at });
  }
  if (towns.length < 2) return new Map();
  const asked = towns.map(async ({ id }) => {
    const path = apiPath`/destinations/${id}/details`;
    const details = await apiFetchJSON<DestinationDetails | null>(path).catch(() => null);
    return details ? [[id, details] as const] : [];
  });
  return new Map((await Promise.all(asked)).flat());
}
