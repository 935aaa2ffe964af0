/*
 * Decides which larger towns are joined by road or ferry, and gives such roads their shape. Hubs
 * are sorted once into a grid of degree cells, so that a search looks only at nearby cells; the
 * roads found for a town are then kept under its key. Separate helpers find the point where a road
 * leaves a town and draw a winding line that depends only on its ends and its key.
 */
import { metersBetween, projectX, projectY, type LatLng } from '../land/geometry';
import { planeAround, type Spot } from '../land/plane';
import { allTowns, type Town } from '../land/towns';
import { isLand } from '../land/world';
import { randomFrom } from '../random';

/** Invented roads between towns. Two towns are joined when no third one lies between them. */

interface Road {
  key: string;
  ends: [Town, Town];
  /** Metres. */
  length: number;
  /** Part of it crosses the sea. */
  ferry: boolean;
}

const LONGEST = 400_000;
/**
 * Compared with all the water on the way added up, not with a single crossing.
 */
const WIDEST_WATER = 60_000;
/**
 * A single crossing wider than this turns the road into a ferry.
 */
const LONGEST_BRIDGE = 12_000;
const CELL = 1.5;

let hubs: Map<number, Town[]> | null = null;
const roads = new Map<string, Road[]>();

/**
 * Packs row and column into one number: 48.9 north, 2.3 east is row 32, column 1, so 32001.
 * Columns stay within about 120 of zero, so rows cannot run into each other.
 */
const cellOf = (at: LatLng, right = 0, up = 0) =>
  (Math.floor(at.lat / CELL) + up) * 1000 + Math.floor(at.lng / CELL) + right;

/** Main roads lead to it. */
export const isHub = (town: Town): boolean => town.guided || !!town.isDayTrip || town.radius > 1650;

function allHubs(): Map<number, Town[]> {
  if (hubs) return hubs;
  const cells = new Map<number, Town[]>();
  for (const town of allTowns().filter(isHub)) {
    const cell = cells.get(cellOf(town.middle));
    if (cell) cell.push(town);
    else cells.set(cellOf(town.middle), [town]);
  }
  hubs = cells;
  return cells;
}

/**
 * Reach counts cells, so 1 searches a block of three by three. A hub at the given place is among
 * those found.
 */
export function hubsAround(at: LatLng, reach = 1): Town[] {
  const cells = allHubs();
  const found: Town[] = [];
  for (let right = -reach; right <= reach; right++) {
    for (let up = -reach; up <= reach; up++)
      found.push(...(cells.get(cellOf(at, right, up)) ?? []));
  }
  return found;
}

/** Metres of water on the straight way, and those of its widest crossing. */
function waterBetween(a: LatLng, b: LatLng, length: number): { all: number; widest: number } {
  // One sample for about every 2 km, but at least 4 steps and at most 100: 50 km gives 25 steps,
  // 400 km gives samples 4 km apart.
  const steps = Math.min(100, Math.max(4, Math.round(length / 2000)));
  let [all, widest, run] = [0, 0, 0];
  for (let step = 1; step < steps; step++) {
    const share = step / steps;
    const lat = a.lat + (b.lat - a.lat) * share;
    const isDry = isLand(projectX(a.lng + (b.lng - a.lng) * share), projectY(lat));
    // A dry sample ends the crossing. With steps of 2 km, three wet samples, a dry one and two wet
    // ones give 10 km in all and 6 km as the widest.
    run = isDry ? 0 : run + length / steps;
    if (!isDry) all += length / steps;
    widest = Math.max(widest, run);
  }
  return { all, widest };
}

/** The same for both directions. A road may end outside any town. */
export const roadKey = (a?: Town, b?: Town): string =>
  [a?.key ?? 'open', b?.key ?? 'open'].sort().join('|');

/**
 * The stored array itself is returned, also on later calls, so callers must not change it. A town
 * without roads is remembered too, as an empty list.
 */
