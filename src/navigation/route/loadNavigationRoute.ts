import { isStateOnline } from '@/core/client/isStateOnline';
import { getStartFixAsync } from '@/core/location/position';
import { directionsCacheManager } from '@/maps/routes/directionsCacheManager';
import { location } from '@/platform/location/location';
import { network } from '@/platform/network/network';
import type { TripAddress } from '@/records/tripAddress';
import type { Position } from '@/trips/facts/position';

import type { NavigationRoute, RoadWay } from './navigationRoute.types';
import { nearestPoint } from './nearestPoint';
import { buildOfflineRoute, timingOf } from './offlineRoute';
import { roadPartOf } from './offRoad';
import { densePath } from './path';
import { fetchServerRoute } from './serverRoute';
import { stepsFrom } from './steps';
import type { OfflineRouter } from './streetRouter';
import { type TravelMode, travelOf } from './travel';

export interface RouteWanted {
  goal: Position;
  mode: TravelMode;
  /** Null where the phone doesn't know where it is. */
  from: Position | null;
  trip?: TripAddress | null;
  dayId?: number | null;
  /** Of the goal among the stops of its day. */
  stopIndex?: number;
  /** A line that was shown before. */
  shown?: Position[];
  offlineRouter?: OfflineRouter | null;
}

export const isNetworkAvailable = (): Promise<boolean> =>
  network.state().then(isStateOnline, () => false);

/** Where to set out from. Null without a permission or a fix. */
export async function getNavigationStartPosition(): Promise<Position | null> {
  try {
    if (!(await location.askPermission())) return null;
    const online = await isNetworkAvailable();
    const fix = await getStartFixAsync({
      high: !online,
      timeoutMs: online ? 8000 : 30_000,
      networkFallback: online,
    });
    return fix && { latitude: fix.latitude, longitude: fix.longitude };
  } catch (error) {
    console.warn('[navigationRoute] Failed to get start position:', error);
    return null;
  }
}

/** The day's line up to the goal, as the map has drawn it before. */
async function loadCachedDayPath({ trip, dayId, stopIndex = -1 }: RouteWanted) {
  if (!trip?.id) return [];
  const day = dayId || 'overview';
  const segments = await directionsCacheManager.getCachedSegments(trip, day);
  const own = stopIndex < 0 ? segments : segments?.slice(0, stopIndex + 1);
  const path = (own ?? [])
    .filter(({ coordinates }) => coordinates?.length)
    .flatMap(({ coordinates }, i) => coordinates.slice(i ? 1 : 0));
  if (path.length > 1) return path;
  return (await directionsCacheManager.getAnyNormalizedDirections(trip, day))?.directionsPath ?? [];
}

const isOn = (at: Position, path: Position[], mode: TravelMode): boolean =>
  nearestPoint(at, densePath(path).path).distance <= travelOf(mode).offRoute;

/** What the phone knows by itself: a way it was given before, its own streets, lines, the air. */
async function findOffline(wanted: RouteWanted): Promise<NavigationRoute | null> {
  const { goal, mode, from, offlineRouter, shown = [] } = wanted;
  const known = (await directionsCacheManager.getCachedNavRoute(goal, mode)) as RoadWay | null;
  // A way from elsewhere begins with a straight line across the town.
  const isHere = !!known && known.path.length > 1 && (!from || isOn(from, known.path, mode));
  if (!isHere && from && offlineRouter) {
    const road = await offlineRouter(from, goal, mode);
    if (road) return { ...road, isOffline: true, source: 'offline-road-file' };
  }
  const day = known ? [] : await loadCachedDayPath(wanted);
  const line = [known?.path ?? [], day, shown].find((path) => path.length > 1) ?? [];
  const route = buildOfflineRoute(from, line, goal, mode, known && timingOf(known.segments));
  return (
    route && {
      ...route,
      steps: stepsFrom(from, known?.steps ?? []),
      isOffline: true,
      source: line.length ? 'offline-cache' : 'offline-direct',
    }
  );
}

/** The way to a goal, from the backend or from the phone. Null when nobody knows where to start. */
export async function loadNavigationRoute(wanted: RouteWanted): Promise<NavigationRoute | null> {
  const { from, goal, mode } = wanted;
  const served = from && (await isNetworkAvailable()) && (await fetchServerRoute(from, goal, mode));
  return served || findOffline(wanted);
}

/** A new way from where the traveller has gone. At worst straight back to the old one. */
export async function findAnotherWay(
  from: Position,
  goal: Position,
  mode: TravelMode,
  old: RoadWay,
  offlineRouter?: OfflineRouter | null,
): Promise<NavigationRoute | null> {
  const served = (await isNetworkAvailable()) && (await fetchServerRoute(from, goal, mode));
  if (served) return served;
  const road = await offlineRouter?.(from, goal, mode);
  if (road) return { ...road, isOffline: true, source: 'offline-road-file' };
  const back = buildOfflineRoute(from, roadPartOf(old), goal, mode);
  return (
    back && {
      ...back,
      steps: stepsFrom(from, old.steps),
      isOffline: true,
      source: 'offline-cache',
    }
  );
}
