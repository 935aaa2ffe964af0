import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { clock } from '@/platform/clock/clock';

import { streetKeyOf, type StreetTrip } from './streetFileTrip';

/** What the backend says of a trip's street file. */
export interface RoadGraphStatus {
  /** None when there is no file and none is being built. */
  id?: number;
  /** "pending", "ready", "failed", "unavailable" or "not_built". */
  status: string;
  byte_size?: number;
  estimated_bytes?: number;
}

export const ROAD_GRAPH_TIMEOUT_MS = 240_000;
export const POLL_DELAYS_MS = [2000, 3000, 5000, 8000, 13_000, 20_000];
export const WAIT_TICK_MS = 5000;
/** The wait's share of a download's progress. */
export const BUILD_SHARE = 0.85;
const MOST_FAILURES = 3;

const numberOr = (value: unknown) => (typeof value === 'number' ? value : undefined);

function readStatus(answer: unknown): RoadGraphStatus | null {
  const { id, status, byte_size, estimated_bytes } = (answer ?? {}) as Record<string, unknown>;
  if (typeof status !== 'string') return null;
  const hasNoBuild = status === 'unavailable' || status === 'not_built';
  if (!hasNoBuild && typeof id !== 'number') return null;
  return {
    ...(!hasNoBuild && { id: id as number }),
    status,
    byte_size: numberOr(byte_size),
    estimated_bytes: numberOr(estimated_bytes),
  };
}

/** Has the backend build the trip's street file, or only say how large it would be. */
export async function requestRoadGraph(
  trip: StreetTrip,
  { estimateOnly = false } = {},
): Promise<RoadGraphStatus | null> {
  if (!streetKeyOf(trip)) return null;
  const answer = await apiFetchJSON(
    '/api/mobile/road_graphs',
    repeatable('POST', {
      trip_type: trip.type,
      trip_id: trip.id,
      ...(estimateOnly && { estimate_only: true }),
    }),
  );
  return readStatus(answer);
}

interface Wait {
  isCancelled: () => boolean;
  onFraction: (fraction: number) => void;
}

/** The status after the build, or why nobody waits for it any more. */
export async function waitUntilBuilt(
  first: RoadGraphStatus,
  { isCancelled, onFraction }: Wait,
): Promise<RoadGraphStatus | 'timeout' | 'cancelled' | 'failed'> {
  let current = first;
  let elapsed = 0;
  let failures = 0;
  for (let check = 0; current.status === 'pending'; check++) {
    if (isCancelled()) return 'cancelled';
    if (elapsed >= ROAD_GRAPH_TIMEOUT_MS) return 'timeout';
    const delay = POLL_DELAYS_MS[Math.min(check, POLL_DELAYS_MS.length - 1)];
    const next = Math.min(elapsed + delay, ROAD_GRAPH_TIMEOUT_MS);
    while (elapsed < next) {
      const tick = Math.min(WAIT_TICK_MS, next - elapsed);
      await clock.wait(tick);
      elapsed += tick;
      if (isCancelled()) return 'cancelled';
      onFraction((BUILD_SHARE * elapsed) / ROAD_GRAPH_TIMEOUT_MS);
    }
    try {
      const answer = await apiFetchJSON(apiPath`/api/mobile/road_graphs/${first.id!}`);
      current = readStatus(answer) ?? current;
      failures = 0;
    } catch (error) {
      if (++failures < MOST_FAILURES) continue;
      console.warn('[RoadGraphStore] Road file status unreachable, giving up:', error);
      return 'failed';
    }
  }
  return current;
}
