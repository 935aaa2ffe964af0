/*
 * Answers three requests over HTTP: the legs through a list of stops, a guided way between two
 * points, and the coordinates of a named place. Coordinates pass through readStop first, and
 * unusable ones end in a 422. Both routing requests await prepareMaps before they look for a way.
 * A leg without a road still gets an answer, as a straight line without distance or duration.
 */
import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import type { LatLng } from '../invented/land/geometry';
import { prepareMaps } from '../invented/land/prepareMaps';
import { allCities } from '../planner/guide/places';
import { routeBetween, type RouteMode } from './directions';
import { findPlace } from './findPlace';
import { guidedRoute } from './guidedRoute';

/** A leg between two stops, as the app reads it. */
interface RouteSegment {
  index: number;
  /**
   * Only ways over ground are a 'success'. Planes and boats are a 'fallback' too, although they
   * bring a line, a distance and a duration of their own.
   */
  status: 'success' | 'fallback';
  coordinates: LatLng[];
  origin: SegmentEnd;
  destination: SegmentEnd;
  distance_meters: number | null;
  duration_seconds: number | null;
  travel_mode: string;
}

interface SegmentEnd extends LatLng {
  place_name: string | null;
}

export interface RouteStop extends LatLng {
  name?: string | null;
  /** How people travel on from here, when it differs from the rest of the route. */
  mode?: string | null;
}

const MOST_WAYPOINTS = 25;

/**
 * The keys are upper case, so a mode has to be put in upper case before it is looked up. Callers
 * drive when a word is not listed.
 */
const MODES: Record<string, RouteMode> = {
  BICYCLING: 'BICYCLING',
  BIKE: 'BICYCLING',
  BOAT: 'SAILING',
  BUS: 'TRANSIT',
  CAR: 'DRIVING',
  DRIVING: 'DRIVING',
  PLANE: 'FLYING',
  TRAIN: 'TRANSIT',
  TRANSIT: 'TRANSIT',
  WALKING: 'WALKING',
};

/** The app draws a leg by exactly these words; planes and boats have none of their own. */
const spoken = (mode: RouteMode) => (mode === 'FLYING' || mode === 'SAILING' ? 'TRANSIT' : mode);

const endOf = ({ lat, lng, name }: RouteStop): SegmentEnd => ({
  place_name: name || null,
  lat,
  lng,
});

/** One leg for each pair of stops that follow each other. */
export function routeSegmentsOf(stops: RouteStop[], mode: string): RouteSegment[] {
  // The last stop starts no leg: stops A, B and C give A to B with index 0 and B to C with index
  // 1. A single stop gives an empty list.
  return stops.slice(0, -1).map((from, index) => {
    const to = stops[index + 1];
    // A stop's own mode holds for the leg that begins there and not for later ones. An empty one
    // counts as none.
    const travel = MODES[(from.mode || mode).toUpperCase()] ?? 'DRIVING';
    const route = routeBetween(from, to, travel);
    // Picks out lat and lng so that a stop's name and mode don't slip into the coordinates.
    const straight = [from, to].map(({ lat, lng }) => ({ lat, lng }));
    const isRoad = route !== null && travel !== 'FLYING' && travel !== 'SAILING';
    return {
      index,
      status: isRoad ? 'success' : 'fallback',
      coordinates: route?.points ?? straight,
      origin: endOf(from),
      destination: endOf(to),
      distance_meters: route?.distance_m ?? null,
      duration_seconds: route?.duration_s ?? null,
      travel_mode: spoken(travel),
    };
  });
}

function readStop(value: unknown): RouteStop | null {
  if (typeof value !== 'object' || value === null) return null;
  const { lat, lng, place_name: name, mode } = value as Record<string, unknown>;
  // Number turns null and an empty text into 0, which would put a stop without coordinates on the
  // equator. NaN makes the check below refuse it.
  const [latitude, longitude] = [lat, lng].map((text) =>
    text === null || text === '' ? NaN : Number(text),
  );
  // The condition is negated as a whole because comparisons with NaN are false; asking for "> 90"
  // instead would let NaN through.
  if (!(Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180)) return null;
  return {
    lat: latitude,
    lng: longitude,
    name: typeof name === 'string' ? name : null,
    mode: typeof mode === 'string' ? mode : null,
  };
}

export function directionRoutes(): Hono<ServerEnv> {
  const routes = new Hono<ServerEnv>();

  routes.post('/directions/compute', async (call) => {
    // A body that is no JSON becomes null, then an empty record, and so ends in the 422 below
    // instead of an exception.
    const body: unknown = await call.req.json().catch(() => null);
    const { waypoints, mode } = (body ?? {}) as Record<string, unknown>;
    if (!Array.isArray(waypoints) || waypoints.length < 2 || waypoints.length > MOST_WAYPOINTS) {
      return call.json({ error: `Send 2 to ${MOST_WAYPOINTS} waypoints` }, 422);
    }
    const stops = waypoints.map(readStop).filter((stop) => stop !== null);
    // One unreadable stop refuses the whole request. Leaving it out would join its neighbours into
    // a leg that nobody asked for.
    if (stops.length < waypoints.length) {
      return call.json({ error: 'Every waypoint needs a lat and a lng' }, 422);
    }
    const usual = typeof mode === 'string' ? mode : 'DRIVING';
    await prepareMaps();
    return call.json({ segments: routeSegmentsOf(stops, usual) });
  });

  routes.get('/direction_segments/recalculate', async (call) => {
    const {
      origin_lat,
      origin_lng,
      dest_lat,
      dest_lng,
      mode = '',
      language = '',
    } = call.req.query();
    const from = readStop({ lat: origin_lat, lng: origin_lng });
    const to = readStop({ lat: dest_lat, lng: dest_lng });
    if (!from || !to) return call.json({ error: 'Say where from and where to' }, 422);
    await prepareMaps();
    return call.json(guidedRoute(from, to, MODES[mode.toUpperCase()] ?? 'DRIVING', language));
  });

  routes.get('/destinations/geocode', (call) => {
    // Without a place_name the search is for an empty text, which finds nothing and leads to the
    // 404.
    const found = findPlace(call.req.query('place_name') ?? '', allCities());
    return found
      ? call.json({ lat: found.lat, lng: found.lng })
      : call.json({ error: 'No such place' }, 404);
  });

  return routes;
}
