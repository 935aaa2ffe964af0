import { location } from '@/platform/location/location';

import { getApproximateLocation } from './ipLocation';
import { getCurrentPositionSafe } from './position';

/** It only helps the planner, so it is not worth a long wait. */
const PATIENCE_MS = 3000;

export interface StartPoint {
  latitude: number;
  longitude: number;
}

/** Where a trip may set out from. Never asks for a permission; null when nothing is known. */
export async function getKickoffLocation(): Promise<StartPoint | null> {
  const allowed = (await location.permission().catch(() => null)) === 'granted';
  const here = allowed ? await getCurrentPositionSafe({ timeoutMs: PATIENCE_MS }) : null;
  const { latitude, longitude } = here ?? (await getApproximateLocation(PATIENCE_MS)) ?? {};
  return latitude === undefined || longitude === undefined ? null : { latitude, longitude };
}
