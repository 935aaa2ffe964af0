import { randomFrom } from '../../invented/random';
import type { Canvas } from '../../invented/pictures/canvas';
import { rect } from '../../invented/pictures/shapes';
import type { ArtStyle } from './artStyle.types';
import type { Frame, Spot } from './frame';
import type { Ground } from './ground';
import { meet, type Area, type PlacedLandmark } from './landmarks';
import { cloud } from './noise';

const TRIES = 260;
const MOST = 16;

/** One mountain of a single wet stroke: dark at its ridge, mist at its foot. */
function peak(canvas: Canvas, x: number, foot: number, wide: number, high: number, ink: string) {
  const ridge: number[] = [];
  for (let i = 0; i <= 24; i++) {
    const across = i / 12 - 1;
    const rise = Math.exp(-((across * 1.9) ** 2)) * (0.86 + cloud(x + i * 9, foot) * 0.28);
    ridge.push(x + across * wide, foot - rise * high);
  }
  const mist = { from: ink, to: ink, top: foot - high, bottom: foot - high * 0.06, toAlpha: 0 };
  canvas.fill([...ridge, x + wide, foot, x - wide, foot], { ...mist, fromAlpha: 0.72 });
}

/** Mountains in mist where nothing else stands, and the painter's seal. */
export function drawPeaks(
  canvas: Canvas,
  { width, height, unit }: Frame,
  { shore, built }: Ground,
  landmarks: PlacedLandmark[],
  way: Spot[],
  peaks: ArtStyle['peaks'],
): void {
  if (!peaks) return;
  const random = randomFrom('peaks');
  const taken: Area[] = landmarks.map(({ area }) => area);
  const found: { x: number; y: number; wide: number }[] = [];
  for (let i = 0; i < TRIES && found.length < MOST; i++) {
    const [x, y] = [random() * width, random() * height * 0.95];
    const wide = (58 + random() * 74) * unit;
    const area = { left: x - wide, right: x + wide, top: y - wide * 1.3, bottom: y + 10 * unit };
    const at = Math.floor(y) * width + Math.floor(x);
    const isFree =
      shore[at] > wide * 0.8 &&
      built[at] < 0.5 &&
      !taken.some((other) => meet(area, other)) &&
      !way.some(
        (spot) =>
          spot.x > area.left && spot.x < area.right && spot.y > area.top && spot.y < area.bottom,
      );
    if (!isFree) continue;
    found.push({ x, y, wide });
    taken.push({ ...area, left: x - wide * 0.6, right: x + wide * 0.6, top: y - wide * 0.7 });
  }
  for (const { x, y, wide } of found.sort((a, b) => a.y - b.y)) {
    peak(canvas, x - wide * 0.45, y - 6 * unit, wide * 0.6, wide * 0.85, peaks.ink);
    peak(canvas, x + wide * 0.1, y, wide * 0.75, wide * 1.25, peaks.ink);
  }
  const side = 58 * unit;
  const [left, top] = [width - side * 1.9, height - side * 1.9];
  canvas.fill(rect(left, top, side, side), peaks.seal, 0.92);
  // The sign for a mountain.
  for (const [x, y, wide, high] of [
    [0.2, 0.42, 0.09, 0.38],
    [0.455, 0.2, 0.09, 0.6],
    [0.71, 0.42, 0.09, 0.38],
    [0.2, 0.71, 0.6, 0.09],
  ])
    canvas.fill(rect(left + x * side, top + y * side, wide * side, high * side), '#f6f1e4');
}