export function roadsFrom(town: Town): Road[] {
  const known = roads.get(town.key);
  if (known) return known;
  const others = hubsAround(town.middle)
    .filter((other) => other !== town)
    .map((other) => ({ other, length: metersBetween(town.middle, other.middle) }))
    .filter(({ length }) => length < LONGEST)
    .sort((a, b) => a.length - b.length)
    .slice(0, 60);
  const joined = others.flatMap(({ other, length }): Road[] => {
    const isBlocked = others.some((third) => {
      if (third.other === other || third.length >= length) return false;
      const rest = metersBetween(third.other.middle, other.middle);
      // True when the third town lies inside the circle that has the straight way as its diameter.
      // For 100 km, legs of 60 and 70 block the road (8500 < 10000), while 60 and 80 just do not.
      return third.length ** 2 + rest ** 2 < length ** 2;
    });
    if (isBlocked) return [];
    const water = waterBetween(town.middle, other.middle, length);
    if (water.all > WIDEST_WATER) return [];
    const ferry = water.widest > LONGEST_BRIDGE;
    return [{ key: roadKey(town, other), ends: [town, other], length, ferry }];
  });
  roads.set(town.key, joined);
  return joined;
}

/** Where a road leaves a town on its way to another place. */
export function gateTowards(town: Town, goal: LatLng): LatLng {
  const plane = planeAround(town.middle);
  const { x, y } = plane.toSpot(goal);
  // A goal in the very middle would divide by zero; with 1 the gate is then the middle itself.
  const length = Math.hypot(x, y) || 1;
  // Never beyond half way, so the gates of two close towns cannot pass each other: radius 2000
  // gives 1880 m, but only 1500 m towards a goal 3000 m away.
  const reach = Math.min(town.radius * 0.94, length / 2);
  return plane.toLatLng({ x: (x / length) * reach, y: (y / length) * reach });
}

/** A road that winds a little, the same for the same key whichever way it is travelled. */
export function windingLine(from: LatLng, to: LatLng, key: string): LatLng[] {
  // Building from west to east whichever way is asked for gives the random numbers the same points
  // to act on.
  const turned = from.lng > to.lng;
  const [start, end] = turned ? [to, from] : [from, to];
  const random = randomFrom(key);
  const plane = planeAround(start);
  let line: Spot[] = [{ x: 0, y: 0 }, plane.toSpot(end)];
  const length = Math.hypot(line[1].x, line[1].y);
  // Each round doubles the pieces, aiming at about 900 m each: 14.4 km takes 4 rounds and gives 16
  // pieces. Very short roads still get 2 rounds.
  const rounds = Math.max(2, Math.min(6, Math.round(Math.log2(length / 900))));
  for (let round = 0; round < rounds; round++) {
    const sway = round === 0 ? 0.09 : 0.13;
    line = line.flatMap((a, i) => {
      const b = line[i + 1];
      if (!b) return [a];
      // Moves the middle sideways by at most sway times the piece's length: up to 900 m for 10 km
      // in the first round.
      const shift = (random() - 0.5) * sway * 2;
      const middle = {
        x: (a.x + b.x) / 2 - (b.y - a.y) * shift,
        y: (a.y + b.y) / 2 + (b.x - a.x) * shift,
      };
      return [a, middle];
    });
  }
  // Rounds off corners by mixing half of each point with a quarter of both neighbours, read from
  // the unsmoothed line. The ends stay put.
  const soft = line.map((spot, i) => {
    if (i === 0 || i === line.length - 1) return spot;
    const [before, after] = [line[i - 1], line[i + 1]];
    return { x: spot.x / 2 + (before.x + after.x) / 4, y: spot.y / 2 + (before.y + after.y) / 4 };
  });
  const path = soft.map(plane.toLatLng);
  // Restores the exact ends, which the way through the plane and back could shift slightly.
  path[0] = start;
  path[path.length - 1] = end;
  return turned ? path.reverse() : path;
}
