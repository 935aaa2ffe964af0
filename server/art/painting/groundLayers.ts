import { rgb, type Rgb } from '../../invented/pictures/canvas';
import type { ArtStyle } from './artStyle.types';
import { ease } from './colours';
import { blurred } from './field';
import type { Frame } from './frame';
import type { Ground } from './ground';
import { speck } from './noise';

/** A pixel, as every layer sees it. */
export interface Point {
  /** Its number. */
  at: number;
  column: number;
  row: number;
  /** Its place in a picture of the usual size. */
  x: number;
  y: number;
  /** From the shore: above 0 on land, below 0 on water. */
  away: number;
  /** From 0 to 1. */
  onLand: number;
  /** Slow and quick changes from place to place, from 0 to 1. */
  drift: number;
  patch: number;
}

/** Changes the colour of a pixel. */
type Layer = (paint: Rgb, point: Point) => void;

/** Null for a style that does without. */
type LayerOf = (style: ArtStyle, frame: Frame, ground: Ground) => Layer | null;

/** Lays a colour over what is there. */
function over(paint: Rgb, colour: Rgb, share: number): void {
  paint[0] += (colour[0] - paint[0]) * share;
  paint[1] += (colour[1] - paint[1]) * share;
  paint[2] += (colour[2] - paint[2]) * share;
}

const water: LayerOf = ({ water: tones, deepAt }) => {
  const [near, far] = tones.map(rgb);
  return (paint, { away, drift }) => {
    for (let i = 0; i < 3; i++) paint[i] = near[i];
    over(paint, far, ease(0, deepAt, -away + (drift - 0.5) * deepAt * 0.35));
  };
};

const ripples: LayerOf = ({ ripples: lines }) => {
  if (!lines) return null;
  const { gap, count, strength } = lines;
  const tone = rgb(lines.colour);
  return (paint, { away, onLand }) => {
    const ring = -away / gap;
    if (onLand >= 1 || ring >= count + 0.5 || ring <= 0.4) return;
    const off = Math.abs(ring - Math.round(ring)) * gap;
    const fading = 1 - ring / (count + 1);
    over(paint, tone, ease(1.3, 0.3, off) * fading * strength);
  };
};

const land: LayerOf = (style, _frame, { green, built, streets }) => {
  const [tone, otherTone] = style.land.map(rgb);
  const [greenTone, builtTone, streetTone] = [style.green, style.built, style.street].map(rgb);
  const soil: Rgb = [0, 0, 0];
  return (paint, { at, onLand, patch }) => {
    if (onLand <= 0) return;
    for (let i = 0; i < 3; i++) soil[i] = tone[i];
    over(soil, otherTone, ease(0.3, 0.7, patch));
    over(soil, builtTone, built[at] * 0.9);
    over(soil, greenTone, green[at]);
    over(soil, streetTone, streets[at] * style.streets);
    over(paint, soil, onLand);
  };
};

const relief: LayerOf = ({ relief: form }, frame, { shore }) => {
  if (!form) return null;
  const { rise, light: strength, shadow } = form;
  const { width, unit } = frame;
  const tone = rgb(form.shadowColour);
  const heights = blurred(
    shore.map((away) => ease(0, rise * unit, away)),
    frame,
    Math.max(1, rise * unit * 0.16),
  );
  const cast = Math.round(rise * unit * 0.7);
  return (paint, { at, column, row, onLand }) => {
    if (onLand > 0) {
      const left = column > 0 ? heights[at - 1] : heights[at];
      const above = row > 0 ? heights[at - width] : heights[at];
      const slope = ((heights[at] * 2 - left - above) * rise * unit) / 3;
      const light = slope * strength * onLand;
      for (let i = 0; i < 3; i++) paint[i] += light * (light > 0 ? 255 - paint[i] : paint[i]);
    }
    if (onLand < 1 && column >= cast && row >= cast) {
      const from = shore[at - cast * width - cast] / unit;
      over(paint, tone, ease(-rise * 0.5, rise * 0.5, from) * shadow * (1 - onLand));
    }
  };
};

const wash: LayerOf = ({ wash: pigment }) =>
  pigment
    ? (paint, { away, drift, patch }) => {
        const { clouds, edges } = pigment;
        const thick = 1 + (drift - 0.5) * clouds + (patch - 0.5) * clouds * 0.5;
        const gathered = Math.exp(-Math.abs(away) / 5) * edges;
        // More pigment on white paper: every colour moves away from white.
        for (let i = 0; i < 3; i++) paint[i] = 255 - (255 - paint[i]) * (thick + gathered);
      }
    : null;

const seam: LayerOf = ({ seam: thread }) => {
  if (!thread) return null;
  const { inset, width, dash } = thread;
  const tone = rgb(thread.colour);
  return (paint, { x, y, away, drift }) => {
    const isDrawn = dash === 0 || Math.sin((x + y * 0.6 + drift * 40) / dash) > -0.2;
    if (isDrawn) over(paint, tone, ease(width, width * 0.5, Math.abs(away - inset)));
  };
};

const ink: LayerOf = ({ ink: { colour, width, strength } }) => {
  if (width <= 0) return null;
  const tone = rgb(colour);
  return (paint, { away, patch }) => {
    const thick = width * (0.65 + patch * 0.7);
    over(paint, tone, ease(thick / 2 + 0.7, thick / 2 - 0.3, Math.abs(away)) * strength);
  };
};

const glow: LayerOf = ({ glow: lamp }, frame, { streets }) => {
  if (!lamp) return null;
  const { reach, strength } = lamp;
  const [tone, shoreTone] = [lamp.colour, lamp.shore].map(rgb);
  const halo = blurred(streets, frame, reach * frame.unit);
  return (paint, { at, away, onLand }) => {
    const light = Math.min(1, halo[at] * 2.4) * strength * onLand;
    const edge = Math.exp(-Math.abs(away) / (reach * 1.1)) * strength;
    for (let i = 0; i < 3; i++)
      paint[i] += ((255 - paint[i]) * (tone[i] * light + shoreTone[i] * edge * 0.7)) / 255;
  };
};

const strokes: LayerOf = ({ strokes: lines }) =>
  lines
    ? (paint, { x, y, drift }) => {
        const along = (x * lines.slope + y + (drift - 0.5) * 26) / lines.gap;
        const stroke = Math.sin(along * 6.283) * 0.5 + speck(x * 0.9 + y * 0.4, along * 3) - 0.5;
        for (let i = 0; i < 3; i++) paint[i] += stroke * lines.strength;
      }
    : null;

const rim: LayerOf = ({ rim: edge }, { width, height }) => {
  if (!edge) return null;
  const tone = rgb(edge.colour);
  return (paint, { column, row, drift }) => {
    const out = Math.hypot(column / width - 0.5, row / height - 0.5) + (drift - 0.5) * 0.12;
    over(paint, tone, ease(0.42, 0.78, out) * edge.strength);
  };
};

/** From the bottom to the top. */
const LAYERS = [water, ripples, land, relief, wash, seam, ink, glow, strokes, rim];

export const groundLayers = (style: ArtStyle, frame: Frame, ground: Ground): Layer[] =>
  LAYERS.flatMap((layerOf) => layerOf(style, frame, ground) ?? []);
