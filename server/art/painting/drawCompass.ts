import type { Canvas } from '../../invented/pictures/canvas';
import { oval } from '../../invented/pictures/shapes';
import { FREE_EDGE } from '../../../src/posters/itineraryMapPoster';
import type { ArtStyle } from './artStyle.types';
import type { Frame, Spot } from './frame';
import type { Ground } from './ground';
import type { PlacedLandmark } from './landmarks';

const LARGEST = 120;
const SMALLEST = 62;

/** A compass rose on open water, if there is any that nothing else needs. */
export function drawCompass(
  canvas: Canvas,
  { width, height, unit }: Frame,
  { shore }: Ground,
  landmarks: PlacedLandmark[],
  way: Spot[],
  compass: ArtStyle['compass'],
): void {
  if (!compass) return;
  let best = { x: 0, y: 0, room: 0 };
  const step = Math.round(24 * unit);
  for (let y = step; y < height; y += step) {
    for (let x = step; x < width; x += step) {
      let room = Math.min(-shore[y * width + x] * 0.9, x - 40 * unit, width - x - 40 * unit);
      room = Math.min(room, y - height * FREE_EDGE, height * (1 - FREE_EDGE) - y);
      if (room <= best.room) continue;
      for (const { middle, radius } of landmarks) {
        room = Math.min(room, Math.hypot(middle.x - x, middle.y - y) - radius * 1.7);
      }
      for (const spot of way) room = Math.min(room, Math.hypot(spot.x - x, spot.y - y) - 20 * unit);
      if (room > best.room) best = { x, y, room };
    }
  }
  const size = Math.min(best.room, LARGEST * unit);
  if (size < SMALLEST * unit) return;
  const { x, y } = best;
  const spot = (angle: number, out: number) => [
    x + Math.sin(angle) * out * size,
    y - Math.cos(angle) * out * size,
  ];
  for (const [out, colour] of [
    [0.7, compass.dark],
    [0.67, compass.light],
    [0.6, compass.dark],
    [0.585, compass.light],
  ] as const)
    canvas.fill(oval(x, y, size * out), colour, 0.9);
  for (const [turn, out, waist] of [
    [Math.PI / 4, 0.66, 0.13],
    [0, 1, 0.17],
  ]) {
    for (let i = 0; i < 4; i++) {
      const angle = turn + (i * Math.PI) / 2;
      const tip = spot(angle, out);
      for (const [side, colour] of [
        [-1, compass.dark],
        [1, compass.light],
      ] as const) {
        const foot = spot(angle + (side * Math.PI) / 4, waist);
        canvas.fill([...tip, ...foot, x, y], compass.dark);
        const inner = [tip, foot, [x, y]].flatMap(([px, py]) => [
          px + ((tip[0] + foot[0] + x) / 3 - px) * 0.1,
          py + ((tip[1] + foot[1] + y) / 3 - py) * 0.1,
        ]);
        canvas.fill(inner, colour);
      }
    }
  }
}
