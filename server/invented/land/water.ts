/*
 * Turns sketched river and lake rows into outlines in latitude and longitude that leave room for a
 * town's places on land. Each row finds its town, filters that town's anchors and does its
 * geometry on a flat plane before converting back. A river is smoothed into a curve and then
 * pushed away from the places. A lake is made from a centre and a radius as an uneven oval, and
 * its shore is pulled in. Both lists are built on the first call and kept in module variables, so
 * later callers share the same arrays.
 */
import type { LatLng } from './geometry';
import lakeRows from './lakes.json';
import { gap, nearestOnStretch, planeAround, type Spot } from './plane';
import riverRows from './rivers.json';
import { townOf, cityKey, type Anchor } from './towns';

interface River {
  name: string;
  /** Metres. */
  width: number;
  path: LatLng[];
}

interface Lake {
  name: string;
  shore: LatLng[];
}

/** Metres between a bank and a place that stands beside the water. */
const BANK = 22;
/**
 * Anchors of these kinds may lie in or over water, so they neither bend a river nor pull in a
 * shore.
 */
const ON_WATER = ['bridge', 'cruise', 'area', 'lake', 'island'];

let rivers: River[] | null = null;
let lakes: Lake[] | null = null;

const standsOnLand = (anchor: Anchor) => !ON_WATER.includes(anchor.kind);

/** A soft curve through all points, with a point every 90 metres or so. */
function curveThrough(points: Spot[]): Spot[] {
  // Each stretch below adds its end but not its start, so the first point is put in here and
  // joints are not doubled.
  const curve: Spot[] = [points[0]];
  for (let i = 0; i + 1 < points.length; i++) {
    const before = points[Math.max(0, i - 1)];
    const [from, to] = [points[i], points[i + 1]];
    const after = points[Math.min(points.length - 1, i + 2)];
    const steps = Math.max(2, Math.round(gap(from, to) / 90));
    for (let step = 1; step <= steps; step++) {
      const t = step / steps;
      // A Catmull-Rom spline: t = 0 gives `from` and t = 1 gives `to`, so the curve passes through
      // the sketched points.
      const blend = (axis: 'x' | 'y') =>
        0.5 *
        (2 * from[axis] +
          (to[axis] - before[axis]) * t +
          (2 * before[axis] - 5 * from[axis] + 4 * to[axis] - after[axis]) * t * t +
          (3 * from[axis] - before[axis] - 3 * to[axis] + after[axis]) * t * t * t);
      curve.push({ x: blend('x'), y: blend('y') });
    }
  }
  return curve;
}

/** Bends a river round the places on its banks: our rivers are sketched, the places are exact. */
function bendAround(path: Spot[], places: Spot[], room: number): Spot[] {
  const bent = path.map((spot) => ({ ...spot }));
  const near = places.filter((place) => path.some((spot) => gap(spot, place) < room + 500));
  for (let round = 0; round < 30; round++) {
    for (const place of near) {
      for (let i = 0; i + 1 < bent.length; i++) {
        // A cheap test on x alone skips far stretches before the costlier nearest-point search.
        if ((bent[i].x - place.x) ** 2 > (room + 400) ** 2) continue;
        const bank = nearestOnStretch(place, bent[i], bent[i + 1]);
        const distance = gap(place, bank);
        if (distance >= room) continue;
        // With room 40 and distance 10 the factor is 3, so both ends move 30 away from the place.
        // The floor of 1 avoids dividing by zero.
        const push = (room - distance) / Math.max(distance, 1);
        for (const end of [bent[i], bent[i + 1]]) {
          end.x += (bank.x - place.x) * push;
          end.y += (bank.y - place.y) * push;
        }
      }
    }
    // The last five rounds only push, because smoothing would draw the line back towards the
    // places.
    if (round > 24) continue;
    for (let i = 1; i + 1 < bent.length; i++) {
      bent[i].x = bent[i].x * 0.6 + (bent[i - 1].x + bent[i + 1].x) * 0.2;
      bent[i].y = bent[i].y * 0.6 + (bent[i - 1].y + bent[i + 1].y) * 0.2;
    }
  }
  return bent;
}

export function allRivers(): River[] {
  rivers ??= riverRows.map(({ city, name, width, points }) => {
    const town = townOf(cityKey(city))!;
    const plane = planeAround(town.middle);
    const path = curveThrough(points.map(([lat, lng]) => plane.toSpot({ lat, lng })));
    const places = town.anchors.filter(standsOnLand).map(plane.toSpot);
    return { name, width, path: bendAround(path, places, width / 2 + BANK).map(plane.toLatLng) };
  });
  return rivers;
}

export function allLakes(): Lake[] {
  lakes ??= lakeRows.map(({ city, name, at, radius }) => {
    const town = townOf(cityKey(city))!;
    const plane = planeAround({ lat: at[0], lng: at[1] });
    const places = town.anchors.filter(standsOnLand).map(plane.toSpot);
    const shore = Array.from({ length: 49 }, (_, i) => {
      const angle = (i / 48) * 2 * Math.PI;
      const reach = radius * (1 + 0.16 * Math.sin(2 * angle + radius) + 0.07 * Math.cos(3 * angle));
      let spot = { x: Math.cos(angle) * reach * 0.85, y: Math.sin(angle) * reach * 1.15 };
      for (const place of places) {
        // A place inside the lake pulls the shore in until it stands outside.
        const far = Math.hypot(place.x, place.y);
        // Sine and cosine fold the difference into 0 to π, so directions on either side of the
        // full turn count as neighbours.
        const apart = Math.abs(
          Math.atan2(
            Math.sin(angle - Math.atan2(place.y, place.x)),
            Math.cos(angle - Math.atan2(place.y, place.x)),
          ),
        );
        if (apart > 0.5 || far < 1) continue;
        // For a place 200 out the limit is 178 straight towards it and 378 at half a radian aside,
        // which makes a rounded bay.
        const limit = Math.max(15, far - BANK + apart * apart * 4 * far);
        const size = Math.hypot(spot.x, spot.y);
        if (size > limit) spot = { x: (spot.x * limit) / size, y: (spot.y * limit) / size };
      }
      return plane.toLatLng(spot);
    });
    // Closes the ring exactly, free of rounding in the sine and cosine of a full turn.
    shore[48] = shore[0];
    return { name, shore };
  });
  return lakes;
}
