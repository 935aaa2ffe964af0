import { withTimeout } from '@/core/client/networkErrors';
import { getStartFixAsync } from '@/core/location/position';
import { directionsCacheManager } from '@/maps/legs/directionsCacheManager';
import { location } from '@/platform/location/location';
import { network } from '@/platform/network/network';
import type { TripAddress } from '@/records/tripAddress';
import { metresBetween, type Position } from '@/trips/facts/position';

import type { NavigationRoute, RoadWay } from './navigationRoute.types';
import { nearestPoint } from './nearestPoint';
import { lineToGoal, routeAlong, timingOf } from './offlineRoute';
import { straightLineRoute } from './offRoad';
import { densePath, lengthOf } from './path';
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

/** For a phone that has been off, and knows nothing but the satellites. */
const LATE_FIX_MS = 22_000;

/** Where to set out from. Null without a permission or a fix. */
export async function getNavigationStartPosition(): Promise<Position | null> {
  try {
    if (!(await location.askPermission())) return null;
    const { online } = network.state();
    const fix =
      (await getStartFixAsync({ high: !online, networkFallback: online })) ??
      // In a hotel satellites may stay silent. The first position on the way corrects an old one.
      (await location.lastKnown(undefined)) ??
      (online ? null : await location.current({ high: true, timeoutMs: LATE_FIX_MS }));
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

/** The line of a day may lead by all its sights, or to another town. */
function isDetour(from: Position | null, line: Position[], goal: Position): boolean {
  if (!from || !line.length) return false;
  const gaps = metresBetween(from, line[0]) + metresBetween(line.at(-1)!, goal);
  return gaps + lengthOf(line) > 1000 + 3 * metresBetween(from, goal);
}

/** What the phone knows by itself: a way it was given before, its own streets, lines, the air. */
async function findOffline(wanted: RouteWanted): Promise<NavigationRoute | null> {
  const { goal, mode, from, offlineRouter, shown = [] } = wanted;
  const known = (await directionsCacheManager.getCachedNavRoute(goal, mode)) as RoadWay | null;
  // Whoever is elsewhere is better led there by streets.
  const isHere = !!known && known.path.length > 1 && (!from || isOn(from, known.path, mode));
  if (!isHere && from && offlineRouter) {
    const road = await offlineRouter(from, goal, mode);
    if (road) return { ...road, isOffline: true, source: 'offline-road-file' };
  }
  const given = lineToGoal(from, known?.path ?? [], goal);
  if (known && given.length)
    return {
      ...routeAlong(given, goal, mode, timingOf(known.segments)),
      steps: stepsFrom(given[0], known.steps),
      isOffline: true,
      source: 'offline-cache',
    };
  const drawn = [await loadCachedDayPath(wanted), shown]
    .map((line) => lineToGoal(from, line, goal))
    .find((line) => line.length && !isDetour(from, line, goal));
  if (drawn)
    return {
      ...routeAlong(drawn, goal, mode, null),
      steps: [],
      isOffline: true,
      source: 'offline-cache',
    };
  return (
    from && {
      ...straightLineRoute(from, goal, mode, 'no-streets'),
      steps: [],
      isOffline: true,
      source: 'offline-direct',
    }
  );
}

/** A connected phone may get no answers. So long one waits for them where the phone knows a way, */
const SHORT_MS = 4000;
/** and so long where it only knows the direction. */
const LONG_MS = 10_000;

/** The backend's way, or the phone's own where that takes too long. */
async function firstWay(
  from: Position | null,
  { goal, mode }: Pick<RouteWanted, 'goal' | 'mode'>,
  findOwn: () => Promise<NavigationRoute | null | undefined>,
): Promise<NavigationRoute | null> {
  if (!from || !network.state().online) return (await findOwn()) ?? null;
  const asked = fetchServerRoute(from, goal, mode);
  const within = (ms: number) => withTimeout(asked, ms).catch(() => null);
  const served = await within(SHORT_MS);
  if (served) return served;
  const own = await findOwn();
  if (own?.source !== 'offline-direct') return own ?? asked;
  return (await within(LONG_MS - SHORT_MS)) ?? own;
}

/** The way to a goal, from the backend or from the phone. Null when nobody knows where to start. */
export const loadNavigationRoute = (wanted: RouteWanted): Promise<NavigationRoute | null> =>
  firstWay(wanted.from, wanted, () => findOffline(wanted));

/** A new way from where the traveller has gone. Null when there is only the old one to go back to. */
export const findAnotherWay = (
  from: Position,
  goal: Position,
  mode: TravelMode,
  offlineRouter?: OfflineRouter | null,
): Promise<NavigationRoute | null> =>
  firstWay(from, { goal, mode }, async () => {
    const road = await offlineRouter?.(from, goal, mode);
    return road && { ...road, isOffline: true, source: 'offline-road-file' };
  });
