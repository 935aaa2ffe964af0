import { calculateSegmentDistanceAndTime } from '@/maps/legs/legDistanceTime';
import type { LocatedWaypoint, RouteSegment } from '@/maps/legs/route.types';
import { isRoadLeg, segmentsMatchWaypoints, straightSegment } from '@/maps/legs/segments';
import type { DayItinerary, RoutePoint } from '@/records/trip';
import { mapPositionOf, metresBetween } from '@/trips/facts/position';
import { dayOfPoint } from '@/trips/facts/tripRoute';

import { legLook } from '../trip/legLook';
import type { Film, FilmLeg, FilmStop } from './film.types';
import { filmMoments } from './filmMoments';

interface FilmScript {
  /** Stops without a position are left out: nobody can fly to them. */
  route: RoutePoint[];
  /** One alone is the day of all stops. */
  days: DayItinerary[];
  focusTags?: string[] | null;
  /** The ways between the stops, as far as they are known. */
  segments?: RouteSegment[];
  /** Whether it is known where there is water, which tells boats from cars. */
  knowsWater?: boolean;
  /** Nobody knows how people went from one stop to the next. */
  isTrail?: boolean;
}

/** Nobody travels within these: such stops follow each other at one place. */
const ONE_PLACE_M = 50;

const waypointOf = ({ point, position }: FilmStop): LocatedWaypoint => ({ ...point, ...position });

function stopsOf({ route, days }: FilmScript): FilmStop[] {
  return route.flatMap((point, i) => {
    const position = mapPositionOf(point);
    const day = days.length === 1 ? days[0] : dayOfPoint(point, i, days);
    return position ? { name: point.name ?? '', position, day: day ?? null, point } : [];
  });
}

/** The film of a trip or of a day. */
export function buildFilm(script: FilmScript): Film {
  const { segments, focusTags, knowsWater = true, isTrail = false } = script;
  const stops = stopsOf(script);
  const waypoints = stops.map(waypointOf);
  const ways = segmentsMatchWaypoints(segments, waypoints) ? segments : null;
  const path = stops.slice(0, 1).map(({ position }) => position);
  const metres = path.map(() => 0);

  const legs = waypoints.slice(1).map((to, i): FilmLeg => {
    const from = waypoints[i];
    const known = ways?.[i];
    const segment = known && known.coordinates.length > 1 ? known : straightSegment(i, from, to);
    const first = path.length - 1;
    const isHere = metresBetween(from, to) <= ONE_PLACE_M;
    // A road may end beside its stop: the traveller goes all the way.
    for (const point of [...(isHere ? [] : segment.coordinates), stops[i + 1].position]) {
      const step = metresBetween(path[path.length - 1], point);
      if (step === 0) continue;
      metres.push(metres[metres.length - 1] + step);
      path.push(point);
    }
    const last = path.length - 1;
    if (isTrail) return { first, last, mode: null, icon: null, segment, way: null };
    const { icon, info } = legLook(from, to, stops[i + 1].day, segment, focusTags);
    const way = calculateSegmentDistanceAndTime({
      validRoute: [from, to],
      fromIndex: 0,
      toIndex: 1,
      legData: [
        {
          distanceMeters:
            segment.distance || (isRoadLeg(segment) ? metres[last] - metres[first] : 0),
          durationSeconds: segment.duration,
        },
      ],
      segmentTransportInfo: { ...info, icon },
    });
    return { first, last, mode: info.mode, icon, segment, way };
  });

  const lengths = legs.map(({ first, last }) => metres[last] - metres[first]);
  const moments = filmMoments(lengths.map((length) => (length > ONE_PLACE_M ? length : 0)));
  return {
    stops,
    legs,
    path,
    metres,
    moments: stops.length ? moments : [],
    duration: stops.length ? moments[moments.length - 1].to : 0,
    isWhole: isTrail || (knowsWater && (stops.length < 2 || !!ways)),
  };
}
