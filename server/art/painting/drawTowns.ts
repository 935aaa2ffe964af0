import { allSettlements } from '../../invented/land/settlements';
import type { Canvas } from '../../invented/pictures/canvas';
import { oval } from '../../invented/pictures/shapes';
import type { ArtStyle } from './artStyle.types';
import { pixelOf, type Frame, type Spot } from './frame';
import type { Ground } from './ground';
import { meet, type Area, type PlacedLandmark } from './landmarks';
import { widthOf, write } from './letters';

const LETTERS = 24;
const MOST = 14;
/** Smaller towns would look as if they mattered. */
const LEAST_PEOPLE = 60_000;

/** Names of other towns, thinly, so that one sees where in the world this is. */
export function drawTowns(
  canvas: Canvas,
  frame: Frame,
  { shore }: Ground,
  landmarks: PlacedLandmark[],
  way: Spot[],
  { letters }: ArtStyle,
): void {
  const { width, height, box, unit } = frame;
  const size = LETTERS * unit;
  const taken: Area[] = landmarks.map(({ area }) => area);
  let drawn = 0;
  for (const town of allSettlements()) {
    if (drawn === MOST) return;
    // Some large towns are listed once more for each of their districts, by number.
    if (town.population < LEAST_PEOPLE || /\d/.test(town.name)) continue;
    if (town.x < box.minX || town.x > box.maxX || town.y < box.minY || town.y > box.maxY) continue;
    const { x, y } = pixelOf(frame, town);
    const half = widthOf(town.name, size) / 2;
    const room = 46 * unit;
    const area = { left: x - half, right: x + half, top: y - size, bottom: y + size * 2 };
    const isFree =
      half > 0 &&
      area.left > room &&
      area.right < width - room &&
      area.top > room &&
      area.bottom < height - room &&
      !taken.some((other) => meet(area, other)) &&
      !way.some((spot) => Math.abs(spot.x - x) < half + size && Math.abs(spot.y - y) < size * 2);
    if (!isFree || shore[Math.round(y) * width + Math.round(x)] < 0) continue;
    taken.push({
      left: area.left - room * 2,
      right: area.right + room * 2,
      top: area.top - room * 2,
      bottom: area.bottom + room * 2,
    });
    canvas.fill(oval(x, y, 5.5 * unit), letters.halo);
    canvas.fill(oval(x, y, 3.8 * unit), letters.colour);
    write(canvas, town.name, { x, y: y + size * 0.95 }, size, letters);
    drawn++;
  }
}
