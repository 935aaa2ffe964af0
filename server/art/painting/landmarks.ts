/*
 * Looks for room on the map for pictures with their names. Stops are reserved as boxes first; then
 * the landmarks are taken in the order given, and a box that is chosen joins the reserved ones, so
 * earlier landmarks have the better choice. A landmark off the picture, or one for which no box is
 * free, is left out of the result.
 */
import { FREE_EDGE } from '../../../src/posters/itineraryMapPoster';
import type { RouteStop } from '../../directions/directionRoutes';
import type { PaintedPlace } from '../../invented/pictures/paintPicture';
import { pixelOf, type Frame, type Spot } from './frame';
import { widthOf } from './letters';

/** A stop with what its picture shows. */
export interface Landmark extends RouteStop, PaintedPlace {}

export interface PlacedLandmark {
  landmark: Landmark;
  /** Where it really is. */
  at: Spot;
  /** Where its picture has found room. */
  middle: Spot;
  radius: number;
  letters: number;
  /** What picture and name cover. */
  area: Area;
}

export interface Area {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** A few pictures may be large, many have to be small. */
const RADIUS = { largest: 116, smallest: 80, less: 6 };
const LETTERS = 0.33;
const DIRECTIONS = 16;
const DISTANCES = 4;

/**
 * Boxes that merely touch do not meet.
 */
export const meet = (a: Area, b: Area): boolean =>
  a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;

/** Finds room for the pictures beside their places: on no stop, on no other picture, off the way. */
export function placeLandmarks(
  frame: Frame,
  landmarks: Landmark[],
  stops: Spot[],
  way: Spot[],
): PlacedLandmark[] {
  const { width, height, unit } = frame;
  const { largest, smallest, less } = RADIUS;
  // Up to three landmarks get 116 units, five get 104, and from nine on it stays at 80.
  const radius = Math.max(smallest, largest - less * Math.max(0, landmarks.length - 3)) * unit;
  const letters = radius * LETTERS;
  const taken: Area[] = stops.map(({ x, y }) => {
    const room = 24 * unit;
    return { left: x - room, right: x + room, top: y - room, bottom: y + room };
  });
  const placed: PlacedLandmark[] = [];
  for (const landmark of landmarks) {
    const at = pixelOf(frame, landmark);
    if (at.x < 0 || at.y < 0 || at.x > width || at.y > height) continue;
    // A long name can be wider than the picture, so the wider of the two decides. A name with
    // missing letters counts as 0 wide.
    const half = Math.max(radius, widthOf(landmark.name ?? '', letters) / 2) + 6 * unit;
    let best: { middle: Spot; area: Area } | null = null;
    let least = Infinity;
    // Four rings of 16 directions, at 1.45, 2, 2.55 and 3.1 radii from the place.
    for (let i = 0; i < DIRECTIONS * DISTANCES; i++) {
      const angle = ((i % DIRECTIONS) / DIRECTIONS) * 2 * Math.PI;
      const far = radius * (1.45 + 0.55 * Math.floor(i / DIRECTIONS));
      const middle = { x: at.x + Math.cos(angle) * far * 1.1, y: at.y + Math.sin(angle) * far };
      const area = {
        left: middle.x - half,
        right: middle.x + half,
        top: middle.y - radius - 8 * unit,
        bottom: middle.y + radius + letters * 1.75,
      };
      const rim = { x: 34 * unit, y: height * FREE_EDGE };
      const isInside =
        area.left > rim.x &&
        area.top > rim.y &&
        area.right < width - rim.x &&
        area.bottom < height - rim.y;
      if (!isInside || taken.some((other) => meet(area, other))) continue;
      const crossed = way.filter(
        ({ x, y }) => x > area.left && x < area.right && y > area.top && y < area.bottom,
      ).length;
      // One ring farther costs 0.55, so moving out pays off once it avoids two points of the way
      // (0.6), but not for one (0.3).
      const cost = far / radius + crossed * 0.3;
      if (cost < least) [best, least] = [{ middle, area }, cost];
    }
    if (!best) continue;
    taken.push(best.area);
    placed.push({ landmark, at, radius, letters, ...best });
  }
  return placed;
}
