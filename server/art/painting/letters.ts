/*
 * Draws text onto a canvas from gzipped glyph files. A range of 256 code points is read and
 * decoded when one of its letters is first needed, then kept in memory. Measuring and writing look
 * letters up the same way; writing then stamps them from left to right, using the distance field
 * both for the letter itself and for the wider halo beneath it.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gunzipSync } from 'node:zlib';
import { rgb, type Canvas, type Rgb } from '../../invented/pictures/canvas';
import { ease } from './colours';
import type { Spot } from './frame';

/** The letters of the map, drawn without a map engine. Each is a field of distances to its outline. */
interface Glyph {
  field: Uint8Array;
  width: number;
  height: number;
  left: number;
  top: number;
  advance: number;
}

const FOLDER = join(__dirname, '../../invented/maps/glyphs');
/** In the file, letters are this large, stand free by this much, and end at this value. */
const SIZE = 24;
const BORDER = 3;
const EDGE = 191;
/** How much the value changes over one pixel. */
const STEP = 32;
/** From the line that tops are measured from to the middle of small letters. */
const TO_MIDDLE = 18;

/**
 * Undoes the zigzag coding of signed numbers: 6 gives 3, 5 gives -3.
 */
const signed = (value: number): number => (value >>> 1) ^ -(value & 1);

/**
 * Splits a protobuf message into its fields without a schema. The low three bits of the head are
 * the wire type: 2 means that value is a length and bytes follow, anything else is taken as a
 * plain varint. A head of 26 is field 3 with bytes.
 */
function fieldsOf(bytes: Uint8Array): { number: number; value: number; bytes: Uint8Array }[] {
  const fields = [];
  let at = 0;
  const varint = () => {
    let [value, factor] = [0, 1];
    for (;;) {
      const byte = bytes[at++];
      value += (byte & 127) * factor;
      if (byte < 128) return value;
      // Multiplies instead of shifting, since shifts would cut values to 32 bits. The bytes 172
      // and 2 give 44 + 2 * 128 = 300.
      factor *= 128;
    }
  };
  while (at < bytes.length) {
    const head = varint();
    const value = varint();
    const isChunk = (head & 7) === 2;
    fields.push({ number: head >> 3, value, bytes: bytes.subarray(at, isChunk ? at + value : at) });
    if (isChunk) at += value;
  }
  return fields;
}

const ranges = new Map<number, Map<number, Glyph>>();

function rangeFrom(first: number): Map<number, Glyph> {
  const known = ranges.get(first);
  if (known) return known;
  const glyphs = new Map<number, Glyph>();
  // Stored before reading, so a range whose file can't be read stays empty and isn't tried again.
  ranges.set(first, glyphs);
  let file: Buffer;
  try {
    file = gunzipSync(readFileSync(join(FOLDER, `noto-sans-semibold-${first}.pbf.gz`)));
  } catch {
    return glyphs;
  }
  for (const { number, bytes } of fieldsOf(fieldsOf(file)[0].bytes)) {
    if (number !== 3) continue;
    const parts = fieldsOf(bytes);
    const value = (wanted: number) => parts.find((part) => part.number === wanted)?.value ?? 0;
    glyphs.set(value(1), {
      field: parts.find((part) => part.number === 2)?.bytes ?? new Uint8Array(0),
      width: value(3) + 2 * BORDER,
      height: value(4) + 2 * BORDER,
      left: signed(value(5)),
      top: signed(value(6)),
      advance: value(7),
    });
  }
  return glyphs;
}

const glyphsOf = (text: string): Glyph[] =>
  [...text].flatMap((letter) => {
    const code = letter.codePointAt(0)!;
    // Clearing the low eight bits finds the range: letter 322 is in the one from 256.
    return rangeFrom(code & ~255).get(code) ?? [];
  });

/** Nothing for a text with letters that the map doesn't have. */
export function widthOf(text: string, size: number): number {
  const glyphs = glyphsOf(text);
  if (glyphs.length < [...text].length) return 0;
  return (glyphs.reduce((sum, { advance }) => sum + advance, 0) * size) / SIZE;
}

function stamp(
  canvas: Canvas,
  glyph: Glyph,
  x: number,
  y: number,
  scale: number,
  reach: number,
  tone: Rgb,
) {
  const { field, width, height } = glyph;
  // A glyph without a field, such as a space, just moves the pen.
  if (field.length === 0) return;
  const value = (column: number, row: number) =>
    column < 0 || row < 0 || column >= width || row >= height ? 0 : field[row * width + column];
  const soft = (STEP * 0.6) / scale;
  for (let row = Math.floor(y); row < y + height * scale; row++) {
    for (let column = Math.floor(x); column < x + width * scale; column++) {
      if (row < 0 || column < 0 || row >= canvas.height || column >= canvas.width) continue;
      const [fromX, fromY] = [(column + 0.5 - x) / scale - 0.5, (row + 0.5 - y) / scale - 0.5];
      const [left, top] = [Math.floor(fromX), Math.floor(fromY)];
      const [across, down] = [fromX - left, fromY - top];
      const above = value(left, top) * (1 - across) + value(left + 1, top) * across;
      const below = value(left, top + 1) * (1 - across) + value(left + 1, top + 1) * across;
      // A lower threshold lies farther outside the outline. The halo reaches 0.12 of the size,
      // which is 2.88 field pixels at any size, so its edge is at about 99 instead of 191.
      const edge = EDGE - (reach * STEP) / scale;
      const share = ease(edge - soft, edge + soft, above * (1 - down) + below * down);
      if (share === 0) continue;
      const at = (row * canvas.width + column) * 3;
      for (let i = 0; i < 3; i++)
        canvas.pixels[at + i] += (tone[i] - canvas.pixels[at + i]) * share;
    }
  }
}

/** Writes a line around its middle. */
export function write(
  canvas: Canvas,
  text: string,
  middle: Spot,
  size: number,
  { colour, halo }: { colour: string; halo: string },
): void {
  const scale = size / SIZE;
  // The halo of the whole line comes first; letter by letter it would cover the edge of the letter
  // before.
  for (const [tone, reach] of [
    [rgb(halo), size * 0.12],
    [rgb(colour), 0],
  ] as const) {
    let pen = middle.x - widthOf(text, size) / 2;
    for (const glyph of glyphsOf(text)) {
      const x = pen + (glyph.left - BORDER) * scale;
      const y = middle.y - (TO_MIDDLE + glyph.top + BORDER) * scale;
      stamp(canvas, glyph, x, y, scale, reach, tone);
      pen += glyph.advance * scale;
    }
  }
}
