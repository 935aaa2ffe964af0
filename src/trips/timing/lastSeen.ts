import { location } from '@/platform/location/location';
import type { Position } from '@/platform/location/location.types';

const DAY_MS = 86_400_000;

/** Where the phone was last, without looking for it anew: enough to know who has arrived. */
export const lastSeen = (): Promise<Position | null> =>
  location.lastKnown(DAY_MS).catch(() => null);
