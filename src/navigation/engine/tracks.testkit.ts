/*
 * Builds made-up roads and GPS tracks for tests out of corners given in metres. road and track
 * send their corners through the same conversion, so a track without stray runs along the road
 * made of the same corners, and fixAt takes one moment of such a track as a fix.
 */
import type { Position as Fix } from '@/platform/location/location.types';
import { movementAt, type TrackPoint } from '@/platform/location/driveAlong';
import { metresBetween, type Position } from '@/trips/facts/position';

import type { NavigationStep, RoadWay } from '../route/navigationRoute.types';
import { lengthOf } from '../route/path';

/** Tests think in metres east and north of a corner in Lisbon. */
export type Metres = [east: number, north: number];

const CORNER = { latitude: 38.71, longitude: -9.14 };
const METRES_A_DEGREE = 111_195;

/**
 * A degree of longitude shrinks with the cosine of the latitude: at this corner it is about 86,800
 * m instead of 111,195, so metres east are divided by the smaller number.
 */
export const at = ([east, north]: Metres): Position => ({
  latitude: CORNER.latitude + north / METRES_A_DEGREE,
  longitude:
    CORNER.longitude + east / (METRES_A_DEGREE * Math.cos((CORNER.latitude * Math.PI) / 180)),
});

const step = (text: string, place: Metres, maneuver: string | null): NavigationStep => ({
  text,
  parts: [{ text, bold: false }],
  street: null,
  maneuver,
  location: at(place),
  distance: 0,
  duration: 0,
});

/** A road as the backend sends it: points only where it bends, an instruction at each turn. */
export function road(
  corners: Metres[],
  turns: [text: string, corner: number][],
  speed = 13.9,
): RoadWay {
  const path = corners.map(at);
  const distance = lengthOf(path);
  return {
    path,
    segments: [{ startIndex: 0, endIndex: path.length - 1, distance, duration: distance / speed }],
    steps: [
      step('Start', corners[0], null),
      ...turns.map(([text, corner]) =>
        step(text, corners[corner], text.includes('left') ? 'turn-left' : 'turn-right'),
      ),
    ],
  };
}

/** The fixes of somebody who goes along the corners at so many metres a second, one every two seconds. */
export function track(
  corners: Metres[],
  speed: number,
  { stray = () => [0, 0] as Metres, lost = (_metres: number): boolean => false } = {},
): TrackPoint[] {
  const points: TrackPoint[] = [];
  let gone = 0;
  // Metres from the start of the current leg to the next fix; what is over at a corner is carried
  // into the next leg. At 15 m/s on legs of 100 m the fixes fall at 0, 30, 60 and 90, then left is
  // 120 and the second leg begins at 20.
  let left = 0;
  corners.slice(1).forEach((to, i) => {
    const from = corners[i];
    const length = metresBetween(at(from), at(to));
    for (; left <= length; left += 2 * speed) {
      const [east, north] = stray();
      const share = left / length;
      const place = at([
        from[0] + (to[0] - from[0]) * share + east,
        from[1] + (to[1] - from[1]) * share + north,
      ]);
      if (!lost(gone + left)) points.push({ ...place, seconds: (gone + left) / speed });
    }
    left -= length;
    gone += length;
  });
  // The end is added whatever stray and lost say, two seconds after it is reached, so it comes
  // later than a fix right on the last corner.
  return [...points, { ...at(corners.at(-1)!), seconds: gone / speed + 2 }];
}

export const fixAt = (points: TrackPoint[], i: number): Fix => ({
  accuracy: 10,
  timestamp: 0,
  ...movementAt(points, i),
});
