/*
 * Runs the layers of a style over each pixel in turn and adds grain. Positions are handed on in
 * pixels and also divided by unit, which keeps patterns alike at other picture sizes.
 */
import type { Rgb } from '../../invented/pictures/canvas';
import type { ArtStyle } from './artStyle.types';
import { ease } from './colours';
import type { Frame } from './frame';
import type { Ground } from './ground';
import { groundLayers, type Point } from './groundLayers';
import { cloud, otherCloud, speck } from './noise';

/** Paints land and water, pixel by pixel: red, green and blue, a byte each. */
export function paintGround(
  frame: Frame,
  ground: Ground,
  style: ArtStyle,
  pixels: Uint8ClampedArray,
): void {
  const { width, height, unit } = frame;
  const layers = groundLayers(style, frame, ground);
  const paint: Rgb = [0, 0, 0];
  for (let at = 0; at < width * height; at++) {
    const column = at % width;
    const row = Math.floor(at / width);
    const x = column / unit;
    const y = row / unit;
    const point: Point = {
      at,
      column,
      row,
      x,
      y,
      away: ground.shore[at] / unit,
      onLand: ease(-0.6, 0.6, ground.shore[at]),
      drift: cloud(x * 0.9, y * 0.9),
      patch: otherCloud(x * 2.2 + 90, y * 2.2),
    };
    // Layers change the same array in order. It isn't reset here between pixels, so a layer sees
    // what the ones before it left.
    for (const layer of layers) layer(paint, point);
    const grain =
      (speck(column, row) - 0.5) * style.grain + (point.patch - 0.5) * style.grain * 0.6;
    // One grain for the three channels shifts brightness, not hue; the clamped array keeps the sum
    // within 0 to 255.
    for (let i = 0; i < 3; i++) pixels[at * 3 + i] = paint[i] + grain;
  }
}
