import { offlineMaps } from '@/platform/map/offlineMaps';
import type { Pack } from '@/platform/map/offlineMaps.types';

import type { MapPackRecord } from './mapPackRecord';

const SAME_DEGREE = 0.000001;

/** Old packs don't name their trip: they are known by their box. */
export function nativePackBelongsToTrip(
  { metadata, bounds }: Pick<Pack, 'metadata' | 'bounds'>,
  tripId: number,
  box?: MapPackRecord['bounds'],
): boolean {
  if (metadata?.tripId != null) return Number(metadata.tripId) === tripId;
  if (!box || bounds?.length !== 4) return false;
  return [box.minLng, box.minLat, box.maxLng, box.maxLat].every(
    (degree, i) => Math.abs(degree - bounds[i]) < SAME_DEGREE,
  );
}

/** Never fails: what stays behind goes with the next removal. */
export async function deletePacks(isUnwanted: (pack: Pack) => boolean): Promise<void> {
  const packs = await offlineMaps?.getPacks().catch((error) => {
    console.warn('[MapPackManager] Could not list packs:', error);
  });
  const remove = ({ id }: Pack) =>
    offlineMaps!.deletePack(id).catch((error: Error) => {
      if (!/not found/i.test(error.message))
        console.warn('[MapPackManager] Failed to delete pack:', id, error);
    });
  await Promise.all((packs ?? []).filter(isUnwanted).map(remove));
}

export const deletePacksOfTrip = (
  tripId: number,
  record: MapPackRecord | null,
  kept: readonly string[] = [],
): Promise<void> =>
  deletePacks(
    (pack) =>
      !kept.includes(pack.id) &&
      (!!record?.packIds?.includes(pack.id) ||
        nativePackBelongsToTrip(pack, tripId, record?.bounds)),
  );
