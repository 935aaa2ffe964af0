/*
 * Paints a square portrait from a number and returns it as a PNG. The number picks the palette and
 * seeds the random choices of skin, hair, coat and style. Shapes are given on a field of 400 by
 * 400 units whatever the width, and each fill covers the ones before, so the order runs from the
 * sky to what lies in front.
 */
import { randomFrom } from '../random';
import { Canvas, mix } from './canvas';
import palettes from './palettes.json';
import { encodePng } from './png';
import { dome, oval, rect } from './shapes';

const SKINS = ['#f3c9a5', '#e0a67e', '#c08259', '#8f5b3c', '#f7d7bd'];
const HAIRS = ['#2d2530', '#5b3a29', '#8f5a2c', '#d6a24c', '#a7a3a8', '#7c3030'];

/** A traveller without features, so that nobody is meant. */
export function paintAvatar(number: number, width: number): Buffer {
  const random = randomFrom(`avatar ${number}`);
  // All choices draw on one sequence, so adding or moving a call to random changes every later
  // choice.
  const pick = <T>(options: readonly T[]): T => options[Math.floor(random() * options.length)];
  // The last palette is never used: of five, numbers would reach 0 to 3. The number must be whole
  // and not negative.
  const { sky, roof, accent, leaf, detail, sun } = palettes[number % (palettes.length - 1)];
  const [skin, hair, coat] = [pick(SKINS), pick(HAIRS), pick([roof, accent, leaf])];
  const canvas = new Canvas(width, { width: 400, height: 400 });
  canvas.fill(rect(0, 0, 400, 400), { from: sky[0], to: sky[1], top: 0, bottom: 400 });
  canvas.fill(oval(290, 120, 62), sun, 0.8);
  // Style 0 has long hair, laid down before the coat and head so that it falls behind them; 1 has
  // a bun, 2 neither, and 3 a hat in place of hair.
  const style = Math.floor(random() * 4);
  if (style === 0) canvas.fill([...dome(200, 180, 92, 100), 292, 300, 108, 300], hair);
  canvas.fill([...dome(200, 404, 138, 124), 338, 404, 62, 404], coat);
  canvas.fill(
    [200, 285, ...oval(200, 404, 138, 124, 290, 360), 338, 404, 236, 404],
    mix(coat, detail, 0.22),
  );
  canvas.fill(rect(172, 236, 56, 62), mix(skin, detail, 0.2));
  canvas.fill(dome(200, 288, 36, -26), mix(skin, detail, 0.12));
  canvas.fill(oval(200, 188, 70, 80), skin);
  if (style === 3) {
    canvas.fill(dome(200, 160, 84, 76), coat);
    canvas.fill(oval(200, 162, 122, 15), mix(coat, detail, 0.3));
  } else {
    canvas.fill([...dome(200, 182, 78, 90), 262, 158, 190, 142, 136, 172], hair);
    if (style === 1) canvas.fill(oval(200, 88, 32), hair);
  }
  return encodePng(canvas.width, canvas.height, canvas.pixels);
}
