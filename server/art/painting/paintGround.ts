import { rgb, type Rgb } from '../../invented/pictures/canvas';
import type { ArtStyle } from './artStyle.types';
import { ease } from './colours';
import { blurred } from './field';
import type { Frame } from './frame';
import type { Ground } from './ground';
import { cloud, otherCloud, speck } from './noise';

/** Lays a colour over what is there. */
function over(paint: Rgb, colour: Rgb, share: number): void {
  paint[0] += (colour[0] - paint[0]) * share;
  paint[1] += (colour[1] - paint[1]) * share;
  paint[2] += (colour[2] - paint[2]) * share;
}

/** Paints land and water, pixel by pixel: red, green and blue, a byte each. */
export function paintGround(
  frame: Frame,
  ground: Ground,
  style: ArtStyle,
  pixels: Uint8ClampedArray,
) {
  const { width, height, unit } = frame;
  const { shore, green, built, streets } = ground;
  const { ink, ripples, wash, strokes, relief, glow, seam, rim } = style;
  const [near, far] = style.water.map(rgb);
  const [land, otherLand] = style.land.map(rgb);
  const [greenTone, builtTone, streetTone, inkTone] = [
    style.green,
    style.built,
    style.street,
    ink.colour,
  ].map(rgb);
  const rippleTone = rgb(ripples?.colour ?? ink.colour);
  const shadowTone = rgb(relief?.shadowColour ?? '#000000');
  const [glowTone, shoreGlow] = [glow?.colour ?? '#ffffff', glow?.shore ?? '#ffffff'].map(rgb);
  const rimTone = rgb(rim?.colour ?? '#000000');
  const seamTone = rgb(seam?.colour ?? '#ffffff');
  const halo = glow && blurred(streets, frame, glow.reach * unit);
  const heights =
    relief &&
    blurred(
      shore.map((away) => ease(0, relief.rise * unit, away)),
      frame,
      Math.max(1, relief.rise * unit * 0.16),
    );
  const paint: Rgb = [0, 0, 0];
  const soil: Rgb = [0, 0, 0];

  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      const at = row * width + column;
      const [x, y] = [column / unit, row / unit];
      const away = shore[at] / unit;
      const onLand = ease(-0.6, 0.6, shore[at]);
      const drift = cloud(x * 0.9, y * 0.9);
      const patch = otherCloud(x * 2.2 + 90, y * 2.2);

      paint[0] = near[0];
      paint[1] = near[1];
      paint[2] = near[2];
      over(paint, far, ease(0, style.deepAt, -away + (drift - 0.5) * style.deepAt * 0.35));
      if (ripples && onLand < 1) {
        const ring = -away / ripples.gap;
        if (ring < ripples.count + 0.5 && ring > 0.4) {
          const off = Math.abs(ring - Math.round(ring)) * ripples.gap;
          const fading = 1 - ring / (ripples.count + 1);
          over(paint, rippleTone, ease(1.3, 0.3, off) * fading * ripples.strength);
        }
      }
      if (onLand > 0) {
        for (let i = 0; i < 3; i++) soil[i] = land[i];
        over(soil, otherLand, ease(0.3, 0.7, patch));
        over(soil, builtTone, built[at] * 0.9);
        over(soil, greenTone, green[at]);
        over(soil, streetTone, streets[at] * style.streets);
        over(paint, soil, onLand);
      }
      if (relief && heights) {
        const left = column > 0 ? heights[at - 1] : heights[at];
        const above = row > 0 ? heights[at - width] : heights[at];
        const slope = ((heights[at] * 2 - left - above) * relief.rise * unit) / 3;
        if (onLand > 0) {
          const light = slope * relief.light * onLand;
          for (let i = 0; i < 3; i++) paint[i] += light * (light > 0 ? 255 - paint[i] : paint[i]);
        }
        const cast = Math.round(relief.rise * unit * 0.7);
        if (onLand < 1 && column >= cast && row >= cast) {
          const from = shore[at - cast * width - cast] / unit;
          over(
            paint,
            shadowTone,
            ease(-relief.rise * 0.5, relief.rise * 0.5, from) * relief.shadow * (1 - onLand),
          );
        }
      }
      if (wash) {
        const thick = 1 + (drift - 0.5) * wash.clouds + (patch - 0.5) * wash.clouds * 0.5;
        const gathered = Math.exp(-Math.abs(away) / 5) * wash.edges;
        for (let i = 0; i < 3; i++) {
          // More pigment on white paper: every colour moves away from white.
          paint[i] = 255 - (255 - paint[i]) * (thick + gathered);
        }
      }
      if (seam) {
        const off = Math.abs(away - seam.inset);
        const dashed = seam.dash === 0 || Math.sin((x + y * 0.6 + drift * 40) / seam.dash) > -0.2;
        if (dashed) over(paint, seamTone, ease(seam.width, seam.width * 0.5, off));
      }
      if (ink.width > 0) {
        const thick = ink.width * (0.65 + patch * 0.7);
        over(paint, inkTone, ease(thick / 2 + 0.7, thick / 2 - 0.3, Math.abs(away)) * ink.strength);
      }
      if (halo && glow) {
        const light = Math.min(1, halo[at] * 2.4) * glow.strength * onLand;
        const edge = Math.exp(-Math.abs(away) / (glow.reach * 1.1)) * glow.strength;
        for (let i = 0; i < 3; i++) {
          paint[i] += ((255 - paint[i]) * (glowTone[i] * light + shoreGlow[i] * edge * 0.7)) / 255;
        }
      }
      if (strokes) {
        const along = (x * strokes.slope + y + (drift - 0.5) * 26) / strokes.gap;
        const stroke = Math.sin(along * 6.283) * 0.5 + speck(x * 0.9 + y * 0.4, along * 3) - 0.5;
        for (let i = 0; i < 3; i++) paint[i] += stroke * strokes.strength;
      }
      if (rim) {
        const out = Math.hypot(column / width - 0.5, row / height - 0.5) + (drift - 0.5) * 0.12;
        over(paint, rimTone, ease(0.42, 0.78, out) * rim.strength);
      }
      const grain = (speck(column, row) - 0.5) * style.grain + (patch - 0.5) * style.grain * 0.6;
      for (let i = 0; i < 3; i++) pixels[at * 3 + i] = paint[i] + grain;
    }
  }
}
