/*
 * Works out routes between two points on the ground, by air and by sea. Planes and boats get one
 * great circle; ground travel goes through the streets of a town that both points share, or else
 * over a chain of towns with roads between them. Each piece is a Stretch, and routeOf joins them
 * into one line with totals and steps. It counts on each stretch beginning where the one before
 * ended. When no way is found, null is handed up through the layers to the caller of routeBetween.
 */
import { MANEUVERS, turnTypeOf } from '../../src/wording/turnTypeOf';
import { metersBetween, type LatLng } from '../invented/land/geometry';
import { planeAround } from '../invented/land/plane';
import { townsNear, type Town } from '../invented/land/towns';
import {
  gateTowards,
  hubsAround,
  isHub,
  roadKey,
  roadsFrom,
  windingLine,
} from '../invented/streets/highways';
import { shortestPath, type Way } from '../invented/streets/shortestPath';
import { alongStreets, type GroundMode, type Stretch } from '../invented/streets/alongStreets';

export type RouteMode = GroundMode | 'FLYING' | 'SAILING';

export type Turn = 'depart' | 'ferry' | (typeof MANEUVERS)[keyof typeof MANEUVERS];

export interface RouteStep {
  /** The street or road; may be empty. */
  name: string;
  turn: Turn;
  at: LatLng;
  distance_m: number;
  duration_s: number;
}

export interface Route {
  points: LatLng[];
  distance_m: number;
  /**
   * With TRANSIT this is more than the steps add up to, since the boarding time goes into the
   * total alone.
   */
  duration_s: number;
  steps: RouteStep[];
}

/** Metres a second between towns. */
const ROAD_SPEEDS: Record<GroundMode, number> = {
  WALKING: 1.3,
  BICYCLING: 4.6,
  DRIVING: 25,
  TRANSIT: 32,
};
const FERRY_SPEED = 9;
/**
 * Metres as the crow flies. Points further apart than this get null before any search begins.
 */
const LONGEST_WAY: Record<GroundMode, number> = {
  WALKING: 60_000,
  BICYCLING: 250_000,
  DRIVING: 4_000_000,
  TRANSIT: 4_000_000,
};
const NEAR_TOWN = 1200;
/** Between places nearer than this, a small road leads straight across. */
const NEXT_DOOR = 30_000;
/** A walker goes to the door; a car stops in the street. */
const TO_THE_DOOR = 200;
/**
 * Seconds, added once to a route: a flight of 1,100 km takes 3600 + 1,100,000 / 220 = 8600.
 */
const BOARDING = { FLYING: 3600, SAILING: 900, TRANSIT: 240 };

/** Planes fly along great circles, which look bent on a map. */
function greatCircle(a: LatLng, b: LatLng): LatLng[] {
  const radians = (value: number) => (value * Math.PI) / 180;
  const vector = ({ lat, lng }: LatLng) => [
    Math.cos(radians(lat)) * Math.cos(radians(lng)),
    Math.cos(radians(lat)) * Math.sin(radians(lng)),
    Math.sin(radians(lat)),
  ];
  const [from, to] = [vector(a), vector(b)];
  const angle = metersBetween(a, b) / 6_371_000;
  // Longer lines get more pieces, within 16 and 96: an angle of 0.1 asks for 9 and gets 16, an
  // angle of 1 gets 90.
  const steps = Math.max(16, Math.min(96, Math.round(angle * 90)));
  // Points some six metres apart or less would mean dividing by a sine close to zero, and by zero
  // itself when they are the same.
  if (angle < 1e-6) return [a, b];
  const line = Array.from({ length: steps + 1 }, (_, i) => {
    const share = i / steps;
    // The weights of both ends on the sphere: at share 0 only the start counts, at one half both
    // count alike.
    const [p, q] = [Math.sin((1 - share) * angle), Math.sin(share * angle)];
    const [x, y, z] = from.map((value, axis) => (value * p + to[axis] * q) / Math.sin(angle));
    return {
      lat: (Math.atan2(z, Math.hypot(x, y)) * 180) / Math.PI,
      lng: (Math.atan2(y, x) * 180) / Math.PI,
    };
  });
  // The given ends replace the computed ones, which rounding may have shifted a little.
  return [a, ...line.slice(1, -1), b];
}

function openRoute(from: LatLng, to: LatLng, mode: 'FLYING' | 'SAILING'): Route {
  const points = greatCircle(from, to);
  const distance = metersBetween(from, to);
  const seconds = BOARDING[mode] + distance / (mode === 'FLYING' ? 220 : FERRY_SPEED);
  const step = { name: '', turn: 'depart', at: from } as const;
  const figures = { distance_m: Math.round(distance), duration_s: Math.round(seconds) };
  return { points, ...figures, steps: [{ ...step, ...figures }] };
}

