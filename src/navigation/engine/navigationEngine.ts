import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';
import type { Location, Position as Fix } from '@/platform/location/location.types';
import { calculateBearing, type Position } from '@/trips/facts/position';

import { type FollowedRoute, followedRoute } from '../route/followedRoute';
import { type NavigationManeuver, routeBearingAhead } from '../route/maneuvers';
import type { NavigationRoute, RoadWay } from '../route/navigationRoute.types';
import type { LastMileStatus } from '../route/offRoad';
import { type PlaceOnRoute, progressOnRoute, type RouteProgress } from '../route/routeProgress';
import { viaStreet } from '../route/steps';
import type { TravelMode } from '../route/travel';
import { GPS_COURSE_MIN_SPEED_MS, shouldEmitHeading } from './headings';

/** A route that was found on the way. */
export interface Reroute {
  at: number;
  /** The street of its longest stretch. */
  viaStreet: string | null;
  etaSeconds: number;
  /** Against the way before. */
  etaDeltaSeconds: number | null;
  isOffline: boolean;
}

export interface NavigationState {
  isTracking: boolean;
  userPosition: Position | null;
  /** Where the traveller looks or goes: 0 is north. */
  userHeading: number | null;
  /** Metres a second. */
  speed: number | null;
  route: FollowedRoute;
  source: NavigationRoute['source'] | null;
  progress: RouteProgress | null;
  nextManeuver: NavigationManeuver | null;
  lastMile: LastMileStatus | null;
  /** Where the route leads from here. */
  routeBearing: number | null;
  /** Stays once the goal was reached. */
  hasArrived: boolean;
  isRecalculating: boolean;
  reroute: Reroute | null;
  /** A way found without the backend, from another region. */
  isTooFarFromRoute: boolean;
  /** The way back, while off the route. */
  nearestRoutePoint: Position | null;
  bearingToRoute: number | null;
  error: 'route' | 'permission' | 'gps' | null;
}

/** A new way for a traveller who has left the old one. */
export type FindWay = (from: Position, old: RoadWay) => Promise<NavigationRoute | null>;

export interface Journey {
  route: NavigationRoute;
  mode: TravelMode;
  goal?: Position;
  /** The goal is a spot that has no address. */
  isExact?: boolean;
  /** Absent where the phone is led on one way only. */
  findWay?: FindWay;
}

interface Hands {
  location: Pick<Location, 'askPermission' | 'watch' | 'watchHeading'>;
  onOffRoute?: () => void;
  onArrival?: () => void;
}

const NO_ROUTE: FollowedRoute = { path: [], along: new Float64Array(), segments: [], steps: [] };
const START: NavigationState = {
  isTracking: false,
  userPosition: null,
  userHeading: null,
  speed: null,
  route: NO_ROUTE,
  source: null,
  progress: null,
  nextManeuver: null,
  lastMile: null,
  routeBearing: null,
  hasArrived: false,
  isRecalculating: false,
  reroute: null,
  isTooFarFromRoute: false,
  nearestRoutePoint: null,
  bearingToRoute: null,
  error: null,
};

const OFF_ROUTE_FIXES = 3;
const TOO_FAR_M = 50_000;

/** The faster, the sooner the next way would be wrong too. */
export function getAdaptiveCooldown(speed: number | null): number {
  if (!speed || speed <= 3) return 15_000;
  if (speed <= 10) return 10_000;
  return speed <= 20 ? 8000 : 5000;
}

const isOfflineSource = (source: NavigationState['source']) => !!source?.startsWith('offline');

/**
 * Follows a traveller on a route: takes positions and directions, tells where on the way they are and
 * what comes next, and finds another way when they have left it.
 */
