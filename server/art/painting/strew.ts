/*
 * Goes over the frame in a grid of squares and puts at most one tilted oval at a random point of
 * each.
 */
import type { Canvas } from '../../invented/pictures/canvas';
import { oval, turned } from '../../invented/pictures/shapes';
import { randomFrom } from '../../invented/random';
import type { ArtStyle } from './artStyle.types';
import type { Frame } from './frame';
import type { Ground } from './ground';

/** Petals, sugar or points of light, thinly and never in rows. */
export function strew(canvas: Canvas, frame: Frame, { shore }: Ground, specks: ArtStyle['specks']) {
  if (!specks) return;
  const { width, height, unit } = frame;
  const random = randomFrom('specks');
  const gap = specks.gap * unit;
  for (let top = 0; top < height; top += gap) {
    for (let left = 0; left < width; left += gap) {
      const [x, y] = [left + random() * gap, top + random() * gap];
      // A square draws its random numbers before the shore is asked, so a speck that is left out
      // does not shift the later ones.
      const [size, angle] = [specks.size * unit * (0.6 + random() * 0.8), random() * 180];
      const colour = specks.colours[Math.floor(random() * specks.colours.length)];
      const away =
        shore[Math.min(height - 1, Math.floor(y)) * width + Math.min(width - 1, Math.floor(x))];
      // Land lies above zero. A speck of size 4 needs more than 10, which keeps it off the
      // shoreline.
      const isThere = specks.on === 'all' || (specks.on === 'land' ? away : -away) > size * 2.5;
      if (isThere)
        canvas.fill(turned(oval(x, y, size, size * specks.round), x, y, angle), colour, 0.92);
    }
  }
}