/** In degrees from north. */
function direction(from: LatLng, to: LatLng): number {
  const { x, y } = planeAround(from).toSpot(to);
  // With x first, the angle is 0 along the y axis and grows towards x; the usual order would start
  // at the x axis.
  return (Math.atan2(x, y) * 180) / Math.PI;
}

/**
 * Compares the heading of the last piece before the corner with that of the first piece after it.
 * Both stretches therefore need two points or more, which routeOf sees to. A ferry is named as
 * such whatever the angle.
 */
export function turnAt(
  before: Pick<Stretch, 'points'>,
  after: Pick<Stretch, 'points' | 'isFerry'>,
): Turn {
  if (after.isFerry) return 'ferry';
  const [corner, ahead] = after.points;
  return MANEUVERS[turnTypeOf(direction(before.points.at(-2)!, corner), direction(corner, ahead))];
}

function routeOf(stretches: Stretch[], extraSeconds: number): Route {
  // A stretch of a single point has no direction, so turnAt could not work with it.
  const useful = stretches.filter((stretch) => stretch.points.length > 1);
  // The point that two stretches share is kept once: A, B and B, C become A, B, C.
  const points = useful.flatMap((stretch, i) =>
    i === 0 ? stretch.points : stretch.points.slice(1),
  );
  const sum = (of: (stretch: Stretch) => number) =>
    useful.reduce((total, one) => total + of(one), 0);
  return {
    points,
    distance_m: Math.round(sum(({ meters }) => meters)),
    duration_s: Math.round(sum(({ seconds }) => seconds) + extraSeconds),
    steps: useful.map((stretch, i) => ({
      name: stretch.name,
      turn: i === 0 ? 'depart' : turnAt(useful[i - 1], stretch),
      at: stretch.points[0],
      distance_m: Math.round(stretch.meters),
      duration_s: Math.round(stretch.seconds),
    })),
  };
}

function stretch(points: LatLng[], speed: number): Stretch {
  let meters = 0;
  for (let i = 1; i < points.length; i++) meters += metersBetween(points[i - 1], points[i]);
  return { name: '', points, meters, seconds: meters / speed };
}

/**
 * Distance is measured against the town's size: 1000 m from the middle of a town with radius 2000
 * (0.5) wins over 600 m with radius 1000 (0.6).
 */
const townAt = (at: LatLng): Town | null =>
  townsNear(at, NEAR_TOWN).sort(
    (a, b) => metersBetween(a.middle, at) / a.radius - metersBetween(b.middle, at) / b.radius,
  )[0] ?? null;

/** The chain of towns that the main roads lead through. */
function townsBetween(from: Town, to: Town): Town[] | null {
  // The search knows towns by number. A town gets the next one when it is first met, and that
  // number is also its index in the list, so both must grow together.
  const numbers = new Map([[from, 0]]);
  const towns = [from];
  const numberOf = (town: Town) => {
    const known = numbers.get(town);
    if (known !== undefined) return known;
    numbers.set(town, towns.length);
    return towns.push(town) - 1;
  };
  // A ferry weighs three times its length, so 10 km by sea are avoided whenever less than 30 km of
  // road lead to the same place.
  const waysFrom = (node: number): Way<null>[] =>
    roadsFrom(towns[node]).map(({ ends, length, ferry }) => ({
      to: numberOf(ends[1]),
      cost: length * (ferry ? 3 : 1),
      by: null,
    }));
  // The straight distance still to go steers the search. It must not exceed the real cost, or a
  // longer chain could win.
  const guess = (node: number) => metersBetween(towns[node].middle, to.middle);
  const path = shortestPath(0, numberOf(to), waysFrom, guess, 6000);
  // Null from the search stays null, while an empty path, when both towns are the same, gives just
  // that town.
  return path && [from, ...path.map((way) => towns[way.to])];
}

const isFerryBetween = (a: Town, b: Town) =>
  roadsFrom(a).some((road) => road.ends[1] === b && road.ferry);

const nearestHub = (at: LatLng): Town | undefined =>
  hubsAround(at).sort((a, b) => metersBetween(a.middle, at) - metersBetween(b.middle, at))[0];

