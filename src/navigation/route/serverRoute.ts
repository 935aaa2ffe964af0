/*
 * Asks the backend for a way between two places and makes a route to navigate by from its answer.
 * A failed request is logged and becomes null, so callers need no catch of their own. A road is
 * saved as it came, and only then led on to the goal.
 */
import { apiFetchJSON } from '@/core/client/apiFetch';
import { getCurrentLocale } from '@/core/texts/texts';
import { directionsCacheManager } from '@/maps/legs/directionsCacheManager';
import { decodePolyline } from '@/maps/legs/encodedPolyline';
import type { Position } from '@/trips/facts/position';

import type { NavigationRoute, RoadWay } from './navigationRoute.types';
import { addOffRoadLastLeg, straightLineRoute, wholePath } from './offRoad';
import { parseServerSteps } from './steps';
import type { TravelMode } from './travel';

interface Answer {
  status?: string;
  encoded_polyline?: string;
  distance_meters?: number;
  duration_seconds?: number;
  steps?: unknown;
}

async function ask(from: Position, to: Position, mode: TravelMode): Promise<Answer | null> {
  const query = new URLSearchParams({
    origin_lat: String(from.latitude),
    origin_lng: String(from.longitude),
    dest_lat: String(to.latitude),
    dest_lng: String(to.longitude),
    mode: mode.toLowerCase(),
    language: getCurrentLocale(),
  });
  try {
    return await apiFetchJSON<Answer>(`/direction_segments/recalculate?${query}`);
  } catch (error) {
    console.warn('[navigationRoute] Server route unavailable:', error);
    return null;
  }
}

/** The backend's way. Null when it has none to give: then the phone finds one itself. */
export async function fetchServerRoute(
  from: Position,
  to: Position,
  mode: TravelMode,
): Promise<NavigationRoute | null> {
  const answer = await ask(from, to, mode);
  // An answer too, so not null: one straight segment marked 'no-road', without steps and not
  // cached.
  if (answer?.status === 'fallback')
    return {
      ...straightLineRoute(from, to, mode),
      steps: [],
      isOffline: false,
      source: 'no-road-route',
    };
  const path = answer?.status === 'success' ? decodePolyline(answer.encoded_polyline) : [];
  // A single point has no stretch to follow.
  if (!answer || path.length < 2) return null;
  const { distance_meters = 0, duration_seconds = 0, steps } = answer;
  const road: RoadWay = {
    path,
    segments: [wholePath(path, distance_meters, duration_seconds)],
    steps: parseServerSteps(steps),
  };
  // Not awaited, so the route doesn't wait for the cache. What is saved lacks the straight last
  // leg.
  void directionsCacheManager.saveCachedNavRoute(to, mode, { ...road });
  // A road ending 80 metres short gets a leg of four stretches; within 50 metres it stays as it
  // is.
  return { ...addOffRoadLastLeg(road, to, mode), isOffline: false, source: 'server' };
}
