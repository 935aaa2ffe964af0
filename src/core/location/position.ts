import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import type { Position } from '@/platform/location/location.types';

import { getApproximateLocation } from './ipLocation';

const TIMEOUT_MS = 8000;
export const LAST_KNOWN_MAX_AGE_MS = 300_000;

export interface PositionFix extends Position {
  /** Worked out from the IP address: the right city at best. */
  coarse?: true;
}

interface PositionOptions {
  high?: boolean;
  timeoutMs?: number;
  /** Takes the IP address's place when the phone finds none. */
  networkFallback?: boolean;
}

/**
 * Where the phone is, or null. Without `skipLastKnown` any last known position will do, however old
 * it is.
 */
export async function getCurrentPositionSafe({
  high,
  timeoutMs = TIMEOUT_MS,
  skipLastKnown = false,
  networkFallback = false,
}: PositionOptions & { skipLastKnown?: boolean } = {}): Promise<PositionFix | null> {
  const last = skipLastKnown ? null : await location.lastKnown(undefined).catch(() => null);
  const fix = last ?? (await location.current({ high, timeoutMs }).catch(() => null));
  if (fix || !networkFallback) return fix;

  const rough = await getApproximateLocation();
  if (!rough) return null;
  const { latitude, longitude } = rough;
  return { latitude, longitude, accuracy: 50_000, timestamp: clock.now(), coarse: true };
}

/** Reports a recent position at once, then the present one. Answers the last that it reported. */
export async function getCurrentPositionProgressive(
  report: (position: PositionFix, stale: boolean) => void,
  options: PositionOptions = {},
): Promise<PositionFix | null> {
  const last = await location.lastKnown(LAST_KNOWN_MAX_AGE_MS).catch(() => null);
  if (last) report(last, true);
  const fix = await getCurrentPositionSafe({ ...options, skipLastKnown: true });
  if (fix) report(fix, false);
  return fix ?? last;
}

export const isFreshFix = (
  fix: Pick<Position, 'timestamp'> | null | undefined,
  maxAgeMs = LAST_KNOWN_MAX_AGE_MS,
  now = clock.now(),
): boolean => !!fix && fix.timestamp > 0 && now - fix.timestamp <= maxAgeMs;

/** A position to set out from: a recent one where the phone has it, else the present one. */
export async function getStartFixAsync({
  maxLastKnownAgeMs = LAST_KNOWN_MAX_AGE_MS,
  ...options
}: PositionOptions & { maxLastKnownAgeMs?: number } = {}): Promise<PositionFix | null> {
  const last = await location.lastKnown(maxLastKnownAgeMs).catch(() => null);
  if (last && isFreshFix(last, maxLastKnownAgeMs)) return last;
  return getCurrentPositionSafe({ ...options, skipLastKnown: true });
}