/** Towns on the way, with both ends; null when the sea lies between. */
function townsOnTheWay(a: LatLng, b: LatLng, from: Town | null, to: Town | null): Town[] | null {
  const ends = [from, to].filter((town) => town !== null);
  // This short cut needs at least one end in a town that is no hub. Otherwise the main roads are
  // searched, however near the points are.
  if (metersBetween(a, b) < NEXT_DOOR && !ends.every(isHub)) return ends;
  const first = nearestHub(from?.middle ?? a);
  const last = nearestHub(to?.middle ?? b);
  const chain = first && last && townsBetween(first, last);
  // The start town may itself be the first hub, and the last town likewise; the Set keeps such a
  // town once, in its place.
  return chain ? [...new Set([...(from ? [from] : []), ...chain, ...(to ? [to] : [])])] : null;
}

/**
 * Goes through the towns in order, adding the road into each one and then the way across it. Two
 * points move along: "at" is where the drawn line has come to, and "gate" is where the next road
 * sets out.
 */
function betweenTowns(
  a: LatLng,
  b: LatLng,
  from: Town | null,
  to: Town | null,
  mode: GroundMode,
): Stretch[] | null {
  const towns = townsOnTheWay(a, b, from, to);
  if (!towns) return null;
  const stretches: Stretch[] = [];
  let at = a;
  // The roads run from gate to gate, as on the map; the nearest street may begin beside one.
  let gate = a;
  // The road winds to its goal, and the line then goes on to "street", where the town's own
  // streets begin.
  const road = (goal: LatLng, ends: (Town | undefined)[], street = goal) => {
    const isFerry = ends.every((town) => town) && isFerryBetween(ends[0]!, ends[1]!);
    const line = [at, ...windingLine(gate, goal, roadKey(ends[0], ends[1])), street];
    // Drops a point that follows itself, as on the first road, where "at" and "gate" are both a.
    // It compares objects, so equal coordinates in two objects both stay.
    const points = line.filter((point, i) => point !== line[i - 1]);
    stretches.push({
      ...stretch(points, isFerry ? FERRY_SPEED : ROAD_SPEEDS[mode]),
      isFerry,
    });
    at = street;
  };
  for (const [i, town] of towns.entries()) {
    const entry = town === from ? a : gateTowards(town, towns[i - 1]?.middle ?? a);
    const exit = town === to ? b : gateTowards(town, towns[i + 1]?.middle ?? b);
    const isEnd = town === from || town === to;
    // Only the towns at either end are crossed by their streets. Those in between, or without a
    // way through, get a line from the entry over the middle to the exit.
    const streets = isEnd ? alongStreets(town, entry, exit, mode) : null;
    // The road has to come before the town's own stretches: it keeps them in the order of travel,
    // and it moves "at" to where the line across the town begins.
    if (town !== from) road(entry, [towns[i - 1], town], streets?.[0].points[0]);
    stretches.push(...(streets ?? [stretch([at, town.middle, exit], ROAD_SPEEDS[mode])]));
    at = stretches.at(-1)!.points.at(-1)!;
    gate = exit;
  }
  // When b lies in a town, the streets there have already led to it.
  if (!to) road(b, [towns.at(-1), undefined]);
  return stretches;
}

/** The streets and roads from one point to another; null when none lead there. */
export function roadsBetween(a: LatLng, b: LatLng, mode: GroundMode): Stretch[] | null {
  if (metersBetween(a, b) > LONGEST_WAY[mode]) return null;
  // A shared town decides the matter: if its streets give no way, the roads between towns are not
  // tried.
  const shared = townsNear(a, NEAR_TOWN).find((town) => townsNear(b, NEAR_TOWN).includes(town));
  const stretches = shared
    ? alongStreets(shared, a, b, mode)
    : betweenTowns(a, b, townAt(a), townAt(b), mode);
  // An empty list becomes null as well, so callers may count on a first and a last stretch.
  return stretches?.length ? stretches : null;
}

/** A way that people could take; null when no road leads there. */
export function routeBetween(a: LatLng, b: LatLng, mode: RouteMode): Route | null {
  if (mode === 'FLYING' || mode === 'SAILING') return openRoute(a, b, mode);
  const stretches = roadsBetween(a, b, mode);
  if (!stretches) return null;
  if (mode === 'WALKING') {
    const [start, end] = [stretches[0].points[0], stretches.at(-1)!.points.at(-1)!];
    if (metersBetween(a, start) < TO_THE_DOOR) stretches.unshift(stretch([a, start], 1.3));
    if (metersBetween(b, end) < TO_THE_DOOR) stretches.push(stretch([end, b], 1.3));
  }
  return routeOf(stretches, mode === 'TRANSIT' ? BOARDING.TRANSIT : 0);
}
