import type { RouteSegment, SegmentEnd } from '@/maps/legs/route.types';
import { metresBetween, type Position } from '@/trips/facts/position';
import { secondsForMeters } from '@/trips/timing/legEstimates';

interface LegEnd extends Position {
  name: string;
}
/** The way from one stop of the day to the next. */
export interface LegWay {
  origin: LegEnd;
  destination: LegEnd;
  transportMode: string;
}
export interface LegRoute {
  points: Position[];
  /** Null where a part of the way has no time. */
  seconds: number | null;
}
export interface LegProgress {
  metresLeft: number;
  metresTotal: number;
  secondsLeft: number;
  /** From 0 to 1. */
  fraction: number;
}

const SAME_PLACE_METRES = 150;

const isAt = (end: SegmentEnd | undefined, place: Position): boolean =>
  end?.latitude !== undefined &&
  end.longitude !== undefined &&
  metresBetween({ latitude: end.latitude, longitude: end.longitude }, place) <= SAME_PLACE_METRES;

/** What the routes of the day know of a leg; the way may pass points that are no stops. */
export function legRoute(segments: RouteSegment[], { origin, destination }: LegWay): LegRoute {
  const last = segments.findIndex((segment) => isAt(segment.destination, destination));
  if (last < 0) return { points: [], seconds: null };
  const first = segments
    .slice(0, last + 1)
    .findLastIndex((segment) => isAt(segment.origin, origin));
  const own = segments.slice(first < 0 ? last : first, last + 1);
  const points = own
    .filter(({ coordinates }) => coordinates.length)
    // Each begins where the one before has ended.
    .flatMap(({ coordinates }, i) => coordinates.slice(i ? 1 : 0));
  const times = own.map(({ duration }) => duration ?? 0);
  const seconds = times.every((time) => time > 0) ? times.reduce((sum, time) => sum + time) : null;
  return { points, seconds };
}

const lengthOf = (points: Position[]): number =>
  points.slice(1).reduce((sum, point, i) => sum + metresBetween(points[i], point), 0);

/** `speed`: as the phone has measured it, in metres a second. */
export function legProgress(
  at: Position,
  { origin, destination, transportMode }: LegWay,
  { points, seconds }: LegRoute,
  speed?: number | null,
): LegProgress {
  if (points.length < 2) {
    const metresLeft = metresBetween(at, destination);
    return {
      metresLeft,
      metresTotal: Math.max(metresLeft, metresBetween(origin, destination)),
      secondsLeft: secondsForMeters(metresLeft, transportMode, speed),
      fraction: 0,
    };
  }
  const distances = points.map((point) => metresBetween(point, at));
  const nearest = distances.indexOf(Math.min(...distances));
  const metresTotal = lengthOf(points);
  const metresLeft = lengthOf(points.slice(nearest));
  const share = metresTotal > 0 ? metresLeft / metresTotal : 0;
  return {
    metresLeft,
    metresTotal,
    secondsLeft: seconds ? seconds * share : secondsForMeters(metresLeft, transportMode, speed),
    fraction: 1 - share,
  };
}
