/*
 * Turns a photo into a square portrait in one of the styles. The photo is decoded, cropped and
 * perhaps bulged once; from that square come both the brushed version that is painted and a second
 * one in which the background is found. A single pass then works out tone, ink, hatching and dots
 * per pixel and mixes them into the canvas, which is encoded at the end.
 */
import jpeg from 'jpeg-js';
import type { AvatarStyle } from '../../../src/records/artStyles';
import { Canvas, rgb, type Rgb } from '../../invented/pictures/canvas';
import { backgroundOf } from './backgroundOf';
import { brushed } from './brush';
import { brightness, ease } from './colours';
import type { Field } from './field';
import { encodeJpeg } from './jpeg';
import { cloud, speck } from './noise';
import { PORTRAIT_PAINTS, type PortraitStyle } from './portraitStyles';

const SIDE = 640;
/**
 * jpeg-js throws for a photo beyond these limits, and paintPortrait passes the error on.
 */
const LARGEST = { maxResolutionInMP: 16, maxMemoryUsageInMB: 160 };

/** The middle of the photo as a square, with the face made larger where the style wants it. */
function squareOf(photo: Buffer, side: number, bulge = 0): Float32Array {
  const { width, height, data } = jpeg.decode(photo, { ...LARGEST, useTArray: true });
  const short = Math.min(width, height);
  const square = new Float32Array(side * side * 3);
  for (let y = 0; y < side; y++) {
    for (let x = 0; x < side; x++) {
      const [across, down] = [x / side - 0.5, y / side - 0.42];
      // Below 1 the photo is sampled closer to the pivot at 0.5 and 0.42, which enlarges what is
      // there. A bulge of 0.38 brings it down to 0.62 at the pivot, and it is back at 1 from a
      // distance of 0.42.
      const pull = 1 - bulge * ease(0.42, 0, Math.hypot(across, down));
      const fromX = (width - short) / 2 + (across * pull + 0.5) * short;
      const fromY = (height - short) / 2 + (down * pull + 0.42) * short;
      const [left, top] = [Math.floor(fromX), Math.floor(fromY)];
      const [shareX, shareY] = [fromX - left, fromY - top];
      for (let i = 0; i < 3; i++) {
        const value = (column: number, row: number) =>
          data[(Math.min(height - 1, row) * width + Math.min(width - 1, column)) * 4 + i];
        const upper = value(left, top) * (1 - shareX) + value(left + 1, top) * shareX;
        const lower = value(left, top + 1) * (1 - shareX) + value(left + 1, top + 1) * shareX;
        square[(y * side + x) * 3 + i] = upper * (1 - shareY) + lower * shareY;
      }
    }
  }
  return square;
}

function toneAt(colours: Rgb[], bright: number): Rgb {
  // Staying below 1 guarantees a next colour even for white. With three colours, 191.25 gives
  // place 1.5, halfway from the second to the third. It takes at least two colours.
  const place = Math.max(0, Math.min(0.9999, bright / 255)) * (colours.length - 1);
  const [from, to] = [colours[Math.floor(place)], colours[Math.floor(place) + 1]];
  const share = place % 1;
  return [0, 1, 2].map((i) => from[i] + (to[i] - from[i]) * share) as Rgb;
}

function paintPixels(
  painted: Float32Array,
  background: Field,
  side: number,
  style: PortraitStyle,
  canvas: Canvas,
) {
  const { backdrop, levels, tones, colourful, ink, hatching, relief = 0, dots, grain } = style;
  const [near, far] = backdrop.map(rgb);
  const toneColours = tones?.colours.map(rgb) ?? [];
  const [inkTone, hatchTone] = [ink?.colour ?? '#000000', hatching?.colour ?? '#000000'].map(rgb);
  const unit = side / SIDE;
  const reach = Math.max(1, Math.round(1.5 * unit));
  const bright = (x: number, y: number) =>
    brightness(
      painted,
      (Math.min(side - 1, Math.max(0, y)) * side + Math.min(side - 1, Math.max(0, x))) * 3,
    );

  for (let y = 0; y < side; y++) {
    for (let x = 0; x < side; x++) {
      const at = (y * side + x) * 3;
      const light = brightness(painted, at);
      // Six levels make steps of 42.5: a light of 100 becomes 85.
      const level = levels ? Math.round((light / 255) * levels) * (255 / levels) : light;
      const toned = tones && toneAt(toneColours, level);
      const across = bright(x + reach, y) - bright(x - reach, y);
      const down = bright(x, y + reach) - bright(x, y - reach);
      const line = ink ? ease(22, 74, Math.hypot(across, down)) * ink.strength : 0;
      const lit = ((across + down) / 2) * relief;
      // Measured at the usual size, so that strokes and dots keep their proportions in a smaller
      // portrait.
      const [px, py] = [x / unit, y / unit];
      const shade = 1 - level / 255;
      const stroke = hatching
        ? ease(
            0.25,
            0.75,
            Math.sin(((px + py * 0.9 + cloud(px, py) * 22) / hatching.gap) * 6.283) * 0.5 + 0.5,
          ) *
          hatching.strength *
          (0.25 + shade)
        : 0;
      // Dots grow with the shade: at 9 apart and a shade of 0.5 the radius is about 2.7.
      const dot = dots
        ? ease(
            0.1,
            -0.1,
            Math.hypot((px % dots) - dots / 2, (py % dots) - dots / 2) / dots - shade * 0.6,
          ) * 0.22
        : 0;
      const behind = background[y * side + x];
      const far01 = ease(0, 0.75, Math.hypot(x / side - 0.5, y / side - 0.45));
      for (let i = 0; i < 3; i++) {
        // Scales the pixel's distance from its own grey, so 0 leaves a grey picture and more than
        // 1 a stronger one.
        let value = level + (painted[at + i] - light) * colourful;
        if (toned) value += (toned[i] - value) * tones.share;
        value += lit;
        value += (hatchTone[i] - value) * stroke;
        value -= value * dot;
        value += (inkTone[i] - value) * line;
        // Mixed in after ink, strokes and dots, so the backdrop hides them; grain alone lies on
        // top.
        value += (near[i] + (far[i] - near[i]) * far01 - value) * behind;
        canvas.pixels[at + i] = value + (speck(x, y) - 0.5) * grain;
      }
    }
  }
}

export function paintPortrait(photo: Buffer, name: AvatarStyle, side = SIDE): Buffer {
  const style = PORTRAIT_PAINTS[name];
  const canvas = new Canvas(side, { width: side, height: side });
  const square = squareOf(photo, side, style.bulge);
  const painted = brushed(square, side, Math.round((style.brush * side) / SIDE));
  // Uses a fixed brush of 4, so the outline found doesn't depend on the style's own brush.
  const background = backgroundOf(brushed(square, side, Math.round((4 * side) / SIDE)), side);
  paintPixels(painted, background, side, style, canvas);
  return encodeJpeg(canvas);
}
