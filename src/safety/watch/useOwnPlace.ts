import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getCurrentPositionProgressive } from '@/core/location/position';
import { whileCurrent } from '@/core/tools/latest';
import { appState } from '@/platform/app/appState';
import { location } from '@/platform/location/location';
import { openAppSettings } from '@/platform/sharing/openAddress';

import { fetchIpLocation, fetchNearestStop, type NearestStop } from './watchApi';
import type { Fix, Traveller } from './watchEvent';

const FRESH_FIX_MS = 4000;

interface OwnPlace {
  status: 'locating' | 'needs_permission' | 'ready' | 'unavailable';
  fix: Fix | null;
  /** The phone was there some minutes ago. */
  isStale: boolean;
  stop: NearestStop | null;
}

/** Where the traveller is, while the view lives. A place that was found stays until there is a newer one. */
export function useOwnPlace(traveller: Traveller) {
  const [place, setPlace] = useState<OwnPlace>({
    ...{ status: 'locating', fix: null, isStale: false, stop: null },
  });
  const newest = useRef<Fix | null>(null);
  const change = (news: Partial<OwnPlace>) => setPlace((before) => ({ ...before, ...news }));

  function take({ latitude, longitude, accuracy }: Fix, isStale = false): void {
    const fix = { latitude, longitude, accuracy };
    newest.current = fix;
    change({ fix, isStale, status: isStale ? 'locating' : 'ready' });
  }

  /** Answers the newest place there is. */
  async function locate(): Promise<Fix | null> {
    const isAllowed = (await location.permission().catch(() => null)) === 'granted';
    change({ status: isAllowed ? 'locating' : 'needs_permission' });
    if (!isAllowed) return newest.current;
    const found = await getCurrentPositionProgressive(take, { timeoutMs: FRESH_FIX_MS });
    const rough = !found && !newest.current && (await fetchIpLocation());
    if (rough) take(rough);
    const fix = newest.current;
    change({ status: fix ? 'ready' : 'unavailable' });
    if (fix) void fetchNearestStop(traveller, fix).then((stop) => stop && change({ stop }));
    return fix;
  }

  async function allow(): Promise<void> {
    if (await location.askPermission().catch(() => false)) await locate();
    else await openAppSettings();
  }

  const look = useEffectEvent(() => void locate());
  useEffect(
    () =>
      whileCurrent(() => {
        look();
        // They may come back from the settings, or have walked on meanwhile.
        return appState.onChange((active) => active && look());
      }),
    [],
  );
  /** For what was begun before the place was known. */
  const newestFix = () => newest.current;
  return { ...place, newestFix, locate, allow };
}

export type UsedPlace = ReturnType<typeof useOwnPlace>;
