import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';
import type { Location, Position as Fix } from '@/platform/location/location.types';
import { calculateBearing, type Position } from '@/trips/facts/position';

import { type FollowedRoute, followedRoute } from '../route/followedRoute';
import { type NavigationManeuver, routeBearingAhead } from '../route/maneuvers';
import type { NavigationRoute } from '../route/navigationRoute.types';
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
  mode: TravelMode;
  progress: RouteProgress | null;
  nextManeuver: NavigationManeuver | null;
  lastMile: LastMileStatus | null;
  /** Where the route leads from here. */
  routeBearing: number | null;
  /** Stays once the goal was reached. */
  hasArrived: boolean;
  isRecalculating: boolean;
  /** Beside the route, and nobody knows another: the traveller is led straight back to it. */
  isRejoining: boolean;
  reroute: Reroute | null;
  /** A way found without the backend, from another region. */
  isTooFarFromRoute: boolean;
  /** The way back, while off the route. */
  nearestRoutePoint: Position | null;
  bearingToRoute: number | null;
  error: 'route' | 'permission' | 'gps' | null;
}

/** A new way for a traveller who has left the old one. Null when nobody knows another. */
export type FindWay = (from: Position) => Promise<NavigationRoute | null>;

export interface Journey {
  route: NavigationRoute;
  mode: TravelMode;
  goal?: Position;
  /** The goal is a spot that has no address. */
  isExact?: boolean;
  /** The plan takes a bus or train there; this is the way on foot. */
  isByTransit?: boolean;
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
  mode: 'DRIVING',
  progress: null,
  nextManeuver: null,
  lastMile: null,
  routeBearing: null,
  hasArrived: false,
  isRecalculating: false,
  isRejoining: false,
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

/** Who is led straight needs streets, but the next try is as likely to find none. */
const LED_STRAIGHT_COOLDOWN_MS = 30_000;
/** A search that ends sooner is worth no notice. */
const NOTICEABLE_MS = 500;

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
  let isSearching = false;

  /** `progress` and `lastMile` are null on a new route. */
  const placeAt = (at: Position, speed: number | null, course: number | null): PlaceOnRoute => {
    const { route, mode, progress, lastMile, isRejoining } = store.state;
    return progressOnRoute(at, route, {
      mode,
      goal: journey!.goal,
      isExact: journey!.isExact,
      speed,
      course,
      hint: Math.max(0, progress?.nearestPointIndex ?? 0),
      onLastMile: !!lastMile,
      isRejoining,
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
      isRejoining: store.state.isRejoining && isOffRoute,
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
      // It is the best that the phone knows, and may pass elsewhere.
      isRejoining: route.source === 'offline-cache',
    };
    store.setState(at ? seen(at, placeAt(at, speed, null)) : {});
  }

  async function findAnother(): Promise<void> {
    const { userPosition: from, speed, progress, isRejoining, source } = store.state;
    const isLedStraight = isRejoining || source === 'offline-direct';
    const cooldown = isLedStraight ? LED_STRAIGHT_COOLDOWN_MS : getAdaptiveCooldown(speed);
    if (!from || isSearching || clock.now() - lastAttempt < cooldown) return;
    lastAttempt = clock.now();
    isSearching = true;
    const isCurrent = routes.begin();
    const tell = () => isCurrent() && store.setState({ isRecalculating: true });
    const keepQuiet = isLedStraight ? () => undefined : clock.after(NOTICEABLE_MS, tell);
    const found = await journey?.findWay?.(from).catch((error) => {
      console.warn('[useNavigation] Route recalculation failed, keeping current route:', error);
      return null;
    });
    keepQuiet();
    if (!isCurrent()) return;
    isSearching = false;
    store.state = { ...store.state, isRecalculating: false };
    if (!found) return store.setState({ isRejoining: !!store.state.progress?.isOffRoute });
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
    const isMoving = (speed ?? 0) >= GPS_COURSE_MIN_SPEED_MS;
    const isGoing = isMoving && typeof course === 'number' && course >= 0;
    const place = placeAt(at, speed, isGoing ? course : null);
    const { hasArrived, source } = store.state;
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
    if (source === 'offline-direct') return void findAnother();
    if (!place.progress.isOffRoute) return void (fixesOffRoute = 0);
    if (!store.state.isRejoining) onOffRoute?.();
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
      isSearching = false;
      store.state = { ...store.state, mode: next.mode, isRecalculating: false, reroute: null };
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
      store.setState({ hasArrived: false });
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
      store.setState({ isTracking: true, error: null });
      await keep(location.watchHeading(takeCompass), isCurrent).catch((error) =>
        console.warn('[useNavigation] Heading tracking unavailable:', error),
      );
    },

    stop,
  };
}

export type NavigationEngine = ReturnType<typeof createNavigationEngine>;