export function createNavigationEngine({ location, onOffRoute, onArrival }: Hands) {
  const store = createStateStore<NavigationState>(START, { name: 'Navigation' });
  /** Answers for a route that isn't followed any more are dropped, and so are watches begun too late. */
  const routes = latest();
  const starts = latest();
  let journey: Journey | null = null;
  let watches: (() => void)[] = [];
  let fixesOffRoute = 0;
  let lastAttempt = -Infinity;

  const placeAt = (at: Position, speed: number | null, fresh: boolean): PlaceOnRoute => {
    const { route, progress, lastMile } = store.state;
    return progressOnRoute(at, route, {
      mode: journey!.mode,
      goal: journey!.goal,
      isExact: journey!.isExact,
      speed,
      hint: fresh ? 0 : Math.max(0, progress?.nearestPointIndex ?? 0),
      onLastMile: !fresh && !!lastMile,
    });
  };

  /** What the traveller's place on the route changes. */
  function seen(at: Position, { progress, nextManeuver, lastMile }: PlaceOnRoute) {
    const { route, source } = store.state;
    const { nearestPointIndex, distanceFromRoute, isOffRoute } = progress;
    const isTooFar = isOfflineSource(source) && !lastMile && distanceFromRoute > TOO_FAR_M;
    const nearest = route.path[nearestPointIndex] ?? null;
    const isAway = (isOffRoute || isTooFar) && !!nearest;
    return {
      progress,
      nextManeuver,
      lastMile,
      routeBearing: routeBearingAhead(route, nearestPointIndex),
      isTooFarFromRoute: isTooFar,
      nearestRoutePoint: isOffRoute ? nearest : null,
      bearingToRoute: isAway ? calculateBearing(at, nearest) : null,
    };
  }

  function adopt(route: NavigationRoute): void {
    const { userPosition: at, speed } = store.state;
    fixesOffRoute = 0;
    store.state = {
      ...store.state,
      route: followedRoute(route),
      source: route.source,
      progress: null,
      lastMile: null,
    };
    store.setState(at ? seen(at, placeAt(at, speed, true)) : {});
  }

  async function findAnother(): Promise<void> {
    const { userPosition: from, speed, isRecalculating, progress, route: old } = store.state;
    const { findWay } = journey ?? {};
    const isDue = clock.now() - lastAttempt >= getAdaptiveCooldown(speed);
    if (!from || !findWay || isRecalculating || !isDue) return;
    lastAttempt = clock.now();
    const isCurrent = routes.begin();
    store.setState({ isRecalculating: true });
    const found = await findWay(from, old).catch((error) => {
      console.warn('[useNavigation] Route recalculation failed, keeping current route:', error);
      return null;
    });
    if (!isCurrent()) return;
    store.state = { ...store.state, isRecalculating: false };
    if (!found) return store.notify();
    const etaSeconds = found.segments.reduce((sum, { duration }) => sum + (duration || 0), 0);
    store.state = {
      ...store.state,
      reroute:
        etaSeconds > 0
          ? {
              at: clock.now(),
              viaStreet: viaStreet(found.steps),
              etaSeconds,
              etaDeltaSeconds: progress ? etaSeconds - progress.etaSeconds : null,
              isOffline: found.isOffline,
            }
          : null,
    };
    adopt(found);
  }

  function takeHeading(degrees: number | null | undefined): number | null {
    const { userHeading } = store.state;
    const isNews =
      typeof degrees === 'number' && degrees >= 0 && shouldEmitHeading(userHeading, degrees);
    return isNews ? degrees : userHeading;
  }

  function takeFix({ latitude, longitude, speed = null, course }: Fix): void {
    if (!journey) return;
    const at = { latitude, longitude };
    const place = placeAt(at, speed, false);
    const isMoving = (speed ?? 0) >= GPS_COURSE_MIN_SPEED_MS;
    const { hasArrived } = store.state;
    store.setState({
      ...seen(at, place),
      isTracking: true,
      userPosition: at,
      userHeading: isMoving ? takeHeading(course) : store.state.userHeading,
      speed,
      hasArrived: hasArrived || place.progress.hasArrived,
      error: null,
    });
    // Who walks on from the car has not lost the way.
    if (hasArrived) return;
    if (place.progress.hasArrived) return onArrival?.();
    if (!place.progress.isOffRoute) return void (fixesOffRoute = 0);
    onOffRoute?.();
    if (++fixesOffRoute >= OFF_ROUTE_FIXES) void findAnother();
  }

  function takeCompass(degrees: number): void {
    const { speed, userHeading } = store.state;
    if ((speed ?? 0) >= GPS_COURSE_MIN_SPEED_MS) return;
    const heading = takeHeading(degrees);
    if (heading !== userHeading) store.setState({ userHeading: heading });
  }

  function stop(): void {
    starts.cancel();
    watches.splice(0).forEach((end) => end());
    store.setState({ isTracking: false });
  }

  /** A watch that begins after the traveller has left ends at once. */
  async function keep(begin: Promise<() => void>, isCurrent: () => boolean): Promise<void> {
    const end = await begin;
    if (isCurrent()) watches.push(end);
    else end();
  }

  return {
    getState: store.getState,
    subscribe: store.subscribe,

    /** Follows another route from now on: the first one, or one for another way of travelling. */
    follow(next: Journey): void {
      routes.cancel();
      journey = next;
      store.state = { ...store.state, isRecalculating: false, reroute: null };
      adopt(next.route);
    },

    async start(): Promise<void> {
      stop();
      const isCurrent = starts.begin();
      if (store.state.route.path.length < 2) return store.setState({ error: 'route' });
      const isAllowed = await location.askPermission().catch((error) => {
        console.error('[useNavigation] Permission request failed:', error);
        return false;
      });
      if (!isCurrent()) return;
      if (!isAllowed) return store.setState({ error: 'permission' });
      store.setState({ hasArrived: false, error: null });
      try {
        await keep(
          location.watch({ everyMs: 2000, everyMetres: 5, high: true }, (fix) => {
            if (isCurrent()) takeFix(fix);
          }),
          isCurrent,
        );
      } catch (error) {
        console.error('[useNavigation] Failed to start tracking:', error);
        if (isCurrent()) store.setState({ error: 'gps' });
        return;
      }
      if (!isCurrent()) return;
      store.setState({ isTracking: true });
      await keep(location.watchHeading(takeCompass), isCurrent).catch((error) =>
        console.warn('[useNavigation] Heading tracking unavailable:', error),
      );
    },

    stop,
  };
}

export type NavigationEngine = ReturnType<typeof createNavigationEngine>;
