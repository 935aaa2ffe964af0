import { useEffect, useState } from 'react';

import { useLoaded } from '@/core/client/useLoaded';
import { useColors } from '@/core/ui/useColors';
import { network } from '@/platform/network/network';

import { mapStyleUrl } from '../packs/mapStyle';
import { mapPackManager } from '../packs/mapPackManager';
import type { MapPackRegion } from '../packs/regions';

interface SavedMap {
  key: string;
  style: object | null;
  regions: MapPackRegion[] | null;
}

const noMap = (key: string): SavedMap => ({ key, style: null, regions: null });

async function findSavedMap(key: string, tripId: number, isDark: boolean): Promise<SavedMap> {
  const wanted = await mapPackManager.getCachedStyle({ id: tripId }, isDark);
  // A light map at night is still more than none.
  const style = wanted ?? (isDark ? await mapPackManager.getCachedStyle({ id: tripId }) : null);
  const regions = style && (await mapPackManager.getMapPack({ id: tripId }))?.regions;
  return { key, style, regions: regions || null };
}

/**
 * The style to draw with: that of the network, or of the trip's saved map when the trip is read
 * offline or the network has none. `style` is undefined while it is looked for, and null when there
 * is none to be had.
 */
export function useMapStyle(tripId: number | null | undefined, isOffline: boolean) {
  const { colorScheme } = useColors();
  const key = `${tripId}-${colorScheme}`;
  const address = mapStyleUrl(colorScheme);
  const [failed, setFailed] = useState<(string | object)[]>([]);
  const [attempt, setAttempt] = useState(0);

  const isAddressLost = failed.includes(address);
  const wantsSaved = tripId != null && (isOffline || isAddressLost);
  const find = (id: number) =>
    findSavedMap(key, id, colorScheme === 'dark').catch((error) => {
      console.error('[useOfflineMapStyle] Error checking offline pack:', error);
      return noMap(key);
    });
  const { data: saved } = useLoaded(wantsSaved ? () => find(tripId) : null, key);

  const retry = () => {
    setFailed([]);
    setAttempt((count) => count + 1);
  };
  const isLost = failed.length > 0;
  useEffect(() => {
    if (!isLost) return;
    return network.onChange(({ online }, before) => {
      if (online && !before.online) retry();
    });
  }, [isLost]);

  const known = saved?.key === key ? saved : null;
  const own = wantsSaved && known?.style && !failed.includes(known.style) ? known : null;
  const isLooking = wantsSaved && !known;
  const fromNetwork = isAddressLost ? null : address;
  const style = isLooking ? undefined : (own?.style ?? fromNetwork);
  return {
    style,
    isSaved: !!own,
    regions: own?.regions ?? null,
    /** Another one means another map: given a new style, the phone's mixes up the order of its lines. */
    mapKey: `${own ? 'saved' : 'network'}-${colorScheme}-${attempt}`,
    fail(reason: unknown) {
      console.warn('[DestinationMap] MapLibre failed loading map:', reason);
      if (style) setFailed((all) => [...all, style]);
    },
    retry,
  };
}
