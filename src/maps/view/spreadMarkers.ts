import type { Point } from '@/platform/map/map.types';

import { pixelOf } from './mapPoints';

type Offset = [right: number, down: number];

/** Between two markers, in points of the screen. */
const AIR = 3;
export const STOP_WIDTH = 32;
const ROUNDS = 120;
/** Until then they also lean back to their places, which keeps a crowd small. */
const LEANING = 80;
const LEAN = 0.06;

export interface Room {
  /** The middle of a marker, on the flat world of `pixelOf`. */
  place: [x: number, y: number];
  width: number;
}

/** Moves markers as far apart as they are wide. Those in `taken` stay where they are. */
export function stepAside(markers: Room[], taken: Room[] = []): Room['place'][] {
  const all = [...markers, ...taken];
  const now = all.map(({ place: [x, y] }): Room['place'] => [x, y]);
  for (let round = 0; round < ROUNDS; round++) {
    let moved = false;
    markers.forEach((_, i) => {
      const a = now[i];
      for (let j = i + 1; j < now.length; j++) {
        const b = now[j];
        const apart = (all[i].width + all[j].width) / 2 + AIR;
        const [dx, dy] = [b[0] - a[0], b[1] - a[1]];
        const distance = Math.hypot(dx, dy);
        if (distance >= apart - 0.5) continue;
        // Markers at one place leave it in different directions.
        const angle = distance > 0.01 ? Math.atan2(dy, dx) : (i + j) * 2.4;
        const isFree = j < markers.length;
        const step = (apart - distance) / (isFree ? 2 : 1);
        const [x, y] = [Math.cos(angle) * step, Math.sin(angle) * step];
        a[0] -= x;
        a[1] -= y;
        if (isFree) {
          b[0] += x;
          b[1] += y;
        }
        moved = true;
      }
    });
    if (!moved) break;
    if (round < LEANING)
      markers.forEach(({ place: home }, i) => {
        now[i][0] += (home[0] - now[i][0]) * LEAN;
        now[i][1] += (home[1] - now[i][1]) * LEAN;
      });
  }
  return now.slice(0, markers.length);
}

/**
 * How far each marker steps aside at a zoom, so that every number can be read and pressed. Those
 * with room round them stay where they are.
 */
export function spreadMarkers(points: Point[], zoom: number): Offset[] {
  const home = points.map((point) => ({ place: pixelOf(point, zoom), width: STOP_WIDTH }));
  return stepAside(home).map(([x, y], i) => [
    Math.round(x - home[i].place[0]),
    Math.round(y - home[i].place[1]),
  ]);
}

/** Half the room that a name takes above or below its marker, with the half of a marker beside it. */
const NAME_ROOM = { right: 80, down: 26 };
export const NAME_AWAY = 29;

/** On which side of a marker its name can be read; null when others would lie over it. */
export function sideForName(
  points: Point[],
  offsets: Offset[],
  zoom: number,
  named: number,
): 'above' | 'below' | null {
  const places = points.map((point, i) => {
    const [x, y] = pixelOf(point, zoom);
    return [x + offsets[i][0], y + offsets[i][1]];
  });
  const [x, y] = places[named];
  const isFree = (down: number) =>
    places.every(
      (other, i) =>
        i === named ||
        Math.abs(other[0] - x) > NAME_ROOM.right ||
        Math.abs(other[1] - y - down) > NAME_ROOM.down,
    );
  if (isFree(-NAME_AWAY)) return 'above';
  return isFree(NAME_AWAY) ? 'below' : null;
}
