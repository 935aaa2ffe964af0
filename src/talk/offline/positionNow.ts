import { location } from '@/platform/location/location';
import type { Position } from '@/platform/location/location.types';

/** An older position says nothing about where somebody is now. */
const RECENT_MS = 120_000;
const PATIENCE_MS = 3000;

/** Where the traveller is, where the phone may say so. Nobody is asked for it here. */
export async function positionNow(): Promise<Position | null> {
  if ((await location.permission()) !== 'granted') return null;
  return (
    (await location.lastKnown(RECENT_MS)) ?? (await location.current({ timeoutMs: PATIENCE_MS }))
  );
}
