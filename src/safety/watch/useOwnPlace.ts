import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getCurrentPositionProgressive, getCurrentPositionSafe } from '@/core/location/position';
import { whileCurrent } from '@/core/tools/latest';
import { appState } from '@/platform/app/appState';
import { location } from '@/platform/location/location';
import { openAppSettings } from '@/platform/sharing/openAddress';
import { haversine } from '@/trips/facts/haversine';

import { fetchIpLocation, fetchNearestStop, type NearestStop } from './watchApi';
import type { Fix, Traveller } from './watchEvent';

const FRESH_FIX_MS = 4000;
/** Far from any mast, satellites take their time. */
const SEARCH_MS = 30_000;

const isAllowed = async (): Promise<boolean> =>
  (await location.permission().catch(() => null)) === 'granted';
const STILL_THERE_M = 100;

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
    status: 'locating',
    fix: null,
    isStale: false,
    stop: null,
  });
  const newest = useRef<Fix | null>(null);
  /** Where the phone was when the nearest stop was found. */
  const foundAt = useRef<Fix | null>(null);
  const change = (news: Partial<OwnPlace>) => setPlace((before) => ({ ...before, ...news }));

  function take({ latitude, longitude, accuracy }: Fix, isStale = false): void {
    const fix = { latitude, longitude, accuracy };
    newest.current = fix;
    change({ fix, isStale, status: isStale ? 'locating' : 'ready' });
  }

  /** Without a network, the one that was found last stays as long as the traveller is still there. */
  async function showNearestStop(fix: Fix): Promise<void> {
    const found = await fetchNearestStop(traveller, fix);
    const before = foundAt.current;
    const hasLeft =
      !!before &&
      haversine(before.latitude, before.longitude, fix.latitude, fix.longitude) > STILL_THERE_M;
    if (found) foundAt.current = fix;
    if (found || hasLeft) change({ stop: found });
  }

  /** Answers the newest place there is. */
  async function locate(): Promise<Fix | null> {
    const mayLook = await isAllowed();
    change({ status: mayLook ? 'locating' : 'needs_permission' });
    if (!mayLook) return newest.current;
    const found = await getCurrentPositionProgressive(take, { timeoutMs: FRESH_FIX_MS });
    const rough = !found && !newest.current && (await fetchIpLocation());
    if (rough) take(rough);
    const fix = newest.current;
    change({ status: fix ? 'ready' : 'unavailable' });
    if (fix) void showNearestStop(fix);
    return fix;
  }

  /** Looks for longer than somebody waits who only checks in. */
  async function search(): Promise<Fix | null> {
    const found =
      (await isAllowed()) &&
      (await getCurrentPositionSafe({ high: true, timeoutMs: SEARCH_MS, skipLastKnown: true }));
    if (found) take(found);
    return found ? newest.current : null;
  }

  /** However long ago that was. */
  const lastPlace = (): Promise<Fix | null> => location.lastKnown(undefined).catch(() => null);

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
  return { ...place, newestFix, locate, search, lastPlace, allow };
}

export type UsedPlace = ReturnType<typeof useOwnPlace>;
